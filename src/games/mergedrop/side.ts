// Beside the jar: the score, the next piece, the ring of all sizes, how to play, and the button for a new game.
import { copy, pictures } from '../base/pictures.ts';
import type { Rect } from '../kit/input.ts';
import { softLight } from '../shared/paint/glints.ts';
import { outlined, pill } from '../shared/paint/pills.ts';
import { write } from '../shared/paint/texts.ts';
import { drawCritter, RINGED } from './critters.ts';
import { nameOf } from './jar.ts';
import type { Layout } from './layout.ts';
import type { Match } from './match.ts';
import { JAR_H } from './physics.ts';
import { LARGEST_DROPPED, PIECES } from './pieces.ts';
import { radiusOf } from './saved.ts';

/**
 * Paints the side panel from the layout and the match, and changes neither. `drawSide` is the way
 * in: it draws the score, the next piece and the button afresh on each call, and on a wide layout
 * the ring and perhaps the key hints too. The costly still parts of those two are painted into
 * pictures held in `kept` and then copied. What moves is worked out from `t` and drawn straight
 * onto the canvas.
 */
type Context = CanvasRenderingContext2D;

const GOLD = { top: '#fff6c8', bottom: '#ffc93a' } as const;
const QUIET = 'rgba(214,230,255,0.82)';
const KEYS = [
  ['◀ ▶', 'move (hold)'],
  ['OK ▼', 'drop'],
  ['BACK', 'exit'],
] as const;

const kept = pictures(4);

/** All sizes; those never made are asleep. */
function paintRing(c: Context, x: number, y: number, r: number, F: number, biggest: number): void {
  write(c, 'GROW THEM ALL', x, y - r - 1.7 * F, { size: 0.72 * F, colour: QUIET });
  c.beginPath();
  c.arc(x, y, r, 0, 2 * Math.PI);
  c.lineWidth = 2;
  c.strokeStyle = 'rgba(190,215,255,0.25)';
  c.stroke();
  for (const [level, { colour }] of PIECES.entries()) {
    // Level 0 stands at the top, at -π/2, and higher levels follow clockwise, since y grows
    // downwards.
    const angle = (2 * Math.PI * level) / PIECES.length - Math.PI / 2;
    const [px, py] = [x + r * Math.cos(angle), y + r * Math.sin(angle)];
    const isMade = level <= biggest;
    // Sizes here are shares of the ring and not the radii of the jar: level 0 gets 0.13 r, level 5
    // gets 0.19 r.
    const size = (0.13 + 0.012 * level) * r;
    if (isMade) {
      c.globalAlpha = 0.5;
      softLight(c, colour, px, py, 3.6 * size);
    }
    // Pieces that can be dropped show at full strength even before they are made, though asleep;
    // larger ones stay faint until then.
    c.globalAlpha = isMade || level <= LARGEST_DROPPED ? 1 : 0.35;
    drawCritter(c, level, px, py, size, { isAsleep: !isMade });
    c.globalAlpha = 1;
  }
  write(c, nameOf(biggest), x, y + 0.55 * r, { size: 0.74 * F, font: Kit.FONT });
}

/** The largest so far, with all sizes round it. */
function drawRing(c: Context, { next, y: jar, S, font: F }: Layout, { biggest }: Match, t: number): void {
  const top = next.y + next.h;
  const room = jar + JAR_H * S - top;
  // The tighter of width and height decides: with `next.w` 400 and `room` 300, r is min(144, 102)
  // = 102.
  const r = Math.min(0.36 * next.w, 0.34 * room);
  const [x, y] = [next.x + next.w / 2, top + room / 2 + 0.5 * F];
  // Room for the lights round it, and for the words above it.
  const half = 1.5 * r + 2.2 * F;
  // `biggest` is part of the name because the picture shows which pieces are awake; without it an
  // old ring would stay after a larger piece is made.
  const made = kept.get(`ring ${biggest}`, 2 * half, 2 * half, (p) =>
    paintRing(p, half, half, r, F, biggest),
  );
  copy(c, made, x - half, y - half);
  // This one sways with `t`, by up to 0.1 radians each way, so it cannot be part of the kept
  // picture.
  drawCritter(c, biggest, x, y - 0.08 * r, 0.38 * r, { turn: 0.1 * Math.sin(t), lies: RINGED - biggest });
}

function paintKeys(c: Context, score: Rect, F: number): void {
  for (const [place, [key, words]] of KEYS.entries()) {
    const y = 0.8 * F + 1.5 * F * place;
    // The font must be set before `measureText`, which measures in the current one. It matches the
    // size and weight given to `write` below.
    c.font = `800 ${0.56 * F}px ${Kit.UI}`;
    const w = Math.max(1.05 * F, c.measureText(key).width + 0.6 * F);
    const x = 0.1 * score.w;
    Kit.roundRect(c, x, y - 0.52 * F, w, 1.05 * F, 0.26 * F);
    c.fillStyle = '#eef4ff';
    c.fill();
    c.lineWidth = 2;
    c.strokeStyle = '#5a6a9a';
    c.stroke();
    write(c, key, x + w / 2, y + 1, { size: 0.56 * F, weight: 800, colour: '#16204a' });
    const room = score.w - w - 0.16 * score.w;
    write(c, words, x + w + 0.45 * F, y, { size: 0.78 * F, weight: 600, align: 'left', room });
  }
}

function drawKeys(c: Context, { score, font: F }: Layout): void {
  const made = kept.get('keys', score.w, 1.5 * F * KEYS.length + 0.2 * F, (p) => paintKeys(p, score, F));
  copy(c, made, score.x, score.y + score.h + 0.9 * F);
}

/** `isArmed`: another press starts a new game. */
export function drawSide(
  c: Context,
  layout: Layout,
  match: Match,
  button: { isFocused: boolean; isArmed: boolean },
  t: number,
): void {
  const { score, next, font: F, S, wide } = layout;
  let x = score.x + score.w / 2;
  write(c, 'SCORE', x, score.y + 0.16 * score.h, { size: 0.78 * F, colour: QUIET });
  // At a `bump` of 1 the points are 12% larger than at rest.
  const size = Math.round(2.1 * F * (1 + 0.12 * match.bump));
  const points = String(Math.round(match.shown));
  outlined(c, points, x, score.y + 0.46 * score.h, size, { ...GOLD, room: 0.88 * score.w });
  write(c, `👑 Best ${match.best}`, x, score.y + 0.79 * score.h, { size: 0.9 * F, room: 0.9 * score.w });

  x = next.x + next.w / 2;
  write(c, 'NEXT', x, next.y + 0.16 * next.h, { size: 0.78 * F, colour: QUIET });
  // The piece has the size it will have in the jar, unless that is more than 28% of the box's
  // height.
  const r = Math.min(radiusOf(match.next) * S, 0.28 * next.h);
  const y = next.y + 0.6 * next.h + 2 * Math.sin(2 * t);
  c.globalAlpha = 0.6;
  softLight(c, PIECES[match.next]!.colour, x, y, 3.6 * r);
  c.globalAlpha = 1;
  drawCritter(c, match.next, x, y, r);

  if (wide) {
    drawRing(c, layout, match, t);
    if (!Kit.touchFirst()) drawKeys(c, layout);
  }
  // Once the game is over, focus no longer lights this button, but an armed one stays lit.
  const isLit = button.isFocused && match.overAt === undefined;
  pill(c, layout.button, button.isArmed ? 'OK again to restart' : '↻  New game', {
    on: isLit || button.isArmed,
    focus: isLit,
    t,
    colour: '#ffb627',
    ink: '#3a1c00',
  });
}
