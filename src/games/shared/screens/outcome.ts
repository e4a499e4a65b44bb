// The end of a game, on a panel: what came of it, and what comes next. OK or a press plays on; an arrow or the lower
// button leads back to the menu. A game says what there is to say:
//
//      ending = openOutcome({
//        outcome: 'won', title: 'Field cleared!', figure: '1:02', lines: ['🎉 New best time!'],
//        again: start, menu: toMenu,
//      });
import { after, now } from '../../base/clock.ts';
import type { Point, Rect } from '../../kit/input.ts';
import { drawIcon, type Icon } from '../paint/icon.ts';
import { outlined, pill } from '../paint/pills.ts';
import { type Cloth, ribbon } from '../paint/ribbon.ts';
import { write } from '../paint/texts.ts';
import { drawOkPill } from './okpill.ts';
import { endPanel, hitsOnPanel, panelRect } from './panel.ts';
import { type Landing, landingStars } from './stars.ts';

type Context = CanvasRenderingContext2D;
type Pair = readonly [top: string, bottom: string];

interface Look {
  fill: Pair;
  rim: string;
  /** The colour of the light that shines from behind it. */
  rays?: string;
  /** Of the title. */
  letters: { top?: string; bottom?: string };
}

/** `over` is the end of a game that is neither won nor lost: it only counts. */
export type Result = 'won' | 'lost' | 'draw' | 'over';

const LOOKS: Readonly<Record<Result, Look>> = {
  won: {
    fill: ['#6a4522', '#26140a'],
    rim: '#f2c14e',
    rays: '#ffd9a0',
    letters: { top: '#fff3cf', bottom: '#e0a630' },
  },
  lost: { fill: ['#4b2a2c', '#170c10'], rim: '#ff8a80', letters: { top: '#ffd6d6', bottom: '#ff6b6b' } },
  draw: { fill: ['#3f4a66', '#141a2a'], rim: '#c9d4ee', letters: { bottom: '#b9c8ea' } },
  over: { fill: ['#3a3f96', '#12163f'], rim: '#ffd23f', letters: { bottom: '#9fd8ff' } },
};

const SOUNDS: Readonly<Record<Result, () => void>> = {
  won() {
    Kit.sfx.win();
    Kit.confetti(140);
  },
  lost: () => Kit.sfx.over(),
  draw: () => Kit.sfx.chime(),
  over: () => Kit.sfx.over(),
};

export interface OutcomeOptions {
  outcome: Result;
  title: string;
  /** The title stands on a ribbon of this cloth. */
  cloth?: Cloth;
  /** On the panel's upper edge: the winner, say. */
  icon?: Icon;
  /** So many of three stars, which land one after the other. */
  stars?: number;
  landing?: Landing;
  /** What counts, in large letters; it may count up with the seconds since the panel came up. */
  figure?: string | ((age: number) => string);
  /** What that counts, above it. */
  caption?: string;
  /** From the most to the least important. A line that tells of something new is golden. */
  lines: readonly (string | { words: string; isNew: boolean })[];
  /** More than words: so high, in the same measure as the width of 8.4, from this upper edge on. */
  more?: { high: number; draw(c: Context, x: number, y: number, u: number, t: number): void };
  look?: Partial<Look>;
  /** Seconds until the panel comes up, and until a press counts: until then it was meant for the game. */
  comes?: number;
  ready?: number;
  /** Seconds from then on until nothing moves behind the panel. Without them the game is drawn on. */
  calm?: number;
  /** Seconds until the sound of the result; without it the game makes its own. */
  sounds?: number;
  /** What OK does: "play again" is read as "OK  play again" and "Tap to play again". */
  next?: string;
  /** Where it is no verb: "Tap for a new puzzle". */
  tap?: string;
  again(): void;
  /** What an arrow does: "other ways to play". */
  other?: string;
  /** Without it there is no second way to go on. */
  menu?(): void;
}

export interface Outcome {
  /** Seconds since the game ended. */
  readonly age: number;
  key(key: string, repeat: boolean): void;
  down(p: Point): void;
  draw(c: Context, t: number): void;
}

const capital = (words: string) => words.charAt(0).toUpperCase() + words.slice(1);

/** In u, from top to bottom. */
const [TITLE, ON_CLOTH, STARS, FIGURE, FIRST, LINE] = [1.3, 0.7, 1.65, 1.35, 0.62, 0.52];
const CAPTION = 0.42;
const [AGAIN, OTHER, EDGE] = [1.15, 0.76, 0.36];
const WIDE = 8.4;

export function openOutcome(options: OutcomeOptions): Outcome {
  const {
    outcome,
    title,
    cloth,
    icon,
    stars,
    caption,
    figure,
    lines,
    more,
    comes = 0,
    again,
    menu,
  } = options;
  const {
    ready = comes + 0.5,
    next = 'play again',
    tap = `Tap to ${next}`,
    other = 'other ways to play',
  } = options;
  const { letters, ...look } = { ...LOOKS[outcome], ...options.look };
  const panel = options.calm === undefined ? look : { ...look, calm: options.calm };
  const since = now();
  const age = () => now() - since;
  const row = stars === undefined ? undefined : landingStars(stars, options.landing);
  if (options.sounds !== undefined) after(options.sounds, SOUNDS[outcome]);

  const top = icon ? 0.95 : cloth ? 0.45 : 0.3;
  const heading = cloth ? ON_CLOTH : TITLE;
  const high =
    top +
    heading +
    (row ? STARS : 0) +
    (caption ? CAPTION : 0) +
    (figure ? FIGURE : 0) +
    (lines.length ? FIRST + LINE * (lines.length - 1) : 0) +
    (more?.high ?? 0) +
    AGAIN +
    (menu ? OTHER : 0) +
    EDGE;

  function sizes(): { u: number; w: number; h: number } {
    const { W, H } = Kit;
    // What stands on the upper edge reaches beyond it.
    const u = Math.min(W / 9.4, H / 8.4, (0.94 * H) / (high + (icon || cloth ? 0.9 : 0)));
    return { u, w: WIDE * u, h: high * u };
  }
  function button(): Rect {
    const { u, w, h } = sizes();
    const { y } = panelRect({ w, h });
    return { x: Kit.W / 2 - 2.5 * u, y: y + h - (EDGE + 0.62) * u, w: 5 * u, h: 0.62 * u };
  }
  // It takes one choice: a game may have it up until the next frame.
  let isLeft = false;
  function leaveBy(way: () => void): void {
    if (isLeft) return;
    isLeft = true;
    way();
  }
  function toMenu(): void {
    Kit.sfx.move();
    menu?.();
  }

  function drawContent(c: Context, t: number): void {
    const { u, w, h } = sizes();
    const { y: edge } = panelRect({ w, h });
    const [x, room] = [Kit.W / 2, 0.9 * w];
    if (icon) drawIcon(c, icon, x, edge - 0.05 * u, 1.75 * u);
    let y = edge + top * u;
    if (cloth) {
      ribbon(c, x, edge + 0.1 * u, 0.78 * w, 0.98 * u, cloth);
      outlined(c, title, x, edge + 0.02 * u, 0.6 * u, { ...letters, room: 0.7 * w });
    } else {
      outlined(c, title, x, y + 0.6 * u, 0.92 * u, { ...letters, room });
    }
    y += heading * u;
    if (row) {
      row.draw(c, age() - comes, x, y + 0.72 * u, 1.25 * u);
      y += STARS * u;
    }
    if (caption) {
      write(c, caption, x, y + 0.3 * u, { size: 0.31 * u, colour: 'rgba(255,255,255,0.8)', room });
      y += CAPTION * u;
    }
    if (figure) {
      const said = typeof figure === 'string' ? figure : figure(age() - comes);
      outlined(c, said, x, y + 0.62 * u, 1.25 * u, { top: '#fff6c8', bottom: '#ffb703', room });
      y += FIGURE * u;
    }
    for (const [place, line] of lines.entries()) {
      const { words, isNew } = typeof line === 'string' ? { words: line, isNew: false } : line;
      const colour = isNew ? '#ffd23f' : place ? 'rgba(255,255,255,0.8)' : '#ffffff';
      write(c, words, x, y + 0.28 * u, {
        size: (place ? 0.33 : 0.39) * u,
        weight: place ? 600 : 700,
        colour,
        room,
      });
      y += (place ? LINE : FIRST) * u;
    }
    more?.draw(c, x, y, u, t);
    const isReady = age() >= ready;
    c.globalAlpha *= isReady ? 1 : 0.4;
    const main = {
      x: x - 2.5 * u,
      y: edge + h - (EDGE + (menu ? OTHER : 0) + 0.86) * u,
      w: 5 * u,
      h: 0.82 * u,
    };
    drawOkPill(c, main, { ok: next, tap, t: isReady ? t : 0 });
    if (menu) pill(c, button(), Kit.touchFirst() ? capital(other) : `Arrows  ${other}`);
  }

  return {
    get age() {
      return age();
    },
    key(key, repeat) {
      if (age() < ready || repeat) return;
      if (key === 'ok') leaveBy(again);
      else if (menu && key !== 'restart' && key !== 'undo') leaveBy(toMenu);
    },
    down(p) {
      if (age() < ready) return;
      const isOnButton = menu && hitsOnPanel(button(), age() - comes, p);
      leaveBy(isOnButton ? toMenu : again);
    },
    draw(c, t) {
      const { w, h } = sizes();
      endPanel(c, age() - comes, { w, h, ...panel }, () => {
        const { globalAlpha } = c;
        drawContent(c, t);
        c.globalAlpha = globalAlpha;
      });
    },
  };
}
