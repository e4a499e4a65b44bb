// The sheets in the course of a match: who plays, how a hand went, how the match ended, and whether to give it up.
import { make } from '../../shared/page/elements.ts';
import type { Game } from '../match.ts';
import { type Progress, recordOf, tierOf } from '../progress.ts';
import { type Hand, hasNil, type Result, teamWon } from '../rules.ts';
import { type Seat, type Team, who } from '../seats.ts';
import type { Sound } from '../sounds.ts';
import { avatar, shield } from '../table/cast.ts';
import { type Overlay, pressSoon } from './overlay.ts';

/**
 * One wait for each kind of sheet, handed to pressSoon together with that sheet's only button.
 */
const AUTOMATIC_MS = { versus: 50, summary: 30, end: 30 };

export interface CourseSheets {
  showVS(): void;
  showSummary(results: readonly [Result, Result], winner: Team | undefined): void;
  /** A new match, after a question when one is under way. */
  confirmNew(): void;
}

const signed = (points: number) => (points > 0 ? `+${points}` : String(points));

/**
 * The game is asked for anew whenever a sheet is built or a button is pressed, so no match is held
 * here. The way leads from showVS over one showSummary per hand to showMatchEnd, which is reached
 * only through the last summary's button.
 */
export function makeCourseSheets(
  overlay: Overlay,
  game: () => Game,
  progress: Progress,
  celebrate: { sfx(sound: Sound): void; confetti(): void; clearTrick(): void },
): CourseSheets {
  const { profile } = progress;

  function player(p: Seat): HTMLElement {
    const { m } = game();
    const { name, kind } = who(m, p);
    return make('div', {}, avatar(kind), make('b', {}, name), make('small', {}, `Level ${m.lv[p]}`));
  }

  function showVS(): void {
    const { special, no, target } = game().m;
    // The heading in small letters is also the class name, so a new heading changes the styling
    // hook too.
    const team = (name: string, ...seats: Seat[]) =>
      make(
        'section',
        { className: name.toLowerCase() },
        make('h3', {}, name),
        make('div', {}, ...seats.map(player)),
      );
    // dealHand is handed over as a bare function, so it must work without its game object as this.
    // The same holds for newMatch and giveUp below.
    const deal = overlay.button('Deal the cards', game().dealHand);
    overlay.show({
      title: special ? 'Special Opponent\nMatch!' : `Match ${no}`,
      className: 'versus',
      parts: [
        make('div', { className: 'teams' }, team('Us', 0, 2), make('b', {}, 'VS'), team('Them', 1, 3)),
        make(
          'p',
          {},
          special
            ? 'Tougher opponents. Win for double season points.'
            : `First team to ${target} points wins.`,
        ),
      ],
      buttons: [deal],
    });
    pressSoon(deal, AUTOMATIC_MS.versus);
  }

  // Without a winner the button deals the next hand; with one it leads to the match's end. Bags
  // and totals are read from the match, where scoreHand has already added this hand, so they must
  // not be added again.
  function showSummary(results: readonly [Result, Result], winner: Team | undefined): void {
    const { m, h } = game();
    const row = (team: Team) => {
      const { bid, pts } = results[team];
      const hand = h as Hand;
      // The cells must keep the order of the headings below; the total follows as a sixth, in
      // bold.
      const cells = [
        team ? 'Them' : 'Us',
        `${bid}${hasNil(hand, team) ? ' + nil' : ''}`,
        teamWon(hand, team),
        signed(pts),
        m.bags[team],
      ];
      return make(
        'tr',
        { className: team ? 'them' : 'us' },
        ...cells.map((cell) => make('td', {}, String(cell))),
        make('td', {}, make('b', {}, String(m.scores[team]))),
      );
    };
    // The lines are empty only for a team with neither a bid above 0 nor a nil, hence the
    // fallback.
    const notes = ([0, 1] as const).map((team) =>
      make('p', {}, make('b', {}, team ? 'Them: ' : 'Us: '), results[team].lines.join('. ') || 'No bid'),
    );
    const heads = ['Team', 'Bid', 'Won', 'Points', 'Bags', 'Total'].map((head) => make('th', {}, head));
    const next =
      winner === undefined
        ? overlay.button('Next hand', () => {
            // The table is cleared before the new hand is dealt, so that the old trick doesn't lie
            // under it.
            celebrate.clearTrick();
            game().dealHand();
          })
        : overlay.button('See the result', () => showMatchEnd(winner));
    overlay.show({
      title: `Hand ${m.handNo} results`,
      className: 'summary',
      parts: [
        make('table', {}, make('tr', {}, ...heads), row(0), row(1)),
        make('div', { className: 'notes' }, ...notes),
      ],
      buttons: [next],
    });
    pressSoon(next, AUTOMATIC_MS.summary);
  }

  function showMatchEnd(winner: Team): void {
    // Must come before the tier, season points and level are read, so that they are shown with the
    // gains of this match.
    const { won, xp, pts, promoted, levelUp } = game().endMatch(winner);
    const { scores } = game().m;
    const tier = tierOf(progress.seasonPts());
    const gains = make('p', { className: 'gains' }, `+${xp} XP · +${pts} season points`);
    if (levelUp) gains.append(' · ', make('b', {}, `Level ${levelUp}!`));
    const standing = make(
      'div',
      {},
      make('b', {}, promoted ? `Promoted to ${promoted}!` : `${tier.name} tier`),
      make('small', {}, `${progress.seasonPts()} season points · Level ${progress.level}`),
    );
    const again = overlay.button('Play again', game().newMatch);
    overlay.show({
      title: won ? 'You win the match!' : 'They win this time',
      className: `end ${won ? 'won' : 'lost'}`,
      parts: [
        make('p', { className: 'final' }, `${scores[0]}–${scores[1]}`),
        gains,
        make('div', { className: 'standing' }, shield(tier), standing),
        make('p', {}, `Record: ${recordOf(profile)}`),
      ],
      buttons: [again],
    });
    // A lost match brings season points too and can lift the tier: 790 + 25 = 815 reaches Gold.
    // That earns the cheer, but confetti is for a win alone.
    if (won || promoted) celebrate.sfx('cheer');
    if (won) celebrate.confetti();
    pressSoon(again, AUTOMATIC_MS.end);
  }

  function confirmNew(): void {
    // With no match under way there is nothing to lose, so the new one starts without a question.
    if (!game().isUnderWay) {
      overlay.close();
      game().newMatch();
      return;
    }
    overlay.show({
      title: 'New match?',
      className: 'question',
      parts: [make('p', {}, 'The match you are playing now will end and count as a loss.')],
      buttons: [overlay.button('Keep playing'), overlay.button('Start new match', game().giveUp, false)],
    });
  }

  return { showVS, showSummary, confirmNew };
}
