// Figures of several parts as one shape, and pictures for their surfaces. What is one shape is drawn at one go.
import {
  BufferAttribute,
  BufferGeometry,
  CanvasTexture,
  Color,
  type ColorRepresentation,
  Euler,
  Float32BufferAttribute,
  LinearMipmapNearestFilter,
  Matrix4,
  Quaternion,
  RepeatWrapping,
  SRGBColorSpace,
  Vector3,
} from 'three';
import { mergeGeometries, mergeVertices } from 'three/addons/utils/BufferGeometryUtils.js';
import { FRUGAL } from './device.ts';

type Three = readonly [x: number, y: number, z: number];

export interface Part {
  shape: BufferGeometry;
  /** Shown by materials with `vertexColors`, on top of their own colour. */
  colour?: ColorRepresentation;
  at?: Three;
  /** Radians. */
  turn?: Three;
  size?: number | Three;
}

/** The engine's own copy of a ball works out another ball first. */
const copy = (shape: BufferGeometry) => new BufferGeometry().copy(shape);

export function join(parts: readonly Part[]): BufferGeometry {
  const paint = new Color();
  /** Many parts are the same shape: its corners are told apart only once. */
  const merged = new Map<BufferGeometry, BufferGeometry>();
  const placed = parts.map(({ shape, colour = '#fff', at = [0, 0, 0], turn = [0, 0, 0], size = 1 }) => {
    const bare = merged.get(shape) ?? mergeVertices(copy(shape));
    merged.set(shape, bare);
    const part = copy(bare);
    const turned = new Quaternion().setFromEuler(new Euler(...turn));
    const scale = typeof size === 'number' ? new Vector3(size, size, size) : new Vector3(...size);
    part.applyMatrix4(new Matrix4().compose(new Vector3(...at), turned, scale));
    if (!part.getAttribute('color')) {
      const colours = new Float32Array(3 * part.getAttribute('position').count);
      paint.set(colour);
      for (let place = 0; place < colours.length; place += 3) paint.toArray(colours, place);
      part.setAttribute('color', new BufferAttribute(colours, 3));
    }
    return part;
  });
  return mergeGeometries(placed);
}

/** Colours each corner by its place, for soft shades on one shape. `join` leaves such colours as they are. */
export function tint(
  shape: BufferGeometry,
  paint: (colour: Color, x: number, y: number, z: number) => void,
): BufferGeometry {
  const at = shape.getAttribute('position');
  const colours = new Float32BufferAttribute(new Float32Array(3 * at.count), 3);
  const colour = new Color();
  for (let corner = 0; corner < at.count; corner += 1) {
    paint(colour, at.getX(corner), at.getY(corner), at.getZ(corner));
    colours.setXYZ(corner, colour.r, colour.g, colour.b);
  }
  return shape.setAttribute('color', colours);
}

/** A picture that a canvas paints, square or wide and high, repeating if asked. */
export function paintTexture(
  size: number | readonly [wide: number, high: number],
  paint: (c: CanvasRenderingContext2D) => void,
  repeat?: readonly [across: number, along: number],
): CanvasTexture {
  const canvas = document.createElement('canvas');
  [canvas.width, canvas.height] = typeof size === 'number' ? [size, size] : size;
  paint(canvas.getContext('2d') as CanvasRenderingContext2D);
  const texture = new CanvasTexture(canvas);
  texture.colorSpace = SRGBColorSpace;
  if (FRUGAL) texture.minFilter = LinearMipmapNearestFilter;
  else texture.anisotropy = 8;
  if (repeat) {
    texture.wrapS = texture.wrapT = RepeatWrapping;
    texture.repeat.set(...repeat);
  }
  return texture;
}

/** The same record with colours of the engine in place of their names. */
export const colours = <Name extends string>(names: Readonly<Record<Name, string>>): Record<Name, Color> =>
  Object.fromEntries(Object.entries<string>(names).map(([name, of]) => [name, new Color(of)])) as Record<
    Name,
    Color
  >;
