// Bubble Quenlo: marbles shot up a lane free the stars in a picture. Joins the round, its screens, its keys and its look.

import { guarded } from '../base/guard.ts';
import { openHook } from '../base/hook.ts';
import type { Point } from '../kit/input.ts';
import { canvasScale } from '../shared/paint/scale.ts';
import { write } from '../shared/paint/texts.ts';
import { type Screen, startScreens } from '../shared/screens/screens.ts';
import { drawAim, drawFloor, drawFlying, drawMarbles } from './floor.ts';
import { drawBaskets, drawBoosters, drawMascot, drawShooter } from './front.ts';
import { boosterAt, GAP, type Lane, layOut } from './lane.ts';
import { BOOSTERS, openRound } from './round.ts';
import { ID, readKept, save } from './saved.ts';
import {
  type Card,
  drawHud,
  drawSplash,
  drawTrophy,
  openCard,
  openHome,
  openSky,
  pauseAt,
} from './screens.ts';

type Context = CanvasRenderingContext2D;

const [GO, BLUE, VIOLET] = ['#14b87e', '#2d6bff', '#7a5cff'] as const;
const GOLD = '#ffd166';
/**
 * Both in seconds.
 */
const [SPLASH_S, CARD_S] = [2.2, 0.6] as const;
const EXTRA = 5;
const PER_SHOT = 50;
const BACK = new Set(['Escape', 'Backspace', 'BrowserBack', 'GoBack']);
/** For remotes whose keys have no names. */
const BACK_CODES = new Set([27, 8]);

/**
 * The round, the screens and the saving share this one object. Change its fields and never replace
 * it, or they would no longer see the same progress.
 */
const kept = readKept();
/**
 * Replaced at each resize, so the round is given a function and not the lane itself. The 1 stands
 * in for a missing size, as a width of 0 would make the unit 0, by which onLane divides.
 */
let lane: Lane = layOut(Kit.W || 1, Kit.H || 1, GAP);
const play = openRound({
  random: Math.random,
  kept,
  lane: () => lane,
  ended: (won) => (won ? winLevel() : loseLevel()),
});
const { round } = play;
const drawSky = openSky(Math.random);
const home = openHome(Math.random);
let splash = 0;
/**
 * Lies over the level; undefined while it is being played. As long as it is set, it takes the keys
 * and the pointer.
 */
let card: { kind: 'pause' | 'won' | 'lost'; shown: Card } | undefined;
/** The booster that the highlight is on; −1 while their bar is closed. */
let bar = -1;
/** A finger aims, and shoots when it lifts. */
let isAiming = false;
/** The lane rolled by in the last frame. */
let isRolling = false;

// ---- From screen to screen ----

function startLevel(): void {
  // Comes first, because the words below tell the stars of the new round.
  play.begin();
  card = undefined;
  bar = -1;
  const { W, H } = lane;
  const look = { life: 1.4, big: true };
  const size = 64 * canvasScale();
  Kit.float(`Level ${kept.level}`, W / 2, 0.4 * H, { ...look, color: '#ffd23f', size });
  Kit.float(`Free ${round.stars} stars`, W / 2, 0.4 * H + size, { ...look, size: 0.53 * size });
  screens.show('play');
}

function goHome(): void {
  // The level's floating words must not show on the home screen, which play.test.ts checks.
  Kit.settle();
  card = undefined;
  screens.show('home');
}

function endStreak(): void {
  // Saved before anything else happens, so closing the page doesn't bring the streak back.
  kept.streak = 0;
  save(kept);
}
const retry = () => {
  endStreak();
  startLevel();
};

function pause(): void {
  // The round needs no call to stop: the screen's update skips it while a card of this kind is
  // open. Home keeps the streak, Restart level ends it.
  const shown = openCard({
    high: 430,
    isColumn: true,
    buttons: [
      { label: 'Resume', colour: GO, act: resume },
      { label: 'Restart level', colour: BLUE, act: retry },
      { label: 'Home', colour: VIOLET, act: goHome },
    ],
    draw: (c, { x, y, w }, u) => write(c, 'Paused', x + w / 2, y + 78 * u, { size: 54 * u, font: Kit.FONT }),
  });
  card = { kind: 'pause', shown };
  bar = -1;
}
function resume(): void {
  card = undefined;
}

function winLevel(): void {
  const { shots: left, number } = round;
  const bonus = PER_SHOT * left;
  // Added before the best score is compared and before the card copies the score, so both include
  // it. Seven marbles left give 350.
  round.score += bonus;
  kept.streak += 1;
  kept.best = Math.max(kept.best, round.score);
  // Counts on from the round's own number, not from the stored level, which the hook can change in
  // the meantime.
  kept.level = number + 1;
  save(kept);
  Kit.record(ID, number);
  Kit.sfx.win();
  Kit.confetti(160);
  // Copied, because the card draws them again in each frame and should keep telling of the level
  // just won.
  const { score } = round;
  const { streak } = kept;
  const shown = openCard({
    high: 520,
    deaf: CARD_S,
    buttons: [
      { label: 'Next level', colour: GO, act: startLevel },
      { label: 'Home', colour: VIOLET, act: goHome },
    ],
    draw(c, { x, y, w }, u, t) {
      const middle = x + w / 2;
      const room = 0.92 * w;
      drawTrophy(c, middle, y + 110 * u, 84 * u, streak, t);
      write(c, `Level ${number} complete`, middle, y + 236 * u, { size: 46 * u, font: Kit.FONT, room });
      const praise = `${streak} win streak! Keep it going!`;
      write(c, praise, middle, y + 292 * u, { size: 28 * u, colour: GOLD, room });
      const points = `Score ${score.toLocaleString()}  ·  +${bonus} for ${left} ${left === 1 ? 'marble' : 'marbles'} left`;
      write(c, points, middle, y + 346 * u, { size: 24 * u, colour: 'rgba(236,232,255,0.85)', room });
    },
  });
  card = { kind: 'won', shown };
}

function loseLevel(): void {
  Kit.sfx.over();
  // Extra marbles are offered only while the round has had none. After that the first button stays
  // as a label without an action, and the highlight starts on Retry.
  const isSpent = round.hasExtra;
  const { streak } = kept;
  const shown = openCard({
    high: 420,
    deaf: CARD_S,
    first: isSpent ? 1 : 0,
    buttons: [
      isSpent
        ? { label: 'Used', colour: '#6d6380' }
        : { label: `+${EXTRA} marbles`, colour: GO, act: addMarbles },
      { label: 'Retry', colour: BLUE, act: retry },
      {
        label: 'Home',
        colour: VIOLET,
        act() {
          endStreak();
          goHome();
        },
      },
    ],
    draw(c, { x, y, w }, u) {
      const middle = x + w / 2;
      write(c, 'Out of marbles', middle, y + 88 * u, { size: 50 * u, font: Kit.FONT });
      const freed = `Stars freed: ${round.freed} of ${round.stars}`;
      write(c, freed, middle, y + 160 * u, { size: 30 * u, colour: GOLD });
      const warning = `Retrying ends your ${streak} win streak`;
      if (streak) write(c, warning, middle, y + 216 * u, { size: 24 * u, colour: '#ff9fb4' });
    },
  });
  card = { kind: 'lost', shown };
}

function addMarbles(): void {
  // The same round goes on: without a card, the next update plays again.
  play.addShots(EXTRA);
  card = undefined;
  const look = { color: '#7fffd4', size: 48 * canvasScale(), big: true };
  Kit.float(`+${EXTRA} marbles`, lane.W / 2, 0.45 * lane.H, look);
}

// ---- Keys ----

/** Before the kit and whoever shows the game: here Back never leaves. */
function catchKey(event: KeyboardEvent): void {
  // On the splash and at home the key passes on untouched, so there Back can leave the game.
  if (screens.shown !== 'play') return;
  const isBack = BACK.has(event.key) || BACK_CODES.has(event.keyCode);
  const booster = '1234'.indexOf(event.key);
  // Digits count only while no card is open. The test of the length is needed because an empty key
  // would be found at place 0 and taken for the first booster.
  if (!isBack && (booster < 0 || event.key.length !== 1 || card)) return;
  event.preventDefault();
  event.stopImmediatePropagation();
  // Comes after the event has been stopped, so a held Back neither gets through to others nor
  // flips between pause and play.
  if (event.repeat) return;
  // Back undoes one layer at a time: it resumes from a pause, goes home from a won or lost level,
  // closes the boosters' bar, and pauses when nothing is open. A Back known only by its code may
  // have a key that looks like a booster, hence the second test.
  if (booster >= 0 && !isBack) play.arm(booster);
  else if (card?.kind === 'pause') resume();
  else if (card) goHome();
  else if (bar >= 0) bar = -1;
  else pause();
}

function barKey(key: string): void {
  Kit.sfx.move();
  if (key === 'left' || key === 'right') {
    // Going left adds one less than the length, so the sum never falls below 0: with four
    // boosters, left from 0 gives 3.
    bar = (bar + (key === 'left' ? BOOSTERS.length - 1 : 1)) % BOOSTERS.length;
  } else {
    const chosen = bar;
    // Any key but left and right closes the bar; only OK also arms what was highlighted.
    bar = -1;
    if (key === 'ok') play.arm(chosen);
  }
}

function key(key: string, repeat: boolean): void {
  if (card) {
    // A card gets no repeats, so a key held down when it opens can't press its button.
    if (!repeat) card.shown.key(key);
  } else if (key === 'undo' || key === 'restart') return;
  else if (bar >= 0) barKey(key);
  else if (key === 'left' || key === 'right') play.turn(key === 'left' ? -1 : 1, repeat);
  else if (repeat) return;
  else if (key === 'up') play.swap();
  else if (key === 'ok') play.fire();
  else {
    // Starts on the armed booster, or on the first when that number is negative.
    bar = Math.max(0, round.armed);
    Kit.sfx.move();
  }
}

// ---- The pointer ----

const isNear = (a: Point, b: Point, r: number) => Math.hypot(a.x - b.x, a.y - b.y) < r;

function down(p: Point & { touch: boolean }): void {
  if (card) {
    card.shown.down(p);
    return;
  }
  // The buttons are tested before the floor, or a press on one of them would also aim and, with a
  // mouse, shoot.
  const booster = BOOSTERS.findIndex((_, index) => isNear(p, boosterAt(lane, index), 0.5 * lane.booster));
  if (!lane.wide && isNear(p, pauseAt(lane), 26)) pause();
  else if (booster >= 0) play.arm(booster);
  else if (isNear(p, lane.shooter, 1.5 * lane.shooter.r)) play.swap();
  else {
    play.aimAt(p);
    // A finger hides its target and can't hover, so it may still slide before it shoots in up. A
    // mouse has aimed already in move and shoots at once.
    if (p.touch) isAiming = true;
    else play.fire();
  }
}

// ---- The screens ----

function drawGame(c: Context, t: number): void {
  // Painted from back to front: each call covers what was drawn before it, so the order matters.
  drawFloor(c, lane, isRolling);
  drawAim(c, lane, play, t);
  drawMarbles(c, lane, round, t);
  drawFlying(c, lane, round);
  drawShooter(c, lane, play, t);
  drawBaskets(c, lane, round);
  drawMascot(c, lane, round, t);
  drawBoosters(c, lane, round, kept.boosters, bar, t);
  drawHud(c, lane, round, kept.streak);
}

const skip = () => {
  // Only moves the clock to its end. The next update then changes the screen, the same way as when
  // the time runs out.
  splash = SPLASH_S;
};
const splashScreen: Screen = {
  key: skip,
  down: skip,
  update(dt) {
    splash += dt;
    if (splash >= SPLASH_S) screens.show('home');
  },
  draw: (c, t) => drawSplash(c, splash, t),
};

const homeScreen: Screen = {
  key(key, repeat) {
    if (key === 'ok' && !repeat) startLevel();
  },
  down(p) {
    if (home.hits(p)) startLevel();
  },
  draw: (c, t) => home.draw(c, kept, t),
};

const game: Screen = {
  key,
  down,
  move(p) {
    // A mouse aims by moving alone. A finger does so only if it went down on the free floor, so
    // sliding off a booster leaves the aim as it was.
    if (!card && (!p.touch || isAiming)) play.aimAt(p);
  },
  up(p, cancelled) {
    // A touch that was cancelled, or over which a card has opened, ends without a shot.
    if (isAiming && !cancelled && !card) {
      play.aimAt(p);
      play.fire();
    }
    isAiming = false;
  },
  update(dt) {
    card?.shown.update(dt);
    // The card itself has been moved on by now, so it stays alive in a pause. Behind a won or lost
    // card the round still runs, but is told that nobody is playing.
    if (card?.kind === 'pause') return;
    // Read before the update, since the round can change the depth in this same lane object.
    const { depth } = lane;
    play.update(dt, !card);
    isRolling = lane.depth !== depth;
  },
  draw: drawGame,
  drawOver: (c, t) => card?.shown.draw(c, t),
};

openHook(
  '__bb',
  {
    state: () => (screens.shown === 'play' ? (card?.kind ?? 'play') : screens.shown),
    grid: () => round.grid,
    S: () => kept,
  },
  {
    bestAim: play.bestAim,
    start: startLevel,
    fire: play.fire,
    setLevel(level: number) {
      // Neither saves nor begins anything; the running round keeps its number.
      kept.level = level;
    },
    setAim(angle: number) {
      round.angle = angle;
    },
    info: () => ({
      shots: round.shots,
      freed: round.freed,
      stars: round.stars,
      score: round.score,
      state: card?.kind ?? screens.shown,
      flying: round.flying !== undefined,
    }),
  },
);

Kit.onResize((W, H) => {
  // The depth is carried over, so the view doesn't jump along the lane when the window changes.
  lane = layOut(W, H, lane.depth);
});
// The last argument asks for the capture phase, in which the window comes before the elements
// inside it. Only so can catchKey stop a key before they get it.
window.addEventListener('keydown', guarded(catchKey), true);
/**
 * Stands last because it needs all three screens. The functions above use it only when called, and
 * a call before this line would throw.
 */
const screens = startScreens({ splash: splashScreen, home: homeScreen, play: game }, 'splash', drawSky);
