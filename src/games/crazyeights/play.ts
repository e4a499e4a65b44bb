// Crazy Eights: two to four players get rid of their cards. Joins the match, the menu before it and the results.

import { now } from '../base/clock.ts';
import { openHook } from '../base/hook.ts';
import { write } from '../shared/paint/texts.ts';
import { type Screen, startScreens } from '../shared/screens/screens.ts';
import { toWhole } from '../shared/screens/stored.ts';
import { readAuto } from '../shared/seats/auto.ts';
import { drawAvatar } from '../shared/seats/avatar.ts';
import { setupMenu } from '../shared/seats/menu.ts';
import { openResults, type Results, winnerTitle } from '../shared/seats/results.ts';
import { countRow, seatsRow, skillRow } from '../shared/seats/rows.ts';
import { isAlone, openSeats, type Player, seated } from '../shared/seats/seats.ts';
import { openWins } from '../shared/seats/wins.ts';
import type { Suit } from '../shared/table/deck.ts';
import { openCards, TALL } from '../shared/table/faces.ts';
import { openHand } from './hand.ts';
import { arrivalSpot, type Layout, layOut, seatSpot } from './layout.ts';
import { openMatch } from './match.ts';
import { drawPicker, suitRects } from './picker.ts';
import { clearTable, drawFelt, drawTable, MARKS } from './table.ts';

type Context = CanvasRenderingContext2D;

const ID = 'crazyeights';
const COLOURS = ['#ff4d6d', '#3d8bff', '#2ed573', '#ffb020'] as const;

const auto = readAuto(4);
const seats = openSeats({
  id: ID,
  least: 2,
  most: COLOURS.length,
  // Somebody has to play.
  allows: (tvs) => tvs.some((tv) => !tv),
  stored: {
    // Object() lets null, undefined or a plain number be taken apart without throwing. Storage
    // lists the people and seats list the TVs, hence the negation: h = [true] gives tvs = [false,
    // true, true, true], as an absent entry counts as a TV. If h is no array, tvs is left out.
    read(value) {
      const { n, h } = Object(value);
      return { count: toWhole(n), ...(Array.isArray(h) && { tvs: COLOURS.map((_, seat) => !h[seat]) }) };
    },
    write: ({ count, tvs }) => ({ n: count, h: tvs.map((tv) => !tv) }),
  },
});
const wins = openWins(ID);
let results: Results | undefined;
/**
 * Replaced as a whole by relayout, so the match and the hand get functions that read it, not the
 * object itself, which would go stale.
 */
let layout: Layout = layOut(Kit.W, Kit.H, 2);
let games = 0;

const cards = openCards('8', MARKS);
const play = openMatch({
  speed: auto.speed,
  random: Math.random,
  ended,
  places: {
    deck: () => layout.deck,
    pile: (turn = 0) => ({ ...layout.pile, turn }),
    seat: (seat) => seatSpot(layout, seat),
    arrival: () => arrivalSpot(layout),
    // The hand is made from play further down, so it can only be looked up when a card asks for
    // its spot, not while the match is being opened.
    inHand: (card) => hand.spotOf(card),
  },
});
const { match, turns, flights } = play;
const hand = openHand(play, () => layout, cards);

/**
 * Without players in the match the menu's seat count decides. The table's pictures are kept under
 * names that hold no size, so they must be thrown away with the old layout or they would come back
 * in the wrong size.
 */
function relayout(): void {
  layout = layOut(Kit.W, Kit.H, match.players.length || seats.count);
  cards.clear();
  clearTable();
}

const save = () => {
  seats.save();
  seats.saveSkill();
};

/**
 * Also serves as "again" in the results, so what is left of the last game goes first. The match
 * must start before relayout, which counts its players. When the game plays itself, four TV seats
 * replace the chosen ones.
 */
function start(): void {
  if (auto.on) seats.setCount(seats.most);
  save();
  results = undefined;
  hand.forget();
  play.start(seated(auto.on ? COLOURS.map(() => true) : seats.tvs, COLOURS), seats.skill);
  relayout();
  screens.show('play');
}

function toMenu(): void {
  play.stop();
  results = undefined;
  screens.show('menu');
}

// ---- The end ----

function ended(standings: readonly Player[]): void {
  const winner = standings[0]!;
  games += 1;
  // A win counts only for a person. If a TV wins, the sound depends on whether a person sat at the
  // table and lost, or TVs played among themselves. The win is added before the results are
  // opened, so their record includes it.
  if (!winner.tv) {
    wins.add();
    Kit.confetti(170);
    Kit.sfx.win();
  } else if (standings.some(({ tv }) => !tv)) Kit.sfx.over();
  else Kit.sfx.chime();
  results = openResults({
    title: winner.tv ? `${winner.name} wins!` : winnerTitle(winner, isAlone(standings, winner)),
    colour: winner.colour,
    record: `★ Wins: ${wins.count}`,
    ranking: standings.map((player) => {
      // Hands are in seat order while standings are in order of success, so the seat has to be the
      // index.
      const left = match.hands[player.seat]!.length;
      return { player, value: left ? `${left} left` : 'Out!', won: player === winner };
    }),
    cheers: !winner.tv,
    draw: drawAvatar,
    again: start,
    menu: toMenu,
  });
}

// ---- The menu ----

const menu = setupMenu({
  title: 'Crazy Eights',
  how: 'Match the suit or number. 8 is wild! First to empty their hand wins.',
  // A function, so that the menu shows the count as it is after the latest win.
  badge: () => `★ Wins: ${wins.count}`,
  rows: [
    countRow(seats, 'Players', save),
    seatsRow(
      seats,
      COLOURS.map((colour, seat) => ({
        name: `Seat ${seat + 1}`,
        colour,
        draw: (c, x, y, size) => drawAvatar(c, { colour, tv: seats.tvs[seat] ?? true }, x, y, size),
      })),
      save,
    ),
    skillRow(
      seats,
      [
        'Playable cards glow  ·  TV players go easy',
        'No glow  ·  TV players think ahead',
        'Sharp TV players that save their 8s',
      ],
      save,
    ),
  ],
  start: { label: '▶  Deal', act: start },
  colours: { panel: ['#1f6b4a', '#0a2b1d'], rim: '#ffd23f', title: '#ffd23f' },
  ornament(c, side, x, y, size, t) {
    for (const place of [0, 1]) {
      // One side gets suits 0 and 2, the other 3 and 1, so both ornaments together show the four
      // different 8s.
      const suit = (side < 0 ? place * 2 : 3 - place * 2) as Suit;
      cards.draw(
        c,
        { suit, rank: 8 },
        {
          x: x + side * 0.46 * size * place,
          y: y + (0.06 * place - 0.12) * size,
          w: 0.74 * size,
          turn: side * (0.12 + 0.16 * place) + 0.02 * Math.sin(1.5 * t + place),
        },
      );
    }
  },
});

/** Seconds on a screen, for games that play themselves. */
let shown = 0;
const menuScreen: Screen = {
  ...menu,
  // Both screens share this clock, so each sets it back on entering; otherwise the time of one
  // would count for the other.
  enter() {
    shown = 0;
    menu.enter?.();
  },
  update(dt) {
    shown += dt;
    if (auto.on && shown > 0.3) start();
  },
  draw() {},
  drawOver: menu.draw,
};

// ---- The game ----

const STEPS: Readonly<Record<string, number>> = { left: -1, up: -1, right: 1, down: 1 };
/**
 * Adding the count first keeps a step to the left from going negative: from place 0 of 5, (0 - 1 +
 * 5) % 5 = 4.
 */
const around = (place: number, count: number) => (place + count) % count;

/**
 * Takes turns.player for granted, so it may only be called while play.isAsked() holds.
 */
function chooseKey(key: string): void {
  const { at, onDeck } = match;
  const held = match.hands[turns.player!.seat]!.length;
  if (key === 'ok') {
    if (onDeck) play.draw();
    else play.playChosen();
    return;
  }
  const step = STEPS[key];
  if (!step) return;
  Kit.sfx.move();
  // Up and down do the same: they switch between hand and draw pile and keep the chosen place.
  // From the pile, left and right only lead back to that card; within the hand they go round its
  // ends.
  if (key === 'up' || key === 'down') play.chooseAt(at, !onDeck);
  else play.chooseAt(onDeck ? at : around(at + step, held), false);
}

/**
 * The first that applies wins: a message that has not run out, then the TV's turn, then the hint
 * for a person. A person who is not asked yet gets no line, and an empty text makes drawStatus
 * paint nothing.
 */
function statusLine(): string {
  const { message, phase, drawn, onDeck } = match;
  if (message.text && now() < message.until) return message.text;
  const player = turns.player;
  if (phase !== 'turn' || !player) return '';
  if (player.tv) return `${player.name} is thinking…`;
  if (!play.isAsked()) return '';
  if (onDeck) return drawn ? 'OK passes your turn' : 'OK draws a card';
  return Kit.touchFirst()
    ? 'Tap a card, and tap it again to play it'
    : '◀ ▶ choose a card  ·  OK play  ·  ▲▼ Draw pile';
}

function drawStatus(c: Context): void {
  const words = statusLine();
  if (!words) return;
  const { u, status, W } = layout;
  // The font must be set before measuring, as measureText goes by the current one.
  c.font = `700 ${0.5 * u}px ${Kit.UI}`;
  const w = Math.min(W - 2 * u, c.measureText(words).width + 1.4 * u);
  Kit.roundRect(c, status.x - w / 2, status.y - 0.45 * u, w, 0.9 * u, 0.45 * u);
  c.fillStyle = 'rgba(0,0,0,0.42)';
  c.fill();
  write(c, words, status.x, status.y, { size: 0.5 * u, room: w - 0.8 * u });
}

const game: Screen = {
  enter() {
    shown = 0;
  },
  // The topmost layer takes the key alone: results, then cover, then suit picker, then hand. That
  // order keeps a key pressed on the cover from playing a card behind it.
  key(key, repeat) {
    if (results) results.key(key, repeat);
    else if (match.cover) match.cover.key(key, repeat);
    else if (match.phase === 'suit') {
      const step = STEPS[key];
      if (key === 'ok' && !repeat) play.nameSuit(match.suit);
      else if (step) {
        Kit.sfx.move();
        // With four suits, a step right from suit 3 comes round to 0.
        play.markSuit(around(match.suit + step, 4) as Suit);
      }
      // An OK that is still held would play the card that it has just drawn.
    } else if (play.isAsked() && !(key === 'ok' && repeat)) chooseKey(key);
  },
  down(p) {
    if (results) results.down(p);
    else if (match.cover) match.cover.down(p);
    else if (match.phase === 'suit') {
      const suit = Kit.hit(suitRects(), p);
      if (suit >= 0) play.nameSuit(suit as Suit);
    } else if (play.isAsked()) {
      const { deck, card } = layout;
      const place = hand.under(p);
      // The first tap on a card chooses it and the second plays it. While the draw pile is chosen,
      // a tap on the marked card only brings the choice back to the hand.
      if (place >= 0 && place === match.at && !match.onDeck) play.playChosen();
      else if (place >= 0) {
        Kit.sfx.move();
        play.chooseAt(place, false);
      } else if (Math.abs(p.x - deck.x) <= card / 2 && Math.abs(p.y - deck.y) <= (TALL * card) / 2) {
        // The pile needs no second tap: it is chosen and drawn from at once, with the place in the
        // hand kept.
        play.chooseAt(match.at, true);
        play.draw();
      }
    }
  },
  update(dt) {
    play.update(dt);
    hand.update(dt);
    // From here on time runs only while the results are up, so the 3 seconds before the next
    // automatic game are counted from them, at the automatic speed.
    if (!results) return;
    results.update(dt);
    shown += dt * auto.speed;
    if (auto.on && shown > 3) start();
  },
  draw(c, t) {
    // Behind the cover nothing is drawn at all.
    if (match.cover) return;
    drawTable(c, layout, play, cards, t);
    hand.draw(c, t);
    // A flyer has two faces, the one it sets off with and the one it shows from the moment isOver
    // is true.
    flights.draw(({ card, up: [first, last] }, { isOver, ...at }) =>
      cards.draw(c, card, { ...at, w: layout.card, faceUp: isOver ? last : first }),
    );
    if (match.phase !== 'over') drawStatus(c);
  },
  drawOver(c, t) {
    // Later layers lie on top: the cover hides banner and picker, and the results go over
    // everything.
    if (match.phase === 'turn') turns.drawBanner(c, layout.banner, layout.banner.unit);
    if (match.phase === 'suit') drawPicker(c, match.suit, t);
    match.cover?.draw(c, t);
    results?.draw(c, t);
  },
};

/** What is awaited, for whoever drives the game from outside. */
function step(): string {
  // A turn is split in three: a TV's, a person's who may act now, and a person's who is not asked
  // yet, reported as "banner". Someone driving the game should send keys for the hand only at
  // "human".
  const { phase } = match;
  if (phase === 'turn') return turns.player?.tv ? 'tv' : play.isAsked() ? 'human' : 'banner';
  if (phase === 'over') return results ? 'anim' : 'idle';
  return phase === 'moving' ? 'anim' : phase;
}

openHook(
  '__crazyeights',
  {
    state: () => (screens.shown === 'menu' ? 'menu' : results ? 'over' : 'play'),
    phase: step,
    turn: () => turns.player?.seat ?? 0,
    extra: () => ({
      games,
      cards: match.hands.map(({ length }) => length),
      deck: match.deck.length,
      pile: match.pile.length,
      flyers: flights.count,
    }),
  },
  {},
);

Kit.onResize(relayout);
/**
 * start, toMenu and the hook mention screens above this line, which works because they read it
 * only when they are called. The felt is painted from whatever layout is current.
 */
const screens = startScreens({ menu: menuScreen, play: game }, 'menu', (c) => drawFelt(c, layout));
if (wins.count) Kit.record(ID, wins.count);
