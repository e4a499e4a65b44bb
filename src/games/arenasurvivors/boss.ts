// The boss: a huge ball with horns and a crown.
import {
  type BufferGeometry,
  Color,
  ConeGeometry,
  CylinderGeometry,
  Group,
  Mesh,
  MeshBasicMaterial,
  MeshStandardMaterial,
  type Scene,
  SphereGeometry,
  TorusGeometry,
} from 'three';
import { detail, join, type Part } from '../three/kit3d.ts';
import type { Arena } from './arena.ts';
import { castBlot } from './blot.ts';
import type { Wading } from './wading.ts';

/**
 * The radius of the ball. Its mesh is lifted by the same amount, so it rests on height 0 with its
 * top at 4.4, and the places of teeth, horns and crown are measured against that.
 */
const SIZE = 2.2;
/**
 * A unit cone, open below and scaled by the parts that use it. Its missing base stays hidden
 * because the parts sink it into the ball or the crown.
 */
const point = new ConeGeometry(1, 1, detail(12, 6), 1, true);

function ornaments(): BufferGeometry {
  // The row follows the ball's curve: the middle tooth sits at z 2.12, the outer ones at 1.92 and
  // a little higher. The turn of nearly half a circle points them down.
  const teeth = [-0.9, -0.45, 0, 0.45, 0.9].map(
    (x): Part => ({
      shape: point,
      colour: '#fff4dc',
      at: [x, 1.55 + 0.1 * Math.abs(x), Math.sqrt(4.5 - x * x)],
      turn: [Math.PI - 0.3, 0, 0],
      size: [0.16, 0.5, 0.16],
    }),
  );
  const root = new CylinderGeometry(0.32, 0.5, 1.3, detail(12, 6), 1, true);
  const fist = new SphereGeometry(0.62, detail(16, 7), detail(12, 5));
  const sides = [-1, 1].flatMap((side): Part[] => [
    { shape: root, colour: '#d8c4a8', at: [2.2 * side, 3.25, 0], turn: [0, 0, -1.15 * side] },
    {
      shape: point,
      colour: '#f4e8d4',
      at: [2.95 * side, 4.1, 0],
      turn: [0, 0, -0.15 * side],
      size: [0.36, 1.5, 0.36],
    },
    { shape: fist, colour: '#6a0a24', at: [2.1 * side, 1.2, 1.2] },
  ]);
  // The angle runs from the top backwards, and the same angle turns the spike outwards. Centred
  // 2.4 from the middle and 0.9 long, it reaches from 1.95, inside the skin, to 2.85.
  const back = [0.8, 1.25, 1.7].map((way): Part => {
    const at = [0, SIZE + 2.4 * Math.cos(way), -2.4 * Math.sin(way)] as const;
    return { shape: point, colour: '#ff7a3d', at, turn: [-way, 0, 0], size: [0.3, 0.9, 0.3] };
  });
  const crown = Array.from({ length: 6 }, (_, index): Part => {
    const way = (Math.PI * index) / 3;
    const at = [1.2 * Math.sin(way), 4.5, 1.2 * Math.cos(way)] as const;
    return { shape: point, colour: '#ffd447', at, size: [0.35, 1.2, 0.35] };
  });
  const band = new CylinderGeometry(1.45, 1.3, 0.5, detail(24, 12), 1, true);
  const rim = new TorusGeometry(1.45, 0.1, detail(8, 4), detail(24, 12)).rotateX(Math.PI / 2);
  const velvet = new SphereGeometry(1.38, detail(24, 12), detail(8, 4), 0, 2 * Math.PI, 0, Math.PI / 2);
  return join([
    ...[...teeth, ...sides, ...back, ...crown],
    { shape: band, colour: '#f0b92a', at: [0, 4.05, 0] },
    { shape: rim, colour: '#ffd447', at: [0, 4.3, 0] },
    // Seen from above, it is a crown with a cap and no disc.
    { shape: velvet, colour: '#6a1248', at: [0, 4.1, 0], size: [1, 0.5, 1] },
    { shape: fist, colour: '#ffd447', at: [0, 4.85, 0], size: 0.4 },
  ]);
}

/**
 * Builds the figure once and returns what places it for each frame. Eyes and teeth lie towards z,
 * which the turn below relies on.
 */
export function makeBoss(scene: Scene, wading: Wading): (arena: Arena) => void {
  const figure = new Group();
  // The ball has a material of its own, so the glow of a hit reddens it and leaves horns and crown
  // as they are.
  const skin = new MeshStandardMaterial({ color: '#8a1030', roughness: 0.4 });
  const body = new Mesh(new SphereGeometry(SIZE, detail(36, 14), detail(26, 10)), skin);
  body.position.y = SIZE;
  const bone = new MeshStandardMaterial({ vertexColors: true, roughness: 0.35, metalness: 0.15 });
  const dress = new Mesh(ornaments(), bone);
  const glare = new MeshBasicMaterial({ color: new Color(2.4, 1.9, 0.5) });
  const eye = new SphereGeometry(0.4, detail(16, 8), detail(12, 6));
  for (const side of [-1, 1]) {
    const one = new Mesh(eye, glare);
    one.position.set(0.7 * side, 2.8, 1.85);
    one.scale.set(1, 0.75, 0.6);
    one.rotation.z = 0.35 * side;
    figure.add(one);
  }
  body.castShadow = dress.castShadow = true;
  figure.add(body, dress);
  castBlot(figure, 2.3);
  scene.add(figure);
  const [calm, hit] = [new Color('#300008'), new Color('#ff2040')];

  return ({ boss, x, z, age, state }) => {
    figure.visible = boss.alive;
    skin.emissive.lerpColors(calm, hit, boss.glow);
    // Outside play the figure keeps its last place and turn, while glow and visibility above still
    // follow the arena.
    if (state !== 'play') return;
    const sunk = boss.alive ? wading.sink(boss.x, boss.z, SIZE) : 0;
    figure.position.set(boss.x, 0.4 * Math.abs(Math.sin(3 * age)) - sunk, boss.z);
    // The angle that brings z round to the player: if he stands straight along x, it is a quarter
    // turn.
    figure.rotation.y = Math.atan2(x - boss.x, z - boss.z);
  };
}
