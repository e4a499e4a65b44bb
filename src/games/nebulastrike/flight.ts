// The player's ship as it is seen: its pose, its engines, and the bubble of its shield.
import {
  AdditiveBlending,
  Color,
  ConeGeometry,
  DoubleSide,
  Group,
  Mesh,
  MeshBasicMaterial,
  type Scene,
  SphereGeometry,
  Vector3,
} from 'three';
import { clamp } from '../base/numbers.ts';
import { between, detail, type ParticlePool, tint } from '../three/kit3d.ts';
import type { Battle, Field } from './battle.ts';
import { glowing, polished } from './figures.ts';
import { shipShapes } from './models.ts';

/**
 * Sideways places of the two engines; the flames and the sparks both use them, so they stay
 * together.
 */
const ENGINES = [-0.56, 0.56] as const;
const ENGINE_COLOUR = new Color('#3fd8ff');

/** Bright at the engine, gone at its tip. */
const flameShape = () =>
  tint(
    new ConeGeometry(0.17, 1.5, detail(14, 6), 4, true).rotateX(Math.PI / 2).translate(0, 0, 0.75),
    (colour, _x, _y, z) => colour.setRGB(0.12, 0.6, 1.5).multiplyScalar((1 - z / 1.5) ** 2),
  );

export interface Flight {
  /** As the ship flies in the battle. */
  follow(battle: Battle, dt: number): void;
  /** Slow curves behind the title. */
  idle(clock: number, field: Field): void;
}

export function makeFlight(scene: Scene, sparks: ParticlePool): Flight {
  const { solid, glow } = shipShapes();
  const light = { transparent: true, depthWrite: false, blending: AdditiveBlending };
  // The cone is open at its base, so its inner wall can be seen and needs drawing too.
  const fire = new MeshBasicMaterial({ ...light, vertexColors: true, side: DoubleSide });
  const flames = ENGINES.map((x) => {
    const flame = new Mesh(flameShape(), fire);
    flame.position.set(x, -0.02, 1.18);
    return flame;
  });
  const model = new Group().add(new Mesh(solid, polished()), new Mesh(glow, glowing(2.4)), ...flames);
  const skin = new MeshBasicMaterial({ ...light, color: '#3dff8a' });
  const bubble = new Mesh(new SphereGeometry(1.6, detail(32), detail(20)), skin);
  bubble.scale.set(1.2, 0.5, 1.1);
  // The outer group carries the position, the inner one the tilt. The bubble is beside the model,
  // so it moves along but stays level when the ship banks.
  const ship = new Group().add(model, bubble);
  scene.add(ship);
  const [at, way] = [new Vector3(), new Vector3()];

  // Each call adds one spark per engine and stretches the flames at random to 0.8 to 1.3 of their
  // length, plus the push. It reads the ship's position, so that has to be set first.
  function burn(push: number): void {
    for (const flame of flames) flame.scale.z = 0.8 + 0.5 * Math.random() + push;
    for (const x of ENGINES) {
      at.set(ship.position.x + x, -0.02, ship.position.z + 1.2);
      way.set(between(-0.5, 0.5), 0, between(5, 9));
      sparks.spark(at, way, ENGINE_COLOUR, 0.22);
    }
  }

  return {
    follow({ ship: { x, z, vx, vz }, state, safe, shield, clock }, dt) {
      // While `safe` runs, the ship is hidden in every other fourteenth of a second: at clock 1.0
      // the count is 14, even, so hidden; at 1.08 it is 15 and the ship shows.
      const isBlinking = state === 'play' && safe > 0 && Math.floor(14 * clock) % 2 === 0;
      ship.visible = state === 'play' && !isBlinking;
      ship.position.set(x, 0, z);
      // The share of the remaining tilt made up in this frame, about 0.13 at 60 frames a second.
      // The cap at 1 keeps a long frame from swinging past the target.
      const near = Math.min(1, 8 * dt);
      model.rotation.z += (clamp(-0.05 * vx, -0.6, 0.6) - model.rotation.z) * near;
      model.rotation.x += (clamp(0.02 * vz, -0.2, 0.2) - model.rotation.x) * near;
      bubble.visible = shield > 0;
      skin.opacity = 0.16 + 0.06 * Math.sin(8 * clock);
      // A dt of 0 gives no sparks, so they don't pile up while time stands still.
      if (state === 'play' && dt > 0) burn(vz < -1 ? 0.5 : 0);
    },
    idle(clock, { W, zBot }) {
      // Beside the menu, where there is room.
      const aside = W > 9 ? 0.75 * W : 0;
      ship.visible = true;
      bubble.visible = false;
      ship.position.set(aside + 2 * Math.sin(0.6 * clock), 0, zBot - 4 + 0.4 * Math.sin(clock));
      // The cosine follows the sideways speed of the sine above, so the ship leans into its curve
      // and is level at the turning points.
      model.rotation.set(0, 0, -0.35 * Math.cos(0.6 * clock));
      burn(0);
    },
  };
}
