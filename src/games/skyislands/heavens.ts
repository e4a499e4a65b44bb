// Sky, light and distance: the sun, clouds, and islands far away, which follow the player more slowly than they should.
import {
  AdditiveBlending,
  Color,
  DirectionalLight,
  Fog,
  HemisphereLight,
  Mesh,
  MeshBasicMaterial,
  MeshStandardMaterial,
  type PerspectiveCamera,
  PlaneGeometry,
  type Scene,
  SphereGeometry,
  Sprite,
  SpriteMaterial,
} from 'three';
import { chanceOf } from '../base/chance.ts';
import {
  between,
  detail,
  FRUGAL,
  join,
  lerp,
  makeCrowd,
  modulo,
  paintTexture,
  skyDome,
  sunPicture,
  tint,
} from '../three/kit3d.ts';
import { farIslandShape, GREEN } from './island.ts';
import { progressOf, type World } from './rules.ts';
import { stageOf } from './stages.ts';

const HAZE = '#a4dbff';
const [CLOUDS, CLOUD_ROUND] = [26, 200];
const [FAR_ISLANDS, FAR_ROUND] = [12, 220];
/** The sea of clouds: its side, that of one picture of it, and how far below the way it lies. */
const [SEA, SEA_TILE, SEA_DEEP] = [420, 60, 30];
/** Behind the camera, where they may appear and vanish. */
const BEHIND = 25;

/** Four balls, white above and blue below. */
function cloudShape() {
  const [above, below] = [new Color('#ffffff'), new Color('#a9cdf5')];
  const ball = tint(new SphereGeometry(1, detail(18, 7), detail(12, 5)), (colour, _, y) =>
    colour.lerpColors(below, above, Math.min(1, 0.5 + y)),
  );
  return join([
    { shape: ball, at: [-2.1, 0, 0.3], size: [1.6, 1.05, 1.4] },
    { shape: ball, at: [-0.5, 0.55, 0], size: [1.9, 1.6, 1.7] },
    { shape: ball, at: [1.3, 0.3, -0.2], size: [1.7, 1.3, 1.5] },
    { shape: ball, at: [2.9, -0.1, 0.2], size: [1.4, 0.85, 1.2] },
  ]);
}

/** Clouds seen from far above, that fit together at their edges. */
const seaPicture = () =>
  paintTexture(
    512,
    (c) => {
      c.fillStyle = '#8cc3ee';
      c.fillRect(0, 0, 512, 512);
      const random = chanceOf('sea of clouds');
      for (let puff = 0; puff < 520; puff += 1) {
        const r = 16 + 46 * random();
        // What reaches over an edge is drawn again at the other one.
        const [x, y] = [62 + 512 * random(), 62 + 512 * random()];
        for (const [left, top] of [
          [x, y],
          [x - 512, y],
          [x, y - 512],
          [x - 512, y - 512],
        ] as const) {
          const light = c.createRadialGradient(left + 0.35 * r, top - 0.35 * r, 0, left, top, r);
          light.addColorStop(0, 'rgba(246,251,255,0.5)');
          light.addColorStop(0.6, 'rgba(206,230,250,0.28)');
          light.addColorStop(1, 'rgba(170,210,242,0)');
          c.fillStyle = light;
          c.fillRect(left - r, top - r, 2 * r, 2 * r);
        }
      }
    },
    [SEA / SEA_TILE, SEA / SEA_TILE],
  );

/** So that no cloud is painted that an island hides. */
const LAST = 1;

/** Returns what lays it under the player. It drifts in the wind, and passes more slowly than it should. */
function makeSea(scene: Scene): (x: number, y: number, z: number, clock: number) => void {
  const drift = (x: number, z: number, clock: number) => [0.7 * x + 0.6 * clock, 0.7 * z] as const;
  if (!FRUGAL) {
    const look = new MeshBasicMaterial({ map: seaPicture() });
    const sea = new Mesh(new PlaneGeometry(SEA, SEA).rotateX(-Math.PI / 2), look);
    sea.renderOrder = LAST;
    scene.add(sea);
    return (x, y, z, clock) => {
      const [left, top] = drift(x, z, clock);
      sea.position.set(x, y, z);
      look.map?.offset.set(left / SEA_TILE, -top / SEA_TILE);
    };
  }
  // A picture for half the screen would cost too much: soft shades from corner to corner, the same in every tile.
  const steps = 7;
  const tiles = SEA / SEA_TILE;
  const plane = new PlaneGeometry(SEA, SEA, steps * tiles, steps * tiles).rotateX(-Math.PI / 2);
  const [deep, white] = [new Color('#9dcdf0'), new Color('#e2f1fd')];
  const step = (at: number) => modulo(Math.round((at * steps) / SEA_TILE), steps);
  const shades = tint(plane, (colour, x, _, z) => {
    const noise = Math.sin(91.7 * step(x) + 47.3 * step(z)) * 43758.5;
    colour.lerpColors(deep, white, noise - Math.floor(noise));
  });
  const sea = new Mesh(shades, new MeshBasicMaterial({ vertexColors: true }));
  sea.renderOrder = LAST;
  scene.add(sea);
  return (x, y, z, clock) => {
    const [left, top] = drift(x, z, clock);
    sea.position.set(x - modulo(left, SEA_TILE), y, z - modulo(top, SEA_TILE));
  };
}

export function makeHeavens(scene: Scene): (world: World, camera: PerspectiveCamera) => void {
  scene.fog = new Fog(HAZE, 45, 170);
  skyDome(scene, '#0b45b8', HAZE, 450);
  const sunlight = new DirectionalLight('#fff0cf', 2.6);
  sunlight.castShadow = true;
  sunlight.shadow.mapSize.setScalar(2048);
  Object.assign(sunlight.shadow.camera, { left: -24, right: 24, top: 26, bottom: -26, near: 1, far: 90 });
  sunlight.shadow.normalBias = 0.05;
  scene.add(new HemisphereLight('#dff1ff', '#7a8a6a', 1.5), sunlight, sunlight.target);

  const sun = new Sprite(
    new SpriteMaterial({ map: sunPicture(), color: '#fff6d8', blending: AdditiveBlending, fog: false }),
  );
  sun.material.depthWrite = false;
  // The disc itself takes a seventh of its picture.
  sun.scale.setScalar(200);
  scene.add(sun);

  const soft = new MeshStandardMaterial({ vertexColors: true, roughness: 1, emissive: '#5a7a9c' });
  const rough = new MeshStandardMaterial({ vertexColors: true, roughness: 1, flatShading: true });
  const clouds = makeCrowd(scene, cloudShape(), soft, CLOUDS);
  const islands = makeCrowd(scene, farIslandShape(4, GREEN), rough, FAR_ISLANDS);
  const scatter = (count: number, round: number, low: number, high: number, wide: number) =>
    Array.from({ length: count }, (_, index) => ({
      x: (index % 2 ? 1 : -1) * between(wide, 5 * wide),
      y: between(low, high) - (index % 3 ? 0 : 10),
      z: (round * (index + Math.random())) / count,
      size: between(0.8, 2.4) + (index % 3 ? 0 : 1),
      round: Number.NaN,
      lift: 0,
    }));
  const puffs = scatter(CLOUDS, CLOUD_ROUND, -22, 14, 13);
  const rocks = scatter(FAR_ISLANDS, FAR_ROUND, -18, 22, 24);

  const sea = makeSea(scene);

  /** How far ahead it is. From far away it comes back at the height that the player has reached. */
  function aheadOf(one: (typeof puffs)[0], gone: number, round: number, lift: number): number {
    const rounds = Math.floor((one.z + gone) / round);
    if (rounds !== one.round) {
      one.round = rounds;
      one.lift = lift;
    }
    return modulo(one.z + gone, round) - BEHIND;
  }

  return (world, camera) => {
    const { x, y, z, clock, stage } = world;
    const { start, end } = stageOf(stage);
    sea(x, lerp(start.y, end.y, progressOf(world)) - SEA_DEEP, z, clock);
    sun.position.copy(camera.position);
    sun.position.x += 60;
    sun.position.y += 70;
    sun.position.z -= 260;
    sunlight.position.set(x + 15, y + 30, z + 2);
    sunlight.target.position.set(x, y, z - 8);
    clouds.clear();
    for (const puff of puffs) {
      const ahead = aheadOf(puff, 0.8 * z, CLOUD_ROUND, 0.4 * y);
      const sway = 4 * Math.sin(0.12 * clock + puff.z);
      clouds.place.position.set(0.6 * x + puff.x + sway, 0.6 * y + puff.lift + puff.y, z - ahead);
      clouds.place.scale.setScalar(puff.size);
      clouds.add();
    }
    islands.clear();
    for (const rock of rocks) {
      const ahead = aheadOf(rock, 0.6 * z, FAR_ROUND, 0.5 * y);
      islands.place.position.set(0.4 * x + rock.x, 0.5 * y + rock.lift + rock.y, z - ahead);
      islands.place.rotation.y = rock.z;
      islands.place.scale.setScalar(FRUGAL ? 0.8 * rock.size : rock.size);
      islands.add();
    }
  };
}
