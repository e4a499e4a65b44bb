// A round of the quiz: what is asked, locked in, judged and won, and the time that each of it takes.
import type { Point } from '../kit/input.ts';
import { anything, readStored, table, toWhole } from '../shared/screens/stored.ts';
import { type Layout, layOut } from './layout.ts';
import type { Question } from './questions.ts';
import { CATS, drawRound, mixAnswers, pointsFor, TIME, TOTAL } from './rules.ts';
import { sounds } from './sounds.ts';

/**
 * It prefixes the stored keys, so changing it would lose the players' best scores and their last
 * category.
 */
const ID = 'vazavaze';
export const [GREEN, RED, GOLD] = ['#22c55e', '#ef3b3b', '#ffc53d'] as const;

/** Under words before the footlights. */
export const PLATE = 'rgba(10,6,48,0.7)';

type State = 'menu' | 'intro' | 'ask' | 'locked' | 'reveal' | 'results';

/** Points on their way to the score. */
interface Flyer {
  from: Point;
  /** 0 at the start, 1 on arrival. */
  t: number;
  pts: number;
  done: boolean;
}

/**
 * The whole state of the game in one object that is changed in place. The functions of `openRound`
 * write to it, the screen sets the cursors, the pause and the layout, and the drawing reads it.
 */
export interface Quiz {
  layout: Layout;
  state: State;
  /** Seconds in this state. */
  phaseT: number;
  /** The page was hidden in the middle of a round: it waits for the player. */
  paused: boolean;
  menuCursor: number;
  catIx: number;

  round: readonly Question[];
  /**
   * Counted from 0, as a place in `round`.
   */
  num: number;
  q?: Question;
  answers: readonly string[];
  rightIx: number;
  cursor: number;
  /** −1 when the time ran out. */
  picked: number;
  timeLeft: number;
  lastPts: number;

  score: number;
  /** The score on the screen follows the real one. */
  shown: number;
  /** 1 when points land, then less. */
  bump: number;
  correct: number;
  streak: number;
  bestStreak: number;
  results: boolean[];
  newBest: boolean;
  flyers: Flyer[];
  bests: Record<string, number>;
}

/** Seconds of the card's turn, of the drum roll, and of a verdict. */
const [INTRO_S, LOCKED_S, REVEAL_S] = [0.95, 0.65, 2.1] as const;
const FLIGHT_S = 0.75;
/** A flyer is gone at this share of its way, and a little later. */
const GONE = 1.2;
/**
 * `pointsFor` reaches 140 with 12 seconds left, so fast means locked in within the first three.
 */
const FAST = 140;

/** The verdict on the answer is that it is right. */
export const isRight = ({ state, picked, rightIx }: Quiz): boolean =>
  state === 'reveal' && picked === rightIx;

const middle = ({ x, y, w, h }: { x: number; y: number; w: number; h: number }): Point => ({
  x: x + w / 2,
  y: y + h / 2,
});

export function openRound() {
  const bests = readStored(`${ID}.best`, table(anything), {});
  // The stored value may be anything, so it is made whole and kept within the list: after the last
  // category is removed, a stored 5 would become 4.
  const catIx = Kit.clamp(toWhole(Kit.store.get<unknown>(`${ID}.cat`, 0)), 0, CATS.length - 1);
  const quiz: Quiz = {
    layout: layOut(1280, 720),
    state: 'menu',
    phaseT: 0,
    paused: false,
    menuCursor: catIx,
    catIx,
    round: [],
    num: 0,
    answers: [],
    rightIx: 0,
    cursor: 0,
    picked: -1,
    timeLeft: TIME,
    lastPts: 0,
    score: 0,
    shown: 0,
    bump: 0,
    correct: 0,
    streak: 0,
    bestStreak: 0,
    results: [],
    newBest: false,
    flyers: [],
    bests: Object.fromEntries(CATS.map(({ id }) => [id, Math.max(0, toWhole(bests[id]))])),
  };
  /** The last whole second that has ticked. */
  let tickSec = TIME;

  const topBest = () => Math.max(...Object.values(quiz.bests));
  const report = () => Kit.record(ID, topBest());

  // Changes of state must go through here: the time limits in `update` compare `phaseT`, which has
  // to start from 0 in each state.
  function setState(state: State): void {
    quiz.state = state;
    quiz.phaseT = 0;
  }

  // Everything that belongs to one question is reset here, while the score and the streak carry
  // over. The countdown waits for `ask`, so the turn of the card costs no time.
  function ask(num: number): void {
    const q = quiz.round[num]!;
    Object.assign(quiz, { num, q, ...mixAnswers(q, Math.random), cursor: 0, picked: -1, timeLeft: TIME });
    tickSec = TIME;
    setState('intro');
    sounds.whoosh();
  }

  function start(): void {
    quiz.catIx = quiz.menuCursor;
    Kit.store.set(`${ID}.cat`, quiz.catIx);
    quiz.round = drawRound(CATS[quiz.catIx]!.topic, Math.random);
    Object.assign(quiz, { score: 0, shown: 0, bump: 0, correct: 0, streak: 0, bestStreak: 0 });
    Object.assign(quiz, { results: [], newBest: false, flyers: [] });
    // `ask` reads `quiz.round`, so the round has to be drawn first.
    ask(0);
    sounds.start();
  }

  function lockIn(slot: number): void {
    // Only the first choice counts: it leaves `ask`, which also stops the clock, and later presses
    // return here.
    if (quiz.state !== 'ask') return;
    quiz.picked = quiz.cursor = slot;
    quiz.lastPts = pointsFor(quiz.timeLeft);
    setState('locked');
    sounds.lock();
  }

  function say(text: string, color: string, size: number, life: number): void {
    const { W, u, card } = quiz.layout;
    Kit.float(text, W / 2, middle(card).y + 6 * u, { color, size: size * u, life, big: true });
  }

  function praise(): void {
    const { streak, lastPts } = quiz;
    // A streak goes before speed, so a fast third right answer in a row is praised for the streak.
    if (streak >= 3) {
      say(`🔥 ${streak} in a row!`, '#ff9b3d', 78, 1.4);
      sounds.streak();
    } else if (lastPts >= FAST) say('Lightning fast!', '#7de8ff', 78, 1.3);
    else say('Correct!', '#7dff9b', 92, 1.2);
  }

  function reveal(): void {
    const { picked, rightIx, layout, lastPts } = quiz;
    // The state has to change before the judgement, because `isRight` is false outside `reveal`.
    setState('reveal');
    const isWon = isRight(quiz);
    quiz.results.push(isWon);
    if (isWon) {
      quiz.correct += 1;
      quiz.streak += 1;
      quiz.bestStreak = Math.max(quiz.bestStreak, quiz.streak);
      sounds.right();
      const from = middle(layout.btn[rightIx]!);
      Kit.burst(from.x, from.y, GREEN, 26, 1.1);
      Kit.burst(from.x, from.y, GOLD, 14, 0.9);
      // The points aren't in the score yet; `fly` adds them when the flyer lands.
      quiz.flyers.push({ from, t: 0, pts: lastPts, done: false });
      praise();
      return;
    }
    quiz.streak = 0;
    sounds.wrong();
    Kit.shake(8, 0.3);
    // Without a choice there is no button to burst from, and −1 must not be used as a place in
    // `btn`.
    if (picked < 0) {
      say("Time's up!", '#ffb23f', 78, 1.2);
      return;
    }
    const { x, y } = middle(layout.btn[picked]!);
    Kit.burst(x, y, RED, 12, 0.7);
    say('Not quite!', '#ff8a8a', 78, 1.2);
  }

  function finish(): void {
    const { score, correct, bests } = quiz;
    const { id } = CATS[quiz.catIx]!;
    setState('results');
    // Compared before the old best is overwritten. An equal score, or a score of 0, isn't a new
    // best.
    quiz.newBest = score > bests[id]!;
    if (quiz.newBest) {
      bests[id] = score;
      Kit.store.set(`${ID}.best`, bests);
    }
    report();
    // Fewer than 5 right is also where `starsFor` gives no star, so the sound agrees with the
    // panel.
    if (correct < TOTAL / 2) {
      Kit.sfx.over();
      return;
    }
    Kit.sfx.win();
    Kit.confetti(correct >= 9 ? 180 : 110);
  }

  function toMenu(): void {
    Kit.settle();
    setState('menu');
    quiz.menuCursor = quiz.catIx;
    // Points still in flight are dropped, not paid.
    quiz.flyers = [];
  }

  function fly(dt: number): void {
    const { u, score } = quiz.layout;
    for (const flyer of quiz.flyers) {
      flyer.t += dt / FLIGHT_S;
      // A flyer stays in the list from 1 to 1.2, about 0.15 s after landing, and `done` keeps it
      // from paying again in those frames.
      if (flyer.t < 1 || flyer.done) continue;
      flyer.done = true;
      quiz.score += flyer.pts;
      quiz.bump = 1;
      Kit.burst(score.x + 70 * u, score.y, GOLD, 16, 0.8);
      sounds.points();
    }
    quiz.flyers = quiz.flyers.filter(({ t }) => t <= GONE);
  }

  function countDown(dt: number): void {
    quiz.timeLeft = Math.max(0, quiz.timeLeft - dt);
    const second = Math.ceil(quiz.timeLeft);
    // Going from 5.01 to 4.99 seconds changes the rounded second from 6 to 5 and ticks. It ticks
    // once for each new second from 5 to 1, and not at 0, where the verdict sounds.
    if (second !== tickSec && second >= 1 && second <= 5) sounds.tick(second);
    tickSec = second;
    if (quiz.timeLeft === 0) reveal();
  }

  function update(dt: number): void {
    // The shown score closes a share of the gap each frame: from 0 towards 150 at 1/60 s it gains
    // 22.5. The limit of 1 stops a long frame from overshooting, and the next line ends the
    // endless approach.
    quiz.shown += (quiz.score - quiz.shown) * Math.min(1, 9 * dt);
    if (Math.abs(quiz.score - quiz.shown) < 0.5) quiz.shown = quiz.score;
    quiz.bump = Math.max(0, quiz.bump - 3 * dt);
    // A pause stops the clock, the flyers and the change of states, but the shown score above
    // still settles.
    if (quiz.paused) return;

    quiz.phaseT += dt;
    fly(dt);
    const { state, phaseT } = quiz;
    if (state === 'intro' && phaseT >= INTRO_S) setState('ask');
    else if (state === 'ask') countDown(dt);
    else if (state === 'locked' && phaseT >= LOCKED_S) reveal();
    else if (state === 'reveal' && phaseT >= REVEAL_S && !quiz.flyers.length) {
      // The branch waits for the last flyer to go, so `finish` compares a score that includes the
      // points of the last question.
      if (quiz.num + 1 < quiz.round.length) ask(quiz.num + 1);
      else finish();
    }
  }

  if (topBest() > 0) report();
  return { quiz, start, lockIn, toMenu, update };
}
