// The menu: a card for each category, with the best score in it.

import { stepped } from '../base/pictures.ts';
import { scaledAt } from '../shared/paint/motion.ts';
import { outlined } from '../shared/paint/pills.ts';
import { helpLine, write } from '../shared/paint/texts.ts';
import { glow, menuCard } from './pieces.ts';
import { GOLD, PLATE, type Quiz } from './round.ts';
import { CATS, TIME, TOTAL } from './rules.ts';

/**
 * Paints the menu for one moment from the time `t` and the quiz's layout, cursor and best scores,
 * and changes nothing in the quiz. The title and the hint come first, then the cards, then the
 * foot line, whose place is taken from the last card. A card's face is a kept picture, while its
 * growth, pulse, glow and gold outline are worked out anew at each call.
 */
type Context = CanvasRenderingContext2D;

function drawCard(c: Context, t: number, index: number, { layout, menuCursor, bests }: Quiz): void {
  const { id, name, icon, color, tip } = CATS[index]!;
  const rect = layout.cards[index]!;
  const { x, y, w, h } = rect;
  const isOn = index === menuCursor;
  // The cards appear one after another: card 5 starts at t = 0.3 and has its full size at 0.75.
  // The clamp holds it at either end.
  const pop = Kit.ease.back(Kit.clamp((t - 0.06 * index) / 0.45, 0, 1));
  if (pop <= 0.01) return;
  if (isOn) {
    // The opacity swings between 0.45 and 0.95. `glow` takes it from the context, so it is set
    // before that call and put back to 1 for the face.
    c.globalAlpha = Math.min(1, pop) * (0.7 + 0.25 * Math.sin(6 * t));
    glow(c, rect, '#ffd76a');
  }
  c.globalAlpha = 1;
  scaledAt(c, x + w / 2, y + h / 2, pop * (isOn ? stepped(1.07 + 0.012 * Math.sin(5 * t)) : 1), () => {
    const best = bests[id]!;
    // The best score is part of the key, so a new best gets a new picture instead of the old
    // number.
    menuCard(c, `${id} ${best}`, rect, color, (p) => {
      const middle = w / 2;
      write(p, icon, middle, 0.28 * h, { size: 0.28 * h, weight: 400 });
      write(p, name, middle, 0.57 * h, { size: 0.16 * h, weight: 800, room: 0.9 * w });
      const soft = { size: 0.1 * h, colour: 'rgba(210,225,255,0.82)', weight: 600, room: 0.9 * w };
      write(p, tip, middle, 0.72 * h, soft);
      write(p, `👑 ${best}`, middle, 0.87 * h, { size: 0.115 * h, colour: '#ffd76a', weight: 800 });
    });
    if (!isOn) return;
    // The origin is now the card's middle, hence the negative halves.
    Kit.roundRect(c, -w / 2, -h / 2, w, h, 0.14 * h);
    c.lineWidth = 4 * layout.u;
    c.strokeStyle = GOLD;
    c.stroke();
  });
}

export function drawMenu(c: Context, t: number, quiz: Quiz): void {
  const { W, u, wide, cards } = quiz.layout;
  const y = (wide ? 92 : 130) * u;
  scaledAt(c, W / 2, y, 1 + 0.02 * Math.sin(2.5 * t), () =>
    outlined(c, 'VAZA VAZE', 0, 0, (wide ? 88 : 96) * u, { top: '#fff6c2', bottom: '#ffb21c' }),
  );
  const how = Kit.touchFirst() ? 'Tap a category to play' : 'Arrows choose a category  ·  OK to play';
  const room = 0.92 * W;
  write(c, how, W / 2, y + 70 * u, { size: 26 * u, colour: 'rgba(210,225,255,0.85)', room });
  // The highlighted card lies over its neighbours.
  for (const index of CATS.keys()) if (index !== quiz.menuCursor) drawCard(c, t, index, quiz);
  drawCard(c, t, quiz.menuCursor, quiz);
  const last = cards.at(-1)!;
  const foot = `${TOTAL} questions  ·  ${TIME} seconds each  ·  answer fast for bonus points`;
  helpLine(c, foot, last.y + last.h + 42 * u, 24 * u, PLATE);
}
