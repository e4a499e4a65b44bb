// What stands over a race: place, lap, time, map, boost and the countdown.
import type { Screens } from '../three/kit3d.ts';
import { LAPS } from './driving.ts';
import { type Minimap, makeMinimap } from './minimap.ts';
import { countText, placeOf, playerOf, type Race } from './race.ts';

/**
 * The empty first entry lets a place be its own index: 2 gives "nd", 4 falls through to "th". This
 * holds up to 20; 21 would need a rule of its own.
 */
export const ordinal = (place: number): string => ['', 'st', 'nd', 'rd'][place] ?? 'th';

/** "1:05.30". Rounded first, so that a minute never has 60 seconds. */
export function formatRaceTime(seconds: number): string {
  const hundredths = Math.round(100 * seconds);
  // For 65.3 seconds 6530 hundredths leave 530, which becomes "5.30" and is padded to five
  // characters, "05.30".
  const left = ((hundredths % 6000) / 100).toFixed(2).padStart(5, '0');
  return `${Math.floor(hundredths / 6000)}:${left}`;
}

export interface Hud extends Pick<Minimap, 'drawMinimapBase'> {
  write(race: Race): void;
}

export function makeHud({ $, hud, write }: Screens): Hud {
  hud.innerHTML = `
    <div id="place"><span id="placeNumber">1</span><sup id="placeEnd">st</sup></div>
    <div class="pill" id="item" hidden>🔥 BOOST READY</div>
    <div id="facts">
      <div class="pill" id="lap">LAP 1/${LAPS}</div>
      <div class="pill" id="time">0:00.00</div>
      <canvas id="map"></canvas>
    </div>
    <div id="count" hidden></div>`;
  // The canvas exists only once the markup above has been set, so this has to come after it.
  const map = makeMinimap($('map') as HTMLCanvasElement);
  return {
    drawMinimapBase: map.drawMinimapBase,
    write(race) {
      if (race.state === 'title') return;
      const player = playerOf(race);
      const place = placeOf(race, player);
      write('placeNumber', String(place));
      write('placeEnd', ordinal(place));
      // The grid's −1 and the first lap's 0 both show as lap 1. After the last crossing the count
      // is 3, which would show as 4 without the upper limit.
      write('lap', `LAP ${Math.min(LAPS, Math.max(1, player.lap + 1))}/${LAPS}`);
      write('time', formatRaceTime(race.state === 'over' ? player.time : race.time));
      write('item', player.item ? '🔥 BOOST READY' : '');
      write('count', countText(race));
      map.draw(race);
    },
  };
}
