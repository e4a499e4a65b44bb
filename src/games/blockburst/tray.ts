// The pieces to play with: in their slots, over the board, and under the pointer.
import { now } from '../base/clock.ts';
import { shiver } from '../shared/paint/motion.ts';
import { drawPiece } from './blocks.ts';
import { type Hand, LIFT, pieceAt } from './hand.ts';
import type { Layout } from './layout.ts';
import { isOn, type Round } from './round.ts';
import { shapeOf } from './rules.ts';

type Context = CanvasRenderingContext2D;

/** A piece that fits nowhere. */
const GREY = '#6b6680';
const ARRIVE_S = 0.45;

function drawSlot(
  c: Context,
  layout: Layout,
  round: Readonly<Round>,
  hand: Readonly<Hand>,
  slot: number,
): void {
  const { x, y, w, h } = layout.slots[slot]!;
  const piece = pieceAt(round, slot);
  if (!piece || (hand.drag && hand.slot === slot)) return;
  const isSelected = slot === hand.slot && hand.where !== 'menu' && !Kit.touchFirst() && isOn(round);
  const isLit = isSelected && hand.where === 'tray';
  const time = now();
  if (isSelected) {
    const tint = isLit ? 'rgba(255,210,63,0.20)' : 'rgba(255,255,255,0.04)';
    const pad = 0.03 * h;
    Kit.glass(c, x + pad, y + pad, w - 2 * pad, h - 2 * pad, 0.12 * h, { tint, focus: isLit, t: time });
  }
  const shape = shapeOf(piece);
  const most = Math.min(0.62 * layout.cs, (w - 30) / shape.w, (h - 30) / shape.h);
  const cell = isLit ? 1.04 * most : most;
  if (cell <= 0) return;
  const arrived = Kit.ease.back(Kit.clamp((time - round.dealtAt - 0.08 * slot) / ARRIVE_S, 0, 1));
  const away = (1 - arrived) * (layout.wide ? w : h);
  c.save();
  c.globalAlpha = Kit.clamp(arrived, 0, 1) * (isSelected && !isLit ? 0.3 : 1);
  c.translate(
    x + w / 2 + (layout.wide ? away : 0),
    y + h / 2 + (layout.wide ? 0 : away) + (isLit ? 3 * Math.sin(4 * time) : 0),
  );
  const colour = round.hasRoom[slot] ? undefined : GREY;
  drawPiece(c, piece, (-shape.w * cell) / 2, (-shape.h * cell) / 2, cell, colour);
  c.restore();
}

/** What the pieces lie on. */
function drawShelf(c: Context, { slots, wide }: Layout): void {
  const [first, last] = [slots[0]!, slots.at(-1)!];
  const [w, h] = wide ? [first.w, last.y + last.h - first.y] : [last.x + last.w - first.x, first.h];
  Kit.roundRect(c, first.x, first.y, w, h, 0.12 * Math.min(w, h));
  c.fillStyle = 'rgba(13,6,38,0.34)';
  c.fill();
  c.lineWidth = 1.5;
  c.strokeStyle = 'rgba(178,148,255,0.14)';
  c.stroke();
}

export function drawTray(c: Context, layout: Layout, round: Readonly<Round>, hand: Readonly<Hand>): void {
  drawShelf(c, layout);
  for (let slot = 0; slot < layout.slots.length; slot += 1) drawSlot(c, layout, round, hand, slot);
}

/** The piece in hand where it would land. */
export function drawAim(
  c: Context,
  { bx, by, cs }: Layout,
  { aim, drag, shown, refusedAt }: Readonly<Hand>,
): void {
  if (!aim) return;
  const { piece, row, column, fits } = aim;
  c.save();
  if (drag) {
    c.globalAlpha = 0.4;
    if (fits) drawPiece(c, piece, bx + column * cs, by + row * cs, cs);
  } else {
    const time = now();
    const [x, y] = [bx + shown.column * cs + shiver(time - refusedAt), by + shown.row * cs];
    const { w, h } = shapeOf(piece);
    c.globalAlpha = fits ? 0.92 : 0.55;
    drawPiece(c, piece, x, y, cs);
    c.globalAlpha = 0.7 + 0.3 * Math.sin(6 * time);
    c.lineWidth = 0.035 * cs;
    c.strokeStyle = fits ? '#fff' : '#ff4d5e';
    Kit.roundRect(c, x - 4, y - 4, w * cs + 8, h * cs + 8, 0.25 * cs);
    c.stroke();
  }
  c.restore();
}

export function drawDragged(c: Context, { cs }: Layout, { aim, drag }: Readonly<Hand>): void {
  if (!aim || !drag) return;
  const { w, h } = shapeOf(aim.piece);
  c.save();
  c.translate(drag.x, drag.y - (drag.touch ? LIFT * cs : 0));
  c.scale(1.05, 1.05);
  drawPiece(c, aim.piece, (-w * cs) / 2, (-h * cs) / 2, cs);
  c.restore();
}
