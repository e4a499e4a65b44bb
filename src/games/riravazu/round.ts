// A game in play: what the hand holds, the steps of a turn as they are seen, the celebrations, and what is stored when.

import type { Random } from '../base/chance.ts';
import { after, forget, wallNow } from '../base/clock.ts';
import { nearest } from '../base/nearest.ts';
import type { Point } from '../kit/input.ts';
import { secondPress } from '../shared/screens/secondpress.ts';
import { COLOURS, glitter, landed } from './effects.ts';
import { cellThatWay, emptyNear } from './hand.ts';
import { cellPlace, discHeight, type Layout, onBoard, onPage, stepOf } from './layout.ts';
import {
  CELLS,
  coloursAt,
  endTurn,
  type Game,
  newGame,
  nextStep,
  SLOTS,
  type Stack,
  scoreBurst,
} from './rules.ts';
import { ID, readBest, readGame, saveBest, saveGame } from './saved.ts';
import { type Burst, type Busy, burstOn, dropOn, HOP_S, type Hop, hopFrom } from './turn.ts';

/** Seconds that a refusal shakes. */
export const REFUSED_S = 0.3;
const NEVER = Number.NEGATIVE_INFINITY;
/** The place of the button among the slots. */
export const BUTTON = SLOTS;

const SHOUTS = [
  ['Burst!', '#ffd23f'],
  ['Double!', '#3bceac'],
  ['Triple!', '#4ea8de'],
  ['Mega chain!', '#ff9f1c'],
  ['Unstoppable!', '#ff4d6d'],
] as const;

/** `ended` is called when nothing fits on the board any more. */
export function openRound(random: Random, layout: () => Layout, ended: () => void) {
  const stored = readGame(random);
  let game: Game = stored ?? newGame(random);
  let best = readBest();
  let isNewBest = false;
  let isOver = false;
  let busy: Busy | undefined;
  // Cells still to be looked at in this turn. `nextStep` reorders and shortens this array in
  // place, so it must live on from step to step.
  let dirty: number[] = [];

  /** A slot of the tray, or the button. While a stack is held, its slot. */
  let focus = 0;
  // The held stack stays in `game.tray[focus]` until `place`, so putting it back only clears this
  // flag.
  let isHolding = false;
  let cursor = 9;
  /** Kept on the way up and down. */
  let column = CELLS[cursor]!.gx;
  /** Where the held stack is seen, from the middle of the board. */
  let view: Point | undefined;

  // What the drawing needs beyond the game; none of it is stored. `score` here runs after the real
  // one in `update`.
  const seen = {
    score: game.score,
    /** The score swells after a burst. */
    bump: 0,
    /** Seconds of play since the page came up. */
    intro: 0,
    refusedAt: NEVER,
    dealtAt: wallNow(),
    levelAt: NEVER,
    /** When each cell last took a disc. */
    landedAt: CELLS.map(() => NEVER),
  };

  const shout = (words: string, at: Point, color: string, size: number, life: number) =>
    Kit.float(words, at.x, at.y, { color, size, life, big: true });
  const spark = (at: Point, colour: string, count: number, speed: number) => {
    const { R } = layout();
    glitter.burst(at.x, at.y, count, { colour, size: [0.08 * R, 0.2 * R], speed });
  };
  /** The upper face of a disc on the page. */
  const discPoint = (cell: number, index: number, count: number): Point => {
    const { x, y } = cellPlace(cell);
    return onPage(layout(), { x, y: y - discHeight(index, count) });
  };

  function refuse(): void {
    seen.refusedAt = wallNow();
    Kit.sfx.nope();
  }

  const firstFull = () => game.tray.findIndex(Boolean);

  // Leaves the best score alone and stores the new game at once. `seen` is changed in place
  // because others hold the same object. `restart` is a constant declared further down, so this
  // can run only after `openRound` has got there.
  function begin(): void {
    forget();
    restart.forget();
    game = newGame(random);
    [busy, dirty, isOver, isNewBest] = [undefined, [], false, false];
    [isHolding, focus] = [false, 0];
    Object.assign(seen, { score: 0, dealtAt: wallNow(), landedAt: CELLS.map(() => NEVER) });
    saveGame(game);
  }

  // ---- A turn ----

  function startBurst(cell: number): void {
    const { R, cx, cy, score: panel, font, wide } = layout();
    const burst = burstOn(game.cells, cell);
    // Points count when the burst starts, not as its discs pop. `place` set the chain to 0 and
    // this call raises it first, so it is at least 1 below. A second burst of 12 discs gives 24.
    const points = scoreBurst(game, burst.discs.length);
    const { chain, score } = game;
    const ink = COLOURS[burst.colour]!;
    const place = cellPlace(cell);
    const over = onPage(layout(), { x: place.x, y: place.y - 1.2 });
    busy = burst;
    seen.bump = 1;
    const [words, shade] = SHOUTS[Math.min(chain, SHOUTS.length) - 1]!;
    Kit.float(`+${points}`, over.x, over.y, { color: ink, size: 0.75 * R });
    shout(words, { x: cx, y: cy - 3.4 * R }, shade, R * (0.8 + 0.08 * Math.min(chain, 4)), 1.2);
    Kit.light(over.x, over.y, ink, { w: 5 * R, life: 0.45 });
    Kit.sfx.clear(1, chain);
    Kit.shake(3 + 2 * chain, 0.25);
    if (score <= best) return;
    // Shouted once a game, and not when there was no best score before. The score itself is stored
    // with each burst that raises it.
    if (!isNewBest && best > 0) {
      isNewBest = true;
      const y = wide ? cy + 1.6 * R : panel.y + panel.h + 1.2 * font;
      const at = { x: panel.x + panel.w / 2, y };
      shout('New best!', at, '#ffd23f', 1.2 * font, 1.6);
    }
    best = score;
    saveBest(best);
    Kit.record(ID, best);
  }

  // Asks for one step at a time, since each step changes the cells that the next one depends on.
  function goOn(): void {
    const step = nextStep(game.cells, dirty);
    if (step?.kind === 'hop') busy = hopFrom(game.cells, step.from, step.to);
    else if (step) startBurst(step.cell);
    else finishTurn();
  }

  function celebrate(): void {
    const { R, cx, cy, font } = layout();
    const { level } = game;
    shout(`Level ${level}!`, { x: cx, y: cy - 1.2 * R }, '#7fe3ff', 1.1 * R, 1.8);
    Kit.light(cx, cy - R, '#ffe6a8', { w: 12 * R, life: 0.5 });
    seen.levelAt = wallNow();
    after(0.15, () => {
      Kit.sfx.win();
      Kit.confetti(70);
    });
    // Level 2 has 4 colours against 3, so the fourth is announced; level 7 has 8 like level 6, and
    // nothing is said.
    const colours = coloursAt(level);
    if (colours === coloursAt(level - 1)) return;
    shout('New colour unlocked', { x: cx, y: cy + 0.2 * R }, COLOURS[colours - 1]!, 1.3 * font, 1.8);
  }

  // `level` and `tray` are taken before `endTurn` changes them. It puts a new array in the tray
  // only when it deals, so comparing the two arrays tells of a deal.
  function finishTurn(): void {
    const { level, tray } = game;
    const isFull = endTurn(game, random);
    if (game.level > level) celebrate();
    if (game.tray !== tray) seen.dealtAt = wallNow();
    if (!game.tray[focus]) focus = Math.max(0, firstFull());
    if (isFull) {
      isOver = true;
      ended();
      Kit.record(ID, best);
      after(0.4, Kit.sfx.over);
    }
    // Apart from the start of a game nothing else stores it, so a page closed in mid-turn comes
    // back with the stack not yet placed.
    saveGame(isFull ? null : game);
  }

  // A disc joins the stack as it lands, `HOP_S` after its own start. `done` keeps it from landing
  // twice, and a slow frame can land several, in their order.
  function landDiscs({ discs, to, colour, t }: Hop): void {
    for (const [k, disc] of discs.entries()) {
      if (disc.done || t < disc.at + HOP_S) continue;
      disc.done = true;
      const stack = game.cells[to]!;
      stack.push(colour);
      seen.landedAt[to] = wallNow();
      spark(discPoint(to, stack.length - 1, stack.length), COLOURS[colour]!, 2, 0.5);
      landed(k);
    }
  }

  function popDiscs({ discs, cell, colour, count, t }: Burst): void {
    for (const disc of discs) {
      if (disc.done || t < disc.at) continue;
      disc.done = true;
      const at = discPoint(cell, disc.index, count);
      Kit.burst(at.x, at.y, COLOURS[colour]!, 3, 0.7);
      spark(at, COLOURS[colour]!, 2, 0.8);
    }
  }

  function land(cell: number): void {
    Kit.sfx.drop();
    seen.landedAt[cell] = wallNow();
    spark(onPage(layout(), cellPlace(cell)), '#fff4d0', 5, 0.45);
    dirty = [cell];
  }

  function runStep(step: Busy, dt: number): void {
    step.t += dt;
    if (step.kind === 'hop') landDiscs(step);
    else if (step.kind === 'burst') popDiscs(step);
    // The discs are seen to before the end is checked, so the last ones are not lost in the final
    // frame. `busy` is cleared before `goOn`, which sets the next step; the other way round would
    // wipe that out.
    if (step.t < step.end) return;
    if (step.kind === 'drop') land(step.cell);
    busy = undefined;
    goOn();
  }

  // ---- The hand ----

  /** Answers whether the stack is in the hand. */
  function lift(slot: number): boolean {
    if (busy || isOver) return false;
    const to = game.tray[slot] ? emptyNear(game.cells, cursor) : -1;
    if (game.tray[slot]) focus = slot;
    if (to < 0) {
      refuse();
      return false;
    }
    cursor = to;
    column = CELLS[to]!.gx;
    isHolding = true;
    const { slots, R } = layout();
    view = onBoard(layout(), { x: slots[slot]!.x, y: slots[slot]!.y - 0.6 * R });
    Kit.sfx.pick();
    return true;
  }

  function putBack(): void {
    isHolding = false;
    Kit.sfx.move();
  }

  function place(): void {
    if (!isHolding || busy || isOver) return;
    if (game.cells[cursor]!.length) {
      refuse();
      return;
    }
    const { x, y } = cellPlace(cursor);
    game.cells[cursor] = game.tray[focus]!;
    game.tray[focus] = null;
    game.chain = 0;
    isHolding = false;
    busy = dropOn(cursor, view ?? { x, y: y - 1 });
    view = undefined;
    // After the last stack of the tray there is none, and the focus stays on its empty slot until
    // `finishTurn` has dealt.
    const next = firstFull();
    if (next >= 0) focus = next;
  }

  function steer(key: string): void {
    const to = cellThatWay(cursor, key, column);
    if (to === undefined) {
      if (key === 'down') putBack();
      return;
    }
    cursor = to;
    if (key === 'left' || key === 'right') column = CELLS[to]!.gx;
    Kit.sfx.move();
  }

  function moveFocus(key: string): void {
    const { slots, button } = layout();
    // The button comes last, at index 3, which is `BUTTON`.
    const places = [...slots, { x: button.x + button.w / 2, y: button.y + button.h / 2 }];
    const isEmpty = (item: number) => item !== BUTTON && !game.tray[item];
    const first = firstFull();
    // During a turn the focus may stand on an emptied slot; then the way starts from the first
    // full one, or from the button.
    const at = !isEmpty(focus) ? focus : first < 0 ? BUTTON : first;
    const to = nearest(places, at, key, { sideWeight: 3, isOff: isEmpty });
    // A real move also withdraws the question about a restart. With nowhere to go, up lifts the
    // stack, just as down in `steer` puts it back.
    if (to !== at) {
      focus = to;
      restart.forget();
      Kit.sfx.move();
    } else if (key === 'up' && focus !== BUTTON) lift(focus);
  }

  const restart = secondPress(() => {
    begin();
    Kit.sfx.pick();
  });

  function lead(dt: number): void {
    const { x, y } = cellPlace(cursor);
    const count = game.cells[cursor]!.length;
    const aim = { x, y: y - 0.95 - (count ? count * stepOf(count) + 0.4 : 0) };
    // Closes 0.3 of the gap in a sixtieth of a second; the limit of 1 keeps a slow frame from
    // going past the aim.
    const k = Math.min(1, 18 * dt);
    view = view ? { x: Kit.lerp(view.x, aim.x, k), y: Kit.lerp(view.y, aim.y, k) } : aim;
  }

  // `readGame` deals when the stored tray is empty, so there is a full slot to find.
  if (stored) focus = firstFull();
  else saveGame(game);
  if (best > 0) Kit.record(ID, best);

  return {
    seen,
    // Getters, because `begin` and the turn replace these variables; `seen` is never replaced and
    // goes out as it is.
    get game(): Readonly<Game> {
      return game;
    },
    get best() {
      return best;
    },
    get isNewBest() {
      return isNewBest;
    },
    get busy(): Readonly<Busy> | undefined {
      return busy;
    },
    get focus() {
      return focus;
    },
    get cursor() {
      return cursor;
    },
    get view() {
      return view;
    },
    /** The stack in the hand. */
    held: (): Stack | undefined => (isHolding ? (game.tray[focus] ?? undefined) : undefined),
    /** When the panel at the end comes up, on the wall's clock. */
    get isOver() {
      return isOver;
    },
    isAsking: restart.isAsking,
    pressButton: restart.press,
    lift,
    place,
    putBack,
    steer,
    moveFocus,
    // The stack has to leave the hand here: `held` reads the slot in focus, and the button is not
    // one.
    focusButton(): void {
      isHolding = false;
      focus = BUTTON;
    },
    /** The stack in the hand goes over that cell. */
    point(cell: number): void {
      cursor = cell;
      column = CELLS[cell]!.gx;
    },
    begin,
    update(dt: number): void {
      seen.intro += dt;
      const left = game.score - seen.score;
      // Covers a share of the gap that grows with the frame time, and jumps the last half point,
      // which would otherwise never quite close.
      seen.score += Math.abs(left) < 0.5 ? left : left * Math.min(1, 8 * dt);
      seen.bump = Math.max(0, seen.bump - 3 * dt);
      if (isHolding) lead(dt);
      if (busy) runStep(busy, dt);
    },
  };
}

export type Round = ReturnType<typeof openRound>;
