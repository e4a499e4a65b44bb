// Lays one camera over the whole page, and puts the page back as it was.
import { hasFrame, name, playing, tiles, videoOf } from './boxes.ts';
import { type Rect, style, unstyle } from './elements.ts';
import { health, NOTE, NOTES, setNote } from './health.ts';
import { memory } from './memory.ts';

const ONLY = '__lcOnly';
const SHOW = '__lcShow';
const HIDE = '__lcHide';
/** Above whatever the page has, below the notes. */
const LEVEL = 2_147_482_002;

const SHEET_ID = '__lcCss';
const SHEET = `
.${ONLY}, .${ONLY} body { background: #000 !important; }
.${ONLY} { overflow: hidden !important; }
.${ONLY} body * { visibility: hidden !important; }
.${ONLY} .${SHOW}, .${ONLY} .${SHOW} * { visibility: visible !important; }
.${ONLY} .${HIDE}, .${ONLY} .${HIDE} * { visibility: hidden !important; }
[id^=${NOTE}] {
  position: fixed; z-index: 2147483601; box-sizing: content-box; padding: 20px; border-radius: 20px;
  background: rgb(0 0 0 / 78%); color: #fff; font: 500 22px/1.4 system-ui, sans-serif; text-align: center;
  pointer-events: none;
}`;

function addSheet(): void {
  if (document.getElementById(SHEET_ID)) return;
  const sheet = document.createElement('style');
  sheet.id = SHEET_ID;
  sheet.textContent = SHEET;
  (document.head ?? document.documentElement).append(sheet);
}

/** With one of these, an element would move what is fixed inside it, and cut it off. */
const FREED = {
  transform: 'none',
  filter: 'none',
  perspective: 'none',
  contain: 'none',
  'backdrop-filter': 'none',
  'will-change': 'auto',
};

function holds(element: Element): boolean {
  const { transform, filter, perspective, contain, willChange, backdropFilter } = getComputedStyle(element);
  return (
    [transform, filter, perspective, backdropFilter].some((effect) => effect !== 'none') ||
    /paint|layout|strict|content/.test(contain) ||
    /transform|filter/.test(willChange)
  );
}

function free(element: Element): void {
  const root = document.documentElement;
  for (let around = element.parentElement; around && around !== root; around = around.parentElement) {
    if (memory.freed.includes(around) || !holds(around)) continue;
    memory.freed.push(around);
    style(around, FREED);
  }
}

/** How far the page itself moves an element from where it is put. */
const corrections = new WeakMap<Element, readonly [number, number]>();

function place(element: HTMLElement, { x, y, width, height }: Rect, level: number): void {
  free(element);
  style(element, {
    position: 'fixed',
    'box-sizing': 'border-box',
    margin: '0px',
    transform: 'none',
    'min-width': '0px',
    'max-width': `${width}px`,
    width: `${width}px`,
    height: `${height}px`,
    'z-index': String(level),
  });
  for (let round = 0; round < 2; round += 1) {
    const [right, down] = corrections.get(element) ?? [0, 0];
    style(element, { left: `${Math.round(x + right)}px`, top: `${Math.round(y + down)}px` });
    const box = element.getBoundingClientRect();
    if (Math.round(box.left) === Math.round(x) && Math.round(box.top) === Math.round(y)) return;
    corrections.set(element, [right + x - box.left, down + y - box.top]);
  }
}

function unplace(element: HTMLElement): void {
  const size = ['left', 'top', 'width', 'height', 'max-width', 'min-width'];
  const rest = [
    'position',
    'z-index',
    'transform',
    'margin',
    'box-sizing',
    'object-fit',
    'background',
    'overflow',
  ];
  unstyle(element, [...size, ...rest]);
}

/** A refused start is no matter. */
const start = (video: HTMLVideoElement) => void video.play().catch(() => {});

function mark(box: HTMLElement, isShown: boolean): void {
  box.classList.toggle(SHOW, isShown);
  box.classList.toggle(HIDE, !isShown);
}

function fill(box: HTMLElement, rect: Rect): boolean {
  mark(box, true);
  place(box, rect, LEVEL);
  style(box, { background: 'rgb(0, 0, 0)', overflow: 'hidden' });
  const video = videoOf(box);
  const isPlaying = playing(box);
  if (video && isPlaying) {
    place(video, rect, LEVEL + 1);
    style(video, { 'object-fit': 'fill' });
  } else if (video && video !== box) unplace(video);
  if (hasFrame(video) && video.paused) start(video);
  return isPlaying;
}

export interface Shown {
  name: string;
  index: number;
  count: number;
  names: string[];
  ok: boolean;
}

/** Shows one of the page's boxes alone: by its place, or by its camera's name. Null when there is no box. */
export function solo(want: number | string): Shown | null {
  const boxes = tiles();
  if (!boxes.length) {
    reset();
    return null;
  }
  addSheet();
  document.documentElement.classList.add(ONLY);
  const names = boxes.map(name);
  const count = boxes.length;
  const index = typeof want === 'number' ? wrap(want, count) : Math.max(0, names.indexOf(want));
  const rect = { x: 0, y: 0, width: innerWidth, height: innerHeight };
  let ok = false;
  for (const [place, box] of boxes.entries()) {
    if (place === index) {
      ok = fill(box, rect);
      health(box, 0, rect);
    } else {
      mark(box, false);
      videoOf(box)?.pause();
    }
  }
  for (let place = 1; place < NOTES; place += 1) setNote(place, rect, '');
  return { name: names[index] ?? '', index, count, names, ok };
}

export const wrap = (index: number, count: number) => ((index % count) + count) % count;

/** The page as it was. */
export function reset(): void {
  document.documentElement.classList.remove(ONLY);
  for (const element of memory.freed.splice(0)) unstyle(element, Object.keys(FREED));
  for (const box of document.querySelectorAll<HTMLElement>(`.${SHOW}, .${HIDE}`)) {
    box.classList.remove(SHOW, HIDE);
    unplace(box);
    const video = videoOf(box);
    if (!video) continue;
    unplace(video);
    if (video.paused) start(video);
  }
  for (let place = 0; place < NOTES; place += 1) setNote(place, { x: 0, y: 0, width: 0, height: 0 }, '');
}
