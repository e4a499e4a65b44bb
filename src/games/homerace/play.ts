// Dovi Davu: four colours race their pins round the board and home. Joins the match, its keys and its look.
import type { Point } from '../kit/input.ts';
import { outlined } from '../shared/paint/pills.ts';
import type { Slab } from '../shared/paint/slab.ts';
import { write } from '../shared/paint/texts.ts';
import { type Screen, startScreens } from '../shared/screens/screens.ts';
import { type Finish, openFinish } from '../shared/seats/finish.ts';
import { openWins } from '../shared/seats/wins.ts';
import { makeBoard } from './board.ts';
import { drawCard, drawMedal } from './cards.ts';
import { place } from './effects.ts';
import { type Layout, layOut } from './layout.ts';
import { openMatch } from './match.ts';
import { openMenu } from './menu.ts';
import { drawPin, drawPins, pinPoint } from './pins.ts';
import { COLOURS, NAMES, TINTS, turned } from './rules.ts';

type Context = CanvasRenderingContext2D;

const ID = 'homerace';
const GOLD = '#ffd23f';
const wins = openWins(ID);
const play = openMatch(Math.random, ended);
const { match, isPerson, labelOf } = play;
let layout: Layout;
let board: Slab;
let finish: Finish | undefined;

function relayout(W: number, H: number): void {
  layout = layOut(W, H);
  place(layout);
  board = makeBoard(layout.cell);
}

function start(people: number): void {
  finish = undefined;
  play.start(people);
  screens.show('play');
}

// ---- The end ----

function titleOf(winner: number): string {
  if (!isPerson(winner)) return `${NAMES[winner]} wins`;
  return match.people === 1 ? 'You win!' : `${labelOf(winner)} wins!`;
}

function ended(): void {
  const [winner = 0, ...rest] = match.ranks;
  const cheers = isPerson(winner);
  if (cheers) {
    wins.add();
    Kit.confetti(160);
    Kit.sfx.win();
  } else if (rest.slice(0, 2).some(isPerson)) Kit.sfx.chime();
  else Kit.sfx.over();
  finish = openFinish({
    size() {
      const u = Math.min(Kit.W / 1000, Kit.H / 1080);
      return { w: 860 * u, h: 880 * u, u };
    },
    colour: TINTS[winner]!,
    cheers,
    draw(c, { x, y, w }, u) {
      outlined(c, titleOf(winner), x + w / 2, y + 96 * u, 92 * u, { room: 0.88 * w });
      for (const [place, colour] of match.ranks.entries()) {
        const middle = y + (224 + 106 * place) * u;
        Kit.roundRect(c, x + 50 * u, middle - 46 * u, w - 100 * u, 92 * u, 30 * u);
        c.fillStyle = place ? 'rgba(255,255,255,0.1)' : 'rgba(255,210,63,0.28)';
        c.fill();
        if (place < 3) drawMedal(c, place, x + 116 * u, middle, 62 * u);
        else write(c, '4th', x + 116 * u, middle, { size: 36 * u });
        drawPin(c, colour, x + 204 * u, middle + 32 * u, 54 * u);
        const words = { size: 42 * u, font: Kit.FONT };
        write(c, labelOf(colour), x + 256 * u, middle, { ...words, align: 'left' });
        const tint = Kit.shade(TINTS[colour]!, 0.45);
        write(c, NAMES[colour]!, x + w - 92 * u, middle, { ...words, align: 'right', colour: tint });
      }
      write(c, `★ Wins: ${wins.count}`, x + w / 2, y + 672 * u, { size: 42 * u, colour: GOLD });
    },
    again: () => start(match.people),
    menu() {
      finish = undefined;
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
  if (match.phase !== 'pick') return;
  if (key === 'ok') play.move(match.at);
  else if (key === 'left' || key === 'up') play.step(-1);
  else if (key === 'right' || key === 'down') play.step(1);
}

function tap(p: Point): void {
  if (!isPerson(match.turn)) return;
  if (match.phase === 'roll') {
    if (Kit.hit([layout.cards[match.turn]!, layout.board], p) >= 0) play.roll();
  } else if (match.phase === 'pick') {
    const far = (pin: number) => {
      const { x, y } = pinPoint(layout, play, match.turn, pin);
      return Math.hypot(p.x - x, p.y - (y - 0.25 * layout.cell));
    };
    const nearest = match.movable.reduce((best, pin) => (far(pin) < far(best) ? pin : best));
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
  return [whose, phase === 'rolling' ? 'Rolling…' : ''];
}

function drawTexts(c: Context, isOn: boolean): void {
  const { cards, cell, wide } = layout;
  const [line, more] = isOn ? status() : ['', ''];
  const tint = Kit.shade(TINTS[match.turn]!, 0.5);
  if (!wide) {
    const words = [line, more].filter(Boolean).join(' · ');
    const { y, h } = cards[2]!;
    const look = { size: 0.62 * cell, colour: tint, room: 0.94 * Kit.W };
    write(c, words, Kit.W / 2, Math.min(Kit.H - 0.8 * cell, y + h + cell), look);
    return;
  }
  const [red, green, , blue] = cards as [Layout['board'], Layout['board'], Layout['board'], Layout['board']];
  const middle = (red.y + red.h + blue.y) / 2;
  const size = Math.min(1.05 * cell, 0.17 * red.w, 0.4 * (blue.y - red.y - red.h));
  const left = red.x + red.w / 2;
  const title = { top: '#fff6c2', bottom: '#ffb703', room: red.w };
  outlined(c, 'DOVI DAVU', left, middle - 0.4 * size, size, title);
  write(c, `★ Wins: ${wins.count}`, left, middle + 0.65 * size, { size: 0.5 * size, colour: GOLD });
  const foot = Math.min(blue.y + blue.h + 0.55 * cell, Kit.H - 0.35 * cell);
  write(c, 'Back for games', left, foot, { size: 0.36 * cell, colour: 'rgba(255,255,255,0.5)' });
  const right = green.x + green.w / 2;
  const room = green.w;
  write(c, line, right, middle - 0.4 * size, { size: 0.72 * size, font: Kit.FONT, colour: tint, room });
  write(c, more, right, middle + 0.45 * size, { size: 0.5 * size, room });
}

/** Light round the yard of the colour to play. */
function drawYardLight(c: Context, t: number): void {
  if (match.ranks.includes(match.turn)) return;
  const { cell } = layout;
  const middle = turned({ x: 3, y: 3 }, match.turn);
  const [x, y] = [layout.board.x + (middle.x - 3) * cell, layout.board.y + (middle.y - 3) * cell];
  const p = 0.5 + 0.5 * Math.sin(5 * t);
  c.fillStyle = `rgba(255,255,255,${0.05 + 0.09 * p})`;
  Kit.roundRect(c, x, y, 6 * cell, 6 * cell, 0.5 * cell);
  c.fill();
  for (const ring of [0, 1, 2, 3]) {
    const out = 4 * ring + 2 * p;
    Kit.roundRect(c, x - out, y - out, 6 * cell + 2 * out, 6 * cell + 2 * out, 0.5 * cell + out);
    c.lineWidth = 4;
    c.strokeStyle = Kit.rgba(ring < 2 ? '#ffffff' : TINTS[match.turn]!, (0.9 - 0.2 * ring) * (0.5 + 0.5 * p));
    c.stroke();
  }
}

function drawGame(c: Context, isOn: boolean, t: number): void {
  board(c, layout.board.x, layout.board.y);
  if (isOn) drawYardLight(c, t);
  drawPins(c, layout, play, isOn, t);
  for (const colour of COLOURS) drawCard(c, layout, play, colour, isOn, t);
  drawTexts(c, isOn);
}

const menu = openMenu({ wins: () => wins.count, start });
const menuScreen: Screen = {
  ...menu,
  draw(c, t) {
    board(c, layout.board.x, layout.board.y);
    drawPins(c, layout, play, false, t);
  },
};
const game: Screen = {
  key(pressed, repeat) {
    if (!finish) key(pressed, repeat);
    else if (pressed !== 'restart') finish.key(pressed, repeat);
  },
  down: (p) => (finish ? finish.down(p) : tap(p)),
  update(dt) {
    if (finish) finish.update(dt);
    else play.update(dt);
  },
  draw: (c, t) => drawGame(c, !finish, t),
  drawOver: (c, t) => finish?.draw(c, t),
};

Kit.onResize(relayout);
const screens = startScreens({ menu: menuScreen, play: game }, 'menu', (c, t) =>
  Kit.background(c, t, '#14317a', '#060d2a', 'rgba(90,160,255,0.10)'),
);
if (wins.count) Kit.record(ID, wins.count);
