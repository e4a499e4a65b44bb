// A game: the dropper that glides over the jar, what falls from it, merges with their points, and the red line.
import type { Random } from '../base/chance.ts';
import type { HeldKeys } from '../shared/screens/held.ts';
import { RAIL } from './layout.ts';
import { JAR_W, type Joined, openWorld, STEP_S } from './physics.ts';
import { anyPiece, PIECES, SUPERNOVA } from './pieces.ts';
import { ID, radiusOf, readBest, readGame, saveBest, saveGame } from './saved.ts';

/** So far below the jar's top. */
export const LINE = 70;
/** Seconds: until the next piece is ready, until one counts as high, and how long one may stay there. */
export const [READY_S, YOUNG_S, DANGER_S] = [0.45, 1.2, 2] as const;
/** Units a second, and a second more. */
const [GLIDE, FASTER, TURN] = [460, 2200, 120] as const;
const NUDGE = 10;

export interface Match {
  time: number;
  score: number;
  /** On the screen, on its way to the real one. */
  shown: number;
  best: number;
  /** The best of all was beaten in this game. */
  isNewBest: boolean;
  /** The largest that a merge has made. */
  biggest: number;
  held: number;
  next: number;
  x: number;
  droppedAt: number;
  /** A pulse that dies away. */
  bump: number;
  /** Seconds of danger so far. */
  danger: number;
  overAt?: number;
}

interface MatchOptions {
  random: Random;
  keys: Pick<HeldKeys, 'latest'>;
  /** A merge: for the eye and the ear. */
  merged(joined: Joined, points: number): void;
  newBest(): void;
  ended(): void;
}

export type MatchPlay = ReturnType<typeof openMatch>;

export function openMatch({ random, keys, merged, newBest, ended }: MatchOptions) {
  const world = openWorld(random);
  const match: Match = {
    time: 0,
    score: 0,
    shown: 0,
    best: readBest(),
    isNewBest: false,
    biggest: 0,
    held: 0,
    next: 0,
    x: JAR_W / 2,
    droppedAt: 0,
    bump: 0,
    danger: 0,
  };
  let speed = 0;
  let left = 0;
  let sinceSaved = 0;

  const isOver = () => match.overAt !== undefined;
  const isReady = () => !isOver() && match.time - match.droppedAt > READY_S;

  function save(): void {
    if (isOver()) {
      saveGame(null);
      return;
    }
    const { score, held: cur, next, biggest, x: dropX } = match;
    const round = (value: number) => Math.round(10 * value) / 10;
    saveGame({
      score,
      cur,
      next,
      biggest,
      dropX,
      bodies: world.balls.map(({ level, x, y }) => [level, round(x), round(y)]),
    });
  }

  function start(): void {
    world.clear();
    delete match.overAt;
    Object.assign(match, { score: 0, shown: 0, isNewBest: false, biggest: 0, danger: 0 });
    Object.assign(match, {
      held: anyPiece(random),
      next: anyPiece(random),
      x: JAR_W / 2,
      droppedAt: match.time,
    });
    save();
  }

  function restore(): boolean {
    const game = readGame();
    if (!game) return false;
    const { score, cur, next, biggest, dropX, bodies } = game;
    Object.assign(match, { score, shown: score, held: cur, next, biggest, x: dropX });
    for (const [level, x, y] of bodies) world.add(level, x, y);
    return true;
  }

  function join(joined: Joined): void {
    const { made } = joined;
    const points = made ? 2 * PIECES[made.level]!.points : SUPERNOVA;
    match.score += points;
    match.bump = 1;
    merged(joined, points);
    if (made) match.biggest = Math.max(match.biggest, made.level);
    if (match.score <= match.best) return;
    if (!match.isNewBest && match.best) {
      match.isNewBest = true;
      newBest();
    }
    match.best = match.score;
    saveBest(match.best);
    Kit.record(ID, match.best);
  }

  function glide(dt: number, isSteered: boolean): void {
    const key = isSteered && !isOver() ? keys.latest('left', 'right') : undefined;
    const way = key === 'left' ? -1 : key === 'right' ? 1 : 0;
    speed = way ? Kit.clamp(speed + way * FASTER * dt, -GLIDE, GLIDE) : 0;
    if (way && Math.sign(speed) !== way) speed = way * TURN;
    const r = radiusOf(match.held);
    match.x = Kit.clamp(match.x + speed * dt, r, JAR_W - r);
  }

  function watch(dt: number): void {
    const isHigh = world.balls.some(
      ({ born, y, r, vy }) => match.time - born > YOUNG_S && y - r < LINE && Math.abs(vy) < 120,
    );
    match.danger = isHigh ? match.danger + dt : Math.max(0, match.danger - 2 * dt);
    if (match.danger < DANGER_S) return;
    match.overAt = match.time;
    save();
    Kit.record(ID, match.best);
    ended();
  }

  if (!restore()) start();

  return {
    match,
    world,
    start,
    isReady,
    isOver,
    drop(): void {
      if (!isReady()) return;
      const r = radiusOf(match.held);
      world.add(match.held, Kit.clamp(match.x, r, JAR_W - r), RAIL + 16 + r, 120);
      Object.assign(match, { held: match.next, next: anyPiece(random), droppedAt: match.time });
      Kit.tone(520, { type: 'triangle', dur: 0.08, vol: 0.12, slide: 0.7 });
      save();
    },
    nudge(way: -1 | 1): void {
      match.x += way * NUDGE;
    },
    /** `isSteered`: held arrows move the dropper. */
    update(dt: number, isSteered: boolean): void {
      match.time += dt;
      const rest = match.score - match.shown;
      match.shown += Math.abs(rest) < 0.5 ? rest : rest * Math.min(1, 8 * dt);
      match.bump = Math.max(0, match.bump - 3 * dt);
      glide(dt, isSteered);
      if (isOver()) return;
      left = Math.min(left + dt, 0.1);
      while (left >= STEP_S) {
        for (const joined of world.step(match.time)) join(joined);
        left -= STEP_S;
      }
      watch(dt);
      sinceSaved += dt;
      if (sinceSaved <= 2) return;
      sinceSaved = 0;
      if (!isOver()) save();
    },
  };
}
