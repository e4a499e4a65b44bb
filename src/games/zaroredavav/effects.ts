// What is heard, bursts and floats at each moment of a game. The game behind the menu is silent, and nothing flies over
// the menu's card.

import { after } from '../base/clock.ts';
import { silentDemo } from '../shared/arcade/silentdemo.ts';
import type { Layout } from './layout.ts';

/**
 * Turns the moments of a game into sounds, bursts, floating words and shakes of the screen, all
 * through Kit. Places come in units of the field; layout() is asked anew at each moment that needs
 * one, so words and bursts follow a window that changed its size. Whether a demo is running is
 * also asked through a function: burst and a few methods ask it themselves, others are wrapped by
 * aloud, and the rest play whenever they are called.
 */
const NOTES = [523.25, 587.33, 659.25, 783.99, 880, 1046.5, 1174.66, 1318.51] as const;
const [GOLD, RED, CYAN] = ['#ffd23f', '#ff6b8b', '#7ae0ff'] as const;

const { tone, noise, sfx, shake } = Kit;

/**
 * The six tones start evenly, 0.21 apart: 0, 0.21, 0.42 and so on up to 1.05.
 */
function siren(): void {
  for (const at of [0, 0.42, 0.84]) {
    tone(520, { type: 'sawtooth', dur: 0.22, vol: 0.06, slide: 1.5, at });
    tone(780, { type: 'sawtooth', dur: 0.2, vol: 0.05, slide: 0.66, at: at + 0.21 });
  }
}

/**
 * What say takes besides words and place: size and down are multiplied by U there, the others go
 * to Kit.float as they are.
 */
interface Call {
  color: string;
  size: number;
  life?: number;
  /** Stays in its place, where others rise. */
  big?: boolean;
  /** Further down, in units of texts. */
  down?: number;
}

export function openEffects(layout: () => Layout, isDemo: () => boolean) {
  const burst = (x: number, y: number, color: string, n: number, speed: number) => {
    if (isDemo()) return;
    const { X, Y } = layout();
    Kit.burst(X(x), Y(y), color, n, speed);
  };
  /** In the middle of the page where no x is given. */
  const say = (words: string, x: number | undefined, y: number, { down = 0, size, ...more }: Call) => {
    const { W, X, Y, U } = layout();
    // On a page of 1000 × 720 U is 1, so a down of -34 lifts the words by 34 pixels; at half that
    // size by 17.
    Kit.float(words, x === undefined ? W / 2 : X(x), Y(y) + down * U, { size: size * U, ...more });
  };
  const aloud = silentDemo(isDemo);

  return {
    start: aloud(() => {
      tone(660, { type: 'triangle', dur: 0.1, vol: 0.18 });
      tone(990, { type: 'triangle', dur: 0.14, vol: 0.14, at: 0.08 });
    }),
    wave: aloud((isBoss: boolean) => {
      if (isBoss) siren();
      else noise({ dur: 0.9, vol: 0.06, freq: 400, q: 0.7, sweep: 6 });
    }),
    shot: aloud((isDouble: boolean) => {
      tone(isDouble ? 1500 : 1250, { type: 'square', dur: 0.07, vol: 0.035, slide: 0.45 });
      tone(620, { type: 'triangle', dur: 0.06, vol: 0.06, slide: 0.5 });
    }),
    enemyShot: aloud((isBig: boolean) =>
      tone(isBig ? 300 : 420, { type: 'sawtooth', dur: 0.1, vol: 0.025, slide: 0.6 }),
    ),
    dive: aloud(() => tone(900, { dur: 0.4, vol: 0.06, slide: 0.4 })),
    chipped(x: number, y: number): void {
      burst(x, y, '#5ff6d8', 5, 0.45);
      if (!isDemo()) noise({ dur: 0.07, vol: 0.06, freq: 4200, q: 1.5 });
    },
    explosion(x: number, y: number, color: string, isBig: boolean): void {
      burst(x, y, color, isBig ? 34 : 14, isBig ? 1.4 : 0.8);
      burst(x, y, '#ffffff', isBig ? 10 : 4, isBig ? 1.1 : 0.6);
      // The bursts have checked for the demo themselves; the noise and the tone need this check.
      if (isDemo()) return;
      if (isBig) {
        noise({ type: 'lowpass', dur: 0.6, vol: 0.32, freq: 260, q: 0.7, sweep: 0.3 });
        tone(140, { type: 'sawtooth', dur: 0.45, vol: 0.1, slide: 0.35 });
      } else noise({ dur: 0.18, vol: 0.16, freq: 1600, q: 0.8, sweep: 0.3 });
    },
    /** `row` counts from the top: the higher an alien flew, the higher its note. */
    killed(x: number, y: number, row: number, points: number, isSwooper: boolean): void {
      // Row 0 gets the last and highest note, row 7 the first, so rows have to lie between 0 and
      // 7.
      tone(NOTES[7 - row]!, { type: 'triangle', dur: 0.12, vol: 0.14, slide: 1.3 });
      say(`+${points}`, x, y, { color: isSwooper ? GOLD : '#ffffff', size: isSwooper ? 34 : 28 });
      if (isSwooper) say('Swooper ×2', x, y, { color: '#ff8de3', size: 22, life: 1, down: -34 });
      shake(3, 0.12);
    },
    // Measured from the page's band of scores and not from the field, so it can't go through say,
    // which passes y through Y.
    newBest(): void {
      const { W, top, U } = layout();
      Kit.float('New best!', W / 2, top + 60 * U, { color: GOLD, size: 40 * U, life: 1.6, big: true });
    },
    caught(x: number, y: number): void {
      burst(x, y, GOLD, 22, 1);
      // Four rising notes, 0.06 apart: the last starts at 0.18, just as the first ends.
      for (const [at, note] of [659.25, 880, 1174.66, 1568].entries())
        tone(note, { type: 'triangle', dur: 0.18, vol: 0.14, at: 0.06 * at });
      say('Double shot!', x, y, { color: GOLD, size: 36, life: 1.3, down: -30 });
    },
    cleared: aloud((bonus: number) => {
      sfx.win();
      say('Wave clear!', undefined, 42, { color: CYAN, size: 64, life: 1.6, big: true });
      say(`+${bonus} bonus`, undefined, 42, { color: GOLD, size: 32, life: 1.6, down: 64 });
    }),
    shipHit(x: number, y: number): void {
      burst(x, y, '#ff7a45', 16, 1);
      shake(16, 0.5);
    },
    shipLost(left: number): void {
      // Only a count of 1 gives 'Last ship!'; 0 gets the same words as 2 or more.
      const words = left === 1 ? 'Last ship!' : 'Ship lost';
      say(words, undefined, 58, { color: RED, size: 44, life: 1.3, big: true });
    },
    shipBack: aloud(() => tone(880, { type: 'triangle', dur: 0.25, vol: 0.12, slide: 1.5 })),
    landed(): void {
      shake(20, 0.6);
      say('They landed!', undefined, 50, { color: RED, size: 56, life: 1.6, big: true });
    },
    over: () => after(0.6, sfx.over),
    bossHit(x: number, y: number): void {
      burst(x, y, '#ffb02e', 4, 0.5);
      tone(180, { type: 'square', dur: 0.05, vol: 0.05 });
    },
    bossBreaks: () => noise({ type: 'lowpass', dur: 1.4, vol: 0.2, freq: 300, q: 0.5 }),
    bossShakes: () => shake(6, 0.15),
    bossDown(x: number, y: number, points: number): void {
      shake(26, 0.8);
      Kit.confetti(90);
      say('Mothership down!', undefined, 40, { color: GOLD, size: 60, life: 1.8, big: true });
      say(`+${points}`, x, y, { color: '#ffffff', size: 40, life: 1.5, down: 40 });
    },
  };
}

/**
 * Taken from what openEffects returns, so a method added there is part of the type without being
 * declared twice.
 */
export type Effects = ReturnType<typeof openEffects>;
