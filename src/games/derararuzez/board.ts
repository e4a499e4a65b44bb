// Draws the game: the garden with its living light, the head, the tiles, pairs in flight and the buttons.
import { now } from '../base/clock.ts';
import { copy, picture } from '../base/pictures.ts';
import { BUTTON } from '../shared/layers/cursor.ts';
import { drawIntro, openWinPanel } from '../shared/layers/ending.ts';
import { drawButtons, drawHead, drawTip, paintHead } from '../shared/layers/head.ts';
import { countOf } from '../shared/layers/heap.ts';
import { drawHeap } from '../shared/layers/heapview.ts';
import { sparkles } from '../shared/layers/sounds.ts';
import type { Tiles } from '../shared/layers/tiles.ts';
import { softLight } from '../shared/paint/glints.ts';
import { drawMotes } from '../shared/paint/motes.ts';
import { write } from '../shared/paint/texts.ts';
import { makeTiles, STAR } from './faces.ts';
import type { Layout } from './layout.ts';
import { BUTTONS, FLIGHT_S, type Flight, type RoundPlay } from './round.ts';
import { LANTERNS, MIST, paintGarden, paintMat, paintMist } from './scene.ts';

type Context = CanvasRenderingContext2D;

/** The picture reaches beyond the canvas, so that a shake shows no edge. */
const OVERHANG = 20;
const HEAD = { ink: '#bff5dc', fill: ['#2fe39a', '#ffd23f'] } as const;

const between = (low: number, high: number) => low + (high - low) * Math.random();
/**
 * Places are shares of the canvas, so the same fireflies suit any size.
 */
const fireflies = Array.from({ length: 16 }, () => ({
  x: Math.random(),
  y: between(0.25, 0.95),
  size: between(0.5, 1.5),
  phase: between(0, 6),
  speed: between(0.006, 0.018),
}));

/**
 * Call layOut before any drawing: the layout, the pictures and the tiles are unset until then. For
 * each frame, drawBehind goes first, then draw, then drawOver.
 */
export function openBoard() {
  let layout: Layout;
  let garden: HTMLCanvasElement | undefined;
  let scene: HTMLCanvasElement;
  let mist: HTMLCanvasElement;
  let tiles: Tiles;
  const drawWin = openWinPanel({
    title: 'Table cleared!',
    lines: ['Cleared with a little help', 'Well played!', 'Perfect: no help needed!'],
    fill: ['#1f8a69', '#0a3b2e'],
    ink: '#d8ffe9',
  });

  // Moves both tiles of a pair from their corners to the meeting point, one on each side. They
  // rise, tilt and grow on the way, most at half time, since the swing is 0 at both ends.
  function drawFlight(c: Context, { corner, meeting }: RoundPlay, { face, pair, age }: Flight): void {
    const { tw, th } = layout;
    const to = meeting(pair);
    const progress = age / FLIGHT_S;
    const k = Kit.ease.inOut(progress);
    const swing = Math.sin(Math.PI * k);
    // The last 15 percent of the flight is the end of the pair: the tiles turn smaller at once and
    // fade out, with an alpha of 0.4 at progress 0.94.
    const shrink = progress > 0.85 ? 0.15 : 0;
    for (const side of [-1, 1]) {
      const start = corner(side < 0 ? pair[0] : pair[1]);
      // The tiles end 1.04 widths apart, which leaves a narrow gap between them.
      const x = Kit.lerp(start.x, to.x + 0.52 * side * tw, k);
      const y = Kit.lerp(start.y, to.y, k) - 0.35 * th * swing;
      c.save();
      c.globalAlpha = Math.min(1, (1 - progress) / 0.15);
      // With the origin at the tile's centre, it turns and grows about its middle and not about
      // its corner.
      c.translate(x + tw / 2, y + th / 2);
      c.rotate(-0.18 * side * swing);
      c.scale(1 + 0.22 * swing - shrink, 1 + 0.1 * swing - shrink);
      tiles.draw(c, face, -tw / 2, -th / 2);
      c.restore();
    }
  }

  function drawLights(c: Context, t: number): void {
    const { W, H } = layout;
    c.save();
    // One band of mist drifts to the right, one to the left.
    c.globalAlpha = 0.24;
    const [w, h] = MIST;
    // The way is W + w long, from just beyond the left edge to just beyond the right one, so the
    // jump back to the start happens out of sight. The second band does the same in reverse.
    copy(c, mist, ((14 * t) % (W + w)) - w, 0.46 * H);
    copy(c, mist, W - ((9 * t + 300) % (W + w)), 0.6 * H + 0.2 * h);
    c.globalCompositeOperation = 'lighter';
    for (const [index, { x, y }] of LANTERNS.entries()) {
      c.globalAlpha = (index ? 0.9 : 1) * (0.32 + 0.1 * Math.sin(2.1 * t));
      softLight(c, '#ffb45a', x * W, y * H, 0.24 * Math.min(W, H));
    }
    c.restore();
    drawMotes(
      c,
      fireflies.map(({ x, y, size, phase, speed }) => ({
        colour: '#ffe9a0',
        x: ((x + t * speed) % 1) * W,
        y: y * H + 0.03 * H * Math.sin(0.7 * t + phase),
        size: 14 + 12 * size,
        alpha: 0.35 + 0.35 * Math.sin(1.6 * t + phase),
      })),
    );
  }

  function tipOf({ table, won }: RoundPlay['round']): [words: string, colour: string] {
    if (table.isStuck && !won) return ['No matching free pair left. Press Shuffle (or Undo)', '#ffe2a8'];
    const how = Kit.touchFirst()
      ? 'Tap two matching bright tiles to clear them'
      : 'Arrows move · OK picks a tile · pick its twin to clear · Back exits';
    return [how, '#ebfff5'];
  }

  return {
    /** For another canvas or another level. */
    layOut(next: Layout): void {
      mist = picture(...MIST, paintMist);
      const { W, H, head, mat, tw } = next;
      const [w, h] = [W + 2 * OVERHANG, H + 2 * OVERHANG];
      // The garden depends on the size of the canvas alone, so another level on the same canvas
      // keeps it. The comparison has to come before layout is replaced.
      if (!garden || layout.W !== W || layout.H !== H) {
        garden = picture(w, h, (c) => paintGarden(c, w, h), undefined, false);
      }
      const behind = garden;
      layout = next;
      tiles = makeTiles(next);
      // The garden already includes the overhang and is copied at the corner. The mat and the head
      // are given in canvas places, so they need the shift, which drawBehind takes back.
      const paint = (c: Context) => {
        copy(c, behind, 0, 0);
        c.translate(OVERHANG, OVERHANG);
        paintMat(c, mat, 0.16 * tw);
        paintHead(c, head, 'rgba(20,110,80,0.3)');
      };
      scene = picture(w, h, paint, undefined, false);
    },
    drawBehind: (c: Context) => copy(c, scene, -OVERHANG, -OVERHANG),
    draw(c: Context, play: RoundPlay, t: number): void {
      const { round, corner } = play;
      const { W, H, head, buttons, mat } = layout;
      const { table, won, cursor, selected, hint, live } = round;
      const { setup, alive, faces } = table;
      drawLights(c, t);
      // The list keeps cleared tiles too, so its length is the number at the start: 77 left of 154
      // make 0.5 done.
      const left = countOf(alive);
      drawHead(c, head, {
        ...HEAD,
        level: table.level,
        left,
        done: 1 - left / alive.length,
        sign(p, x, y, high) {
          // Scales the star tile to nine tenths of the height it is given.
          const k = (0.9 * high) / layout.th;
          p.save();
          p.translate(x, y);
          p.scale(k, k);
          tiles.draw(p, STAR, -layout.tw / 2, -layout.th / 2);
          p.restore();
        },
      });
      const { h } = head.level;
      const { x, y, room } = head.words;
      write(c, setup.name, x, y, { size: Math.round(0.36 * h), weight: 600, room });

      // No cursor shows on touch screens or after a win.
      const focus = won || Kit.touchFirst() ? -1 : cursor;
      drawHeap(c, t, {
        heap: setup.heap,
        alive,
        kinds: faces,
        tiles,
        live,
        cornerOf: corner,
        bob: 0.0125,
        cursor: focus,
        selected,
        ...(hint && { hinted: hint.pair }),
      });
      // After the heap, so that flying pairs pass above the tiles that still lie.
      for (const flight of round.flights) drawFlight(c, play, flight);

      const looks = BUTTONS.map((button) => ({
        ...button,
        isOff: button.id === 'undo' && !table.history.length,
        isCalling: button.id === 'shuffle' && table.isStuck && !won,
      }));
      // Tiles and buttons share one cursor number, with the buttons counted from BUTTON, so the
      // difference is the button's place in the row.
      drawButtons(c, buttons, looks, focus - BUTTON, t, 'rgba(30,120,90,0.28)');
      const [words, colour] = tipOf(round);
      // The size follows the height within limits: 1000 gives 32, while 500 would give 16 and is
      // raised to 18.
      drawTip(c, words, W / 2, 0.966 * H, Math.round(Kit.clamp(0.032 * H, 18, 34)), colour, 0.94 * W);
      if (won) return;
      drawIntro(c, now() - round.begunAt, mat.y + mat.h / 2, table.level, setup.name, {
        top: '#2fae84',
        bottom: '#0d5a42',
      });
    },
    drawOver(c: Context, { round }: RoundPlay): void {
      const { won } = round;
      // The panel takes the time since the win, and the sparkles come last so that they fly in
      // front of it.
      if (won) drawWin(c, now() - won.at, won);
      sparkles.draw(c);
    },
  };
}
