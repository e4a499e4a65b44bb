/*
 * Asks planFor what a player should do at chosen minutes around noon, with a small fixed schedule.
 * Each test passes in what the player already holds, as planFor keeps no state between calls. The
 * expected values are the kind of plan, its main content and the seconds until the next look.
 */
import { describe, expect, it } from 'vitest';
import type { ChannelSettings } from '../schedule/schedule.ts';
import { type Airing, type Item, planFor, type Situation } from './airing.ts';

const NOON = Date.parse('2026-05-01T12:00:00Z');
const MINUTE = 60_000;
/** Ten minutes of film, over and over, from midnight on; and a clip for what is missing of it. */
const settings: ChannelSettings = {
  tz: 'UTC',
  videos: [
    { id: 'film', title: 'Film', url: 'film.mp4', secs: 600 },
    { id: 'clip', title: 'Clip', url: 'clip.mp4', secs: 5 },
    { id: 'tube', title: 'Tube', url: 'https://youtu.be/abcdefghijk', secs: 600 },
  ],
  loop: ['film'],
  fillers: ['clip'],
};
/**
 * Noon is 72 whole runs of ten minutes after midnight, so a run of the film begins exactly then.
 */
const film: Item = { url: 'film.mp4', zero: NOON };

/**
 * Takes the first field after show as the content, so the order of fields in a plan matters: a
 * stream must name its item before its airing. A plan of "same" has no other field and gives null.
 */
function plan(minutes: number, airing: Airing = {}, more: Partial<Situation> = {}) {
  const [found, wait] = planFor({
    name: 'Cinema',
    settings,
    now: NOON + minutes * MINUTE,
    airing,
    isFilling: false,
    isStreaming: true,
    runPage: () => undefined,
    ...more,
  });
  const { show, ...what } = found;
  return [show, Object.values(what)[0] ?? null, wait / 1000];
}

it('streams what is on from where it is, and leaves it alone', () => {
  expect(plan(4)).toEqual(['stream', film, 60]);
  expect(plan(4, { scheduled: film })).toEqual(['same', null, 60]);
  // The wait is the time left, here 30 seconds, but at most 60.
  expect(plan(9.5, { scheduled: film })).toEqual(['same', null, 30]);
  expect(plan(4, { scheduled: film }, { isStreaming: false })[0]).toBe('stream');
  // At minute 10 the same file begins anew; its later start makes it another item, so it is
  // streamed again.
  expect(plan(10, { scheduled: film })).toEqual(['stream', { ...film, zero: NOON + 10 * MINUTE }, 60]);
});

describe('an item that ended before its time', () => {
  const ended: Airing = { scheduled: film, ended: film };
  const clip: Item = { url: 'clip.mp4', zero: null };

  it('is filled up with clips', () => {
    expect(plan(9, ended)).toEqual(['stream', clip, 60]);
    expect(plan(9, { ...ended, scheduled: clip }, { isFilling: true })[0]).toBe('same');
    // Only 1.2 seconds are left, less than the 3 that are worth a clip, so the player stays as it
    // is.
    expect(plan(9.98, ended)).toEqual(['same', null, 1.2]);
  });

  it('is started again when it has no length to end at', () => {
    const live: Item = { url: 'live.ts', zero: null };
    const videos = [{ id: 'live', title: 'Live', url: live.url }];
    const slots = [{ time: '12:00', video: 'live' }];
    // Without a length the item has no start to compare, whether it comes from the loop or from a
    // slot. Only its having ended makes the player start it again.
    for (const when of [{ loop: ['live'] }, { slots }]) {
      const more = { settings: { tz: 'UTC', videos, ...when } };
      expect(plan(9, { scheduled: live }, more)[0]).toBe('same');
      expect(plan(9, { scheduled: live, ended: live }, more)).toEqual(['stream', live, 60]);
    }
  });

  it('is not over when it comes on again', () => {
    expect(plan(10.1, ended)).toEqual(['stream', { ...film, zero: NOON + 10 * MINUTE }, 60]);
  });
});

it('says what is the matter when nothing streams', () => {
  const at = (time: string) => ({ ...settings, loop: [], slots: [{ time, video: 'film' }] });
  // Formatted by the machine that runs the test, as the hour shown depends on its locale and time
  // zone.
  const next = new Date(NOON).toLocaleTimeString([], { hour: 'numeric', minute: '2-digit' });
  expect(plan(0, {}, { settings: undefined })).toEqual([
    'message',
    'Cinema is starting. Please wait a moment.',
    5,
  ]);
  expect(plan(-0.5, {}, { settings: at('12:00') })).toEqual([
    'message',
    `Cinema is off air right now. Next: Film at ${next}.`,
    30,
  ]);
  // With nothing to come there is no moment to wait for, so the longest wait applies.
  expect(plan(0, {}, { settings: { ...settings, loop: [] } })).toEqual([
    'message',
    'Cinema is off air right now.',
    60,
  ]);
});

it('shows a run of videos on its page, where there is room for one', () => {
  const tube = { settings: { ...settings, loop: ['tube'] } };
  expect(plan(1, {}, { ...tube, runPage: () => 'run.html' })).toEqual(['page', 'run.html', 60]);
  expect(plan(1, {}, tube)).toEqual([
    'message',
    'Movie trailers and music videos are on now. Open Cinema to watch them.',
    60,
  ]);
});
