// What stands over a run: its time, coins, stage and falls, and how much of the stage is done.
import type { Screens } from '../three/kit3d.ts';
import { progressOf, type World } from './rules.ts';
import { LAST_STAGE } from './stages.ts';

/** "01:05.3". Rounded first, so that a minute never has 60 seconds. */
export function formatTime(seconds: number): string {
  const tenths = Math.round(10 * seconds);
  const minutes = String(Math.floor(tenths / 600)).padStart(2, '0');
  return `${minutes}:${((tenths % 600) / 10).toFixed(1).padStart(4, '0')}`;
}

export function makeHud({ $, hud, write }: Screens): (world: World) => void {
  const pills = ['timer', 'stage', 'coins', 'falls'];
  hud.innerHTML = `${pills.map((id) => `<div class="pill" id="${id}"></div>`).join('')}
    <div id="progress"><i id="done"></i></div>`;
  const done = $('done');
  let shown = -1;
  return (world) => {
    write('timer', `⏱ ${formatTime(world.time)}`);
    write('stage', `STAGE ${world.stage} / ${LAST_STAGE}`);
    write('coins', `● ${world.coins}`);
    write('falls', `FALLS ${world.falls}`);
    const percent = Math.round(1000 * progressOf(world)) / 10;
    if (percent === shown) return;
    shown = percent;
    done.style.width = `${percent}%`;
  };
}
