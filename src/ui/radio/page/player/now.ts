// The station that plays: in a column beside the lists, and over the whole page. Both show the same and do the same.
import { focusButton, h } from '../../../frame/dom.ts';
import { icon } from '../icons.ts';
import { kit } from '../kit.ts';
import { hueOf, type Station } from '../stations/station.ts';
import { art, nameLines } from '../tiles.ts';
import { barsCanvas, sizeCanvases } from './bars.ts';
import type { Player } from './player.ts';

interface Parts {
  player: Player;
  isFavourite(station: Station | undefined): boolean;
  fav(): void;
  openSleep(opener: HTMLElement): void;
  openStyles(opener: HTMLElement): void;
}

type Face = readonly [icon: Parameters<typeof icon>[0], name: string];

export function nowPlaying({ player, isFavourite, fav, openSleep, openStyles }: Parts) {
  // The button with a show method of its own, so that one object can be placed in the page and
  // later be given another face. The press gets the button itself, which the menus need as their
  // opener.
  function wordButton(cls: string, face: Face, press: (self: HTMLElement) => void) {
    const element: HTMLElement = focusButton(`f.btn.${cls}`, () => press(element));
    let shown = '';
    function show([drawing, name]: Face, isOn = false): void {
      // The mark is set before the check below, since it may change while icon and word stay the
      // same.
      element.classList.toggle('on', isOn);
      // Every change in the player comes through here, and most leave the button as it was; then
      // its children are not rebuilt.
      if (shown === drawing + name) return;
      shown = drawing + name;
      element.replaceChildren(icon(drawing), name);
    }
    show(face);
    return Object.assign(element, { show });
  }

  function roundButton(cls: string, name: string, press: () => void) {
    // The class doubles as the icon's name, so it must be one that icon knows; the cast hides a
    // wrong one from the type check.
    const element = focusButton(`f.btn.round.${cls}`, press, icon(cls as 'play'));
    // There is no text in a round button, only a drawing, so its name has to be given apart.
    element.setAttribute('aria-label', name);
    return element;
  }

  /** One of the two players, but for its buttons' places. */
  function face() {
    const picture = h('div.now-art');
    const state = h('div.now-state');
    const name = h('div.now-name');
    const status = h('div.now-status');
    const canvas = barsCanvas();
    // Passing toggle bare works because it uses the player's closure and not `this`.
    const play = roundButton('play', 'Play or pause', player.toggle);
    const buttons = {
      previous: roundButton('previous', 'Previous station', () => step(-1)),
      play,
      next: roundButton('next', 'Next station', () => step(1)),
      fav: wordButton('fav', ['heart', 'Favourite'], fav),
      sleep: wordButton('sleep', ['moon', 'Sleep'], openSleep),
      styles: wordButton('look', ['bars', 'Style'], openStyles),
    };
    // Which icon the play button has. Undefined at first, so the first update draws one whatever
    // the player wants.
    let isPause: boolean | undefined;
    return {
      picture,
      state,
      name,
      status,
      canvas,
      buttons,
      station(station: Station): void {
        picture.replaceChildren(art(station));
        name.replaceChildren(nameLines(station.name));
      },
      update(): void {
        const { isLive, wantPlay, sleepTime, current } = player;
        if (isPause !== wantPlay) play.replaceChildren(icon(wantPlay ? 'pause' : 'play'));
        isPause = wantPlay;
        state.classList.toggle('live', isLive);
        // Wanting to play without being heard covers connecting, retrying and being held by
        // another sound; all three read as tuning in.
        state.textContent = isLive ? 'LIVE NOW' : wantPlay ? 'TUNING IN' : 'PAUSED';
        status.textContent = player.status;
        const isSaved = isFavourite(current);
        buttons.fav.show(isSaved ? ['heartFull', 'Saved'] : ['heart', 'Favourite'], isSaved);
        buttons.sleep.show(['moon', sleepTime?.time ?? 'Sleep'], Boolean(sleepTime));
      },
    };
  }

  const small = face();
  const large = face();
  const fullButton = wordButton('full-button', ['full', 'Full screen'], openFull);
  const panel = h(
    'aside.now',
    { hidden: true },
    small.state,
    small.picture,
    small.name,
    small.status,
    small.canvas,
    h('div.now-buttons', small.buttons.previous, small.buttons.play, small.buttons.next),
    h('div.now-more', small.buttons.fav, small.buttons.sleep, fullButton, small.buttons.styles),
  );
  const full = h(
    'section.overlay.full',
    { hidden: true },
    h('div.full-top', large.picture, h('div.full-words', large.state, large.name, large.status)),
    large.canvas,
    h(
      'div.full-buttons',
      h('div', large.buttons.fav),
      h('div', large.buttons.previous, large.buttons.play, large.buttons.next),
      h('div', large.buttons.sleep, large.buttons.styles),
    ),
  );
  let shown: string | undefined;

  function showNow(): void {
    const { current } = player;
    if (!current) return;
    // Picture, name and tint are made again only for another station, though this runs at each
    // change in the player.
    if (shown !== current.stationuuid) {
      shown = current.stationuuid;
      document.documentElement.style.setProperty('--tint', `hsl(${hueOf(current)} 80% 55% / 55%)`);
      for (const face of [small, large]) face.station(current);
      panel.hidden = false;
      // A longer name leaves them less room.
      requestAnimationFrame(sizeCanvases);
    }
    // Outside the check above, because the status and the buttons change while the station stays
    // the same.
    for (const face of [small, large]) face.update();
  }

  function openFull(): void {
    if (!player.current) return;
    // Shown first and sized after, as a hidden section has no size to go by.
    full.hidden = false;
    sizeCanvases();
    kit.ensure(large.buttons.play);
  }

  function step(by: 1 | -1): void {
    // False means the neighbour is the station already playing, as in a list of one; the press
    // then opens the full page instead. With no station, or while the sound is held, the player
    // answers true and nothing happens.
    if (!player.step(by)) openFull();
  }

  // Favourites are not part of the player, so it doesn't tell when they change; for that, showNow
  // is also handed out below.
  player.onChange(showNow);
  return {
    panel,
    full,
    showNow,
    openFull,
    step,
    closeFull(): void {
      full.hidden = true;
      kit.ensure(fullButton);
    },
  };
}
