// The warships from above, bow to the right: hull, deck, bridge and turrets. A sunk one has burnt.
import { downward } from '../base/gradients.ts';
import { castShadow, copy, pictures } from '../base/pictures.ts';
import type { Layout } from './layout.ts';
import type { Ship } from './rules.ts';

/**
 * Paints a ship once for each look and copies the kept picture from then on. drawShip turns
 * squares into canvas places and picks the lying or the standing way, and both have paintShip do
 * the painting, the standing one through a turned canvas. drawLying also serves lists of ships
 * away from a sea.
 */
type Context = CanvasRenderingContext2D;

const kept = pictures(60);
/** Room for the shadow, as a share of the height. */
const MARGIN = 0.25;

/** Turrets by the ship's length, as shares of it; those behind the bridge look back. */
const TURRETS: Readonly<Record<number, readonly number[]>> = {
  5: [0.14, 0.74, 0.86],
  4: [0.16, 0.7, 0.84],
  3: [0.18, 0.76],
  2: [0.72],
};

/**
 * Leaves a closed path for the caller to fill and stroke. A larger inset draws the same shape
 * further in: 0 gives the hull, 0.075 h the deck, whose long sides then lie 0.16 h + 0.075 h =
 * 0.235 h from the edges.
 */
function hullPath(c: Context, w: number, h: number, inset: number): void {
  const m = 0.16 * h + inset;
  c.beginPath();
  c.moveTo(1.5 * m, m);
  c.lineTo(w - 0.95 * h, m);
  c.quadraticCurveTo(w - 0.35 * h, 1.15 * m, w - 0.1 * h - inset, h / 2);
  c.quadraticCurveTo(w - 0.35 * h, h - 1.15 * m, w - 0.95 * h, h - m);
  c.lineTo(1.5 * m, h - m);
  c.quadraticCurveTo(0.08 * h + inset, h - 1.1 * m, 0.08 * h + inset, h / 2);
  c.quadraticCurveTo(0.08 * h + inset, 1.1 * m, 1.5 * m, m);
  c.closePath();
}

function paintShip(c: Context, length: number, h: number, isBurnt: boolean): void {
  // The height is one square, so a ship of 4 is four times as long as high.
  const w = length * h;
  const tones = isBurnt
    ? { hull: ['#8a5748', '#4d2a24'], deck: '#6b4238', edge: '#27120e', steel: ['#9b6a5a', '#55312a'] }
    : { hull: ['#cfd9e6', '#5d6c82'], deck: '#9aa9bd', edge: '#26313f', steel: ['#f2f6fb', '#8797ad'] };
  // Strokes whatever path is current, so it must follow the path it is meant for. Widths are
  // shares of the height.
  const line = (width: number, colour: string) => {
    c.lineWidth = width * h;
    c.strokeStyle = colour;
    c.stroke();
  };
  castShadow(c, 'rgba(0,18,40,0.6)', 0.18 * h, 0.08 * h);
  hullPath(c, w, h, 0);
  c.fillStyle = downward(c, 0.1 * h, 0.9 * h, { 0: tones.hull[0]!, 0.45: tones.deck, 1: tones.hull[1]! });
  c.fill();
  // Without this the outline and the deck would cast shadows of their own.
  c.shadowColor = 'transparent';
  line(0.035, tones.edge);
  hullPath(c, w, h, 0.075 * h);
  c.fillStyle = downward(c, 0.2 * h, 0.8 * h, {
    0: Kit.shade(tones.deck, 0.18),
    1: Kit.shade(tones.deck, -0.14),
  });
  c.fill();
  line(0.016, Kit.rgba(tones.edge, 0.5));
  if (length === 5) {
    // The flight deck's middle line.
    c.setLineDash([0.18 * h, 0.12 * h]);
    // From 1 h to 1.8 h on this ship of 5, between the rear turret, which ends at 0.845 h, and the
    // bridge, which begins at 1.95 h.
    c.beginPath();
    c.moveTo(0.2 * w, h / 2);
    c.lineTo(0.36 * w, h / 2);
    line(0.05, 'rgba(255,255,255,0.85)');
    // Back to a solid line, or the barrels and outlines below would be dashed.
    c.setLineDash([]);
  }
  const steel = (top: number, bottom: number) =>
    downward(c, top, bottom, { 0: tones.steel[0]!, 1: tones.steel[1]! });
  // A length without an entry in TURRETS would throw here, so a new ship needs one.
  for (const at of TURRETS[length]!) {
    const [x, y] = [at * w, h / 2];
    const way = at < 0.4 ? -1 : 1;
    c.lineCap = 'round';
    // The two barrels come before the round turret, which covers their inner ends; 0.195 h of each
    // stands out.
    for (const side of [-0.045, 0.045]) {
      c.beginPath();
      c.moveTo(x, y + side * h);
      c.lineTo(x + way * 0.34 * h, y + side * h);
      line(0.05, tones.edge);
    }
    c.beginPath();
    c.arc(x, y, 0.145 * h, 0, 2 * Math.PI);
    c.fillStyle = steel(y - 0.15 * h, y + 0.15 * h);
    c.fill();
    line(0.025, tones.edge);
  }
  // The bridge, with its windows to the bow.
  const bridge = { w: Math.max(0.55 * h, 0.14 * w), h: 0.44 * h };
  // Centred at 0.46 of the length. Its width is a share of the ship but at least 0.55 h: a ship of
  // 2 would get 0.28 h and so takes 0.55 h, one of 5 gets 0.7 h.
  const left = 0.46 * w - bridge.w / 2;
  castShadow(c, 'rgba(0,18,40,0.5)', 0.08 * h, 0.04 * h);
  Kit.roundRect(c, left, (h - bridge.h) / 2, bridge.w, bridge.h, 0.1 * h);
  c.fillStyle = steel(0.28 * h, 0.72 * h);
  c.fill();
  c.shadowColor = 'transparent';
  line(0.022, tones.edge);
  Kit.roundRect(c, left + 0.66 * bridge.w, 0.34 * h, 0.16 * bridge.w, 0.32 * h, 0.04 * h);
  c.fillStyle = isBurnt ? '#1d0c09' : '#1d3f5e';
  c.fill();
  c.beginPath();
  c.arc(left + 0.32 * bridge.w, h / 2, 0.085 * h, 0, 2 * Math.PI);
  c.fillStyle = isBurnt ? '#1d0c09' : '#e0503a';
  c.fill();
  c.beginPath();
  // A glint along the deck's upper edge, ending just before the hull narrows to the bow.
  c.moveTo(0.34 * h, 0.235 * h);
  c.lineTo(w - 1.05 * h, 0.235 * h);
  line(0.02, `rgba(255,255,255,${isBurnt ? 0.12 : 0.55})`);
}

/** Lying, `h` high, with its stern's upper corner at (x, y). */
export function drawLying(
  c: Context,
  length: number,
  x: number,
  y: number,
  h: number,
  isBurnt = false,
): void {
  const m = MARGIN * h;
  const made = kept.get(`${length} ${isBurnt}`, length * h + 2 * m, h + 2 * m, (p) => {
    p.translate(m, m);
    paintShip(p, length, h, isBurnt);
  });
  // Steps back by the margin, so that the ship and not its shadow's room starts at (x, y).
  copy(c, made, x - m, y - m);
}

/** Standing, with its bow at the foot. */
function drawStanding(c: Context, length: number, x: number, y: number, h: number, isBurnt: boolean): void {
  const m = MARGIN * h;
  // The word in the key keeps these apart from the lying pictures in the same store; width and
  // height are swapped.
  const made = kept.get(`standing ${length} ${isBurnt}`, h + 2 * m, length * h + 2 * m, (p) => {
    // A quarter turn swings the picture to the left of the origin, so the origin first moves right
    // by h. The stern then lies at the top and the bow at m + length * h.
    p.translate(m + h, m);
    p.rotate(Math.PI / 2);
    paintShip(p, length, h, isBurnt);
  });
  copy(c, made, x - m, y - m);
}

/** On its squares of a sea. */
export function drawShip(
  c: Context,
  { seas, cell }: Layout,
  sea: 0 | 1,
  { length, x, y, down }: Omit<Ship, 'hits'>,
  isBurnt = false,
): void {
  // Squares count from 0: x = 3 lies three cells right of the sea's edge. Both ways of drawing
  // start from this upper left corner.
  const [left, top] = [seas[sea].x + x * cell, seas[sea].y + y * cell];
  if (down) drawStanding(c, length, left, top, cell, isBurnt);
  else drawLying(c, length, left, top, cell, isBurnt);
}
