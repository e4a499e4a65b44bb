// The Dez Shop: gems buy skins and hats.
import type { Screens, Sound3D } from '../three/kit3d.ts';
import { HATS, type Kind, type Saved, SKINS } from './saved.ts';

export interface Shop {
  readonly shown: boolean;
  open(): void;
}

/** `changed` hears that Dez wears something else, `closed` that the title may come back. */
export function makeShop(
  screens: Screens,
  saved: Saved,
  sound: Sound3D,
  changed: () => void,
  closed: () => void,
): Shop {
  // The markup must be in the page before the purse, the items and the back button are looked up
  // below.
  document.body.insertAdjacentHTML(
    'beforeend',
    `<div class="screen hide" id="shop">
      <h2>DEZ SHOP</h2>
      <p class="row" id="purse"></p>
      <div class="cards" id="items"></div>
      <button class="btn alt" id="back">BACK</button>
    </div>`,
  );
  const { $ } = screens;
  // Skins and hats in one list, whose order the cards share, so an index fits both. The empty
  // colour of a hat is what makes its card show the icon instead of a tinted picture.
  const items = [
    ...SKINS.map((skin) => ({ kind: 'skin' as Kind, ...skin, icon: '●' })),
    ...HATS.map((hat) => ({ kind: 'hat' as Kind, ...hat, color: '' })),
  ];
  let shown = false;

  const cards = items.map(({ kind, id, name, icon, color }) => {
    const card = document.createElement('button');
    card.className = 'card';
    card.innerHTML = `<i></i><b>${name}</b><span></span>`;
    const picture = card.firstElementChild as HTMLElement;
    if (color) picture.style.setProperty('--skin', color);
    else picture.textContent = icon;
    card.addEventListener('click', () => choose(kind, id));
    return card;
  });
  $('items').append(...cards);

  function render(): void {
    $('purse').textContent = `◆ ${saved.gems} GEMS`;
    for (const [index, { id, price }] of items.entries()) {
      // One id is compared with both the worn skin and the worn hat, so no skin and hat may share
      // an id.
      const isWorn = id === saved.skin.id || id === saved.hat.id;
      const state = isWorn ? 'WEARING' : saved.owns(id) ? 'WEAR' : `◆ ${price}`;
      (cards[index]?.lastElementChild as HTMLElement).textContent = state;
      cards[index]?.classList.toggle('worn', isWorn);
    }
  }

  function choose(kind: Kind, id: string): void {
    const chosen = saved.choose(kind, id);
    // A number is the count of missing gems, and nothing was bought or worn: with 58 gems a price
    // of 60 gives 2.
    if (typeof chosen === 'number') {
      sound.beep(160, 0.2, 'square', 0.06);
      screens.pop(`Need ◆ ${chosen} more`, innerWidth / 2, 0.18 * innerHeight, true);
      return;
    }
    if (chosen === 'bought') sound.beep(880, 0.2, 'triangle', 0.08, 1.5);
    changed();
    render();
    // The cards stay in place and only their text changes, so the chosen item's index still points
    // at the same card.
    screens.focusables(
      'shop',
      items.findIndex((item) => item.id === id),
    );
  }

  $('back').addEventListener('click', () => {
    shown = false;
    $('shop').classList.add('hide');
    closed();
  });

  return {
    get shown() {
      return shown;
    },
    open() {
      shown = true;
      screens.hideScreens();
      // Gems may have been banked since the last visit, so purse and cards are written anew before
      // the shop shows.
      render();
      $('shop').classList.remove('hide');
      screens.focusables('shop');
    },
  };
}
