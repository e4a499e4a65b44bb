// What the family's games are drawn with, in units of the stage: plates, counters and the ring of the highlight.
import { downward, withStops } from '../../base/gradients.ts';
import { castShadow, copy, pictures, stamps } from '../../base/pictures.ts';

type Context = CanvasRenderingContext2D;

const plates = stamps(60, 44);
const tokens = pictures(24);

interface PlateOptions {
  r?: number;
  top?: string;
  bottom?: string;
  rim?: string;
  line?: number;
}

/** A raised plate with light along its upper edge. */
export function plate(
  c: Context,
  x: number,
  y: number,
  w: number,
  h: number,
  {
    r = 26,
    top = '#2b2f6e',
    bottom = '#151838',
    rim = 'rgba(255,255,255,0.22)',
    line = 2,
  }: PlateOptions = {},
): void {
  // The key names each option that changes the look, so a new option has to join it, or plates
  // that differ could share one picture.
  plates(c, `${r} ${top} ${bottom} ${rim} ${line}`, { x, y, w, h }, (p) => {
    castShadow(p, 'rgba(0,0,0,0.45)', 26, 10);
    Kit.roundRect(p, 0, 0, w, h, r);
    p.fillStyle = downward(p, 0, h, { 0: top, 1: bottom });
    p.fill();
    // Otherwise the sheen and the rim would cast shadows of their own onto the plate.
    p.shadowColor = 'transparent';
    // Within the plate, also where its ends are round.
    p.save();
    p.clip();
    // A plate 100 high gets a sheen of 45; from about 134 on it stays at 60.
    const sheen = Math.min(60, 0.45 * h);
    Kit.roundRect(p, 3, 3, w - 6, sheen, Math.min(r - 3, sheen / 2));
    p.fillStyle = downward(p, 3, 3 + sheen, { 0: 'rgba(255,255,255,0.13)', 1: 'rgba(255,255,255,0)' });
    p.fill();
    p.restore();
    if (!line) return;
    // A stroke lies half on each side of its path: with a line of 2 the path is 1 further in, so
    // the rim ends exactly at the plate's edge.
    Kit.roundRect(p, line / 2, line / 2, w - line, h - line, r - line / 2);
    p.lineWidth = line;
    p.strokeStyle = rim;
    p.stroke();
  });
}

/** A glossy round counter in a player's colour. */
export function token(c: Context, x: number, y: number, r: number, colour: string): void {
  // Leaves 0.6 r on each side for the shadow: with r = 50 the picture is 160 wide, 30 of it spare
  // at either side.
  const side = 3.2 * r;
  const made = tokens.get(colour, side, side, (p) => {
    p.translate(side / 2, side / 2);
    castShadow(p, 'rgba(0,0,0,0.5)', 0.5 * r, 0.18 * r);
    const light = p.createRadialGradient(-0.35 * r, -0.45 * r, 0.1 * r, 0, 0, r);
    p.fillStyle = withStops(light, {
      0: Kit.shade(colour, 0.55),
      0.5: colour,
      1: Kit.shade(colour, -0.45),
    });
    p.beginPath();
    p.arc(0, 0, r, 0, 2 * Math.PI);
    p.fill();
    p.shadowColor = 'transparent';
    p.fillStyle = 'rgba(255,255,255,0.55)';
    p.beginPath();
    p.ellipse(-0.3 * r, -0.45 * r, 0.38 * r, 0.2 * r, -0.5, 0, 2 * Math.PI);
    p.fill();
  });
  copy(c, made, x - side / 2, y - side / 2);
}

/** The highlight round a thing. It breathes. */
export function ring(
  c: Context,
  x: number,
  y: number,
  w: number,
  h: number,
  { r = 22, t = 0, colour = '#ffe066' }: { r?: number; t?: number; colour?: string } = {},
): void {
  const { globalAlpha } = c;
  c.strokeStyle = colour;
  c.lineWidth = 16;
  // Swings between 0.06 and 0.34 of the caller's own alpha; where t stays 0 the glow rests at 0.2.
  c.globalAlpha = globalAlpha * (0.2 + 0.14 * Math.sin(6 * t));
  // The glow covers 1 to 17 units outside the thing, the sharp line below 2 to 8, so neither
  // touches it.
  Kit.roundRect(c, x - 9, y - 9, w + 18, h + 18, r + 9);
  c.stroke();
  c.globalAlpha = globalAlpha;
  c.lineWidth = 6;
  Kit.roundRect(c, x - 5, y - 5, w + 10, h + 10, r + 5);
  c.stroke();
}
