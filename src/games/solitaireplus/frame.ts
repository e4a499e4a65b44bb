// What stands round the table: the header with its chips, the dock, and the line of help.

import { cornerLeft } from '../base/corner.ts';
import { prettyDay } from '../base/days.ts';
import { pixelRatio } from '../base/pictures.ts';
import { SIGNS } from '../shared/page/drawings.ts';
import { drawing, make, write as writeTo } from '../shared/page/elements.ts';
import { SYMBOLS } from './cards.ts';
import type { DOCK, HEAD } from './cursor.ts';
import type { Game } from './deals.ts';
import { measure } from './layout.ts';
import { fmt, type Match } from './match.ts';
import { type Place, paintPlace } from './place.ts';
import { canAuto } from './rules.ts';
import type { Point } from './sparkle.ts';

/** A window with these sides, in any order, shows everything at its own size, a larger one larger. */
const [SHORT, LONG] = [850, 1100] as const;
/** In a small window words stay readable, and the cards get what is left. */
const SMALLEST = 0.8;
/** From the score's plate to the middle of new points. */
const BEFORE_SCORE = 62;

/**
 * The smaller quotient wins, so that both sides fit. A window of 1920 by 1080 gives min(1080 /
 * 850, 1920 / 1100) = 1.27, and one of 390 by 844 would give 0.46 but is held at 0.8.
 */
function scaleOfWindow(): number {
  const [least, most] = [Math.min(innerWidth, innerHeight), Math.max(innerWidth, innerHeight)];
  return Math.max(SMALLEST, Math.min(least / SHORT, most / LONG));
}

/**
 * Taken from the cursor's own lists, so that a button with an id unknown there does not compile.
 */
type ButtonId = (typeof HEAD)[number] | (typeof DOCK)[number];

/** On a grid of 24, as lines. */
const ICONS = {
  ...SIGNS,
  calendar:
    '<path d="M5.5 5h13A1.5 1.5 0 0 1 20 6.5v12.5a1.5 1.5 0 0 1-1.5 1.5h-13A1.5 1.5 0 0 1 4 19V6.5A1.5 1.5 0 0 1 5.5 5zM4 9.5h16M8 3v3.5M16 3v3.5M8.8 14.8l2.3 2.3 4.2-4.4"/>',
  tick: '<path d="M4.5 12.8l5 5L19.5 7"/>',
  clock: '<circle cx="12" cy="12" r="8.5"/><path d="M12 7.2V12l3.2 2"/>',
  arrows: '<path d="M8 20V4.5M4.5 8L8 4.5 11.5 8M16 4v15.5M12.5 16l3.5 3.5 3.5-3.5"/>',
  card: '<rect x="5.5" y="3" width="13" height="18" rx="2.2"/><path fill="currentColor" d="M12 8l2.8 4-2.8 4-2.8-4z"/>',
  again: '<path d="M4.6 13a7.5 7.5 0 1 0 1.9-6.1L4.8 8.6M4.4 3.6v5h5"/>',
  back: '<path d="M8.5 4.5L4 9l4.5 4.5M4.5 9H14a5.5 5.5 0 0 1 0 11h-4"/>',
};

/** Two cards, the front one a spade. */
const NEW_GAME = `
  <rect x="6" y="6" width="15" height="21" rx="2.5" transform="rotate(-14 13 16)" fill="#fff" opacity=".72"/>
  <rect x="12" y="5.5" width="15.5" height="21.5" rx="2.5" transform="rotate(8 20 16)" fill="#fff"/>
  <g transform="rotate(8 20 16)" color="#1b2236"><use href="#s0" x="14.7" y="11" width="10" height="10"/></g>`;

const drawn = (name: keyof typeof ICONS) => drawing('0 0 24 24', ICONS[name]);

/**
 * The button shows only a picture, so its label goes to screen readers and into the tooltip.
 */
function headButton(id: ButtonId, name: keyof typeof ICONS, label: string): HTMLButtonElement {
  return make('button', { id, className: 'round', ariaLabel: label, title: label }, drawn(name));
}

/**
 * The id belongs to the value alone, which is rewritten during play. The chip round it is found
 * again from there with closest('.chip').
 */
function chip(id: string, sign: SVGSVGElement, label: string, value: string): HTMLElement {
  const words = make('span', {}, make('small', {}, label), make('b', { id }, value));
  return make('div', { className: `chip ${id}` }, sign, words);
}

const dockButton = (id: ButtonId, label: string, picture: SVGSVGElement) =>
  make('button', { id, className: 'key' }, make('i', {}, picture), make('span', {}, label));

/**
 * `root` is the element that gets scaled to the window. `app` and `fx` lie side by side in it, and
 * `board` is left empty here for the table.
 */
export interface Frame {
  root: HTMLElement;
  app: HTMLElement;
  board: HTMLElement;
  /** The canvas over the whole window. */
  fx: HTMLCanvasElement;
  button(id: ButtonId): HTMLButtonElement;
  /** For another size of the window. */
  fit(): void;
  updateHud(match: Match): void;
  /** The number of the score swells for a moment. */
  cheer(): void;
  /** On the rail just before the score, as a point of the board. */
  scorePoint(): Point;
  modeTag(game: Game, isTodayWon: boolean): void;
  help(text: string): void;
  /** The felt's colours: a light centre, a middle tone and a dark edge. */
  lay(felt: Place['colours']): void;
}

/**
 * Builds the page and puts it into the body. It is meant for one call, since the parts are found
 * by their ids afterwards.
 */
export function makeFrame(): Frame {
  // The drawings refer to these symbols by id, as in "#s0", so they have to be in the same
  // document.
  const symbols = drawing('0 0 0 0', SYMBOLS);
  symbols.classList.add('symbols');
  const board = make('main', { id: 'board' });
  const fx = make('canvas', { id: 'fx', hidden: true });
  const help = make('p', { id: 'help' });
  // The buttons stand in the order of HEAD, and those of the dock in the order of DOCK. The cursor
  // steps through those lists by index, so a change here needs the same change there.
  const header = make(
    'header',
    {},
    headButton('statsBtn', 'trophy', 'Your records'),
    headButton('dailyBtn', 'calendar', 'Daily challenge'),
    make(
      'div',
      { className: 'chips' },
      chip('score', drawing('0 0 24 24', '<use href="#gold-star"/>'), 'Score', '0'),
      chip('time', drawn('clock'), 'Time', '0:00'),
      chip('mode', drawn('card'), 'Playing', ''),
      chip('moves', drawn('arrows'), 'Moves', '0'),
    ),
    headButton('autoBtn', 'tick', 'Finish automatically'),
  );
  const dock = make(
    'nav',
    { id: 'dock' },
    dockButton('setBtn', 'Settings', drawn('sliders')),
    dockButton('replayBtn', 'Restart', drawn('again')),
    dockButton('newBtn', 'New game', drawing('0 0 33 32', NEW_GAME)),
    dockButton('hintBtn', 'Hint', drawn('bulb')),
    dockButton('undoBtn', 'Undo', drawn('back')),
  );
  const place = make('canvas', { id: 'place' });
  const lamp = make('div', { className: 'lamp' });
  const app = make('div', { id: 'app' }, place, lamp, header, board, dock, help);
  const root = make('div', { id: 'root' }, symbols, app, fx);
  document.body.append(root);

  const $ = (id: string) => document.getElementById(id) as HTMLElement;
  const button = (id: ButtonId) => $(id) as HTMLButtonElement;
  const write = (id: string, text: string) => writeTo($(id), text);

  // Window pixels for each pixel of the root. fit() sets it, and paint() and scorePoint() count
  // with it.
  let scale = 1;
  // Kept between calls, because a change of the board's size paints again without being given any
  // colours.
  let colours: Place['colours'] = ['#11a36b', '#0a6b4d', '#04291f'];
  // Offsets are layout pixels, which the scaling of the root does not touch, so they need no
  // division.
  const boxOf = ({ offsetLeft: x, offsetTop: y, offsetWidth: w, offsetHeight: h }: HTMLElement) => ({
    x,
    y,
    w,
    h,
  });

  function paint(): void {
    const [W, H] = [root.clientWidth, root.clientHeight];
    const felt = boxOf(board);
    // Without a layout the board has no height, and there is nothing to paint yet.
    if (!felt.h) return;
    // The outermost cards lie within its corners.
    const corner = Math.min(62, 20 + 1.2 * measure(felt.w, felt.h).x0);
    // The canvas is enlarged with the root, so the scale counts as well as the screen: 1.2 times a
    // pixel ratio of 2 makes 2.4 canvas pixels for each pixel of the root.
    const ratio = scale * pixelRatio();
    // The lower end of what stands at the bottom: the line of help, or the dock when that line
    // takes up no height.
    const foot = help.offsetHeight ? help.offsetTop + help.offsetHeight : dock.offsetTop + dock.offsetHeight;
    // Setting the size also resets the transform, so the scaling below does not add up from one
    // painting to the next.
    Object.assign(place, { width: Math.round(W * ratio), height: Math.round(H * ratio) });
    const c = place.getContext('2d', { alpha: false }) as CanvasRenderingContext2D;
    c.scale(ratio, ratio);
    paintPlace(c, { W, H, felt, corner, dock: boxOf(dock), foot, colours }, ratio);
  }
  // Also when the words have got their typeface and take another height.
  new ResizeObserver(paint).observe(board);

  return {
    root,
    app,
    board,
    fx,
    button,
    fit() {
      scale = scaleOfWindow();
      // Divided here and multiplied by the transform, the root fills the window exactly. At 1920
      // by 1080 it is laid out as 1511 by 850 and then drawn 1.27 times as large.
      root.style.width = `${innerWidth / scale}px`;
      root.style.height = `${innerHeight / scale}px`;
      root.style.transform = `scale(${scale})`;
      // The corner is measured in window pixels, but the styles inside the root count in its own.
      root.style.setProperty('--corner', `${cornerLeft() / scale}px`);
    },
    updateHud({ game, canUndo }) {
      write('score', String(game.score));
      write('time', fmt(game.time));
      write('moves', String(game.moves));
      button('undoBtn').disabled = !canUndo;
      // This only marks the button; it is not disabled while the game cannot be finished.
      button('autoBtn').classList.toggle('ready', canAuto(game));
      app.classList.toggle('won', game.won);
    },
    cheer() {
      // The empty first and last keyframes stand for the element's own style, so it swells from
      // there and returns. The peak comes at 0.4 of 350 ms, which is 140 ms.
      $('score').animate([{}, { transform: 'scale(1.25)', color: '#fff', offset: 0.4 }, {}], 350);
    },
    scorePoint() {
      const chip = ($('score').closest('.chip') as HTMLElement).getBoundingClientRect();
      const from = board.getBoundingClientRect();
      // Both rectangles are in window pixels, so their distance is divided by the scale. With the
      // chip at 400, the board at 40 and a scale of 1.2, x is 300 − 62 = 238.
      const x = (chip.left - from.left) / scale - BEFORE_SCORE;
      return { x, y: (chip.top + chip.height / 2 - from.top) / scale };
    },
    // A daily game shows its day even if it also has a place in the list. That place counts from
    // 0, hence the test for undefined: the first deal is shown as #1.
    modeTag({ daily, win }, isTodayWon) {
      write(
        'mode',
        daily ? `Daily · ${prettyDay(daily)}` : win === undefined ? '' : `Winning deal #${win + 1}`,
      );
      // Reads back what was just written, so a game with neither a day nor a place shows no chip.
      ($('mode').closest('.chip') as HTMLElement).hidden = !$('mode').textContent;
      // Depends on today's challenge alone, whatever game is on the table.
      button('dailyBtn').classList.toggle('due', !isTodayWon);
    },
    help: (text) => write('help', text),
    // The colours are kept even if the board has no height yet, and the next painting uses them.
    lay(felt) {
      colours = felt;
      paint();
    },
  };
}
