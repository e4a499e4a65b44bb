// Ruzir Urevevado: alone on a clearing against ever more enemies, with weapons that fire by themselves.
import { PerspectiveCamera, Scene } from 'three';
import { openHook } from '../base/hook.ts';
import {
  attachStick,
  makeInput,
  makeParticles,
  makeRenderer,
  makeScreens,
  makeSound,
  startLoop,
  TV,
} from '../three/kit3d.ts';
import { arenaScore, makeArena, resetArena, startArena } from './arena.ts';
import { makeArms } from './arms.ts';
import { makeBoss } from './boss.ts';
import { makeCards } from './cards.ts';
import { makeEffects } from './effects.ts';
import { makeHero } from './hero.ts';
import { makeHorde } from './horde.ts';
import { formatClock, makeHud } from './hud.ts';
import './look.css';
import { DUSK, makeMeadow } from './meadow.ts';
import { makeEnemies } from './pools.ts';
import { choosePower, stepArena } from './rules.ts';
import { openSaved } from './saved.ts';
import type { PowerKey } from './tables.ts';
import { makeWading } from './wading.ts';

/**
 * Both the arena and the drawing of the horde are made with this number, so that each enemy slot
 * can be drawn.
 */
const CAPACITY = TV ? 320 : 480;
/** Seconds from the end of a run to its screen. */
const [WON_AFTER, LOST_AFTER] = [0.3, 1];

const saved = openSaved();
const screens = makeScreens({
  title: 'RUZIR<br>UREVEVADO',
  sub: 'PARLUNE GAMES',
  aside: true,
  colors: { a: '#66e0ff', b: '#ff5a5a' },
  tips: {
    tv: 'Arrows move · weapons fire by themselves<br>◀ ▶ and OK pick a power · survive 10 minutes',
    touch:
      'Drag anywhere to move · weapons fire by themselves<br>Pick a new power every level · survive 10 minutes',
    keys: 'Arrow keys move · Enter picks a power<br>Survive 10 minutes',
  },
});
const { $ } = screens;
const showHud = makeHud(screens);
// May be called above its own text, being a function declaration, but not before `saved` and `$`
// are set.
showArenaBest();

const stage = await makeRenderer({ bloom: [0.55, 0.4, 0.82], shadows: true, clear: DUSK });
const scene = new Scene();
const camera = new PerspectiveCamera(50, 1, 0.1, 300);
const drawMeadow = makeMeadow(scene);
/**
 * Hero, horde and boss all share this one, and the loop calls its `begin` before it draws them.
 */
const wading = makeWading(scene);
const drawHero = makeHero(scene, wading);
const drawHorde = makeHorde(scene, CAPACITY, wading);
const drawBoss = makeBoss(scene, wading);
const arms = makeArms(scene);
const sparks = makeParticles(scene, 900, 0.35, 10);
stage.build(scene, camera);

const sound = makeSound();
const effects = makeEffects({ arms, screens, sound, sparks });
/** Seconds until the end's screen comes, and what it then says. */
let ending: { left: number; head: string } | undefined;

/**
 * The two methods below replace those of the same name from `effects`, so they must come after the
 * spread and call the effects themselves. They use `cards`, which is set further down: nothing may
 * level up before the module has run through.
 */
const arena = makeArena(CAPACITY, Math.random, {
  ...effects,
  // With nothing left to offer there is no choice to make, and no cards open.
  levelUp(offer) {
    effects.levelUp();
    if (offer.length) cards.open(arena);
  },
  ended(won) {
    // Kept first, because the headline needs the answer and the end's screen then shows a best
    // that includes this run.
    const isBest = saved.keep(arena);
    if (won) effects.won();
    else effects.lost(arena.x, arena.z);
    const head = won ? 'VICTORY!' : isBest ? 'NEW BEST!' : 'DEFEATED';
    // The screen does not come at once: the loop counts this down, so the last effects can be
    // seen.
    ending = { left: won ? WON_AFTER : LOST_AFTER, head };
  },
});

/**
 * Cards, menu keys and the hook may all lead here. A missing key or a refused power changes
 * nothing, and the cards stay open.
 */
function choose(key: PowerKey | undefined): void {
  if (!key || !choosePower(arena, key)) return;
  cards.close();
  effects.chosen();
}
const cards = makeCards(screens, choose);

function showEnd(head: string): void {
  const { kills, clock, level } = arena;
  const facts = [`☠ ${kills}`, `⏱ ${formatClock(clock)}`, `LV ${level}`, `BEST ${saved.best}`];
  screens.gameOver({
    head,
    score: arenaScore(arena),
    row: facts.map((fact) => `<b>${fact}</b>`).join(''),
  });
  // The headline decides: a win and a lost run with a new best both get confetti.
  if (head !== 'DEFEATED') screens.confetti();
}

function showArenaBest(): void {
  $('titleExtra').textContent = `BEST ${saved.best} · LONGEST ${formatClock(saved.bestTime)}`;
}

/**
 * Drops a pending end first; otherwise its screen would come up over the new run.
 */
function start(): void {
  ending = undefined;
  startArena(arena);
  cards.close();
  screens.hideScreens();
  effects.begun();
}
$('play').addEventListener('click', start);
$('again').addEventListener('click', start);
// The loop goes on behind the title, and the state tells it to draw the waiting enemies. The best
// is written again, as the last run may have changed it.
$('menu').addEventListener('click', () => {
  resetArena(arena);
  arena.state = 'title';
  showArenaBest();
  screens.showTitle();
});

const input = makeInput();
if (!TV) attachStick(input);
input.on((key, kind) => {
  // While a power is being picked, the keys work the cards as they do a menu.
  const isMenu = screens.titleShown || screens.overShown || arena.state === 'level';
  if (kind === 'down' && isMenu) screens.menuKey(key);
});
const steering = { x: 0, y: 0 };
function steer(): void {
  const { held, stick } = input;
  // Stick and keys add up, and opposite keys cancel out: right and left together give 1 - 1 = 0.
  steering.x = stick.x + Number(held.has('right')) - Number(held.has('left'));
  steering.y = stick.y + Number(held.has('down')) - Number(held.has('up'));
}

/** Behind the title, enemies stand round the player. */
const waiting = makeEnemies(44);
// A spiral: steps of 2.4 radians never line up in spokes, and the root keeps the crowd about
// equally dense. Slot 0 stands at 5.5 and slot 9 at 10.3, before x is stretched by 1.3 for a wide
// screen.
for (let slot = 0; slot < waiting.capacity; slot += 1) {
  const way = 2.4 * slot;
  const far = 5.5 + 1.6 * Math.sqrt(slot);
  waiting.alive[slot] = 1;
  waiting.kind[slot] = [0, 1, 0, 2, 3, 0, 1, 3][slot % 8] as number;
  waiting.x[slot] = 1.3 * far * Math.cos(way);
  waiting.z[slot] = far * Math.sin(way);
  waiting.phase[slot] = slot;
}

function placeCamera(dt: number): void {
  const isTall = innerHeight > innerWidth;
  const [height, back] = isTall ? [24, 13] : [19, 12];
  // The share of the remaining way covered in this frame: 0.1 for 0.02 seconds. The limit of 1
  // keeps a frame longer than 0.2 seconds from overshooting.
  const near = Math.min(1, 5 * dt);
  camera.position.x += (arena.x - camera.position.x) * near;
  camera.position.y += (height - camera.position.y) * near;
  camera.position.z += (arena.z + back - camera.position.z) * near;
  // Aims from where the camera is, not at the player, so that it glides along without swinging
  // sideways.
  camera.lookAt(camera.position.x, 0, camera.position.z - back);
  camera.fov = isTall ? 58 : 48;
  camera.aspect = innerWidth / innerHeight;
  // Three.js takes up a changed angle or aspect only after this call. The window is measured each
  // frame, so a turned phone needs no listener.
  camera.updateProjectionMatrix();
}

// Input comes first, then the rules, then the drawing of what they left behind, and `render` last.
// The time to the end's screen runs here as well, since the run itself is over by then.
startLoop((dt) => {
  steer();
  stepArena(arena, dt, steering);
  if (ending) {
    ending.left -= dt;
    if (ending.left <= 0) {
      showEnd(ending.head);
      // Cleared so that the screen is shown once.
      ending = undefined;
    }
  }
  const { x, z, age } = arena;
  wading.begin(age);
  drawHero(arena, dt);
  drawHorde(arena.state === 'title' ? waiting : arena.enemies, x, z, age);
  drawBoss(arena);
  arms.draw(arena, dt);
  drawMeadow(x, z, age);
  sparks.update(dt);
  placeCamera(dt);
  showHud(arena);
  stage.render(dt);
});
// Starts at the height and distance for a wide screen; otherwise the camera would rise from the
// ground at the scene's origin.
camera.position.set(0, 19, 12);

openHook(
  '__game',
  {
    alive: () => arena.enemies.alive.reduce((sum, one) => sum + one, 0),
    t: () => arena.clock,
    state: () => arena.state,
    score: () => arenaScore(arena),
    quality: () => stage.quality,
  },
  {
    start,
    // Moves only the clock; nothing that would have happened in between takes place.
    skip(seconds: number) {
      arena.clock += seconds;
    },
    // An index past the offer gives undefined, which `choose` ignores.
    choose: (index = 0) => choose(arena.offer[index]),
  },
);
