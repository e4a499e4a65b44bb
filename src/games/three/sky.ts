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
