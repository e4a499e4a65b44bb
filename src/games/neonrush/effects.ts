// What is heard and seen when something happens in a run.
import { type Camera, Vector3 } from 'three';
import type { ParticlePool, Screens, Sound3D } from '../three/kit3d.ts';
import { districtAt } from './districts.ts';
import { POWER_UPS } from './road.ts';
import type { Happening, Run } from './rules.ts';

interface Stage {
  camera: Camera;
  screens: Screens;
  sound: Sound3D;
  sparks: ParticlePool;
  shake(amount: number): void;
}

type What = Happening['what'];

/**
 * The arguments of beep for each happening with a fixed sound. A coin is missing because its tone
 * depends on the combo, and something passed makes no sound here.
 */
const BEEPS: Readonly<Partial<Record<What, Parameters<Sound3D['beep']>>>> = {
  lane: [600, 0.06, 'square', 0.05],
  jump: [520, 0.18, 'triangle', 0.08, 1.8],
  slide: [300, 0.12, 'triangle', 0.06, 0.6],
  power: [500, 0.35, 'triangle', 0.1, 2.2],
  district: [660, 0.4, 'triangle', 0.08, 1.5],
  'shield lost': [300, 0.3, 'square', 0.12, 0.5],
  crash: [160, 0.6, 'sawtooth', 0.16, 0.25],
};

export function makeEffects({ camera, screens, sound, sparks, shake }: Stage) {
  // One vector serves all happenings, so each branch that needs a place must set it before handing
  // it on.
  const at = new Vector3();

  return (run: Run, happening: Happening): void => {
    const beep = BEEPS[happening.what];
    if (beep) sound.beep(...beep);
    if (happening.what === 'coin') {
      // The tone climbs by 40 with each coin in a row and stops at the twelfth: a combo of 3 gives
      // 1000, one of 12 or more gives 1360.
      sound.beep(880 + 40 * Math.min(run.combo, 12), 0.08, 'sine', 0.07);
      at.set(happening.x, happening.y, happening.z);
      sparks.burst(at, '#ffd447', 12, 4);
      if (run.combo % 10 === 0) screens.popAt(`x${run.combo} COMBO!`, at, camera);
    } else if (happening.what === 'power') {
      const { colour, label } = POWER_UPS[happening.kind];
      at.set(happening.x, happening.y, happening.z);
      sparks.burst(at, colour, 50, 6);
      screens.popAt(label, at, camera, true);
    } else if (happening.what === 'passed') {
      const word = happening.kind === 'barrier' ? 'JUMP' : 'SLIDE';
      screens.popAt(`+25 ${word}`, at.set(run.x, 2.4, 0), camera);
    } else if (happening.what === 'district') {
      // A district has no place on the road, so its name goes to a fixed point of the window, in
      // pixels.
      screens.pop(`⚡ ${districtAt(run.district).name}`, innerWidth / 2, 0.3 * innerHeight, true);
    } else if (happening.what === 'shield lost') {
      screens.flash(0.4);
      // The height of the run is added so that the sparks start at the rider in mid-jump too.
      sparks.burst(at.set(run.x, run.height + 1.2, 0), '#66e0ff', 60, 8);
      shake(0.5);
    } else if (happening.what === 'crash') {
      screens.flash(0.8);
      sound.noise(0.5, 0.2);
      at.set(run.x, run.height + 1, 0);
      sparks.burst(at, '#22e6ff', 140, 9);
      sparks.burst(at, '#ff3fd2', 120, 7);
      shake(1);
    }
  };
}
