// The boxes over the radio's page: when to turn the radio off, and how the music bars look.
import { type Child, focusButton, h } from '../../../frame/dom.ts';
import { TV } from '../bridge.ts';
import { icon } from '../icons.ts';
import { kit } from '../kit.ts';
import { barsCanvas, chooseStyle, chosenStyle, sizeCanvases } from './bars.ts';
import { VIS } from './drawings.ts';
import type { Player } from './player.ts';

/**
 * The minutes go to player.sleep as they are, where 0 cancels the timer.
 */
const TIMES = [
  [0, 'Off'],
  [15, '15 min'],
  [30, '30 min'],
  [45, '45 min'],
  [60, '1 hour'],
  [90, '1½ hours'],
  [120, '2 hours'],
] as const;

/** None of them changes a colour on the screen while the window sends its own. */
const THEMES = [
  ['', 'Midnight', '#7C5CFF'],
  ['ocean', 'Ocean', '#2F8CFF'],
  ['sunset', 'Sunset', '#FF4D6D'],
  ['emerald', 'Emerald', '#22C783'],
  ['rose', 'Rose', '#B45CFF'],
] as const;

/**
 * The frame stays the same while its body is filled anew at each opening, so what the buttons show
 * is as fresh as the last call of fill.
 */
function menu(title: string, cls: string) {
  const body = h('div.menu-body');
  const root = h(
    'div.overlay.scrim',
    { hidden: true },
    h(`div.dialog.${cls}`, { role: 'dialog' }, h('h2', title), body),
  );
  function show(isOpen: boolean): void {
    root.hidden = !isOpen;
    TV.box(isOpen);
  }
  return {
    root,
    fill(...children: Child[]): void {
      body.replaceChildren(h('div', children));
      show(true);
    },
    hide: () => show(false),
  };
}

export function sleepMenu(player: Player) {
  const { root, fill, hide } = menu('Turn the radio off after', 'sleep-menu');
  return {
    root,
    open(opener: HTMLElement): void {
      const chips = TIMES.map(([minutes, name]) =>
        focusButton(
          `f.chip.filled${minutes || player.sleepTime ? '' : '.on'}`,
          () => {
            player.sleep(minutes);
            hide();
            kit.toast(minutes ? `The radio turns off in ${name}` : 'Sleep timer off');
            kit.ensure(opener);
          },
          name,
        ),
      );
      fill(h('div.menu-chips', chips));
      kit.ensure(chips[0]);
    },
    close(): void {
      hide();
      kit.ensure();
    },
  };
}

/** Marks the chosen one among the buttons of a kind. */
function mark(buttons: readonly HTMLElement[], chosen: HTMLElement | undefined): void {
  // With nothing chosen, every button loses its mark.
  for (const button of buttons) button.classList.toggle('on', button === chosen);
}

export function styleMenu() {
  const { root, fill, hide } = menu('Look and feel', 'style-menu');
  let opener: HTMLElement | undefined;
  return {
    root,
    open(from: HTMLElement): void {
      opener = from;
      // A press reads the list long after it is complete, so each button can find itself in it by
      // place. The list's type is written out because the list is used within its own making.
      const styles: HTMLElement[] = VIS.map(({ id, name }, place) =>
        focusButton(
          'f.style',
          () => {
            // Choosing leaves the menu open, unlike in the sleep menu, so the mark has to be moved
            // here.
            chooseStyle(id);
            mark(styles, styles[place]);
          },
          barsCanvas(id),
          h('span.style-name', name, icon('check')),
        ),
      );
      const themes: HTMLElement[] = THEMES.map(([id, name, colour], place) =>
        focusButton(
          'f.chip.filled.theme',
          () => {
            kit.save('theme', id);
            // Saving alone would change nothing on the page; this sets the theme at once.
            document.documentElement.dataset.theme = id;
            mark(themes, themes[place]);
          },
          h('span.swatch', { style: { background: colour } }),
          name,
          icon('check'),
        ),
      );
      // A saved style that is no longer in the list gives place -1 and so undefined: then none is
      // marked, and the first button stands in for it below.
      const style = styles[VIS.findIndex(({ id }) => id === chosenStyle())];
      mark(styles, style);
      mark(themes, themes[THEMES.findIndex(([id]) => id === kit.load<string>('theme', ''))]);
      fill(
        h('div.heading', 'Music bars'),
        h('div.styles', styles),
        h('div.heading', 'Colours'),
        h('div.menu-chips', themes),
      );
      // This has to follow fill: until the canvases are in a box that is shown, they have no
      // laid-out size.
      sizeCanvases();
      kit.ensure(style ?? styles[0]);
    },
    close(): void {
      hide();
      kit.ensure(opener);
    },
  };
}
