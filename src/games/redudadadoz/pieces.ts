// The six chess pieces, turned and carved in ivory and in ebony.
import { type Carving, carving, type Material, type Outline } from '../shared/boards/carving.ts';
import { coronet } from '../shared/boards/coronet.ts';
import { standing } from '../shared/boards/standing.ts';
import { BISHOP, KING, KNIGHT, PAWN, QUEEN, ROOK } from './rules.ts';

/** How far the viewer looks down on them. */
const TILT = 0.3;

/**
 * The tones run from the darkest to the lightest. Pieces with a positive number, White's, are lit
 * with this one.
 */
const IVORY: Material = {
  tones: ['#5c4226', '#b08d5c', '#ecd8b0', '#fffaf0'],
  shine: 0.35,
  polish: 36,
  ink: '#3e2a17',
};
const EBONY: Material = {
  tones: ['#040509', '#141824', '#2d3547', '#66728e'],
  shine: 0.6,
  polish: 42,
  ink: '#04060b',
};

/** What each piece stands on, up to the neck where its body begins. */
const base = (neck: number): Outline => [
  [0.29, 0],
  [0.305, 0.035],
  [0.29, 0.08],
  [0.235, 0.09],
  [0.245, 0.12],
  [0.225, 0.15],
  [neck + 0.02, 0.165],
];

/** A body that narrows from the base to so wide at that height, with a collar there. */
const body = (foot: number, neck: number, h: number, collar: number): Outline => [
  ...base(foot),
  [foot, 0.19],
  [0.3 * foot + 0.7 * neck, 0.19 + 0.35 * (h - 0.19)],
  [neck, h - 0.07],
  [neck + 0.008, h - 0.02],
  [collar, h - 0.015],
  [collar + 0.008, h + 0.01],
  [collar, h + 0.03],
  [neck, h + 0.04],
];

/**
 * The ball reaches down to 0.405, below the body's end at 0.45, so that no gap opens between them.
 */
function pawn(c: Carving): void {
  c.turn([...body(0.16, 0.075, 0.39, 0.145), [0.05, 0.45]]);
  c.ball(0, 0.53, 0, 0.125);
}

const NOTCHES = 6;

function rook(c: Carving): void {
  const [outer, inner, low, high] = [0.205, 0.135, 0.61, 0.7];
  // Both are angles in radians: of each 1.05 or so, 0.36 is cut away and the rest stays as
  // battlement.
  const apart = (2 * Math.PI) / NOTCHES;
  const wide = 0.36;
  // Measures how far an angle lies from the middle of the nearest notch, and cuts within 0.18 of
  // it, above `low` only. Angle 1.0 is about 0.05 from the notch at 1.05 and is cut; 0.5 is 0.5
  // from the one at 0 and stands.
  const isCut = (angle: number, h: number) =>
    h > low && Math.abs(((angle + apart / 2) % apart) - apart / 2) < wide / 2;
  c.turn(
    [
      ...base(0.19),
      [0.18, 0.19],
      [0.14, 0.31],
      [0.135, 0.45],
      [0.15, 0.48],
      [0.205, 0.49],
      [0.212, 0.51],
      [0.2, 0.535],
      [outer, 0.55],
      [outer, high],
      [inner, high],
      [inner, 0.56],
      [0, 0.56],
    ],
    isCut,
  );
  // The cuts leave the ring open at their edges, so each notch gets two flat walls from the inner
  // to the outer radius. Their angles have to match those in isCut, or the walls no longer meet
  // the cuts.
  for (let notch = 0; notch < NOTCHES; notch += 1) {
    c.side(notch * apart + wide / 2, [inner, outer], [low, high], -1);
    c.side(notch * apart - wide / 2, [inner, outer], [low, high], 1);
  }
  // The floor of the notches.
  c.turn([
    [outer - 0.002, low],
    [inner, low],
  ]);
}

function bishop(c: Carving): void {
  const mitre: Outline = [
    [0.08, 0.46],
    [0.135, 0.53],
    [0.125, 0.62],
    [0.06, 0.71],
    [0.02, 0.735],
  ];
  // The same mitre at 78% of its radius. It is turned without a cut, so that the slit shows a
  // surface behind it and not a hole.
  const inner = mitre.map(([r, h]) => [0.78 * r, h] as const);
  // A slit runs down across it.
  const isCut = (angle: number, h: number) =>
    Math.abs(h - 0.615 - 0.09 * Math.sin(angle)) < 0.012 && Math.sin(angle) > -0.1;
  c.turn(body(0.17, 0.075, 0.41, 0.145));
  // The slit follows the height 0.615 + 0.09 * sin(angle), 0.012 to either side: at angle 0 it
  // lies between 0.603 and 0.627. The limit on the sine ends it a little past half the way round.
  c.turn(mitre, isCut);
  c.turn(inner);
  c.ball(0, 0.765, 0, 0.043);
}

function queen(c: Carving): void {
  c.turn([...body(0.19, 0.095, 0.47, 0.175), [0.11, 0.52]]);
  // It starts at 0.51, just under the body's end at 0.52 and with the same radius of 0.11, so the
  // two join.
  coronet(c, { points: 8, low: 0.51, high: 0.705, foot: 0.11, rim: 0.2, ball: 0.029 });
  c.turn([
    [0.14, 0.6],
    [0.115, 0.68],
    [0.03, 0.73],
    [0, 0.73],
  ]);
  c.ball(0, 0.765, 0, 0.042);
}

function king(c: Carving): void {
  c.turn([
    ...body(0.19, 0.1, 0.45, 0.175),
    [0.11, 0.5],
    [0.17, 0.605],
    [0.167, 0.625],
    [0.135, 0.635],
    [0.07, 0.665],
    [0.03, 0.67],
  ]);
  // The cross begins at 0.62, below the top of the turned head at 0.67, so its foot is sunk into
  // it.
  const [arm, half, low, middle, top] = [0.075, 0.028, 0.62, 0.725, 0.785];
  const cross: Outline = [
    [-half, low],
    [half, low],
    [0.8 * half, middle - half],
    [arm, middle - half],
    [arm, middle + half],
    [0.8 * half, middle + half],
    [half, top],
    [-half, top],
    [-0.8 * half, middle + half],
    [-arm, middle + half],
    [-arm, middle - half],
    [-0.8 * half, middle - half],
  ];
  c.plate(cross, { thick: 0.03, edge: 0.022 });
}

/** Looking to the left: the chest, the muzzle, the brow, the ears, the neck. */
const HORSE: Outline = [
  [-0.19, 0.17],
  [-0.18, 0.24],
  [-0.1, 0.33],
  [-0.03, 0.4],
  [-0.045, 0.435],
  [-0.12, 0.405],
  [-0.185, 0.365],
  [-0.235, 0.33],
  [-0.29, 0.35],
  [-0.315, 0.4],
  [-0.3, 0.45],
  [-0.24, 0.53],
  [-0.19, 0.62],
  [-0.13, 0.68],
  [-0.1, 0.7],
  [-0.085, 0.785],
  [-0.03, 0.73],
  [0.03, 0.715],
  [0.12, 0.66],
  [0.19, 0.55],
  [0.225, 0.42],
  [0.215, 0.28],
  [0.2, 0.17],
];

function knight(c: Carving): void {
  c.turn([...base(0.2), [0.2, 0.175], [0, 0.18]]);
  // A soft dent: the full depth where `far` is 0, and about 37% of it where `far` equals `wide`.
  // The result is negative, while the cheek below adds a positive swelling.
  const groove = (far: number, wide: number, deep: number) => -deep * Math.exp(-((far / wide) ** 2));
  c.plate(HORSE, {
    thick: 0.1,
    edge: 0.1,
    face(x, h) {
      const eye = groove(Math.hypot(x + 0.125, h - 0.585), 0.02, 0.035);
      const nostril = groove(Math.hypot(x + 0.27, h - 0.405), 0.014, 0.025);
      // The mouth is a slanted line, at height 0.37 where x is -0.3, and it ends at x = -0.19 so
      // that it does not run on across the cheek and neck.
      const mouth = x < -0.19 ? groove(h - 0.37 - 0.25 * (x + 0.3), 0.007, 0.014) : 0;
      const cheek = 0.028 * Math.exp(-((Math.hypot(x + 0.06, h - 0.52) / 0.075) ** 2));
      // The mane: locks that run back from the crest.
      const crest = x - (0.02 + 0.35 * (0.7 - h));
      // `crest` is the distance behind a slanted line, at x = 0.02 for height 0.7 and 0.09 for
      // 0.5. The locks grow to full strength over the first 0.03, which avoids a hard edge there.
      const mane = crest > 0 ? 0.012 * Math.cos(52 * (h + 0.55 * x)) * Math.min(1, crest / 0.03) : 0;
      return eye + nostril + mouth + cheek + mane;
    },
  });
}

/**
 * Keyed by the kind without its sign, so a lookup needs Math.abs first.
 */
const FORMS: Readonly<Record<number, (c: Carving) => void>> = {
  [PAWN]: pawn,
  [KNIGHT]: knight,
  [BISHOP]: bishop,
  [ROOK]: rook,
  [QUEEN]: queen,
  [KING]: king,
};

/**
 * Keyed by the signed piece, since each kind has one picture per colour.
 */
const made = new Map<number, HTMLCanvasElement>();

/** The large picture of a piece, in its colour. */
function carved(piece: number): HTMLCanvasElement {
  const found = made.get(piece);
  if (found) return found;
  // One carving serves both colours: a call for the black king stores the white one too, and the
  // later call for it returns from the map above.
  const form = carving(TILT);
  FORMS[Math.abs(piece)]!(form);
  made.set(Math.abs(piece), form.lit(IVORY));
  made.set(-Math.abs(piece), form.lit(EBONY));
  return made.get(piece)!;
}

export const pieces = standing({
  carved,
  // They reach over the ones behind them.
  larger: 1.1,
  shadow: [
    [0.62, 0.78, 0.46, 0.15, 0.34],
    [0.5, 0.825, 0.35, 0.115, 0.62],
  ],
});
