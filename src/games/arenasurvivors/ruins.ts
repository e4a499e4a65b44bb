// What is left of a temple: stumps of columns, fallen ones, and corners of walls. Everybody goes over them, so they hardly
// stand out of the grass.
import { BoxGeometry, CylinderGeometry } from 'three';
import { chanceOf } from '../base/chance.ts';
import { detail, type Part } from '../three/kit3d.ts';

const random = chanceOf('ruins');
const between = (low: number, high: number) => low + random() * (high - low);

/** Stumps of columns round the paved circle, fallen ones, and corners of walls farther out. */
export function ruins(): Part[] {
  // Each shape is made once and used for many parts; turn and size make them differ.
  const drum = new CylinderGeometry(0.42, 0.46, 1, detail(12, 7));
  const foot = new BoxGeometry(1.2, 0.24, 1.2);
  const brick = new BoxGeometry(1, 0.4, 0.55);
  const [light, dark] = ['#b3b0a4', '#949184'];
  const parts: Part[] = [];
  // The foot is half sunk and ends at 0.12; the drum begins at 0.1, so no gap shows. Turn and lean
  // come from x instead of chance: the first column, at x = 5.99, leans by 0.18.
  const column = (x: number, z: number, tall: number) => {
    parts.push(
      { shape: foot, colour: dark, at: [x, 0, z], turn: [0, x, 0] },
      {
        shape: drum,
        colour: light,
        at: [x, 0.1 + tall / 2, z],
        turn: [0.03 * x, 0, 0.03],
        size: [1, tall, 1],
      },
    );
  };
  const fallen = (x: number, z: number, way: number) => {
    for (let piece = 0; piece < 3; piece += 1) {
      // Drums are 1.15 long and lie 1.25 apart, a gap of 0.1; the last has rolled 0.3 farther.
      const far = 1.25 * piece + (piece === 2 ? 0.3 : 0);
      const at = [x + far * Math.cos(way), -0.16, z + far * Math.sin(way)] as const;
      parts.push({
        shape: drum,
        colour: piece % 2 ? dark : light,
        at,
        turn: [0, -way, Math.PI / 2],
        size: [1, 1.15, 1],
      });
    }
  };
  for (const [index, tall] of [0.2, 0.1, 0.26, 0.14, 0.12, 0.22, 0.08, 0.18].entries()) {
    // Between the ways.
    const way = (Math.PI / 2) * (index >> 1) + (index % 2 ? 1.06 : 0.52);
    column(6.9 * Math.cos(way), 6.9 * Math.sin(way), tall);
  }
  fallen(8.6, 5.2, 0.5);
  fallen(-9.4, -6.4, 2.7);
  for (const [x, z, turn] of [
    [-12, -13, 0.3],
    [21, 12, 1.2],
    [-30, 10, 2],
    [10, 32, 0.8],
    [-12, 34, 2.6],
    [33, -16, 0.2],
    [14, -31, 1.7],
    [-35, -12, 2.9],
  ] as const) {
    column(x + 2.4, z - 1.6, between(0.08, 0.24));
    // Two walls meet at a right angle: five bricks along `turn`, three across it.
    for (const [side, long] of [
      [0, 5],
      [1, 3],
    ] as const) {
      const way = turn + (side * Math.PI) / 2;
      for (let index = 0; index < long; index += 1) {
        // Bricks are 1 long, so 1.04 leaves a narrow joint, and 0.5 puts the end of the first one
        // on the corner.
        const far = 1.04 * index + 0.5;
        parts.push({
          shape: brick,
          colour: index % 2 ? light : dark,
          at: [x + far * Math.cos(way), between(-0.06, 0.08), z + far * Math.sin(way)],
          turn: [0, between(-0.06, 0.06) - way, 0],
        });
      }
    }
  }
  return parts;
}
