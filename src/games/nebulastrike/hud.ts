// What stands over the fight: score, ships, weapons, the carrier's strength, and the banner that announces a wave.
import { clamp } from '../base/numbers.ts';
import { prettyDay, type Screens } from '../three/kit3d.ts';
import type { Battle } from './battle.ts';
import type { Saved } from './saved.ts';
import { MOST_POWER } from './tokens.ts';

const MARKUP = `
  <div id="top">
    <div id="score"></div>
    <div class="pill" id="modeName"></div>
    <div id="bossBar"><b>HIVE CARRIER</b><div><i id="bossFill"></i></div></div>
  </div>
  <div class="pill" id="lives"></div>
  <div class="pill" id="best"></div>
  <div class="pill" id="bombs"></div>
  <div class="pill" id="power"></div>
  <div id="banner"><b id="bannerA"></b><span id="bannerB"></span></div>`;
const FADE_S = 0.4;

export const shortDay = (day: string): string => prettyDay(day).toUpperCase();

export interface Hud {
  /** Each frame. */
  write(battle: Battle, shown: boolean): void;
  /**
   * The ms cover the entrance and the time it stands; the fade comes on top. A second call
   * replaces a banner that still runs.
   */
  showBanner(headline: string, subline?: string, ms?: number): void;
  hideBanner(): void;
  /** While the game is paused, the banner waits out of sight. */
  hold(paused: boolean): void;
}

export function makeHud(screens: Screens, saved: Saved): Hud {
  const { $, hud, write } = screens;
  hud.innerHTML = MARKUP;
  let fading: Animation | undefined;
  // What was last written, so that the page is touched only on a change. The first values can't
  // occur in play and force a first write; `filled` needs -2, because -1 already stands for no
  // carrier.
  let [lives, power, filled] = [-1, -1, -2];

  // The index counts from 0, so arcade index 0 reads as stage 1.
  const modeName = ({ mode, index, level, day }: Battle) =>
    ({
      classic: '',
      arcade: `ARCADE · STAGE ${index + 1}`,
      adv: `ADVENTURE · LEVEL ${level}`,
      daily: `DAILY · ${shortDay(day)}`,
    })[mode];

  function writeLives(battle: Battle): void {
    if (battle.lives === lives) return;
    lives = battle.lives;
    $('lives').innerHTML = lives > 0 ? '<i class="ship"></i>'.repeat(lives) : 'LAST SHIP';
  }

  function writePower(battle: Battle): void {
    if (battle.power === power) return;
    power = battle.power;
    // Full and empty marks add up to MOST_POWER. The power must stay between 0 and that number,
    // since repeat() throws on a negative count.
    $('power').innerHTML = `POWER <b>${'▮'.repeat(power)}</b><span>${'▮'.repeat(MOST_POWER - power)}</span>`;
  }

  function writeCarrier({ carrier }: Battle): void {
    // Percent to one decimal: 333 of 1000 gives 33.3. Rounding also spares writes for changes too
    // small to see. Without a carrier the share is -1, which hides the bar.
    const share = carrier ? Math.round((1000 * clamp(carrier.hp, 0, carrier.max)) / carrier.max) / 10 : -1;
    if (share === filled) return;
    filled = share;
    $('bossBar').hidden = share < 0;
    $('bossFill').style.width = `${Math.max(0, share)}%`;
  }

  return {
    write(battle, shown) {
      if (hud.hidden === shown) hud.hidden = !shown;
      if (!shown) return;
      const isArcade = battle.mode === 'arcade';
      // Modes without a best score get -1 and show nothing, whereas a best of 0 is still shown.
      const best = { classic: saved.best, arcade: saved.arcBest, adv: -1, daily: -1 }[battle.mode];
      write('score', String(battle.score));
      write('best', best < 0 ? '' : `★ ${best}`);
      write('modeName', modeName(battle));
      write('bombs', isArcade ? '' : `✸ NOVA ×${battle.bombs}`);
      $('power').hidden = isArcade;
      writeLives(battle);
      writePower(battle);
      writeCarrier(battle);
    },
    showBanner(headline, subline = '', ms = 1800) {
      write('bannerA', headline);
      write('bannerB', subline);
      const appear = { opacity: 0, scale: '1.25', easing: 'ease-out' };
      // By default 1800 + 400 = 2200 ms, which puts the end of the entrance at 0.07 and the start
      // of the fade at 0.82. The offsets must rise, so ms may not be under 160, or animate()
      // throws.
      const total = ms + 1000 * FADE_S;
      fading?.cancel();
      fading = $('banner').animate(
        [
          appear,
          { opacity: 1, scale: '1', offset: 160 / total },
          { opacity: 1, offset: ms / total },
          { opacity: 0 },
        ],
        total,
      );
    },
    hideBanner: () => fading?.cancel(),
    hold(paused) {
      $('banner').hidden = paused;
      // Acts only on a banner that is in the matching state, so it may be called repeatedly. One
      // that has finished is left alone; play() would start it from the beginning.
      if (fading?.playState === (paused ? 'running' : 'paused')) fading[paused ? 'pause' : 'play']();
    },
  };
}
