// The numbered balls, and the brass cage in which they whirl.
import { downward, withStops } from '../base/gradients.ts';
import { castShadow, copy, pictures } from '../base/pictures.ts';
import type { Point } from '../kit/input.ts';
import { write } from '../shared/paint/texts.ts';
import { layout } from './places.ts';

type Context = CanvasRenderingContext2D;

const COLOURS = [
  '#ff4d6d',
  '#ff9f1c',
  '#ffd23f',
  '#2ed573',
  '#1fc8db',
  '#3d8bff',
  '#9b6bff',
  '#ff5fc8',
  '#ff7a45',
] as const;
/**
 * Tens share a colour: 1 to 9 the first, 10 to 19 the second. 90 would come to a tenth, so the
 * limit of 8 puts it with the eighties.
 */
export const colourOf = (number: number): string => COLOURS[Math.min(8, Math.floor(number / 10))]!;

const kept = pictures(60);

/**
 * Paints into a picture with a margin of 4 around the ball, hence the middle at r + 4. sphere
 * sizes the picture and drawBall places it by the same 4, so the three have to change together.
 */
function paintBall(c: Context, colour: string, r: number): void {
  const { shade } = Kit;
  const middle = r + 4;
  c.translate(middle, middle);
  const disc = (x: number, y: number, size: number) => {
    c.beginPath();
    c.arc(x, y, size, 0, 2 * Math.PI);
  };
  // The light's centre lies up and to the left, and the glint further down is on the same side.
  const light = c.createRadialGradient(-0.35 * r, -0.4 * r, 0.1 * r, 0, 0, r);
  c.fillStyle = withStops(light, { 0: shade(colour, 0.55), 0.45: colour, 1: shade(colour, -0.5) });
  disc(0, 0, r);
  c.fill();
  c.fillStyle = downward(c, -0.6 * r, 0.6 * r, { 0: '#ffffff', 1: '#e9e2f4' });
  disc(0, 0, 0.6 * r);
  c.fill();
  c.lineWidth = 0.045 * r;
  c.strokeStyle = shade(colour, -0.2);
  disc(0, 0, 0.53 * r);
  c.stroke();
  c.fillStyle = 'rgba(255,255,255,0.7)';
  c.beginPath();
  c.ellipse(-0.42 * r, -0.66 * r, 0.24 * r, 0.11 * r, -0.6, 0, 2 * Math.PI);
  c.fill();
}

const sphere = (colour: string, r: number) =>
  kept.get(colour, 2 * r + 8, 2 * r + 8, (c) => paintBall(c, colour, r));

/** `full` is the radius at which its picture is painted: one that grows is copied smaller. */
export function drawBall(c: Context, number: number, x: number, y: number, r: number, full = r): void {
  const made = sphere(colourOf(number), full);
  if (r === full) copy(c, made, x - r - 4, y - r - 4);
  else {
    // The margin shrinks along with the ball. With full 40 and r 20 the half width is 20 * 44 / 40
    // = 22, of which the ball itself takes 20.
    const half = (r * (full + 4)) / full;
    c.drawImage(made, x - half, y - half, 2 * half, 2 * half);
  }
  // Two digits are set smaller, so that they fit the white disc.
  const size = (number > 9 ? 0.62 : 0.72) * r;
  write(c, String(number), x, y + 0.03 * r, { size, font: Kit.FONT, colour: '#1d1338' });
}

/**
 * A fixed radius, which does not follow the size of the drum.
 */
const SMALL = 21;

/** As they are seen in the cage: too small for a number. */
const bead = (colour: string): HTMLCanvasElement =>
  kept.get(`bead ${colour}`, 2 * SMALL + 4, 2 * SMALL + 4, (c) => {
    const r = SMALL;
    c.translate(r + 2, r + 2);
    c.beginPath();
    c.arc(0, 0, r, 0, 2 * Math.PI);
    const light = c.createRadialGradient(-0.35 * r, -0.4 * r, 0.05 * r, 0, 0, 1.05 * r);
    const { shade } = Kit;
    c.fillStyle = withStops(light, { 0: shade(colour, 0.45), 0.4: colour, 1: shade(colour, -0.5) });
    c.fill();
    c.fillStyle = 'rgba(255,255,255,0.8)';
    c.beginPath();
    c.ellipse(-0.36 * r, -0.46 * r, 0.24 * r, 0.15 * r, -0.6, 0, 2 * Math.PI);
    c.fill();
  });

/** The crank's turns a second, and how long one press turns it. */
const [CRANKS, CRANK_S] = [2.2, 1.1] as const;

/** How the balls lie in the cage when it rests: rows from its foot up, as shares of its radius. */
const PILE: readonly Point[] = [2, 4, 5, 6, 5].flatMap((count, row) =>
  Array.from({ length: count }, (_, place) => ({ x: 0.3 * (place - (count - 1) / 2), y: 0.76 - 0.27 * row })),
);

interface Drum {
  /** The balls whirl when one is drawn. */
  kick(): void;
  /** A person turns the crank. */
  crank(): void;
  update(dt: number): void;
  draw(c: Context): void;
}

/** Behind the balls: the stand, and the dark inside of the cage. */
function paintStand(c: Context, r: number): void {
  // Painted around the middle of the cage, as are the cage and the crank; the legs reach down to
  // 1.24 r.
  const brass = downward(c, -r, 1.45 * r, { 0: '#fff0b8', 0.4: '#e0a23c', 1: '#8a5418' });
  c.lineCap = 'round';
  for (const side of [-1, 1]) {
    // Each leg is drawn twice, a wide dark line and a narrower brass one on it, which leaves a
    // dark edge. The ring and the crank's arm are made the same way.
    for (const [width, ink] of [
      [0.15 * r, '#5c350c'],
      [0.1 * r, brass],
    ] as const) {
      c.beginPath();
      c.moveTo(1.05 * side * r, 0);
      c.lineTo(0.8 * side * r, 1.24 * r);
      c.lineWidth = width;
      c.strokeStyle = ink;
      c.stroke();
    }
  }
  castShadow(c, 'rgba(8,2,20,0.6)', 10, 4);
  Kit.roundRect(c, -1.05 * r, 1.2 * r, 2.1 * r, 0.12 * r, 0.05 * r);
  c.fillStyle = downward(c, 1.2 * r, 1.32 * r, { 0: '#fff0b8', 0.4: '#e0a23c', 1: '#7a4812' });
  c.fill();
  // The shadow is for the foot only and would otherwise fall from the round inside as well.
  c.shadowColor = 'transparent';
  c.beginPath();
  c.arc(0, 0, r, 0, 2 * Math.PI);
  const inside = c.createRadialGradient(-0.2 * r, -0.3 * r, 0.1 * r, 0, 0, r);
  c.fillStyle = withStops(inside, { 0: '#4a3560', 0.6: '#2a1a42', 1: '#140a24' });
  c.fill();
}

/** Before the balls: the cage's outer ring, its bands, and the light on it. */
function paintCage(c: Context, r: number): void {
  c.lineCap = 'round';
  const band = (y: number, width: number) => {
    // Half the width of the circle at that height, so the band ends on the ring: at 0.55 r it is
    // about 0.84 r. Only the lower half of the ellipse is drawn, the side that faces the viewer.
    const half = Math.sqrt(r * r - y * y);
    c.beginPath();
    c.ellipse(0, y, half, 0.16 * half, 0, 0, Math.PI);
    c.lineWidth = width;
    c.strokeStyle = '#6b3f10';
    c.stroke();
    c.lineWidth = 0.6 * width;
    c.strokeStyle = '#f2c25a';
    c.stroke();
  };
  for (const y of [-0.55, 0, 0.55]) band(y * r, 0.05 * r);
  c.beginPath();
  c.arc(0, 0, r, 0, 2 * Math.PI);
  for (const [width, ink] of [
    [0.1 * r, '#5c350c'],
    [0.066 * r, downward(c, -r, r, { 0: '#fff3c4', 0.45: '#ffd667', 1: '#a8691c' })],
  ] as const) {
    c.lineWidth = width;
    c.strokeStyle = ink;
    c.stroke();
  }
  c.fillStyle = 'rgba(255,255,255,0.34)';
  c.beginPath();
  c.ellipse(-0.46 * r, -0.56 * r, 0.26 * r, 0.1 * r, -0.75, 0, 2 * Math.PI);
  c.fill();
}

/**
 * Holds the drum's motion between frames: update moves it on and draw only reads it. The numbers
 * are drawn in a fixed order, three for each of the 22 balls, so the same source gives the same
 * drum.
 */
export function openDrum(random: () => number): Drum {
  const balls = PILE.map((rest, place) => ({
    start: 6.28 * random(),
    far: random(),
    speed: 0.5 + random(),
    colour: COLOURS[place % COLOURS.length]!,
    rest,
  }));
  // The angle of the whirl in radians, its strength, the seconds the crank has yet to turn, and
  // the crank's position in whole turns.
  let [spin, boost, cranked, turn] = [0, 0, 0, 0];

  function drawCrank(c: Context, r: number): void {
    const angle = 0.9 + 2 * Math.PI * turn;
    const long = 0.44 * r;
    c.save();
    c.translate(1.08 * r, 0);
    // The grip's circle is half as wide as it is high, since the crank is seen nearly from its
    // edge.
    const grip = { x: 0.5 * long * Math.cos(angle), y: long * Math.sin(angle) };
    c.lineCap = 'round';
    for (const [width, ink] of [
      [0.14 * r, '#5c350c'],
      [0.09 * r, '#f2c25a'],
    ] as const) {
      c.beginPath();
      c.moveTo(0, 0);
      c.lineTo(grip.x, grip.y);
      c.lineWidth = width;
      c.strokeStyle = ink;
      c.stroke();
    }
    Kit.roundRect(c, grip.x - 0.04 * r, grip.y - 0.09 * r, 0.34 * r, 0.18 * r, 0.07 * r);
    c.fillStyle = '#d92a4a';
    c.fill();
    c.lineWidth = 2.5;
    c.strokeStyle = '#6e0f24';
    c.stroke();
    Kit.roundRect(c, grip.x, grip.y - 0.06 * r, 0.24 * r, 0.04 * r, 0.02 * r);
    c.fillStyle = 'rgba(255,255,255,0.45)';
    c.fill();
    c.restore();
  }

  return {
    kick() {
      // The strength falls by 1 a second. The balls whirl fully until it is below 1 / 1.6 = 0.625,
      // so for about 0.8 s, and lie in their pile again after 1.4.
      boost = 1.4;
    },
    crank() {
      // Turning the crank never weakens a whirl that a draw has just started.
      boost = Math.max(boost, 1.1);
      cranked = CRANK_S;
    },
    update(dt) {
      // The cage turns slowly even at rest, at 0.6 radians a second; right after a kick it is 0.6
      // + 3 * 1.4 = 4.8.
      spin += dt * (0.6 + 3 * boost);
      boost = Math.max(0, boost - dt);
      // One press is good for 2.2 * 1.1 = 2.42 turns. After that the crank goes on until it is
      // just past a whole turn, here the third. At 60 frames a second it moves by 0.037 a frame,
      // less than the 0.06 in which it may stop.
      cranked = Math.max(0, cranked - dt);
      // It comes to rest where it began.
      if (cranked || turn % 1 > 0.06) turn += CRANKS * dt;
    },
    draw(c) {
      const { x, y, r } = layout().drum;
      const room = { w: 2.4 * r, h: 2.6 * r };
      const put = (name: string, paint: (p: Context, r: number) => void) => {
        // The stand and the cage are painted once and then copied. The origin lies 1.2 r from the
        // left and the top, which the copy takes off again; the 1.4 r left below hold the foot,
        // which ends at 1.32 r.
        const made = kept.get(name, room.w, room.h, (p) => {
          p.translate(room.w / 2, 1.2 * r);
          paint(p, r);
        });
        copy(c, made, x - room.w / 2, y - 1.2 * r);
      };
      // The order is the depth: the stand, the balls, the upright bars, the rest of the cage, and
      // the crank in front.
      put('stand', paintStand);
      // 0 leaves each ball at its place in the pile, 1 puts it on its orbit, and values between
      // blend the two, so the balls rise and settle without a jump.
      const whirl = Kit.ease.inOut(Math.min(1, 1.6 * boost));
      for (const { start, far, speed, colour, rest } of balls) {
        const angle = start + spin * speed;
        const away = 0.22 + 0.54 * far;
        const at = {
          x: Kit.lerp(rest.x + 0.1 * (far - 0.5), away * Math.cos(angle), whirl),
          y: Kit.lerp(rest.y + 0.08 * (speed - 1), Math.min(0.78, 0.9 * away * Math.sin(angle)), whirl),
        };
        // The 2 is the margin in the bead's picture.
        copy(c, bead(colour), x + at.x * r - SMALL - 2, y + at.y * r - SMALL - 2);
      }
      // The bars that stand upright turn with the cage.
      c.lineWidth = 0.035 * r;
      c.strokeStyle = '#e9b44c';
      c.beginPath();
      for (let bar = 0; bar < 4; bar += 1) {
        // Four bars an eighth of a turn apart. The cosine is how far to the side a bar appears, so
        // it narrows to a line in the middle and then comes out on the other side.
        const across = Math.cos(0.5 * spin + (Math.PI * bar) / 4);
        const from = across > 0 ? -Math.PI / 2 : Math.PI / 2;
        // Moves to the point where the half ellipse begins, the top for the right side and the
        // foot for the left. Without it the path would join one bar to the next with a straight
        // line.
        c.moveTo(x, y + (across > 0 ? -r : r));
        c.ellipse(x, y, Math.abs(across) * r, r, 0, from, from + Math.PI);
      }
      c.stroke();
      put('cage', paintCage);
      c.save();
      c.translate(x, y);
      drawCrank(c, r);
      c.restore();
    },
  };
}
