// What is heard and seen when something happens in a race, and what flies up behind the wheels.
import { Vector3 } from 'three';
import type { ParticlePool, Screens, Sound3D } from '../three/kit3d.ts';
import { isOffRoad, type Kart } from './driving.ts';
import type { Happening, Race } from './race.ts';

type Beep = Parameters<Sound3D['beep']>;

const BEEPS: Readonly<Record<Exclude<Extract<Happening, string>, 'finish' | 'touch'>, Beep>> = {
  count: [440, 0.25, 'square', 0.08],
  go: [880, 0.4, 'square', 0.1],
  item: [880, 0.2, 'triangle', 0.08, 1.4],
  boost: [200, 0.5, 'sawtooth', 0.1, 4],
};
const TURBO: Beep = [300, 0.4, 'sawtooth', 0.08, 3];
const LAP: Beep = [660, 0.3, 'triangle', 0.1, 1.5];
const TOUCH: Beep = [140, 0.06, 'square', 0.05];
export const WIN: Beep = [784, 0.6, 'triangle', 0.12, 1.5];
export const LOSS: Beep = [440, 0.6, 'triangle', 0.12, 0.8];

/** By the tracks' order. */
const DUST = ['#c89a5a', '#6655aa', '#ffffff'];

const at = new Vector3();

export function makeEffects({
  screens,
  sound,
  sparks,
}: {
  screens: Screens;
  sound: Sound3D;
  sparks: ParticlePool;
}) {
  const pop = (text: string, down: number) => screens.pop(text, innerWidth / 2, down * innerHeight, true);
  return (what: Happening): void => {
    if (what === 'finish') return;
    if (what === 'touch') {
      if (Math.random() < 0.3) sound.beep(...TOUCH);
    } else if (typeof what === 'string') sound.beep(...BEEPS[what]);
    else if ('turbo' in what) {
      pop(what.turbo === 'super' ? 'SUPER MINI-TURBO!' : 'MINI-TURBO!', 0.3);
      sound.beep(...TURBO);
    } else if ('lap' in what) {
      pop(what.lap === 3 ? 'FINAL LAP!' : `LAP ${what.lap}`, 0.28);
      sound.beep(...LAP);
    } else sparks.burst(at.set(what.box.x, 1.2, what.box.z), '#ff5ad8', 20, 7);
  };
}

/** A place on the ground behind a kart, so far to its side. */
const behind = ({ x, z, h }: Kart, side: number, back: number) =>
  at.set(x + side * Math.cos(h) + back * Math.sin(h), 0.3, z - side * Math.sin(h) + back * Math.cos(h));

/** Sparks of a drift, in the colour of what it has earned, and dust beside the road. Once a frame. */
export function makeTrails(sparks: ParticlePool) {
  return ({ karts, course, trackIndex }: Race): void => {
    for (const kart of karts) {
      if (kart.driftT > 0.2 && Math.random() < 0.8) {
        const colour = kart.driftT > 1.6 ? '#ff8a1f' : kart.driftT > 0.7 ? '#5ab8ff' : '#ffffff';
        sparks.burst(behind(kart, -1, 1.3), colour, 2, 3, 0.9, 0.4);
        sparks.burst(behind(kart, 1, 1.3), colour, 2, 3, 0.9, 0.4);
      }
      if (kart.spd > 8 && Math.random() < 0.5 && isOffRoad(course, kart)) {
        sparks.burst(behind(kart, 0, 1.4), DUST[trackIndex] as string, 2, 3, 0.7, 0.7);
      }
    }
  };
}
