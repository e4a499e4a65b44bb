// All modes of the home screen, and the menu that chooses one.
import { dialog, focusButton, h } from '../../frame/dom.ts';
import { type IconName, icon } from '../../frame/icons.ts';
import { focus } from '../../frame/nav.ts';
import { infoMode } from './info.ts';
import { listMode } from './list.ts';
import type { Mode, ModeContext } from './mode.ts';
import { stripMode } from './strip/strip.ts';
import { tilesMode } from './tiles/tiles.ts';

/**
 * `openModes` finds the current mode by identity, so the row it is given has to be an element of
 * `MODES` itself, not a copy.
 */
export interface ModeRow {
  /** Also counts how much the mode is used. */
  id: string;
  label: string;
  icon: IconName;
  about: string;
  build(context: ModeContext): Mode;
}

/** In the menu's order. The first is shown at every start. */
export const MODES: readonly [ModeRow, ...ModeRow[]] = [
  {
    id: 'list',
    label: 'Home',
    icon: 'home',
    about: 'One channel with the channel list beside it',
    build: listMode,
  },
  {
    id: 'strip',
    label: 'Strip',
    icon: 'viewDay',
    about: 'A big channel on top, channel tiles along the bottom',
    build: stripMode,
  },
  {
    id: 'four',
    label: '2×2',
    icon: 'gridView',
    about: 'Four channels at once',
    // The menu hands over only the context, so the number of pictures is fixed here.
    build: (context) => tilesMode(context, 4),
  },
  {
    id: 'six',
    label: '2×3',
    icon: 'viewModule',
    about: 'Six channels at once',
    build: (context) => tilesMode(context, 6),
  },
  {
    id: 'cp24',
    label: 'CP24',
    icon: 'schedule',
    about: 'A big channel with the clock and weather, CP24 style',
    build: infoMode,
  },
];

/**
 * Shows one button for each mode, with the current one marked and highlighted. Pressing the
 * current mode also calls `choose`; nothing here filters that out.
 */
export function openModes(current: ModeRow, choose: (mode: ModeRow) => void): void {
  const rows = MODES.map((mode) =>
    focusButton(
      mode === current ? 'row.on' : 'row',
      () => {
        // The dialog goes before the new mode is chosen. `close` is declared further down, but has
        // its value by the time a button can be pressed.
        close();
        choose(mode);
      },
      icon(mode.icon),
      h('span', h('span.row-name', mode.label), h('span.row-about', mode.about)),
      mode === current && h('span.row-mark', '✓'),
    ),
  );
  const close = dialog({ title: 'Modes', body: h('div.modes', rows) });
  // The buttons stand in the order of `MODES`, so the place of a mode there is also the place of
  // its button.
  focus(rows[MODES.indexOf(current)]);
}
