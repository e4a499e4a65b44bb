// The ways to draw the music bars.
import { BANDS, type Levels } from './levels.ts';

export interface Colours {
  accent: string;
  accent2: string;
}

/**
 * One picture's worth of input, built afresh by draw at each call. W and H are the canvas's own
 * pixels, and neither is 0 by the time a painter gets them.
 */
interface Sheet extends Colours {
  c: CanvasRenderingContext2D;
  W: number;
  H: number;
  levels: Levels;
  /** In seconds. */
  time: number;
}

/** Wider canvases have room for more. */
const WIDE = 600;

/** The level at a part of the way from the lowest band to the highest. */
const levelAt = ({ lvl }: Levels, part: number) => lvl[Math.floor(part * (BANDS - 1))] ?? 0;

/**
 * The radius is held to half the shorter side: a block of 10 by 4 that asks for 5 gets 2.
 */
function block(
  c: CanvasRenderingContext2D,
  x: number,
  y: number,
  width: number,
  height: number,
  radius: number,
) {
  c.beginPath();
  c.roundRect(x, y, width, height, Math.min(radius, width / 2, height / 2));
  c.fill();
}

/**
 * Spreads the colours evenly from the first point to the second, so three of them land at 0, 0.5
 * and 1. It needs at least two: with one, the place would be 0 / 0, which addColorStop refuses by
 * throwing.
 */
function shade(
  c: CanvasRenderingContext2D,
  [x, y, toX, toY]: readonly [number, number, number, number],
  ...colours: readonly string[]
): CanvasGradient {
  const gradient = c.createLinearGradient(x, y, toX, toY);
  for (const [place, colour] of colours.entries())
    gradient.addColorStop(place / (colours.length - 1), colour);
  return gradient;
}

function bars({ c, W, H, levels, accent, accent2 }: Sheet): void {
  const count = W > WIDE ? 40 : 24;
  const gap = (W / count) * 0.32;
  const width = W / count - gap;
  const rising = shade(c, [0, H, 0, 0], accent2, accent);
  for (let bar = 0; bar < count; bar += 1) {
    // Bars are fewer than bands, so some bands are passed over: with 40 bars, bar 4 takes band 4
    // and bar 5 takes band 6. The last bar takes band 46 at either count.
    const band = Math.floor((bar * BANDS) / count);
    const x = bar * (width + gap) + gap / 2;
    // Even a silent band leaves a short stub, and the 0.92 keeps some room above a full bar for
    // its cap.
    const height = Math.max(width * 0.6, levels.lvl[band]! * H * 0.92);
    c.fillStyle = rising;
    block(c, x, H - height, width, height, width / 2);
    c.fillStyle = accent;
    // The cap's lower edge floats a tenth of the bar's width plus 2 pixels above the recent peak,
    // which sinks more slowly than the bar does.
    block(c, x, H - levels.peak[band]! * H * 0.92 - width * 0.5 - 2, width, width * 0.4, width * 0.2);
  }
}

function mirror({ c, W, H, levels, accent, accent2 }: Sheet): void {
  const count = W > WIDE ? 56 : 32;
  const gap = (W / count) * 0.35;
  const width = W / count - gap;
  c.fillStyle = shade(c, [0, 0, W, 0], accent2, accent, accent2);
  for (let bar = 0; bar < count; bar += 1) {
    // Low bands stand in the middle and high ones at both sides. With 32 bars, bars 15 and 16 are
    // 0.5 / 16 of the way out and take band 1, while bars 0 and 31 take band 45.
    const level = levelAt(levels, Math.abs(bar - (count - 1) / 2) / (count / 2));
    // At its least a bar is as high as it is wide, which the radius turns into a round dot.
    const height = Math.max(width, level * H * 0.9);
    block(c, bar * (width + gap) + gap / 2, (H - height) / 2, width, height, width / 2);
  }
}

/**
 * Frequency counts the full waves across the canvas. Each colour but white is a key of Colours,
 * which wave looks up.
 */
const CURVES = [
  { colour: 'accent2', frequency: 1, phase: 0, area: 0.22, line: 0.95 },
  { colour: 'accent', frequency: 1.6, phase: 1.3, area: 0.22, line: 0.95 },
  { colour: 'white', frequency: 2.3, phase: 2.6, area: 0.08, line: 0.5 },
] as const;
const CURVE_STEP = 4;
/**
 * While the radio is off, the energy settles at 0.08; this keeps the waves a little higher than
 * that.
 */
const LEAST_WAVE = 0.12;

function wave({ c, W, H, levels, time, ...colours }: Sheet): void {
  const energy = Math.max(levels.energy, LEAST_WAVE);
  for (const [place, { colour, frequency, phase, area, line }] of CURVES.entries()) {
    const shown = colour === 'white' ? '#fff' : colours[colour];
    const curve = new Path2D();
    for (let x = 0; x <= W; x += CURVE_STEP) {
      const u = x / W;
      // The last sine is 0 at both edges, so the curves are tied to the middle line there. Halfway
      // across, at full level and energy, the swing reaches 0.42 of the height; the 0.15 keeps
      // silent bands moving.
      const height = (0.15 + 0.85 * levelAt(levels, u)) * energy * H * 0.42 * Math.sin(Math.PI * u);
      curve.lineTo(x, H / 2 + Math.sin(2 * Math.PI * frequency * u + time * (2 + place) + phase) * height);
    }
    // The fill needs the two lower corners and the stroke must not have them, so the corners go
    // into a copy.
    const below = new Path2D(curve);
    below.lineTo(W, H);
    below.lineTo(0, H);
    c.fillStyle = shade(c, [0, 0, 0, H], shown, 'transparent');
    c.globalAlpha = area;
    c.fill(below);
    c.strokeStyle = shown;
    c.lineWidth = Math.max(2, H * 0.025);
    c.globalAlpha = line;
    c.stroke(curve);
  }
}

const SPOKES = 64;

function ring({ c, W, H, levels, time, accent, accent2 }: Sheet): void {
  // The longest spoke ends at 0.24 + 0.25 of this size plus 2 pixels: on 1000 by 200 that is 48 +
  // 50 + 2 = 100, just half the height.
  const size = Math.min(W * 0.5, H);
  const radius = 0.24 * size;
  // Spokes can now be reckoned from 0, 0. The restore in draw undoes the shift, without which it
  // would add up from picture to picture.
  c.translate(W / 2, H / 2);
  c.lineWidth = Math.max(2, 0.035 * size);
  c.lineCap = 'round';
  for (let spoke = 0; spoke < SPOKES; spoke += 1) {
    // Both halves of the ring are alike: spokes 1 and 63 take band 1, and spoke 32 alone takes the
    // highest, 47.
    const level = levelAt(levels, Math.min(spoke, SPOKES - spoke) / (SPOKES / 2));
    const angle = (2 * Math.PI * spoke) / SPOKES + 0.3 * time;
    const [x, y] = [Math.cos(angle), Math.sin(angle)];
    const [from, to] = [radius + 2, radius + 2 + level * size * 0.25];
    c.strokeStyle = spoke % 2 ? accent : accent2;
    c.beginPath();
    c.moveTo(x * from, y * from);
    c.lineTo(x * to, y * to);
    c.stroke();
  }
  c.fillStyle = accent;
  c.globalAlpha = 0.25 + 0.5 * levels.energy * levels.lvl[2]!;
  c.beginPath();
  c.arc(0, 0, radius * (0.75 + 0.2 * levels.lvl[1]!), 0, 2 * Math.PI);
  c.fill();
}

function dots({ c, W, H, levels, accent, accent2 }: Sheet): void {
  const [columns, rows] = W > WIDE ? [32, 10] : [18, 7];
  const [width, height] = [W / columns, H / rows];
  const radius = 0.32 * Math.min(width, height);
  for (let column = 0; column < columns; column += 1) {
    // Row 0 is the lowest. A level of 0.5 with 7 rows gives 3.5, rounded to 4 lit dots.
    const lit = Math.round(levels.lvl[Math.floor((column * BANDS) / columns)]! * rows);
    for (let row = 0; row < rows; row += 1) {
      if (row < lit) c.fillStyle = row > 0.75 * rows ? accent : accent2;
      else c.fillStyle = 'rgb(255 255 255 / 7%)';
      c.beginPath();
      c.arc((column + 0.5) * width, H - (row + 0.5) * height, radius, 0, 2 * Math.PI);
      c.fill();
    }
  }
}

/** The styles, as the menu shows them. */
export const VIS = [
  { id: 'bars', name: 'Bars', paint: bars },
  { id: 'mirror', name: 'Mirror', paint: mirror },
  { id: 'wave', name: 'Waves', paint: wave },
  { id: 'ring', name: 'Ring', paint: ring },
  { id: 'dots', name: 'Lights', paint: dots },
] as const;

export function draw(
  canvas: HTMLCanvasElement,
  style: string,
  time: number,
  levels: Levels,
  colours: Colours,
): void {
  const { width: W, height: H } = canvas;
  const c = canvas.getContext('2d');
  if (!W || !H || !c) return;
  c.clearRect(0, 0, W, H);
  // Painters change the alpha, the line cap and the origin without putting them back; save and
  // restore keep that out of the next picture.
  c.save();
  // An unknown style paints nothing and leaves the canvas cleared.
  VIS.find(({ id }) => id === style)?.paint({ c, W, H, levels, time, ...colours });
  c.restore();
}
