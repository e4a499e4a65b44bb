// The desk, painted as one picture for each size: blue-green planks in the light from the upper left, squared paper with
// its dots to join taped to them, a ruler and an eraser.
import { rng } from '../base/chance.ts';
import { downward, sideways, withStops } from '../base/gradients.ts';
import { castShadow, copy, picture } from '../base/pictures.ts';
import type { Rect } from '../kit/input.ts';
import { cutPlank, plankOf, type Wood } from '../shared/paint/grain.ts';
import type { Places } from './layout.ts';

type Context = CanvasRenderingContext2D;

const DESK: Wood = { light: '#2a96a2', dark: '#0d5560' };
const BEECH: Wood = { light: '#f0cd8c', dark: '#c98f45' };
/** The picture reaches so far beyond the canvas, which may shake. */
const MARGIN = 16;

/**
 * Each row is filled from left to right, and the last row and the last plank may run past the
 * edges. With H 1112 and u 1 there are seven rows, as the one at 1080 still starts inside. The
 * random numbers are taken in a fixed order, so one more call changes all that follows it.
 */
function paintPlanks(c: Context, W: number, H: number, u: number): void {
  const random = rng(8);
  const wood = plankOf(DESK, 6);
  const high = 180 * u;
  for (let row = 0; row * high < H; row += 1) {
    const y = row * high;
    // The first plank starts up to 700 u left of the picture, which shifts the joints from row to
    // row. The step stands at the end of the body, since the plank's length, 620 to 1040 u, is
    // only known there.
    for (let x = -700 * u * random(); x < W; ) {
      const long = (620 + 420 * random()) * u;
      cutPlank(c, wood, [x, y, long, high], random, false);
      c.fillStyle =
        random() < 0.5 ? `rgba(0,40,50,${0.24 * random()})` : `rgba(140,240,240,${0.1 * random()})`;
      c.fillRect(x, y, long, high);
      c.fillStyle = 'rgba(0,26,34,0.6)';
      c.fillRect(x, y, 2.5 * u, high);
      x += long;
    }
    c.fillStyle = 'rgba(0,26,34,0.6)';
    c.fillRect(0, y, W, 3 * u);
    c.fillStyle = 'rgba(170,250,250,0.16)';
    c.fillRect(0, y + 3 * u, W, 2 * u);
  }
  // The diagonal is longer than the way from the light to the lower right corner, so the
  // gradient's darkest stop lies just beyond the picture.
  const far = Math.hypot(W, H);
  const light = c.createRadialGradient(0.16 * W, 0.06 * H, 0, 0.16 * W, 0.06 * H, far);
  c.fillStyle = withStops(light, {
    0: 'rgba(190,255,250,0.3)',
    0.3: 'rgba(120,220,225,0.06)',
    0.6: 'rgba(0,30,44,0.2)',
    1: 'rgba(0,18,34,0.72)',
  });
  c.fillRect(0, 0, W, H);
}

function paintSheet(c: Context, { x, y, w, h }: Rect, cell: number): void {
  c.beginPath();
  c.rect(x, y, w, h);
  c.fillStyle = withStops(c.createLinearGradient(x, y, x + w, y + h), {
    0: '#fffdf6',
    0.5: '#fffaf0',
    1: '#eadfc8',
  });
  c.fill();
  c.save();
  // The rectangle filled above is still the current path and becomes the clip. The beginPath calls
  // in the loop don't undo it; restore does.
  c.clip();
  c.lineWidth = Math.max(1, 0.008 * cell);
  // One offset serves both a vertical and a horizontal line, which works because the sheet is
  // square. The 0.55 is the paper's edge beyond the dots in layout.ts and must change with it, or
  // the squares miss the dots. With a cell of 100 the lines come at 5, 30, 55 and so on, and the
  // first dot is at 55.
  for (let at = (0.55 * cell) % (cell / 4); at < w; at += cell / 4) {
    // Every fourth line counted from the first dot is stronger: 55, 155 and so on for a cell of
    // 100. Rounding absorbs the small errors of adding up quarters.
    const isStrong = Math.round((at - 0.55 * cell) / (cell / 4)) % 4 === 0;
    c.strokeStyle = isStrong ? 'rgba(60,130,185,0.34)' : 'rgba(80,155,205,0.26)';
    c.beginPath();
    c.moveTo(x + at, y);
    c.lineTo(x + at, y + h);
    c.moveTo(x, y + at);
    c.lineTo(x + w, y + at);
    c.stroke();
  }
  c.restore();
}

function paintTape(c: Context, x: number, y: number, turn: number, u: number): void {
  const [w, h] = [118 * u, 40 * u];
  c.save();
  c.translate(x, y);
  c.rotate(turn);
  c.beginPath();
  const teeth = 7;
  // The first lineTo on an empty path only sets the start. Odd teeth are drawn in by 5 u. Going
  // down the left end and up the right one keeps the outline from crossing itself.
  for (let tooth = 0; tooth <= teeth; tooth += 1)
    c.lineTo(-w / 2 + (tooth % 2) * 5 * u, -h / 2 + (h * tooth) / teeth);
  for (let tooth = teeth; tooth >= 0; tooth -= 1)
    c.lineTo(w / 2 - (tooth % 2) * 5 * u, -h / 2 + (h * tooth) / teeth);
  c.closePath();
  castShadow(c, 'rgba(0,20,30,0.4)', 7 * u, 3 * u);
  c.fillStyle = downward(c, -h / 2, h / 2, {
    0: 'rgba(255,226,130,0.92)',
    0.5: 'rgba(246,208,104,0.86)',
    1: 'rgba(226,180,76,0.92)',
  });
  c.fill();
  // Otherwise the streak of light would cast a shadow of its own.
  c.shadowColor = 'transparent';
  c.fillStyle = 'rgba(255,255,255,0.26)';
  c.fillRect(-w / 2 + 6 * u, -h / 2 + 5 * u, w - 12 * u, 5 * u);
  c.restore();
}

function paintPaper(c: Context, { paper, size, cell, x, y, u }: Places): void {
  const { w, h } = paper;
  const middle = { x: paper.x + w / 2, y: paper.y + h / 2 };
  // An older sheet lies under it, a little askew.
  c.save();
  c.translate(middle.x, middle.y);
  c.rotate(-0.008);
  castShadow(c, 'rgba(0,16,26,0.6)', 30 * u, 14 * u);
  c.fillStyle = '#dcd2ba';
  // Shifted 5 u to the left and made 4 u longer, it shows at the left and lower edges of the upper
  // sheet.
  c.fillRect(-w / 2 - 5 * u, -h / 2, w + 4 * u, h + 4 * u);
  c.restore();
  c.save();
  // This fill is there for the shadow. paintSheet covers the same rectangle after restore has
  // ended the shadow.
  castShadow(c, 'rgba(0,16,26,0.4)', 10 * u, 4 * u);
  c.fillStyle = '#fffaf0';
  c.fillRect(paper.x, paper.y, w, h);
  c.restore();
  paintSheet(c, paper, cell);
  const S = size * cell;
  c.strokeStyle = 'rgba(40,56,92,0.46)';
  c.lineWidth = Math.max(1.5, 0.026 * cell);
  c.lineCap = 'round';
  // Round caps lengthen a dash by half the line's width at both ends: for a cell of 100, dashes of
  // 3.5 and gaps of 7.5 look like 6.1 and 4.9.
  c.setLineDash([0.035 * cell, 0.075 * cell]);
  for (let at = 0; at <= size; at += 1) {
    c.beginPath();
    c.moveTo(x, y + at * cell);
    c.lineTo(x + S, y + at * cell);
    c.moveTo(x + at * cell, y);
    c.lineTo(x + at * cell, y + S);
    c.stroke();
  }
  c.setLineDash([]);
  for (const [across, down] of [
    [0, 0],
    [1, 0],
    [0, 1],
    [1, 1],
  ] as const) {
    // Corners where across equals down turn one way and the other two the opposite way, so that
    // each strip lies slantwise over its corner.
    const turn = across === down ? -0.72 : 0.72;
    paintTape(c, paper.x + across * w, paper.y + down * h, turn, u);
  }
}

function paintRuler(c: Context, x: number, y: number, u: number): void {
  const [w, h] = [94 * u, 720 * u];
  c.save();
  c.translate(x, y);
  c.rotate(0.032);
  c.beginPath();
  c.roundRect(-w / 2, -h / 2, w, h, 6 * u);
  // The shadow belongs to the plain fill; the grain is clipped to the outline, which would cut a
  // shadow off.
  castShadow(c, 'rgba(0,16,26,0.55)', 18 * u, 9 * u);
  c.fillStyle = BEECH.dark;
  c.fill();
  c.shadowColor = 'transparent';
  c.save();
  c.clip();
  cutPlank(c, plankOf(BEECH, 9), [-w / 2, -h / 2, w, h], rng(3), true);
  c.fillStyle = sideways(c, -w / 2, w / 2, {
    0: 'rgba(255,250,220,0.5)',
    0.12: 'rgba(255,240,200,0)',
    0.8: 'rgba(90,40,0,0)',
    1: 'rgba(90,40,0,0.4)',
  });
  c.fillRect(-w / 2, -h / 2, w, h);
  c.restore();
  c.fillStyle = '#4a2608';
  c.font = `700 ${25 * u}px ${Kit.FONT}`;
  c.textAlign = 'center';
  c.textBaseline = 'middle';
  const step = 10.2 * u;
  // The last mark lies at 14 + 68 × 10.2 = 707.6 u of the 720, so step and count depend on each
  // other. Marks at tens carry the numbers 1 to 6; the zero has none.
  for (let mark = 0; mark <= 68; mark += 1) {
    const at = -h / 2 + 14 * u + mark * step;
    const long = mark % 10 === 0 ? 38 : mark % 5 === 0 ? 26 : 16;
    c.fillRect(w / 2 - long * u, at, long * u, 2.2 * u);
    if (mark && mark % 10 === 0) c.fillText(String(mark / 10), -w / 2 + 30 * u, at);
  }
  c.restore();
}

function paintEraser(c: Context, x: number, y: number, u: number): void {
  const [w, h] = [154 * u, 84 * u];
  c.save();
  c.translate(x, y);
  c.rotate(-0.42);
  c.beginPath();
  c.roundRect(-w / 2, -h / 2, w, h, 13 * u);
  castShadow(c, 'rgba(0,16,26,0.55)', 16 * u, 9 * u);
  c.fillStyle = downward(c, -h / 2, h / 2, { 0: '#ffffff', 0.7: '#e9ecf2', 1: '#b4bccb' });
  c.fill();
  c.shadowColor = 'transparent';
  c.beginPath();
  c.roundRect(-w / 2, -h / 2, 0.68 * w, h, [13 * u, 0, 0, 13 * u]);
  c.fillStyle = downward(c, -h / 2, h / 2, { 0: '#4b97f2', 0.5: '#1f6fdc', 1: '#104397' });
  c.fill();
  c.fillStyle = 'rgba(255,255,255,0.92)';
  for (const at of [-0.33, -0.25]) c.fillRect(at * w, -h / 2, 0.035 * w, h);
  c.restore();
  // The eraser's turn is undone by now, so the crumbs lie level below it, 74 to 136 u from its
  // middle.
  const random = rng(17);
  for (let crumb = 0; crumb < 26; crumb += 1) {
    c.save();
    c.translate(x + (random() - 0.5) * 170 * u, y + (74 + 62 * random()) * u);
    c.rotate(3 * random());
    c.fillStyle = `rgba(236,250,250,${0.55 + 0.4 * random()})`;
    c.beginPath();
    c.ellipse(0, 0, (3 + 4.5 * random()) * u, 1.8 * u, 0, 0, 2 * Math.PI);
    c.fill();
    c.restore();
  }
}

function paintDesk(c: Context, places: Places): void {
  const { W, H } = Kit;
  const { u, paper, wide, note } = places;
  paintPlanks(c, W + 2 * MARGIN, H + 2 * MARGIN, u);
  // The planks had to fill the margin as well; from here on the layout's coordinates hold.
  c.translate(MARGIN, MARGIN);
  // The ruler needs free desk beside the paper. Just above this limit its middle is at about 67 u
  // and half its width is 47 u, so it clears both the window's edge and the sheet.
  if (wide && paper.x > 185 * u) {
    const middle = Math.min(86 * u, 0.36 * paper.x);
    paintRuler(c, middle, 420 * u, u);
    paintEraser(c, middle + 34 * u, H - 180 * u, u);
  } else if (!wide && note.x > 260 * u) paintEraser(c, 0.5 * note.x, note.y + 0.4 * note.h, 1.1 * u);
  paintPaper(c, places);
}

/**
 * Kept until clearDesk. drawDesk doesn't compare sizes, so after a change of layout the old desk
 * stays until that is called.
 */
let made: HTMLCanvasElement | undefined;
/** The window or the paper has another size. */
export const clearDesk = (): void => {
  made = undefined;
};
// The ruler's numbers are painted again in the typeface that has come.
document.fonts.addEventListener('loadingdone', clearDesk);

export function drawDesk(c: Context, places: Places): void {
  made ??= picture(Kit.W + 2 * MARGIN, Kit.H + 2 * MARGIN, (p) => paintDesk(p, places), undefined, false);
  copy(c, made, -MARGIN, -MARGIN);
}
