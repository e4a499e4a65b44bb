// A game of charades: the set-up, whose turn it is, its countdown and its clock, the scores.
import { after } from '../base/clock.ts';
import { anything, readStored, table, toWhole } from '../shared/screens/stored.ts';
import { readAuto } from '../shared/seats/auto.ts';
import { type Layout, layOut } from './layout.ts';
import {
  type Entry,
  newTurn,
  openDeck,
  ROUNDS,
  SKILLS,
  skipWord,
  TEAM_COLORS,
  type Turn,
  takeWord,
  undoPress,
} from './rules.ts';
import { sounds } from './sounds.ts';
import { CATS } from './words.ts';

/**
 * Runs the whole game on one mutable match object, which the screens read and in places set
 * themselves. The path is menu, ready, count, play, summary, then ready for the next team or over
 * after the last turn; setState makes each step and restarts stateT. Presses reach gotIt, skipIt
 * and undo, while update moves the clock, the countdown and the flying cards. The deck lives in
 * the closure beside match, and startGame opens it anew. With auto on, update also makes the
 * presses.
 */
const ID = 'vidaziro';

export type State = 'menu' | 'ready' | 'count' | 'play' | 'summary' | 'over';

/** A card that flies off. */
interface Gone {
  word: Entry;
  t: number;
  got: boolean;
}

export interface Match {
  layout: Layout;
  state: State;
  /** Seconds of the game in this state. */
  stateT: number;

  /** 1 is practice. */
  teams: number;
  /** Indexes of the number of rounds and of the skill; the category from 1 on, or 0 for all. */
  roundsIx: number;
  skill: number;
  catIx: number;
  /** Where the highlight is, in the menu and at the end. */
  menuRow: number;
  overBtn: number;

  /**
   * One total for each team, by its index; empty until the first game starts.
   */
  scores: number[];
  team: number;
  /** From 1. */
  round: number;
  nRounds: number;
  gamesDone: number;

  turn: Turn;
  timeLeft: number;
  best: number;
  newBest: boolean;
  /** The card on the screen comes in, from 0 to 1. */
  cardAnim: number;
  outgoing: Gone[];
}

export const COUNT_S = 3;
const GONE_S = 0.6;
/** A turn with so many points is cheered. */
const GOOD_TURN = 5;
/** When a game that plays by itself goes on. */
const GOES_ON = { ready: 1.5, summary: 2.5, over: 4 } as const;
const PRESSES_S = 3;

export const isPractice = ({ teams }: Match): boolean => teams === 1;
export const colourOf = ({ team }: Match): string => TEAM_COLORS[team]!;
/**
 * Teams count from 0 and rounds from 1: with 3 teams and 3 rounds this is team 2 in round 3.
 */
export const isLastTurn = ({ team, teams, round, nRounds }: Match): boolean =>
  team === teams - 1 && round === nRounds;

export type Game = ReturnType<typeof openMatch>;

/**
 * The returned functions close over match and deck and need no "this", so callers may take them
 * out of the object and hand them on singly.
 */
export function openMatch() {
  const auto = readAuto(4);
  const setup = readStored(`${ID}.setup`, table(anything), {});
  // Stored values may be anything, so each is made whole and clamped. Teams of 0 become 2 before
  // the clamp, which leaves a stored 1 as practice. The category may reach CATS.length, one past
  // the last index, because 0 stands for all.
  const match: Match = {
    layout: layOut(1280, 720),
    state: 'menu',
    stateT: 0,
    teams: Kit.clamp(toWhole(setup.teams) || 2, 1, TEAM_COLORS.length),
    roundsIx: Kit.clamp(toWhole(setup.rounds), 0, ROUNDS.length - 1),
    skill: Kit.clamp(toWhole(Kit.store.get<unknown>(`${ID}.skill`, 0)), 0, SKILLS.length - 1),
    catIx: Kit.clamp(toWhole(setup.cat), 0, CATS.length),
    menuRow: 4,
    overBtn: 0,
    scores: [],
    team: 0,
    round: 1,
    nRounds: ROUNDS[0],
    gamesDone: 0,
    turn: { turnScore: 0, skipsUsed: 0, history: [] },
    timeLeft: 0,
    best: Math.max(0, toWhole(Kit.store.get<unknown>(`${ID}.best`, 0))),
    newBest: false,
    cardAnim: 0,
    outgoing: [],
  };
  let deck = openDeck(0, 0, Math.random);
  /** The last second that was heard. */
  let lastTick = -1;
  let pressedAt = 0;

  function setState(state: State): void {
    match.state = state;
    match.stateT = 0;
  }

  function saveSetup(): void {
    const { teams, roundsIx, catIx, skill } = match;
    Kit.store.set(`${ID}.setup`, { teams, rounds: roundsIx, cat: catIx });
    Kit.store.set(`${ID}.skill`, skill);
  }

  function startGame(): void {
    saveSetup();
    const { teams, roundsIx, catIx, skill } = match;
    deck = openDeck(catIx, skill, Math.random);
    const scores = Array.from({ length: teams }, () => 0);
    Object.assign(match, { scores, team: 0, round: 1, nRounds: ROUNDS[roundsIx], newBest: false });
    setState('ready');
    Kit.sfx.pick();
  }

  function startCountdown(): void {
    setState('count');
    // update would take 3 for a new second in its next frame, so it is noted here and sounded at
    // once.
    lastTick = COUNT_S;
    sounds.count();
  }

  function startTurn(): void {
    setState('play');
    match.turn = newTurn(deck);
    Object.assign(match, { timeLeft: SKILLS[match.skill]!.time, outgoing: [], cardAnim: 0 });
    lastTick = -1;
    // Goes back together with stateT. A 57 left from the last turn would keep auto play from
    // pressing until second 60.
    pressedAt = 0;
    sounds.go();
  }

  function say(text: string, x: number, y: number, color: string, size: number): void {
    const { W, u, cardY } = match.layout;
    Kit.float(text, W / 2 + x * u, cardY + y * u, { color, size: size * u, life: 1 });
  }

  function sendOff(word: Entry, got: boolean): void {
    match.outgoing.push({ word, t: 0, got });
    match.cardAnim = 0;
  }

  // The word can be missing during play too, and then there is nothing to score or skip.
  const isActing = () => match.state === 'play' && match.turn.word !== undefined;

  function gotIt(): void {
    if (!isActing()) return;
    const { W, cardY, card } = match.layout;
    // Not over the next word: the actor reads it at once.
    const y = cardY - card.h / 2;
    // The old word is sent off before takeWord works on the turn; the other way round the wrong
    // card could fly.
    sendOff(match.turn.word!, true);
    takeWord(match.turn, deck);
    Kit.burst(W / 2, y, '#7dffb0', 26, 1.1);
    Kit.burst(W / 2, y, '#ffd23f', 18, 0.9);
    Kit.burst(W / 2, y, colourOf(match), 12, 0.8);
    say('+1', 7, -1.8, '#7dffb0', 1.4);
    sounds.ding();
  }

  function skipIt(): void {
    if (!isActing()) return;
    sendOff(match.turn.word!, false);
    const taken = skipWord(match.turn, deck, SKILLS[match.skill]!);
    sounds.skip();
    if (taken) say(`-${taken}`, 5, -2, '#ff8a8a', 1.1);
  }

  function undo(): void {
    // undoPress changes the turn, so the state is asked first. A missing word doesn't stop an
    // undo, unlike gotIt and skipIt.
    if (match.state !== 'play' || !undoPress(match.turn, deck)) {
      Kit.sfx.nope();
      return;
    }
    match.cardAnim = 0;
    sounds.undo();
    say('Undo', -7.5, -1.8, '#c9d6ff', 0.8);
  }

  function timeUp(): void {
    const { turn, team, scores, best } = match;
    sounds.buzz();
    Kit.shake(6, 0.3);
    scores[team]! += turn.turnScore;
    // A tie is no new best: with a best of 2, a turn of 2 changes nothing and a turn of 3 is
    // stored and reported.
    match.newBest = turn.turnScore > best;
    if (match.newBest) {
      match.best = turn.turnScore;
      Kit.store.set(`${ID}.best`, match.best);
      Kit.record(ID, match.best);
    }
    // The next turn opens with it.
    if (turn.word) deck.back(turn.word);
    delete turn.word;
    setState('summary');
    if (!match.newBest && turn.turnScore < GOOD_TURN) return;
    Kit.confetti(match.newBest ? 120 : 60);
    Kit.sfx.win();
  }

  function afterSummary(): void {
    // Two fingers at once: the second would pass over a team.
    if (match.state !== 'summary') return;
    if (isLastTurn(match)) {
      match.gamesDone += 1;
      match.overBtn = 0;
      setState('over');
      Kit.confetti(180);
      Kit.sfx.win();
      return;
    }
    // With 3 teams, team 2 is followed by (2 + 1) % 3 = 0, and that wrap opens the next round. The
    // last turn has already left above, so round stays within nRounds.
    match.team = (match.team + 1) % match.teams;
    if (match.team === 0) match.round += 1;
    setState('ready');
  }

  /** True in the frame in which another second begins. */
  function isNewSecond(second: number): boolean {
    const isNew = second !== lastTick;
    lastTick = second;
    return isNew;
  }

  function runTurn(dt: number): void {
    match.timeLeft = Math.max(0, match.timeLeft - dt);
    const second = Math.ceil(match.timeLeft);
    // isNewSecond stands first so that it notes the second in every frame. With 10.02 seconds left
    // the ceiling is 11 and silent; with 9.98 it is 10 and the first tick sounds.
    if (isNewSecond(second) && second >= 1 && second <= 10) sounds.tick(second);
    if (match.timeLeft === 0) {
      timeUp();
      return;
    }
    if (!auto.on || match.stateT - pressedAt <= PRESSES_S) return;
    pressedAt = match.stateT;
    const chance = Math.random();
    if (chance < 0.65) gotIt();
    else if (chance < 0.92) skipIt();
    else undo();
  }

  function goOn(): void {
    const { state, stateT } = match;
    if (state === 'ready' && stateT > GOES_ON.ready) startCountdown();
    else if (state === 'summary' && stateT > GOES_ON.summary) afterSummary();
    else if (state === 'over' && stateT > GOES_ON.over) startGame();
  }

  function update(frame: number): void {
    const dt = frame * auto.speed;
    match.stateT += dt;
    // The cards move by the real frame, not by dt, so a faster game doesn't hurry them. At 3.2 a
    // second the new card is in after about 0.31 seconds.
    match.cardAnim = Math.min(1, match.cardAnim + 3.2 * frame);
    for (const card of match.outgoing) card.t += frame / GONE_S;
    match.outgoing = match.outgoing.filter(({ t }) => t < 1);
    if (match.state === 'count') {
      // 3 during the first second, then 2, then 1. After 3 seconds it is 0, which is silent, and
      // the turn starts in the same frame.
      const left = COUNT_S - Math.floor(match.stateT);
      if (isNewSecond(left) && left > 0) sounds.count();
      if (match.stateT >= COUNT_S) startTurn();
    } else if (match.state === 'play') runTurn(dt);
    else if (auto.on) goOn();
  }

  if (auto.on) {
    Object.assign(match, { teams: 2, roundsIx: 0, skill: 1 });
    after(0.3, () => {
      if (match.state === 'menu') startGame();
    });
  }
  if (match.best > 0) Kit.record(ID, match.best);

  return {
    match,
    saveSetup,
    startGame,
    startCountdown,
    gotIt,
    skipIt,
    undo,
    afterSummary,
    toMenu() {
      Kit.settle();
      setState('menu');
    },
    update,
  };
}
