// The Adventure's level map: twenty flasks a page, filled by a still as far as the player has come.
import { now } from '../../base/clock.ts';
import { withStops } from '../../base/gradients.ts';
import { castShadow, copy, pictures, pixelRatio } from '../../base/pictures.ts';
import type { Point, Rect } from '../../kit/input.ts';
import { paintGlint, softLight } from '../../shared/paint/glints.ts';
import { write } from '../../shared/paint/texts.ts';
import { moved } from '../../shared/screens/choices.ts';
import type { Screen } from '../../shared/screens/screens.ts';
import { landingStars } from '../../shared/screens/stars.ts';
import type { Progress } from '../saved.ts';
import { drawCat } from '../shop/cat.ts';
import { lastOf, onWall } from '../shop/wall.ts';
import { type Page, paintPage } from './page.ts';
import { type MapPlace, PAGE, placeMap, rowPath } from './place.ts';

/**
 * Draws the level map and answers keys and presses on it. levelMap() keeps its state in local
 * variables: the page, the highlighted item, the last layout and the moment the newest win began
 * to show. enter() picks the page and starts the win animation. draw() copies kept pictures of the
 * page and adds what moves on top, while a choice goes through choose() to a page turn, a level or
 * back().
 */
type Context = CanvasRenderingContext2D;

interface MapItem extends Rect {
  id: 'level' | 'previous' | 'next' | 'play' | 'back';
  level?: number;
  off: boolean;
}

const baked = pictures(12);

/** After a win: its flask fills, its stars land, the blue runs on, and the next flask turns gold. Seconds. */
const GROWS = { fill: 0.6, stars: 1.3, run: 1.7 } as const;

/** A wheel of brass on an upright pipe that turns the page. */
function drawValve(c: Context, { x, y, w }: Rect, sign: string, isLit: boolean): void {
  // The wheel stands in the middle of a picture 1.5 w wide. Its teeth reach 0.47 + 0.1 = 0.57 w,
  // which leaves 0.18 w for the shadow, and the copy starts 0.25 w before x and y to put the wheel
  // back in place.
  const made = baked.get(`valve ${sign}`, 1.5 * w, 1.5 * w, (p) => {
    p.translate(0.75 * w, 0.75 * w);
    castShadow(p, 'rgba(0,10,14,0.6)', 0.14 * w, 0.06 * w);
    p.beginPath();
    for (let tooth = 0; tooth < 8; tooth += 1) {
      const way = (tooth * Math.PI) / 4;
      // Starting at the centre keeps the line that arc() adds under the wheel, not from tooth to
      // tooth. Teeth and rim are one path, so one fill gives them a single shadow.
      p.moveTo(0, 0);
      p.arc(0.47 * w * Math.cos(way), 0.47 * w * Math.sin(way), 0.1 * w, 0, 2 * Math.PI);
    }
    p.arc(0, 0, 0.49 * w, 0, 2 * Math.PI);
    const brass = p.createRadialGradient(-0.16 * w, -0.2 * w, 0, 0, 0, 0.6 * w);
    p.fillStyle = withStops(brass, { 0: '#fff0be', 0.4: '#e8b04a', 1: '#8a5618' });
    p.fill();
    p.shadowColor = 'transparent';
    p.beginPath();
    p.arc(0, 0, 0.37 * w, 0, 2 * Math.PI);
    p.fillStyle = '#12383c';
    p.fill();
    write(p, sign, sign === '◀' ? -0.03 * w : 0.03 * w, 0.02 * w, { size: 0.42 * w });
  });
  copy(c, made, x - 0.25 * w, y - 0.25 * w);
  if (!isLit) return;
  c.beginPath();
  c.arc(x + w / 2, y + w / 2, 0.64 * w, 0, 2 * Math.PI);
  c.lineWidth = 6;
  c.strokeStyle = '#fff';
  c.stroke();
}

/** How far a point is on its way through these, from 0 to 1. */
function along(points: readonly Point[], share: number): Point {
  const at = share * (points.length - 1);
  // At share 1 the last stretch is still used, up to its end: with 7 points, at is 6, from is 5
  // and the mix is 1. At least two points are needed.
  const from = Math.min(points.length - 2, Math.floor(at));
  const [a, b] = [points[from]!, points[from + 1]!];
  return { x: Kit.lerp(a.x, b.x, at - from), y: Kit.lerp(a.y, b.y, at - from) };
}

interface MapParts {
  progress: Progress;
  play(level: number): void;
  back(): void;
}

export function levelMap({ progress, play, back }: MapParts): Screen {
  let page = 0;
  let focus = 0;
  // Page -1 matches no real page, so the first lay() works out the layout for the true window
  // size.
  let laidOut = { W: 0, H: 0, page: -1, place: placeMap(1, 1), items: [] as readonly MapItem[] };
  /** The highest level that was open when the map was last seen. */
  let seen = progress.open();
  /** When the newest win began to show. */
  let grownAt = Number.NEGATIVE_INFINITY;
  let stars = landingStars(0);
  const before = lastOf();
  const after = lastOf();

  // Works out the places anew only when the window or the page has changed. The items also depend
  // on the highest open level, which is not compared here, so enter() has to make the kept layout
  // stale.
  function lay() {
    const { W, H } = Kit;
    if (laidOut.W !== W || laidOut.H !== H || laidOut.page !== page) {
      const place = placeMap(W, H);
      laidOut = { W, H, page, place, items: itemsOf(place) };
    }
    return laidOut;
  }

  function itemsOf({ flasks, r, buttons }: MapPlace): MapItem[] {
    const open = progress.open();
    const levels = flasks.map(({ x, y }, index): MapItem => {
      const level = page * PAGE + index + 1;
      return { id: 'level', level, off: level > open, x: x - r, y: y - r, w: 2 * r, h: 2 * r };
    });
    // The flasks come first, so an index below 20 is a place on the page. The next page opens with
    // its first level: on page 0 the arrow is off until level 21 is open.
    return [
      ...levels,
      { ...buttons.previous, id: 'previous', off: page === 0 },
      { ...buttons.next, id: 'next', off: (page + 1) * PAGE + 1 > open },
      { ...buttons.play, id: 'play', off: false },
      { ...buttons.back, id: 'back', off: false },
    ];
  }

  /** What is on the page, and a highlight that is never on what can't be chosen. */
  function settled(): readonly MapItem[] {
    const all = lay().items;
    // True for an off item and also for an index outside the list, such as the -1 that enter()
    // sets. If the newest level is on another page, the highlight goes to Play.
    if (all[focus]?.off !== false) {
      const newest = all.findIndex(({ level }) => level === progress.open());
      focus = newest >= 0 ? newest : all.findIndex(({ id }) => id === 'play');
    }
    return all;
  }

  // Needs no limits of its own: choose() refuses arrows that are off, so page stays between 0 and
  // the page of the newest level.
  function turn(by: 1 | -1): void {
    page += by;
    // The arrow may be gone on the new page.
    const { items } = lay();
    if (items[focus]?.off) focus = items.findIndex(({ id }) => id === 'play');
    Kit.sfx.move();
  }

  function choose(item: MapItem | undefined): void {
    if (!item || item.off) return;
    if (item.id === 'back') back();
    else if (item.id === 'previous') turn(-1);
    else if (item.id === 'next') turn(1);
    else play(item.level ?? progress.open());
  }

  // open is passed in, so that drawPage() can also ask for the page as it was one win earlier.
  const shownWith = (open: number): Page => ({ page, open, starsOf: progress.starsOf });
  const pictureOf = (last: typeof after, shown: Page) =>
    last([page, shown.open, progress.allStars()], () => onWall((c) => paintPage(c, lay().place, shown)));

  /** Copies a part of the page as it will be over the page as it was. */
  function uncover(c: Context, from: HTMLCanvasElement, x: number, y: number, w: number, h: number): void {
    const ratio = pixelRatio();
    if (w > 0 && h > 0) c.drawImage(from, x * ratio, y * ratio, w * ratio, h * ratio, x, y, w, h);
  }

  function drawPage(c: Context): void {
    const open = progress.open();
    const { place } = lay();
    const settledPage = pictureOf(after, shownWith(open));
    const age = now() - grownAt;
    // The newest win is level open - 1, and places count from 0: with 8 open on page 0 it is level
    // 7 at index 6. With 21 open the map starts at page 1, the index is -1 and nothing is
    // animated.
    const index = open - 2 - page * PAGE;
    const flask = place.flasks[index];
    if (age >= GROWS.run || !flask) {
      copy(c, settledPage, 0, 0);
      return;
    }
    copy(c, pictureOf(before, shownWith(open - 1)), 0, 0);
    const { r } = place;
    const { x, y } = flask;
    // The strip grows upwards from 1.06 r below the middle. At its full 2.35 r it ends 1.29 r
    // above, just past the cork, whose top is at 1.27 r.
    const rise = 2.35 * r * Kit.ease.inOut(age / GROWS.fill);
    uncover(
      c,
      settledPage,
      Math.floor(x - 1.1 * r),
      Math.floor(y + 1.06 * r - rise),
      Math.ceil(2.2 * r),
      Math.ceil(rise),
    );
    if (age > GROWS.fill - 0.2) stars.draw(c, age - GROWS.fill + 0.2, x, y + 1.27 * r, 0.44 * r);
    const next = place.flasks[index + 1];
    // The last flask of a row has its neighbour further left or none, so nothing runs sideways and
    // the rest appears with the finished page.
    if (age < GROWS.stars || !next || next.x < x) return;
    const way = ((age - GROWS.stars) / (GROWS.run - GROWS.stars)) * (next.x - x - 2 * r);
    uncover(
      c,
      settledPage,
      Math.floor(x + r),
      Math.floor(Math.min(y, next.y) - 0.4 * r),
      Math.ceil(way),
      Math.ceil(1.2 * r),
    );
  }

  /** Three bubbles travel in the full pipe. */
  function drawBubbles(c: Context, t: number): void {
    const { place } = lay();
    const won = Kit.clamp(progress.open() - 1 - page * PAGE, 0, PAGE);
    const row = Math.min(place.rows - 1, Math.floor(won / place.columns));
    c.fillStyle = 'rgba(236,248,255,0.9)';
    for (const bubble of [0, 1, 2]) {
      const own = Math.max(0, row - bubble);
      const path = rowPath(place, own);
      // With 7 won in rows of five, row is 1 and bubble 0 gets 2 + 2 = 4 points: the left pipe,
      // two won flasks and the open one. The other two bubbles run through all of row 0.
      const full = own < row ? path : path.slice(0, 2 + (won % place.columns));
      const { x, y } = along(full, (0.09 * t + 0.37 * bubble) % 1);
      // Bubbles are painted over the finished page, so one that would cross a flask is left out.
      if (place.flasks.some((flask) => Math.hypot(flask.x - x, flask.y - y) < 1.05 * place.r)) continue;
      c.beginPath();
      c.arc(x, y, 0.065 * place.r, 0, 2 * Math.PI);
      c.fill();
    }
  }

  /** The newest level glows and sparkles. */
  function drawNewest(c: Context, t: number): void {
    const { place } = lay();
    const flask = place.flasks[progress.open() - 1 - page * PAGE];
    if (!flask || now() - grownAt < GROWS.run) return;
    const { r } = place;
    c.globalCompositeOperation = 'lighter';
    c.globalAlpha = 0.3 + 0.1 * Math.sin(3 * t);
    softLight(c, '#ffc84a', flask.x, flask.y, 4.6 * r);
    const star = baked.get('glint', r, r, (p) => paintGlint(p, r / 2, r / 2, 0.37 * r));
    for (let place = 0; place < 6; place += 1) {
      const turn = 0.55 * t + 0.37 * place;
      // The whole part of turn sets the spark's angle and the fraction its brightness, which is 0
      // at both ends. So a spark jumps to its next spot only while it can't be seen.
      const way = 2.4 * Math.floor(turn) + 1.1 * place;
      const far = (1.3 + 0.3 * Math.sin(5 * way)) * r;
      c.globalAlpha = Math.sin(Math.PI * (turn % 1)) ** 2;
      copy(c, star, flask.x + far * Math.cos(way) - r / 2, flask.y + far * Math.sin(way) - r / 2);
    }
    // Put back by hand; otherwise the cat and the text drawn next would be added as light.
    c.globalAlpha = 1;
    c.globalCompositeOperation = 'source-over';
  }

  const labels = () => ({ play: `▶  Play level ${progress.open()}`, back: '↩  Back' });

  return {
    /** At the page with the newest open level, highlighted. */
    enter() {
      const open = progress.open();
      page = Math.floor((open - 1) / PAGE);
      focus = -1;
      // More levels may be open than before.
      laidOut.page = -1;
      // seen starts at the level open at the beginning, so the first visit plays no animation
      // unless a level was opened since.
      if (open > seen) {
        grownAt = now();
        stars = landingStars(progress.starsOf(open - 1), { first: 0.1, next: 0.2 });
      }
      seen = open;
    },
    key(key, repeat) {
      const all = settled();
      if (key === 'ok') {
        if (!repeat) choose(all[focus]);
      } else focus = moved(all, focus, key);
    },
    down(p) {
      const all = lay().items;
      const index = Kit.hit(all, p);
      if (index < 0) return;
      // Even an off item takes the highlight here, but choose() ignores it and settled() moves the
      // highlight before it is drawn.
      focus = index;
      choose(all[index]);
    },
    back,
    draw(c, t) {
      const { W, H } = Kit;
      drawPage(c);
      drawBubbles(c, t);
      drawNewest(c, t);
      const { place } = lay();
      const eyes = place.flasks[progress.open() - 1 - page * PAGE];
      drawCat(c, { ...place.cat, eyes });
      Kit.title(c, 'Adventure', W / 2, 0.085 * H, Math.min(0.085 * H, 0.11 * W));
      const first = page * PAGE + 1;
      const line = `Levels ${first}–${first + PAGE - 1}  ·  ⭐ ${progress.allStars()}  ·  ❓ = mystery tubes`;
      const size = Math.min(0.03 * H, 0.04 * W);
      write(c, line, W / 2, 0.16 * H, { size, weight: 600, room: 0.92 * W });
      for (const [index, item] of settled().entries()) {
        const isLit = index === focus && !Kit.touchFirst();
        const { id, x, y, w, off } = item;
        if (id === 'previous' || id === 'next') {
          if (!off) drawValve(c, item, id === 'next' ? '▶' : '◀', isLit);
        } else if (id !== 'level') Kit.button(c, item, labels()[id], { focus: isLit, t });
        else if (isLit) {
          c.beginPath();
          c.arc(x + w / 2, y + w / 2, 0.58 * w + 2 * Math.sin(4 * t), 0, 2 * Math.PI);
          c.lineWidth = 6;
          c.strokeStyle = '#fff';
          c.stroke();
        }
      }
    },
  };
}
