// The lower edge of the table: the boneyard, the hand that lies open, and what can be done now.

import { withStops } from '../base/gradients.ts';
import { copy, pictures } from '../base/pictures.ts';
import type { Family } from '../shared/family/family.ts';
import { ring } from '../shared/family/look.ts';
import { pill } from '../shared/paint/pills.ts';
import { write } from '../shared/paint/texts.ts';
import type { MatchPlay } from './match.ts';
import { BONEYARD, DRAW, HELD, heldPlace } from './places.ts';
import { fits } from './rules.ts';
import { drawTile } from './tiles.ts';

type Context = CanvasRenderingContext2D;

export const BONE = '#2a5fd6';
const kept = pictures(2);

const glow = () =>
  kept.get('glow', HELD.w + 60, HELD.h + 60, (c) => {
    const [w, h] = [HELD.w + 60, HELD.h + 60];
    c.translate(w / 2, h / 2);
    c.scale(w / h, 1);
    const light = c.createRadialGradient(0, 0, 0.25 * h, 0, 0, h / 2);
    c.fillStyle = withStops(light, {
      0: 'rgba(125,255,176,0.95)',
      0.5: 'rgba(125,255,176,0.5)',
      1: 'rgba(125,255,176,0)',
    });
    c.fillRect(-h / 2, -h / 2, h, h);
  });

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

function drawBoneyard(c: Context, count: number): void {
  for (let tile = 0; tile < Math.min(8, count); tile += 1) {
    const row = Math.floor(tile / 4);
    drawTile(c, 80 + 46 * (tile % 4), 876 + 58 * row - (tile % 2 ? 4 : 0), 40, 80, BONE);
  }
  const x = BONEYARD.x + BONEYARD.w / 2;
  write(c, `Boneyard: ${count}`, x, 1028, { size: 26, colour: '#cfe3ff' });
}

/** `isAsked`: a person is choosing now. */
export function drawTray(c: Context, play: MatchPlay, family: Family, isAsked: boolean, t: number): void {
  const { match } = play;
  drawBoneyard(c, match.boneyard.length);
  if (family.state !== 'play') return;
  write(c, lineOf(play, family), 960, 844, { size: 30, colour: '#e8f1ff', room: 1200 });
  const open = play.openSeat();
  const hand = match.hands[open < 0 ? match.seat : open]!;
  if (open < 0) {
    const { colour } = family.players[match.seat]!;
    const [w, h] = [0.86 * HELD.w, 0.86 * HELD.h];
    for (const index of hand.keys()) {
      const { x, y } = heldPlace(index, hand.length);
      drawTile(c, x + (HELD.w - w) / 2, y + 10, w, h, colour);
    }
    return;
  }
  const isMine = open === match.seat;
  const helps = family.skill === 0 && isMine;
  for (const [index, tile] of hand.entries()) {
    if (play.isMoving(tile)) continue;
    const { x, y, w, h } = heldPlace(index, hand.length);
    const isChosen = isAsked && index === match.at;
    const top = y - (isChosen ? 22 : 0);
    const isFit = fits(match.line, tile);
    if (helps && isFit && match.phase === 'turn') {
      c.globalAlpha = 0.55 + 0.3 * Math.sin(5 * t);
      copy(c, glow(), x - 30, top - 30);
    }
    c.globalAlpha = helps && !isFit ? 0.55 : 1;
    drawTile(c, x, top, w, h, { first: tile.a, second: tile.b });
    c.globalAlpha = 1;
    if (isChosen) ring(c, x, top, w, h, { r: 14, t });
  }
  if (!isMine || match.phase !== 'turn' || play.canPlay()) return;
  const { length } = match.boneyard;
  pill(c, DRAW, length ? `Draw (${length})` : 'Pass', {
    on: true,
    focus: isAsked && match.at === hand.length,
    t,
    colour: '#ffb627',
    ink: '#3d1f00',
  });
}
