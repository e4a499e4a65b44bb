// Where the board stands: an island of crystals in a lake under the earth, which shines up from below. The crystals
// answer what happens on the board.
import {
  AdditiveBlending,
  BufferGeometry,
  Color,
  ConeGeometry,
  CylinderGeometry,
  Float32BufferAttribute,
  IcosahedronGeometry,
  Mesh,
  MeshBasicMaterial,
  MeshStandardMaterial,
  PlaneGeometry,
  Points,
  PointsMaterial,
  type Scene,
} from 'three';
import { chanceOf } from '../base/chance.ts';
import { FRUGAL, join, type Part, paintTexture, softDot } from '../three/kit3d.ts';

const STARS = 300;
/** The water's height, and how much of it there is. */
const [WATER, LAKE] = [-3.6, 72];
const LAKE_PIXELS = 1024;

const random = chanceOf('crystal cave');
const between = (low: number, high: number) => low + random() * (high - low);

/** Dark, light and bright, and the light that they throw on the water. */
const HUES = [
  ['#4a1cb0', '#b35cff', '#f3d9ff', '150,70,255'],
  ['#1450a8', '#3fc8ff', '#d9fbff', '40,170,255'],
  ['#96207f', '#ff5fc8', '#ffe0f6', '255,70,190'],
] as const;

const shaft = new CylinderGeometry(0.8, 1, 1, 6, 1, true).translate(0, 0.5, 0);
const neck = new CylinderGeometry(0.62, 0.8, 0.12, 6, 1, true).translate(0, 1.06, 0);
const tip = new ConeGeometry(0.62, 0.42, 6, 1, true).translate(0, 1.33, 0);

/** Uneven, as if broken off. */
const lump = new IcosahedronGeometry(1, 1);
const corners = lump.getAttribute('position');
for (let corner = 0; corner < corners.count; corner += 1) {
  const [x, y, z] = [corners.getX(corner), corners.getY(corner), corners.getZ(corner)];
  // By its place: corners that lie on one spot stay together.
  const far = 0.92 + 0.2 * Math.sin(7 * x + 3 * z) * Math.cos(5 * y - 4 * x);
  corners.setXYZ(corner, far * x, far * y, far * z);
}

interface Glow {
  x: number;
  z: number;
  size: number;
  light: string;
}

interface Land {
  stones: Part[];
  crystals: Part[];
  glows: Glow[];
}

/** Crystals that lean away from one root. */
function cluster(land: Land, x: number, y: number, z: number, size: number, count: number): void {
  const [dark, light, bright, shine] = HUES[Math.floor(random() * HUES.length)] as (typeof HUES)[number];
  land.glows.push({ x, z, size, light: shine });
  for (let index = 0; index < count; index += 1) {
    const way = (2 * Math.PI * index) / count + between(-0.3, 0.3);
    const lean = index ? between(0.35, 0.85) : between(0, 0.15);
    const long = size * (index ? between(0.8, 1.5) : 2);
    const thick = size * between(0.2, 0.34);
    const common = {
      at: [x, y, z],
      turn: [lean * Math.cos(way), way, lean * Math.sin(way)],
      size: [thick, long, thick],
    } as const;
    land.crystals.push(
      { ...common, shape: shaft, colour: dark },
      { ...common, shape: neck, colour: light },
      { ...common, shape: tip, colour: bright },
    );
  }
}

function stone(land: Land, x: number, y: number, z: number, size: number): void {
  land.stones.push({
    shape: lump,
    colour: ['#33256c', '#3f2c80', '#2a1e5c'][land.stones.length % 3] as string,
    at: [x, y, z],
    turn: [between(0, 6), between(0, 6), 0],
    size: [size, size * between(0.7, 1.1), size],
  });
}

/** Under the board and round it, and rocks that stand in the lake by themselves. */
function landscape(): Land {
  const land: Land = { stones: [], crystals: [], glows: [] };
  for (let index = 0; index < 28; index += 1) {
    const way = (2 * Math.PI * index) / 28;
    // Round a square.
    const far = between(4.6, 5.3) / Math.max(Math.abs(Math.cos(way)), Math.abs(Math.sin(way))) ** 0.8;
    const [x, z] = [far * Math.cos(way), far * Math.sin(way)];
    stone(land, x, -2.2, z, between(0.8, 1.5));
    if (index % 2) cluster(land, x * 1.06, -1.7, z * 1.06, between(0.55, 0.95), FRUGAL ? 3 : 6);
  }
  for (let index = 0; index < 22; index += 1) {
    const way = (2 * Math.PI * (index + between(0, 0.7))) / 22;
    const [x, z] = [between(14, 21) * Math.cos(way), between(10, 17) * Math.sin(way)];
    const size = between(1, 2.2);
    for (let lumps = 0; lumps < 3; lumps += 1) {
      stone(land, x + between(-1.6, 1.6), WATER, z + between(-1.6, 1.6), size * between(0.6, 1));
    }
    cluster(land, x, WATER + 0.5 * size, z, between(0.9, 1.7), FRUGAL ? 3 : 6);
  }
  return land;
}

/** The lake as it shines by itself: brighter at the shores, and in the colours of the crystals that stand in it. */
const water = ({ stones, glows }: Land) =>
  paintTexture(LAKE_PIXELS, (c) => {
    const scale = LAKE_PIXELS / LAKE;
    const puff = (x: number, z: number, size: number, light: string, strength: number) => {
      const [left, top, reach] = [(x + LAKE / 2) * scale, (z + LAKE / 2) * scale, size * scale];
      const shine = c.createRadialGradient(left, top, 0, left, top, reach);
      shine.addColorStop(0, `rgba(${light},${strength})`);
      shine.addColorStop(0.4, `rgba(${light},${0.45 * strength})`);
      shine.addColorStop(1, `rgba(${light},0)`);
      c.fillStyle = shine;
      c.fillRect(left - reach, top - reach, 2 * reach, 2 * reach);
    };
    c.fillStyle = '#080a30';
    c.fillRect(0, 0, LAKE_PIXELS, LAKE_PIXELS);
    c.globalCompositeOperation = 'lighter';
    puff(0, 0, 24, '14,58,128', 0.55);
    for (let count = 0; count < 60; count += 1) {
      puff(between(-30, 30), between(-24, 24), between(3, 9), count % 2 ? '44,16,96' : '6,50,96', 0.17);
    }
    for (const { x, z, size, light } of glows) puff(1.06 * x, 1.06 * z, 4.6 * size, light, 0.34);
    // Where the water touches stone.
    for (const { at = [0, 0, 0], size } of stones) {
      const wide = Array.isArray(size) ? size[0] : 1;
      puff(at[0], at[2], 1.7 * wide, '60,190,240', 0.24);
    }
    c.lineCap = 'round';
    for (let ripple = 0; ripple < 900; ripple += 1) {
      const [x, y, long] = [between(0, LAKE_PIXELS), between(0, LAKE_PIXELS), between(5, 22)];
      c.strokeStyle = `rgba(130,190,255,${between(0.03, 0.16)})`;
      c.lineWidth = between(0.6, 1.8);
      c.beginPath();
      c.moveTo(x, y);
      c.quadraticCurveTo(x + long / 2, y + between(-3, 3), x + long, y);
      c.stroke();
    }
  });

export interface Cave {
  /** The crystals flare up in that colour, the more the stronger it is. */
  shine(colour: string, strength: number): void;
  draw(dt: number, t: number): void;
}

export function makeCave(scene: Scene): Cave {
  const land = landscape();
  const stones = new Mesh(
    join(land.stones),
    new MeshStandardMaterial({ vertexColors: true, roughness: 0.75, flatShading: true }),
  );
  stones.receiveShadow = true;
  const glass = new MeshStandardMaterial({ vertexColors: true, roughness: 0.35, flatShading: true });
  const lake = new Mesh(
    new PlaneGeometry(LAKE, LAKE).rotateX(-Math.PI / 2),
    // The lights in the deep are seen through it.
    new MeshBasicMaterial({ map: water(land), depthWrite: false }),
  );
  lake.position.y = WATER;
  // After the sky, which it hides: that comes first, or last where the processor draws.
  lake.renderOrder = FRUGAL ? 2 : -1;

  const places = Array.from({ length: STARS }, () => [
    between(-25, 25),
    between(-14, -4),
    between(-25, 25),
  ]).flat();
  const stars = new Points(
    new BufferGeometry().setAttribute('position', new Float32BufferAttribute(places, 3)),
    new PointsMaterial({
      size: 0.25,
      map: softDot(),
      color: '#b39cff',
      opacity: 0.6,
      transparent: true,
      depthWrite: false,
      blending: AdditiveBlending,
    }),
  );
  scene.add(lake, stones, new Mesh(join(land.crystals), glass), stars);

  const white = new Color('#ffffff');
  const flare = new Color();
  let glow = 0;
  return {
    shine(colour, strength) {
      flare.set(colour).lerp(white, 0.35);
      glow = Math.max(glow, strength);
    },
    draw(dt, t) {
      stars.rotation.y = 0.02 * t;
      glow = Math.max(0, glow - 1.1 * dt);
      // A slow breath, and what the board's blasts add to it.
      glass.color.copy(white).lerp(flare, Math.min(1, glow));
      glass.color.multiplyScalar(1 + 0.12 * Math.sin(0.9 * t) + 2.2 * glow);
      lake.material.color.setScalar(1 + 0.5 * glow);
    },
  };
}
