// The screen at the end of a run: what was reached, and what comes next.
import { MONTHS, type Screens, type Sound3D } from '../three/kit3d.ts';
import type { Battle } from './battle.ts';
import { melody } from './effects.ts';
import { shortDay } from './hud.ts';
import { stars } from './rules.ts';
import type { Saved } from './saved.ts';

/**
 * Makes the function that closes a run: it saves the run, fills the end screen and plays the
 * sound, in one way for a win and in another for everything else. Both ways call saved.keep first,
 * because the bests, the level and the streak they show are read from saved afterwards.
 */
const facts = (...texts: string[]) => texts.map((text) => `<b>${text}</b>`).join('');

/** Keeps what the run brought, and shows it. */
export function makeResults(screens: Screens, saved: Saved, sound: Sound3D): (battle: Battle) => void {
  const { $ } = screens;

  function showLoss(battle: Battle): void {
    const { mode, index, level, score, canRevive } = battle;
    // A run that is revived and lost again comes through here a second time with the same battle.
    const isBest = saved.keep(battle) === 'best';
    const wave = `WAVE ${index + 1}`;
    // All four rows are made and the mode picks one. The index counts from 0, so 4 reads as WAVE
    // 5.
    const row = {
      classic: facts(wave, `BEST ${saved.best}`),
      arcade: facts(`STAGE ${index + 1}`, `BEST ${saved.arcBest}`),
      adv: facts(`LEVEL ${level} · ${wave}`),
      daily: facts(`DAILY · ${wave}`),
    }[mode];
    const isEndless = mode === 'classic' || mode === 'arcade';
    // Set both ways each time, as the button is shared and showWin hides it.
    $('revive').hidden = !canRevive;
    $('again').textContent = isEndless ? 'PLAY AGAIN' : 'TRY AGAIN';
    const extra = canRevive ? '<p class="tips">One free revive: back in with 2 ships</p>' : '';
    screens.gameOver({ head: isBest ? 'NEW BEST!' : 'SHIP LOST', score, row, extra });
    if (isBest) screens.confetti();
    sound.beep(220, 0.5, 'sawtooth', 0.1, 0.5);
  }

  function showWin(battle: Battle): void {
    const { mode, level, day, score } = battle;
    const isTrophy = saved.keep(battle) === 'trophy';
    $('revive').hidden = true;
    if (mode === 'adv') {
      const earned = stars(battle);
      // With 2 earned, stars 1 and 2 are lit and 3 stays dark.
      const lit = [1, 2, 3].map((star) => `<i class="${star <= earned ? 'lit' : ''}">★</i>`).join('');
      // The same level that the button then starts, since a won adventure goes on at saved.level.
      $('again').textContent = `LEVEL ${saved.level} ▶`;
      screens.gameOver({ head: `LEVEL ${level} COMPLETE!`, score, row: `<span class="stars">${lit}</span>` });
    } else {
      // The sixth and seventh characters of the day are its month: '03' becomes 3, then place 2 in
      // the list.
      const month = MONTHS[Number(day.slice(5, 7)) - 1]?.toUpperCase();
      const streak = saved.book.streak();
      const head = isTrophy ? `🏆 ${month} TROPHY!` : 'DAILY MISSION DONE!';
      const row = facts(`✓ ${shortDay(day)}`, ...(streak > 1 ? [`🔥 ${streak} DAYS IN A ROW`] : []));
      $('again').textContent = '📅 CALENDAR';
      screens.gameOver({ head, score, row });
    }
    screens.confetti();
    screens.flash(0.4);
    melody(sound, [660, 880, 1100, 1320], 0.11, 0.25, 'triangle', 0.09, 1.2);
  }

  return (battle) => (battle.state === 'won' ? showWin : showLoss)(battle);
}
