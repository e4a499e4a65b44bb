// The home screen's modes: what each is given and asked, all that there are, and the menu that chooses one.
import type { Channel } from '../../channels/playlist.ts';
import { dialog, focusButton, h } from '../../frame/dom.ts';
import { type IconName, icon } from '../../frame/icons.ts';
import { focus, type Key } from '../../frame/nav.ts';
import { infoMode } from '../../info/mode.ts';
import { listMode } from './list.ts';
import { stripMode } from './strip.ts';
import { tilesMode } from './tiles.ts';

/** Made anew for every mode that is built. */
export interface ModeContext {
  /** Where the mode puts its own root element; `destroy` takes it out again. */
  content: HTMLElement;
  /** Whether preview sound is on now. */
  sound(): boolean;
  /** Opens the channel in the full view; the mode is paused until that closes. */
  openChannel(channel: Channel): void;
  /** Highlights the Modes button. */
  toTopBar(): void;
  /** Highlights the first chip that is on, else the first chip. */
  toChips(): void;
  /** Hides or shows the top bar and the chip row together. */
  setBare(on: boolean): void;
  isBare(): boolean;
  openModes(): void;
}

export interface Mode {
  /**
   * The channel list or what is shown of it changed. Comes also in the middle of the mode's own changes, and
   * while it is paused: then nothing may begin to play.
   */
  refresh(): void;
  /** Puts the highlight on the mode's main place. */
  focusFirst(): void;
  /** Preview sound was switched on or off. */
  setSound(on: boolean): void;
  /** True when the mode used the key. */
  key(name: Key): boolean;
  /** The home screen gets covered: every picture and its viewing count stop. */
  pause(): void;
  /** The cover is gone. `last` is the channel that the full view showed when it closed. */
  resume(last?: Channel): void;
  /** Another mode takes the place: timers, counts, players and elements end. */
  destroy(): void;
}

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
