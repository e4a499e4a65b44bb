// Slabs of pale stone with slate let in: the words beside the maze stand on them, and the menu.
import { type Random, rng } from '../../base/chance.ts';
import { withStops } from '../../base/gradients.ts';
import { castShadow, copy, pictures } from '../../base/pictures.ts';
import type { Rect } from '../../kit/input.ts';
import { ivy } from './plants.ts';

/**
 * Paints a stone slab with a dark slate in it, and keeps finished pictures of the one that lies
 * over the garden. The painter works from the outside in: shadow, stone, chips, slate, and ivy
 * last, over everything. Its look depends on the numbers drawn from `random`, so the same seed and
 * size give the same slab. The kept picture has a margin round it, which is taken off again when
 * it is copied into place.
 */
type Context = CanvasRenderingContext2D;

/** `ivied` is the side whose lower corner is overgrown: −1 is the left one. */
export function paintSlab(c: Context, { x, y, w, h }: Rect, u: number, random: Random, ivied: -1 | 1): void {
  const [r, edge, deep] = [24 * u, 15 * u, 9 * u];
  castShadow(c, 'rgba(0,8,22,0.75)', 22 * u, 10 * u);
  Kit.roundRect(c, x, y, w, h, r);
  c.fillStyle = '#565a8c';
  c.fill();
  c.shadowColor = 'transparent';
  Kit.roundRect(c, x, y, w, h - deep, r);
  c.fillStyle = withStops(c.createLinearGradient(x, y, x + w, y + h), {
    0: '#cfd3f2',
    0.5: '#a6aad2',
    1: '#8086b4',
  });
  c.fill();
  for (let chip = 0; chip < 14; chip += 1) {
    // The long sides get more chips: with w 300 and h 100, three in four lie along the top or
    // bottom.
    const isAcross = random() < w / (w + h);
    // Either way a chip draws six numbers, so the ivy begins after 84 of them. One more draw here
    // would change all the leaves.
    const far = random();
    const [cx, cy] = isAcross
      ? [x + r + far * (w - 2 * r), random() < 0.5 ? y + 0.4 * edge : y + h - deep - 0.5 * edge]
      : [random() < 0.5 ? x + 0.4 * edge : x + w - 0.5 * edge, y + r + far * (h - 2 * r)];
    c.beginPath();
    c.ellipse(cx, cy, (1.5 + 3 * random()) * u, (1.2 + 2 * random()) * u, 0, 0, 2 * Math.PI);
    c.fillStyle = random() < 0.6 ? 'rgba(74,78,128,0.5)' : 'rgba(255,255,255,0.4)';
    c.fill();
  }
  // The lower side also gives up `deep`, so the rim of the pale face is equally wide all round.
  const slate = { x: x + edge, y: y + edge, w: w - 2 * edge, h: h - 2 * edge - deep };
  // A rim two units wide, dark above and pale below, makes the slate look sunk into the stone.
  Kit.roundRect(c, slate.x - 2 * u, slate.y - 2 * u, slate.w + 4 * u, slate.h + 4 * u, r - 0.6 * edge);
  c.fillStyle = withStops(c.createLinearGradient(0, slate.y, 0, slate.y + slate.h), {
    0: '#3c4070',
    1: '#e4e6fb',
  });
  c.fill();
  Kit.roundRect(c, slate.x, slate.y, slate.w, slate.h, r - 0.7 * edge);
  c.fillStyle = '#12141f';
  c.fill();
  const corner = ivied < 0 ? x + 0.5 * edge : x + w - 0.5 * edge;
  // Ivy must grow inwards, so its way is the opposite of the side: from the left corner, −1, it
  // goes right. On a low slab it is held to 0.4 of the height.
  ivy(c, corner, y + h - deep - 0.4 * edge, Math.min(78 * u, 0.4 * h), -ivied, u, random);
}

const kept = pictures(4, false);
/**
 * Room on each side for the shadow and for leaves that hang over.
 */
const MARGIN = 50;

/** One that lies over the garden, not in it. */
export function drawSlab(c: Context, { x, y, w, h }: Rect, u: number): void {
  const made = kept.get('slab', w + 2 * MARGIN, h + 2 * MARGIN, (p) => {
    // Painted from the margin and not from x and y, so the picture does not depend on where the
    // slab lies.
    const place = { x: MARGIN, y: MARGIN, w, h };
    paintSlab(p, place, u, rng(4), -1);
    const corner = { x: MARGIN + w, y: MARGIN + h };
    // A second, longer plant, from the lower right corner to the left; the first grows at the
    // lower left.
    ivy(p, corner.x - 8 * u, corner.y - 15 * u, 110 * u, -1, u, rng(6));
  });
  copy(c, made, x - MARGIN, y - MARGIN);
}
