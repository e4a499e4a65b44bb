// The stacks on the island, in the tray and in the hand, and the discs that hop and burst.

import { wallNow } from '../base/clock.ts';
import type { Point } from '../kit/input.ts';
import { goldRing } from '../shared/paint/highlight.ts';
import { drawCount, drawDisc, drawShadow, drawStack, hexagon } from './discs.ts';
import { COLOURS } from './effects.ts';
import { cellPlace, discHeight, type Layout, onPage, slotRect } from './layout.ts';
import { REFUSED_S, type Round } from './round.ts';
import { CELLS, topOf } from './rules.ts';
import { type Burst, HOP_S, type Hop, POP_S } from './turn.ts';

/**
 * Draws one frame of the table from the round's state, and changes nothing in that state.
 * drawTable sets the order: the aim lies under the stacks, the rings of light and the moving discs
 * over them, then come the tray and the held stack on top. A disc in motion is shared out between
 * drawCells, which shows it while it waits or once it has landed, and drawHop or drawBurst, which
 * show it on its way. Three clocks are in use: t for steady pulses, the step's own time for moves,
 * and wallNow for springs, dealing and refusals.
 */
type Context = CanvasRenderingContext2D;

/** Seconds. */
const [SPRING_S, RISE_S] = [0.5, 0.45] as const;

function outline(c: Context, { x, y }: Point, r: number, width: number, ink: string): void {
  hexagon(c, x, y, r);
  c.lineWidth = width;
  c.strokeStyle = ink;
  c.stroke();
}

/** The stacks of its colour that the held one would lie next to. */
function meets({ game, cursor, held, busy }: Round): number[] {
  const stack = held();
  // No neighbours are lit while a step runs or over a taken cell, as the stack can't land there.
  if (!stack || busy || game.cells[cursor]!.length) return [];
  return CELLS[cursor]!.nb.filter((other) => topOf(game.cells[other]!) === topOf(stack));
}

/** A ring of light on top of each of them, which no stack before it hides. */
function drawMeets(c: Context, layout: Layout, round: Round, t: number): void {
  const { R } = layout;
  const pulse = 0.5 + 0.5 * Math.sin(7 * t);
  for (const other of meets(round)) {
    const { length } = round.game.cells[other]!;
    const { x, y } = cellPlace(other);
    // The top disc has index length - 1, counted from the bottom. Up is minus, as y grows
    // downwards.
    const top = onPage(layout, { x, y: y - discHeight(length - 1, length) });
    outline(c, top, 0.86 * R, 10 + 3 * pulse, `rgba(255,255,255,${0.25 + 0.2 * pulse})`);
    outline(c, top, 0.82 * R, 3 + 2 * pulse, '#ffffff');
  }
}

/** Where the held stack would land, and whom it would meet there. */
function drawAim(c: Context, layout: Layout, round: Round, t: number): void {
  const { game, cursor, held } = round;
  const stack = held();
  if (!stack) return;
  const { R } = layout;
  const pulse = 0.5 + 0.5 * Math.sin(7 * t);
  const place = (cell: number) => onPage(layout, cellPlace(cell));
  const isFree = !game.cells[cursor]!.length;
  c.lineJoin = 'round';
  // Goes round the neighbours' cells in the held stack's top colour. The stacks are drawn later
  // and may cover part of it, which is why drawMeets adds rings on top.
  for (const other of meets(round)) outline(c, place(other), 0.98 * R, 4 + 2 * pulse, COLOURS[topOf(stack)]!);
  const at = place(cursor);
  hexagon(c, at.x, at.y, 0.97 * R);
  c.fillStyle = isFree ? 'rgba(255,214,70,0.6)' : 'rgba(255,60,90,0.4)';
  c.fill();
  // A wide faint line first and a narrow bright one over it make the edge glow.
  outline(c, at, 0.99 * R, 14 + 4 * pulse, isFree ? 'rgba(255,200,50,0.4)' : 'rgba(255,60,90,0.4)');
  outline(c, at, 0.97 * R, 4 + 2 * pulse, isFree ? '#ffe680' : '#ff6b85');
}

/** The discs that have left a stack and are on their way to another. */
function drawHop(c: Context, layout: Layout, hop: Hop): void {
  const { R } = layout;
  const [from, to] = [cellPlace(hop.from), cellPlace(hop.to)];
  // The height of the receiving stack once all discs have landed, so each one flies straight to
  // its final place.
  const count = hop.toCount + hop.discs.length;
  for (const [k, { at, index, done }] of hop.discs.entries()) {
    // Skips discs that drawCells shows: those landed are in the receiving stack, those waiting are
    // still on the old one.
    if (done || hop.t < at) continue;
    const q = Kit.clamp((hop.t - at) / HOP_S, 0, 1);
    const e = Kit.ease.inOut(q);
    const y0 = from.y - discHeight(index, hop.fromCount);
    // The run turns over on its way. From a stack of 5 onto one of 3, two discs with index 4 and 3
    // land at 3 and 4.
    const y1 = to.y - discHeight(hop.toCount + k, count);
    // 0 at both ends and 1 half way, where the disc is 1.4 above the straight line and 1.12 times
    // its size.
    const up = Math.sin(Math.PI * q);
    const p = onPage(layout, { x: Kit.lerp(from.x, to.x, e), y: Kit.lerp(y0, y1, e) - 1.4 * up });
    const narrow = 1 / (1 + 0.12 * Math.abs(Math.cos(Math.PI * q)));
    drawDisc(c, hop.colour, p.x, p.y, R, 1 + 0.12 * up, narrow);
  }
}

function drawBurst(c: Context, layout: Layout, burst: Burst): void {
  const { R } = layout;
  const place = cellPlace(burst.cell);
  // From the lowest up.
  for (const { at, index } of [...burst.discs].reverse()) {
    // Stays 0 until the disc's turn, so it waits whole in its place. The second starts at 0.04 s;
    // at 0.19 s its q is 0.5, which gives half the light, 1.3 times the size and a rise of 0.65.
    const q = Math.max(0, (burst.t - at) / POP_S);
    if (q >= 1) continue;
    const p = onPage(layout, { x: place.x, y: place.y - discHeight(index, burst.count) - 1.3 * q });
    c.globalAlpha = 1 - q;
    drawDisc(c, burst.colour, p.x, p.y, R, 1 + 0.6 * q);
  }
  // Without this the tray, drawn next, would be faint as well.
  c.globalAlpha = 1;
}

function drawCells(c: Context, layout: Layout, { game, busy, seen }: Round): void {
  const { R } = layout;
  const wall = wallNow();
  for (const [cell, stack] of game.cells.entries()) {
    const place = cellPlace(cell);
    const { x, y } = onPage(layout, place);
    if (busy?.kind === 'drop' && busy.cell === cell) {
      // The square makes the fall speed up: after half the time only a quarter of the way is done.
      const k = Math.min(1, busy.t / busy.end) ** 2;
      const at = { x: Kit.lerp(busy.from.x, place.x, k), y: Kit.lerp(busy.from.y, place.y, k) };
      const p = onPage(layout, at);
      // The shadow waits at the cell while the stack is still on its way there.
      drawShadow(c, x, y, R);
      drawStack(c, stack, p.x, p.y, R, -0.15 * k, true);
      continue;
    }
    if (busy?.kind === 'hop' && busy.from === cell) {
      // The rules took the whole run off at the start of the hop, so the discs that haven't left
      // yet are put back for the eye.
      const waiting = busy.discs.filter(({ at }) => busy.t < at).map(() => busy.colour);
      drawStack(c, [...stack, ...waiting], x, y, R);
      continue;
    }
    const age = wall - seen.landedAt[cell]!;
    // A swing that dies away: after 0.5 s its reach is down to about 0.002, so the cut at SPRING_S
    // can't be seen.
    const squash = age < SPRING_S ? 0.22 * Math.sin(22 * age) * Math.exp(-9 * age) : 0;
    drawStack(c, stack, x, y, R, squash);
    const isBusy =
      (busy?.kind === 'hop' && busy.to === cell) || (busy?.kind === 'burst' && busy.cell === cell);
    // No count while the stack's height is still changing.
    if (isBusy) continue;
    drawCount(c, stack, x, y, R, squash);
  }
}

/**
 * A quick swing to both sides for REFUSED_S after a refusal, then exactly 0.
 */
const shake = (age: number, reach: number) => (age < REFUSED_S ? reach * Math.sin(60 * age) : 0);

function drawTray(c: Context, layout: Layout, round: Round, t: number): void {
  const { game, focus, seen, held } = round;
  const { R, tray, slots } = layout;
  const isOn = !round.isOver && !Kit.touchFirst();
  const wall = wallNow();
  for (const [slot, { x, y }] of slots.entries()) {
    const box = slotRect(layout, slot);
    const isFocused = isOn && focus === slot;
    if (isFocused && !held()) goldRing(c, box, 0.42 * R, t);
    else if (isFocused) {
      // While a stack is held, a faint frame marks the slot it came from.
      Kit.roundRect(c, box.x, box.y, box.w, box.h, 0.42 * R);
      c.lineWidth = 2;
      c.strokeStyle = 'rgba(255,230,128,0.5)';
      c.stroke();
    }
    const stack = game.tray[slot];
    // The held stack is drawn by drawHeld, so its slot stays empty here.
    if (!stack || (held() && focus === slot)) continue;
    // Each slot starts 0.08 s after the one before: the third begins at 0.16 s and is in place at
    // 0.61 s.
    const enter = Kit.clamp((wall - seen.dealtAt - 0.08 * slot) / RISE_S, 0, 1);
    const bob = isFocused && !held() ? 3 * Math.sin(5 * t) : 0;
    const off = focus === slot ? shake(wall - seen.refusedAt, 0.1 * R) : 0;
    const down = (1 - Kit.ease.back(enter)) * 3 * R;
    c.globalAlpha = enter;
    drawStack(c, stack, x + off, y + 0.12 * R + bob + down, tray);
    drawCount(c, stack, x + off, y + 0.12 * R + bob + down, tray);
    c.globalAlpha = 1;
  }
}

function drawHeld(c: Context, layout: Layout, { game, cursor, view, held, seen }: Round, t: number): void {
  const stack = held();
  if (!stack || !view) return;
  const { R } = layout;
  // The shadow lies at the cell under the cursor, while the stack itself is drawn at view, which
  // may be elsewhere.
  if (!game.cells[cursor]!.length) {
    const { x, y } = onPage(layout, cellPlace(cursor));
    c.globalAlpha = 0.4;
    drawShadow(c, x, y, 0.66 * R);
    c.globalAlpha = 1;
  }
  const { x, y } = onPage(layout, view);
  const off = shake(wallNow() - seen.refusedAt, 0.12 * R);
  const bob = 0.06 * R * Math.sin(4 * t);
  drawStack(c, stack, x + off, y + bob, R, 0, true);
  drawCount(c, stack, x + off, y + bob, R);
}

export function drawTable(c: Context, layout: Layout, round: Round, t: number): void {
  const { busy } = round;
  if (!busy && !round.isOver) drawAim(c, layout, round, t);
  drawCells(c, layout, round);
  drawMeets(c, layout, round, t);
  if (busy?.kind === 'hop') drawHop(c, layout, busy);
  else if (busy?.kind === 'burst') drawBurst(c, layout, busy);
  drawTray(c, layout, round, t);
  drawHeld(c, layout, round, t);
}
