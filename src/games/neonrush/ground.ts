// The road and the plain beside it, drawn as lines of light that come towards the viewer.
import {
  BoxGeometry,
  Color,
  Mesh,
  MeshBasicMaterial,
  PlaneGeometry,
  type Scene,
  ShaderMaterial,
  Vector2,
} from 'three';
import { FRUGAL } from '../three/kit3d.ts';
import type { Paint } from './paint.ts';
import type { Run } from './rules.ts';

/**
 * The distance between cross lines. It must stay a whole number, because the shaders get it with
 * ".0" written behind it.
 */
const CROSS_M = 4;
/**
 * Centred at -180, the 420 metres reach from z 30, behind the camera, to z -390, far beyond the
 * end of the fog.
 */
const [LENGTH, AHEAD] = [420, -180];
/**
 * An x so far off the road that nothing of the board's pool of light reaches it.
 */
const GONE = 1000;
/**
 * Used by the scene's fog and written into the shaders, which work out their own, so road and
 * houses fade alike. Both distances must be whole numbers for the ".0" behind them. At 90 metres
 * the haze is at one half.
 */
export const FOG = { colour: '#0a0226', near: 30, far: 150 } as const;

/**
 * Passes on the place in the world, so that the lines are measured in metres, and the place seen
 * from the camera, whose length is the distance for fog and softness.
 */
const VERTEX = /* glsl */ `
  varying vec2 at;
  varying vec3 away;
  void main() {
    vec4 world = modelMatrix * vec4(position, 1.0);
    at = world.xz;
    vec4 seen = viewMatrix * world;
    away = seen.xyz;
    gl_Position = projectionMatrix * seen;
  }`;

const HEAD = /* glsl */ `
  uniform vec3 grid;
  uniform vec3 sunA;
  uniform vec3 board;
  uniform vec3 haze;
  uniform vec2 rider;
  uniform float scroll;
  varying vec2 at;
  varying vec3 away;
  const vec3 ASPHALT = vec3(0.022, 0.012, 0.07);
  const vec3 PLAIN = vec3(0.008, 0.002, 0.026);
  const vec3 CYAN = vec3(0.05, 0.75, 1.0);
  const vec3 VIOLET = vec3(0.28, 0.08, 0.5);

  /** How far the next of the lines is that repeat in such steps. */
  float next(float place, float step) {
    return abs(fract(place / step + 0.5) - 0.5) * step;
  }
  /** Lines get wider and weaker with the distance in place of flickering. */
  float line(float off, float width, float soft) {
    return clamp(1.0 - (off - width) / soft, 0.0, 1.0) * width / (width + 0.4 * soft);
  }
  float fog(float far) {
    return clamp((far - ${FOG.near}.0) / ${FOG.far - FOG.near}.0, 0.0, 1.0);
  }`;

/**
 * The lane lines lie at 1.2 and 3.6 on both sides, which makes three lanes of 2.4. The result is
 * partly see-through, 0.76 on the dark road and 0.9 beside it, and that lets the mirrored houses
 * below show; lines of light and full fog close it.
 */
const FRAGMENT = /* glsl */ `
  ${HEAD}
  void main() {
    float x = abs(at.x);
    float far = length(away);
    float soft = 0.012 + 0.0018 * far;
    float road = 1.0 - smoothstep(3.7, 3.7 + soft, x);
    vec3 light = mix(PLAIN, ASPHALT, road);
    light += CYAN * line(min(abs(x - 1.2), abs(x - 3.6)), 0.035, soft);
    float cross = line(next(at.y - scroll, ${CROSS_M}.0), 0.04, soft * max(1.0, 0.22 * far));
    light += grid * cross * mix(0.28, 0.75, road);
    light += VIOLET * line(next(x + 3.0, 6.0), 0.03, soft) * (1.0 - road);
    light += grid * 0.38 * exp(-2.2 * abs(x - 3.75));

    // Wet asphalt: the sun lies on it as a long stripe, and the board as a pool of light.
    light += sunA * 0.3 * exp(-0.09 * x * x) * smoothstep(8.0, 110.0, far) * road;
    vec2 off = (at - vec2(rider.x, 0.2)) * vec2(0.95, 0.6);
    light += board * 0.5 * exp(-dot(off, off)) / (1.0 + 2.0 * rider.y);

    // The houses stand in it upside down, most clearly on the road.
    float shine = max(light.r, max(light.g, light.b));
    float solid = clamp(mix(0.9, 0.76, road) + 2.0 * shine, 0.0, 1.0);
    gl_FragColor = vec4(mix(light, haze, fog(far)), mix(solid, 1.0, fog(far)));
    #include <tonemapping_fragment>
    #include <colorspace_fragment>
  }`;

/** The same for the processor, which has half the screen to fill with it: without stripes and soft curves. */
const QUICK_FRAGMENT = /* glsl */ `
  ${HEAD}
  void main() {
    float x = abs(at.x);
    float far = -away.z;
    float soft = 0.012 + 0.0018 * far;
    float cross = line(next(at.y - scroll, ${CROSS_M}.0), 0.04, soft * max(1.0, 0.22 * far));
    vec3 light = grid * max(0.0, 0.34 - 0.3 * abs(x - 3.75));
    if (x < 3.7) {
      vec2 off = (at - vec2(rider.x, 0.2)) * vec2(0.6, 0.38);
      float pool = max(0.0, 1.0 - dot(off, off));
      light += ASPHALT + CYAN * line(min(abs(x - 1.2), abs(x - 3.6)), 0.035, soft);
      light += grid * (0.75 * cross) + board * (0.45 * pool * pool / (1.0 + 2.0 * rider.y));
    } else light += PLAIN + grid * (0.28 * cross) + VIOLET * line(next(x + 3.0, 6.0), 0.03, soft);
    gl_FragColor = vec4(sqrt(mix(light, haze, fog(far))), 1.0);
  }`;

/** Draws the road for this frame; `board` is the colour of the rider's board. */
export function makeGround(scene: Scene, paint: Paint, board: Color): (run: Run) => void {
  const rider = new Vector2();
  const scroll = { value: 0 };
  // The uniforms hold the very colour objects of the paint and the board, so a change in them
  // shows without any copying here. They must therefore be changed in place and never replaced.
  const surface = new ShaderMaterial({
    uniforms: {
      ...{ grid: { value: paint.grid }, sunA: { value: paint.sunA }, board: { value: board }, scroll },
      ...{ haze: { value: new Color(FOG.colour) }, rider: { value: rider } },
    },
    ...{ vertexShader: VERTEX, fragmentShader: FRUGAL ? QUICK_FRAGMENT : FRAGMENT, transparent: !FRUGAL },
  });
  const plain = new Mesh(new PlaneGeometry(200, LENGTH).rotateX(-Math.PI / 2), surface);
  plain.position.z = AHEAD;
  scene.add(plain);

  const glow = new MeshBasicMaterial();
  for (const side of [-1, 1]) {
    const rail = new Mesh(new BoxGeometry(0.15, 0.15, LENGTH, 1, 1, 24), glow);
    rail.position.set(3.9 * side, 0.08, AHEAD);
    scene.add(rail);
  }

  return ({ x, height, step, state }) => {
    // The pattern repeats after one cross line distance, so the rest is enough: 3.9 and a step of
    // 0.3 give 0.2. The number stays small however long the run gets.
    scroll.value = (scroll.value + step) % CROSS_M;
    // Whoever has crashed leaves no light behind.
    rider.set(state === 'dead' ? GONE : x, height);
    // Copied anew for each frame, since brightening the paint's own colour would add up and change
    // everything else lit by it.
    glow.color.copy(paint.grid).multiplyScalar(1.1);
  };
}
