// A ribbon for a headline: an arched band of cloth with notched tails behind its ends.
import { downward, sideways } from '../../base/gradients.ts';
import { castShadow, stamps } from '../../base/pictures.ts';

type Context = CanvasRenderingContext2D;

export interface Cloth {
  /** Hex colours of its upper and lower edge. */
  top: string;
  bottom: string;
  /** The seam along both edges. */
  seam?: string;
}

const stamp = stamps(12, 24);

/** The band from (0, 0), bowed upwards in the middle. */
function band(c: Context, w: number, h: number, inset = 0): void {
  const bow = 0.24 * h;
  c.beginPath();
  c.moveTo(0, inset);
  c.quadraticCurveTo(w / 2, inset - bow, w, inset);
  c.lineTo(w, h - inset);
  c.quadraticCurveTo(w / 2, h - inset - bow, 0, h - inset);
  c.closePath();
}

function tail(c: Context, h: number, { top, bottom }: Cloth): void {
  const [long, low] = [0.7 * h, 0.2 * h];
  const inside = 0.45 * h;
  c.beginPath();
  c.moveTo(inside, low);
  c.lineTo(-long, low + 0.04 * h);
  c.lineTo(-0.62 * long, low + 0.5 * h);
  c.lineTo(-long, low + h);
  c.lineTo(inside, low + 0.96 * h);
  c.closePath();
  castShadow(c, 'rgba(0,0,0,0.4)', 10, 4);
  c.fillStyle = sideways(c, -long, inside, {
    0: Kit.shade(top, -0.18),
    0.55: Kit.shade(bottom, -0.2),
    1: Kit.shade(bottom, -0.6),
  });
  c.fill();
  c.shadowColor = 'transparent';
  // Where the cloth turns behind the band.
  c.beginPath();
  c.moveTo(0, h);
  c.lineTo(inside, h);
  c.lineTo(inside, low + 0.96 * h);
  c.closePath();
  c.fillStyle = Kit.shade(bottom, -0.72);
  c.fill();
}

function paintRibbon(c: Context, w: number, h: number, cloth: Cloth): void {
  const { top, bottom, seam = '#ffd98a' } = cloth;
  tail(c, h, cloth);
  c.save();
  c.translate(w, 0);
  c.scale(-1, 1);
  tail(c, h, cloth);
  c.restore();
  castShadow(c, 'rgba(0,0,0,0.45)', 14, 6);
  band(c, w, h);
  c.fillStyle = downward(c, -0.12 * h, h, { 0: Kit.shade(top, 0.22), 0.35: top, 1: bottom });
  c.fill();
  c.shadowColor = 'transparent';
  c.save();
  c.clip();
  // The cloth bulges towards the light and falls away at its ends.
  c.fillStyle = sideways(c, 0, w, {
    0: 'rgba(0,0,0,0.34)',
    0.16: 'rgba(0,0,0,0)',
    0.4: 'rgba(255,255,255,0.16)',
    0.62: 'rgba(255,255,255,0)',
    0.86: 'rgba(0,0,0,0)',
    1: 'rgba(0,0,0,0.38)',
  });
  c.fillRect(0, -h, w, 3 * h);
  c.restore();
  c.strokeStyle = seam;
  c.lineWidth = Math.max(1.5, 0.03 * h);
  band(c, w, h, 0.09 * h);
  c.stroke();
}

/** The band is w × h page pixels with its middle at (x, y); its tails reach 0.7 h further on both sides. */
export function ribbon(c: Context, x: number, y: number, w: number, h: number, cloth: Cloth): void {
  const out = 0.75 * h;
  const place = { x: x - w / 2 - out, y: y - 0.8 * h, w: w + 2 * out, h: 1.8 * h };
  stamp(c, `${h} ${cloth.top} ${cloth.bottom} ${cloth.seam}`, place, (p) => {
    p.translate(out, 0.3 * h);
    paintRibbon(p, w, h, cloth);
  });
}
