// The strip mode: a large picture, and along the bottom a strip of channels, group by group.
import { find, state } from '../../../channels/channels.ts';
import type { Channel } from '../../../channels/playlist.ts';
import { h } from '../../../frame/dom.ts';
import { focus, type Key } from '../../../frame/nav.ts';
import { barsAtTop, flipFavorite } from '../../common.ts';
import type { Mode, ModeContext } from '../mode.ts';
import { preview } from '../preview.ts';
import { stripBar } from './bar.ts';
import { groupBeside, type StripGroup, type StripState, startGroup, stripGroups } from './groups.ts';
import { stripInfo } from './info.ts';

type Keys = Partial<Record<Key, () => void>>;

/** The group shown last, as long as the program runs. */
let keptGroup: string | undefined;

/**
 * Holds the state of the strip and decides what plays, while the bar and the info only draw. It
 * begins to play before it returns, if there is a channel.
 */
export function stripMode(context: ModeContext): Mode {
  // Shared with the bar, which reads it at each drawing. Change its fields, but do not replace the
  // object.
  const strip: StripState = { groups: [], shown: undefined, playing: undefined };
  /** What the groups were made of. */
  let madeOf: { channels?: readonly Channel[]; favorites?: ReadonlySet<string> } = {};

  const picture = h('div.picture.strip-picture', { focus: true, on: { click: openPlaying } });
  const bar = stripBar(strip, { openModes: context.openModes, changeGroup, play });
  const root = h('div.strip-mode', picture, bar.element);
  context.content.append(root);
  const live = preview(picture, context, { fills: false });
  const info = stripInfo();
  picture.append(info.element, h('div.caption', 'Enter: full screen   ▼ channels'));
  barsAtTop(root, context);
  root.addEventListener('mousemove', info.touch);
  root.addEventListener('focusin', () => {
    info.touch();
    // Only a tile with the highlight does this; focus on the picture or on a button leaves it as
    // it was.
    if (bar.lit() >= 0) context.setBare(true);
    bar.drawGroup();
  });

  function draw(): void {
    bar.draw();
    info.draw(strip.playing);
  }

  // ---- What is shown, and what plays ----

  function findGroups(): void {
    const { channels, favorites } = state;
    // An identity check: as long as `state` holds the same two objects, the groups stay. Changes
    // made inside them would be missed.
    if (madeOf.channels === channels && madeOf.favorites === favorites) return;
    madeOf = { channels, favorites };
    strip.groups = stripGroups(channels, favorites);
    // The groups are new objects, so the one that shows is found again by its key. `groupBeside`
    // searches by object and needs one from this list.
    strip.shown = strip.groups.find(({ key }) => key === strip.shown?.key) ?? strip.groups[0];
    // With the number that its tile has now.
    strip.playing = channels.find(({ url }) => url === strip.playing?.url) ?? strip.playing;
  }

  // Draws nothing; the caller does so afterwards.
  function show(group: StripGroup | undefined): void {
    strip.shown = group;
    keptGroup = group?.key;
  }

  function changeGroup(by: 1 | -1): void {
    const next = groupBeside(strip, by);
    if (!next) return;
    // Read before the drawing, which may remove the highlighted tile.
    const hadHighlight = bar.lit() >= 0;
    show(next);
    bar.draw();
    // Comes after the drawing, since the tile to highlight belongs to the new group.
    if (hadHighlight) focusPlaying();
  }

  function play(channel: Channel | undefined): void {
    if (!channel) return;
    // Has to be set before `draw`, which marks the playing tile and fills in the title from it.
    strip.playing = channel;
    live.play(channel);
    info.touch();
    draw();
  }

  /** What was on before the strip was covered, or the channel watched last. */
  function begin(channel = strip.playing): void {
    findGroups();
    // Only a start without a channel chooses a group. Coming back with one leaves the group as the
    // viewer had it, even if the channel stands elsewhere.
    if (!channel) show(startGroup(strip.groups, keptGroup, state.lastWatchedId));
    const next = channel ?? find(state.lastWatchedId) ?? strip.shown?.channels[0];
    if (next) play(next);
    else draw();
  }

  function openPlaying(): void {
    focus(picture);
    if (strip.playing) context.openChannel(strip.playing);
  }

  // ---- The highlight ----

  function focusPlaying(): void {
    const channels = strip.shown?.channels ?? [];
    const place = channels.findIndex(({ url }) => url === strip.playing?.url);
    // A playing channel outside this group has place -1, which becomes 0, the first tile. An empty
    // strip puts the focus on the group button.
    if (channels.length) bar.highlight(Math.max(0, place), 'middle');
    else focus(bar.group);
  }

  function focusFirst(): void {
    focusPlaying();
    context.setBare(true);
  }

  const toPicture = () => focus(picture);
  const toModes = () => focus(bar.modes);
  const toGroup = () => focus(bar.group);
  // No channel at that place means no move, so the ends of the strip stop the highlight.
  const toTile = (place: number) => strip.shown?.channels[place] && bar.highlight(place);

  // The empty action for up makes `key` return true, so the press counts as handled although
  // nothing happens.
  const PICTURE_KEYS: Keys = { back: focusPlaying, ok: openPlaying, up: () => {}, down: focusPlaying };
  const MODES_KEYS: Keys = {
    back() {
      context.setBare(false);
      context.toTopBar();
    },
    ok: context.openModes,
    right: toGroup,
    up: toPicture,
  };
  const GROUP_KEYS: Keys = {
    back: toModes,
    ok: () => changeGroup(1),
    left: toModes,
    right: () => toTile(0),
    up: () => (strip.groups.length > 1 ? changeGroup(-1) : toPicture()),
    down: () => changeGroup(1),
  };
  // Built anew for each press around the present place. At place 0, left goes to the group button.
  const tileKeys = (place: number): Keys => ({
    back: toModes,
    ok: () => play(strip.shown?.channels[place]),
    okhold() {
      const channel = strip.shown?.channels[place];
      if (channel) flipFavorite(channel);
    },
    left: () => (place ? toTile(place - 1) : toGroup()),
    right: () => toTile(place + 1),
    up: toPicture,
  });
  /** The same wherever the highlight is; the arrows never leave the mode. */
  const KEYS: Keys = {
    chup: () => changeGroup(-1),
    chdown: () => changeGroup(1),
    // These catch arrows for which the focused element has no action of its own, such as left on
    // the picture, and report them as handled.
    left: () => {},
    right: () => {},
    down: () => {},
  };

  function keysHere(): Keys {
    const lit = document.activeElement;
    if (lit === picture) return PICTURE_KEYS;
    if (lit === bar.modes) return MODES_KEYS;
    return lit === bar.group ? GROUP_KEYS : tileKeys(bar.lit());
  }

  begin();
  return {
    channels() {
      // Brings the groups up to date first, so the caller does not get channels from an older
      // list.
      findGroups();
      return strip.shown?.channels ?? [];
    },
    refresh() {
      findGroups();
      // A playing channel is not started again, only drawn.
      if (strip.playing) draw();
      else begin();
    },
    focusFirst,
    setSound: live.setSound,
    key(key) {
      if (!root.contains(document.activeElement)) return false;
      info.touch();
      // The keys of the focused element win over the common ones. A key in neither table returns
      // false.
      const action = keysHere()[key] ?? KEYS[key];
      action?.();
      return action !== undefined;
    },
    pause: live.pause,
    resume(last) {
      // Without `last`, the default of `begin` steps in: the channel that was on before.
      begin(last);
      focusFirst();
    },
    destroy() {
      info.destroy();
      live.destroy();
      bar.destroy();
      root.remove();
    },
  };
}
