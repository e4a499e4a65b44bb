// The settings, and how to play.
import { make } from '../../shared/page/elements.ts';
import { type Choice, choiceRow } from '../../shared/page/sheets.ts';
import type { Progress, Settings } from '../progress.ts';
import type { Overlay } from './overlay.ts';

/**
 * The settings sheet grows out of this table: a label, the settings field it writes, and the
 * values to choose from. A choice goes straight into the settings object inside the profile, is
 * saved, and then the caller is told. Done therefore only closes the sheet, with nothing left to
 * apply.
 */
const ROWS: readonly (readonly [label: string, name: keyof Settings, choices: readonly Choice<unknown>[]])[] =
  [
    [
      'Play to',
      'target',
      [
        { label: '250', value: 250 },
        { label: '500', value: 500 },
      ],
    ],
    [
      'Opponents',
      'diff',
      [
        { label: 'Easy', value: 'easy' },
        { label: 'Normal', value: 'normal' },
        { label: 'Hard', value: 'hard' },
      ],
    ],
    [
      'Speed',
      'speed',
      [
        { label: 'Normal', value: 'normal' },
        { label: 'Fast', value: 'fast' },
      ],
    ],
    [
      'Sound effects',
      'sound',
      [
        { label: 'On', value: true },
        { label: 'Off', value: false },
      ],
    ],
    [
      'Card colours',
      'four',
      [
        { label: 'Four colours', value: true },
        { label: 'Red and black', value: false },
      ],
    ],
  ];

/**
 * The first text starts with a space because a bold heading is put directly in front of it.
 */
const RULES = [
  " You and Riduvu (top) are a team against Sheru and Gajju. Each player bids how many tricks they will win. You must follow the suit that was led; if you can't, you may play a spade, which beats every other suit. Spades can't be led until one has been played.",
  'Make your team\'s bid: 10 points per trick bid, plus 1 point (a bag) for each extra trick. Miss it: minus 10 per trick. Every 10 bags costs 100 points. Nil means you win no tricks: +100 if you do it, −100 if you don\'t. "Play to" and "Opponents" apply from the next match.',
] as const;

export function showSettings(overlay: Overlay, progress: Progress, changed: () => void): void {
  const { settings } = progress.profile;
  const rows = ROWS.map(([label, name, choices]) =>
    choiceRow(label, choices, settings[name], (value) => {
      // The compiler can't pair a field's name with the type of its value here, and Object.assign
      // takes any pair. A wrong value in ROWS would be stored without complaint.
      Object.assign(settings, { [name]: value });
      // Saving is called first, so an error thrown in changed() can't prevent it.
      progress.saveProf();
      changed();
    }),
  );
  const [play, score] = RULES;
  // The highlight starts on the pressed choice of the first row, or on the sheet's first button if
  // none is pressed.
  overlay.show({
    title: 'Settings',
    className: 'settings',
    parts: [
      ...rows,
      make(
        'div',
        { className: 'rules' },
        make('p', {}, make('b', {}, 'How to play.'), play),
        make('p', {}, score),
      ),
    ],
    buttons: [overlay.button('Done')],
    focus: rows[0]?.querySelector<HTMLElement>('[aria-pressed="true"]') ?? undefined,
    isOpenEnded: true,
  });
}
