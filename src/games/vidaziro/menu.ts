// The set-up: teams, rounds, skill and words, each a row of choices.
import type { Rect } from '../kit/input.ts';
import { scaledAt } from '../shared/paint/motion.ts';
import { outlined, pill } from '../shared/paint/pills.ts';
import { write } from '../shared/paint/texts.ts';
import type { Game, Match } from './match.ts';
import { drawMask, panel, sprung } from './pieces.ts';
import { entriesOf, ROUNDS, SKILLS } from './rules.ts';
import { tapTarget } from './taps.ts';
import { CATS } from './words.ts';

/**
 * Draws the set-up and turns keys and taps into changes of the match. CHOICES describes the first
 * rows as data, and its indexes are the row numbers; the words and the play button follow with
 * code of their own. menuKey moves the highlight and the choices by keys, while drawMenu paints
 * them from the match and lays down a tap target with each pill. A choice changed either way is
 * saved at once; starting leaves the saving to startGame.
 */
type Context = CanvasRenderingContext2D;

const GOLD = { colour: '#ffc93d', ink: '#3a2200' } as const;
/**
 * Rows 0 to 2 are the choices and row 3 the words. WORDS_ROW follows the length of CHOICES by
 * itself; this number, ROWS and ROW_Y must be changed by hand with it.
 */
const PLAY_ROW = 4;
const ROWS = 5;

interface Choice {
  label: string;
  names: readonly string[];
  /** The widest pill, in units. */
  wide: number;
  at(match: Match): number;
  choose(match: Match, at: number): void;
}

const CHOICES: readonly Choice[] = [
  {
    label: 'Teams',
    names: ['1 (practice)', '2', '3', '4'],
    wide: 3.2,
    // Places count from 0 and teams from 1, so 3 teams sit at place 2.
    at: ({ teams }) => teams - 1,
    choose(match, at) {
      match.teams = at + 1;
    },
  },
  {
    label: 'Rounds',
    names: ROUNDS.map(String),
    wide: 2.2,
    at: ({ roundsIx }) => roundsIx,
    choose(match, at) {
      match.roundsIx = at;
    },
  },
  {
    label: 'Skill',
    names: SKILLS.map(({ name }) => name),
    wide: 3.6,
    at: ({ skill }) => skill,
    choose(match, at) {
      match.skill = at;
    },
  },
];
const WORDS_ROW = CHOICES.length;

const stepCategory = (match: Match, step: number): void => {
  const count = CATS.length + 1;
  // Place 0 is all categories. Adding count keeps the remainder from going negative: a step left
  // from 0 gives count - 1, the last category.
  match.catIx = (match.catIx + step + count) % count;
};

export function menuKey({ match, startGame, saveSetup }: Game, key: string): void {
  const { menuRow } = match;
  if (key === 'ok') {
    startGame();
    return;
  }
  const step = key === 'left' || key === 'up' ? -1 : key === 'right' || key === 'down' ? 1 : 0;
  if (!step) return;
  if (key === 'up' || key === 'down') {
    match.menuRow = (menuRow + step + ROWS) % ROWS;
    Kit.sfx.move();
    return;
  }
  // Must come before the lookup: the play row has no entry in CHOICES either, so left or right
  // would change the category.
  if (menuRow === PLAY_ROW) return;
  const row = CHOICES[menuRow];
  // Choices stop at their ends, while the categories and the rows go round.
  if (row) row.choose(match, Kit.clamp(row.at(match) + step, 0, row.names.length - 1));
  else stepCategory(match, step);
  Kit.sfx.move();
  saveSetup();
}

/** In units from the panel's top: the middles of the rows. */
const ROW_Y = [4.2, 6.05, 7.9, 10.1, 12.75] as const;
const [PANEL_W, PANEL_H] = [21, 16.6] as const;

export function drawMenu(c: Context, t: number, game: Game): void {
  const { match, startGame, saveSetup } = game;
  const { layout, stateT, menuRow, roundsIx, skill, catIx, best } = match;
  const { W, H, u } = layout;
  const isTouch = Kit.touchFirst();
  const box = { w: Math.min(W - u, PANEL_W * u), h: Math.min(H - 0.6 * u, PANEL_H * u) };
  const [px, py] = [(W - box.w) / 2, (H - box.h) / 2 + 0.3 * u];
  const ox = px + 5.2 * u;
  const room = box.w - 6 * u;

  // Makes one tap do what takes several keys: it puts the highlight on the row and changes the
  // choice there.
  const set = (row: number, change: () => void) => () => {
    match.menuRow = row;
    change();
    saveSetup();
    Kit.sfx.move();
  };

  function drawLabel(label: string, row: number, y: number): void {
    const colour = row === menuRow ? '#ffe36b' : '#fff';
    write(c, label, px + 0.9 * u, y, { size: 0.6 * u, weight: 800, align: 'left', colour });
  }

  function drawChoices({ label, names, wide, at, choose }: Choice, row: number): void {
    const y = py + ROW_Y[row]! * u;
    drawLabel(label, row, y);
    const gap = 0.3 * u;
    // Pills shrink when the row is full. With 15 units of room, the four for the teams could have
    // (15 - 0.9) / 4 = 3.5 units each, so their 3.2 stands.
    const w = Math.min(wide * u, (room - (names.length - 1) * gap) / names.length);
    names.forEach((name, place) => {
      const rect: Rect = { x: ox + place * (w + gap), y: y - 0.55 * u, w, h: 1.1 * u };
      pill(c, rect, name, { ...GOLD, on: place === at(match), focus: row === menuRow, t });
      tapTarget(
        rect,
        set(row, () => choose(match, place)),
      );
    });
  }

  const note = { size: 0.44 * u, weight: 600, align: 'left', colour: 'rgba(236,226,255,0.88)' } as const;

  function drawWords(): void {
    const y = py + ROW_Y[WORDS_ROW]! * u;
    drawLabel('Words', WORDS_ROW, y);
    const isOn = menuRow === WORDS_ROW;
    // For 0 this looks up index -1, which is undefined and so shows as all categories.
    const cat = CATS[catIx - 1];
    const rect = { x: ox + u, y: y - 0.55 * u, w: Math.min(9 * u, room - 2.2 * u), h: 1.1 * u };
    pill(c, rect, cat ? `${cat.icon}  ${cat.name}` : '🎭  All categories', {
      ...GOLD,
      on: true,
      focus: isOn,
      t,
    });
    tapTarget(
      rect,
      set(WORDS_ROW, () => stepCategory(match, 1)),
    );
    const mark = { size: 0.6 * u, colour: isOn ? '#ffe36b' : 'rgba(255,255,255,0.5)' };
    write(c, '◀', ox + 0.35 * u, y, mark);
    write(c, '▶', rect.x + rect.w + 0.65 * u, y, mark);
    const words = `${entriesOf(catIx, skill).length} ${skill ? 'words and phrases' : 'simple words'}`;
    write(c, words, ox + u, y + 0.95 * u, { ...note, room });
  }

  function drawPlay(): void {
    const rect = { x: W / 2 - 3.2 * u, y: py + (ROW_Y[PLAY_ROW] - 0.7) * u, w: 6.4 * u, h: 1.4 * u };
    const isOn = menuRow === PLAY_ROW;
    pill(c, rect, "▶  Let's act!", { ...GOLD, on: true, focus: isOn, t });
    tapTarget(rect, startGame);
  }

  scaledAt(c, W / 2, H / 2, sprung(stateT, 0.5), () => {
    // Moves the origin back to the window's corner, so that everything below is given in window
    // coordinates. The tap targets aren't scaled: they lie at their final places from the first
    // frame of the spring.
    c.translate(-W / 2, -H / 2);
    panel(c, { x: px, y: py, ...box }, match, '#ffd23f');
    drawMask(c, t, W / 2 - 7.2 * u, py + 1.4 * u, 0.95 * u, true);
    drawMask(c, t, W / 2 + 7.2 * u, py + 1.4 * u, 0.95 * u, false);
    outlined(c, 'Vid Az Iro', W / 2, py + 1.35 * u, 1.6 * u, { bottom: '#ffb3d9' });
    const how = 'Act the word on the TV - no talking! Your team guesses before time runs out.';
    write(c, how, W / 2, py + 2.9 * u, { size: 0.48 * u, room: box.w - 1.6 * u });
    CHOICES.forEach(drawChoices);
    const y = py + ROW_Y[1] * u;
    // The three pills for the rounds take 3 × 2.2 + 2 × 0.3 = 7.2 units; the note starts just
    // beyond them.
    write(c, `Every team acts ${ROUNDS[roundsIx]} times`, ox + 7.6 * u, y, { ...note, room: room - 7.6 * u });
    write(c, SKILLS[skill]!.tip, ox, py + (ROW_Y[2] + 0.98) * u, { ...note, room: room + 0.4 * u });
    drawWords();
    drawPlay();
    const help = isTouch ? 'Tap to choose' : '▲▼ choose  ·  ◀ ▶ change  ·  OK play  ·  Back for games';
    const foot = py + box.h;
    write(c, help, W / 2, foot - 1.5 * u, { size: 0.46 * u, weight: 600, colour: 'rgba(236,226,255,0.88)' });
    write(c, `★ Best turn: ${best}`, W / 2, foot - 0.7 * u, { size: 0.5 * u, colour: '#ffd23f' });
  });
}
