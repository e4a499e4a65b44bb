// The pieces to play with: in their slots, over the board, and under the pointer.
import { now } from '../base/clock.ts';
import type { Rect } from '../kit/input.ts';
import { shiver } from '../shared/paint/motion.ts';
import { drawPiece } from './blocks.ts';
import { drawFrame, drawRopes } from './frame.ts';
import { type Hand, LIFT, pieceAt } from './hand.ts';
import type { Layout } from './layout.ts';
import { isOn, type Round } from './round.ts';
import { shapeOf } from './rules.ts';
import { GREY } from './shapes.ts';

type Context = CanvasRenderingContext2D;

const ARRIVE_S = 0.45;

const frameWidth = ({ cs }: Layout) => 0.17 * cs;

/** Narrower than the place to press. */
function frameOf({ slots, wide }: Layout, slot: number): Rect {
  const { x, y, w, h } = slots[slot]!;
  const [across, down] = wide ? [0.84 * w, 0.875 * h] : [0.92 * w, 0.88 * h];
  // Below the board they hang a little lower, for its frame reaches down to them.
  return { x: x + (w - across) / 2, y: y + (wide ? 0.5 : 1) * (h - down), w: across, h: down };
}

/** The remote's choice, which touch has no use for. */
const isChosen = (round: Readonly<Round>, hand: Readonly<Hand>, slot: number): boolean =>
  slot === hand.slot && hand.where !== 'menu' && !Kit.touchFirst() && isOn(round);

function drawSlot(
  c: Context,
  layout: Layout,
  round: Readonly<Round>,
  hand: Readonly<Hand>,
  slot: number,
): void {
  const { x, y, w, h } = frameOf(layout, slot);
  const piece = pieceAt(round, slot);
  if (!piece || (hand.drag && hand.slot === slot)) return;
  const isSelected = isChosen(round, hand, slot);
  const isLit = isSelected && hand.where === 'tray';
  const time = now();
  const shape = shapeOf(piece);
  const room = 2.9 * frameWidth(layout);
  const most = Math.min(0.62 * layout.cs, (w - room) / shape.w, (h - room) / shape.h);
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
  const colour = round.hasRoom[slot] ? undefined : GREY.noRoom;
  drawPiece(c, piece, (-shape.w * cell) / 2, (-shape.h * cell) / 2, cell, colour);
  c.restore();
}

/** The frames hang on ropes, from the window's upper edge or from the board, each from the one above it. */
function drawFrames(c: Context, layout: Layout, round: Readonly<Round>, hand: Readonly<Hand>): void {
  const wide = frameWidth(layout);
  const rope = 0.22 * wide;
  const { slots, by, B } = layout;
  let above = layout.wide ? -20 : by + B + 0.27 * layout.cs;
  for (const slot of slots.keys()) {
    const frame = frameOf(layout, slot);
    drawRopes(c, { ...frame, y: above, h: frame.y - above }, rope);
    if (layout.wide) above = frame.y + frame.h;
  }
  for (const slot of slots.keys()) {
    const frame = frameOf(layout, slot);
    const isLit = isChosen(round, hand, slot) && pieceAt(round, slot) !== undefined;
    const isOut = hand.where === 'board';
    if (!isLit || isOut) drawFrame(c, frame, wide, false);
    if (!isLit) continue;
    // While its piece is out on the board, only a little of the gold is left.
    c.globalAlpha = isOut ? 0.35 : 1;
    drawFrame(c, frame, wide, true);
    c.globalAlpha = 1;
  }
}

export function drawTray(c: Context, layout: Layout, round: Readonly<Round>, hand: Readonly<Hand>): void {
  drawFrames(c, layout, round, hand);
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
