// What lies behind the fight: the sector's nebula, its planet or sun, the stars that streak by, and its light.
import {
  AdditiveBlending,
  BackSide,
  BufferAttribute,
  BufferGeometry,
  type CanvasTexture,
  Color,
  DirectionalLight,
  DoubleSide,
  Group,
  HemisphereLight,
  type Material,
  Mesh,
  MeshBasicMaterial,
  PlaneGeometry,
  Points,
  PointsMaterial,
  RingGeometry,
  type Scene,
  ShaderMaterial,
  SphereGeometry,
  Sprite,
  SpriteMaterial,
} from 'three';
import { between, detail, paintTexture, softDot, sunPicture } from '../three/kit3d.ts';
import { makeDebris } from './debris.ts';
import { makeBandTexture, makeNebulaTexture } from './pictures.ts';
import { makePort } from './port.ts';
import { SECTORS, type Sector } from './waves.ts';

const STARS = 420;
/**
 * The nebula at index 2 is drawn with 1000 + 77 * 2 = 1154, so each sector has a seed of its own.
 */
const [FIRST_SEED, SEED_STEP] = [1000, 77];
const SUN_GLOW = '#ffa040';

/** A planet has day and night: its sun stands to the right. */
const VERTEX = /* glsl */ `
  varying vec3 at;
  varying vec3 facing;
  varying vec2 place;
  varying float lit;
  void main() {
    vec4 seen = modelViewMatrix * vec4(position, 1.0);
    at = seen.xyz;
    facing = normalMatrix * normal;
    place = uv;
    lit = dot(normalize(mat3(modelMatrix) * normal), normalize(vec3(0.8, 0.5, 0.2)));
    gl_Position = projectionMatrix * seen;
  }`;
/**
 * Puts a colour expression into a common frame. It may use `edge`, which is 1 where the surface
 * faces the camera and 0 at the outline. The two includes are needed because three.js does not add
 * tone mapping and colour space to a ShaderMaterial by itself.
 */
const shade = (colour: string) => /* glsl */ `
  uniform vec3 color;
  uniform sampler2D bands;
  varying vec3 at;
  varying vec3 facing;
  varying vec2 place;
  varying float lit;
  void main() {
    float edge = abs(dot(normalize(facing), normalize(at)));
    gl_FragColor = vec4(${colour}, 1.0);
    #include <tonemapping_fragment>
    #include <colorspace_fragment>
  }`;
/**
 * The night side keeps 5 percent of the bands' colour; the second term adds a rim that grows
 * towards the outline and fades in the dark.
 */
const GROUND = shade(`texture2D(bands, place).rgb * (0.05 + 0.95 * smoothstep(-0.15, 0.9, lit))
  + color * pow(1.0 - edge, 3.0) * smoothstep(-0.2, 0.8, lit)`);
/** Brightest at the planet's edge, it fades outwards. */
const AIR = shade('color * smoothstep(-0.5, 0.9, lit) * min(0.7, 2.6 * pow(edge, 2.5))');

/** How dense the planet's ring is at that distance from its middle. */
function ringDensity(far: number): number {
  const smooth = (from: number, to: number) => {
    const t = Math.min(1, Math.max(0, (far - from) / (to - from)));
    return t * t * (3 - 2 * t);
  };
  // The product of the sines lies between -1 and 1, so the grooves stay between 0.1 and 1.
  const grooves = 0.55 + 0.45 * Math.sin(38 * far) * Math.sin(11 * far);
  // Nothing shows inside 1.35 or beyond 2.25, so the mesh from 1.3 to 2.3 has no hard edge.
  return 0.45 * grooves * smooth(1.35, 1.45) * (1 - smooth(2.1, 2.25));
}

/**
 * Outer radius of the mesh and of the picture alike; RingGeometry lays its texture over that full
 * width, so the two must agree.
 */
const RING_SIZE = 2.3;
const ringPicture = (): CanvasTexture =>
  paintTexture(1024, (c) => {
    const light = c.createRadialGradient(512, 512, 0, 512, 512, 512);
    for (let step = 0; step <= 240; step += 1) {
      light.addColorStop(step / 240, `rgba(255,255,255,${ringDensity((RING_SIZE * step) / 240).toFixed(3)})`);
    }
    c.fillStyle = light;
    c.fillRect(0, 0, 1024, 1024);
  });

export interface Space {
  setSector(sector: Sector): void;
  /** The stars stand still while the game does. */
  step(dt: number, moves: boolean): void;
}

export function makeSpace(scene: Scene): Space {
  const around = new HemisphereLight('#c8d8ff', '#1a0830', 1.1);
  const key = new DirectionalLight('#ffffff', 2.6);
  key.position.set(6, 14, 4);
  const rim = new DirectionalLight('#ffffff', 1.6);
  rim.position.set(-8, 4, -10);
  scene.add(around, key, rim);

  const clouds = new MeshBasicMaterial({ depthWrite: false, fog: false });
  const nebula = new Mesh(new PlaneGeometry(520, 520).rotateX(-Math.PI / 2), clouds);
  nebula.position.set(0, -90, -60);
  // Drawn before what has the default order, and without writing depth, so the rest of the scene
  // covers it.
  nebula.renderOrder = -2;
  scene.add(nebula);
  const nebulas = new Map<Sector, CanvasTexture>();

  const sun = new MeshBasicMaterial({ color: new Color(1.6, 1.5, 1.4) });
  const airColour = new Color();
  const bands: { value: CanvasTexture | null } = { value: null };
  // Ground and air share these objects, so a change to `airColour` or `bands.value` reaches both
  // shaders without touching the materials.
  const uniforms = { color: { value: airColour }, bands };
  const ground = new ShaderMaterial({ uniforms, vertexShader: VERTEX, fragmentShader: GROUND });
  const ball = new Mesh<SphereGeometry, Material>(new SphereGeometry(1, detail(64), detail(40)), ground);
  // Only the inner side of this larger ball is drawn, so the planet hides its middle and the glow
  // is left around the edge.
  const air = new ShaderMaterial({
    uniforms,
    vertexShader: VERTEX,
    fragmentShader: AIR,
    side: BackSide,
    transparent: true,
    depthWrite: false,
    blending: AdditiveBlending,
  });
  const shell = new Mesh(new SphereGeometry(1.22, detail(64), detail(40)), air);
  const dust = new MeshBasicMaterial({
    map: ringPicture(),
    transparent: true,
    depthWrite: false,
    side: DoubleSide,
  });
  const ring = new Mesh(new RingGeometry(1.3, RING_SIZE, 96), dust);
  ring.rotation.x = -Math.PI / 2;
  const corona = new Sprite(
    new SpriteMaterial({
      map: sunPicture(),
      color: SUN_GLOW,
      transparent: true,
      depthWrite: false,
      blending: AdditiveBlending,
    }),
  );
  corona.scale.setScalar(9);
  const planet = new Group();
  planet.add(ball, shell, ring, corona);
  scene.add(planet);

  const places = new BufferAttribute(new Float32Array(3 * STARS), 3);
  for (let star = 0; star < STARS; star += 1) {
    places.setXYZ(star, between(-60, 60), between(-70, -3), between(-120, 30));
  }
  const stars = new Points(
    new BufferGeometry().setAttribute('position', places),
    new PointsMaterial({
      size: 0.5,
      map: softDot(),
      color: '#cfe6ff',
      transparent: true,
      opacity: 0.7,
      depthWrite: false,
      blending: AdditiveBlending,
    }),
  );
  // three.js works out the bounds of the points once and would not follow the moving stars, so the
  // whole cloud could vanish while some are in view.
  stars.frustumCulled = false;
  scene.add(stars);

  const debris = makeDebris(scene);
  const driftPort = makePort(scene);
  let current: Sector | undefined;

  function paintPlanet(sector: Sector, index: number): void {
    const isSun = !sector.planet;
    if (sector.planet) {
      // A texture holds graphics memory until it is disposed of. The nebulas are kept for each
      // sector instead and not painted again.
      bands.value?.dispose();
      bands.value = makeBandTexture(...sector.planet, 50 + index);
    } else sun.map ??= makeBandTexture('#ffe27a', '#ff5a10', 91);
    ball.material = isSun ? sun : ground;
    ring.visible = sector.ring !== undefined;
    dust.color.set(sector.ring ?? '#ffffff');
    corona.visible = isSun;
    airColour.set(isSun ? SUN_GLOW : sector.rim);
    planet.scale.setScalar(isSun ? 9 : 11);
    const side = index % 2 ? 1 : -1;
    planet.position.set(30 * side, -60, -75);
    // So that the ring lies aslant for those who look down on it.
    planet.rotation.set(-0.35, 0, 0.42 * side);
  }

  return {
    setSector(sector) {
      // Compared by identity, as in `indexOf` below: the sector has to be an entry of `SECTORS`
      // itself, for a copy gets index -1.
      if (sector === current) return;
      current = sector;
      const index = SECTORS.indexOf(sector);
      if (!nebulas.has(sector)) {
        nebulas.set(sector, makeNebulaTexture(sector.nebula, FIRST_SEED + SEED_STEP * index));
      }
      clouds.map = nebulas.get(sector) as CanvasTexture;
      // Needed when the map goes from none to a texture, as the shader is then compiled anew.
      clouds.needsUpdate = true;
      key.color.set(sector.key);
      rim.color.set(sector.rim);
      paintPlanet(sector, index);
      debris.paint(sector.nebula[1]);
    },
    step(dt, moves) {
      if (clouds.map) clouds.map.offset.y += 0.012 * dt;
      ball.rotation.y += 0.03 * dt;
      // Nebula and planet keep moving when the game stands still; debris, port and stars wait.
      if (!moves) return;
      debris.step(dt);
      driftPort(dt);
      for (let star = 0; star < STARS; star += 1) {
        // Seven speeds from 16 to 40 units a second. Past z 40 a star starts again at -120, so the
        // fastest needs 160 / 40 = 4 seconds for the whole way.
        const z = places.getZ(star) + (16 + 4 * (star % 7)) * dt;
        places.setZ(star, z > 40 ? -120 : z);
      }
      places.needsUpdate = true;
    },
  };
}
