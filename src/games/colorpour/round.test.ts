import { beforeEach, expect, it, vi } from 'vitest';
import type { Progress } from './saved.ts';

const stored = new Map<string, unknown>();
const silent = new Proxy({}, { get: () => () => {} });
globalThis.Kit = {
  W: 1600,
  H: 900,
  sfx: silent,
  store: {
    get: (key: string, fallback: unknown) => stored.get(key) ?? fallback,
    set: (key: string, value: unknown) => stored.set(key, structuredClone(value)),
  },
  ...Object.fromEntries(['float', 'tone', 'burst', 'confetti'].map((name) => [name, () => {}])),
} as unknown as typeof Kit;
vi.stubGlobal('document', { fonts: { addEventListener() {} } });
// The tubes' pictures ask for the page as they load.
const { openRounds } = await import('./round.ts');

/** Two mixed tubes, a complete one and an empty one. */
const TUBES = [[0, 1, 1], [2, 0, 1], [3, 3, 3, 3], []];
const mode = { kind: 'classic', level: 2 } as const;

function open() {
  stored.set('colorpour.game', { level: 2, start: TUBES, tubes: TUBES, moves: 3 });
  const progress = { level: () => 2, won: () => ({ stars: 3, trophy: false }) } as unknown as Progress;
  const rounds = openRounds({ progress, toMenu() {}, changed() {} });
  rounds.play(mode);
  return {
    ...rounds,
    wait: (seconds: number) => Array.from({ length: 20 * seconds }, () => rounds.update(0.05)),
  };
}
beforeEach(() => stored.clear());

it.each<[name: string, chosen: number[], lifted: number, isPouring: boolean]>([
  ['lifts a tube', [0], 0, false],
  ['puts it down again', [0, 0], -1, false],
  ['lifts neither an empty nor a complete one', [3, 2], -1, false],
  ['pours onto the same colour', [1, 0], -1, true],
  ['pours into an empty tube', [0, 3], -1, true],
  ['keeps the tube that can go nowhere there', [0, 2], 0, false],
])('%s', (_, chosen, lifted, isPouring) => {
  const { round, select } = open();
  for (const tube of chosen) select(tube);
  expect([round.lifted, round.pour !== undefined]).toEqual([lifted, isPouring]);
});

it('lifts another tube where nothing can be poured', () => {
  const { round, select, wait } = open();
  select(1);
  select(0);
  wait(2);
  expect(round.game).toMatchObject({ tubes: [[0, 1, 1, 1], [2, 0], [3, 3, 3, 3], []], moves: 4 });
  select(0);
  select(1);
  expect([round.lifted, round.pour]).toEqual([1, undefined]);
});

it('makes no pour that is left on its way, and takes no button meanwhile', () => {
  const { round, select, press, leave, wait } = open();
  select(0);
  select(3);
  wait(0.3);
  press('extra');
  leave();
  expect([round.pour, round.game.tubes]).toEqual([undefined, TUBES]);
  expect(stored.get('colorpour.game')).toMatchObject({ tubes: TUBES, moves: 3 });
});

it('leaves the cursor on its button when a tube comes or goes', () => {
  const { round, press, moveTo } = open();
  const extra = TUBES.length + 2;
  moveTo(extra);
  press('extra');
  expect([round.cursor, round.layout.tubes.length]).toEqual([extra + 1, 5]);
  press('extra');
  press('undo');
  expect([round.cursor, round.layout.tubes.length]).toEqual([extra, 4]);
});
