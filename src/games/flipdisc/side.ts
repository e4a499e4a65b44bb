// What stands beside the board: the players' cards, lines about the game, and how the discs are shared out.
import { now } from '../base/clock.ts';
import { downward } from '../base/gradients.ts';
import { write } from '../shared/paint/texts.ts';
import { isAlone, SKILLS } from '../shared/seats/seats.ts';
import { drawCard } from '../shared/seats/side.ts';
import { drawDisc } from './discs.ts';
import type { Places } from './layout.ts';
import { discOf, type MatchPlay } from './match.ts';
import { N } from './rules.ts';

type Context = CanvasRenderingContext2D;

/**
 * The order of the checks decides what is shown. The end of the game comes before all else, and
 * the TV's line comes before the busy check, so it also stays while discs turn; a person sees
 * nothing until a key would work.
 */
function statusOf({ match, turns }: MatchPlay): string {
  if (match.isOver) return 'Game over';
  const player = turns.player;
  if (!player) return '';
  if (player.tv) return `${player.name} (TV) is thinking…`;
  // Discs turn, or the other player passes: no key does anything.
  if (turns.isBusy) return '';
  return Kit.touchFirst() ? 'Tap a dot to place a disc' : 'Arrows move  ·  OK places';
}

interface Lines {
  title: string;
  /** The title's colour. */
  colour: string;
  about: string;
  status: string;
  /** A person is to act. */
  isAsked: boolean;
  /** Under the status, in a wide window. */
  left: string;
  wins: number;
}

function drawLines(
  c: Context,
  { wide, u, side, status: at }: Places,
  { title, colour, about, status, isAsked, left, wins }: Lines,
  t: number,
): void {
  const room = side.w - 20 * u;
  // The status is written in every window. When a person is asked, its opacity swings between 0.7
  // and 1.
  write(c, status, at.x, at.y, {
    size: Math.max(18, 34 * u),
    colour: isAsked ? `rgba(255,227,107,${0.85 + 0.15 * Math.sin(5 * t)})` : '#fff',
    room,
  });
  if (!wide) return;
  const middle = side.x + side.w / 2;
  Kit.title(c, title, middle, side.y + 40 * u, 64 * u, { color: colour });
  const quiet = { size: 30 * u, weight: 600, room };
  write(c, about, middle, side.y + 110 * u, { ...quiet, colour: 'rgba(255,255,255,0.8)' });
  write(c, left, at.x, at.y + 56 * u, quiet);
  write(c, `👑 Wins: ${wins}`, at.x, at.y + 110 * u, { size: 32 * u, colour: '#ffd23f' });
}

/** The share of the dark discs, from the left. */
function drawShare(c: Context, { u, status, side }: Places, dark: number): void {
  const [w, h] = [0.9 * side.w, 28 * u];
  const [x, y] = [status.x - w / 2, status.y + 154 * u];
  // The light colour fills the whole bar and the dark one then covers its part from the left; the
  // clip gives both the round ends.
  c.save();
  Kit.roundRect(c, x, y, w, h, h / 2);
  c.clip();
  c.fillStyle = downward(c, y, y + h, { 0: '#fffaf0', 1: '#cfc4ae' });
  c.fillRect(x, y, w, h);
  c.fillStyle = downward(c, y, y + h, { 0: '#4b4670', 1: '#15132a' });
  c.fillRect(x, y, w * dark, h);
  c.restore();
  // The outline comes after the clip is lifted, or the outer half of its line would be cut off.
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
  // A seat's number picks the player, the score and the card alike, so the three lists must keep
  // the same order.
  for (const [seat, player] of players.entries()) {
    const isMoving = turns.player === player;
    // The value lit starts at 1 when the match begins and falls with the clock; it passes 0 after
    // 1 / 2.2, about 0.45, and goes on below it.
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
  // Without a player at turn, tv is undefined and not false, so isAsked is false as well.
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
  // With 12 dark and 8 light discs the dark share is 0.6. The 1 keeps a board without discs from
  // dividing by zero.
  if (places.wide) drawShare(c, places, dark / Math.max(1, dark + light));
}
