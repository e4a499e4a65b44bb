// The column at the left: the viewer's level, the score of the match, and the month's points.
import { MONTHS } from '../../base/days.ts';
import { SIGNS } from '../../shared/page/drawings.ts';
import { drawing, make, write } from '../../shared/page/elements.ts';
import type { Game } from '../match.ts';
import { levelInfo, type Progress, TIERS, tierOf } from '../progress.ts';
import { shield } from './cast.ts';

/**
 * A share above 1 fills the bar and no more: 0.25 gives 25%, 1.3 gives 100%.
 */
export const bar = (share: number): HTMLElement => {
  const fill = make('i');
  fill.style.width = `${100 * Math.min(1, share)}%`;
  return make('div', { className: 'bar' }, fill);
};

export const monthName = (): string => MONTHS[new Date().getMonth()] ?? '';

function levelPanel({ profile }: Progress): Node[] {
  const { level, have, needed } = levelInfo(profile.xp);
  const star = drawing('0 0 24 24', SIGNS.star);
  return [make('h3', { className: 'level' }, star, `Level ${level}`), bar(have / needed)];
}

/**
 * The column's name also gives its class, in small letters. Before the first hand the number may
 * be 0, and the line then still says "Hand 1".
 */
function scorePanel({ m }: Game): Node[] {
  const column = (name: string, team: 0 | 1) =>
    make(
      'div',
      { className: name.toLowerCase() },
      make('h3', {}, name),
      make('b', {}, String(m.scores[team])),
      make('small', {}, `Bags ${m.bags[team]} / 10`),
    );
  return [
    make('div', { className: 'scores' }, column('US', 0), column('THEM', 1)),
    make('p', {}, `Play to ${m.target} · Hand ${Math.max(1, m.handNo)}`),
    ...(m.special ? [make('p', { className: 'special' }, 'Special match')] : []),
  ];
}

function seasonPanel(progress: Progress): Node[] {
  const points = progress.seasonPts();
  const tier = tierOf(points);
  // The tier is looked up by identity, so tierOf has to return the very object from TIERS: a copy
  // would give -1, and the first tier would pass for the next one. After the last tier this is
  // undefined, which means a full bar and the text for the top.
  const next = TIERS[TIERS.indexOf(tier) + 1];
  const names = make('div', {}, make('b', {}, tier.name), make('small', {}, `${monthName()} season`));
  // The bar counts from the tier's own threshold, not from 0: between tiers at 100 and 300, 150
  // points fill 50 / 200, a quarter.
  return [
    make('div', { className: 'season' }, shield(tier), names),
    bar(next ? (points - tier.points) / (next.points - tier.points) : 1),
    make('p', {}, next ? `${points} / ${next.points} to ${next.name}` : `${points} points, top tier`),
  ];
}

/** `goals` shows how many of the day's goals are open. */
export function makeSide(
  stage: HTMLElement,
  game: () => Game,
  progress: Progress,
  goals: HTMLElement,
): () => void {
  // Every panel is filled with the progress; the score asks for the game at each call, so a new
  // match shows without building the column again.
  const panels = [levelPanel, () => scorePanel(game()), seasonPanel].map((fill) => ({
    panel: make('section'),
    fill,
  }));
  stage.append(make('aside', {}, ...panels.map(({ panel }) => panel)));
  return () => {
    for (const { panel, fill } of panels) {
      // Built off the page and compared as a whole. The new section is only a carrier: its
      // children move into the panel that is already there, which keeps its place in the column.
      const made = make('section', {}, ...fill(progress));
      // Only what has changed is painted anew.
      if (!panel.isEqualNode(made)) panel.replaceChildren(...made.childNodes);
    }
    const open = progress.todayGoals().filter(({ done }) => !done).length;
    write(goals, String(open));
    goals.hidden = !open;
  };
}
