// Where the camera stands and the tray lies: before the board in an upright window, right of it in a wide one.
import type { PerspectiveCamera, Vector3 } from 'three';
import { clamp } from '../three/kit3d.ts';

const RADIANS = 180 / Math.PI;

export interface Layout {
  /** The camera's place. */
  eye: Readonly<Vector3>;
  /** The places of the three pieces. */
  tray: readonly { x: number; z: number }[];
  /** Where the camera stands from its place while a menu needs room: the board then lies beside or below that. */
  aside: { x: number; z: number };
}

const UPRIGHT = { tray: [-3.3, 0, 3.3].map((x) => ({ x, z: 7.4 })), aside: { x: 0, z: -7.5 } };
const WIDE_TRAY = [-3.2, 0, 3.2].map((z) => ({ x: 8, z }));
/** From the camera to the middle of a wide view. */
const FAR = 21;

export function aimCamera(camera: PerspectiveCamera, width: number, height: number): Layout {
  const isUpright = height >= 0.9 * width;
  let [view, layout]: [number, Omit<Layout, 'eye'>] = [50, UPRIGHT];
  if (isUpright) {
    camera.position.set(0, 21 + Math.max(0, 0.6 - width / height) * 12, 11.5);
    camera.lookAt(0, 0, 2.6);
  } else {
    // As near as board and tray allow.
    view = clamp(2 * RADIANS * Math.atan((0.41 * height) / width), 33, 40);
    camera.position.set(2.8, 19, 9.5);
    camera.lookAt(2.8, 0, 0.6);
    const halfWidth = (FAR * Math.tan(view / 2 / RADIANS) * width) / height;
    layout = { tray: WIDE_TRAY, aside: { x: 3 - halfWidth, z: 0 } };
  }
  camera.fov = view;
  camera.updateProjectionMatrix();
  return { ...layout, eye: camera.position.clone() };
}
