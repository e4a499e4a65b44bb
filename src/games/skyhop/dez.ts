// Dez: a glossy ball with a face, a scarf, and what it wears.
import {
  CapsuleGeometry,
  ConeGeometry,
  CylinderGeometry,
  Group,
  Mesh,
  MeshBasicMaterial,
  MeshStandardMaterial,
  SphereGeometry,
  TorusGeometry,
} from 'three';
import { between, clamp, detail, join, type Part } from '../three/kit3d.ts';
import type { Climb } from './rules.ts';
import type { Hat, Skin } from './saved.ts';

const SIZE = 1.15;
/**
 * In radians: how far the ball turns to either side, so that the face looks towards where it is
 * heading but still shows.
 */
const FACE_TURN = 0.45;

/**
 * The model is built once; after that only its materials, scales, turns and visibility change.
 * `wear` has to run before the first picture, since both hats are visible and the ball has no
 * colour of its own until then.
 */
export interface Dez {
  readonly model: Group;
  wear(skin: Skin, hat: Hat): void;
  /** Above 0 it is pressed flat for a moment, below it is drawn out. */
  squash(by: number): void;
  /**
   * Meant for once a frame: besides setting the pose it lets the press from `squash` fade by `dt`.
   */
  place(climb: Climb, clock: number, dt: number, playing: boolean): void;
}

/**
 * Joins the whole face into one shape, so it is a single mesh. Each eye is mirrored by the sign of
 * `side`, and its layers step forward, white at 0.44, pupil at 0.515 and glint at 0.552, so that
 * none hides the next.
 */
const face = () => {
  const ball = new SphereGeometry(1, detail(16), detail(12));
  const eye = (side: number) =>
    [
      { shape: ball, colour: '#ffffff', at: [0.19 * side, 0.1, 0.44], size: [0.145, 0.185, 0.09] },
      { shape: ball, colour: '#1b1230', at: [0.18 * side, 0.09, 0.515], size: [0.075, 0.11, 0.04] },
      { shape: ball, colour: '#ffffff', at: [0.2 * side, 0.135, 0.552], size: 0.03 },
      { shape: ball, colour: '#ff8fa8', at: [0.33 * side, -0.08, 0.405], size: [0.075, 0.045, 0.03] },
    ] as const;
  // Half a ring arches upwards; the half turn about z below makes a smile of it.
  const smile = new TorusGeometry(0.11, 0.022, detail(6), detail(14), Math.PI);
  return join([
    ...eye(-1),
    ...eye(1),
    { shape: smile, colour: '#1b1230', at: [0, -0.08, 0.525], turn: [0.12, 0, Math.PI] },
  ]);
};

const crownShape = () => {
  const point = new ConeGeometry(0.07, 0.2, 5);
  const ball = new SphereGeometry(0.035, detail(8), detail(6));
  const points = Array.from({ length: 5 }, (_, index) => {
    const way = (2 * Math.PI * index) / 5;
    const [x, z] = [0.22 * Math.sin(way), 0.22 * Math.cos(way)];
    return [
      { shape: point, colour: '#ffd447', at: [x, 0.19, z] as const },
      { shape: ball, colour: '#ff4f7a', at: [x, 0.3, z] as const },
    ];
  });
  const band = new CylinderGeometry(0.26, 0.24, 0.14, 20);
  return join([{ shape: band, colour: '#ffc42e', at: [0, 0.05, 0] }, ...points.flat()]);
};

const partyShape = () => {
  const parts: Part[] = [
    { shape: new ConeGeometry(0.24, 0.5, 18), colour: '#3f7bff', at: [0, 0.22, 0] },
    { shape: new SphereGeometry(0.08, detail(10), detail(8)), colour: '#ffd447', at: [0, 0.49, 0] },
  ];
  const ring = new TorusGeometry(1, 0.16, detail(6), detail(18));
  for (const [y, r] of [
    [0.05, 0.2],
    [0.2, 0.13],
  ] as const) {
    // Scaling and turning change a geometry in place, hence a clone for each ring. The tube
    // shrinks along with the ring: r = 0.2 makes it 0.032 thick.
    parts.push({
      shape: ring
        .clone()
        .scale(r, r, r)
        .rotateX(Math.PI / 2),
      colour: '#ffffff',
      at: [0, y, 0],
    });
  }
  return join(parts);
};

export function makeDez(): Dez {
  const model = new Group();
  const coloured = new MeshStandardMaterial({ vertexColors: true, roughness: 0.3 });
  const skinLook = new MeshStandardMaterial({ roughness: 0.18 });
  const body = new Mesh(new SphereGeometry(0.55, detail(32), detail(24)), skinLook);
  body.scale.set(1, 0.92, 0.95);
  const red = new MeshStandardMaterial({ color: '#f0304a', roughness: 0.7 });
  const scarf = new Mesh(new TorusGeometry(0.42, 0.06, detail(10), detail(28)), red);
  scarf.position.y = -0.28;
  scarf.rotation.x = Math.PI / 2;
  // The cloth hangs 0.3 below this group's origin, so turning the group swings it from the knot
  // rather than about its own middle.
  const tail = new Group();
  tail.position.set(-0.2, -0.24, -0.42);
  const cloth = new Mesh(new CapsuleGeometry(0.09, 0.5, 4, 8), red);
  cloth.scale.z = 0.45;
  cloth.position.set(0, -0.3, -0.04);
  tail.add(cloth);

  const party = new Mesh(partyShape(), coloured);
  const gold = new MeshStandardMaterial({ vertexColors: true, metalness: 0.1, roughness: 0.25 });
  const crown = new Mesh(crownShape(), gold);
  party.position.set(0.06, 0.46, 0);
  party.rotation.z = -0.14;
  crown.position.y = 0.46;
  const glass = {
    color: '#6fd8ff',
    emissive: '#2a9fe0',
    transparent: true,
    opacity: 0.34,
    depthWrite: false,
  };
  const bubble = new Mesh(
    new SphereGeometry(0.9, detail(24), detail(16)),
    new MeshStandardMaterial({ ...glass, roughness: 0.05 }),
  );
  const fire = join([
    { shape: new ConeGeometry(0.34, 1.3, 14), colour: '#ff7a1a' },
    { shape: new ConeGeometry(0.2, 0.9, 12), colour: '#fff2b0', at: [0, 0.16, 0.2] },
  ]);
  const flame = new Mesh(fire, new MeshBasicMaterial({ vertexColors: true }));
  // A cone points up, so it is turned over. At a height of 1.3 around −1.05 it reaches from −0.4
  // down to −1.7.
  flame.rotation.x = Math.PI;
  flame.position.y = -1.05;
  const figure = new Group();
  figure.add(
    body,
    new Mesh(face(), new MeshBasicMaterial({ color: '#f0f0f0', vertexColors: true })),
    scarf,
    tail,
    party,
    crown,
  );
  // Bubble and flame hang on the model too, so they are pressed, tilted and hidden together with
  // the figure.
  model.add(figure, bubble, flame);
  for (const part of [body, scarf, cloth, party, crown]) part.castShadow = true;

  // Set by `squash`, used and faded by `place`. A new press replaces the old one instead of adding
  // to it.
  let pressed = 0;
  return {
    model,
    wear(skin, hat) {
      skinLook.color.set(skin.color);
      // A little of its own colour glows from within, which keeps the shaded side from going dull.
      skinLook.emissive.set(skin.color).multiplyScalar(0.14);
      // Both branches set both values because the material is shared by all skins; otherwise a
      // metal look would stay on after a change.
      Object.assign(
        skinLook,
        skin.metal ? { metalness: 0.6, roughness: 0.25 } : { metalness: 0, roughness: 0.18 },
      );
      party.visible = hat.id === 'party';
      crown.visible = hat.id === 'crown';
    },
    squash(by) {
      pressed = by;
    },
    place(climb, clock, dt, playing) {
      const inAir = climb.mode === 'air';
      // Fades by time, not by frames: after 0.1 s about 54% is left, so 0.35 becomes 0.19, and
      // after a second 0.2%.
      pressed *= 0.002 ** dt;
      // The faster it rises or falls, the longer it gets, up to 0.18 from a speed of 12 on.
      const drawn = inAir ? clamp(0.015 * Math.abs(climb.vy), 0, 0.18) : 0;
      const wide = SIZE * (1 + pressed - drawn / 2);
      // Height is the inverse of width, so the ball seems to keep its bulk: pressed by 0.35 it is
      // 1.55 wide and 0.85 high. The press must stay above −1, or this divides by zero or turns
      // the ball inside out.
      model.scale.set(wide, SIZE * (1 / (1 + pressed) + drawn), wide);
      model.position.set(climb.x, climb.y + (playing ? 0 : 0.04 * Math.sin(3 * clock)), 0);
      // The cap at 1 stops a long frame from overshooting: pace 8 with dt 0.2 would otherwise go
      // 1.6 times the way.
      const near = (value: number, to: number, pace: number) => value + (to - value) * Math.min(1, pace * dt);
      model.rotation.y = near(model.rotation.y, FACE_TURN * climb.facing, 8);
      model.rotation.z = near(model.rotation.z, inAir ? -0.03 * climb.vx : 0, inAir ? 6 : 8);
      // In the air the scarf flutters fast and streams against the flight; otherwise it sways
      // slowly to one side.
      tail.rotation.z = inAir
        ? 0.3 * Math.sin(20 * clock) + 0.9 * -Math.sign(climb.vx)
        : 0.3 * Math.sin(4 * clock) + 0.6;
      // While it can't be hurt it is hidden in every second twelfth of a second, six blinks a
      // second. Not on the rocket, and once the climb is over it stays hidden.
      const blinks = playing && climb.invulnerable > 0 && climb.mode !== 'rocket';
      model.visible = !climb.over && !(blinks && Math.floor(12 * clock) % 2);
      bubble.visible = climb.shield;
      flame.visible = climb.mode === 'rocket';
      flame.scale.y = between(0.8, 1.2);
    },
  };
}
