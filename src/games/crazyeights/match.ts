// The match in play: who holds what, what lies on the table, whose turn it is, and the cards on their way.

import { type Random, shuffle } from '../base/chance.ts';
import { now } from '../base/clock.ts';
import { type Cover, openCover } from '../shared/seats/cover.ts';
import type { Player } from '../shared/seats/seats.ts';
import { openTurns } from '../shared/seats/turns.ts';
import { type Card, inOrder, rankOf, SUITS, type Suit, wordFor } from '../shared/table/deck.ts';
import { openFlights, type Spot } from '../shared/table/flights.ts';
import { feel, sounds } from './effects.ts';
import {
  ACE,
  bestSuit,
  cardsEach,
  chooseCard,
  EIGHT,
  effectOf,
  fits,
  nameSuit,
  newDeck,
  playsDrawn,
  ranking,
  seatAfter,
  starterOf,
  type Top,
} from './rules.ts';

/** Seconds on the way: dealt or drawn, and played. */
const [GIVE_S, PLAY_S, STARTER_S] = [0.38, 0.42, 0.45] as const;
/**
 * Card number 10 leaves at 0.3 + 10 × 0.075 = 1.05. The starter follows 0.625 after the last dealt
 * card, which needs 0.38 to land.
 */
const DEAL = { first: 0.3, each: 0.075, starter: 0.55 } as const;
const NEXT_S = 0.4;
/**
 * Shared by the keys, the computer and the hint, so that all of them wait for the same banner.
 */
const BANNER_S = 0.9;

/** A card on the pile lies as it fell. */
export interface Laid {
  card: Card;
  turn: number;
}

/**
 * The one record of the game, changed in place by the functions of `openMatch` and read by the
 * drawing code. `hands` and `givenAt` are indexed by seat.
 */
export interface Match {
  /** What is awaited: the deal, a press on the cover, somebody's move, a suit, or only that things come to rest. */
  phase: 'deal' | 'cover' | 'turn' | 'suit' | 'moving' | 'over';
  skill: number;
  players: readonly Player[];
  hands: Card[][];
  /**
   * The next card to draw is at the end.
   */
  deck: Card[];
  /**
   * The last one lies on top.
   */
  pile: Laid[];
  /** What the next card must fit. */
  top: Top | undefined;
  /** When its suit was named last. */
  namedAt: number;
  way: 1 | -1;
  /** Whose cards are open at the lower edge. None while the remote is passed on. */
  viewer: number | undefined;
  /** The highlight: a card of the hand, or the pile to draw from. */
  at: number;
  onDeck: boolean;
  /** In the picker. */
  suit: Suit;
  /** A card was drawn in this turn and may be played: nothing else may. */
  drawn: Card | undefined;
  cover: Cover | undefined;
  /**
   * `until` is a time of the shared clock. The text is not erased when it has passed; whoever
   * shows it has to compare.
   */
  message: { text: string; until: number };
  refusedAt: number;
  /** When each seat was given its last card. */
  givenAt: number[];
}

/** Places on the table, from the layout of the moment. */
export interface Places {
  /**
   * Functions rather than fixed spots, so that a flight can ask for its goal again after the
   * window has changed.
   */
  deck(): Spot;
  pile(turn?: number): Spot;
  /** The small hand beside a player's name. */
  seat(seat: number): Spot;
  /** Where a card arrives at the open hand, and where it leaves from. */
  arrival(): Spot;
  inHand(card: Card): Spot;
}

interface MatchParts {
  speed: number;
  random: Random;
  places: Places;
  /**
   * Gets the players in order of their standing, the winner first.
   */
  ended(standings: readonly Player[]): void;
}

/**
 * A turn runs `begin`, `awaitMove`, then `play` or a draw. A played card flies, `land` puts it on
 * the pile, `act` applies its effect and `pass` leads to the next `begin`; an eight goes through
 * `name` before `act`. Steps are chained by landings and by `turns.after`, so `update` must be
 * called each frame for anything to go on.
 */
export function openMatch({ speed, random, places, ended }: MatchParts) {
  const match: Match = {
    phase: 'over',
    skill: 0,
    players: [],
    hands: [],
    deck: [],
    pile: [],
    top: undefined,
    namedAt: Number.NEGATIVE_INFINITY,
    way: 1,
    viewer: undefined,
    at: 0,
    onDeck: false,
    suit: 0,
    drawn: undefined,
    cover: undefined,
    message: { text: '', until: 0 },
    refusedAt: Number.NEGATIVE_INFINITY,
    givenAt: [],
  };
  const flights = openFlights<{
    card: Card /** Its face shows at the start, and at the end. */;
    up: [boolean, boolean];
  }>();
  const people = () => match.players.filter(({ tv }) => !tv);
  /** Turns in a row in which nobody could do anything. */
  let passes = 0;
  // Set once a card was played or drawn in this turn; `pass` reads it to tell an idle turn from a
  // real one.
  let hasActed = false;

  const turns = openTurns<{ card: Card | undefined }>({
    speed,
    pace: {
      banner: BANNER_S,
      keysWait: BANNER_S,
      computerWaits: BANNER_S,
      // At skill 0 from 0.825 to 1.375, at higher skill from about 0.64 to 1.06.
      think: () => (match.skill ? 0.85 : 1.1) * (0.75 + 0.5 * random()),
      pause: 0,
    },
    banner: ({ name, colour }) => ({ text: name === 'You' ? 'Your turn!' : `${name}'s turn`, colour }),
    choose: ({ seat }, found) => found({ card: computersCard(seat) }),
    act: ({ card }) => (card ? play(card) : computerDraws()),
  });

  // One line only: a new text replaces the old at once, and an empty one with 0 seconds clears it.
  const say = (text: string, seconds = 2.4) => {
    match.message = { text, until: now() + seconds };
  };
  const handOf = ({ seat }: Player) => match.hands[seat]!;
  const seatOf = (seat: number) => match.players[seat]!;
  const isOpen = (seat: number) => seat === match.viewer;

  // ---- Cards on their way ----

  const canDraw = () => match.deck.length > 0 || match.pile.length > 1;

  /** From the deck; the pile under its last card becomes a new one when the deck is empty. */
  function take(): Card | undefined {
    // The top card stays, as the next one must fit it. With an empty deck and a pile of 5, four
    // are shuffled, one of them is drawn and three remain. With one card or none on the pile, the
    // result is undefined.
    if (!match.deck.length && match.pile.length > 1) {
      const last = match.pile.pop()!;
      match.deck = shuffle(
        match.pile.map(({ card }) => card),
        random,
      );
      match.pile = [last];
      sounds.reshuffle();
      say('Pile shuffled into a new draw pile', 1.8);
    }
    return match.deck.pop();
  }

  // `done` runs when the card has landed in the hand, or at once with undefined when there is none
  // to take. In between the card belongs to the flight alone.
  function give(seat: number, done: (card: Card | undefined) => void): void {
    const card = take();
    if (!card) {
      done(undefined);
      return;
    }
    // Settled at the start, so that the face shown at the end and the goal agree for the whole
    // flight.
    const opens = isOpen(seat);
    sounds.give();
    flights.start({
      thing: { card, up: [false, opens] },
      from: places.deck,
      to: () => (opens ? places.arrival() : places.seat(seat)),
      lasts: GIVE_S,
      spin: 0.8 * random() - 0.4,
      turnsOver: opens,
      landed() {
        const hand = match.hands[seat]!;
        hand.push(card);
        // Sorting shifts places, so an index into the hand from before the landing may now mean
        // another card. Computers' hands keep the order of arrival.
        if (!seatOf(seat).tv) hand.sort(inOrder);
        match.givenAt[seat] = now();
        done(card);
      },
    });
  }

  // One after another: the second card leaves when the first has landed. If the cards run out, the
  // count drops to 0 and `done` still runs, once.
  function giveSeveral(seat: number, count: number, done: () => void): void {
    if (!count) done();
    else give(seat, (card) => giveSeveral(seat, card ? count - 1 : 0, done));
  }

  // ---- Turns ----

  function begin(seat: number): void {
    const player = seatOf(seat);
    hasActed = false;
    Object.assign(match, { drawn: undefined, onDeck: false } satisfies Partial<Match>);
    // The cover is needed only when several people share the screen and this hand is not open
    // already. A person who goes again, say after a reverse between two, goes on without it.
    if (!player.tv && people().length > 1 && !isOpen(seat)) {
      say('', 0);
      turns.stop();
      Kit.sfx.chime();
      // The hand opens only after the cover is gone; setting `viewer` sooner would show it to
      // whoever holds the remote before.
      match.cover = openCover(player, () => {
        match.cover = undefined;
        match.viewer = seat;
        awaitMove(player, true);
      });
      match.phase = 'cover';
    } else awaitMove(player, false);
  }

  /** The player may act once the banner, if there is one, has been read. */
  function awaitMove(player: Player, isUncovered: boolean): void {
    match.phase = 'turn';
    if (!isUncovered) sounds.turn();
    turns.begin(player, isUncovered);
    // For a computer the rest comes through `choose` and `act` of the turns above.
    if (player.tv) return;
    const hand = handOf(player);
    // The highlight starts on the first card that fits, or on the deck when none does; then `at`
    // is only kept within the hand.
    const first = hand.findIndex(canPlay);
    match.onDeck = first < 0;
    match.at = first < 0 ? Kit.clamp(match.at, 0, hand.length - 1) : first;
    // Until then one reads what the last card did.
    turns.after(isUncovered ? 0 : BANNER_S, hint);
  }

  function hint(): void {
    const { skill, top, onDeck } = match;
    if (onDeck) say(skill ? 'Nothing to play? Draw a card' : 'No card matches - press OK to draw one', 3);
    else if (!skill && top) {
      // Ace and eight begin with a vowel when spoken.
      const article = top.rank === ACE || top.rank === EIGHT ? 'an' : 'a';
      say(`Match ${SUITS[top.suit]} or ${article} ${rankOf(top)} - or play an 8`, 3);
    } else say('', 0);
  }

  function pass(next: number): void {
    // Two full rounds in which nobody played or drew end the game, since nothing can change any
    // more: with 3 players, at the sixth idle turn in a row.
    passes = hasActed ? 0 : passes + 1;
    if (passes >= 2 * match.players.length) {
      finish();
      return;
    }
    // The hand closes before the next turn begins.
    if (people().length > 1 && next !== turns.player?.seat) match.viewer = undefined;
    // From here `isAsked` is false, so presses during the pause do nothing.
    match.phase = 'moving';
    turns.after(NEXT_S, () => begin(next));
  }
  const passOn = () => pass(seatAfter(turns.player!.seat, match.players.length, match.way));

  // Without a winner, when all are stuck, the ranking decides alone. The winner is moved to the
  // front and filtered out of the rest, so that nobody is listed twice.
  function finish(winner?: number): void {
    const order = ranking(match.hands);
    const first = winner ?? order[0]!;
    match.phase = 'over';
    if (people().length > 1) match.viewer = undefined;
    turns.stop();
    ended([first, ...order.filter((seat) => seat !== first)].map(seatOf));
  }

  // ---- A card is played ----

  const canPlay = (card: Card) => Boolean(match.top && fits(card, match.top));

  function play(card: Card): void {
    const player = turns.player!;
    const hand = handOf(player);
    const opens = isOpen(player.seat);
    // Drawn once for both the flight and the pile, so that the card does not jump as it lands.
    const turn = 0.3 * random() - 0.15;
    // Must come before the card is taken out: its spot depends on its place in the hand.
    const start = opens ? places.inHand(card) : places.seat(player.seat);
    hand.splice(hand.indexOf(card), 1);
    // Playing the last of 5 cards leaves `at` 4 with 4 cards, so it becomes 3. The inner
    // `Math.max` keeps it at 0 for an empty hand.
    match.at = Kit.clamp(match.at, 0, Math.max(0, hand.length - 1));
    hasActed = true;
    Object.assign(match, { drawn: undefined, onDeck: false, phase: 'moving' } satisfies Partial<Match>);
    sounds.swish();
    flights.start({
      thing: { card, up: [opens, true] },
      from: () => start,
      to: () => places.pile(turn),
      lasts: PLAY_S,
      spin: 0.8 * random() - 0.4,
      turnsOver: !opens,
      landed: () => land(card, turn, player),
    });
  }

  function land(card: Card, turn: number, player: Player): void {
    const hand = handOf(player);
    match.pile.push({ card, turn });
    feel.landed(places.pile(), card, player.colour);
    // An empty hand wins before any effect: a last card neither skips nor makes anyone draw, and a
    // last eight names no suit.
    if (!hand.length) {
      turns.after(0.3, () => finish(player.seat));
      return;
    }
    if (hand.length === 1) feel.lastCard(places.seat(player.seat));
    // An eight does not become `top` yet; `name` sets it together with the chosen suit.
    if (card.rank !== EIGHT) {
      match.top = card;
      act(card);
      return;
    }
    sounds.magic();
    // A computer names its suit at once. For a person the match rests in phase `suit`, with a
    // suggestion marked, until `nameSuit` is called.
    if (player.tv) name(nameSuit(hand, match.skill, random));
    else Object.assign(match, { phase: 'suit', suit: bestSuit(hand, random) } satisfies Partial<Match>);
  }

  function name(suit: Suit): void {
    match.phase = 'moving';
    match.top = { rank: EIGHT, suit };
    match.namedAt = now();
    feel.named(places.pile(), suit);
    act({ rank: EIGHT, suit });
  }

  function act(card: Card): void {
    const { players, way } = match;
    const player = turns.player!;
    // `next` is already worked out with the new direction and any skip, so `pass` takes it as it
    // is.
    const { next, way: turned, draws, skipped } = effectOf(card, player.seat, players.length, way);
    if (turned !== way) {
      match.way = turned;
      feel.reversed(places.pile());
      // With two players a reverse gives the turn back to the one who played.
      if (next === player.seat) say('Reverse with two players: go again!', 2);
    }
    if (skipped !== undefined) {
      const { name } = seatOf(skipped);
      feel.skipped(places.seat(skipped));
      say(`${name === 'You' ? 'You are' : `${name} is`} skipped`, 2);
    }
    if (draws === undefined) {
      pass(next);
      return;
    }
    const { name } = seatOf(draws);
    feel.drawsTwo(places.seat(draws));
    say(name === 'You' ? 'You draw two and miss a go' : `${name} draws two and misses a go`);
    // The turn moves on only when the drawn cards have landed, so the next hand is complete before
    // anyone looks at it.
    turns.after(0.35, () => giveSeveral(draws, 2, () => turns.after(0.35, () => pass(next))));
  }

  // ---- The computer ----

  function computersCard(seat: number): Card | undefined {
    const { hands, top, skill, players, way } = match;
    const nextHolds = hands[seatAfter(seat, players.length, way)]!.length;
    // Undefined means that the computer draws, also when there is no `top` to match.
    return (
      top && chooseCard({ hand: hands[seat]!, top, skill, nextHolds, canDraw: match.deck.length > 0 }, random)
    );
  }

  function computerDraws(): void {
    if (!canDraw()) {
      passOn();
      return;
    }
    match.phase = 'moving';
    give(turns.player!.seat, (card) => {
      if (!card) {
        passOn();
        return;
      }
      // Drawing counts as acting even if the card is of no use, so the count of idle turns starts
      // again.
      hasActed = true;
      if (canPlay(card) && playsDrawn(match.skill, random)) turns.after(0.45, () => play(card));
      else turns.after(NEXT_S, passOn);
    });
  }

  // ---- A person ----

  const isAsked = () => match.phase === 'turn' && turns.takes('key');

  // The time makes the highlighted card shiver in hand.ts.
  function refuse(text: string): void {
    match.refusedAt = now();
    Kit.sfx.nope();
    say(text, 2.2);
  }

  return {
    match: match as Readonly<Match>,
    turns,
    flights,
    // Stricter than the inner `canPlay`: once a card was drawn, only that very card may follow.
    canPlay: (card: Card) => canPlay(card) && (!match.drawn || match.drawn === card),
    isAsked,

    start(players: readonly Player[], skill: number): void {
      // Old timers and flights go first; a landing left over from the last game would push its
      // card into a new hand.
      turns.stop();
      flights.clear();
      passes = 0;
      // A single person's hand is open for the whole game. With several, or none, no hand is open
      // until a cover is lifted.
      const alone = players.filter(({ tv }) => !tv);
      Object.assign(match, {
        phase: 'deal',
        skill,
        players,
        hands: players.map(() => []),
        deck: newDeck(random),
        pile: [],
        top: undefined,
        way: 1,
        viewer: alone.length === 1 ? alone[0]!.seat : undefined,
        at: 0,
        onDeck: false,
        drawn: undefined,
        cover: undefined,
        message: { text: '', until: 0 },
        givenAt: [],
      } satisfies Partial<Match>);
      const cards = players.length * cardsEach(players.length);
      for (let card = 0; card < cards; card += 1) {
        // Dealt in turn: with 3 players, cards 0, 1, 2, 3 go to seats 0, 1, 2, 0.
        turns.after(DEAL.first + DEAL.each * card, () => give(card % players.length, () => {}));
      }
      turns.after(DEAL.first + DEAL.each * cards + DEAL.starter, () => {
        const { card, deck } = starterOf(match.deck);
        match.deck = deck;
        // Without a starter `top` stays undefined: no card fits, and players can only draw or
        // pass.
        if (!card) {
          begin(0);
          return;
        }
        const turn = 0.3 * random() - 0.15;
        sounds.swish();
        flights.start({
          thing: { card, up: [false, true] },
          from: places.deck,
          to: () => places.pile(turn),
          lasts: STARTER_S,
          turnsOver: true,
          landed() {
            match.pile.push({ card, turn });
            // Set directly and not through `act`, so the starter's rank has no effect on the first
            // player.
            Object.assign(match, { top: card, namedAt: now() });
            sounds.slap();
            turns.after(0.35, () => begin(0));
          },
        });
      });
    },

    /** Plays the card under the highlight. */
    playChosen(): void {
      const { top, drawn, at } = match;
      const card = isAsked() ? handOf(turns.player!)[at] : undefined;
      if (!card || !top) return;
      // Checked first, so that the refusal names the real reason even when the chosen card would
      // fit.
      if (drawn && drawn !== card) refuse('You can only play the card you drew');
      else if (!canPlay(card)) refuse(`That card doesn't match ${SUITS[top.suit]} or ${rankOf(top)}`);
      else {
        say('', 0);
        play(card);
      }
    },

    /** Draws a card; once one was drawn, the same press ends the turn. */
    draw(): void {
      if (!isAsked()) return;
      const player = turns.player!;
      // A drawn card that fits may be kept: the second press passes.
      if (match.drawn) {
        Kit.sfx.move();
        say('', 0);
        passOn();
        return;
      }
      if (!canDraw()) {
        say('No cards left to draw - turn passes', 2);
        passOn();
        return;
      }
      // Leaves phase `turn` for the flight, so a second press cannot draw another card.
      match.phase = 'moving';
      give(player.seat, (card) => {
        if (!card) {
          passOn();
          return;
        }
        hasActed = true;
        if (canPlay(card)) {
          // Looked up after the landing, because `give` has sorted the hand.
          const at = handOf(player).indexOf(card);
          Object.assign(match, { phase: 'turn', drawn: card, at, onDeck: false } satisfies Partial<Match>);
          say(`You drew ${wordFor(card)} - play it, or Up for Pass`, 3);
          return;
        }
        // Among several people the text does not tell which card was added to the hand.
        const isSecret = people().length > 1;
        say(isSecret ? 'No match - turn passes' : `You drew ${wordFor(card)} - no match, turn passes`, 2);
        sounds.noMatch();
        turns.after(0.7, passOn);
      });
    },

    // Sets the highlight unchecked; the caller keeps `at` within the hand.
    chooseAt(at: number, onDeck: boolean): void {
      Object.assign(match, { at, onDeck });
    },
    markSuit(suit: Suit): void {
      match.suit = suit;
    },
    // Ignored outside phase `suit`, so a repeated press cannot name twice and apply the card
    // again.
    nameSuit(suit: Suit): void {
      if (match.phase === 'suit') name(suit);
    },

    update(dt: number): void {
      // Speed is applied here for the flights only; the turns were given it when they were opened.
      flights.update(dt * speed);
      match.cover?.update(dt);
      // While the cover is up, the timers stand still and no turn goes on behind it.
      if (match.phase !== 'cover') turns.update(dt);
    },
    // Empties the table without calling `ended`.
    stop(): void {
      turns.stop();
      flights.clear();
      Object.assign(match, { phase: 'over', players: [], hands: [], pile: [], cover: undefined });
    },
  };
}
export type MatchPlay = ReturnType<typeof openMatch>;
