// A person places the fleet: the ship to place under the highlight on the sea, and a panel of buttons beside it.

import { downward } from '../base/gradients.ts';
import { castShadow, copy, pictures } from '../base/pictures.ts';
import type { Point, Rect } from '../kit/input.ts';
import { outlined, pill } from '../shared/paint/pills.ts';
import { write } from '../shared/paint/texts.ts';
import { sounds } from './effects.ts';
import { centreOf, type Layout, seaRect, squareUnder } from './layout.ts';
import type { MatchPlay } from './match.ts';
import { autoPlace, canPlace, nextLength, SHIP_NAMES, type Ship, squaresOf } from './rules.ts';
import { drawSea } from './sea.ts';
import { drawLying, drawShip } from './ships.ts';

type Context = CanvasRenderingContext2D;

const BUTTONS = ['Rotate', 'Auto-place', 'Clear', 'Ready!'] as const;
/**
 * These positions must follow the order of BUTTONS, because `at`, the hit test and the drawing
 * loop all pass a button as its index in that list.
 */
const [ROTATE, AUTO, CLEAR, READY] = [0, 1, 2, 3] as const;
const plates = pictures(4);

export interface Placing {
  /** A new player begins. */
  enter(): void;
  key(key: string): void;
  down(p: Point): void;
  hint(): string;
  draw(c: Context, t: number): void;
}

export function openPlacing(play: MatchPlay, layout: () => Layout): Placing {
  const { match, message } = play;
  let cursor = { x: 0, y: 0 };
  let isDown = false;
  let isOnPanel = false;
  // `at` keeps its value while the focus is on the sea, so going back to the panel needs
  // `toPanel`, which sets the focus and the button together.
  let at = AUTO as number;

  const side = () => play.side();
  const isComplete = () => nextLength(side()) === undefined;

  /** The ship to place, kept inside the sea. */
  function ghost(): (Omit<Ship, 'hits'> & { fits: boolean }) | undefined {
    const length = nextLength(side());
    if (length === undefined) return undefined;
    const { size } = side();
    // The cursor may point further out than the ship can lie. On a sea of 10, a ship of 5 lying
    // across stops at x = 10 - 5 = 5, so a cursor at 8 still shows it on columns 5 to 9. As this
    // is worked out on each call, turning the ship needs no change to the cursor.
    const ship = {
      length,
      down: isDown,
      x: Math.min(cursor.x, isDown ? size - 1 : size - length),
      y: Math.min(cursor.y, isDown ? size - length : size - 1),
    };
    return { ...ship, fits: canPlace(side(), ship) };
  }

  const toPanel = (button: number) => {
    isOnPanel = true;
    at = button;
  };

  // Puts the highlighted ship into the fleet at the place `ghost` gives, not at the raw cursor.
  // With the fleet complete there is no such ship, so OK on the sea leads to Ready instead.
  function place(): void {
    const ship = ghost();
    if (!ship) {
      toPanel(READY);
      return;
    }
    if (!ship.fits) {
      Kit.sfx.nope();
      message('That spot is taken - move or rotate the ship', 2);
      return;
    }
    // `fits` belongs to the highlight alone, so it is taken off before the ship is stored with no
    // hits.
    const { fits: _, ...placed } = ship;
    side().ships.push({ ...placed, hits: 0 });
    sounds.place();
    // The burst goes to the middle of the ship: halfway between the centres of its first and last
    // squares, whichever way it lies.
    const parts = squaresOf(placed).map((square) => centreOf(layout(), 0, square));
    const [first, last] = [parts[0]!, parts.at(-1)!];
    Kit.burst((first.x + last.x) / 2, (first.y + last.y) / 2, '#bfe8ff', 14, 0.6);
    // This is asked after the push, so the ship just placed counts and the last one moves the
    // focus to Ready.
    if (!isComplete()) return;
    toPanel(READY);
    message('Fleet ready! Press OK on Ready', 3);
  }

  function press(button: number): void {
    if (button === ROTATE) {
      isDown = !isDown;
      Kit.sfx.pick();
      // With ships left, turning goes back to the sea to show the result. With a full fleet there
      // is nothing to turn, so the focus stays.
      if (!isComplete()) isOnPanel = false;
    } else if (button === AUTO) {
      // The old ships go first, so pressing again gives a whole new fleet and ships placed by hand
      // are dropped too.
      side().ships = [];
      autoPlace(side(), Math.random);
      sounds.place();
      Kit.sfx.chime();
      // Only the button changes here: both callers of `press` already have the focus on the panel.
      // The next OK therefore sends the fleet off.
      at = READY;
      message('Ships placed! Press OK on Ready, or Auto-place again', 3);
    } else if (button === CLEAR) {
      side().ships = [];
      Kit.sfx.pick();
      isOnPanel = false;
      cursor = { x: 0, y: 0 };
    } else if (isComplete()) play.placed();
    else {
      Kit.sfx.nope();
      message('Place every ship first (or choose Auto-place)', 2.5);
    }
  }

  function panelKey(key: string): void {
    if (key === 'ok') press(at);
    else if (key === 'up' || key === 'down') {
      // Going up adds 3 instead of taking 1, which avoids a negative index: from Rotate, (0 + 3) %
      // 4 = 3 is Ready.
      at = (at + (key === 'up' ? BUTTONS.length - 1 : 1)) % BUTTONS.length;
      Kit.sfx.move();
    } else if (key === 'left') {
      isOnPanel = false;
      Kit.sfx.move();
    }
  }

  function seaKey(key: string): void {
    const ship = ghost();
    // The cursor first moves to where the ship is seen. Otherwise a cursor at 9 with the ship held
    // at 5 would need several presses to the left before anything moved.
    if (ship) cursor = { x: ship.x, y: ship.y };
    const { size } = side();
    if (key === 'ok') {
      place();
      return;
    }
    const { x, y } = cursor;
    // Pressing right on this column leaves for the panel. It is 5 for a ship of 5 lying across a
    // sea of 10, and the last column, 9, for an upright ship or when none is left.
    const last = ship && !isDown ? size - ship.length : size - 1;
    if (key === 'left') cursor = { x: Math.max(0, x - 1), y };
    else if (key === 'up') cursor = { x, y: Math.max(0, y - 1) };
    else if (key === 'down') cursor = { x, y: Math.min(size - 1, y + 1) };
    else if (key !== 'right') return;
    else if (x < last) cursor = { x: x + 1, y };
    else toPanel(ship ? ROTATE : READY);
    Kit.sfx.move();
  }

  // ---- The panel ----

  const panel = (): Rect => {
    const { u, S, seas } = layout();
    return { x: seas[1].x, y: seas[1].y - 0.2 * u, w: S, h: S + 0.4 * u };
  };
  const buttons = (): Rect[] => {
    const { u } = layout();
    const { x, y, w, h } = panel();
    // Four steps of 1.22 heights come to at most about 48% of the panel, which leaves the upper
    // part to the list of ships.
    const high = Math.min(0.98 * u, (0.45 * h) / 4.6);
    const step = 1.22 * high;
    const top = y + h - 4 * step - 0.2 * u;
    return BUTTONS.map((_, index) => ({ x: x + 0.19 * w, y: top + index * step, w: 0.62 * w, h: high }));
  };

  function drawPanel(c: Context, t: number): void {
    const { u } = layout();
    const { x, y, w, h } = panel();
    // The key names the focus because the border colour depends on it. The extra 40 on each side
    // gives the shadow room and is taken off again when the plate is copied.
    const plate = plates.get(`${isOnPanel}`, w + 80, h + 80, (p) => {
      p.translate(40, 40);
      castShadow(p, 'rgba(0,0,0,0.5)', 24, 8);
      Kit.roundRect(p, 0, 0, w, h, 0.5 * u);
      p.fillStyle = downward(p, 0, h, { 0: '#1d5f9e', 1: '#0a2a52' });
      p.fill();
      // Without this the border would cast a shadow of its own over the plate.
      p.shadowColor = 'transparent';
      p.lineWidth = 4;
      p.strokeStyle = isOnPanel ? '#ffd23f' : 'rgba(255,255,255,0.3)';
      p.stroke();
    });
    copy(c, plate, x - 40, y - 40);
    outlined(c, 'Your ships', x + w / 2, y + 0.8 * u, 0.75 * u, { bottom: '#bfe8ff' });
    const { fleet, ships } = side();
    const row = Math.min(0.85 * u, (0.42 * h) / fleet.length);
    for (const [index, length] of fleet.entries()) {
      const middle = y + 1.6 * u + (index + 0.5) * row;
      // The count of placed ships doubles as the index of the next one, which holds as long as
      // ships are added in the order of `fleet`.
      const isNow = index === ships.length;
      const isPlaced = index < ships.length;
      c.globalAlpha = isPlaced ? 1 : isNow ? 0.9 + 0.1 * Math.sin(5 * t) : 0.45;
      // A ship of 5 takes five times this height, so the limit keeps it within 45% of the width,
      // clear of the names on its right.
      const high = Math.min(0.76 * row, (0.45 * w) / 5);
      drawLying(c, length, x + 0.7 * u, middle - high / 2, high);
      const words = `${SHIP_NAMES[length]} (${length})`;
      const look = {
        size: 0.5 * row,
        align: 'left',
        colour: isNow ? '#ffe14d' : '#fff',
        room: 0.38 * w,
      } as const;
      write(c, words, x + 0.9 * u + 0.45 * w, middle, look);
      c.globalAlpha = 1;
      if (isPlaced) write(c, '✓', x + w - 0.7 * u, middle, { size: 0.62 * row, colour: '#7dffb0' });
    }
    for (const [index, rect] of buttons().entries()) {
      const label = index === ROTATE ? `Rotate (now ${isDown ? '▼' : '▶'})` : BUTTONS[index]!;
      const isReady = index === READY;
      // Ready lights up once the fleet is complete, even while the focus is on the sea, but
      // `focus` still follows the highlight alone.
      pill(c, rect, label, {
        on: (isOnPanel && index === at) || (isReady && isComplete()),
        focus: isOnPanel && index === at,
        off: isReady && !isComplete(),
        t,
        ...(isReady ? { colour: '#ffb627', ink: '#3d1f00' } : { colour: '#20c46a' }),
      });
    }
  }

  function drawGhost(c: Context, t: number): void {
    const ship = ghost();
    // Beginners start with the buttons.
    if (!ship || (isOnPanel && !match.skill)) return;
    const { cell, seas } = layout();
    const { length, x, y, down, fits } = ship;
    c.globalAlpha = isOnPanel ? 0.3 : 0.68 + 0.2 * Math.sin(6 * t);
    drawShip(c, layout(), 0, ship);
    c.globalAlpha = 1;
    if (isOnPanel) return;
    const [w, h] = down ? [1, length] : [length, 1];
    const [left, top] = [seas[0].x + x * cell, seas[0].y + y * cell];
    Kit.roundRect(c, left + 2, top + 2, w * cell - 4, h * cell - 4, 0.3 * cell);
    if (!fits) {
      c.fillStyle = 'rgba(255,60,80,0.42)';
      c.fill();
    }
    // The wide faint stroke lies under the narrow bright one and makes it glow.
    c.lineWidth = 9;
    c.strokeStyle = fits ? 'rgba(255,225,77,0.3)' : 'rgba(255,77,94,0.35)';
    c.stroke();
    c.lineWidth = 4;
    c.strokeStyle = fits ? '#ffe14d' : '#ff4d5e';
    c.stroke();
  }

  return {
    // The match must have its skill by now, since the beginners' strength decides where the focus
    // starts. The ships of the side are left as they are.
    enter() {
      cursor = { x: 0, y: 0 };
      isDown = false;
      isOnPanel = match.skill === 0;
      at = AUTO;
    },
    key(key) {
      if (isOnPanel) panelKey(key);
      else seaKey(key);
    },
    down(p) {
      // The buttons are tried before the sea, and `toPanel` runs before `press` because Auto-place
      // and Clear build on the focus it sets.
      const button = Kit.hit(buttons(), p);
      if (button >= 0) {
        toPanel(button);
        press(button);
      } else if (Kit.hit([seaRect(layout(), 0)], p) >= 0) {
        isOnPanel = false;
        // A tap places at once, without an OK. Near the edge the ship is shifted inwards: a tap on
        // column 8 puts a ship of 5 on columns 5 to 9.
        cursor = squareUnder(layout(), 0, p);
        place();
      }
    },
    hint: () =>
      isOnPanel
        ? '▲▼ choose  ·  OK  ·  ◀ back to the sea'
        : 'Arrows move  ·  OK places the ship  ·  ▶ past the edge for buttons',
    draw(c, t) {
      const { name, colour } = match.players[match.at]!;
      const title = name === 'You' ? 'Place your fleet' : `${name}: place your fleet`;
      drawSea(c, 0, t, title, colour, !isOnPanel);
      for (const ship of side().ships) drawShip(c, layout(), 0, ship);
      drawGhost(c, t);
      drawPanel(c, t);
    },
  };
}
