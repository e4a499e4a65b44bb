// The blocks and the gems as they are drawn: cut stones, a crowd for each colour.
import {
  BoxGeometry,
  BufferGeometry,
  Color,
  CylinderGeometry,
  Float32BufferAttribute,
  MeshBasicMaterial,
  MeshPhysicalMaterial,
  MeshStandardMaterial,
  Object3D,
  PlaneGeometry,
  type Scene,
} from 'three';
import { RoundedBoxGeometry } from 'three/addons/geometries/RoundedBoxGeometry.js';
import { SIZE } from '../shared/blocks/gems.ts';
import { type Crowd, detail, FRUGAL, join, makeCrowd, type Part, tint } from '../three/kit3d.ts';
import { BLOCK_COLORS, GEM_COLORS } from './shapes.ts';

const SIDE = 0.94;
const CORNER = 0.16;
/** A full board, its blocks still flying while the next fill up, and the tray. */
const MOST = 3 * SIZE * SIZE;
/** Of a piece. */
const MOST_CELLS = 9;

/** Facets from one square down to a larger one, each in a light of its own: the far one is the brightest. */
function facets(inner: number, outer: number, tall: number): Part[] {
  const lights = [0.72, 0.95, 1.75, 1.3];
  return lights.map((light, side) => {
    const corners = [
      [-outer, 0, outer],
      [outer, 0, outer],
      [inner, tall, inner],
      [-outer, 0, outer],
      [inner, tall, inner],
      [-inner, tall, inner],
    ];
    const shape = new BufferGeometry().setAttribute(
      'position',
      new Float32BufferAttribute(corners.flat(), 3),
    );
    shape.computeVertexNormals();
    shape.setAttribute('uv', new Float32BufferAttribute(new Float32Array(12), 2));
    return { shape, colour: new Color(light, light, light), turn: [0, (side * Math.PI) / 2, 0] };
  });
}

/** A rounded cube whose top is cut like a stone. */
function blockShape(): BufferGeometry {
  const body = new RoundedBoxGeometry(SIDE, SIDE, SIDE, detail(4, 1), CORNER);
  const window = new PlaneGeometry(0.44, 0.44).rotateX(-Math.PI / 2);
  return join([
    { shape: tint(body, (grey, _, y) => grey.setScalar(0.87 + (0.5 * y) / SIDE)) },
    ...facets(0.22, 0.34, 0.07).map((part) => ({ ...part, at: [0, SIDE / 2, 0] as const })),
    // A light that lies across it.
    {
      shape: tint(window, (grey, x, _, z) => grey.setScalar(1.15 - 1.1 * (x + z))),
      at: [0, SIDE / 2 + 0.07, 0],
    },
  ]);
}

/** A cut gem in a light setting, so that it stands out on a block of its own colour. */
function gemShape(colour: string): BufferGeometry {
  const paint = (light: number) => new Color(colour).multiplyScalar(light);
  const setting = new CylinderGeometry(0.44, 0.48, 0.1, 4).rotateY(Math.PI / 4);
  return join([
    { shape: setting, colour: '#fff6dc', at: [0, -0.1, 0] },
    ...facets(0.1, 0.27, 0.34).map((part, side) => ({
      ...part,
      colour: paint([0.9, 1.5, 3.4, 2.1][side] ?? 1),
    })),
    { shape: new PlaneGeometry(0.2, 0.2).rotateX(-Math.PI / 2), colour: paint(2.6), at: [0, 0.34, 0] },
  ]);
}

export interface Blocks {
  /** Before the blocks of a frame. */
  clear(): void;
  /** Set its position, rotation and scale; then one of the calls puts a thing there. */
  readonly place: Object3D;
  block(colour: number): void;
  gem(kind: number): void;
  /**
   * A cell that a piece would fill, and whether it fits there. The sides get an edge: 0 towards the viewer, then on to
   * the right, the far one and the left.
   */
  mark(fits: boolean, sides: readonly number[]): void;
}

export function makeBlocks(scene: Scene): Blocks {
  const shape = blockShape();
  const blocks = BLOCK_COLORS.map((colour) => {
    const look = new MeshPhysicalMaterial({
      // With the polish's own light on top, the full colour would be too bright to see its facets.
      color: new Color(colour).multiplyScalar(FRUGAL ? 1 : 0.86),
      emissive: colour,
      emissiveIntensity: FRUGAL ? 0.15 : 0.06,
      // No smoother: a piece that rocks under a near lamp would throw back its light like a mirror.
      roughness: 0.45,
      clearcoat: 0.6,
      clearcoatRoughness: 0.38,
      vertexColors: true,
    });
    return makeCrowd(scene, shape, look, MOST);
  });
  const shining = new MeshStandardMaterial({ vertexColors: true, roughness: 0.1, flatShading: true });
  const gems = GEM_COLORS.map((colour) => makeCrowd(scene, gemShape(colour), shining, MOST));
  const plate = new PlaneGeometry(1, 1).rotateX(-Math.PI / 2);
  const edge = new BoxGeometry(1.08, 0.04, 0.08).translate(0, 0, 0.5);
  const marks = (
    [
      ['#ff3355', 0.4],
      ['#ffffff', 0.28],
    ] as const
  ).map(([color, opacity]) => {
    const look = { color, transparent: true, depthWrite: false };
    // Seen through the piece that hangs above it; where it doesn't fit, the whole piece looks red.
    const line = new MeshBasicMaterial({ ...look, opacity: 0.95, depthTest: false });
    const area = new MeshBasicMaterial({ ...look, opacity, depthTest: color === '#ffffff' });
    return {
      cells: makeCrowd(scene, plate, area, MOST_CELLS),
      edges: makeCrowd(scene, edge, line, 4 * MOST_CELLS),
    };
  });
  const all = [...blocks, ...gems, ...marks.flatMap(({ cells, edges }) => [cells, edges])];
  for (const { mesh } of [...blocks, ...gems]) mesh.castShadow = mesh.receiveShadow = true;
  const place = new Object3D();
  const add = (crowd: Crowd | undefined) => {
    if (!crowd) return;
    crowd.place.position.copy(place.position);
    crowd.place.quaternion.copy(place.quaternion);
    crowd.place.scale.copy(place.scale);
    crowd.add();
  };
  return {
    clear() {
      for (const crowd of all) crowd.clear();
    },
    place,
    block: (colour) => add(blocks[colour]),
    gem: (kind) => add(gems[kind]),
    mark(fits, sides) {
      const mark = marks[Number(fits)];
      add(mark?.cells);
      for (const side of sides) {
        place.rotation.y = (side * Math.PI) / 2;
        add(mark?.edges);
      }
      place.rotation.y = 0;
    },
  };
}
