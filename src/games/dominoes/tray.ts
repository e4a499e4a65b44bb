// Before the player: the hand in its rack, the boneyard, the card with the player's points, and what can be done now.

import { castShadow, copy, pictures } from '../base/pictures.ts';
import type { Family } from '../shared/family/family.ts';
import { pill } from '../shared/paint/pills.ts';
import { write } from '../shared/paint/texts.ts';
import { drawGlass, drawLedge } from './garden.ts';
import { heldPlace, layout } from './layout.ts';
import { drawHalo } from './line.ts';
import type { MatchPlay } from './match.ts';
import { drawCard } from './rivals.ts';
import { fits } from './rules.ts';
import { drawTile } from './tiles.ts';

type Context = CanvasRenderingContext2D;

export const BONE = '#2a5fd6';
const [CHOSEN, FITS] = ['#ffd23f', '#7dffb0'] as const;
const kept = pictures(12);

/**
 * The order of the checks matters: once past the one for another seat, the open hand belongs to
 * the player whose turn it is, and the words can speak to that person. An empty string means no
 * help at all.
 */
function lineOf(play: MatchPlay, family: Family): string {
  const { match } = play;
  if (match.phase === 'round') return '';
  const player = family.players[match.seat]!;
  const open = play.openSeat();
  if (open < 0) return player.tv ? `${player.name} is thinking…` : '';
  if (open !== match.seat) return `${player.name} is thinking…  ·  your tiles:`;
  if (!play.canPlay())
    return match.boneyard.length
      ? 'Nothing fits: draw a tile'
      : 'Nothing fits and the boneyard is empty: pass';
  const touch = Kit.touchFirst();
  if (!match.line.first) return touch ? 'You start: tap a tile' : 'You start: ◀ ▶ choose a tile, OK plays';
  return touch ? 'Tap a tile, tap again to play' : '◀ ▶ choose a tile  ·  ▲ ▼ choose the end  ·  OK plays';
}

/** In two rows, each tile a little askew. */
function paintBoneyard(c: Context, w: number, h: number, count: number): void {
  const middle = w / 2;
  write(c, `Boneyard: ${count}`, middle, h - 27, { size: 29, colour: '#ffe9c6' });
  // The upper row takes the odd tile: 5 become 3 and 2.
  const row = Math.ceil(count / 2);
  const tile = { w: 0.2 * (h - 40), h: 0.4 * (h - 40) };
  // Tiles move closer together, and may overlap, when the row would be wider than the box less 56.
  // The inner maximum avoids dividing by zero for a single tile.
  const step = Math.min(1.24 * tile.w, (w - 56 - tile.w) / Math.max(1, row - 1));
  for (let index = 0; index < count; index += 1) {
    const isUpper = index < row;
    const [place, many] = isUpper ? [index, row] : [index - row, count - row];
    // Centres the row: three tiles lie at minus one step, the middle and plus one step.
    const left = middle - (step * (many - 1)) / 2 + step * place;
    c.save();
    c.translate(left, 20 + tile.h / 2 + (isUpper ? 0 : 0.78 * tile.h));
    // The tilt repeats every four tiles, from -0.0825 to 0.0825 radians. It depends on the index
    // alone, so a tile keeps its angle when the picture is painted again.
    c.rotate(0.055 * (((index * 5) % 4) - 1.5));
    drawTile(c, -tile.w / 2, -tile.h / 2, tile.w, tile.h, BONE);
    c.restore();
  }
}

function drawBoneyard(c: Context, count: number): void {
  const { x, y, w, h } = layout().boneyard;
  copy(
    c,
    kept.get(`boneyard ${count}`, w, h, (p) => paintBoneyard(p, w, h, count)),
    x,
    y,
  );
}

function drawHelp(c: Context, words: string): void {
  if (!words) return;
  const { x, y } = layout().help;
  // The words are centred on x, so a width of 2 * x - 30 keeps them at least 15 from the left
  // edge.
  const [w, h] = [Math.min(1240, 2 * x - 30), 60];
  const made = kept.get(words, w, h, (p) => {
    castShadow(p, 'rgba(30,8,0,0.85)', 6, 3);
    write(p, words, w / 2, h / 2, { size: 34, colour: '#fff4dc', room: w - 20 });
  });
  copy(c, made, x - w / 2, y - h / 2);
}

/** `isAsked`: a person is choosing now. */
export function drawTray(c: Context, play: MatchPlay, family: Family, isAsked: boolean, t: number): void {
  const { match } = play;
  const isOn = family.state === 'play';
  drawBoneyard(c, match.boneyard.length);
  if (isOn) drawHelp(c, lineOf(play, family));
  const near = play.nearSeat();
  const player = family.players[near]!;
  const hand = match.hands[near]!;
  const isOpen = play.openSeat() === near;
  const isTurn = near === match.seat && match.phase === 'turn';
  // Only the easiest skill gets hints, and only for an open hand whose turn it is.
  const helps = family.skill === 0 && isOpen && near === match.seat && match.phase !== 'round';
  for (const [index, tile] of hand.entries()) {
    // Skipped but still counted in hand.length, so the other tiles keep their places while this
    // one moves.
    if (play.isMoving(tile)) continue;
    const place = heldPlace(index, hand.length);
    const isChosen = isAsked && index === match.at;
    const isDull = helps && !fits(match.line, tile);
    // The chosen tile rises by 26 even if it doesn't fit; others that don't fit sink by 4 while
    // hints are on.
    place.y += isChosen ? -26 : isDull ? 4 : 0;
    const { x, y, w, h } = place;
    if (helps && !isDull && isTurn && !isChosen) {
      c.globalAlpha = 0.7 + 0.3 * Math.sin(4 * t);
      drawHalo(c, place, FITS, true);
      c.globalAlpha = 1;
    }
    // Before the tile, so that the glow lies behind it.
    if (isChosen) drawHalo(c, place, CHOSEN);
    if (isOpen) drawTile(c, x, y, w, h, { first: tile.a, second: tile.b }, isDull);
    else drawTile(c, x, y, w, h, player.colour);
  }
  // After the hand, so that it lies in front of the tiles.
  drawLedge(c);
  drawCard(
    c,
    layout().card,
    player,
    match.scores[near] ?? 0,
    isOn && near === match.seat && match.phase !== 'round',
  );
  const { draw, glass } = layout();
  // The button appears only when the person whose hand is open has nothing to play.
  if (!isOpen || !isTurn || play.canPlay()) {
    drawGlass(c, glass);
    return;
  }
  const { length } = match.boneyard;
  pill(c, draw, length ? `Draw (${length})` : 'Pass', {
    on: true,
    focus: isAsked && match.at === hand.length,
    t,
    colour: '#ffb627',
    ink: '#3d1f00',
  });
}
