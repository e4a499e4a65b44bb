// The board without its blocks, the places of the tray, and the light on all of it.
import {
  BoxGeometry,
  ConeGeometry,
  CylinderGeometry,
  DirectionalLight,
  HemisphereLight,
  Mesh,
  MeshBasicMaterial,
  MeshStandardMaterial,
  PlaneGeometry,
  PointLight,
  type Scene,
  TorusGeometry,
  type WebGLRenderer,
} from 'three';
import { RoundedBoxGeometry } from 'three/addons/geometries/RoundedBoxGeometry.js';
import { SIZE } from '../shared/blocks/gems.ts';
import { detail, join, lightMetal, paintTexture, skyDome } from '../three/kit3d.ts';
import type { Layout } from './layout.ts';

/** Two cells by two: wells with a dark upper edge and a light lower one. */
const wellsPicture = () =>
  paintTexture(
    128,
    (c) => {
      c.fillStyle = '#120a38';
      c.fillRect(0, 0, 128, 128);
      for (const [x, y] of [
        [0, 0],
        [64, 0],
        [0, 64],
        [64, 64],
      ] as const) {
        const well = c.createLinearGradient(x, y, x + 64, y + 64);
        // True for the upper left and lower right wells, which gives a chequered pattern when the
        // picture repeats.
        const isLight = x === y;
        well.addColorStop(0, isLight ? '#2a1f70' : '#21175e');
        well.addColorStop(1, isLight ? '#4434a8' : '#372892');
        // Three shapes on top of each other, so their order matters: the light one reaches a pixel
        // further right and down than the dark one, and the well covers all but a thin dark edge,
        // widest at the top and left.
        c.fillStyle = '#7d6cf0';
        c.beginPath();
        c.roundRect(x + 2, y + 2, 61, 61, 10);
        c.fill();
        c.fillStyle = '#0d0630';
        c.beginPath();
        c.roundRect(x + 2, y + 2, 60, 60, 10);
        c.fill();
        c.fillStyle = well;
        c.beginPath();
        c.roundRect(x + 4, y + 4, 57, 57, 8);
        c.fill();
      }
    },
    [SIZE / 2, SIZE / 2],
  );

export interface Table {
  /** Seconds, and the slot with the highlight. */
  draw(t: number, layout: Layout, chosen: number | undefined): void;
}

/**
 * Builds everything once and adds it to the scene. Only the glow and the three rests change later,
 * through draw, and the rests have no place of their own until its first call.
 */
export function makeTable(scene: Scene, renderer: WebGLRenderer): Table {
  skyDome(scene, '#3a1680', '#0e0530');
  lightMetal(scene, renderer);
  // The wells stay dark.
  scene.environmentIntensity = 0.25;
  const sun = new DirectionalLight('#ffffff', 2.2);
  sun.position.set(4, 12, 6);
  sun.castShadow = true;
  sun.shadow.mapSize.setScalar(2048);
  // The sun stands 14 units from the middle, so near and far enclose the table. What lies outside
  // this box casts no shadow, so a larger table needs wider limits.
  Object.assign(sun.shadow.camera, { left: -11, right: 11, top: 11, bottom: -11, near: 1, far: 30 });
  sun.shadow.normalBias = 0.03;
  const pink = new PointLight('#ff4fd8', 40, 30);
  pink.position.set(-7, 6, 2);
  const cyan = new PointLight('#2ee8ff', 40, 30);
  cyan.position.set(7, 5, -5);
  scene.add(new HemisphereLight('#b9a8ff', '#1a0030', 1.2), sun, pink, cyan);

  const slab = new Mesh(
    new RoundedBoxGeometry(9.2, 0.4, 9.2, detail(4, 1), 0.18),
    new MeshStandardMaterial({ color: '#1d1450', metalness: 0.6, roughness: 0.3 }),
  );
  slab.position.y = -0.42;
  // Wider than the slab by 0.1 on each side and level with its underside, so that only a bright
  // rim shows.
  const glow = new Mesh(new BoxGeometry(9.4, 0.08, 9.4), new MeshBasicMaterial());
  glow.position.y = -0.62;
  const wells = new Mesh(
    new PlaneGeometry(SIZE, SIZE, SIZE, SIZE).rotateX(-Math.PI / 2),
    new MeshStandardMaterial({ map: wellsPicture(), roughness: 0.4 }),
  );
  // The slab's top is at -0.42 + 0.2 = -0.22, so the wells lie 0.08 above it and don't flicker
  // against it.
  wells.position.y = -0.14;
  const inlay = new Mesh(
    join(
      [0, 1, 2, 3].flatMap((side) => {
        const turn = [0, (side * Math.PI) / 2, 0] as const;
        const gem = new ConeGeometry(0.2, 0.16, 4).translate(4.34, 0.06, 4.34);
        return [
          { shape: new BoxGeometry(8.3, 0.05, 0.06).translate(0, 0, 4.16), colour: '#e0a94a', turn },
          { shape: gem, colour: side % 2 ? '#ff6fd0' : '#5fe0ff', turn },
        ];
      }),
    ),
    new MeshStandardMaterial({ vertexColors: true, roughness: 0.35, flatShading: true }),
  );
  inlay.position.y = -0.21;
  slab.receiveShadow = wells.receiveShadow = true;
  scene.add(slab, inlay, glow, wells);

  const rest = new CylinderGeometry(1.52, 1.3, 0.3, detail(40, 16));
  const stone = new MeshStandardMaterial({ color: '#241a60', metalness: 0.4, roughness: 0.35 });
  const rim = new TorusGeometry(1.52, 0.045, detail(10, 4), detail(56, 20)).rotateX(Math.PI / 2);
  const rests = [0, 1, 2].map(() => {
    // Each ring has a material of its own, since draw colours them one by one. The shapes and the
    // stone are shared.
    const light = new MeshBasicMaterial();
    const ring = new Mesh(rim, light);
    ring.position.y = 0.15;
    const plate = new Mesh(rest, stone);
    plate.receiveShadow = true;
    // As a child of the plate, the ring rises and sinks with it.
    plate.add(ring);
    scene.add(plate);
    return { plate, light };
  });

  return {
    draw(t, layout, chosen) {
      // Swings between 0.60 and 0.84, from blue to purple, in about 16 seconds.
      const hue = 0.72 + 0.12 * Math.sin(0.4 * t);
      glow.material.color.setHSL(hue, 0.85, 0.55);
      for (const [slot, { plate, light }] of rests.entries()) {
        // Read anew at each draw, so a changed layout needs no other call.
        const { x, z } = layout.tray[slot] as Layout['tray'][number];
        plate.position.set(x, -0.2 + 0.04 * Math.sin(1.3 * t + slot), z);
        if (slot === chosen) light.color.setRGB(1.3, 1.12, 0.55);
        else light.color.setHSL(hue, 0.7, 0.42);
      }
    },
  };
}
