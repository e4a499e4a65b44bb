// What stands before, over and after the lane: the sky, the name, the home screen, the score, and the cards.

import { downward, sideways } from '../base/gradients.ts';
import { copy, pictures } from '../base/pictures.ts';
import type { Point, Rect } from '../kit/input.ts';
import { softLight } from '../shared/paint/glints.ts';
import { outlined, pill } from '../shared/paint/pills.ts';
import { drawRays } from '../shared/paint/rays.ts';
import { write } from '../shared/paint/texts.ts';
import { endPanel, hitsOnPanel, panelRect } from '../shared/screens/panel.ts';
import { drawBall } from './balls.ts';
import type { Lane } from './lane.ts';
import type { Round } from './round.ts';
import type { Kept } from './saved.ts';

type Context = CanvasRenderingContext2D;

const [HOT, WARM, GOLD, SOFT] = ['#ff4f9a', '#ffb21f', '#ffd166', 'rgba(236,232,255,0.8)'] as const;
const LIGHTS = ['#ff4f9a', '#ffb21f', '#38f2b0', '#4db8ff', '#b48cff'] as const;

const kept = pictures(1);

/**
 * Chance is used once, at opening. The returned painter works from the time and the window's size,
 * and places are shares of the window, so the lights keep their pattern when it is resized.
 */
export function openSky(random: () => number) {
  const lights = Array.from({ length: 26 }, (_, place) => ({
    x: random(),
    y: 0.7 * random(),
    r: 6 + 26 * random(),
    drift: 0.004 + 0.01 * random(),
    phase: 6 * random(),
    colour: LIGHTS[place % LIGHTS.length]!,
  }));
  return (c: Context, t: number): void => {
    const { W, H } = Kit;
    Kit.background(c, t, '#0a0b2e', '#3b1458', 'rgba(255,79,154,0.22)');
    const high = 0.45 * H + 20;
    // The picture is 40 wider than the window and copied 20 to the left, so it reaches past both
    // edges.
    const glow = kept.get('glow', W + 40, high, (p) => {
      p.fillStyle = downward(p, 0, 0.45 * H, { 0: 'rgba(255,140,80,0)', 1: 'rgba(255,140,80,0.25)' });
      p.fillRect(0, 0, W + 40, high);
    });
    copy(c, glow, -20, 0.55 * H);
    // A light's place wraps over 1.1 widths and is moved back by 0.05, so it runs from −0.05 to
    // 1.05 and jumps back from beyond the edge. At a drift of 0.01 one crossing takes 110 seconds.
    for (const { x, y, r, drift, phase, colour } of lights) {
      c.globalAlpha = 0.3 + 0.16 * Math.sin(1.3 * t + phase);
      softLight(
        c,
        colour,
        (((x + t * drift) % 1.1) - 0.05) * W,
        y * H + 8 * Math.sin(0.5 * t + phase),
        2.4 * r,
      );
    }
    // The lights leave their own alpha behind, and what is painted next would take it over.
    c.globalAlpha = 1;
  };
}

/**
 * Offset across and down from the middle of the name, the kind of ball, and its radius; lengths
 * are shares of the logo's size.
 */
const ROUND_THE_NAME = [
  [-1.7, -0.55, 4, 0.22],
  [-1.38, -0.92, 0, 0.16],
  [1.5, -0.78, 1, 0.2],
  [1.75, -0.32, 7, 0.14],
  [1.6, 0.78, 5, 0.22],
  [-1.72, 0.72, 3, 0.18],
] as const;

/**
 * `x` and `y` are the middle of the whole name, with one word above and one below. The balls come
 * first so that the letters cover them where they meet, and `place` shifts their bobbing so they
 * do not move as one.
 */
function drawLogo(c: Context, x: number, y: number, size: number, t: number): void {
  for (const [place, [mx, my, kind, r]] of ROUND_THE_NAME.entries()) {
    const bob = 0.05 * size * Math.sin(2.2 * t + place);
    drawBall(c, kind, x + mx * size, y + my * size + bob, r * size);
  }
  for (const [words, down, top, bottom, dark] of [
    ['Bubble', -0.4, '#ffe3f0', '#ff3d8f', '#7a0f44'],
    ['Quenlo', 0.42, '#fff4c8', '#ff8a1f', '#7a3400'],
  ] as const) {
    const high = 0.86 * size;
    // The letters are thick: the same words again, darker and lower.
    for (let layer = 3; layer > 0; layer -= 1) {
      // Painted from the lowest layer up, 0.09 of the letters' height below the face and then 0.06
      // and 0.03, so the bright face painted last lies on top.
      outlined(c, words, x, y + down * size + 0.03 * layer * high, high, {
        top: dark,
        bottom: dark,
        rim: dark,
      });
    }
    outlined(c, words, x, y + down * size, high, { top, bottom, rim: dark });
  }
}

export function drawSplash(c: Context, age: number, t: number): void {
  const { W, H } = Kit;
  drawLogo(c, W / 2, 0.4 * H, Math.min(0.2 * W, 0.22 * H), t);
  const bar = { w: Math.min(0.5 * W, 420), y: 0.72 * H };
  const fill = (w: number, colour: string | CanvasGradient) => {
    Kit.roundRect(c, (W - bar.w) / 2, bar.y, w, 10, 5);
    c.fillStyle = colour;
    c.fill();
  };
  fill(bar.w, 'rgba(255,255,255,0.14)');
  // The bar follows the age alone and is full after 2 seconds. It starts at 10 wide because its
  // ends are rounded with a radius of 5.
  const done = Math.max(10, bar.w * Kit.ease.out(Kit.clamp(age / 2, 0, 1)));
  // The colours are spread over the full bar and not the filled part, so they stand still while
  // the bar grows.
  fill(done, sideways(c, (W - bar.w) / 2, (W + bar.w) / 2, { 0: HOT, 1: WARM }));
  write(c, Kit.standalone ? 'PARLUNE GAMES' : 'TELVORA GAMES', W / 2, bar.y + 44, { size: 18, colour: SOFT });
}

// ---- Home ----

export function openHome(random: () => number) {
  const balls = Array.from({ length: 14 }, (_, place) => ({
    x: random(),
    y: random(),
    r: 0.02 + 0.05 * random(),
    kind: place % 8,
    speed: 0.01 + 0.03 * random(),
    phase: 6 * random(),
  }));
  // Worked out anew at each call and shared by `hits` and `draw`, so a press meets the button
  // where it is painted, even after a resize.
  const places = () => {
    const { W, H } = Kit;
    const w = Math.min(0.86 * W, 0.62 * H, 720);
    const [high, chip] = [Math.min(0.1 * H, 0.17 * w), Math.min(0.07 * H, 0.11 * w)];
    // In button heights: 0.35 above the button, 1 for it, 0.25 between, then the chips and 0.3
    // below them, which makes 1.9 and the chip. The other places here and in `draw` rely on this
    // sum.
    const card = { x: (W - w) / 2, y: 0.52 * H, w, h: 1.9 * high + chip };
    const button = { x: W / 2 - 0.39 * w, y: card.y + 0.35 * high, w: 0.78 * w, h: high };
    return { card, button, chip };
  };
  return {
    hits: (p: Point): boolean => Kit.hit([places().button], p) === 0,
    draw(c: Context, { level, streak, best, boosters }: Kept, t: number): void {
      const { W, H } = Kit;
      const small = Math.min(W, H);
      for (const { x, y, r, kind, speed, phase } of balls) {
        // The remainder is taken twice because % keeps the minus sign once a ball has risen past
        // 0. With y 0.3 and 0.7 risen, −0.4 becomes 0.8 and then 0.7. The range −0.1 to 1.1 hides
        // the jump outside the window.
        const up = ((((y - t * speed) % 1.2) + 1.2) % 1.2) - 0.1;
        // From 0.62 for the smallest ball to 0.92 for the largest, so small ones look further
        // away.
        c.globalAlpha = 0.5 + 6 * r;
        drawBall(c, kind, x * W + 20 * Math.sin(0.7 * t + phase), up * H, r * small);
      }
      c.globalAlpha = 1;
      drawLogo(c, W / 2, 0.27 * H, Math.min(0.17 * W, 0.185 * H), t);
      const { card, button, chip } = places();
      Kit.roundRect(c, card.x, card.y, card.w, card.h, 32);
      c.fillStyle = 'rgba(28,14,74,0.8)';
      c.fill();
      c.lineWidth = 2;
      c.strokeStyle = 'rgba(255,255,255,0.32)';
      c.stroke();
      pill(c, button, `▶  Level ${level}`, { on: true, focus: true, t, colour: HOT });
      const chips = [
        [`🏆 ${streak}`, 'Win streak'],
        [`★ ${best.toLocaleString()}`, 'Best score'],
        [`✦ ${boosters.reduce((a, b) => a + b)}`, 'Boosters'],
      ] as const;
      // Three chips with two gaps of 8 fill the width of the button above them.
      const w = (button.w - 16) / 3;
      for (const [place, [value, label]] of chips.entries()) {
        const [x, y] = [button.x + place * (w + 8), button.y + 1.25 * button.h];
        Kit.roundRect(c, x, y, w, chip, 14);
        c.fillStyle = 'rgba(255,255,255,0.1)';
        c.fill();
        write(c, value, x + w / 2, y + 0.36 * chip, { size: 0.4 * chip, font: Kit.FONT, room: 0.92 * w });
        write(c, label, x + w / 2, y + 0.77 * chip, { size: 0.25 * chip, colour: SOFT, room: 0.92 * w });
      }
      const size = Kit.clamp(0.024 * small, 13, 26);
      const words = Kit.touchFirst() ? 'Tap Level to play' : 'Press Enter (OK) or click Level to play';
      const y = Math.min(0.95 * H, card.y + card.h + 2.2 * size);
      c.globalAlpha = 0.65 + 0.35 * Math.sin(3 * t);
      write(c, words, W / 2, y, { size });
      c.globalAlpha = 1;
    },
  };
}

// ---- The score ----

const KEYS = [
  ['◀ ▶', 'Aim'],
  ['OK', 'Shoot'],
  ['▲', 'Swap marble'],
  ['▼', 'Boosters'],
  ['Esc', 'Pause'],
] as const;

/**
 * The middle of the pause button, in one place so that painting and pressing can agree. `drawHud`
 * paints it 48 across, and only in the narrow layout.
 */
export const pauseAt = ({ W }: Lane): Point => ({ x: W - 96, y: 34 });

function plate(c: Context, { x, y, w, h }: Rect, r: number): void {
  Kit.roundRect(c, x, y, w, h, r);
  c.fillStyle = 'rgba(24,12,64,0.78)';
  c.fill();
  c.lineWidth = 2;
  c.strokeStyle = 'rgba(255,255,255,0.3)';
  c.stroke();
}

/**
 * A narrow window gets three small plates along the top and returns early; a wide one gets a card
 * at the left, with the keys below it unless touch comes first.
 */
export function drawHud(c: Context, lane: Lane, round: Round, streak: number): void {
  const { W, H, wide } = lane;
  // The unit for nearly everything here: a window 720 high and wider than that gives about 26. The
  // limits keep text readable on small windows and modest on large ones.
  const F = Kit.clamp(0.036 * Math.min(W, H), 15, 42);
  const score = round.score.toLocaleString();
  if (!wide) {
    plate(c, { x: 12, y: 10, w: 5.4 * F, h: 1.6 * F }, 0.8 * F);
    write(c, `Level ${round.number}`, 12 + 2.7 * F, 10 + 0.83 * F, { size: F, font: Kit.FONT });
    plate(c, { x: W / 2 - 2.4 * F, y: 10, w: 4.8 * F, h: 1.6 * F }, 0.8 * F);
    write(c, score, W / 2, 10 + 0.83 * F, { size: F, font: Kit.FONT, colour: GOLD });
    const { x, y } = pauseAt(lane);
    plate(c, { x: x - 24, y: y - 24, w: 48, h: 48 }, 24);
    c.fillStyle = '#fff';
    for (const bar of [-8, 3]) c.fillRect(x + bar, y - 9, 5.5, 18);
    return;
  }
  const card = { x: 0.025 * W, y: 0.06 * H, w: Math.min(0.2 * W, 9.6 * F), h: 6.4 * F };
  plate(c, card, 22);
  const [left, right] = [card.x + 0.6 * F, card.x + card.w - 0.6 * F];
  const small = { size: 0.62 * F, colour: SOFT, align: 'left' } as const;
  const big = { size: F, font: Kit.FONT, align: 'left' } as const;
  write(c, 'LEVEL', left, card.y + 0.95 * F, small);
  write(c, String(round.number), left, card.y + 2.05 * F, { ...big, size: 1.6 * F });
  write(c, round.name, right, card.y + 2.1 * F, {
    ...big,
    size: 0.8 * F,
    align: 'right',
    colour: GOLD,
    room: 0.56 * card.w,
  });
  c.fillStyle = 'rgba(255,255,255,0.18)';
  c.fillRect(left, card.y + 3.2 * F, right - left, 1.5);
  write(c, 'SCORE', left, card.y + 3.95 * F, small);
  write(c, score, left, card.y + 5 * F, big);
  write(c, 'STREAK', right, card.y + 3.95 * F, { ...small, align: 'right' });
  write(c, `🏆 ${streak}`, right, card.y + 5 * F, { ...big, align: 'right', colour: GOLD });
  if (Kit.touchFirst()) return;
  const k = 0.64 * F;
  for (const [place, [key, words]] of KEYS.entries()) {
    const y = 0.56 * H + 2.15 * k * place;
    plate(c, { x: card.x, y: y - 0.85 * k, w: 3.2 * k, h: 1.7 * k }, 0.5 * k);
    write(c, key, card.x + 1.6 * k, y, { size: k });
    write(c, words, card.x + 3.8 * k, y, { size: k, align: 'left', colour: SOFT });
  }
}

// ---- The cards ----

export interface CardButton {
  label: string;
  colour: string;
  act?(): void;
}

interface CardOptions {
  /** Shares of the window's height. */
  high: number;
  /** One above the other, or side by side. */
  isColumn?: boolean;
  buttons: readonly CardButton[];
  first?: number;
  /** Seconds until its keys count. */
  deaf?: number;
  draw(c: Context, card: Rect, u: number, t: number): void;
}

export interface Card {
  key(key: string): void;
  down(p: Point): void;
  update(dt: number): void;
  draw(c: Context, t: number): void;
}

/**
 * Holds just the age and the focused button; places are worked out when needed. The caller must
 * run `update`, since both the panel and the deaf time depend on the age.
 */
export function openCard({ high, isColumn = false, buttons, first = 0, deaf = 0, draw }: CardOptions): Card {
  let [age, focus] = [0, first];
  const size = () => {
    // Lengths on the card are for a window of 620 by 760, where u is 1. The tighter side decides,
    // so a window of 1240 by 760 also gives 1.
    const u = Math.min(Kit.W / 620, Kit.H / 760);
    return { u, w: 580 * u, h: high * u };
  };
  const places = (): Rect[] => {
    const { u, w, h } = size();
    const { x, y } = panelRect({ w, h });
    if (isColumn) {
      // Rows are 84 apart and buttons 66 high, so the last one ends 18 + 8 = 26 units above the
      // card's lower edge.
      const top = y + h - buttons.length * 84 * u - 8 * u;
      return buttons.map((_, place) => ({
        x: x + w / 2 - 160 * u,
        y: top + place * 84 * u,
        w: 320 * u,
        h: 66 * u,
      }));
    }
    // The width left after 30 units at both sides and 14 between buttons. Two buttons on the 580
    // wide card get (580 − 60 − 14) / 2 = 253 units each.
    const wide = (w - 60 * u - (buttons.length - 1) * 14 * u) / buttons.length;
    return buttons.map((_, place) => ({
      x: x + 30 * u + place * (wide + 14 * u),
      y: y + h - 100 * u,
      w: wide,
      h: 66 * u,
    }));
  };
  const move = (by: number) => {
    // Adding the length lets a step back from the first button reach the last. The loop goes on
    // until it finds a button with `act`, so a card whose arrow keys count needs at least one.
    do focus = (focus + by + buttons.length) % buttons.length;
    while (!buttons[focus]!.act);
    Kit.sfx.move();
  };
  return {
    key(key) {
      // Keeps a key still being pressed from the game from choosing a button at once. It holds for
      // keys; a press by pointer is judged by `hitsOnPanel` with the age.
      if (age < deaf) return;
      if (key === 'ok') buttons[focus]!.act?.();
      else if (key === 'left' || key === 'up') move(-1);
      else if (key === 'right' || key === 'down') move(1);
    },
    down(p) {
      // A press beside the buttons gives −1, for which there is no button, so nothing happens.
      const hit = places().findIndex((rect) => hitsOnPanel(rect, age, p));
      buttons[hit]?.act?.();
    },
    update(dt) {
      age += dt;
    },
    draw(c, t) {
      const { u, w, h } = size();
      endPanel(c, age, { w, h, fill: ['#54309a', '#1e0d4c'], rim: 'rgba(255,255,255,0.5)' }, () => {
        draw(c, panelRect({ w, h }), u, t);
        for (const [place, rect] of places().entries()) {
          const { label, colour, act } = buttons[place]!;
          pill(c, rect, label, { on: true, off: !act, focus: place === focus, t, colour });
        }
      });
    },
  };
}

/** A golden cup with a number on it, and light turning behind it. */
export function drawTrophy(c: Context, x: number, y: number, s: number, number: number, t: number): void {
  drawRays(c, { x, y, reach: 1.8 * s, count: 12, colour: '#ffd23f', alpha: 0.6, turn: 0.4 * t });
  // Comes after the rays, so they turn on their own and do not sway with the cup. From here on the
  // middle is 0, 0, which the gradient and the shapes below count on.
  c.save();
  c.translate(x, y);
  c.rotate(0.04 * Math.sin(2 * t));
  const gold = sideways(c, -0.7 * s, 0.7 * s, {
    0: '#b06a08',
    0.3: '#fff0a8',
    0.55: '#ffc42e',
    1: '#a05a04',
  });
  c.strokeStyle = c.fillStyle = gold;
  c.lineWidth = 0.12 * s;
  // The handles are painted before the bowl, which then covers their inner halves.
  for (const side of [-1, 1]) {
    c.beginPath();
    c.arc(0.6 * s * side, -0.38 * s, 0.26 * s, 0, 2 * Math.PI);
    c.stroke();
  }
  c.beginPath();
  c.moveTo(-0.65 * s, -0.75 * s);
  c.lineTo(0.65 * s, -0.75 * s);
  c.quadraticCurveTo(0.6 * s, 0.1 * s, 0, 0.3 * s);
  c.quadraticCurveTo(-0.6 * s, 0.1 * s, -0.65 * s, -0.75 * s);
  c.fill();
  c.fillRect(-0.1 * s, 0.2 * s, 0.2 * s, 0.36 * s);
  Kit.roundRect(c, -0.45 * s, 0.52 * s, 0.9 * s, 0.22 * s, 0.06 * s);
  c.fill();
  write(c, String(number), 0, -0.3 * s, { size: 0.56 * s, font: Kit.FONT, colour: '#7a3e00' });
  c.restore();
}
