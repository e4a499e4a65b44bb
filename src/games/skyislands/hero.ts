// The player's figure: a small blocky pilot with a propeller on the cap.
import {
  CircleGeometry,
  CylinderGeometry,
  Group,
  Mesh,
  MeshBasicMaterial,
  MeshStandardMaterial,
  type Scene,
  SphereGeometry,
} from 'three';
import { RoundedBoxGeometry } from 'three/addons/geometries/RoundedBoxGeometry.js';
import { clamp, detail, join, type Part } from '../three/kit3d.ts';
import { topBelow, type World } from './rules.ts';

const [BLUE, YELLOW, DARK, ORANGE, WHITE] = ['#2f7bff', '#ffcb3a', '#1c2440', '#ff7a3d', '#ffffff'];

/**
 * Thin plates need a smaller radius than the default, since a corner cannot be rounder than half
 * the thinnest side: 0.06 deep takes 0.03.
 */
const block = (
  [w, h, d]: readonly [number, number, number],
  colour: string,
  at: readonly [number, number, number],
  round = 0.1,
): Part => ({ shape: new RoundedBoxGeometry(w, h, d, detail(4, 1), round), colour, at });

const bodyShape = () =>
  join([
    block([0.8, 0.74, 0.52], BLUE, [0, 1.08, 0], 0.16),
    block([0.34, 0.5, 0.06], '#6fb0ff', [0, 1.1, 0.25], 0.03),
    block([0.84, 0.12, 0.56], DARK, [0, 0.8, 0], 0.05),
    block([0.16, 0.15, 0.06], YELLOW, [0, 0.8, 0.28], 0.03),
    block([0.56, 0.56, 0.26], ORANGE, [0, 1.14, -0.36], 0.1),
    block([0.4, 0.14, 0.08], '#ffd9a0', [0, 1.24, -0.49], 0.03),
    block([0.5, 0.16, 0.44], ORANGE, [0, 1.46, 0], 0.07),
  ]);

/** Its middle is the neck, so that it can nod. */
const headShape = () => {
  const ear = new CylinderGeometry(0.15, 0.15, 0.1, detail(18, 8)).rotateZ(Math.PI / 2);
  // Only the upper half of a ball. Scaled by 0.86 and set at 0.56 it ends at about 0.92, so the
  // pin from 0.86 to 1.06 sticks out of it.
  const cap = new SphereGeometry(0.42, detail(20), detail(8), 0, 2 * Math.PI, 0, Math.PI / 2);
  const brim = new SphereGeometry(1, detail(16), detail(6));
  return join([
    block([0.92, 0.74, 0.8], YELLOW, [0, 0.37, 0], 0.2),
    block([0.72, 0.44, 0.1], DARK, [0, 0.36, 0.38], 0.05),
    { shape: ear, colour: ORANGE, at: [-0.48, 0.36, 0] },
    { shape: ear, colour: ORANGE, at: [0.48, 0.36, 0] },
    { shape: cap, colour: BLUE, at: [0, 0.56, -0.02], size: [1.22, 0.86, 1.12] },
    { shape: brim, colour: '#6fb0ff', at: [0, 0.6, 0.4], size: [0.34, 0.035, 0.26] },
    { shape: new CylinderGeometry(0.035, 0.05, 0.2, 6), colour: DARK, at: [0, 0.96, 0] },
  ]);
};

/**
 * Apart from the head because it has its own material and blinks. The eyes are centred on height
 * 0, so that flattening the mesh closes them where they are.
 */
const faceShape = () => {
  const eye = new SphereGeometry(1, detail(14), detail(10));
  return join([
    { shape: eye, at: [-0.17, 0, 0], size: [0.085, 0.12, 0.03] },
    { shape: eye, at: [0.17, 0, 0], size: [0.085, 0.12, 0.03] },
  ]);
};

/**
 * Height 0 is the hip, round which the leg swings. The sole ends at −0.75, and the hip is mounted
 * at 0.75, so the feet stand at the model's 0.
 */
const legShape = () =>
  join([
    block([0.3, 0.56, 0.34], DARK, [0, -0.3, 0], 0.09),
    block([0.36, 0.24, 0.5], ORANGE, [0, -0.6, 0.06], 0.09),
    block([0.38, 0.08, 0.52], WHITE, [0, -0.71, 0.06], 0.035),
  ]);

const armShape = () =>
  join([
    block([0.25, 0.56, 0.28], YELLOW, [0, -0.24, 0], 0.1),
    block([0.28, 0.24, 0.3], WHITE, [0, -0.56, 0], 0.11),
  ]);

const propellerShape = () => {
  const blade = new SphereGeometry(1, detail(12), detail(8));
  return join([
    { shape: blade, colour: '#ff4f6b', at: [0.26, 0, 0], turn: [0.35, 0, 0], size: [0.27, 0.025, 0.09] },
    { shape: blade, colour: WHITE, at: [-0.26, 0, 0], turn: [-0.35, 0, 0], size: [0.27, 0.025, 0.09] },
    { shape: blade, colour: ORANGE, size: 0.065 },
  ]);
};

export interface Hero {
  /** Above 0 it is pressed flat for a moment, below it is drawn out. */
  squash(by: number): void;
  place(world: World, dt: number): void;
}

export function makeHero(scene: Scene): Hero {
  const look = new MeshStandardMaterial({ vertexColors: true, roughness: 0.45 });
  // Brighter than white, so that the eyes shine.
  const light = new MeshBasicMaterial({ color: '#7af4ff' });
  light.color.multiplyScalar(1.5);
  const [leg, arm] = [legShape(), armShape()];
  // Meshes whose shadows `place` switches on and off; the face and the round shadow are not among
  // them.
  const parts: Mesh[] = [];
  const part = (shape: typeof leg, x: number, y: number, z = 0) => {
    const mesh = new Mesh(shape, look);
    mesh.position.set(x, y, z);
    mesh.receiveShadow = true;
    parts.push(mesh);
    return mesh;
  };
  const legs = [part(leg, -0.2, 0.75), part(leg, 0.2, 0.75)] as const;
  const arms = [part(arm, -0.54, 1.36), part(arm, 0.54, 1.36)] as const;
  const head = part(headShape(), 0, 1.46);
  const propeller = part(propellerShape(), 0, 1.08);
  const face = new Mesh(faceShape(), light);
  face.position.set(0, 0.38, 0.43);
  // As children of the head, both follow its nod.
  head.add(propeller, face);
  const model = new Group();
  model.add(part(bodyShape(), 0, 0), head, ...legs, ...arms);

  const dark = { color: '#0a1a3a', transparent: true, opacity: 0.35, depthWrite: false };
  const shadow = new Mesh(new CircleGeometry(0.5, 24).rotateX(-Math.PI / 2), new MeshBasicMaterial(dark));
  scene.add(model, shadow);

  let phase = 0;
  let pressed = 0;
  // Goes a share of the remaining way, about 37% at 60 frames a second. The cap at 1 keeps a long
  // frame from overshooting.
  const swing = (limb: Mesh, to: number, dt: number) => {
    limb.rotation.x += (to - limb.rotation.x) * Math.min(1, 22 * dt);
  };

  function moveLimbs({ state, clock, support, vx, vz }: World, dt: number): void {
    const inAir = state === 'play' && !support;
    const walks = state === 'play' && !inAir && Math.hypot(vx, vz) > 0.5;
    // Advances only while walking; one full stride takes about half a second.
    if (walks) phase += 12 * dt;
    const step = walks ? 0.7 * Math.sin(phase) : 0;
    const cheers = state === 'over';
    const waves = state === 'title' && clock % 5 < 2.2;
    // Legs swing against each other, and each arm against the leg on its side. An arm at −2.6
    // points up and a little forward.
    swing(legs[0], inAir ? 0.6 : step, dt);
    swing(legs[1], inAir ? -0.6 : -step, dt);
    swing(arms[0], inAir || cheers ? -2.6 : -step, dt);
    swing(arms[1], inAir || cheers || waves ? -2.6 : step, dt);
    arms[1].rotation.z = waves ? 0.35 + 0.35 * Math.sin(11 * clock) : 0.06;
    arms[0].rotation.z = -0.06;
    head.rotation.x = 0.03 * Math.sin(2 * clock) + (inAir ? -0.12 : 0);
    propeller.rotation.y += (inAir ? 34 : 2.5) * dt;
    face.scale.y = clock % 3.4 < 0.12 ? 0.12 : 1;
  }

  function placeShadow(world: World): void {
    // With nothing below there is no place to draw the shadow, so it is hidden.
    const top = topBelow(world);
    shadow.visible = top !== undefined;
    if (top === undefined) return;
    shadow.position.set(world.x, top + 0.03, world.z);
    // Shrinks with height: 0.6 of its size at 5 above the ground, and no less than 0.4 from 7.5
    // on.
    shadow.scale.setScalar(Math.max(0.4, 1 - 0.08 * (world.y - top)));
  }

  return {
    squash(by) {
      // Replaces what was left of the last squash instead of adding to it.
      pressed = by;
    },
    place(world, dt) {
      const { state, clock, x, y, z, vy, support, facing } = world;
      const hop = state === 'over' ? 0.5 * Math.abs(Math.sin(5 * clock)) : 0;
      model.position.set(x, y + hop, z);
      // The short way round; at the end it cheers to the viewer.
      const left = (state === 'over' ? 0 : facing) - model.rotation.y;
      // Sine and cosine bring the difference into −π to π: from −3 to 3 it turns by about −0.28,
      // not by 6.
      model.rotation.y += Math.atan2(Math.sin(left), Math.cos(left)) * Math.min(1, 18 * dt);
      // Fades by time, not by frames: about half is left after 0.1 seconds, whatever the frame
      // rate.
      pressed *= 0.001 ** dt;
      // Speed stretches the figure only in the air, by 0.14 at most, reached at a speed of 14.
      const drawn = support ? 0 : clamp(0.01 * Math.abs(vy), 0, 0.14);
      // Width goes against height, as if the volume stayed: pressed by 0.2 on the ground, it is
      // 1.12 wide and 0.8 high. The model's origin is at the feet, so they stay on the ground.
      const wide = 1 + 0.6 * pressed - 0.5 * drawn;
      model.scale.set(wide, 1 - pressed + drawn, wide);
      // In a jump only the shadow right below may tell where it ends.
      for (const mesh of parts) mesh.castShadow = state !== 'play';
      moveLimbs(world, dt);
      // Reads the world's height, without the hop, so the shadow keeps its size while the figure
      // cheers.
      placeShadow(world);
    },
  };
}
