// The home screen: the top bar, the chips and one mode. Everything else opens from here, over it.
import { attach, detach } from '../ads/ads.ts';
import { FILTER_GUIDE, onChange, startRound } from '../channels/channels.ts';
import type { Channel } from '../channels/playlist.ts';
import { use } from '../cloud/features.ts';
import { clearCorner } from '../frame/corner.ts';
import { closeDialogs, dialog, h } from '../frame/dom.ts';
import { focus, focusables, type Key, push } from '../frame/nav.ts';
import { setHost } from '../frame/remote.ts';
import { get, set } from '../frame/store.ts';
import { openGuide, startReminders } from '../guide/screen.ts';
import { startWatcher } from '../prayer/azan.ts';
import { openSettings } from '../settings/settings.ts';
import { getReady } from './ahead.ts';
import { chipRow } from './chips.ts';
import { openFull } from './full/full.ts';
import type { Mode } from './modes/mode.ts';
import { MODES, type ModeRow, openModes } from './modes/modes.ts';
import { remoteHost } from './phone.ts';
import { topBar } from './topbar.ts';

/** What can cover the screen: it is told what to call when it has closed, and answers what closes it. */
type Cover = (onClose: (last?: Channel) => void) => () => void;

/** Opens the screen that stays for the whole run. `exit` runs when the viewer wants to leave. */
export function openHome(exit: () => void): void {
  let mode: Mode | undefined;
  let shownMode: ModeRow = MODES[0];
  /** Its pictures stand still, as something covers them. */
  let isPaused = false;
  let hasSound = get('previewSound', true);
  let closeCover: (() => void) | undefined;

  const bar = topBar({
    openModes: showModes,
    open: ({ feature, open }, opener) => cover(feature, open, opener),
    toggleSound: () => setSound(!hasSound),
    leaveSearch: () => mode?.focusFirst(),
    openSettings: () => openSettings({ onChanged: refresh, exit: askExit }),
  });
  const chips = chipRow({
    [FILTER_GUIDE]: (chip) => cover('guide', (onClose) => openGuide({ onClose, onWatch: openChannel }), chip),
  });
  const content = h('div.mode-area');
  const root = h('div.home', bar.element, chips.element, content);

  const isCovered = () => root.classList.contains('hidden');
  const isBare = () => root.classList.contains('bare');
  const drawCorner = () => clearCorner(root, isBare() && !isCovered());
  const setBare = (on: boolean) => {
    root.classList.toggle('bare', on);
    drawCorner();
  };
  const toChips = () => focus(chips.main());

  let isDrawingDue = false;
  /** Draws what has changed, once: when whoever changes it has done its work. */
  function refresh(): void {
    if (isDrawingDue) return;
    isDrawingDue = true;
    queueMicrotask(() => {
      isDrawingDue = false;
      // What changes under a cover is drawn when that has closed.
      if (isCovered()) return;
      bar.draw();
      chips.draw();
      if (!isPaused) mode?.refresh();
    });
  }

  // ---- The mode ----

  function showMode(next: ModeRow): void {
    mode?.destroy();
    setBare(false);
    isPaused = false;
    shownMode = next;
    root.dataset.mode = next.id;
    content.replaceChildren();
    const built = next.build({
      content,
      sound: () => hasSound,
      openChannel: (channel) => openChannel(channel, built.channels),
      toTopBar: bar.focusModes,
      toChips,
      setBare,
      isBare,
      openModes: showModes,
    });
    mode = built;
    startRound(built.channels);
    use(next.id);
    setTimeout(() => {
      if (mode === built && !isCovered()) built.focusFirst();
    });
  }

  function showModes(): void {
    openModes(shownMode, showMode);
  }

  function setSound(on: boolean): void {
    hasSound = on;
    set('previewSound', on);
    bar.drawSound(on);
    mode?.setSound(on);
  }

  // ---- What covers it ----

  function pauseMode(): void {
    isPaused = true;
    mode?.pause();
    detach(content);
  }

  function resumeMode(last?: Channel): void {
    isPaused = false;
    attach(content);
    mode?.resume(last);
    refresh();
  }

  function cover(feature: string | undefined, open: Cover, opener?: Element): void {
    pauseMode();
    root.classList.add('hidden');
    drawCorner();
    if (feature) use(feature);
    closeCover = open((last) => {
      closeCover = undefined;
      startRound(mode?.channels);
      root.classList.remove('hidden');
      drawCorner();
      if (feature) use(shownMode.id);
      resumeMode(last);
      // It stands in the bars: a mode that has hidden them again keeps the highlight.
      if (opener && !isBare()) focus(opener);
    });
  }

  /** Up and Down lead from there through the list, or through what the mode shows in place of it. */
  function openChannel(channel: Channel, channels?: Mode['channels']): void {
    startRound(channels);
    cover('full', (onClose) => openFull({ first: channel, onClose }).close);
  }

  function backHome(): void {
    // The boxes first: they give the highlight back to what lies under them.
    closeDialogs();
    closeCover?.();
  }

  function pauseForAzan(): (() => void) | undefined {
    if (isCovered()) return undefined;
    const wasBare = isBare();
    pauseMode();
    return () => {
      // A channel may have been opened meanwhile: it goes on, and its end wakes the mode.
      if (isCovered()) return;
      resumeMode();
      setBare(wasBare);
    };
  }

  function askExit(): void {
    dialog({
      title: 'Exit Parlune Dudav?',
      buttons: [{ label: 'Yes', action: exit }, { label: 'No' }],
      focusIndex: 1,
    });
  }

  // ---- Keys ----

  function back(isInBar: boolean): void {
    if (bar.isSearching() && !isBare()) bar.closeSearch();
    else if (!isInBar && mode?.key('back')) return;
    else if (isBare()) {
      setBare(false);
      mode?.focusFirst();
    } else if (!isInBar) bar.focusModes();
    else askExit();
  }

  function rowKey(key: Key, row: Element, lit: Element): boolean {
    const isChip = row === chips.element;
    if (key === 'left' || key === 'right') {
      const all = focusables(row);
      focus(all[all.indexOf(lit as HTMLElement) + (key === 'left' ? -1 : 1)]);
    } else if (key === 'up' && isChip) bar.focusModes();
    else if (key === 'down' && isChip) mode?.focusFirst();
    else if (key === 'down' && chips.main()) toChips();
    else return false;
    return true;
  }

  function handle(key: Key): boolean {
    if (isCovered()) return false;
    const lit = document.activeElement;
    const row = [bar.element, chips.element].find((row) => row.contains(lit));
    if (key === 'back') back(row === bar.element);
    else if (key === 'fullscreen') pc?.fullscreen?.('toggle');
    else if (!lit || !row) return mode?.key(key) ?? false;
    else return bar.searchKey(key) || rowKey(key, row, lit);
    return true;
  }

  bar.drawSound(hasSound);
  document.getElementById('app')?.append(root);
  onChange(refresh);
  startReminders({
    onWatch(channel) {
      backHome();
      openChannel(channel);
    },
  });
  startWatcher({ pause: pauseForAzan });
  setHost(
    remoteHost({
      backHome,
      openChannel,
      focusMode: () => mode?.focusFirst(),
      shownMode: () => shownMode,
      showMode,
    }),
  );
  push(root, handle);
  attach(content);
  refresh();
  showMode(shownMode);
  void getReady(() => !isCovered());
}
