// The course of a match: who acts when, what is said and heard, and that it goes on where it was left.
import type { Random } from '../base/chance.ts';
import { openTimers } from '../shared/page/timers.ts';
import { isRushed, noteOutcome, playsItself } from './automation.ts';
import { estimate, type Suggestion, suggestBid } from './bidding.ts';
import { type Card, SNAME } from './cards.ts';
import { type Choice, choose } from './choice.ts';
import type { MatchEnd, Progress, Settings } from './progress.ts';
import {
  bid,
  deal,
  type Hand,
  isNil,
  isPlayedOut,
  legal,
  playCard,
  type Result,
  scoreHand,
  suitToFollow,
  takeTrick,
  winning,
} from './rules.ts';
import { forgetMatch, readMatch, saveMatch } from './saved.ts';
import { type Match, type Seat, seatAfter, type Team, teamOf } from './seats.ts';
import type { Sound } from './sounds.ts';

/** How long things take, in milliseconds. */
const PACE = {
  afterDeal: 600,
  bid: 700,
  afterBid: 500,
  afterBidding: 900,
  card: 720,
  afterCard: 250,
  fullTrick: 950,
  afterTrick: 450,
  afterLastTrick: 700,
  back: 500,
  backToFullTrick: 600,
  automatic: 100,
} as const;
const SPEEDS = { normal: 1, fast: 0.55, rushed: 0.05 } as const;
/** What all times are multiplied by. */
export const speedOf = ({ speed }: Settings): number => SPEEDS[isRushed() ? 'rushed' : speed];

const SPECIAL_EVERY = 4;
const SPECIAL_LEVELS = 4;
/** Tricks that make a player speak up, and bids that fill the table. */
const [STRONG, FULL] = [5.5, 13];

const PARTNER = 2;
const WORDS = {
  strong: ['Strong cards!', 'Ooh, nice hand', "Let's go!"],
  cut: ['Cut!', 'Trumped!', 'Mine!'],
  praise: ['Shabash!', 'Well played!', 'Nice one!'],
} as const;

/** What shows the match. */
export interface View {
  renderAll(): void;
  dealAnim(): void;
  flyIn(seat: Seat, card: Card): void;
  /** The cards of the trick go to its winner. */
  collect(winner: Seat): void;
  clearTrick(): void;
  drawTrickStatic(): void;
  say(seat: Seat, text: string): void;
  sfx(sound: Sound): void;
  toast(text: string): void;
  showVS(): void;
  showBid(): void;
  hideBid(): void;
  focusHand(): void;
  showSummary(results: readonly [Result, Result], winner: Team | undefined): void;
}

export interface Game {
  readonly m: Match;
  /** None until the first deal. */
  readonly h: Hand | undefined;
  /** A full trick lies on the table: nobody plays. */
  readonly busy: boolean;
  /** The viewer may play a card. */
  readonly isPlaying: boolean;
  readonly isBidding: boolean;
  readonly isUnderWay: boolean;
  /** Goes on with the match that was left, or begins one. */
  open(): void;
  newMatch(): void;
  /** Leaves this match for another: that counts as a loss. */
  giveUp(): void;
  dealHand(): void;
  placeBid(p: Seat, amount: number): void;
  play(p: Seat, card: Card): void;
  /** Plays a card of the viewer's, or says why not. */
  tryPlay(id: string): void;
  /** The match is over, and its result is shown. */
  endMatch(winner: Team): MatchEnd;
  adviseBid(): Suggestion;
  adviseCard(): Choice;
}

export function openGame(progress: Progress, view: View, random: Random): Game {
  const { profile } = progress;
  /** At most one step waits. */
  const next = openTimers();
  const upTo = (most: number) => Math.floor((most + 1) * random());
  const oneOf = (words: readonly string[]) => words[upTo(words.length - 1)] as string;
  let m = newRecord();
  let h: Hand | undefined;
  let busy = false;
  const save = () => saveMatch({ m, h: h ?? null });
  /** Who has taken the last trick has the turn, but no card. */
  const isTurn = (phase: Hand['phase']) =>
    h?.phase === phase && h.turn === 0 && !busy && h.hands[0].length > 0;

  function later(act: () => void, pace: keyof typeof PACE): void {
    next.drop();
    next.after(PACE[pace] * speedOf(profile.settings), act);
  }

  function newRecord(): Match {
    const { matches, settings } = profile;
    const special = matches > 0 && matches % SPECIAL_EVERY === 0;
    const { level } = progress;
    const opponent = () => Math.max(1, level + upTo(4) - 1 + (special ? SPECIAL_LEVELS : 0));
    return {
      no: matches,
      special,
      scores: [0, 0],
      bags: [0, 0],
      dealer: upTo(3) as Seat,
      handNo: 0,
      target: settings.target,
      over: false,
      diff: special ? 'hard' : settings.diff,
      lv: [level, opponent(), level + upTo(2), opponent()],
    };
  }

  function newMatch(): void {
    next.drop();
    busy = false;
    profile.matches += 1;
    progress.saveProf();
    m = newRecord();
    h = undefined;
    save();
    view.hideBid();
    view.clearTrick();
    view.renderAll();
    view.showVS();
  }

  function dealHand(): void {
    busy = false;
    m.handNo += 1;
    m.dealer = seatAfter(m.dealer);
    const dealt = deal(m.dealer, random);
    h = dealt;
    save();
    view.clearTrick();
    view.dealAnim();
    view.renderAll();
    view.sfx('card');
    const pleased = ([1, 2, 3] as const).find(
      (seat) => estimate(dealt.hands[seat]).t >= STRONG && random() < 0.6,
    );
    if (pleased) view.say(pleased, oneOf(WORDS.strong));
    later(step, 'afterDeal');
  }

  /** Lets whose turn it is act. The viewer is waited for. */
  function step(): void {
    if (!h || m.over || h.phase === 'done') return;
    // The page may have been closed right after the last trick.
    if (isPlayedOut(h)) {
      endHand();
      return;
    }
    view.renderAll();
    const [hand, p] = [h, h.turn];
    const waits = p === 0 && !playsItself();
    if (hand.phase === 'bid') {
      if (waits) view.showBid();
      else later(() => placeBid(p, suggestBid(hand, p, m.diff, random).bid), p ? 'bid' : 'automatic');
    } else if (waits) view.focusHand();
    else later(() => play(p, choose(hand, p, p ? m.diff : 'hard', random).c), p ? 'card' : 'automatic');
  }

  function placeBid(p: Seat, amount: number): void {
    if (h?.phase !== 'bid' || h.turn !== p) return;
    bid(h, amount);
    view.sfx('bid');
    view.say(p, amount ? `Bid ${amount}` : 'Nil!');
    const isComplete = !h.bids.includes(null);
    const all = h.bids.reduce<number>((sum, one) => sum + (one ?? 0), 0);
    if (isComplete && all >= FULL && random() < 0.7) view.say(PARTNER, 'Big round!');
    save();
    view.renderAll();
    later(step, isComplete ? 'afterBidding' : 'afterBid');
  }

  function play(p: Seat, card: Card): void {
    if (h?.phase !== 'play' || h.turn !== p || busy || !legal(h, p).includes(card)) return;
    // Before the hand closes up: the card leaves from its place in it.
    view.flyIn(p, card);
    playCard(h, card);
    busy = h.trick.length === 4;
    view.sfx('card');
    save();
    view.renderAll();
    if (busy) later(finishTrick, 'fullTrick');
    else later(step, 'afterCard');
  }

  function tryPlay(id: string): void {
    const card = h?.hands[0].find((own) => own.id === id);
    if (!h || !card || !isTurn('play')) return;
    if (legal(h, 0).includes(card)) {
      play(0, card);
      return;
    }
    const suit = suitToFollow(h, 0);
    view.toast(suit ? `You must follow ${SNAME[suit]}.` : 'Spades are not broken yet. Lead another suit.');
  }

  /** What the table says to a trick. */
  function comment(hand: Hand, winner: Seat, isCut: boolean): void {
    if (winner !== 0 && isCut && random() < 0.35) view.say(winner, oneOf(WORDS.cut));
    else if (winner === 0 && random() < 0.22) view.say(PARTNER, oneOf(WORDS.praise));
    if (isNil(hand, winner) && hand.tricks[winner] === 1) {
      view.say(teamOf(winner) === 0 ? 1 : PARTNER, 'Nil broken!');
    }
  }

  function finishTrick(): void {
    if (!h) return;
    const { seat, card } = winning(h.trick);
    const isCut = card.s === 's' && h.trick[0]?.card.s !== 's';
    takeTrick(h);
    if (seat === 0) {
      progress.goal('tricks');
      if (card.id === 's14') progress.goal('aceS');
      if (isCut) progress.goal('cut');
    }
    comment(h, seat, isCut);
    view.sfx(teamOf(seat) === 0 ? 'win' : 'lose');
    view.collect(seat);
    busy = false;
    save();
    if (isPlayedOut(h)) later(endHand, 'afterLastTrick');
    else later(step, 'afterTrick');
  }

  function endHand(): void {
    if (!h) return;
    const { results, winner } = scoreHand(m, h);
    const [us, them] = results;
    progress.endHand(us, them);
    save();
    view.renderAll();
    view.sfx(us.made && !them.made ? 'cheer' : us.set ? 'set' : 'win');
    view.showSummary(results, winner);
  }

  function goOn(): void {
    view.renderAll();
    if (!h || h.phase === 'done') dealHand();
    else {
      view.drawTrickStatic();
      busy = h.trick.length === 4;
      if (busy) later(finishTrick, 'backToFullTrick');
      else later(step, 'back');
    }
    view.toast('Welcome back. Your match is where you left it.');
  }

  return {
    get m() {
      return m;
    },
    get h() {
      return h;
    },
    get busy() {
      return busy;
    },
    get isPlaying() {
      return isTurn('play');
    },
    get isBidding() {
      return isTurn('bid');
    },
    get isUnderWay() {
      return h !== undefined && !m.over;
    },
    open() {
      const saved = readMatch();
      if (!saved) {
        newMatch();
        return;
      }
      m = saved.m;
      h = saved.h ?? undefined;
      goOn();
    },
    newMatch,
    giveUp() {
      if (h && !m.over) {
        profile.losses += 1;
        progress.saveProf();
      }
      newMatch();
    },
    dealHand,
    placeBid,
    play,
    tryPlay,
    endMatch(winner) {
      const end = progress.endMatch(winner, m.special);
      forgetMatch();
      view.renderAll();
      noteOutcome({ won: end.won, scores: [...m.scores], hands: m.handNo });
      return end;
    },
    adviseBid: () => suggestBid(h as Hand, 0, m.diff, random),
    adviseCard: () => choose(h as Hand, 0, 'hard', random),
  };
}
