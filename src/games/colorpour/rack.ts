// The tubes on the play screen, as the board has them and as they are lifted, refused and poured.
import { now } from '../base/clock.ts';
import { shiver } from '../shared/paint/motion.ts';
import { drawShelf, drawTube } from './glass.ts';
import { drawPour, withArriving } from './pouring.ts';
import type { Round } from './round.ts';
import { full } from './rules.ts';

type Context = CanvasRenderingContext2D;

export function drawRack(c: Context, round: Readonly<Round>): void {
  const { game, layers, layout, lifted, lifts, pour, refused } = round;
  const { tubes, th } = layout;
  for (const shelf of layout.shelves) drawShelf(c, shelf);
  for (const [index, { x, y }] of tubes.entries()) {
    if (index === pour?.from) continue;
    const shake = index === refused.tube ? shiver(now() - refused.at) : 0;
    drawTube(c, x + shake, y - 0.14 * th * (lifts[index] ?? 0), layout, {
      layers: index === pour?.to ? withArriving(pour, layers[index]!) : layers[index]!,
      isGold: index === lifted,
      hasCork: full(game.tubes[index]!),
    });
  }
  if (pour) drawPour(c, pour, layout, layers[pour.from]!);
}

export function drawCursor(c: Context, { layout: { tubes, tw, th }, cursor }: Readonly<Round>): void {
  const tube = tubes[cursor];
  if (!tube) return;
  const w = Math.max(9, 0.22 * tw);
  const y = tube.y + th + 0.16 * tw + 3 * Math.sin(5 * now());
  c.beginPath();
  c.moveTo(tube.x, y);
  c.lineTo(tube.x + w, y + 1.2 * w);
  c.lineTo(tube.x - w, y + 1.2 * w);
  c.closePath();
  c.lineJoin = 'round';
  c.lineWidth = 5;
  c.strokeStyle = 'rgba(40,18,0,0.7)';
  c.stroke();
  c.fillStyle = '#ffd23f';
  c.fill();
}
