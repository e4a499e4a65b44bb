// The board without its pipes: a frame of metal round wells of dark glass.
import { downward, withStops } from '../base/gradients.ts';
import { castShadow } from '../base/pictures.ts';
import type { Layout } from './layout.ts';

type Context = CanvasRenderingContext2D;

/** How far its light and its shadow reach beyond the wells. */
export const marginOf = ({ cell }: Layout): number => Math.max(10, 0.2 * cell) + 0.6 * cell;

/** The wells begin at (0, 0). */
export function paintBoard(c: Context, { N, side, cell }: Layout): void {
  // The frame's width, at least 10: a cell of 40 gives 10, one of 80 gives 16. marginOf reckons
  // with the same width, so the two must change together.
  const fr = Math.max(10, 0.2 * cell);
  const radius = 1.1 * fr;
  c.fillStyle = '#141a30';
  castShadow(c, 'rgba(0,0,0,0.75)', 0.5 * cell, 0.12 * cell);
  // The frame lies at negative coordinates, so the caller must leave room of marginOf on each
  // side. This path is filled three times: for the dark shadow, for the light, and for the metal
  // that covers both fills.
  Kit.roundRect(c, -fr, -fr, side + 2 * fr, side + 2 * fr, radius);
  c.fill();
  castShadow(c, 'rgba(34,230,255,0.6)', 0.26 * cell);
  c.fill();
  // Without this the metal, the lines and the rivets would cast the light as well.
  c.shadowColor = 'transparent';
  const metal = { 0: '#a9b9dc', 0.06: '#6c7da8', 0.5: '#3b4870', 0.94: '#27304f', 1: '#52608c' };
  c.fillStyle = downward(c, -fr, side + fr, metal);
  c.fill();
  c.lineWidth = 2;
  c.strokeStyle = '#7ef9ff';
  c.stroke();
  Kit.roundRect(c, -0.5 * fr, -0.5 * fr, side + fr, side + fr, 0.6 * radius);
  c.strokeStyle = 'rgba(255,255,255,0.2)';
  c.lineWidth = 0.14 * fr;
  c.stroke();
  // A rivet in the middle of the frame's width at each corner: a dark hole, and a smaller bright
  // head moved a little up and left.
  for (const x of [-0.5 * fr, side + 0.5 * fr]) {
    for (const y of [-0.5 * fr, side + 0.5 * fr]) {
      c.beginPath();
      c.arc(x, y, 0.24 * fr, 0, 2 * Math.PI);
      c.fillStyle = '#0c1226';
      c.fill();
      c.beginPath();
      c.arc(x - 0.04 * fr, y - 0.05 * fr, 0.15 * fr, 0, 2 * Math.PI);
      c.fillStyle = '#b9f6ff';
      c.fill();
    }
  }

  c.save();
  c.beginPath();
  c.rect(0, 0, side, side);
  // Holds all that follows inside the wells until restore(), so that it can't spill onto the
  // frame.
  c.clip();
  const face = { 0: '#141a3a', 0.6: '#0b0f26', 1: '#070a1a' };
  c.fillStyle = withStops(
    c.createRadialGradient(side / 2, 0.4 * side, 0, side / 2, 0.4 * side, 0.8 * side),
    face,
  );
  c.fillRect(0, 0, side, side);
  for (let at = 0; at < N * N; at += 1) {
    // With N = 5, cell 7 lies in column 2 of row 1. The gap is taken on both sides, so
    // neighbouring wells stand 0.09 of a cell apart.
    const [x, y] = [(at % N) * cell, Math.floor(at / N) * cell];
    const gap = 0.045 * cell;
    Kit.roundRect(c, x + gap, y + gap, cell - 2 * gap, cell - 2 * gap, 0.15 * cell);
    // Dark at the top and lighter at the bottom, which makes the well look sunk.
    c.fillStyle = downward(c, y, y + cell, {
      0: 'rgba(0,0,0,0.5)',
      0.3: 'rgba(0,0,0,0.2)',
      1: 'rgba(130,170,255,0.1)',
    });
    c.fill();
    c.lineWidth = 1;
    c.strokeStyle = 'rgba(150,190,255,0.13)';
    c.stroke();
  }
  c.strokeStyle = 'rgba(34,230,255,0.2)';
  c.lineWidth = 1.5;
  c.beginPath();
  // Lines between cells only: the outer edges, 0 and N, are left to the frame.
  for (let line = 1; line < N; line += 1) {
    c.moveTo(line * cell, 0);
    c.lineTo(line * cell, side);
    c.moveTo(0, line * cell);
    c.lineTo(side, line * cell);
  }
  c.stroke();
  c.fillStyle = 'rgba(140,240,255,0.5)';
  // One stud on each inner crossing: 16 for N = 5, where stud 5 sits at (2, 2).
  for (let stud = 0; stud < (N - 1) ** 2; stud += 1) {
    c.beginPath();
    const [x, y] = [1 + (stud % (N - 1)), 1 + Math.floor(stud / (N - 1))];
    c.arc(x * cell, y * cell, Math.max(1.5, 0.022 * cell), 0, 2 * Math.PI);
    c.fill();
  }
  // The frame's shadow on the face, and a sheen over its upper left part.
  c.lineWidth = 0.12 * cell;
  // The line runs along the edge and the clip takes its outer half, so 0.06 of a cell is seen.
  c.strokeStyle = 'rgba(0,0,0,0.35)';
  c.strokeRect(0, 0, side, side);
  const sheen = c.createLinearGradient(0, 0, 0.7 * side, 0.7 * side);
  c.fillStyle = withStops(sheen, {
    0: 'rgba(200,225,255,0.1)',
    0.5: 'rgba(200,225,255,0.035)',
    1: 'rgba(200,225,255,0)',
  });
  c.beginPath();
  c.moveTo(0, 0);
  c.lineTo(0.95 * side, 0);
  c.lineTo(0, 0.95 * side);
  c.fill();
  c.restore();
}
