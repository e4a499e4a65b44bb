// What stands in the shaft: gems, hazards and power-ups, made in chunks from the climb's seed. One seed always gives the
// same shaft, so the order of the draws must never change.

import { nextRandom } from '../base/chance.ts';
import { clamp } from '../base/numbers.ts';
import { centreX, halfGap, type Side, wallX } from './shaft.ts';

interface Common {
  /** False once taken, broken or left behind. */
  live: boolean;
  /** False once it is no longer to be seen. */
  shown: boolean;
}

export interface Gem extends Common {
  t: 'gem';
  x: number;
  y: number;
}

export interface Spikes extends Common {
  t: 'spikes';
  side: Side;
  y0: number;
  y1: number;
}

export interface Saw extends Common {
  t: 'saw';
  x: number;
  y: number;
  /** It swings round this height. */
  by: number;
  amp: number;
  spd: number;
  ph: number;
  r: number;
}

export interface Bird extends Common {
  t: 'bird';
  x: number;
  y: number;
  spd: number;
  ph: number;
  r: number;
}

export interface Ledge extends Common {
  t: 'ledge';
  side: Side;
  x: number;
  y: number;
  /** Half its width and height. */
  w: number;
  h: number;
  rock: boolean;
  crumble: boolean;
  /** Seconds since Dez first stood on it, −1 before. */
  timer: number;
  /** Seconds since it broke. */
  fall: number;
}

export const KINDS = ['shield', 'magnet', 'rocket'] as const;
export type Kind = (typeof KINDS)[number];

export interface Power extends Common {
  t: 'power';
  kind: Kind;
  x: number;
  y: number;
}

export type Piece = Gem | Spikes | Saw | Bird | Ledge | Power;

export interface Shaft {
  /** The state of the chance. */
  seed: number;
  /** Where the next chunk begins. */
  cursor: number;
  objects: Piece[];
}

const CHUNK = 4.4;
/** The height from which on it gets no harder. */
const HARDEST = 420;
const NEW = { live: true, shown: true };

/** Makes whatever stands below that height. */
export function generateTo(shaft: Shaft, limit: number): void {
  const draw = () => nextRandom(shaft);
  const add = (piece: Piece) => void shaft.objects.push(piece);

  const addGem = (x: number, y: number) => add({ t: 'gem', x, y, ...NEW });
  const addSpikes = (side: Side, bottom: number, length: number) =>
    add({ t: 'spikes', side, y0: bottom, y1: bottom + length, ...NEW });
  const addSaw = (x: number, y: number, amp: number, spd: number) =>
    add({ t: 'saw', x, y, by: y, amp, spd, ph: 6 * draw(), r: 0.95, ...NEW });
  const addBird = (y: number, spd: number) =>
    add({ t: 'bird', x: centreX(y), y, spd, ph: 6 * draw(), r: 0.45, ...NEW });
  const addPowerUp = (kind: Kind, x: number, y: number) => add({ t: 'power', kind, x, y, ...NEW });
  function addLedge(side: Side, y: number, crumble: boolean): void {
    const x = wallX(side, y) - 0.75 * side;
    const size = { w: 0.75, h: 0.21, rock: false };
    add({ t: 'ledge', side, x, y, ...size, crumble, timer: -1, fall: 0, ...NEW });
    addGem(x, y + 0.9);
  }
  function addOutcrop(side: Side, y: number): void {
    const size = { w: 1.2, h: 0.65, rock: true };
    const x = wallX(side, y) - 1.1 * side;
    add({ t: 'ledge', side, x, y, ...size, crumble: false, timer: -1, fall: 0, ...NEW });
  }

  function addHazard(e: number, d: number): void {
    const u = draw();
    const side = draw() < 0.5 ? -1 : 1;
    const middle = e + 2.2;
    if (u < 0.2 + 0.1 * d) addSpikes(side, e + 0.6, 1.5 + draw() * (1 + 1.4 * d));
    else if (u < 0.3 + 0.1 * d && e > 14) addOutcrop(side, e + 1.6);
    else if (u < 0.42 + 0.1 * d) {
      const swing = d > 0.25 && draw() < 0.5 ? 1.2 + d : 0;
      addSaw(wallX(side, e + 2) - 0.3 * side, e + 2, swing, 1 + 1.5 * d);
    } else if (u < 0.57 + 0.05 * d) addLedge(side, e + 1.4, e > 25 && draw() < 0.3 + 0.3 * d);
    else if (u < 0.66 + 0.08 * d && e > 30) addBird(middle, 1 + 1.2 * d);
    else if (u < 0.7 && e > 20) {
      const kind = KINDS[Math.floor(KINDS.length * draw())] as Kind;
      addPowerUp(kind, centreX(middle) + (draw() - 0.5) * 2.4, middle);
    } else if (u < 0.76 && e > 40) addSaw(centreX(middle) + (draw() - 0.5) * 1.6, middle, 0, 1.4 + d);
  }

  while (shaft.cursor < limit) {
    const e = shaft.cursor;
    if (e > 8) addHazard(e, clamp(e / HARDEST, 0, 1));
    for (let left = 1 + Math.floor(2.5 * draw()); left > 0; left -= 1) {
      const y = e + 0.8 + 3.4 * draw();
      addGem(centreX(y) + ((draw() - 0.5) * 3 * halfGap(y)) / 3.4, y);
    }
    shaft.cursor += CHUNK;
  }
}
