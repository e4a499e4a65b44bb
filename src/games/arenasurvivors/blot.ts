// A dark spot on the grass under whoever stands there, where real shadows cost too much.
import { type BufferGeometry, CircleGeometry, Mesh, MeshBasicMaterial, type Object3D } from 'three';
import { FRUGAL } from '../three/kit3d.ts';

export const BLOT = '#16300f';
export const blotShape = (): BufferGeometry => new CircleGeometry(1, 10).rotateX(-Math.PI / 2);

export function castBlot(figure: Object3D, size: number): void {
  if (!FRUGAL) return;
  const blot = new Mesh(blotShape(), new MeshBasicMaterial({ color: BLOT }));
  blot.scale.setScalar(size);
  blot.position.set(0.12 * size, 0.03, 0.06 * size);
  figure.add(blot);
}
