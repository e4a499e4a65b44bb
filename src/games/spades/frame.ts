// The stage that fits every window, and the buttons at its right edge.
import { CORNER_FOOT } from '../base/corner.ts';
import { SIGNS } from '../shared/page/drawings.ts';
import { drawing, make } from '../shared/page/elements.ts';
import { layOut, layout, type Point } from './table/places.ts';

/**
 * `bulb` and `sliders`, which `BUTTONS` also names, come from `SIGNS`; `satisfies` below turns an
 * icon name missing here into a type error.
 */
const ICONS = {
  ...SIGNS,
  target:
    '<circle cx="12" cy="12" r="8.7"/><circle cx="12" cy="12" r="4.8"/><circle cx="12" cy="12" r="1.2" fill="currentColor"/>',
  shield:
    '<path d="M12 3c2.5 1.5 5 2 7.5 2 .5 7-2 12.5-7.5 16-5.5-3.5-8-9-7.5-16 2.5 0 5-.5 7.5-2z"/><path d="M8.5 11.5l2.5 2.5 4.5-4.8"/>',
  medal: '<circle cx="12" cy="15" r="5.7"/><path d="M8.7 10.3L5 3h5l2 4 2-4h5l-3.7 7.3M12 12.5v5"/>',
  cards:
    '<rect x="9" y="4.5" width="11" height="15.5" rx="2"/><path d="M9 7.3 5.2 8.5a1.8 1.8 0 0 0-1.2 2.2L6.5 19"/><path fill="currentColor" d="M14.5 8.8l2.4 3.4-2.4 3.4-2.4-3.4z"/>',
};

/** From top to bottom. */
const BUTTONS = {
  hint: ['Hint', 'bulb'],
  goals: ['Goals', 'target'],
  tiers: ['Tiers', 'shield'],
  badges: ['Badges', 'medal'],
  settings: ['Settings', 'sliders'],
  new: ['New match', 'cards'],
} as const satisfies Readonly<Record<string, readonly [label: string, icon: keyof typeof ICONS]>>;
export type ButtonId = keyof typeof BUTTONS;

const HELP = 'Remote or keyboard: arrows to move · OK / Enter to play · H for a hint';

export interface Frame {
  stage: HTMLElement;
  buttons: Readonly<Record<ButtonId, HTMLButtonElement>>;
  /** The number on the button of the goals. */
  goals: HTMLElement;
  /** For another size of the window. Answers whether the stage has another shape now. */
  fit(): boolean;
  /** Where on the stage a pointer is. */
  pointAt(event: MouseEvent): Point;
}

/**
 * Builds the page once and leaves `scale` at 1. Until `fit` has run, the stage has no zoom and
 * `pointAt` reckons with that 1, so `fit` belongs right after this call.
 */
export function makeFrame(symbols: string): Frame {
  const defined = drawing('0 0 0 0', symbols);
  defined.classList.add('symbols');
  const goals = make('b', { className: 'open', hidden: true });
  const made = Object.entries(BUTTONS).map(([id, [label, icon]]) => [
    id,
    make('button', { className: `key ${id}` }, drawing('0 0 24 24', ICONS[icon]), make('span', {}, label)),
  ]);
  const buttons = Object.fromEntries(made) as Record<ButtonId, HTMLButtonElement>;
  buttons.goals.append(goals);
  const nav = make('nav', {}, ...Object.values(buttons));
  const stage = make('main', { className: 'stage' }, make('p', { className: 'help' }, HELP), nav);
  document.body.append(defined, stage);
  // A page that is not framed is its own parent.
  const isFramed = window.parent !== window;
  let scale = 1;

  return {
    stage,
    buttons,
    goals,
    // `layOut` must come before `layout()`, which then gives the width and height of the shape
    // just chosen. The smaller ratio wins, so the whole stage fits: 0.5 across and 0.75 down give
    // 0.5. A window without size would give 0, by which `pointAt` would divide, hence the 1. The
    // corner is divided by the scale because the zoom multiplies it again.
    fit() {
      const isTall = innerWidth < innerHeight;
      const isOther = layOut(isTall);
      const { w, h } = layout();
      scale = Math.min(innerWidth / w, innerHeight / h) || 1;
      stage.classList.toggle('tall', isTall);
      stage.style.setProperty('zoom', String(scale));
      stage.style.setProperty('--corner', `${isFramed ? CORNER_FOOT / scale : 0}px`);
      return isOther;
    },
    // Takes the stage as centred in the window. With a scale of 0.5, a stage 1600 wide covers 800
    // of a window of 1000, which leaves 100 on each side: a pointer at 500 is at (500 - 100) / 0.5
    // = 800, the middle.
    pointAt: ({ clientX, clientY }) => ({
      x: (clientX - (innerWidth - scale * layout().w) / 2) / scale,
      y: (clientY - (innerHeight - scale * layout().h) / 2) / scale,
    }),
  };
}
