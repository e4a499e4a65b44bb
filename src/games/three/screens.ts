// The screens of a 3D game, made of page elements over its picture: the title, the end, and what floats above play.
import type { Camera, Vector3 } from 'three';
import { cornerLeft } from '../base/corner.ts';
import { loadFonts } from '../base/fonts.ts';
import { TOUCH, TV } from './device.ts';
import type { Key3D } from './input.ts';
import { beginOpening } from './opening.ts';
import './screens.css';

export interface ScreensOptions {
  /** Markup, so that a line break may split it. */
  title: string;
  sub?: string;
  /** Markup; the help for a remote, for fingers and for a keyboard. */
  tips: { tv: string; touch: string; keys?: string };
  /** The title's button that has the highlight first, where the uppermost doesn't start the game: the first OK shall. */
  first?: string;
  /** The title and the end leave the middle of the picture free for who stands there. */
  aside?: boolean;
  /** Colours of ./screens.css by their names there: a, b, gold, ink, bg, panel. */
  colors?: Readonly<Record<string, string>>;
}

export interface GameOver {
  head?: string;
  score: string | number;
  /** Markup: bold facts in a row, and whatever else. */
  row?: string;
  extra?: string;
}

export interface Screens {
  /** The element of that id. */
  $(id: string): HTMLElement;
  /** Fill it with what shows during play. It takes no pointer. */
  readonly hud: HTMLElement;
  /** Sets the text of that element, and hides it without one. Made for each frame: what stands already costs nothing. */
  write(id: string, text: string): void;
  /** While one of them is true, keys belong to `menuKey`. */
  titleShown: boolean;
  overShown: boolean;
  showTitle(): void;
  hideScreens(): void;
  gameOver(what: GameOver): void;
  /** The whole window flares up white and fades. */
  flash(opacity?: number): void;
  /** A word that rises from there and fades, in page pixels or at a point of the scene. */
  pop(text: string, x: number, y: number, big?: boolean): void;
  popAt(text: string, point: Vector3, camera: Camera, big?: boolean): void;
  /** For a win: confetti over everything. */
  confetti(pieces?: number): void;
  /** Gives the highlight to the buttons of that screen, beginning with the first, or the one of that number or id. */
  focusables(screen: string, first?: number | string): void;
  /** Moves the highlight or presses the button that has it. False when there is none. */
  menuKey(key: Key3D): boolean;
}

const FOOTER = '<p class="dev">CORVANTA · FREE GAME</p>';
const FOCUS_AFTER_MS = 50;
/** So long the end takes no press: it was meant for the game. */
const DEAF_MS = 500;
const POP_MS = 900;
const CONFETTI = ['#ff5d73', '#ffd447', '#5ee27a', '#4ad8ff', '#a66bff', '#ffffff'];

const markup = (title: string, sub: string, tips: string) => `
  <div id="hud"></div>
  <div id="popups"></div>
  <div id="flash"></div>
  <div class="screen" id="title">
    <h1 class="logo">${title}</h1>
    <p class="sub">${sub}</p>
    <div id="titleExtra"></div>
    <button class="btn" id="play">PLAY</button>
    <p class="tips" id="tips">${tips}</p>
    ${FOOTER}
  </div>
  <div class="screen hide" id="over">
    <h2 id="overHead">GAME OVER</h2>
    <p class="big" id="final">0</p>
    <div class="row" id="overRow"></div>
    <div id="overExtra"></div>
    <button class="btn" id="again">PLAY AGAIN</button>
    <button class="btn alt" id="menu">MENU</button>
    ${FOOTER}
  </div>
  <div id="confetti"></div>`;

export function makeScreens({
  title,
  sub = '3D',
  tips,
  first,
  aside = false,
  colors = {},
}: ScreensOptions): Screens {
  loadFonts();
  for (const [name, colour] of Object.entries(colors)) {
    document.documentElement.style.setProperty(`--${name}`, colour);
  }
  // What stands in the top left corner begins there.
  document.documentElement.style.setProperty('--corner', `${cornerLeft()}px`);
  const chosenTips = TV ? tips.tv : TOUCH ? tips.touch : (tips.keys ?? tips.tv);
  document.body.insertAdjacentHTML('beforeend', markup(title, sub, chosenTips));
  const $ = (id: string) => document.getElementById(id) as HTMLElement;
  for (const id of ['title', 'over']) $(id).classList.toggle('aside', aside);
  const show = (id: string, shown: boolean) => $(id).classList.toggle('hide', !shown);
  const written = new Map<string, string>();
  let buttons: HTMLButtonElement[] = [];
  let current = 0;

  const screens: Screens = {
    $,
    hud: $('hud'),
    write(id, text) {
      // The page would lay itself out anew even for the same text.
      if (written.get(id) === text) return;
      written.set(id, text);
      $(id).textContent = text;
      $(id).hidden = !text;
    },
    titleShown: true,
    overShown: false,
    showTitle() {
      screens.hideScreens();
      show('title', true);
      screens.titleShown = true;
      screens.focusables('title', first);
    },
    hideScreens() {
      show('over', false);
      show('title', false);
      $('confetti').replaceChildren();
      Object.assign(screens, { titleShown: false, overShown: false });
      buttons = [];
    },
    gameOver({ head = 'GAME OVER', score, row = '', extra = '' }) {
      $('overHead').textContent = head;
      $('final').textContent = String(score);
      $('overRow').innerHTML = row;
      $('overExtra').innerHTML = extra;
      show('over', true);
      screens.overShown = true;
      buttons = [];
      $('over').inert = true;
      setTimeout(() => {
        $('over').inert = false;
        if (screens.overShown) screens.focusables('over');
      }, DEAF_MS);
    },
    flash(opacity = 0.7) {
      $('flash').animate([{ opacity }, { opacity: 0 }], 500);
    },
    pop(text, x, y, big = false) {
      const label = document.createElement('div');
      label.className = big ? 'pop big2' : 'pop';
      label.textContent = text;
      Object.assign(label.style, { left: `${x}px`, top: `${y}px` });
      $('popups').append(label);
      setTimeout(() => label.remove(), POP_MS);
    },
    popAt(text, point, camera, big) {
      const { x, y } = point.clone().project(camera);
      screens.pop(text, ((x + 1) / 2) * innerWidth, ((1 - y) / 2) * innerHeight, big);
    },
    confetti(pieces = 90) {
      for (let piece = 0; piece < pieces; piece += 1) {
        const paper = document.createElement('i');
        paper.className = 'confetti';
        paper.style.background = CONFETTI[piece % CONFETTI.length] as string;
        paper.style.left = `${Math.random() * 100}%`;
        $('confetti').append(paper);
        const turn = () => `rotate3d(${Math.random()}, ${Math.random()}, .4, ${Math.random() * 1800}deg)`;
        const sway = (Math.random() - 0.5) * innerWidth * 0.2;
        const fall = paper.animate(
          [
            { transform: `translateY(-5vh) ${turn()}` },
            { transform: `translate(${sway}px, 105vh) ${turn()}` },
          ],
          { duration: 2200 + Math.random() * 2200, delay: Math.random() * 700, fill: 'backwards' },
        );
        fall.onfinish = () => paper.remove();
      }
    },
    focusables(screen, first = 0) {
      const all = $(screen)?.querySelectorAll('button') ?? [];
      const found = [...all].filter((button) => button.getClientRects().length);
      const at = typeof first === 'number' ? first : found.findIndex(({ id }) => id === first);
      [buttons, current] = [found, Math.max(0, at)];
      setTimeout(() => {
        // Another screen may have come meanwhile.
        if (buttons === found) found[current]?.focus();
      }, FOCUS_AFTER_MS);
    },
    menuKey(key) {
      if (!buttons.length) return false;
      // The mouse or the tabulator may have lit another one.
      const lit = buttons.indexOf(document.activeElement as HTMLButtonElement);
      if (lit >= 0) current = lit;
      if (key === 'ok') buttons[current]?.click();
      else {
        const step = key === 'up' || key === 'left' ? -1 : 1;
        current = (current + step + buttons.length) % buttons.length;
        buttons[current]?.focus();
      }
      return true;
    },
  };
  // A press beside the buttons takes the highlight off them, and so does what takes the keys from the page for a while.
  for (const type of ['mouseup', 'focus']) {
    addEventListener(type, () => {
      if (!buttons.some((button) => button === document.activeElement)) buttons[current]?.focus();
    });
  }
  // A game adds its own buttons to the title first.
  queueMicrotask(() => {
    if (!screens.titleShown) return;
    screens.focusables('title', first);
    // At once: soon the page is busy with its scene.
    buttons[current]?.focus();
  });
  beginOpening(screens.menuKey);
  return screens;
}
