/*
 * Checks the promo rotation and the make-up of one break with hand-built sponsors, so no list is
 * fetched or stored. The last table passes each case through planBreak and compares only the ids,
 * in playing order.
 */
import { expect, it } from 'vitest';
import { planBreak, promoEntry, promos } from './plan.ts';
import type { Sponsor } from './sponsors.ts';

/**
 * The promo entry only fills the remaining fields; clearing popupVideo is what makes this a
 * picture to planBreak.
 */
const sponsor = (id: string, fields: Partial<Sponsor> = {}): Sponsor => ({
  ...promoEntry(0),
  id,
  video: '',
  popupVideo: false,
  videoSecs: 0,
  ...fields,
});
const video = (id: string, videoSecs: number) =>
  sponsor(id, { video: 'https://v', popupVideo: true, videoSecs });

it('plays every montage six times and every ad five times in a round', () => {
  expect(promos.slice(0, 9).map(([file]) => file.slice(4, -4))).toEqual([
    ...['montage-1', 'montage-2', 'ad-1', 'montage-3', 'montage-4', 'ad-2'],
    ...['montage-5', 'montage-1', 'ad-3'],
  ]);
  const files = promos.map(([file]) => file);
  // A Set keeps first appearances in order, so the counts follow montage 1, 2, ad 1, montage 3, 4,
  // ad 2, montage 5, ad 3. Of 45 turns, 30 go to five montages and 15 to three ads.
  const counts = [...new Set(files)].map((file) => files.filter((other) => other === file).length);
  expect(counts).toEqual([6, 6, 5, 6, 6, 5, 6, 5]);
});

// Turns 0, 2, 5 and 8 are promos of 20, 30, 44 and 60 seconds.
it.each([
  [
    'a booked video that is due, and a picture behind it',
    [video('v', 30), sponsor('p')],
    true,
    0,
    ['v', 'p'],
  ],
  ['no second video', [video('v', 30), video('w', 30)], true, 0, ['v', 'w']],
  ['no picture after a video of 50 s', [video('v', 50), sponsor('p')], true, 0, ['v']],
  ['a promo when no video is due', [video('v', 30), sponsor('p')], false, 0, ['promo:0', 'p']],
  ['one picture after a short promo', [sponsor('p'), sponsor('q')], true, 2, ['promo:2', 'p']],
  ['no picture after a long promo', [sponsor('p')], true, 5, ['promo:5']],
  ['the promo alone without sponsors', [], true, 8, ['promo:8']],
])('%s', (_name, sponsors, isDue, turn, ids) => {
  // A 30-second promo leaves room for floor(30 / 20) = 1 picture, a 44-second one for none.
  const planned = planBreak(sponsors, isDue, () => promoEntry(turn));
  expect(planned.map(({ id }) => id)).toEqual(ids);
});
