// The player's figure: a small knight with a cape, and the rings round it.
import {
  type BufferGeometry,
  CapsuleGeometry,
  ConeGeometry,
  CylinderGeometry,
  DoubleSide,
  Group,
  Mesh,
  MeshBasicMaterial,
  MeshStandardMaterial,
  RingGeometry,
  type Scene,
  SphereGeometry,
  TorusGeometry,
} from 'three';
import { detail, join, type Part } from '../three/kit3d.ts';
import type { Arena } from './arena.ts';
import { castBlot } from './blot.ts';
import { pullRadius } from './rules.ts';
import type { Wading } from './wading.ts';

const [STEEL, GOLD, BLUE] = ['#c0c8d8', '#ffd447', '#2b6cff'];
/**
 * A unit ball, shared by face, shoulders, eyes and shoes, which differ in size and colour alone.
 */
const ball = new SphereGeometry(1, detail(18, 7), detail(14, 5));

const disc = (r: number, tall: number) => new CylinderGeometry(r, r, tall, detail(20, 8));

const head = (): Part[] => {
  const dome = new SphereGeometry(0.43, detail(20, 8), detail(12, 4), 0, 2 * Math.PI, 0, 0.5 * Math.PI);
  const rim = new TorusGeometry(0.42, 0.05, 4, detail(24, 8));
  const plume = new CapsuleGeometry(0.09, 0.5, 2, 6);
  return [
    { shape: ball, colour: '#ffd2a8', at: [0, 1.85, 0], size: 0.38 },
    { shape: dome, colour: STEEL, at: [0, 1.93, -0.03] },
    { shape: rim, colour: GOLD, at: [0, 1.95, -0.03], turn: [Math.PI / 2, 0, 0] },
    { shape: plume, colour: '#ff3b3b', at: [0, 2.4, -0.16], turn: [-1, 0, 0] },
  ];
};

/** A shield on one arm, a sword in the other. */
const arms = (): Part[] => {
  // Tips the discs from lying flat to facing forwards and a little outwards. The blue disc is
  // smaller and reaches further forward than the gold one, which therefore shows as its rim.
  const facing = [Math.PI / 2, 0, -0.4] as const;
  const blade = new ConeGeometry(0.08, 1.05, 4);
  const guard = new CylinderGeometry(0.05, 0.05, 0.34, 5);
  return [
    { shape: disc(0.34, 0.08), colour: GOLD, at: [0.72, 0.95, 0.3], turn: facing },
    { shape: disc(0.25, 0.1), colour: BLUE, at: [0.73, 0.95, 0.32], turn: facing },
    { shape: blade, colour: '#eef6ff', at: [-0.66, 1.05, 0.78], turn: [1.2, 0, 0] },
    { shape: guard, colour: GOLD, at: [-0.66, 0.87, 0.3], turn: [0, 0, Math.PI / 2] },
  ];
};

/**
 * Shoulder, arm and eye of one side. The sign mirrors both the place along x and the roll of the
 * arm, so -1 and 1 give a matching pair.
 */
const side = (way: number): Part[] => {
  const arm = new CapsuleGeometry(0.12, 0.36, 2, detail(10, 5));
  return [
    { shape: ball, colour: STEEL, at: [0.5 * way, 1.28, 0], size: [0.24, 0.2, 0.26] },
    { shape: arm, colour: '#2557cc', at: [0.58 * way, 0.98, 0.1], turn: [-0.5, 0, 0.16 * way] },
    { shape: ball, colour: '#1b1230', at: [0.13 * way, 1.87, 0.35], size: [0.055, 0.08, 0.04] },
  ];
};

/** It looks along z. */
function knightShape(): BufferGeometry {
  // Whatever does not move by itself is joined into one shape with its colours in the vertices, so
  // a single mesh and material draw it. Boots and cape swing and stay apart.
  const body = new CapsuleGeometry(0.43, 0.5, detail(8, 2), detail(20, 8));
  return join([
    { shape: body, colour: BLUE, at: [0, 0.98, 0] },
    { shape: disc(0.47, 0.12), colour: '#7a4a22', at: [0, 0.86, 0] },
    ...head(),
    ...arms(),
    ...side(-1),
    ...side(1),
  ]);
}

function bootShape(): BufferGeometry {
  // The parts hang below the origin, which acts as the hip when a boot is turned. Mounted at 0.55,
  // the sole ends at 0.55 - 0.42 - 0.12 = 0.01, just above the ground.
  const leg = new CapsuleGeometry(0.14, 0.3, 2, detail(10, 5));
  return join([
    { shape: leg, colour: '#1c3f94', at: [0, -0.2, 0] },
    { shape: ball, colour: '#5a3418', at: [0, -0.42, 0.07], size: [0.17, 0.12, 0.24] },
  ]);
}

function makeRing(inner: number, outer: number, color: string, opacity: number) {
  const flat = new RingGeometry(inner, outer, detail(64, 28)).rotateX(-Math.PI / 2);
  return new Mesh(flat, new MeshBasicMaterial({ color, opacity, transparent: true }));
}

export function makeHero(scene: Scene, wading: Wading): (arena: Arena, dt: number) => void {
  const look = new MeshStandardMaterial({ vertexColors: true, roughness: 0.45, metalness: 0.1 });
  const figure = new Group();
  const knight = new Mesh(knightShape(), look);
  // Half of an open cone, the half behind the knight. Its inside can be seen too, hence the
  // double-sided material.
  const cape = new Mesh(
    new ConeGeometry(0.66, 1.35, detail(14, 7), 3, true, Math.PI / 2, Math.PI),
    new MeshStandardMaterial({ color: '#ff3b3b', roughness: 0.8, side: DoubleSide }),
  );
  cape.position.set(0, 0.95, -0.12);
  const step = bootShape();
  const boots = [-1, 1].map((way) => {
    const boot = new Mesh(step, look);
    boot.position.set(0.2 * way, 0.55, 0);
    return boot;
  });
  for (const part of [knight, cape, ...boots]) part.castShadow = true;
  figure.add(knight, cape, ...boots);
  castBlot(figure, 0.66);
  const foot = makeRing(0.9, 1.05, '#66e0ff', 0.8);
  // The outer radius is 1, so the scale set in each frame is the radius itself: with a pull of 4
  // the ring runs from 3.88 to 4.
  const pull = makeRing(0.97, 1, '#2bff7a', 0.25);
  // The rings join the scene and not the figure, otherwise they would hop, turn and sink with it.
  scene.add(figure, foot, pull);

  return (arena, dt) => {
    const { x, z, age, state, moving, facing, health } = arena;
    const isWalking = state === 'play' && moving;
    figure.visible = foot.visible = pull.visible = health > 0;
    // The short way round.
    const turn = Math.atan2(Math.sin(facing - figure.rotation.y), Math.cos(facing - figure.rotation.y));
    // Closes a share of the remaining angle, 0.3 of it at 60 frames a second. The cap of 1 keeps a
    // long frame from turning past the goal. From -3 to 3 the way is -0.28, not 6.
    figure.rotation.y += turn * Math.min(1, 18 * dt);
    // In play he bobs even when standing; boots and cape tell whether he walks.
    const hop = state === 'play' ? 0.08 * Math.abs(Math.sin(10 * age)) : 0;
    figure.position.set(x, hop - (figure.visible ? wading.sink(x, z, 1) : 0), z);
    const swing = isWalking ? 0.75 * Math.sin(10 * age) : 0;
    // The first boot gets the opposite angle of the second, so one goes forward as the other goes
    // back.
    for (const [index, boot] of boots.entries()) boot.rotation.x = index ? swing : -swing;
    cape.rotation.x = (isWalking ? 0.42 : 0.12) + 0.07 * Math.sin(7 * age);
    foot.position.set(x, 0.04, z);
    foot.scale.setScalar(1 + 0.05 * Math.sin(4 * age));
    // A hair above the other ring and the paving, so that surfaces at the same height do not
    // flicker through one another.
    pull.position.set(x, 0.05, z);
    pull.scale.setScalar(pullRadius(arena));
  };
}
