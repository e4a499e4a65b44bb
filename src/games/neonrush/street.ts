// Lamps that bow to the road, and gates of light over it. Each row looks like the next, so all of them together only
// ever move by the distance between two.
import {
  BoxGeometry,
  type BufferGeometry,
  CylinderGeometry,
  Mesh,
  MeshBasicMaterial,
  MeshStandardMaterial,
  type Scene,
  TorusGeometry,
} from 'three';
import { detail, join } from '../three/kit3d.ts';
import type { Paint } from './paint.ts';

const NEAREST = 12;
const LAMPS = { count: 10, apart: 18 } as const;
const GATES = { count: 3, apart: 88 } as const;

/** On the right or the left of the road, or in its middle. */
const rows = (
  shape: BufferGeometry,
  { count, apart }: { count: number; apart: number },
  sides: readonly number[],
) =>
  join(
    sides.flatMap((side) =>
      Array.from({ length: count }, (_, row) => ({
        shape,
        at: [6.2 * side, 0, -apart * row] as const,
        turn: [0, side < 0 ? Math.PI : 0, 0] as const,
      })),
    ),
  );

/** Moves it on by so many metres. */
export function makeStreet(scene: Scene, paint: Paint): (step: number) => void {
  const metal = new MeshStandardMaterial({ color: '#6a5fa0', metalness: 0.5, roughness: 0.35 });
  const glow = new MeshBasicMaterial();
  const post = join([
    { shape: new CylinderGeometry(0.06, 0.11, 4.2, detail(8, 5)), at: [0, 2.1, 0] },
    { shape: new TorusGeometry(0.9, 0.06, 5, detail(10, 5), Math.PI / 2), at: [-0.9, 4.2, 0] },
    { shape: new BoxGeometry(0.5, 0.5, 0.5), at: [0, 0.2, 0] },
  ]);
  const lamp = join([{ shape: new BoxGeometry(1.1, 0.09, 0.22), at: [-1.4, 5.08, 0] }]);
  const arch = join([
    { shape: new TorusGeometry(5.6, 0.09, 6, detail(40, 20), Math.PI) },
    { shape: new TorusGeometry(5.95, 0.045, 5, detail(40, 20), Math.PI) },
  ]);
  const posts = new Mesh(rows(post, LAMPS, [-1, 1]), metal);
  const lamps = new Mesh(rows(lamp, LAMPS, [-1, 1]), glow);
  const gates = new Mesh(rows(arch, GATES, [0]), glow);
  scene.add(posts, lamps, gates);
  let way = 0;

  return (step) => {
    way += step;
    posts.position.z = lamps.position.z = NEAREST + (way % LAMPS.apart);
    gates.position.z = NEAREST + (way % GATES.apart);
    glow.color.copy(paint.grid).multiplyScalar(1.7);
  };
}
