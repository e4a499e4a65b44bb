// The 30 stages, the same for everybody: each leads over platforms from one island to the next. The order of the draws
// belongs to them: one draw more changes every stage.

import { nextRandom } from '../base/chance.ts';
import { clamp } from '../base/numbers.ts';

/** Units: a figure is about 2.3 tall. Forward is −z, up is +y. */
export interface Point {
  x: number;
  y: number;
  z: number;
}

export type Kind = 'static' | 'move' | 'crumble' | 'spin' | 'bounce';

/** A slab. Its point is the middle of its top. */
export interface Platform extends Point {
  /** Its size along x and along z. */
  w: number;
  d: number;
  type: Kind;
  color: string;
  /** Where in its way a moving one begins, how far it goes, and along what. */
  ph: number;
  amp: number;
  axis: 'x' | 'y';
  /** How fast a bar on it turns, in radians per second; 0 without one. */
  spd: number;
}

export interface Stage {
  /** The middle of the top of the island before it, and of its own. */
  start: Point;
  plats: Platform[];
  end: Point;
}

const SEED = 777;
const COUNT = 30;
const COLOURS = ['#ff4f6b', '#ffc93c', '#3cc8ff', '#a66bff', '#4dff9a'] as const;
const ISLAND_EDGE = 3.6;
const SPIN_SIZE = 3.6;
const [MORE_GAP, BOUNCE_UP, BOUNCE_ON] = [1.2, 4, 2];

/** By the one number drawn for it. Each kind comes in at its stage, and k grows from 0 to 1 on the way to the last. */
function kindOf(q: number, stage: number, k: number): Kind {
  if (stage > 2 && q < 0.18 + 0.1 * k) return 'move';
  if (stage > 4 && q < 0.3 + 0.12 * k) return 'crumble';
  if (stage > 3 && q < 0.4 + 0.1 * k) return 'spin';
  return stage > 5 && q < 0.46 ? 'bounce' : 'static';
}

function makeStages(): Stage[] {
  const chance = { seed: SEED };
  const draw = () => nextRandom(chance);
  const stages: Stage[] = [];
  let start: Point = { x: 0, y: 0, z: 0 };
  for (let stage = 1; stage <= COUNT; stage += 1) {
    const k = (stage - 1) / (COUNT - 1);
    const count = 6 + Math.min(8, Math.floor(stage / 2));
    const cursor = { ...start, z: start.z - ISLAND_EDGE };
    const plats: Platform[] = [];
    while (plats.length < count) {
      const gap = 1.8 + draw() * (1.2 + 1.6 * k);
      const w = Math.max(1.6, 3 - 1.2 * k + 0.8 * draw());
      const d = Math.max(1.6, 2.8 - k + 0.8 * draw());
      const type = kindOf(draw(), stage, k);
      const x = clamp(cursor.x + (draw() - 0.5) * 5, -8, 8);
      const y = type === 'bounce' ? cursor.y : cursor.y + (draw() - 0.35) * 1.4;
      const z = cursor.z - gap - d / 2 - (plats.length ? MORE_GAP : 0);
      const color = COLOURS[Math.floor(draw() * COLOURS.length)] as string;
      const ph = 6 * draw();
      const amp = 1.5 + 1.5 * draw();
      const axis = draw() < 0.6 ? 'x' : 'y';
      const plat: Platform = { x, y, z, w, d, type, color, ph, amp, axis, spd: 0 };
      if (type === 'spin') {
        const spd = (1.4 + 1.4 * k) * (draw() < 0.5 ? -1 : 1);
        Object.assign(plat, { w: SPIN_SIZE, d: SPIN_SIZE, spd });
      }
      plats.push(plat);
      Object.assign(cursor, { x, y, z });
      if (type === 'bounce') {
        cursor.y += BOUNCE_UP;
        cursor.z -= BOUNCE_ON;
      }
      // Half of the depth that was drawn, also where a bar's platform is deeper.
      cursor.z -= d / 2;
    }
    const end = { x: cursor.x / 2, y: cursor.y + 0.5, z: cursor.z - 5.5 };
    stages.push({ start, plats, end });
    start = end;
  }
  return stages;
}

export const STAGES: readonly Stage[] = makeStages();
export const LAST_STAGE = STAGES.length;

/** From 1 on. */
export const stageOf = (number: number): Stage => STAGES[number - 1] as Stage;
