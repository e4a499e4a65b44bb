// What the pictures of the field share: they are painted once for a window, then copied. The light comes from the
// upper left, and what flies glows.
import { withStops } from '../base/gradients.ts';
import { castShadow, copy, picture, pictures, pixelRatio } from '../base/pictures.ts';

type Context = CanvasRenderingContext2D;

const kept = pictures(260);
export const clearArt = (): void => kept.clear();

/** A picture of w × h page pixels. It is painted about its middle, in hundredths of its width. */
export function sprite(name: string, w: number, h: number, paint: (p: Context) => void): HTMLCanvasElement {
  return kept.get(name, w, h, (p) => {
    p.translate(w / 2, h / 2);
    p.scale(w / 100, w / 100);
    paint(p);
  });
}

/** The same with light of that colour round all of its outline, for which the picture is larger. */
export function litSprite(
  name: string,
  w: number,
  h: number,
  colour: string,
  paint: (p: Context) => void,
): HTMLCanvasElement {
  const margin = Math.ceil(0.1 * Math.min(w, h));
  return kept.get(name, w + 2 * margin, h + 2 * margin, (p) => {
    const plain = picture(w, h, (under) => {
      under.translate(w / 2, h / 2);
      under.scale(w / 100, w / 100);
      paint(under);
    });
    castShadow(p, colour, margin);
    copy(p, plain, margin, margin);
  });
}

/** With its middle at (x, y), turned when an angle is given. */
export function put(c: Context, made: HTMLCanvasElement, x: number, y: number, turn = 0): void {
  const ratio = pixelRatio();
  const [left, top] = [-made.width / ratio / 2, -made.height / ratio / 2];
  if (!turn) {
    copy(c, made, x + left, y + top);
    return;
  }
  c.save();
  c.translate(x, y);
  c.rotate(turn);
  copy(c, made, left, top);
  c.restore();
}

/** The sizes of lights go in such steps, so that one that grows needs only a few pictures. */
const GROWS = Math.log(1.16);

/** Light round a point, so many page pixels across. */
export function glow(c: Context, colour: string, x: number, y: number, size: number, alpha = 1): void {
  const side = Math.round(Math.exp(GROWS * Math.round(Math.log(size) / GROWS)));
  const made = sprite(`glow ${colour}`, side, side, (p) => {
    p.fillStyle = withStops(p.createRadialGradient(0, 0, 0, 0, 0, 50), {
      0: Kit.rgba(Kit.shade(colour, 0.5), 0.95),
      0.3: Kit.rgba(colour, 0.4),
      0.65: Kit.rgba(colour, 0.09),
      1: Kit.rgba(colour, 0),
    });
    p.fillRect(-50, -50, 100, 100);
  });
  const before = c.globalAlpha;
  c.globalAlpha = before * Math.max(0, Math.min(1, alpha));
  c.globalCompositeOperation = 'lighter';
  copy(c, made, x - side / 2, y - side / 2);
  c.globalCompositeOperation = 'source-over';
  c.globalAlpha = before;
}

export const disc = (c: Context, x: number, y: number, rx: number, ry = rx, turn = 0): void => {
  c.beginPath();
  c.ellipse(x, y, rx, ry, turn, 0, 2 * Math.PI);
};

/** Fills the present path as something round and shiny about (x, y). */
export function gloss(c: Context, colour: string, x: number, y: number, r: number, rim = 2.2): void {
  const { shade } = Kit;
  const body = c.createRadialGradient(x - 0.36 * r, y - 0.46 * r, 0.04 * r, x, y, 1.1 * r);
  c.fillStyle = withStops(body, {
    0: shade(colour, 0.78),
    0.22: shade(colour, 0.34),
    0.58: colour,
    1: shade(colour, -0.6),
  });
  c.fill();
  c.save();
  c.clip();
  // The sky shines back from below.
  const back = c.createRadialGradient(x + 0.5 * r, y + 0.8 * r, 0, x + 0.5 * r, y + 0.8 * r, 0.8 * r);
  c.fillStyle = withStops(back, { 0: 'rgba(122,224,255,0.55)', 1: 'rgba(122,224,255,0)' });
  c.fillRect(x - 2 * r, y - 2 * r, 4 * r, 4 * r);
  c.restore();
  if (!rim) return;
  c.lineWidth = rim;
  c.strokeStyle = shade(colour, -0.74);
  c.stroke();
}

/** The small white light at the upper left of what is shiny. */
export function highlight(c: Context, x: number, y: number, rx: number, ry: number, turn = -0.5): void {
  disc(c, x, y, rx, ry, turn);
  c.fillStyle = 'rgba(255,255,255,0.72)';
  c.fill();
}
