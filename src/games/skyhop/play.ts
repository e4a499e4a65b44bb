// Dev Eze 3D: one button kicks Dez from wall to wall up a shaft, ahead of what rises from below.
import { PerspectiveCamera, Scene, Vector3 } from 'three';
import { openHook } from '../base/hook.ts';
import {
  lerp,
  makeInput,
  makeParticles,
  makeRenderer,
  makeScreens,
  makeSound,
  startLoop,
} from '../three/kit3d.ts';
import { makeAir } from './air.ts';
import { makeDez } from './dez.ts';
import { makeEffects } from './effects.ts';
import { makeHud } from './hud.ts';
import './look.css';
import { makeModels } from './models.ts';
import { makePaint } from './paint.ts';
import {
  continueClimb,
  followDez,
  type Happening,
  kick,
  metres,
  newClimb,
  stepClimb,
  warp,
} from './rules.ts';
import { dailySeed, dayKey, openSaved } from './saved.ts';
import { makeScenery } from './scenery.ts';
import { centreX } from './shaft.ts';
import { makeShop } from './shop.ts';

/**
 * The shaft that stands behind the title screen.
 */
const IDLE_SEED = 4242;
/**
 * Seconds that one world takes to fade into the next.
 */
const BLEND_S = 2.5;
/** The end's screen leaves the eye this long to see what happened. */
const OVER_AFTER_MS = 650;

const saved = openSaved();
const screens = makeScreens({
  title: 'DEV<br>EZE 3D',
  sub: '3D · PARLUNE GAMES',
  colors: { a: '#ffd447', b: '#ff7a3d', bg: '#3a1a0a' },
  tips: {
    tv: 'OK kicks Dez to the other wall · hold OK for a super jump<br>Press OK in the air to turn back',
    touch: 'Tap to kick to the other wall · hold for a super jump<br>Tap in the air to turn back',
    keys: 'Space or Enter kicks to the other wall · hold for a super jump<br>Press again in the air to turn back',
  },
});
const { $ } = screens;
$('play').insertAdjacentHTML(
  'afterend',
  '<button class="btn alt" id="daily">DAILY CLIMB</button><button class="btn alt" id="openShop">DEZ SHOP</button>',
);
document.body.insertAdjacentHTML(
  'beforeend',
  `<div class="screen hide" id="pause">
    <h2>PAUSED</h2>
    <button class="btn" id="resume">RESUME</button>
    <button class="btn alt" id="leave">MENU</button>
  </div>`,
);
const hud = makeHud(screens, saved);
hud.show(false);
// Comes before the wait for the renderer, so that the title is there meanwhile. What runs here may
// use only what is set up above: state and climb don't exist yet.
showTitle();

// Hardly less than white is too little to bloom: so bright is the sky over the snow.
const stage = await makeRenderer({
  bloom: [0.35, 0.45, 0.95],
  clear: '#ffb070',
  exposure: 1.05,
  shadows: true,
});
const scene = new Scene();
const camera = new PerspectiveCamera(40, 1, 0.1, 500);
const paint = makePaint();
const air = makeAir(scene, stage.renderer);
const placeScenery = makeScenery(scene, paint);
const models = makeModels(scene, paint);
const dez = makeDez();
scene.add(dez.model);
const sparks = makeParticles(scene, 600, 0.3, 8);
stage.build(scene, camera);
const sound = makeSound();

/**
 * A climb starts as play from the title or the end's screen; play goes to paused and back, or to
 * over, from where goOn leads back. The rules are stepped in play alone.
 */
let state: 'title' | 'play' | 'paused' | 'over' = 'title';
let climb = newClimb(IDLE_SEED, false, 30);
let clock = 0;
/**
 * Kept apart from the climb, since begin replaces that and has to hand the setting on.
 */
let immune = false;
/** The world that fades, and how far the next one has come. */
const fade = { from: 0, to: 0, t: 1 };

const effects = makeEffects({ camera, dez, paint, saved, screens, sound, sparks });
/**
 * Receives what the rules report. Plain strings need effects and no more; a new world starts the
 * fade, which climbFrame then carries on, and a death ends the climb.
 */
const tell = (what: Happening) => {
  effects(climb, what);
  if (typeof what === 'string') return;
  if ('world' in what) Object.assign(fade, { from: what.before, to: what.world, t: 0 });
  else if ('death' in what) endClimb(what.death);
};

/**
 * Keeps paint, air and the stored fade at the same point. Change worlds through here, or the
 * materials and the air drift apart.
 */
function blendWorlds(from: number, to: number, t: number): void {
  Object.assign(fade, { from, to, t });
  paint.blend(from, to, t);
  air.blend(from, to, t);
}

/**
 * The old models go first: their pieces leave with the old climb, so place would not meet them
 * again and could not take them away.
 */
function begin(seed: number, daily: boolean, ahead?: number): void {
  models.clear();
  climb = newClimb(seed, daily, ahead);
  climb.immune = immune;
  blendWorlds(0, 0, 1);
}

function startClimb(daily = false): void {
  // The daily seed comes from the day's key, so starting again on that day gives the same seed.
  // Other climbs draw one from 1 to 2147483646.
  begin(daily ? dailySeed(dayKey()) : 1 + Math.floor(Math.random() * 2147483646), daily);
  state = 'play';
  screens.hideScreens();
  hud.begin(daily);
  hud.show(true);
  sound.beep(523, 0.15, 'triangle', 0.08, 1.5);
}

function endClimb(cause: string): void {
  state = 'over';
  hud.show(false);
  // Remembered for the timer below, which must recognise whether this climb is still the current
  // one.
  const ended = climb;
  const record = saved.keepRecord(climb);
  saved.bank(climb);
  setTimeout(() => {
    // Before the time is up another climb may have begun or the state may have changed; the end's
    // screen would then cover a running game.
    if (climb !== ended || state !== 'over') return;
    const facts = [`◆ ${saved.gems}`, `BEST ${saved.best} m`, ...(climb.daily ? ['DAILY CLIMB'] : [])];
    screens.gameOver({
      head: record ?? cause,
      score: `${metres(climb)} m`,
      row: facts.map((fact) => `<b>${fact}</b>`).join(''),
      extra: climb.continued ? '' : '<button class="btn" id="continue">CONTINUE (FREE)</button>',
    });
    // The button is there only if the climb has not been continued before, hence the question
    // mark.
    $('continue')?.addEventListener('click', goOn);
    if (record) screens.confetti();
  }, OVER_AFTER_MS);
}

/**
 * Goes on with the same climb object. Its gems were banked when it ended, and continueClimb sets
 * their count to 0, so they are not counted again at the next end.
 */
function goOn(): void {
  continueClimb(climb);
  state = 'play';
  screens.hideScreens();
  hud.show(true);
  sound.beep(660, 0.2, 'triangle', 0.08, 1.5);
}

function showTitle(): void {
  const today = saved.todaysBest ? ` · TODAY ${saved.todaysBest} m` : '';
  $('titleExtra').textContent = `BEST ${saved.best} m · ◆ ${saved.gems}${today}`;
  screens.showTitle();
}

/**
 * The banking comes before begin, which puts the idle climb in the place of the one being left.
 */
function backToTitle(): void {
  saved.bank(climb);
  state = 'title';
  hud.show(false);
  showTitle();
  begin(IDLE_SEED, false, 30);
}

/**
 * Called from the keyboard and when the page is hidden, so it must do nothing outside play.
 */
function pauseClimb(): void {
  if (state !== 'play') return;
  state = 'paused';
  $('pause').classList.remove('hide');
  screens.focusables('pause');
}

function leavePause(): void {
  $('pause').classList.add('hide');
  screens.hideScreens();
}

const dress = () => dez.wear(saved.skin, saved.hat);
const shop = makeShop(screens, saved, sound, dress, showTitle);
$('play').addEventListener('click', () => startClimb());
$('daily').addEventListener('click', () => startClimb(true));
$('openShop').addEventListener('click', shop.open);
$('again').addEventListener('click', () => startClimb(climb.daily));
$('menu').addEventListener('click', backToTitle);
$('resume').addEventListener('click', () => {
  leavePause();
  state = 'play';
  // A press from before the pause must not count as still held and stretch the next jump.
  climb.held = false;
});
$('leave').addEventListener('click', () => {
  leavePause();
  backToTitle();
});

function press(): void {
  climb.held = true;
  kick(climb, tell);
}
const letGo = () => {
  climb.held = false;
};

// Releases are heeded in each state, so that a key let go on a menu does not stay held. Presses
// kick in play and otherwise steer the menus.
makeInput().on((key, kind) => {
  if (kind === 'up') {
    if (key === 'ok') letGo();
  } else if (state === 'play') {
    if (key === 'ok') press();
  } else screens.menuKey(key);
});
// A window without focus gets no key-up, so the button counts as let go here.
addEventListener('blur', letGo);
// A press on a button belongs to that button and must not kick Dez as well.
addEventListener('pointerdown', ({ target }) => {
  if (state === 'play' && !(target instanceof Element && target.closest('button'))) press();
});
addEventListener('pointerup', letGo);
// When the browser takes a touch over, for scrolling perhaps, this comes instead of a pointerup.
addEventListener('pointercancel', letGo);
addEventListener('keydown', (event) => {
  const pauses = event.key === 'Escape' || event.key.toLowerCase() === 'p' || event.keyCode === 82;
  if (!pauses || state !== 'play') return;
  event.preventDefault();
  pauseClimb();
});
document.addEventListener('visibilitychange', () => {
  if (document.hidden) pauseClimb();
});

/**
 * Scratch vectors, reused so that no frame makes new ones. Their contents hold only until the next
 * set.
 */
const [aim, close] = [new Vector3(), new Vector3()];
/** 1 while the shop is open: then the camera looks at Dez alone. */
let near = 0;

function placeCamera(isTall: boolean, dt: number): void {
  // Capped at 1, so that a frame longer than 0.2 seconds lands on the goal and does not shoot past
  // it.
  near = lerp(near, shop.shown ? 1 : 0, Math.min(1, 5 * dt));
  const middle = centreX(climb.view);
  const off = climb.x - middle;
  camera.position.set(middle + 0.6 * Math.sin(0.3 * clock) + 0.12 * off, climb.view, isTall ? 15 : 17);
  // The angle is the vertical one, so a tall window sees little to the sides; the wider angle
  // brings the walls back in. Aspect is read every frame, which also covers resizing.
  camera.fov = isTall ? 62 : 40;
  camera.aspect = innerWidth / innerHeight;
  camera.updateProjectionMatrix();
  aim.set(middle + 0.06 * off, climb.view + 0.6, 0);
  // Here close is the camera's place before Dez; below it is set anew to the point looked at.
  camera.position.lerp(close.set(climb.x, climb.y + 1.9, 8.2), near);
  camera.lookAt(aim.lerp(close.set(climb.x, climb.y + 1.9, 0), near));
}

/**
 * The rules move first, then the view, then what is drawn from both. The scene is drawn in every
 * state, so the title and the end's screen have a living shaft behind them.
 */
function climbFrame(dt: number): void {
  clock += dt;
  const isTall = innerHeight > innerWidth;
  if (state === 'play') {
    stepClimb(climb, dt, clock, tell);
    // At 60 frames a second each frame adds 1/150, so a fade takes 150 frames. The display changes
    // its world halfway.
    if (fade.t < 1) blendWorlds(fade.from, fade.to, Math.min(1, fade.t + dt / BLEND_S));
    hud.write(climb, fade.t < 0.5 ? fade.from : fade.to);
  }
  // Asked again, since stepClimb may have ended the climb through tell. The view goes on following
  // Dez after the end.
  if (state === 'play' || state === 'over') followDez(climb, dt, isTall);
  placeCamera(isTall, dt);
  air.follow(climb.view);
  placeScenery(climb, clock);
  models.place(climb.objects, clock, dt);
  dez.place(climb, clock, dt, state === 'play');
  if (state === 'play' && climb.mode === 'rocket') {
    sparks.burst(aim.set(climb.x, climb.y - 1.1, 0), '#ff9a2e', 3, 3, 0.2, 0.5);
  }
  sparks.update(dt);
  stage.render(dt);
}

dress();
// The materials have no colours of a world until the first blend, so this must come before the
// first frame.
blendWorlds(0, 0, 1);
startLoop(climbFrame);

openHook(
  '__game',
  {
    state: () => state,
    mode: () => climb.mode,
    score: () => metres(climb),
    quality: () => stage.quality,
    pos: () => [climb.x, climb.y, 0],
  },
  { start: startClimb, press, warp: (y: number) => warp(climb, y) },
);
// Setters, so that a plain assignment from outside takes effect at once. For god, the outer flag
// is set too, so that it outlasts the present climb.
Object.defineProperties(Object(window).__game, {
  hold: {
    set(down: boolean) {
      climb.held = down;
    },
  },
  god: {
    set(on: boolean) {
      immune = climb.immune = on;
    },
  },
});
