// Helps a camera whose picture doesn't come: its own retry button, the page once more, and then a word to the viewer.
import { name, playing } from './boxes.ts';
import { type Rect, textOf } from './elements.ts';
import { memory, note, recent } from './memory.ts';

const RETRY_MS = 40_000;
/** The waiting after a retry begins here. */
const RETRIED_MS = 20_000;
const RELOAD_MS = 90_000;
const RELOADS = '__lcReloads';
const RELOADS_MS = 600_000;
const MOST_RELOADS = 2;
const RETRY = /retry|try again|reconnect|refresh|reload/i;

export const NOTE = '__lcNote';
/** Places that may have a note. */
export const NOTES = 16;

/** Writes over a camera; an empty text takes the note away. */
export function setNote(place: number, { x, y, width, height }: Rect, text: string): void {
  const id = NOTE + place;
  const old = document.getElementById(id);
  if (!text) {
    old?.remove();
    return;
  }
  const element = old ?? document.documentElement.appendChild(document.createElement('div'));
  element.id = id;
  if (element.textContent !== text) element.textContent = text;
  element.style.left = `${x + 0.1 * width}px`;
  element.style.top = `${y + 0.35 * height}px`;
  element.style.width = `${0.8 * width - 40}px`;
}

function pressRetry(box: HTMLElement): boolean {
  const buttons = [...box.querySelectorAll<HTMLElement>('button, [role=button], a')];
  const retry = buttons.find((button) =>
    RETRY.test(`${textOf(button)} ${button.getAttribute('aria-label') ?? ''}`),
  );
  retry?.click();
  return retry !== undefined;
}

export function health(box: HTMLElement, place: number, rect: Rect): void {
  const camera = name(box);
  const key = camera || `#${place}`;
  if (playing(box)) {
    memory.since.delete(key);
    setNote(place, rect, '');
    return;
  }
  const now = Date.now();
  const since = memory.since.get(key) ?? now;
  memory.since.set(key, since);
  const waited = now - since;
  if (waited > RETRY_MS && !memory.tries.has(key) && pressRetry(box)) {
    memory.tries.add(key);
    memory.since.set(key, now - RETRIED_MS);
  } else if (waited > RELOAD_MS) {
    // A page that can't count its loads would load for ever.
    if (recent(RELOADS, RELOADS_MS).length < MOST_RELOADS && note(RELOADS, RELOADS_MS)) location.reload();
    else {
      setNote(
        place,
        rect,
        `${camera || 'This camera'} is not sending picture to Wyze. Check it plays in the Wyze phone app (power, Wi-Fi, and Cam Plus for this camera).`,
      );
    }
  }
}
