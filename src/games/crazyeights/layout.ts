// Where things lie on the table: players along the upper edge, the two piles in the middle, the open hand below.
import type { Point, Rect } from '../kit/input.ts';
import { TALL } from '../shared/table/faces.ts';
import type { Spot } from '../shared/table/flights.ts';

export interface Layout {
  W: number;
  H: number;
  wide: boolean;
  u: number;
  /** A card's width. */
  card: number;
  deck: Point;
  pile: Point;
  /** The middle of the open hand. */
  hand: Point;
  seats: Rect[];
  status: Point;
  /** Whose turn it is slides in between the piles and the hand. */
  banner: Point & { unit: number };
}

export function layOut(W: number, H: number, players: number): Layout {
  const wide = W > H;
  const u = wide ? Math.min(W / 32, H / 18) : Math.min(W / 19, H / 30);
  const card = (wide ? 2.8 : 3.4) * u;
  const perRow = wide || players < 3 ? Math.max(1, players) : 2;
  const gap = 0.45 * u;
  // The speaker keeps the upper right corner of a wide window.
  const room = W - (wide ? 160 : 1.5 * u);
  const w = Math.min(wide ? 7.2 * u : 8.8 * u, room / perRow - gap);
  const h = 2.75 * u;
  // Narrow windows have the speaker and the way back in their upper corners.
  const top = wide ? 0.35 * u : 2.2 * u;
  const seats = Array.from({ length: players }, (_, seat) => {
    const row = Math.floor(seat / perRow);
    const inRow = Math.min(perRow, players - row * perRow);
    const left = (W - inRow * w - (inRow - 1) * gap) / 2;
    return { x: left + (seat % perRow) * (w + gap), y: top + row * (h + gap), w, h };
  });
  const middle = wide ? 7.6 * u : 0.46 * H;
  const aside = (wide ? 1.9 : 2.3) * u;
  const high = TALL * card;
  const hand = { x: W / 2, y: H - high / 2 - (wide ? 1.05 : 2) * u };
  return {
    W,
    H,
    wide,
    u,
    card,
    deck: { x: W / 2 - aside, y: middle },
    pile: { x: W / 2 + aside, y: middle },
    hand,
    seats,
    status: { x: W / 2, y: wide ? 3.98 * u : middle - 6 * u },
    // The deck has its count below it.
    banner: { x: W / 2, y: (middle + hand.y + 0.95 * u) / 2, unit: u / (wide ? 80 : 55) },
  };
}

/** A fan: the outer cards lie lower and are turned outwards. */
export function handSpot({ W, u, card, hand }: Layout, place: number, count: number): Required<Spot> {
  const apart = count > 1 ? Math.min(0.84 * card, (W - 2 * u - card) / (count - 1)) : 0;
  const middle = (count - 1) / 2;
  const off = place - middle;
  return {
    x: hand.x + off * apart,
    y: hand.y + (middle ? (off / middle) ** 2 * 0.35 * u : 0),
    turn: off * Math.min(0.045, 0.5 / Math.max(1, count)),
    scale: 1,
  };
}

/** The small hand beside a player's name. */
export function seatSpot({ seats }: Layout, seat: number): Required<Spot> {
  const { x = 0, y = 0, w = 0, h = 0 } = seats[seat] ?? {};
  return { x: x + 0.8 * w, y: y + 0.52 * h, turn: 0, scale: 0.36 };
}

export const arrivalSpot = ({ hand, u }: Layout): Spot => ({ x: hand.x + 4 * u, y: hand.y, turn: 0.1 });
