// The words at the end of a game.
import { MONTHS, type Screens } from '../three/kit3d.ts';
import { dayName } from './hud.ts';
import type { End, Round } from './round.ts';
import type { Saved } from './saved.ts';

const facts = (...texts: string[]) => texts.map((text) => `<b>${text}</b>`).join('');

/**
 * Classic games return first, whether won or not. The round stores a result before it reports the
 * end, so saved.best and saved.level already count this game, and the button after a won level
 * names the next one to play.
 */
function wordsOf({ mode, game }: Round, { won, isRecord }: End, saved: Saved) {
  if (mode.kind === 'classic') {
    const head = isRecord ? 'NEW BEST!' : 'NO MORE MOVES';
    return { head, score: game.score, row: facts(`BEST ${saved.best}`), again: 'PLAY AGAIN' };
  }
  if (!won) {
    // Adds up one side of all the goals: 3 of 5 and 4 of 4 gems read 7 / 9.
    const sum = (part: 'got' | 'need') => game.goals.reduce((all, goal) => all + goal[part], 0);
    const score = `${sum('got')} / ${sum('need')}`;
    return { head: 'NO MORE MOVES', score, row: facts('GEMS'), again: 'TRY AGAIN' };
  }
  if (mode.kind === 'adv') {
    const head = `LEVEL ${mode.level} COMPLETE!`;
    const row = facts('EVERY GEM GOAL FILLED');
    return { head, score: game.score, row, again: `LEVEL ${saved.level} ▶` };
  }
  // Only a won daily game gets this far.
  const streak = saved.days.streak();
  const row = [`✓ ${dayName(mode.day)}`, ...(streak > 1 ? [`🔥 ${streak} DAYS IN A ROW`] : [])];
  // The day 2027-01-14 gives the text 01, which is index 0 of the months.
  const month = MONTHS[Number(mode.day.slice(5, 7)) - 1]?.toUpperCase();
  const head = isRecord ? `🏆 ${month} TROPHY!` : 'DAILY CHALLENGE DONE!';
  return { head, score: game.score, row: facts(...row), again: '📅 CALENDAR' };
}

export function showEnd(screens: Screens, round: Round, end: End, saved: Saved): void {
  const { again, ...words } = wordsOf(round, end, saved);
  const canRevive = !end.won && !round.game.revived;
  // The button stays in the page between games, so it has to be set at every end, not just hidden
  // once.
  screens.$('revive').hidden = !canRevive;
  screens.$('again').textContent = again;
  const tip = canRevive ? '<p class="tips">One free revive clears the middle of the board</p>' : '';
  screens.gameOver({ ...words, extra: tip });
}
