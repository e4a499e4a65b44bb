// What is heard and seen as pebbles are sown and taken.
import { NOTES } from '../base/notes.ts';

const { tone, noise } = Kit;

/** On the canvas, with the size of a board unit there. */
export interface Place {
  x: number;
  y: number;
  cell: number;
}

export const say = {
  edge: (): void => tone(200, { dur: 0.05, vol: 0.06 }),

  /** The nth pebble of a sowing, from 0. */
  landed(n: number, isOwnStore: boolean, { x, y }: Place): void {
    const pitch = NOTES[n % NOTES.length]! * (isOwnStore ? 1.5 : 1);
    tone(pitch, { type: 'triangle', dur: 0.08, vol: 0.13 });
    noise({ dur: 0.03, vol: 0.07, freq: 2600 + 80 * n, q: 2 });
    Kit.burst(x, y, '#ffebc8', 3, 0.25);
  },

  again({ x, y, cell }: Place, colour: string): void {
    Kit.float('Extra turn!', x, y - 0.6 * cell, { color: '#ffe36b', size: 0.28 * cell });
    Kit.sfx.chime();
    Kit.burst(x, y, colour, 16, 0.7);
  },

  captured({ x, y, cell }: Place, colour: string, pebbles: number): void {
    Kit.float(`Capture! +${pebbles}`, x, y - 0.6 * cell, { color: colour, size: 0.3 * cell });
    tone(220, { type: 'square', dur: 0.12, vol: 0.1, slide: 2.2 });
    tone(880, { type: 'triangle', dur: 0.2, vol: 0.14, slide: 0.6, at: 0.1 });
    Kit.shake(6, 0.25);
    Kit.burst(x, y, colour, 20, 0.9);
  },

  last({ x, y, cell }: Place): void {
    Kit.float('Last pebbles go to the store', x, y, { size: 0.22 * cell, life: 1.4 });
  },
};
