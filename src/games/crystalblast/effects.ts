// What is heard and what pops up when something happens on the board.
import { type Camera, Vector3 } from 'three';
import type { ParticlePool, Screens, Sound3D } from '../three/kit3d.ts';
import type { Press } from './hand.ts';
import { cellX, cellZ } from './pieces.ts';
import type { Drop } from './rules.ts';
import { GEM_COLORS } from './shapes.ts';

/**
 * Turns what happened in the game into sounds, sparks and words on the screen, and only reads what
 * it is given. The caller picks the method that fits the event; the richest is the one for a
 * placed piece, which stops after one low tone unless lines were filled. Tunes are made of beeps
 * put off by timers, which run on by themselves once started.
 */
interface Stage {
  camera: Camera;
  screens: Screens;
  sound: Sound3D;
  sparks: ParticlePool;
}

const PRAISE = ['NICE!', 'GREAT!', 'AMAZING!', 'PERFECT!', 'UNREAL!'] as const;

export function makeEffects({ camera, screens, sound, sparks }: Stage) {
  // One vector for all bursts, set anew right before it is used. Whoever holds on to it would see
  // it move to the next cell.
  const at = new Vector3();
  const later = (ms: number, ...beep: Parameters<Sound3D['beep']>) =>
    setTimeout(() => sound.beep(...beep), ms);
  // Centred across the window; the height is a share of it, so 0.32, 0.4 and 0.48 put three
  // messages one below the other.
  const middle = (text: string, height: number, big: boolean) =>
    screens.pop(text, innerWidth / 2, height * innerHeight, big);

  return {
    pressed(press: Press): void {
      if (press === 'focused') sound.beep(600, 0.04, 'square', 0.04);
      else if (press === 'taken') sound.beep(700, 0.05, 'sine', 0.05);
    },
    refused: () => sound.beep(150, 0.12, 'square', 0.05),
    begun: () => sound.beep(523, 0.12, 'triangle', 0.08, 1.5),
    placed({ game: { combo }, lines, points, bursts, isClear }: Drop): void {
      sound.beep(330, 0.08, 'sine', 0.08, 0.7);
      if (!lines) return;
      for (let line = 0; line < Math.min(lines, 4); line += 1) {
        // Up to four rising tones, 70 ms apart, and higher with the combo: two lines at combo 2
        // give 720 and then 900.
        later(70 * line, 660 + 180 * line + 30 * combo, 0.18, 'triangle', 0.09, 1.4);
      }
      sound.noise(0.25, 0.08);
      // One line gives NICE!, five or more UNREAL!, and a combo above 2 moves it up a step: two
      // lines at combo 3 give AMAZING!. Lines are at least 1 here, so the index can't fall below
      // 0.
      const word = PRAISE[Math.min(5, combo > 2 ? lines + 1 : lines) - 1] as string;
      middle(combo > 1 ? `${word}  COMBO x${combo}` : word, 0.32, true);
      middle(`+${points}`, 0.4, false);
      if (isClear) middle('BOARD CLEAR! +300', 0.48, true);
      for (const { row, column, gem, counts } of bursts) {
        // Only bursts that count get sparks and a note, and their gem has to be a valid place in
        // GEM_COLORS.
        if (!counts) continue;
        at.set(cellX(column), 1, cellZ(row));
        sparks.burst(at, GEM_COLORS[gem] as string, 22, 9, 1.8, 1.1);
        screens.popAt('+1 GEM', at, camera);
        later(120, 1200 + 200 * gem, 0.12, 'sine', 0.08, 1.3);
      }
    },
    revived(): void {
      sound.noise(0.3, 0.1);
      screens.flash(0.5);
      middle('REVIVED!', 0.35, true);
    },
    lost: () => sound.beep(220, 0.5, 'sawtooth', 0.1, 0.5),
    won(): void {
      // Four tones, 110 ms apart: 660, 880, 1100 and 1320.
      for (let tone = 0; tone < 4; tone += 1)
        later(110 * tone, 660 + 220 * tone, 0.25, 'triangle', 0.09, 1.2);
      screens.flash(0.4);
      screens.confetti();
    },
  };
}
