/*
 * Plays whole matches against a stored page, a mocked view and a fake clock. Each test opens the
 * page with chosen storage, drives the match through its public methods and then looks at the
 * game, the saved records and the calls that reached the view. Storage outlives a second opening
 * within one test and is emptied after it. Time moves only when a test advances it, which lets
 * delayed steps be caught halfway.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { storageOf } from '../../../test/storage.ts';
import { COLUMNS, dailySeed, type Game, newState, STOCK, WASTE, WIN } from './deals.ts';
import { type Match, openMatch, type View } from './match.ts';
import { position, suitUpTo } from './position.ts';
import { openSaved, type Saved } from './saved.ts';

const kept = new Map<string, string>();
let saved: Saved;
let match: Match;
let view: { [Name in keyof View]: ReturnType<typeof vi.fn<View[Name]>> };

/** The page opens with what was kept. */
function openPage(stored: Readonly<Record<string, unknown>> = {}): void {
  for (const [key, value] of Object.entries(stored)) kept.set(key, JSON.stringify(value));
  saved = openSaved();
  view = {
    render: vi.fn(),
    open: vi.fn(),
    toast: vi.fn(),
    blip: vi.fn(),
    landed: vi.fn(),
    shake: vi.fn(),
    mark: vi.fn(),
    clearMarks: vi.fn(),
    dayWon: vi.fn(),
    celebrate: vi.fn(),
  };
  match = openMatch(saved, view);
  // This already calls the view and may deal and save a game, so storage and mocks have to be in
  // place before it.
  match.open();
}

const ALL = ['♠', '♥', '♦', '♣'].map((suit) => suitUpTo(suit, 13));
/** Two cards before the win. */
const nearlyWon = (more: Partial<Game> = {}): Game => ({
  ...position({ found: [suitUpTo('♠', 12), suitUpTo('♥', 12), ...ALL.slice(2)], tab: ['K♠', 'K♥'] }),
  started: true,
  time: 120,
  score: 500,
  ...more,
});

beforeEach(() => {
  // The last evening of a January, so that one more daily win can complete the month.
  vi.useFakeTimers({ now: new Date(2027, 0, 31, 20) });
  vi.stubGlobal('localStorage', storageOf(kept));
  vi.stubGlobal('document', { hidden: false });
});
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
  kept.clear();
});

it('goes on where the page was closed, and deals anew when what was kept is damaged', () => {
  openPage({ 'tsl.game': nearlyWon() });
  expect(match.game).toEqual(nearlyWon());
  expect(view.open).toHaveBeenCalledWith(false);

  // Gives the king of spades the id of another card, so that one card is there twice and one is
  // lacking.
  const twice = nearlyWon();
  twice.tab[0]![0]!.id = 0;
  const damaged = [
    twice,
    nearlyWon({ won: true }),
    nearlyWon({ tab: [] }),
    { ...nearlyWon(), draw: 2 },
    'x',
    null,
  ];
  for (const game of damaged) {
    openPage({
      'tsl.game': game,
      'tsl.stats': { played: 3, won: 'many' },
      'tsl.prefs': { draw: 3, table: 'pink' },
    });
    // Without the preference for winnable deals the seed comes from the clock, which stands still
    // here and can be computed again.
    expect(match.game).toMatchObject({ started: false, draw: 3, seed: Date.now() % 2147483647 });
    // Records are mended field by field: the good count of 3 stays, while the unusable win count
    // and table colour fall back to their defaults.
    expect([saved.stats.played, saved.stats.won, saved.prefs.table]).toEqual([3, 0, 'green']);
  }
});

it('takes moves back, but not the clock', () => {
  openPage();
  match.startGame(7920);
  // Doesn't count, because the clock starts with the first move. Of the three ticks two remain.
  match.tick();
  match.draw();
  match.tick();
  match.tick();
  match.draw();
  expect([match.game.moves, match.game.time]).toEqual([2, 2]);
  match.doUndo();
  match.doUndo();
  // One more than there were moves: with nothing left to take back it must change nothing.
  match.doUndo();
  expect(match.game).toEqual({ ...newState(7920, 1), time: 2 });
  expect(match.canUndo).toBe(false);
  // A game without a move isn't lost.
  match.newDeal();
  expect(saved.stats.played).toBe(0);
  match.draw();
  match.restart();
  expect(saved.stats.played).toBe(1);
});

it('counts a win once, with its bonus, and the day that it completes', () => {
  const day = (date: number) => [`2027-01-${String(date).padStart(2, '0')}`, { time: 1, score: 1 }];
  const others = Object.fromEntries(Array.from({ length: 30 }, (_, index) => day(index + 1)));
  openPage({ 'tsl.game': nearlyWon({ daily: '2027-01-31' }), 'tsl.daily': others });
  // The first king goes home at once, the second after 95 ms, and the celebration follows 350 ms
  // later, well within the second that is advanced below.
  match.autoFinish();
  vi.advanceTimersByTime(1000);
  expect(match.game).toMatchObject({ won: true, score: 520, bonus: 5833, final: 6353, trophy: true });
  expect(openSaved().stats).toEqual({ played: 1, won: 1, best: 6353, fastest: 120 });
  expect(saved.days.info('2027-01-31')).toEqual({ time: 120, score: 6353 });
  expect(view.celebrate).toHaveBeenCalledTimes(1);
  // A won game is already counted, so leaving it must not add a loss.
  match.newDeal();
  expect(saved.stats.played).toBe(1);
});

it('keeps nothing of a game that another one has replaced', () => {
  openPage({ 'tsl.game': nearlyWon() });
  match.autoFinish();
  match.newDeal();
  // A copy, because the match changes its game in place and a mere reference would always equal
  // itself.
  const fresh = structuredClone(match.game);
  vi.advanceTimersByTime(5000);
  expect([match.game, match.autoing]).toEqual([fresh, false]);

  openPage({ 'tsl.game': nearlyWon() });
  // Now the win is complete and only the celebration is still waiting when the new deal comes.
  for (const from of COLUMNS.slice(0, 2)) match.smartMove(from, 0);
  expect(match.game.won).toBe(true);
  match.newDeal();
  vi.advanceTimersByTime(5000);
  expect(view.celebrate).not.toHaveBeenCalled();
});

it('walks through the hints, and begins again after a move', () => {
  openPage();
  match.startGame(7920);
  const marks = () => view.mark.mock.calls.map(([held]) => held[0]?.from);
  for (let press = 0; press < 12; press += 1) match.hint();
  // Drawing is the last hint of a round, so the first mark on the stock gives the round's length.
  const round = marks().indexOf(STOCK) + 1;
  expect(marks().slice(round, 2 * round)).toEqual(marks().slice(0, round));
  match.draw();
  match.hint();
  // The ace that was drawn.
  expect(marks().at(-1)).toEqual(WASTE);
});

it('hands out the winning deals of each draw mode in turn, and one deal a day to everyone', () => {
  openPage({ 'tsl.prefs': { winnable: true }, 'tsl.winNext': { 1: 599, 3: 7 } });
  expect(match.game).toMatchObject({ seed: WIN[1][599], win: 599, draw: 1 });
  // After number 599 the count starts again at 0.
  match.newDeal();
  expect(match.game).toMatchObject({ seed: WIN[1][0], win: 0 });
  // The match reads this same object at each deal, so the change needs no further call. Draw three
  // has a count of its own, which still stands at 7.
  saved.prefs.draw = 3;
  match.newDeal();
  expect(match.game).toMatchObject({ seed: WIN[3][7], win: 7, draw: 3 });
  // The draw mode given here wins over the preference of 3, and the restart below has to keep it.
  match.startGame(dailySeed('2027-01-31'), false, { daily: '2027-01-31', draw: 1 });
  match.restart();
  expect(match.game).toMatchObject({ daily: '2027-01-31', draw: 1, seed: dailySeed('2027-01-31') });
  expect(view.toast).toHaveBeenLastCalledWith('Same deal, try again');
});
