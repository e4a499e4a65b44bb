// All modes of the home screen, and the menu that chooses one.
import { dialog, focusButton, h } from '../../frame/dom.ts';
import { type IconName, icon } from '../../frame/icons.ts';
import { focus } from '../../frame/nav.ts';
import { infoMode } from '../../info/mode.ts';
import { listMode } from './list.ts';
import type { Mode, ModeContext } from './mode.ts';
import { stripMode } from './strip.ts';
import { tilesMode } from './tiles.ts';

export type ModeId = 'list' | 'strip' | 'four' | 'six' | 'cp24';

interface ModeRow {
  /** Also counts how much the mode is used. */
  id: ModeId;
  label: string;
  icon: IconName;
  about: string;
}

/** In the menu's order. */
export const MODES: readonly ModeRow[] = [
  { id: 'list', label: 'Home', icon: 'home', about: 'One channel with the channel list beside it' },
  {
    id: 'strip',
    label: 'Strip',
    icon: 'viewDay',
    about: 'A big channel on top, channel tiles along the bottom',
  },
  { id: 'four', label: '2×2', icon: 'gridView', about: 'Four channels at once' },
  { id: 'six', label: '2×3', icon: 'viewModule', about: 'Six channels at once' },
  {
    id: 'cp24',
    label: 'CP24',
    icon: 'schedule',
    about: 'A big channel with the clock and weather, CP24 style',
  },
];

/** What builds each mode. */
export const BUILDERS: Readonly<Record<ModeId, (context: ModeContext) => Mode>> = {
  list: listMode,
  strip: stripMode,
  four: (context) => tilesMode(context, 4),
  six: (context) => tilesMode(context, 6),
  cp24: (context) => infoMode(context, 'cp24'),
};

export function openModes(current: ModeId, choose: (id: ModeId) => void): void {
  const rows = MODES.map(({ id, label, icon: name, about }) =>
    focusButton(
      'row',
      () => {
        close();
        choose(id);
      },
      icon(name),
      h('span', h('span.row-name', label), h('span.row-about', about)),
      id === current && h('span.row-mark', '✓'),
    ),
  );
  const place = MODES.findIndex(({ id }) => id === current);
  rows[place]?.classList.add('on');
  const close = dialog({ title: 'Modes', body: h('div.modes', rows) });
  focus(rows[place] ?? rows[0]);
}
