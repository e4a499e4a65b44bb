// The shapes of the Hive Carrier.
import { BoxGeometry, ConeGeometry, CylinderGeometry, TorusGeometry } from 'three';
import { detail, join } from '../three/kit3d.ts';
import { TURRETS } from './carrier.ts';
import { ball, tube } from './forms.ts';

/** The parts of the carrier that move on their own are apart. */
export function carrierShapes() {
  const [steel, dark, purple, light] = ['#5c6580', '#1e2234', '#4a22a8', '#8c97b4'];
  // Upright round slabs, centred on their height. The first two in `solid` meet at y -0.3 with the
  // same radius of 3.4, which makes the sharp rim of the hull.
  const disc = (top: number, foot: number, high: number, sides = 12) =>
    new CylinderGeometry(top, foot, high, sides);
  // Calls make() at even steps round the full circle, starting at 0: with a count of 6 the angles
  // are 60 degrees apart. The end is left out, as it would fall on the first.
  const round = <Made>(count: number, make: (angle: number) => Made) =>
    Array.from({ length: count }, (_, index) => make((2 * Math.PI * index) / count));
  // Angle 0 lies towards +z and a quarter turn towards +x. That matches a rotation about y by the
  // same angle, so a part given this angle as its turn has its own z axis pointing outwards.
  const ringPlace = (far: number, high: number, angle: number) =>
    [far * Math.sin(angle), high, far * Math.cos(angle)] as const;
  // Parts that share a material and never move against each other are joined into one geometry.
  // Colours are therefore given per part in `solid` and `glow`, while gold, thin and spikes carry
  // none.
  return {
    solid: join([
      { shape: disc(2.8, 3.4, 0.6), colour: steel },
      { shape: disc(3.4, 2.6, 0.5), colour: dark, at: [0, -0.55, 0] },
      { shape: disc(1.5, 2.3, 0.5), colour: purple, at: [0, 0.5, 0] },
      {
        shape: new TorusGeometry(1.42, 0.12, 8, detail(36)).rotateX(Math.PI / 2),
        colour: light,
        at: [0, 0.76, 0],
      },
      ...round(12, (angle) => ({
        shape: new BoxGeometry(0.3, 0.14, 0.75),
        colour: dark,
        at: ringPlace(2.72, 0.3, angle + 0.26),
        turn: [0, angle + 0.26, 0] as const,
      })),
      ...round(6, (angle) => ({
        shape: new BoxGeometry(0.22, 0.2, 0.9),
        colour: light,
        at: ringPlace(1.85, 0.62, angle),
        turn: [0.5, angle, 0] as const,
      })),
      ...TURRETS.flatMap(([x, z]) => [
        { shape: disc(0.34, 0.46, 0.36, 8), colour: light, at: [x, 0.42, z] as const },
        { shape: tube(0.1, 0.7), colour: dark, at: [x, 0.5, z + 0.4] as const },
      ]),
    ]),
    glow: join([
      ...TURRETS.map(([x, z]) => ({
        shape: ball(10),
        colour: '#ffb84a',
        at: [x, 0.66, z] as const,
        size: 0.17,
      })),
      ...round(24, (angle) => ({
        shape: ball(6),
        colour: '#ff7ad8',
        at: ringPlace(3.2, 0.12, angle + 0.13),
        size: 0.07,
      })),
    ]),
    gold: new TorusGeometry(4, 0.16, detail(10, 6), detail(64)).rotateX(Math.PI / 2),
    thin: new TorusGeometry(4.6, 0.05, 6, detail(64)).rotateX(Math.PI / 2),
    spikes: join(
      round(8, (angle) => ({
        shape: new ConeGeometry(0.26, 1.25, detail(8, 5)).rotateX(Math.PI / 2),
        at: ringPlace(3.9, 0, angle),
        turn: [0, angle, 0] as const,
      })),
    ),
  };
}
