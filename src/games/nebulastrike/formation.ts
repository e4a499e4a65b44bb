// The formation of a wave: who stands where, and how they fly in.

import type { Random } from '../base/chance.ts';
import { clamp } from '../base/numbers.ts';
import type { Battle, Enemy, Field, Kind } from './battle.ts';
import { addEnemy, sendIn } from './enemies.ts';
import { scatterRocks } from './rocks.ts';
import { waveRng } from './waves.ts';

const ARCADE_ROWS: readonly Kind[] = ['warden', 'stinger', 'drone', 'drone'];

/**
 * Arcade rows are fixed; elsewhere d decides. At d 2 the first row is stingers and the second too.
 * A random number is drawn only from the third row on and with d of at least 3, so d also changes
 * which numbers are left for the paths.
 */
function kindAt({ mode, wave: { d } }: Battle, row: number, chance: Random): Kind {
  if (mode === 'arcade') return ARCADE_ROWS[row]!;
  if (row === 0) return d >= 4 ? 'warden' : d >= 1.8 ? 'stinger' : 'drone';
  if (row === 1) return d >= 1.5 ? 'stinger' : 'drone';
  return d >= 3 && chance() < 0.28 ? 'splitter' : 'drone';
}

/** The first three points of the way in; it ends at each one's own place. */
function wayIn({ W, zTop, zBot }: Field, s: number, swoops: boolean): number[] {
  // A flat list of x, z pairs. The sign s mirrors the path: -1 comes from the left, 1 from the
  // right.
  const mid = (zTop + zBot) / 2;
  return swoops
    ? [s * (W + 6), zTop - 2, 0.25 * s * W, zBot - 3, -0.7 * s * W, mid]
    : [0.35 * s * W, zTop - 8, s * W, mid + 2, -1.5 * s, mid];
}

export function buildFormation(battle: Battle): void {
  const { field, mode, wave } = battle;
  const isArcade = mode === 'arcade';
  const chance = waveRng(battle, battle.index, battle.random);
  const spacing = isArcade ? 2.4 : 2.2;
  // With W 10 outside arcade, 18 / 2.2 gives 8 columns.
  const columns = clamp(Math.floor((2 * field.W * 0.9) / spacing), 4, 9);
  const count = isArcade ? 4 : wave.d < 2.5 ? 2 : wave.d < 6 ? 3 : 4;

  const rows = Array.from({ length: count }, (_, row): Enemy[] => {
    const size = row === 0 && count > 2 ? Math.max(2, columns - (isArcade ? 4 : 2)) : columns;
    const z = field.zTop + (isArcade ? 2.6 + 2.7 * row : 3.4 + 2.3 * row);
    // Columns are centred on x 0: four at a spacing of 2.2 stand at -3.3, -1.1, 1.1 and 3.3.
    return Array.from({ length: size }, (_, column) =>
      addEnemy(battle, kindAt(battle, row, chance), (column - (size - 1) / 2) * spacing, z),
    );
  });
  if (battle.sector.rocks && !isArcade) scatterRocks(battle);

  // The row with the greatest z goes first. Each splits into a left and a right half, so even
  // groups are left ones; of nine enemies, five go left.
  const groups = rows.reverse().flatMap((row) => {
    const half = Math.ceil(row.length / 2);
    return [row.slice(0, half), row.slice(half)];
  });
  for (const [index, group] of groups.entries()) {
    const path = wayIn(field, index % 2 ? 1 : -1, chance() < 0.5);
    // Groups start 0.75 apart, members 0.14: the fourth of the third group waits 1.92.
    for (const [place, enemy] of group.entries()) sendIn(enemy, path, 0.75 * index + 0.14 * place, 2.3);
  }
  battle.diveIn = wave.d < 2.5 ? 6 : 3.5;
  battle.cooldown = 2;
}
