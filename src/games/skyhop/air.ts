// The light, the sky and the haze of the worlds. They flow from one world into the next.
import { Color, DirectionalLight, Fog, HemisphereLight, type Scene, type WebGLRenderer } from 'three';
import { lerp, skyDome } from '../three/kit3d.ts';
import { WORLDS, world } from './worlds.ts';

/** The sun's light, that from above and that from below, by the worlds' order: snow is white only in white light. */
const LIGHTS = [
  ['#fff1c4', '#ffe2c0', '#553322'],
  ['#f4f8ff', '#dcecff', '#5a7fae'],
  ['#ffc79a', '#ff9c70', '#6a1c08'],
  ['#cfc4ff', '#9a8cff', '#4a1c7a'],
].map((lights) => lights.map((colour) => new Color(colour)) as [Color, Color, Color]);

const SKIES = WORLDS.map(
  ({ top, bot, fog }) => [top, bot, fog].map((of) => new Color(of)) as [Color, Color, Color],
);

export interface Air {
  /** Part-way from one world to another. */
  blend(from: number, to: number, t: number): void;
  /** Brings the sun's light to the height in the middle of the view. */
  follow(view: number): void;
}

export function makeAir(scene: Scene, renderer: WebGLRenderer): Air {
  const fog = new Fog('#ffc98a', 38, 130);
  scene.fog = fog;
  const dome = skyDome(scene, '#ff7a3d', '#ffe2a0', 300);
  const around = new HemisphereLight();
  const sun = new DirectionalLight('#fff1c4', 2.2);
  const fill = new DirectionalLight('#ffd447', 0.9);
  fill.position.set(10, 8, -10);
  sun.castShadow = true;
  sun.shadow.mapSize.setScalar(2048);
  Object.assign(sun.shadow.camera, { left: -14, right: 14, top: 14, bottom: -14, near: 1, far: 60 });
  sun.shadow.normalBias = 0.05;
  scene.add(around, sun, sun.target, fill);

  return {
    blend(from, to, t) {
      const mix = (sets: readonly (readonly Color[])[], ...into: Color[]) => {
        for (const [of, colour] of into.entries()) {
          colour.lerpColors(sets[from]?.[of] as Color, sets[to]?.[of] as Color, t);
        }
      };
      mix(SKIES, dome.colours.top, dome.colours.bottom, fog.color);
      mix(LIGHTS, sun.color, around.color, around.groundColor);
      renderer.setClearColor(fog.color);
      around.intensity = lerp(1.15, 0.8, lerp(world(from).glow, world(to).glow, t));
    },
    follow(view) {
      sun.position.set(-12, view + 20, 18);
      sun.target.position.set(0, view, 0);
    },
  };
}
