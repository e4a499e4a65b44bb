// The maze alive: dots that shimmer, fruit, ghosts, and the player between them.
import type { Point, Rect } from '../kit/input.ts';
import { outlined } from '../shared/paint/pills.ts';
import {
  drawDots,
  drawEyes,
  drawFruit,
  drawGhost,
  drawGlow,
  drawMuncher,
  drawOrb,
  drawScared,
} from './figures.ts';
import { GHOSTS, type Ghost, SCARED } from './ghosts.ts';
import { cellXY, type Layout } from './layout.ts';
import type { Match } from './match.ts';
import { at, type Cell, D, DOORC, FRUIT_AT, MH, MW, posOf, type Way } from './maze.ts';
import type { Trail } from './trail.ts';

/**
 * Draws one frame of what moves or shimmers in the maze, reading the match without changing it.
 * The food comes first, then the ghosts, then the player over them, and last the words before a
 * round. Fades and blinks of a state are reckoned from `match.t - match.markT`, while the idle
 * shimmer follows the separate time `t`. Much of the drawing changes the context's alpha and
 * expects it to be 1 on entry, so whoever changes it must set it back.
 */
type Context = CanvasRenderingContext2D;

const GOLD = '#ffc53d';
const ORB = '#ff7ad9';

/** Light that also falls on the leaves round it. */
function shine(c: Context, colour: string, x: number, y: number, size: number, alpha: number): void {
  c.globalCompositeOperation = 'lighter';
  c.globalAlpha = alpha;
  drawGlow(c, colour, x, y, size);
  // Set to 1, not to what it was before: a fade begun by the caller would be lost here.
  c.globalAlpha = 1;
  c.globalCompositeOperation = 'source-over';
}

/** What lies over a part of the maze. */
type Cover = Rect | undefined;

/**
 * True only for what lies deeper than `reach` inside the cover on every side, so a thing that
 * still sticks out is drawn. With a reach of 10, a dot 8 pixels inside the edge stays.
 */
const isUnder = ({ x, y }: Point, cover: Cover, reach: number): boolean =>
  cover !== undefined &&
  x > cover.x + reach &&
  x < cover.x + cover.w - reach &&
  y > cover.y + reach &&
  y < cover.y + cover.h - reach;

function drawFood(c: Context, layout: Layout, { match }: Match, cover: Cover, t: number): void {
  const { cs } = layout;
  // Gathered first, so that the dots go to the painter in one call and the orbs lie above them.
  const dots = [];
  const orbs = [];
  for (let y = 0; y < MH; y += 1)
    for (let x = 0; x < MW; x += 1) {
      const food = match.dots[at(x, y)];
      const place = cellXY(layout, { x, y });
      if (!food || isUnder(place, cover, cs / 2)) continue;
      // The phase falls with x + y, so the shimmer runs as a wave from the upper left to the lower
      // right.
      if (food === 1)
        dots.push({ ...place, size: 0.62 * cs * (1 + 0.14 * Math.sin(4 * t - 0.55 * (x + y))) });
      else orbs.push({ ...place, beat: Math.sin(6 * t + x) });
    }
  drawDots(c, dots);
  for (const { x, y, beat } of orbs) {
    shine(c, ORB, x, y, 4 * cs, 0.5 + 0.1 * beat);
    // The beat goes from −1 to 1, and the orb from 1.17 to 1.83 cells.
    drawOrb(c, x, y, 1.5 * cs, 1.5 * cs * (1 + 0.22 * beat));
  }
  const { fruit } = match;
  if (!fruit) return;
  const age = match.t - fruit.born;
  // In its last two seconds the fruit is left out for half of the time, about three blinks a
  // second.
  if (fruit.life - age < 2 && Math.sin(20 * t) < 0) return;
  const place = cellXY(layout, FRUIT_AT);
  c.globalAlpha = 0.5 + 0.15 * Math.sin(5 * t);
  drawGlow(c, GOLD, place.x, place.y, 2.6 * cs);
  c.globalAlpha = 1;
  const size = 1.3 * cs * Kit.ease.back(Math.min(1, age / 0.45));
  drawFruit(c, fruit.kind, place.x, place.y - 0.06 * cs * Math.sin(4 * t), 1.3 * cs, size);
}

/** Who passes from one side to the other is seen on both. */
function onBothSides(place: Cell, draw: (place: Cell) => void): void {
  draw(place);
  // At x 0.2 the second one has its middle 0.7 cells beyond the right edge, and only what reaches
  // back in is seen. The clip in `drawMaze` cuts off the rest.
  if (place.x < 0.6) draw({ x: place.x + MW, y: place.y });
  else if (place.x > MW - 1.6) draw({ x: place.x - MW, y: place.y });
}

function drawOne(c: Context, layout: Layout, { match }: Match, ghost: Ghost, t: number): void {
  const s = 1.3 * layout.cs;
  const bob = ghost.mode === 'house' ? Math.sin(5 * t + 2 * ghost.id) : 0;
  // At home it looks up while it is above its middle and down while below.
  const way: Way = ghost.mode === 'house' ? (bob < 0 ? D.up : D.down) : ghost.dir;
  const { x, y } = posOf(ghost);
  const { frightT } = match.clock;
  const frame = Math.floor(7 * t + ghost.id) % 2;
  // White and blue change places six times a second during the last two seconds of fright.
  const isWhite = ghost.scared && frightT < 2 && Math.floor(6 * t) % 2 === 0;
  onBothSides({ x, y: y + 0.18 * bob }, (place) => {
    const spot = cellXY(layout, place);
    if (ghost.mode !== 'eyes') {
      // The ghosts may be fading as a whole, so the glow takes a share of the present alpha and
      // then puts it back.
      const { globalAlpha } = c;
      c.globalAlpha = 0.55 * globalAlpha;
      const colour = ghost.scared ? (isWhite ? '#ffffff' : SCARED) : GHOSTS[ghost.id]!.color;
      drawGlow(c, colour, spot.x, spot.y, 2.1 * s);
      c.globalAlpha = globalAlpha;
      if (ghost.scared) drawScared(c, frame, isWhite, spot.x, spot.y, s);
      else drawGhost(c, ghost.id, frame, spot.x, spot.y, s);
    }
    // Eaten ghosts skip all the above and are only eyes.
    if (!ghost.scared) drawEyes(c, spot.x, spot.y, s, way);
  });
}

function drawGhosts(c: Context, layout: Layout, play: Match, cover: Cover, t: number): void {
  const { match } = play;
  const since = match.t - match.markT;
  if (match.state === 'over') return;
  // Full for 0.3 seconds after the catch, half at 0.45 and gone at 0.6, so the player is then
  // alone on the stage.
  if (match.state === 'dying') c.globalAlpha = Kit.clamp(1 - (since - 0.3) / 0.3, 0, 1);
  else if (match.state === 'clear') c.globalAlpha = Kit.clamp(1 - since / 0.4, 0, 1);
  if (c.globalAlpha > 0)
    for (const ghost of match.ghosts) {
      // The reach is larger than for dots, as a ghost and its glow are larger too.
      if (!isUnder(cellXY(layout, posOf(ghost)), cover, 1.4 * layout.cs)) drawOne(c, layout, play, ghost, t);
    }
  c.globalAlpha = 1;
}

/**
 * A little longer than the 1.3 seconds of the spin, and shorter than the state itself, so the maze
 * stands empty for a moment.
 */
const DIES_S = 1.35;

function drawPlayer(c: Context, layout: Layout, { match }: Match, trail: Trail): void {
  const { player, state } = match;
  const since = match.t - match.markT;
  const isDying = state === 'dying';
  if (state === 'over' || (isDying && since > DIES_S)) return;
  const s = 1.3 * layout.cs;
  // Each whole step of `chomp` runs through the frames and back: 0 gives frame 0, 0.25 gives 5,
  // 0.5 gives 7, and 1 gives 0 again.
  const frame = isDying ? 7 : Math.round(7 * Math.abs(Math.sin(Math.PI * player.chomp)));
  if (!isDying) trail.draw(c, layout, posOf(player), GOLD);
  onBothSides(posOf(player), (place) => {
    const { x, y } = cellXY(layout, place);
    shine(c, GOLD, x, y, 3.4 * s, 0.55);
    c.save();
    c.translate(x, y);
    let size = s;
    if (isDying) {
      const k = Math.min(1, since / 1.3);
      // Two full turns, while the size falls to a twentieth.
      c.rotate(4 * Math.PI * k);
      size *= 1 - 0.95 * Kit.ease.inOut(k);
    } else {
      const { face, turnK } = player;
      // To the left the figure is mirrored; half a turn would put it upside down.
      if (face.x < 0) c.scale(-1, 1);
      else if (face.y) c.rotate((face.y * Math.PI) / 2);
      // After the turn, so the stretch goes along the way it faces: at most 1.12 long and 0.88
      // wide.
      if (turnK) c.scale(1 + 0.12 * turnK, 1 - 0.12 * turnK);
    }
    drawMuncher(c, frame, 0, 0, s, size);
    c.restore();
  });
}

/** A cleared maze blinks. */
export function isBlossom({ match }: Match): boolean {
  const since = match.t - match.markT;
  // Lit from 0.2 to 0.4 seconds, from 0.6 to 0.8 and so on; the limit of 1.9 cuts the fifth flash
  // short.
  return match.state === 'clear' && since < 1.9 && Math.floor(5 * since) % 2 === 1;
}

/** What `cover` hides is left out. */
export function drawMaze(
  c: Context,
  layout: Layout,
  play: Match,
  trail: Trail,
  t: number,
  cover?: Cover,
): void {
  const { match } = play;
  const { cs, mx, my, mw, mh } = layout;
  const since = match.t - match.markT;
  c.globalAlpha = 0.8 + 0.2 * Math.sin(4 * t);
  Kit.roundRect(c, mx + DOORC.x * cs - 2, my + (DOORC.y + 0.43) * cs, cs + 4, 0.14 * cs, 0.07 * cs);
  c.fillStyle = '#ff8fdc';
  c.fill();
  c.globalAlpha = 1;
  drawFood(c, layout, play, cover, t);
  c.save();
  c.beginPath();
  c.rect(mx, my, mw, mh);
  // Keeps the second figures of `onBothSides`, and all glow of ghosts and player, inside the maze.
  c.clip();
  drawGhosts(c, layout, play, cover, t);
  drawPlayer(c, layout, play, trail);
  c.restore();
  if (match.state !== 'ready') return;
  const k = Kit.ease.back(Math.min(1, since / 0.35));
  const { x, y } = cellXY(layout, FRUIT_AT);
  c.save();
  c.translate(x, y);
  if (k !== 1) c.scale(k, k);
  // GO! stands from 1.5 seconds until the match leaves the state 'ready'.
  outlined(c, since < 1.5 ? 'READY?' : 'GO!', 0, 0, 1.15 * cs, { top: '#fff6c2', bottom: '#ffb703' });
  c.restore();
}
