// What shines in polished metal: a few lamps in the dark, all round.
import {
  BackSide,
  Color,
  Mesh,
  MeshBasicMaterial,
  PlaneGeometry,
  PMREMGenerator,
  Scene,
  SphereGeometry,
  type WebGLRenderer,
} from 'three';
import { FRUGAL } from './device.ts';

type Three = readonly [x: number, y: number, z: number];
const LAMPS: readonly { colour: string; light: number; at: Three; size: readonly [number, number] }[] = [
  { colour: '#ffffff', light: 9, at: [0, 8, -3], size: [5, 2] },
  { colour: '#9fd8ff', light: 7, at: [-8, 3, 2], size: [2, 6] },
  { colour: '#ff8ad8', light: 6, at: [8, 2, -3], size: [2, 6] },
  { colour: '#fff0d0', light: 4, at: [2, 5, 8], size: [6, 1.5] },
];

/** For all metal of the scene. */
export function lightMetal(scene: Scene, renderer: WebGLRenderer): void {
  // Light worked out at corners has no reflections.
  if (FRUGAL) return;
  const room = new Scene();
  room.add(new Mesh(new SphereGeometry(20), new MeshBasicMaterial({ color: '#1a1638', side: BackSide })));
  for (const { colour, light, at, size } of LAMPS) {
    const material = new MeshBasicMaterial({ color: new Color(colour).multiplyScalar(light) });
    const lamp = new Mesh(new PlaneGeometry(size[0], size[1]), material);
    lamp.position.set(...at);
    lamp.lookAt(0, 0, 0);
    room.add(lamp);
  }
  scene.environmentIntensity = 0.5;
  scene.environment = new PMREMGenerator(renderer).fromScene(room, 0.03).texture;
}
