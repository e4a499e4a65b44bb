// What stands beside the board: the match, a card for each seat, the darts of this turn, and what OK does.
import type { Rect } from '../kit/input.ts';
import { plate } from '../shared/family/look.ts';
import { outlined } from '../shared/paint/pills.ts';
import { write } from '../shared/paint/texts.ts';
import { isAlone } from '../shared/seats/seats.ts';
import { dartIcon } from './darts.ts';
import type { Layout } from './layout.ts';
import type { Match, Seat } from './match.ts';
import { BULL_NEXT, MAX_ROUNDS, SKILLS } from './rules.ts';

/**
 * Paints everything beside the board on a canvas, reading the match and changing none of it.
 * drawSide draws the heading and the cards in any state, but the turn panel and the hint only
 * while the match is on. Places come from the layout, and sizes are fractions of a box's height or
 * of the layout's unit, so the parts scale together. The match's mode runs through it all: 0
 * counts points down, other values count through targets, and this decides the heading, the card's
 * value and the turn's request.
 */
type Context = CanvasRenderingContext2D;

const PLATE = { top: 'rgba(58,30,15,0.9)', bottom: 'rgba(24,11,5,0.9)', rim: 'rgba(255,220,180,0.24)' };
const QUIET = 'rgba(255,255,255,0.78)';
/**
 * Everything from BULL_NEXT upwards reads as Bull, so a caller that must tell a finished seat
 * apart has to test for it first, as drawCard does.
 */
const nextName = (next: number) => (next >= BULL_NEXT ? 'Bull' : String(next));

function drawHead(c: Context, { head, isBeside }: Layout, { match }: Match): void {
  const { start, doubleOut } = SKILLS[match.skill]!;
  const name = match.mode ? 'Around the Clock' : `${start}${doubleOut ? ' · double out' : ''}`;
  // The cap keeps the heading from counting past the last round if match.round has moved beyond
  // it.
  const round = `Round ${Math.min(match.round, MAX_ROUNDS)} of ${MAX_ROUNDS}`;
  if (isBeside) {
    const { x, y, w, h } = head;
    write(c, name, x, y + 0.28 * h, { size: 0.46 * h, font: Kit.FONT, align: 'left', room: w });
    write(c, round, x, y + 0.76 * h, { size: 0.32 * h, weight: 600, align: 'left', colour: QUIET, room: w });
    return;
  }
  const { x, y, w, h } = head;
  write(c, `${name}  ·  ${round}`, x + w / 2, y + h / 2, { size: 0.66 * h, font: Kit.FONT, room: 0.8 * w });
}

function drawCard(c: Context, rect: Rect, one: Seat, mode: number, isCurrent: boolean): void {
  const { x, y, w, h } = rect;
  const { player, bump, hist, next, shown } = one;
  // A narrow card sets its value below the name instead of beside it. At a height of 100, a width
  // of 220 is narrow and 240 is not.
  const isNarrow = w < 2.3 * h;
  c.save();
  // The origin goes to the card's middle for the scaling and then back to its corner, so a bump
  // swells the card evenly about its centre, by 4% at a bump of 1. All that follows counts from
  // the card's own corner until the restore.
  c.translate(x + w / 2, y + h / 2);
  if (isCurrent && bump > 0) c.scale(1 + 0.04 * bump, 1 + 0.04 * bump);
  c.translate(-w / 2, -h / 2);
  const fill = isCurrent
    ? { top: Kit.shade(player.colour, 0.12), bottom: Kit.shade(player.colour, -0.4), rim: '#ffffff', line: 4 }
    : PLATE;
  plate(c, 0, 0, w, h, { r: 0.18 * h, ...fill });
  const icon = 0.54 * h;
  dartIcon(c, player.colour, 0.1 * h + icon / 2, 0.3 * h, icon);
  const name = `${player.name}${player.tv ? ' 📺' : ''}`;
  const left = 0.18 * h + icon;
  const room = isNarrow ? w - left - 0.1 * h : 0.5 * w - 0.1 * h;
  write(c, name, left, 0.3 * h, { size: 0.28 * h, align: 'left', room });
  // The tick must be tested before nextName, which would still say Bull for a seat that is past
  // its last target.
  const value = mode ? (next > BULL_NEXT ? '✔' : nextName(next)) : String(Math.round(shown));
  const [size, middle] = isNarrow ? [0.42 * h, 0.64 * h] : [0.55 * h, 0.42 * h];
  write(c, value, w - 0.14 * h, middle, { size, font: Kit.FONT, align: 'right', room: 0.5 * w });
  if (mode) {
    const [long, thick, top] = [w - 0.28 * h, 0.1 * h, (isNarrow ? 0.86 : 0.8) * h];
    Kit.roundRect(c, 0.14 * h, top, long, thick, thick / 2);
    c.fillStyle = isCurrent ? 'rgba(0,0,0,0.35)' : 'rgba(255,255,255,0.18)';
    c.fill();
    // The bar shows next - 1 targets done out of BULL_NEXT. At next = 1 that share is 0, and the
    // minimum width leaves a round dot; at BULL_NEXT + 1 the bar is full.
    Kit.roundRect(c, 0.14 * h, top, Math.max(thick, (long * (next - 1)) / BULL_NEXT), thick, thick / 2);
    c.fillStyle = isCurrent ? '#fff' : player.colour;
    c.fill();
  } else {
    // Before a seat's first entry this is undefined, so words stays undefined too and nothing is
    // written.
    const last = hist.at(-1);
    const words = last && (isNarrow ? last.join(' · ') : `Last: ${last.join(' · ')}`);
    const space = isNarrow ? 0.46 * w : 0.62 * w;
    if (words)
      write(c, words, 0.14 * h, 0.76 * h, { size: 0.2 * h, weight: 600, align: 'left', room: space });
  }
  c.restore();
}

function drawTurn(c: Context, { turn, u }: Layout, play: Match): void {
  const { match } = play;
  const { player, rem, next } = play.seat();
  const { x, y, w, h } = turn;
  // The panel is measured in lines of this height. The three rows start at 1.35, 2.47 and 3.59
  // lines and the last ends at 4.59, which leaves the rest for the message or the request and its
  // hint.
  const line = h / 7.2;
  // The player's rim has to come after the spread, or PLATE's own rim would win.
  plate(c, x, y, w, h, { ...PLATE, r: 0.3 * u, rim: Kit.rgba(player.colour, 0.8), line: 3 });
  const title = isAlone(
    match.seats.map((one) => one.player),
    player,
  )
    ? 'Your darts'
    : `${player.name}'s darts`;
  write(c, title, x + w / 2, y + 0.75 * line, { size: 0.62 * line, font: Kit.FONT, room: 0.9 * w });
  for (const place of [0, 1, 2]) {
    const dart = match.darts[place];
    const top = y + (1.35 + 1.12 * place) * line;
    Kit.roundRect(c, x + 0.05 * w, top, 0.9 * w, line, 0.24 * line);
    c.fillStyle = dart ? 'rgba(255,255,255,0.2)' : 'rgba(255,255,255,0.07)';
    c.fill();
    // The dart in hand belongs to the first empty row: with one dart thrown that is place 1. After
    // three darts no row matches.
    const isNow = place === match.darts.length && ['aimX', 'aimY', 'fly'].includes(match.phase);
    // Only the icon is dimmed; the alpha goes back to 1 before the words and the next row are
    // drawn.
    c.globalAlpha = dart || isNow ? 1 : 0.45;
    dartIcon(c, player.colour, x + 0.05 * w + 0.62 * line, top + line / 2, 0.96 * line);
    c.globalAlpha = 1;
    const at = x + 0.05 * w + 1.25 * line;
    const look = { size: 0.52 * line, align: 'left', room: 0.9 * w - 1.4 * line } as const;
    if (dart) {
      const { label, v } = dart.s;
      // Points stand in brackets only when points are counted and the dart scored; a dart worth 0
      // shows its bare label, in pink.
      const words = !match.mode && v ? `${label}  (${v})` : label;
      write(c, words, at, top + 0.53 * line, { ...look, colour: v ? '#fff' : '#ffb3c0' });
    } else if (isNow) write(c, 'throwing…', at, top + 0.53 * line, { ...look, weight: 600, colour: QUIET });
  }
  const middle = x + w / 2;
  // A message takes the place of both the request and the hint.
  if (match.turnMsg) {
    const { text, colour } = match.turnMsg;
    outlined(c, text, middle, y + 5.85 * line, 0.9 * line, { bottom: colour, room: 0.9 * w });
    return;
  }
  const asks = match.mode ? `Target: ${nextName(next)}` : `Need ${rem}`;
  const tries = match.mode === 1 || SKILLS[match.skill]!.hint;
  // The request moves up from 5.9 to 5.5 lines when a hint has to fit below it at 6.4.
  const at = y + (tries ? 5.5 : 5.9) * line;
  write(c, asks, middle, at, { size: 0.74 * line, font: Kit.FONT, room: 0.9 * w });
  if (!tries) return;
  const hint = `Try: ${play.plan(play.seat()).text}`;
  write(c, hint, middle, y + 6.4 * line, { size: 0.54 * line, colour: '#ffe36b', room: 0.9 * w });
}

/**
 * Gives undefined outside the two aiming phases, and drawSide then draws no hint. Here seat is
 * called detached from the match, so it must not rely on `this`.
 */
function hintOf({ match, seat }: Match): string | undefined {
  const { player } = seat();
  const isX = match.phase === 'aimX';
  if (!isX && match.phase !== 'aimY') return undefined;
  if (player.tv) return `${player.name} is taking aim…`;
  if (Kit.touchFirst())
    return isX ? 'Tap to stop the side-to-side line' : 'Tap to stop the up-and-down line and throw';
  return isX ? 'OK  stop the side-to-side line' : 'OK  stop the up-and-down line and throw!';
}

function drawHint(c: Context, { hint, u, W }: Layout, words: string): void {
  const size = 0.46 * u;
  // The font must be set before measuring, as measureText uses the context's current one.
  c.font = `700 ${size}px ${Kit.UI}`;
  const w = Math.min(0.9 * W, c.measureText(words).width + 1.2 * u);
  Kit.roundRect(c, hint.x - w / 2, hint.y - 0.45 * u, w, 0.9 * u, 0.45 * u);
  c.fillStyle = 'rgba(16,8,3,0.86)';
  c.fill();
  c.lineWidth = 2;
  c.strokeStyle = 'rgba(255,255,255,0.25)';
  c.stroke();
  write(c, words, hint.x, hint.y + 1, { size, room: w - 0.6 * u });
}

/** `isOn`: the match isn't over. */
export function drawSide(c: Context, layout: Layout, play: Match, isOn: boolean): void {
  const { match } = play;
  drawHead(c, layout, play);
  // Cards are matched to seats by index, so the layout must hold at least as many cards as there
  // are seats. Once the match is over no card is highlighted.
  for (const [seat, one] of match.seats.entries())
    drawCard(c, layout.cards[seat]!, one, match.mode, isOn && seat === match.cur);
  if (!isOn) return;
  drawTurn(c, layout, play);
  const words = hintOf(play);
  if (words) drawHint(c, layout, words);
}
