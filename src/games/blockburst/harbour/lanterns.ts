// Paper lanterns: on a string, and afloat on the water, where they rise when there is something to celebrate.
import { rng } from '../../base/chance.ts';
import { now } from '../../base/clock.ts';
import { withStops } from '../../base/gradients.ts';
import { copy, pictures } from '../../base/pictures.ts';

type Context = CanvasRenderingContext2D;

/**
 * A lantern's kind picks its paper by remainder, so kind 4 takes the second colour. The picture
 * keys in openLanterns count on there being three papers.
 */
const PAPERS = ['#ff6a5a', '#ffc458', '#ff9440'] as const;

/** Its middle at (x, y), so high; its light reaches three times as far. */
export function paintLantern(c: Context, x: number, y: number, high: number, kind: number): void {
  const colour = PAPERS[kind % PAPERS.length]!;
  const [rx, ry, far] = [0.42 * high, 0.47 * high, 1.75 * high];
  c.fillStyle = withStops(c.createRadialGradient(x, y, 0, x, y, far), {
    0: Kit.rgba(colour, 0.55),
    0.35: Kit.rgba(colour, 0.2),
    1: Kit.rgba(colour, 0),
  });
  // The glow has faded to nothing at the distance far, so the edges of this square don't show.
  c.fillRect(x - far, y - far, 2 * far, 2 * far);
  c.beginPath();
  c.ellipse(x, y, rx, ry, 0, 0, 2 * Math.PI);
  // The bright core sits a little below the middle. The top of the paper is 0.57 of the height
  // away from it, past the gradient's radius of 0.52, and so takes the last stop's colour.
  c.fillStyle = withStops(c.createRadialGradient(x, y + 0.1 * high, 0, x, y, 0.52 * high), {
    0: '#fffbe6',
    0.4: Kit.shade(colour, 0.5),
    0.8: colour,
    1: Kit.shade(colour, -0.42),
  });
  c.fill();
  c.strokeStyle = Kit.rgba(Kit.shade(colour, -0.55), 0.5);
  c.lineWidth = 0.035 * high;
  // Each narrower ellipse has the lantern's full height and gives two curved ribs, one on either
  // side.
  for (const rib of [0.25, 0.62]) {
    c.beginPath();
    c.ellipse(x, y, rib * rx, ry, 0, 0, 2 * Math.PI);
    c.stroke();
  }
  c.fillStyle = '#2a0c22';
  for (const end of [-1, 1])
    c.fillRect(x - 0.17 * high, y + end * 0.49 * high - 0.045 * high, 0.34 * high, 0.09 * high);
}

/** Its light on the water below it: strokes that grow narrower. */
function paintReflection(c: Context, x: number, y: number, high: number, kind: number): void {
  const colour = PAPERS[kind % PAPERS.length]!;
  c.lineCap = 'round';
  c.lineWidth = 0.07 * high;
  for (let line = 0; line < 8; line += 1) {
    // From the first stroke to the eighth, half the width shrinks from 0.42 to 0.105 of the
    // height, and the distance below the middle grows from 0.74 to 2.07.
    const [half, down] = [(0.42 - 0.045 * line) * high, (0.74 + 0.19 * line) * high];
    c.strokeStyle = Kit.rgba(Kit.shade(colour, 0.25), 0.62 * (1 - line / 8));
    c.beginPath();
    c.moveTo(x - half + (line % 2 ? 0.05 : -0.04) * high, y + down);
    c.lineTo(x + half + (line % 2 ? 0.05 : -0.04) * high, y + down);
    c.stroke();
  }
}

/** A string from (left, y) to (right, y) that sags by so much. */
export function paintString(
  c: Context,
  [left, right, y, sag]: readonly [number, number, number, number],
  count: number,
  high: number,
): void {
  // The same parabola as the curve drawn below: 0 at both ends and the full sag at a share of 0.5.
  // The lanterns would leave the string if one changed without the other.
  const at = (share: number) => y + sag * (1 - (2 * share - 1) ** 2);
  c.beginPath();
  c.moveTo(left, y);
  // A quadratic curve gets half as far down as its control point, hence twice the sag.
  c.quadraticCurveTo((left + right) / 2, y + 2 * sag, right, y);
  c.strokeStyle = '#5f2d52';
  c.lineWidth = 0.07 * high;
  c.stroke();
  for (let place = 0; place < count; place += 1) {
    // The gaps at the ends are 0.7 of the gap between two lanterns: five of them hang from 0.7 /
    // 5.4 = 0.13 to 4.7 / 5.4 = 0.87 of the way.
    const share = (place + 0.7) / (count + 0.4);
    paintLantern(c, Kit.lerp(left, right, share), at(share) + 0.62 * high, high, place);
  }
}

interface Afloat {
  /** Shares of the window's width and of the water's depth. */
  x: number;
  /**
   * Also sets the size, so that nearer lanterns are larger: 30 units high at the horizon and 56 at
   * the lower edge.
   */
  depth: number;
  kind: number;
  phase: number;
}

const random = rng(7);
/**
 * Each x needs a depth at the same place in the list below; without one, the lantern's size and
 * position would be NaN.
 */
const AFLOAT: readonly Afloat[] = [0.022, 0.185, 0.222, 0.3, 0.42, 0.55, 0.66, 0.752, 0.85, 0.975].map(
  (x, place) => ({
    x,
    depth: [0.2, 0.86, 0.3, 0.6, 0.25, 0.7, 0.4, 0.82, 0.5, 0.72][place]!,
    kind: place,
    phase: 6 * random(),
  }),
);
const RISE_S = 7;
/** Then new ones are set afloat. */
const BACK_S = 1.5;

/**
 * Keeps no state for each lantern: draw works out every position from the clock and the time of
 * the last rise, so another rise during a flight starts the whole flight over.
 */
export function openLanterns() {
  const baked = pictures(36, false);
  // Makes the age infinite until the first rise, so that the lanterns begin by bobbing on the
  // water.
  let risenAt = Number.NEGATIVE_INFINITY;

  return {
    rise(): void {
      risenAt = now();
    },
    draw(c: Context, W: number, H: number, horizon: number, u: number): void {
      const time = now();
      const age = time - risenAt;
      const { globalAlpha } = c;
      for (const { x, depth, kind, phase } of AFLOAT) {
        const high = Math.round((30 + 26 * depth) * u);
        // The picture reaches 1.8 heights from the lantern's middle, enough for a glow that ends
        // at 1.75.
        const [w, reach] = [3.6 * high, 1.8 * high];
        const left = x * W - w / 2;
        const top = horizon + depth * (H - horizon) - reach + 3 * Math.sin(1.1 * time + phase);
        // Most of the time they only bob on the water, together with their light.
        if (age > RISE_S + 2 * BACK_S) {
          const both = baked.get(`afloat ${kind % 3}`, w, 3.9 * high, (p) => {
            paintLantern(p, w / 2, reach, high, kind);
            paintReflection(p, w / 2, reach, high, kind);
          });
          copy(c, both, left, top);
          continue;
        }
        const lantern = baked.get(`lantern ${kind % 3}`, w, 2 * reach, (p) =>
          paintLantern(p, w / 2, reach, high, kind),
        );
        // Painted as if the lantern stood 0.6 of its height above the picture, which cuts off the
        // empty space over the first stroke. The copy below adds the same 0.6 again.
        const light = baked.get(`light ${kind % 3}`, w, 1.5 * high, (p) =>
          paintReflection(p, w / 2, -0.6 * high, high, kind),
        );
        // The phase also staggers the flights: a phase of 5 delays one by 0.6 seconds.
        const flight = Kit.clamp((age - 0.12 * phase) / RISE_S, 0, 1);
        const isAway = flight > 0 && age < RISE_S + BACK_S;
        const afloat = isAway
          ? Math.max(0, 1 - 5 * flight)
          : Kit.clamp((age - RISE_S - BACK_S) / BACK_S, 0, 1);
        c.globalAlpha = globalAlpha * afloat;
        if (afloat) copy(c, light, left, top + reach + 0.6 * high);
        // In flight the lantern stays opaque for three quarters of the way, then fades: at 0.9 it
        // has 0.4 left. Its light is gone after the first fifth.
        c.globalAlpha = globalAlpha * (isAway ? Math.min(1, 4 * (1 - flight)) : afloat);
        // The power makes it start slowly: halfway through the flight it has risen about 0.35 of
        // the window's height.
        const up = isAway ? 1.15 * H * flight ** 1.7 : 0;
        const aside = isAway ? 40 * u * Math.sin(3 * flight + phase) * flight : 0;
        if (c.globalAlpha) copy(c, lantern, left + aside, top - up);
      }
      c.globalAlpha = globalAlpha;
    },
  };
}
