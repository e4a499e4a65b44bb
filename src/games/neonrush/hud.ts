// What stands over a run: score, coins, the powers that last, and the coins in a row.
import type { Screens } from '../three/kit3d.ts';
import { POWER_UPS, POWERS } from './road.ts';
import type { Run } from './rules.ts';

/** From so many coins in a row on they are counted out loud. */
const COMBO = 5;

export function makeHud({ hud, write, $ }: Screens): (run: Run) => void {
  const pills = POWERS.map((power) => `<div class="pill" id="${power}" hidden></div>`).join('');
  hud.innerHTML = `
    <div id="left"><div class="pill" id="score"></div>${pills}</div>
    <div id="right"><div class="pill" id="coins"></div><div id="combo"></div></div>`;
  for (const power of POWERS) $(power).style.borderColor = POWER_UPS[power].colour;

  return ({ state, score, coins, combo, powers }) => {
    if (hud.hidden !== (state === 'title')) hud.hidden = state === 'title';
    write('score', String(Math.floor(score)));
    write('coins', `● ${coins}`);
    write('combo', combo >= COMBO ? `COMBO x${combo}` : '');
    for (const power of POWERS) {
      const left = Math.ceil(powers[power]);
      write(power, left ? `${POWER_UPS[power].label} ${left}` : '');
    }
  };
}
