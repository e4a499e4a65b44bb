// Who sits at the table, with their cards, tricks and bids; and how both teams stand.
import { make, write } from '../../shared/page/elements.ts';
import type { Game } from '../match.ts';
import { hasNil, teamBid, teamWon } from '../rules.ts';
import { SEATS, type Seat, type Team, teamOf, who } from '../seats.ts';
import { avatar } from './cast.ts';

const MOST_BACKS = 7;
const FAN_DEGREES = 9;

const TEAMS = ['us', 'them'] as const;
const PLACES = ['viewer', 'left', 'partner', 'right'] as const;

/**
 * A bid of 0 is a real bid and reads "Nil"; null and undefined, which both mean that nothing is
 * bid yet, read as a dash. So the test for 0 has to be an exact one.
 */
const bidText = (bid: number | null | undefined) => (bid === 0 ? 'Nil' : String(bid ?? '–'));

/**
 * Builds the elements of a seat once and gives back a render that only changes them. Seat 0 is the
 * viewer's and gets no backs, as its cards are drawn face up elsewhere; its fan stays empty.
 */
function makeSeat(p: Seat) {
  const backs = p ? Array.from({ length: MOST_BACKS }, () => make('i')) : [];
  const badge = make('div', { className: 'badge' });
  const ring = make('div', { className: 'ring' });
  const name = make('span');
  const pill = make('b');
  const block = make(
    'div',
    { className: `seat ${TEAMS[teamOf(p)]} ${PLACES[p]}` },
    make('div', { className: 'fan' }, ...backs),
    ring,
    badge,
    make('div', { className: 'plate' }, name, pill),
  );
  // The kind whose avatar is in the badge, so that a render draws it again only when another kind
  // sits here.
  let kind = '';

  function render({ m, h, busy }: Game): void {
    const player = who(m, p);
    if (kind !== player.kind) badge.replaceChildren(avatar(player.kind));
    kind = player.kind;
    const count = Math.min(MOST_BACKS, h?.hands[p].length ?? 0);
    // The fan is centred on the cards that show: with 7 of them the turns run from -27 to 27
    // degrees, with 2 they are -4.5 and 4.5. A hand of 13 still shows 7 backs.
    for (const [index, back] of backs.entries()) {
      back.hidden = index >= count;
      back.style.rotate = `${FAN_DEGREES * (index - (count - 1) / 2)}deg`;
    }
    const [bid, tricks] = [h?.bids[p], h?.tricks[p] ?? 0];
    write(name, player.name);
    write(pill, `${tricks} / ${bidText(bid)}`);
    // A nil bid is never marked as made here: its 0 tricks would otherwise reach the bid of 0 from
    // the start.
    pill.classList.toggle('made', Boolean(bid) && tricks >= Number(bid));
    block.classList.toggle('turn', Boolean(h) && h?.phase !== 'done' && h?.turn === p && !busy);
  }
  return { block, render };
}

function makeBox(team: Team) {
  const figure = make('b');
  const nil = make('small');
  const dots = make('div', { className: 'dots' });
  const box = make(
    'div',
    { className: `box ${TEAMS[team]}` },
    make('h3', {}, team === 0 ? 'Us' : 'Them'),
    make('p', {}, figure, nil),
    dots,
  );

  function render({ h }: Game): void {
    const isPlayed = h !== undefined && h.phase !== 'bid';
    const [bid, won] = h && isPlayed ? [teamBid(h, team), teamWon(h, team)] : [0, 0];
    write(figure, !h ? '–' : isPlayed ? `${won} / ${bid}` : 'Bidding');
    write(nil, h && isPlayed && hasNil(h, team) ? '+ nil' : '');
    // One mark for each trick that was bid or won, whichever is more. A bid of 4 with 5 won gives
    // four "won" and one "bag"; with 2 won it gives two "won" and two without a class.
    const marks = Array.from({ length: Math.max(bid, won) }, (_, dot) =>
      dot >= won ? '' : dot < bid ? 'won' : 'bag',
    );
    if (marks.join() !== dots.dataset.marks) {
      dots.dataset.marks = marks.join();
      dots.replaceChildren(...marks.map((className) => make('i', { className })));
    }
    box.classList.toggle('made', bid > 0 && won >= bid);
    box.classList.toggle('bidding', Boolean(h) && !isPlayed);
  }
  return { box, render };
}

export interface Players {
  renderSeats(): void;
  renderBoxes(): void;
  /** Their cards come with the deal. */
  deal(): void;
}

export function makePlayers(stage: HTMLElement, game: () => Game): Players {
  const seats = SEATS.map(makeSeat);
  const boxes = ([0, 1] as const).map(makeBox);
  const area = make(
    'div',
    { className: 'players' },
    ...boxes.map(({ box }) => box),
    ...seats.map(({ block }) => block),
  );
  stage.append(area);
  return {
    renderSeats() {
      for (const seat of seats) seat.render(game());
    },
    renderBoxes() {
      for (const box of boxes) box.render(game());
    },
    deal() {
      for (const fan of area.querySelectorAll('.fan')) {
        // Hidden for the first 360 of 900 ms, then faded in. The empty last frame leads to
        // whatever opacity the style sheet gives.
        fan.animate([{ opacity: 0 }, { opacity: 0, offset: 0.4 }, {}], 900);
      }
    },
  };
}
