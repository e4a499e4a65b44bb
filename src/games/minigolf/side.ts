// Round the course: the strip with the scores, the power meter, and what OK does.
import { cornerLeft } from '../base/corner.ts';
import { downward } from '../base/gradients.ts';
import { plate } from '../shared/family/look.ts';
import { write } from '../shared/paint/texts.ts';
import { type Layout, toS } from './layout.ts';
import { drawGolfBall } from './look.ts';
import { againstPar, type Match, type Seat, totalOf } from './match.ts';

/**
 * Draws three overlays on the golf canvas from the layout and the match: the scores along the top
 * edge, the power meter beside the ball, and a line of help at the bottom. The scores are drawn in
 * every phase, while the meter and the help look at the phase and may draw nothing. Sizes are
 * multiples of the layout's u and k, so everything scales with the screen. The code here assigns
 * nothing to the match; it works out each picture anew from what it is given.
 */
type Context = CanvasRenderingContext2D;

/** Over or under par: "+2", "E", "−1" as "-1". */
function diffOf(seat: Seat): string {
  const diff = againstPar(seat);
  // A diff of 3 gives "+3" and −2 keeps the minus that String writes; 0 is falsy and so ends as
  // "E".
  return diff > 0 ? `+${diff}` : diff ? String(diff) : 'E';
}

export function drawHud(c: Context, { W, u, hud, isTall }: Layout, play: Match, isOn: boolean): void {
  const { match } = play;
  const { name, par } = play.hole();
  c.fillStyle = 'rgba(4,30,18,0.82)';
  c.fillRect(0, 0, W, hud);
  c.fillStyle = 'rgba(255,255,255,0.16)';
  c.fillRect(0, hud - 2, W, 2);
  const line = 1.75 * u;
  const left = Math.max(0.5 * u, cornerLeft() + 0.2 * u);
  const [title, about] = [`Hole ${match.holeIx + 1}`, `${name} · Par ${par}`];
  const seats = match.seats.length;
  // On a tall screen the chips get a row of their own under the titles. Otherwise they share the
  // row with the title, and 8.5 u are kept back for it.
  const chips = isTall ? { x: 0.3 * u, y: 1.62 * u, room: W - 0.6 * u } : { x: 0, y: 0, room: W - 8.5 * u };
  const quiet = { size: 0.5 * u, weight: 600, align: 'left', colour: 'rgba(255,255,255,0.85)' } as const;
  if (isTall) {
    write(c, title, left, 0.85 * u, { size: 0.8 * u, font: Kit.FONT, align: 'left' });
    write(c, about, left + 3.6 * u, 0.88 * u, { ...quiet, size: 0.62 * u, room: W - left - 4 * u });
  } else {
    // What the chips leave over for the title. The chip width is worked out here by the same
    // formula as w below, so the two must change together, or title and chips overlap.
    const room = W - seats * (Math.min(6.2 * u, chips.room / seats - 0.25 * u) + 0.25 * u) - left - 0.6 * u;
    write(c, title, left, 0.34 * line, { size: 0.72 * u, font: Kit.FONT, align: 'left', room });
    write(c, about, left, 0.74 * line, { ...quiet, room });
  }
  // More seats make narrower chips: on a tall screen 20 u wide, four seats get 19.4 / 4 − 0.25 =
  // 4.6 u each instead of 9.
  const w = Math.min((isTall ? 9 : 6.2) * u, chips.room / seats - 0.25 * u);
  const h = 0.78 * line;
  // Tall centres the row, and adds one gap back because n chips have only n − 1 gaps between them.
  // Otherwise the row ends at the right edge.
  const first = isTall ? (W - seats * (w + 0.25 * u) + 0.25 * u) / 2 : W - 0.15 * u - seats * (w + 0.25 * u);
  for (const [index, seat] of match.seats.entries()) {
    const { player, strokes } = seat;
    const isCurrent = isOn && index === match.cur;
    const x = first + index * (w + 0.25 * u);
    const y = chips.y + (isTall ? 0 : (line - h) / 2);
    const fill = isCurrent
      ? {
          top: Kit.shade(player.colour, 0.1),
          bottom: Kit.shade(player.colour, -0.38),
          rim: '#ffffff',
          line: 3,
        }
      : { top: 'rgba(255,255,255,0.12)', bottom: 'rgba(0,0,0,0.2)', rim: 'rgba(255,255,255,0.2)' };
    plate(c, x, y, w, h, { r: 0.3 * h, ...fill });
    // With h at 1.365 u, a chip under 5.46 u wide is tight: its ball shrinks and moves up, and the
    // total goes below it, starting at the chip's left edge.
    const isTight = w < 4 * h;
    const ball = (isTight ? 0.34 : 0.5) * h;
    drawGolfBall(c, player.colour, x + 0.16 * h + ball / 2, y + (isTight ? 0.3 : 0.5) * h, ball);
    const at = x + 0.26 * h + ball;
    // A hole without strokes yet shows a dash; a stored 0 would still show as 0.
    const now = strokes[match.holeIx] ?? '–';
    const room = w - ball - (isTight ? 0.4 : 1.2) * h;
    const name = `${player.name}${player.tv ? ' 📺' : ''}`;
    write(c, name, at, y + 0.32 * h, { size: 0.34 * h, align: 'left', room });
    const total = `Total ${totalOf(seat)}  (${diffOf(seat)})`;
    const wide = isTight ? w - 0.9 * h : room;
    write(c, total, isTight ? x + 0.16 * h : at, y + 0.72 * h, { ...quiet, size: 0.3 * h, room: wide });
    const size = (isTight ? 0.46 : 0.62) * h;
    write(c, String(now), x + w - 0.2 * h, y + (isTight ? 0.66 : 0.53) * h, {
      size,
      font: Kit.FONT,
      align: 'right',
    });
  }
}

export function drawMeter(c: Context, layout: Layout, play: Match): void {
  const { match } = play;
  const isOn = match.phase === 'meter';
  // While the player aims, the meter shows too, but pale, empty and labelled OK.
  if (!isOn && !play.isAiming()) return;
  const { W, H, k, u, hud } = layout;
  const [w, h] = [0.75 * k, 4.4 * k];
  const { ball, aim } = match;
  // A point 2.2 course units behind the ball, against the aim, so that the meter keeps off the
  // line of the shot unless the clamps below push it.
  const at = toS(layout, { x: ball.x - 2.2 * Math.cos(aim), y: ball.y - 2.2 * Math.sin(aim) });
  const x = Kit.clamp(at.x - w / 2, 12, W - w - 12);
  // Stays under the score strip, and leaves 1.1 u at the bottom for the label.
  const y = Kit.clamp(at.y - h / 2, hud + 8, H - h - 1.1 * u);
  c.globalAlpha = isOn ? 1 : 0.55;
  Kit.roundRect(c, x, y, w, h, w / 2);
  c.fillStyle = 'rgba(4,20,12,0.88)';
  c.fill();
  const pad = 0.1 * k;
  if (isOn) {
    const value = play.meterVal();
    const [top, long] = [y + pad, h - 2 * pad];
    // The clip gives the filling round ends. It must be undone before the marker is drawn, which
    // is wider than the meter and would be cut off.
    c.save();
    Kit.roundRect(c, x + pad, top, w - 2 * pad, long, w / 2 - pad);
    c.clip();
    // The gradient spans the whole bar, not just the filled part, so a height keeps its colour. At
    // a value of 0.25 the filling covers the lowest quarter.
    c.fillStyle = downward(c, top, top + long, { 0: '#ff3b30', 0.45: '#ffd23f', 1: '#2ed573' });
    c.fillRect(x, top + long * (1 - value), w, long * value);
    c.restore();
    const level = top + long * (1 - value);
    c.fillStyle = '#fff';
    c.fillRect(x - 0.12 * k, level - 0.05 * k, w + 0.24 * k, 0.1 * k);
    c.beginPath();
    c.moveTo(x + w + 0.08 * k, level);
    c.lineTo(x + w + 0.42 * k, level - 0.22 * k);
    c.lineTo(x + w + 0.42 * k, level + 0.22 * k);
    c.fill();
  }
  Kit.roundRect(c, x, y, w, h, w / 2);
  c.lineWidth = 3;
  c.strokeStyle = '#ffffff';
  c.stroke();
  const label = isOn ? `${Math.round(100 * play.meterVal())}%` : 'OK';
  // It may lie on a rail.
  const size = Math.max(20, 0.55 * k);
  Kit.roundRect(
    c,
    x + w / 2 - 1.25 * size,
    y + h + 0.5 * k - 0.65 * size,
    2.5 * size,
    1.3 * size,
    0.4 * size,
  );
  c.fillStyle = 'rgba(4,20,12,0.7)';
  c.fill();
  write(c, label, x + w / 2, y + h + 0.5 * k, { size, font: Kit.FONT });
  // The alpha was set outside save and restore; left at 0.55, it would fade whatever is drawn
  // next.
  c.globalAlpha = 1;
}

function helpOf(play: Match): string {
  const { phase } = play.match;
  const { player } = play.seat();
  // An empty string tells drawHelp to draw nothing. The test for a TV player comes before the
  // hints, since those are only for someone who can act on them.
  if (phase !== 'aim' && phase !== 'meter') return '';
  if (player.tv) return `${player.name} is lining up a shot…`;
  const isTouch = Kit.touchFirst();
  if (phase === 'meter') return isTouch ? 'Tap to putt!' : 'OK to putt!';
  return isTouch
    ? 'Tap to aim · tap the ball to start the meter'
    : '◀ ▶ aim  ·  ▲ ▼ fine aim  ·  OK power meter';
}

export function drawHelp(c: Context, { W, H, u }: Layout, play: Match, t: number): void {
  const words = helpOf(play);
  if (!words) return;
  const isNow = play.match.phase === 'meter' && !play.seat().player.tv;
  const size = 0.46 * u;
  // measureText uses the font that is set at that moment, so this has to come first.
  c.font = `700 ${size}px ${Kit.UI}`;
  const w = Math.min(0.94 * W, c.measureText(words).width + 1.1 * u);
  const y = H - 0.52 * u;
  Kit.roundRect(c, (W - w) / 2, y - 0.4 * u, w, 0.8 * u, 0.4 * u);
  c.fillStyle = 'rgba(4,24,14,0.85)';
  c.fill();
  const colour = isNow ? `rgba(255,227,107,${0.85 + 0.15 * Math.sin(8 * t)})` : '#ffffff';
  write(c, words, W / 2, y + 1, { size, colour, room: w - 0.5 * u });
}
