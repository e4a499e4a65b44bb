// Where the road leads: a huge sun cut into bands, the evening sky round it, and the first stars.
import {
  AdditiveBlending,
  BufferGeometry,
  Float32BufferAttribute,
  Mesh,
  PlaneGeometry,
  Points,
  PointsMaterial,
  type Scene,
  ShaderMaterial,
  Sprite,
  SpriteMaterial,
} from 'three';
import { between, FRUGAL, skyDome, softDot } from '../three/kit3d.ts';
import type { Paint } from './paint.ts';

/**
 * The top of the sky, the same in all districts; only the horizon takes the district's colour.
 */
const NIGHT = [0.02, 0, 0.08] as const;
const SUN_SIZE = 90;
const STARS = 260;

const VERTEX = /* glsl */ `
  varying vec2 place;
  void main() {
    place = uv;
    gl_Position = projectionMatrix * modelViewMatrix * vec4(position, 1.0);
  }`;
/**
 * The distance is 1 at the sun's rim. Gaps are cut only below 0.48 of its height, and the clock
 * moves them downwards by one band every four seconds.
 */
const FRAGMENT = /* glsl */ `
  uniform vec3 sunA;
  uniform vec3 sunB;
  uniform float clock;
  varying vec2 place;
  void main() {
    float far = 2.0 * length(place - 0.5);
    float band = abs(fract(14.0 * place.y + 0.25 * clock) - 0.5);
    float cut = place.y < 0.48 ? smoothstep(0.22, 0.28, band) : 1.0;
    float disc = 1.0 - smoothstep(0.985, 1.0, far);
    gl_FragColor = vec4(mix(sunA, sunB, place.y) * 0.62 * (1.0 + 0.5 * place.y), disc * cut);
    #include <tonemapping_fragment>
    #include <colorspace_fragment>
  }`;

export function makeHorizon(scene: Scene, paint: Paint): (clock: number) => void {
  const dome = skyDome(scene, '#000000', '#000000', 320);
  dome.colours.top.setRGB(...NIGHT);

  const time = { value: 0 };
  const light = new ShaderMaterial({
    uniforms: { sunA: { value: paint.sunA }, sunB: { value: paint.sunB }, clock: time },
    ...{ vertexShader: VERTEX, fragmentShader: FRAGMENT, transparent: true, depthWrite: false },
  });
  const sun = new Mesh(new PlaneGeometry(SUN_SIZE, SUN_SIZE), light);
  // Shared by halo and stars. Fog is off because both stand beyond 150 metres, where it would
  // cover them completely.
  const glowing = {
    map: softDot(),
    transparent: true,
    depthWrite: false,
    fog: false,
    blending: AdditiveBlending,
  };
  const halo = new Sprite(new SpriteMaterial({ ...glowing, opacity: 0.34 }));
  // Wide and faint it would cost the processor a third of each picture.
  halo.scale.set(FRUGAL ? 150 : 330, FRUGAL ? 130 : 190, 1);
  // The halo gets z -260 and order -2, the sun z -261 and order -1. The sun is thus painted over
  // the halo, and both come before see-through things of the usual order 0.
  for (const [order, part] of [halo, sun].entries()) {
    part.position.set(0, 22, -260 - order);
    part.renderOrder = order - 2;
    scene.add(part);
  }

  const places = Array.from({ length: STARS }, () => [between(-260, 260), between(30, 190), -275]);
  const stars = new Points(
    new BufferGeometry().setAttribute('position', new Float32BufferAttribute(places.flat(), 3)),
    new PointsMaterial({ ...glowing, size: 3.4, color: '#cfd8ff', opacity: 0.75 }),
  );
  // Behind the sun.
  stars.renderOrder = -3;
  scene.add(stars);

  // The sun needs nothing but the clock, as its uniforms hold the paint's own colours. Sky and
  // halo have colours of their own and must be copied again while the districts flow into each
  // other.
  return (clock) => {
    time.value = clock;
    dome.colours.bottom.copy(paint.sky);
    halo.material.color.copy(paint.sunA);
  };
}
