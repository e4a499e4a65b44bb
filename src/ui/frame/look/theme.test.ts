/*
 * Plays channels one after another on fake timers and reads back the style variables that the
 * theme sets. A map takes the place of the page's style, and each logo asked for is noted. Every
 * test loads the theme anew, once the globals are set.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';

vi.mock('./glow.ts', () => ({ glowOf: async (logo: string) => `light of ${logo}` }));

const LOGOS: Readonly<Record<string, readonly number[]>> = {
  'https://a/red': [200, 0, 0, 255],
  'https://a/blue': [0, 0, 200, 255],
  'https://a/white': [255, 255, 255, 255],
};
const STEP_MS = 70;
/**
 * Five waits lie between the six steps, 350 ms in all, so this outlasts a whole fade.
 */
const FADE_MS = 6 * STEP_MS;

let shown: Map<string, string>;
let asked: string[];
let theme: typeof import('./theme.ts');

beforeEach(async () => {
  vi.useFakeTimers();
  // The theme holds its shown colour, followed logo and readings at module level: without this
  // they would reach the next test.
  vi.resetModules();
  // The space must be trimmed before this parses as the colour that a first fade starts from.
  shown = new Map([['--primary', ' #000000']]);
  asked = [];
  const style = { setProperty: (name: string, value: string) => void shown.set(name, value) };
  vi.stubGlobal('document', { documentElement: { style, classList: { add() {}, remove() {} } } });
  vi.stubGlobal('getComputedStyle', () => ({ getPropertyValue: (name: string) => shown.get(name) ?? '' }));
  vi.stubGlobal('pc', {
    async logoPixels(url: string) {
      asked.push(url);
      return LOGOS[url] ?? null;
    },
  });
  theme = await import('./theme.ts');
});
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

const primary = () => shown.get('--primary')?.trim();
const RED = '#ff2626';
const BLUE = '#2626ff';

it('fades to the colour of the channel that plays, and starts with it next time', async () => {
  void theme.follow('https://a/red');
  await vi.advanceTimersByTimeAsync(STEP_MS);
  expect(shown.get('--glow')).toBe('light of https://a/red');
  expect(primary()).not.toBe('#000000');
  // The red fade is still waiting: it wakes to find another logo followed and stops, without
  // keeping red.
  void theme.follow('https://a/blue');
  await vi.advanceTimersByTimeAsync(FADE_MS);
  expect(primary()).toBe(BLUE);
  // White has no colour to give, and what is no web address isn't asked for.
  void theme.follow('https://a/white');
  void theme.follow('data:image/png,');
  await vi.advanceTimersByTimeAsync(FADE_MS);
  expect(primary()).toBe(BLUE);
  void theme.follow('https://a/blue');
  await vi.advanceTimersByTimeAsync(FADE_MS);
  expect(asked).toEqual(['https://a/red', 'https://a/blue', 'https://a/white']);
  shown.delete('--primary');
  theme.init();
  expect(primary()).toBe(BLUE);
});

it('leaves a fixed look alone, also when it is chosen in the middle of a fade', async () => {
  void theme.follow('https://a/red');
  await vi.advanceTimersByTimeAsync(FADE_MS);
  void theme.follow('https://a/blue');
  await vi.advanceTimersByTimeAsync(STEP_MS);
  theme.pickColours('Emerald');
  await vi.advanceTimersByTimeAsync(FADE_MS);
  expect([primary(), theme.fixedName()]).toEqual(['#1fa463', 'Emerald']);
  void theme.follow('https://a/red');
  await vi.advanceTimersByTimeAsync(FADE_MS);
  expect([primary(), shown.get('--glow')]).toEqual(['#1fa463', 'light of https://a/red']);
  // Only a finished fade is kept. Blue was cut short, and under the fixed look red changed just
  // the glow, so this red comes from the first fade.
  theme.pickColours();
  expect([primary(), theme.fixedName()]).toEqual([RED, undefined]);
});
