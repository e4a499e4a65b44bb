// Keyboard and remote: the cursor on the table and on the buttons, and the letters.
import { BACK } from '../shared/page/focus.ts';
import { type Cursor, DOCK, firstCursor, HEAD, kbMove, kbTarget, ROW } from './cursor.ts';
import { pile, samePile } from './deals.ts';
import type { Frame } from './frame.ts';
import { cardPos, HELD_UP, placeOf } from './layout.ts';
import type { Match } from './match.ts';
import { movable } from './rules.ts';
import type { Blip } from './sounds.ts';
import type { Table } from './table.ts';

const ARROWS: Readonly<Record<string, readonly [dx: number, dy: number]>> = {
  ArrowLeft: [-1, 0],
  ArrowRight: [1, 0],
  ArrowUp: [0, -1],
  ArrowDown: [0, 1],
};

/** How far the frame stands off what it shows, its own line included. */
const EDGE = 4;

export interface Remote {
  /** A key that no panel takes. */
  key(event: KeyboardEvent): void;
  /** The cursor shows only while keys are in use. */
  useKeys(on: boolean): void;
  drawCursor(): void;
}

export interface Commands {
  askNew(): void;
  showDaily(): void;
  blip(kind: Blip): void;
}

/** Only the maker's own apps have a place to go back to. */
function leave(): void {
  try {
    globalThis.VizezOzure?.exit();
  } catch {
    // The host's own trouble.
  }
}

export function makeRemote(frame: Frame, match: Match, table: Table, commands: Commands): Remote {
  let kb: Cursor = firstCursor();
  let keys = false;
  const cursor = document.createElement('div');
  cursor.id = 'cursor';
  frame.board.append(cursor);

  const buttonsOf = (row: Cursor['row']) => (row === ROW.head ? HEAD : row === ROW.dock ? DOCK : []);

  function kbButtons(): void {
    const current = keys ? buttonsOf(kb.row)[kb.btn] : undefined;
    for (const id of [...HEAD, ...DOCK]) frame.button(id).classList.toggle('focus', id === current);
  }

  function drawCursor(): void {
    kbButtons();
    const isShown = keys && !buttonsOf(kb.row).length;
    const glides = cursor.classList.contains('on');
    cursor.classList.toggle('on', isShown);
    if (!isShown) return;
    const { layout } = table;
    const { at, index } = kbTarget(match.game, kb);
    const first = index < 0 ? placeOf(layout, at) : cardPos(layout, match.game, at, index);
    const last = at.kind === 'tab' ? Math.max(index, pile(match.game, at).length - 1) : index;
    const foot = last < 0 ? first.y : cardPos(layout, match.game, at, last).y;
    // The stock's cards rise with its height, the frame doesn't.
    const { x, y: rest } = at.kind === 'stock' ? placeOf(layout, at) : first;
    const { held } = match;
    const y = held && samePile(held.from, at) && index >= held.index ? rest - HELD_UP * layout.cw : rest;
    cursor.style.width = `${layout.cw + 2 * EDGE}px`;
    cursor.style.height = `${layout.ch + 2 * EDGE + (at.kind === 'tab' ? foot - first.y : 0)}px`;
    cursor.style.transform = `translate(${x - EDGE}px, ${y - EDGE}px)`;
    // It comes where it is, and glides from there on.
    if (!glides) for (const motion of cursor.getAnimations()) motion.finish();
  }

  function useKeys(on: boolean): void {
    keys = on;
    frame.app.classList.toggle('keys', on);
    drawCursor();
  }

  function kbOk(): void {
    const id = buttonsOf(kb.row)[kb.btn];
    if (id) {
      frame.button(id).click();
      return;
    }
    if (match.isLocked) return;
    const { at, index } = kbTarget(match.game, kb);
    const { held } = match;
    if (held) {
      const { from } = held;
      match.pickUp();
      if (samePile(at, from)) match.smartMove(from, held.index);
      else if (at.kind === 'found' || at.kind === 'tab') {
        if (match.moveCards(from, held.index, at)) return;
        table.shake(from, held.index);
        commands.blip('bad');
      }
    } else if (at.kind === 'stock') match.draw();
    else if (movable(match.game, at, index)) match.pickUp({ from: at, index });
    else commands.blip('bad');
  }

  function goBack(): void {
    if (match.held) match.pickUp();
    else leave();
  }

  const letters: Readonly<Record<string, () => void>> = {
    h: match.hint,
    u: match.doUndo,
    n: commands.askNew,
    d: commands.showDaily,
    a: match.autoFinish,
  };

  return {
    useKeys,
    drawCursor,
    key(event) {
      const { key, repeat } = event;
      const arrow = ARROWS[key];
      const isOk = key === 'Enter' || key === ' ';
      if (arrow || isOk) event.preventDefault();
      if (!keys && (arrow || key === 'Enter')) {
        useKeys(true);
        if (arrow) return;
      }
      if (arrow) {
        kb = kbMove(match.game, kb, ...arrow);
        drawCursor();
      } else if (isOk) {
        // A key held too long must not put down what it has picked up.
        if (!repeat) kbOk();
      } else if (BACK.includes(key)) {
        // The press that has closed a panel may still be held.
        if (!repeat) goBack();
      } else if (event.ctrlKey || event.metaKey) {
        if (key.toLowerCase() === 'z') match.doUndo();
      } else if (!event.altKey) letters[key.toLowerCase()]?.();
    },
  };
}
