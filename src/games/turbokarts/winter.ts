// What makes the snowy track a place where people live: cabins with lit windows, snowmen, drifts and frozen ponds.
import {
  BoxGeometry,
  type BufferGeometry,
  CircleGeometry,
  Color,
  ConeGeometry,
  CylinderGeometry,
  IcosahedronGeometry,
  SphereGeometry,
} from 'three';
import { detail, FRUGAL, join, type Part } from '../three/kit3d.ts';

const [SNOW, SHADE] = ['#f8fbff', '#d3e3f7'];

/** About 5 metres wide. The door looks along z. */
export function cabinShape(): BufferGeometry {
  const logs = ['#8a5232', '#7a4628'];
  const log = new BoxGeometry(5, 0.5, 4);
  // Channels above 1 are brighter than a hex string can express, which is why the panes take a
  // Color.
  const light = new Color(2.2, 1.5, 0.55);
  // Four sides make a pyramid with its corners on the axes. The eighth of a turn sets its sides
  // along the walls, and it is baked in before `size` stretches x and z. Half a side is 3.1 * cos
  // 45° = 2.19, so 1.36 gives 2.98 against a wall at 2.5: eaves of about half a metre.
  const roof = new CylinderGeometry(0.01, 3.1, 2.1, 4, 1).rotateY(Math.PI / 4);
  // The rows stack without gaps from 0 to 2.5. Odd ones are 3% narrower, so that the logs show as
  // ledges.
  const parts: Part[] = [0, 1, 2, 3, 4].map((row) => ({
    shape: log,
    colour: logs[row % 2] as string,
    at: [0, 0.25 + 0.5 * row, 0],
    size: row % 2 ? [0.97, 1, 0.97] : 1,
  }));
  parts.push(
    { shape: roof, colour: '#5a3424', at: [0, 3.4, 0], size: [1.36, 1, 1.14] },
    { shape: roof, colour: SNOW, at: [0, 3.66, 0], size: [1.34, 0.96, 1.12] },
    { shape: new BoxGeometry(0.7, 2, 0.7), colour: '#8f8791', at: [1.3, 4.1, -0.4] },
    { shape: new BoxGeometry(0.86, 0.24, 0.86), colour: SNOW, at: [1.3, 5.15, -0.4] },
    { shape: new BoxGeometry(0.95, 1.7, 0.1), colour: '#c23a34', at: [0, 0.85, 2.02] },
  );
  // Doors and panes are centred just outside the wall, so their faces stand 6 or 7 centimetres
  // proud and do not flicker against it.
  const pane = new BoxGeometry(0.85, 0.8, 0.1);
  for (const x of [-1.6, 1.6]) parts.push({ shape: pane, colour: light, at: [x, 1.45, 2.02] });
  for (const side of [-1, 1]) {
    parts.push({ shape: pane, colour: light, at: [2.51 * side, 1.45, 0], turn: [0, Math.PI / 2, 0] });
  }
  return join(parts);
}

export function snowmanShape(): BufferGeometry {
  // One ball of radius 1 serves for body, head and eyes, so each `size` below is a radius. The
  // lowest one reaches from -0.15 to 1.35, a little into the ground.
  const ball = new SphereGeometry(1, detail(14, 7), detail(10, 5));
  // Its thin end is the hand. Tilted by 1.1 radians, the thick end lands near x = 0.35, hidden
  // inside the middle ball of radius 0.54.
  const arm = new CylinderGeometry(0.03, 0.05, 0.9, 4);
  return join([
    { shape: ball, colour: SNOW, at: [0, 0.6, 0], size: 0.75 },
    { shape: ball, colour: SNOW, at: [0, 1.55, 0], size: 0.54 },
    { shape: ball, colour: SNOW, at: [0, 2.3, 0], size: 0.4 },
    { shape: new CylinderGeometry(0.44, 0.44, 0.2, 10), colour: '#e0303a', at: [0, 1.98, 0] },
    {
      shape: new ConeGeometry(0.08, 0.5, 6),
      colour: '#ff8a2a',
      at: [0, 2.3, 0.6],
      turn: [Math.PI / 2, 0, 0],
    },
    { shape: new CylinderGeometry(0.5, 0.5, 0.07, 10), colour: '#22243a', at: [0, 2.6, 0] },
    { shape: new CylinderGeometry(0.3, 0.3, 0.5, 10), colour: '#22243a', at: [0, 2.86, 0] },
    ...[-1, 1].flatMap((side): Part[] => [
      { shape: arm, colour: '#5a3c2a', at: [0.75 * side, 1.75, 0], turn: [0, 0, -1.1 * side] },
      { shape: ball, colour: '#14141f', at: [0.14 * side, 2.4, 0.36], size: 0.055 },
    ]),
  ]);
}

/** 1 wide, a heap that the wind has made. */
export const driftShape = (): BufferGeometry => {
  // Centred on y = 0, so the lower half is under the ground and no gap shows beneath the edge.
  const heap = new IcosahedronGeometry(1, FRUGAL ? 1 : 2);
  return join([
    { shape: heap, colour: SNOW, size: [1, 0.28, 0.7] },
    { shape: heap, colour: SHADE, at: [0.6, -0.04, 0.3], size: [0.7, 0.2, 0.5] },
  ]);
};

/** 1 wide: ice with cracks in a rim of snow. */
export const pondShape = (): BufferGeometry => {
  // A circle faces z when made; this turns it to face up. The layers below differ by a centimetre
  // in height, or they would fight for the same pixels.
  const disc = new CircleGeometry(1, detail(28, 14)).rotateX(-Math.PI / 2);
  const crack = new BoxGeometry(1, 0.002, 0.012);
  return join([
    { shape: disc, colour: '#ffffff', size: [1.1, 1, 1.1] },
    { shape: disc, colour: '#8cc8ee', at: [0, 0.01, 0] },
    { shape: disc, colour: '#a8daf6', at: [-0.1, 0.02, 0.08], size: [0.74, 1, 0.66] },
    ...[0.3, 1.2, 2.3, 2.9].map((way, index): Part => {
      // The angle also gives the place, so the cracks look scattered but are the same each time. A
      // centre is at most 0.32 from the middle and the longest half is 0.55, which keeps them on
      // the ice.
      const at = [0.2 * Math.cos(3 * way), 0.025, 0.25 * Math.sin(2 * way)] as const;
      return { shape: crack, colour: '#e6f6ff', at, turn: [0, way, 0], size: [0.5 + 0.2 * index, 1, 1] };
    }),
  ]);
};
