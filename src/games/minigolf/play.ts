// Mini Golf: nine holes for one to four. Joins the match, its seats and its courses.

import { copy } from '../base/pictures.ts';
import type { Point } from '../kit/input.ts';
import { openWins } from '../shared/seats/wins.ts';
import { openSports } from '../shared/sports/sports.ts';
import { drawCard, drawGrid, drawIntro } from './card.ts';
import { bakeCourse } from './course.ts';
import { PAR_TOTAL } from './holes.ts';
import { type Layout, layOut, toField, toS } from './layout.ts';
import { drawGolfBall, drawLive } from './look.ts';
import { openMatch, totalOf } from './match.ts';
import { drawHelp, drawHud, drawMeter } from './side.ts';

type Context = CanvasRenderingContext2D;

/**
 * The wins are stored under it, as in `minigolf.wins`; another value would start the count anew.
 */
const ID = 'minigolf';
/**
 * In the order of SKILLS, since the skill is the index. The shot limits are written out here and
 * must follow `maxStrokes` there.
 */
const TIPS = [
  'Long guide line · slow power meter · big cup pull · max 6 shots',
  'Short aim line · faster meter · max 8 shots',
  'Tiny aim line · quick meter · the cup barely helps',
] as const;
/** Of the scorecard at the end, on a canvas of 1080. */
const [CARD_W, ROW] = [1500, 74] as const;

const wins = openWins(ID);
/**
 * Empty until the first `layOut` below; what converts between field and canvas needs it.
 */
let layout: Layout;
let course: HTMLCanvasElement;

/**
 * `sports` and `play` need each other. `bannerSpot` can be named here before `play` exists because
 * it reads it only when called.
 */
const sports = openSports({
  id: ID,
  title: 'MINI GOLF',
  how: 'Nine fun holes · aim, time the power meter, sink it in the fewest shots',
  colours: { panel: ['#1f8a52', '#07351d'], rim: '#ffd23f', title: '#b7ffd0' },
  /** A ball that bounces over its cup. */
  ornament(c, _, x, y, size, t) {
    c.beginPath();
    c.ellipse(x, y + 0.42 * size, 0.36 * size, 0.13 * size, 0, 0, 2 * Math.PI);
    c.fillStyle = '#04160c';
    c.fill();
    // The absolute sine never goes below zero, so the ball bounces off its lowest point, once in
    // every 1.31 of `t`.
    const high = 0.6 * size * Math.abs(Math.sin(2.4 * t));
    drawGolfBall(c, '#f4f7fb', x, y + 0.24 * size - high, 0.44 * size);
  },
  badge: () => `🏆 Wins: ${wins.count}`,
  record: () => wins.count,
  accent: '#20b866',
  tip: (skill) => TIPS[skill]!,
  icon: drawGolfBall,
  doing: 'playing',
  banner: { person: 1.6, tv: 1.1, place: bannerSpot },
  takesHeld: true,
  results: { comes: 0, ready: 1.2 },
});

const play = openMatch({
  sports,
  random: Math.random,
  // The match speaks in field units; place and text size are both turned into canvas units here.
  say(words, at, { size, ...options }) {
    const { x, y } = toS(layout, at);
    Kit.float(words, x, y, { ...options, size: size * layout.u });
  },
  burst(at, colour, count, speed) {
    const { x, y } = toS(layout, at);
    Kit.burst(x, y, colour, count, speed);
  },
  laid: bake,
  ended(winners, counts) {
    // Added before `sports.end`, because the record line below is put together from the new count.
    if (counts && !sports.isAuto) wins.add();
    const { seats } = play.match;
    // The winners share the lowest total, so the first one stands for them all. There must be at
    // least one.
    const least = totalOf(winners[0]!);
    const isAlone = seats.length === 1;
    sports.end({
      winners: winners.map(({ player }) => player),
      alone: least <= PAR_TOTAL ? 'Under par - great round!' : 'Round complete!',
      record: `🏆 Wins: ${wins.count}`,
      sheet: {
        w: CARD_W,
        h: ROW * (seats.length + 1) + 70,
        // The grid begins at 56, under the title. With four seats the sheet is 74 * 5 + 70 = 440
        // high, and five rows end at 426.
        draw(c, x, y, u) {
          const words = isAlone
            ? `Total ${least} on a par ${PAR_TOTAL} course`
            : `Lowest total: ${least} shots`;
          Kit.title(c, words, x + (CARD_W / 2) * u, y + 16 * u, 38 * u, { color: '#ffffff' });
          drawGrid(c, x, y + 56 * u, CARD_W * u, ROW * u, { seats, winners });
        },
      },
    });
  },
});

/** As far from the tee and the cup as the edges of the course allow. */
function bannerSpot(): Point & { unit: number } {
  const { W, H, u, hud } = layout;
  const { tee, cup } = play.hole();
  const ends = [tee, cup].map(([x, y]) => toS(layout, { x, y }));
  // The distance to the nearer of tee and cup is what counts; being far from just one of them does
  // not help.
  const clearance = ({ x, y }: Point) => Math.min(...ends.map((end) => Math.hypot(x - end.x, y - end.y)));
  // Six spots: middle, left and right, each at the top and at the bottom. On a tie the earlier one
  // stays.
  const spots = [W / 2, 6 * u, W - 6 * u].flatMap((x) => [hud + 1.5 * u, H - 2.2 * u].map((y) => ({ x, y })));
  return { ...spots.reduce((best, spot) => (clearance(spot) > clearance(best) ? spot : best)), unit: u / 88 };
}

function bake(): void {
  // Called for a newly laid hole and after a change of size. The match may lay a hole before there
  // is a size; `layOut` then bakes it later.
  if (layout) course = bakeCourse(layout, play.hole(), play.match.holeIx);
}

function down(p: Point): boolean {
  if (!play.isAiming()) return false;
  const at = toField(layout, p);
  const { ball } = play.match;
  // In field units, so the reach around the ball grows with the course. A press 1 across and 1
  // down is 1.41 away and aims.
  if (Math.hypot(at.x - ball.x, at.y - ball.y) < 1.2) play.startMeter();
  else play.aimAt(at);
  return true;
}

function draw(c: Context, t: number): void {
  // The baked course goes first, as it lies under everything that moves; the panels come last,
  // over the ball.
  copy(c, course, 0, 0);
  const { state } = sports;
  const isOn = state === 'play';
  drawLive(c, layout, play, isOn, t);
  if (state === 'menu') return;
  if (isOn) drawMeter(c, layout, play);
  drawHud(c, layout, play, isOn);
  if (!isOn) return;
  drawHelp(c, layout, play, t);
  if (play.match.phase === 'intro') drawIntro(c, layout, play);
  if (play.match.phase === 'card') drawCard(c, layout, play);
}

// Comes last, because `layOut` bakes at once and for that reads `play`.
sports.open({
  layOut(W, H) {
    layout = layOut(W, H);
    bake();
  },
  start: play.start,
  leave: play.clear,
  update: play.update,
  draw,
  // A held arrow goes on turning the aim, while a held OK is dropped as long as the player aims.
  key(key, repeat) {
    if (key !== 'ok') {
      if (play.isAiming()) play.turn(key, repeat);
      // A long press on "Play" must not cost a stroke.
    } else if (!repeat || !play.isAiming()) play.press();
  },
  down,
});
