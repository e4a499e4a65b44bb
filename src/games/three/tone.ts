// How bright light becomes a colour of the screen: colours stay as a game names them up to three quarters of white, and
// what is brighter is pressed together above that without losing its hue. Lava stays orange.
import { ShaderChunk } from 'three';

/** A function of GLSL: takes linear light, already exposed. */
export const PRESS = /* glsl */ `
  vec3 pressLight(vec3 light) {
    float peak = max(light.r, max(light.g, light.b));
    if (peak < 0.76) return light;
    float pressed = 1.0 - 0.0576 / (peak - 0.52);
    return mix(light * pressed / peak, vec3(pressed), 0.04 * clamp(peak - 1.0, 0.0, 6.0));
  }`;

const OPEN = 'vec3 CustomToneMapping( vec3 color ) { return color; }';

/** The engine leaves one of its curves to its user. */
export function setTone(): void {
  const chunk = ShaderChunk.tonemapping_pars_fragment;
  const own = `${PRESS}\n vec3 CustomToneMapping(vec3 color) { return pressLight(toneMappingExposure * color); }`;
  ShaderChunk.tonemapping_pars_fragment = chunk.replace(OPEN, own);
}
