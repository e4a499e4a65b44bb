// What is heard and seen when something happens in a run.
import { Vector3 } from 'three';
import type { ParticlePool, Screens, Sound3D } from '../three/kit3d.ts';
import { COIN_UP } from './ground.ts';
import type { Hero } from './hero.ts';
import type { Happening, World } from './rules.ts';

interface Stage {
  hero: Hero;
  paper: ParticlePool;
  screens: Screens;
  sound: Sound3D;
  sparks: ParticlePool;
}

/**
 * The argument list of `sound.beep`, so that each entry below can be spread straight into the
 * call.
 */
type Beep = Parameters<Sound3D['beep']>;

/**
 * Keyed by the happenings that are plain strings, so a new one without a sound here does not
 * compile. Coins and checkpoints come as objects and have their own tones.
 */
const BEEPS: Readonly<Record<Extract<Happening, string>, Beep>> = {
  start: [523, 0.15, 'triangle', 0.08, 1.5],
  jump: [440, 0.15, 'triangle', 0.07, 1.8],
  'air jump': [620, 0.15, 'triangle', 0.07, 1.8],
  bounce: [300, 0.3, 'sine', 0.1, 3],
  land: [180, 0.05, 'sine', 0.05],
  knock: [200, 0.15, 'square', 0.08, 0.5],
  fall: [330, 0.4, 'sawtooth', 0.08, 0.4],
  finish: [523, 0.8, 'triangle', 0.12, 2],
};
const COIN: Beep = [1200, 0.08, 'sine', 0.06, 1.4];
const CHECKPOINT: readonly [Beep, Beep] = [
  [660, 0.12, 'triangle', 0.1, 1.5],
  [990, 0.25, 'triangle', 0.1, 1.3],
];
const SECOND_TONE_MS = 120;

const ROCKETS = ['#ff5d8a', '#5ad8ff', '#ffd447', '#8dff7a', '#ff9a4a', '#c08aff'];
/**
 * The first rocket waits 240 ms as well; the eighth of a finish goes off after 1920 ms.
 */
const ROCKET_MS = 240;

const SQUASH: Partial<Record<Extract<Happening, string>, number>> = {
  jump: -0.18,
  'air jump': -0.14,
  bounce: -0.3,
  land: 0.2,
};

export function makeEffects({ hero, paper, screens, sound, sparks }: Stage) {
  const at = new Vector3();

  /** One after another, to both sides of the flag and ever higher. */
  function fireworks({ x, y, z }: World, count: number): void {
    for (let rocket = 0; rocket < count; rocket += 1) {
      // The timers outlive the call, so each rocket works from x, y and z as they were when it was
      // lit, not from the shared `at`, which the next happening overwrites.
      setTimeout(
        () => {
          // Even rockets go left, odd ones right: −2.2, 2.7, −3.2 and so on.
          const side = (rocket % 2 ? 1 : -1) * (2.2 + 0.5 * rocket);
          const colour = ROCKETS[rocket % ROCKETS.length] as string;
          paper.burst(new Vector3(x + side, y + 3.4 + 0.5 * rocket, z - 5), colour, 50, 6.5, 0.7, 1.3);
          sound.noise(0.2, 0.03);
        },
        ROCKET_MS * (rocket + 1),
      );
    }
  }

  return (world: World, what: Happening): void => {
    at.set(world.x, world.y, world.z);
    if (typeof what === 'string') {
      sound.beep(...BEEPS[what]);
      // What has no entry sends 0, which also ends a squash still under way.
      hero.squash(SQUASH[what] ?? 0);
      if (what === 'air jump') sparks.burst(at, '#ffffff', 14, 3, 0.4, 0.5);
      else if (what === 'bounce') sparks.burst(at, '#4dff9a', 20, 5);
      else if (what === 'fall') screens.flash(0.4);
      else if (what === 'finish') {
        screens.flash(0.6);
        fireworks(world, 8);
      }
    } else if ('coin' in what) {
      sound.beep(...COIN);
      // The burst belongs to the coin's place, not the player's, so `at` is set anew.
      sparks.burst(at.set(what.coin.x, what.coin.y + COIN_UP, what.coin.z), '#ffd447', 10, 4);
    } else {
      screens.pop(`CHECKPOINT · STAGE ${what.checkpoint}`, innerWidth / 2, 0.3 * innerHeight, true);
      sound.beep(...CHECKPOINT[0]);
      setTimeout(() => sound.beep(...CHECKPOINT[1]), SECOND_TONE_MS);
      // Lifts only the scratch vector; the world's own position stays as it is.
      at.y += 1;
      sparks.burst(at, '#ffd447', 60, 7);
      fireworks(world, 4);
    }
  };
}
