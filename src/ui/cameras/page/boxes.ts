// The camera boxes that a page draws: their names, and whether their pictures move.
import { type Rect, textOf } from './elements.ts';

/** Marks what was found to be a box: laid over the whole page, it no longer has the size of one. */
const TILE = '__lcTile';
const MOST_PIECES = 12;
const LONGEST_NAME = 60;
const HAVE_CURRENT_DATA = 2;

/** Signs, times and messages that a box shows besides its name. */
const NO_NAME = /^(?:(?:live|wyze|hd|sd)$|connecting|loading|\d{4}-\d\d-\d\d|\d\d:\d\d)/i;
const NO_PICTURE = /connecting|failed|offline|unavailable/i;

const isLarger = ({ width, height }: Rect, thanWidth: number, thanHeight: number) =>
  width > thanWidth && height > thanHeight;

/** The largest element around a video that still is about as large. */
function boxAround(video: HTMLVideoElement): HTMLElement {
  const { width, height } = video.getBoundingClientRect();
  let box: HTMLElement = video;
  for (let around = video.parentElement; around && around !== document.body; around = around.parentElement) {
    const size = around.getBoundingClientRect();
    if (size.width > 1.25 * width + 4 || size.height > 2.2 * height + 60) break;
    box = around;
  }
  return box;
}

/** The boxes in the page's order. */
export function tiles(): HTMLElement[] {
  const videos = [...document.querySelectorAll('video')].filter((video) =>
    isLarger(video.getBoundingClientRect(), 40, 20),
  );
  const [first] = videos;
  if (!first) return [];
  let boxes: HTMLElement[];
  if (videos.length === 1) boxes = [first.closest<HTMLElement>(`.${TILE}`) ?? boxAround(first)];
  else {
    let row = first.parentElement;
    while (row && !videos.every((video) => row?.contains(video))) row = row.parentElement;
    if (!row || row.contains(document.body)) return [];
    boxes = ([...row.children] as HTMLElement[]).filter(
      (box) => box.classList.contains(TILE) || isLarger(box.getBoundingClientRect(), 40, 40),
    );
  }
  for (const box of boxes) box.classList.add(TILE);
  return boxes;
}

/** The camera's name. Each piece of text counts by itself: a hidden box runs its words together. */
export function name(box: HTMLElement): string {
  const walker = document.createTreeWalker(box, NodeFilter.SHOW_TEXT, (node) =>
    node.parentElement?.closest('script, style') ? NodeFilter.FILTER_REJECT : NodeFilter.FILTER_ACCEPT,
  );
  for (let count = 0; count < MOST_PIECES && walker.nextNode(); count += 1) {
    const piece = (walker.currentNode.nodeValue ?? '').replace(/\s+/g, ' ').trim();
    if (piece && piece.length < LONGEST_NAME && !NO_NAME.test(piece)) return piece;
  }
  return '';
}

export const videoOf = (box: HTMLElement) =>
  box instanceof HTMLVideoElement ? box : box.querySelector('video');

export const hasFrame = (video: HTMLVideoElement | null): video is HTMLVideoElement =>
  video !== null && video.readyState >= HAVE_CURRENT_DATA;

export function playing(box: HTMLElement): boolean {
  const video = videoOf(box);
  return hasFrame(video) && video.videoWidth > 0 && !NO_PICTURE.test(textOf(box));
}
