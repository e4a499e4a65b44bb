// What stands beside the board: the players' cards, and lines about the game.
import { now } from '../base/clock.ts';
import type { Places } from '../shared/seats/places.ts';
import { isAlone } from '../shared/seats/seats.ts';
import { drawCard, drawLines } from '../shared/seats/side.ts';
import { drawChip } from './look.ts';
import type { MatchPlay } from './match.ts';
import { FREE } from './rules.ts';

export const countedBoxes = (count: number): string => `${count} box${count === 1 ? '' : 'es'}`;

function statusOf({ match, turns }: MatchPlay): string {
  if (match.isOver) return 'Game over';
  const player = turns.player;
  if (!player) return '';
  if (player.tv) return `${player.name} (TV) is thinking…`;
  return Kit.touchFirst() ? 'Tap a line to draw it' : 'Arrows move  ·  OK draws';
}

export function drawSide(
  c: CanvasRenderingContext2D,
  places: Places,
  play: MatchPlay,
  skill: string,
  wins: number,
  t: number,
): void {
  const { match, turns, scores } = play;
  const { players, litAt, isOver, board } = match;
  for (const [seat, player] of players.entries()) {
    const card = {
      player,
      who: player.tv ? '📺 TV player' : isAlone(players, player) ? '🙂 You' : '🙂 Person',
      score: scores()[seat]!,
      isMoving: turns.player === player,
      lit: Math.max(0, 1 - 2.2 * (now() - (litAt[seat] ?? Number.NEGATIVE_INFINITY))),
      draw: (c: CanvasRenderingContext2D, x: number, y: number, size: number) =>
        drawChip(c, player, x, y, size),
    };
    drawCard(c, places.cards[seat]!, card, t);
  }
  const left = board.boxes.filter((owner) => owner === FREE).length;
  const lines = {
    title: 'Dots & Boxes',
    colour: '#9fb4ff',
    about: `${skill}  ·  ${board.size} × ${board.size} boxes`,
    status: statusOf(play),
    isAsked: turns.player?.tv === false && !isOver,
    left: `${countedBoxes(left)} left`,
    wins,
  };
  drawLines(c, places, lines, t);
}
