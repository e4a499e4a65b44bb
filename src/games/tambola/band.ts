// The band along the top: the caller with the ball, the prizes, and the board of all numbers.

import { downward } from '../base/gradients.ts';
import { copy, pictures } from '../base/pictures.ts';
import type { Rect } from '../kit/input.ts';
import type { Family } from '../shared/family/family.ts';
import { plate, token } from '../shared/family/look.ts';
import { VW } from '../shared/family/stage.ts';
import { outlined } from '../shared/paint/pills.ts';
import { write } from '../shared/paint/texts.ts';
import { colourOf, drawBall } from './balls.ts';
import { GAPS, type MatchPlay } from './match.ts';
import { BALL, BOARD, boardCell, CALLER, DRUM, PRIZE_LIST } from './places.ts';
import { FULL_HOUSE, HIGHEST, PRIZES } from './rules.ts';

type Context = CanvasRenderingContext2D;

const HEIGHT = 412;
const kept = pictures(4);
const INK = '#1d1338';

function paintBand(c: Context): void {
  const look = { r: 30, top: '#4b1f74', bottom: '#220a3a', rim: 'rgba(255,200,255,0.35)' };
  for (const { x, y, w, h } of [CALLER, PRIZE_LIST, BOARD]) plate(c, x, y, w, h, look);
  // The drum's stand.
  const foot = DRUM.y + DRUM.r;
  c.fillStyle = downward(c, foot - 8, foot + 58, { 0: '#ffe28a', 0.5: '#d9982a', 1: '#7a4a12' });
  c.beginPath();
  c.moveTo(DRUM.x - 30, foot - 8);
  c.lineTo(DRUM.x + 30, foot - 8);
  c.lineTo(DRUM.x + 70, foot + 22);
  c.lineTo(DRUM.x - 70, foot + 22);
  c.fill();
  outlined(c, 'Prizes', 766, 58, 40, { bottom: '#ffd36b', align: 'left' });
  write(c, 'pts', 1342, 60, { size: 22, align: 'right', colour: 'rgba(255,255,255,0.55)' });
  for (let number = 1; number <= HIGHEST; number += 1) {
    const { x, y, w, h } = boardCell(number);
    Kit.roundRect(c, x, y, w, h, 8);
    c.fillStyle = 'rgba(255,255,255,0.07)';
    c.fill();
    const faint = { size: 19, font: Kit.FONT, colour: 'rgba(255,255,255,0.4)' };
    write(c, String(number), x + w / 2, y + h / 2 + 1, faint);
  }
}

function drawCountdown(c: Context, { match, isOn, isReady }: MatchPlay, skill: number): void {
  if (!isOn() || !isReady() || match.called.length === HIGHEST) return;
  c.lineWidth = 9;
  c.lineCap = 'round';
  const arc = (share: number, colour: string) => {
    c.strokeStyle = colour;
    c.beginPath();
    c.arc(BALL.x, BALL.y, 119, -Math.PI / 2, -Math.PI / 2 + 2 * Math.PI * share);
    c.stroke();
  };
  arc(1, 'rgba(255,255,255,0.15)');
  arc(1 - Kit.clamp(match.wait / GAPS[skill]!, 0, 1), '#ffd56b');
}

function captionOf({ match, isOn, isReady }: MatchPlay, family: Family): string {
  if (family.state !== 'play') return 'Numbers 1 to 90';
  if (!isReady()) return 'Get ready…';
  if (!isOn() && match.winners[FULL_HOUSE]) return 'Full House!';
  return `Call ${match.called.length} of ${HIGHEST}`;
}

function drawCaller(c: Context, play: MatchPlay, family: Family): void {
  const { match } = play;
  const { x, y, r } = BALL;
  c.fillStyle = 'rgba(10,2,24,0.5)';
  c.beginPath();
  c.arc(x, y, 124, 0, 2 * Math.PI);
  c.fill();
  drawCountdown(c, play, family.skill);
  const number = match.called.at(-1);
  if (number === undefined) {
    const isCounting = family.state === 'play' && !play.isReady();
    const words = isCounting ? String(Math.ceil(3 - match.time)) : '?';
    write(c, words, x, y, { size: 96, font: Kit.FONT, colour: 'rgba(255,255,255,0.7)' });
  } else {
    const age = match.time - match.calledAt;
    const k = Math.min(1, age / 0.7);
    const gone = Kit.ease.out(k);
    const size = k < 1 ? Kit.lerp(26, r, Kit.ease.back(k)) : r;
    const from = { x: DRUM.x, y: DRUM.y - 0.6 * DRUM.r };
    const top = Kit.lerp(from.y, y, gone) - 90 * Math.sin(Math.PI * k);
    drawBall(c, number, Kit.lerp(from.x, x, gone), top, size, r);
    if (k === 1 && age < 1.2) {
      c.lineWidth = 6;
      c.strokeStyle = `rgba(255,255,255,${(1.2 - age) / 0.5})`;
      c.beginPath();
      c.arc(x, y, r + 120 * (age - 0.7), 0, 2 * Math.PI);
      c.stroke();
    }
  }
  write(c, captionOf(play, family), x, 302, { size: 30, colour: '#ffe7a3' });
  write(c, 'Before:', 58, 338, { size: 24, align: 'left', colour: 'rgba(255,255,255,0.6)' });
  const before = match.called.slice(-7, -1).reverse();
  for (const [place, number] of before.entries()) {
    c.globalAlpha = 1 - 0.1 * place;
    drawBall(c, number, 178 + 60 * place, 338, 25);
  }
  c.globalAlpha = 1;
}

function drawPrizes(c: Context, { match }: MatchPlay): void {
  for (const [place, { name, points }] of PRIZES.entries()) {
    const winner = match.winners[place]?.player;
    const row: Rect = { x: 754, y: 92 + 54 * place, w: 604, h: 48 };
    const middle = row.y + row.h / 2;
    Kit.roundRect(c, row.x, row.y, row.w, row.h, 16);
    c.fillStyle = winner ? Kit.rgba(winner.colour, 0.35) : 'rgba(255,255,255,0.07)';
    c.fill();
    const words = winner ? `✔ ${name}` : name;
    const colour = winner ? '#fff' : '#ffe7a3';
    write(c, words, 772, middle, { size: 28, align: 'left', colour, room: 270 });
    if (winner) {
      token(c, 1066, middle, 14, winner.colour);
      write(c, winner.name, 1088, middle, { size: 25, align: 'left', room: 170 });
    } else {
      write(c, 'open', 1066, middle, { size: 22, align: 'left', colour: 'rgba(255,255,255,0.45)' });
    }
    const number = { size: 30, font: Kit.FONT, align: 'right', colour: '#ffd36b' } as const;
    write(c, String(points), 1340, middle, number);
  }
}

function drawBoard(c: Context, { match: { called } }: MatchPlay, t: number): void {
  if (!called.length) return;
  // Painted anew with each call only.
  const made = kept.get(`${called}`, BOARD.w, BOARD.h, (p) => {
    p.translate(-BOARD.x, -BOARD.y);
    for (const number of called) {
      const { x, y, w, h } = boardCell(number);
      Kit.roundRect(p, x, y, w, h, 8);
      const colour = colourOf(number);
      p.fillStyle = downward(p, y, y + h, { 0: Kit.shade(colour, 0.25), 1: Kit.shade(colour, -0.12) });
      p.fill();
      write(p, String(number), x + w / 2, y + h / 2 + 1, { size: 20, font: Kit.FONT, colour: INK });
    }
  });
  copy(c, made, BOARD.x, BOARD.y);
  const { x, y, w, h } = boardCell(called.at(-1)!);
  Kit.roundRect(c, x - 2, y - 2, w + 4, h + 4, 9);
  c.lineWidth = 3 + 1.5 * Math.sin(6 * t);
  c.strokeStyle = '#fff';
  c.stroke();
}

export function drawBand(c: Context, play: MatchPlay, family: Family, drawDrum: () => void, t: number): void {
  copy(c, kept.get('band', VW, HEIGHT, paintBand), 0, 0);
  drawDrum();
  drawCaller(c, play, family);
  drawPrizes(c, play);
  drawBoard(c, play, t);
}
