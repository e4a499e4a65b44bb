// A cloud of lit puffs, from white to the dark of a storm.
import { blend, disc, type Pen, press, type Sky, type Stamp, spread } from './stamps.ts';

/** Of a cloud that is 1 wide. */
const HEIGHT = 0.56;

/** Middles and radii. */
const BACK = [
  [0.3, 0.4, 0.19],
  [0.58, 0.3, 0.22],
  [0.8, 0.5, 0.15],
] as const;
const FRONT = [
  [0.86, 0.7, 0.14],
  [0.16, 0.66, 0.17],
  [0.62, 0.52, 0.22],
  [0.38, 0.5, 0.24],
] as const;

type Colour = readonly [red: number, green: number, blue: number];

const shade = (bright: Colour, dark: Colour, darkness: number) =>
  `rgb(${bright.map((part, place) => Math.round(part + (dark[place]! - part) * Math.min(1, darkness)))})`;

const light = (darkness: number) => shade([255, 255, 255], [154, 164, 184], darkness);
const middle = (darkness: number) => shade([226, 233, 246], [86, 96, 116], darkness);

/** A ball lit from the upper left, which throws a soft shade on the cloud behind it. */
function puff(pen: Pen, [x, part, radius]: readonly [number, number, number], darkness: number): void {
  const y = part * HEIGHT;
  pen.globalCompositeOperation = 'source-atop';
  const reach = 1.35 * radius;
  pen.fillStyle = spread(
    pen,
    [x, y, 0.8 * radius],
    [x, y, reach],
    [
      [0, 'rgb(70 90 140 / 30%)'],
      [0.35, 'rgb(70 90 140 / 12%)'],
      [1, 'rgb(70 90 140 / 0%)'],
    ],
  );
  disc(pen, x, y, reach);
  pen.globalCompositeOperation = 'source-over';
  pen.fillStyle = spread(
    pen,
    [x - 0.35 * radius, y - 0.45 * radius, 0.05 * radius],
    [x + 0.1 * radius, y + 0.15 * radius, 1.25 * radius],
    [
      [0, light(darkness)],
      [0.45, light(darkness)],
      [1, middle(darkness + 0.05)],
    ],
  );
  disc(pen, x, y, radius);
}

function paint(pen: Pen, darkness: number): void {
  for (const ball of BACK) puff(pen, ball, darkness + 0.12);
  pen.fillStyle = middle(darkness);
  pen.beginPath();
  pen.roundRect(0.08, 0.55 * HEIGHT, 0.84, 0.4 * HEIGHT, 0.13 * HEIGHT);
  pen.fill();
  for (const ball of FRONT) puff(pen, ball, darkness);

  // One shade lies on the whole underside, and some light on the highest puffs.
  pen.globalCompositeOperation = 'source-atop';
  pen.fillStyle = blend(
    pen,
    [0, 0.35 * HEIGHT],
    [0, 0.97 * HEIGHT],
    [
      [0, 'rgb(70 100 160 / 0%)'],
      [1, `rgb(70 100 160 / ${30 + 10 * darkness}%)`],
    ],
  );
  pen.fillRect(0, 0, 1, 1);
  pen.fillStyle = spread(
    pen,
    [0.33, 0.3 * HEIGHT, 0],
    [0.33, 0.3 * HEIGHT, 0.2],
    [
      [0, `rgb(255 255 255 / ${70 - 50 * darkness}%)`],
      [1, 'rgb(255 255 255 / 0%)'],
    ],
  );
  disc(pen, 0.33, 0.3 * HEIGHT, 0.2);

  // What the cloud throws on the air below it.
  pen.globalCompositeOperation = 'destination-over';
  pen.translate(0.5, 0.97 * HEIGHT);
  pen.scale(1, 0.13);
  pen.fillStyle = spread(
    pen,
    [0, 0, 0],
    [0, 0, 0.46],
    [
      [0, 'rgb(6 16 44 / 46%)'],
      [0.6, 'rgb(6 16 44 / 24%)'],
      [1, 'rgb(6 16 44 / 0%)'],
    ],
  );
  disc(pen, 0, 0, 0.46);
}

const stamps = new Map<number, Stamp>();

/** `x` and `y` are its upper left corner; the darkness goes from 0 to 1. */
export function cloud(sky: Sky, x: number, y: number, width: number, darkness: number): void {
  let stamp = stamps.get(darkness);
  if (!stamp) {
    stamp = { left: -0.02, top: -0.06, right: 1.02, bottom: 0.64, paint: (pen) => paint(pen, darkness) };
    stamps.set(darkness, stamp);
  }
  press(sky, stamp, x, y, width);
}
