// The boxes on the road: glowing, half see-through, with a flash of lightning in each.
import {
  BoxGeometry,
  ExtrudeGeometry,
  MeshBasicMaterial,
  MeshStandardMaterial,
  type Scene,
  Shape,
} from 'three';
import { join, makeCrowd } from '../three/kit3d.ts';
import type { Race } from './race.ts';

const SIZE = 1.3;
const UP = 1.2;

/**
 * Twelve bars, one for each edge: every pair of signs (a, b) gives one bar along z, one along y
 * and one along x. The extra 0.06 in length lets the bars fill the corners where they meet.
 */
const frame = () => {
  const bar = new BoxGeometry(1, 1, 1);
  const half = SIZE / 2;
  return join(
    [-half, half].flatMap((a) =>
      [-half, half].flatMap((b) => [
        { shape: bar, at: [a, b, 0] as const, size: [0.06, 0.06, SIZE + 0.06] as const },
        { shape: bar, at: [a, 0, b] as const, size: [0.06, SIZE + 0.06, 0.06] as const },
        { shape: bar, at: [0, a, b] as const, size: [SIZE + 0.06, 0.06, 0.06] as const },
      ]),
    ),
  );
};

const flash = () => {
  const outline = new Shape();
  for (const [index, [x, y]] of [
    [0.08, 0.42],
    [-0.26, -0.06],
    [-0.04, -0.06],
    [-0.1, -0.42],
    [0.26, 0.1],
    [0.03, 0.1],
  ].entries()) {
    if (index) outline.lineTo(x as number, y as number);
    else outline.moveTo(x as number, y as number);
  }
  // The extrusion grows from z 0 to 0.12; moving it back by half centres it, so that the flash
  // turns about its own middle.
  return new ExtrudeGeometry(outline, { depth: 0.12, bevelEnabled: false }).translate(0, 0, -0.06);
};

export function makeBoxes(scene: Scene): (race: Race) => void {
  const glass = new MeshStandardMaterial({ color: '#ff5ad8', emissive: '#ff3fd2', roughness: 0.1 });
  // Without depth writing the glass cannot hide the flash inside it, whichever of the two is drawn
  // first.
  Object.assign(glass, { transparent: true, opacity: 0.4, depthWrite: false });
  const light = new MeshBasicMaterial({ color: '#ff9aea' });
  const gold = new MeshBasicMaterial({ color: '#ffe27a' });
  for (const material of [light, gold]) material.color.multiplyScalar(1.3);
  const kinds = [
    makeCrowd(scene, flash(), gold, 9),
    makeCrowd(scene, frame(), light, 9),
    makeCrowd(scene, new BoxGeometry(SIZE, SIZE, SIZE), glass, 9),
  ];
  return ({ boxes, clock }) => {
    for (const kind of kinds) {
      kind.clear();
      for (const { x, z, t } of boxes) {
        // A taken box is left out of all three kinds, so it vanishes whole until its time has run
        // down.
        if (t > 0) continue;
        // The box's own x shifts the wave, so boxes side by side bob out of step, between 1.12 and
        // 1.28 high.
        kind.place.position.set(x, UP + 0.08 * Math.sin(2.4 * clock + x), z);
        kind.place.rotation.set(0.4, 1.5 * clock, 0);
        kind.add();
      }
    }
  };
}
