// Zazevozo Rorud: darts for one to four. Joins the match, its seats and its board.

import { copy } from '../base/pictures.ts';
import { listRow } from '../shared/seats/rows.ts';
import { openWins } from '../shared/seats/wins.ts';
import { openKept, openSports } from '../shared/sports/sports.ts';
import { bakeScene } from './board.ts';
import { dartIcon } from './darts.ts';
import { type Layout, layOut } from './layout.ts';
import { drawPlay } from './look.ts';
import { openMatch, type Seat } from './match.ts';
import { BULL_NEXT, SKILLS } from './rules.ts';
import { drawSide } from './side.ts';

type Context = CanvasRenderingContext2D;

const ID = 'zarozove';
const ACCENT = '#ff8c2e';
const TIPS = [
  '101 to zero · slow swing · steady hand · target hints',
  '301 to zero · no double needed to finish',
  '301 · finish on a double · faster swing · shaky hand',
] as const;

const wins = openWins(ID);
/**
 * 0 is the count-down and 1 round the clock, the same number that openMatch takes as its mode.
 */
const mode = openKept(`${ID}.mode`, 2);

/** The first game is called by its points, which a strength decides. */
const modeRow = listRow({
  label: '🕑 Game',
  names: [() => String(SKILLS[sports.skill.at]!.start), 'Around the Clock'],
  colours: [ACCENT, ACCENT],
  at: () => mode.at,
  choose: mode.choose,
});

/**
 * Undefined until the first relayout, which the font listener below has to check.
 */
let layout: Layout;
let scene: HTMLCanvasElement;

/**
 * modeRow above may name this constant before it exists, because it reads it inside a function
 * that runs later.
 */
const sports = openSports({
  id: ID,
  title: 'ZAZEVOZO RORUD',
  how: 'Stop the swinging lines to aim · three darts a turn · first to zero wins',
  colours: { panel: ['#6b3a1c', '#24110a'], rim: '#ffcf6b', title: '#ffc46b' },
  /** A small board with a dart in it. */
  ornament(c, side, x, y, size) {
    // The discs are painted from the largest to the smallest, so each leaves only a ring of the
    // one before.
    const r = 0.5 * size;
    for (const [share, colour] of [
      [1, '#151515'],
      [0.75, '#d9202f'],
      [0.55, '#f2e6c9'],
      [0.3, '#14904a'],
      [0.13, '#d9202f'],
    ] as const) {
      c.beginPath();
      c.arc(x, y, share * r, 0, 2 * Math.PI);
      c.fillStyle = colour;
      c.fill();
    }
    dartIcon(c, side < 0 ? '#3fd0ff' : '#ffc312', x + 0.42 * r, y - 0.42 * r, 1.2 * r);
  },
  badge: () => `🎯 Wins: ${wins.count}`,
  record: () => wins.count,
  accent: ACCENT,
  rows: [modeRow],
  tip: (skill) => (mode.at ? 'Hit 1, 2, 3 … 20 in order, then the bull' : TIPS[skill]!),
  icon: dartIcon,
  doing: 'throwing',
  banner: { person: 1.7, tv: 1.1, place: () => layout.banner },
  results: { comes: 0.9, ready: 1.8 },
});

const play = openMatch({
  sports,
  random: Math.random,
  // Turns the match's millimetres into pixels and its sizes into layout units. The layout is read
  // at each call, so a resized window needs nothing more. Words over a dart start a little above
  // it.
  say(words, at, { size, ...options }) {
    const { W, H, cx, cy, k, R, u } = layout;
    const spot = at === 'top' ? { x: W / 2, y: H / 5 } : { x: cx + at.x * k, y: cy + at.y * k - 0.08 * R };
    Kit.float(words, spot.x, spot.y, { ...options, size: size * u });
  },
  sparks({ x, y }) {
    const { cx, cy, k } = layout;
    Kit.burst(cx + x * k, cy + y * k, '#ffd23f', 18, 0.7);
  },
  ended(winners, byRounds) {
    const isPerson = winners.some(({ player }) => !player.tv);
    const [winner] = winners;
    const isSolo = play.match.seats.length === 1;
    // Someone alone who runs out of rounds is the best of one and so among the winners, but that
    // isn't counted as a win. The count goes up before sports.end, whose record line shows it.
    if (isPerson && !sports.isAuto && !(isSolo && byRounds)) wins.add();
    const shot = winner!.player.tv ? `${winner!.player.name} checked out!` : 'Game shot!';
    sports.end({
      winners: winners.map(({ player }) => player),
      alone: byRounds ? 'Out of rounds!' : shot,
      record: `🎯 Wins: ${wins.count}`,
      ranking: play.ranking().map((one) => ({
        player: one.player,
        value: reached(one),
        won: winners.includes(one),
      })),
    });
  },
});

/**
 * The card's value in the final ranking, by game: points left, or the number still wanted when the
 * match ended.
 */
function reached({ rem, next }: Seat): string {
  if (!play.match.mode) return rem ? `${rem} left` : 'Out!';
  return next > BULL_NEXT ? 'Done!' : `reached ${next === BULL_NEXT ? 'Bull' : next}`;
}

function relayout(): void {
  const { W, H } = Kit;
  const before = layout;
  // Before a match and after clear() there are no seats, and layOut divides by their number, so it
  // gets at least 1.
  layout = layOut(W, H, play.match.seats.length || 1);
  // Only a new window size needs the scene painted again; a change of seats moves just the cards.
  // On the first call `before` is undefined, the first test is already true, and before.H isn't
  // read.
  if (before?.W !== W || before.H !== H) scene = bakeScene(layout);
}
// A painted canvas doesn't change when a font arrives later, so the scene is baked anew.
document.fonts.addEventListener('loadingdone', () => {
  if (layout) scene = bakeScene(layout);
});

function draw(c: Context, t: number): void {
  copy(c, scene, 0, 0);
  if (sports.state === 'menu') return;
  drawPlay(c, layout, play, sports.isAnnouncing, t);
  drawSide(c, layout, play, sports.state === 'play');
}

sports.open({
  layOut: relayout,
  start(players, skill) {
    // The match must have its seats before relayout counts them for the cards.
    play.start(players, skill, mode.at);
    relayout();
  },
  leave: play.clear,
  update: play.update,
  draw,
  key(key, repeat) {
    // A held key would otherwise stop one line after the other.
    if (key === 'ok' && !repeat) play.press();
  },
});
