// The neon maze: tubes of light round blocks of dark blue. Painted once for a window, and once in white.
import { downward } from '../base/gradients.ts';
import { picture, pixelRatio } from '../base/pictures.ts';
import type { Layout } from './layout.ts';
import { isWall, MH, MW } from './maze.ts';

type Context = CanvasRenderingContext2D;

/** Adds all walls to the path, drawn in by `m` cells: smooth where cells join. */
function wallShape(c: Context, cs: number, m: number): void {
  const inset = m * cs;
  const w = cs - 2 * inset;
  const wide = cs + 0.5;
  c.beginPath();
  for (let y = 0; y < MH; y += 1)
    for (let x = 0; x < MW; x += 1) {
      if (!isWall(x, y)) continue;
      const [px, py] = [x * cs, y * cs];
      c.roundRect(px + inset, py + inset, w, w, 0.45 * w);
      const [right, below] = [isWall(x + 1, y), isWall(x, y + 1)];
      if (right) c.rect(px + cs / 2, py + inset, wide, w);
      if (below) c.rect(px + inset, py + cs / 2, w, wide);
      if (right && below && isWall(x + 1, y + 1)) c.rect(px + cs / 2, py + cs / 2, wide, wide);
    }
}

/** The picture begins a cell before the maze on every side. */
export function mazePicture({ cs, mw, mh }: Layout, isWhite: boolean): HTMLCanvasElement {
  const [w, h] = [mw + 2 * cs, mh + 2 * cs];
  const tubes = picture(w, h, (c) => {
    c.translate(cs, cs);
    wallShape(c, cs, 0.2);
    c.fillStyle = isWhite
      ? downward(c, 0, mh, { 0: '#ffffff', 1: '#cfe0ff' })
      : downward(c, 0, mh, { 0: '#3df0ff', 0.5: '#4aa8ff', 1: '#a36bff' });
    c.fill();
    c.globalCompositeOperation = 'destination-out';
    wallShape(c, cs, 0.29);
    c.fill();
  });
  return picture(w, h, (c) => {
    const ratio = pixelRatio();
    Kit.roundRect(c, 0.45 * cs, 0.45 * cs, w - 0.9 * cs, h - 0.9 * cs, 0.8 * cs);
    c.fillStyle = downward(c, 0, h, { 0: '#0a1140', 1: '#050822' });
    c.fill();
    c.lineWidth = 2;
    c.strokeStyle = isWhite ? 'rgba(255,255,255,0.3)' : 'rgba(61,240,255,0.25)';
    c.stroke();
    c.shadowColor = isWhite ? '#ffffff' : '#38bdf8';
    for (const blur of [0.55, 0.2]) {
      c.shadowBlur = blur * cs * ratio;
      c.drawImage(tubes, 0, 0, w, h);
    }
    c.shadowColor = 'transparent';
    c.save();
    c.translate(cs, cs);
    wallShape(c, cs, 0.29);
    c.fillStyle = isWhite
      ? downward(c, 0, mh, { 0: '#6f8fe8', 1: '#48609f' })
      : downward(c, 0, mh, { 0: '#13206a', 1: '#0d1142' });
    c.fill();
    c.restore();
    c.drawImage(tubes, 0, 0, w, h);
  });
}
