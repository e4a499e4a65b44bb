// What grows or shines on the front of the walls' blocks: two kinds for each world.
import {
  BoxGeometry,
  type BufferGeometry,
  type Material,
  MeshBasicMaterial,
  MeshStandardMaterial,
  OctahedronGeometry,
  SphereGeometry,
  TorusGeometry,
} from 'three';
import { detail, join, type Part } from '../three/kit3d.ts';
import { hash } from './hash.ts';

/**
 * One unit each way, so that the size of a part is also its measure.
 */
const BAR = new BoxGeometry(1, 1, 1);
/** Parts round a middle, each told its direction and its number. */
const ring = (count: number, make: (way: number, index: number) => Part) =>
  Array.from({ length: count }, (_, index) => make((2 * Math.PI * index) / count, index));
/**
 * Starts again at the first colour when the list runs out. The index must be a whole number, zero
 * or more.
 */
const pick = (colours: readonly string[], index: number) => colours[index % colours.length] as string;

/** Leaves that hang from a stalk, two by two, smaller towards its end. */
function vine(): BufferGeometry {
  const leaf = new SphereGeometry(1, detail(8), detail(6));
  const parts: Part[] = [{ shape: BAR, colour: '#2c7a3a', at: [0, -0.1, 0.05], size: [0.05, 1.7, 0.05] }];
  for (let pair = 0; pair < 6; pair += 1) {
    for (const side of [-1, 1]) {
      // From 1 for the top pair down to 0.5 for the sixth. It scales the leaves and their distance
      // from the stalk alike.
      const size = 1 - 0.1 * pair;
      parts.push({
        shape: leaf,
        colour: pick(['#3fae4c', '#2f9144', '#62c957'], pair + (side > 0 ? 1 : 0)),
        at: [0.17 * side * size, 0.7 - 0.3 * pair, 0.08],
        turn: [0.3, 0, -0.6 * side],
        size: [0.2 * size, 0.11 * size, 0.05],
      });
    }
  }
  return join(parts);
}

/**
 * Flat leaves lie at the back, petals before them and the yellow hearts in front, by their z of
 * 0.05, 0.14 and 0.19.
 */
function flowers(): BufferGeometry {
  const ball = new SphereGeometry(1, detail(8), detail(6));
  const blossom = (x: number, y: number, size: number, colour: string): Part[] => [
    ...ring(5, (way) => ({
      shape: ball,
      colour,
      at: [x + 0.17 * size * Math.cos(way), y + 0.17 * size * Math.sin(way), 0.14],
      size: [0.13 * size, 0.13 * size, 0.06],
    })),
    { shape: ball, colour: '#ffe27a', at: [x, y, 0.19], size: 0.08 * size },
  ];
  // Leaves sit on a flattened ring and turn with their direction, so that each lies along its own
  // spoke. The 0.5 only shifts where the ring begins.
  const leaves = ring(5, (way, index) => ({
    shape: ball,
    colour: pick(['#2f9144', '#57b94e'], index),
    at: [0.36 * Math.cos(way + 0.5), 0.26 * Math.sin(way + 0.5), 0.05],
    turn: [0, 0, way + 0.5],
    size: [0.28, 0.11, 0.05],
  }));
  return join([
    ...leaves,
    ...blossom(-0.14, 0.1, 1.15, '#ff7ac0'),
    ...blossom(0.25, -0.04, 0.85, '#ff9c5a'),
    ...blossom(0, -0.27, 0.7, '#fff2fa'),
  ]);
}

/**
 * Each crystal is long in z and tilts away from the middle, so that the six spread like a bunch.
 * The index as last turn twists each about its own length, and the lengths run 0.36, 0.41, 0.46
 * and again.
 */
function crystals(): BufferGeometry {
  const crystal = new OctahedronGeometry(1);
  return join(
    ring(6, (way, index) => ({
      shape: crystal,
      colour: pick(['#e9fbff', '#9fe0ff', '#c4efff'], index),
      at: [0.22 * Math.cos(way), 0.2 * Math.sin(way), 0.16],
      turn: [-0.8 * Math.sin(way), 0.8 * Math.cos(way), index],
      size: [0.12, 0.12, 0.36 + 0.05 * (index % 3)],
    })),
  );
}

/** A line that breaks out in another direction at every step, like a crack or a flash. */
export function jagged(
  steps: number,
  long: number,
  wide: number,
  way: number,
  palette: readonly string[],
): (Part & { at: readonly [number, number, number] })[] {
  // The point where the last bar ended and the next begins.
  let [x, y] = [0, 0];
  return Array.from({ length: steps }, (_, step) => {
    // Swings about the given way, not about the last bar's turn, so that bends don't add up and
    // curl the line.
    const turn = way + 1.5 * (hash(step, 10 * way) - 0.5);
    const [across, up] = [long * Math.cos(turn), long * Math.sin(turn)];
    // A box is placed by its middle, so this is half a step on from the old end, and must be
    // worked out before x and y move on.
    const at = [x + across / 2, y + up / 2, 0.02] as const;
    x += across;
    y += up;
    // Five steps from a width of 0.1 give 0.1, 0.084, 0.068, 0.052 and 0.036. Each bar is also
    // drawn longer than its step by 0.6 of its width, to close the gaps at the bends.
    const thin = wide * (1 - (0.8 * step) / steps);
    return {
      shape: BAR,
      colour: pick(palette, step),
      at,
      turn: [0, 0, turn],
      size: [long + 0.6 * thin, thin, 0.05],
    };
  });
}

/** Veins that branch over the stone. */
const cracks = () =>
  join(
    [0.3, 2.2, 4.4].flatMap((way) => jagged(5, 0.26, 0.1, way, ['#fff0a0', '#ffb347', '#ff8a2a', '#ff6a1a'])),
  );

/**
 * Five columns in three rows: index 7 falls in column 2 and row 1, which is the very middle. The
 * dark tone stands twice among the colours, so that more of the windows look unlit.
 */
function windows(): BufferGeometry {
  return join(
    Array.from({ length: 15 }, (_, index) => ({
      shape: BAR,
      colour: pick(['#ffe28a', '#2dfcff', '#3b3f78', '#ff7af4', '#3b3f78'], Math.floor(9 * hash(index, 7))),
      at: [-0.52 + 0.26 * (index % 5), -0.4 + 0.4 * Math.floor(index / 5), 0.02] as const,
      size: [0.16, 0.25, 0.05] as const,
    })),
  );
}

function neonSign(): BufferGeometry {
  const tube = new TorusGeometry(0.34, 0.035, detail(8), detail(28));
  // Used here for its index alone: three slanted bars below each other, 0.32, 0.24 and 0.16 long.
  const bars = ring(3, (_, index) => ({
    shape: BAR,
    colour: '#fff9b0',
    at: [0, 0.16 - 0.16 * index, 0.12],
    turn: [0, 0, 0.6],
    size: [0.32 - 0.08 * index, 0.045, 0.045],
  }));
  return join([{ shape: tube, colour: '#ff5af0', at: [0, 0, 0.12] }, ...bars]);
}

/**
 * The material is shared by both ornaments of a world, so a change to it shows on both.
 */
export interface Ornament {
  shape: BufferGeometry;
  material: Material;
}

/** By the worlds' order. */
export function makeOrnaments(): Ornament[][] {
  const plain = new MeshStandardMaterial({ vertexColors: true, roughness: 0.7 });
  const ice = new MeshStandardMaterial({ vertexColors: true, roughness: 0.08, emissive: '#123a5a' });
  const shining = new MeshBasicMaterial({ vertexColors: true });
  // Brighter than white, so that it blooms.
  shining.color.setScalar(1.5);
  // In each row the material comes first and the shapes after it. Turning and scaling change a
  // geometry in place, so the second kind needs a fresh call of its maker; a shared one would turn
  // the first kind too.
  const worlds = [
    [plain, vine(), flowers()],
    [ice, crystals(), crystals().rotateZ(2).scale(0.7, 0.7, 0.7)],
    [shining, cracks(), cracks().rotateZ(2.4).scale(0.8, 1.2, 1)],
    [shining, windows(), neonSign()],
  ] as const;
  return worlds.map(([material, ...shapes]) => shapes.map((shape) => ({ shape, material })));
}
