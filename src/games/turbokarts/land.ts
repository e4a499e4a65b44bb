// The land round a track: ground, light, sky and the far skyline, and what fills the air.
import {
  AdditiveBlending,
  BackSide,
  BufferGeometry,
  type CanvasTexture,
  CylinderGeometry,
  DirectionalLight,
  Float32BufferAttribute,
  Fog,
  HemisphereLight,
  Mesh,
  MeshBasicMaterial,
  MeshStandardMaterial,
  type PerspectiveCamera,
  Points,
  PointsMaterial,
  RingGeometry,
  type Scene,
  Sprite,
  SpriteMaterial,
} from 'three';
import {
  between,
  detail,
  FRUGAL,
  modulo,
  paintTexture,
  skyDome,
  softDot,
  sunPicture,
} from '../three/kit3d.ts';
import { TRACKS, type Track } from './tracks.ts';

/** Metres that one picture of the ground covers. */
const TILE = 24;
/**
 * Reach of the ground in metres, also handed to the sky dome. It has to stay below the camera's
 * far plane, 800 in play.ts, and beyond the fog's end at 420, so that the rim of the ground is
 * plain fog colour.
 */
const FAR = 700;
const MOTES = 260;
const MOTE_ROOM = 46;

interface Look {
  /** From the sky, from the ground and from the sun: snow is white only in white light. */
  lights: readonly [string, string, string];
  /** Hills behind hills, the farthest first: their colour, height and step, and how jagged they are. */
  hills: readonly (readonly [colour: string, tall: number, step: number, jagged: number])[];
  sun: string;
  mote: string;
  /** What the ground shines by itself, as snow does in the shade. */
  glow: string;
  /** How fast what floats in the air falls. */
  falls: number;
}

/**
 * In the order of TRACKS, as are the grounds in makeLand, so a further track needs an entry in
 * both. A negative falls makes the motes rise.
 */
const LOOKS: readonly Look[] = [
  {
    lights: ['#ffe2c0', '#5a4030', '#ffd2a0'],
    hills: [
      ['#f2a470', 150, 90, 0],
      ['#dd8050', 100, 60, 0],
      ['#c26a42', 54, 44, 0],
    ],
    sun: '#fff0b8',
    mote: '#ffe0a8',
    glow: '#000000',
    falls: 0.1,
  },
  {
    lights: ['#ffe2c0', '#5a4030', '#ffd2a0'],
    hills: [
      ['#2e1266', 170, 26, 0],
      ['#220c50', 120, 20, 0],
      ['#170838', 70, 16, 0],
    ],
    sun: '#e8dcff',
    mote: '#8a6cff',
    glow: '#0a0618',
    falls: -0.3,
  },
  {
    lights: ['#d4e4fa', '#8fa6c8', '#f4e6d4'],
    hills: [
      ['#b4d2f0', 190, 110, 1],
      ['#9cc0e6', 130, 80, 1],
      ['#c8dcf0', 60, 60, 1],
    ],
    sun: '#ffffff',
    mote: '#ffffff',
    // Any brighter, and it would bloom where things do.
    glow: FRUGAL ? '#4a5468' : '#0c121c',
    falls: 2.4,
  },
];

/**
 * Kept nearly white because the material multiplies it by the track's ground colour; that is how
 * two tracks can share it.
 */
const groundTexture = () =>
  paintTexture(
    512,
    (c) => {
      c.fillStyle = '#f4f4f4';
      c.fillRect(0, 0, 512, 512);
      for (let blotch = 0; blotch < 150; blotch += 1) {
        const [x, y, r] = [512 * Math.random(), 512 * Math.random(), 14 + 60 * Math.random()];
        const light = Math.random() < 0.4 ? '255,255,255' : '90,70,90';
        // Over the edges too, so that the pictures join.
        for (const [left, top] of [
          [0, 0],
          [512, 0],
          [0, 512],
          [-512, 0],
          [0, -512],
        ] as const) {
          // A copy one picture's width away supplies what the edge cuts off: a blotch at x = 500
          // with r = 40 reaches 540, and its copy at -12 fills the strip up to 28 on the left.
          const soft = c.createRadialGradient(x + left, y + top, 0, x + left, y + top, r);
          soft.addColorStop(0, `rgba(${light},0.12)`);
          soft.addColorStop(1, `rgba(${light},0)`);
          c.fillStyle = soft;
          c.fillRect(x + left - r, y + top - r, 2 * r, 2 * r);
        }
      }
      for (let stone = 0; stone < 260; stone += 1) {
        const [x, y, r] = [512 * Math.random(), 512 * Math.random(), 1 + 2.4 * Math.random()];
        c.fillStyle = 'rgba(60,40,50,0.3)';
        c.fillRect(x, y, 1.6 * r, r);
        c.fillStyle = 'rgba(255,255,255,0.5)';
        c.fillRect(x, y - 1, 1.6 * r, 1);
      }
    },
    [1, 1],
  );

/** Snow with drifts, blue in their shade, and crystals that glitter. */
const snowTexture = () =>
  paintTexture(
    512,
    (c) => {
      c.fillStyle = '#ffffff';
      c.fillRect(0, 0, 512, 512);
      for (let drift = 0; drift < 60; drift += 1) {
        const [x, y, wide] = [512 * Math.random(), 512 * Math.random(), between(40, 130)];
        for (const left of [x - 512, x, x + 512]) {
          for (const top of [y - 512, y, y + 512]) {
            c.save();
            c.translate(left, top);
            // Flattens the round gradient: a drift that reaches 100 sideways reaches only 30 up
            // and down. Without save and restore the scale would pile up from copy to copy.
            c.scale(1, 0.3);
            const shade = c.createRadialGradient(0, 0, 0, 0, 0, wide);
            shade.addColorStop(0, 'rgba(120,168,232,0.26)');
            shade.addColorStop(0.7, 'rgba(140,186,240,0.12)');
            shade.addColorStop(1, 'rgba(150,190,240,0)');
            c.fillStyle = shade;
            c.fillRect(-wide, -wide, 2 * wide, 2 * wide);
            c.restore();
          }
        }
      }
      c.fillStyle = '#ffffff';
      for (let crystal = 0; crystal < 500; crystal += 1) {
        c.fillRect(512 * Math.random(), 512 * Math.random(), 2, 1.4);
      }
    },
    [1, 1],
  );

/** Rings about the middle, wide apart far away. */
function groundShape(): BufferGeometry {
  const disc = new RingGeometry(0, 1, detail(32, 16), detail(14, 9)).rotateX(-Math.PI / 2);
  const at = disc.getAttribute('position');
  const pictures = disc.getAttribute('uv');
  for (let corner = 0; corner < at.count; corner += 1) {
    const far = Math.hypot(at.getX(corner), at.getZ(corner));
    // The corner is multiplied by this, so its distance grows with the cube: halfway out lands at
    // 700 × 0.125 = 87.5 m, the rim at 700. That keeps the rings dense near the camera.
    const stretch = FAR * far * far;
    at.setXYZ(corner, at.getX(corner) * stretch, 0, at.getZ(corner) * stretch);
    pictures.setXY(corner, at.getX(corner) / TILE, -at.getZ(corner) / TILE);
  }
  return disc;
}

/** Once round the horizon. */
function paintSkyline(c: CanvasRenderingContext2D, { hills }: Look, { fog, night }: Track): void {
  const [wide, high] = [c.canvas.width, c.canvas.height];
  for (const [colour, tall, step, jagged] of hills) {
    // Each row of hills is a closed shape standing on the lower edge, filled from its own colour
    // down to the fog's, so that its foot melts into the fogged ground.
    const shade = c.createLinearGradient(0, high - tall, 0, high);
    shade.addColorStop(0, colour);
    shade.addColorStop(1, fog);
    c.fillStyle = shade;
    c.beginPath();
    c.moveTo(0, high);
    // The outline starts and ends at this height because the two sides of the picture meet on the
    // cylinder. For a row 150 tall in a picture 256 high it is y = 181.
    const first = high - tall * 0.5;
    c.lineTo(0, first);
    let x = 0;
    while (x < wide - step) {
      const up = high - tall * between(0.35, 1);
      if (jagged) {
        x += step * between(0.5, 1.2);
        c.lineTo(x, up);
        c.lineTo(x + 0.5 * step, high - tall * between(0.25, 0.45));
        x += 0.5 * step;
      } else {
        // Flat tops: tables of rock, or houses.
        const slope = night ? 0 : 0.16 * step;
        // At least 0.6 of a step, while the two slopes together take at most 0.32, so the flat top
        // cannot turn inside out.
        const long = step * between(0.6, 1.5);
        c.lineTo(x + slope, up);
        c.lineTo(x + long - slope, up);
        c.lineTo(x + long, high - tall * (night ? 0.3 : 0.22));
        x += long + (night ? 0.2 : 0.5) * step * Math.random();
        c.lineTo(x, high - tall * (night ? 0.3 : 0.22));
      }
    }
    c.lineTo(wide, first);
    c.lineTo(wide, high);
    c.fill();
    if (!night) continue;
    // Lit windows go on before the next row is painted, so that nearer houses cover those behind.
    for (let window = 0; window < 500; window += 1) {
      c.fillStyle = ['#ffd98a', '#22e6ff', '#ff7af4'][window % 3] as string;
      c.globalAlpha = between(0.1, 0.6);
      c.fillRect(wide * Math.random(), high - tall * 0.75 * Math.random(), 2, 3);
    }
    // The next row would otherwise be filled with the last window's faintness.
    c.globalAlpha = 1;
  }
}

export interface Land {
  build(index: number): void;
  /** Once a frame. */
  follow(camera: PerspectiveCamera, clock: number): void;
}

/**
 * Makes everything once, all the skylines included. After that build only recolours, swaps the
 * ground picture and shows or hides, and follow only moves things. The whites given here are
 * placeholders for build, which has to run before the first frame.
 */
export function makeLand(scene: Scene): Land {
  const fog = new Fog('#ffffff', 80, 420);
  scene.fog = fog;
  const dome = skyDome(scene, '#ffffff', '#ffffff', FAR);
  const [around, sunlight] = [new HemisphereLight(), new DirectionalLight()];
  sunlight.position.set(-40, 60, -20);
  scene.add(around, sunlight);

  const sand = groundTexture();
  const grounds = [sand, sand, snowTexture()];
  const soil = new MeshStandardMaterial({ map: sand, roughness: 1 });
  // Always behind the road that lies on it, also where both are far away.
  Object.assign(soil, { polygonOffset: true, polygonOffsetFactor: 2, polygonOffsetUnits: 40 });
  const ground = new Mesh(groundShape(), soil);
  ground.position.y = -0.02;
  ground.frustumCulled = false;
  // After the road and all that stands on it, so that nothing is painted that something else hides.
  ground.renderOrder = 1;

  // An open tube with a radius of 610, which follow puts at y = 38, so it spans -12 to 88. A hill
  // 190 tall in the 256-high picture is about 74 m, its top near y = 62.
  const band = new CylinderGeometry(FAR - 90, FAR - 90, 100, FRUGAL ? 24 : 48, 1, true);
  const skylines = LOOKS.map((look, index) => {
    const map = paintTexture([4096, 256], (c) => paintSkyline(c, look, TRACKS[index] as Track));
    const material = new MeshBasicMaterial({
      map,
      fog: false,
      side: BackSide,
      transparent: true,
      depthWrite: false,
    });
    const mesh = new Mesh(band, material);
    // Three draws see-through things after solid ones and sorts each group by renderOrder. At -0.5
    // the skyline comes before the sun, motes and stars, which keep 0; at 2 it comes after them.
    mesh.renderOrder = FRUGAL ? 2 : -0.5;
    mesh.frustumCulled = false;
    return mesh;
  });

  const sun = new Sprite(
    new SpriteMaterial({ map: sunPicture(), blending: AdditiveBlending, fog: false, depthWrite: false }),
  );
  sun.scale.setScalar(FRUGAL ? 240 : 400);

  const places = Array.from({ length: MOTES }, () => [0, 0, 0].map(() => MOTE_ROOM * Math.random()));
  const at = new Float32BufferAttribute(new Float32Array(3 * MOTES), 3);
  const air = new PointsMaterial({ size: 0.16, map: softDot(), transparent: true, depthWrite: false });
  const motes = new Points(new BufferGeometry().setAttribute('position', at), air);
  // Three works out the bounds only once, so the motes would vanish when the camera has left the
  // place where they first were.
  motes.frustumCulled = false;

  const stars = new Float32BufferAttribute(
    Array.from({ length: 400 }, () => {
      const [way, up] = [2 * Math.PI * Math.random(), between(0.12, 1.4)];
      return [Math.cos(way) * Math.cos(up), Math.sin(up), Math.sin(way) * Math.cos(up)].map(
        (part) => 600 * part,
      );
    }).flat(),
    3,
  );
  const night = new Points(
    new BufferGeometry().setAttribute('position', stars),
    new PointsMaterial({ size: 4, map: softDot(), transparent: true, depthWrite: false, fog: false }),
  );
  night.frustumCulled = false;
  scene.add(ground, ...skylines, sun, motes, night);

  let look = LOOKS[0] as Look;
  return {
    build(index) {
      const track = TRACKS[index] as Track;
      look = LOOKS[index] as Look;
      dome.colours.top.set(track.sky[0]);
      dome.colours.bottom.set(track.sky[1]);
      fog.color.set(track.fog);
      soil.map = grounds[index] as CanvasTexture;
      soil.color.set(track.ground);
      soil.emissive.set(look.glow);
      const [above, below, straight] = look.lights;
      around.color.set(above);
      around.groundColor.set(below);
      sunlight.color.set(straight);
      around.intensity = track.night ? 0.5 : 1.2;
      sunlight.intensity = track.night ? 0.4 : 2.4;
      sun.material.color.set(look.sun);
      air.color.set(look.mote);
      night.visible = track.night;
      for (const [at, skyline] of skylines.entries()) skyline.visible = at === index;
    },
    follow({ position: { x, y, z } }, clock) {
      ground.position.set(x, -0.02, z);
      // Shifts the picture against the ground's own movement, so that it lies still in the world.
      // Whole pictures can be dropped because it repeats: at x = 30 the shift is 30 / 24 = 1.25,
      // kept as 0.25.
      soil.map?.offset.set(modulo(x / TILE, 1), modulo(-z / TILE, 1));
      for (const skyline of skylines) skyline.position.set(x, 38, z);
      // About 627 m from the camera, still within its far plane; moving along keeps the sun in one
      // place in the sky.
      sun.position.set(x - 250, y + 130, z - 560);
      night.position.set(x, y, z);
      for (const [index, [a = 0, b = 0, c = 0]] of places.entries()) {
        const sway = Math.sin(clock + index);
        // Wraps each mote into a square round the camera without carrying it along: with a = 10
        // and no sway, a camera at x = 4 gives 6 - 23 = -17 and one at 5 gives -18, world x = -13
        // both times.
        const left = modulo(a + sway - x, MOTE_ROOM) - MOTE_ROOM / 2;
        // Height is wrapped to 12 above y = 0, whatever the camera's height. Snow, at 2.4, falls
        // through it once in 5 units of clock.
        const up = modulo(b - look.falls * clock, 12);
        at.setXYZ(index, x + left, up, z + modulo(c - z, MOTE_ROOM) - MOTE_ROOM / 2);
      }
      at.needsUpdate = true;
    },
  };
}
