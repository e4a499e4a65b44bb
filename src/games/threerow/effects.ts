// What a match sounds like, and what follows the end of a round.
import { after } from '../base/clock.ts';
import type { Match } from './match.ts';
import type { Player } from './rules.ts';
import { isAgainstTv } from './ways.ts';

/** Seconds from the end of a round. */
const CHORD_S = 0.38;
/**
 * The chord is over by then: its last note starts at 0.38 + 4 × 0.06 = 0.62 and lasts 0.14, and
 * the noise ends at 0.78.
 */
const CHEERS_S = 0.95;
const RISING = [659.25, 783.99, 880, 1046.5, 1174.66] as const;

export const sounds = {
  start(): void {
    Kit.tone(523, { type: 'triangle', dur: 0.12, vol: 0.16 });
    Kit.tone(784, { type: 'triangle', dur: 0.16, vol: 0.14, at: 0.08 });
  },
  round: (): void => Kit.noise({ dur: 0.25, vol: 0.06, freq: 2500, sweep: 0.3, q: 0.6 }),
  edge: (): void => Kit.tone(180, { type: 'triangle', dur: 0.05, vol: 0.06 }),
  place(player: Player): void {
    if (player === 1) {
      Kit.tone(392, { type: 'triangle', dur: 0.14, vol: 0.2, slide: 1.6 });
      Kit.noise({ dur: 0.18, vol: 0.07, freq: 3200, sweep: 0.5, q: 0.8 });
    } else {
      Kit.tone(660, { dur: 0.22, vol: 0.18, slide: 0.75 });
      Kit.tone(990, { dur: 0.12, vol: 0.05, at: 0.03 });
    }
  },
};

/**
 * A win by the TV rises too; only a draw, winner 0, gets the two equal tones.
 */
function playChord(isWon: boolean): void {
  if (isWon) {
    for (const [index, pitch] of RISING.entries()) {
      Kit.tone(pitch, { type: 'triangle', dur: 0.14, vol: 0.12, at: 0.06 * index });
    }
    Kit.noise({ dur: 0.4, vol: 0.06, freq: 5000, sweep: 0.5, q: 0.6, type: 'highpass' });
  } else {
    Kit.tone(440, { dur: 0.25, vol: 0.12 });
    Kit.tone(440, { dur: 0.3, vol: 0.12, at: 0.18 });
  }
}

/**
 * The result is read out of the match at once, so the delayed steps keep to this round even if the
 * match changes meanwhile.
 */
export function endRound({ way, winner, matchWinner }: Match): void {
  after(CHORD_S, () => playChord(winner !== 0));
  if (!winner) return;
  // Against the TV, its win as player 2 ends with the shake, without confetti even when it decides
  // the match.
  const isTvs = isAgainstTv(way) && winner === 2;
  after(CHEERS_S, () => {
    if (isTvs) {
      Kit.sfx.over();
      Kit.shake(8, 0.3);
      return;
    }
    Kit.sfx.win();
    if (!matchWinner) return;
    Kit.confetti(140);
    // Counted from the cheers: 0.95 + 0.3 = 1.25 seconds after the round's end.
    after(0.3, Kit.sfx.chime);
  });
}
