// What stands round the board: the players' cards, the line about the game, and in a wide window its name.
import { now } from '../base/clock.ts';
import { write } from '../shared/paint/texts.ts';
import { isAlone, SKILLS } from '../shared/seats/seats.ts';
import { drawCard } from '../shared/seats/side.ts';
import type { Layout } from './layout.ts';
import { drawPebble } from './look.ts';
import type { MatchPlay } from './match.ts';
import { STORE } from './rules.ts';

type Context = CanvasRenderingContext2D;

/**
 * The order of the tests matters: a finished game comes before any player, and a sowing under way
 * before the question whose turn it is, so nobody is asked to choose while pebbles fly.
 */
function statusOf({ match, turns }: MatchPlay): string {
  if (match.isOver) return 'Game over';
  const player = turns.player;
  if (!player) return '';
  if (turns.isBusy) return 'Sowing…';
  if (player.tv) return `${player.name} (TV) is thinking…`;
  const how = Kit.touchFirst() ? 'Tap one of your pits' : '◀ ▶ choose a pit  ·  OK sows';
  // The star is explained only at skill 0.
  return match.skill ? how : `${how}   ★ = extra turn`;
}

export function drawSide(c: Context, layout: Layout, play: MatchPlay, wins: number, t: number): void {
  const { match, turns, pebbles } = play;
  const { players, begunAt, isOver } = match;
  for (const [seat, player] of players.entries()) {
    const isMoving = turns.player === player && !isOver;
    // The score counts pebbles at rest, so it grows as each one lands in the store. `lit` starts
    // at 1 with the turn and reaches 0 after about 0.45 seconds.
    const card = {
      player,
      isLine: true,
      who: player.tv ? '📺 TV' : isAlone(players, player) ? '🙂 You' : '🙂 Person',
      score: `${pebbles.countIn(STORE[seat]!)} in store`,
      isMoving,
      lit: isMoving ? 1 - 2.2 * (now() - begunAt) : 0,
      draw: (c: Context, x: number, y: number, size: number) => drawPebble(c, player.colour, x, y, size),
    };
    drawCard(c, layout.cards[seat]!, card, t);
  }
  const { wide, u, status, title } = layout;
  // True just when `statusOf` asks a person to choose; the line then pulses between 0.7 and full
  // strength.
  const isAsked = turns.player?.tv === false && !turns.isBusy && !isOver;
  // The letters stop shrinking at 18 pixels, which happens when `u` falls below about 0.53.
  write(c, statusOf(play), status.x, status.y, {
    size: Math.max(18, 34 * u),
    colour: isAsked ? `rgba(255,227,107,${0.85 + 0.15 * Math.sin(5 * t)})` : '#fff',
    room: 0.9 * Kit.W,
  });
  // A narrow window gets neither the name nor the line with skill and wins.
  if (!wide) return;
  Kit.title(c, 'Zuruzu Zoru', title.x, title.y, 60 * u, { color: '#ffcf8a', align: 'left' });
  const about = `${SKILLS[match.skill]}  ·  👑 Wins: ${wins}`;
  write(c, about, title.x + 4 * u, title.y + 58 * u, { size: 30 * u, weight: 600, align: 'left' });
}
