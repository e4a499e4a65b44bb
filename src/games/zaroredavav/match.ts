// A whole game: one wave after the other until the last ship is lost. Behind the menu the first wave plays by itself.
import type { Random } from '../base/chance.ts';
import type { Effects } from './effects.ts';
import { moveAliens, type Step, shootDown, startDives } from './formation.ts';
import { addScore, hitShip, killAlien, type World } from './losses.ts';
import { hurtBoss, meetsBoss, updateBoss } from './mothership.ts';
import {
  AH,
  AW,
  buildAliens,
  buildBoss,
  DOUBLE_S,
  FH,
  FW,
  type Game,
  GX,
  isBossWave,
  LIVES,
  type Place,
  SHIP_Y,
  SHOT_SPEED,
} from './rules.ts';
import { buildShields, hitShield } from './shields.ts';
import { type Hand, openShip } from './ship.ts';

/** Steps no longer than this make a game as hard on a slow display as on a fast one. */
const STEP_S = 1 / 120;
/** Seconds that a wave is announced, is celebrated, and that the end of a game takes. */
const [INTRO_S, CLEAR_S, DYING_S] = [2.3, 1.9, 1.6] as const;

interface Options {
  random: Random;
  effects: Effects;
  hand: Hand;
  best: World['best'];
}

/**
 * A function, so that each game gets a ship object of its own and nothing is left over from the
 * last one.
 */
const freshShip = () => ({ x: FW / 2, vx: 0, tilt: 0, cool: 0.3, dead: 0, inv: 0 });

const nothing = (): Game => ({
  state: 'menu',
  pausedFrom: 'play',
  stateT: 0,
  waveT: 0,
  clearT: 0,
  deathT: 0,
  gameT: 0,
  score: 0,
  shown: 0,
  bump: 0,
  livesFlash: 0,
  lives: LIVES,
  wave: 1,
  kills: 0,
  newBest: false,
  overReason: '',
  ship: freshShip(),
  aliens: [],
  boss: undefined,
  bunkers: [],
  shots: [],
  bombs: [],
  drops: [],
  rings: [],
  fx: 0,
  fy: 0,
  swayPh: 0,
  doubleT: 0,
  diveT: 0,
  fireAcc: 0,
  sinceDrop: 0,
  warp: 0,
});

/**
 * One game object lasts as long as the match: waves and new games write into it and never replace
 * it, so `world`, the ship and the page may hold on to it. It has no aliens until `toMenu` or
 * `start` has been called.
 */
export function openMatch({ random, effects, hand, best }: Options) {
  const game = nothing();
  const world: World = { game, random, effects, best, bestBefore: 0 };
  const moveShip = openShip(world, hand);

  // Fills the field for a wave but leaves `state` to the caller, since the same wave 1 serves the
  // menu and a real game.
  function startWave(wave: number): void {
    const isBoss = isBossWave(wave);
    const aliens = buildAliens(wave);
    // `fx` centres the formation by its last column: with 8 columns it is (160 - 13 × 7 - 9) / 2 =
    // 30. What still flew from the wave before is dropped, capsules included.
    Object.assign(game, {
      wave,
      waveT: game.stateT,
      aliens,
      boss: isBoss ? buildBoss(wave) : undefined,
      fx: (FW - GX * aliens.at(-1)!.c - AW) / 2,
      fy: isBoss ? 32 : 12,
      swayPh: 0,
      shots: [],
      bombs: [],
      drops: [],
      diveT: 3.5,
      fireAcc: 0,
    });
    // Wave 0 counts as a mothership's wave here, so new shields come with waves 1, 6, 11 and so
    // on. In between, the damage stays.
    if (isBossWave(wave - 1)) game.bunkers = buildShields();
    effects.wave(isBoss);
  }

  function newGame(): void {
    const zero = { score: 0, shown: 0, kills: 0, doubleT: 0, sinceDrop: 0 };
    Object.assign(game, { ...zero, lives: LIVES, newBest: false, overReason: '', rings: [] });
    game.ship = freshShip();
    // Has to be read before the first points, because `addScore` raises the best during the game.
    world.bestBefore = best.count;
    startWave(1);
  }

  // ---- What flies ----

  const meetsShield = (x: number, span: readonly [number, number], radius: number): boolean => {
    const at = hitShield(game.bunkers, x, span, radius, random);
    if (at) effects.chipped(at.x, at.y);
    return at !== undefined;
  };

  /** False once it has hit something. */
  function flyUp(shot: Place, dt: number): boolean {
    // The height before the move is kept so that the whole way of this step is tested, not just
    // its end.
    const { x, y: from } = shot;
    shot.y -= SHOT_SPEED * dt;
    if (shot.y < -4 || meetsShield(x, [from, shot.y - 2], 1)) return false;
    if (game.boss && meetsBoss(game.boss, shot)) {
      hurtBoss(world, game.boss, x, shot.y);
      return false;
    }
    // The shot's way, 2 units longer at both ends, must overlap the alien's box. An alien at 50
    // reaches from 46.5 to 53.5; a shot going from 56 to 54.5 covers 58 to 52.5 and hits. One shot
    // takes one alien, and those still waiting for their way in can't be hit.
    const met = game.aliens.find(
      (alien) =>
        alien.alive &&
        (alien.mode !== 'enter' || alien.k >= 0) &&
        Math.abs(x - alien.x) < 5.1 &&
        shot.y - 2 < alien.y + AH / 2 &&
        from + 2 > alien.y - AH / 2,
    );
    if (met) killAlien(world, met);
    return !met;
  }

  function dropBombs(dt: number): void {
    const { ship } = game;
    // Bombs go on falling when the ship can't be hit: in the menu, after a cleared wave, while it
    // is gone and while it is protected.
    const isOpen = !['menu', 'clear'].includes(game.state) && ship.dead <= 0 && ship.inv <= 0;
    const falling = [];
    for (const bomb of game.bombs) {
      const from = bomb.y;
      bomb.x += bomb.vx * dt;
      bomb.y += bomb.vy * dt;
      const { x, y, big } = bomb;
      if (y > FH + 4 || x < -4 || x > FW + 4 || meetsShield(x, [from, y + 1], big ? 1.8 : 1.3)) continue;
      if (isOpen && Math.abs(x - ship.x) < 4.3 && y > 86.5 && y < 95) {
        // `hitShip` has just emptied the bombs. Without leaving here, the line after the loop
        // would bring back those collected so far.
        hitShip(world);
        return;
      }
      falling.push(bomb);
    }
    game.bombs = falling;
  }

  function dropCapsules(dt: number, alive: boolean): void {
    // The filter also moves and catches: true keeps a capsule, false removes it because it was
    // caught or has left the field.
    game.drops = game.drops.filter((drop) => {
      drop.t += dt;
      drop.y += 20 * dt;
      const { x, y } = drop;
      const isNear = Math.abs(x - game.ship.x) < 7.5 && Math.abs(y - SHIP_Y) < 7;
      if (!isNear || !alive || game.state === 'menu') return y <= FH + 6;
      // The time is set, not added, so a second capsule brings it back to 12 seconds at most.
      game.doubleT = DOUBLE_S;
      game.rings.push({ x, y, t: 0, max: 0.5, r: 14, color: '#ffd23f' });
      effects.caught(x, y);
      addScore(world, 50);
      return false;
    });
  }

  function endWave(): void {
    // The game behind the menu starts its first wave again and again, without a bonus or a
    // celebration.
    if (game.state === 'menu') {
      startWave(1);
      return;
    }
    game.state = 'clear';
    game.clearT = game.stateT;
    const bonus = 25 * game.wave;
    effects.cleared(bonus);
    addScore(world, bonus);
    // Capsules stay, so one that is still falling can be caught during the celebration.
    [game.shots, game.bombs] = [[], []];
  }

  function sim(dt: number): void {
    game.gameT += dt;
    // Taken once, before anything moves: both flags hold for the whole step, even if the ship is
    // lost in the middle of it.
    const step: Step = { dt, playing: game.state === 'play', alive: game.ship.dead <= 0 };
    const { playing, alive } = step;
    moveShip(dt, alive);
    const moved = moveAliens(world, step);
    // With no result from the aliens the step ends here: nothing else flies, and the wave can't be
    // won in it.
    if (!moved) return;
    if (alive && (playing || game.state === 'menu')) startDives(world, dt);
    if (alive && playing) shootDown(world, moved.front, dt);
    if (game.boss) updateBoss(world, game.boss, step);
    game.shots = game.shots.filter((shot) => flyUp(shot, dt));
    dropBombs(dt);
    dropCapsules(dt, alive);
    for (const ring of game.rings) ring.t += dt;
    game.rings = game.rings.filter(({ t, max }) => t <= max);
    // The state is read again instead of using `playing`, as a bomb may have taken the last ship
    // in this very step. A mothership keeps the wave open until it has broken up.
    if (!moved.flying && !game.boss && (game.state === 'play' || game.state === 'menu')) endWave();
  }

  /** What only shows: it also passes while the game stands still. */
  function show(dt: number): void {
    const since = game.stateT - game.waveT;
    // At 1/60 of a second the number shown covers 15 in 100 of what is missing. The limit of 1
    // keeps a long frame from overshooting, and the next line ends the approach, which would
    // otherwise never quite arrive.
    game.shown += (game.score - game.shown) * Math.min(1, 9 * dt);
    if (Math.abs(game.score - game.shown) < 0.5) game.shown = game.score;
    game.bump = Math.max(0, game.bump - 3 * dt);
    game.livesFlash = Math.max(0, game.livesFlash - 1.2 * dt);
    const racing = game.state === 'clear' ? 1 : game.state === 'intro' && since < 0.8 ? 0.6 : 0;
    game.warp += (racing - game.warp) * Math.min(1, 3 * dt);
  }

  return {
    game,
    start(): void {
      newGame();
      game.state = 'intro';
      effects.start();
    },
    /** The game behind the menu begins. */
    toMenu(): void {
      // Set before `newGame`, because that already calls `effects.wave`, and the page's effects
      // can ask whether the menu is showing.
      game.state = 'menu';
      newGame();
    },
    pause(): void {
      const { state } = game;
      // Being paused already is ruled out as well; a second call would otherwise store 'paused' as
      // the state to go back to.
      if (state !== 'play' && state !== 'intro' && state !== 'clear') return;
      game.pausedFrom = state;
      game.state = 'paused';
      Kit.sfx.move();
    },
    // Call it only while paused: it doesn't check, and would bring back the state of an earlier
    // pause.
    resume(): void {
      game.state = game.pausedFrom;
      Kit.sfx.pick();
    },
    update(dt: number): void {
      game.stateT += dt;
      show(dt);
      if (game.state === 'paused' || game.state === 'over') return;
      // The 0.01 absorbs rounding, so that 1/60 gives two steps and not sometimes three. A `dt` of
      // 0 gives none.
      const steps = Math.ceil(dt / STEP_S - 0.01);
      for (let step = 0; step < steps; step += 1) sim(dt / steps);
      // Read after the steps, so that a change they made is seen. The times all come from
      // `stateT`, which is why `startWave` takes a new `waveT` before the next announcement.
      const { state, stateT, waveT, clearT, deathT } = game;
      if (state === 'intro' && stateT - waveT > INTRO_S) game.state = 'play';
      else if (state === 'clear' && stateT - clearT > CLEAR_S) {
        startWave(game.wave + 1);
        game.state = 'intro';
      } else if (state === 'dying' && stateT - deathT > DYING_S) game.state = 'over';
    },
  };
}

export type Match = ReturnType<typeof openMatch>;
