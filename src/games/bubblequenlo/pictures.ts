// The ten pictures that levels are made of. Each says for a point, with y upwards and both from about −1 to 1, which of
// its colours lies there: 2 to 4 are its own, 0 is that of the first band behind it. Undefined is the bands themselves.

interface Picture {
  name: string;
  at(x: number, y: number): number | undefined;
}

type Shape = (x: number, y: number) => boolean;

const circle =
  (cx: number, cy: number, r: number): Shape =>
  (x, y) =>
    Math.hypot(x - cx, y - cy) <= r;
/** With one point upwards; its sides bow inwards. */
const star =
  (inner: number, outer: number, cx = 0, cy = 0): Shape =>
  (x, y) => {
    // Counted in fifths of a turn from straight up, so a whole number is the direction of a point.
    const turn = Math.atan2(x - cx, y - cy) / ((2 * Math.PI) / 5);
    // 1 towards a point and 0 halfway between two. Floor keeps this right for negative turns as
    // well. Squaring it below pulls the sides in: star(0.38, 0.95) reaches 0.38 + 0.57 · 0.25,
    // about 0.52, where this is 0.5.
    const off = Math.abs(turn - Math.floor(turn) - 0.5) * 2;
    return Math.hypot(x - cx, y - cy) <= inner + (outer - inner) * off * off;
  };
const heart: Shape = (x, y) => {
  // Shrinks the curve and lifts it by 0.2, so on the middle line the heart runs from y = −0.6 to
  // 1.
  const [a, b] = [1.25 * x, 1.25 * y - 0.25];
  return (a * a + b * b - 1) ** 3 - a * a * b ** 3 <= 0;
};
const any =
  (...shapes: readonly Shape[]): Shape =>
  (x, y) =>
    shapes.some((shape) => shape(x, y));
/** From upwards, to the right. */
const angleFrom = (x: number, y: number) => Math.atan2(x, y);

const shine = circle(-0.32, 0.38, 0.13);
const leaves = any(circle(0.22, -0.55, 0.16), circle(-0.22, -0.8, 0.15));
const smallStars = any(circle(0.62, 0.72, 0.07), circle(-0.7, 0.85, 0.07), circle(0.75, -0.7, 0.07));
const eyes = any(circle(-0.2, 0.15, 0.08), circle(0.2, 0.15, 0.08));
const bubbles = any(circle(-0.3, 0.75, 0.08), circle(-0.15, 0.95, 0.06));

/**
 * The order is part of the levels: buildLevel picks by number and starts again after the last, so
 * level 3 is the Flower and level 11 the Heart once more.
 */
export const PICTURES: readonly Picture[] = [
  {
    name: 'Heart',
    at(x, y) {
      if (!heart(x, y)) return undefined;
      // Scaling the point up tests against a smaller heart, which leaves a rim. On the middle line
      // the rim is thick above, from about 0.77 to 1, and thin below.
      if (!heart(1.22 * x, 1.22 * y + 0.06)) return 3;
      return shine(x, y) ? 4 : 2;
    },
  },
  {
    name: 'Star',
    at(x, y) {
      if (star(0.38, 0.95)(x, y)) return star(0.26, 0.66)(x, y) ? 2 : 3;
      const far = Math.hypot(x, y);
      return far <= 1.05 && far > 0.98 ? 4 : undefined;
    },
  },
  {
    name: 'Flower',
    at(x, y) {
      const far = Math.hypot(x, y - 0.3);
      if (far < 0.2) return 3;
      // The cosine's size peaks five times in a turn, which makes five petals, one of them
      // upwards. The power below 1 makes them fuller. They are tested before the stem, so they
      // cover its upper end.
      if (far < 0.2 + 0.42 * Math.abs(Math.cos(2.5 * angleFrom(x, y - 0.3))) ** 0.6) return 2;
      const isStem = Math.abs(x) < 0.07 && y > -1.05 && y < 0.1;
      return isStem || leaves(x, y) ? 4 : undefined;
    },
  },
  {
    name: 'Moon and star',
    at(x, y) {
      // A second disc, moved up and to the right, is cut out of the first and leaves a crescent.
      // The star is tested afterwards and stands in the gap.
      if (circle(-0.15, 0, 0.75)(x, y) && !circle(0.15, 0.12, 0.62)(x, y)) return 2;
      if (star(0.1, 0.3, 0.42, 0.05)(x, y)) return 3;
      return smallStars(x, y) ? 4 : undefined;
    },
  },
  {
    name: 'Sun',
    at(x, y) {
      const far = Math.hypot(x, y);
      // The mouth is the lower part of a ring around the middle. Eyes and mouth have to be settled
      // in here, as the rays begin right at the edge of this disc.
      if (far < 0.52) return eyes(x, y) || (far > 0.22 && far < 0.33 && y < -0.05) ? 3 : 2;
      return far < 0.95 && Math.cos(8 * angleFrom(x, y)) > 0.55 ? 4 : undefined;
    },
  },
  {
    name: 'Fish',
    at(x, y) {
      if ((x + 0.1) ** 2 / 0.45 + y ** 2 / 0.16 <= 1) {
        // The eye takes the colour of the first band instead of undefined, so it doesn't change
        // with the rows behind it.
        if (circle(-0.45, 0.08, 0.07)(x, y)) return 0;
        return Math.cos(12 * (x + 0.1)) > 0.6 ? 3 : 2;
      }
      // The tail begins inside the body, which reaches to about x = 0.57, so there is no gap
      // between them.
      const isTail = x > 0.45 && x < 0.95 && Math.abs(y) < 1.1 * (x - 0.45);
      return isTail || bubbles(x, y) ? 4 : undefined;
    },
  },
  {
    name: 'Ice cream',
    at(x, y) {
      const isEdge = y > 0.05 && y < 0.25 && Math.abs(x) < 0.5 && Math.cos(14 * x) > -0.2;
      if (circle(0, 0.45, 0.5)(x, y) || isEdge) return circle(-0.18, 0.62, 0.1)(x, y) ? 4 : 2;
      if (y <= -1.05 || y > 0.1 || Math.abs(x) >= 0.42 * (y + 1.05)) return undefined;
      // Two sets of slanting stripes make a waffle. Below zero the remainder can be −1, which
      // counts as true just like 1.
      return (Math.floor(5 * (x + y)) + Math.floor(5 * (x - y))) % 2 ? 3 : 4;
    },
  },
  {
    name: 'TV',
    at(x, y) {
      const side = Math.abs(x);
      if (side < 0.85 && y > -0.55 && y < 0.45) {
        if (Math.abs(x + 0.12) < 0.58 && y > -0.42 && y < 0.32) return 2;
        return x > 0.58 && circle(0.7, 0.15, 0.07)(x, y) ? 3 : 4;
      }
      if (y >= 0.45 && y < 1) {
        const lean = 0.6 * (y - 0.45);
        return Math.abs(x - lean) < 0.06 || Math.abs(x + lean) < 0.06 ? 3 : undefined;
      }
      return y > -0.75 && y <= -0.55 && side > 0.28 && side < 0.5 ? 4 : undefined;
    },
  },
  {
    name: 'Watermelon',
    at(x, y) {
      const far = Math.hypot(x, y + 0.35);
      if (y < -0.35 || far >= 0.95) return undefined;
      if (far > 0.82) return 4;
      if (far > 0.74) return 0;
      // The sine is near 0 straight up and at 36° and 72° to either side, which gives five seeds
      // in the half disc.
      const isSeed = far > 0.3 && far < 0.6 && Math.abs(Math.sin(5 * angleFrom(x, y + 0.35))) < 0.18;
      return isSeed ? 3 : 2;
    },
  },
  {
    name: 'House',
    at(x, y) {
      const side = Math.abs(x);
      if (y > 0.15 && y < 0.95 && side < 1.15 * (0.95 - y)) return 3;
      if (side < 0.62 && y > -0.9 && y <= 0.15) {
        const isDoor = side < 0.14 && y < -0.35;
        // Measured from the middle line without its sign, so one test makes both windows.
        const isWindow = Math.abs(side - 0.36) < 0.12 && y > -0.25 && y < 0.02;
        return isDoor || isWindow ? 4 : 2;
      }
      return circle(0.75, 0.8, 0.13)(x, y) ? 4 : undefined;
    },
  },
];
