// What stands round the tubes: the level's name, its moves, tips for beginners, and the buttons.
import { now } from '../base/clock.ts';
import { fadeInOut } from '../shared/paint/motion.ts';
import { write } from '../shared/paint/texts.ts';
import type { ButtonId, Round } from './round.ts';
import { isMystery } from './rules.ts';
import type { Mode } from './saved.ts';
import { shelfHigh } from './shop/fittings.ts';
import { signRect } from './shop/shop.ts';

type Context = CanvasRenderingContext2D;

/**
 * The order counts: drawButtons pairs each entry with the rectangle of the same index in the
 * layout, which makes room for four. The cursor goes on from the tubes, so with 14 tubes Undo is
 * 14 and Menu is 17.
 */
export const BUTTONS: readonly { id: ButtonId; label: string; short: string }[] = [
  { id: 'undo', label: '↶  Undo', short: '↶' },
  { id: 'restart', label: '⟳  Restart', short: '⟳' },
  { id: 'extra', label: '＋  Extra tube', short: '＋ Tube' },
  { id: 'menu', label: '☰  Menu', short: '☰' },
];

/**
 * Seconds that the tips stay, and seconds that the note on the extra tube takes the place of the
 * move count.
 */
const [TIPS_S, EXPLAINED_S] = [6, 1.8] as const;

function nameOf(mode: Mode): string {
  if (mode.kind === 'daily') return `Daily · ${Kit.daily.prettyDay(mode.day)}`;
  return `${mode.kind === 'adv' ? 'Adventure' : 'Level'} ${mode.level}`;
}

/** On the sign under the lamp. */
export function drawHead(c: Context, { mode, game, explainedAt }: Readonly<Round>): void {
  const { x, y, w, h } = signRect();
  const name = nameOf(mode);
  const room = 0.86 * w;
  let size = 0.52 * h;
  c.font = `700 ${size}px ${Kit.FONT}`;
  // The name is measured at full size first, then shrunk in proportion, never enlarged. With room
  // for 300 and a width of 400 the size is multiplied by 0.75.
  size *= Math.min(1, room / c.measureText(name).width);
  Kit.title(c, name, x + w / 2, y + 0.38 * h, size);
  const hidden = game.hid.some(Boolean) ? '  ·  ❓ Mystery tubes' : '';
  const isExplaining = now() - explainedAt < EXPLAINED_S;
  const line = isExplaining ? 'One extra tube a level' : `Moves ${game.moves}${hidden}`;
  const look = { size: 0.235 * h, weight: 600, room, ...(isExplaining && { colour: '#ffd23f' }) };
  write(c, line, x + w / 2, y + 0.765 * h, look);
}

/**
 * Daily puzzles get no tips. Classic has them on levels 1 and 2, the Adventure on those two and on
 * each mystery level.
 */
const isTaught = (mode: Mode) =>
  mode.kind !== 'daily' && (mode.level <= 2 || (mode.kind === 'adv' && isMystery(mode.level)));

/** Between the lowest shelf and the buttons, so that no tube is covered. */
export function drawTips(c: Context, { mode, game, startedAt, layout }: Readonly<Round>): void {
  const age = now() - startedAt;
  // The first move takes the tips away at once, even if their six seconds are not over.
  if (age > TIPS_S || game.moves || !isTaught(mode)) return;
  const how = Kit.touchFirst()
    ? 'Tap a tube, then tap where to pour.'
    : 'Arrows pick a tube, OK lifts it, OK again pours it.';
  const lines = game.hid.some(Boolean)
    ? ['Mystery tubes: each colour shows', 'once the one above it is poured away.']
    : [how, 'One colour in each tube!'];
  const { W, H } = Kit;
  const { top, front } = shelfHigh(H);
  // The free strip runs from the lower edge of the last shelf's front to the upper edge of the
  // buttons.
  const [from, to] = [layout.shelves.at(-1)!.y + top + front, layout.buttons[0]!.y];
  const size = Math.min(0.028 * H, 0.045 * W);
  const line = lines.join(' ');
  c.font = `600 ${size}px ${Kit.UI}`;
  // One line if both sentences fit in 92% of the width, otherwise one below the other. The font
  // must be set before this, as measureText goes by it.
  const shown = c.measureText(line).width < 0.92 * W ? [line] : lines;
  const high = 1.25 * size * shown.length;
  // Where there is little room, over the front of the shelf rather than under the buttons.
  const middle = Math.min(Kit.lerp(from, to, 0.65), to - 0.15 * size - high / 2);
  c.globalAlpha = fadeInOut(age, TIPS_S);
  for (const [index, words] of shown.entries()) {
    const look = { size, weight: 600, colour: '#ffe9a8', room: 0.94 * W };
    // The lines are centred about the middle: a single one has an offset of 0, two have −0.625 and
    // +0.625 of the size.
    write(c, words, W / 2, middle + 1.25 * size * (index - (shown.length - 1) / 2), look);
  }
  // There is no save and restore here, so the alpha is put back by hand, or whatever is painted
  // next would be faded too.
  c.globalAlpha = 1;
}

export function drawButtons(c: Context, { game, layout, cursor }: Readonly<Round>, t: number): void {
  // Keyed by the button's id rather than its place. Undo is dim while there is no move to take
  // back, the extra tube once it has been used.
  const isDim = { undo: !game.history.length, extra: game.extraUsed, restart: false, menu: false };
  for (const [index, { id, label, short }] of BUTTONS.entries()) {
    Kit.button(c, layout.buttons[index]!, layout.isShort ? short : label, {
      focus: cursor === game.tubes.length + index && !Kit.touchFirst(),
      t,
      off: isDim[id],
      // One sign has the room of a word.
      size: layout.isShort ? 22 : 0,
    });
  }
}
