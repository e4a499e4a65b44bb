// The only rival sits at the counter behind its ticket, looks at the ball, and minds who wins.
import type { Point } from '../kit/input.ts';
import { type CastMember, castMember } from '../shared/cast/cast.ts';
import type { MatchPlay } from './match.ts';
import { layout, rivalSeat } from './places.ts';

type Context = CanvasRenderingContext2D;

let rival: { colour: string; member: CastMember } | undefined;

/** Seconds that a won prize is on its mind. */
const MINDS_S = 3;
/** With so few numbers to go it gets excited. */
const FEW = 3;

const ticketOf = ({ match }: MatchPlay) => {
  const seat = rivalSeat(match.tickets.map(({ player }) => player));
  return seat === undefined ? undefined : match.tickets[seat];
};

export function updateRival(play: MatchPlay, dt: number): void {
  const ticket = ticketOf(play);
  if (!ticket) return;
  const { colour, tv } = ticket.player;
  if (rival?.colour !== colour) rival = { colour, member: castMember(tv, colour) };
  const { match } = play;
  const last = Math.max(...match.wonAt.map((at) => at ?? Number.NEGATIVE_INFINITY));
  const lastWinner = match.winners[match.wonAt.indexOf(last)];
  const latest = Math.max(0, ...ticket.marked.values());
  if (lastWinner && match.time - last < MINDS_S) rival.member.feel(lastWinner === ticket ? 'joy' : 'worry');
  else if (match.time - latest < 1.2 && latest) rival.member.feel('sly');
  else rival.member.feel(play.left(ticket) <= FEW ? 'joy' : match.called.length % 3 ? 'smile' : 'think');
  rival.member.update(dt);
}

export function drawRival(c: Context, play: MatchPlay): void {
  if (!rival || !ticketOf(play)) return;
  const { figure, ball } = layout();
  const { x, y, size, ticket } = figure;
  const reach = 0.43 * size;
  // Behind its ticket it holds the upper edge; beside it, the near one.
  const isBehind = ticket.x < x;
  const hands = isBehind
    ? ([-1, 1].map((side) => ({ x: x + side * reach, y: ticket.y + 12 })) as [Point, Point])
    : ([
        { x: x - 0.42 * size, y: y + 14 },
        { x: ticket.x - 6, y: ticket.y + 0.6 * ticket.h },
      ] as const);
  rival.member.draw(c, { x, y, size, look: ball, hands });
}
