// The end of a turn, with its words, and the end of the game, with everybody's place.
import { scaledAt } from '../shared/paint/motion.ts';
import { outlined, pill } from '../shared/paint/pills.ts';
import { write } from '../shared/paint/texts.ts';
import { colourOf, type Game, isLastTurn, isPractice, type Match } from './match.ts';
import { panel, scoreStrip, sprung } from './pieces.ts';
import { TEAM_COLORS, teamName } from './rules.ts';
import { tapTarget } from './taps.ts';

type Context = CanvasRenderingContext2D;

/** Seconds until a press counts. */
export const [SUMMARY_S, OVER_S] = [1, 1.2] as const;
/**
 * Words in one column of the summary; two columns fit, so the last 16 words are shown.
 */
const COLUMN = 8;

const points = (count: number) => `${count} ${count === 1 ? 'point' : 'points'}`;

/**
 * The first case that fits wins, so a touch screen never names who is next. The team after the
 * last is the first again: with four teams, (3 + 1) % 4 is 0.
 */
function promptOf(match: Match): string {
  if (Kit.touchFirst()) return 'Tap to continue';
  if (isLastTurn(match)) return 'OK: see the winner';
  const next = isPractice(match) ? 'next round' : teamName((match.team + 1) % match.teams);
  return `OK: next up - ${next}`;
}

/**
 * Paints the panel round its own middle, then the scores, and sets the tap target for this frame.
 * It has to run on every frame: the target keeps the stateT it was made with, and an old one would
 * go on refusing taps.
 */
export function drawSummary(c: Context, { match, afterSummary }: Game): void {
  const { layout, stateT, turn, newBest, team } = match;
  const { W, H, u } = layout;
  const [pw, ph] = [Math.min(W - 1.4 * u, 22 * u), 12.6 * u];
  const log = turn.history.slice(-2 * COLUMN);
  scaledAt(c, W / 2, 0.46 * H, sprung(stateT, 0.45), () => {
    panel(c, { x: -pw / 2, y: -ph / 2, w: pw, h: ph }, match);
    outlined(c, "Time's up!", 0, -ph / 2 + 1.1 * u, 1.4 * u);
    const who = isPractice(match) ? 'You' : teamName(team);
    const colour = Kit.shade(colourOf(match), 0.4);
    const line = `${who} scored ${points(turn.turnScore)}`;
    write(c, line, 0, -ph / 2 + 2.5 * u, { size: 0.9 * u, weight: 800, colour });
    if (newBest) {
      write(c, '★ New best turn! ★', 0, -ph / 2 + 3.4 * u, { size: 0.6 * u, weight: 800, colour: '#ffd23f' });
    }
    // Few words are written larger.
    const step = Math.min(1.2, 6.1 / Math.min(COLUMN, log.length)) * u;
    // Middle of the first row. A row is at most 1.2 u high, as with four words, and shrinks to
    // about 0.76 u for eight or more. With no words the division gives Infinity, which the limit
    // turns into 1.2 too.
    const first = -ph / 2 + 3.95 * u + step / 2;
    // The second column starts at 0.04 of the width, so with two of them a word must end before
    // that; a single column may use nearly the whole panel.
    const room = (log.length > COLUMN ? 0.44 : 0.9) * pw;
    log.forEach(({ type, word }, index) => {
      const got = type === 'got';
      const x = (index < COLUMN ? -0.46 : 0.04) * pw;
      const colour = got ? '#9dffc4' : 'rgba(255,255,255,0.5)';
      const words = `${got ? '✓' : '✗'}  ${word.w}`;
      // The ninth word, index 8, goes back to the first row, now in the right column.
      write(c, words, x, first + step * (index % COLUMN), { size: 0.7 * step, align: 'left', room, colour });
    });
    if (!log.length) write(c, 'No words this time - have another go!', 0, first + u, { size: 0.6 * u });
    // Dim while a press doesn't count yet, then pulsing between 0.5 and 1 as a sign that it does.
    c.globalAlpha = stateT > SUMMARY_S ? 0.75 + 0.25 * Math.sin(5 * stateT) : 0.3;
    write(c, promptOf(match), 0, ph / 2 - 0.85 * u, { size: 0.72 * u, weight: 800, colour: '#ffd23f' });
    c.globalAlpha = 1;
  });
  scoreStrip(c, match);
  tapTarget({ x: 0, y: 0, w: W, h: H }, () => {
    if (stateT > SUMMARY_S) afterSummary();
  });
}

function titleOf(match: Match, winners: readonly number[]): string {
  if (isPractice(match)) return `Practice done: ${points(match.scores[0]!)}!`;
  return winners.length > 1 ? "It's a tie!" : `${teamName(winners[0]!)} wins!`;
}

/**
 * Ranks the teams, paints the panel with its rows and buttons round the middle of the page, and
 * sets a tap target for each button on every frame.
 */
export function drawOver(c: Context, t: number, { match, startGame, toMenu }: Game): void {
  const { layout, stateT, scores, overBtn, best } = match;
  const { W, H, u } = layout;
  const top = Math.max(...scores);
  // The team's number is stored before sorting, since its place in scores is the only thing that
  // tells it. The map makes a new array, so scores keeps its order; equal teams stay in team
  // order.
  const ranked = scores.map((score, team) => ({ score, team })).sort((a, b) => b.score - a.score);
  const winners = ranked.filter(({ score }) => score === top).map(({ team }) => team);
  // A tie has no single team colour and gets a violet of its own.
  const colour = winners.length === 1 ? TEAM_COLORS[winners[0]!]! : '#b388ff';
  // The panel grows by one row of 1.35 u a team: 9.9 u high for two, 12.6 u for four.
  const [pw, ph] = [Math.min(W - 2 * u, 18 * u), (7.2 + 1.35 * scores.length) * u];
  const k = sprung(stateT, 0.5);
  const isReady = stateT > OVER_S;
  scaledAt(c, W / 2, H / 2, k, () => {
    const fill = [Kit.shade(colour, -0.3), Kit.shade(colour, -0.78)] as const;
    panel(c, { x: -pw / 2, y: -ph / 2, w: pw, h: ph }, match, '#ffd23f', fill);
    outlined(c, titleOf(match, winners), 0, -ph / 2 + 1.4 * u, 1.6 * u, { room: pw - u });
    ranked.forEach(({ score, team }, place) => {
      const y = -ph / 2 + (3.3 + 1.35 * place) * u;
      const won = score === top;
      const left = -0.44 * pw;
      Kit.roundRect(c, left, y - 0.58 * u, 0.88 * pw, 1.16 * u, 0.35 * u);
      c.fillStyle = won ? 'rgba(255,210,63,0.28)' : 'rgba(255,255,255,0.08)';
      c.fill();
      c.beginPath();
      c.arc(left + 0.7 * u, y, 0.32 * u, 0, 2 * Math.PI);
      c.fillStyle = TEAM_COLORS[team]!;
      c.fill();
      c.lineWidth = 2;
      c.strokeStyle = '#fff';
      c.stroke();
      const name = `${won && !isPractice(match) ? '🏆 ' : ''}${teamName(team)}`;
      write(c, name, left + 1.4 * u, y, { size: 0.68 * u, weight: 800, align: 'left' });
      write(c, String(score), 0.41 * pw, y, { size: 0.84 * u, font: Kit.FONT, align: 'right' });
    });
    const line = { size: 0.58 * u, weight: 800, colour: '#ffd23f' };
    write(c, `★ Best turn: ${best}`, 0, ph / 2 - 2.75 * u, line);
    const buttons = [
      { label: 'Play again', act: startGame },
      { label: 'Menu', act: toMenu },
    ];
    buttons.forEach(({ label, act }, place) => {
      // The buttons run from -5.45 u to -0.25 u and from 0.25 u to 5.45 u, which centres the pair
      // with a gap of 0.5 u.
      const rect = { x: (place ? 0.25 : -5.45) * u, y: ph / 2 - 1.95 * u, w: 5.2 * u, h: 1.3 * u };
      const isOn = place === overBtn;
      pill(c, rect, label, {
        on: isOn,
        focus: isOn && isReady,
        off: !isReady,
        t,
        colour: '#ffc93d',
        ink: '#3a2200',
      });
      // The pill is drawn in the scaled space of the panel, but taps come in page pixels. So the
      // same scale and shift are applied by hand, and the target follows the button while the
      // panel springs open.
      const onPage = { x: W / 2 + k * rect.x, y: H / 2 + k * rect.y, w: k * rect.w, h: k * rect.h };
      tapTarget(onPage, () => {
        // The target is there from the start but does nothing until OVER_S has passed, so a tap
        // meant for the game can't leave this page at once.
        if (isReady) act();
      });
    });
  });
}
