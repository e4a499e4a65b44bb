// Tambola: numbers are called, and everybody marks a ticket. Joins the match, its keys and its screen.
import type { Point } from '../kit/input.ts';
import { openFamily } from '../shared/family/family.ts';
import { plate } from '../shared/family/look.ts';
import { outlined } from '../shared/paint/pills.ts';
import { write } from '../shared/paint/texts.ts';
import { openDrum } from './balls.ts';
import { drawBand } from './band.ts';
import { type Cursor, startAt, step } from './cursor.ts';
import { openMatch, type Ticket } from './match.ts';
import { cellPlace, claimPlace, ticketPlaces } from './places.ts';
import { FULL_HOUSE, makeGrid } from './rules.ts';
import { drawTicket } from './ticket.ts';

type Context = CanvasRenderingContext2D;

const family = openFamily({
  id: 'tambola',
  title: 'Tambola',
  how: 'Mark the numbers the TV calls. Claim Early Five, a line, or a Full House!',
  least: 1,
  background: ['#3a1257', '#12051f', 'rgba(255,120,220,0.10)'],
  colours: { panel: ['#5a2384', '#24083d'], title: '#ffd36b' },
  tips: ['Slow calls, marks itself, sparkles', 'You mark, hints sparkle', 'Fast calls, no hints'],
  extras: [
    {
      key: 'mark',
      label: 'Marking',
      values: ['hand', 'auto'],
      names: ['By hand', 'Auto mark'],
      tip: (value, skill) =>
        skill === 0
          ? 'Beginner: always auto'
          : value === 'auto'
            ? 'Marks and claims for you'
            : 'You mark and claim',
    },
  ],
  badge: (wins) => `👑 Wins: ${wins}`,
  bannerY: 700,
  speaker: { x: 1862, y: 392 },
});

const play = openMatch({ family, random: Math.random, ended });
const { match } = play;
const drum = openDrum(Math.random);
let cursor: Cursor;
let calls = 0;

/** Before the first game. */
const sample: Ticket = {
  player: { seat: 0, name: 'Your ticket', colour: '#ff4d6d', tv: false },
  grid: makeGrid(Math.random),
  marked: new Map(),
  points: 0,
  won: [],
  refusedAt: -1,
};

function ended(): void {
  const hasHouse = ({ seat }: Ticket['player']) => match.winners[FULL_HOUSE]?.player.seat === seat;
  const ranking = match.tickets
    .map(({ player, points, won }) => ({ player, score: points, note: won.join(', ') }))
    .sort((a, b) => b.score - a.score || Number(hasHouse(b.player)) - Number(hasHouse(a.player)));
  const { player, score } = ranking[0]!;
  if (!player.tv && score) family.addWin();
  const title = score ? (player.name === 'You' ? 'You win!' : `${player.name} wins!`) : 'No winner this time';
  family.end(title, `${match.called.length} numbers called  ·  points from prizes`, ranking);
}

/** The tickets that people mark. */
const own = (): number[] => [...match.tickets.keys()].filter((index) => play.isByHand(match.tickets[index]!));

function confirm(): void {
  const ticket = match.tickets[cursor.ticket]!;
  if (cursor.claim) play.claim(ticket);
  else play.press(ticket, cursor.row, cursor.column);
}

function press(key: 'left' | 'right' | 'up' | 'down' | 'ok'): void {
  if (!play.isOn()) return;
  const mine = own();
  if (!mine.length) {
    if (key === 'ok') play.hurry();
    return;
  }
  if (!mine.includes(cursor.ticket)) cursor = startAt(match.tickets, mine[0]!);
  if (key === 'ok') {
    confirm();
    return;
  }
  const { cursor: next, kind } = step(match.tickets, mine, cursor, key);
  cursor = next;
  if (kind === 'move') Kit.sfx.move();
  else if (kind === 'ticket') Kit.sfx.pick();
  else Kit.sfx.nope();
}

function tap(p: Point): void {
  if (!play.isOn()) return;
  const mine = own();
  if (!mine.length) play.hurry();
  const places = ticketPlaces(match.tickets.length);
  for (const index of mine) {
    const place = places[index]!;
    if (Kit.hit([claimPlace(place)], p) >= 0) {
      cursor = { ...startAt(match.tickets, index), claim: true };
      confirm();
      return;
    }
    const { x, y, w } = cellPlace(place, 0, 0);
    const [column, row] = [Math.floor((p.x - x) / w), Math.floor((p.y - y) / w)];
    if (match.tickets[index]!.grid[row]?.[column]) {
      cursor = { ticket: index, row, column, claim: false };
      confirm();
      return;
    }
  }
}

function helpLine(): string {
  const mine = own().length;
  if (!mine)
    return Kit.touchFirst()
      ? 'Tap to call the next number sooner'
      : 'Auto marking is on  ·  OK calls the next number sooner';
  return mine === 1
    ? 'Arrows move  ·  OK marks a called number  ·  ▲ from the top row: Claim'
    : 'Arrows move  ·  OK marks  ·  ◀ ▶ past the edge: next ticket  ·  ▲ Claim';
}

function drawToast(c: Context): void {
  if (!match.toast) return;
  const { text, more, colour, at } = match.toast;
  const age = match.time - at;
  c.save();
  c.globalAlpha = Kit.clamp(Math.min(age / 0.25, (2.4 - age) / 0.4), 0, 1);
  c.translate(960, 730);
  const k = Kit.ease.back(Math.min(1, age / 0.35));
  c.scale(k, k);
  const look = { top: Kit.shade(colour, 0.1), bottom: Kit.shade(colour, -0.5), rim: '#ffd23f', line: 6 };
  plate(c, -430, -85, 860, 170, { r: 40, ...look });
  outlined(c, text, 0, -22, 70, { bottom: '#ffe9a8', room: 800 });
  write(c, more, 0, 48, { size: 36, room: 800 });
  c.restore();
}

function drawTickets(c: Context, t: number): void {
  const isOn = play.isOn();
  const isSample = family.state === 'menu' || !match.tickets.length;
  const tickets = isSample ? [sample] : match.tickets;
  const places = ticketPlaces(tickets.length);
  for (const [index, ticket] of tickets.entries()) {
    const isByHand = play.isByHand(ticket);
    const isHere = isOn && isByHand && cursor.ticket === index;
    const look = {
      time: match.time,
      called: isSample ? [] : match.called,
      helps: !ticket.player.tv && family.skill < 2,
      isByHand,
      canClaim: !isSample && isByHand && family.skill < 2 && play.claimable(ticket).length > 0,
      left: play.left(ticket),
      ...(isHere && { focus: cursor.claim ? ('claim' as const) : cursor }),
    };
    drawTicket(c, places[index]!, ticket, look, t);
  }
}

family.open({
  start() {
    play.start();
    const person = Math.max(
      0,
      family.players.findIndex(({ tv }) => !tv),
    );
    cursor = startAt(match.tickets, person);
    calls = 0;
  },
  update(dt) {
    if (family.state === 'play') play.update(dt);
    if (match.called.length > calls) drum.kick();
    calls = match.called.length;
    drum.update(dt);
  },
  draw(c, t) {
    drawBand(c, play, family, () => drum.draw(c), t);
    drawTickets(c, t);
    if (family.state !== 'play') return;
    write(c, helpLine(), 960, 390, { size: 26, colour: 'rgba(255,255,255,0.75)' });
    drawToast(c);
  },
  key: press,
  down: tap,
});
