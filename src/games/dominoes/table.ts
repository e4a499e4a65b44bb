// The table with the line on it, and the players' plates above.

import { downward, withStops } from '../base/gradients.ts';
import { castShadow, copy, pictures } from '../base/pictures.ts';
import type { Family } from '../shared/family/family.ts';
import { plate, ring, token } from '../shared/family/look.ts';
import { VH, VW } from '../shared/family/stage.ts';
import { write } from '../shared/paint/texts.ts';
import type { MatchPlay } from './match.ts';
import {
  armPlaces,
  BONEYARD,
  endPoint,
  firstPlace,
  MIDDLE,
  nextPlace,
  type Place,
  playerPlate,
  TABLE,
  TRAY,
} from './places.ts';
import { type End, endValue, fitsAt } from './rules.ts';
import { DOT_COLOURS, drawTile } from './tiles.ts';

type Context = CanvasRenderingContext2D;

/**
 * How much wood shows around the felt, on each side.
 */
const EDGE = 22;
/**
 * Room above the table in its kept picture, so that the shadow isn't cut off at the top.
 */
const MARGIN = 26;
const kept = pictures(4);

/**
 * Paints from the bottom up: wood with its grain, felt, the shadow at the felt's border, the light
 * rim, then the tray and the boneyard's hollow. Each clip sits between save and restore, so it
 * doesn't reach the parts painted after it.
 */
function paintTable(c: Context): void {
  const { x, y, w, h } = TABLE;
  castShadow(c, 'rgba(0,0,0,0.6)', 30, 10);
  Kit.roundRect(c, x, y, w, h, 60);
  c.fillStyle = downward(c, y, y + h, { 0: '#8b5a33', 1: '#4a2a14' });
  c.fill();
  // Otherwise every later fill and stroke would cast the table's shadow again.
  c.shadowColor = 'transparent';
  c.save();
  c.clip();
  c.lineWidth = 3;
  for (let line = 0; line < 26; line += 1) {
    // Each third line of the grain is dark, the two between them light.
    c.strokeStyle = line % 3 ? 'rgba(255,214,160,0.08)' : 'rgba(30,10,0,0.18)';
    c.beginPath();
    for (let at = 0; at <= w; at += 30) {
      // Lines lie 28 apart and swing by at most 7, the sum of both waves. The line number shifts
      // the waves, so neighbours don't run parallel.
      c.lineTo(x + at, y + 10 + 28 * line + 5 * Math.sin(at / 140 + line) + 2 * Math.sin(at / 41 + 2 * line));
    }
    c.stroke();
  }
  c.restore();
  const felt = { x: x + EDGE, y: y + EDGE, w: w - 2 * EDGE, h: h - 2 * EDGE };
  c.save();
  Kit.roundRect(c, felt.x, felt.y, felt.w, felt.h, 44);
  c.clip();
  const light = c.createRadialGradient(MIDDLE.x, MIDDLE.y - 40, 60, MIDDLE.x, MIDDLE.y, 0.6 * felt.w);
  c.fillStyle = withStops(light, { 0: '#1f868d', 0.6: '#0f5359', 1: '#062a2f' });
  c.fillRect(felt.x, felt.y, felt.w, felt.h);
  // The specks fall by chance, so each painting gives another pattern. Drawing the felt afresh for
  // every frame would make it flicker.
  for (let speck = 0; speck < 3000; speck += 1) {
    c.fillStyle = speck % 2 ? 'rgba(255,255,255,0.045)' : 'rgba(0,16,20,0.09)';
    c.fillRect(felt.x + Math.random() * felt.w, felt.y + Math.random() * felt.h, 2, 2);
  }
  c.lineWidth = 6;
  c.strokeStyle = 'rgba(255,255,255,0.07)';
  for (const r of [230, 200]) {
    c.beginPath();
    c.arc(MIDDLE.x, MIDDLE.y, r, 0, 2 * Math.PI);
    c.stroke();
  }
  castShadow(c, 'rgba(0,14,18,0.9)', 30, 12);
  c.lineWidth = 24;
  c.strokeStyle = '#4a2a14';
  // The stroke is 24 wide and its path lies 12 outside the felt, so its inner edge just meets the
  // felt's. The clip hides the stroke itself and leaves only the shadow that it throws inwards.
  Kit.roundRect(c, felt.x - 12, felt.y - 12, felt.w + 24, felt.h + 24, 56);
  c.stroke();
  c.restore();
  c.lineWidth = 3;
  c.strokeStyle = 'rgba(255,220,170,0.3)';
  Kit.roundRect(c, x + 4, y + 4, w - 8, h - 8, 56);
  c.stroke();

  plate(c, TRAY.x, TRAY.y, TRAY.w, TRAY.h, {
    r: 34,
    top: '#1d3f66',
    bottom: '#0b1f38',
    rim: 'rgba(150,200,255,0.3)',
  });
  Kit.roundRect(c, BONEYARD.x, BONEYARD.y, BONEYARD.w, BONEYARD.h, 26);
  c.fillStyle = 'rgba(0,0,0,0.22)';
  c.fill();
}

/**
 * The picture starts at the margin above the table, not at the top of the stage. Moving the origin
 * up by the same amount lets paintTable keep using stage coordinates.
 */
export function drawTable(c: Context): void {
  const top = TABLE.y - MARGIN;
  const made = kept.get('table', VW, VH - top, (p) => {
    p.translate(0, -top);
    paintTable(p);
  });
  copy(c, made, 0, top);
}

/**
 * Neighbours share a value, as in a real line: 6-6, 6-3, 3-1, 1-5, 5-5, 5-2.
 */
const SAMPLES = [
  [6, 6],
  [6, 3],
  [3, 1],
  [1, 5],
  [5, 5],
  [5, 2],
] as const;

/** Behind the menu. */
export function drawSamples(c: Context): void {
  for (const [place, [first, second]] of SAMPLES.entries()) {
    const x = 520 + 150 * place;
    // Doubles stand upright. The shift of 23 centres their width of 46 in the 92 that a flat tile
    // takes, so the steps of 150 look even.
    if (first === second) drawTile(c, x + 23, MIDDLE.y - 46, 46, 92, { first, second });
    else drawTile(c, x, MIDDLE.y - 23, 92, 46, { first, second });
  }
}

/**
 * What remains of a place without its box is the face that drawTile wants.
 */
const draw = (c: Context, { x, y, w, h, ...face }: Place) => drawTile(c, x, y, w, h, face);

/**
 * Needs a line with a first tile, since endValue reads it while an arm is empty.
 */
function drawEnd(c: Context, { match }: MatchPlay, end: End, t: number): void {
  const value = endValue(match.line, end);
  const { x, y } = endPoint(match.line, end);
  c.beginPath();
  c.arc(x, y, 22, 0, 2 * Math.PI);
  c.fillStyle = 'rgba(0,0,0,0.35)';
  c.fill();
  c.lineWidth = 4;
  // Swings between 0.45 and 0.95. Adding the end puts the two rings out of step.
  c.globalAlpha = 0.7 + 0.25 * Math.sin(3 * t + end);
  c.strokeStyle = Kit.shade(DOT_COLOURS[value]!, 0.4);
  c.stroke();
  c.globalAlpha = 1;
  write(c, String(value), x, y + 1, { size: 27, font: Kit.FONT });
}

/** The chosen tile at the ends that it fits, as it would lie there. */
function drawGhosts(c: Context, { match }: MatchPlay, t: number): void {
  const tile = match.hands[match.seat]![match.at];
  // match.at can point past the last tile, and then there is nothing to show.
  if (!tile) return;
  const ends = ([0, 1] as const).filter((end) => fitsAt(match.line, tile, end));
  // When the tile doesn't fit the chosen end, the ghost at the end that it does fit becomes the
  // main one. With end 1 chosen and only end 0 fitting, meant is 0.
  const meant = ends.includes(match.end) ? match.end : ends[0];
  for (const end of ends) {
    const place = nextPlace(match.line, tile, end);
    // The meant ghost pulses between 0.38 and 0.82, always stronger than the other at 0.28.
    c.globalAlpha = end === meant ? 0.6 + 0.22 * Math.sin(6 * t) : 0.28;
    draw(c, place);
    c.globalAlpha = 1;
    if (end === meant) ring(c, place.x, place.y, place.w, place.h, { r: 10, t, colour: '#7dffb0' });
  }
}

/** `isAsked`: a person is choosing now. */
export function drawLine(c: Context, play: MatchPlay, family: Family, isAsked: boolean, t: number): void {
  const { match, isLaying } = play;
  const { first, arms } = match.line;
  const isOn = family.state === 'play';
  // Has to come before the rest: places and end values are worked out from the first tile.
  if (!first) {
    const words = 'The table is empty: any tile can start';
    if (isOn) write(c, words, MIDDLE.x, MIDDLE.y, { size: 38, colour: 'rgba(255,255,255,0.5)' });
    return;
  }
  // The first tile must stay at index 0, because the check below asks whether it is still being
  // laid.
  const places = [firstPlace(first), ...armPlaces(first, arms[0], 0), ...armPlaces(first, arms[1], 1)];
  for (const place of places) if (!isLaying(place)) draw(c, place);
  // No end markers or ghosts until the opening tile has arrived, nor once the round is over.
  if (!isOn || match.phase === 'round' || isLaying(places[0]!)) return;
  for (const end of [0, 1] as const) drawEnd(c, play, end, t);
  if (isAsked) drawGhosts(c, play, t);
}

export function drawPlayers(c: Context, { match }: MatchPlay, { players, state }: Family): void {
  for (const [seat, { name, colour, tv }] of players.entries()) {
    const { x, y, w, h } = playerPlate(seat, players.length);
    // Nobody is marked between rounds, although match.seat still holds a seat.
    const isNow = state === 'play' && seat === match.seat && match.phase !== 'round';
    const look = isNow
      ? { top: Kit.shade(colour, -0.1), bottom: Kit.shade(colour, -0.55), rim: '#ffffff', line: 4 }
      : { top: '#1d3558', bottom: '#0e1d33' };
    plate(c, x, y, w, h, look);
    token(c, x + 40, y + h / 2, 22, colour);
    const words = `${name}${tv ? ' 📺' : ''}`;
    write(c, words, x + 74, y + 28, { size: 30, weight: 800, align: 'left', room: w / 2 });
    const count = match.hands[seat]?.length ?? 0;
    // At most 12 backs are drawn and the rest become a number: 15 tiles give 12 backs and "+3".
    const shown = Math.min(12, count);
    for (let tile = 0; tile < shown; tile += 1) drawTile(c, x + 76 + 16 * tile, y + 46, 13, 24, colour);
    if (count > shown)
      write(c, `+${count - shown}`, x + 80 + 16 * shown, y + 59, { size: 20, align: 'left' });
    const number = { size: 44, font: Kit.FONT, align: 'right', colour: '#ffe066' } as const;
    write(c, String(match.scores[seat] ?? 0), x + w - 24, y + 34, number);
    write(c, 'pts', x + w - 24, y + 65, { size: 17, align: 'right', colour: 'rgba(255,255,255,0.7)' });
  }
}
