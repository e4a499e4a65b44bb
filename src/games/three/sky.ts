// The sky round a whole scene: one colour below the horizon, another above, with a soft passage between them.
import {
  BackSide,
  Color,
  type ColorRepresentation,
  Mesh,
  type Scene,
  ShaderMaterial,
  SphereGeometry,
} from 'three';
import { FRUGAL } from './device.ts';
import { paintTexture } from './shapes.ts';

export interface Sky extends Mesh<SphereGeometry, ShaderMaterial> {
  /** May be changed at any time. */
  readonly colours: { readonly top: Color; readonly bottom: Color };
}

const SHADE = 'mix(bottom, top, smoothstep(-0.05, 0.55, height))';

/** Where the processor draws, the colours are worked out at the dome's corners only. */
const VERTEX = /* glsl */ `
  uniform vec3 top;
  uniform vec3 bottom;
  varying float height;
  varying vec3 shade;
  void main() {
    height = normalize(position).y;
    ${FRUGAL ? `shade = pow(${SHADE}, vec3(0.4545));` : ''}
    // The sky stays round the viewer, however far they go.
    gl_Position = projectionMatrix * vec4(mat3(modelViewMatrix) * position, 1.0);
  }`;

const FRAGMENT = FRUGAL
  ? 'varying vec3 shade; void main() { gl_FragColor = vec4(shade, 1.0); }'
  : /* glsl */ `
  uniform vec3 top;
  uniform vec3 bottom;
  varying float height;
  void main() {
    gl_FragColor = vec4(${SHADE}, 1.0);
    #include <tonemapping_fragment>
    #include <colorspace_fragment>
  }`;

export function skyDome(
  scene: Scene,
  top: ColorRepresentation,
  bottom: ColorRepresentation,
  radius = 400,
): Sky {
  const colours = { top: new Color(top), bottom: new Color(bottom) };
  const material = new ShaderMaterial({
    vertexShader: VERTEX,
    fragmentShader: FRAGMENT,
    uniforms: { top: { value: colours.top }, bottom: { value: colours.bottom } },
    side: BackSide,
    depthWrite: false,
    fog: false,
  });
  const dome = Object.assign(new Mesh(new SphereGeometry(radius, 32, 16), material), { colours });
  dome.frustumCulled = false;
  // Before everything else; or last, so that nothing is drawn that something hides.
  dome.renderOrder = FRUGAL ? 1 : -1;
  scene.add(dome);
  return dome;
}

/** A sun: a disc in a halo that fades ever more slowly. */
export const sunPicture = () =>
  paintTexture(256, (c) => {
    const light = c.createRadialGradient(128, 128, 0, 128, 128, 128);
    light.addColorStop(0, 'rgba(255,255,255,1)');
    light.addColorStop(0.13, 'rgba(255,255,255,1)');
    light.addColorStop(0.15, 'rgba(255,255,255,0.55)');
    for (let step = 0.2; step <= 1; step += 0.1) {
      light.addColorStop(step, `rgba(255,255,255,${(0.6 * (1 - step) ** 2.4).toFixed(3)})`);
    }
    c.fillStyle = light;
    c.fillRect(0, 0, 256, 256);
  });
