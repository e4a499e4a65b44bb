// What is heard and seen when something happens in a run.
import { Color, Vector3 } from 'three';
import { between, type ParticlePool, type Screens, type Sound3D } from '../three/kit3d.ts';
import type { Watcher } from './arena.ts';
import type { Arms } from './arms.ts';
import { ENEMY_KINDS } from './tables.ts';

interface Stage {
  arms: Arms;
  screens: Screens;
  sound: Sound3D;
  sparks: ParticlePool;
}

/**
 * In the order of ENEMY_KINDS, since a death looks up its colour by the kind's number.
 */
const DEATHS = ENEMY_KINDS.map(({ color }) => new Color(color));
const [SHOT, BOLT, GOLD, BLUE] = ['#ffe066', '#bfe8ff', '#ffd447', '#2b6cff'].map((of) => new Color(of)) as [
  Color,
  Color,
  Color,
  Color,
];

/**
 * Turns the events of a run into sounds, sparks and messages. The closing type check leaves out
 * ended, which whoever builds the full watcher must add, and lets further names stand beside those
 * of Watcher.
 */
export function makeEffects({ arms, screens, sound, sparks }: Stage) {
  // One vector serves all bursts, so its value holds just until the next one.
  const at = new Vector3();
  const burst = (x: number, y: number, z: number, ...rest: [colour: Color, count: number, speed: number]) =>
    sparks.burst(at.set(x, y, z), ...rest);
  // Reads the window's size at the call, so a message is still centred after a resize.
  const announce = (text: string) => screens.pop(text, innerWidth / 2, 0.3 * innerHeight, true);

  return {
    begun: () => sound.beep(330, 0.2, 'triangle', 0.1, 2),
    chosen: () => sound.beep(988, 0.15, 'sine', 0.08, 1.3),
    volley: () => sound.beep(880, 0.04, 'square', 0.025, 0.6),
    hit: (x, z) => burst(x, 1, z, SHOT, 3, 3),
    died(kind, x, z, kills) {
      burst(x, 0.6, z, DEATHS[kind] as Color, 10, 5);
      // One beep for four deaths, at kills 4, 8, 12 and so on, so that a falling crowd does not
      // sound once per enemy.
      if (kills % 4 === 0) sound.beep(between(200, 280), 0.06, 'square', 0.03, 0.5);
    },
    hurt: () => sound.beep(120, 0.08, 'square', 0.05),
    nova() {
      // The visible wave belongs to the arms; here it just gets its noise.
      arms.blast();
      sound.noise(0.25, 0.08);
    },
    struck: (x, z) => burst(x, 0.6, z, BOLT, 8, 5),
    lightning: () => sound.beep(1200, 0.1, 'sawtooth', 0.04, 0.3),
    gem: () => sound.beep(between(1300, 1600), 0.04, 'sine', 0.025),
    bossCame() {
      sound.beep(110, 0.8, 'sawtooth', 0.15, 0.6);
      announce('⚠ BOSS!');
    },
    bossDied(x, z) {
      sound.noise(0.6, 0.2);
      screens.flash(0.6);
      burst(x, 2, z, GOLD, 200, 12);
      announce('BOSS DEFEATED!');
    },
    levelUp: () => sound.beep(784, 0.3, 'triangle', 0.1, 1.5),
    won: () => sound.beep(523, 0.6, 'triangle', 0.12, 2),
    lost(x: number, z: number) {
      sound.beep(140, 0.8, 'sawtooth', 0.15, 0.3);
      burst(x, 1, z, BLUE, 120, 8);
    },
  } satisfies Omit<Watcher, 'ended'> & Record<string, unknown>;
}
