// The screen on which a new level's power is chosen.
import type { Screens } from '../three/kit3d.ts';
import type { Arena } from './arena.ts';
import { POWERS, type PowerKey } from './tables.ts';

export interface Cards {
  open(arena: Arena): void;
  close(): void;
}

/**
 * Puts the hidden screen into the page once; open fills it and close hides it again. A click just
 * reports the key, so closing is up to the caller.
 */
export function makeCards(screens: Screens, choose: (key: PowerKey) => void): Cards {
  document.body.insertAdjacentHTML(
    'beforeend',
    `<div class="screen hide" id="levelUp">
      <h2>LEVEL UP!</h2>
      <p class="sub">CHOOSE A POWER</p>
      <div class="cards" id="powers"></div>
    </div>`,
  );
  const { $ } = screens;
  return {
    open({ offer, powers }) {
      const cards = offer.map((key) => {
        const { icon, name, text } = POWERS[key];
        const card = document.createElement('button');
        card.className = 'card';
        // The card names the level the power would reach: owned at level 2 it says Level 3, and at
        // 0 or unset it says New!
        const level = powers[key] ? `Level ${powers[key] + 1}` : 'New!';
        card.innerHTML = `<i>${icon}</i><b>${name}</b><span>${level} · ${text}</span>`;
        card.addEventListener('click', () => choose(key));
        return card;
      });
      // Replacing the children drops the last offer's buttons together with their listeners.
      $('powers').replaceChildren(...cards);
      $('levelUp').classList.remove('hide');
      screens.focusables('levelUp');
    },
    close() {
      $('levelUp').classList.add('hide');
    },
  };
}
