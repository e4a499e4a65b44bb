/*
 * Drives createSpeaker with a fake speech system: `start` hands it voices, `tell` changes them
 * later, and the tests send the utterance events by hand. The speaker sets its timer as it is
 * created and builds utterances from the global class, so `start` puts fake timers and the stub in
 * place first.
 */
import { afterEach, expect, it, vi } from 'vitest';
import { createSpeaker } from './speaker.ts';

class Utterance extends EventTarget {
  text: string;
  constructor(text: string) {
    super();
    this.text = text;
  }
}

/** A system's speech whose voices the test names. */
class FakeSpeech extends EventTarget {
  voices: string[] = [];
  said: (Utterance & { lang?: string; rate?: number })[] = [];
  getVoices = () => this.voices.map((lang) => ({ lang }));
  speak = (utterance: Utterance) => void this.said.push(utterance);
  /**
   * Cut speech ends in an error event. The replaced utterance's callback would run here if `stop`
   * hadn't cleared `current` before cancelling.
   */
  cancel = () => void this.said.at(-1)?.dispatchEvent(new Event('error'));
  tell(...voices: string[]) {
    this.voices = voices;
    this.dispatchEvent(new Event('voiceschanged'));
  }
}

function start(...voices: string[]) {
  vi.useFakeTimers();
  vi.stubGlobal('SpeechSynthesisUtterance', Utterance);
  const speech = new FakeSpeech();
  speech.voices = voices;
  return { speech, speaker: createSpeaker(speech as unknown as SpeechSynthesis) };
}
afterEach(() => vi.unstubAllGlobals());

// 'AR_SA' matches in capitals and with an underscore; 'arn' fails because a letter follows 'ar'.
it.each([
  [['en-US', 'AR_SA'], 'ready'],
  [['ar'], 'ready'],
  [['arn', 'en'], 'noArabic'],
  [[], 'starting'],
])('with the voices %j it is %s', (voices, status) => {
  expect(start(...voices).speaker.status).toBe(status);
});

it('waits a moment for voices, and takes an Arabic one whenever it comes, for good', () => {
  const { speech, speaker } = start();
  const heard: string[] = [];
  speaker.onStatus = () => heard.push(speaker.status);
  speaker.say('ب');
  vi.advanceTimersByTime(1500);
  speech.tell('en', 'ar-EG');
  // The voice found before is kept, so the status stays 'ready' and `onStatus` isn't called a
  // third time.
  speech.tell('en');
  expect([heard, speech.said]).toEqual([['noArabic', 'ready'], []]);
  // Passing undefined selects the default parameter, so this holds only where there is no global
  // `speechSynthesis`.
  expect(createSpeaker(undefined).status).toBe('noArabic');
});

it('says one thing at a time: what is cut short never goes on to its next step', () => {
  const { speech, speaker } = start('ar-SA');
  const spoken: string[] = [];
  speaker.say('ب', () => spoken.push('ب'));
  speaker.say('ت', () => spoken.push('ت'));
  expect(speech.said.at(-1)).toMatchObject({ text: 'ت', lang: 'ar-SA', rate: 0.75 });
  speech.said.at(-1)?.dispatchEvent(new Event('end'));
  // The first end cleared `current`, so this one adds no second 'ت'.
  speech.said.at(-1)?.dispatchEvent(new Event('end'));
  speaker.say('ث', () => spoken.push('ث'));
  speaker.stop();
  expect(spoken).toEqual(['ت']);
});
