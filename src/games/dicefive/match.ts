// A game in play: whose turn it is, the throws of a turn, the box that ends it, and the computer's steps.
import type { Random } from '../base/chance.ts';
import { after } from '../base/clock.ts';
import type { Family } from '../shared/family/family.ts';
import { burst, float } from '../shared/family/stage.ts';
import type { Player } from '../shared/seats/seats.ts';
import { openDice } from './dice.ts';
import { cellOf, MIDDLE } from './layout.ts';
import {
  bonusOf,
  type Card,
  ENOUGH,
  emptyCard,
  FIVE_ALIKE,
  LARGE_STRAIGHT,
  openBoxes,
  ROUNDS,
  scoresOf,
  totalOf,
  UPPER,
  upperOf,
} from './rules.ts';
import { ALL_DICE, bestBox, HINT, planHolds, tvBox, tvHolds } from './tv.ts';

/**
 * Runs a game from the first turn to the ranking. A turn goes from phase "turn" to "rolling" and
 * back with each throw, then to "after" once a box is scored, and a second later next starts
 * another turn or ends the game in "idle". update drives this along with the dice, the gliding
 * totals and the computer's steps. People and computer players go through the same roll, toggle
 * and score, so the checks in there hold for both.
 */
const GOLD = '#ffd23f';
/**
 * Stands for no box and no plan. 0 won't do, as it is the first box and also the plan to keep no
 * die.
 */
const NONE = -1;
export const ROLLS = 3;
/** The place of the button behind the dice. */
export const BUTTON = 5;

export interface Match {
  cards: Card[];
  /** The totals on the screen, on their way to the real ones. */
  totals: number[];
  seat: number;
  round: number;
  phase: 'idle' | 'turn' | 'rolling' | 'after';
  rollsLeft: number;
  hasRolled: boolean;
  /** For beginners: the best box, and the dice to keep. */
  bestBox: number;
  keep: number;
  /** The highlight: on the dice and the button behind them, or on the card. */
  area: 'dice' | 'card';
  place: number;
  box: number;
  /** "0 points here?" has been asked. */
  asks: boolean;
}

interface MatchOptions {
  family: Family;
  random: Random;
  ended(ranking: { player: Player; score: number; note?: string }[]): void;
}

export type MatchPlay = ReturnType<typeof openMatch>;

export function openMatch({ family, random, ended }: MatchOptions) {
  const dice = openDice(random);
  const match: Match = {
    cards: [],
    totals: [],
    seat: 0,
    round: 1,
    phase: 'idle',
    rollsLeft: 0,
    hasRolled: false,
    bestBox: NONE,
    keep: NONE,
    area: 'dice',
    place: BUTTON,
    box: 0,
    asks: false,
  };
  /** Seconds until the computer's next step, and what it means to do. */
  const tv = { wait: 0, keep: NONE, box: NONE };
  // Seconds in the phase "after".
  let sinceScored = 0;
  /** Counts games: what follows a move later must not reach the next one. */
  let game = 0;

  const player = () => family.players[match.seat]!;
  const card = () => match.cards[match.seat]!;
  const forgetHints = () => Object.assign(match, { bestBox: NONE, keep: NONE, asks: false });

  function begin(seat: number): void {
    Object.assign(match, {
      seat,
      phase: 'turn',
      rollsLeft: ROLLS,
      hasRolled: false,
      area: 'dice',
      place: BUTTON,
    });
    forgetHints();
    Object.assign(tv, { wait: 1.2, keep: NONE, box: NONE });
    dice.free();
    const round = `Round ${match.round} of ${ROUNDS}`;
    family.announce(player(), family.players.length > 1 ? round : `${round}  ·  aim high!`);
  }

  function roll(): void {
    // The phase check also stops a second throw while the dice are still in the air.
    if (!match.rollsLeft || match.phase !== 'turn') return;
    if (dice.all.every(({ held }) => held)) {
      Kit.sfx.nope();
      float('Let go of a die to roll', { x: MIDDLE.x, y: 300 }, { size: 44, color: '#ffe066' });
      return;
    }
    // Done only once the throw is certain, so a refused one leaves the advice on the screen.
    forgetHints();
    // The plan was made for the old values; the next step has to make a new one.
    tv.keep = NONE;
    Object.assign(match, { rollsLeft: match.rollsLeft - 1, hasRolled: true, phase: 'rolling' });
    dice.roll();
  }

  function cheer(): void {
    const scores = scoresOf(dice.values);
    if (scores[FIVE_ALIKE]) {
      float('Five of a kind!', MIDDLE, { size: 80, color: GOLD, big: true, life: 1.6 });
      Kit.sfx.win();
      for (const die of dice.all) burst(die, GOLD, 12);
      Kit.shake(10, 0.3);
    } else if (scores[LARGE_STRAIGHT]) {
      float('Large straight!', MIDDLE, { size: 64, color: '#7dffb0' });
      Kit.sfx.chime();
    }
  }

  /** Where the highlight comes to the card. */
  function toCard(): void {
    const first = openBoxes(card())[0]!;
    match.area = 'card';
    // Beginners start on the best box, everybody else on the topmost open one.
    match.box = family.skill === 0 && match.bestBox !== NONE ? match.bestBox : first;
    match.asks = false;
  }

  function landed(): void {
    match.phase = 'turn';
    // Has to be known before toCard, which puts a beginner's highlight on it.
    match.bestBox = bestBox(card(), dice.values);
    cheer();
    tv.wait = 0.7;
    // A computer player needs only the pause set above; highlight and advice are for people.
    if (player().tv) return;
    if (!match.rollsLeft) toCard();
    else if (family.skill === 0) match.keep = planHolds(card(), dice.values, match.rollsLeft, HINT, random);
  }

  function toggle(place: number): void {
    const die = dice.all[place]!;
    die.held = !die.held;
    match.asks = false;
    const [pitch, vol, slide] = die.held ? [760, 0.14, 1.3] : [520, 0.1, 0.8];
    Kit.tone(pitch, { type: 'triangle', dur: 0.08, vol, slide });
  }

  function score(box: number): void {
    // A box can be filled once, and only with dice that were thrown in this turn and lie still.
    // After scoring, the phase is "after", so a second press does nothing.
    if (card()[box] !== null || !match.hasRolled || match.phase !== 'turn') return;
    // Read before the points are entered. Comparing it with the sum afterwards shows the one score
    // that crosses the line, so the bonus is celebrated once.
    const before = upperOf(card());
    const points = scoresOf(dice.values)[box]!;
    card()[box] = points;
    const seats = family.players.length;
    const cell = cellOf(box, match.seat, seats);
    if (points) {
      burst(cell, player().colour, 16);
      float(`+${points}`, cell, { size: 54, color: points >= 30 ? GOLD : '#ffffff' });
      // The sound rises with the points up to step 4: 30 points give 2.5, rounded to 3, and 50
      // give 4.
      Kit.sfx.clear(Math.min(4, Math.round(points / 12)));
    } else {
      float('0', cell, { size: 50, color: '#c8d0ff' });
      Kit.sfx.drop();
    }
    if (box < UPPER && before < ENOUGH && upperOf(card()) >= ENOUGH) {
      const { x, y } = cellOf('bonus', match.seat, seats);
      const now = game;
      after(0.35, () => {
        if (now !== game) return;
        float('Bonus +35!', { x: x - 120, y }, { size: 66, color: GOLD, big: true, life: 1.6 });
        Kit.sfx.chime();
      });
    }
    Object.assign(match, { area: 'dice', place: BUTTON, asks: false, phase: 'after' });
    sinceScored = 0;
  }

  function next(): void {
    const isLast = match.seat === family.players.length - 1;
    // The round is over when the last seat has scored. The check below then sees the new number
    // and either begins at seat 0 or ends the game.
    if (isLast) match.round += 1;
    if (match.round <= ROUNDS) {
      begin(isLast ? 0 : match.seat + 1);
      return;
    }
    match.phase = 'idle';
    const ranking = family.players.map((player, seat) => {
      const card = match.cards[seat]!;
      return { player, score: totalOf(card), ...(bonusOf(card) && { note: 'bonus +35' }) };
    });
    // Players with equal scores stay in the order of their seats, as the sort is stable.
    ended(ranking.sort((a, b) => b.score - a.score));
  }

  /** One step that can be followed from the sofa. */
  function tvStep(): void {
    // Each call does one thing and returns, and what is still to do is read from the state: throw
    // first, then plan, then move one die per call until they match the plan. Then comes another
    // throw, or, if all dice are to be kept, the choice of a box and at last the score.
    if (!match.hasRolled) {
      roll();
      return;
    }
    if (tv.box !== NONE) {
      score(tv.box);
      return;
    }
    const values = dice.values;
    if (tv.keep === NONE) tv.keep = tvHolds(family.skill, card(), values, match.rollsLeft, random);
    if (tv.keep !== ALL_DICE) {
      // Bit n of the plan stands for die n: a plan of 5 keeps dice 0 and 2. The first die that
      // differs is switched, and when none does, it is time to throw.
      const other = dice.all.findIndex(({ held }, die) => held !== Boolean(tv.keep & (1 << die)));
      if (other < 0) roll();
      else {
        toggle(other);
        tv.wait = 0.32;
      }
      return;
    }
    // Choosing and scoring are two steps, so the highlight rests on the box for 0.85 seconds
    // before the points go in.
    tv.box = tvBox(family.skill, card(), values, random);
    Object.assign(match, { area: 'card', box: tv.box });
    tv.wait = 0.85;
  }

  return {
    match,
    dice,
    roll,
    toggle,
    score,
    toCard,
    start(): void {
      // Makes a bonus message still waiting from the game before drop itself.
      game += 1;
      match.cards = family.players.map(emptyCard);
      match.totals = family.players.map(() => 0);
      match.round = 1;
      begin(0);
    },
    update(dt: number): void {
      dice.update(dt);
      for (const [seat, card] of match.cards.entries()) {
        const left = totalOf(card) - match.totals[seat]!;
        // At 60 frames a second a tenth of the gap closes per frame, so 30 new points begin with a
        // step of 3. Under 0.3 it jumps to the exact total, which it would otherwise only
        // approach.
        match.totals[seat]! += Math.abs(left) < 0.3 ? left : left * Math.min(1, 6 * dt);
      }
      if (match.phase === 'rolling') {
        // The dice have been moved just above, so a landing is dealt with in the same frame.
        if (!dice.isRolling) landed();
      } else if (match.phase === 'after') {
        sinceScored += dt;
        if (sinceScored > 1) next();
      } else if (match.phase === 'turn' && player().tv) {
        tv.wait -= dt;
        // The wait runs on during an announcement, but the step is held back until that has gone.
        if (tv.wait <= 0 && !family.isAnnouncing) tvStep();
      }
    },
  };
}
