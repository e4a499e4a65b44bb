// A prize is announced on a ribbon over the ticket that won it: over the line that is farthest from the won one.
import { outlined } from '../shared/paint/pills.ts';
import { ribbon } from '../shared/paint/ribbon.ts';
import { type Match, TOAST_S } from './match.ts';
import { type Busy, coveredRow, rowPlace, type TicketPlace } from './places.ts';

type Context = CanvasRenderingContext2D;

const [UNROLLS_S, FADES_S] = [0.4, 0.4] as const;

export function drawRibbon(
  c: Context,
  { toast, time }: Match,
  place: TicketPlace,
  won: readonly number[],
  busy: Busy,
): void {
  if (!toast) return;
  const { text, more, ticket, at } = toast;
  const age = time - at;
  const row = rowPlace(place, coveredRow(won, busy));
  // On small tickets a row can be about 45 high, and 0.8 of that is too low to read. The ribbon
  // then stays 62 high and reaches into the neighbouring rows.
  const h = Math.max(0.8 * row.h, 62);
  // Fully open, the clip below reaches w / 2 + 0.8 h to each side, which ends 0.25 h inside the
  // ticket's edge.
  const w = place.w - 2.1 * h;
  const [x, y] = [place.x + place.w / 2, row.y + row.h / 2];
  const { colour } = ticket.player;
  // It unrolls from its middle.
  const open = Kit.ease.out(Math.min(1, age / UNROLLS_S)) * (w / 2 + 0.8 * h);
  c.save();
  c.beginPath();
  c.rect(x - open, y - h, 2 * open, 2 * h);
  c.clip();
  // Full until the last 0.4 seconds: with 0.1 left it is 0.25. The clamp keeps it at 0 once the
  // time is over.
  c.globalAlpha = Kit.clamp((TOAST_S - age) / FADES_S, 0, 1);
  ribbon(c, x, y, w, h, { top: Kit.shade(colour, -0.05), bottom: Kit.shade(colour, -0.42), seam: '#ffd667' });
  const line = y - 0.1 * h;
  const rim = Kit.shade(colour, -0.75);
  outlined(c, text, x - 0.16 * w, line, 0.62 * h, { top: '#fffaf0', bottom: '#ffe08a', rim, room: 0.58 * w });
  outlined(c, more, x + 0.32 * w, line, 0.38 * h, { top: '#fffaf0', bottom: '#fff0c8', rim, room: 0.26 * w });
  c.restore();
}
