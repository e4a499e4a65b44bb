// Keyboard and remote: the highlight moves among the cards and buttons that can be pressed now.
import { exit } from '../base/host.ts';
import { alongLines, BACK, nearestElement, WAYS, type Way } from '../shared/page/focus.ts';
import type { BidPanel } from './sheets/bidpanel.ts';
import type { Overlay } from './sheets/overlay.ts';
import type { HandView } from './table/hand.ts';

/** The way of the highlight: what lies aside counts so many times, what lies level with it not at all. */
const [SIDEWAYS, BEYOND_PX] = [3, 4];

/** The middle of a remote's cross, and its Back, where they come without a name. */
const [CODE_OK, CODE_BACK] = [23, 27];

interface Parts {
  overlay: Overlay;
  bidPanel: BidPanel;
  hand: HandView;
  nav: readonly HTMLButtonElement[];
  play(card: HTMLElement): void;
  hint(): void;
}

export function listenToKeys({ overlay, bidPanel, hand, nav, play, hint }: Parts): void {
  /** What the highlight can reach: only what lies on top. */
  function root(): HTMLButtonElement[] {
    if (overlay.isOpen) return overlay.buttons();
    if (bidPanel.isOpen) return bidPanel.buttons();
    return [...hand.cards, ...nav.filter(({ disabled }) => !disabled)];
  }

  function navigate(way: Way): void {
    const all = root();
    const current = all.find((button) => button === document.activeElement);
    if (!current) {
      all[0]?.focus();
      return;
    }
    if (overlay.isOpen) {
      alongLines(all, current, way).focus();
      return;
    }
    const card = hand.cards.indexOf(current);
    if (card < 0) {
      nearestElement(all, current, way, SIDEWAYS, BEYOND_PX).focus();
      return;
    }
    const step = { left: -1, right: 1, up: 0, down: 0 }[way];
    const neighbour = step ? hand.cards[card + step] : undefined;
    // The fan is one row, whatever its bow and the card that stands out make of it.
    const others = all.filter((button) => button === current || !hand.cards.includes(button));
    (neighbour ?? nearestElement(others, current, way, SIDEWAYS, BEYOND_PX)).focus();
  }

  function press(isEnter: boolean): void {
    const current = root().find((button) => button === document.activeElement);
    if (!current) return;
    if (hand.cards.includes(current)) play(current);
    else if (!isEnter || !bidPanel.enter(current)) current.click();
  }

  function goBack(): void {
    if (overlay.canClose) overlay.close();
    else exit();
  }

  /** What a key does besides moving the highlight. */
  function actionOf({ key, keyCode, ctrlKey, metaKey, altKey }: KeyboardEvent): (() => void) | undefined {
    if (key === 'Enter' || keyCode === CODE_OK) return () => press(true);
    if (key === ' ') return () => press(false);
    if (BACK.includes(key) || keyCode === CODE_BACK) return goBack;
    return key.toLowerCase() === 'h' && !ctrlKey && !metaKey && !altKey ? hint : undefined;
  }

  addEventListener('keydown', (event) => {
    const way = WAYS[event.key];
    const act = way ? () => navigate(way) : actionOf(event);
    if (!act) return;
    event.preventDefault();
    // A key held too long must not press what comes next.
    if (way || !event.repeat) act();
  });
}
