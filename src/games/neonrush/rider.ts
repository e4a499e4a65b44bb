// The rider on their board, seen from behind, and the ribbon of light that the board leaves.
import {
  AdditiveBlending,
  BoxGeometry,
  BufferAttribute,
  BufferGeometry,
  CapsuleGeometry,
  type Color,
  CylinderGeometry,
  DoubleSide,
  DynamicDrawUsage,
  ExtrudeGeometry,
  Group,
  Mesh,
  MeshBasicMaterial,
  MeshStandardMaterial,
  PointLight,
  type Scene,
  Shape,
  SphereGeometry,
} from 'three';
import { detail, FRUGAL, join, type Part } from '../three/kit3d.ts';
import type { Run } from './rules.ts';

/**
 * How many past places of the board the ribbon remembers. Each one becomes a pair of vertices, so
 * the buffers hold 6 * 26 = 156 numbers, and 25 quads join the pairs.
 */
const POINTS = 26;
const PINK = '#ff3fd2';

/** Pointed at the nose, and with soft edges. */
function deck(wide: number, long: number, thick: number): BufferGeometry {
  const [w, l] = [wide / 2, long / 2];
  const outline = new Shape();
  outline.moveTo(-0.8 * w, -l);
  outline.quadraticCurveTo(0, -1.08 * l, 0.8 * w, -l);
  outline.quadraticCurveTo(1.06 * w, -0.3 * l, w, 0.35 * l);
  outline.quadraticCurveTo(0.75 * w, 0.9 * l, 0, 1.12 * l);
  outline.quadraticCurveTo(-0.75 * w, 0.9 * l, -w, 0.35 * l);
  outline.quadraticCurveTo(-1.06 * w, -0.3 * l, -0.8 * w, -l);
  // The bevel adds 0.02 to the thickness at both faces, which is why the depth below is less by
  // 0.04: a deck of 0.12 is 0.08 of depth and two bevels.
  const soft = { bevelThickness: 0.02, bevelSize: 0.03, bevelSegments: 1, curveSegments: detail(10, 5) };
  // The outline lies in x and y with its nose at +y. This turn lays it flat, so that the nose
  // points to -z, where the road comes from, and the thickness goes up.
  return new ExtrudeGeometry(outline, { depth: thick - 0.04, ...soft }).rotateX(-Math.PI / 2);
}

const limb = (radius: number, length: number) => new CapsuleGeometry(radius, length, 3, detail(10, 6));
/**
 * Radius 1, so each part made from it has to state its own size.
 */
const ball = () => new SphereGeometry(1, detail(20, 9), detail(14, 7));

function bodyShape(): BufferGeometry {
  const [jacket, dark, white] = ['#4a35b0', '#221a4e', '#d8dcf0'];
  return join([
    { shape: limb(0.27, 0.34), colour: jacket, at: [0, 0.28, 0], turn: [-0.16, 0, 0], size: [1.16, 1, 0.85] },
    { shape: ball(), colour: dark, at: [0, -0.1, 0.03], size: [0.27, 0.18, 0.22] },
    { shape: new CylinderGeometry(0.17, 0.21, 0.1, detail(14, 7)), colour: white, at: [0, 0.6, -0.07] },
    ...([-1, 1] as const).flatMap((side): Part[] => [
      { shape: limb(0.125, 0.3), colour: dark, at: [0.19 * side, -0.3, -0.02], turn: [0.25, 0, 0.3 * side] },
      { shape: ball(), colour: white, at: [0.25 * side, -0.62, 0], size: [0.13, 0.11, 0.2] },
      { shape: limb(0.1, 0.45), colour: jacket, at: [0.44 * side, 0.26, -0.02], turn: [0, 0, -0.5 * side] },
      { shape: ball(), colour: white, at: [0.6 * side, 0.54, -0.02], size: 0.115 },
    ]),
  ]);
}

export interface Rider {
  draw(run: Run, clock: number, dt: number): void;
  clearTrail(): void;
}

/** `board` is the colour of its light, and may change. */
export function makeRider(scene: Scene, board: Color): Rider {
  const cloth = new MeshStandardMaterial({ vertexColors: true, roughness: 0.55, emissive: '#16053a' });
  const metal = new MeshStandardMaterial({ vertexColors: true, metalness: 0.6, roughness: 0.28 });
  // Without a colour until the first draw, which copies the board's. Strip and thrusters share it,
  // so one copy per frame recolours them all.
  const glow = new MeshBasicMaterial();
  const pink = new MeshBasicMaterial({ color: PINK });
  // Takes red from 1 to 1.5, more than a hex colour can state.
  pink.color.multiplyScalar(1.5);

  const slab = new Mesh(join([{ shape: deck(1.1, 2.1, 0.12), colour: '#2a2a48' }]), metal);
  slab.position.y = 0.3;
  // Wider than the slab by 0.07 on either side and just below it, so it shows as a rim of light.
  const strip = new Mesh(deck(1.24, 2.24, 0.05), glow);
  strip.position.y = 0.24;
  const body = new Group();
  const pack = join([
    { shape: new BoxGeometry(0.42, 0.5, 0.2), colour: '#1c1638' },
    { shape: limb(0.07, 0.3), colour: '#8d93b8', at: [-0.2, 0, 0.08] },
    { shape: limb(0.07, 0.3), colour: '#8d93b8', at: [0.2, 0, 0.08] },
  ]);
  const lights = join([
    { shape: new BoxGeometry(0.22, 0.05, 0.03), at: [0, 0.12, 0.11] },
    { shape: new BoxGeometry(0.22, 0.05, 0.03), at: [0, 0, 0.11] },
    { shape: new BoxGeometry(0.22, 0.05, 0.03), at: [0, -0.12, 0.11] },
  ]);
  const backpack = new Group().add(new Mesh(pack, metal), new Mesh(lights, pink));
  backpack.position.set(0, 0.32, 0.3);
  body.add(new Mesh(bodyShape(), cloth), backpack);
  const helmet = join([
    { shape: ball(), colour: '#e6e9fa', size: [0.27, 0.28, 0.29] },
    { shape: new BoxGeometry(0.05, 0.1, 0.42), colour: '#4a35b0', at: [0, 0.25, 0.02], turn: [0.12, 0, 0] },
    ...([-1, 1] as const).map((side) => ({
      shape: new CylinderGeometry(0.09, 0.09, 0.06, detail(12, 6)).rotateZ(Math.PI / 2),
      colour: '#4a35b0',
      at: [0.27 * side, 0, 0] as const,
    })),
  ]);
  // Not a child of the body, whose height is squashed in a slide: the helmet keeps its shape and
  // is only moved down.
  const head = new Mesh(helmet, metal);
  const visor = new Mesh(new BoxGeometry(0.42, 0.1, 0.1), pink);
  visor.position.set(0, 0.03, -0.26);
  head.add(visor);

  const thrusters = [-0.35, 0.35].map((x) => {
    const thruster = new Mesh(new SphereGeometry(0.13, 10, 8), glow);
    thruster.position.set(x, 0.28, 0.95);
    return thruster;
  });
  const lamp = new PointLight('#ffffff', 3, 6);
  lamp.position.y = 0.4;
  const bubble = new Mesh(
    new SphereGeometry(1.4, detail(28, 14), detail(18, 10)),
    new MeshBasicMaterial({
      ...{
        color: '#66e0ff',
        transparent: true,
        opacity: 0.18,
        depthWrite: false,
        blending: AdditiveBlending,
      },
    }),
  );
  bubble.position.y = 1.1;
  const rider = new Group().add(slab, strip, body, head, ...thrusters, lamp, bubble);
  scene.add(rider);

  // Pairs of points, one on each edge of the ribbon, and its light, which fades to nothing.
  const edges = new BufferAttribute(new Float32Array(6 * POINTS), 3).setUsage(DynamicDrawUsage);
  // Under additive blending black adds nothing, so darker vertex colours are enough to fade the
  // ribbon out.
  const shades = new BufferAttribute(new Float32Array(6 * POINTS), 3).setUsage(DynamicDrawUsage);
  const ribbon = new BufferGeometry().setAttribute('position', edges).setAttribute('color', shades);
  // Two triangles between a pair and the next: pair 0 gives 0, 1, 2 and 2, 1, 3, pair 1 gives 2,
  // 3, 4 and 4, 3, 5. The last pair only closes the quad before it.
  ribbon.setIndex(
    Array.from({ length: POINTS - 1 }, (_, pair) =>
      [0, 1, 2, 2, 1, 3].map((corner) => 2 * pair + corner),
    ).flat(),
  );
  const light = { vertexColors: true, transparent: true, depthWrite: false, blending: AdditiveBlending };
  const trail = new Mesh(ribbon, new MeshBasicMaterial({ ...light, side: DoubleSide }));
  // The vertices move every frame while the bounds used for culling would stay as first computed,
  // and the ribbon could vanish while in view.
  trail.frustumCulled = false;
  // Added to the scene and not to the rider, because its points are places in the scene already
  // and it should not blink or lean with them.
  scene.add(trail);
  /** Where the board was, the latest first. */
  const [wereX, wereY] = [new Float32Array(POINTS), new Float32Array(POINTS)];
  // How many remembered places count. Entries from here on are stale and must not be read.
  let known = 0;
  let squash = 1;

  function drawTrail({ x, height, step, state }: Run): void {
    trail.visible = state !== 'dead';
    // Shifts the history by one place for each drawn frame; the oldest falls off the end and index
    // 0 is free for the present one.
    wereX.copyWithin(1, 0);
    wereY.copyWithin(1, 0);
    wereX[0] = x;
    wereY[0] = height + 0.3;
    known = Math.min(POINTS, known + 1);
    for (let pair = 0; pair < POINTS; pair += 1) {
      // Pairs beyond the known history repeat its oldest place. Right after a clear they all take
      // the present one, and the ribbon runs straight back.
      const point = Math.min(pair, known - 1);
      // Spaced by the last step of the road, plus 0.25 so that the ribbon keeps a length when the
      // road stands still: the last pair is then at 0.9 + 6.25 = 7.15.
      const z = 0.9 + pair * step + 0.25 * pair;
      // Falls with the square: 0.45 at the board, about 0.11 at pair 13, almost nothing at pair
      // 25.
      const strength = (FRUGAL ? 0.25 : 0.45) * (1 - pair / POINTS) ** 2;
      for (const side of [0, 1]) {
        const corner = 2 * pair + side;
        edges.setXYZ(corner, (wereX[point] as number) + 0.28 * (2 * side - 1), wereY[point] as number, z);
        shades.setXYZ(corner, board.r * strength, board.g * strength, board.b * strength);
      }
    }
    edges.needsUpdate = shades.needsUpdate = true;
  }

  return {
    clearTrail() {
      // The arrays can stay as they are, since only known entries are read. Without this the
      // ribbon would reach back to where the last run was.
      known = 0;
    },
    draw(run, clock, dt) {
      const { x, height, tilt, slide, state, grace, powers } = run;
      const isShielded = powers.shield > 0;
      // Hidden in every other twelfth of a second, so six blinks a second during grace. With a
      // shield the bubble alone tells of it.
      const blinks = grace > 0 && !isShielded && Math.floor(12 * clock) % 2 === 0;
      rider.visible = state !== 'dead' && !blinks;
      rider.position.set(x, height + 0.06 * Math.sin(6 * clock), 0);
      rider.rotation.set(height > 0.1 ? -0.25 : 0, 0, tilt);
      // Covers a share of the gap that grows with dt: 0.3 of it at 1/60 s, so a slide takes 1 to
      // 0.835 in its first frame. The cap at 1 keeps a long frame from overshooting.
      squash += ((slide > 0 ? 0.45 : 1) - squash) * Math.min(1, 18 * dt);
      body.scale.y = squash;
      // Body and head sink along with the squash: the body's centre goes from 1.15 to 0.82, and
      // the head below from 1.97 to about 1.26.
      body.position.y = 0.55 + 0.6 * squash;
      head.position.set(0, body.position.y + 0.7 * squash + 0.12, -0.1);
      // Copied afresh each frame, so the factor does not pile up and a change of the board's
      // colour shows at once.
      glow.color.copy(board).multiplyScalar(1.5);
      lamp.color.copy(board);
      lamp.intensity = 3 + 0.6 * Math.sin(30 * clock);
      for (const thruster of thrusters) thruster.scale.setScalar(1 + 0.25 * Math.sin(40 * clock));
      bubble.visible = isShielded || grace > 0;
      bubble.scale.setScalar(1 + 0.04 * Math.sin(8 * clock));
      drawTrail(run);
    },
  };
}
