// What is heard and seen when something happens in a climb.
import { type Camera, Vector3 } from 'three';
import type { ParticlePool, Screens, Sound3D } from '../three/kit3d.ts';
import type { Dez } from './dez.ts';
import { POWER_UPS } from './models.ts';
import type { Paint } from './paint.ts';
import type { Climb, Happening } from './rules.ts';
import type { Saved } from './saved.ts';
import { world } from './worlds.ts';

interface Stage {
  camera: Camera;
  dez: Dez;
  paint: Paint;
  saved: Saved;
  screens: Screens;
  sound: Sound3D;
  sparks: ParticlePool;
}

type Beep = Parameters<Sound3D['beep']>;

/**
 * Keyed by each happening that is a plain string, so a new one without a sound here fails to
 * compile.
 */
const BEEPS: Readonly<Record<Extract<Happening, string>, Beep>> = {
  jump: [440, 0.12, 'triangle', 0.07, 1.7],
  turn: [620, 0.1, 'triangle', 0.06, 1.5],
  stick: [170, 0.05, 'sine', 0.05],
  land: [200, 0.05, 'sine', 0.05],
  bump: [150, 0.06, 'square', 0.04],
  gem: [1200, 0.07, 'sine', 0.05, 1.4],
  'shield lost': [300, 0.25, 'square', 0.08, 0.5],
};

/**
 * One vector serves all calls. It is set afresh each time, because the jump and stick branches
 * move its x in place.
 */
export function makeEffects({ camera, dez, paint, saved, screens, sound, sparks }: Stage) {
  const at = new Vector3();
  const WHITE = '#ffffff';

  return (climb: Climb, what: Happening): void => {
    at.set(climb.x, climb.y, 0);
    if (typeof what === 'string') {
      const [pitch, ...rest] = BEEPS[what];
      // Gems climb a scale of five steps, from 1200 to 1520, then begin again: with 7 gems the
      // pitch is 1200 + 80 × 2 = 1360.
      sound.beep(what === 'gem' ? pitch + 80 * (climb.gems % 5) : pitch, ...rest);
    }
    // A bump has a sound but no branch of its own. The bare return for strings further down
    // catches it, and must come before the `in` tests, which throw on a string.
    if (what === 'jump') {
      dez.squash(-0.35);
      sparks.burst(at.setX(climb.x - 0.4 * climb.facing), WHITE, 10, 3, 0.6, 0.4);
    } else if (what === 'turn') sparks.burst(at, WHITE, 12, 3, 0.4, 0.4);
    else if (what === 'stick') {
      dez.squash(0.3);
      // Dust comes from the wall it clings to, about a ball's radius from the middle.
      sparks.burst(at.setX(climb.x + 0.55 * climb.side), WHITE, 8, 2.5, 0.5, 0.35);
    } else if (what === 'land') dez.squash(0.35);
    else if (what === 'gem') sparks.burst(at, `#${paint.gem.color.getHexString()}`, 8, 3, 0.8, 0.4);
    else if (what === 'shield lost') {
      screens.flash(0.4);
      sparks.burst(at, '#6fd8ff', 30, 6);
    } else if (typeof what === 'string') return;
    else if ('power' in what) {
      sound.beep(880, 0.3, 'triangle', 0.08, 1.6);
      screens.popAt(`${POWER_UPS[what.power].name}!`, at, camera, true);
    } else if ('world' in what) {
      sound.beep(523, 0.5, 'triangle', 0.1, 2);
      // Placed by the window, in the middle and 30% down, not by the ball as a power-up's name is.
      screens.pop(`${world(what.world).name}!`, innerWidth / 2, 0.3 * innerHeight, true);
    } else {
      // Whatever carries neither a power nor a world ends up here, so a new kind of object needs
      // its own branch above.
      sound.noise(0.35, 0.15);
      sound.beep(220, 0.5, 'sawtooth', 0.07, 0.4);
      screens.flash(0.7);
      sparks.burst(at, saved.skin.color, 50, 8);
    }
  };
}
