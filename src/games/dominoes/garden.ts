// The place: a table in a garden in the late sun, painted once for each size of the window and for all that it shows.

import { rng } from '../base/chance.ts';
import { downward, withStops } from '../base/gradients.ts';
import { castShadow, copy, picture, pictures } from '../base/pictures.ts';
import type { Point, Rect } from '../kit/input.ts';
import { backdrop } from '../shared/family/backdrop.ts';
import { stage } from '../shared/family/stage.ts';
import { cutPlank, plankOf } from '../shared/paint/grain.ts';
import { LEDGE, layout } from './layout.ts';

/**
 * Paints the still scenery of the game on a canvas: a blurred garden wall, a plank table, the
 * cloth with its stitching, leaf shadows and the rack. `drawGarden` runs these painters from back
 * to front inside `backdrop`, and positions come from `layout()`. The ledge and the tea glass are
 * separate, kept as small pictures and copied, because they go over things drawn later. The random
 * numbers come from generators with fixed seeds, so a repaint at the same size gives the same
 * grain and leaves.
 */
type Context = CanvasRenderingContext2D;

const WOOD = { light: '#a06a40', dark: '#5c3119' };
const SEED = 41;

// ---- The garden wall ----

/** Leaves that nobody looks at sharply. */
function paintBush(c: Context, { x, y, w, h }: Rect, tones: readonly string[], random: () => number): void {
  for (let leaf = 0; leaf < 90; leaf += 1) {
    // Each leaf takes its random numbers in a fixed order, and both bushes share one generator.
    // One call more or less here would move the leaves that follow, in the second bush too.
    const across = random();
    c.fillStyle = tones[leaf % tones.length]!;
    c.globalAlpha = 0.35 + 0.4 * random();
    c.beginPath();
    // How far down leaves may lie at this point across. The sine gives about 0.65 of h at the left
    // edge, all of it near the middle and about 0.55 at the right, which rounds the bush off
    // below.
    const deep = h * (0.35 + 0.65 * Math.sin(Math.PI * (0.15 + 0.75 * across)));
    // An end angle of 7 is more than a full turn, so the ellipse closes.
    c.ellipse(x + w * across, y + deep * random(), 0.06 * w + 10, 0.14 * h + 8, random() * 3, 0, 7);
    c.fill();
  }
  c.globalAlpha = 1;
}

function paintWall(c: Context, seen: Rect, edge: number): void {
  const { x, y, w } = seen;
  const high = edge - y;
  const sun = c.createLinearGradient(x, y, x + w, y + 0.4 * high);
  c.fillStyle = withStops(sun, { 0: '#dfa864', 0.32: '#e0a25c', 0.7: '#b87a42', 1: '#8a5630' });
  c.fillRect(x, y, w, high);
  // A second coat darkens only the lowest 40 percent, where the wall meets the table.
  c.fillStyle = downward(c, y, edge, {
    0: 'rgba(90,50,20,0)',
    0.6: 'rgba(90,50,20,0)',
    1: 'rgba(94,52,24,0.55)',
  });
  c.fillRect(x, y, w, high);
  // Blurred once as a whole: each leaf by itself would take seconds.
  const room = 0.3 * high;
  // The picture is larger than the wall by `room` on each side, so that the blur has something to
  // draw on at the borders. For a wall 158 high the margin is 47 and the blur 19 pixels.
  const soft = picture(
    w + 2 * room,
    high + 2 * room,
    (p) => {
      // From here on the painter can use stage coordinates: the wall's corner lands at `room`,
      // `room`.
      p.translate(room - x, room - y);
      const middle = x + w / 2;
      p.fillStyle = 'rgba(96,56,24,0.5)';
      p.fillRect(middle - 0.14 * w, y - 20, 0.075 * w, 0.6 * high + 20);
      p.fillStyle = 'rgba(255,220,150,0.28)';
      p.fillRect(middle - 0.3 * w, y - 20, 0.1 * w, 1.1 * high + 20);
      const random = rng(5);
      const near = ['#8b8a3c', '#777834', '#a39c48', '#62642c'];
      paintBush(p, { x: x - 30, y: y - 0.2 * high, w: 0.31 * w, h: 1.05 * high }, near, random);
      const far = ['#4c5230', '#5c6034', '#383e22', '#6d6a38'];
      paintBush(p, { x: x + 0.71 * w, y: y - 0.2 * high, w: 0.33 * w, h: 1.05 * high }, far, random);
    },
    0.5,
  );
  c.save();
  c.beginPath();
  c.rect(x, y, w, high);
  // Keeps the blurred picture, margin included, within the wall. The `restore` below ends both the
  // clip and the filter.
  c.clip();
  c.filter = `blur(${0.09 * high + 5}px)`;
  c.drawImage(soft, x - room, y - room, w + 2 * room, high + 2 * room);
  c.restore();
}

// ---- The table ----

function paintWood(c: Context, seen: Rect, edge: number): void {
  const { x, w } = seen;
  const bottom = seen.y + seen.h;
  const random = rng(17);
  const wood = plankOf(WOOD, SEED);
  const high = 152;
  for (let y = edge; y < bottom; y += high) {
    // Each row starts up to 500 to the left of the visible part, so the joints of neighbouring
    // rows don't line up and no gap shows at the left.
    for (let from = x - 500 * random(); from < x + w; from += 900) {
      cutPlank(c, wood, [from, y, 900, high], random, false);
      // A random veil gives each plank its own tone; the dark strip after it marks the joint at
      // its left end.
      c.fillStyle = `rgba(40,14,4,${0.18 * random()})`;
      c.fillRect(from, y, 900, high);
      c.fillStyle = 'rgba(30,10,2,0.55)';
      c.fillRect(from, y, 2.5, high);
    }
    c.fillStyle = 'rgba(30,10,2,0.6)';
    c.fillRect(x, y + high - 3, w, 3);
    c.fillStyle = 'rgba(255,214,160,0.16)';
    c.fillRect(x, y, w, 2);
  }
  // The lit far edge comes after the rows, or the first row of planks would cover it.
  c.fillStyle = '#f0bd7c';
  c.fillRect(x, edge, w, 3);
  c.fillStyle = downward(c, edge, edge + 30, { 0: 'rgba(255,205,140,0.4)', 1: 'rgba(255,205,140,0)' });
  c.fillRect(x, edge, w, 30);
}

/** A palm leaf, from its stalk on. */
function paintFrond(c: Context, { x, y }: Point, turn: number, long: number): void {
  c.save();
  c.translate(x, y);
  c.rotate(turn);
  c.lineCap = 'round';
  const leaves = 30;
  for (let leaf = 0; leaf < leaves; leaf += 1) {
    const k = (leaf + 1) / leaves;
    // Leaflets are longest near the middle of the leaf, 0.36 of its length, and shrink to about
    // 0.2 at the stalk and 0.15 at the tip.
    const reach = long * (0.1 + 0.26 * Math.sin(Math.PI * (0.1 + 0.84 * k)));
    // The angle to the stalk falls from about 1.03 to 0.43 radians, so leaflets near the tip point
    // further forward.
    const lean = 1.05 - 0.62 * k;
    for (const side of [-1, 1]) {
      c.beginPath();
      c.lineWidth = 0.0085 * long;
      // The squared term bends the leaf: its tip ends up 0.05 of its length to the side. No stalk
      // is drawn, only the leaflets that start along it. Their colour is the stroke style that the
      // caller has set.
      c.moveTo(k * long, 0.05 * long * k * k);
      const [dx, dy] = [reach * Math.cos(lean), side * reach * Math.sin(lean)];
      c.quadraticCurveTo(k * long + 0.6 * dx, 0.45 * dy, k * long + dx, dy + 0.12 * reach);
      c.stroke();
    }
  }
  c.restore();
}

/** Five leaves of gold thread in a corner of the cloth. */
function paintThread(c: Context, { x, y }: Point, turn: number): void {
  c.save();
  c.translate(x, y);
  c.rotate(turn);
  c.strokeStyle = 'rgba(236,208,146,0.62)';
  c.fillStyle = 'rgba(236,208,146,0.14)';
  c.lineWidth = 2;
  for (let leaf = -2; leaf <= 2; leaf += 1) {
    c.save();
    // Turns are −0.72 to 0.72 radians in steps of 0.36. Each leaf has its own save and restore, or
    // the turns would add up.
    c.rotate(0.36 * leaf);
    // The middle leaf is 62 long, the outer two 52.
    const long = 62 - 5 * Math.abs(leaf);
    c.beginPath();
    c.moveTo(4, 0);
    c.quadraticCurveTo(0.55 * long, -11, long, 0);
    c.quadraticCurveTo(0.55 * long, 11, 4, 0);
    c.fill();
    c.stroke();
    c.restore();
  }
  c.beginPath();
  c.arc(0, 0, 8, 0, 2 * Math.PI);
  c.fillStyle = 'rgba(226,198,140,0.7)';
  c.fill();
  c.restore();
}

function paintCloth(c: Context): void {
  const { cloth } = layout();
  const { x, y, w, h } = cloth;
  const [cx, cy] = [x + w / 2, y + h / 2];
  const r = 42;
  const { roundRect } = Kit;
  // It lies in a groove of the table: dark above, a bright lip below.
  roundRect(c, x - 14, y - 13, w + 28, h + 28, r + 14);
  c.fillStyle = downward(c, y - 13, y + h + 15, {
    0: '#45210f',
    0.6: '#6b3a1c',
    0.93: '#a5683a',
    1: '#d08c52',
  });
  c.fill();
  roundRect(c, x - 4, y - 5, w + 8, h + 8, r + 4);
  c.fillStyle = '#2c1408';
  c.fill();
  roundRect(c, x, y, w, h, r);
  const far = 0.66 * Math.max(w, h);
  const light = c.createRadialGradient(cx - 0.14 * w, cy - 0.1 * h, 0, cx, cy, far);
  c.fillStyle = withStops(light, { 0: '#24948c', 0.4: '#17807f', 0.75: '#0f5a60', 1: '#083a40' });
  c.fill();
  c.save();
  // The cloth's outline is still the current path after the fill, so it becomes the clip for
  // threads and rings. A new path begun before this line would change what is clipped.
  c.clip();
  const random = rng(23);
  // Short flecks, light and dark by turns, make the weave. They are faint enough that only their
  // sum is seen.
  for (let thread = 0; thread < 5200; thread += 1) {
    c.fillStyle = thread % 2 ? 'rgba(200,255,245,0.05)' : 'rgba(0,22,26,0.12)';
    c.fillRect(x + w * random(), y + h * random(), 3 + 5 * random(), 1.6);
  }
  c.strokeStyle = 'rgba(226,240,210,0.1)';
  c.lineWidth = 5;
  for (const ring of [0.4, 0.36]) {
    c.beginPath();
    c.arc(cx, cy, ring * Math.min(w, h), 0, 2 * Math.PI);
    c.stroke();
  }
  c.restore();
  c.strokeStyle = 'rgba(214,222,178,0.5)';
  c.lineWidth = 3;
  c.setLineDash([16, 11]);
  roundRect(c, x + 20, y + 20, w - 40, h - 40, r - 10);
  c.stroke();
  // Back to solid lines: the thread leaves and the shadow frame below are stroked too.
  c.setLineDash([]);
  const inset = 62;
  for (const [side, down] of [
    [0, 0],
    [1, 0],
    [0, 1],
    [1, 1],
  ] as const) {
    const at = { x: side ? x + w - inset : x + inset, y: down ? y + h - inset : y + inset };
    // Points each fan at the middle of the cloth. The upper left corner gives atan2(1, 1), 45
    // degrees down to the right; the lower right gives atan2(−1, −1), the opposite way.
    paintThread(c, at, Math.atan2(down ? -1 : 1, side ? -1 : 1));
  }
  // The table's edge throws its shadow on the cloth.
  c.save();
  roundRect(c, x, y, w, h, r);
  c.clip();
  castShadow(c, 'rgba(0,12,16,0.95)', 26, 10);
  // This frame is 20 wide and runs 10 outside the cloth, so its inner side just touches the
  // cloth's edge. The clip hides the frame itself and lets only its shadow fall inwards.
  c.lineWidth = 20;
  c.strokeStyle = '#2c1408';
  roundRect(c, x - 10, y - 10, w + 20, h + 20, r + 10);
  c.stroke();
  c.restore();
}

/** Palm leaves between the sun and the table: over the cloth's edges, never under the middle of the line. */
function paintShade(c: Context, seen: Rect, edge: number): void {
  const { cloth } = layout();
  const { x, y, w, h } = cloth;
  c.save();
  c.beginPath();
  // Begins at the table's far edge, which keeps the shade off the wall. It reaches below the
  // visible part, where nothing shows.
  c.rect(seen.x, edge, seen.w, seen.h);
  c.clip();
  const leaves = picture(seen.w, seen.h, (p) => {
    p.translate(-seen.x, -seen.y);
    p.strokeStyle = 'rgba(0,20,28,0.4)';
    // The cap at 1700 stops the leaves from growing with a very wide cloth: 1844 gives 714, while
    // 1032 gives 433.
    const long = 0.42 * Math.min(w, 1700);
    // The three leaves start outside the cloth and point inwards: from the upper right, the lower
    // right and the left.
    paintFrond(p, { x: x + w + 30, y: y - 40 }, Math.PI - 0.32, long);
    paintFrond(p, { x: x + w + 60, y: y + h + 90 }, Math.PI + 0.28, 0.9 * long);
    paintFrond(p, { x: x - 70, y: y + 0.62 * h }, 0.5, 0.86 * long);
  });
  c.filter = 'blur(2.5px)';
  c.drawImage(leaves, seen.x, seen.y, seen.w, seen.h);
  // The light that follows is a plain gradient and goes on without the blur.
  c.filter = 'none';
  const dusk = c.createLinearGradient(seen.x, edge, seen.x + seen.w, seen.y + seen.h);
  c.fillStyle = withStops(dusk, {
    0: 'rgba(255,200,120,0.14)',
    0.4: 'rgba(255,200,120,0)',
    0.6: 'rgba(24,8,20,0)',
    1: 'rgba(24,8,20,0.36)',
  });
  c.fillRect(seen.x, edge, seen.w, seen.h);
  c.restore();
}

function paintRack(c: Context): void {
  const { rack, boneyard } = layout();
  const { x, y, w, h } = rack;
  Kit.roundRect(c, x, y, w, h, 22);
  c.fillStyle = downward(c, y, y + h, { 0: '#34180b', 0.5: '#4d2712', 1: '#6d3c1e' });
  c.fill();
  c.lineWidth = 4;
  c.strokeStyle = 'rgba(24,8,2,0.8)';
  c.stroke();
  Kit.roundRect(c, boneyard.x, boneyard.y, boneyard.w, boneyard.h, 26);
  c.fillStyle = 'rgba(30,10,4,0.5)';
  c.fill();
  c.lineWidth = 3;
  c.strokeStyle = 'rgba(226,176,120,0.36)';
  c.stroke();
}

/** Covers the window. */
export const drawGarden = backdrop((c, seen) => {
  const { edge } = layout();
  // The order matters: the shade falls on wood and cloth alike, and the rack comes last so that it
  // stays out of the shade.
  paintWall(c, seen, edge);
  paintWood(c, seen, edge);
  paintCloth(c);
  paintShade(c, seen, edge);
  paintRack(c);
});

// ---- What stands before the tiles ----

const kept = pictures(8);

/** The front strip of the rack: the tiles stand behind it. */
export function drawLedge(c: Context): void {
  const { rack } = layout();
  const [w, h] = [rack.w + 16, LEDGE + 8];
  const made = kept.get('ledge', w, h, (p) => {
    // The shape is 20 taller than the picture, so its lower corners and lower outline are cut off
    // and only the top looks rounded.
    Kit.roundRect(p, 1, 1, w - 2, h + 20, 10);
    p.fillStyle = downward(p, 0, h, { 0: '#c98a55', 0.15: '#a3683a', 1: '#7a4625' });
    p.fill();
    p.lineWidth = 2.5;
    p.strokeStyle = 'rgba(36,12,2,0.85)';
    p.stroke();
  });
  copy(c, made, rack.x - 8, rack.y + rack.h - LEDGE);
}

function paintGlass(c: Context): void {
  const oval = (x: number, y: number, rx: number, ry: number, fill: string | CanvasGradient) => {
    c.beginPath();
    c.ellipse(x, y, rx, ry, 0, 0, 2 * Math.PI);
    c.fillStyle = fill;
    c.fill();
  };
  castShadow(c, 'rgba(20,4,0,0.6)', 14, 7);
  oval(
    0,
    -20,
    70,
    23,
    withStops(c.createLinearGradient(-70, 0, 70, 0), { 0: '#fffdf6', 0.6: '#efe6d2', 1: '#b9a684' }),
  );
  // Only the saucer casts a shadow. Left on, it would be repeated under each later stroke and
  // fill.
  c.shadowColor = 'transparent';
  c.lineWidth = 3;
  c.strokeStyle = '#d2344e';
  c.beginPath();
  c.ellipse(0, -22, 57, 17, 0, 0, 2 * Math.PI);
  c.stroke();
  oval(0, -24, 36, 11, 'rgba(90,60,40,0.42)');
  // The outline of the glass from its rim down. At 0 it is the whole glass; at 1 the upper edge
  // lies 22 lower and a tenth narrower, at −98, which is where the tea's surface is drawn.
  const side = (from: number) => {
    c.beginPath();
    c.moveTo(-33 * (1 - 0.1 * from), -120 + 22 * from);
    c.bezierCurveTo(-30, -96, -16, -84, -20, -70);
    c.bezierCurveTo(-32, -56, -28, -30, -25, -22);
    c.quadraticCurveTo(0, -16, 25, -22);
    c.bezierCurveTo(28, -30, 32, -56, 20, -70);
    c.bezierCurveTo(16, -84, 30, -96, 33 * (1 - 0.1 * from), -120 + 22 * from);
    c.closePath();
  };
  side(0);
  c.fillStyle = 'rgba(255,240,220,0.24)';
  c.fill();
  side(1);
  c.fillStyle = downward(c, -100, -20, { 0: '#f2a23c', 0.3: '#de6f1c', 0.7: '#b9400f', 1: '#8a2408' });
  c.fill();
  oval(0, -98, 29, 6, '#ffbe62');
  c.fillStyle = 'rgba(255,240,210,0.5)';
  Kit.roundRect(c, -23, -94, 5, 66, 2.5);
  c.fill();
  // The outline is laid again because the shapes in between have replaced the path, and stroked
  // last so that the rim of light lies over the tea.
  side(0);
  c.lineWidth = 2.6;
  c.strokeStyle = 'rgba(255,250,240,0.75)';
  c.stroke();
  c.beginPath();
  c.ellipse(0, -120, 33, 7.5, 0, 0, 2 * Math.PI);
  c.stroke();
}

/** A glass of tea, its saucer round that point. */
export function drawGlass(c: Context, { x, y }: Point): void {
  const made = kept.get('tea', 180, 160, (p) => {
    // The glass is painted round the origin. This leaves 136 above that point, enough for the rim
    // at about −128, and 24 below for the saucer's edge and shadow.
    p.translate(90, 136);
    paintGlass(p);
  });
  copy(c, made, x - 90, y - 136);
}

/** Somewhere to the left of a rival who sits there alone. */
export const farGlass = (): Point => ({ x: stage().w / 2 - 410, y: layout().edge + 36 });
