// Light for machines without a graphics card: worked out at the corners of the shapes in place of every pixel, at a
// small part of the cost. The engine's own materials take it, so a game needs to know nothing of it. They keep their
// colour, glow, picture, shine and fog; they lose shadows, reflections and reliefs.
import { ShaderLib } from 'three';
import { PRESS } from './tone.ts';

/** The lights as the engine hands them over, all in the directions of the camera. */
const LIGHTS = /* glsl */ `
  uniform vec3 ambientLightColor;
  #if NUM_DIR_LIGHTS > 0
    struct DirectionalLight { vec3 direction; vec3 color; };
    uniform DirectionalLight directionalLights[NUM_DIR_LIGHTS];
  #endif
  #if NUM_HEMI_LIGHTS > 0
    struct HemisphereLight { vec3 direction; vec3 skyColor; vec3 groundColor; };
    uniform HemisphereLight hemisphereLights[NUM_HEMI_LIGHTS];
  #endif
  #if NUM_POINT_LIGHTS > 0
    struct PointLight { vec3 position; vec3 color; float distance; float decay; };
    uniform PointLight pointLights[NUM_POINT_LIGHTS];
  #endif

  void shineFrom(vec3 direction, vec3 color, vec3 normal, vec3 eye, inout vec3 soft, inout vec3 sharp) {
    float lit = max(dot(normal, direction), 0.0);
    soft += lit * color;
    #ifdef SHINY
      float a = max(pow2(roughness), 0.12);
      float power = 2.0 / pow2(a);
      float mirrored = max(dot(normal, normalize(direction + eye)), 0.0);
      sharp += lit * color * pow(mirrored, power) * (power + 2.0) * 0.125;
    #endif
  }

  vec3 shine(vec3 normal, vec3 position) {
    vec3 eye = normalize(-position);
    vec3 soft = ambientLightColor;
    vec3 sharp = vec3(0.0);
    #if NUM_HEMI_LIGHTS > 0
      #pragma unroll_loop_start
      for (int i = 0; i < NUM_HEMI_LIGHTS; i ++) {
        soft += mix(hemisphereLights[i].groundColor, hemisphereLights[i].skyColor, 0.5 * dot(normal, hemisphereLights[i].direction) + 0.5);
      }
      #pragma unroll_loop_end
    #endif
    vec3 around = soft;
    #if NUM_DIR_LIGHTS > 0
      #pragma unroll_loop_start
      for (int i = 0; i < NUM_DIR_LIGHTS; i ++) {
        shineFrom(directionalLights[i].direction, directionalLights[i].color, normal, eye, soft, sharp);
      }
      #pragma unroll_loop_end
    #endif
    #if NUM_POINT_LIGHTS > 0
      vec3 way;
      float far;
      float reach;
      #pragma unroll_loop_start
      for (int i = 0; i < NUM_POINT_LIGHTS; i ++) {
        way = pointLights[i].position - position;
        far = length(way);
        reach = pointLights[i].distance > 0.0 ? pow2(saturate(1.0 - pow4(far / pointLights[i].distance))) : 1.0;
        shineFrom(way / far, pointLights[i].color * reach / max(pow(far, pointLights[i].decay), 0.01), normal, eye, soft, sharp);
      }
      #pragma unroll_loop_end
    #endif
    vec3 own = diffuse;
    #ifdef SHINY
      vec3 mirror = mix(vec3(0.04), own, metalness);
      return RECIPROCAL_PI * (soft * own * (1.0 - metalness) + (sharp + around) * mirror);
    #else
      return RECIPROCAL_PI * soft * own;
    #endif
  }`;

/** The colour at a corner as the screen shows it, and how much of it the fog takes. */
const SEEN = /* glsl */ `
  #ifdef FLAT_SHADED
    flat varying vec4 seen;
  #else
    varying vec4 seen;
  #endif`;

/**
 * Builds the source for one kind of material. Unlit kinds leave out the lights and take their
 * plain colour; SHINY is read only within the lights, so shiny means nothing without lit. The
 * light is multiplied by the exposure, pressed, and raised to 0.4545 here, so what travels to the
 * pixels is already a colour of the screen: 0.25 becomes about 0.53. Glow is added here unless it
 * has a picture of its own, which has to be read pixel by pixel. Fog goes along in the fourth
 * part, its depth negated because what lies before the camera has a negative z.
 */
const vertex = (lit: boolean, shiny: boolean) => /* glsl */ `
  ${shiny ? '#define SHINY' : ''}
  #include <common>
  #include <batching_pars_vertex>
  #include <uv_pars_vertex>
  #include <color_pars_vertex>
  #include <morphtarget_pars_vertex>
  #include <skinning_pars_vertex>
  uniform vec3 diffuse;
  uniform vec3 emissive;
  uniform float roughness;
  uniform float metalness;
  uniform float toneMappingExposure;
  #ifdef USE_FOG
    uniform float fogNear;
    uniform float fogFar;
    uniform float fogDensity;
  #endif
  ${SEEN}
  ${PRESS}
  ${lit ? LIGHTS : ''}
  void main() {
    #include <uv_vertex>
    #include <color_vertex>
    #include <morphinstance_vertex>
    #include <morphcolor_vertex>
    #include <batching_vertex>
    #include <beginnormal_vertex>
    #include <morphnormal_vertex>
    #include <skinbase_vertex>
    #include <skinnormal_vertex>
    #include <defaultnormal_vertex>
    #include <begin_vertex>
    #include <morphtarget_vertex>
    #include <skinning_vertex>
    #include <project_vertex>
    vec3 light = ${lit ? 'shine(normalize(transformedNormal), mvPosition.xyz)' : 'diffuse'};
    #if defined(USE_COLOR) || defined(USE_COLOR_ALPHA) || defined(USE_INSTANCING_COLOR) || defined(USE_BATCHING_COLOR)
      light *= vColor.rgb;
    #endif
    ${lit ? '#ifndef USE_EMISSIVEMAP\n light += emissive;\n #endif' : ''}
    light = pressLight(toneMappingExposure * light);
    seen.rgb = pow(light, vec3(0.4545));
    seen.a = 0.0;
    #ifdef USE_FOG
      #ifdef FOG_EXP2
        seen.a = 1.0 - exp(-pow2(fogDensity * mvPosition.z));
      #else
        seen.a = smoothstep(fogNear, fogFar, -mvPosition.z);
      #endif
    #endif
  }`;

/**
 * Shared by all the lit and unlit kinds, as the corners have done the lighting. The colour arrives
 * ready for the screen, so a texel is brought there by a square root before the two are
 * multiplied: 0.5 at the corners and a texel of 0.25 give 0.5 × 0.5 = 0.25. Glow has to be added
 * as light, so the colour is squared, added to and rooted again: 0.6 with a glow of 0.28 gives
 * √(0.36 + 0.28) = 0.8. The picture's alpha must be in before the alpha test, and fog comes after
 * it, changing colour but not opacity.
 */
const FRAGMENT = /* glsl */ `
  uniform float opacity;
  uniform vec3 emissive;
  #include <uv_pars_fragment>
  #include <map_pars_fragment>
  #include <emissivemap_pars_fragment>
  #include <alphatest_pars_fragment>
  #ifdef USE_FOG
    uniform vec3 fogColor;
  #endif
  ${SEEN}
  void main() {
    vec4 diffuseColor = vec4(seen.rgb, opacity);
    #ifdef USE_MAP
      vec4 texel = texture2D(map, vMapUv);
      diffuseColor *= vec4(sqrt(texel.rgb), texel.a);
    #endif
    #ifdef USE_EMISSIVEMAP
      diffuseColor.rgb = sqrt(diffuseColor.rgb * diffuseColor.rgb + emissive * texture2D(emissiveMap, vEmissiveMapUv).rgb);
    #endif
    #include <alphatest_fragment>
    #ifdef USE_FOG
      diffuseColor.rgb = mix(diffuseColor.rgb, fogColor, seen.a);
    #endif
    gl_FragColor = diffuseColor;
  }`;

/** Turns the colours of light into those of the screen, nearly. */
const QUICK_COLOURS = 'gl_FragColor.rgb = sqrt(gl_FragColor.rgb);';

/** For all materials of the page. Before the first picture. */
export function lightAtCorners(): void {
  // Points and sprites keep the engine's shaders and lose just two steps at the end: tone mapping
  // is dropped, so the exposure no longer touches them, and the exact conversion of colours gives
  // way to a square root. A second call would change nothing here, since the replaced lines are
  // gone.
  for (const name of ['points', 'sprite'] as const) {
    const shader = ShaderLib[name];
    shader.fragmentShader = shader.fragmentShader
      .replace('#include <tonemapping_fragment>', '')
      .replace('#include <colorspace_fragment>', QUICK_COLOURS);
  }
  // Five names, but three different sources: lambert and phong share one, standard and physical
  // another. Phong therefore shows no highlights here, and physical shows nothing beyond what
  // roughness and metalness give.
  for (const [name, lit, shiny] of [
    ['basic', false, false],
    ['lambert', true, false],
    ['phong', true, false],
    ['standard', true, true],
    ['physical', true, true],
  ] as const) {
    // The entries are changed in place, and only their two sources. Their uniforms stay the
    // engine's, so the names declared in the new sources have to match those that the engine fills
    // in, such as diffuse, roughness or fogNear. A program compiled earlier would keep its old
    // source, which is why this has to come first.
    Object.assign(ShaderLib[name], { vertexShader: vertex(lit, shiny), fragmentShader: FRAGMENT });
  }
}
