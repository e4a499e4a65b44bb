// A game in the maze: eating, lives, fruit and levels. The same maze plays itself behind the menu, and nobody dies there.
import type { Random } from '../base/chance.ts';
import type { Effects } from './effects.ts';
import {
  type Clock,
  DIFFS,
  frighten,
  frightFor,
  type Ghost,
  ghostChoose,
  ghostSpeed,
  ghostTarget,
  placeGhosts,
  playerSpeed,
  stepClock,
} from './ghosts.ts';
import {
  advance,
  at,
  FRUIT_AT,
  type FruitKind,
  freshDots,
  fruitOf,
  MW,
  posOf,
  type Way,
  wrap,
} from './maze.ts';
import { type Player, placePlayer, playerChoose, steer, wayToFood } from './player.ts';

/** Seconds. */
const [READY_S, DYING_S, CLEAR_S, FREEZE_S, SAVES_S] = [2.1, 2, 2.6, 0.4, 3] as const;
/**
 * Reached or passed, this score gives one more life, once in a game.
 */
const EXTRA_AT = 10_000;

/**
 * `born` is a moment of `match.t`, and `life` is in seconds from then.
 */
export interface Fruit {
  kind: FruitKind;
  pts: number;
  born: number;
  life: number;
}

interface Options {
  random: Random;
  effects: Effects;
  /** The best of the chosen skill; a raised one is kept now and then. */
  best(): number;
  /**
   * Called by `flushBest` alone, and only when the best was raised since the last time.
   */
  keep(best: number): void;
}

/**
 * The returned `match` stays the same object for good, but its player, ghosts, clock and dots are
 * replaced for every level, so nobody should hold on to those. Before the first `toMenu` or
 * `start` there are no dots and no ghosts.
 */
export function openMatch({ random, effects, best, keep }: Options) {
  const match = {
    state: 'play' as 'ready' | 'play' | 'dying' | 'clear' | 'over',
    demo: true,
    diffIx: 0,
    level: 1,
    lives: 3,
    score: 0,
    best: 0,
    newBest: false,
    ghostsEaten: 0,
    dots: [] as number[],
    fruit: undefined as Fruit | undefined,
    player: placePlayer() as Player,
    ghosts: [] as Ghost[],
    clock: { phaseIx: 0, phaseT: 0, frightT: 0, frightMax: 0 } as Clock,
    /** Seconds since the page opened, and when the state began. */
    t: 0,
    markT: 0,
    /** The score as it is shown, and from 1 to 0 after points. */
    shown: 0,
    bump: 0,
  };
  // Pieces of food eaten in this level, orbs included; it decides when fruit appears.
  let eaten = 0;
  let combo = 0;
  let freezeT = 0;
  let saveT = 0;
  // The best when the game began. `match.best` rises along with the score and cannot tell whether
  // a record fell.
  let startBest = 0;
  let hasExtra = false;
  let isDirty = false;

  const diff = () => DIFFS[match.diffIx]!;

  function enter(state: typeof match.state): void {
    match.state = state;
    // All waiting and fading is measured from here, so a state must not be set without this
    // function.
    match.markT = match.t;
  }

  function resetPositions(): void {
    // A new object, not the old one moved back: `stepWorld` sees by this that the level was laid
    // out anew under it.
    match.player = placePlayer();
    match.ghosts = placeGhosts(diff(), match.level);
    match.clock = { phaseIx: 0, phaseT: 0, frightT: 0, frightMax: 0 };
    combo = freezeT = 0;
  }

  function loadLevel(): void {
    match.dots = freshDots();
    match.fruit = undefined;
    eaten = 0;
    resetPositions();
  }

  function toReady(): void {
    enter('ready');
    effects.ready();
  }

  function flushBest(): void {
    saveT = 0;
    // Nothing is written unless the best was raised, so it may be called at any time.
    if (!isDirty) return;
    isDirty = false;
    keep(match.best);
  }

  function addScore(points: number): void {
    if (match.demo) return;
    match.score += points;
    match.bump = 1;
    if (!hasExtra && match.score >= EXTRA_AT) {
      hasExtra = true;
      match.lives += 1;
      effects.extra();
    }
    if (match.score <= match.best) return;
    // Told once a game, and not at all when there was no earlier best to beat.
    if (!match.newBest && startBest > 0) {
      match.newBest = true;
      effects.newBest();
    }
    match.best = match.score;
    isDirty = true;
  }

  // ---- Eating ----

  function levelClear(): boolean {
    // Behind the menu the maze simply fills again, and the state stays 'play'.
    if (match.demo) loadLevel();
    else {
      enter('clear');
      effects.cleared();
      flushBest();
    }
    return true;
  }

  function playerArrive({ x, y }: Player): boolean {
    const food = match.dots[at(x, y)]!;
    if (!food) return false;
    match.dots[at(x, y)] = 0;
    eaten += 1;
    if (food === 1) {
      addScore(10);
      effects.dot();
    } else {
      addScore(50);
      // Each orb starts the row of eaten ghosts afresh, at 200 points.
      combo = 0;
      frighten(match.clock, match.ghosts, frightFor(diff(), match.level));
      effects.orb({ x, y });
    }
    // The count grows by one at a time, so each number is met once in a level. A second fruit
    // takes the place of one still lying there.
    if (eaten === 60 || eaten === 140) match.fruit = { ...fruitOf(match.level), born: match.t, life: 9.5 };
    return match.dots.some(Boolean) ? false : levelClear();
  }

  function eatFruit(): void {
    const { fruit, player } = match;
    if (!fruit) return;
    const { x, y } = posOf(player);
    // Time runs on in `show`, so the fruit also ages while the game is frozen after a ghost.
    if (match.t - fruit.born > fruit.life) match.fruit = undefined;
    else if (Math.abs(x - FRUIT_AT.x) + Math.abs(y - FRUIT_AT.y) < 0.6) {
      match.fruit = undefined;
      addScore(fruit.pts);
      effects.fruit(fruit.pts);
    }
  }

  function die(): void {
    // The life goes at once; whether any is left is asked when the state 'dying' ends.
    match.lives -= 1;
    enter('dying');
    effects.died();
    flushBest();
  }

  function collide(): void {
    const prey = posOf(match.player);
    for (const ghost of match.ghosts) {
      // A ghost on its way out is not left out: it can catch and be caught.
      if (ghost.mode === 'house' || ghost.mode === 'eyes') continue;
      const place = posOf(ghost);
      const aside = Math.abs(place.x - prey.x);
      // The shorter way round counts, through the tunnel too: at 0.2 and MW − 0.2 they are 0.4
      // apart, not MW − 0.4.
      if (Math.min(aside, MW - aside) + Math.abs(place.y - prey.y) > 0.7) continue;
      if (ghost.scared) {
        // 200, 400, 800, 1600, and no more than that for any further one.
        const points = 200 * 2 ** Math.min(3, combo);
        combo += 1;
        ghost.mode = 'eyes';
        ghost.scared = false;
        addScore(points);
        effects.ghost(place, points, combo);
        if (match.demo) continue;
        match.ghostsEaten += 1;
        freezeT = FREEZE_S;
      } else if (!match.demo) {
        die();
        // One catch ends the check, or a second ghost on the spot would take another life.
        return;
      }
    }
  }

  // ---- A step of the world ----

  const target = (ghost: Ghost) => ghostTarget(ghost, match.ghosts[0]!, match.player, match.clock.phaseIx);

  /** Cells that a hunting ghost holds or is about to enter. */
  function demoChoose(player: Player): void {
    // The next cell is wrapped across, so a ghost in the tunnel also guards the cell on the far
    // side.
    const guarded = new Set(
      match.ghosts
        .filter(({ mode, scared }) => mode === 'normal' && !scared)
        .flatMap(({ x, y, dir }) => [at(x, y), at(wrap(x + dir.x), y + dir.y)]),
    );
    const isFood = (x: number, y: number) => match.dots[at(x, y)]! > 0;
    player.want = wayToFood(player, isFood, (x, y) => guarded.has(at(x, y)));
    playerChoose(player);
  }

  function stepWorld(dt: number): void {
    const { player, ghosts, demo } = match;
    const before = match.state;
    stepClock(match.clock, ghosts, diff(), dt);
    const far = playerSpeed(diff(), match.level) * dt;
    advance(player, far, demo ? demoChoose : playerChoose, playerArrive);
    // Eating the last dot changes the state or, in the demo, brings a new player and new ghosts.
    // The ones held here are then out of date and must not be moved.
    if (match.state !== before || match.player !== player) return;
    // Counted in cells, so the mouth keeps pace with the speed and rests when the player stands.
    if (player.dir.x || player.dir.y) player.chomp += far;
    for (const ghost of ghosts) {
      if (ghost.mode !== 'house') {
        const choice = { target, random, wander: demo ? 0 : diff().wander };
        advance(ghost, ghostSpeed(ghost, diff(), match.level) * dt, (one) => ghostChoose(one, choice));
        continue;
      }
      ghost.release -= dt;
      if (ghost.release <= 0) ghost.mode = 'leave';
    }
    // After everyone has moved, so that all places belong to the same moment.
    collide();
    eatFruit();
  }

  function reset(demo: boolean): void {
    Object.assign(match, {
      demo,
      level: 1,
      score: 0,
      shown: 0,
      lives: diff().lives,
      newBest: false,
      ghostsEaten: 0,
      best: best(),
    });
    // After the stored best was read into the match; `addScore` compares with this one.
    startBest = match.best;
    hasExtra = isDirty = false;
    saveT = 0;
    // The state is left as it was, so each caller enters its own next.
    loadLevel();
  }

  return {
    match,
    diff,
    flushBest,
    /** Another skill for the next game. */
    pick(index: number): void {
      match.diffIx = index;
      match.best = best();
    },
    toMenu(): void {
      reset(true);
      enter('play');
    },
    start(): void {
      // Must come before the reset, which clears the mark of a best not yet kept.
      flushBest();
      reset(false);
      toReady();
    },
    steer(way: Way): void {
      if (match.state === 'play') steer(match.player, way);
      else match.player.want = way;
    },
    /** What only shows, and time itself: it also passes while the game stands still. */
    show(dt: number): void {
      // `update` only reads this time: without `show` no waiting state would ever end.
      match.t += dt;
      // With 100 points to go and a dt of 0.02, it moves by 18. The cap at 1 stops a long frame
      // from overshooting.
      match.shown += (match.score - match.shown) * Math.min(1, 9 * dt);
      if (Math.abs(match.score - match.shown) < 0.5) match.shown = match.score;
      match.bump = Math.max(0, match.bump - 4 * dt);
      match.player.turnK = Math.max(0, match.player.turnK - 7 * dt);
    },
    update(dt: number): void {
      const since = match.t - match.markT;
      if (match.state === 'ready' && since > READY_S) enter('play');
      if (match.state === 'play') {
        // Only the world stands still in the freeze; the time until the next saving runs on.
        if (freezeT > 0) freezeT -= dt;
        else stepWorld(dt);
        saveT += dt;
        if (saveT > SAVES_S) flushBest();
      } else if (match.state === 'dying' && since > DYING_S) {
        if (match.lives > 0) {
          // Dots and fruit stay as they were; only the figures and their clock start again.
          resetPositions();
          toReady();
        } else {
          enter('over');
          flushBest();
          effects.over();
        }
      } else if (match.state === 'clear' && since > CLEAR_S) {
        match.level += 1;
        // After the level was raised, as the ghosts' waiting times depend on it.
        loadLevel();
        toReady();
        effects.level(match.level);
      }
    },
  };
}

export type Match = ReturnType<typeof openMatch>;
