// The viewer bids, on a panel over the table's cloth: the hand stays in sight.
import { make, write } from '../../shared/page/elements.ts';
import type { Suggestion } from '../bidding.ts';
import type { Game } from '../match.ts';
import { who } from '../seats.ts';

const MOST = 13;
/**
 * The bid whose button has the highlight when the panel opens; it isn't chosen by that.
 */
const FIRST = 3;

const bidName = (bid: number) => (bid ? String(bid) : 'Nil');

export interface BidPanel {
  readonly isOpen: boolean;
  showBid(): void;
  hide(): void;
  /** Gives the highlight back to where it was on the panel. */
  focus(): void;
  hint(): void;
  buttons(): HTMLButtonElement[];
  /** Whether the button was a bid: then it is chosen, and the way on has the highlight. */
  enter(button: HTMLButtonElement): boolean;
}

export function makeBidPanel(
  stage: HTMLElement,
  game: () => Game,
  /** A sheet lies over it and keeps the highlight. */
  isCovered: () => boolean,
  giveBack: () => void,
): BidPanel {
  // Undefined means nothing chosen yet. It must not be tested for truth, since 0 is a nil bid.
  let selection: number | undefined;
  let suggestion: Suggestion | undefined;
  let last: HTMLElement | undefined;

  // A button's place in the list is its bid, which updBid, hint and showBid rely on.
  const bids = Array.from({ length: MOST + 1 }, (_, bid) =>
    make('button', { className: bid ? 'bid' : 'bid nil', onclick: () => select(bid) }, bidName(bid)),
  );
  const others = make('p', { className: 'others' });
  const advice = make('p', { className: 'advice' });
  const total = make('b');
  const missing = make('small');
  const go = make('button', { className: 'btn go', onclick: place });
  const panel = make(
    'div',
    { className: 'bidpanel', hidden: true },
    make(
      'section',
      { role: 'dialog', ariaLabel: 'Your bid' },
      make('h2', {}, 'Your bid'),
      others,
      make('div', { className: 'bids' }, ...bids),
      advice,
      make('p', { className: 'total' }, 'Your team bid: ', total, missing),
      make('div', { className: 'row' }, make('button', { className: 'btn main', onclick: hint }, 'Hint'), go),
    ),
  );
  // Listens on the whole panel, which works because focusin bubbles and focus doesn't. It keeps
  // last up to date for focus().
  panel.addEventListener('focusin', ({ target }) => {
    last = target as HTMLElement;
  });
  stage.append(panel);

  function select(bid: number): void {
    selection = bid;
    updBid();
  }

  function updBid(): void {
    const partner = game().h?.bids[2] ?? null;
    const isOpen = partner === null;
    // With the partner at 4 and 3 chosen it shows 7. Before the partner has bid, the choice stands
    // alone, and a dash is shown while there is none.
    write(total, isOpen && selection === undefined ? '–' : String((partner ?? 0) + (selection ?? 0)));
    write(missing, isOpen ? ' (partner not yet)' : '');
    for (const [bid, button] of bids.entries()) {
      button.ariaPressed = String(bid === selection);
    }
    go.disabled = selection === undefined;
    write(go, selection === undefined ? 'Choose a bid' : `Bid ${bidName(selection)}`);
  }

  // The panel is hidden before the bid is placed, so isOpen is already false when the game goes
  // on. The highlight is given back last.
  function place(): void {
    if (selection === undefined) return;
    panel.hidden = true;
    game().placeBid(0, selection);
    giveBack();
  }

  function hint(): void {
    if (!suggestion) return;
    const { bid, why } = suggestion;
    // Their typeface gives the suits more room than letters have.
    const words = `Suggested: ${bidName(bid)}. ${why}`.split(/([♠♥♦♣])/);
    // Splitting with a captured group keeps the suit signs and puts them at the odd places, so
    // these parts get the sign element.
    advice.replaceChildren(
      ...words.map((part, index) => (index % 2 ? make('i', { className: 'sign' }, part) : part)),
    );
    for (const [index, button] of bids.entries()) button.classList.toggle('hint', index === bid);
    bids[bid]?.focus();
  }

  return {
    get isOpen() {
      return !panel.hidden;
    },
    showBid() {
      const { m, h } = game();
      // Clears what the last hand left, then asks for advice on this one; hint only shows advice
      // fetched here.
      selection = undefined;
      suggestion = game().adviseBid();
      const words = ([2, 1, 3] as const).map((p) => {
        const bid = h?.bids[p] ?? null;
        return `${who(m, p).name}${p === 2 ? ' (partner)' : ''}: ${bid === null ? '…' : bidName(bid)}`;
      });
      others.replaceChildren(...words.map((text) => make('span', {}, text)));
      write(advice, '');
      for (const button of bids) button.classList.remove('hint');
      updBid();
      panel.hidden = false;
      last = bids[FIRST];
      // Under a sheet the highlight isn't taken, but last is set, so focus() can bring it here
      // later.
      if (!isCovered()) last?.focus();
    },
    hide() {
      panel.hidden = true;
    },
    focus: () => last?.focus(),
    hint,
    // The go button is disabled until a bid is chosen, so it is missing from this list until then.
    buttons: () => [...panel.querySelectorAll<HTMLButtonElement>('button:enabled')],
    enter(button) {
      if (!bids.includes(button)) return false;
      // click() runs select before it returns, which enables the go button. Without that it
      // couldn't take the focus on the next line.
      button.click();
      go.focus();
      return true;
    },
  };
}
