// A hole's title, and the scorecard after it.
import { plate } from '../shared/family/look.ts';
import { outlined } from '../shared/paint/pills.ts';
import { write } from '../shared/paint/texts.ts';
import { endPanel, panelRect } from '../shared/screens/panel.ts';
import { HOLES, type Hole } from './holes.ts';
import type { Layout } from './layout.ts';
import { drawGolfBall } from './look.ts';
import { INTRO_S, type Match, type Seat, totalOf } from './match.ts';

/**
 * Draws what stands over the course around a hole: the title plate as it begins and the scorecard
 * after it. Both take their state from `play.match` and change nothing there; `phaseT` drives how
 * they come and go. `drawCard` sets up the panel and leaves the table to `drawGrid`, which knows
 * nothing of phases and can also mark winners, so it serves wherever a table of seats is needed.
 */
type Context = CanvasRenderingContext2D;

/**
 * Only one warning fits, and the first match wins: a hole with both a windmill and water speaks of
 * the windmill.
 */
function aboutOf({ par, mill, gate, water }: Hole): string {
  const more = mill
    ? ' · watch the windmill!'
    : gate
      ? ' · time the gate!'
      : water.length
        ? ' · mind the water!'
        : '';
  return `Par ${par}${more}`;
}

export function drawIntro(c: Context, { W, H, u }: Layout, play: Match): void {
  const { phaseT, holeIx } = play.match;
  // Fades in over the first 0.3 and out over the last 0.3 before `INTRO_S`. At `phaseT` 0.15 the
  // first factor is 0.5; past the end the clamp holds it at 0.
  const shown = Math.min(1, phaseT / 0.3) * Kit.clamp((INTRO_S - phaseT) / 0.3, 0, 1);
  const hole = play.hole();
  c.save();
  c.globalAlpha = shown;
  c.fillStyle = 'rgba(2,20,12,0.5)';
  c.fillRect(-20, -20, W + 40, H + 40);
  // From here on the origin is the middle of the window, so the plate grows from its centre and
  // all places below are measured from there.
  c.translate(W / 2, H / 2);
  const k = Kit.ease.back(Math.min(1, phaseT / 0.4));
  if (k !== 1) c.scale(k, k);
  const [w, h] = [Math.min(16 * u, 0.94 * W), 5.2 * u];
  plate(c, -w / 2, -h / 2, w, h, { r: 0.6 * u, top: '#1f8a52', bottom: '#0a4a2b', rim: '#ffd23f', line: 4 });
  const room = 0.9 * w;
  write(c, `Hole ${holeIx + 1} of ${HOLES.length}`, 0, -1.7 * u, { size: 0.66 * u, colour: '#ffe36b' });
  outlined(c, hole.name, 0, -0.25 * u, 1.5 * u, { room });
  write(c, aboutOf(hole), 0, 1.45 * u, { size: 0.68 * u, room });
  c.restore();
}

interface CardOptions {
  seats: readonly Seat[];
  /** The hole just played; none at the end. */
  holeIx?: number;
  winners?: readonly Seat[];
}

/** Rows are `row` pixels high; the card has one for the holes and one for each seat. */
export function drawGrid(
  c: Context,
  x: number,
  y: number,
  w: number,
  row: number,
  { seats, holeIx, winners = [] }: CardOptions,
): void {
  const names = 0.2 * w;
  // Two cells more than there are holes: the total takes both, and its centre lies on the line
  // between them.
  const cell = (w - names) / (HOLES.length + 2);
  const middle = (hole: number) => x + names + (hole + 0.5) * cell;
  const total = x + names + (HOLES.length + 1) * cell;
  write(c, 'Hole', x + 0.3 * row, y + row / 2, { size: 0.42 * row, align: 'left' });
  for (const [hole, { par }] of HOLES.entries()) {
    const colour = hole === holeIx ? '#ffe36b' : '#fff';
    write(c, String(hole + 1), middle(hole), y + 0.3 * row, { size: 0.46 * row, font: Kit.FONT, colour });
    const quiet = { size: 0.32 * row, weight: 600, colour: 'rgba(255,255,255,0.85)', room: cell };
    write(c, `par ${par}`, middle(hole), y + 0.78 * row, quiet);
  }
  write(c, 'Total', total, y + row / 2, { size: 0.42 * row, room: 2 * cell });
  for (const [place, seat] of seats.entries()) {
    // The first row holds the hole numbers, so the seat at place 0 starts one row down.
    const top = y + (place + 1) * row;
    const at = top + row / 2;
    const { player, strokes } = seat;
    // `includes` compares by identity, so `winners` must hold the very objects that are in
    // `seats`, not copies.
    const hasWon = winners.includes(seat);
    Kit.roundRect(c, x, top + 2, w, row - 4, 0.25 * row);
    c.fillStyle = hasWon ? 'rgba(255,210,63,0.32)' : `rgba(255,255,255,${place % 2 ? 0.05 : 0.12})`;
    c.fill();
    drawGolfBall(c, player.colour, x + 0.45 * row, at, 0.56 * row);
    const name = `${hasWon ? '🏆 ' : ''}${player.name}`;
    // The name starts 0.85 rows in and may take `names - row`, so it ends 0.15 rows before the
    // first hole's cell.
    write(c, name, x + 0.85 * row, at, { size: 0.4 * row, align: 'left', room: names - row });
    for (const [hole, { par }] of HOLES.entries()) {
      // A hole not yet played has no entry and shows a faint dot; the test for undefined keeps it
      // from counting as under par.
      const n = strokes[hole];
      const isUnder = n !== undefined && n < par;
      if (isUnder) {
        c.beginPath();
        c.arc(middle(hole), at, 0.38 * row, 0, 2 * Math.PI);
        c.lineWidth = 0.05 * row;
        c.strokeStyle = '#ffd23f';
        c.stroke();
      }
      // On a par 3, a 2 is gold with a ring round it, a 3 is green and a 4 is white.
      const colour = isUnder ? '#ffe36b' : n === par ? '#b7ffd0' : '#fff';
      const look = n === undefined ? { colour: 'rgba(255,255,255,0.45)' } : { colour };
      write(c, n === undefined ? '·' : String(n), middle(hole), at + 1, {
        size: 0.46 * row,
        font: Kit.FONT,
        ...look,
      });
    }
    write(c, String(totalOf(seat)), total, at + 1, { size: 0.56 * row, font: Kit.FONT });
  }
}

/** Between two holes. */
export function drawCard(c: Context, { W, u }: Layout, play: Match): void {
  const { seats, phaseT, holeIx } = play.match;
  const w = Math.min(0.94 * W, 27 * u);
  const row = Math.min(1.05 * u, w / 20);
  // One row for the heading and one for each seat; the 3.6 u hold the title above and the words
  // below. Four seats with a row of 21 and u of 20 give 105 + 72 = 177.
  const h = row * (seats.length + 1) + 3.6 * u;
  endPanel(c, phaseT, { w, h, fill: ['#1f8a52', '#08391f'] }, () => {
    const { x, y } = panelRect({ w, h });
    const title = `Scorecard · after hole ${holeIx + 1}`;
    outlined(c, title, W / 2, y + 1.05 * u, 0.95 * u, { room: 0.9 * w });
    drawGrid(c, x + 0.4 * u, y + 1.95 * u, w - 0.8 * u, row, { seats, holeIx });
    // If every seat has `tv` set, nobody is there to press, so the words ask for nothing.
    const hasPeople = seats.some(({ player }) => !player.tv);
    const words = hasPeople ? (Kit.touchFirst() ? 'Tap  next hole' : 'OK  next hole') : 'Next hole…';
    write(c, words, W / 2, y + h - 0.8 * u, { size: 0.56 * u, colour: '#ffe36b' });
  });
}
