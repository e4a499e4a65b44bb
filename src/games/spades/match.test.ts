/*
 * Plays real matches against a mocked view, on fake time and a storage held in a map. Each test
 * opens a page, deals, and lets `playUntil` run the waiting steps and the viewer's moves up to the
 * moment it wants to look at. Opening a page again keeps the map but drops timers, progress, view
 * and game, which is how closing and returning is acted out. Since the view does nothing, the
 * tests themselves deal and end the match where the sheets would.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { storageOf } from '../../../test/storage.ts';
import { rng } from '../base/chance.ts';
import { type Game, openGame, type View } from './match.ts';
import { openProgress, type Progress } from './progress.ts';
import { readMatch } from './saved.ts';

const kept = new Map<string, string>();
/**
 * Stands in for `document`: a flag and an event target are enough for hiding the page.
 */
const page = Object.assign(new EventTarget(), { hidden: false });
let game: Game;
let progress: Progress;
let view: { [Name in keyof View]: ReturnType<typeof vi.fn<View[Name]>> };

/** The page opens with what was kept. */
function openPage(stored: Readonly<Record<string, unknown>> = {}): void {
  // Entries not named here stay as the page before left them.
  for (const [key, value] of Object.entries(stored)) kept.set(key, JSON.stringify(value));
  // Steps still waiting belong to the page that was closed and must not act on the new one.
  vi.clearAllTimers();
  progress = openProgress({ levelUp() {}, goalDone() {} });
  // New mocks for each page, so the counts of calls start from zero after reopening.
  view = {
    renderAll: vi.fn(),
    dealAnim: vi.fn(),
    flyIn: vi.fn(),
    collect: vi.fn(),
    clearTrick: vi.fn(),
    drawTrickStatic: vi.fn(),
    say: vi.fn(),
    sfx: vi.fn(),
    toast: vi.fn(),
    showVS: vi.fn(),
    showBid: vi.fn(),
    hideBid: vi.fn(),
    focusHand: vi.fn(),
    showSummary: vi.fn(),
  };
  game = openGame(progress, view, rng(5));
  game.open();
}

const stored = (key: string) => JSON.parse(kept.get(key) ?? 'null');

/** Steps until then, with a viewer who follows all advice. */
function playUntil(isThere: () => boolean): void {
  // The condition is checked before the first step and after each one. Waiting timers go first;
  // only when none is left does the viewer deal, bid or play, so no move overtakes a step under
  // way.
  for (let step = 0; !isThere(); step += 1) {
    // Ends a match in which neither timers nor advice bring the condition about, instead of
    // looping for ever.
    if (step > 5000) throw new Error('The match stands still');
    if (vi.getTimerCount()) vi.advanceTimersToNextTimer();
    else if (game.h?.phase === 'done') game.dealHand();
    else if (game.isBidding) game.placeBid(0, game.adviseBid().bid);
    else game.tryPlay(game.adviseCard().c.id);
  }
}

beforeEach(() => {
  vi.useFakeTimers({ now: new Date(2027, 0, 31, 20) });
  // `window` and `parent` are the same object, as in a page that is not framed.
  vi.stubGlobal('window', globalThis);
  vi.stubGlobal('document', page);
  vi.stubGlobal('parent', globalThis);
  vi.stubGlobal('localStorage', storageOf(kept));
});
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
  // Otherwise the next test would go on with this one's match instead of beginning its own.
  kept.clear();
});

it('plays a whole match, which can be left after every step', () => {
  openPage({ 'spades.profile': { settings: { target: 250 } } });
  // Opening without a kept match ends at `showVS`, a mock here, so nobody else deals.
  game.dealHand();
  playUntil(() => {
    // Runs between all steps, so a step that changes the match or the hand without saving it fails
    // here.
    if (!game.m.over) expect(readMatch()).toEqual({ m: game.m, h: game.h });
    if (game.isPlaying) expect(game.adviseCard().c).toBeDefined();
    return game.m.over;
  });
  const { scores, handNo, special } = game.m;
  expect(special).toBe(false);
  expect(progress.profile.hands).toBe(handNo);
  // The second argument is the winner, undefined as long as the match goes on.
  const [, winner] = view.showSummary.mock.lastCall!;
  expect(winner).toBe(scores[0] > scores[1] ? 0 : 1);
  game.endMatch(winner!);
  expect(kept.has('spades.match')).toBe(false);
  // Either side may win, so only the sum is certain.
  expect(progress.profile.wins + progress.profile.losses).toBe(1);
});

it('goes on where the page was closed', () => {
  openPage();
  game.dealHand();
  playUntil(() => game.h?.turn === 0);
  // The turn passes to the viewer before the step that shows the bids has run. This is longer than
  // any single pace, and afterwards nothing moves until the viewer bids.
  vi.advanceTimersByTime(2000);
  expect(view.showBid).toHaveBeenCalledTimes(1);

  openPage();
  expect(view.toast).toHaveBeenCalledWith('Welcome back. Your match is where you left it.');
  // The pace `back`: the step after returning shows the bids again.
  vi.advanceTimersByTime(500);
  expect(view.showBid).toHaveBeenCalledTimes(1);

  playUntil(() => game.busy);
  openPage();
  expect(view.drawTrickStatic).toHaveBeenCalled();
  // `busy` is not saved; it is worked out again from the four cards in the trick.
  expect(game.busy).toBe(true);
  // The pace `backToFullTrick`, after which the trick goes to its winner.
  vi.advanceTimersByTime(600);
  expect(view.collect).toHaveBeenCalledTimes(1);

  // Right after the last trick, before it is scored.
  playUntil(() => game.h!.played.length === 52 && !game.busy);
  // The hand is played out but its phase is not yet `done`, so the next step has to score it.
  openPage();
  vi.advanceTimersByTime(500);
  expect(view.showSummary).toHaveBeenCalledTimes(1);

  // Now the hand was saved as scored, and reopening deals the second one at once.
  openPage();
  expect([game.m.handNo, game.h?.phase]).toEqual([2, 'bid']);
});

it('stands still while the page is out of sight', () => {
  openPage();
  game.dealHand();
  // Stops right after the card, with the whole wait for the next player still ahead.
  playUntil(() => game.h!.played.length === 1);
  const hide = (hidden: boolean) => {
    page.hidden = hidden;
    page.dispatchEvent(new Event('visibilitychange'));
  };
  hide(true);
  vi.advanceTimersByTime(60_000);
  expect(game.h!.played).toHaveLength(1);
  hide(false);
  // 250 after a card and 720 for the next make 970, so exactly one more card falls within this
  // time.
  vi.advanceTimersByTime(1000);
  expect(game.h!.played).toHaveLength(2);
});

it('begins anew when what was kept is damaged', () => {
  openPage();
  game.dealHand();
  // One trick is taken and two cards lie in the second, so there is a trick to damage as well.
  playUntil(() => game.h!.played.length === 6);
  const whole = kept.get('spades.match') as string;
  // Each breaks one rule: a card too few, a card held twice, a seat that does not exist, a turn
  // that does not fit the trick, a bid missing during play, a score that is no number, an unknown
  // difficulty.
  const damages: ((saved: { m: Game['m']; h: NonNullable<Game['h']> }) => void)[] = [
    ({ h }) => h.hands[1].pop(),
    ({ h }) => Object.assign(h.hands[1][0]!, h.hands[2][0]),
    ({ h }) => Object.assign(h.trick[0]!, { seat: 5 }),
    ({ h }) => Object.assign(h, { turn: (h.turn + 1) % 4 }),
    ({ h }) => Object.assign(h, { bids: [1, 2, null, 4] }),
    ({ m }) => Object.assign(m, { scores: [0, null] }),
    ({ m }) => Object.assign(m, { diff: 'hardest' }),
  ];
  for (const damage of damages) {
    // Parsed anew each time, so that damages do not add up.
    const saved = JSON.parse(whole);
    damage(saved);
    openPage({ 'spades.match': saved });
    // `showVS` is called for a new match only. The text of the function tells which damage slipped
    // through.
    expect(view.showVS, String(damage)).toHaveBeenCalledTimes(1);
  }
  // The counterpart: the same match undamaged is taken up, so it was the damage that was refused.
  openPage({ 'spades.match': JSON.parse(whole) });
  expect(view.showVS).not.toHaveBeenCalled();
});

it('says why a card cannot be played, and waits', () => {
  openPage();
  game.dealHand();
  playUntil(() => game.isPlaying && game.h!.trick.length > 0 && !game.h!.broken);
  // However long the viewer hesitates, no card is played for them.
  vi.advanceTimersByTime(5000);
  const { h } = game;
  const led = h!.trick[0]!.card.s;
  const other = h!.hands[0].find(({ s }) => s !== led)!;
  // `h` is the live hand, so a copy is needed to show that the refusal changed nothing.
  const before = structuredClone(h);
  game.tryPlay(other.id);
  expect(view.toast).toHaveBeenCalledWith(expect.stringMatching(/^You must follow \w+\.$/));
  expect(h).toEqual(before);

  // Leading leaves no suit to follow, which brings the other message.
  playUntil(() => game.isPlaying && !game.h!.trick.length && !game.h!.broken);
  game.tryPlay(game.h!.hands[0].find(({ s }) => s === 's')!.id);
  expect(view.toast).toHaveBeenLastCalledWith('Spades are not broken yet. Lead another suit.');
});

it('drops the steps of a match that is given up, which counts as lost', () => {
  // Opening makes this match 3 and giving up makes the next one 4, the fourth being special.
  openPage({ 'spades.profile': { matches: 2 } });
  game.dealHand();
  // Past the 600 after the deal, so the bidding has begun when the match is given up.
  vi.advanceTimersByTime(700);
  game.giveUp();
  expect(vi.getTimerCount()).toBe(0);
  expect(game.h).toBeUndefined();
  expect(stored('spades.profile')).toMatchObject({ losses: 1, matches: 4 });
  expect(game.m).toMatchObject({ no: 4, special: true, diff: 'hard' });
  // `hard` holds for the special match alone; the viewer's own setting stays.
  expect(progress.profile.settings.diff).toBe('normal');
});
