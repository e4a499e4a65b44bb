// The wall of green boards under a long brass lamp, and pictures that stand on it.
import { rng } from '../../base/chance.ts';
import { downward, sideways, withStops } from '../../base/gradients.ts';
import { castShadow, copy, type Paint, picture, pictures, pixelRatio } from '../../base/pictures.ts';

type Context = CanvasRenderingContext2D;

/** The lamp, as shares of the width. */
const LAMP = { from: 0.275, to: 0.725 } as const;

function paintBoards(c: Context, W: number, H: number): void {
  const random = rng(12);
  const boards = Math.max(6, Math.round(W / (0.148 * H)));
  const wide = W / boards;
  c.fillStyle = downward(c, 0, H, { 0: '#33705a', 0.5: '#2b6454', 1: '#1d4c48' });
  c.fillRect(0, 0, W, H);
  for (let board = 0; board < boards; board += 1) {
    const x = board * wide;
    c.fillStyle =
      random() < 0.5 ? `rgba(0,18,20,${0.16 * random()})` : `rgba(150,210,180,${0.07 * random()})`;
    c.fillRect(x, 0, wide, H);
    // Its grain: fine strokes of the brush and of the wood, most of them long.
    for (let stroke = 0; stroke < 0.42 * wide; stroke += 1) {
      const [from, long] = [random() * H * 0.8 - 0.2 * H, (0.3 + random()) * H];
      const isDark = random() < 0.6;
      c.fillStyle = isDark
        ? `rgba(2,24,26,${0.04 + 0.16 * random()})`
        : `rgba(190,235,205,${0.02 + 0.06 * random()})`;
      c.fillRect(x + random() * wide, from, 0.6 + 1.6 * random(), long);
    }
    c.fillStyle = sideways(c, x - 3, x + 5, {
      0: 'rgba(0,10,14,0.1)',
      0.4: 'rgba(0,10,14,0.75)',
      1: 'rgba(170,225,190,0.16)',
    });
    c.fillRect(x - 3, 0, 8, H);
  }
}

/** Warm light that falls from the lamp, by so much. */
export function paintLight(c: Context, W: number, H: number, strength: number): void {
  c.save();
  c.translate(W / 2, -0.02 * H);
  c.scale(0.5 * W, 0.92 * H);
  const light = c.createRadialGradient(0, 0, 0, 0, 0, 1);
  c.fillStyle = withStops(light, {
    0: `rgba(255,204,112,${0.62 * strength})`,
    0.3: `rgba(255,196,100,${0.42 * strength})`,
    0.62: `rgba(240,186,90,${0.17 * strength})`,
    1: 'rgba(230,180,90,0)',
  });
  c.fillRect(-2, 0, 4, 2);
  c.restore();
}

function paintLamp(c: Context, W: number, H: number): void {
  const [x, w, h] = [LAMP.from * W, (LAMP.to - LAMP.from) * W, 0.009 * H];
  castShadow(c, 'rgba(255,214,130,0.95)', 0.05 * H);
  c.fillStyle = '#fff6d8';
  Kit.roundRect(c, x + 0.012 * W, h - 2, w - 0.024 * W, 0.75 * h + 2, 4);
  c.fill();
  c.shadowColor = 'transparent';
  Kit.roundRect(c, x, -h, w, 2 * h, 5);
  c.fillStyle = downward(c, 0, h, { 0: '#f6c765', 0.5: '#e8b04a', 1: '#9a6420' });
  c.fill();
}

function paintWall(c: Context, W: number, H: number): void {
  paintBoards(c, W, H);
  paintLight(c, W, H, 0.92);
  // Away from the lamp it is dark.
  const dusk = { 0: 'rgba(3,16,24,0.66)', 0.22: 'rgba(3,16,24,0.16)', 0.5: 'rgba(3,16,24,0)' };
  c.fillStyle = sideways(c, 0, W, { ...dusk, 0.78: 'rgba(3,16,24,0.16)', 1: 'rgba(3,16,24,0.66)' });
  c.fillRect(0, 0, W, H);
  c.fillStyle = downward(c, 0.45 * H, H, { 0: 'rgba(3,16,24,0)', 1: 'rgba(3,16,24,0.3)' });
  c.fillRect(0, 0, W, H);
  paintLamp(c, W, H);
}

const walls = pictures(1, false);

/** The wall with what `paint` puts on it. Nothing shows through, so that it is copied fast. */
export function onWall(paint: Paint): HTMLCanvasElement {
  const { W, H } = Kit;
  const wall = walls.get('wall', W, H, (c) => paintWall(c, W, H));
  return picture(
    W,
    H,
    (c) => {
      copy(c, wall, 0, 0);
      paint(c);
    },
    undefined,
    false,
  );
}

/** The last picture of that kind, for as long as nothing changes that it shows. */
export function lastOf() {
  let last: { key: string; made: HTMLCanvasElement } | undefined;
  // Bottles have words on them.
  document.fonts.addEventListener('loadingdone', () => {
    last = undefined;
  });
  return (parts: readonly unknown[], make: () => HTMLCanvasElement): HTMLCanvasElement => {
    const key = [Kit.W, Kit.H, pixelRatio(), ...parts].join();
    if (last?.key !== key) last = { key, made: make() };
    return last.made;
  };
}
