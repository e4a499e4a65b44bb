// Before a game: how many people play. The TV takes the other colours.
import { copy, pictures } from '../base/pictures.ts';
import { caseSize, castMember } from '../shared/cast/cast.ts';
import { starPath } from '../shared/paint/glints.ts';
import type { Drawn } from '../shared/paint/icon.ts';
import { write } from '../shared/paint/texts.ts';
import { type CardMenu, cardMenu } from '../shared/screens/cards.ts';
import { toWhole } from '../shared/screens/stored.ts';
import { COLOURS, TINTS } from './rules.ts';

type Context = CanvasRenderingContext2D;

const KEY = 'homerace.humans';
const kept = pictures(16);

/** The four who would play, in units of the sign's size, round (0, 0). */
function paintSeats(c: Context, people: number, size: number): void {
  // The four stand at -0.81, -0.27, 0.27 and 0.81 of the size, so the row is centred on 0.
  for (const colour of COLOURS) {
    const x = 0.54 * (colour - 1.5) * size;
    const isPerson = colour < people;
    c.globalAlpha = isPerson ? 1 : 0.6;
    // People are drawn taller than TVs, but y is the same for both, so that all stand on one line.
    const [tall, y] = [(isPerson ? 0.94 : 0.66) * size, 0.38 * size];
    // Hands on their hips, or there would be no room for four.
    const hip = 0.5 * caseSize(!isPerson, tall).w + 0.05 * size;
    const hands = [
      { x: x - hip, y: y - 0.3 * tall },
      { x: x + hip, y: y - 0.3 * tall },
    ] as const;
    castMember(!isPerson, TINTS[colour]!).draw(c, { x, y, size: tall, legs: true, hands, still: true });
    const word = isPerson ? (people === 1 ? 'YOU' : `P${colour + 1}`) : 'TV';
    write(c, word, x, 0.52 * size, { size: 0.18 * size, weight: 800 });
  }
}

const seats =
  (people: number): Drawn =>
  (c, x, y, size) => {
    const [w, h] = [2.5 * size, 1.7 * size];
    // The key holds only the number of people, since nothing else but the size changes the
    // picture. Its origin is moved to the middle because paintSeats works round (0, 0).
    const made = kept.get(`${people}`, w, h, (p) => {
      p.translate(w / 2, h / 2);
      // The outer hands stay inside the card, which holds hardly more than the four.
      paintSeats(p, people, 0.92 * size);
    });
    copy(c, made, x - w / 2, y - h / 2);
  };

const star: Drawn = (c, x, y, size) => {
  // The fill comes after the stroke and covers its inner half, so about 0.05 of the size shows as
  // the outline.
  starPath(c, x, y, 5, 0.46 * size, 0.21 * size, 0.12);
  c.lineJoin = 'round';
  c.lineWidth = 0.1 * size;
  c.strokeStyle = '#8a5200';
  c.stroke();
  c.fillStyle = '#ffd23f';
  c.fill();
};

interface MenuOptions {
  wins(): number;
  start(people: number): void;
  /** So many people play, or would now. */
  people(): number;
  /**
   * Called on opening and whenever another card is reached, before any game starts.
   */
  seat(people: number): void;
  behind(c: Context, t: number): void;
  update(dt: number): void;
}

export function openMenu({ wins, start, people, seat, behind, update }: MenuOptions): CardMenu {
  // What is stored may be anything, so it is made whole and held between 1 and 4. With nothing
  // stored it is 1.
  const last = Kit.clamp(toWhole(Kit.store.get<unknown>(KEY, 1)), 1, COLOURS.length);
  // Comes before the menu is made, because first below takes its card from people().
  seat(last);
  return cardMenu({
    title: 'DOVI DAVU',
    letters: { top: '#fff6c2', bottom: '#ffb703' },
    beside: [star, star],
    cards: () =>
      COLOURS.map((colour) => {
        // Cards are in the order of COLOURS, so card 0 means one person and card 3 four people
        // with no TV.
        const count = colour + 1;
        return {
          name: count === 1 ? '1 person' : `${count} people`,
          tip: count === COLOURS.length ? 'No TV players' : `+ ${COLOURS.length - count} TV`,
          icon: seats(count),
          // Only a choice that starts a game is stored; moving over the cards merely seats people.
          choose() {
            Kit.store.set(KEY, count);
            start(count);
          },
        };
      }),
    // Cards count from 0 and people from 1: three people means card 2. moved goes the other way,
    // and both must keep to the order of cards.
    first: () => people() - 1,
    pairs: true,
    moved: (place) => seat(place + 1),
    head: () => 'Who is playing?',
    feet: () => [
      Kit.touchFirst() ? 'Tap to choose and play' : '◀ ▶ choose  ·  OK play  ·  Back for games',
      `★ Wins: ${wins()}`,
      ['Roll a 6 to come out · stars are safe', '6, knock-out or home = roll again'],
    ],
    behind,
    veil: 'rgba(14,8,44,0.74)',
    strip: 'rgba(14,8,44,0.62)',
    update,
  });
}
