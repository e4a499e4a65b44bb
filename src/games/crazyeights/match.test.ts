import { expect, it, vi } from 'vitest';
import { rng } from '../base/chance.ts';
import { tick } from '../base/clock.ts';
import { clamp } from '../base/numbers.ts';

/** Whatever is to be seen or heard, nobody sees or hears it. */
const silent: unknown = new Proxy(() => silent, { get: () => silent });
/**
 * These must be real, as the match uses the result of `clamp` as an index into a hand.
 */
const known = { W: 1920, H: 1080, clamp };
vi.stubGlobal('Kit', new Proxy(known, { get: (kit, name) => Reflect.get(kit, name) ?? silent }));
vi.stubGlobal('document', silent);

/**
 * Imported only now, since effects.ts reads `tone` and `noise` from `Kit` as it loads; a static
 * import would run before the stubs.
 */
const { openMatch } = await import('./match.ts');

const spot = () => ({ x: 0, y: 0 });
const places = { deck: spot, pile: spot, seat: spot, arrival: spot, inHand: spot };
/**
 * Shared by both tests, so the clock never runs backwards.
 */
let time = 0;

it('says what a card did until the banner of the next turn has gone', () => {
  const { match, start, update, isAsked, playChosen } = openMatch({
    speed: 1,
    random: rng(3),
    places,
    ended() {},
  });
  const runTo = (look: () => boolean) => {
    while (!look()) {
      time += 1 / 60;
      tick(time);
      update(1 / 60);
    }
  };
  start([false, true].map((tv, seat) => ({ name: tv ? 'TV' : 'You', seat, colour: '#fff', tv })) as never, 0);
  runTo(isAsked);
  // Makes the highlighted card a sure fit that reverses: rank 1 in the suit on the table.
  match.hands[0]![match.at] = { ...match.hands[0]![match.at]!, rank: 1, suit: match.top!.suit };
  playChosen();
  runTo(() => match.phase === 'turn');
  let said = '';
  // Keeps the last text seen before the player is asked.
  runTo(() => {
    if (isAsked()) return true;
    said = match.message.text;
    return false;
  });
  expect([said, match.message.text]).toEqual([
    'Reverse with two players: go again!',
    expect.stringMatching(/^(Match|No card)/),
  ]);
});

it('has all 52 cards at the end of each game, also of one that shuffles its pile anew', () => {
  const ended = vi.fn();
  const { match, flights, start, update } = openMatch({
    speed: 4,
    random: rng(3),
    places,
    ended,
  });
  const players = ['Ali', 'Sara', 'Bilal'].map((name, seat) => ({ name, seat, colour: '#fff', tv: true }));
  let shuffles = 0;
  for (let game = 1; game <= 12; game += 1) {
    start(players as never, 0);
    while (ended.mock.calls.length < game) {
      const { length } = match.deck;
      time += 1 / 60;
      tick(time);
      update(1 / 60);
      // Outside the deal the deck grows only when `take` shuffles the pile into it.
      if (match.phase !== 'deal' && match.deck.length > length) shuffles += 1;
    }
    const held = [...match.hands, match.deck, match.pile].reduce((sum, { length }) => sum + length, 0);
    // A card in the air is in no hand, deck or pile, so the flights count too.
    expect(held + flights.count).toBe(52);
  }
  expect(shuffles).toBeGreaterThan(0);
});
