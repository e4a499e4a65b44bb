// The land at the shaft's foot: meadow, hills, trees and flowers.
import {
  type BufferGeometry,
  Color,
  ConeGeometry,
  CylinderGeometry,
  DodecahedronGeometry,
  Float32BufferAttribute,
  Group,
  IcosahedronGeometry,
  Mesh,
  MeshStandardMaterial,
  OctahedronGeometry,
  PlaneGeometry,
  type Scene,
  SphereGeometry,
} from 'three';
import { detail, FRUGAL, join, type Part } from '../three/kit3d.ts';
import { hash } from './hash.ts';

/** Heights of the view up to which the land shows, and what stands on it. */
const [MEADOW_UNTIL, GROWTH_UNTIL] = [40, 24];

/** Trees, bushes, stones and flowers at the shaft's foot, none in Dez's way. */
function undergrowth(): BufferGeometry {
  // The trunk is 1 high, so a size of `tall` gives its height, and placing it at `tall / 2` puts
  // its foot on the ground.
  const trunk = new CylinderGeometry(0.16, 0.32, 1, 6);
  const crown = new IcosahedronGeometry(1, FRUGAL ? 1 : 2);
  const bloom = new OctahedronGeometry(1);
  const stone = new DodecahedronGeometry(1);
  const blade = new ConeGeometry(0.07, 1, 3, 1, true);
  const parts: Part[] = [];
  // The first 18 are trees, the next 10 bushes and the last 6 stones. Everything is drawn from
  // `hash`, so the land is the same each time.
  for (let index = 0; index < 34; index += 1) {
    const [a, b, c] = [hash(index, 11), hash(index, 12), hash(index, 13)];
    // Sides alternate, and the middle stays free: trees begin 6.4 out, bushes at 0.8 of that,
    // 5.12, and stones at 0.7, 4.48.
    const x = (index % 2 ? 1 : -1) * (6.4 + 22 * a);
    const z = -2 - 20 * b;
    const green = ['#2f8f3e', '#3fae4c', '#6cc24a', '#248a5a'][index % 4] as string;
    if (index < 18) {
      const tall = 2.2 + 3.4 * c;
      parts.push({ shape: trunk, colour: '#7a4a2c', at: [x, tall / 2, z], size: [1, tall, 1] });
      for (const [side, up, size] of [
        [-0.7, 0, 1.25],
        [0.75, 0.25, 1.1],
        [0, 0.95, 1.2],
      ] as const) {
        parts.push({ shape: crown, colour: green, at: [x + side, tall + up, z + 0.3 * side], size });
      }
    } else if (index < 28) {
      parts.push({
        shape: crown,
        colour: green,
        at: [x * 0.8, 0.3, z * 0.5 + 1],
        size: [1.3, 0.8 + 0.5 * c, 1],
      });
    } else
      parts.push({ shape: stone, colour: '#a39a92', at: [x * 0.7, 0.15, z * 0.3 + 2], size: 0.3 + 0.5 * c });
  }
  for (let index = 0; index < 90; index += 1) {
    const [a, b, c] = [hash(index, 21), hash(index, 22), hash(index, 23)];
    const [x, z] = [-14 + 28 * a, -5 + 9.5 * b];
    // Nothing stands higher than Dez's feet where Dez runs.
    const tall = Math.abs(x) < 5 && z > -1 ? 0.12 : 0.25 + 0.35 * c;
    // Each blade leans by at most 0.2 radians to either side.
    parts.push({
      shape: blade,
      colour: '#5fd05a',
      at: [x, tall / 2, z],
      turn: [0, a, 0.4 * (c - 0.5)],
      size: [1, tall, 1],
    });
    if (index % 3) continue;
    // Only multiples of 3 get here, so `index % 9` is 0, 3 or 6 and the division gives a whole
    // index: 12 gives 3, then 1, the pink one.
    const flower = ['#ffd447', '#ff7ac0', '#ffffff'][(index % 9) / 3] as string;
    parts.push({ shape: bloom, colour: flower, at: [x, tall, z], size: 0.09 });
  }
  // One geometry for all of it, so the growth is drawn as a single mesh and can be hidden at once.
  return join(parts);
}

/** A plain of 200 × 60 in many greens, its top at 0. */
function meadow(): BufferGeometry {
  const plain = new PlaneGeometry(200, 60, 50, 15).rotateX(-Math.PI / 2);
  const { count } = plain.getAttribute('position');
  const [dark, light, shade] = [new Color('#3f9a44'), new Color('#74c451'), new Color()];
  // One green for each corner, blended across the faces between. `shade` is reused, which works
  // because `toArray` copies its numbers out before the next corner overwrites them.
  const shades = Array.from({ length: count }, (_, corner) =>
    shade.lerpColors(dark, light, hash(corner, 31)).toArray(),
  );
  return plain.setAttribute('color', new Float32BufferAttribute(shades.flat(), 3));
}

/**
 * Nine flattened balls in a row, 18 apart from −72 to 72. Their middles lie at −1.5, so only the
 * upper part shows, with tops between 4.5 and 11.5.
 */
function hills(): BufferGeometry {
  const hill = new SphereGeometry(1, detail(36), detail(20));
  return join(
    Array.from({ length: 9 }, (_, index) => ({
      shape: hill,
      colour: ['#4f9f56', '#63ad5a', '#458f62'][index % 3] as string,
      at: [-72 + 18 * index, -1.5, -44 - 5 * hash(index, 41)] as const,
      size: [13 + 7 * hash(index, 42), 6 + 7 * hash(index, 43), 8] as const,
    })),
  );
}

/** Shows the land while the view is near it. */
export function makeLand(scene: Scene): (view: number) => void {
  const look = new MeshStandardMaterial({ vertexColors: true, roughness: 1 });
  const land = new Group();
  const [plain, growth] = [new Mesh(meadow(), look), new Mesh(undergrowth(), look)];
  // 60 deep around −20, the meadow reaches from −50 behind the shaft to 10 in front of it.
  plain.position.z = -20;
  // The hills are left out: they neither cast nor receive shadows.
  growth.castShadow = growth.receiveShadow = plain.receiveShadow = true;
  land.add(plain, new Mesh(hills(), look), growth);
  scene.add(land);
  return (view) => {
    land.visible = view < MEADOW_UNTIL;
    // The growth belongs to the land, so it shows only if both are visible. At a view of 30 the
    // meadow and hills remain without it.
    growth.visible = view < GROWTH_UNTIL;
  };
}
