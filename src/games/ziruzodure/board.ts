// The word's tiles under their hint, and the keyboard.

import { downward } from '../base/gradients.ts';
import { castShadow, copies, copy, pictures } from '../base/pictures.ts';
import type { Rect } from '../kit/input.ts';
import { scaledAt } from '../shared/paint/motion.ts';
import { write } from '../shared/paint/texts.ts';
import { type Layout, tileX } from './layout.ts';
import { isCheering, KEYS, MAX, type Run, SOUND, turned } from './run.ts';

/**
 * Draws the board from the run and the layout: hints and tiles through drawWord, keys and their
 * ring through drawKeyboard. Tiles, keys, the ring and plain strips are painted once into a shared
 * store and then copied, while movement comes from placing and scaling those copies. Times in the
 * run are compared with its clock, so no animation state is held here. What a tile or key looks
 * like is chosen anew in each frame from the guesses and the turn of the tile.
 */
type Context = CanvasRenderingContext2D;

/** Top and bottom of each kind of tile and key, and the colour of the letter on it. */
const TILE = {
  back: { fill: ['#4fd1c5', '#178a9a'], ink: '#ffffff' },
  front: { fill: ['#fffdf5', '#ffe2b0'], ink: '#16325c' },
  lost: { fill: ['#ff9a8b', '#e0505a'], ink: '#ffffff' },
} as const;
const KEY = {
  idle: { fill: ['#3a6ea8', '#1d3f6e'], ink: '#ffffff' },
  good: { fill: ['#6ff0a8', '#1fae63'], ink: '#073d22' },
  bad: { fill: ['#3b4558', '#283142'], ink: 'rgba(255,255,255,0.3)' },
  sound: { fill: ['#7c6cff', '#4b3bc4'], ink: '#ffffff' },
} as const;

/** Each word has tiles of its own size, and each key three looks. */
const kept = pictures(240);

interface Block {
  fill: readonly [string, string];
  /** The corners' radius and how thick it is, as shares of its side. */
  round: number;
  thick: number;
  /**
   * How far the side below the face is shaded down from the bottom colour.
   */
  dark: number;
  /**
   * Opacity of the gloss near the top; the light edge starts at 1.6 times this.
   */
  sheen: number;
}

/** A block of side s from (0, 0), seen a little from above. */
function paintBlock(c: Context, s: number, { fill, round, thick, dark, sheen }: Block): void {
  const [top, bottom] = fill;
  // The same square, moved down by the thickness, goes first; the face then covers it except for
  // the lower rim.
  Kit.roundRect(c, 0, thick * s, s, s, round * s);
  c.fillStyle = Kit.shade(bottom, -dark);
  c.fill();
  Kit.roundRect(c, 0, 0, s, s, round * s);
  c.fillStyle = downward(c, 0, s, { 0: top, 1: bottom });
  c.fill();
  // Inset by half of the line's width, so that the stroke stays within the face.
  Kit.roundRect(c, 0.015 * s, 0.015 * s, 0.97 * s, 0.97 * s, (round - 0.015) * s);
  c.lineWidth = 0.03 * s;
  c.strokeStyle = downward(c, 0, s, { 0: `rgba(255,255,255,${1.6 * sheen})`, 0.5: 'rgba(255,255,255,0)' });
  c.stroke();
  Kit.roundRect(c, 0.1 * s, 0.07 * s, 0.8 * s, 0.24 * s, 0.12 * s);
  c.fillStyle = `rgba(255,255,255,${sheen})`;
  c.fill();
}

/** Writes on a block of side s, a little above or below its middle. */
function engrave(c: Context, words: string, s: number, size: number, colour: string, down: number): void {
  write(c, words, s / 2, (0.5 + down) * s, { size: size * s, colour, font: Kit.FONT });
}

/**
 * The height of 1.12 s leaves room for the rim, which reaches 1.1 s. A tile without a letter gets
 * a short bar instead.
 */
const tilePicture = (kind: keyof typeof TILE, ch: string, s: number) =>
  kept.get(`tile ${kind} ${ch}`, s, 1.12 * s, (c) => {
    const { fill, ink } = TILE[kind];
    paintBlock(c, s, { fill, round: 0.2, thick: 0.1, dark: 0.35, sheen: 0.35 });
    if (ch) {
      engrave(c, ch, s, 0.68, ink, 0.04);
      return;
    }
    Kit.roundRect(c, 0.3 * s, 0.72 * s, 0.4 * s, 0.08 * s, 0.04 * s);
    c.fillStyle = 'rgba(255,255,255,0.5)';
    c.fill();
  });

const keyPicture = (kind: keyof typeof KEY, ch: string, s: number) =>
  kept.get(`key ${kind} ${ch}`, s, 1.1 * s, (c) => {
    const { fill, ink } = KEY[kind];
    const isBad = kind === 'bad';
    paintBlock(c, s, { fill, round: 0.24, thick: 0.08, dark: 0.4, sheen: isBad ? 0 : 0.18 });
    // The loudspeaker is written smaller than a letter and slightly above the middle.
    if (kind === 'sound') engrave(c, ch, s, 0.46, ink, -0.01);
    else engrave(c, ch, s, 0.6, ink, 0.01);
    if (!isBad) return;
    c.beginPath();
    c.moveTo(0.28 * s, 0.72 * s);
    c.lineTo(0.72 * s, 0.28 * s);
    c.lineWidth = 0.05 * s;
    c.lineCap = 'round';
    c.strokeStyle = 'rgba(255,120,120,0.55)';
    c.stroke();
  });

/**
 * The square is 1.16 s wide with 0.27 s left free on each side for its glow and half of its
 * stroke. Its middle is at 0.85 s, which is the offset drawKeyboard uses to centre it.
 */
const ringPicture = (s: number) =>
  kept.get('ring', 1.7 * s, 1.7 * s, (c) => {
    Kit.roundRect(c, 0.27 * s, 0.27 * s, 1.16 * s, 1.16 * s, 0.3 * s);
    castShadow(c, '#ffd166', 0.25 * s);
    c.lineWidth = 0.09 * s;
    c.strokeStyle = '#ffe08a';
    c.stroke();
    // Without this the thin inner line would cast a glow as well.
    c.shadowColor = 'transparent';
    c.lineWidth = 0.03 * s;
    c.strokeStyle = '#fff6d6';
    c.stroke();
  });

const EDGE = 'rgba(160,220,255,0.35)';

function paintStrip(c: Context, { x, y, w, h }: Rect, r: number, alpha: number, edge: string): void {
  Kit.roundRect(c, x, y, w, h, r);
  c.fillStyle = `rgba(8,24,52,${alpha})`;
  c.fill();
  c.lineWidth = 2;
  c.strokeStyle = edge;
  c.stroke();
}

/** A dark strip with a light edge. With an edge of its own colour it is painted anew: that one pulses. */
export function strip(c: Context, rect: Rect, r: number, alpha = 0.6, edge = EDGE): void {
  if (edge !== EDGE) {
    paintStrip(c, rect, r, alpha, edge);
    return;
  }
  const { x, y, w, h } = rect;
  // The outline is 2 wide and reaches 1 beyond the rectangle, hence the larger picture and the
  // shift by 1 when it is copied.
  const made = kept.get(`strip ${r} ${alpha}`, w + 2, h + 2, (p) =>
    paintStrip(p, { x: 1, y: 1, w, h }, r, alpha, edge),
  );
  copy(c, made, x - 1, y - 1);
}

function drawHints(c: Context, { rx, rw, sc, chipY }: Layout, run: Run): void {
  const size = Math.min(0.045 * sc, 0.05 * rw);
  // Sets the context's font in order to measure; the share must match the size the words are
  // written in later.
  const width = (words: string, share = 1) => {
    c.font = `700 ${share * size}px ${Kit.FONT}`;
    return c.measureText(words).width;
  };
  const hint = `${run.cur.icon}  ${run.cur.topic}`;
  const left = MAX - run.wrong;
  const count = `🎈 ${left} left`;
  const label = width('HINT', 0.72);
  // The 2.2 are 0.8 at the left, 0.6 between label and hint, and 0.8 at the right.
  const hintW = label + width(hint) + 2.2 * size;
  const countW = width(count) + 1.6 * size;
  // Centres both strips together, with the gap of 0.6 between them.
  const x = rx + (rw - hintW - countW - 0.6 * size) / 2;
  const [y, h] = [chipY - 0.9 * size, 1.8 * size];

  strip(c, { x, y, w: hintW, h }, h / 2, 1);
  const look = { size, weight: 700, font: Kit.FONT, align: 'left' } as const;
  write(c, 'HINT', x + 0.8 * size, chipY, { ...look, size: 0.72 * size, colour: '#ffd166' });
  write(c, hint, x + 1.4 * size + label, chipY, look);

  const isDanger = run.state === 'play' && left <= 2;
  // The opacity swings between 0.25 and 0.95. Outside danger, undefined makes strip fall back to
  // its usual edge and thus to the stored picture.
  const edge = isDanger ? `rgba(255,110,110,${0.6 + 0.35 * Math.sin(8 * run.now)})` : undefined;
  strip(c, { x: x + hintW + 0.6 * size, y, w: countW, h }, h / 2, 1, edge);
  const colour = isDanger ? '#ffb0b0' : '#ffffff';
  write(c, count, x + hintW + 0.6 * size + countW / 2, chipY, { size, font: Kit.FONT, colour });
}

export function drawWord(c: Context, layout: Layout, run: Run): void {
  const { ts, tileY } = layout;
  const { now, stateAt } = run;
  drawHints(c, layout, run);
  for (const [nth, tile] of run.tiles.entries()) {
    // The clamp holds a tile at its start until its time has come, and at full size from 0.35
    // seconds after that.
    const grown = Kit.ease.back(Kit.clamp((now - tile.born) / 0.35, 0, 1));
    if (!grown) continue;
    const turn = turned(now, tile);
    // Each tile starts 0.06 seconds after its left neighbour: the one at index 5 begins 0.3
    // seconds into the cheering.
    const hop = isCheering(run) ? Kit.clamp((now - stateAt - 0.06 * nth) / 0.45, 0, 1) : 0;
    const up = (0.25 * Math.sin(Math.PI * turn) + 0.35 * Math.sin(Math.PI * hop)) * ts;
    // The picture changes at half a turn, just when the tile is at its narrowest.
    const kind = turn < 0.5 ? 'back' : tile.lost ? 'lost' : 'front';
    scaledAt(c, tileX(layout, nth), tileY - up, grown, () => {
      // A turn of 0.25 narrows the tile to about 0.71 of its width. The lower limit keeps the
      // scale from reaching 0 in the middle; at whole turns nothing needs narrowing.
      if (turn % 1) c.scale(Math.max(0.03, Math.abs(Math.cos(Math.PI * turn))), 1);
      // The back is asked for without its letter, so hidden tiles share one picture and give
      // nothing away.
      copy(c, tilePicture(kind, kind === 'back' ? '' : tile.ch, ts), -ts / 2, -ts / 2);
    });
  }
}

/**
 * The sound key is sorted out first, as it is no guess. A letter shows whether it is in the word
 * only once it has been guessed.
 */
function kindOf(run: Run, ch: string): keyof typeof KEY {
  if (ch === SOUND) return 'sound';
  if (!run.guessed.has(ch)) return 'idle';
  return run.cur.word.includes(ch) ? 'good' : 'bad';
}

/** How long a key that is pressed goes down, and one that is refused shakes. */
const [PRESSED_S, SHAKEN_S] = [0.22, 0.4];

/**
 * Works in two passes: resting keys are copied in one batch, then moving or highlighted ones are
 * drawn singly, so that an enlarged key lies over its neighbours. The ring comes last.
 */
export function drawKeyboard(c: Context, layout: Layout, run: Run, t: number): void {
  const { ks, kb, keys } = layout;
  const { now } = run;
  strip(c, kb, 0.4 * ks, 0.62);
  const isPlaying = run.state === 'play';
  const speaker = Kit.muted ? '🔇' : '🔊';
  // Counts nine keys to a row, in the order of layout.keys: row 2, column 3 gives 21. The −1
  // matches no key.
  const highlighted = isPlaying ? 9 * run.cr + run.cc : -1;
  const signs = Array.from(KEYS.join(''));
  const picture = (ch: string) => keyPicture(kindOf(run, ch), ch === SOUND ? speaker : ch, ks);
  // A key without an entry counts as hit at −9, long enough ago to be at rest. The same holds for
  // refusals below.
  const sinceHit = (ch: string) => now - (run.keyHit.get(ch) ?? -9);
  const sinceBad = (ch: string) => now - (run.keyBad.get(ch) ?? -9);
  const isStill = (ch: string, nth: number) =>
    nth !== highlighted && sinceHit(ch) >= PRESSED_S && sinceBad(ch) >= SHAKEN_S;
  copies(c, (put) => {
    for (const [nth, ch] of signs.entries()) {
      if (isStill(ch, nth)) put(picture(ch), keys[nth]!.x, keys[nth]!.y);
    }
  });
  for (const [nth, ch] of signs.entries()) {
    if (isStill(ch, nth)) continue;
    const { x, y, w } = keys[nth]!;
    const pressed = Math.min(1, sinceHit(ch) / PRESSED_S);
    const shaken = Math.min(SHAKEN_S, sinceBad(ch));
    // The shaking dies away evenly: its reach is 0.08 of a key at first, half of that after 0.2
    // seconds, and 0 at SHAKEN_S.
    const aside = 0.08 * ks * Math.sin(55 * shaken) * (1 - shaken / SHAKEN_S);
    // Halfway through a press the key is at 0.82 of its size; at both ends the sine adds nothing.
    const size = (nth === highlighted ? 1.1 : 1) * (1 - 0.18 * Math.sin(Math.PI * pressed));
    scaledAt(c, x + w / 2 + aside, y + w / 2, size, () => copy(c, picture(ch), -ks / 2, -ks / 2));
  }
  if (!isPlaying) return;
  const { row, column } = run.ring;
  const { x, y, w } = keys[0]!;
  // Reckoned from the first key with the spacing 1.15, which must agree with layOut. A fractional
  // row or column would put the ring between keys.
  const [ringX, ringY] = [x + w / 2 + 1.15 * ks * column, y + w / 2 + 1.15 * ks * row];
  scaledAt(c, ringX, ringY, 1.1 + 0.03 * Math.sin(6 * t), () =>
    copy(c, ringPicture(ks), -0.85 * ks, -0.85 * ks),
  );
}
