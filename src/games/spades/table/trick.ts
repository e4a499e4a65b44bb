// Cards on their way: the deal, those played to the trick, and the trick on its way to who has won it.

import { make } from '../../shared/page/elements.ts';
import { openTimers } from '../../shared/page/timers.ts';
import { isRushed } from '../automation.ts';
import type { Card } from '../cards.ts';
import type { Game } from '../match.ts';
import type { Seat } from '../seats.ts';
import { cardHTML } from './faces.ts';
import { layout, type Place, type Point } from './places.ts';

const FLIGHT_MS = 380;
const MOST_TURN = 5;
/**
 * The won trick lies still for 330 ms and then travels for 420, so its cards are gone 750 ms after
 * the call.
 */
const TAKEN = { shownMs: 330, ms: 420, size: 0.35 };
const FAR_SIZE = 0.5;
/** A card is lifted a little on its way, and laid down. */
const LIFT = 1.1;

/**
 * Thirteen cards for each of the three other seats. The last one leaves at 40 + 18 * 38 = 724 ms
 * and arrives at 1144.
 */
const DEAL = {
  cards: 39,
  firstMs: 40,
  stepMs: 18,
  ms: 420,
  allMs: 1400,
  turn: 15,
};

export interface TrickView {
  /** From the seat to its place; the viewer's card leaves from its place in the hand. */
  flyIn(seat: Seat, card: Card, from: Place | undefined): void;
  /** Shows who has won the trick, and takes it there. */
  collect(winner: Seat): void;
  drawTrickStatic(): void;
  clearTrick(): void;
  dealAnim(): void;
}

interface Pose extends Point {
  scale: number;
  turn: number;
}

/**
 * Three separate properties instead of one transform, so that a keyframe can set the scale alone
 * and leave the path and the turn to run on.
 */
const styleOf = ({ x, y, scale, turn }: Pose) => ({
  translate: `${x}px ${y}px`,
  scale: String(scale),
  rotate: `${turn}deg`,
});

/**
 * An even spread from -most to most.
 */
const lean = (most: number) => most * (2 * Math.random() - 1);

export function makeTrick(stage: HTMLElement, game: () => Game): TrickView {
  const area = make('div', { className: 'trick' });
  const deck = make('div', { className: 'deck' });
  stage.append(area, deck);
  const timers = openTimers();
  const calm = matchMedia('(prefers-reduced-motion: reduce)');
  // Asked at each move, so a change of the setting or of the pace counts from the next one.
  const isStill = () => calm.matches || isRushed();
  /** The trick in progress. */
  const shown = new Map<Seat, { element: HTMLElement; pose: Pose }>();

  /** Centred on a point. */
  function place(element: HTMLElement, pose: Pose): void {
    Object.assign(element.style, styleOf(pose));
  }

  // The card gets its final place at once, and a flight is only played over it. Its random turn is
  // kept in the pose, so that it can leave the table with the same lean.
  function lay(seat: Seat, card: Card): { element: HTMLElement; pose: Pose } {
    const laid = {
      element: cardHTML('div', card, 'played'),
      pose: { ...layout().slots[seat], scale: 1, turn: lean(MOST_TURN) },
    };
    place(laid.element, laid.pose);
    area.append(laid.element);
    shown.set(seat, laid);
    return laid;
  }

  function clearTrick(): void {
    // Steps that still wait have to go too: a deal under way would put more backs into the emptied
    // deck.
    timers.drop();
    shown.clear();
    area.replaceChildren();
    deck.replaceChildren();
  }

  return {
    flyIn(seat, card, from) {
      // The card is laid before the test for stillness: without motion it simply lies in its slot.
      const { element, pose } = lay(seat, card);
      if (isStill()) return;
      const start: Pose = from
        ? { ...from, scale: 1 }
        : { ...layout().from[seat], scale: FAR_SIZE, turn: lean(20) };
      // Only the scale is named here, so the card moves and turns straight from start to end while
      // it grows to 1.1 and shrinks again.
      const middle = { scale: String(LIFT), offset: 0.55, easing: 'ease-in-out' };
      // It leaves the hand over its neighbours.
      element.classList.add('flying');
      // No fill is needed: when the flight ends, the card's own style already holds the last pose.
      element.animate([{ ...styleOf(start), easing: 'ease-out' }, middle, styleOf(pose)], {
        duration: FLIGHT_MS,
        easing: 'cubic-bezier(.25,.8,.35,1)',
      }).onfinish = () => element.classList.remove('flying');
    },
    collect(winner) {
      // Copied and cleared right away. A card played to the next trick during the pause is then
      // neither swept off with these nor lost from the map.
      const taken = [...shown];
      shown.clear();
      if (isStill()) {
        for (const [, { element }] of taken) element.remove();
        return;
      }
      for (const [seat, { element }] of taken) element.classList.toggle('won', seat === winner);
      timers.after(TAKEN.shownMs, () => {
        for (const [, { element, pose }] of taken) {
          const end = {
            ...styleOf({ ...layout().pictures[winner], scale: TAKEN.size, turn: pose.turn }),
            opacity: 0,
          };
          // The first two frames name only the opacity, so the card travels from where it lies
          // during the whole time but fades only in the second half. The fill keeps it unseen
          // until it is removed.
          element.animate([{ opacity: 1 }, { opacity: 1, offset: 0.5 }, end], {
            duration: TAKEN.ms,
            easing: 'cubic-bezier(.5,0,.7,.6)',
            fill: 'forwards',
          });
        }
        // A timer of the same length, set with the others, so that clearTrick can drop this step
        // as well.
        timers.after(TAKEN.ms, () => {
          for (const [, { element }] of taken) element.remove();
        });
      });
    },
    drawTrickStatic() {
      clearTrick();
      for (const { seat, card } of game().h?.trick ?? []) lay(seat, card);
    },
    clearTrick,
    dealAnim() {
      if (isStill()) return;
      const from = styleOf({ ...layout().pack, scale: 1, turn: 0 });
      const pile = make('i');
      Object.assign(pile.style, from);
      deck.append(pile);
      // Each comes when it leaves: what only lies there would cost every frame its share.
      for (let index = 0; index < DEAL.cards; index += 1) {
        timers.after(DEAL.firstMs + DEAL.stepMs * index, () => {
          const back = make('i');
          // The index runs round seats 1, 2, 3, 1 and so on. Seat 0 gets no backs, as the viewer's
          // cards have their own deal.
          const to = { ...layout().from[((index % 3) + 1) as Seat], scale: FAR_SIZE, turn: lean(DEAL.turn) };
          deck.append(back);
          back.animate([from, { opacity: 1, offset: 0.7 }, { ...styleOf(to), opacity: 0 }], {
            duration: DEAL.ms,
            easing: 'cubic-bezier(.3,.6,.4,1)',
            fill: 'forwards',
          }).onfinish = () => back.remove();
          // The pile goes as the last card leaves it, not when that card arrives.
          if (index === DEAL.cards - 1) pile.remove();
        });
      }
    },
  };
}
