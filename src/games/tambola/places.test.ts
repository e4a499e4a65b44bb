/*
 * Checks the places on the stage for ten parties of people and TVs, in a wide and a tall window.
 * `fit` sets the stage first, and the tickets and the layout are asked for afterwards, so that
 * they belong to that window. A second table checks which row of a ticket an announcement may
 * cover.
 */
import { expect, it } from 'vitest';
import type { Rect } from '../kit/input.ts';
import { fit, stage } from '../shared/family/stage.ts';
import { coveredRow, layout, TALL_STAGE, ticketPlaces } from './places.ts';

/**
 * Strict comparisons: rectangles that merely touch don't count as meeting.
 */
const meet = (a: Rect, b: Rect) => a.x < b.x + b.w && b.x < a.x + a.w && a.y < b.y + b.h && b.y < a.y + a.h;

// Who sits there: p a person, t the TV.
it.each(['p', 'pt', 'tp', 'tt', 'pp', 'ptt', 'ppt', 'pttt', 'tppt', 'pppp'])(
  'finds room for the tickets of %s, in wide and in tall windows',
  (party) => {
    for (const [W, H] of [
      [1920, 1080],
      [1080, 1920],
    ] as const) {
      fit(W, H, TALL_STAGE);
      const tickets = ticketPlaces([...party].map((seat) => ({ tv: seat === 't' })));
      expect(tickets).toHaveLength(party.length);
      const { prizes, board, speaker } = layout();
      const others = [prizes, board, { x: speaker.x - 24, y: speaker.y - 24, w: 48, h: 48 }];
      for (const [index, ticket] of tickets.entries()) {
        expect([ticket.x, ticket.y].every((edge) => edge >= 0)).toBe(true);
        expect(ticket.x + ticket.w).toBeLessThanOrEqual(stage().w);
        expect(ticket.y + ticket.h).toBeLessThanOrEqual(stage().h);
        expect(ticket.size).toBeGreaterThan(24);
        // Comparing with the earlier tickets alone tests each pair once.
        for (const other of [...others, ...tickets.slice(0, index)]) expect(meet(ticket, other)).toBe(false);
      }
    }
  },
);

// Each case gives the won rows, the highlighted row, the waiting rows and the expected row. With
// row 0 won, row 2 is the farthest; a highlight there moves the answer to 1.
it.each([
  ['far from the line that was won', [0], undefined, [], 2],
  ['off the highlight', [0], 2, [], 1],
  ['off called numbers that wait for a mark', [0], undefined, [2], 1],
  ['off the won line even where all others wait', [0], undefined, [1, 2], 2],
])('announces a prize %s', (_, won, highlight, waiting, row) => {
  expect(coveredRow(won, { highlight, waiting })).toBe(row);
});
