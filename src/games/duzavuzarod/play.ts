// Duzavu Zarod: ten frames of bowling for one to four. Joins the match, its seats and its lane.
import type { Point } from '../kit/input.ts';
import { openReached } from '../shared/seats/wins.ts';
import { openSports } from '../shared/sports/sports.ts';
import { drawControls, drawWord } from './controls.ts';
import { drawGuide } from './guide.ts';
import { bakeBackdrop, drawHall } from './lane.ts';
import { openMatch } from './match.ts';
import { pathOf } from './physics.ts';
import { clearPieces, drawBall, drawLaneBall, drawPin, drawPinSign } from './pieces.ts';
import { totalOf } from './rules.ts';
import { drawPinMap, drawScores } from './sheet.ts';
import { type Layout, layOut, type View } from './view.ts';

type Context = CanvasRenderingContext2D;

const ID = 'duzavuzarod';
const TIPS = [
  "Gutter bumpers · slow meters · guide shows the ball's path",
  'No bumpers · short aim arrow · faster meters',
  'Quick meters · tiny arrow · the TV bowls like a pro',
] as const;

const best = openReached(ID, 'best');
let layout: Layout;
let backdrop: HTMLCanvasElement;

const sports = openSports({
  id: ID,
  title: 'DUZAVU ZAROD',
  how: 'Ten frames of bowling · move, aim, set the power and knock them all down',
  colours: { panel: ['#5a2396', '#1c0a3a'], rim: '#ff7ac8', title: '#ffa8dc' },
  /** A ball that hops, and three pins. */
  ornament(c, side, x, y, size, t) {
    if (side < 0) {
      drawLaneBall(c, '#3fd0ff', x, y + 0.1 * size - 0.2 * size * Math.abs(Math.sin(3 * t)), 0.8 * size);
      return;
    }
    for (const [dx, dy] of [
      [-0.34, 0.06],
      [0.34, 0.06],
      [0, -0.08],
    ] as const)
      drawPinSign(c, x + dx * size, y + dy * size, 0.98 * size);
  },
  badge: () => `🎳 Best: ${best.count}`,
  record: () => best.count,
  accent: '#ff4fae',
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
    const highest = Math.max(0, ...scored.map(({ seat, total }) => (seat.player.tv ? 0 : total)));
    const isNew = !sports.isAuto && highest > best.count;
    if (isNew) best.set(highest);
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

function relayout(): void {
  const { W, H } = Kit;
  const isNew = layout?.W !== W || layout.H !== H;
  layout = layOut(W, H, play.match.seats.length);
  if (!isNew) return;
  clearPieces();
  backdrop = bakeBackdrop(W, 0.5 * H);
}

/** The sides of the screen move a bowler who has only a finger. */
function down({ x }: Point): boolean {
  if (play.match.phase !== 'position') return false;
  const share = x / Kit.W;
  play.key(share < 0.33 ? 'left' : share > 0.67 ? 'right' : 'ok', false);
  return true;
}

function drawPieces(c: Context, view: View): void {
  const { ball, pins } = play.match;
  const colour = sports.state === 'play' ? play.seat().player.colour : '#b65cff';
  const all = [
    ...pins.map((pin) => ({ z: pin.z, draw: () => drawPin(c, view, pin) })),
    ...(ball.gone ? [] : [{ z: ball.z, draw: () => drawBall(c, view, ball, colour) }]),
  ];
  for (const { draw } of all.sort((a, b) => b.z - a.z)) draw();
}

function draw(c: Context, t: number): void {
  const { match } = play;
  const isOn = sports.state === 'play';
  const view = { layout, cam: match.cam };
  c.save();
  c.beginPath();
  c.rect(-20, layout.top, Kit.W + 40, Kit.H - layout.top + 20);
  c.clip();
  drawHall(c, view, backdrop, sports.state !== 'menu' && play.skill().bumpers);
  const isSettingUp = isOn && !sports.isAnnouncing && match.phase !== 'roll' && match.phase !== 'result';
  if (isSettingUp) drawGuide(c, view, play);
  drawPieces(c, view);
  c.restore();
  if (sports.state === 'menu') return;
  drawScores(c, layout, play, isOn);
  if (!isOn) return;
  drawPinMap(c, layout, play);
  drawControls(c, layout, play, sports.isAnnouncing, t);
  drawWord(c, layout, play);
}

play.clear(sports.skill.at);
sports.open({
  layOut: relayout,
  start(players, skill) {
    play.start(players, skill);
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

if (/simtest/i.test(window.location.hash))
  Object.assign(window, {
    /** Throws a ball without waiting for it. */
    __slTest: (startX: number, angle: number, power: number, spin: number) => ({
      knocked: play.roll({ startX, angle, power, spin }),
      atHead: pathOf({ startX, angle, power, spin }, play.skill().bumpers).x,
    }),
  });
