// What stands round the town: the level with its stops, the buttons, the help, and the panel at the end.

import { wallNow } from '../base/clock.ts';
import type { Rect } from '../kit/input.ts';
import { dropBanner } from '../shared/paint/banner.ts';
import { fadeInOut } from '../shared/paint/motion.ts';
import { outlined, pill } from '../shared/paint/pills.ts';
import { ribbon } from '../shared/paint/ribbon.ts';
import { canvasScale } from '../shared/paint/scale.ts';
import { helpLine, write } from '../shared/paint/texts.ts';
import { endPanel, panelRect } from '../shared/screens/panel.ts';
import { SURE } from '../shared/screens/secondpress.ts';
import { landingStars } from '../shared/screens/stars.ts';
import type { Layout } from './layout.ts';
import { drawPerson } from './people.ts';
import type { Round } from './round.ts';
import { STOPS } from './rules.ts';

type Context = CanvasRenderingContext2D;

const HINT_S = 7;
const HINT = ['Send a vehicle the', 'colour of the first', 'passenger in line!'] as const;
const GREEN = { top: '#35c97c', bottom: '#0f7a45' } as const;
const RED = { top: '#f2596a', bottom: '#a81c38' } as const;
const GOLD = { colour: '#ffb627', ink: '#3a1c00' } as const;

/** A place for each stop; lit while it is held, red when they run out. */
function drawMeter(c: Context, x: number, y: number, w: number, held: number): void {
  for (let stop = 0; stop < STOPS; stop += 1) {
    // Counts from the middle of the row, so x is the centre of the whole meter and not its left
    // end. With five stops and w = 20 the places are 25 apart: the first has its middle at x - 50
    // and its left edge at x - 60.
    const left = x + (stop - (STOPS - 1) / 2) * 1.25 * w - w / 2;
    Kit.roundRect(c, left, y - 0.35 * w, w, 0.7 * w, 0.2 * w);
    // The red begins while one stop is still free, and it takes all held places at once, not just
    // the last.
    c.fillStyle = stop >= held ? 'rgba(0,20,10,0.6)' : held >= STOPS - 1 ? '#ff6b85' : '#ffd23f';
    c.fill();
    c.lineWidth = 2;
    c.strokeStyle = stop < held ? 'rgba(255,255,255,0.7)' : 'rgba(190,255,214,0.3)';
    c.stroke();
  }
}

function drawPanel(c: Context, { panel, font, wide }: Layout, round: Round): void {
  const { x, y, w, h } = panel;
  const { show, lv, number } = round;
  // Both counts come from the show and not from the rules, so they follow the vehicles and people
  // as they are seen to move. The moves themselves run ahead of the picture.
  const held = show.stopsHeld();
  const waiting = `${lv.queue.length - show.front} waiting`;
  const words = { size: font, weight: 600, align: 'left' } as const;
  const mint = { color: '#a6ffcb' };
  if (!wide) {
    const middle = y + h / 2;
    Kit.title(c, `Level ${number}`, x + 0.17 * w, middle, 1.3 * font, mint);
    // Colour 0 and number 0 make this a fixed sign for the queue, not its first passenger. The y
    // given is that of the feet: the figure is about 1.6 font high, so feet 0.75 font below the
    // middle centre it on the line.
    drawPerson(c, 0, 0, x + 0.4 * w, middle + 0.75 * font, 2.4 * font);
    write(c, waiting, x + 0.44 * w, middle, words);
    write(c, 'Stops', x + 0.84 * w, middle - 0.7 * font, { size: 0.78 * font, weight: 600 });
    drawMeter(c, x + 0.84 * w, middle + 0.55 * font, 0.9 * font, held);
    return;
  }
  const middle = x + w / 2;
  Kit.title(c, `Level ${number}`, middle, y + 1.1 * font, Math.round(1.45 * font), mint);
  drawPerson(c, 0, 0, middle - 2.5 * font, y + 3.1 * font, 2 * font);
  // The words start 1.6 font left of the middle, so this room ends 0.3 font inside the right edge
  // of the panel.
  write(c, waiting, middle - 1.6 * font, y + 2.6 * font, { ...words, room: w / 2 + 1.3 * font });
  write(c, 'Stops', middle, y + 3.85 * font, {
    size: 0.78 * font,
    weight: 600,
    colour: 'rgba(255,255,255,0.8)',
  });
  // A row of five places spans 4 * 1.25 + 1 = 6 widths, so w / 7 keeps it inside a narrow panel.
  drawMeter(c, middle, y + 4.75 * font, Math.min(0.9 * font, w / 7), held);
}

function drawHint(c: Context, { panel, font, wide, W, buttons }: Layout, round: Round): void {
  const { number, moves, seconds } = round;
  // The same HINT_S ends the hint here and sets the length of its fade below, so both change
  // together. The first move takes the hint away at once.
  if (number > 2 || moves.length || seconds > HINT_S) return;
  const look = { size: 0.85 * font, weight: 700, colour: '#fff59d' };
  // The alpha must not reach the help line and the banner, which are drawn after this.
  c.save();
  c.globalAlpha = fadeInOut(seconds, HINT_S);
  const x = wide ? panel.x + panel.w / 2 : W / 2;
  // In a wide window the hint hangs below the panel; in a tall one it goes below the buttons, as
  // the panel lies above the stops there.
  const y = wide ? panel.y + panel.h : buttons[0].y + buttons[0].h;
  const [w, h] = [9.2 * font, 3.9 * font];
  Kit.roundRect(c, x - w / 2, y + 0.4 * font, w, h, 0.6 * font);
  c.fillStyle = 'rgba(8,44,24,0.78)';
  c.fill();
  // The lines stand at 1.2, 2.35 and 3.5 font below y, inside a box that runs from 0.4 to 4.3
  // font. Another line needs a higher box.
  for (const [line, words] of HINT.entries()) write(c, words, x, y + (1.2 + 1.15 * line) * font, look);
  c.restore();
}

/** `focus` is false on a screen that is touched: nothing is highlighted there. */
export function drawFront(c: Context, layout: Layout, round: Round, focus: boolean, t: number): void {
  const { W, H, c: cell, buttons, font, laneY, stopY } = layout;
  drawPanel(c, layout, round);
  const isAsking = round.isAsking();
  // The order must be that of layout.buttons, since the place in this list picks the rectangle.
  for (const [place, item] of (['undo', 'restart'] as const).entries()) {
    const on = focus && round.focus === item;
    const words = item === 'undo' ? '↶  Undo' : isAsking ? SURE : '⟳  Restart';
    const off = item === 'undo' && !round.moves.length;
    // With no moves Undo is drawn as off, but not while it has the focus, so that the highlight
    // stays visible on it.
    pill(c, buttons[place]!, words, { on, focus: on, off: off && !on, t, ...GOLD });
  }
  drawHint(c, layout, round);
  const words = Kit.touchFirst()
    ? 'Tap a vehicle to drive it out  ·  same colours get on'
    : 'Arrows pick a vehicle  ·  OK drives it out  ·  Back exits';
  helpLine(c, words, 0.974 * H, 0.8 * font, 'rgba(10,30,20,0.78)');
  // Once there is a result the level banner stays away and leaves the middle to the end panel. The
  // panel, buttons and help line above are still drawn.
  if (round.result()) return;
  const banner = { words: `Level ${round.number}`, y: (laneY + stopY) / 2, w: Math.min(0.6 * W, 5.5 * cell) };
  dropBanner(c, round.seconds, { ...banner, cloth: GREEN });
}

/**
 * Worked out at each call, as the size of the canvas can change. The drawing and endButtons both
 * use it, so the buttons stay in proportion to the panel.
 */
const endSize = () => {
  const k = canvasScale();
  return { w: Math.min(0.9 * Kit.W, 600 * k), h: Math.min(0.6 * Kit.H, 340 * k) };
};

/** Undo and Restart on the panel of a stuck level. */
export function endButtons(): readonly [Rect, Rect] {
  const { w, h } = endSize();
  // Two widths of 0.38 with the left one starting at -0.41 leave a gap of 0.06 around the middle:
  // on a panel 600 wide, buttons of 228 and a gap of 36.
  const button = { y: Kit.H / 2 + 0.2 * h, w: 0.38 * w, h: 0.19 * h };
  return [
    { x: Kit.W / 2 - 0.41 * w, ...button },
    { x: Kit.W / 2 + 0.03 * w, ...button },
  ];
}

/**
 * Gives back a draw function to be called on each frame. It keeps the stars and the end time they
 * were made for between calls, so one opening has to serve all frames; a new one each frame would
 * start the stars afresh.
 */
export function openEnding() {
  let stars = landingStars(0);
  let shown: number | undefined;

  return function draw(c: Context, round: Round, t: number): void {
    const { endedAt, undos, choice } = round;
    // A changed end time means another ending, so the stars land anew, also when a level ends
    // again after an undo. The comparison has to come before shown is updated, or it would never
    // find a difference.
    if (endedAt !== shown) stars = landingStars(round.stars(), { first: 0.5, next: 0.25 });
    shown = endedAt;
    if (endedAt === undefined) return;
    const age = wallNow() - endedAt;
    const isWon = round.result() === 'won';
    const size = endSize();
    const { w, h } = size;
    const x = Kit.W / 2;
    const middle = Kit.H / 2;
    const panel = isWon
      ? ({ fill: ['#1f8f5a', '#0b4a2e'], rays: '#ffe08a' } as const)
      : ({ fill: ['#8a2e45', '#4a1022'], rim: '#ff9aa8' } as const);
    // The panel runs 0.3 behind the end of the round, while the stars below get the full age:
    // their first delay of 0.5 counts from the end, not from the panel.
    endPanel(c, age - 0.3, { ...size, ...panel }, () => {
      const { y } = panelRect(size);
      ribbon(c, x, y + 0.02 * h, 0.8 * w, 0.2 * h, isWon ? GREEN : RED);
      const title = isWon ? 'Everybody aboard!' : 'Stops are full!';
      outlined(c, title, x, y, 0.115 * h, { bottom: '#fff6d8', room: 0.74 * w });
      if (isWon) {
        stars.draw(c, age, x, middle - 0.12 * h, 0.23 * h);
        const words = undos ? `${undos} undo${undos === 1 ? '' : 's'}` : 'No undos. Perfect!';
        write(c, words, x, middle + 0.13 * h, { size: 0.075 * h, weight: 600, colour: '#dfffe9' });
        const next = Kit.touchFirst() ? 'Tap for next level' : 'OK  Next level';
        const button = { x: x - 0.3 * w, y: middle + 0.23 * h, w: 0.6 * w, h: 0.18 * h };
        pill(c, button, next, { on: true, focus: true, t, ...GOLD });
        // Leaves only this callback; what follows is for a stuck level.
        return;
      }
      const look = { size: 0.08 * h, weight: 600, room: 0.88 * w };
      write(c, 'Nobody in the queue fits the', x, middle - 0.12 * h, look);
      write(c, 'waiting vehicles.', x, middle - 0.01 * h, look);
      for (const [place, item] of (['undo', 'restart'] as const).entries()) {
        // A touched screen highlights neither button. The rectangles come from endButtons, so what
        // is drawn keeps to the places that it gives out.
        const on = item === choice && !Kit.touchFirst();
        pill(c, endButtons()[place]!, item === 'undo' ? '↶  Undo' : '⟳  Restart', {
          on,
          focus: on,
          t,
          ...GOLD,
        });
      }
    });
  };
}
