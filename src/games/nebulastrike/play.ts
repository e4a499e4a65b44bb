// Zadido Dovare 3D: a ship against formations that sway, dive and shoot, in five sectors of space.
import { PerspectiveCamera, Plane, Raycaster, Scene, Vector2, Vector3 } from 'three';
import { forget, tick } from '../base/clock.ts';
import { openHook } from '../base/hook.ts';
import { clamp } from '../base/numbers.ts';
import {
  lightMetal,
  makeCalendar,
  makeInput,
  makeRenderer,
  makeScreens,
  makeSound,
  startLoop,
  TOUCH,
  TV,
  today,
  touchButton,
} from '../three/kit3d.ts';
import { clearField, type Field, type Happening } from './battle.ts';
import { makeEffects } from './effects.ts';
import { makeExplosions } from './explosions.ts';
import { makeFigures } from './figures.ts';
import { makeFlight } from './flight.ts';
import { makeHud, shortDay } from './hud.ts';
import './look.css';
import { makeResults } from './results.ts';
import { revive, skipTo, startRun, startWaveIntro, updateWorld } from './rules.ts';
import { openSaved } from './saved.ts';
import { inBand } from './ship.ts';
import { makeSpace } from './space.ts';
import { type Mode, SECTORS } from './waves.ts';
import { useBomb } from './weapons.ts';

/**
 * Sets up the page and runs the game: it builds the screens, scene and sound, keeps the one
 * current battle, and moves it on with every frame. Keys, touches and buttons end up in the
 * battle's steer, in the ship's target or in calls to its rules. What happens in the battle comes
 * back through tell, which passes it to the effects, the sky and the result screen. The variables
 * shown and paused, together with the battle's own state, decide what input does and whether time
 * passes. The set-up runs from top to bottom, and the later steps use what the earlier ones made.
 */
const saved = openSaved();
const screens = makeScreens({
  title: 'ZADIDO<br>DOVARE 3D',
  sub: 'PARLUNE GAMES',
  colors: { a: '#5ce1ff', b: '#ff4fb0', gold: '#ffd447' },
  tips: {
    touch: 'Drag anywhere to fly · your ship fires by itself<br>✸ button = Nova bomb, clears the screen',
    tv: 'Remote arrows fly your ship · it fires by itself<br>OK = Nova bomb, clears the screen',
    keys: 'Arrows / WASD fly · Space = Nova bomb · P = pause',
  },
});
const { $ } = screens;
// These buttons must be in the page before refreshTitle writes on them and before the listeners
// further down look them up by id.
$('play').insertAdjacentHTML(
  'afterend',
  `<button class="btn alt" id="arcBtn">ARCADE</button>
  <button class="btn alt" id="advBtn">ADVENTURE</button>
  <button class="btn alt" id="dayBtn">DAILY MISSION</button>`,
);
$('again').insertAdjacentHTML('beforebegin', '<button class="btn" id="revive">♥ REVIVE · FREE</button>');
document.body.insertAdjacentHTML(
  'beforeend',
  `<div class="screen hide" id="paused">
    <h2>PAUSED</h2>
    <button class="btn" id="resume">RESUME</button>
    <button class="btn alt" id="quit">MENU</button>
  </div>`,
);
const hud = makeHud(screens, saved);
refreshTitle();

// Only what is brighter than white blooms: polished metal stays crisp.
const stage = await makeRenderer({ bloom: [0.42, 0.2, 1.1], clear: '#020010' });
const scene = new Scene();
const camera = new PerspectiveCamera(44, 1, 0.5, 900);
/**
 * Only starting values: fitCamera overwrites them in place at once and after every change of the
 * window.
 */
const field: Field = { W: 7, zTop: -14, zBot: 10 };
const space = makeSpace(scene);
lightMetal(scene, stage.renderer);
const explosions = makeExplosions(scene);
const drawFigures = makeFigures(scene);
const flight = makeFlight(scene, explosions.sparks);
stage.build(scene, camera);
const input = makeInput();
const sound = makeSound();
const showResult = makeResults(screens, saved, sound);
const effects = makeEffects({ camera, explosions, hud, screens, sound });

const ray = new Raycaster();
const floor = new Plane(new Vector3(0, 1, 0));
/**
 * One vector for all calls of onField. Each result must be read before the next call overwrites
 * it.
 */
const touched = new Vector3();

/** Where a point of the window, −1 to 1 each way, lies on the field. */
function onField(x: number, y: number): Vector3 {
  ray.setFromCamera(new Vector2(x, y), camera);
  // A ray that misses the floor gives the middle of the field.
  return ray.ray.intersectPlane(floor, touched) ?? touched.set(0, 0, 0);
}

/**
 * Chooses the view for a tall or wide window, then measures how much of the floor it shows. Both
 * matrices must be brought up to date before onField is asked, as the ray is built from them.
 */
function fitCamera(): void {
  const isTall = innerWidth < innerHeight;
  camera.fov = isTall ? 52 : 44;
  camera.aspect = innerWidth / innerHeight;
  camera.position.set(0, isTall ? 27 : 21, isTall ? 15 : 12);
  camera.lookAt(0, 0, -2.5);
  camera.updateProjectionMatrix();
  camera.updateMatrixWorld();
  field.zBot = onField(0, -0.9).z;
  field.zTop = onField(0, 0.86).z;
  // Takes nine tenths of the half width seen in the lower part of the picture, at most 11.5. A
  // half width of 10 gives 9, while 14 would give 12.6 and is held at 11.5.
  field.W = Math.min(11.5, 0.9 * Math.abs(onField(1, -0.5).x));
}
fitCamera();
addEventListener('resize', fitCamera);

let clock = 0;
let shown: 'title' | 'run' = 'title';
let paused = false;
/**
 * Kept outside the battle, because each run makes a new one; begin copies both onto it.
 */
const trying = { god: false, bot: false };
/**
 * A run nobody plays, so that drawing and endDrag have a battle to work on before the first start.
 * What it tells goes nowhere.
 */
let battle = startRun({}, field, Math.random, () => {});

/**
 * The title comes first, then the pause, then the battle. Lost and won both read as 'over'.
 */
const state = () =>
  shown === 'title' ? 'title' : paused ? 'paused' : battle.state in OVER ? 'over' : battle.state;
const OVER = { lost: true, won: true };

const calendar = makeCalendar({
  ...{ screens, sound, book: saved.book, heading: 'DAILY MISSION' },
  about:
    'Five waves and a Hive Carrier, the same for everyone today. Win every day of a month for its trophy.',
  play: (day) => begin('daily', day),
  back: toTitle,
});

/**
 * Shared by all ways out of a run. It works on the current battle, so begin calls it before
 * putting the new one in place.
 */
function leaveRun(): void {
  forget();
  hud.hideBanner();
  hud.hold(false);
  clearField(battle);
  paused = false;
  $('paused').classList.add('hide');
  endDrag();
}

/** `which` is the level of an adventure, or the day of a mission. */
function begin(mode: Mode = 'classic', which?: number | string): void {
  leaveRun();
  calendar.close();
  screens.hideScreens();
  // Only an adventure looks at the level and only a daily mission at the day. Without `which`,
  // they take the saved level and today.
  const level = mode === 'adv' ? Number(which ?? saved.level) : 1;
  const day = mode === 'daily' ? String(which ?? today()) : '';
  const run = startRun({ mode, level, day }, field, Math.random, (happening) => tell(happening));
  // Object.assign returns the run itself, now with the trial switches on it. The swap comes before
  // startWaveIntro, as tell hands on whatever battle is current.
  battle = Object.assign(run, trying);
  shown = 'run';
  if (fireButton) fireButton.textContent = mode === 'arcade' ? 'FIRE' : '✸';
  startWaveIntro(battle);
  sound.beep(523, 0.12, 'triangle', 0.08, 1.5);
}

function tell(happening: Happening): void {
  effects(battle, happening);
  if (happening.what === 'intro') space.setSector(battle.sector);
  else if (happening.what === 'over') showResult(battle);
}

/**
 * Nothing changes on the screen unless the rules grant the revival.
 */
function goOn(): void {
  if (!revive(battle)) return;
  screens.hideScreens();
  screens.pop('REVIVED!', innerWidth / 2, 0.35 * innerHeight, true);
  screens.flash(0.5);
  sound.noise(0.3, 0.1);
}

function refreshTitle(): void {
  const { best, arcBest, level, book } = saved;
  const streak = book.streak();
  const day = book.done(today()) ? '✓ DONE' : shortDay(today());
  $('titleExtra').innerHTML = `<b class="gold">BEST ${best}</b>`;
  $('arcBtn').textContent = `🕹️ ARCADE${arcBest ? ` · BEST ${arcBest}` : ''}`;
  $('advBtn').textContent = `🚀 ADVENTURE · LEVEL ${level}`;
  // A streak shows from two days on: 1 adds nothing, 2 adds 🔥2.
  $('dayBtn').textContent = `📅 DAILY MISSION · ${day}${streak > 1 ? ` · 🔥${streak}` : ''}`;
}

function toTitle(): void {
  leaveRun();
  shown = 'title';
  calendar.close();
  refreshTitle();
  screens.showTitle();
}

function openCalendar(day?: string): void {
  leaveRun();
  shown = 'title';
  calendar.open(day);
}

/**
 * A won mission leads back to the calendar, and a lost one starts the same day again. A won
 * adventure goes to the saved level, a lost one repeats its own. In the other modes begin ignores
 * the level.
 */
function again(): void {
  const { mode, level, day } = battle;
  const isWon = battle.state === 'won';
  if (mode === 'daily' && isWon) openCalendar(day);
  else begin(mode, mode === 'daily' ? day : isWon ? saved.level : level);
}

/**
 * Pauses only from play and resumes only from a pause, so a window that loses focus on the title,
 * or twice in a row, does no harm. The drag ends both times, since the finger may have moved
 * meanwhile.
 */
function setPaused(on: boolean): void {
  if (state() !== (on ? 'play' : 'paused')) return;
  paused = on;
  hud.hold(on);
  $('paused').classList.toggle('hide', !on);
  if (on) screens.focusables('paused');
  else screens.hideScreens();
  endDrag();
}

function dropBomb(): void {
  // In arcade the same button and key fire the guns, so they must not spend a bomb.
  if (state() === 'play' && battle.mode !== 'arcade') useBomb(battle);
}

$('play').addEventListener('click', () => begin());
$('arcBtn').addEventListener('click', () => begin('arcade'));
$('advBtn').addEventListener('click', () => begin('adv'));
$('dayBtn').addEventListener('click', () => openCalendar());
$('revive').addEventListener('click', goOn);
$('again').addEventListener('click', again);
$('menu').addEventListener('click', toTitle);
$('resume').addEventListener('click', () => setPaused(false));
$('quit').addEventListener('click', toTitle);

input.on((key, kind) => {
  if (kind === 'up') return;
  // The calendar is asked first, because state() says 'title' while it is open and the menu would
  // take its keys.
  if (calendar.shown) calendar.key(key);
  else if (state() !== 'play') screens.menuKey(key);
  else if (key === 'ok') dropBomb();
});
addEventListener('keydown', ({ key, repeat }) => {
  // Without the check for repeats, holding P down would switch the pause on and off.
  if (repeat || (key !== 'Escape' && key.toLowerCase() !== 'p')) return;
  setPaused(state() === 'play');
});
addEventListener('blur', () => setPaused(true));
document.addEventListener('visibilitychange', () => {
  if (document.hidden) setPaused(true);
});

/**
 * Where the finger and the ship were when the drag began. Targets are measured from there, so the
 * ship doesn't jump to the finger.
 */
let drag: { finger: number; x: number; y: number; shipX: number; shipZ: number } | undefined;

function endDrag(): void {
  drag = undefined;
  battle.ship.tx = battle.ship.tz = undefined;
}
addEventListener('pointerdown', ({ pointerId, clientX, clientY, target }) => {
  if (drag || state() !== 'play' || (target instanceof Element && target.closest('button, .tbtn'))) return;
  drag = { finger: pointerId, x: clientX, y: clientY, shipX: battle.ship.x, shipZ: battle.ship.z };
});
addEventListener('pointermove', ({ pointerId, clientX, clientY }) => {
  if (drag?.finger !== pointerId) return;
  // A drag across the whole window is worth 1.25 times the width of the field. With W = 10 and a
  // window of 500 pixels, one pixel is 0.05, so 100 pixels move the ship by 5.
  const perPixel = (2 * field.W * 1.25) / innerWidth;
  battle.ship.tx = clamp(drag.shipX + perPixel * (clientX - drag.x), -field.W, field.W);
  battle.ship.tz = inBand(battle, drag.shipZ + perPixel * (clientY - drag.y));
});
for (const type of ['pointerup', 'pointercancel'] as const) {
  addEventListener(type, ({ pointerId }) => {
    // Other fingers, such as one on the fire button, don't end the drag.
    if (drag?.finger === pointerId) endDrag();
  });
}

let firing = false;
const fireButton = TOUCH
  ? touchButton(
      '✸',
      { right: '22px', bottom: '22px', width: '74px', height: '74px' },
      '#ff4fb0cc',
      (down) => {
        firing = down;
        if (down) dropBomb();
      },
    )
  : undefined;
fireButton?.classList.add('fire');
const pauseButton = TV
  ? undefined
  : touchButton(
      'II',
      { right: '14px', top: '14px', width: '44px', height: '44px' },
      'var(--panel)',
      (down) => {
        if (down) setPaused(true);
      },
    );

function steer(): void {
  const { held } = input;
  // Left and right held together cancel out to 0, as do up and down.
  battle.steer.x = Number(held.has('right')) - Number(held.has('left'));
  battle.steer.z = Number(held.has('down')) - Number(held.has('up'));
  battle.steer.fire = held.has('ok') || firing;
}

/**
 * Input is read before the world moves, and the world before it is drawn. In a pause the battle
 * stands still and the figures are drawn with no time passing, while the clock and the explosions
 * go on.
 */
function step(dt: number): void {
  clock += dt;
  tick(clock);
  if (shown === 'run' && !paused) {
    steer();
    updateWorld(battle, dt, clock);
  }
  space.step(dt, !paused);
  if (shown === 'title') flight.idle(clock, field);
  else flight.follow(battle, paused ? 0 : dt);
  drawFigures(battle, paused ? 0 : dt);
  explosions.step(dt);
  const plays = shown === 'run' && !(battle.state in OVER);
  hud.write(battle, plays);
  for (const button of [fireButton, pauseButton]) if (button) button.hidden = !plays || paused;
  explosions.shaken(camera, () => stage.render(dt));
}

space.setSector(SECTORS[0]!);
startLoop(step);

openHook(
  '__game',
  {
    state,
    score: () => battle.score,
    wave: () => battle.index,
    lives: () => battle.lives,
    kind: () => battle.mode,
    enemies: () => battle.enemies.length,
    boss: () => battle.carrier && { hp: battle.carrier.hp, max: battle.carrier.max },
    quality: () => stage.quality,
    field: () => ({ ...field }),
  },
  {
    start: begin,
    revive: goOn,
    useBomb: dropBomb,
    toTitle,
    skipTo: (index: number) => skipTo(battle, index),
  },
);
const trial = (name: 'god' | 'bot') => ({
  set(on: boolean) {
    // Written in both places, so that it holds for this run and for later ones. Switching off also
    // clears the ship's target.
    trying[name] = battle[name] = on;
    if (!on) endDrag();
  },
});
Object.defineProperties(Object(window).__game, {
  god: trial('god'),
  bot: trial('bot'),
  weapon: {
    set(power: number) {
      // Rounds first, then keeps to 1 to 5: 3.6 gives 4, and 9 gives 5.
      battle.power = clamp(Math.round(power), 1, 5);
    },
  },
});
