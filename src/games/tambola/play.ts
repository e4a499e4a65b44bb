// Tambola: numbers are called, and everybody marks a ticket. Joins the match, its keys and its screen.
import type { Point } from '../kit/input.ts';
import { openFamily } from '../shared/family/family.ts';
import { write } from '../shared/paint/texts.ts';
import { openDrum } from './balls.ts';
import { drawBand } from './band.ts';
import { updateCaller } from './caller.ts';
import { type Cursor, startAt, step } from './cursor.ts';
import { openMatch, REFUSED_S, type Ticket } from './match.ts';
import { cellPlace, claimPlace, layout, TALL_STAGE, ticketPlaces } from './places.ts';
import { drawRibbon } from './reward.ts';
import { drawRival, updateRival } from './rival.ts';
import { FULL_HOUSE, makeGrid, PRIZES } from './rules.ts';
import { drawStall } from './stall.ts';
import { drawTicket } from './ticket.ts';

type Context = CanvasRenderingContext2D;

const family = openFamily({
  id: 'tambola',
  title: 'Tambola',
  how: 'Mark the numbers the TV calls. Claim Early Five, a line, or a Full House!',
  least: 1,
  background: drawStall,
  tall: TALL_STAGE,
  colours: { panel: ['#8e2340', '#3a0d24'], title: '#ffd667' },
  tips: ['Slow calls, marks itself, sparkles', 'You mark, hints sparkle', 'Fast calls, no hints'],
  extras: [
    {
      key: 'mark',
      label: 'Marking',
      values: ['hand', 'auto'],
      names: ['By hand', 'Auto mark'],
      // The skill is asked before the value: a beginner's game marks by itself even when "hand" is
      // chosen.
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
  // A getter, because the layout changes when the window turns from wide to tall; a plain value
  // would keep the place from when the game was loaded.
  get speaker() {
    return layout().speaker;
  },
});

/**
 * The match calls ended() when it is over. That function reads match itself, which works because
 * it runs only after the next line has set it.
 */
const play = openMatch({ family, random: Math.random, ended });
const { match } = play;
const drum = openDrum(Math.random);
/**
 * Has no value until start() runs. What is drawn on the menu must not read it: focusOf asks isOn
 * first, and the sample ticket returns before the ribbon.
 */
let cursor: Cursor;
/**
 * How many calls the last update saw; a higher count now means a new ball, and the drum gets a
 * kick.
 */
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

/**
 * Ranks by points, and a tie goes to whoever has the Full House. With 40 points for the house
 * alone against 10 + 15 + 15 for Early Five and two lines, the house comes first. If even the best
 * has 0 points, nobody wins and no win is counted.
 */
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

/**
 * Keys and taps both end here. A tap first moves the cursor to what it hit, so the cursor alone
 * says whether this is a claim or a mark.
 */
function confirm(): void {
  const ticket = match.tickets[cursor.ticket]!;
  if (cursor.claim) play.claim(ticket);
  else play.press(ticket, cursor.row, cursor.column);
}

/** Whoever has nothing to mark turns the crank. */
function callSooner(): void {
  drum.crank();
  Kit.noise({ dur: 0.05, vol: 0.05, freq: 1500, q: 2 });
  play.hurry();
}

function press(key: 'left' | 'right' | 'up' | 'down' | 'ok'): void {
  if (!play.isOn()) return;
  const mine = own();
  if (!mine.length) {
    if (key === 'ok') callSooner();
    return;
  }
  // The cursor may stand on a ticket that is not marked by hand. It must be moved before OK or an
  // arrow acts, or the key would work on somebody else's ticket.
  if (!mine.includes(cursor.ticket)) cursor = startAt(match.tickets, mine[0]!);
  if (key === 'ok') {
    confirm();
    return;
  }
  // step() changes nothing itself: it returns the next cursor and the kind of move, which here
  // only picks the sound.
  const { cursor: next, kind } = step(match.tickets, mine, cursor, key);
  cursor = next;
  if (kind === 'move') Kit.sfx.move();
  else if (kind === 'ticket') Kit.sfx.pick();
  else Kit.sfx.nope();
}

function tap(p: Point): void {
  if (!play.isOn()) return;
  const mine = own();
  // No return is needed: without tickets marked by hand the loop below has nothing to go through.
  if (!mine.length) callSooner();
  // Places and tickets are matched by index, so the players and match.tickets must stay in the
  // same order.
  const places = ticketPlaces(family.players);
  for (const index of mine) {
    const place = places[index]!;
    if (Kit.hit([claimPlace(place)], p) >= 0) {
      cursor = { ...startAt(match.tickets, index), claim: true };
      confirm();
      return;
    }
    const { x, y, w, h } = cellPlace(place, 0, 0);
    // Counts whole cells from the corner of the first one. On the large ticket of a wide window
    // that corner is at x 47 and a cell is 132 wide, so a tap at x 400 gives 353 / 132, column 2.
    const [column, row] = [Math.floor((p.x - x) / w), Math.floor((p.y - y) / h)];
    // An empty cell holds 0, and beside the grid there is no row or column, also for negative
    // ones. Both fail here, and the next ticket is tried.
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

/**
 * Only the prizes for a single line count: Early Five has no rows and Full House has three. A
 * Middle Line won at 40, with the time now 42.5, gives row 1 and age 2.5.
 */
const wonRows = ({ winners }: typeof match, ticket: Ticket): { row: number; age: number }[] =>
  PRIZES.flatMap(({ rows }, prize) =>
    rows.length === 1 && winners[prize] === ticket
      ? [{ row: rows[0]!, age: match.time - (match.wonAt[prize] ?? 0) }]
      : [],
  );

function drawTickets(c: Context, t: number): void {
  const isOn = play.isOn();
  // The places are worked out from the tickets that are shown, so the sample gets the large place
  // of a lone ticket, whoever is going to play.
  const isSample = family.state === 'menu' || !match.tickets.length;
  const tickets = isSample ? [sample] : match.tickets;
  const places = ticketPlaces(tickets.map(({ player }) => player));
  const focusOf = (ticket: Ticket, index: number) =>
    isOn && play.isByHand(ticket) && cursor.ticket === index
      ? { focus: cursor.claim ? ('claim' as const) : cursor }
      : {};
  for (const [index, ticket] of tickets.entries()) {
    const isByHand = play.isByHand(ticket);
    const look = {
      time: match.time,
      called: isSample ? [] : match.called,
      helps: !ticket.player.tv && family.skill < 2,
      isByHand,
      canClaim: !isSample && isByHand && family.skill < 2 && play.claimable(ticket).length > 0,
      left: play.left(ticket),
      won: isSample ? [] : wonRows(match, ticket),
      ...focusOf(ticket, index),
    };
    drawTicket(c, places[index]!, ticket, look, t);
  }
  if (isSample) return;
  drawRival(c, play);
  // The ribbon needs the ticket's index to find its place; -1 stands for no toast as well as for a
  // ticket that is not shown.
  const winner = match.toast ? tickets.indexOf(match.toast.ticket) : -1;
  if (winner < 0) return;
  const won = wonRows(match, tickets[winner]!).map(({ row }) => row);
  const { grid, marked } = tickets[winner]!;
  const isByHand = play.isByHand(tickets[winner]!);
  const waits = (number: number) => match.called.includes(number) && !marked.has(number);
  drawRibbon(c, match, places[winner]!, won, {
    highlight: isByHand && cursor.ticket === winner && !cursor.claim ? cursor.row : undefined,
    waiting: isByHand ? [...grid.keys()].filter((row) => grid[row]!.some(waits)) : [],
  });
}

family.open({
  start() {
    // Must come first, as startAt reads the match's tickets.
    play.start();
    const person = Math.max(
      0,
      family.players.findIndex(({ tv }) => !tv),
    );
    cursor = startAt(match.tickets, person);
    // Left at the last game's count, say 70, it would keep the drum from kicking until call 71.
    calls = 0;
  },
  update(dt) {
    // Only the match stands still outside play; drum, caller and rival go on moving. It is updated
    // first, so that a call kicks the drum in the same frame.
    if (family.state === 'play') play.update(dt);
    if (match.called.length > calls) drum.kick();
    calls = match.called.length;
    drum.update(dt);
    updateCaller(play, dt);
    updateRival(play, dt);
  },
  draw(c, t) {
    drawBand(c, play, family, () => drum.draw(c), t);
    drawTickets(c, t);
    // A refused claim is explained in the same place.
    if (family.state !== 'play' || match.time - match.refusedAt < REFUSED_S) return;
    const { x, y, w } = layout().help;
    write(c, helpLine(), x, y, { size: 27, colour: '#ffe9c8', room: w });
  },
  key: press,
  down: tap,
});
