/*
 * Checks how the section's state is read from the store, repaired and written back. Each test
 * starts with an empty store and a stubbed system language, then compares the state in memory with
 * what `get` or a fresh `readState` finds.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import { get, set, storage } from '../frame/store.ts';
import { deleteProfile, readState, recordStars, saveHifz, saveProfile } from './state.ts';

beforeEach(() => {
  storage.clear();
  vi.stubGlobal('navigator', { language: 'UR-pk' });
});

it('starts with one learner, in the language of the system, and writes no choice that nobody made', () => {
  const state = readState();
  expect(state).toMatchObject({ lang: 'ur', textSize: 30, translations: ['ur'], lastRead: undefined });
  expect(get('quran.profiles')).toEqual([{ id: state.profile.id, name: '', color: 0 }]);
  expect([get('quran.profile'), get('quran.language')]).toEqual([state.profile.id, undefined]);
});

it('keeps the choices of an earlier version, and reads what is damaged as never chosen', () => {
  set('quran.translation', 'Both');
  // The row without an id is dropped. As 'gone' then matches no learner, the first one left, 'a',
  // is selected.
  set('quran.profiles', [{ name: 'nobody' }, { id: 'a', name: 'Hania' }]);
  set('quran.profile', 'gone');
  set('quran.textSize', 500);
  set('quran.lastRead', ['2', null]);
  expect(readState()).toMatchObject({
    translations: ['ur', 'en'],
    profile: { id: 'a', name: 'Hania', color: 0 },
    textSize: 64,
    lastRead: undefined,
  });
  // The old choice is translated at each reading; the new key stays unwritten until somebody
  // picks.
  expect(get('quran.translations')).toBeUndefined();
});

it('keeps what each learner has reached apart, and forgets it with the learner', () => {
  const state = readState();
  const [first] = state.profiles;
  recordStars(state, 3, 2);
  // Trimming leaves 53 characters, of which 24 are kept. The colour is 1 because one learner
  // existed before.
  saveProfile(state, undefined, `  ${'Yusuf '.repeat(9)}`);
  const second = state.profile;
  expect([second.name.length, second.color, state.stars]).toEqual([24, 1, {}]);
  recordStars(state, 3, 3);
  // One star doesn't beat the three already kept, so nothing is written.
  recordStars(state, 3, 1);
  saveHifz(state, [{ surah: 1, from: 1, to: 7, learnedOn: 1, lastReview: 1 }]);
  saveProfile(state, second, 'Yusuf');
  expect(readState()).toMatchObject({ profile: { name: 'Yusuf' }, stars: { 3: 3 }, hifz: [{ surah: 1 }] });

  // `second` still has its old name, but learners are matched by id. Selecting the first one again
  // loads its own stars.
  deleteProfile(state, second);
  expect([state.profile, state.stars]).toEqual([first, { 3: 2 }]);
  expect([get(`quran.stars.${second.id}`), get(`quran.hifz.${second.id}`)]).toEqual([undefined, undefined]);
  // Nobody would be left, so the call returns before it changes anything.
  deleteProfile(state, first!);
  expect(state.profiles).toEqual([first]);
});
