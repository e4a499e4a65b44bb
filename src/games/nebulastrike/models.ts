// The shapes of all that flies. Noses point up the screen (−z) on the ship and down it on the enemies. Each figure has a
// part that light falls on and one that glows; most have a third that spins.
import {
  BoxGeometry,
  type BufferGeometry,
  CapsuleGeometry,
  ConeGeometry,
  CylinderGeometry,
  IcosahedronGeometry,
  OctahedronGeometry,
  TorusGeometry,
} from 'three';
import { mergeVertices } from 'three/addons/utils/BufferGeometryUtils.js';
import { detail, join, type Part } from '../three/kit3d.ts';
import type { Kind } from './battle.ts';
import { ball, both, type Corners, hull, plate, tube } from './forms.ts';

/**
 * Builds the geometry for the ship, the enemies, the rocks and what is fired. Each figure is
 * written as lists of parts with a shape, colour, place, turn and size, and join makes one
 * geometry of each list, so that the solid, glowing and spinning parts can be drawn in different
 * ways. Paired parts come from both, whose side is used as a sign: x and the roll are multiplied
 * by it, which mirrors the right half onto the left. Every call of a builder makes new geometry.
 */
export interface Figure {
  solid: BufferGeometry;
  glow: BufferGeometry;
}

export function shipShapes(): Figure {
  const [white, grey, dark, blue] = ['#c3cde0', '#7d89a4', '#232a3c', '#1f66f0'];
  // The second number of each pair is the place along z, from the tail at 1.18 to the nose at
  // −1.9. The part below squeezes the body to 0.72 of its height, so its widest ring, 0.42, is
  // only about 0.3 high; what sits on its back is placed to match.
  const body = hull([
    [0.02, 1.18],
    [0.3, 1.14],
    [0.38, 0.8],
    [0.42, 0.3],
    [0.36, -0.4],
    [0.22, -1.1],
    [0.09, -1.65],
    [0, -1.9],
  ]);
  const solid = join([
    { shape: body, colour: white, size: [1, 0.72, 1] },
    { shape: new BoxGeometry(0.16, 0.06, 1.1), colour: blue, at: [0, 0.27, 0.45], turn: [0.05, 0, 0] },
    { shape: ball(18), colour: '#0e2a5c', at: [0, 0.2, -0.42], size: [0.2, 0.17, 0.5] },
    {
      shape: new TorusGeometry(0.34, 0.035, 6, detail(20)),
      colour: grey,
      at: [0, 0, 0.72],
      size: [1.1, 0.8, 1],
    },
    ...both((side) => {
      // The root lies at x = 0.3, inside the body, which is wider than that from z = −0.35 to 1.0,
      // so no gap shows between them.
      const wing: Corners = [
        [0.3, -0.35],
        [0.75, 0.05],
        [1.72, 0.62],
        [1.78, 1.0],
        [0.95, 0.86],
        [0.3, 1.0],
      ];
      // Stays inside the outline of the wing and takes the same roll. Lifted by 0.06, it runs
      // parallel to the wing instead of vanishing in it.
      const stripe: Corners = [
        [0.74, 0.14],
        [1.6, 0.64],
        [1.63, 0.8],
        [0.74, 0.4],
      ];
      // Drawn flat like the wings, then rolled up by 1.05, about 60°. Its reach of 0.55 becomes
      // about 0.27 outwards and 0.48 upwards.
      const fin: Corners = [
        [0, 0],
        [0.55, 0.5],
        [0.55, 0.8],
        [0, 0.75],
      ];
      return [
        { shape: plate(wing, side, 0.06), colour: white, turn: [0, 0, -0.05 * side] },
        { shape: plate(stripe, side, 0.05, 0), colour: blue, at: [0, 0.06, 0], turn: [0, 0, -0.05 * side] },
        {
          shape: plate(fin, side, 0.05),
          colour: blue,
          at: [0.34 * side, 0.12, 0.42],
          turn: [0, 0, 1.05 * side],
        },
        { shape: tube(0.19, 0.95, 0.15), colour: grey, at: [0.56 * side, -0.02, 0.68] },
        { shape: tube(0.22, 0.16), colour: dark, at: [0.56 * side, -0.02, 1.1] },
        { shape: ball(), colour: blue, at: [0.56 * side, -0.02, 0.22], size: [0.15, 0.15, 0.22] },
        { shape: tube(0.055, 0.95), colour: dark, at: [0.95 * side, -0.03, -0.1] },
        { shape: tube(0.085, 0.5), colour: grey, at: [0.95 * side, -0.03, 0.2] },
      ] as Part[];
    }),
  ]);
  // These places repeat those of the solid parts: the engines at 0.56, the guns at 0.95 and the
  // wing tips near 1.76. Whoever moves one of those must move its light too. The tip lights are
  // green on the right and red on the left, as on aircraft.
  const glow = join(
    both((side) => [
      { shape: tube(0.15, 0.06), colour: '#7fe8ff', at: [0.56 * side, -0.02, 1.17] },
      {
        shape: ball(10),
        colour: side > 0 ? '#5cff9a' : '#ff5a6a',
        at: [1.76 * side, 0.02, 0.78],
        size: 0.06,
      },
      { shape: tube(0.06, 0.06), colour: '#8fd8ff', at: [0.95 * side, -0.03, -0.58] },
    ]),
  );
  return { solid, glow };
}

export interface EnemyFigure extends Figure {
  /** Turns about the vertical. */
  spin: BufferGeometry;
}

// In formation the enemies' places are 2.2 apart, and they are drawn 1.35 times as large: none is wider than 1.45, so
// that each can be told from its neighbours.

const drone = (): EnemyFigure => {
  const [gold, deep] = ['#ffc247', '#b8741a'];
  // Only the right blade is drawn. The left one is a copy given half a turn about z, which takes x
  // to −x and leaves z alone. The copy is needed because rotateZ changes the geometry it is called
  // on.
  const blade = plate(
    [
      [0.14, -0.12],
      [0.46, -0.3],
      [0.66, -0.72],
      [0.7, -0.3],
      [0.54, 0.04],
      [0.14, 0.16],
    ],
    1,
    0.06,
  );
  // A torus stands upright in the xy plane until the quarter turn about x lays it flat. Its inner
  // edge is at 0.42 − 0.075 = 0.345, so the corners of the spinning core, at 0.37, just reach into
  // the ring.
  return {
    solid: join([
      { shape: new TorusGeometry(0.42, 0.075, detail(8, 5), detail(30)).rotateX(Math.PI / 2), colour: gold },
      {
        shape: new TorusGeometry(0.42, 0.05, 5, detail(30)).rotateX(Math.PI / 2),
        colour: deep,
        at: [0, -0.1, 0],
      },
      { shape: blade, colour: gold },
      { shape: blade.clone().rotateZ(Math.PI), colour: gold },
      { shape: new ConeGeometry(0.1, 0.34, 6).rotateX(Math.PI / 2), colour: deep, at: [0, 0, 0.56] },
    ]),
    spin: join([{ shape: new OctahedronGeometry(0.37), colour: '#ff4fb0', size: [1, 1.3, 1] }]),
    glow: join([
      { shape: ball(8), colour: '#ffe07a', at: [0, 0, 0.76], size: 0.07 },
      { shape: ball(8), colour: '#ff7ac8', at: [-0.66, 0, -0.68], size: 0.07 },
      { shape: ball(8), colour: '#ff7ac8', at: [0.66, 0, -0.68], size: 0.07 },
    ]),
  };
};

/**
 * The hull runs the other way from the ship's, with its tail at −0.95 and its nose at 1.05. One
 * wing outline serves twice, the second time shrunk to 0.62 and lifted as a lighter panel. The
 * roll of 0.18 raises the wing tip by 0.7 · sin 0.18, about 0.125, which is why the tip lamps sit
 * at y = 0.12.
 */
const stinger = (): EnemyFigure => {
  const [red, dark, light] = ['#c8142a', '#470a16', '#f0563c'];
  const wing: Corners = [
    [0.12, 0.34],
    [0.5, -0.02],
    [0.7, -0.86],
    [0.48, -0.6],
    [0.12, -0.46],
  ];
  return {
    solid: join([
      {
        shape: hull([
          [0.02, -0.95],
          [0.16, -0.7],
          [0.32, -0.2],
          [0.3, 0.25],
          [0.14, 0.7],
          [0, 1.05],
        ]),
        colour: red,
        size: [0.86, 0.85, 1],
      },
      {
        shape: new TorusGeometry(0.3, 0.05, 5, detail(18)),
        colour: dark,
        at: [0, 0, -0.3],
        size: [1, 0.85, 1],
      },
      {
        shape: new TorusGeometry(0.24, 0.045, 5, detail(18)),
        colour: dark,
        at: [0, 0, 0.42],
        size: [1, 0.85, 1],
      },
      ...both((side) => [
        { shape: plate(wing, side, 0.06), colour: red, turn: [0, 0, 0.18 * side] },
        {
          shape: plate(wing, side, 0.04, 0),
          colour: light,
          at: [0.06 * side, 0.07, 0.02],
          turn: [0, 0, 0.18 * side],
          size: 0.62,
        },
        {
          shape: new ConeGeometry(0.06, 0.5, 5).rotateX(Math.PI / 2),
          colour: dark,
          at: [0.28 * side, -0.02, 0.62],
        },
      ]),
    ]),
    spin: join([{ shape: new OctahedronGeometry(0.17), colour: '#ffe14a', at: [0, 0.24, 0.12] }]),
    glow: join([
      { shape: ball(10), colour: '#ffd83a', at: [0, 0.2, 0.34], size: [0.11, 0.09, 0.14] },
      ...both((side) => [{ shape: ball(8), colour: '#ffb03a', at: [0.68 * side, 0.12, -0.82], size: 0.08 }]),
    ]),
  };
};

const warden = (): EnemyFigure => {
  const [steel, dark, light] = ['#6f7c96', '#2a3246', '#a3afc8'];
  // Shared by all three slabs, so that they narrow together and their edges still meet. The const
  // keeps it a triple of numbers and not a list of any length.
  const slim = [0.62, 1, 0.9] as const;
  const slab = (top: number, foot: number, high: number) => new CylinderGeometry(top, foot, high, 6);
  // The two big slabs meet at y = −0.1 with the same radius, 0.98, so they read as one body. The
  // third begins at 0.08, a little below the top at 0.1, and leaves no gap. The light strips lie
  // exactly on the side rails: −0.06 + 0.08 and 0.035 − 0.015 are both 0.02.
  return {
    solid: join([
      { shape: slab(0.78, 0.98, 0.2), colour: steel, size: slim },
      { shape: slab(0.98, 0.7, 0.2), colour: dark, at: [0, -0.2, 0], size: slim },
      { shape: slab(0.4, 0.55, 0.16), colour: light, at: [0, 0.16, 0], size: slim },
      ...both((side) => [
        { shape: tube(0.1, 0.75), colour: dark, at: [0.3 * side, -0.04, 0.84] },
        { shape: tube(0.14, 0.2), colour: light, at: [0.3 * side, -0.04, 1.1] },
        {
          shape: new BoxGeometry(0.18, 0.16, 0.8),
          colour: steel,
          at: [0.6 * side, -0.06, 0],
          turn: [0, 0.12 * side, 0],
        },
      ]),
    ]),
    spin: join([
      { shape: new OctahedronGeometry(0.24), colour: '#6dffab', at: [0, 0.42, 0], size: [1, 0.8, 1] },
    ]),
    glow: join([
      { shape: new BoxGeometry(0.36, 0.03, 0.1), colour: '#4dff9a', at: [0, 0.1, 0.62], turn: [0.35, 0, 0] },
      ...both((side) => [
        {
          shape: new BoxGeometry(0.07, 0.03, 0.5),
          colour: '#4dff9a',
          at: [0.6 * side, 0.035, 0],
          turn: [0, 0.12 * side, 0],
        },
        { shape: tube(0.07, 0.04), colour: '#ffb05a', at: [0.3 * side, -0.04, 1.21] },
      ]),
    ]),
  };
};

/**
 * The rings lean 0.3 either way from flat and cross on the x axis. Their inner edge, 0.59, clears
 * the spinning core of 0.56. The glowing balls lie wholly inside that core, so whether they are
 * seen depends on how the core is drawn.
 */
const splitter = (): EnemyFigure => ({
  solid: join([
    { shape: new TorusGeometry(0.64, 0.05, 5, detail(26)).rotateX(Math.PI / 2 + 0.3), colour: '#127a78' },
    { shape: new TorusGeometry(0.64, 0.05, 5, detail(26)).rotateX(Math.PI / 2 - 0.3), colour: '#127a78' },
  ]),
  spin: join([{ shape: new IcosahedronGeometry(0.56), colour: '#3ff0d0' }]),
  glow: join([
    { shape: ball(12), colour: '#b45aff', at: [-0.12, 0, 0], size: 0.24 },
    { shape: ball(12), colour: '#b45aff', at: [0.14, 0, 0.06], size: 0.2 },
  ]),
});

/**
 * Holds builders, not geometry, so nothing is made until one is called. A new Kind without an
 * entry here does not compile.
 */
export const enemyShapes: Readonly<Record<Kind, () => EnemyFigure>> = { drone, stinger, warden, splitter };

/** Lumpy, each a little different. */
export function rockShape(chance: () => number, fineness = 1): BufferGeometry {
  const bare = new IcosahedronGeometry(1, fineness);
  // The triangles come with corners of their own, and mergeVertices joins only those that agree in
  // every attribute. With uv or normals left on, corners at one place could stay apart, and the
  // loop below would tear the surface open there.
  bare.deleteAttribute('uv');
  bare.deleteAttribute('normal');
  const rock = mergeVertices(bare);
  const at = rock.getAttribute('position');
  for (let corner = 0; corner < at.count; corner += 1) {
    // With chance from 0 to 1, each corner moves to between 0.75 and 1.15 from the middle. One
    // number is drawn for each corner, so the same row of numbers gives the same rock.
    const far = 0.75 + 0.4 * chance();
    at.setXYZ(corner, at.getX(corner) * far, at.getY(corner) * far, at.getZ(corner) * far);
  }
  // Splitting the corners again gives every triangle its own normals and so flat facets. Normals
  // worked out on shared corners would smooth the rock.
  const faceted = rock.toNonIndexed();
  faceted.computeVertexNormals();
  return faceted;
}

/**
 * The two round ends add 0.13 to the length of 0.97, so the shot is 1.1 long, laid along z.
 */
export const shotShape = () => new CapsuleGeometry(0.065, 0.97, 2, 6).rotateX(Math.PI / 2);
/**
 * The quarter turn takes the tip from +y to +z, so at rest it points down the screen.
 */
export const missileShape = () => new ConeGeometry(0.13, 0.6, 8).rotateX(Math.PI / 2);
