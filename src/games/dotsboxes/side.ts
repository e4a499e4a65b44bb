// What stands beside the board: the players' cards, and a line about the game.
import { now } from '../shared/clock.ts';
import { isAlone } from '../shared/seats/seats.ts';
import { write } from '../shared/texts.ts';
import type { Layout } from './layout.ts';
import { drawChip } from './look.ts';
import type { MatchPlay } from './match.ts';
import { FREE } from './rules.ts';

type Context = CanvasRenderingContext2D;

export const countedBoxes = (count: number): string => `${count} box${count === 1 ? '' : 'es'}`;

/** A card narrower than so many heights has its lines under each other. */
const TIGHT = 3;

function drawCard(
  c: Context,
  layout: Layout,
  { match, turns, scores }: MatchPlay,
  seat: number,
  t: number,
): void {
  const player = match.players[seat]!;
  const { x, y, w, h } = layout.cards[seat]!;
  const { name, colour, tv } = player;
  const isMoving = turns.player === player;
  const lit = Math.max(0, 1 - 2.2 * (now() - (match.litAt[seat] ?? Number.NEGATIVE_INFINITY)));
  c.save();
  c.translate(x + w / 2, y + h / 2);
  c.scale(1 + 0.04 * lit, 1 + 0.04 * lit);
  c.translate(-w / 2, -h / 2);
  const glow = isMoving ? { glow: colour } : {};
  Kit.glass(c, 0, 0, w, h, 0.28 * h, {
    tint: Kit.rgba(colour, 0.35),
    edge: Kit.rgba(colour, 0.6),
    ...glow,
    t,
  });
  const score = String(scores()[seat]);
  if (w < TIGHT * h) {
    drawChip(c, player, 0.36 * h, 0.36 * h, 0.48 * h);
    write(c, score, w - 0.2 * h, 0.37 * h, { size: 0.46 * h, font: Kit.FONT, align: 'right' });
    write(c, `${name} ${tv ? '📺' : '🙂'}`, w / 2, 0.78 * h, {
      size: 0.24 * h,
      font: Kit.FONT,
      room: 0.88 * w,
    });
  } else {
    const chip = 0.62 * h;
    drawChip(c, player, 0.18 * h + chip / 2, h / 2, chip);
    const left = 0.34 * h + chip;
    const room = w - left - 0.9 * h;
    write(c, name, left, 0.36 * h, { size: 0.3 * h, font: Kit.FONT, align: 'left', room });
    const who = tv ? '📺 TV player' : isAlone(match.players, player) ? '🙂 You' : '🙂 Person';
    const quiet = { size: 0.2 * h, weight: 600, colour: 'rgba(255,255,255,0.85)' };
    write(c, who, left, 0.71 * h, { ...quiet, align: 'left', room });
    write(c, score, w - 0.28 * h, 0.52 * h, { size: 0.52 * h, font: Kit.FONT, align: 'right' });
  }
  c.restore();
}

function statusOf({ match, turns }: MatchPlay): string {
  if (match.isOver) return 'Game over';
  const player = turns.player;
  if (!player) return '';
  if (player.tv) return `${player.name} (TV) is thinking…`;
  return Kit.touchFirst() ? 'Tap a line to draw it' : 'Arrows move  ·  OK draws';
}

export function drawSide(
  c: Context,
  layout: Layout,
  play: MatchPlay,
  skill: string,
  wins: number,
  t: number,
): void {
  const { wide, u, side, status, size } = layout;
  const { match, turns } = play;
  const middle = side.x + side.w / 2;
  if (wide) {
    Kit.title(c, 'Dots & Boxes', middle, side.y + 40 * u, 64 * u, { color: '#9fb4ff' });
    const board = `${skill}  ·  ${size} × ${size} boxes`;
    write(c, board, middle, side.y + 110 * u, { size: 30 * u, weight: 600, colour: 'rgba(255,255,255,0.8)' });
  }
  for (const seat of match.players.keys()) drawCard(c, layout, play, seat, t);
  const isAsked = turns.player?.tv === false && !match.isOver;
  write(c, statusOf(play), status.x, status.y, {
    size: Math.max(18, 34 * u),
    colour: isAsked ? `rgba(255,227,107,${0.85 + 0.15 * Math.sin(5 * t)})` : '#fff',
    room: side.w - 20 * u,
  });
  if (!wide) return;
  const left = match.board.boxes.filter((owner) => owner === FREE).length;
  write(c, `${countedBoxes(left)} left`, status.x, status.y + 56 * u, { size: 30 * u, weight: 600 });
  write(c, `👑 Wins: ${wins}`, status.x, status.y + 110 * u, { size: 32 * u, colour: '#ffd23f' });
}
