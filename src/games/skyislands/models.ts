// The models of all that one can stand on, of bars, pads, coins and flags. Each kind is drawn at one go.
import {
  BoxGeometry,
  type BufferGeometry,
  CapsuleGeometry,
  Color,
  ConeGeometry,
  CylinderGeometry,
  DoubleSide,
  MeshBasicMaterial,
  MeshStandardMaterial,
  PlaneGeometry,
  type Scene,
  SphereGeometry,
  TorusGeometry,
} from 'three';
import { clamp, detail, FRUGAL, join, makeCrowd } from '../three/kit3d.ts';
import { type Box, COIN_UP, CRUMBLE_S, type Island } from './ground.ts';
import { GOLD, GREEN, islandShape } from './island.ts';
import { fillingOf, fillingShapes, frameShape } from './platforms.ts';
import type { World } from './rules.ts';
import { LAST_STAGE, STAGES } from './stages.ts';

/** More never stand at once. */
const MOST = 48;
/**
 * x and z are offsets from the middle of an island. pole() builds the mast from `tall` and
 * addIsland hangs the cloth from the same number, so mast and flag stay together when it changes.
 */
const FLAG_POLE = { x: 1.9, z: -2.3, tall: 3.4 } as const;

/** Sand that has begun to break, its facets of many shades. */
function brittle(): BufferGeometry {
  // With one segment in height the corners lie at 0 or −0.5 after the move, so the test y < −0.4
  // below picks out the underside.
  const box = new BoxGeometry(1, 0.5, 1, 4, 1, 4).translate(0, -0.25, 0).toNonIndexed();
  const at = box.getAttribute('position');
  for (let corner = 0; corner < at.count; corner += 1) {
    const [x, y, z] = [at.getX(corner), at.getY(corner), at.getZ(corner)];
    // The noise depends on position alone: copies of one corner, made by toNonIndexed, shift
    // alike, and no gaps open between the facets.
    const noise = Math.sin(41 * x + 17 * z) * Math.cos(29 * z - 13 * x);
    // Top corners sink by at most 0.025 and never rise above 0, where the feet stand. The
    // underside may go 0.14 either way.
    at.setXYZ(corner, x * (1 + 0.05 * noise), y < -0.4 ? y - 0.14 * noise : y - 0.025 * Math.abs(noise), z);
  }
  const crack = new BoxGeometry(1, 0.02, 0.022);
  return join([
    { shape: box, colour: '#ecc68a' },
    ...[
      [-0.16, -0.2, 0.5, 0.62],
      [0.12, -0.02, -0.7, 0.42],
      [0.2, 0.24, 0.25, 0.5],
      [-0.26, 0.2, -1.1, 0.36],
    ].map(([x = 0, z = 0, turn = 0, long = 0]) => ({
      shape: crack,
      colour: '#8a5f38',
      at: [x, 0.002, z] as const,
      turn: [0, turn, 0] as const,
      size: [long, 1, 1] as const,
    })),
  ]);
}

/** Shows which way a tile goes: two arrows, or a ring for up and down. */
const arrows = () => {
  // Three sides and a z pressed to a tenth make the cone a thin triangle. Side 1 points to +x,
  // side −1 to −x.
  const arrow = new ConeGeometry(0.14, 0.2, 3);
  return join(
    [-1, 1].map((side) => ({
      shape: arrow,
      at: [0.26 * side, 0.012, 0] as const,
      turn: [Math.PI / 2, 0, (-side * Math.PI) / 2] as const,
      size: [1, 1, 0.1] as const,
    })),
  );
};
/**
 * The ring is laid down before it is flattened. The other way round, the scale would squeeze it
 * into an oval.
 */
const lift = () =>
  join([{ shape: new TorusGeometry(0.24, 0.04, 4, detail(28, 12)).rotateX(Math.PI / 2).scale(1, 0.3, 1) }]);

/**
 * The ball's middle, at 0.55, is the height at which addBar puts the bar, so the bar turns through
 * it.
 */
const post = () =>
  join([
    { shape: new CylinderGeometry(0.16, 0.24, 0.5, detail(16, 8)), colour: '#4a5068', at: [0, 0.25, 0] },
    { shape: new SphereGeometry(0.27, detail(16), detail(12)), colour: '#ffd447', at: [0, 0.55, 0] },
  ]);
/** 1 long. */
const bar = () => {
  // The piece is 1 long and is shrunk to a seventh: the middles run from −3/7 to 3/7, and the
  // whole from −0.5 to 0.5.
  const piece = new CylinderGeometry(0.17, 0.17, 1, detail(16, 7)).rotateZ(Math.PI / 2);
  const end = new SphereGeometry(0.22, detail(14), detail(10));
  return join([
    ...Array.from({ length: 7 }, (_, index) => ({
      shape: piece,
      colour: index % 2 ? '#ffffff' : '#ff2b48',
      at: [(index - 3) / 7, 0, 0] as const,
      size: [1 / 7, 1, 1] as const,
    })),
    // They stay round when the bar is drawn to its length of about 4.
    { shape: end, colour: '#ff2b48', at: [-0.5, 0, 0], size: [0.24, 1, 1] },
    { shape: end, colour: '#ff2b48', at: [0.5, 0, 0], size: [0.24, 1, 1] },
  ]);
};

/**
 * All parts lie above 0, so when addPad stretches the height, the pad grows upwards from the
 * platform and does not sink into it.
 */
const pad = () => {
  const ring = new TorusGeometry(0.62, 0.06, detail(8, 3), detail(28, 10)).rotateX(Math.PI / 2);
  return join([
    { shape: ring, colour: '#d8dee8', at: [0, 0.08, 0] },
    { shape: ring, colour: '#d8dee8', at: [0, 0.2, 0], size: 0.94 },
    { shape: new CylinderGeometry(0.8, 0.74, 0.14, detail(32, 14)), colour: '#21d65c', at: [0, 0.32, 0] },
    { shape: new CylinderGeometry(0.5, 0.5, 0.04, detail(28, 12)), colour: '#b8ffca', at: [0, 0.4, 0] },
  ]);
};

/**
 * The ring stands upright, as a torus is made, so that turning about y shows it by turns from the
 * front and from the edge.
 */
const coin = () => {
  const ring = { shape: new TorusGeometry(0.32, 0.085, detail(12, 4), detail(32, 11)), colour: '#ffc421' };
  const mark = { shape: new CapsuleGeometry(0.05, 0.16, 2, 8), colour: '#fff0a0' };
  return join(FRUGAL ? [ring] : [ring, mark]);
};

/**
 * A cylinder is made around its middle, so it is raised by half its height to set its foot at 0.
 */
const pole = () =>
  join([
    { shape: new CylinderGeometry(0.05, 0.07, FLAG_POLE.tall, 8), at: [0, FLAG_POLE.tall / 2, 0] },
    { shape: new SphereGeometry(0.12, detail(12), detail(8)), colour: '#ffd447', at: [0, FLAG_POLE.tall, 0] },
  ]);

/**
 * One Color for each different string, made once, so that no colour has to be parsed while frames
 * are drawn.
 */
const STAINS = new Map(STAGES.flatMap(({ plats }) => plats.map(({ color }) => [color, new Color(color)])));
const [FLAG, LAST_FLAG] = [new Color('#ffc421'), new Color('#ff2b48')];

/** Shows all as it stands in the world now. */
export function makeModels(scene: Scene): (world: World) => void {
  const smooth = new MeshStandardMaterial({ vertexColors: true, roughness: 0.42 });
  const rough = new MeshStandardMaterial({ vertexColors: true, roughness: 0.95, flatShading: true });
  const gold = new MeshStandardMaterial({ vertexColors: true, roughness: 0.25, emissive: '#7a4a00' });
  // A basic material takes no light, so the signs look equally bright in sun and shade.
  const white = new MeshBasicMaterial({ vertexColors: true });
  // The cloth has no colours in its corners, so vertexColors stays off here; addIsland hands over
  // the flag's colour.
  const linen = new MeshStandardMaterial({ roughness: 0.8, side: DoubleSide });
  // Whatever comes from here throws and takes shadows. The two signs call makeCrowd directly and
  // so go without.
  const crowd = (shape: BufferGeometry, look = smooth, most = MOST) => {
    const made = makeCrowd(scene, shape, look, most);
    made.mesh.castShadow = made.mesh.receiveShadow = true;
    return made;
  };
  // The edge at the mast is moved to x = 0, the point where wave() leaves the cloth still.
  const cloth = new PlaneGeometry(1.5, 0.9, 8, 3).translate(0.75, 0, 0);
  const islands = {
    start: crowd(islandShape(4.2, GREEN), rough, 1),
    green: crowd(islandShape(3.8, GREEN), rough, 4),
    gold: crowd(islandShape(3.8, GOLD), rough, 1),
  };
  const [poles, flags] = [crowd(pole(), smooth, 4), crowd(cloth, linen, 4)];
  const [frames, brittles] = [crowd(frameShape()), crowd(brittle(), rough)];
  const shapes = fillingShapes();
  const fillings = {
    grass: crowd(shapes.grass, rough),
    wood: crowd(shapes.wood, rough),
    stone: crowd(shapes.stone, rough),
  };
  const [arrowed, lifts] = [makeCrowd(scene, arrows(), white, MOST), makeCrowd(scene, lift(), white, MOST)];
  const [posts, bars, pads, coins] = [crowd(post()), crowd(bar()), crowd(pad()), crowd(coin(), gold)];
  // Each frame starts by clearing this list, so a new kind must be entered here as well.
  const all = [
    ...Object.values(islands),
    ...Object.values(fillings),
    ...[poles, flags, frames, brittles, arrowed, lifts, posts, bars, pads, coins],
  ];

  // All flags share this one geometry and wave in step. z is worked out anew from x each time, so
  // nothing adds up: it is 0 at the mast and up to 0.24 at the free end, where x is 1.5.
  function wave(clock: number): void {
    const at = cloth.getAttribute('position');
    for (let corner = 0; corner < at.count; corner += 1) {
      const x = at.getX(corner);
      at.setZ(corner, 0.16 * x * Math.sin(5 * clock - 3.4 * x));
    }
    // Without this the changed corners would not be sent to the graphics card again.
    at.needsUpdate = true;
  }

  function addIsland({ x, y, z, stage }: Island): void {
    // Stage 0 is the island where one starts; it gets no flag.
    const kind = stage ? (stage === LAST_STAGE ? islands.gold : islands.green) : islands.start;
    kind.place.position.set(x, y, z);
    kind.add();
    if (!stage) return;
    poles.place.position.set(x + FLAG_POLE.x, y, z + FLAG_POLE.z);
    poles.add();
    // The cloth's middle is 2.8 up and the cloth 0.9 high, so its upper edge, at 3.25, stays below
    // the knob.
    flags.place.position.set(x + FLAG_POLE.x, y + FLAG_POLE.tall - 0.6, z + FLAG_POLE.z);
    flags.add(stage === LAST_STAGE ? LAST_FLAG : FLAG);
  }

  // A negative crumbleT means that nobody has landed on it yet. From 0 on it trembles, and once it
  // is no longer live the time beyond CRUMBLE_S drives the fall: half a second later it is 6 lower
  // and tilted by 1 and 0.65 radians. The box itself is not changed.
  function addBrittle({ x, y, z, w, d, live, crumbleT }: Box, clock: number): void {
    const fallen = live ? 0 : crumbleT - CRUMBLE_S;
    const shake = live && crumbleT >= 0 ? 0.05 : 0;
    const { place } = brittles;
    place.position.set(x + shake * Math.sin(61 * clock), y - 12 * fallen, z + shake * Math.sin(47 * clock));
    place.rotation.set(2 * fallen, 0, 1.3 * fallen);
    place.scale.set(w, 1, d);
    brittles.add();
  }

  function addPlatform(box: Box): void {
    const { x, y, z, w, d, type, color, axis } = box;
    const filling = fillings[fillingOf(box)];
    // Frame and filling get the same place and size; the platform's own colour goes to the frame
    // alone.
    for (const { place } of [frames, filling]) {
      place.position.set(x, y, z);
      place.scale.set(w, 1, d);
    }
    frames.add(STAINS.get(color));
    filling.add();
    if (type !== 'move') return;
    const sign = axis === 'x' ? arrowed : lifts;
    // The planks of a moving tile end 0.01 above its y, so the sign is lifted a little to stay
    // visible.
    sign.place.position.set(x, y + 0.02, z);
    // Arrows stretch with the tile, but the ring takes w both ways to stay round.
    sign.place.scale.set(w, 1, axis === 'x' ? d : w);
    sign.add();
  }

  function addBar({ x, y, z, w, turn }: Box): void {
    posts.place.position.set(x, y, z);
    posts.add();
    bars.place.position.set(x, y + 0.55, z);
    bars.place.rotation.y = turn;
    // meetBar reaches w / 2 + 0.3 to each side, which is half of this length. Change both
    // together, or the bar will hit where none is seen.
    bars.place.scale.x = w + 0.6;
    bars.add();
  }

  function addPad({ x, y, z }: Box, world: World): void {
    // It springs after whom it has just thrown up.
    const isThrowing = world.vy > 12 && Math.hypot(world.x - x, world.z - z) < 1.5;
    pads.place.position.set(x, y, z);
    // The spring follows the feet: pressed to 0.4 until they are 1 up, 1.2 times its height when
    // they are 3 up. At rest it breathes by 6 per cent.
    pads.place.scale.y = isThrowing
      ? clamp(0.4 * (world.y - y), 0.4, 2.4)
      : 1 + 0.06 * Math.sin(4 * world.clock);
    pads.add();
  }

  function addCoin({ x, y, z }: Box, clock: number): void {
    // Adding x sets neighbours out of step. The bobbing is for the eye: takeCoin measures from
    // COIN_UP without it.
    coins.place.position.set(x, y + COIN_UP + 0.1 * Math.sin(3 * clock + x), z);
    coins.place.rotation.y = 2.6 * clock + x;
    coins.add();
  }

  return (world) => {
    // Nothing is kept from the last frame: all kinds are emptied, then filled again from the
    // colliders.
    for (const kind of all) kind.clear();
    wave(world.clock);
    for (const on of world.colliders) {
      if (on.kind === 'island') {
        addIsland(on);
        continue;
      }
      if (on.type === 'crumble') addBrittle(on, world.clock);
      else addPlatform(on);
      // Bar and pad come on top of the platform drawn just before, while a crumbling tile takes
      // the platform's place.
      if (on.type === 'spin') addBar(on);
      else if (on.type === 'bounce') addPad(on, world);
      if (on.coin && on.live) addCoin(on, world.clock);
    }
  };
}
