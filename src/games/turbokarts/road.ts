// The road with its kerbs and walls, the line, and the gate over it.
import {
  BoxGeometry,
  BufferGeometry,
  type CanvasTexture,
  CylinderGeometry,
  DoubleSide,
  Float32BufferAttribute,
  Group,
  Mesh,
  MeshBasicMaterial,
  MeshStandardMaterial,
  PlaneGeometry,
  type Scene,
} from 'three';
import { FRUGAL, join, paintTexture } from '../three/kit3d.ts';
import { type Course, headingOf, SAMPLES, sampleAt } from './course.ts';
import { WALL } from './driving.ts';
import type { Track } from './tracks.ts';

/** Where the wall itself stands: as far beyond the line that stops a kart as the kart is wide. */
const WALL_AT = WALL + 1.1;
const WALL_TOP = 0.95;

/** Samples from one row of corners to the next. */
const STEP = FRUGAL ? 2 : 1;

/** A place across the road, in metres to the right of its middle, and above the ground. */
type Edge = readonly [off: number, up: number];

/**
 * Runs along the whole course from one edge to the other. Its picture repeats every so many metres, drawn out a little so
 * that it closes. Where it would stand on another part of the road it is left out, if asked.
 */
function ribbon(course: Course, from: Edge, to: Edge, every: number, isFree = (_: number) => true) {
  const times = Math.round(course.length / every) / course.length;
  const [at, pictures, corners]: [number[], number[], number[]] = [[], [], []];
  const flat = from[1] === to[1];
  const normals: number[] = [];
  for (let row = 0; row <= SAMPLES; row += STEP) {
    const { x, z, nx, nz, d } = sampleAt(course, row);
    const along = (row === SAMPLES ? course.length : d) * times;
    for (const [side, [off, up]] of [to, from].entries()) {
      at.push(x + off * nx, up, z + off * nz);
      pictures.push(side, along);
      // A wall is lit on the side that looks at the road.
      const way = off > 0 ? -1 : 1;
      normals.push(...(flat ? [0, 1, 0] : [way * nx, 0, way * nz]));
    }
    const first = (2 * row) / STEP;
    if (row === SAMPLES || !isFree(row)) continue;
    // Front is where the light comes from: above, or for a wall the side of the road.
    if (flat || to[0] > 0) corners.push(first, first + 2, first + 1, first + 2, first + 3, first + 1);
    else corners.push(first, first + 1, first + 2, first + 2, first + 1, first + 3);
  }
  const shape = new BufferGeometry();
  shape.setAttribute('position', new Float32BufferAttribute(at, 3));
  shape.setAttribute('normal', new Float32BufferAttribute(normals, 3));
  shape.setAttribute('uv', new Float32BufferAttribute(pictures, 2));
  return shape.setIndex(corners);
}

const asphalt = ({ road }: Track) =>
  paintTexture(
    256,
    (c) => {
      c.fillStyle = road;
      c.fillRect(0, 0, 256, 256);
      for (let speck = 0; speck < 1600; speck += 1) {
        const light = Math.random() < 0.6 ? '255,255,255' : '0,0,0';
        c.fillStyle = `rgba(${light},${0.09 * Math.random()})`;
        c.fillRect(256 * Math.random(), 256 * Math.random(), 3, 3);
      }
      // Where all drive it is darker; at its edges there is a white line.
      for (const [x, wide] of [
        [56, 40],
        [160, 40],
      ] as const) {
        const dark = c.createLinearGradient(x, 0, x + wide, 0);
        dark.addColorStop(0, 'rgba(0,0,0,0)');
        dark.addColorStop(0.5, 'rgba(0,0,0,0.16)');
        dark.addColorStop(1, 'rgba(0,0,0,0)');
        c.fillStyle = dark;
        c.fillRect(x, 0, wide, 256);
      }
      c.fillStyle = 'rgba(255,255,255,0.75)';
      c.fillRect(5, 0, 5, 256);
      c.fillRect(246, 0, 5, 256);
      c.fillStyle = 'rgba(255,255,255,0.7)';
      c.fillRect(124, 0, 8, 120);
    },
    [1, 1],
  );

const stripes = ({ edge }: Track) =>
  paintTexture(
    64,
    (c) => {
      for (const [half, colour] of edge.entries()) {
        c.fillStyle = colour;
        c.fillRect(0, 32 * half, 64, 32);
      }
      c.fillStyle = 'rgba(0,0,0,0.12)';
      c.fillRect(0, 0, 8, 64);
    },
    [1, 1],
  );

/** Panels with a bright rail on top. Across the picture is up. */
const panels = ({ edge, night }: Track) =>
  paintTexture(
    128,
    (c) => {
      c.fillStyle = night ? '#1c1640' : '#e9e4ea';
      c.fillRect(0, 0, 128, 128);
      c.fillStyle = night ? '#2a2260' : edge[0];
      c.fillRect(0, 0, 128, 60);
      const shade = c.createLinearGradient(0, 0, 128, 0);
      shade.addColorStop(0, 'rgba(0,0,0,0.05)');
      shade.addColorStop(1, 'rgba(0,0,0,0.4)');
      c.fillStyle = shade;
      c.fillRect(0, 0, 128, 128);
      c.fillStyle = night ? edge[0] : '#ffffff';
      c.fillRect(0, 0, 22, 128);
      c.fillStyle = 'rgba(0,0,0,0.35)';
      c.fillRect(22, 0, 106, 3);
      c.fillRect(22, 61, 106, 3);
    },
    [1, 1],
  );

const chequers = () =>
  paintTexture(96, (c) => {
    for (let field = 0; field < 24; field += 1) {
      const [column, row] = [field % 12, Math.floor(field / 12)];
      c.fillStyle = (column + row) % 2 ? '#ffffff' : '#111111';
      c.fillRect(8 * column, 48 * row, 8, 48);
    }
  });

const banner = () =>
  paintTexture([1024, 92], (c) => {
    c.fillStyle = '#e8142e';
    c.fillRect(0, 0, 1024, 92);
    for (let field = 0; field < 32; field += 1) {
      const [column, row] = [field % 8, Math.floor(field / 8)];
      // Any brighter, and it would flare.
      c.fillStyle = (column + row) % 2 ? '#dcdce4' : '#15101c';
      c.fillRect(23 * column, 23 * row, 23, 23);
      c.fillRect(1024 - 23 * (column + 1), 23 * row, 23, 23);
    }
    c.fillStyle = '#e6e2dc';
    c.font = 'italic 800 74px Fredoka, system-ui, sans-serif';
    c.textAlign = 'center';
    c.textBaseline = 'middle';
    c.fillText('ZOROD ERUDI', 512, 50, 600);
  });

/** Builds it anew for a track, in place of the one before. */
export function makeRoad(scene: Scene): (track: Track, course: Course) => void {
  const look = { roughness: 0.85, side: DoubleSide };
  const surfaces = {
    road: { paint: asphalt, material: new MeshStandardMaterial(look) },
    kerb: { paint: stripes, material: new MeshStandardMaterial(look) },
    wall: { paint: panels, material: new MeshStandardMaterial(look) },
  };
  const strips = Array.from({ length: 5 }, (_, index) => {
    const { road, kerb, wall } = surfaces;
    const mesh = new Mesh(new BufferGeometry(), [road, kerb, kerb, wall, wall][index]?.material);
    mesh.frustumCulled = false;
    scene.add(mesh);
    return mesh;
  });
  const painted = new Map<string, CanvasTexture>();

  const line = new Mesh(
    new PlaneGeometry(12, 2).rotateX(-Math.PI / 2),
    new MeshStandardMaterial({ map: chequers(), roughness: 0.8 }),
  );
  line.position.y = 0.05;
  const posts = join(
    [-7.5, 7.5].flatMap((x) => [
      { shape: new BoxGeometry(0.6, 7, 0.6), colour: '#2a2c3c', at: [x, 3.5, 0] as const },
      { shape: new BoxGeometry(1.1, 0.5, 1.1), colour: '#ffd447', at: [x, 0.25, 0] as const },
      { shape: new CylinderGeometry(0.12, 0.12, 1.2, 8), colour: '#e8e8f0', at: [x, 7.8, 0] as const },
    ]),
  );
  const gate = new Group();
  const red = new MeshBasicMaterial({ color: '#e8142e' });
  const shown = new MeshBasicMaterial({ map: banner() });
  const board = new Mesh(new BoxGeometry(15.6, 1.4, 0.4), [red, red, red, red, shown, shown]);
  board.position.y = 7;
  gate.add(new Mesh(posts, new MeshStandardMaterial({ vertexColors: true, roughness: 0.5 })), board, line);
  scene.add(gate);

  return (track, course) => {
    for (const [name, { paint, material }] of Object.entries(surfaces)) {
      const key = `${name} ${track.name}`;
      const map = painted.get(key) ?? paint(track);
      painted.set(key, map);
      Object.assign(material, { map, emissiveMap: track.night ? map : null, needsUpdate: true });
      material.emissive.setScalar(track.night ? (name === 'road' ? 0.25 : 0.9) : 0);
    }
    /** No other part of the road runs where the wall would stand. */
    const isFree = (side: number) => (row: number) => {
      const { x, z, nx, nz } = sampleAt(course, row);
      const [wallX, wallZ] = [x + side * WALL_AT * nx, z + side * WALL_AT * nz];
      return course.samples.every((other) => Math.hypot(other.x - wallX, other.z - wallZ) > WALL_AT - 1);
    };
    const shapes = [
      ribbon(course, [-6, 0.02], [6, 0.02], 12),
      ribbon(course, [6, 0.03], [7.2, 0.03], 4),
      ribbon(course, [-7.2, 0.03], [-6, 0.03], 4),
      ribbon(course, [WALL_AT, 0], [WALL_AT, WALL_TOP], 8, isFree(1)),
      ribbon(course, [-WALL_AT, 0], [-WALL_AT, WALL_TOP], 8, isFree(-1)),
    ];
    for (const [index, strip] of strips.entries()) {
      strip.geometry.dispose();
      strip.geometry = shapes[index] as BufferGeometry;
    }
    const { x, z, tx, tz } = sampleAt(course, 0);
    gate.position.set(x, 0, z);
    gate.rotation.y = headingOf(tx, tz);
  };
}
