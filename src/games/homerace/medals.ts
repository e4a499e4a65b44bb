// Gold, silver and bronze on a ribbon, for the first three.
import { downward } from '../base/gradients.ts';
import { copy, pictures } from '../base/pictures.ts';
import { write } from '../shared/paint/texts.ts';

type Context = CanvasRenderingContext2D;

const kept = pictures(12);
const MEDALS = [
  ['#ffcf3a', '#a86a00', '#e23d5b'],
  ['#d5ddea', '#6d7890', '#3d7bff'],
  ['#e08a4a', '#7c3f14', '#2bb673'],
] as const;

/** Round that point. */
export function drawMedal(c: Context, place: number, x: number, y: number, size: number): void {
  // Places count from 0 here, and 3 would find no entry to take apart; drawPlayer passes only 0 to
  // 2.
  const [metal, dark, cloth] = MEDALS[place]!;
  const made = kept.get(`medal ${place}`, size, 1.25 * size, (p) => {
    const { shade } = Kit;
    // From here the width is 1 and the height 1.25. The disc reaches down to 0.72 + 0.42 = 1.14,
    // which leaves room for its outline.
    p.scale(size, size);
    // The darker band comes second and so lies over the other where they cross; the disc then
    // hides their lower ends.
    for (const side of [-1, 1]) {
      p.beginPath();
      p.moveTo(0.5 + side * 0.05, 0.5);
      p.lineTo(0.5 + side * 0.36, 0);
      p.lineTo(0.5 + side * 0.1, 0);
      p.lineTo(0.5 - side * 0.1, 0.42);
      p.closePath();
      p.fillStyle = side < 0 ? cloth : shade(cloth, -0.25);
      p.fill();
    }
    p.beginPath();
    p.arc(0.5, 0.72, 0.42, 0, 2 * Math.PI);
    p.fillStyle = downward(p, 0.3, 1.14, { 0: shade(metal, 0.5), 0.5: metal, 1: shade(metal, -0.3) });
    p.fill();
    p.lineWidth = 0.05;
    p.strokeStyle = dark;
    p.stroke();
    p.beginPath();
    p.arc(0.5, 0.72, 0.31, 0, 2 * Math.PI);
    p.lineWidth = 0.03;
    p.stroke();
    write(p, String(place + 1), 0.5, 0.735, { size: 0.42, font: Kit.FONT, colour: dark });
  });
  // The given point is about the middle of the whole picture, ribbon included, not of the disc.
  copy(c, made, x - size / 2, y - 0.62 * size);
}
