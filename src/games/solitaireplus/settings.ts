// What the settings panel holds: a row of choices for each preference, and how to play.
import { make } from '../shared/page/elements.ts';
import { type Choice, choiceRow } from '../shared/page/sheets.ts';
import type { Match } from './match.ts';
import type { Prefs, Saved } from './saved.ts';

/** A light centre, a middle tone and a dark edge. */
export const TABLE_COLOURS: Readonly<Record<Prefs['table'], readonly [string, string, string]>> = {
  green: ['#11a36b', '#0a6b4d', '#04291f'],
  blue: ['#2f7fe0', '#14468f', '#061a3a'],
  purple: ['#8b5cf6', '#4c1d95', '#1a0838'],
  wine: ['#d1405a', '#7a1530', '#2c0510'],
  slate: ['#55657a', '#28323f', '#0b0f15'],
};

/** A light and a dark tone. */
export const BACK_COLOURS: Readonly<Record<Prefs['back'], readonly [string, string]>> = {
  blue: ['#3b82f6', '#1e3a8a'],
  purple: ['#a855f7', '#5b21b6'],
  red: ['#f43f5e', '#881337'],
  black: ['#475569', '#0f172a'],
};

/**
 * Colour choices pass the first tone of their set as the swatch; the others leave it undefined.
 */
const choice = <Value>(label: string, value: Value, swatch?: string): Choice<Value> => ({
  label,
  value,
  swatch,
});

/** Words between bars show as key caps. */
const withKeys = (text: string) =>
  make('p', {}, ...text.split('|').map((words, index) => (index % 2 ? make('kbd', {}, words) : words)));

/**
 * Builds the rows around the one prefs object that saved holds. A choice changes that object in
 * place, because savePrefs writes the same object; a copy would be lost.
 */
export function settingsParts(
  saved: Saved,
  match: Match,
  toast: (text: string) => void,
  /** The table's colours have changed. */
  applyPrefs: () => void,
): HTMLElement[] {
  const { prefs } = saved;
  const dealNumber = make('p');
  // Reads match.game anew at each call, since a change of draw can put another game there.
  const writeDeal = () => {
    dealNumber.textContent = `Deal number ${match.game.seed}`;
  };
  writeDeal();

  // Name ties the choices and the handler to the type of that one preference, so a table colour
  // cannot be offered for the card back.
  function row<Name extends keyof Prefs>(
    heading: string,
    name: Name,
    choices: readonly Choice<Prefs[Name]>[],
    chosen: (value: Prefs[Name]) => void = () => {},
  ): HTMLElement {
    return choiceRow(heading, choices, prefs[name], (value) => {
      // Set and stored before the handler runs, so the handler finds the new value in prefs, and
      // the choice is kept even when the handler returns early.
      prefs[name] = value;
      saved.savePrefs();
      chosen(value);
    });
  }

  // Applies a new draw mode to the game at hand only while no move has been made. A daily game is
  // left alone without a message, and a started one goes on as it is.
  function drawChosen(draw: Prefs['draw']): void {
    const { game } = match;
    if (game.draw === draw || game.daily) return;
    if (game.started) toast(`Draw ${draw} starts with your next game`);
    else if (game.win === undefined) match.startGame(game.seed, false, { draw });
    else match.newDeal();
    writeDeal();
  }

  // Sound passes no handler: storing the choice is all that its row does. Table and back share
  // applyPrefs, as both change colours.
  return [
    row('Cards to draw', 'draw', [choice('Draw 1', 1), choice('Draw 3', 3)], drawChosen),
    row(
      'Table colour',
      'table',
      [
        choice('Emerald', 'green', TABLE_COLOURS.green[0]),
        choice('Ocean', 'blue', TABLE_COLOURS.blue[0]),
        choice('Royal', 'purple', TABLE_COLOURS.purple[0]),
        choice('Ruby', 'wine', TABLE_COLOURS.wine[0]),
        choice('Night', 'slate', TABLE_COLOURS.slate[0]),
      ],
      applyPrefs,
    ),
    row(
      'Card back',
      'back',
      [
        choice('Blue', 'blue', BACK_COLOURS.blue[0]),
        choice('Purple', 'purple', BACK_COLOURS.purple[0]),
        choice('Red', 'red', BACK_COLOURS.red[0]),
        choice('Black', 'black', BACK_COLOURS.black[0]),
      ],
      applyPrefs,
    ),
    row('Deals', 'winnable', [choice('Any deal', false), choice('Winning deals only', true)], (winnable) =>
      toast(winnable ? 'Every new deal can be won' : 'New deals are random again'),
    ),
    row('Sound', 'sound', [choice('On', true), choice('Off', false)]),
    make(
      'section',
      { className: 'rules' },
      make('h3', {}, 'How to play'),
      withKeys(
        'Build four piles from Ace to King, one per suit. In the columns, stack cards down in alternating colours. Only a King can go in an empty column. Tap a card to send it to the best spot, or drag it.',
      ),
      withKeys(
        'On the TV remote: |←||→||↑||↓| move, |OK| picks a card up, |OK| again drops it (OK twice on the same card sends it to the best spot), |Back| cancels. Keyboard: |H| hint, |U| undo, |N| new game.',
      ),
      withKeys(
        'With "Winning deals only", every new deal is one that can be won. The Daily challenge is always Draw 1.',
      ),
      dealNumber,
    ),
  ];
}
