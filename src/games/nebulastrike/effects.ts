// What is heard and seen when something happens in a battle.
import { type Camera, Vector3 } from 'three';
import { after, now } from '../base/clock.ts';
import { type Screens, type Sound3D, TOUCH, TV } from '../three/kit3d.ts';
import type { Battle, Happening, Kind } from './battle.ts';
import type { Explosions } from './explosions.ts';
import type { Hud } from './hud.ts';

/**
 * Turns what happens in a battle into sounds, explosions, floating words and banners. makeEffects
 * is given the things to draw and sound with and returns one handler; for each happening that
 * handler plays the beep and the noise listed under its name, then runs the reaction of that name,
 * if there is one. Reactions read the battle as it is at that moment and change nothing in it, so
 * it matters when a happening is told. Between calls it remembers until when a bonus result
 * stands, so that the next wave's banner waits for it.
 */
interface Stage {
  camera: Camera;
  explosions: Explosions;
  hud: Hud;
  screens: Screens;
  sound: Sound3D;
}

type What = Happening['what'];
/**
 * Picks the one member of the union with that name, so each reaction below sees the fields of its
 * own happening.
 */
type Of<Name extends What> = Extract<Happening, { what: Name }>;
/**
 * The arguments of beep as a tuple, so that a row of the table can be spread straight into the
 * call.
 */
type Beep = Parameters<Sound3D['beep']>;

/**
 * A name without a row makes no beep from here. Sounds that depend on the battle, or have several
 * tones, are made in the reactions.
 */
const BEEPS: Partial<Record<What, Beep>> = {
  missiles: [300, 0.12, 'sawtooth', 0.025, 2],
  'enemy hit': [260, 0.03, 'triangle', 0.03],
  'enemy down': [150, 0.22, 'sawtooth', 0.04, 0.4],
  'warden fires': [220, 0.08, 'square', 0.025, 0.6],
  'diver fires': [260, 0.06, 'square', 0.02, 0.6],
  bomb: [70, 1, 'sine', 0.22, 0.5],
  'shield lost': [500, 0.25, 'triangle', 0.08, 0.5],
  'ship lost': [90, 0.6, 'sawtooth', 0.1, 0.4],
  'carrier ring': [200, 0.3, 'sawtooth', 0.05, 0.5],
  'carrier turrets': [240, 0.1, 'square', 0.04, 0.6],
  'carrier falls': [90, 1.5, 'sawtooth', 0.12, 0.3],
};
const NOISES: Partial<Record<What, [seconds: number, volume: number]>> = {
  'enemy down': [0.22, 0.08],
  'rock broken': [0.25, 0.08],
  bomb: [0.9, 0.25],
  'ship lost': [0.6, 0.22],
  'carrier blast': [0.2, 0.08],
};

const EXPLOSIONS: Readonly<Record<Kind, string>> = {
  drone: '#ff4fb0',
  stinger: '#ff6a2a',
  warden: '#5aff9a',
  splitter: '#3ff0d0',
};
const [ORANGE, PINK] = ['#ff8a3a', '#ff5ad8'];

/**
 * In seconds, like now() and after(); the banner gets it times 1000.
 */
const RESULT_S = 1.8;

/** Some tones one after the other. */
export function melody(
  sound: Sound3D,
  pitches: readonly number[],
  apart: number,
  ...rest: Beep extends [number, ...infer Rest] ? Rest : never
) {
  // The first tone is due at once: three tones 0.06 apart start at 0, 0.06 and 0.12 seconds.
  for (const [index, pitch] of pitches.entries()) after(index * apart, () => sound.beep(pitch, ...rest));
}

const HOW_TO_PLAY = TOUCH
  ? 'DRAG TO MOVE · HOLD FIRE'
  : TV
    ? 'ARROWS MOVE · HOLD OK TO FIRE'
    : 'ARROWS MOVE · HOLD SPACE TO FIRE';

export function makeEffects({ camera, explosions, hud, screens, sound }: Stage) {
  const { explode, shockRing, shake, sparks } = explosions;
  const [at, way] = [new Vector3(), new Vector3()];
  const popAt = (text: string, x: number, z: number, big = false) =>
    screens.popAt(text, at.set(x, 0.5, z), camera, big);
  const popHigh = (text: string, height: number) =>
    screens.pop(text, innerWidth / 2, height * innerHeight, true);

  // The time at which the last bonus result may go. The first wave of a run doesn't look at it, so
  // an older result can't delay that banner.
  let resultUntil = 0;

  function announce({ wave, sector, mode, index, waveList }: Battle): void {
    // For the index 2 this reads "WAVE 3 / 8" in a list of eight, "STAGE 3" in arcade, and "WAVE
    // 3" otherwise.
    const number = waveList
      ? `WAVE ${index + 1} / ${waveList.length}`
      : `${mode === 'arcade' ? 'STAGE' : 'WAVE'} ${index + 1}`;
    const teaches = mode === 'arcade' && index === 0;
    const headline = wave.boss ? '⚠ HIVE CARRIER' : wave.bonus ? 'BONUS STAGE' : number;
    // Headline and texts are settled now, even if the banner is shown later.
    const show = () => hud.showBanner(headline, teaches ? HOW_TO_PLAY : sector.name, teaches ? 2600 : 1700);
    // The result of a bonus stage stands until it is read.
    if (index > 0 && now() < resultUntil) after(resultUntil - now(), show);
    else show();
    // A boss wave stays silent here, since the carrier's coming has a melody of its own.
    if (!wave.boss) sound.beep(520, 0.2, 'triangle', 0.06, 1.5);
  }

  const react: { [Name in What]?: (battle: Battle, what: Of<Name>) => void } = {
    intro: announce,
    // The pitch changes every 0.16 seconds of the battle's clock: at 0.5 the slot is 3, which is
    // odd, and gives 1150.
    volley: ({ clock }) =>
      sound.beep(Math.floor(clock / 0.16) % 2 ? 1150 : 1250, 0.05, 'square', 0.018, 0.55),
    'enemy down'(_, { enemy: { type, x, z, st }, points }) {
      if (type === 'warden') explode(x, z, EXPLOSIONS.warden, 40, 12);
      else explode(x, z, EXPLOSIONS[type]);
      // Only a dive shows its points, which destroyEnemy has doubled; a number for every hit on
      // the formation would fill the screen.
      if (st === 'dive') popAt(`+${points}`, x, z);
    },
    'rock broken': (_, { rock }) => explode(rock.x, rock.z, '#a8b0bc', 30, 8),
    token({ ship }, { word }) {
      popAt(word, ship.x, ship.z - 2, true);
      melody(sound, [700, 960, 1220], 0.06, 0.12, 'triangle', 0.07, 1.3);
    },
    'extra ship'() {
      popHigh('EXTRA SHIP!', 0.3);
      melody(sound, [880, 1100, 1320], 0.09, 0.14, 'triangle', 0.07, 1.2);
    },
    bomb({ ship, bullets }) {
      way.set(0, 2, 0);
      // Only the first count entries are in flight. The bomb is told before the bullets go, or
      // there would be nothing here to burst.
      for (let index = 0; index < bullets.count; index += 1) {
        const { x, z } = bullets.all[index]!;
        sparks.burst(at.set(x, 0.1, z), PINK, 1, 2, 0.5, 0.6);
      }
      // Copied out, so that the later rings open where the bomb went off and don't follow the
      // ship.
      const { x, z } = ship;
      for (const [index, size] of [6, 10, 14, 18].entries()) {
        after(0.07 * index, () => shockRing(x, z - 4, PINK, size));
      }
      screens.flash(0.55);
      shake(0.6);
    },
    'shield lost': ({ ship }) => explode(ship.x, ship.z, '#3dff8a'),
    'ship lost'({ ship }) {
      explode(ship.x, ship.z, '#5ce1ff', 40, 11);
      explode(ship.x, ship.z, ORANGE);
      screens.flash(0.45);
      shake(0.7);
    },
    'clean wave': () => popHigh('PERFECT WAVE +1000', 0.22),
    'bonus stage done'({ bonusDown, bonusSent }) {
      // 37 of 40 shows "BONUS: 37 / 40" and "3700 POINTS". This only displays the sums; no score
      // is added here.
      const isPerfect = bonusDown === bonusSent;
      const headline = isPerfect ? 'PERFECT! +10000' : `BONUS: ${bonusDown} / ${bonusSent}`;
      hud.showBanner(headline, `${100 * bonusDown} POINTS`, 1000 * RESULT_S);
      resultUntil = now() + RESULT_S;
    },
    'carrier comes': () => melody(sound, [440, 330, 440, 330], 0.38, 0.35, 'square', 0.06),
    'carrier blast'(_, { x, z }) {
      explode(x, z, Math.random() < 0.5 ? ORANGE : PINK, 22, 10);
      shake(0.3);
    },
    'carrier down'(_, { carrier: { x, z }, points }) {
      explode(x, z, '#ffffff', 120, 18);
      for (const size of [4, 7, 10]) shockRing(x, z, ORANGE, size);
      screens.flash(0.8);
      shake(1);
      popHigh(`HIVE CARRIER DOWN! +${points}`, 0.35);
    },
  };

  return (battle: Battle, happening: Happening): void => {
    const { what } = happening;
    const [beep, noise] = [BEEPS[what], NOISES[what]];
    if (beep) sound.beep(...beep);
    if (noise) sound.noise(...noise);
    // The compiler can't see that the reaction found under a name takes the happening of that
    // name, hence the cast. The mapped type of react ensures that they match.
    (react[what] as ((battle: Battle, what: Happening) => void) | undefined)?.(battle, happening);
  };
}
