// All that the games draw with, together, for whoever works on their look. `scripts/gamepieces.js` takes pictures.
// The part of the address behind the "#" chooses the screen.

import { tick } from '../../src/games/base/clock.ts';
import { type CastMember, castMember, type Face, type Pose } from '../../src/games/shared/cast/cast.ts';
import type { Icon } from '../../src/games/shared/paint/icon.ts';
import { write } from '../../src/games/shared/paint/texts.ts';
import { type Card, cardMenu } from '../../src/games/shared/screens/cards.ts';
import { dailyCard } from '../../src/games/shared/screens/daily.ts';
import { openOutcome } from '../../src/games/shared/screens/outcome.ts';
import { drawSpeaker, inCorner } from '../../src/games/shared/screens/speaker.ts';
import { newPack } from '../../src/games/shared/table/deck.ts';
import { atRest, drawDie, thrown } from '../../src/games/shared/table/dice.ts';
import { openCards } from '../../src/games/shared/table/faces.ts';

type Context = CanvasRenderingContext2D;

const COLOURS = ['#ff4d6d', '#ff9f1c', '#ffd23f', '#3bceac', '#22d3ee', '#4e7cff', '#b26bff', '#ff6bd6'];
const { FONT, UI, daily } = Kit;

// A month with most of its days played.
const book = daily.book('pieces');
const now = new Date();
// Days that 5 divides stay open. On the 12th of a month, 5 and 10 are missing and the other ten
// days are marked.
for (let day = 1; day <= now.getDate(); day += 1) {
  if (day % 5) book.mark(daily.dayKey(new Date(now.getFullYear(), now.getMonth(), day)));
}
const calendar = daily.calendar({ book, onPlay() {}, onClose() {} });
// The highlight goes up from the button to a day.
Kit.onResize(() => calendar.key('up'));

/**
 * The point is the middle and `size` the whole width: a size of 30 gives a radius of 15.
 */
const circle: Icon = (c, x, y, size) => {
  c.fillStyle = '#3bceac';
  c.beginPath();
  c.arc(x, y, size / 2, 0, 2 * Math.PI);
  c.fill();
};
/**
 * `choose` is left out here, because the menu below adds the same empty one to each card.
 */
const cards: Omit<Card, 'choose'>[] = [
  { name: 'Classic', tip: 'Endless: beat your best', foot: '👑 Best 1240', icon: circle },
  {
    name: 'Adventure',
    tip: 'A very long tip that has to be made smaller to fit in',
    foot: 'Level 12',
    icon: circle,
  },
  { name: 'Two players', tip: 'Pass the remote', foot: '👥 Red vs Gold', icon: circle },
  dailyCard(book),
];

const menu = cardMenu({
  title: 'Zavid Irazi',
  // Makes copies at each call, so `cards` itself stays without `choose`.
  cards: () => cards.map((card) => ({ ...card, choose() {} })),
  feet: () => [['Fill a row or a column', 'it bursts'], 'A second line, quieter'],
});
// Nobody opens the menu by hand here, so it is entered once before anything draws it. The
// calendar's screen needs it too, as its backdrop.
menu.enter?.();
const ends = { again() {}, menu() {} };
/**
 * Both outcomes are opened on loading, whichever screen the address asks for; only their `draw` is
 * used later.
 */
const won = openOutcome({
  outcome: 'won',
  title: 'Level 12 complete!',
  cloth: { top: '#e04a3a', bottom: '#8e1f14' },
  stars: 2,
  figure: '480',
  lines: [{ words: '🎉 New best score!', isNew: true }, '12 moves  ·  2 hints'],
  ...ends,
});
const lost = openOutcome({
  outcome: 'lost',
  title: 'The TV wins',
  icon: circle,
  lines: ['So close! Try again', '👑 Wins: 12'],
  ...ends,
});

/**
 * Places are fixed numbers, not shares of the screen, so a new piece needs free room found by
 * hand. The corner under "burst and float" stays empty here: those effects are started by the
 * update function at the end.
 */
function drawPieces(c: Context, t: number): void {
  // `as const` keeps 'left' as that one word in the type; otherwise it would widen to any string.
  const options = { size: 17, colour: 'rgba(255,255,255,0.6)', align: 'left' } as const;
  const name = (words: string, x: number, y: number) => write(c, words, x, y, options);
  name('title', 40, 30);
  Kit.title(c, 'Excellent!', 40, 90, 80, { align: 'left' });
  Kit.title(c, 'With a glow', 40, 190, 64, { align: 'left', color: '#8ff7ff', glow: '#26d9ff' });
  Kit.title(c, 'Level 12', 40, 270, 40, { align: 'left', color: 'gold' });
  name('glass: plain, focus, glow, tint', 560, 30);
  Kit.glass(c, 560, 60, 260, 180, 28);
  Kit.glass(c, 860, 60, 260, 180, 28, { focus: true, t });
  Kit.glass(c, 1160, 60, 260, 180, 28, { glow: '#2ef2ff', t });
  Kit.glass(c, 1460, 60, 260, 180, 28, { tint: 'rgba(255,77,109,0.5)', edge: '#ff4d6d' });
  name('button: resting, highlighted, off, other colours, small', 40, 330);
  const hi = ['#ff8fb1', '#ff4d6d'] as const;
  Kit.button(c, { x: 40, y: 355, w: 280, h: 64 }, '☰  Menu');
  Kit.button(c, { x: 350, y: 355, w: 280, h: 64 }, '⟳  Play again', { focus: true, t });
  Kit.button(c, { x: 660, y: 355, w: 280, h: 64 }, '↶  Undo', { off: true });
  Kit.button(c, { x: 970, y: 355, w: 280, h: 64 }, '♥  Revive, free', { focus: true, t, hi, ink: '#fff' });
  Kit.button(c, { x: 1280, y: 355, w: 64, h: 64 }, '◀', { size: 28 });
  name('shade from −0.9 to 0.9', 40, 460);
  for (const [row, colour] of COLOURS.entries()) {
    // Counts in whole steps and divides only for the shade, so no rounding error adds up. That
    // makes 19 squares in a row, from x = 40 for −0.9 to x = 580 for 0.9.
    for (let step = -9; step <= 9; step += 1) {
      c.fillStyle = Kit.shade(colour, step / 10);
      Kit.roundRect(c, 40 + (step + 9) * 30, 480 + row * 30, 28, 28, 6);
      c.fill();
    }
  }
  // The outer `entries` numbers the pairs of name and curve, and the number gives the column: the
  // third curve stands at 680 + 2 × 200 = 1080.
  for (const [column, [curve, ease]] of Object.entries(Kit.ease).entries()) {
    // Here y is the bottom of the frame, since a curve's 0 lies there and its 1 at the top, 150
    // higher.
    const [x, y] = [680 + column * 200, 690];
    name(`ease.${curve}`, x, 460);
    c.strokeStyle = 'rgba(255,255,255,0.2)';
    c.lineWidth = 1;
    c.strokeRect(x, y - 150, 160, 150);
    c.strokeStyle = '#ffd23f';
    c.lineWidth = 3;
    c.beginPath();
    // The first `lineTo` of an empty path only sets the starting point, so no `moveTo` is needed.
    // At k = 30 the point lies 80 to the right, at the height of ease(0.5). A curve that goes
    // beyond 1 is drawn out over the frame.
    for (let k = 0; k <= 60; k += 1) c.lineTo(x + (160 * k) / 60, y - 150 * ease(k / 60));
    c.stroke();
  }
  name('FONT, UI and the signs that they are used with', 40, 770);
  write(c, 'Fredoka 0123456789 ×8 “Great!”', 40, 810, { size: 36, font: FONT, align: 'left' });
  write(c, 'Outfit 0123456789 · Arrows choose  ·  OK play', 40, 860, { size: 30, font: UI, align: 'left' });
  const signs = '👑 🏆 ⭐ 🔥 🎉 💥 🔊 🔇 📅 🔒 📺 🙂 👥 💡 ⏱ ❓ 🥇 🥈 🥉 🎲 🎯 🗺 ❤ 💎 🍎 🚩 💣 ⚡ 🎮';
  write(c, signs, 40, 920, { size: 44, align: 'left' });
  write(c, '✓ ✔ ▶ ◀ ▲ ▼ ☰ ⟳ ↻ ↶ ↩ ＋ ♥ ♦ ♠ ♣ ✕ ★ ☆ ▸ ⇄ ●', 40, 980, { size: 34, align: 'left' });
  write(c, 'From an ordinary font: 🧪 🧗 🌊 🤖 🚀 🐼', 40, 1035, { size: 30, align: 'left' });
  name('burst and float', 1500, 460);
}

const pack = openCards('8');
/**
 * Thrown once for the whole visit: the frames below ask the same throw for different moments, so
 * the dice fit together. A reload throws anew.
 */
const falling = thrown(5, 0.2, Math.random);

/**
 * Goes by position with the six colours below. A seventh colour would need a seventh pair, for the
 * cast there hides a missing one from the type check.
 */
const ACTS: readonly (readonly [Face, Pose])[] = [
  ['smile', 'down'],
  ['joy', 'up'],
  ['think', 'table'],
  ['sly', 'table'],
  ['worry', 'head'],
  ['shock', 'shrug'],
];
/**
 * Gives two members for each colour, first with `tv` false, then true. The drawing of the cast
 * relies on this order: even places are the upper row, odd ones the lower.
 */
const cast: CastMember[] = ['#ff4d45', '#1c8f94', '#f2324c', '#1fb864', '#ffb914', '#2b7df5'].flatMap(
  (colour, index) => {
    const [face, pose] = ACTS[index] as (typeof ACTS)[number];
    return [false, true].map((tv) => {
      const member = castMember(tv, colour);
      member.feel(face, pose);
      return member;
    });
  },
);

/**
 * The keys are the words that can stand behind the "#".
 */
const screens: Record<string, (c: Context, t: number) => void> = {
  cards(c) {
    // The smaller of two limits, so that the rows fit in the width and in the height. On 1920 ×
    // 1080 they are 130.56 and 167.4, so the width decides.
    const w = Math.min(0.068 * Kit.W, 0.155 * Kit.H);
    for (const [index, card] of newPack().entries()) {
      // Thirteen cards to a row: index 27 comes to column 1 of row 2, both counted from 0.
      const [column, row] = [index % 13, Math.floor(index / 13)];
      pack.draw(c, card, { x: (0.75 + column) * 1.08 * w, y: (0.72 + 1.06 * row) * 1.4 * w, w });
    }
    const y = Kit.H - 0.7 * w;
    pack.draw(c, undefined, { x: w, y, w });
    pack.draw(c, newPack()[50], { x: 3 * w, y, w, turn: 0.3, glow: '#ffd740' });
    pack.draw(c, newPack()[12], { x: 5 * w, y, w, scale: 1.2, open: 0.6 });
    pack.draw(c, newPack()[11], { x: 7 * w, y, w, dim: true });
  },
  cast(c, t) {
    // All look at a ball that goes round.
    const ball = { x: Kit.W * (0.5 + 0.4 * Math.cos(t)), y: Kit.H * (0.5 + 0.4 * Math.sin(t)) };
    // On 1920 × 1080 the limits are 410.4 by the height and 307.2 by the width, so the figures are
    // 307.2 in size.
    const size = Math.min(0.38 * Kit.H, 0.16 * Kit.W);
    for (const [index, member] of cast.entries()) {
      // Two neighbours in the list share a column. Index 5 stands in column 2, at 2.5 sixths of
      // the width, and in the lower row because it is odd.
      const [x, y] = [((Math.floor(index / 2) + 0.5) * Kit.W) / 6, Kit.H * (index % 2 ? 0.94 : 0.47)];
      // Only the last pair, places 10 and 11, is dimmed.
      member.draw(c, { x, y, size, legs: true, look: ball, dim: index > 9 ? 1 : 0 });
    }
    // Drawn after the cast, so the ball passes in front of them.
    circle(c, ball.x, ball.y, 30);
  },
  dice(c, t) {
    const size = 0.1 * Kit.W;
    for (let value = 1; value <= 6; value += 1) {
      // The second number grows with the value, from −0.2 for a one to 0.3 for a six, so the six
      // dice differ in more than their faces.
      drawDie(c, atRest(value, 0.1 * value - 0.3), (value + 0.3) * 1.35 * size, 0.3 * Kit.H, size);
      // Six moments of the one throw, from about 0.15 to 0.92 of its course, so neither its start
      // nor its end is among them.
      drawDie(c, falling.at(value / 6.5), (value + 0.3) * 1.35 * size, 0.62 * Kit.H, size);
    }
    // The remainder stays below 1, so the throw begins again whenever t has grown by 2.
    drawDie(c, falling.at((t / 2) % 1), Kit.W / 2, 0.88 * Kit.H, size);
  },
  pieces: drawPieces,
  menu: menu.draw,
  calendar(c, t) {
    menu.drawResting(c, t);
    calendar.draw(c, t);
  },
  panel: won.draw,
  over: lost.draw,
};
/**
 * Read once on loading: another word behind the "#" shows only after a reload. An unknown word, or
 * none, gives the pieces.
 */
const draw = screens[location.hash.slice(1)] ?? drawPieces;
/**
 * Time left until the next burst. It starts at 0, so the first one comes with the first update.
 */
let since = 0;

Kit.run(
  (dt, time) => {
    // The shared clock gets its time before the cast moves on, and before anything is drawn.
    tick(time);
    for (const member of cast) member.update(dt);
    since -= dt;
    // The effects belong to the pieces alone; on the other screens they would lie over the
    // picture.
    if (draw !== drawPieces || since > 0) return;
    since = 1;
    Kit.burst(1680, 560, '#ffd23f', 30);
    Kit.float('Great!', 1680, 640, { color: '#3bceac', size: 60 });
    Kit.float('+120', 1500, 640);
  },
  (c, t) => {
    // Comes first, since whatever was painted before it would be covered.
    Kit.background(c, t, '#2a1366', '#0d0726', 'rgba(160,90,255,0.3)');
    draw(c, t);
    drawSpeaker(c, inCorner());
    Kit.drawTexts(c);
  },
);
