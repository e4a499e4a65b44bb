// The models of what stands in the shaft, one for each piece while it is to be seen.
import {
  AdditiveBlending,
  BackSide,
  BufferGeometry,
  ConeGeometry,
  CylinderGeometry,
  Float32BufferAttribute,
  Group,
  Mesh,
  MeshStandardMaterial,
  type Object3D,
  OctahedronGeometry,
  Points,
  PointsMaterial,
  type Scene,
  SphereGeometry,
  TorusGeometry,
} from 'three';
import { RoundedBoxGeometry } from 'three/addons/geometries/RoundedBoxGeometry.js';
import { detail, join, makeCrowd, softDot } from '../three/kit3d.ts';
import type { Bird, Kind, Ledge, Piece, Power, Saw, Spikes } from './chunks.ts';
import type { Paint } from './paint.ts';
import { wallX } from './shaft.ts';

/**
 * The colour also tints the sphere that makeModels builds round each sign. Typed over Kind, so the
 * compiler asks for an entry here when a kind is added.
 */
export const POWER_UPS: Readonly<Record<Kind, { icon: string; color: string; name: string }>> = {
  shield: { icon: '🛡', color: '#3cc8ff', name: 'SHIELD' },
  magnet: { icon: '🧲', color: '#ff4f6b', name: 'MAGNET' },
  rocket: { icon: '🚀', color: '#ffa040', name: 'ROCKET' },
};

/**
 * Metres between two cones of one run of spikes.
 */
const SPIKE_STEP = 0.5;
/**
 * Sizes both the gem crowd and the halo buffer. Gems and power-ups share the halos, and light
 * stops writing at this count, so those that come later in the list go without a halo.
 */
const MOST_HALOS = 80;

/** Each facet has its own brightness, so that the stone sparkles as it turns. */
function gemShape(): BufferGeometry {
  const stone = new OctahedronGeometry(0.3).scale(1, 1.35, 1);
  const facets = [1.5, 0.95, 1.2, 0.8, 0.7, 1.05, 0.6, 0.85];
  // The facets of a plain octahedron share no corners, so a shade is repeated nine times: three
  // corners with three colour channels. Eight facets give 72 numbers, one for each channel of the
  // 24 corners.
  const shades = facets.flatMap((shade) => Array<number>(9).fill(shade));
  return stone.setAttribute('color', new Float32BufferAttribute(shades, 3));
}

/**
 * Two shapes, because they wear two materials: the disc keeps its steel, while teeth and hub wear
 * the hazard paint that changes with the world.
 */
const sawShapes = () => {
  // A cylinder stands along y; the quarter turn lays its axis along z, so that its flat side faces
  // the camera.
  const disc = new CylinderGeometry(0.85, 0.85, 0.12, 32).rotateX(Math.PI / 2);
  const groove = new TorusGeometry(0.6, 0.03, detail(5), detail(32));
  const tooth = new ConeGeometry(0.17, 0.34, 4);
  const hub = new CylinderGeometry(0.24, 0.24, 0.24, 16).rotateX(Math.PI / 2);
  // A cone points up y. Turning it by way less a quarter turn points it outward, and the further
  // 0.35 leans it clockwise, the way move.saw turns the blade. The first tooth stands at (0.95, 0)
  // and points about 20 degrees below the x axis.
  const teeth = Array.from({ length: 12 }, (_, index) => {
    const way = (2 * Math.PI * index) / 12;
    return {
      shape: tooth,
      at: [0.95 * Math.cos(way), 0.95 * Math.sin(way), 0] as const,
      turn: [0, 0, way - Math.PI / 2 - 0.35] as const,
      size: [1, 1, 0.5] as const,
    };
  });
  return {
    steel: join([
      { shape: disc, colour: '#c3cad6' },
      { shape: groove, colour: '#7c8696', at: [0, 0, 0.06] },
    ]),
    teeth: join([...teeth, { shape: hub }]),
  };
};

/**
 * Built to look along +x, with the beak at 0.54 and the tail at -0.5. The half turn in move.bird
 * counts on that.
 */
const birdShapes = () => {
  const ball = new SphereGeometry(1, detail(16), detail(12));
  const beak = new ConeGeometry(0.1, 0.3, 8).rotateZ(-Math.PI / 2);
  const body = join([
    { shape: ball, colour: '#3f7bff', size: [0.45, 0.36, 0.34] },
    { shape: ball, colour: '#bfe0ff', at: [0.08, -0.12, 0.06], size: [0.32, 0.24, 0.3] },
    { shape: beak, colour: '#ff9a2e', at: [0.54, 0.02, 0] },
    { shape: ball, colour: '#ffffff', at: [0.26, 0.13, 0.25], size: 0.11 },
    { shape: ball, colour: '#141030', at: [0.31, 0.13, 0.33], size: 0.055 },
    { shape: ball, colour: '#2a56d0', at: [-0.5, 0.08, 0], turn: [0, 0, -0.4], size: [0.22, 0.06, 0.14] },
  ]);
  // From the shoulder outward, so that it turns about it.
  const wing = join([{ shape: ball, colour: '#2a56d0', at: [0, 0, 0.36], size: [0.2, 0.045, 0.4] }]);
  return { body, wing };
};

/**
 * Makers instead of finished shapes, so a sign is built when its power-up first comes into view.
 * The magnet is a torus cut off at half a circle.
 */
const signOf: Readonly<Record<Kind, () => BufferGeometry>> = {
  shield: () => new OctahedronGeometry(0.26),
  magnet: () => new TorusGeometry(0.17, 0.07, detail(8), detail(14), Math.PI),
  rocket: () => new ConeGeometry(0.15, 0.42, detail(12)),
};

/**
 * The models are kept by piece object. Call clear before another climb brings its own pieces, and
 * place once a frame with the pieces then in the shaft.
 */
export interface Models {
  /** Takes all away. */
  clear(): void;
  /** Shows the pieces as they are now; those no longer shown lose their models. */
  place(pieces: readonly Piece[], clock: number, dt: number): void;
}

/**
 * Draws in two ways. Gems and spikes are many and alike, so they go into crowds that are refilled
 * every frame; a saw, bird, ledge or power-up gets a model of its own, which is kept in a map and
 * moved.
 */
export function makeModels(scene: Scene, paint: Paint): Models {
  const cone = join([{ shape: new ConeGeometry(0.26, 0.85, 12) }]);
  const saw = sawShapes();
  const bird = birdShapes();
  const plank = join([
    { shape: new RoundedBoxGeometry(1.5, 0.42, 2, detail(3, 1), 0.14) },
    { shape: new RoundedBoxGeometry(1.2, 0.2, 1.7, detail(2, 1), 0.08), colour: '#b9b9b9', at: [0, -0.2, 0] },
  ]);
  const outcrop = join([{ shape: new RoundedBoxGeometry(2.4, 1.3, 2.6, detail(3, 1), 0.32) }]);
  const steel = new MeshStandardMaterial({ vertexColors: true, metalness: 0.15, roughness: 0.3 });
  const feathers = new MeshStandardMaterial({ vertexColors: true, roughness: 0.6 });
  const sand = new MeshStandardMaterial({
    color: '#c9a27a',
    vertexColors: true,
    roughness: 1,
    flatShading: true,
  });
  const white = new MeshStandardMaterial({ color: '#ffffff', emissive: '#ffffff', emissiveIntensity: 0.6 });
  const spheres = Object.fromEntries(
    Object.entries(POWER_UPS).map(([kind, { color }]) => [
      kind,
      new MeshStandardMaterial({
        color,
        emissive: color,
        emissiveIntensity: 0.5,
        roughness: 0.1,
        transparent: true,
        opacity: 0.8,
        // Its far side only, so that the sign in it stays clear.
        side: BackSide,
      }),
    ]),
  );
  const sphere = new SphereGeometry(0.45, detail(20), detail(14));
  const gems = makeCrowd(scene, gemShape(), paint.gem, MOST_HALOS);
  const thorns = makeCrowd(scene, cone, paint.hazard, 200);
  for (const { mesh } of [gems, thorns]) mesh.castShadow = true;

  // The light round gems and power-ups.
  const halos = new Float32BufferAttribute(new Float32Array(3 * MOST_HALOS), 3);
  // The halos add their light and write no depth, so overlapping ones don't cut pieces out of each
  // other.
  const shine = new PointsMaterial({
    size: 1.9,
    map: softDot(),
    transparent: true,
    opacity: 0.4,
    depthWrite: false,
    blending: AdditiveBlending,
  });
  const glow = new Points(new BufferGeometry().setAttribute('position', halos), shine);
  // Three.js works out the bounds of the points once and keeps them. The halos move every frame,
  // so culling by those old bounds would make them vanish while still in view.
  glow.frustumCulled = false;
  scene.add(glow);

  const models = new Map<Piece, Object3D>();
  const group = (...parts: Object3D[]) => {
    const made = new Group();
    made.add(...parts);
    for (const part of parts) part.castShadow = true;
    return made;
  };

  // The keys here and in move must match the t of the pieces, as place looks both up by it.
  const make = {
    saw: (_: Saw) => group(new Mesh(saw.steel, steel), new Mesh(saw.teeth, paint.hazard)),
    bird(_: Bird) {
      const wings = [-1, 1].map((side) => {
        const wing = new Mesh(bird.wing, feathers);
        // A scale of -1 mirrors the wing to the other side. Three.js turns the winding of mirrored
        // meshes round, so the faces still show their outside.
        wing.scale.z = side;
        wing.position.set(-0.05, 0.1, 0.2 * side);
        return wing;
      });
      // The body must stay first: move.bird takes the children after it for the wings, the one at
      // -z before the one at +z.
      return group(new Mesh(bird.body, feathers), ...wings);
    },
    // Rock wins over crumble. The sand is not part of the paint, so crumbling ledges look the same
    // in each world.
    ledge({ rock, crumble, side }: Ledge) {
      const made = rock ? new Mesh(outcrop, paint.rock) : new Mesh(plank, crumble ? sand : paint.ledge);
      if (rock) made.rotation.z = 0.06 * side;
      made.castShadow = made.receiveShadow = true;
      return made;
    },
    power: ({ kind }: Power) =>
      group(new Mesh(signOf[kind](), white), new Mesh(sphere, spheres[kind] as MeshStandardMaterial)),
  };

  // Spikes from 19 to 22 give six cones, at 19.25, 19.75 and so on up to 21.75. The wall is asked
  // for its place at each cone's own height, and the turn points the tip into the shaft.
  function placeSpikes({ side, y0, y1 }: Spikes): void {
    const count = Math.round((y1 - y0) / SPIKE_STEP);
    for (let index = 0; index < count; index += 1) {
      const y = y0 + SPIKE_STEP * (index + 0.5);
      thorns.place.position.set(wallX(side, y) - 0.36 * side, y, index % 2 ? 0.15 : -0.15);
      thorns.place.rotation.set(0, 0, (side * Math.PI) / 2);
      thorns.add();
    }
  }

  const move = {
    saw(model: Object3D, { x, y }: Saw, _: number, dt: number) {
      model.position.set(x, y, 0);
      model.rotation.z -= 7 * dt;
    },
    bird(model: Object3D, { x, y }: Bird, clock: number) {
      // Read before the position is overwritten: the difference to the last frame tells which way
      // the bird flies. With no difference it keeps its last facing.
      const way = x - model.position.x;
      model.position.set(x, y, 0);
      if (way) model.rotation.y = way > 0 ? 0 : Math.PI;
      const flap = 0.7 * Math.sin(18 * clock);
      // The wings lie on opposite sides of the body, so they need opposite turns to rise and sink
      // together.
      for (const [index, wing] of model.children.slice(1).entries()) wing.rotation.x = index ? -flap : flap;
    },
    ledge(model: Object3D, { x, y, live, timer, fall }: Ledge, clock: number, dt: number) {
      // A timer below zero means that the ledge has not begun to crumble. The shake moves the
      // model alone; the piece keeps its x, so the rules don't feel it.
      const shake = live && timer >= 0 ? 0.04 * Math.sin(60 * clock) : 0;
      model.position.set(x + shake, y - 10 * fall, 0);
      if (!live) model.rotation.z += 2 * dt;
    },
    power(model: Object3D, { x, y }: Power, clock: number, dt: number) {
      model.position.set(x, y + 0.15 * Math.sin(2.5 * clock), 0);
      model.rotation.y += 2 * dt;
    },
  };

  // Takes the model out of the scene without disposing of it, since its materials are shared with
  // models still standing or yet to come.
  const remove = (piece: Piece, model: Object3D) => {
    scene.remove(model);
    models.delete(piece);
  };

  return {
    clear() {
      // A Map may lose the entry being visited during its own loop; the rest are still reached.
      for (const [piece, model] of models) remove(piece, model);
    },
    place(pieces, clock, dt) {
      gems.clear();
      thorns.clear();
      let lights = 0;
      const light = (x: number, y: number) => {
        if (lights < MOST_HALOS) halos.setXYZ(lights++, x, y, 0.2);
      };
      for (const piece of pieces) {
        if (!piece.shown) continue;
        if (piece.t === 'gem') {
          // The gem's own height shifts its phase, so that gems in a column bob and turn out of
          // step.
          const y = piece.y + 0.08 * Math.sin(3 * clock + piece.y);
          gems.place.position.set(piece.x, y, 0);
          gems.place.rotation.y = 2.5 * clock + piece.y;
          gems.add();
          light(piece.x, y);
        } else if (piece.t === 'spikes') placeSpikes(piece);
        else {
          let model = models.get(piece);
          if (!model) {
            model = make[piece.t](piece as never);
            models.set(piece, model);
            scene.add(model);
          }
          move[piece.t](model, piece as never, clock, dt);
          if (piece.t === 'power') light(piece.x, piece.y);
        }
      }
      // Goes by the piece's own flag, not by its absence from the list. A piece dropped from the
      // list while still shown would keep its model until clear.
      for (const [piece, model] of models) {
        if (!piece.shown) remove(piece, model);
      }
      // Slots past this count still hold positions of earlier frames, and must not be drawn.
      glow.geometry.setDrawRange(0, lights);
      halos.needsUpdate = true;
      // Copied each frame, as blend changes the spark colour while the worlds fade.
      shine.color.copy(paint.spark);
    },
  };
}
