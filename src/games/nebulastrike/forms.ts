// The forms that ships are built of.
import {
  type BufferGeometry,
  CylinderGeometry,
  ExtrudeGeometry,
  LatheGeometry,
  Shape,
  SphereGeometry,
  SplineCurve,
  Vector2,
} from 'three';
import { detail, type Part } from '../three/kit3d.ts';

export type Corners = readonly (readonly [x: number, z: number])[];

/** A flat piece with soft edges, seen from above, mirrored for the left side. */
export function plate(corners: Corners, side: 1 | -1, thick: number, bevel = 0.03): BufferGeometry {
  const outline = new Shape(corners.map(([x, z]) => new Vector2(side * x, z)));
  const soft = { bevelEnabled: bevel > 0, bevelThickness: bevel, bevelSize: bevel, bevelSegments: 1 };
  const shape = new ExtrudeGeometry(outline, { depth: thick, ...soft }).rotateX(Math.PI / 2);
  return shape.translate(0, thick / 2, 0);
}

/** Turned on a lathe along z: [radius, z] from one end to the other. */
export function hull(points: Corners, segments = 20): BufferGeometry {
  const curve = new SplineCurve(points.map(([radius, z]) => new Vector2(radius, z)));
  const line = curve.getPoints(detail(22, 9)).map(({ x, y }) => new Vector2(Math.max(0, x), y));
  return new LatheGeometry(line, detail(segments, 8)).rotateX(Math.PI / 2);
}

export const both = (make: (side: 1 | -1) => Part[]): Part[] => [...make(-1), ...make(1)];
export const tube = (radius: number, length: number, end = radius) =>
  new CylinderGeometry(end, radius, length, detail(14, 6)).rotateX(-Math.PI / 2);
export const ball = (segments = 14) => new SphereGeometry(1, detail(segments, 6), detail(segments - 4, 5));
