// A run of words: letters turn tiles or pop balloons, and a lost word ends it. Knows no page: what is heard and seen
// at each moment is handed in. Times are seconds of its own clock, and may lie ahead.
import type { Random } from '../base/chance.ts';
import { WORDS, type Word } from './words.ts';

type State = 'menu' | 'play' | 'won' | 'sinking' | 'over';

interface Tile {
  ch: string;
  born: number;
  /** When it begins to turn; −1 while it lies face down. */
  revealAt: number;
  /** Its face has been seen and heard. */
  fx: boolean;
  /** It turned only after the word was lost. */
  lost: boolean;
}

interface Balloon {
  color: string;
  born: number;
  /** −1 while it flies. */
  popAt: number;
}

export interface Effects {
  inflate(delay: number): void;
  start(): void;
  next(): void;
  move(): void;
  /** The key that turns the sound on and off. */
  sound(): void;
  refused(): void;
  right(): void;
  /** A face shows; the letters of a word climb a scale. */
  face(tile: number, note: number): void;
  pop(balloon: number): void;
  lastBalloon(): void;
  party(isNewBest: boolean): void;
  splash(): void;
  lost(): void;
}

interface Parts {
  random: Random;
  effects: Effects;
  best: number;
  /** The best streak has risen. */
  keep(best: number): void;
  /** Another word lies on the board. */
  dealt(): void;
}

export const MAX = 7;
/** The back row from left to right, then the front row. */
const BALLOON = ['#ff5d73', '#ffb347', '#ffe156', '#5ce1a6', '#4cc9f0', '#9b8cff', '#ff7ad9'] as const;
/** Which one goes with each wrong letter: from the outside inwards. */
const POP = [0, 3, 4, 6, 1, 2, 5] as const;
export const KEYS = ['ABCDEFGHI', 'JKLMNOPQR', 'STUVWXYZ#'] as const;
export const SOUND = '#';

/** The basket's rim above the water, in units of the scene: with all balloons, with one left, and afloat. */
const FULL = -0.25;
const LOW = -0.11;
const AFLOAT = -0.0374;
const TURN_S = 0.34;
/** From the party or the splash until a press goes on. */
const READY_S = { won: 0.8, over: 0.6 } as const;

export const turned = (now: number, { revealAt }: Tile): number =>
  revealAt < 0 ? 0 : Math.min(1, Math.max(0, (now - revealAt) / TURN_S));

export function openRun({ random, effects, best, keep, dealt }: Parts) {
  const run = {
    state: 'menu' as State,
    /** What the state's times count from. After a win it lies ahead: the last tiles turn first. */
    stateAt: 0,
    now: 0,
    cur: { topic: 'Fruit', icon: '🍎', word: '' } as Word,
    guessed: new Set<string>(),
    wrong: 0,
    tiles: [] as Tile[],
    balloons: [] as Balloon[],
    streak: 0,
    /** The streak as it is displayed. */
    shown: 0,
    bump: 0,
    best,
    bestBefore: best,
    newBest: false,
    /** The keyboard's highlight, and where it is drawn as it glides there. */
    cr: 0,
    cc: 4,
    ring: { row: 0, column: 4 },
    /** When each key was last taken, and last refused. */
    keyHit: new Map<string, number>(),
    keyBad: new Map<string, number>(),
    basketY: FULL,
    basketVy: 0,
    splashed: false,
    /** Until the pal blinks. */
    blinkT: 2,
  };
  const used = new Set<string>();
  let hasParty = false;
  let isRevealed = false;

  const age = () => run.now - run.stateAt;
  const isReady = () => (run.state === 'won' || run.state === 'over') && age() > READY_S[run.state];

  function setState(state: State, stateAt = run.now): void {
    run.state = state;
    run.stateAt = stateAt;
  }

  function inflate(delay: number): void {
    run.balloons = BALLOON.map((color, slot) => ({ color, born: run.now + delay + 0.07 * slot, popAt: -1 }));
    effects.inflate(delay);
  }

  function pickWord(): Word {
    if (used.size === WORDS.length) used.clear();
    const left = WORDS.filter(({ word }) => !used.has(word));
    const picked = left[Math.floor(random() * left.length)]!;
    used.add(picked.word);
    return picked;
  }

  function newRound(): void {
    run.cur = pickWord();
    run.tiles = Array.from(run.cur.word, (ch, nth) => ({
      ch,
      born: run.now + 0.05 * nth,
      revealAt: -1,
      fx: false,
      lost: false,
    }));
    for (const marks of [run.guessed, run.keyHit, run.keyBad]) marks.clear();
    run.wrong = run.basketVy = 0;
    run.splashed = hasParty = isRevealed = false;
    inflate(0.15);
    dealt();
  }

  function start(): void {
    Object.assign(run, { streak: 0, shown: 0, newBest: false, bestBefore: run.best });
    setState('play');
    newRound();
    effects.start();
  }

  function next(): void {
    setState('play');
    newRound();
    effects.next();
  }

  function solved(turning: number): void {
    setState('won', run.now + 0.1 * turning + 0.3);
    run.streak += 1;
    if (run.streak <= run.best) return;
    run.best = run.streak;
    keep(run.best);
    // The first run on a device has nothing to beat.
    run.newBest = run.bestBefore > 0;
  }

  function miss(): void {
    const slot = POP[run.wrong]!;
    run.wrong += 1;
    run.balloons[slot]!.popAt = run.now;
    effects.pop(slot);
    if (run.wrong === MAX) {
      setState('sinking');
      run.basketVy = -0.25;
    } else if (run.wrong === MAX - 1) effects.lastBalloon();
  }

  function guess(ch: string): void {
    if (run.state !== 'play') return;
    if (ch === SOUND) {
      run.keyHit.set(ch, run.now);
      effects.sound();
      return;
    }
    if (run.guessed.has(ch)) {
      run.keyBad.set(ch, run.now);
      effects.refused();
      return;
    }
    run.guessed.add(ch);
    run.keyHit.set(ch, run.now);
    const found = run.tiles.filter((tile) => tile.ch === ch);
    if (!found.length) {
      run.keyBad.set(ch, run.now);
      miss();
      return;
    }
    for (const [nth, tile] of found.entries()) tile.revealAt = run.now + 0.1 * nth;
    effects.right();
    if (run.tiles.every(({ revealAt }) => revealAt >= 0)) solved(found.length);
  }

  function moveBasket(dt: number): void {
    const isLost = run.state === 'sinking' || run.state === 'over';
    if (isLost && !run.splashed) {
      run.basketVy += 2.4 * dt;
      run.basketY += run.basketVy * dt;
      if (run.basketY < AFLOAT) return;
      run.splashed = true;
      run.basketY = AFLOAT;
      run.basketVy = 0;
      effects.splash();
      return;
    }
    const hanging = run.state === 'menu' ? FULL : FULL + ((LOW - FULL) * run.wrong) / (MAX - 1);
    const aim = isLost ? AFLOAT : run.state === 'won' && age() > 0 ? FULL - 0.04 : hanging;
    run.basketY += (aim - run.basketY) * Math.min(1, (isLost ? 5 : 3) * dt);
  }

  function turnTiles(): void {
    let seen = run.tiles.filter(({ fx }) => fx).length;
    for (const [nth, tile] of run.tiles.entries()) {
      if (tile.fx || turned(run.now, tile) < 0.5) continue;
      tile.fx = true;
      if (tile.lost) continue;
      effects.face(nth, seen);
      seen += 1;
    }
  }

  function revealLost(): void {
    isRevealed = true;
    const hidden = run.tiles.filter(({ revealAt }) => revealAt < 0);
    for (const [nth, tile] of hidden.entries()) {
      tile.lost = true;
      tile.revealAt = run.now + 0.07 * nth;
    }
    effects.lost();
  }

  function update(dt: number): void {
    run.now += dt;
    run.shown += (run.streak - run.shown) * Math.min(1, 8 * dt);
    if (Math.abs(run.streak - run.shown) < 0.02) run.shown = run.streak;
    run.bump = Math.max(0, run.bump - 2.5 * dt);
    run.blinkT -= dt;
    if (run.blinkT < -0.14) run.blinkT = 2 + 3 * random();
    moveBasket(dt);
    turnTiles();
    if (run.state === 'won' && !hasParty && age() >= 0) {
      hasParty = true;
      run.bump = 1;
      effects.party(run.newBest);
    }
    if (run.state === 'sinking') {
      if (!isRevealed && age() > 0.9) revealLost();
      if (age() > 1.9) setState('over');
    }
    const glide = Math.min(1, 18 * dt);
    run.ring.row += (run.cr - run.ring.row) * glide;
    run.ring.column += (run.cc - run.ring.column) * glide;
  }

  inflate(0.2);
  return {
    run,
    update,
    guess,
    isReady,
    /** The way on from wherever the game waits for the player. */
    goOn(): void {
      if (run.state === 'menu') start();
      else if (isReady()) (run.state === 'won' ? next : start)();
    },
    /** Steps of the highlight, round the ends of its row and its column. */
    move(down: number, right: number): void {
      run.cr = (run.cr + down + KEYS.length) % KEYS.length;
      run.cc = (run.cc + right + KEYS[0].length) % KEYS[0].length;
      effects.move();
    },
    /** Brings the highlight to that key and presses it. */
    pick(ch: string): void {
      if (run.state !== 'play') return;
      run.cr = KEYS.findIndex((row) => row.includes(ch));
      run.cc = KEYS[run.cr]!.indexOf(ch);
      guess(ch);
    },
  };
}

export type Run = ReturnType<typeof openRun>['run'];
/** The party after a win has begun. */
export const isCheering = ({ state, now, stateAt }: Run): boolean => state === 'won' && now > stateAt;
