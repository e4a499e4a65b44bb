// Zavid Irazi: pieces go onto a board, and full lines burst. The screens, and what keys and pointer do on them.
import type { Pointer } from '../kit/input.ts';
import { cardRects, dailyCard, drawMenu, type ModeCard } from '../shared/menu.ts';
import { drawSpeaker, pressSpeaker } from '../shared/speaker.ts';
import { write } from '../shared/texts.ts';
import { clearBlocks, drawBlock, drawGem, drawPiece } from './blocks.ts';
import { boardView } from './board.ts';
import { chipAt, drawEnd, drawHud, endTexts } from './hud.ts';
import { endRects, type Layout, layOut } from './layout.ts';
import {
  type Drop,
  fits,
  fitsAnywhere,
  type Game,
  lines,
  N,
  type Piece,
  place as placePiece,
  places,
  revive as reviveGame,
  shapeOf,
} from './rules.ts';
import { chancesFor, freshGame, type Mode, openProgress, resumedGame, saveGame } from './saved.ts';
import { COLORS } from './shapes.ts';

type Context = CanvasRenderingContext2D;
type Screen = 'menu' | 'calendar' | 'play';
type EndButton = 'next' | 'calendar' | 'revive' | 'again' | 'menu';

const KINDS = ['classic', 'adv', 'daily'] as const;
const WORDS = ['Good!', 'Great!', 'Excellent!', 'Amazing!', 'Unbelievable!'] as const;
const GREY = '#6b6680';
const HINT_S = 5;
const REFUSED_S = 0.3;
/** A piece rides this many cells above the finger. */
const LIFT = 1.8;
/** Seconds after the drop until the panel comes up, and then until its buttons can be pressed. */
const PANEL = { won: { after: 0.9, ready: 0.5 }, over: { after: 0.6, ready: 0.8 } } as const;

const progress = openProgress();
const view = boardView();
const calendar = Kit.daily.calendar({
  book: progress.book,
  title: 'Daily challenge',
  accent: ['#ffd23f', '#ff9f1c'],
  panel: ['#43209a', '#1b0b52'],
  onPlay: (day) => play({ kind: 'daily', day }),
  onClose: () => {
    screen = 'menu';
  },
});

let screen: Screen = 'menu';
let menuIx = 0;
let time = 0;
let layout: Layout = layOut(Kit.W, Kit.H);
let mode: Mode = { kind: 'classic' };
let game: Game | undefined;

// ---- The remote's place, and the piece in hand ----

let onBoard = false;
let menuFocus = false;
let sel = 0;
let pos = { row: 2, column: 2 };
let drawnPos = { ...pos };
let drag: { slot: number; x: number; y: number; touch: boolean } | undefined;
let refusedAt = Number.NEGATIVE_INFINITY;

// ---- What is only seen ----

let shown = 0;
let bump = 0;
let dealtAt = 0;
let introAt = 0;
let newBest = false;
/** The end of the game: when its panel comes up, and which button is highlighted. */
let end: { at: number; panelAt: number; trophy: boolean; focus: number } | undefined;

const isOn = () => game !== undefined && !game.over && !game.won;
const pieceAt = (slot: number): Piece | undefined => {
  const piece = game?.tray[slot];
  return piece?.used ? undefined : piece;
};
const firstSlot = () => Math.max(0, game?.tray.findIndex(({ used }) => !used) ?? 0);

function toTray(): void {
  onBoard = false;
  menuFocus = false;
  sel = firstSlot();
}

// ---- Starting and leaving ----

function enter(next: Mode, opened: Game, isResumed: boolean): void {
  mode = next;
  game = opened;
  screen = 'play';
  shown = opened.score;
  bump = 0;
  newBest = false;
  drag = undefined;
  dealtAt = time;
  introAt = isResumed ? Number.NEGATIVE_INFINITY : time;
  end = opened.over ? { at: time, panelAt: time, trophy: false, focus: 0 } : undefined;
  view.reset(opened, isResumed || mode.kind === 'classic' ? undefined : time);
  toTray();
  Kit.sfx.pick();
}

function start(next: Mode): void {
  const fresh = freshGame(next);
  saveGame(next, fresh);
  enter(next, fresh, false);
}

function play(next: Mode): void {
  const resumed = resumedGame(next);
  if (resumed) enter(next, resumed, true);
  else start(next);
}

const playClassic = () => play({ kind: 'classic' });
const playAdventure = () => play({ kind: 'adv', level: progress.level() });

function retry(): void {
  start(mode.kind === 'adv' && game?.won ? { kind: 'adv', level: progress.level() } : mode);
}

function toMenu(): void {
  if (game) saveGame(mode, game);
  menuIx = KINDS.indexOf(mode.kind);
  screen = 'menu';
  drag = undefined;
  progress.report();
  Kit.sfx.move();
}

// ---- Drops ----

const middle = () => ({ x: layout.bx + layout.B / 2, y: layout.by + layout.B / 2 });

function cheer({ lines: count, game: { combo } }: Drop): void {
  const { x, y } = middle();
  Kit.sfx.clear(count, combo);
  Kit.shake(count === 1 ? 3 : 6 + 3 * count, 0.25 + 0.06 * count);
  const word = WORDS[Math.min(count, WORDS.length) - 1] ?? '';
  Kit.float(word, x, y - 0.5 * layout.cs, { size: layout.cs, big: true });
  if (combo >= 2) {
    const colour = '#ff9f5a';
    Kit.float(`Combo ×${combo}`, x, y + 0.6 * layout.cs, { size: 0.6 * layout.cs, color: colour, big: true });
  }
}

function finish(trophy: boolean): void {
  if (!game) return;
  const { after } = game.won ? PANEL.won : PANEL.over;
  end = { at: time, panelAt: time + after, trophy, focus: 0 };
  if (game.won) {
    setTimeout(() => {
      Kit.sfx.win();
      Kit.confetti(trophy ? 200 : 140);
    }, 600);
  } else setTimeout(Kit.sfx.over, 500);
}

function refuse(): boolean {
  refusedAt = time;
  Kit.sfx.nope();
  return false;
}

function place(slot: number, row: number, column: number): boolean {
  const piece = pieceAt(slot);
  const drop = game && placePiece(game, slot, row, column, chancesFor(mode));
  if (!drop || !piece || !game) return refuse();
  const { w, h, cells } = shapeOf(piece);
  const { cs, bx, by } = layout;
  const centre = { row: row + h / 2 - 0.5, column: column + w / 2 - 0.5 };
  if (drop.game.dealN > game.dealN) dealtAt = time;
  game = drop.game;
  bump = 1;

  view.landed(
    cells.map(([down, right]) => [row + down, column + right]),
    time,
  );
  const colour = COLORS[piece.colour] ?? GREY;
  view.burst(
    drop.bursts,
    () => colour,
    (cell) => 0.03 * Math.hypot(cell.row - centre.row, cell.column - centre.column),
    time,
  );
  Kit.sfx.drop();
  Kit.float(`+${drop.points}`, bx + (centre.column + 0.5) * cs, by + (centre.row + 0.5) * cs, {
    size: 0.55 * cs,
  });
  if (drop.lines) cheer(drop);
  if (drop.isClear) {
    setTimeout(() => {
      const { x, y } = middle();
      Kit.sfx.win();
      Kit.confetti(80);
      Kit.float('Board clear! +300', x, y + 1.6 * cs, { size: 0.6 * cs, big: true });
    }, 350);
  }
  if (mode.kind === 'classic') {
    const hadBest = progress.best() > 0;
    if (progress.scored(game.score) && hadBest && !newBest) {
      newBest = true;
      Kit.float('New best!', layout.score.x, layout.score.y + 60, { color: '#7dffb0' });
    }
    if (game.over) progress.report();
  }
  if (game.won) finish(progress.won(mode, game.score));
  else if (game.over) finish(false);
  saveGame(mode, game);
  toTray();
  return true;
}

function revive(): void {
  const before = game;
  const next = before && reviveGame(before, chancesFor(mode));
  if (!before || !next) return;
  game = next;
  end = undefined;
  dealtAt = time;
  const gone = before.grid.flatMap((cells, row) =>
    cells.flatMap((colour, column) =>
      colour >= 0 && next.grid[row]?.[column] === -1 ? [{ row, column }] : [],
    ),
  );
  view.burst(
    gone,
    ({ row, column }) => COLORS[before.grid[row]?.[column] ?? 0] ?? GREY,
    ({ row, column }) => 0.04 * (Math.abs(row - 3.5) + Math.abs(column - 3.5)),
    time,
  );
  Kit.sfx.clear(4, 2);
  Kit.shake(10, 0.4);
  const { x, y } = middle();
  Kit.float('Revived!', x, y, { size: layout.cs, big: true, color: '#7dffb0' });
  if (game.over) finish(false);
  saveGame(mode, game);
  toTray();
}

// ---- The end panel ----

function endButtons(): { id: EndButton; label: string }[] {
  if (!game) return [];
  const menu = { id: 'menu', label: '☰  Menu' } as const;
  if (game.won && mode.kind === 'adv') return [{ id: 'next', label: `Level ${progress.level()}  ▶` }, menu];
  if (game.won) return [{ id: 'calendar', label: '📅  Calendar' }, menu];
  const again = { id: 'again', label: game.goals ? '⟳  Try again' : '⟳  Play again' } as const;
  return [...(game.revived ? [] : [{ id: 'revive', label: '♥  Revive, free' } as const]), again, menu];
}

const endRow = () => endRects(endButtons().length, layout, Kit.W, Kit.H);
const isReady = () =>
  end !== undefined && time >= end.panelAt + (game?.won ? PANEL.won.ready : PANEL.over.ready);

const END_ACTIONS: Readonly<Record<EndButton, () => void>> = {
  revive,
  next: retry,
  again: retry,
  menu: toMenu,
  calendar() {
    calendar.open(mode.kind === 'daily' ? mode.day : undefined);
    screen = 'calendar';
    Kit.sfx.pick();
  },
};

function pressEnd(index: number): void {
  const button = endButtons()[index];
  if (button && isReady()) END_ACTIONS[button.id]();
}

// ---- Keys ----

/** In the tray's own directions: to the board, and among the pieces. */
const trayKeys = () =>
  layout.wide
    ? { back: 'up', on: 'down', board: 'left', away: 'right' }
    : { back: 'left', on: 'right', board: 'up', away: 'down' };

function toBoard(): void {
  const piece = pieceAt(sel);
  if (!piece || !game) return;
  const { w, h } = shapeOf(piece);
  const row = Kit.clamp(pos.row, 0, N - h);
  const column = Kit.clamp(pos.column, 0, N - w);
  pos = { row, column };
  if (!fits(game.grid, shapeOf(piece), row, column)) {
    let nearest = Number.POSITIVE_INFINITY;
    for (const [r, c] of places(game.grid, shapeOf(piece))) {
      const far = Math.abs(r - row) + Math.abs(c - column);
      if (far >= nearest) continue;
      nearest = far;
      pos = { row: r, column: c };
    }
  }
  drawnPos = { ...pos };
  onBoard = true;
  Kit.sfx.pick();
}

function trayKey(key: string): void {
  const { back, on, board } = trayKeys();
  const left = [0, 1, 2].filter(pieceAt);
  if (menuFocus) {
    if (key === 'ok') toMenu();
    else if (key === on || key === back) {
      menuFocus = false;
      sel = (key === on ? left[0] : left.at(-1)) ?? 0;
      Kit.sfx.move();
    }
    return;
  }
  if (key === 'ok' || key === board) toBoard();
  else if (key === back || key === on) {
    const place = left.indexOf(sel) + (key === on ? 1 : -1);
    menuFocus = !(place in left);
    sel = left[place] ?? sel;
    Kit.sfx.move();
  }
}

function boardKey(key: string): void {
  const piece = pieceAt(sel);
  if (!piece) return;
  if (key === 'ok') {
    place(sel, pos.row, pos.column);
    return;
  }
  const { w, h } = shapeOf(piece);
  const row = pos.row + Number(key === 'down') - Number(key === 'up');
  const column = pos.column + Number(key === 'right') - Number(key === 'left');
  if (row >= 0 && column >= 0 && row + h <= N && column + w <= N) pos = { row, column };
  else if (key === trayKeys().away) onBoard = false;
  else return;
  Kit.sfx.move();
}

function endKey(key: string): void {
  if (!isReady() || !end) return;
  if (key === 'ok') pressEnd(end.focus);
  else {
    end.focus = Kit.nav(endRow(), end.focus, key);
    Kit.sfx.move();
  }
}

function choose(card: number): void {
  menuIx = card;
  if (card === 0) playClassic();
  else if (card === 1) playAdventure();
  else {
    calendar.open();
    screen = 'calendar';
    Kit.sfx.pick();
  }
}

Kit.onKeys((key) => {
  if (key === 'mute') Kit.toggleMute();
  else if (screen === 'calendar') calendar.key(key);
  else if (key === 'restart') {
    if (screen === 'play' && isOn()) retry();
  } else if (key === 'undo') return;
  else if (screen === 'menu') {
    if (key === 'ok') choose(menuIx);
    else {
      menuIx = Kit.nav(cardRects(), menuIx, key);
      Kit.sfx.move();
    }
  } else if (end) endKey(key);
  else if (onBoard) boardKey(key);
  else trayKey(key);
});

Kit.onBack(() => {
  if (screen === 'menu') return false;
  if (screen === 'play') toMenu();
  else {
    screen = 'menu';
    Kit.sfx.move();
  }
  return true;
});

// ---- The pointer ----

function dropCell(piece: Piece, { x, y, touch }: Pointer): [row: number, column: number] {
  const { w, h } = shapeOf(piece);
  const { bx, by, cs } = layout;
  const lift = touch ? LIFT * cs : 0;
  return [Math.round((y - lift - by) / cs - h / 2), Math.round((x - bx) / cs - w / 2)];
}

Kit.onPointer({
  down(p) {
    if (pressSpeaker(p)) return;
    if (screen === 'calendar') calendar.down(p);
    else if (screen === 'menu') {
      const card = Kit.hit(cardRects(), p);
      if (card >= 0) choose(card);
    } else if (end) pressEnd(Kit.hit(endRow(), p));
    else if (Kit.hit([layout.menu], p) >= 0) toMenu();
    else {
      const slot = Kit.hit(layout.slots, p);
      if (!pieceAt(slot)) return;
      onBoard = false;
      menuFocus = false;
      sel = slot;
      drag = { slot, ...p };
      Kit.sfx.pick();
    }
  },
  move(p) {
    if (drag) drag = { slot: drag.slot, ...p };
  },
  up(p, cancelled) {
    const slot = drag?.slot ?? -1;
    const piece = pieceAt(slot);
    drag = undefined;
    if (!piece || cancelled || !isOn() || !game) return;
    const [row, column] = dropCell(piece, p);
    if (fits(game.grid, shapeOf(piece), row, column)) {
      pos = { row, column };
      place(slot, row, column);
    } else if (Kit.hit(layout.slots, p) < 0) refuse();
  },
});

// ---- Drawing ----

/** Where the piece in hand would land, and what it looks like there. */
function aimed(): { piece: Piece; row: number; column: number; fits: boolean } | undefined {
  const piece = pieceAt(drag?.slot ?? (onBoard ? sel : -1));
  if (!piece || !game || !isOn()) return undefined;
  const [row, column] = drag ? dropCell(piece, drag) : [pos.row, pos.column];
  return { piece, row, column, fits: fits(game.grid, shapeOf(piece), row, column) };
}

function drawAim(c: Context, aim: NonNullable<ReturnType<typeof aimed>>): void {
  const { piece } = aim;
  const { bx, by, cs } = layout;
  const { w, h } = shapeOf(piece);
  c.save();
  if (drag) {
    c.globalAlpha = 0.4;
    if (aim.fits) drawPiece(c, piece, bx + aim.column * cs, by + aim.row * cs, cs);
  } else {
    const age = time - refusedAt;
    const shake = age < REFUSED_S ? 8 * Math.sin(50 * age) * (1 - age / REFUSED_S) : 0;
    const [x, y] = [bx + drawnPos.column * cs + shake, by + drawnPos.row * cs];
    c.globalAlpha = aim.fits ? 0.92 : 0.55;
    drawPiece(c, piece, x, y, cs);
    c.globalAlpha = 0.7 + 0.3 * Math.sin(6 * time);
    c.lineWidth = 4;
    c.strokeStyle = aim.fits ? '#fff' : '#ff4d5e';
    Kit.roundRect(c, x - 4, y - 4, w * cs + 8, h * cs + 8, 0.26 * cs);
    c.stroke();
  }
  c.restore();
}

function drawSlot(c: Context, slot: number): void {
  const rect = layout.slots[slot]!;
  const piece = pieceAt(slot);
  const isSelected = slot === sel && !menuFocus && !Kit.touchFirst() && isOn();
  if (isSelected && piece) {
    const tint = onBoard ? 'rgba(255,255,255,0.04)' : 'rgba(255,210,63,0.16)';
    const pad = 0.06 * rect.h;
    Kit.glass(c, rect.x + pad, rect.y + pad, rect.w - 2 * pad, rect.h - 2 * pad, 0.12 * rect.h, {
      tint,
      focus: !onBoard,
      t: time,
    });
  }
  if (!piece || !game || drag?.slot === slot) return;
  const { w, h } = shapeOf(piece);
  const cell = Math.min(0.62 * layout.cs, (rect.w - 30) / w, (rect.h - 30) / h);
  const arrived = Kit.ease.back(Kit.clamp((time - dealtAt - 0.08 * slot) / 0.45, 0, 1));
  const away = (1 - arrived) * (layout.wide ? rect.w : rect.h);
  const isLit = isSelected && !onBoard;
  c.save();
  c.globalAlpha = Kit.clamp(arrived, 0, 1) * (isSelected && onBoard ? 0.3 : 1);
  c.translate(
    rect.x + rect.w / 2 + (layout.wide ? away : 0),
    rect.y + rect.h / 2 + (layout.wide ? 0 : away) + (isLit ? 3 * Math.sin(4 * time) : 0),
  );
  if (isLit) c.scale(1.04, 1.04);
  const colour = fitsAnywhere(game.grid, shapeOf(piece)) ? undefined : GREY;
  drawPiece(c, piece, (-w * cell) / 2, (-h * cell) / 2, cell, colour);
  c.restore();
}

function drawDragged(c: Context): void {
  const piece = drag && pieceAt(drag.slot);
  if (!piece || !drag) return;
  const { w, h } = shapeOf(piece);
  const { cs } = layout;
  c.save();
  c.translate(drag.x, drag.y - (drag.touch ? LIFT * cs : 0));
  c.scale(1.05, 1.05);
  drawPiece(c, piece, (-w * cs) / 2, (-h * cs) / 2, cs);
  c.restore();
}

function drawHint(c: Context): void {
  const age = time - introAt;
  if (age > HINT_S || !game || game.score || !isOn() || (game.goals && !layout.wide)) return;
  const text = game.goals
    ? 'Burst rows and columns holding gems to fill the goals!'
    : 'Fill a row or a column to burst it!';
  c.save();
  c.globalAlpha = Kit.clamp(Math.min(age, HINT_S - age) / 0.5, 0, 1);
  write(c, text, middle().x, layout.by - 0.5 * layout.cs, {
    size: Math.min(28, 0.4 * layout.cs),
    colour: '#ffe9a8',
    weight: 600,
    room: 0.96 * Kit.W,
  });
  c.restore();
}

function drawEndPanel(c: Context): void {
  if (!end || !game || time < end.panelAt) return;
  const { focus, panelAt, trophy } = end;
  drawEnd(c, time - panelAt, layout, endTexts(mode, game, progress, trophy, newBest), game.won, () => {
    if (!isReady()) return;
    const rects = endRow();
    for (const [index, { id, label }] of endButtons().entries()) {
      const hi = id === 'revive' ? (['#ff9ac1', '#ff4d8d'] as const) : undefined;
      Kit.button(c, rects[index]!, label, {
        focus: index === focus,
        t: time,
        ...(hi ? { hi, ink: '#3d0018' } : {}),
      });
    }
  });
}

function drawPlay(c: Context): void {
  if (!game) return;
  drawHud(c, layout, { mode, game, shown, bump, best: progress.best(), onBoard });
  Kit.button(c, layout.menu, layout.menu.w > 70 ? '☰  Menu' : '☰', {
    focus: menuFocus && !onBoard && isOn() && !Kit.touchFirst(),
    t: time,
  });
  const aim = aimed();
  const full = aim?.fits ? lines(game.grid, shapeOf(aim.piece), aim.row, aim.column) : undefined;
  const glow = aim && full ? { lines: full, colour: COLORS[aim.piece.colour] ?? GREY } : undefined;
  view.draw(c, time, layout, game, { glow, endedAt: game.over ? end?.at : undefined });
  if (aim) drawAim(c, aim);
  const goals = game.goals ?? [];
  view.drawFlights(c, time, layout, (kind) => chipAt(layout, kind, goals.length));
  for (const slot of [0, 1, 2]) drawSlot(c, slot);
  drawDragged(c);
  drawSpeaker(c);
  drawHint(c);
  drawEndPanel(c);
}

const ICON_COLOURS = [0, 2, 3, 5];
const drawBlocksIcon: ModeCard['icon'] = (c, x, y, size) => {
  const cell = Math.round(0.4 * size);
  for (const [index, colour] of ICON_COLOURS.entries()) {
    const [left, top] = [x - cell + (index % 2) * cell, y - cell + Math.floor(index / 2) * cell];
    drawBlock(c, left, top, cell, COLORS[colour] ?? GREY);
  }
};

function cards(): ModeCard[] {
  const left = resumed;
  return [
    {
      name: 'Classic',
      tip: 'Endless: beat your best',
      foot: left === undefined ? `👑 Best ${progress.best()}` : `▶ Continue · ${left}`,
      icon: drawBlocksIcon,
    },
    {
      name: 'Adventure',
      tip: 'Burst the gems in each level',
      foot: `Level ${progress.level()}`,
      icon: (c, x, y, size) => drawGem(c, x, y, Math.round(0.95 * size), 0),
    },
    dailyCard(progress.book),
  ];
}

/** The score of the Classic game that can be continued, as the menu shows it. */
let resumed: number | undefined;
let readFor: Screen | undefined;

function update(dt: number, now: number): void {
  time = now;
  if (screen !== readFor) {
    readFor = screen;
    resumed = resumedGame({ kind: 'classic' })?.score;
  }
  const near = Math.min(1, 22 * dt);
  drawnPos = {
    row: drawnPos.row + (pos.row - drawnPos.row) * near,
    column: drawnPos.column + (pos.column - drawnPos.column) * near,
  };
  const score = game?.score ?? 0;
  shown += (score - shown) * Math.min(1, 8 * dt);
  if (Math.abs(score - shown) < 0.5) shown = score;
  bump = Math.max(0, bump - 3 * dt);
}

function draw(c: Context, t: number): void {
  Kit.background(c, t, '#2a1366', '#0d0726', 'rgba(150,90,255,0.35)');
  if (screen === 'play') {
    drawPlay(c);
    return;
  }
  drawMenu(c, t, { title: 'Zavid Irazi', cards: cards(), focus: menuIx, active: screen === 'menu' });
  if (screen === 'calendar') calendar.draw(c, t);
  drawSpeaker(c);
}

/** For whoever watches or drives the page from outside. */
Object.defineProperty(window, '__bb', {
  value: {
    get screen() {
      return screen;
    },
    get mode() {
      return mode.kind;
    },
    get over() {
      return game?.over ?? false;
    },
    get won() {
      return game?.won ?? false;
    },
    get goals() {
      return game?.goals ?? null;
    },
    get revived() {
      return game?.revived ?? false;
    },
    get score() {
      return game?.score ?? 0;
    },
    get tray() {
      return game?.tray ?? [];
    },
    place,
    fits(slot: number, row: number, column: number) {
      const piece = pieceAt(slot);
      return Boolean(piece && game && fits(game.grid, shapeOf(piece), row, column));
    },
  },
});

Kit.onResize((W, H) => {
  layout = layOut(W, H);
  clearBlocks();
});
Kit.run(update, draw);
Kit.canvas.focus();
window.addEventListener('load', () => Kit.canvas.focus());
