// Duzavu Zarod: ten frames of bowling for one to four. Joins the match, its seats and its lane.
import type { Point } from '../kit/input.ts';
import { drawRays } from '../shared/paint/rays.ts';
import { openReached } from '../shared/seats/wins.ts';
import { openSports } from '../shared/sports/sports.ts';
import { SKILLS } from './bowler.ts';
import { drawControls, drawWord } from './controls.ts';
import { drawGuide } from './guide.ts';
import { openHalls } from './halls.ts';
import { openMatch } from './match.ts';
import { pathOf } from './physics.ts';
import { clearPieces, drawBall, drawFlyingPin, drawLaneBall, drawPin, drawPinSign } from './pieces.ts';
import { totalOf } from './rules.ts';
import { drawPinMap, drawScores } from './sheet.ts';
import { drawBeams, drawSign } from './sign.ts';
import { CAMERAS, type Layout, layOut, type Place, type View } from './view.ts';

type Context = CanvasRenderingContext2D;

const ID = 'duzavuzarod';
/** Seconds that a pin flies past the camera. */
const FLIGHT_S = 0.9;
/**
 * The place in the list is the skill, 0 to 2, by which `tip` looks it up.
 */
const TIPS = [
  "Gutter bumpers · slow meters · guide shows the ball's path",
  'No bumpers · short aim arrow · faster meters',
  'Quick meters · tiny arrow · the TV bowls like a pro',
] as const;

const best = openReached(ID, 'best');
/**
 * Unset until the first `relayout`, so whatever reads it must run later or inside a function, as
 * `place` does.
 */
let layout: Layout;
/**
 * Set when a match ends, and read by `draw` for the rays behind the result.
 */
let hasWon = false;

const sports = openSports({
  id: ID,
  title: 'DUZAVU ZAROD',
  how: 'Ten frames of bowling · move, aim, set the power and knock them all down',
  colours: { panel: ['#1b4a55', '#0a2129'], rim: '#d99b4c', title: '#ffc98a' },
  /** A ball that hops, and three pins. */
  ornament(c, side, x, y, size, t) {
    // The ball hops between 0.1 of the size under y and 0.1 over it, touching down about once a
    // second.
    if (side < 0) {
      drawLaneBall(c, '#ff6a4d', x, y + 0.1 * size - 0.2 * size * Math.abs(Math.sin(3 * t)), 0.8 * size);
      return;
    }
    // The middle pin comes last and a little higher, so it overlaps the two beside it.
    for (const [dx, dy] of [
      [-0.34, 0.06],
      [0.34, 0.06],
      [0, -0.08],
    ] as const)
      drawPinSign(c, x + dx * size, y + dy * size, 0.98 * size);
  },
  badge: () => `🎳 Best: ${best.count}`,
  record: () => best.count,
  accent: '#ff6a4d',
  tip: (skill) => TIPS[skill]!,
  icon: drawLaneBall,
  doing: 'bowling',
  banner: {
    person: 1.8,
    tv: 1.2,
    place: () => ({ x: Kit.W / 2, y: layout.top + 0.42 * (Kit.H - layout.top) }),
  },
  takesHeld: true,
  results: { comes: 0, ready: 1.2 },
});

const play = openMatch({
  sports,
  random: Math.random,
  ended(winners) {
    const { seats } = play.match;
    const scored = seats.map((seat) => ({ seat, total: totalOf(seat.frames) }));
    // A computer's total counts as 0 here, so it can't become the best score. With 210 for the TV
    // and 150 for a person, `highest` is 150.
    const highest = Math.max(0, ...scored.map(({ seat, total }) => (seat.player.tv ? 0 : total)));
    // An equal score is no new best, and a match that runs by itself sets none.
    const isNew = !sports.isAuto && highest > best.count;
    // This must come before `sports.end`, whose record line reads `best.count` again.
    if (isNew) best.set(highest);
    hasWon = winners.some(({ player }) => !player.tv);
    // The first seat, taken before the ranking sorts `scored` in place. Afterwards the first entry
    // would be the highest total.
    const [first] = scored;
    const { name, tv } = first!.seat.player;
    sports.end({
      winners: winners.map(({ player }) => player),
      alone: tv ? `${name} scored ${first!.total}` : `You scored ${first!.total}!`,
      record: isNew ? `🎳 New best score: ${best.count}!` : `🎳 Best: ${best.count}`,
      ranking: scored
        .sort((a, b) => b.total - a.total)
        .map(({ seat, total }) => ({
          player: seat.player,
          value: String(total),
          won: winners.includes(seat),
        })),
    });
  },
});

/** Behind the menu the sheet is empty, and so high that a game for two finds its hall painted. */
const MENU_ROWS = 2;

/**
 * The sheet's height depends on the number of seats, so this must run after each change of the
 * seats as well as of the window.
 */
function relayout(): void {
  const { W, H } = Kit;
  // The pieces are cleared only when the window's size differs. On the first call `layout` is
  // unset, and the `?.` makes that count as a difference.
  if (layout?.W !== W || layout.H !== H) clearPieces();
  layout = layOut(W, H, play.match.seats.length || MENU_ROWS);
}

const halls = openHalls();

/** The sides of the screen move a bowler who has only a finger. */
function down({ x }: Point): boolean {
  // Outside this phase the press is left alone, and the result says so.
  if (play.match.phase !== 'position') return false;
  const share = x / Kit.W;
  // In a window 1200 wide, x under 396 moves left, over 804 moves right, and between them it is
  // OK.
  play.key(share < 0.33 ? 'left' : share > 0.67 ? 'right' : 'ok', false);
  return true;
}

function drawPieces(c: Context, view: View): void {
  const { ball, pins } = play.match;
  // On the menu there may be no seat to ask, so the current player's colour is used only during
  // play.
  const colour = sports.state === 'play' ? play.seat().player.colour : '#ff6a4d';
  const all = [
    ...pins.map((pin) => ({ z: pin.z, draw: () => drawPin(c, view, pin) })),
    ...(ball.gone ? [] : [{ z: ball.z, draw: () => drawBall(c, view, ball, colour) }]),
  ];
  // The farthest comes first, so that nearer pieces cover those behind them, and the ball passes
  // correctly among the pins.
  for (const { draw } of all.sort((a, b) => b.z - a.z)) draw();
}

/** The hall with all that moves in it, from one place of the camera. */
function drawScene(c: Context, place: Place, t: number): void {
  const { match } = play;
  const { word } = match;
  const isMenu = sports.state === 'menu';
  const view = { layout, ...CAMERAS[place] };
  // On the menu the bumpers follow the skill that is being chosen, in a match the one it was
  // started with.
  halls.draw(c, layout, place, SKILLS[isMenu ? sports.skill.at : match.skill]!.bumpers);
  const isStrike = word?.sign === 'gold';
  // A word without a sign gives no time, and the bulbs go on taking turns.
  drawSign(c, view, { t, cheersT: word?.sign && word.t, isGold: isStrike });
  // Before the pieces, so that the pins stand in front of the beams.
  if (isStrike) drawBeams(c, view, word.t);
  const isSettingUp =
    sports.state === 'play' && !sports.isAnnouncing && match.phase !== 'roll' && match.phase !== 'result';
  if (isSettingUp && place === 'behind') drawGuide(c, view, play);
  drawPieces(c, view);
  // The flight runs from 0 to 1 in `FLIGHT_S`: 0.45 seconds after the strike the pin is halfway.
  if (isStrike && word.t < FLIGHT_S) drawFlyingPin(c, view, word.t / FLIGHT_S);
}

function draw(c: Context, t: number): void {
  const { near } = play.match;
  const isOn = sports.state === 'play';
  // `near` fades from the camera behind the bowler, at 0, to the one by the pins, at 1. Each scene
  // is skipped where it wouldn't be seen, so the hall is drawn twice only during the fade.
  if (near < 1) drawScene(c, 'behind', t);
  if (near) {
    c.save();
    c.globalAlpha = near;
    drawScene(c, 'near', t);
    // Without this the score sheet and the controls would fade with the near scene.
    c.restore();
  }
  if (sports.state === 'over' && hasWon) {
    const { W, H } = Kit;
    const reach = 0.6 * Math.hypot(W, H);
    drawRays(c, { x: W / 2, y: H / 2, reach, count: 14, colour: '#ffb95a', alpha: 0.9, turn: 0.12 * t });
  }
  drawScores(c, layout, play, isOn);
  // The rest asks for the current seat, which exists for certain only during play.
  if (!isOn) return;
  drawPinMap(c, layout, play);
  drawControls(c, layout, play, sports.isAnnouncing, t);
  drawWord(c, layout, play);
}

// The match must be cleared before `open`, since layout and drawing both read its seats and its
// pieces.
play.clear(sports.skill.at);
sports.open({
  layOut: relayout,
  start(players, skill) {
    play.start(players, skill);
    // Only after `start` are the seats known, and with them the rows of the sheet.
    relayout();
  },
  leave() {
    play.clear(sports.skill.at);
    relayout();
  },
  update: play.update,
  draw,
  key: play.key,
  down,
});

// With "simtest" in the address's hash, in capitals or not, the page gets a function that throws a
// ball and returns the pins knocked down and the ball's x from `pathOf`.
if (/simtest/i.test(window.location.hash))
  Object.assign(window, {
    /** Throws a ball without waiting for it. */
    __slTest: (startX: number, angle: number, power: number, spin: number) => ({
      knocked: play.roll({ startX, angle, power, spin }),
      atHead: pathOf({ startX, angle, power, spin }, play.skill().bumpers).x,
    }),
  });
