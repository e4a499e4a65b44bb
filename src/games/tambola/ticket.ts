// A ticket: paper, numbers, and the dabs of ink on those that were called.

import { downward, withStops } from '../base/gradients.ts';
import { castShadow, copy, pictures } from '../base/pictures.ts';
import type { Point, Rect } from '../kit/input.ts';
import { ring, token } from '../shared/family/look.ts';
import { pill } from '../shared/paint/pills.ts';
import { write } from '../shared/paint/texts.ts';
import type { Ticket } from './match.ts';
import { cellPlace, claimPlace, middleOf, type TicketPlace } from './places.ts';
import type { Grid } from './rules.ts';

type Context = CanvasRenderingContext2D;

const MARGIN = 40;
/** Seconds until a dab is dry. */
const DAB_S = 0.4;
const papers = pictures(8);
const dabs = pictures(70);

const writeNumber = (c: Context, number: number, { x, y }: Point, cell: number) =>
  write(c, String(number), x, y + 0.02 * cell, { size: 0.46 * cell, font: Kit.FONT, colour: '#2a1d4f' });

function paintPaper(c: Context, place: TicketPlace, grid: Grid, colour: string): void {
  const { w, h, head, cell } = place;
  const at = { ...place, x: MARGIN, y: MARGIN };
  const { x, y } = at;
  castShadow(c, 'rgba(0,0,0,0.5)', 26, 10);
  Kit.roundRect(c, x, y, w, h, 22);
  c.fillStyle = downward(c, y, y + h, { 0: '#fffdf6', 1: '#f2e9d6' });
  c.fill();
  c.shadowColor = 'transparent';
  c.save();
  c.clip();
  c.fillStyle = downward(c, y, y + head, { 0: Kit.shade(colour, 0.12), 1: Kit.shade(colour, -0.3) });
  c.fillRect(x, y, w, head);
  c.fillStyle = 'rgba(255,255,255,0.16)';
  c.fillRect(x, y, w, 0.4 * head);
  c.fillStyle = 'rgba(90,60,40,0.28)';
  for (let dot = x + 12; dot < x + w - 6; dot += 16) {
    c.beginPath();
    c.arc(dot, y + h - 8, 2.4, 0, 2 * Math.PI);
    c.fill();
  }
  c.restore();
  for (const [row, numbers] of grid.entries()) {
    for (const [column, number] of numbers.entries()) {
      const box = cellPlace(at, row, column);
      const middle = middleOf(box);
      Kit.roundRect(c, box.x + 3, box.y + 3, cell - 6, cell - 6, 0.16 * cell);
      c.fillStyle = number ? '#ffffff' : Kit.rgba(colour, 0.13);
      c.fill();
      if (number) {
        c.lineWidth = 2;
        c.strokeStyle = Kit.rgba(colour, 0.4);
        c.stroke();
        writeNumber(c, number, middle, cell);
      } else {
        c.beginPath();
        c.arc(middle.x, middle.y, 0.07 * cell, 0, 2 * Math.PI);
        c.fillStyle = Kit.rgba(colour, 0.3);
        c.fill();
      }
    }
  }
}

function dab(number: number, colour: string, cell: number): HTMLCanvasElement {
  return dabs.get(`${number} ${colour}`, cell, cell, (c) => {
    const [m, r] = [cell / 2, 0.39 * cell];
    const light = c.createRadialGradient(m - 0.3 * r, m - 0.4 * r, 0.1 * r, m, m, r);
    const { shade } = Kit;
    c.fillStyle = withStops(light, { 0: shade(colour, 0.3), 0.6: colour, 1: shade(colour, -0.35) });
    // Ink never ends in a clean edge.
    c.beginPath();
    for (let step = 0; step <= 40; step += 1) {
      const angle = (2 * Math.PI * step) / 40;
      const far = r * (1 + 0.025 * Math.sin(5 * angle + number) + 0.02 * Math.sin(9 * angle));
      c.lineTo(m + far * Math.cos(angle), m + far * Math.sin(angle));
    }
    c.fill();
    write(c, String(number), m, m + 0.02 * cell, { size: 0.46 * cell, font: Kit.FONT });
  });
}

function drawStar(c: Context, x: number, y: number, size: number, t: number): void {
  c.beginPath();
  for (let point = 0; point < 16; point += 1) {
    const [angle, r] = [2 * t + (Math.PI * point) / 8, point % 2 ? 0.35 * size : size];
    c.lineTo(x + r * Math.cos(angle), y + r * Math.sin(angle));
  }
  c.fillStyle = '#fff3a8';
  c.fill();
  c.lineWidth = 1.5;
  c.strokeStyle = '#ff9f1c';
  c.stroke();
}

function drawDab(c: Context, { x, y, w: cell }: Rect, number: number, colour: string, k: number): void {
  const made = dab(number, colour, cell);
  c.globalAlpha = 0.86 * Math.min(1, 3 * k);
  if (k < 1) {
    const size = cell * (1.5 - 0.5 * Kit.ease.out(k));
    c.drawImage(made, x + (cell - size) / 2, y + (cell - size) / 2, size, size);
  } else copy(c, made, x, y);
  c.globalAlpha = 1;
}

export interface TicketLook {
  time: number;
  called: readonly number[];
  /** Numbers to be marked glow. */
  helps: boolean;
  /** The person marks it. */
  isByHand: boolean;
  canClaim: boolean;
  left: number;
  /** The highlight is on this ticket's button, or on a cell. */
  focus?: 'claim' | { row: number; column: number };
}

export function drawTicket(
  c: Context,
  place: TicketPlace,
  { player, grid, marked, points }: Ticket,
  look: TicketLook,
  t: number,
): void {
  const { x, y, w, h, head } = place;
  const { colour, name, tv } = player;
  const paper = papers.get(`${colour} ${grid}`, w + 2 * MARGIN, h + 2 * MARGIN, (p) =>
    paintPaper(p, place, grid, colour),
  );
  copy(c, paper, x - MARGIN, y - MARGIN);
  const line = y + head / 2;
  token(c, x + 0.55 * head, line, 0.3 * head, colour);
  const words = `${name}${tv ? ' 📺' : ''}`;
  write(c, words, x + head, line, { size: 0.5 * head, weight: 800, align: 'left', room: 0.4 * w });
  const score = { size: 0.42 * head, font: Kit.FONT, align: 'left', colour: '#fff3c4', room: 140 } as const;
  if (points) write(c, `${points} pts`, x + w / 2, line, score);

  if (look.isByHand) {
    const button = claimPlace(place);
    const isFocused = look.focus === 'claim';
    pill(c, button, look.canClaim ? 'Claim!' : 'Claim', {
      on: look.canClaim || isFocused,
      focus: isFocused,
      t,
      ...(look.canClaim ? { colour: '#ffb627', ink: '#3d1f00' } : { colour: '#3d8bff' }),
    });
    if (look.canClaim && !isFocused) {
      c.globalAlpha = 0.5 + 0.5 * Math.sin(6 * t);
      ring(c, button.x, button.y, button.w, button.h, { r: button.h / 2, t });
      c.globalAlpha = 1;
    }
  } else {
    const rest = look.left ? `${look.left} to go` : 'All done!';
    write(c, rest, x + w - 22, line, { size: 0.4 * head, align: 'right', colour: 'rgba(255,255,255,0.92)' });
  }

  for (const [row, numbers] of grid.entries()) {
    for (const [column, number] of numbers.entries()) {
      if (!number) continue;
      const box = cellPlace(place, row, column);
      const since = marked.get(number);
      const star = { x: box.x + 0.8 * box.w, y: box.y + 0.2 * box.w };
      if (since !== undefined) {
        const k = Math.min(1, (look.time - since) / DAB_S);
        drawDab(c, box, number, colour, k);
        if (k < 1 && !tv && !look.isByHand) drawStar(c, star.x, star.y, 0.2 * box.w * (1 - k), t);
      } else if (look.helps && look.called.includes(number)) {
        Kit.roundRect(c, box.x + 5, box.y + 5, box.w - 10, box.w - 10, 0.14 * box.w);
        c.fillStyle = `rgba(255,200,40,${0.32 + 0.14 * Math.sin(6 * t + number)})`;
        c.fill();
        c.lineWidth = 4;
        c.strokeStyle = '#ffb627';
        c.stroke();
        writeNumber(c, number, middleOf(box), box.w);
        drawStar(c, star.x, star.y, 0.13 * box.w, t);
      }
    }
  }
  if (!look.focus || look.focus === 'claim') return;
  const box = cellPlace(place, look.focus.row, look.focus.column);
  ring(c, box.x + 6, box.y + 6, box.w - 12, box.w - 12, { r: 0.14 * box.w, t, colour: '#ff6a00' });
}
