// The question's card: it turns over, with its bulbs, its topic and the clock.

import { copies } from '../base/pictures.ts';
import { scaledAt } from '../shared/paint/motion.ts';
import { fitLines, write } from '../shared/paint/texts.ts';
import { bulb, cardBack, cheerLight, questionCard } from './pieces.ts';
import { TOPIC_ICON } from './questions.ts';
import { GOLD, isRight, type Quiz } from './round.ts';
import { TIME } from './rules.ts';

type Context = CanvasRenderingContext2D;

const FLIP_S = 0.55;
const URGENT_S = 5;

/** A place so far along the edges of a rectangle from (0, 0), clockwise. */
function alongEdges(way: number, w: number, h: number): readonly [number, number] {
  // With w = 100 and h = 50, a way of 120 gives (100, 20) on the right edge, 170 gives (80, 50) on
  // the way back along the bottom, and 260 gives (0, 40) going up the left.
  if (way < w) return [way, 0];
  if (way < w + h) return [w, way - w];
  if (way < 2 * w + h) return [2 * w + h - way, h];
  return [0, 2 * (w + h) - way];
}

/** Every third bulb shines, and the light runs; for a right answer all of them flash. */
function drawBulbs(c: Context, t: number, quiz: Quiz): void {
  const { u, card } = quiz.layout;
  const inset = 14 * u;
  const [w, h] = [card.w - 2 * inset, card.h - 2 * inset];
  // The card's outer edge sets the number, but the bulbs sit on the inset path. A card of 1000 by
  // 300 with u = 1 gets floor(2600 / 34) = 76 bulbs, spread evenly over 2488, so they are a little
  // under 33 apart.
  const count = Math.floor((2 * (card.w + card.h)) / (34 * u));
  const isWon = isRight(quiz);
  const size = 26 * u;
  const [on, off] = [bulb(true, size), bulb(false, size)];
  copies(c, (put) => {
    for (let index = 0; index < count; index += 1) {
      // At t = 0 the bulbs 0, 3 and 6 shine, an eighth of a second later 2, 5 and 8, so the light
      // runs against the order of the places. The flash for a right answer changes twelve times a
      // second.
      const isLit = isWon ? Math.floor(12 * t) % 2 === 0 : (index + Math.floor(8 * t)) % 3 === 0;
      const [x, y] = alongEdges((index * 2 * (w + h)) / count, w, h);
      // The canvas origin is the card's centre here, while `alongEdges` counts from a corner. Half
      // of the path's size moves it there, and half of the bulb's size centres the picture on its
      // place.
      put(isLit ? on : off, x - (w + size) / 2, y - (h + size) / 2);
    }
  });
}

function drawText(c: Context, { layout, q, state, phaseT }: Quiz): void {
  const { u, card } = layout;
  const { lines, size } = fitLines(c, q!.text, {
    size: (layout.wide ? 44 : 48) * u,
    smallest: 0.45,
    room: card.w - 120 * u,
    most: layout.wide ? 2 : 4,
    weight: 800,
  });
  // It steps back for the verdict, and can still be read.
  if (state === 'reveal') {
    // The first term falls from 1 to the floor of 0.25 within 0.09 s. The second holds that floor
    // until 1.1 s and then climbs back to 1 at 1.5 s.
    c.globalAlpha = Math.max(1 - phaseT / 0.12, 0.25 + 0.75 * Kit.clamp((phaseT - 1.1) / 0.4, 0, 1));
  }
  lines.forEach((line, row) => {
    // The rows are centred as a block, slightly below the middle of the card: two lines get the
    // offsets −0.61 and +0.61 of the size.
    const y = 10 * u + (row - (lines.length - 1) / 2) * 1.22 * size;
    write(c, line, 0, y + 3 * u, { size, weight: 800, colour: 'rgba(0,0,20,0.5)' });
    write(c, line, 0, y, { size, weight: 800 });
  });
  c.globalAlpha = 1;
}

function drawTopic(c: Context, { layout, q, state, phaseT }: Quiz): void {
  const { u, card } = layout;
  const words = `${TOPIC_ICON[q!.topic]} ${q!.topic}`;
  c.save();
  if (state === 'intro') c.globalAlpha = Kit.clamp((phaseT - 0.3) / 0.3, 0, 1);
  // The font must be set before measuring, because the width of the tag comes from `measureText`.
  c.font = `800 ${24 * u}px ${Kit.UI}`;
  const w = c.measureText(words).width + 36 * u;
  const x = card.x + 34 * u;
  Kit.roundRect(c, x, card.y - 21 * u, w, 42 * u, 21 * u);
  c.fillStyle = GOLD;
  c.fill();
  c.lineWidth = 3 * u;
  c.strokeStyle = '#fff1c4';
  c.stroke();
  write(c, words, x + w / 2, card.y + 1, { size: 24 * u, weight: 800, colour: '#3a2200' });
  c.restore();
}

function drawClock(c: Context, t: number, { layout, timeLeft, state }: Quiz): void {
  const { u, card } = layout;
  const left = Kit.clamp(timeLeft / TIME, 0, 1);
  // With 15 seconds to answer, it turns gold at 7.5 and red at 3.75 seconds left.
  const colour = left > 0.5 ? '#2de2e6' : left > 0.25 ? GOLD : '#ff4d4d';
  const isUrgent = state === 'ask' && timeLeft <= URGENT_S;
  // The negative half of the sine is cut off, so the clock swells for half a second and rests for
  // the other half.
  const pulse = isUrgent ? 1 + 0.08 * Math.max(0, Math.sin(2 * Math.PI * t)) : 1;
  const arc = (r: number, from: number, to: number) => {
    c.beginPath();
    c.arc(0, 0, r * u, from, to);
  };
  scaledAt(c, card.x + card.w - 70 * u, card.y, pulse, () => {
    arc(46, 0, 2 * Math.PI);
    c.fillStyle = '#0a1440';
    c.fill();
    c.lineWidth = 3 * u;
    c.strokeStyle = GOLD;
    c.stroke();
    c.lineWidth = 9 * u;
    arc(36, 0, 2 * Math.PI);
    c.strokeStyle = 'rgba(120,150,255,0.2)';
    c.stroke();
    if (left > 0) {
      c.lineCap = 'round';
      // The arc starts at twelve o'clock. A full clock ends at 1.5π, once around; half the time
      // ends at 0.5π, the bottom, so the ring shortens back towards its start.
      arc(36, -Math.PI / 2, (2 * left - 0.5) * Math.PI);
      c.strokeStyle = colour;
      c.stroke();
    }
    const look = { size: 42 * u, weight: 900, colour: isUrgent ? '#ffd0d0' : '#fff' };
    // Rounding up keeps a 1 on the clock during the whole last second; 0 appears only when the
    // time is gone.
    write(c, String(Math.ceil(timeLeft)), 0, 2 * u, look);
  });
}

export function drawQuestion(c: Context, t: number, quiz: Quiz): void {
  const { layout, state, phaseT } = quiz;
  const { x, y, w, h } = layout.card;
  const turned = state === 'intro' ? Kit.clamp(phaseT / FLIP_S, 0, 1) : 1;
  // The angle runs from π, the back, to 0, the face. Outside `intro` it is 0, and the card is
  // drawn without any scaling.
  const angle = Math.PI * (1 - Kit.ease.out(turned));
  const isBack = angle > Math.PI / 2;
  c.save();
  c.translate(x + w / 2, y + h / 2);
  if (angle > 0) {
    const near = 1 + 0.06 * Math.sin(angle);
    // The cosine narrows the card like a turn in depth, and `near` enlarges it by up to 6% when it
    // is edge on. At π/3 that gives a width of about 0.53. The floor of 0.02 keeps the scale from
    // reaching zero.
    c.scale(Math.max(0.02, Math.abs(Math.cos(angle))) * near, near);
    // Stretched roughly: nobody sees it while the card turns.
    c.imageSmoothingEnabled = false;
  }
  if (isBack) cardBack(c, layout.card);
  else {
    questionCard(c, layout.card);
    if (isRight(quiz)) {
      // The light is full after a sixth of a second, starts to fade at 1.2 s and is gone at 1.6 s,
      // before the verdict ends.
      c.globalAlpha = Kit.clamp(Math.min(6 * phaseT, (1.6 - phaseT) / 0.4), 0, 1);
      cheerLight(c, layout.card);
      c.globalAlpha = 1;
    }
    drawBulbs(c, t, quiz);
    drawText(c, quiz);
  }
  c.restore();
  // The topic and the clock are drawn in screen coordinates after `restore`, so they don't turn
  // with the card and must wait until its face shows.
  if (isBack) return;
  drawTopic(c, quiz);
  drawClock(c, t, quiz);
}
