// What stands over a run: experience, level, clock, kills, health, and how much of a boss is left.
import type { Screens } from '../three/kit3d.ts';
import type { Arena } from './arena.ts';

/** Minutes and seconds. */
export const formatClock = (seconds: number): string =>
  [seconds / 60, seconds % 60].map((part) => String(Math.floor(part)).padStart(2, '0')).join(':');

/** Returns what brings it up to date, once a frame. */
export function makeHud({ hud, write, $ }: Screens): (arena: Arena) => void {
  hud.innerHTML = `
    <div class="bar" id="xp"><i></i></div>
    <div class="pill" id="level"></div>
    <div class="pill" id="clock"></div>
    <div class="pill" id="kills"></div>
    <div class="bar" id="boss"><i></i><b>BOSS</b></div>
    <div class="bar" id="health"><i></i></div>
    <div id="hurt"></div>`;
  const shown = new Map<string, number>();
  // In steps that can just be seen: each change lays the page out anew.
  const fill = (id: string, share: number) => {
    const width = Math.round(400 * Math.max(0, Math.min(1, share))) / 4;
    if (shown.get(id) === width) return;
    shown.set(id, width);
    (hud.querySelector(`#${id} i`) as HTMLElement).style.width = `${width}%`;
  };
  return (arena) => {
    const { boss, health, maxHealth, hurt, state, xp, need } = arena;
    hud.hidden = state === 'title';
    write('level', `LV ${arena.level}`);
    write('clock', formatClock(arena.clock));
    write('kills', `☠ ${arena.kills}`);
    fill('xp', xp / need);
    fill('health', health / maxHealth);
    fill('boss', boss.hp / (boss.max || 1));
    $('boss').hidden = !boss.alive;
    $('health').classList.toggle('low', health < 0.3 * maxHealth);
    $('hurt').classList.toggle('on', hurt > 0);
  };
}
