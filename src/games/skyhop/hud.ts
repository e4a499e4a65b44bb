// What stands over a climb: height, record, gems, world, power-up, and what rises from below.
import type { Screens } from '../three/kit3d.ts';
import type { Kind } from './chunks.ts';
import { POWER_UPS } from './models.ts';
import { type Climb, metres } from './rules.ts';
import type { Saved } from './saved.ts';
import { world } from './worlds.ts';

export interface Hud {
  show(shown: boolean): void;
  /** The record to beat, for the whole climb. */
  begin(daily: boolean): void;
  /** Each frame. `below` is the world whose floor is named. */
  write(climb: Climb, below: number): void;
}

function powerText({ mode, shield, magnet }: Climb): string {
  const name = (kind: Kind) => `${POWER_UPS[kind].icon} ${POWER_UPS[kind].name}`;
  if (mode === 'rocket') return name('rocket');
  if (shield) return name('shield');
  return magnet > 0 ? `${name('magnet')} ${Math.ceil(magnet)}` : '';
}

export function makeHud({ hud, write }: Screens, saved: Saved): Hud {
  const pills = ['height', 'record', 'gems', 'world', 'power', 'below'];
  hud.innerHTML = pills.map((id) => `<div class="pill" id="${id}"></div>`).join('');
  return {
    show(shown) {
      hud.hidden = !shown;
    },
    begin: (daily) => write('record', daily ? `TODAY ${saved.todaysBest} m` : `BEST ${saved.best} m`),
    write(climb, below) {
      write('height', `⬆ ${metres(climb)} m`);
      write('gems', `◆ ${saved.gems + climb.gems}`);
      write('world', world(climb.world).name);
      write('power', powerText(climb));
      write('below', `${world(below).floorName} BELOW`);
    },
  };
}
