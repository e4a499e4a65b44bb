// Rav Ovudovi: over floating platforms from island to island, thirty stages up into the sky.
import { PerspectiveCamera, Scene, Vector3 } from 'three';
import { openHook } from '../base/hook.ts';
import {
  attachStick,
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
import { makeEffects } from './effects.ts';
import { makeHeavens } from './heavens.ts';
import { makeHero } from './hero.ts';
import { formatTime, makeHud } from './hud.ts';
import './look.css';
import { makeModels } from './models.ts';
import { type Happening, newWorld, placeAtStage, requestJump, startRun, stepWorld } from './rules.ts';
import { openSaved } from './saved.ts';
import { LAST_STAGE } from './stages.ts';

/** Who still presses to jump must not start anew before seeing how it went. */
const END_AFTER_MS = 650;

const saved = openSaved();
const screens = makeScreens({
  title: 'RAV<br>OVUDOVI',
  sub: 'PARLUNE GAMES',
  aside: true,
  colors: { a: '#ffd447', b: '#3cc8ff', bg: '#1f6fff' },
  tips: {
    tv: 'Arrows run · OK jumps<br>Press OK again in the air for a double jump',
    touch: 'Drag on the left side to run<br>Tap JUMP (twice for a double jump)',
    keys: 'Arrow keys run · Space or Enter jumps (twice for double)',
  },
});
const { $ } = screens;
const writeHud = makeHud(screens);
// Can be called this early because it is a function declaration and reads just `saved` and `$`,
// both set above. The title is thus filled in before the wait for the renderer.
refreshTitle();

const stage = await makeRenderer({
  bloom: [0.25, 0.3, 0.92],
  clear: '#9fd8ff',
  exposure: 1.05,
  shadows: true,
});
const scene = new Scene();
const camera = new PerspectiveCamera(58, 1, 0.1, 600);
const placeHeavens = makeHeavens(scene);
const placeModels = makeModels(scene);
const hero = makeHero(scene);
const sparks = makeParticles(scene, 500, 0.35, 6);
const paper = makeParticles(scene, 500, 0.85, 5, true);
stage.build(scene, camera);
const sound = makeSound();
const world = newWorld(saved.reached, saved.bestTime);

const effects = makeEffects({ hero, paper, screens, sound, sparks });
/**
 * The rules change the world first and tell afterwards, so the best time and the highest stage are
 * already up to date when they are saved here.
 */
function tell(what: Happening): void {
  effects(world, what);
  if (what === 'finish') endRun();
  // It would fly back through islands, and through the player.
  else if (what === 'fall') placeCamera(AT_ONCE);
  else if (typeof what === 'object' && 'checkpoint' in what && world.reached > saved.reached) {
    // Reached when a checkpoint beats the saved stage; going again over stages known from earlier
    // runs writes nothing.
    saved.keep(world.reached, world.bestTime);
  }
}

function start(first = 1): void {
  startRun(world, tell, first);
  // The stage may lie far from where the camera was, and gliding there would take it through the
  // islands.
  placeCamera(AT_ONCE);
  screens.hideScreens();
}

function endRun(): void {
  // Saved at once and not with the end screen, so leaving during the delay loses nothing.
  saved.keep(world.reached, world.bestTime);
  setTimeout(showEnd, END_AFTER_MS);
}

function showEnd(): void {
  // During the delay a new run may have begun or the menu been opened; then the end screen must
  // stay away.
  if (world.state !== 'over' || screens.overShown) return;
  const best =
    world.first === 1 ? `BEST ${formatTime(world.bestTime)}` : 'Start at stage 1 for a full-run time';
  screens.gameOver({
    head: 'YOU MADE IT!',
    score: formatTime(world.time),
    row: [`● ${world.coins}`, `FALLS ${world.falls}`, best].map((fact) => `<b>${fact}</b>`).join(''),
  });
  screens.confetti();
}

/**
 * Called again on each return to the menu. Setting innerHTML throws out the earlier continue
 * button, so they don't pile up.
 */
function refreshTitle(): void {
  const { reached, bestTime } = saved;
  const best = bestTime ? ` · BEST FULL RUN ${formatTime(bestTime)}` : '';
  $('titleExtra').innerHTML = `<span>STAGE ${reached} OF ${LAST_STAGE} REACHED${best}</span>`;
  $('play').textContent = reached > 1 ? 'NEW RUN' : 'PLAY';
  if (reached === 1) return;
  const button = document.createElement('button');
  button.className = 'btn';
  button.textContent = `CONTINUE FROM STAGE ${reached}`;
  button.addEventListener('click', () => start(reached));
  $('titleExtra').append(button);
}

// The arrow function keeps the click event from being passed as the first stage.
$('play').addEventListener('click', () => start());
$('again').addEventListener('click', () => start());
$('menu').addEventListener('click', () => {
  // From here on stepWorld moves the ground and the clock but leaves the player alone, so the
  // world lives on behind the title.
  world.state = 'title';
  refreshTitle();
  screens.showTitle();
});

const jump = () => {
  if (world.state === 'play') requestJump(world);
};
const input = makeInput();
input.on((key, kind) => {
  if (kind === 'up') return;
  // One key serves both: outside a run OK goes to the menu and is not kept as a jump.
  if (world.state !== 'play') screens.menuKey(key);
  else if (key === 'ok') jump();
});
if (!TV) attachStick(input, { area: 0.6 });
if (TOUCH) {
  const place = {
    right: '22px',
    bottom: 'calc(7vh + env(safe-area-inset-bottom))',
    width: '96px',
    height: '96px',
  };
  touchButton('JUMP', place, 'rgb(60 200 255 / 55%)', (down) => {
    if (down) jump();
  });
}

const steer = { x: 0, z: 0 };
function readSteer(): void {
  const { held, stick } = input;
  // Keys held against each other cancel out. Stick and key together may give 2, but the rules
  // divide by the length, so nobody runs faster for it.
  steer.x = stick.x + Number(held.has('right')) - Number(held.has('left'));
  steer.z = stick.y + Number(held.has('down')) - Number(held.has('up'));
}

/** Seconds after which the camera is where it wants to be. */
const AT_ONCE = 1;
const aim = new Vector3();
function placeCamera(dt: number): void {
  const { x, y, z } = world;
  const isTall = innerHeight > innerWidth;
  const fov = isTall ? 70 : 58;
  // The projection is worked out again when the screen has been turned, not in every frame.
  if (camera.fov !== fov) {
    camera.fov = fov;
    camera.updateProjectionMatrix();
  }
  aim.set(0.7 * x, y + (isTall ? 6.5 : 5.5), z + (isTall ? 9.5 : 9));
  // At 60 frames a second it covers a fifteenth of the way each time. The limit of 1 keeps a long
  // frame from overshooting, and makes AT_ONCE arrive exactly.
  camera.position.lerp(aim, Math.min(1, 4 * dt));
  // `aim` is used a second time, now as the point looked at, so the position must have been moved
  // before.
  camera.lookAt(aim.set(0.85 * x, y + 1, z - 6));
}

placeCamera(AT_ONCE);
// The world moves first, then hero, camera and models are set from its new state, and the picture
// is drawn last.
startLoop((dt) => {
  readSteer();
  stepWorld(world, dt, steer, tell);
  hero.place(world, dt);
  placeCamera(dt);
  placeModels(world);
  placeHeavens(world, camera);
  sparks.update(dt);
  paper.update(dt);
  writeHud(world);
  stage.render(dt);
});

openHook(
  '__game',
  {
    state: () => world.state,
    score: () => world.stage,
    quality: () => stage.quality,
    pos: () => [world.x, world.y, world.z],
  },
  {
    start,
    // Unlike start, it leaves time, coins, falls and `first` as they were. placeAtStage does not
    // touch the state, so it is set here.
    warp: (stage: number) => {
      placeAtStage(world, stage);
      world.state = 'play';
      placeCamera(AT_ONCE);
      screens.hideScreens();
    },
  },
);
