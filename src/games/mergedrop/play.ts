// Merge Drop: critters fall into a jar, and two alike make a bigger one. Joins the match, its keys, its pointer and its
// look.
import { after } from '../base/clock.ts';
import { downward } from '../base/gradients.ts';
import { copy, picture } from '../base/pictures.ts';
import { glints, softLight } from '../shared/paint/glints.ts';
import { outlined } from '../shared/paint/pills.ts';
import { write } from '../shared/paint/texts.ts';
import { heldKeys } from '../shared/screens/held.ts';
import { type Outcome, openOutcome } from '../shared/screens/outcome.ts';
import { type Screen, startScreens } from '../shared/screens/screens.ts';
import { clearCritters, drawCritter } from './critters.ts';
import { clearGlass, drawJar, FLASH_S, type Flash, nameOf } from './jar.ts';
import { type Layout, layOut, onPage } from './layout.ts';
import { DANGER_S, LINE, openMatch } from './match.ts';
import { JAR_H, JAR_W, type Joined } from './physics.ts';
import { PIECES } from './pieces.ts';
import { ID, radiusOf } from './saved.ts';
import { drawSide } from './side.ts';
import { openSky, paintSpace } from './space.ts';

type Context = CanvasRenderingContext2D;

const GOLD = '#ffd23f';
/** Seconds: until a press counts after the end, and for a second press on "New game". */
const [AGAIN_S, SURE_S] = [1.4, 2.5] as const;
/**
 * The background is larger than the page by this many pixels on each side. It is painted that far
 * inwards and laid down that far outwards, so both places must use the same number.
 */
const OVERHANG = 20;

/**
 * A page without a size counts as 1 by 1, since 0 / 0 would make the whole layout NaN.
 */
let layout: Layout = layOut(Kit.W || 1, Kit.H || 1);
/**
 * Has no value until `relayout` has run.
 */
let space: HTMLCanvasElement;
let flashes: Flash[] = [];
/** The highlight is on the button, not on the dropper. */
let isOnButton = false;
/**
 * Match time of the first press for a new game. Minus infinity means that none is waiting, as the
 * time since then is endless.
 */
let armedAt = Number.NEGATIVE_INFINITY;
/** A finger aims and drops when it lifts. */
let isAiming = false;

const glitter = glints({
  most: 140,
  points: 4,
  inner: 0.3,
  speed: [80, 340],
  up: 80,
  fall: 400,
  life: [0.45, 0.9],
  glow: '#dfe8ff',
});
let ending: Outcome | undefined;
const drawSky = openSky(Math.random);
/**
 * The callbacks read `match`, which is declared only after this call. That works because opening a
 * match calls none of them: they come later, out of `play.update`.
 */
const play = openMatch({
  random: Math.random,
  keys: heldKeys(),
  merged,
  newBest() {
    const { score, font } = layout;
    const options = { color: GOLD, size: Math.max(26, 40 * layout.S), life: 1.6, big: true };
    Kit.float('New best!', score.x + score.w / 2, score.y + score.h + 0.9 * font, options);
  },
  ended() {
    after(0.2, Kit.sfx.over);
    Kit.shake(8, 0.4);
    // From now on the panel gets the keys and presses before the game does, until `again` takes it
    // away. The match has already noted its end and cleared the stored game when it calls this.
    ending = openOutcome({ ...resultOf(match), again });
  },
});
const { match } = play;

function relayout(W: number, H: number): void {
  layout = layOut(W, H);
  clearCritters();
  clearGlass();
  // The panels are painted into the background, as they change only with the layout. After the
  // shift, the layout's own numbers fit: a panel at 30 is painted at 50, and the copy at -20
  // brings it back to 30.
  const paint = (c: Context) => {
    paintSpace(c, W + 2 * OVERHANG, H + 2 * OVERHANG);
    c.translate(OVERHANG, OVERHANG);
    for (const { x, y, w, h } of [layout.score, layout.next]) {
      Kit.roundRect(c, x, y, w, h, 24);
      c.fillStyle = downward(c, y, y + h, { 0: 'rgba(44,64,132,0.9)', 1: 'rgba(14,22,58,0.92)' });
      c.fill();
      c.lineWidth = 2.5;
      c.strokeStyle = 'rgba(170,204,255,0.6)';
      c.stroke();
    }
  };
  space = picture(W + 2 * OVERHANG, H + 2 * OVERHANG, paint, undefined, false);
}

// ---- A merge, for the eye and the ear ----

function ring(level: number): void {
  // The larger the critter, the lower the sound: 840 for level 1, 300 for level 10.
  const pitch = 900 - 60 * level;
  Kit.tone(pitch, { dur: 0.12, vol: 0.22, slide: 1.8 });
  Kit.tone(1.5 * pitch, { type: 'triangle', dur: 0.18, vol: 0.08, at: 0.04 });
  Kit.noise({ dur: 0.08, vol: 0.1, freq: 2400 - 120 * level, q: 1.2 });
  if (level >= 6) Kit.tone(110 + 6 * level, { dur: 0.35, vol: 0.25, slide: 0.6 });
}

/**
 * Called by the match for each merge, after the points are added but before `biggest` is raised.
 */
function merged(joined: Joined, points: number): void {
  const { level, made } = joined;
  const { S } = layout;
  const { x, y } = onPage(layout, joined);
  const { colour } = PIECES[level]!;
  const r = made ? radiusOf(made.level) : 1.8 * radiusOf(level);
  const isBig = !made || made.level >= 7;
  // Flashes stay in the jar's units, so they still fit after a resize; the bursts and words here
  // get page pixels.
  flashes.push({ x: joined.x, y: joined.y, r, colour, at: match.time });
  Kit.burst(x, y, colour, isBig ? 12 : 5, isBig ? 1.2 : 0.7);
  glitter.burst(x, y, isBig ? 18 : 8, { colour, size: [5, 13], speed: isBig ? 1.3 : 0.8 });
  // Two of the largest leave no ball, and what follows needs one, so this case has to return.
  if (!made) {
    Kit.float(`Supernova! +${points}`, x, y, { color: GOLD, size: 60 * S, life: 1.8, big: true });
    Kit.sfx.win();
    Kit.confetti(80);
    Kit.shake(14, 0.5);
    return;
  }
  Kit.float(`+${points}`, x, y - r * S, { color: '#fff6c2', size: Math.max(26, 34 * S) });
  ring(made.level);
  if (made.level >= 8) Kit.shake(6 + made.level, 0.3);
  // `biggest` is still the record from before this merge. With a record of 4, a first ball of
  // level 5 is announced; the next one is not, and smaller ones never are.
  if (made.level <= match.biggest || made.level < 5) return;
  const at = onPage(layout, { x: JAR_W / 2, y: 0.3 * JAR_H });
  const look = { color: PIECES[made.level]!.colour, size: 52 * S, life: 1.6, big: true };
  Kit.float(`New: ${nameOf(made.level)}!`, at.x, at.y, look);
  Kit.sfx.chime();
}

// ---- Keys and pointer ----

const isArmed = () => match.time - armedAt < SURE_S;

/**
 * The first press only arms, and a second within `SURE_S` starts a new game. Armed at 10, a press
 * at 12.4 starts one, while a press at 12.5 arms again.
 */
function restart(): void {
  if (isArmed()) {
    play.start();
    isOnButton = false;
    armedAt = Number.NEGATIVE_INFINITY;
    Kit.sfx.pick();
  } else {
    armedAt = match.time;
    Kit.sfx.move();
  }
}

/**
 * No second press is asked for here, as the game is already over.
 */
function again(): void {
  ending = undefined;
  play.start();
  Kit.sfx.pick();
}

/**
 * Moving the highlight also takes back a first press for a new game.
 */
function turnTo(button: boolean): void {
  isOnButton = button;
  armedAt = Number.NEGATIVE_INFINITY;
  Kit.sfx.move();
}

/**
 * The way back from `onPage`: with the jar at 100 and a scale of 1.5, page x 430 becomes 220. The
 * result may lie outside the jar; the next update and `drop` each clamp it to the walls.
 */
const aim = (x: number) => {
  match.x = (x - layout.x) / layout.S;
};

const game: Screen = {
  // The order matters: the panel comes first, then the restart key, then the button if it has the
  // highlight, and the dropper last. For the dropper a repeated key does nothing: a first press
  // nudges it, and holding the arrow makes it glide in `update`.
  key(key, repeat) {
    if (ending) ending.key(key, repeat);
    else if (key === 'restart') {
      if (!repeat) restart();
    } else if (isOnButton) {
      if (key === 'ok' && !repeat) restart();
      else if (key === 'down' || key === 'right') turnTo(false);
    } else if (key === 'up') turnTo(true);
    else if (repeat) return;
    else if (key === 'ok' || key === 'down') play.drop();
    else if (key === 'left' || key === 'right') play.nudge(key === 'left' ? -1 : 1);
  },
  down(p) {
    if (ending) ending.down(p);
    else if (Kit.hit([layout.button], p) >= 0) {
      // Not through `turnTo`, which would disarm the button, so that a second press could never
      // confirm.
      isOnButton = true;
      restart();
    } else {
      isOnButton = false;
      aim(p.x);
      if (p.touch) isAiming = true;
      else play.drop();
    }
  },
  move(p) {
    // A mouse aims by hovering; a finger aims only if it came down outside the button.
    if (!play.isOver() && (!p.touch || isAiming)) aim(p.x);
  },
  up(_, cancelled) {
    if (isAiming && !cancelled && !play.isOver()) play.drop();
    // Also after a cancelled touch: if this stayed true, a later finger on the button would drop a
    // piece when it lifts.
    isAiming = false;
  },
  update(dt) {
    // Match time runs on after the end, though the balls stand still, so the last flashes still
    // die away.
    play.update(dt, !isOnButton);
    glitter.step(dt);
    flashes = flashes.filter(({ at }) => match.time - at < FLASH_S);
  },
  draw(c, t) {
    drawSky(c, t);
    drawJar(c, layout, play, flashes, !isOnButton, t);
    drawSide(c, layout, match, { isFocused: isOnButton, isArmed: isArmed() }, t);
    drawWords(c, t);
  },
  drawOver(c, t) {
    glitter.draw(c);
    ending?.draw(c, t);
  },
};

function drawWords(c: Context, t: number): void {
  const { W, H, wide, font } = layout;
  if (match.danger > 0 && !play.isOver()) {
    const { x, y } = onPage(layout, { x: JAR_W / 2, y: LINE - 30 });
    // After 0.7 s of danger this shows 1.3. Danger falls twice as fast as it grows, so the number
    // climbs again once the pile is below the line.
    const left = Math.max(0, DANGER_S - match.danger).toFixed(1);
    outlined(c, left, x, y, Math.max(26, 1.3 * font), { top: '#ffd0d8', bottom: '#ff5a78' });
  }
  if (wide) {
    const words = 'Arrows move  ·  OK drops  ·  Two alike merge  ·  Back exits';
    const size = Math.max(18, Math.min(0.026 * H, 28));
    write(c, words, W / 2, H - Math.max(16, 0.026 * H), { size, weight: 600, colour: '#dce8ff' });
  }
  // Until somebody has understood it.
  const isNew = t < 5 && !match.score && play.world.balls.length < 2 && !play.isOver();
  if (!isNew) return;
  const { x, y } = onPage(layout, { x: JAR_W / 2, y: 0.45 * JAR_H });
  // Fades in over the first half second, stays full until 4.5 and is gone at 5. The alpha is set
  // back below, or later drawing would be faded too.
  c.globalAlpha = Kit.clamp(Math.min(2 * t, 2 * (5 - t)), 0, 1);
  const look = { bottom: '#9fd0ff', room: 0.92 * JAR_W * layout.S };
  outlined(c, 'Two alike merge into a bigger one!', x, y, Math.max(20, 0.95 * font), look);
  c.globalAlpha = 1;
}

/** What the panel after a game says. */
const resultOf = ({ score, best, isNewBest, biggest }: typeof match) =>
  ({
    outcome: 'over',
    title: 'The jar is full!',
    figure: String(score),
    lines: [
      isNewBest ? { words: 'New best score!', isNew: true } : `Best ${best}`,
      `Biggest: ${nameOf(biggest)}`,
    ],
    // Keeps the `biggest` of the game that ended, even when a new game sets the match's own back
    // to 0. Without any merge it is 0, the smallest critter.
    icon(c: Context, x: number, y: number, size: number) {
      softLight(c, PIECES[biggest]!.colour, x, y, 1.3 * size);
      drawCritter(c, biggest, x, y, 0.42 * size, {});
    },
    look: { fill: ['#3a5ac0', '#101c4a'], rim: '#bcd4ff' },
    comes: 0.8,
    ready: AGAIN_S,
    next: 'Play again',
    tap: 'Tap to play again',
  }) as const;

// Comes before the screens start, because their background copies `space`, which only `relayout`
// fills.
Kit.onResize(relayout);
startScreens({ play: game }, 'play', (c) => copy(c, space, -OVERHANG, -OVERHANG));
// Reports a best score from earlier games at once, without waiting for a merge to beat it.
if (match.best) Kit.record(ID, match.best);
