// The open hand at the lower edge. Its cards slide to their places, and the one under the highlight rises.

import { now } from '../base/clock.ts';
import type { Point } from '../kit/input.ts';
import { shiver } from '../shared/paint/motion.ts';
import { write } from '../shared/paint/texts.ts';
import type { Card } from '../shared/table/deck.ts';
import { type Cards, TALL } from '../shared/table/faces.ts';
import type { Spot } from '../shared/table/flights.ts';
import { arrivalSpot, handSpot, type Layout } from './layout.ts';
import type { MatchPlay } from './match.ts';

type Context = CanvasRenderingContext2D;

/**
 * What has to survive from frame to frame for one card. Height, tilt and scale are worked out anew
 * from its place and `lift`.
 */
interface Shown {
  x: number;
  /** 0 to 1. */
  lift: number;
}

/**
 * `update` moves the remembered positions, and `placeNow` turns them into spots. Drawing, hit
 * testing and `spotOf` all go through `placeNow`, so a press meets the card where it is seen, even
 * while it slides.
 */
export function openHand(play: MatchPlay, layout: () => Layout, cards: Cards) {
  const { match, isAsked, canPlay } = play;
  // Keyed by the card object, not by its place: when the hand is sorted anew, each card slides on
  // from where it was.
  let shown = new Map<Card, Shown>();
  const hand = () => (match.viewer === undefined ? [] : (match.hands[match.viewer] ?? []));
  const isTurn = () => isAsked() && play.turns.player?.seat === match.viewer;
  // Without `touchFirst` a highlight follows `match.at`; with it no card rises or shakes. While
  // the deck is chosen, none does either.
  const isMarked = (place: number) => isTurn() && !match.onDeck && place === match.at && !Kit.touchFirst();

  // Lift mixes the place in the fan with the risen one: at 1 the card is one `u` higher, upright
  // and 1.12 times as large; at 0.5 it has half its tilt and scale 1.06. A card that `update` has
  // not met yet stands in its slot.
  const placeNow = (place: number) => {
    const all = hand();
    const spot = handSpot(layout(), place, all.length);
    const { x, lift } = shown.get(all[place]!) ?? { x: spot.x, lift: 0 };
    return {
      ...spot,
      x,
      y: spot.y - lift * layout().u,
      turn: spot.turn * (1 - lift),
      scale: 1 + 0.12 * lift,
      lift,
    };
  };

  return {
    forget(): void {
      shown = new Map();
    },
    // The card must still be in the open hand: for one that has left, `indexOf` gives −1 and the
    // spot would lie a step left of the fan.
    spotOf(card: Card): Spot {
      return placeNow(hand().indexOf(card));
    },
    update(dt: number): void {
      const all = hand();
      for (const [place, card] of all.entries()) {
        const { x } = handSpot(layout(), place, all.length);
        // A card that was given begins where it landed.
        const at = shown.get(card) ?? { x: arrivalSpot(layout()).x, lift: 0 };
        // Covers a share of what remains: at 60 frames a second 12/60, a fifth per frame. The cap
        // at 1 keeps a long frame from overshooting.
        at.x += (x - at.x) * Math.min(1, 12 * dt);
        at.lift += (Number(isMarked(place)) - at.lift) * Math.min(1, 14 * dt);
        shown.set(card, at);
      }
    },
    /** The card under a point, the one on top first, or −1. */
    under({ x, y }: Point): number {
      const { card } = layout();
      // Later cards are painted over earlier ones, so the search runs from the end. The width
      // tested, 0.84 of a card, equals the widest step of the fan, so neighbours leave no gap.
      // Tilt and scale are not counted.
      return hand().findLastIndex((_, place) => {
        const at = placeNow(place);
        return Math.abs(x - at.x) <= 0.42 * card && Math.abs(y - at.y) <= (TALL * card) / 2;
      });
    },
    draw(c: Context, t: number): void {
      const { u, card, hand: middle } = layout();
      const { players, viewer, skill, phase } = match;
      const player = viewer === undefined ? undefined : players[viewer];
      if (!player) {
        if (phase === 'over') return;
        const words = players.some(({ tv }) => !tv)
          ? 'Hands are hidden while the remote is passed'
          : 'TV players are playing';
        write(c, words, middle.x, middle.y, { size: 0.5 * u, colour: 'rgba(255,255,255,0.55)' });
        return;
      }
      const title = player.name === 'You' ? 'Your cards' : `${player.name}'s cards`;
      // Above the card that rises.
      const top = middle.y - (TALL * card) / 2 - 1.75 * u;
      write(c, title, 1.4 * u, top, { size: 0.5 * u, colour: Kit.shade(player.colour, 0.65), align: 'left' });
      const turn = isTurn();
      const drawAt = (place: number) => {
        const one = hand()[place]!;
        // `lift` is taken out because the rest is handed on to `cards.draw`.
        const { lift, ...at } = placeNow(place);
        const isPlayable = turn && canPlay(one);
        // Only at skill 0 do playable cards glow and bob and the others go dim.
        const shows = !skill && isPlayable;
        cards.draw(c, one, {
          ...at,
          x: at.x + (isMarked(place) ? 2 * shiver(now() - match.refusedAt) : 0),
          y: at.y + (shows ? 0.04 * u * Math.sin(4 * t + place) : 0),
          w: card,
          dim: !skill && turn && !isPlayable,
          ...(isMarked(place) ? { glow: '#ffffff' } : shows && { glow: '#ffd740' }),
        });
      };
      // The one that has risen stays in its place of the fan: on top it would hide the next one's rank.
      for (const place of hand().keys()) drawAt(place);
    },
  };
}
