// Draws the game: the table with its living light, the head, the heap, the tray with what flies to it, the buttons.
import { now } from '../base/clock.ts';
import { copy, picture } from '../base/pictures.ts';
import { BUTTON } from '../shared/layers/cursor.ts';
import { drawIntro } from '../shared/layers/ending.ts';
import { drawButtons, drawHead, drawTip, paintHead } from '../shared/layers/head.ts';
import { countOf } from '../shared/layers/heap.ts';
import { drawHeap } from '../shared/layers/heapview.ts';
import { sparkles } from '../shared/layers/sounds.ts';
import type { Tiles } from '../shared/layers/tiles.ts';
import { drawMotes } from '../shared/paint/motes.ts';
import { drawEnding } from './ending.ts';
import type { Layout } from './layout.ts';
import { BUTTONS, type RoundPlay } from './round.ts';
import { SLOTS } from './rules.ts';
import { bulbsOf, paintGlass, paintSetting, paintTable } from './scene.ts';
import { makeTiles, STAR } from './tiles.ts';
import type { Moving } from './trayview.ts';

/**
 * Paints each frame from a few pictures made ahead and from the state of the round, which it only
 * reads. `layOut` must run before the drawing functions, since the layout, the still scene, the
 * glass and both sets of tiles have no value until then. A frame then goes from back to front:
 * `drawBehind` copies the still scene, `draw` adds lights, head, heap, tray and buttons, and
 * `drawOver` adds the closing panel and the sparkles. Movement comes from the clock or from `t`,
 * so nothing is stepped here.
 */
type Context = CanvasRenderingContext2D;

/** The picture reaches beyond the canvas, so that a shake shows no edge. */
const OVERHANG = 20;
const HEAD = { ink: '#ffe0a8', fill: ['#7be06a', '#ffd23f'] } as const;
/**
 * All in seconds. The first two are spans since a tile landed or was taken; TIP_S is held against
 * the clock itself, not against the start of the level.
 */
const [SQUASH_S, SWELL_S, TIP_S] = [0.28, 0.12, 8];

const between = (low: number, high: number) => low + (high - low) * Math.random();
/**
 * Positions are shares of the canvas from 0 to 1, so the same motes fit any size and need no new
 * ones after a resize.
 */
const motes = Array.from({ length: 14 }, () => ({
  x: Math.random(),
  y: Math.random(),
  size: between(0.5, 1.5),
  phase: between(0, 6),
  speed: between(0.004, 0.014),
}));

export function openBoard() {
  let layout: Layout;
  // Kept apart from `scene` because it depends on the canvas size alone; a new heap on the same
  // canvas can use it again.
  let table: HTMLCanvasElement | undefined;
  let scene: HTMLCanvasElement;
  let glass: HTMLCanvasElement;
  /** As large as on the heap, and as in the tray. */
  let onHeap: Tiles;
  let inTray: Tiles;

  /** At any size, from the pictures that are nearer to it; its foot stays where it is. */
  function drawTile(c: Context, icon: number, x: number, y: number, size: number, wide = 1, high = 1): void {
    const slot = layout.slots[0]!.w;
    // With slots of 60 and heap tiles of 80, a size of 68 is 8 from the one and 12 from the other,
    // so the tray picture is scaled by 1.13. A tie goes to the tray picture.
    const isSmall = Math.abs(size - slot) <= Math.abs(size - layout.size);
    const [tiles, own] = isSmall ? [inTray, slot] : [onHeap, layout.size];
    const k = size / own;
    if (Math.abs(k - 1) < 0.01 && wide === 1 && high === 1) {
      tiles.draw(c, icon, x, y);
      return;
    }
    c.save();
    // The origin moves to the middle of the foot, so that scaling widens the tile to both sides
    // and stretches it upwards only.
    c.translate(x + size / 2, y + size);
    c.scale(k * wide, k * high);
    tiles.draw(c, icon, -own / 2, -own);
    c.restore();
  }

  function drawMoving(c: Context, { icon, x, y, size, takenAt, landedAt }: Moving): void {
    const landed = (now() - (landedAt ?? now())) / SQUASH_S;
    const taken = (now() - takenAt) / SWELL_S;
    // Before landing, the tile swells to 1.15 halfway through SWELL_S, at 0.06 s, and is back to 1
    // at 0.12 s.
    if (landedAt === undefined) {
      const k = taken < 1 ? 1 + 0.15 * Math.sin(Math.PI * taken) : 1;
      drawTile(c, icon, x, y, size, k, k);
    } else {
      // The second factor lets the squash fade out. Halfway, at 0.14 s, k is 0.5, so the tile is
      // 1.11 wide and 0.87 high.
      const k = landed < 1 ? Math.sin(Math.PI * landed) * (1 - landed) : 0;
      drawTile(c, icon, x, y, size, 1 + 0.22 * k, 1 - 0.26 * k);
    }
  }

  function drawTray(c: Context, { round, tray }: RoundPlay, t: number): void {
    for (const one of tray.moving()) drawMoving(c, one);
    for (const { parts, age } of tray.merges()) {
      // They flare up before they burst.
      const flare = Kit.clamp((age - 0.3) / 0.2, 0, 1);
      // A quarter of a sine wave, so the growth slows towards its end and stays at 1.22. At age
      // 0.4, flare is 0.5 and k about 1.16.
      const k = 1 + 0.22 * Math.sin((Math.PI * flare) / 2);
      for (const { icon, x, y, size } of parts) {
        // Shifting by half the growth keeps the middle in place: a side of 60 at 1.22 becomes 73.2
        // and starts 6.6 further left and up.
        drawTile(c, icon, x - ((k - 1) * size) / 2, y - ((k - 1) * size) / 2, k * size);
        if (!flare) continue;
        Kit.roundRect(c, x, y, size, 0.94 * size, 0.2 * size);
        c.fillStyle = `rgba(255,255,255,${0.7 * flare})`;
        c.fill();
      }
    }
    const { x, y, w, h } = layout.tray;
    // Copied after the tiles, so that the glass lies over them.
    copy(c, glass, x, y);
    // With seven slots the red warning begins at five tiles. Only a win ends it early, so it still
    // glows behind the panel of a loss.
    if (round.game.tray.length < SLOTS - 2 || round.won) return;
    const pulse = 0.55 + 0.45 * Math.sin(8 * t);
    // From wide and faint to narrow and strong; drawn over one another, the strokes look like a
    // soft glow.
    for (const [width, alpha] of [
      [18, 0.25],
      [10, 0.35],
      [5, 1],
    ] as const) {
      Kit.roundRect(c, x - 4, y - 4, w + 8, h + 8, 0.27 * h);
      c.lineWidth = width;
      c.strokeStyle = `rgba(255,60,50,${alpha * pulse})`;
      c.stroke();
    }
  }

  function drawLights(c: Context, t: number): void {
    const { W, H, head } = layout;
    const { level, left } = head;
    const bulbs = bulbsOf(W, H).map(({ x, y, colour }, index) => ({
      colour,
      x,
      y: y + 10,
      size: 0.075 * H,
      alpha: 0.45 + 0.35 * Math.sin(2.3 * t + 1.9 * index),
    }));
    drawMotes(
      c,
      bulbs.filter(({ x }) => x >= level.x + level.w && x <= left.x),
    );
    drawMotes(
      c,
      motes.map(({ x, y, size, phase, speed }) => ({
        colour: '#ffe0a0',
        x: ((x + speed * t) % 1) * W,
        y: ((y + 0.6 * speed * t) % 1) * H,
        size: 10 + 10 * size,
        alpha: 0.25 + 0.25 * Math.sin(1.3 * t + phase),
      })),
    );
  }

  function tipOf({ game }: RoundPlay['round']): [words: string, colour: string] {
    if (game.level <= 2 && now() < TIP_S && game.picks < 3) {
      return ['Three alike in the tray clear away!', '#fff2a8'];
    }
    const how = Kit.touchFirst()
      ? 'Tap a bright tile · three alike clear'
      : 'Arrows move · OK picks · Back exits';
    return [how, '#fff3e2'];
  }

  return {
    /** For another canvas or another heap. */
    layOut(next: Layout): void {
      const { W, H, head, size, slots, tray } = next;
      const [w, h] = [W + 2 * OVERHANG, H + 2 * OVERHANG];
      // The old layout is compared here, so this must come before `layout` is replaced. On the
      // first call `table` is undefined, which keeps the old layout from being read at all.
      if (!table || layout.W !== W || layout.H !== H) {
        const paint = (c: Context) => {
          // What hangs or stands at an edge belongs to the canvas.
          c.translate(OVERHANG, OVERHANG);
          paintTable(c, W, H);
        };
        table = picture(w, h, paint, undefined, false);
      }
      // A constant keeps the type without undefined inside the paint function below, where the
      // check on `table` would no longer count.
      const behind = table;
      layout = next;
      onHeap = makeTiles(size);
      inTray = makeTiles(slots[0]!.w);
      glass = picture(tray.w, tray.h, (c) => paintGlass(c, tray.w, tray.h));
      const paint = (c: Context) => {
        // Copied before the shift, because the table's picture already contains the overhang.
        copy(c, behind, 0, 0);
        c.translate(OVERHANG, OVERHANG);
        paintSetting(c, next);
        paintHead(c, head, 'rgba(150,80,30,0.35)');
      };
      scene = picture(w, h, paint, undefined, false);
    },
    drawBehind: (c: Context) => copy(c, scene, -OVERHANG, -OVERHANG),
    draw(c: Context, play: RoundPlay, t: number): void {
      const { round, corner } = play;
      const { H, head, buttons, cloth } = layout;
      const { game, cursor, hint, live } = round;
      const { heap, alive, icons, boosts } = game;
      drawLights(c, t);
      const left = countOf(alive);
      // Tiles in the tray no longer count as left, so the bar moves with each pick: 63 left of 84
      // gives 0.25.
      drawHead(c, head, {
        ...HEAD,
        level: game.level,
        left,
        done: 1 - left / alive.length,
        sign: (p, x, y, high) => drawTile(p, STAR, x - 0.58 * high, y - 0.5 * high, 1.16 * high),
      });
      const [words, colour] = tipOf(round);
      const { x, y, room } = head.words;
      drawTip(c, words, x, y, Math.round(Kit.clamp(0.03 * H, 18, 32)), colour, room);

      // With -1 neither a tile nor a button is highlighted, as when touch is used or a panel is
      // due.
      const focus = play.isOver() || Kit.touchFirst() ? -1 : cursor;
      drawHeap(c, t, {
        heap,
        alive,
        kinds: icons,
        tiles: onHeap,
        live,
        cornerOf: corner,
        bob: 0.035,
        cursor: focus,
        ...(hint && { hinted: [hint.tile] }),
      });
      // After the heap, so that tiles on their way to the tray pass over those still lying there.
      drawTray(c, play, t);
      const looks = BUTTONS.map((button) => ({
        ...button,
        count: boosts[button.id],
        isOff: !boosts[button.id] || (button.id === 'undo' && !game.history.length),
      }));
      drawButtons(c, buttons, looks, focus - BUTTON, t, 'rgba(160,90,40,0.3)');
      if (play.isOver()) return;
      const middle = cloth.y + cloth.h / 2;
      drawIntro(c, now() - round.begunAt, middle, game.level, `Clear all ${alive.length} tiles`, {
        top: '#f07a3a',
        bottom: '#a8401a',
      });
    },
    drawOver(c: Context, { round }: RoundPlay, t: number): void {
      drawEnding(c, layout, round, t);
      sparkles.draw(c);
    },
  };
}
