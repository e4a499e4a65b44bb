// The board with all its arrows. Those at rest are in one picture, where only what changes is painted; the others are
// drawn in each frame.
import { now } from '../base/clock.ts';
import { sideways } from '../base/gradients.ts';
import { copy, picture, pixelRatio } from '../base/pictures.ts';
import { softLight } from '../shared/paint/glints.ts';
import { type Slab, slab } from '../shared/paint/slab.ts';
import { drawArrow, drawTrail, restingRoute } from './arrows.ts';
import { middleOf } from './layout.ts';
import { type Bump, type Flight, LANDS, type Round } from './round.ts';
import { arrowAt, type Board, type Cell, COLORS } from './rules.ts';
import { marginOf, paintWell } from './well.ts';

type Context = CanvasRenderingContext2D;

/** Seconds. */
const [SHAKE_S, SWEEP_S, SWEEP_EVERY_S, CLEAR_S] = [0.6, 1.4, 7, 0.6] as const;
const RED = '#ff3045';

/** The arrow under the highlight, or −1. */
export const focusedId = ({ game, cursor }: Readonly<Round>): number =>
  cursor.kind === 'cell' ? arrowAt(game, cursor.r, cursor.c) : -1;

interface Made {
  /** What the pictures are made for. */
  board: Board;
  cs: number;
  ratio: number;
  frame: Slab;
  /**
   * The well with no arrows. It stays unchanged after it is made, as wipe takes clean cells from
   * it.
   */
  empty: HTMLCanvasElement;
  /**
   * Begins as a copy of `empty`; paintStill then adds and removes arrows as they come to rest or
   * stir.
   */
  still: HTMLCanvasElement;
}

/**
 * Keeps one set of pictures and the record of what is painted in them, so each table that is drawn
 * on its own needs its own call. Both must change together: `shown` has to tell exactly which
 * arrows `still` holds.
 */
export function openTable() {
  let made: Made | undefined;
  /** The arrows in the picture. */
  const shown = new Set<number>();

  // Makes the pictures anew only when the board object, the cell size or the pixel ratio differs.
  // The board is compared by identity, so a change within the same object would go unnoticed.
  function pictureOf({ game: { board }, layout }: Readonly<Round>): Made {
    const { cs, bw, bh } = layout;
    const ratio = pixelRatio();
    if (made?.board !== board || made.cs !== cs || made.ratio !== ratio) {
      const paint = (c: Context) => paintWell(c, layout, board);
      const empty = picture(bw, bh, paint, undefined, false);
      const still = picture(bw, bh, (c) => copy(c, empty, 0, 0), undefined, false);
      made = { board, cs, ratio, frame: slab(bw, bh, marginOf(cs), paint), empty, still };
      // The new picture holds no arrows yet. Without this, paintStill would take the old ones for
      // painted and leave them out.
      shown.clear();
    }
    return made;
  }

  /** In whole device pixels: nothing of an arrow may stay between two cells. */
  function wipe(c: Context, empty: HTMLCanvasElement, [row, column]: Cell, cs: number): void {
    // Rounds outwards, so that a cell's partly covered edge pixels are wiped too. With cells of 25
    // at a ratio of 1.5, size is 37.5: column 1 begins at pixel 37 and is 38 wide.
    const size = cs * pixelRatio();
    const [x, y] = [Math.floor(column * size), Math.floor(row * size)];
    const [w, h] = [Math.ceil((column + 1) * size) - x, Math.ceil((row + 1) * size) - y];
    c.save();
    // The numbers are device pixels already; a scale left on the context would apply the ratio
    // twice.
    c.resetTransform();
    c.drawImage(empty, x, y, w, h, x, y, w, h);
    c.restore();
  }

  /** An arrow at rest stays within its cells, so it comes and goes without the others. */
  function paintStill(round: Readonly<Round>, isResting: (id: number) => boolean): HTMLCanvasElement {
    const { still, empty } = pictureOf(round);
    const { layout } = round;
    const { cs } = layout;
    const c = still.getContext('2d')!;
    for (const [id, arrow] of round.game.board.arrows.entries()) {
      // Only a difference between what should be shown and what is shown costs any painting; on a
      // quiet frame the loop paints nothing.
      if (isResting(id) === shown.has(id)) continue;
      // `delete` answers true only for an arrow that was in the picture. Since the two states
      // differ here, that one has to go, and any other has to be added.
      if (shown.delete(id)) {
        for (const cell of arrow.cells) wipe(c, empty, cell, cs);
        continue;
      }
      shown.add(id);
      c.save();
      c.beginPath();
      // One clip made of all the arrow's cells keeps its paint off its neighbours, so wiping those
      // same cells later removes it.
      for (const [row, column] of arrow.cells) c.rect(column * cs, row * cs, cs, cs);
      c.clip();
      // The picture begins at the first cell, not at the board's place on the screen, hence the
      // offsets of 0.
      drawArrow(c, { ...layout, bx: 0, by: 0 }, restingRoute(arrow), 0, arrow);
      c.restore();
    }
    return still;
  }

  // Leaves the clip on the context: callers must save before and restore after. It reaches 0.14 of
  // a cell beyond the cells, the same edge as the glass in paintWell.
  function clipToWell(c: Context, { layout: { cs, bx, by, bw, bh } }: Readonly<Round>): void {
    const wi = 0.14 * cs;
    Kit.roundRect(c, bx - wi, by - wi, bw + 2 * wi, bh + 2 * wi, 0.28 * cs);
    c.clip();
  }

  /** Light that wanders over the glass now and then. */
  function drawSweep(c: Context, round: Readonly<Round>, t: number): void {
    // Runs from 0 to 1 in the first 1.4 of every 7 seconds, and the rest is a pause: at t = 7.7, k
    // is 0.5.
    const k = (t % SWEEP_EVERY_S) / SWEEP_S;
    if (k >= 1) return;
    const { cs, bx, by, bw, bh } = round.layout;
    // Starts and ends a board's height outside, which leaves room for the slant.
    const x = bx - bh + k * (bw + 2 * bh);
    c.save();
    clipToWell(c, round);
    c.globalCompositeOperation = 'lighter';
    // Leans the band by half its height. The last shift makes up for the lean at mid-height, so
    // there the band is centred on x.
    c.transform(1, 0, -0.5, 1, 0.5 * (by + bh / 2), 0);
    c.fillStyle = sideways(c, x - cs, x + cs, {
      0: 'rgba(126,249,255,0)',
      0.5: 'rgba(126,249,255,0.13)',
      1: 'rgba(126,249,255,0)',
    });
    c.fillRect(x - cs, by - cs, 2 * cs, bh + 2 * cs);
    c.restore();
  }

  function drawBumped(
    c: Context,
    { game, layout, flash }: Readonly<Round>,
    busy: (id: number) => boolean,
  ): void {
    for (const [id, since] of flash) {
      const age = now() - since;
      // Falls from 1 to 0 in 0.6 seconds and scales halo and shake alike. The tint lasts for the
      // first half only: at an age of 0.15, f is 0.75 and the arrow is still tinted.
      const f = 1 - age / SHAKE_S;
      if (game.gone[id] || busy(id) || f <= 0) continue;
      const arrow = game.board.arrows[id]!;
      drawArrow(c, layout, restingRoute(arrow), 0, arrow, {
        halo: RED,
        strength: 0.5 * f,
        tint: f > 0.5 ? '#ff4060' : undefined,
        aside: 0.06 * layout.cs * f * Math.sin(50 * age),
      });
    }
  }

  // Needs a valid hintId, which draw checks first. The arrow nudges forward for half of each cycle
  // of about 0.9 seconds and rests for the other half, where the sine is negative.
  function drawHinted(c: Context, { game, layout, hintId, hintT }: Readonly<Round>, t: number): void {
    const arrow = game.board.arrows[hintId]!;
    const on = 0.16 * Math.max(0, Math.sin(7 * (now() - hintT)));
    const strength = 0.3 + 0.15 * Math.sin(8 * t);
    drawArrow(c, layout, restingRoute(arrow), on, arrow, {
      halo: '#ffe45c',
      strength,
      lift: 0.05 * layout.cs,
    });
  }

  function drawFocus(c: Context, round: Readonly<Round>, t: number, id: number): void {
    const { game, layout, cursor, hintId, flash } = round;
    if (cursor.kind !== 'cell') return;
    const { cs } = layout;
    const { x, y } = middleOf(layout, cursor.r, cursor.c);
    const pulse = 0.5 + 0.5 * Math.sin(6 * t);
    c.globalCompositeOperation = 'lighter';
    c.globalAlpha = 0.35 + 0.2 * pulse;
    softLight(c, '#ffd23f', x, y, 2.2 * cs);
    c.globalAlpha = 1;
    c.globalCompositeOperation = 'source-over';
    // A hinted or flashing arrow has its own look from an earlier pass; drawing it again would
    // cover that.
    if (id !== hintId && !flash.has(id)) {
      const arrow = game.board.arrows[id]!;
      const look = { halo: '#ffe680', strength: 0.1 + 0.1 * pulse, lift: 0.06 * cs };
      drawArrow(c, layout, restingRoute(arrow), 0, arrow, look);
    }
    // The corner marks breathe between 0.5 and 0.56 of a cell from the middle. With cells of 50 at
    // full pulse, out is 28 and each leg is 11 long.
    const [out, leg] = [cs * (0.5 + 0.06 * pulse), 0.22 * cs];
    c.beginPath();
    for (const sx of [-1, 1]) {
      for (const sy of [-1, 1]) {
        c.moveTo(x + sx * (out - leg), y + sy * out);
        c.lineTo(x + sx * out, y + sy * out);
        c.lineTo(x + sx * out, y + sy * (out - leg));
      }
    }
    c.lineCap = 'round';
    c.lineJoin = 'round';
    // The same path is stroked twice, the wide dark line first, so that the light one keeps an
    // outline on any colour.
    for (const [colour, width] of [
      ['rgba(8,8,34,0.8)', 0.13],
      ['#fff3a8', 0.07],
    ] as const) {
      c.strokeStyle = colour;
      c.lineWidth = Math.max(3, width * cs);
      c.stroke();
    }
  }

  function drawFlight(c: Context, { game, layout }: Readonly<Round>, { id, t, dur, route, s }: Flight): void {
    const arrow = game.board.arrows[id]!;
    const k = Kit.clamp(t / dur, 0, 1);
    drawTrail(c, layout, route, s, arrow.color, k);
    // Opaque for the first three quarters of the flight, then fading: at k = 0.9 alpha is 0.4.
    const look = { halo: COLORS[arrow.color]!, strength: 0.18, alpha: Math.min(1, 4 * (1 - k)) };
    drawArrow(c, layout, route, s, arrow, look);
  }

  function drawBump(
    c: Context,
    { game, layout }: Readonly<Round>,
    { id, t, dur, route, peak, hit }: Bump,
  ): void {
    const k = Kit.clamp(t / dur, 0, 1);
    // Out to the peak until LANDS, then back to 0. Where the easing passes 1, s turns negative and
    // the arrow recoils behind its place, by 0.08 at most.
    const s = k < LANDS ? Kit.ease.out(k / LANDS) : 1 - Kit.ease.back((k - LANDS) / (1 - LANDS));
    const look = hit ? { halo: RED, strength: 0.4 * (1 - k) } : {};
    drawArrow(c, layout, route, Math.max(-0.08, peak * s), game.board.arrows[id]!, look);
  }

  return {
    draw(c: Context, round: Readonly<Round>, t: number, busy: (id: number) => boolean): void {
      const { game, layout, hintId, flash } = round;
      const { frame } = pictureOf(round);
      const showsFocus = round.state === 'playing' && !Kit.touchFirst();
      const id = focusedId(round);
      // −1 when there is no focus to draw. A busy arrow is left to its motion.
      const focused = showsFocus && id >= 0 && !busy(id) ? id : -1;
      // Whatever a pass below draws has to be left out of the still picture, or it would appear
      // twice, once unmoved.
      const isResting = (id: number) =>
        !game.gone[id] && !busy(id) && id !== hintId && id !== focused && !flash.has(id);
      frame(c, layout.bx, layout.by, paintStill(round, isResting));
      drawSweep(c, round, t);
      drawBumped(c, round, busy);
      if (hintId >= 0 && !game.gone[hintId] && !busy(hintId)) drawHinted(c, round, t);
      if (focused >= 0) drawFocus(c, round, t, focused);
      // Moving arrows come last among the arrows, so they pass over those at rest.
      for (const motion of round.anims) {
        if (motion.kind === 'fly') drawFlight(c, round, motion);
        else drawBump(c, round, motion);
      }
      // From 1 at clearFlashT to 0 after 0.6 seconds; halfway the light has an alpha of 0.25. The
      // return below ends most frames, so anything needed in each frame belongs above it.
      const cleared = 1 - (now() - round.clearFlashT) / CLEAR_S;
      if (cleared <= 0) return;
      c.save();
      clipToWell(c, round);
      c.globalCompositeOperation = 'lighter';
      c.fillStyle = Kit.rgba('#7ef9ff', 0.5 * cleared);
      c.fillRect(0, 0, Kit.W, Kit.H);
      c.restore();
    },
  };
}
