// What stands over the board: score, best, the mode's name, the goals, and the way out.
import { prettyDay, type Screens, TOUCH } from '../three/kit3d.ts';
import { type Hand, MENU } from './hand.ts';
import type { Round } from './round.ts';
import type { Mode } from './rules.ts';
import type { Saved } from './saved.ts';
import { GEM_COLORS } from './shapes.ts';

export const dayName = (day: string): string => prettyDay(day).toUpperCase();

function nameOf(mode: Mode): string {
  if (mode.kind === 'classic') return '';
  return mode.kind === 'adv' ? `ADVENTURE · LEVEL ${mode.level}` : `DAILY · ${dayName(mode.day)}`;
}

/** Returns what brings it up to date: after every change, and it costs nothing without one. */
export function makeHud({ hud, write, $ }: Screens, saved: Saved, leave: () => void) {
  // These elements must exist before the listener below is added and before the returned function
  // writes to them.
  hud.innerHTML = `
    <div id="score"></div>
    <div class="pill" id="best"></div>
    <div class="pill" id="modeName"></div>
    <div id="goals"></div>
    <button class="btn alt" id="menuBtn">☰ MENU</button>`;
  $('menuBtn').addEventListener('click', leave);
  // The texts of the pills that now stand in the page, joined; they tell whether anything has to
  // be built again.
  let shownGoals = '';

  function writeGoals({ game, state }: Round): void {
    const goals = state === 'title' ? [] : game.goals;
    // Shows what is still missing: 3 of 5 gives 2, and a goal that is met or passed gives the
    // tick.
    const texts = goals.map(({ need, got }) => (got < need ? String(need - got) : '✓'));
    if (texts.join() === shownGoals) return;
    shownGoals = texts.join();
    const pills = goals.map(({ g }, index) => {
      const pill = document.createElement('div');
      pill.className = texts[index] === '✓' ? 'pill met' : 'pill';
      pill.style.setProperty('--gem', GEM_COLORS[g] as string);
      pill.textContent = texts[index] as string;
      return pill;
    });
    $('goals').replaceChildren(...pills);
  }

  // Runs on every frame, so the goals are compared as text first and new elements are made only
  // after a change.
  return (round: Round, hand: Hand): void => {
    const { state, mode, game } = round;
    write('score', state === 'title' ? '' : String(game.score));
    write('best', state !== 'title' && mode.kind === 'classic' ? `★ ${saved.best}` : '');
    write('modeName', state === 'title' ? '' : nameOf(mode));
    writeGoals(round);
    $('menuBtn').hidden = state !== 'play';
    // Only keys need the highlight. It goes while a piece is held, as the arrows then move that
    // piece and not the focus.
    $('menuBtn').classList.toggle('focus', hand.focus === MENU && !hand.held && !TOUCH);
  };
}
