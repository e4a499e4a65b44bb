// Dirur Ezaz: one colour in each tube. The screens, and what keys and pointer do on them.

import { cardRects, dailyCard, drawMenu, type ModeCard } from '../shared/menu.ts';
import { centredRow, endPanel, panelRect } from '../shared/panel.ts';
import { drawSpeaker, pressSpeaker } from '../shared/speaker.ts';
import { write } from '../shared/texts.ts';
import { COLORS, drawTube, HIDDEN, type Layer } from './glass.ts';
import { type Layout, layOut, moveCursor, tubeAt } from './layout.ts';
import { levelMap } from './map.ts';
import { arriving, drawPour, type Pour, startPour, stepPour } from './pouring.ts';
import { addTube, begin, canPour, full, type Game, isMystery, pourOver, solved, undo } from './rules.ts';
import { type Mode, openGame, openProgress, saveGame } from './saved.ts';

type Context = CanvasRenderingContext2D;
type Screen = 'menu' | 'map' | 'calendar' | 'play';

const BUTTONS = [
  { id: 'undo', label: '↶  Undo', short: '↶' },
  { id: 'restart', label: '⟳  Restart', short: '⟳' },
  { id: 'extra', label: '＋  Extra tube', short: '＋ Tube' },
  { id: 'menu', label: '☰  Menu', short: '☰' },
] as const;
type ButtonId = (typeof BUTTONS)[number]['id'];

const KINDS = ['classic', 'adv', 'daily'] as const;
const TIPS_S = 6;
const SHAKE_S = 0.3;
const PANEL_S = 0.6;
/** Until then the end panel takes no key, so that none is meant for the game. */
const DEAF_S = 0.9;
const WIN_SOUND_MS = 250;

const progress = openProgress();
const map = levelMap(progress);
const calendar = Kit.daily.calendar({
  book: progress.book,
  title: 'Daily challenge',
  accent: ['#7fe3ff', '#38b6ff'],
  ink: '#04263d',
  panel: ['#1d4a8f', '#0f2a5c'],
  onPlay: (day) => play({ kind: 'daily', day }),
  onClose: () => {
    screen = 'menu';
  },
});

let screen: Screen = 'menu';
let menuIx = 0;
let endIx = 0;
let mode: Mode = { kind: 'classic', level: progress.level() };
let game: Game = begin({ tubes: [[]], hid: [0] });
let layout: Layout = layOut(1, Kit.W, Kit.H);
/** Tubes first, then buttons. */
let cursor = 0;
let lifted = -1;
let lifts: number[] = [];
let pour: Pour | undefined;
let refused = { tube: -1, at: Number.NEGATIVE_INFINITY };
let time = 0;
/** When the game began; tips show only in one that was not taken up again. */
let introAt = 0;
let hasTips = false;
let win: { at: number; stars: number; trophy: boolean } | undefined;

function setGame(next: Game): void {
  const count = game.tubes.length;
  game = next;
  if (next.tubes.length === count) return;
  if (cursor >= count) cursor += next.tubes.length - count;
  layout = layOut(next.tubes.length, Kit.W, Kit.H);
}

// ---- Starting and leaving ----

function enter(next: Game): void {
  setGame(next);
  lifted = -1;
  lifts = [];
  cursor = 0;
  pour = undefined;
  win = undefined;
  introAt = time;
  endIx = 0;
}

function play(next: Mode): void {
  mode = next;
  const { game: opened, isResumed } = openGame(next);
  enter(opened);
  hasTips = !isResumed;
  if (!isResumed) saveGame(mode, game);
  screen = 'play';
  Kit.sfx.pick();
}

const playClassic = () => play({ kind: 'classic', level: progress.level() });
const playLevel = (level: number) => play({ kind: 'adv', level });

function nextLevel(): void {
  progress.nextLevel();
  playClassic();
}

function toMenu(): void {
  if (!win) saveGame(mode, game);
  lifted = -1;
  pour = undefined;
  menuIx = KINDS.indexOf(mode.kind);
  screen = 'menu';
  Kit.sfx.move();
}

function openMap(): void {
  map.open();
  screen = 'map';
  Kit.sfx.pick();
}

function openCalendar(day?: string): void {
  calendar.open(day);
  screen = 'calendar';
  Kit.sfx.pick();
}

// ---- Playing ----

function refuse(tube = -1): void {
  refused = { tube, at: time };
  Kit.sfx.nope();
}

const mayLift = (tube: readonly number[] | undefined) => Boolean(tube?.length) && !full(tube ?? []);

function select(index: number): void {
  const tube = game.tubes[index];
  if (pour || win || !tube) return;
  const source = game.tubes[lifted];
  if (index === lifted) {
    lifted = -1;
    Kit.sfx.move();
  } else if (source && canPour(source, tube)) {
    pour = startPour(game, lifted, index, COLORS[source.at(-1) ?? 0] ?? HIDDEN);
    lifted = -1;
  } else if (mayLift(tube)) {
    lifted = index;
    Kit.sfx.pick();
  } else refuse(index);
}

function won(): void {
  win = { at: time, ...progress.won(mode, game) };
  setTimeout(() => {
    Kit.sfx.win();
    Kit.confetti(160);
  }, WIN_SOUND_MS);
}

function commit({ from, to, colour }: Pour): void {
  const poured = pourOver(game, from, to);
  setGame(poured.game);
  const [source, target] = [layout.tubes[from]!, layout.tubes[to]!];
  if (poured.revealed) {
    const shown = COLORS[game.tubes[from]?.at(-1) ?? 0] ?? HIDDEN;
    Kit.float('!', source.x, source.y, { color: shown });
    Kit.tone(1320, { dur: 0.12, vol: 0.12 });
    Kit.tone(1760, { dur: 0.16, vol: 0.12, at: 0.06 });
  }
  if (poured.completed) {
    Kit.sfx.chime();
    Kit.burst(target.x, target.y + layout.th / 2, colour, 26);
    Kit.float('✔', target.x, target.y, { color: colour });
  }
  if (solved(game.tubes)) won();
  saveGame(mode, win ? null : game);
}

const ACTIONS: Readonly<Record<ButtonId, () => void>> = {
  undo() {
    const before = undo(game);
    if (!before) {
      refuse();
      return;
    }
    setGame(before);
    lifted = -1;
    saveGame(mode, game);
    Kit.sfx.move();
  },
  restart() {
    enter(begin(game.start));
    hasTips = true;
    saveGame(mode, game);
    Kit.sfx.pick();
  },
  extra() {
    const wider = addTube(game);
    if (!wider) {
      Kit.float('One extra tube a level', Kit.W / 2, 0.16 * Kit.H);
      refuse();
      return;
    }
    setGame(wider);
    saveGame(mode, game);
    Kit.sfx.chime();
  },
  menu: toMenu,
};

function press(id: ButtonId): void {
  if (!pour) ACTIONS[id]();
}

// ---- The end panel ----

const panelSize = () => ({ w: Math.min(0.9 * Kit.W, 640), h: Math.min(0.62 * Kit.H, 400) });
const hasPanel = () => win !== undefined && time - win.at > PANEL_S;

function endButtons() {
  const { w, h } = panelSize();
  const { y } = panelRect({ w, h });
  return centredRow(2, y + 0.74 * h, 0.43 * w, 0.17 * h, 0.04 * w);
}

function endLabels(): readonly [string, string] {
  return mode.kind === 'adv' ? [`Level ${mode.level + 1}  ▶`, '🗺  Level map'] : ['📅  Calendar', '☰  Menu'];
}

function pressEnd(index: number): void {
  if (mode.kind === 'adv') {
    if (index === 0) playLevel(mode.level + 1);
    else openMap();
  } else if (mode.kind === 'daily') {
    if (index === 0) openCalendar(mode.day);
    else toMenu();
  }
}

function drawEnd(c: Context): void {
  if (!win || !hasPanel()) return;
  const { w, h } = panelSize();
  const { y } = panelRect({ w, h });
  const { stars, trophy, at } = win;
  endPanel(c, time - at - PANEL_S, { w, h, fill: ['#2a63b8', '#12305f'], rim: '#7fe3ff' }, () => {
    const room = 0.88 * w;
    const head = trophy
      ? '🏆 Month complete!'
      : mode.kind === 'daily'
        ? 'Daily challenge done!'
        : 'Level complete!';
    Kit.title(c, head, Kit.W / 2, y + 0.17 * h, Math.min(0.125 * h, 0.085 * w));
    write(c, '⭐'.repeat(stars) + '☆'.repeat(3 - stars), Kit.W / 2, y + 0.4 * h, {
      size: 0.19 * h,
      colour: '#ffd23f',
    });
    const month =
      trophy && mode.kind === 'daily'
        ? ` · ${Kit.daily.MONTHS[Number(mode.day.slice(5, 7)) - 1]} trophy won`
        : '';
    write(c, `${game.moves} moves${month}`, Kit.W / 2, y + 0.6 * h, { size: 0.075 * h, room });
    if (mode.kind === 'classic') {
      const next = Kit.touchFirst() ? 'Tap for the next level' : 'Press OK for the next level';
      write(c, next, Kit.W / 2, y + 0.82 * h, { size: 0.07 * h, weight: 500, room, colour: '#bfe6ff' });
      return;
    }
    for (const [index, rect] of endButtons().entries()) {
      Kit.button(c, rect, endLabels()[index] ?? '', { focus: index === endIx, t: time });
    }
  });
}

// ---- Drawing ----

function layersOf(tube: readonly number[], hidden: number): Layer[] {
  const layers: Layer[] = [];
  for (const [place, colour] of tube.entries()) {
    const isHidden = place < hidden;
    const shown = isHidden ? HIDDEN : (COLORS[colour] ?? HIDDEN);
    const last = layers.at(-1);
    if (last && last.colour === shown && last.isHidden === isHidden) last.units += 1;
    else layers.push({ colour: shown, units: 1, isHidden });
  }
  return layers;
}

function drawTubes(c: Context): void {
  const { th } = layout;
  for (const [index, tube] of game.tubes.entries()) {
    if (index === pour?.from) continue;
    const { x, y } = layout.tubes[index]!;
    const flowing = index === pour?.to && pour ? arriving(pour) : undefined;
    const layers = layersOf(tube, game.hid[index] ?? 0);
    if (flowing) layers.push({ ...flowing });
    const age = time - refused.at;
    const shake = index === refused.tube && age < SHAKE_S ? 8 * Math.sin(50 * age) * (1 - age / SHAKE_S) : 0;
    drawTube(c, x + shake, y - 0.14 * th * (lifts[index] ?? 0), layout, {
      layers,
      isGold: index === lifted,
      hasCork: full(tube),
    });
  }
  if (pour) drawPour(c, pour, layout, layersOf(game.tubes[pour.from]!, game.hid[pour.from] ?? 0));
}

function drawCursor(c: Context): void {
  const tube = layout.tubes[cursor];
  if (!tube || Kit.touchFirst()) return;
  const [w, y] = [0.2 * layout.tw, tube.y + layout.th + 12 + 4 * Math.sin(5 * time)];
  c.beginPath();
  c.moveTo(tube.x, y);
  c.lineTo(tube.x + w, y + 1.3 * w);
  c.lineTo(tube.x - w, y + 1.3 * w);
  c.closePath();
  c.fillStyle = '#ffd23f';
  c.fill();
  c.lineWidth = 2;
  c.strokeStyle = 'rgba(60,30,0,0.55)';
  c.stroke();
}

function headline(): string {
  if (mode.kind === 'daily') return `Daily · ${Kit.daily.prettyDay(mode.day)}`;
  return `${mode.kind === 'adv' ? 'Adventure' : 'Level'} ${mode.level}`;
}

const isTaught = () =>
  mode.kind !== 'daily' && (mode.level <= 2 || (mode.kind === 'adv' && isMystery(mode.level)));

function drawTips(c: Context): void {
  const age = time - introAt;
  if (!hasTips || !isTaught() || game.moves || age > TIPS_S) return;
  const [first, second] = game.hid.some(Boolean)
    ? ['Mystery tubes: each colour shows', 'once the one above it is poured away.']
    : [
        Kit.touchFirst()
          ? 'Tap a tube, then tap where to pour.'
          : 'Arrows pick a tube, OK lifts it, OK again pours it.',
        'One colour in each tube!',
      ];
  const { W, H } = Kit;
  const size = Math.min(0.032 * H, 0.045 * W);
  c.save();
  c.globalAlpha = Kit.clamp(Math.min(age, TIPS_S - age) / 0.5, 0, 1);
  c.font = `600 ${size}px ${Kit.UI}`;
  const isOneLine = c.measureText(`${first} ${second}`).width < 0.92 * W;
  const lines = isOneLine ? [`${first} ${second}`] : [first, second];
  for (const [index, line] of lines.entries()) {
    write(c, line, W / 2, 0.195 * H + 1.3 * size * index, {
      size,
      weight: 600,
      colour: '#ffe9a8',
      room: 0.94 * W,
    });
  }
  c.restore();
}

function drawPlay(c: Context): void {
  const { W, H } = Kit;
  Kit.title(c, headline(), W / 2, 0.075 * H, Math.min(0.07 * H, 0.085 * W));
  const hidden = game.hid.some(Boolean) ? '  ·  ❓ Mystery tubes' : '';
  write(c, `Moves ${game.moves}${hidden}`, W / 2, 0.14 * H, {
    size: Math.min(0.032 * H, 0.045 * W),
    weight: 600,
    colour: 'rgba(255,255,255,0.85)',
  });
  drawTips(c);
  const isDim = { undo: !game.history.length, extra: game.extraUsed, restart: false, menu: false };
  for (const [index, { id, label, short }] of BUTTONS.entries()) {
    const focus = cursor === game.tubes.length + index && !Kit.touchFirst();
    Kit.button(c, layout.buttons[index]!, layout.isShort ? short : label, {
      focus,
      t: time,
      off: isDim[id],
      // One sign has the room of a word.
      size: layout.isShort ? 22 : 0,
    });
  }
  drawTubes(c);
  if (!win) drawCursor(c);
  drawEnd(c);
}

// ---- The menu ----

const ICON = { tw: 0.3, th: 0.92, unit: 0.205 };
const iconTube = (c: Context, x: number, y: number, size: number, colours: readonly string[]) =>
  drawTube(
    c,
    Math.round(x),
    Math.round(y - 0.46 * size),
    { tw: ICON.tw * size, th: ICON.th * size, unit: ICON.unit * size },
    { layers: colours.map((colour) => ({ colour, units: 1, isHidden: colour === HIDDEN })) },
  );

function pairOf(left: readonly string[], right: readonly string[]): ModeCard['icon'] {
  return (c, x, y, size) => {
    iconTube(c, x - 0.24 * size, y, size, left);
    iconTube(c, x + 0.24 * size, y, size, right);
  };
}

const [red, yellow, blue, green] = COLORS;
const cards = (): ModeCard[] => [
  {
    name: 'Classic',
    tip: 'Endless levels, more colours',
    foot: `Level ${progress.level()}`,
    icon: pairOf([red, blue, yellow], [green, yellow, red, blue]),
  },
  {
    name: 'Adventure',
    tip: 'Level map, stars, mystery tubes',
    foot: `Level ${progress.open()}  ·  ⭐ ${progress.allStars()}`,
    icon: pairOf([HIDDEN, HIDDEN, HIDDEN, yellow], [blue, blue, blue, blue]),
  },
  dailyCard(progress.book),
];

function choose(index: number): void {
  menuIx = index;
  if (index === 0) playClassic();
  else if (index === 1) openMap();
  else openCalendar();
}

function chooseOnMap(item: ReturnType<typeof map.focused>): void {
  if (!item || item.off) return;
  if (item.id === 'level') playLevel(item.level ?? 1);
  else if (item.id === 'play') playLevel(progress.open());
  else if (item.id === 'back') back();
  else {
    map.turn(item.id === 'next' ? 1 : -1);
    Kit.sfx.move();
  }
}

function back(): boolean {
  if (screen === 'menu') return false;
  if (screen === 'play') toMenu();
  else {
    screen = 'menu';
    Kit.sfx.move();
  }
  return true;
}

// ---- Keys and pointer ----

const isDeaf = () => win !== undefined && time - win.at < DEAF_S;

function playKey(key: string): void {
  if (isDeaf()) return;
  const isArrow = key !== 'ok' && key !== 'undo' && key !== 'restart';
  if (win) {
    if (mode.kind === 'classic') {
      if (key === 'ok') nextLevel();
    } else if (key === 'ok') pressEnd(endIx);
    else if (isArrow) {
      endIx = Kit.nav(endButtons(), endIx, key);
      Kit.sfx.move();
    }
  } else if (key === 'undo' || key === 'restart') press(key);
  else if (isArrow) {
    const next = moveCursor(layout, cursor, key);
    if (next !== cursor) Kit.sfx.move();
    cursor = next;
  } else {
    const button = BUTTONS[cursor - game.tubes.length];
    if (button) press(button.id);
    else select(cursor);
  }
}

Kit.onKeys((key) => {
  if (key === 'mute') Kit.toggleMute();
  else if (screen === 'play') playKey(key);
  else if (screen === 'calendar') calendar.key(key);
  else if (key === 'undo' || key === 'restart') return;
  else if (screen === 'map') {
    if (key === 'ok') chooseOnMap(map.focused());
    else map.move(key);
  } else if (key === 'ok') choose(menuIx);
  else {
    menuIx = Kit.nav(cardRects(), menuIx, key);
    Kit.sfx.move();
  }
});

Kit.onPointer({
  down(p) {
    if (pressSpeaker(p)) return;
    if (screen === 'calendar') calendar.down(p);
    else if (screen === 'map') chooseOnMap(map.at(p));
    else if (screen === 'menu') {
      const card = Kit.hit(cardRects(), p);
      if (card >= 0) choose(card);
    } else if (win) {
      if (isDeaf()) return;
      const button = Kit.hit(endButtons(), p);
      if (mode.kind === 'classic') nextLevel();
      else if (button >= 0) pressEnd(button);
    } else {
      const button = Kit.hit(layout.buttons, p);
      const tube = tubeAt(layout, p.x, p.y);
      if (button >= 0) {
        cursor = game.tubes.length + button;
        press(BUTTONS[button]!.id);
      } else if (tube >= 0) {
        cursor = tube;
        select(tube);
      }
    }
  },
});
Kit.onBack(back);

Kit.onResize((W, H) => {
  layout = layOut(game.tubes.length, W, H);
});

function update(dt: number, now: number): void {
  time = now;
  if (screen !== 'play') return;
  lifts = game.tubes.map((_, index) => {
    const lift = lifts[index] ?? 0;
    return lift + (Number(index === lifted) - lift) * Math.min(1, 16 * dt);
  });
  const running = pour;
  if (!running) return;
  const isOver = stepPour(running, dt, {
    flow: () => Kit.sfx.pour(running.flows),
    commit: () => commit(running),
  });
  if (!isOver) return;
  pour = undefined;
  // The tube stands where it was: it must not come down a second time.
  lifts[running.from] = 1;
}

function draw(c: Context, t: number): void {
  Kit.background(c, t, '#16336b', '#0a1530', '#2f6fd0');
  if (screen === 'play') drawPlay(c);
  else if (screen === 'map') map.draw(c, t);
  else drawMenu(c, t, { title: 'Dirur Ezaz', cards: cards(), focus: menuIx, active: screen === 'menu' });
  if (screen === 'calendar') calendar.draw(c, t);
  drawSpeaker(c);
}

/** For whoever watches or drives the page from outside. */
Object.defineProperty(window, '__cp', {
  value: {
    get screen() {
      return screen;
    },
    get mode() {
      return mode.kind;
    },
    get won() {
      return win !== undefined;
    },
    get tubes() {
      return game.tubes;
    },
    get hid() {
      return game.hid;
    },
    get pouring() {
      return pour !== undefined;
    },
    get moves() {
      return game.moves;
    },
    canPour: (from: number, to: number) =>
      canPour(game.tubes[from] ?? [], game.tubes[to] ?? []) && !pour && !win && from !== to,
    select,
  },
});

Kit.run(update, draw);
Kit.canvas.focus();
window.addEventListener('load', () => Kit.canvas.focus());
