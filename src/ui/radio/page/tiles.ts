// What the radio's lists are made of: a station's artwork and tile, cards that lead further, and grids of any length.
import { type Child, focusButton, h } from '../../frame/dom.ts';
import { icon as sharedIcon } from '../../frame/icons.ts';
import type { Player } from './player/player.ts';
import { hueOf, letterOf, type Station, where } from './stations/station.ts';

const LETTER_FONT = '700 100px Figtree, Signs, "Noto Sans Arabic", "Noto Sans Devanagari"';
const sheet = new OffscreenCanvas(1, 1).getContext('2d');

/**
 * How far a letter's ink stands off the middle of its line, in parts of its size: ر would sit far too low. The
 * typeface has to be there before it can be measured.
 */
async function offMiddle(letter: string): Promise<[right: number, down: number]> {
  await document.fonts.load(LETTER_FONT, letter);
  if (!sheet) return [0, 0];
  sheet.font = LETTER_FONT;
  const ink = sheet.measureText(letter);
  return [
    (ink.actualBoundingBoxRight - ink.actualBoundingBoxLeft - ink.width) / 200,
    (ink.fontBoundingBoxAscent -
      ink.fontBoundingBoxDescent -
      ink.actualBoundingBoxAscent +
      ink.actualBoundingBoxDescent) /
      200,
  ];
}
const offsets = new Map<string, ReturnType<typeof offMiddle>>();

function bigLetter(letter: string): HTMLElement {
  const element = h('span.art-letter', letter);
  const offset = offsets.get(letter) ?? offMiddle(letter);
  offsets.set(letter, offset);
  void offset.then(([right, down]) => {
    element.style.translate = `${-right}em ${-down}em`;
  });
  return element;
}

const SMALLEST_PICTURE = 16;

/** A station's picture, on colours of its own; its first letter while there is none. */
export function art(station: Station, ...above: Child[]): HTMLElement {
  const hue = hueOf(station);
  const element = h('span.art', { style: { '--hue': hue } }, bigLetter(letterOf(station)));
  if (/^https?:/.test(station.favicon ?? '')) {
    // Those far down a list load when they come near.
    const picture = h('img', { alt: '', loading: 'lazy' });
    picture.addEventListener('load', () => {
      element.classList.toggle('pictured', picture.naturalWidth >= SMALLEST_PICTURE);
    });
    picture.src = station.favicon!;
    element.append(h('span.art-plate', picture));
  }
  element.append(...above.filter((child): child is Node => child instanceof Node));
  return element;
}

/** Three bars that rise and fall while the station plays. */
export const liveMark = () => h('span.live-mark', h('i.fast'), h('i'), h('i.slow'));

/** Longer names may need more than two lines. */
const LONG_NAME = 20;

export const nameLines = (name: string) =>
  name.length > LONG_NAME ? h('bdi.channel-name.two-lines', h('span', name)) : h('bdi.channel-name', name);

export interface Listening {
  player: Player;
  /** Somebody picked a station out of a list. */
  pick(station: Station, list: readonly Station[]): void;
}

function tile(station: Station, list: readonly Station[], { player, pick }: Listening): HTMLElement {
  const element = focusButton(
    'f.station',
    () => pick(station, list),
    art(station, liveMark()),
    nameLines(station.name),
    h('span.station-place', h('span.line', where(station))),
  );
  element.dataset.station = station.stationuuid;
  markTile(element, player);
  return element;
}

function markTile(element: HTMLElement, player: Player): void {
  const isCurrent = element.dataset.station === player.current?.stationuuid;
  element.classList.toggle('playing', isCurrent);
  element.classList.toggle('paused', isCurrent && !player.isLive);
}

/** Shows on every tile whether its station plays. */
export function markTiles(player: Player): void {
  for (const element of document.querySelectorAll<HTMLElement>('.station[data-station]')) {
    markTile(element, player);
  }
}

export const stationRow = (list: readonly Station[], listening: Listening) =>
  list.map((station) => tile(station, list, listening));

/** As many as most lists have, and then a few rows at a time, or the highlight would wait for them. */
const [AT_FIRST, AT_ONCE] = [150, 50];

/** A grid of all stations. A country has thousands: more are drawn whenever the last ones come near. */
export function stationGrid(list: readonly Station[], listening: Listening): HTMLElement {
  const grid = h('div.stations');
  const end = h('div.stations-end');
  let drawn = 0;
  function more(): void {
    const next = list.slice(drawn, drawn + (drawn ? AT_ONCE : AT_FIRST));
    drawn += next.length;
    end.before(...next.map((station) => tile(station, list, listening)));
    watch.disconnect();
    if (drawn >= list.length) end.remove();
    // Watched anew, it tells at once when it is still near.
    else watch.observe(end);
  }
  const watch = new IntersectionObserver(
    (entries) => {
      if (entries.some(({ isIntersecting }) => isIntersecting)) more();
    },
    { scrollMargin: '200%' },
  );
  // Somebody who holds an arrow is faster than the list scrolls.
  grid.addEventListener('kitfocus', ({ target }) => {
    if (end.isConnected && [...grid.children].indexOf(target as Element) > drawn - AT_ONCE) more();
  });
  grid.append(end);
  more();
  return grid;
}

export const skeletons = (count: number) =>
  Array.from({ length: count }, () => h('span.station.skeleton', h('span.art'), h('i.words'), h('i.words')));

interface Card {
  /** Tells it from its neighbours when the page is shown again. */
  id: string;
  sign: Child;
  name: string;
  about?: string;
  isAll?: boolean;
  open(): void;
}

export function card({ id, sign, name, about, isAll, open }: Card): HTMLElement {
  const element = focusButton(
    `f.card${isAll ? '.all' : ''}`,
    open,
    h('span.card-sign', sign),
    h('span.card-words', h('bdi.channel-name', name), about && h('span.quiet', about)),
    h('span.card-on', '›'),
  );
  element.dataset.id = id;
  return element;
}

export const globe = () => sharedIcon('browser');
