// Tiles on their way: from the heap into the tray, along its slots, and three alike into one flash.

import { now } from '../base/clock.ts';
import type { Point } from '../kit/input.ts';
import { sparkle } from '../shared/layers/sounds.ts';
import type { Layout } from './layout.ts';
import { SLOTS } from './rules.ts';
import { COLOURS } from './tiles.ts';

export interface Moving {
  tile: number;
  icon: number;
  x: number;
  y: number;
  size: number;
  takenAt: number;
  landedAt?: number;
}

interface Merge {
  parts: Moving[];
  to: Point;
  age: number;
}

/** How much of its way a tile goes in a second. */
const SPEED = 14;
/** Three alike meet for so long; the tiles behind them wait. */
const MERGE_S = 0.5;
const COMBO_S = 3.5;

export function openTrayView(layout: () => Layout) {
  let moving: Moving[] = [];
  let merges: Merge[] = [];
  let gap: { at: number; until: number } | undefined;
  let combo = 0;
  let clearedAt = Number.NEGATIVE_INFINITY;

  function approach(one: Moving, to: Point, dt: number): void {
    const k = Math.min(1, SPEED * dt);
    one.x += (to.x - one.x) * k;
    one.y += (to.y - one.y) * k;
    one.size += (layout().slots[0]!.w - one.size) * k;
  }

  function burst({ parts, to }: Merge): void {
    const { w } = layout().slots[0]!;
    const [x, y] = [to.x + w / 2, to.y + w / 2];
    Kit.light(x, y, '#fff0c8', { w: 4 * w, life: 0.45 });
    sparkle(x, y, 16, 0.9);
    Kit.burst(x, y, COLOURS[parts[0]!.icon]!, 14);
    combo = now() - clearedAt < COMBO_S ? combo + 1 : 1;
    clearedAt = now();
    const isCombo = combo > 1;
    const look = isCombo
      ? { color: '#ffd23f', size: 0.5 * w, big: true }
      : { color: '#b8ff9a', size: 0.55 * w };
    Kit.float(isCombo ? `Combo ×${combo}` : '+3', x, to.y - 0.3 * w, look);
    Kit.sfx.clear(1, Math.min(combo, 3));
    Kit.shake(isCombo ? 5 : 3, 0.2);
  }

  const lift = (tile: number, icon: number, from: Point): void =>
    void moving.push({ tile, icon, ...from, size: layout().size, takenAt: now() });

  return {
    moving: (): readonly Moving[] => moving,
    merges: (): readonly Merge[] => merges,
    take: lift,
    /** Three alike, the first of them in that slot. */
    clear(tiles: readonly number[], at: number): void {
      const parts = moving.filter(({ tile }) => tiles.includes(tile));
      moving = moving.filter(({ tile }) => !tiles.includes(tile));
      merges.push({ parts, to: layout().slots[at + 1]!, age: 0 });
      gap = { at, until: now() + MERGE_S };
    },
    /** After an undo: what is still in the tray stays, what comes back to it flies there from the heap. */
    restore(tray: readonly number[], icons: readonly number[], cornerOf: (tile: number) => Point): void {
      merges = [];
      gap = undefined;
      moving = moving.filter(({ tile }) => tray.includes(tile));
      for (const tile of tray) {
        if (!moving.some((one) => one.tile === tile)) lift(tile, icons[tile]!, cornerOf(tile));
      }
    },
    /** For another game or another canvas: everything is at once where it belongs. */
    settle(): void {
      moving = [];
      merges = [];
      gap = undefined;
    },
    update(dt: number, tray: readonly number[], icons: readonly number[]): void {
      const { slots } = layout();
      if (gap && now() >= gap.until) gap = undefined;
      for (const [place, tile] of tray.entries()) {
        const slot = slots[gap && place >= gap.at ? Math.min(place + 3, SLOTS - 1) : place]!;
        let one = moving.find((other) => other.tile === tile);
        if (!one) {
          const [takenAt, landedAt] = [Number.NEGATIVE_INFINITY, Number.NEGATIVE_INFINITY];
          one = { tile, icon: icons[tile]!, x: slot.x, y: slot.y, size: slot.w, takenAt, landedAt };
          moving.push(one);
        }
        approach(one, slot, dt);
        if (one.landedAt !== undefined || Math.abs(slot.x - one.x) + Math.abs(slot.y - one.y) >= 3) continue;
        one.landedAt = now();
        Kit.burst(slot.x + slot.w / 2, slot.y + slot.h, '#ffe2b0', 4, 0.35);
      }
      for (const merge of merges) {
        merge.age += dt;
        for (const part of merge.parts) approach(part, merge.to, dt);
      }
      const done = merges.filter(({ age }) => age >= MERGE_S);
      merges = merges.filter(({ age }) => age < MERGE_S);
      done.forEach(burst);
    },
  };
}
