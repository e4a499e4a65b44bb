// One level as it is played: cards that turn, pairs that stay, and what waits until a card has turned.

import { after, forget, now } from '../base/clock.ts';
import { NOTES } from '../base/notes.ts';
import { cardXY, type Layout } from './layout.ts';
import { deal, FACES, LEVELS, nextCard, pairsOf, pointsOf, starsFor } from './rules.ts';
import { ID, type Kept } from './saved.ts';

/** Seconds that a card takes to turn, and that a wrong pair stays open afterwards. */
const FLIP = 0.3;
const OPEN_S = 0.8;
/**
 * Seconds between one dealt card and the next.
 */
const DEAL_S = 0.035;
const LEVEL_ENDS_S = 0.9;
export const GOLD = '#ffd23f';
/**
 * The time since then is infinite, so an effect measured from it counts as over before it has ever
 * begun.
 */
const LONG_AGO = Number.NEGATIVE_INFINITY;

/**
 * `up` is where the card should go and `f` where it is on the way there. A matched card has `up`
 * false again and stays open because of `matched`, so ask for both to know whether it is open.
 */
export interface Card {
  face: number;
  /** How far it has turned: 1 is face up. */
  f: number;
  up: boolean;
  matched: boolean;
  matchT: number;
  shakeT: number;
  hover: number;
  /** When it is dealt, in seconds after the deal begins. */
  delay: number;
}

/**
 * `first` and `second` are places in `cards`, or -1 for none. `second` is set only while a wrong
 * pair lies open; a right pair clears `first` at once. `doneAt` stays infinite until the last pair
 * is found.
 */
export interface Round {
  state: 'play' | 'clear';
  level: number;
  cards: Card[];
  cursor: number;
  /** The cards turned in this try. */
  first: number;
  second: number;
  waitT: number;
  moves: number;
  score: number;
  /** The score as it is shown: it runs after the real one. */
  shown: number;
  bump: number;
  combo: number;
  bestCombo: number;
  comboT: number;
  dealT: number;
  dealEnd: number;
  doneAt: number;
  clearT: number;
  earned: number;
  newBest: boolean;
}

interface Options {
  layout(): Layout;
  kept: Kept;
  /** All pairs are found. */
  cleared(round: Readonly<Round>): void;
}

function flipSound(share = 1): void {
  Kit.noise({ freq: 3200, q: 0.8, dur: 0.09, vol: 0.1 * share, sweep: 0.5 });
  Kit.tone(420 + 60 * Math.random(), { type: 'triangle', dur: 0.07, vol: 0.09 * share, slide: 1.6 });
}

/**
 * flip marks both cards of a pair together, so the half is a whole number. It counts a pair before
 * its second card has finished turning.
 */
export const pairsFound = ({ cards }: Round) => cards.filter(({ matched }) => matched).length / 2;

/**
 * Holds the current round in a closure. start puts a new object in its place, so callers should
 * read `round` through the getter each time and not keep it. update has to be called with the
 * seconds passed, as it turns the cards, closes wrong pairs and ends the level.
 */
export function openRound({ layout, kept, cleared }: Options) {
  let round: Round;

  function start(level: number): void {
    // Comes first because a waiting matched() reads the shared `round` and would score old places
    // on the new cards.
    forget();
    const cards = deal(level, Math.random).map(
      (face, place): Card => ({
        face,
        f: 0,
        up: false,
        matched: false,
        matchT: LONG_AGO,
        shakeT: LONG_AGO,
        hover: 0,
        delay: DEAL_S * place,
      }),
    );
    round = {
      state: 'play',
      level,
      cards,
      cursor: 0,
      first: -1,
      second: -1,
      waitT: 0,
      moves: 0,
      score: 0,
      shown: 0,
      bump: 0,
      combo: 0,
      bestCombo: 0,
      comboT: LONG_AGO,
      dealT: 0,
      dealEnd: DEAL_S * cards.length + 0.5,
      doneAt: Number.POSITIVE_INFINITY,
      clearT: 0,
      earned: 0,
      newBest: false,
    };
  }

  // `at` is a share of the board's height, and `size` is in card widths.
  function float(words: string, at: number, color: string, size: number, life: number): void {
    const { bx, by, bw, bh, cw } = layout();
    Kit.float(words, bx + bw / 2, by + at * bh, { color, size: size * cw, life, big: true });
  }

  // Closes the cards of this try. A place of -1 is passed over, and both are emptied, so the next
  // card counts as a first one.
  function hide(): void {
    for (const card of [round.first, round.second]) if (card >= 0) round.cards[card]!.up = false;
    Object.assign(round, { first: -1, second: -1, waitT: 0 });
    flipSound(0.7);
  }

  // Runs once the second card has turned, so score, sparks and notes come when the picture can be
  // seen. `combo` is handed in because round.combo may have moved on by then.
  function matched(a: number, b: number, points: number, combo: number): void {
    const { ch, cw } = layout();
    Object.assign(round, { score: round.score + points, bump: 1, comboT: now() });
    for (const card of [a, b]) {
      const { x, y } = cardXY(layout(), card);
      round.cards[card]!.matchT = now();
      Kit.burst(x, y, FACES[round.cards[card]!.face]!.c, 14, 0.9);
      Kit.burst(x, y, GOLD, 8, 0.7);
    }
    const { x, y } = cardXY(layout(), b);
    Kit.float(`+${points}`, x, y - 0.7 * ch, { color: GOLD, size: 0.36 * cw });
    // The three notes climb with the combo up to the fifth pair: combo 1 plays notes 0, 2 and 4,
    // combo 3 plays 2, 4 and 6, and from combo 5 on it stays at 4, 6 and 8.
    const step = Math.min(combo - 1, 4);
    for (const [place, note] of [step, step + 2, step + 4].entries()) {
      Kit.tone(NOTES[note]!, { type: 'triangle', dur: 0.28, vol: 0.16, at: 0.06 * place });
    }
    Kit.tone(2 * NOTES[step + 5]!, { dur: 0.4, vol: 0.05, at: 0.15 });
    Kit.noise({ type: 'highpass', freq: 7000, q: 0.5, dur: 0.3, vol: 0.05, sweep: 0.5 });
    const praise = ['', '', 'Combo ×2', 'Combo ×3!', 'Combo ×4!!'][combo] ?? 'On fire ×5!';
    if (praise) float(praise, 0.45, '#7fe6ff', 0.45, 1.1);
  }

  function finish(): void {
    const { level } = round;
    const earned = starsFor(round.moves, pairsOf(level));
    // Must be worked out before kept.best is raised below. Clearing level 0 with best 0 gives 1 >
    // 0, a new record; clearing it again does not.
    const isNew = level + 1 > kept.best;
    Object.assign(round, { state: 'clear', clearT: now(), earned, newBest: isNew });
    // A worse replay keeps the stars earned before.
    kept.stars[level] = Math.max(kept.stars[level]!, earned);
    Kit.store.set(`${ID}.stars`, kept.stars);
    if (isNew) {
      kept.best = level + 1;
      Kit.store.set(`${ID}.level`, kept.best);
      Kit.record(ID, kept.best);
    }
    Kit.sfx.win();
    const isLast = level === LEVELS.length - 1;
    if (isLast || earned === 3) Kit.confetti(isLast ? 180 : 110);
    // Called last, so that the round and the kept values are complete when the ending reads them.
    cleared(round);
  }

  // Gives the getter a round from the first moment, before a level is chosen.
  start(0);
  return {
    get round() {
      return round;
    },
    start,
    /** The deal is seen and heard. */
    announce(): void {
      float(`Level ${round.level + 1}`, 0.42, GOLD, 0.55, 1.3);
      for (let tick = 0; tick < Math.min(round.cards.length, 14); tick += 1) {
        Kit.noise({ freq: 2600 + 80 * tick, q: 1, dur: 0.05, vol: 0.05, at: 0.05 * tick });
      }
    },
    flip(place: number): void {
      const card = round.cards[place]!;
      const isEnding = round.doneAt !== Number.POSITIVE_INFINITY;
      if (round.state !== 'play' || round.dealT < round.dealEnd || isEnding) return;
      // A third card need not wait for the wrong pair to close. As this comes before the test for
      // open cards, one of the two can be chosen again at once and becomes the first of a new try.
      if (round.second >= 0) hide();
      if (card.up || card.matched) {
        Kit.tone(220, { type: 'triangle', dur: 0.06, vol: 0.06 });
        return;
      }
      card.up = true;
      flipSound();
      if (round.first < 0) {
        round.first = place;
        return;
      }
      const first = round.first;
      const other = round.cards[first]!;
      // Counts tries and not cards; a first card or an open one costs nothing.
      round.moves += 1;
      if (other.face !== card.face) {
        // Wait 0.3 + 0.8 = 1.1 s, counted down in update: the turn itself, then time to look.
        Object.assign(round, { second: place, combo: 0, waitT: FLIP + OPEN_S });
        after(FLIP, () => {
          other.shakeT = now();
          card.shakeT = now();
          Kit.sfx.nope();
          Kit.shake(4, 0.2);
        });
        return;
      }
      for (const one of [other, card]) Object.assign(one, { matched: true, up: false });
      const combo = round.combo + 1;
      Object.assign(round, { first: -1, combo, bestCombo: Math.max(round.bestCombo, combo) });
      after(FLIP, () => matched(first, place, pointsOf(combo), combo));
      // The last pair sets the end 0.3 + 0.9 = 1.2 s ahead. From here on flip refuses cards, and
      // update calls finish when the time has come.
      if (round.cards.every((one) => one.matched)) round.doneAt = now() + FLIP + LEVEL_ENDS_S;
    },
    move(key: string): void {
      const { cards, cursor } = round;
      const isFound = (card: number) => cards[card]!.matched;
      const next = nextCard(LEVELS[round.level]![0], cursor, key, isFound, cards.length);
      if (next === cursor) return;
      round.cursor = next;
      Kit.sfx.move();
    },
    update(dt: number): void {
      const isPlay = round.state === 'play';
      if (isPlay) round.dealT += dt;
      for (const [place, card] of round.cards.entries()) {
        const goal = card.up || card.matched ? 1 : 0;
        // The step is limited both ways, so a turn takes 0.3 s at any frame rate and stops at its
        // goal: with dt 0.1 a card goes from 0 to 1 in three steps.
        card.f += Kit.clamp(goal - card.f, -dt / FLIP, dt / FLIP);
        const hover = isPlay && place === round.cursor ? 1 : 0;
        card.hover += (hover - card.hover) * Math.min(1, 14 * dt);
        if (Math.abs(hover - card.hover) < 0.01) card.hover = hover;
      }
      if (round.second >= 0) {
        round.waitT -= dt;
        if (round.waitT <= 0) hide();
      }
      // Closes a share of the gap: at dt 0.05 it is 0.4, so 0 runs to 40 on the way to 100. The
      // limit of 1 keeps a long frame from overshooting, and the next line ends the endless
      // approach.
      round.shown += (round.score - round.shown) * Math.min(1, 8 * dt);
      if (Math.abs(round.score - round.shown) < 0.5) round.shown = round.score;
      round.bump = Math.max(0, round.bump - 3 * dt);
      // finish sets the state to clear, so this happens once in a round.
      if (isPlay && now() >= round.doneAt) finish();
    },
  };
}
