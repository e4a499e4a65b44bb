// The programme cards over an own channel's picture, as the window draws them.
import { afterAll, beforeAll, expect, it } from 'vitest';
import type { ChannelSettings } from '../src/ui/schedule/schedule.ts';
import { type Program, startProgram, until } from './program.ts';
import { openAlone } from './screen.ts';

let program: Program;
beforeAll(async () => {
  // Fixes the time zone and the language, so that a slot at 13:15 reads "1:15 PM" on whatever
  // machine the test runs.
  program = await startProgram({ env: { TZ: 'UTC', LANG: 'en_US.UTF-8' } });
  // The cards get their clock and channel from the window object whenever they ask, so a test
  // changes both without mounting them anew. The callback also sets isSeen, which tells shows that
  // the cards have asked since the last change.
  await openAlone(
    program,
    `import { mountCards } from './schedule/cards.ts';
     const stage = document.createElement('div');
     stage.style.cssText = 'position: relative; width: 1000px; height: 560px';
     document.body.append(stage);
     Date.now = () => window.moment;
     mountCards(stage, () => {
       window.isSeen = true;
       return window.channel ?? null;
     });`,
  );
});
afterAll(() => program.stop());

const video = (id: string, title: string, minutes: number) => ({ id, title, url: id, secs: minutes * 60 });
const slot = (time: string, id: string) => ({ time, video: id });
/**
 * At 12:08 the first show is still on, as it runs from 11:55 to 12:25. Of the four slots three are
 * listed, and the fourth becomes "+1 more today". The tags in a title must appear as plain
 * letters.
 */
const DRAMAS: ChannelSettings = {
  name: 'Dramas',
  tz: 'UTC',
  videos: [video('a', 'Long Road', 30), video('b', '<b>Mirza</b>', 90), video('c', 'News', 10)],
  slots: [slot('11:55', 'a'), slot('13:15', 'b'), slot('15:00', 'c'), slot('16:00', 'c')],
};
const BILINGUAL: ChannelSettings = { ...DRAMAS, name: 'Urdu', bilingual: true, logoCorner: 'bl' };
const NOTHING: ChannelSettings = { tz: 'UTC', videos: [video('live', 'Live', 0)], loop: ['live'] };

/** Waits until these cards are up, given as their side and their lines. */
async function shows(channel: ChannelSettings | null, time: string, expected: readonly string[]) {
  // isSeen is reset in the same step that sets channel and moment. Set apart from them, it could
  // be raised by a look at the old values.
  const now = { channel, moment: Date.parse(`2026-06-10T${time}Z`), isSeen: false };
  await program.page.evaluate((now) => Object.assign(window, now), now);
  let seen: string[] = [];
  const look = async () => {
    seen = await program.page.evaluate(() => {
      // What was up before may look the same.
      if (!(window as { isSeen?: boolean }).isSeen) return ['not looked at yet'];
      // Gives one flat list: for each card its side, then the text of each line. The narrow space
      // that a formatted time may have before "PM" becomes a plain one.
      return [...document.querySelectorAll('.bt-card.show')].flatMap((card) => [
        card.classList.contains('right') ? 'right' : 'left',
        ...[...card.children].map((line) => (line.textContent ?? '').replace(/\u202f/g, ' ')),
      ]);
    });
    return seen.join('\n') === expected.join('\n');
  };
  // When the wait runs out, the last cards seen are compared with the expected ones, so the
  // failure shows the difference and not just that time was up.
  await until(look, `the cards of ${time}`).catch(() => expect(seen).toEqual(expected));
}

it("tells of today's shows and of what comes next, on the side that the logo leaves free", async () => {
  const today = ['TODAY ON DRAMAS', 'NOWLong Road', '1:15 PM<b>Mirza</b>', '3:00 PMNews+1 more today'];
  await shows(DRAMAS, '12:08:05', ['left', ...today]);
  // From 12:08:25 to 13:15 it is 66 minutes and 35 seconds, shown as 67 minutes: 1 h 7 min.
  const next = ['UP NEXT', '<b>Mirza</b>', '1:15 PM · in 1 h 7 min', 'Later: 3:00 PM  News'];
  await shows(DRAMAS, '12:08:25', ['left', ...next]);
  // Another channel at the same moment.
  await shows(BILINGUAL, '12:08:25', [
    'right',
    'UP NEXT  ·  اگلا پروگرام',
    '<b>Mirza</b>',
    '1:15 PM · in 1 h 7 min',
    'Later · بعد میں: 3:00 PM  News',
  ]);
  await shows(BILINGUAL, '12:08:10', [
    'right',
    'TODAY ON URDU  ·  آج کے پروگرام',
    'NOW · ابھیLong Road',
    '1:15 PM<b>Mirza</b>',
    '3:00 PMNews+1 more today · آج مزید 1',
  ]);
  // At this very moment DRAMAS has a card up, so an empty screen here is due to the channel: one
  // with a loop and no slots, one that isn't active, or none.
  for (const channel of [NOTHING, { ...DRAMAS, active: false }, null]) await shows(channel, '12:08:25', []);
});
