// The karts with their drivers: all alike but for the colour.
import {
  AdditiveBlending,
  BoxGeometry,
  CapsuleGeometry,
  ConeGeometry,
  CylinderGeometry,
  Group,
  type Material,
  Mesh,
  MeshBasicMaterial,
  MeshStandardMaterial,
  type Object3D,
  PlaneGeometry,
  Scene,
  SphereGeometry,
  Sprite,
  SpriteMaterial,
  TorusGeometry,
  type WebGLRenderer,
} from 'three';
import { RoundedBoxGeometry } from 'three/addons/geometries/RoundedBoxGeometry.js';
import {
  type Crowd,
  detail,
  FRUGAL,
  join,
  lightMetal,
  makeCrowd,
  type Part,
  softDot,
} from '../three/kit3d.ts';
import type { Kart } from './driving.ts';
import { KART_COLORS, type Race } from './race.ts';

type Three = readonly [x: number, y: number, z: number];

const [DARK, GREY, WHITE] = ['#20222e', '#8d93a6', '#ffffff'];
/** Where the wheels stand, and how large they are. */
const [WHEEL_OFF, WHEEL_SIZE] = [1.05, 0.42];
/** Seconds of the race in which the player's kart is marked. */
const MARKED_S = 7;

/**
 * `at` is the middle of the block and `turn` is in radians. Each block is built at its full size
 * instead of being stretched from a common one, which would distort its rounded edges.
 */
const block = ([w, h, d]: Three, at: Three, round = 0.1, colour = WHITE, turn: Three = [0, 0, 0]): Part => ({
  // Small edges are round only where that costs nothing.
  shape:
    FRUGAL && round < 0.1 ? new BoxGeometry(w, h, d) : new RoundedBoxGeometry(w, h, d, detail(4, 1), round),
  colour,
  at,
  turn,
});

/** All that shines in the kart's colour. Its front is towards −z. */
const paintShape = () =>
  join([
    block([0.98, 0.42, 2.5], [0, 0.5, -0.05], 0.16),
    block([0.46, 0.4, 1.25], [-0.7, 0.5, 0.1], 0.16),
    block([0.46, 0.4, 1.25], [0.7, 0.5, 0.1], 0.16),
    block([0.72, 0.3, 0.9], [0, 0.52, -1.4], 0.13, WHITE, [0.12, 0, 0]),
    block([1.9, 0.09, 0.42], [0, 0.28, -1.78], 0.04),
    block([0.78, 0.5, 0.6], [0, 0.86, 1], 0.18, WHITE, [0.2, 0, 0]),
    block([0.09, 0.42, 0.56], [-0.94, 1.24, 1.42], 0.04),
    block([0.09, 0.42, 0.56], [0.94, 1.24, 1.42], 0.04),
  ]);

/**
 * What looks the same on every kart. The colours are part of the shape, so one shape serves all
 * karts and needs no material for each colour.
 */
const partsShape = () => {
  const pipe = new CylinderGeometry(0.11, 0.13, 0.5, detail(14, 7)).rotateX(Math.PI / 2);
  // Narrower than the pipe but 0.02 longer, and set 0.01 further back: its end stands 0.02 behind
  // the pipe's and shows as a dark opening.
  const hole = new CylinderGeometry(0.08, 0.08, 0.52, detail(12, 6)).rotateX(Math.PI / 2);
  const plate = new CylinderGeometry(0.24, 0.24, 0.03, detail(20, 10));
  // Its length is twice WHEEL_OFF, so that it reaches from the middle of one wheel to the middle
  // of the other.
  const axle = new CylinderGeometry(0.06, 0.06, 2.1, 6).rotateZ(Math.PI / 2);
  return join([
    block([1.5, 0.12, 2.7], [0, 0.27, 0], 0.05, DARK),
    block([0.62, 0.7, 0.18], [0, 0.98, 0.72], 0.08, DARK, [0.16, 0, 0]),
    block([1.9, 0.07, 0.46], [0, 1.25, 1.44], 0.03, DARK, [-0.14, 0, 0]),
    block([0.08, 0.5, 0.1], [-0.4, 1, 1.4], 0.03, GREY),
    block([0.08, 0.5, 0.1], [0.4, 1, 1.4], 0.03, GREY),
    block([0.34, 0.13, 0.06], [-0.5, 0.62, 1.22], 0.025, '#ff3048'),
    block([0.34, 0.13, 0.06], [0.5, 0.62, 1.22], 0.025, '#ff3048'),
    { shape: plate, colour: WHITE, at: [0, 0.72, -1.32], turn: [0.12, 0, 0] },
    ...[-0.24, 0.24].flatMap((x): Part[] => [
      { shape: pipe, colour: GREY, at: [x, 0.5, 1.42] },
      { shape: hole, colour: '#0c0c12', at: [x, 0.5, 1.43] },
    ]),
    { shape: axle, colour: GREY, at: [0, WHEEL_SIZE, -WHEEL_OFF] },
    { shape: axle, colour: GREY, at: [0, WHEEL_SIZE, WHEEL_OFF] },
  ]);
};

/** From the seat up. The stripe and the visor take the kart's colour. */
const driverShape = (colour: string) => {
  const arm = new CapsuleGeometry(0.1, 0.42, detail(3, 1), detail(8, 5));
  const ring = new TorusGeometry(0.2, 0.035, detail(6, 4), detail(18, 9));
  // One ball of radius 1 is stretched into helmet, stripe and visor. The stripe is slightly higher
  // and deeper than the helmet but only a third as wide, so just a narrow band of it comes
  // through.
  const ball = new SphereGeometry(1, detail(22, 9), detail(16, 6));
  const hand = { shape: new SphereGeometry(1, detail(10, 4), detail(8, 3)), colour: DARK, size: 0.11 };
  return join([
    block([0.64, 0.62, 0.4], [0, 0.28, 0], 0.16, '#e8eaf2'),
    block([0.66, 0.14, 0.42], [0, 0.38, 0], 0.06, colour),
    { shape: arm, colour: '#e8eaf2', at: [-0.34, 0.34, -0.28], turn: [1.15, 0, 0.25] },
    { shape: arm, colour: '#e8eaf2', at: [0.34, 0.34, -0.28], turn: [1.15, 0, -0.25] },
    { ...hand, at: [-0.2, 0.26, -0.54] },
    { ...hand, at: [0.2, 0.26, -0.54] },
    { shape: ring, colour: DARK, at: [0, 0.26, -0.56], turn: [-0.5, 0, 0] },
    { shape: ball, colour: WHITE, at: [0, 0.86, 0], size: [0.37, 0.37, 0.4] },
    { shape: ball, colour, at: [0, 0.88, 0.01], size: [0.12, 0.375, 0.415] },
    { shape: ball, colour: '#161a2c', at: [0, 0.84, -0.14], size: [0.31, 0.16, 0.29] },
    { shape: ball, colour, at: [0, 0.99, -0.13], size: [0.32, 0.06, 0.3] },
  ]);
};

/**
 * Built around the x axis, about which it rolls. From tyre to hub each cylinder is thinner but
 * wider across than the one before, so each shows on both sides of the wheel.
 */
const wheelShape = () => {
  // A spoke spans the whole rim, so it counts twice: three of them, 60 degrees apart, look like
  // six, and the two of the frugal wheel like four.
  const spoke = new BoxGeometry(0.05, 0.5, 0.08);
  const tyre = new CylinderGeometry(WHEEL_SIZE, WHEEL_SIZE, 0.3, detail(24, 10)).rotateZ(Math.PI / 2);
  const edge = new CylinderGeometry(0.37, 0.37, 0.4, detail(24, 10)).rotateZ(Math.PI / 2);
  const rim = new CylinderGeometry(0.25, 0.25, 0.42, detail(18, 8)).rotateZ(Math.PI / 2);
  const hub = new CylinderGeometry(0.08, 0.08, 0.5, 8).rotateZ(Math.PI / 2);
  return join([
    { shape: tyre, colour: '#1b1b22' },
    { shape: edge, colour: '#2a2a34' },
    { shape: rim, colour: '#4a4e5e' },
    { shape: hub, colour: '#ffd447' },
    ...[-0.2, 0.2].flatMap((x) =>
      (FRUGAL ? [0, 1.57] : [0, 1.05, 2.1]).map((turn) => ({
        shape: spoke,
        colour: '#d8dce8',
        at: [x, 0, 0] as const,
        turn: [turn, 0, 0] as const,
      })),
    ),
  ]);
};

/** Out of both pipes, a little upwards. */
const flameShape = () => {
  const [outer, inner] = [
    new ConeGeometry(0.2, 1.3, detail(14, 8)),
    new ConeGeometry(0.12, 0.9, detail(12, 7)),
  ];
  // A cone points up; 1.05 radians tip it about 60 degrees towards the back. The places are chosen
  // so that the wide ends lie near the origin, and scaling the flame therefore lengthens it from
  // the pipes outwards.
  return join(
    [-0.24, 0.24].flatMap((x): Part[] => [
      { shape: outer, colour: '#ff7a1a', at: [x, 0.3, 0.55], turn: [1.05, 0, 0] },
      { shape: inner, colour: '#fff2b0', at: [x, 0.26, 0.42], turn: [1.05, 0, 0] },
    ]),
  );
};

/**
 * Lays a flat picture on the ground, turned like the kart's body with its drift. `add` is called
 * apart from its crowd and takes whatever `place` holds at that moment, so it comes last.
 */
function lieUnder({ place, add }: Crowd, { x, z, h, drifting }: Kart): void {
  place.position.set(x, 0.07, z);
  place.rotation.y = h - drifting;
  add();
}

/**
 * What is kept of a kart's looks from one frame to the next. The wheels are missing because they
 * are placed anew in a crowd each frame.
 */
interface Model {
  g: Group;
  body: Group;
  driver: Mesh;
  flame: Mesh;
  /** How far the wheels have turned. */
  rolled: number;
  /** All that it is made of but the wheels, to fade it. */
  looks: readonly Material[];
  /** 1 when it is seen as it is. */
  seen: number;
}

/** How much is still seen of a kart that stands between the viewer and the player's. */
const FADED = 0.2;

/** Whether that kart hides the other one from the viewer: the nearer it stands, the narrower is what it hides. */
function hides({ x, z }: Kart, player: Kart, { position: eye }: Object3D): boolean {
  const [wayX, wayZ] = [player.x - eye.x, player.z - eye.z];
  const far = Math.hypot(wayX, wayZ);
  // The share of the way from the eye to the player, seen from above: 0 at the eye, 1 at the
  // player.
  const along = ((x - eye.x) * wayX + (z - eye.z) * wayZ) / far ** 2;
  // Metres to the side of that line, from the cross product of the two ways.
  const aside = Math.abs((x - eye.x) * wayZ - (z - eye.z) * wayX) / far;
  // Halfway along, a kart hides the player if it is less than 1.95 metres aside. Beyond 0.92 it is
  // nearly level with the player and hides nothing. With the eye exactly above the player the
  // shares are not numbers, and the answer is false.
  return along > -0.2 && along < 0.92 && aside < 1.3 + 1.3 * Math.max(0, along);
}

export interface Karts {
  /** Lamps burn in the dark. */
  light(night: boolean): void;
  /** Told from where they are seen. */
  place(race: Race, dt: number, camera: Object3D): void;
}

export function makeKarts(scene: Scene, renderer: WebGLRenderer): Karts {
  const [paint, parts, flame] = [paintShape(), partsShape(), flameShape()];
  const plain = new MeshStandardMaterial({ vertexColors: true, roughness: 0.5 });
  const cloth = new MeshStandardMaterial({ vertexColors: true, roughness: 0.3 });
  // The player's own kart never fades.
  const fadable = { transparent: true };
  // Opacity belongs to a material, so each rival needs its own copies, or all would fade together.
  // The player, at index 0, keeps the originals, and `plain` also serves the solid wheels.
  const rivals = KART_COLORS.map((_, kart) => {
    const own = (look: MeshStandardMaterial) => (kart ? Object.assign(look.clone(), fadable) : look);
    return [own(plain), own(cloth)] as const;
  });
  const fire = new MeshBasicMaterial({ vertexColors: true });
  fire.color.setScalar(1.4);
  // Lamps mirror in the paint alone, not in road and land.
  const studio = new Scene();
  // Has to run before the next line, which reads the environment from this scene.
  lightMetal(studio, renderer);
  const paintLook = { vertexColors: true, roughness: 0.2, metalness: 0.25, envMap: studio.environment };
  const glosses = KART_COLORS.map(
    (color, kart) => new MeshStandardMaterial({ color, ...paintLook, transparent: kart > 0 }),
  );
  let isNight = false;
  const wheels = makeCrowd(scene, wheelShape(), plain, 4 * KART_COLORS.length);
  // A crowd has a single material and so a single opacity. Wheels therefore cannot fade by
  // degrees: they change over from the solid crowd to this one.
  const faint = Object.assign(plain.clone(), fadable, { opacity: FADED });
  const faintWheels = makeCrowd(scene, wheelShape(), faint, 4 * KART_COLORS.length);
  // In this order a wheel first rolls about its own axle and is then turned to its heading. With
  // the default order the axle would tilt as soon as the kart left the z axis.
  for (const { place } of [wheels, faintWheels]) place.rotation.order = 'YXZ';
  const dark = { map: softDot(), color: '#0a0618', transparent: true, opacity: 0.75, depthWrite: false };
  const ground = new PlaneGeometry(3.6, 5).rotateX(-Math.PI / 2);
  const shades = makeCrowd(scene, ground, new MeshBasicMaterial(dark), KART_COLORS.length);
  const lamp = { map: softDot(), color: '#dfe4ff', transparent: true, opacity: 0.22, depthWrite: false };
  // Reaches from 1 to 14 metres before the kart. Because the shift is in the shape, turning the
  // place swings the beam around the kart.
  const beam = new PlaneGeometry(5, 13).rotateX(-Math.PI / 2).translate(0, 0, -7.5);
  const look = new MeshBasicMaterial({ ...lamp, blending: AdditiveBlending });
  const beams = makeCrowd(scene, beam, look, KART_COLORS.length);

  const models = glosses.map((gloss, index): Model => {
    // The outer group has the place and the heading, the inner one drift, lean and shaking, so
    // that these do not disturb the way the kart moves.
    const [g, body] = [new Group(), new Group()];
    const [metal, dress] = rivals[index] as (typeof rivals)[number];
    // Unlike the other shapes it is built for each kart, since the kart's colour is part of it.
    const driver = new Mesh(driverShape(KART_COLORS[index] as string), dress);
    driver.position.set(0, 0.62, 0.36);
    const tail = new Mesh(flame, fire);
    tail.position.set(0, 0.5, 1.6);
    const glow = new Sprite(
      new SpriteMaterial({ map: softDot(), color: '#ff8a2a', blending: AdditiveBlending }),
    );
    // A sprite is a square; its clear corners would otherwise hide what is drawn later behind
    // them.
    glow.material.depthWrite = false;
    glow.scale.setScalar(1.7);
    glow.position.set(0, 0.35, 0.3);
    // As a child of the flame the glow appears, vanishes and flickers with it.
    tail.add(glow);
    body.add(new Mesh(paint, gloss), new Mesh(parts, metal), driver, tail);
    g.add(body);
    scene.add(g);
    // The flame's material is shared by all karts, so it stays out of the looks that fade.
    return { g, body, driver, flame: tail, rolled: 0, looks: [gloss, metal, dress], seen: 1 };
  });

  // Six karts stand close together: it says which is the player's, until they have come apart.
  const mark = new Mesh(
    new ConeGeometry(0.42, 0.75, 4).rotateX(Math.PI),
    new MeshBasicMaterial({ color: '#ffd447' }),
  );
  // It hangs on the outer group and so neither leans nor drifts with the body.
  models[0]?.g.add(mark);

  // Turns each wheel's offset by the kart's heading and drift into a place in the world. Wheels 0
  // and 1 are the front pair, even ones stand on the left.
  function placeWheels({ x, z, h, drifting, steer }: Kart, { rolled, seen }: Model): void {
    const way = h - drifting;
    const sine = Math.sin(way);
    const cosine = Math.cos(way);
    for (let wheel = 0; wheel < 4; wheel += 1) {
      const across = wheel % 2 ? WHEEL_OFF : -WHEEL_OFF;
      const along = wheel < 2 ? -WHEEL_OFF : WHEEL_OFF;
      // The other crowd takes over below 0.9, early in the fading.
      const { place, add } = seen < 0.9 ? faintWheels : wheels;
      place.position.set(x + across * cosine + along * sine, WHEEL_SIZE, z - across * sine + along * cosine);
      // Only the front pair follows the steering, by up to 0.4 radians. The minus matches driving,
      // where steering to the right lowers the heading.
      place.rotation.set(-rolled, way - (wheel < 2 ? 0.4 * steer : 0), 0);
      add();
    }
  }

  function fade({ looks, seen }: Model): void {
    for (const look of looks) {
      look.opacity = seen;
      // The processor blends only what has to be; a graphics card would have to prepare each change.
      look.transparent = !FRUGAL || seen < 0.99;
    }
  }

  function placeKart(kart: Kart, model: Model, clock: number, dt: number): void {
    const { x, z, h, spd, steer, drifting, boostT } = kart;
    const { g, body, driver, flame } = model;
    g.position.set(x, 0, z);
    g.rotation.y = h;
    // Goes a share of the remaining way: at 60 frames a second a fifth each time. The limit of 1
    // keeps a long frame from overshooting.
    const near = (from: number, to: number) => from + (to - from) * Math.min(1, 12 * dt);
    body.rotation.y = -drifting;
    body.rotation.z = near(body.rotation.z, -0.06 * steer);
    // The faster, the more the road shakes it.
    body.position.y = 0.0009 * spd * Math.sin(31 * clock + kart.i);
    driver.rotation.z = near(driver.rotation.z, -0.16 * steer);
    driver.rotation.y = near(driver.rotation.y, -0.25 * steer);
    flame.visible = boostT > 0;
    flame.scale.setScalar(1 + 0.2 * Math.sin(40 * clock));
    // Angle is distance divided by radius, and 2.4 is about 1 / 0.42, so it has to change along
    // with WHEEL_SIZE. The remainder keeps the number small without a visible jump.
    model.rolled = (model.rolled + 2.4 * spd * dt) % (2 * Math.PI);
    placeWheels(kart, model);
    lieUnder(shades, kart);
    // Without a graphics card so large a light costs too much.
    if (isNight && !FRUGAL) lieUnder(beams, kart);
  }

  return {
    light(night) {
      // Remembered for `place`, which lays out the beams anew each frame.
      isNight = night;
      for (const [index, gloss] of glosses.entries()) {
        // Set to the full colour first, so that repeated calls do not darken it further and
        // further.
        gloss.emissive.set(KART_COLORS[index] as string).multiplyScalar(night ? 0.28 : 0.03);
        gloss.envMapIntensity = night ? 0.55 : 0.8;
      }
      for (const material of [...rivals.flat(), faint]) material.emissive.set(night ? '#1c1838' : '#000000');
    },
    place({ karts, clock, state, time }, dt, camera) {
      mark.visible = state === 'count' || (state === 'race' && time < MARKED_S);
      mark.position.y = 2.45 + 0.12 * Math.sin(6 * clock);
      mark.rotation.y = 2 * clock;
      // The crowds are filled again kart by kart below; without clearing, the last frame's wheels
      // and shadows would be added to.
      for (const crowd of [wheels, faintWheels, shades, beams]) crowd.clear();
      const player = karts[0] as Kart;
      for (const kart of karts) {
        // Found by the kart's own number, not by its position in the list; only the player has to
        // come first there.
        const model = models[kart.i] as Model;
        const isInTheWay = state !== 'title' && kart !== player && hides(kart, player, camera);
        // At 60 frames a second a hiding kart goes from 1 to 0.84 in the first frame. This comes
        // before placing, which chooses the wheels by it.
        model.seen += ((isInTheWay ? FADED : 1) - model.seen) * Math.min(1, 12 * dt);
        // The player's materials are the shared originals; fading them would reach the solid
        // wheels of other karts too.
        if (kart !== player) fade(model);
        placeKart(kart, model, clock, dt);
      }
    },
  };
}
