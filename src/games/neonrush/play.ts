// Rare Zazu 3D: a hoverboard on a neon road, three lanes wide, ever faster through a city by night.
import { Color, DirectionalLight, Fog, HemisphereLight, PerspectiveCamera, Scene, Vector3 } from 'three';
import { after, forget, tick } from '../base/clock.ts';
import { openHook } from '../base/hook.ts';
import {
  lerp,
  lightMetal,
  makeInput,
  makeParticles,
  makeRenderer,
  makeScreens,
  makeSound,
  startLoop,
} from '../three/kit3d.ts';
import { BOARDS, type Board } from './boards.ts';
import { makeCity } from './city.ts';
import { makeEffects } from './effects.ts';
import { FOG, makeGround } from './ground.ts';
import { makeHorizon } from './horizon.ts';
import { makeHud } from './hud.ts';
import './look.css';
import { makePaint } from './paint.ts';
import { makeRider } from './rider.ts';
import { type Action, act, type Happening, type Run, resetRush, stepRush } from './rules.ts';
import { openSaved } from './saved.ts';
import { makeStreaks } from './streaks.ts';
import { attachSwipe } from './swipe.ts';
import { makeThings } from './things.ts';

/** The crash is seen before its result. */
const OVER_AFTER_S = 0.9;

const saved = openSaved();
const screens = makeScreens({
  title: 'RARE<br>ZAZU 3D',
  sub: 'PARLUNE GAMES',
  first: 'play',
  aside: true,
  tips: {
    tv: 'Remote ◀ ▶ change lane<br>▲ jump · ▼ slide · OK to start',
    touch: 'Swipe ◀ ▶ to change lane<br>Swipe ▲ to jump · ▼ to slide',
    keys: 'Arrow keys ◀ ▶ change lane<br>▲ jump · ▼ slide · Enter to start',
  },
});
const { $ } = screens;
const writeHud = makeHud(screens);
/**
 * The board shown in the shop, which may be another than the one in use.
 */
let cursor = BOARDS.indexOf(saved.board);
/**
 * Ground and rider keep this object, so another board is put on by changing it in place.
 */
const boardColour = new Color(saved.board.colour);
// Called before the renderer is awaited, so the title has its shop by then. It reads the cursor
// and the board colour, which must be set above it.
showBoardShop();

const stage = await makeRenderer({ bloom: [0.5, 0.3, 0.95] });
const scene = new Scene();
scene.background = new Color('#06021a');
scene.fog = new Fog(FOG.colour, FOG.near, FOG.far);
const camera = new PerspectiveCamera(70, 1, 0.1, 500);
camera.position.set(0, 3.8, 6.6);
const sunlight = new DirectionalLight('#ffffff', 1.4);
sunlight.position.set(3, 8, 5);
scene.add(new HemisphereLight('#8a7bff', '#220044', 0.7), sunlight);
lightMetal(scene, stage.renderer);

/**
 * Made before horizon, ground and city, which hold on to its colours.
 */
const paint = makePaint();
paint.setDistrict(0, true);
const drawHorizon = makeHorizon(scene, paint);
const drawGround = makeGround(scene, paint, boardColour);
const city = makeCity(scene, paint);
const rider = makeRider(scene, boardColour);
const drawThings = makeThings(scene);
const sparks = makeParticles(scene, 700, 0.28, 9);
const drawStreaks = makeStreaks(scene);
stage.build(scene, camera);
const input = makeInput();
const sound = makeSound();

let clock = 0;
let shaking = 0;
const effects = makeEffects({
  ...{ camera, screens, sound, sparks },
  shake(amount) {
    shaking = amount;
  },
});
/**
 * The handlers below read this variable at each call, so after a reset they reach the new run and
 * not the old one.
 */
let run = reset('title');

/**
 * Also puts back what lives outside the run: the trail and the colours, which jump to the first
 * district in place of flowing there.
 */
function reset(state: Run['state']): Run {
  forget();
  rider.clearTrail();
  paint.setDistrict(0, true);
  return resetRush(Math.random, tell, state);
}

function tell(happening: Happening): void {
  effects(run, happening);
  if (happening.what === 'district') paint.setDistrict(run.district, false);
  else if (happening.what === 'crash') endRun(run);
}

function startRush(): void {
  run = reset('play');
  screens.hideScreens();
  sound.beep(440, 0.15, 'triangle', 0.1, 2);
}

/**
 * The result is saved at once and only its display waits, so a restart within the 0.9 seconds
 * loses no coins. The best score is read later and already includes this run.
 */
function endRun({ score, coins, distance }: Run): void {
  const isBest = saved.end(score, coins);
  after(OVER_AFTER_S, () => {
    const facts = [
      `<b class="gold">● ${coins}</b>`,
      `<b>${Math.floor(distance)} m</b>`,
      `<b>BEST ${saved.best}</b>`,
    ];
    screens.gameOver({ head: isBest ? 'NEW BEST!' : 'CRASHED!', score, row: facts.join('') });
    if (isBest) screens.confetti();
  });
}

/**
 * Writes the whole button anew, so its listener has to be added each time. The button shows the
 * colour of the board looked at, while the light on the road stays that of the saved one.
 */
function showBoardShop(): void {
  const { name, cost } = BOARDS[cursor] as Board;
  const price = saved.owns(cursor) ? '✓' : `· ${cost} ●`;
  $('titleExtra').innerHTML = `
    <b class="gold">● ${saved.bank} coins · BEST ${saved.best}</b>
    <button class="btn alt" id="board">BOARD: ${name} ${price} ▸</button>`;
  $('board').style.setProperty('--board', (BOARDS[cursor] as Board).colour);
  $('board').addEventListener('click', pressBoard);
  boardColour.set(saved.board.colour);
}

/**
 * The cursor must be moved on before the shop is drawn, and the title's buttons are gathered after
 * it, because drawing replaces the board button.
 */
function pressBoard(): void {
  const { bought, ...next } = saved.press(cursor);
  cursor = next.cursor;
  if (bought) sound.beep(990, 0.2, 'triangle', 0.1, 1.5);
  showBoardShop();
  screens.focusables('title');
}

function toTitle(): void {
  run = reset('title');
  showBoardShop();
  screens.showTitle();
}

$('play').addEventListener('click', startRush);
$('again').addEventListener('click', startRush);
$('menu').addEventListener('click', toTitle);
// While the title or the result is shown, keys belong to the menu; otherwise they steer the run.
// Letting go of a key does nothing.
input.on((key, kind) => {
  if (kind === 'up') return;
  if (screens.titleShown || screens.overShown) screens.menuKey(key);
  else act(run, key);
});
attachSwipe((way) => act(run, way));

const drift = new Vector3();
const wanted = new Vector3();
let rush = 0;

function placeCamera({ x, height, tilt, pace }: Run, dt: number): void {
  const isTall = innerHeight > innerWidth;
  // The view widens with the pace: nothing at 18, 6 degrees at 32, 12 at 46. It eases there, so a
  // sudden change of pace is no jump.
  rush = lerp(rush, ((pace - 18) / 28) * 12, Math.min(1, 2 * dt));
  camera.fov = (isTall ? 78 : 62) + rush;
  camera.aspect = innerWidth / innerHeight;
  camera.updateProjectionMatrix();
  // The camera follows only about half of the way sideways, 1.1 for a rider at 2, so the change of
  // lane stays visible. In a tall window it stands higher and further back.
  wanted.set(0.55 * x, (isTall ? 4.6 : 3.8) + 0.35 * height, isTall ? 7.4 : 6.6);
  camera.position.lerp(wanted, Math.min(1, 8 * dt));
  // Fades by 1.8 a second, so a crash shakes for a bit more than half a second, at first by up to
  // 0.4 each way.
  shaking = Math.max(0, shaking - 1.8 * dt);
  camera.position.x += (Math.random() - 0.5) * shaking * 0.8;
  camera.position.y += (Math.random() - 0.5) * shaking * 0.8;
  camera.lookAt(0.3 * x, 1.2, -12);
  // Has to follow lookAt, which sets the whole rotation and would wipe out the tilt.
  camera.rotateZ(0.15 * tilt);
}

/**
 * The rules step first, so that road, city and sparks all move by the same fresh step and nothing
 * slides against the rest. Camera and score follow, and the picture is rendered last.
 */
function frame(dt: number): void {
  clock += dt;
  // Delayed calls go by this clock, which adds up the frames' time, and not by the time of day.
  tick(clock);
  stepRush(run, dt);
  paint.step(dt);
  drawHorizon(clock);
  drawGround(run);
  city.move(run.step);
  rider.draw(run, clock, dt);
  drawThings(run, clock);
  drawStreaks(run);
  sparks.update(dt, drift.set(0, 0, run.step));
  placeCamera(run, dt);
  writeHud(run);
  stage.render(dt);
}

startLoop(frame);

// State and score are given as functions, so they tell of the run of the moment, even after a
// restart.
openHook(
  '__game',
  { state: () => run.state, score: () => Math.floor(run.score), quality: () => stage.quality },
  { start: startRush, act: (action: Action) => act(run, action) },
);
