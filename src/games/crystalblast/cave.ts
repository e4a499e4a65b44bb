// What the board floats in: a rock full of crystals, and far below it mist and stars.
import {
  AdditiveBlending,
  type BufferGeometry,
  ConeGeometry,
  CylinderGeometry,
  Float32BufferAttribute,
  Group,
  IcosahedronGeometry,
  Mesh,
  MeshBasicMaterial,
  MeshStandardMaterial,
  PlaneGeometry,
  Points,
  PointsMaterial,
  type Scene,
  BufferGeometry as Shape,
} from 'three';
import { chanceOf } from '../base/chance.ts';
import { FRUGAL, join, type Part, paintTexture, softDot } from '../three/kit3d.ts';

const STARS = 300;
const MIST_SIZE = 512;

const random = chanceOf('crystal cave');
const between = (low: number, high: number) => low + random() * (high - low);

const HUES = [
  ['#3a1590', '#b35cff', '#f3d9ff'],
  ['#123c8c', '#3fc8ff', '#d9fbff'],
  ['#7a1568', '#ff5fc8', '#ffe0f6'],
] as const;

const shaft = new CylinderGeometry(0.8, 1, 1, 6, 1, true).translate(0, 0.5, 0);
const neck = new CylinderGeometry(0.62, 0.8, 0.12, 6, 1, true).translate(0, 1.06, 0);
const tip = new ConeGeometry(0.62, 0.42, 6, 1, true).translate(0, 1.33, 0);

/** Crystals that lean away from one root. */
function cluster(x: number, y: number, z: number, size: number, count: number): Part[] {
  const [dark, light, bright] = HUES[Math.floor(random() * HUES.length)] as (typeof HUES)[number];
  return Array.from({ length: count }, (_, index) => {
    const way = (2 * Math.PI * index) / count + between(-0.3, 0.3);
    const lean = index ? between(0.35, 0.85) : between(0, 0.15);
    const long = size * (index ? between(0.8, 1.5) : 2);
    const thick = size * between(0.2, 0.34);
    const common = {
      at: [x, y, z],
      turn: [lean * Math.cos(way), way, lean * Math.sin(way)],
      size: [thick, long, thick],
    } as const;
    return [
      { ...common, shape: shaft, colour: dark },
      { ...common, shape: neck, colour: light },
      { ...common, shape: tip, colour: bright },
    ];
  }).flat();
}

/** Lumps of dark stone under the board, and crystals along its edges. */
function rock(): BufferGeometry {
  const lump = new IcosahedronGeometry(1, 1);
  const parts: Part[] = [];
  for (let index = 0; index < 28; index += 1) {
    const way = (2 * Math.PI * index) / 28;
    // Round a square.
    const far = between(4.6, 5.3) / Math.max(Math.abs(Math.cos(way)), Math.abs(Math.sin(way))) ** 0.8;
    const [x, z] = [far * Math.cos(way), far * Math.sin(way)];
    const size = between(0.8, 1.5);
    parts.push({
      shape: lump,
      colour: ['#2a1c5e', '#35226e', '#221650'][index % 3] as string,
      at: [x, -2.2, z],
      turn: [between(0, 6), between(0, 6), 0],
      size: [size, size * between(0.7, 1.1), size],
    });
    if (index % 2) parts.push(...cluster(x * 1.06, -1.7, z * 1.06, between(0.55, 0.95), FRUGAL ? 3 : 6));
  }
  return join(parts);
}

/** Coloured mist and small stars. */
const mist = () =>
  paintTexture(MIST_SIZE, (c) => {
    c.fillStyle = '#0e0530';
    c.fillRect(0, 0, MIST_SIZE, MIST_SIZE);
    c.globalCompositeOperation = 'lighter';
    for (let puff = 0; puff < 90; puff += 1) {
      const [x, y, r] = [between(0, MIST_SIZE), between(0, MIST_SIZE), between(30, 130)];
      const light = c.createRadialGradient(x, y, 0, x, y, r);
      const colour = ['90,40,190', '30,80,190', '170,40,140'][puff % 3] as string;
      light.addColorStop(0, `rgba(${colour},${between(0.05, 0.16)})`);
      light.addColorStop(1, `rgba(${colour},0)`);
      c.fillStyle = light;
      c.fillRect(0, 0, MIST_SIZE, MIST_SIZE);
    }
    for (let star = 0; star < 420; star += 1) {
      c.fillStyle = `rgba(220,215,255,${between(0.1, 0.7)})`;
      const size = between(0.5, 1.6);
      c.fillRect(between(0, MIST_SIZE), between(0, MIST_SIZE), size, size);
    }
  });

/** Returns what turns it in each frame. */
export function makeCave(scene: Scene): (t: number) => void {
  const look = new MeshStandardMaterial({ vertexColors: true, roughness: 0.3, flatShading: true });
  const stone = new Mesh(rock(), look);
  stone.receiveShadow = true;
  const depth = new Mesh(
    new PlaneGeometry(130, 130),
    new MeshBasicMaterial({ color: '#b4b4d8', map: mist() }),
  );
  depth.rotation.x = -Math.PI / 2;
  depth.position.y = -30;

  const places = Array.from({ length: STARS }, () => [
    between(-25, 25),
    between(-14, -4),
    between(-25, 25),
  ]).flat();
  const stars = new Points(
    new Shape().setAttribute('position', new Float32BufferAttribute(places, 3)),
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
  const turning = new Group();
  turning.add(depth, stars);
  scene.add(stone, turning);
  return (t) => {
    turning.rotation.y = 0.02 * t;
  };
}
