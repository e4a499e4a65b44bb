// Dovi Davu: four colours race their pins round the board and home. Joins the match, its keys and its look.
import type { Point } from '../kit/input.ts';
import { outlined } from '../shared/paint/pills.ts';
import { write } from '../shared/paint/texts.ts';
import { type Outcome, openOutcome } from '../shared/screens/outcome.ts';
import { type Screen, startScreens } from '../shared/screens/screens.ts';
import { openWins } from '../shared/seats/wins.ts';
import { paintPlace } from './carpet.ts';
import { place } from './effects.ts';
import { type Layout, layOut } from './layout.ts';
import { drawMarks } from './marks.ts';
import { openMatch } from './match.ts';
import { drawMedal } from './medals.ts';
import { openMenu } from './menu.ts';
import { drawPeople, drawRoom, type State, updatePeople } from './people.ts';
import { drawPin, drawPins, pinPoint } from './pins.ts';
import { NAMES, TINTS } from './rules.ts';

/**
 * Runs the game on top of one match: it turns keys and taps into rolls and moves, draws board,
 * pins, people and texts, and shows the outcome panel. `play` holds the match and calls `ended`
 * when it is over; `ending` then takes over input and stops the match until `start` or the menu
 * clears it. The menu and the game are two screens that share the same match and the same
 * `drawGame`. `layout` is filled by `relayout`, which has to run before anything is drawn or
 * tapped.
 */
type Context = CanvasRenderingContext2D;

const ID = 'homerace';
const GOLD = '#ffd23f';
const wins = openWins(ID);
const play = openMatch(Math.random, ended);
/**
 * `match` is read through this one reference everywhere below, so a new game has to change the
 * object in place.
 */
const { match, isPerson, labelOf } = play;
let layout: Layout;
/**
 * Set only while the outcome is shown. Whether it is set decides who gets keys and taps.
 */
let ending: Outcome | undefined;

function relayout(W: number, H: number): void {
  // The new layout has to be there first: both calls below work from it.
  layout = layOut(W, H);
  place(layout);
  paintPlace(layout, W, H);
}

function start(people: number): void {
  // Cleared before the new game starts, or the old panel would go on catching the keys.
  ending = undefined;
  play.start(people);
  screens.show('play');
}

// ---- The end ----

function titleOf(winner: number): string {
  if (!isPerson(winner)) return `${NAMES[winner]} wins`;
  return match.people === 1 ? 'You win!' : `${labelOf(winner)} wins!`;
}

/** In which place who came in, from this upper edge on. */
function drawRanks(c: Context, middle: number, top: number, u: number): void {
  for (const [place, colour] of match.ranks.entries()) {
    // Rows are 0.88 apart and 0.78 high. The fourth has its middle at 3.06 and ends at 3.45, just
    // within the 3.5 that `ended` asks for.
    const y = top + (0.42 + 0.88 * place) * u;
    const [left, right] = [middle - 3.7 * u, middle + 3.7 * u];
    Kit.roundRect(c, left, y - 0.39 * u, right - left, 0.78 * u, 0.24 * u);
    c.fillStyle = place ? 'rgba(255,255,255,0.1)' : 'rgba(255,210,63,0.28)';
    c.fill();
    if (place < 3) drawMedal(c, place, left + 0.6 * u, y, 0.56 * u);
    else write(c, '4th', left + 0.6 * u, y, { size: 0.32 * u });
    // The pin is placed by its foot, so it goes below the middle of the row.
    drawPin(c, colour, left + 1.4 * u, y + 0.3 * u, 0.47 * u);
    const words = { size: 0.38 * u, font: Kit.FONT };
    write(c, labelOf(colour), left + 1.9 * u, y, { ...words, align: 'left' });
    const colours = { ...words, align: 'right', colour: Kit.shade(TINTS[colour]!, 0.45) } as const;
    write(c, NAMES[colour]!, right - 0.4 * u, y, colours);
  }
}

function ended(): void {
  const [winner = 0, ...rest] = match.ranks;
  const cheers = isPerson(winner);
  const tint = TINTS[winner]!;
  // The win is added before the panel is built, because the panel's line reads the count. A person
  // in second or third place gets a chime, and only otherwise the sound for a lost game.
  if (cheers) {
    wins.add();
    Kit.confetti(160);
    Kit.sfx.win();
  } else if (rest.slice(0, 2).some(isPerson)) Kit.sfx.chime();
  else Kit.sfx.over();
  ending = openOutcome({
    outcome: cheers ? 'won' : 'over',
    title: titleOf(winner),
    look: {
      fill: [Kit.shade(tint, -0.35), Kit.shade(tint, -0.8)],
      letters: { bottom: cheers ? GOLD : Kit.shade(tint, 0.45) },
      ...(cheers && { rays: Kit.shade(tint, 0.5) }),
    },
    lines: [{ words: `★ Wins: ${wins.count}`, isNew: true }],
    more: { high: 3.5, draw: drawRanks },
    ready: 1.4,
    // Keeps the number of people; the other button goes back to the menu to change it.
    again: () => start(match.people),
    other: 'change players',
    menu() {
      ending = undefined;
      play.clear();
      screens.show('menu');
    },
  });
}

// ---- The game ----

function key(key: string, repeat: boolean): void {
  // A key that is still held after the roll doesn't choose the pin.
  if (!isPerson(match.turn) || (key === 'ok' && repeat)) return;
  if (match.phase === 'roll' && key === 'ok') play.roll();
  // Arrow keys count only while there is a choice. OK does two jobs, and the phase tells which.
  if (match.phase !== 'pick') return;
  if (key === 'ok') play.move(match.at);
  else if (key === 'left' || key === 'up') play.step(-1);
  else if (key === 'right' || key === 'down') play.step(1);
}

function tap(p: Point): void {
  if (!isPerson(match.turn)) return;
  if (match.phase === 'roll') {
    // The player's own corner or the board will do; a tap on another seat doesn't roll.
    if (Kit.hit([layout.seats[match.turn]!, layout.board], p) >= 0) play.roll();
  } else if (match.phase === 'pick') {
    const far = (pin: number) => {
      const { x, y } = pinPoint(layout, play, match.turn, pin);
      // The foot is 0.3 cells below the middle of its square, so this measures from about the
      // middle of the square.
      return Math.hypot(p.x - x, p.y - (y - 0.25 * layout.cell));
    };
    // Without a start value this throws on an empty list, so the pick phase needs at least one
    // movable pin. At equal distance the earlier pin stays.
    const nearest = match.movable.reduce((best, pin) => (far(pin) < far(best) ? pin : best));
    // A tap further off than this moves nothing, so a stray touch doesn't cost the turn.
    if (far(nearest) < 0.8 * layout.cell) play.move(nearest);
  }
}

/** Whose turn it is, and what can be done. */
function status(): readonly [string, string] {
  const { turn, phase, dice, people } = match;
  if (!isPerson(turn)) {
    const isRolling = phase === 'roll' || phase === 'rolling';
    return [`${NAMES[turn]} (TV)`, isRolling ? 'is rolling…' : 'is moving…'];
  }
  const touch = Kit.touchFirst();
  const whose = `${people === 1 ? 'Your' : `${labelOf(turn)}'s`} turn`;
  if (phase === 'roll') return [whose, touch ? 'Tap to roll' : 'Press OK to roll'];
  if (phase === 'pick')
    return [`You rolled ${dice}`, touch ? 'Tap a glowing pin' : '◀ ▶ pick a pin · OK move'];
  // In the other phases nothing can be done, and the second line stays empty.
  return [whose, phase === 'rolling' ? 'Rolling…' : ''];
}

/** The game's name at the left and the news at the right; in a tall window only the news, below the board. */
function drawTexts(c: Context, isOn: boolean): void {
  const { board, seats, cell, wide, unit } = layout;
  const [line, more] = isOn ? status() : ['', ''];
  const colour = Kit.shade(TINTS[match.turn]!, 0.5);
  if (!wide) {
    // Empty parts are dropped, so no lone dot is left over.
    const words = [line, more].filter(Boolean).join(' · ');
    const below = board.y + board.h + 1.02 * cell;
    write(c, words, Kit.W / 2, below, { size: 0.62 * cell, font: Kit.FONT, colour, room: 0.94 * Kit.W });
    return;
  }
  const [red, green, , blue] = seats as [Layout['board'], Layout['board'], Layout['board'], Layout['board']];
  const middle = (red.y + red.h + blue.y) / 2;
  // The title has to fit between the red and the blue seat: with a gap of 200 and a unit of 1 it
  // is 56 high, and 72 is the most at that unit.
  const size = Math.min(72 * unit, 0.28 * (blue.y - red.y - red.h));
  const left = red.x + 0.53 * red.w;
  const title = { top: '#fff6c2', bottom: '#ffb703', room: 0.76 * red.w };
  outlined(c, 'DOVI DAVU', left, middle - 0.5 * size, size, title);
  write(c, `★ Wins: ${wins.count}`, left, middle + 0.46 * size, { size: 0.52 * size, colour: GOLD });
  const foot = { size: 24 * unit, colour: 'rgba(226,216,255,0.72)' };
  write(c, 'Back for games', left, middle + 1.36 * size, foot);
  const right = green.x + 0.47 * green.w;
  const room = 0.84 * green.w;
  outlined(c, line, right, middle - 0.3 * size, 0.8 * size, { bottom: colour, room });
  write(c, more, right, middle + 0.7 * size, { size: 0.54 * size, room });
}

function drawGame(c: Context, state: State, t: number): void {
  drawRoom(c, layout, play, state);
  drawMarks(c, layout, play, state === 'on', t);
  drawPins(c, layout, play, state === 'on', t);
  // At the end the people are left out here, because `drawOver` draws them above the panel.
  if (state !== 'over') drawPeople(c, layout, play, state, t);
}

const menu = openMenu({
  wins: () => wins.count,
  start,
  people: () => match.people,
  // Writes into the shared match, so the board behind the menu shows the new number at once.
  seat: (people) => Object.assign(match, { people }),
  behind: (c, t) => drawGame(c, 'menu', t),
  update: (dt) => updatePeople(play, false, dt),
});
const game: Screen = {
  key(pressed, repeat) {
    if (ending) ending.key(pressed, repeat);
    else key(pressed, repeat);
  },
  down: (p) => (ending ? ending.down(p) : tap(p)),
  update(dt) {
    // The match can end within this very call. The line below reads `ending` afterwards, so the
    // people learn of it in the same step.
    if (!ending) play.update(dt);
    updatePeople(play, ending !== undefined, dt);
  },
  draw(c, t) {
    drawGame(c, ending ? 'over' : 'on', t);
    drawTexts(c, !ending);
  },
  drawOver(c, t) {
    if (!ending) return;
    ending.draw(c, t);
    // The panel leaves them room: they stand in the light.
    drawPeople(c, layout, play, 'over', t);
  },
};

Kit.onResize(relayout);
/**
 * `start` and the panel's menu button use `screens`, so neither may run before this line.
 */
const screens = startScreens({ menu, play: game }, 'menu', () => {});
if (wins.count) Kit.record(ID, wins.count);
