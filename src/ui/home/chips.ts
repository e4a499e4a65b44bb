// The row of chips that choose what the channel list shows, and the line that says how much that is.
import {
  chips,
  FILTER_FAVORITES,
  pressChip,
  selectedChips,
  state,
  visibleChannels,
} from '../channels/channels.ts';
import { focusButton, h, scrollAcross } from '../frame/dom.ts';
import { focus } from '../frame/nav.ts';
import { counted } from '../frame/util.ts';

interface ChipRow {
  element: HTMLElement;
  /** Brings the row up to date. The highlight stays on its chip. */
  draw(): void;
  /** The first chip that is on, else the first. */
  main(): HTMLElement | undefined;
}

const LABELS: Readonly<Record<string, string>> = { [FILTER_FAVORITES]: '★ Favorites' };

/** How many channels show, or why there are none. */
export function countText(): string {
  const { channels, loading, error } = state;
  if (!channels.length && loading) return 'Loading channels…';
  return (!channels.length && error) || counted(visibleChannels().length, 'channel');
}

/** `instead` holds what certain chips do in place of choosing channels. */
export function chipRow(instead: Readonly<Record<string, (chip: HTMLElement) => void>>): ChipRow {
  const row = h('div.chips');
  const count = h('div.count.quiet');
  scrollAcross(row);
  let built = new Map<string, HTMLElement>();

  function build(value: string): HTMLElement {
    const press = () => (instead[value] ? instead[value](chip) : pressChip(value));
    const chip = focusButton('chip', press, LABELS[value] ?? value);
    return chip;
  }

  return {
    element: h('div.chip-row', row, count),
    draw() {
      count.textContent = countText();
      const values = chips();
      const before = [...built.keys()];
      if (values.length !== before.length || values.some((value, place) => value !== before[place])) {
        const lit = before.find((value) => built.get(value) === document.activeElement);
        built = new Map(values.map((value) => [value, built.get(value) ?? build(value)]));
        row.replaceChildren(...built.values());
        if (lit !== undefined) focus(built.get(lit) ?? row.firstElementChild);
      }
      const picked = selectedChips();
      for (const [value, chip] of built) chip.classList.toggle('on', picked.has(value));
    },
    main: () => row.querySelector<HTMLElement>('.on') ?? built.values().next().value,
  };
}
