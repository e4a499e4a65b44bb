// Has the page stream one camera alone, one step at each look: it ticks that camera in the page's own picker. Where
// that can't be done, the camera is laid over all the others.
import { name, tiles } from './boxes.ts';
import { memory } from './memory.ts';
import { apply, checked, closePopup, itemName, items, popup, trigger } from './picker.ts';
import { reset, type Shown, solo, wrap } from './placing.ts';

const OPENS = 6;
/** The picker takes its time to open. */
const OPENING_MS = 1200;

/**
 * "one": the page streams this camera alone. "solo": it streams all, and this one covers them. "busy": the picker is
 * being worked. "none": there is no camera.
 */
type State = 'one' | 'solo' | 'busy' | 'none';

const isSame = (a: string, b: string) => a.toLowerCase() === b.toLowerCase();

/** The camera wanted, by its place or its name. Answers in JSON. */
export function one(want: number | string): string {
  const boxes = tiles();
  const open = popup();
  const listed = open ? items(open) : [];
  if (memory.names.length < 2) {
    const found = listed.map(itemName).filter(Boolean);
    if (found.length >= 2) memory.names = found;
  }
  const drawn = boxes.map(name).filter(Boolean);
  if (!memory.names.length && boxes.length >= 2) memory.names = drawn;
  const names = memory.names.length ? memory.names : drawn;
  const count = Math.max(names.length, boxes.length, 1);
  const index = typeof want === 'number' ? wrap(want, count) : Math.max(0, names.indexOf(want));
  const target = names[index] ?? '';
  if (memory.pick?.target !== target) memory.pick = { target, opens: 0, at: 0, gaveUp: false };
  const { pick } = memory;

  const answer = (s: State, shown: Partial<Shown> | null = {}) =>
    JSON.stringify({ s: shown ? s : 'none', name: target, index, count, names, ok: false, ...shown });

  const [first] = boxes;
  const alone = boxes.length === 1 && first ? name(first) : undefined;
  if (alone !== undefined && (!target || !alone || isSame(alone, target))) {
    if (open) closePopup();
    const shown = solo(0);
    return answer('one', shown && { name: shown.name, ok: shown.ok });
  }
  if (pick.gaveUp) return answer('solo', solo(target || index));
  if (open) {
    const wanted = listed.find((item) => isSame(itemName(item), target));
    const other = listed.find((item) => item !== wanted && checked(item));
    if (!wanted) {
      closePopup();
      pick.opens += 1;
    } else if (!checked(wanted)) {
      // Some pickers need one camera ticked at all times.
      wanted.click();
    } else if (other) other.click();
    else apply(open);
    return answer('busy');
  }
  if (Date.now() - pick.at < OPENING_MS) return answer('busy');
  // The opener stands where the page put it only while nothing covers the page.
  reset();
  const opener = trigger(tiles());
  if (!opener || pick.opens >= OPENS) {
    if (!tiles().length) return answer('none');
    pick.gaveUp = true;
    return one(want);
  }
  pick.opens += 1;
  pick.at = Date.now();
  opener.click();
  return answer('busy');
}
