// Vodurud Udiri 3D: pieces from a tray fill rows and columns of a board, which then blast away.
import { PerspectiveCamera, Scene } from 'three';
import { openHook } from '../base/hook.ts';
import {
  between,
  lerp,
  makeCalendar,
  makeInput,
  makeParticles,
  makeRenderer,
  makeScreens,
  makeSound,
  startLoop,
  TOUCH,
  today,
} from '../three/kit3d.ts';
import { makeBeams } from './beams.ts';
import { makeBlocks } from './blocks.ts';
import { makeCave } from './cave.ts';
import { makeEffects } from './effects.ts';
import { showEnd } from './ending.ts';
import { type Hand, letGo, press, refocus } from './hand.ts';
import { dayName, makeHud } from './hud.ts';
import { aimCamera } from './layout.ts';
import './look.css';
import { makePieces } from './pieces.ts';
import { listenToPointer } from './pointer.ts';
import { openRound } from './round.ts';
import { chancesOf, fits, type Mode, newGame, shapeOf } from './rules.ts';
import { openSaved } from './saved.ts';
import { BLOCK_COLORS } from './shapes.ts';
import { makeTable } from './table.ts';

const saved = openSaved();
const screens = makeScreens({
  title: 'VODURUD<br>UDIRI 3D',
  sub: 'PARLUNE GAMES',
  aside: true,
  colors: { a: '#7cf0ff', b: '#b35cff' },
  tips: {
    tv: 'Remote ◀ ▶ choose a piece · OK pick it up<br>Arrows move it · OK drop it · ▼ at the bottom puts it back',
    touch: 'Drag a piece onto the board<br>Fill a row or column to blast it',
    keys: 'Arrows choose and move · Enter picks up and drops',
  },
});
const { $ } = screens;
// The two buttons have to be in the page before writeTitle puts words on them.
$('play').insertAdjacentHTML(
  'afterend',
  '<button class="btn alt" id="advBtn"></button><button class="btn alt" id="dayBtn"></button>',
);
$('again').insertAdjacentHTML('beforebegin', '<button class="btn" id="revive">♥ REVIVE · FREE</button>');
// Before the wait for the renderer, so that the title can already be read meanwhile.
writeTitle();

const stage = await makeRenderer({ bloom: [0.55, 0.4, 0.95], exposure: 1.05, shadows: true });
const scene = new Scene();
const camera = new PerspectiveCamera(40, 1, 0.1, 600);
const table = makeTable(scene, stage.renderer);
const cave = makeCave(scene);
const beams = makeBeams(scene);
const sparks = makeParticles(scene, 900, 0.32, 7);
const pieces = makePieces(makeBlocks(scene), sparks);
stage.build(scene, camera);
let layout = aimCamera(camera, innerWidth, innerHeight);
// The tray moves with the shape of the window, so the layout is replaced as a whole; the loop and
// the pointer read the variable anew each time.
addEventListener('resize', () => {
  layout = aimCamera(camera, innerWidth, innerHeight);
});

/** What stands behind the title. */
const shopWindow = newGame({ kind: 'adv', level: 13 }, chancesOf({ kind: 'classic' }, Math.random));

const sound = makeSound();
const effects = makeEffects({ camera, screens, sound, sparks });
/**
 * One object for keys, pointer, display and pieces. It is changed in place and must not be
 * replaced, as the pointer's listeners keep hold of it.
 */
const hand: Hand = { focus: 0 };
/**
 * Both the strength of the shaking and the seconds it has left: 0.45 starts with up to 0.225 units
 * to each side and fades out in 0.45 seconds.
 */
let shake = 0;
/** 1 while a menu shows. */
let aside = 1;

/**
 * The round calls these after it has changed, so round.game is the new game in all of them and the
 * old one comes as before. They use the calendar, which is made further down; that works because
 * no game starts until this module has run to its end.
 */
const round = openRound(saved, Math.random, {
  begun() {
    letGo(hand);
    hand.focus = 0;
    calendar.close();
    screens.hideScreens();
    pieces.begin();
    effects.begun();
  },
  placed(piece, row, column, drop, before) {
    letGo(hand);
    refocus(hand, round.game);
    pieces.land(piece, row, column);
    pieces.blast(drop.bursts, (row, column) => {
      // The cells blown up are empty in the new game, so their colours come from the old one. A
      // cell that was empty there was filled by the piece itself.
      const colour = before.grid[row]?.[column] ?? -1;
      return colour < 0 ? piece.colour : colour;
    });
    if (drop.lines) {
      const colour = BLOCK_COLORS[piece.colour] as string;
      shake = 0.25 + 0.1 * drop.lines;
      beams.shine(drop.bursts, colour);
      cave.shine(colour, 0.35 + 0.2 * drop.lines);
    }
    effects.placed(drop);
  },
  revived(before) {
    hand.focus = 0;
    screens.hideScreens();
    pieces.scatter(before, round.game);
    shake = 0.6;
    effects.revived();
  },
  ended(end) {
    // For a moment after the last drop the state is still play, so a piece may be in hand when the
    // end comes.
    letGo(hand);
    if (end.won) effects.won();
    else effects.lost();
    showEnd(screens, round, end, saved);
  },
});

function drop(slot: number, row: number, column: number): void {
  // After a refusal nothing lets go of the piece: one held by keys stays over the board for
  // another try, while a dragged one was already released by the pointer and glides back.
  if (!round.place(slot, row, column)) effects.refused();
}

function writeTitle(): void {
  $('titleExtra').textContent = `BEST ${saved.best}`;
  $('advBtn').textContent = `💎 ADVENTURE · LEVEL ${saved.level}`;
  const day = saved.days.done(today()) ? '✓ DONE' : dayName(today());
  const streak = saved.days.streak();
  $('dayBtn').textContent = `📅 DAILY CHALLENGE · ${day}${streak > 1 ? ` · 🔥${streak}` : ''}`;
}

function toTitle(): void {
  // Also calls off an end that is decided but not yet shown.
  round.leave();
  letGo(hand);
  calendar.close();
  // Best score, level and streak may have changed since the title was last seen.
  writeTitle();
  screens.showTitle();
}

const start = (mode: Mode) => round.start(mode);
const calendar = makeCalendar({
  screens,
  sound,
  book: saved.days,
  heading: 'DAILY CHALLENGE',
  about: 'One gem puzzle a day, the same for everyone. Win every day of a month for its trophy.',
  play: (day) => start({ kind: 'daily', day }),
  back: toTitle,
});
function openCalendar(day?: string): void {
  round.leave();
  calendar.open(day);
}

const showHud = makeHud(screens, saved, () => {
  if (round.state === 'play') toTitle();
});
$('play').addEventListener('click', () => start({ kind: 'classic' }));
$('advBtn').addEventListener('click', () => start({ kind: 'adv', level: saved.level }));
$('dayBtn').addEventListener('click', () => openCalendar());
$('revive').addEventListener('click', round.revive);
$('menu').addEventListener('click', toTitle);
$('again').addEventListener('click', () => {
  // A game that wasn't won starts again in its own mode. After a won day the calendar opens at
  // that day, and after a won level saved.level is already the next.
  const { mode, game } = round;
  if (!game.won) start(mode);
  else if (mode.kind === 'daily') openCalendar(mode.day);
  else start({ kind: 'adv', level: saved.level });
});

makeInput().on((key, kind) => {
  if (kind === 'up') return;
  // The order matters: an open calendar gets the key before any menu, and a menu before the board.
  // During a drag keys do nothing, so that a piece is never held in both ways at once.
  if (calendar.shown) calendar.key(key);
  else if (screens.titleShown || screens.overShown) screens.menuKey(key);
  else if (round.state === 'play' && !hand.dragged) {
    const { held } = hand;
    const done = press(hand, round.game, key);
    effects.pressed(done);
    if (done === 'leave') toTitle();
    else if (done === 'drop' && held) drop(held.slot, held.row, held.column);
  }
});
listenToPointer(camera, {
  // An empty tray outside of play keeps pieces from being picked up behind a menu.
  tray: () => (round.state === 'play' ? layout.tray : []),
  game: () => round.game,
  hand,
  taken: () => effects.pressed('taken'),
  drop,
});

startLoop((dt, t) => {
  // First, because the end may come in this step, and all that follows should show the state after
  // it.
  round.step(dt);
  const { state } = round;
  const isOn = state === 'play';
  // Behind the title stands a board made for show, not the game that was left.
  const game = state === 'title' ? shopWindow : round.game;
  showHud(round, hand);
  table.draw(t, layout, isOn && !TOUCH ? hand.focus : undefined);
  pieces.draw(dt, t, { game, hand, layout, isOn });
  cave.draw(dt, t);
  beams.draw(dt);
  sparks.update(dt);
  shake = Math.max(0, shake - dt);
  // Slides towards 1 with a menu and back to 0 without. The state won isn't among them, so the
  // board stays in the middle until the end's screen appears.
  aside = lerp(aside, Number(state === 'title' || state === 'over'), Math.min(1, 5 * dt));
  const x = between(-0.5, 0.5) * shake + aside * layout.aside.x;
  const z = between(-0.5, 0.5) * shake + aside * layout.aside.z;
  camera.position.x += x;
  camera.position.z += z;
  stage.render(dt);
  // The shift is only for this one picture; left in, it would add up from frame to frame.
  camera.position.x -= x;
  camera.position.z -= z;
});

/**
 * A level of 0, or one that isn't a number, becomes the saved level, and a missing day becomes
 * today.
 */
function startNamed(kind: Mode['kind'] = 'classic', which: number | string = ''): void {
  if (kind === 'classic') start({ kind });
  else if (kind === 'adv') start({ kind, level: Number(which) || saved.level });
  else start({ kind, day: String(which || today()) });
}

openHook(
  '__game',
  {
    state: () => round.state,
    score: () => round.game.score,
    kind: () => round.mode.kind,
    goals: () => round.game.goals,
    revived: () => round.game.revived,
    quality: () => stage.quality,
    pieces: () => round.game.tray.map((piece) => piece && shapeOf(piece).cells),
  },
  {
    start: startNamed,
    place: round.place,
    // Asks about the current game without changing it, whereas place makes the move and skips the
    // sound of a refusal that drop adds.
    fits: (slot: number, row: number, column: number) => fits(round.game, slot, row, column),
    revive: round.revive,
  },
);
