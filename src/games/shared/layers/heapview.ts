// Draws a heap of tiles: what is held down stands in the shade, and the tiles that matter now wear a ring of light.

import { now } from '../../base/clock.ts';
import { withStops } from '../../base/gradients.ts';
import { castShadow, copy, pictures } from '../../base/pictures.ts';
import type { Point } from '../../kit/input.ts';
import { type Flags, type Heap, isCovered } from './heap.ts';
import type { Tiles } from './tiles.ts';

type Context = CanvasRenderingContext2D;

const [REFUSED_S, GLEAM_S] = [0.3, 0.7];
/** How much of the way to its new light a tile goes in a second. */
const LIGHTING = 8;

/** What moves on the heap by itself. */
export interface Liveliness {
  /** 0 for a free tile, 1 for one that is held down. */
  dark: number[];
  refused?: { tile: number; at: number };
  /** A Shuffle turns the tiles over: the pictures before, and how far it is, from 0 to 1. */
  turning?: { from: readonly number[]; t: number };
  gleam: { tile: number; age: number; wait: number };
}

export const liveliness = (): Liveliness => ({ dark: [], gleam: { tile: -1, age: 0, wait: 2 } });

export function stepLiveliness(
  live: Liveliness,
  dt: number,
  isFree: readonly boolean[],
  turnS: number,
): void {
  const k = Math.min(1, LIGHTING * dt);
  for (const [tile, free] of isFree.entries()) {
    const [is, goal] = [live.dark[tile], free ? 0 : 1];
    live.dark[tile] = is === undefined || Math.abs(goal - is) < 0.02 ? goal : is + (goal - is) * k;
  }
  if (live.turning) {
    live.turning.t += dt / turnS;
    if (live.turning.t >= 1) delete live.turning;
  }
  const { gleam } = live;
  gleam.age += dt;
  if (gleam.age < gleam.wait) return;
  const free = [...isFree.keys()].filter((tile) => isFree[tile]);
  const tile = free[Math.floor(Math.random() * free.length)] ?? -1;
  live.gleam = { tile, age: 0, wait: 1.6 + 1.6 * Math.random() };
}

export interface HeapView {
  heap: Heap;
  alive: Flags;
  kinds: readonly number[];
  tiles: Tiles;
  live: Liveliness;
  cornerOf(tile: number): Point;
  /** How far the highlighted tile moves up and down, in heights of a face. */
  bob: number;
  /** −1 when the highlight is elsewhere. */
  cursor: number;
  selected?: number;
  hinted?: readonly number[];
}

const rings = pictures(12);

/** A frame of light, to be added to what it lies on. */
function drawRing(c: Context, { face }: Tiles, { x, y }: Point, colour: string, alpha: number): void {
  const room = Math.ceil(0.34 * face.w);
  const made = rings.get(colour, face.w + 2 * room, face.h + 2 * room, (p) => {
    Kit.roundRect(p, room, room, face.w, face.h, face.r);
    p.strokeStyle = colour;
    p.lineWidth = Math.max(4, 0.07 * face.w);
    castShadow(p, colour, 0.26 * face.w);
    p.stroke();
    p.stroke();
    // The face keeps its colours.
    p.globalCompositeOperation = 'destination-out';
    castShadow(p, '#000', 4);
    p.fill();
  });
  c.save();
  c.globalCompositeOperation = 'lighter';
  c.globalAlpha = alpha;
  copy(c, made, x + face.x - room, y + face.y - room);
  c.restore();
}

/** Two lines round the face, so that it stands out from light and dark alike. */
function drawFrame(
  c: Context,
  { face }: Tiles,
  { x, y }: Point,
  [outer, inner]: readonly [string, string],
  out = 4,
): void {
  Kit.roundRect(
    c,
    x + face.x - out,
    y + face.y - out,
    face.w + 2 * out,
    face.h + 2 * out,
    face.r + 0.6 * out,
  );
  for (const [colour, width] of [
    [outer, Math.max(7, 0.1 * face.w)],
    [inner, Math.max(3, 0.04 * face.w)],
  ] as const) {
    c.strokeStyle = colour;
    c.lineWidth = width;
    c.stroke();
  }
}

/** A band of light goes over the face. */
function drawGleam(c: Context, { face }: Tiles, { x, y }: Point, k: number): void {
  const [left, top] = [x + face.x, y + face.y];
  const at = left + face.w * (-1 + 3 * k);
  c.save();
  Kit.roundRect(c, left, top, face.w, face.h, face.r);
  c.clip();
  c.fillStyle = withStops(c.createLinearGradient(at, top, at + 0.6 * face.w, top + 0.3 * face.h), {
    0: 'rgba(255,255,255,0)',
    0.5: 'rgba(255,255,255,0.6)',
    1: 'rgba(255,255,255,0)',
  });
  c.fillRect(left, top, face.w, face.h);
  c.restore();
}

export function drawHeap(c: Context, t: number, view: HeapView): void {
  const { heap, alive, kinds, tiles, live, cursor, selected = -1, hinted = [] } = view;
  const { refused, turning, gleam } = live;
  const high = tiles.face.h;
  const wide = turning ? Math.abs(Math.cos(Math.PI * turning.t)) : 1;
  const shown = turning && turning.t < 0.5 ? turning.from : kinds;
  const shift = refused ? now() - refused.at : REFUSED_S;

  function standing(tile: number): Point {
    const { x, y } = view.cornerOf(tile);
    const lift = (tile === selected ? 0.09 : 0) + (tile === cursor ? view.bob * (1 + Math.sin(4 * t)) : 0);
    const aside = tile === refused?.tile && shift < REFUSED_S ? 0.06 * Math.sin(60 * shift) : 0;
    return { x: x + aside * tiles.face.w, y: y - lift * high };
  }

  for (const tile of heap.order) {
    if (!alive[tile]) continue;
    const { x, y } = standing(tile);
    tiles.draw(c, shown[tile]!, x, y, live.dark[tile], wide);
  }
  if (turning) return;
  if (gleam.age < GLEAM_S && alive[gleam.tile] && live.dark[gleam.tile]! < 0.1) {
    if (!isCovered(heap, gleam.tile, alive)) {
      drawGleam(c, tiles, standing(gleam.tile), gleam.age / GLEAM_S);
    }
  }
  // After all tiles: a neighbour must not hide a part of them.
  if (alive[selected]) {
    const at = standing(selected);
    Kit.roundRect(c, at.x + tiles.face.x, at.y + tiles.face.y, tiles.face.w, tiles.face.h, tiles.face.r);
    c.fillStyle = 'rgba(60,230,160,0.24)';
    c.fill();
    drawRing(c, tiles, at, '#3dffb0', 0.8);
    drawFrame(c, tiles, at, ['#04915c', '#a6ffd8']);
  }
  if (alive[cursor]) {
    const at = standing(cursor);
    drawRing(c, tiles, at, '#ffd23f', 0.6 + 0.4 * Math.sin(6 * t));
    drawFrame(c, tiles, at, ['#ff9a00', '#fff8c8']);
  }
  for (const tile of hinted) {
    if (!alive[tile]) continue;
    const at = standing(tile);
    c.globalAlpha = 0.75 + 0.25 * Math.sin(8 * t);
    // Outside the highlight, where both are on one tile.
    drawFrame(
      c,
      tiles,
      at,
      ['#0a7fc4', '#b4f2ff'],
      tile === cursor ? 4 + Math.max(8, 0.11 * tiles.face.w) : 4,
    );
    c.globalAlpha = 1;
    drawRing(c, tiles, at, '#6ee0ff', 0.55 + 0.45 * Math.sin(8 * t));
  }
}
