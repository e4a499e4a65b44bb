// A page of the map as it stands still: the still, the pipes with what has run through them, the flasks and the bottle.
import { castShadow } from '../../base/pictures.ts';
import type { Point } from '../../kit/input.ts';
import { write } from '../../shared/paint/texts.ts';
import { isMystery } from '../rules.ts';
import { paintBracket, paintButtonPlate, paintShelf, shelfHigh } from '../shop/fittings.ts';
import { type MapPlace, PAGE, rowPath } from './place.ts';
import {
  type FlaskKind,
  paintBigBottle,
  paintFlask,
  paintJoint,
  paintPipe,
  paintStars,
  paintStill,
  SPOUT,
} from './still.ts';

/**
 * Paints one page of the map at rest, back to front: shelves, pipes, still, bottle, flasks and
 * button plates. Progress enters only through page, open and starsOf, so a caller can paint the
 * page as it was before a win by passing a lower open. The number of levels won here is worked out
 * from open, and it sets how far the blue runs and how high the bottle is filled.
 */
type Context = CanvasRenderingContext2D;

/** What a page shows of the player's progress. */
export interface Page {
  page: number;
  /** The highest level open. */
  open: number;
  starsOf(level: number): number;
}

/**
 * Stars alone don't make a flask won. When the page is painted as before a win, with open 7, level
 * 7 may already have stars, but 7 < 7 fails and it stays open.
 */
const kindOf = (level: number, { open, starsOf }: Page): FlaskKind =>
  level > open ? 'locked' : starsOf(level) && level < open ? 'won' : 'open';

function paintPipes(c: Context, place: MapPlace, { page, open }: Page): void {
  const { rows, columns, rowsAt, left, right, r, still, bottle, isWide } = place;
  const w = 0.32 * r;
  /** Levels of this page that are won. */
  const won = Kit.clamp(open - 1 - page * PAGE, 0, PAGE);
  const current = Math.floor(won / columns);
  const lowest = rowsAt[rows - 1]!;
  // The still is mirrored in a tall window, so its spout is on the other side; paintPage() has to
  // flip it in the same case.
  const spout = { x: still.x + (isWide ? 1 : -1) * SPOUT.x * still.w, y: still.y + SPOUT.y * still.w };
  const leftPipe = (to: number): Point[] => {
    // In a tall window the still stands below, and its pipe comes up from there.
    if (!isWide) return [spout, { x: left, y: spout.y }, { x: left, y: rowsAt[0]! }];
    return [spout, { x: left, y: spout.y }, { x: left, y: to }];
  };
  const goal = { x: bottle.x, y: isWide ? lowest : bottle.y - 0.6 * bottle.w };
  const outlet = isWide
    ? [{ x: right, y: lowest }, goal]
    : [{ x: right, y: lowest }, { x: right, y: goal.y }, goal];
  paintPipe(c, leftPipe(lowest), w, false);
  paintPipe(c, [{ x: right, y: rowsAt[0]! }, ...outlet], w, false);
  for (let row = 0; row < rows; row += 1) paintPipe(c, rowPath(place, row), w, false);
  // Blue goes over the empty glass. With 20 won, current is one past the last row, so it is held
  // back to that row.
  paintPipe(c, leftPipe(rowsAt[Math.min(current, rows - 1)]!), w, true);
  for (let row = 0; row < Math.min(rows, current + 1); row += 1) {
    const path = rowPath(place, row);
    // With 7 won in rows of five, row 0 is full and row 1 gets 4 points, up to the flask that is
    // open now.
    paintPipe(c, row < current ? path : path.slice(0, 2 + (won % columns)), w, true);
  }
  if (current >= rows) paintPipe(c, [{ x: right, y: rowsAt[0]! }, ...outlet], w, true);
  else if (current > 1) {
    // The right pipe fills as far as the last finished row. With only one row finished that
    // stretch would have no length, hence the check for more than 1.
    paintPipe(
      c,
      [
        { x: right, y: rowsAt[0]! },
        { x: right, y: rowsAt[current - 1]! },
      ],
      w,
      true,
    );
  }
  for (const [row, y] of rowsAt.entries()) {
    paintJoint(c, { x: left, y }, 0.66 * r, row <= current ? '#7cc4ff' : '#2b4a50');
    paintJoint(c, { x: right, y }, 0.5 * r);
  }
}

function paintStands(c: Context, { isWide, still, bottle, cat }: MapPlace): void {
  const { W, H } = Kit;
  // Small shelves are thinner than those of the shop.
  const scale = isWide ? 0.82 * H : 0.5 * H;
  const { top, front } = shelfHigh(scale);
  const shelf = ({ x, y }: Point, w: number) => {
    const back = y - 0.6 * top;
    paintShelf(c, x - w / 2, back, w, scale);
    for (const side of [-1, 1])
      paintBracket(c, x + side * (w / 2 - 0.03 * scale), back + top + front, 0.062 * scale);
  };
  if (isWide) {
    shelf(still, 1.18 * still.w);
    shelf(cat, 1.18 * still.w);
    shelf(bottle, 1.28 * bottle.w);
  } else shelf({ x: W / 2, y: still.y }, 0.9 * W);
}

export function paintPage(c: Context, place: MapPlace, shown: Page): void {
  const { flasks, r, still, bottle, buttons } = place;
  paintStands(c, place);
  paintPipes(c, place, shown);
  c.save();
  c.translate(still.x, still.y);
  if (!place.isWide) c.scale(-1, 1);
  paintStill(c, still.w);
  c.restore();
  c.save();
  c.translate(bottle.x, bottle.y);
  // With 8 open on page 0 the bottle is 7 / 20 = 0.35 full; on a finished page the limit keeps it
  // at 1.
  paintBigBottle(c, bottle.w, Kit.clamp((shown.open - 1 - shown.page * PAGE) / PAGE, 0, 1));
  c.restore();
  for (const [index, { x, y }] of flasks.entries()) {
    const level = shown.page * PAGE + index + 1;
    const kind = kindOf(level, shown);
    c.save();
    c.translate(x, y);
    paintFlask(c, kind === 'locked' ? 0.92 * r : r, kind, level);
    if (kind !== 'locked' && isMystery(level)) {
      c.beginPath();
      c.arc(0.74 * r, -0.7 * r, 0.34 * r, 0, 2 * Math.PI);
      castShadow(c, 'rgba(0,10,14,0.5)', 0.14 * r, 0.05 * r);
      c.fillStyle = '#fff';
      c.fill();
      c.shadowColor = 'transparent';
      write(c, '❓', 0.74 * r, -0.69 * r, { size: 0.46 * r });
    }
    c.restore();
    // After restore(), because the stars use places on the page and not the flask's own.
    if (kind === 'won') paintStars(c, shown.starsOf(level), x, y + 1.27 * r, 0.5 * r);
  }
  paintButtonPlate(c, buttons.play);
  paintButtonPlate(c, buttons.back);
}
