// What stands beside the board: the players' cards, lines about the game, and how the discs are shared out.
import { now } from '../base/clock.ts';
import { downward } from '../base/gradients.ts';
import type { Places } from '../shared/seats/places.ts';
import { isAlone, SKILLS } from '../shared/seats/seats.ts';
import { drawCard, drawLines } from '../shared/seats/side.ts';
import { drawDisc } from './discs.ts';
import { discOf, type MatchPlay } from './match.ts';
import { N } from './rules.ts';

type Context = CanvasRenderingContext2D;

function statusOf({ match, turns }: MatchPlay): string {
  if (match.isOver) return 'Game over';
  const player = turns.player;
  if (!player) return '';
  if (player.tv) return `${player.name} (TV) is thinking…`;
  return Kit.touchFirst() ? 'Tap a dot to place a disc' : 'Arrows move  ·  OK places';
}

/** The share of the dark discs, from the left. */
function drawShare(c: Context, { u, status, side }: Places, dark: number): void {
  const [w, h] = [0.9 * side.w, 28 * u];
  const [x, y] = [status.x - w / 2, status.y + 154 * u];
  c.save();
  Kit.roundRect(c, x, y, w, h, h / 2);
  c.clip();
  c.fillStyle = downward(c, y, y + h, { 0: '#fffaf0', 1: '#cfc4ae' });
  c.fillRect(x, y, w, h);
  c.fillStyle = downward(c, y, y + h, { 0: '#4b4670', 1: '#15132a' });
  c.fillRect(x, y, w * dark, h);
  c.restore();
  Kit.roundRect(c, x, y, w, h, h / 2);
  c.strokeStyle = 'rgba(255,255,255,0.6)';
  c.lineWidth = 2;
  c.stroke();
}

export function drawSide(
  c: Context,
  places: Places,
  play: MatchPlay,
  hasDots: boolean,
  wins: number,
  t: number,
): void {
  const { match, turns } = play;
  const { players, begunAt, isOver } = match;
  const skill = SKILLS[match.skill]!;
  const scores = play.scores();
  for (const [seat, player] of players.entries()) {
    const isMoving = turns.player === player;
    const card = {
      player,
      who: player.tv ? `📺 TV  ·  ${skill}` : isAlone(players, player) ? '🙂 You' : '🙂 Person',
      score: scores[seat]!,
      isMoving,
      lit: isMoving ? 1 - 2.2 * (now() - begunAt) : 0,
      draw: (c: Context, x: number, y: number, size: number) => drawDisc(c, discOf(player), x, y, size),
    };
    drawCard(c, places.cards[seat]!, card, t);
  }
  const [dark, light] = scores as [number, number];
  const empty = N * N - dark - light;
  const lines = {
    title: 'Devu Ziru',
    colour: '#ffd98a',
    about: `${skill}  ·  move dots ${hasDots ? 'on' : 'off'}`,
    status: statusOf(play),
    isAsked: turns.player?.tv === false && !isOver,
    left: `${empty} empty square${empty === 1 ? '' : 's'}`,
    wins,
  };
  drawLines(c, places, lines, t);
  if (places.wide) drawShare(c, places, dark / Math.max(1, dark + light));
}
