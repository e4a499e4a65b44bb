// Zorod Erudi: three laps against five computer drivers, with drifts that earn a boost.
import { PerspectiveCamera, Scene, Vector3 } from 'three';
import { openHook } from '../base/hook.ts';
import {
  attachStick,
  clamp,
  makeInput,
  makeParticles,
  makeRenderer,
  makeScreens,
  makeSound,
  startLoop,
  TOUCH,
  TV,
  touchButton,
} from '../three/kit3d.ts';
import { makeBoxes } from './boxes.ts';
import { LOSS, makeEffects, makeTrails, WIN } from './effects.ts';
import { formatRaceTime, makeHud, ordinal } from './hud.ts';
import { makeKarts } from './karts.ts';
import { makeLand } from './land.ts';
import { makeSpectators } from './spectators.ts';
import './look.css';
import {
  type Happening,
  newRace,
  type PlayerControls,
  placeGrid,
  placeOf,
  playerOf,
  raceFrame,
  setTrack,
  startRace,
} from './race.ts';
import { makeRoad } from './road.ts';
import { openSaved } from './saved.ts';
import { makeScenery } from './scenery.ts';
import { TRACKS } from './tracks.ts';

/** Who still presses to drift must not start anew before seeing how it went. */
const END_AFTER_MS = 650;

const saved = openSaved();
const screens = makeScreens({
  title: 'ZOROD<br>ERUDI',
  sub: 'PARLUNE GAMES',
  first: 'play',
  aside: true,
  colors: { a: '#5ab8ff', b: '#ff8a1f' },
  tips: {
    tv: '◀ ▶ steer · hold OK to drift in corners<br>▲ uses a boost item · ▼ brakes',
    touch: 'Drag on the left to steer<br>Hold DRIFT in corners for a mini-turbo · BOOST uses items',
    keys: '◀ ▶ steer · hold Enter or Space to drift · ▲ boost · ▼ brake',
  },
});
const { $ } = screens;
const hud = makeHud(screens);
/**
 * tell is hoisted, but it calls effects, which is made only further down, so the race must not
 * tell anything before that.
 */
const race = newRace(saved.track(), Math.random, tell);
renderTitleExtra();

const stage = await makeRenderer({ bloom: [0.45, 0.4, 0.85] });
const scene = new Scene();
const camera = new PerspectiveCamera(62, 1, 0.1, 800);
const land = makeLand(scene);
const buildRoad = makeRoad(scene);
const buildScenery = makeScenery(scene);
const spectators = makeSpectators(scene);
const placeBoxes = makeBoxes(scene);
const karts = makeKarts(scene, stage.renderer);
const sparks = makeParticles(scene, 900, 0.35, 4);
stage.build(scene, camera);
const sound = makeSound();
const effects = makeEffects({ screens, sound, sparks });
const leaveTrails = makeTrails(sparks);

function tell(what: Happening): void {
  effects(what);
  if (what === 'finish') finishRace();
}

/** Shows the race's track. */
function buildTrack(): void {
  land.build(race.trackIndex);
  buildRoad(race.track, race.course);
  buildScenery(race.trackIndex, race.course, spectators.build(race.course, race.track.night));
  karts.light(race.track.night);
  hud.drawMinimapBase(race.course);
}

function start(): void {
  startRace(race);
  buildTrack();
  screens.hideScreens();
}

/**
 * Called when the race tells of the finish. The place is taken now and handed on, so that the
 * sound, the saved result and the end screen agree.
 */
function finishRace(): void {
  const player = playerOf(race);
  const place = placeOf(race, player);
  const { isBest, wins } = saved.finish(race.trackIndex, player.time, place);
  sound.beep(...(place === 1 ? WIN : LOSS));
  setTimeout(() => {
    // Looked at again after the wait: if a new race or the title came in between, the end screen
    // must not cover it.
    if (race.state === 'over') showEnd(place, isBest, wins);
  }, END_AFTER_MS);
}

function showEnd(place: number, isBest: boolean, wins: number): void {
  const facts = [
    `⏱ ${formatRaceTime(playerOf(race).time)}`,
    `BEST LAP ${formatRaceTime(race.bestLap)}`,
    ...(isBest ? ['NEW BEST TIME!'] : []),
    `WINS ${wins}`,
  ];
  screens.gameOver({
    head: place === 1 ? '🏆 YOU WIN!' : 'FINISHED',
    score: `${place}${ordinal(place)}`,
    row: facts.map((fact) => `<b>${fact}</b>`).join(''),
  });
  if (place === 1) screens.confetti();
}

function renderTitleExtra(): void {
  const best = saved.bestOf(race.trackIndex);
  // The track button is made anew each time and the old one takes its listener with it, so
  // nextTrack has to be attached again below.
  $('titleExtra').innerHTML = `<button class="btn alt" id="track">TRACK: ${race.track.name} ▸</button>
    <span>${best ? `BEST TIME ${formatRaceTime(best)}` : 'NO TIME YET'}</span>`;
  $('track').addEventListener('click', nextTrack);
}

function nextTrack(): void {
  // After the last track comes the first again: with three, index 2 leads to (2 + 1) % 3 = 0.
  setTrack(race, (race.trackIndex + 1) % TRACKS.length);
  saved.choose(race.trackIndex);
  // Where they stood there may be a rock now.
  placeGrid(race);
  buildTrack();
  renderTitleExtra();
  screens.focusables('title');
}

$('play').addEventListener('click', start);
$('again').addEventListener('click', start);
$('menu').addEventListener('click', () => {
  race.state = 'title';
  renderTitleExtra();
  screens.showTitle();
});

const input = makeInput();
/**
 * Only leaves a wish, which raceFrame deals with in the next frame and drops if there is no item
 * to use.
 */
const wantBoost = () => {
  race.wantsBoost = true;
};
input.on((key, kind) => {
  if (kind === 'up') return;
  // Menus get the key while one is shown, and otherwise only up acts here. Steering, drift and
  // brake are read in readControls from what is held.
  if (screens.titleShown || screens.overShown) screens.menuKey(key);
  else if (key === 'up') wantBoost();
});
let driftPressed = false;
if (!TV) attachStick(input, { area: 0.55 });
if (TOUCH) {
  const size = { width: '92px', height: '92px' };
  // Drift lasts as long as the button is down, so press and release are both kept; BOOST below
  // acts on the press alone.
  touchButton('DRIFT', { ...size, right: '128px', bottom: '6vh' }, 'rgb(40 120 255 / 60%)', (down) => {
    driftPressed = down;
  });
  const higher = { ...size, right: '20px', bottom: 'calc(6vh + 100px)' };
  touchButton('BOOST', higher, 'rgb(255 138 31 / 65%)', (down) => {
    if (down) wantBoost();
  });
}

const controls: PlayerControls = { steer: 0, drift: false, brake: false, auto: false };
function readControls(): void {
  const { held, stick } = input;
  const keys = Number(held.has('right')) - Number(held.has('left'));
  // Stick and keys add up: 0.6 with the right key gives 1.6, cut to 1. Left and right held
  // together cancel out.
  controls.steer = clamp((stick.active ? stick.x : 0) + keys, -1, 1);
  controls.drift = driftPressed || held.has('ok');
  controls.brake = held.has('down');
  controls.auto = Boolean(Object(window).__auto);
}

const aim = new Vector3();
/**
 * A kart with h = 0 faces negative z, so adding sine and cosine gives a point behind it and taking
 * them away one ahead. On the title screen the camera circles the player at 14 m instead.
 */
function placeCamera(dt: number): void {
  const { x, z, h, spd, boostT } = playerOf(race);
  const isTitle = race.state === 'title';
  const isTall = innerHeight > innerWidth;
  const [sine, cosine] = [Math.sin(h), Math.cos(h)];
  if (isTitle) {
    const way = 0.15 * race.clock;
    aim.set(x + 14 * Math.sin(way), 6, z + 14 * Math.cos(way));
  } else {
    const far = 7.5 + 0.06 * spd;
    aim.set(x + far * sine, 3.6, z + far * cosine);
  }
  // Goes a share of the way each frame, capped at the whole of it so that a long frame cannot
  // overshoot. The first call, with dt = 1, reaches the cap and jumps straight there.
  camera.position.lerp(aim, Math.min(1, (isTitle ? 2 : 6) * dt));
  // In a tall window the karts stand below the menu.
  const up = isTitle && isTall ? 5.4 : 1;
  // The camera has already moved, so aim is free to hold the point it looks at.
  camera.lookAt(isTitle ? aim.set(x, up, z) : aim.set(x - 8 * sine, up, z - 8 * cosine));
  // Speed and boost widen the view: in a wide window, 27 with a boost makes 62 + 10 + 4.05 = 76.05
  // degrees.
  const wide = (isTall ? 74 : 62) + (boostT > 0 ? 10 : 0) + 0.15 * spd;
  camera.fov += (wide - camera.fov) * Math.min(1, 8 * dt);
  camera.updateProjectionMatrix();
}

buildTrack();
placeCamera(1);
// The order matters: the race moves before the camera follows it, and karts and land are placed by
// where the camera then stands. The picture comes last.
startLoop((dt) => {
  readControls();
  raceFrame(race, dt, controls);
  if (race.state === 'race' || race.state === 'over') leaveTrails(race);
  placeCamera(dt);
  karts.place(race, dt, camera);
  placeBoxes(race);
  spectators.cheer(playerOf(race).x, playerOf(race).z, race.clock);
  land.follow(camera, race.clock);
  sparks.update(dt);
  hud.write(race);
  stage.render(dt);
});

openHook(
  '__game',
  {
    state: () => race.state,
    score: () => placeOf(race, playerOf(race)),
    quality: () => stage.quality,
    lap: () => playerOf(race).lap,
  },
  { start },
);
