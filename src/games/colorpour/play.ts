// Dirur Ezaz: one colour in each tube. Joins the level in play, its map and the screens.

import { openHook } from '../base/hook.ts';
import { type FrontCard, openFront } from '../shared/screens/front.ts';
import { type Screen, startScreens } from '../shared/screens/screens.ts';
import { type Ending, openEnding } from './ending.ts';
import { drawTube, layersOf } from './glass.ts';
import { BUTTONS, drawButtons, drawHead, drawTips } from './head.ts';
import { moveCursor, tubeAt } from './layout.ts';
import { levelMap } from './map/map.ts';
import { drawCursor, drawRack } from './rack.ts';
import { openRounds } from './round.ts';
import { canPour, type Deal } from './rules.ts';
import { type Mode, openProgress } from './saved.ts';
import { drawFront, drawShop } from './shop/shop.ts';

/**
 * Sets up the game and joins saved progress, the rounds, the front screens, the map and the screen
 * of a level. play() starts a round and then shows it. Keys and presses go to rounds, or to the
 * ending while there is one; rounds reports back through changed(), and drawing reads the shared
 * round. Several callbacks name constants that get their value further down, such as ways and
 * screens, so they must not run before those are set.
 */
const progress = openProgress();
let ending: Ending | undefined;

const rounds = openRounds({
  progress,
  toMenu,
  changed() {
    // While there is no win this sets ending back to undefined, so a change to an unwon round also
    // clears the last ending.
    ending = round.win && openEnding({ ...ways, round, win: round.win });
  },
});
/**
 * Taken once and read from then on, so rounds has to change this object in place and not replace
 * it.
 */
const { round } = rounds;

function play(mode: Mode): void {
  rounds.play(mode);
  screens.show('play');
}
const playClassic = () => play({ kind: 'classic', level: progress.level() });
const playLevel = (level: number) => play({ kind: 'adv', level });

function toMenu(): void {
  rounds.leave();
  front.openMenu(round.mode.kind);
}

function openMap(): void {
  Kit.sfx.pick();
  screens.show('map');
}

// ---- Before the game ----

/** Two small tubes side by side. */
function pairOf(pair: Deal): FrontCard['icon'] {
  const tubes = layersOf(pair);
  return (c, x, y, size) => {
    // At size 100 a unit is 20.5 high, so four take 82 of the tube's 92.
    const shape = { tw: 0.3 * size, th: 0.92 * size, unit: 0.205 * size };
    for (const [place, layers] of tubes.entries()) {
      drawTube(c, x + (place - 0.5) * 0.48 * size, y - 0.46 * size, shape, { layers });
    }
  };
}
const MIXED = pairOf({
  tubes: [
    [0, 2, 1],
    [3, 1, 0, 2],
  ],
  hid: [0, 0],
});
const MYSTERY = pairOf({
  tubes: [
    [0, 0, 0, 1],
    [2, 2, 2, 2],
  ],
  hid: [3, 0],
});

const front = openFront({
  name: 'Dirur Ezaz',
  // A function, so that level and stars are read when the cards are asked for and not at start.
  cards: () => [
    {
      name: 'Classic',
      tip: 'Endless levels, more colours',
      foot: `Level ${progress.level()}`,
      icon: MIXED,
      choose: playClassic,
    },
    {
      name: 'Adventure',
      tip: 'Level map, stars, mystery tubes',
      foot: `Level ${progress.open()}  ·  ⭐ ${progress.allStars()}`,
      icon: MYSTERY,
      choose: openMap,
    },
  ],
  book: progress.book,
  title: 'Daily challenge',
  accent: ['#7fe3ff', '#38b6ff'],
  ink: '#04263d',
  panel: ['#1d4a8f', '#0f2a5c'],
  onPlay: (day) => play({ kind: 'daily', day }),
  // Wrapped, because screens gets its value only further down.
  show: (name) => screens.show(name),
});

const map = levelMap({ progress, play: playLevel, back: () => front.openMenu('adv') });
const ways = {
  playLevel,
  openMap,
  toMenu,
  openCalendar: front.openCalendar,
  nextLevel() {
    // The progress goes first: playClassic() reads the level from it.
    progress.nextLevel();
    playClassic();
  },
};

// ---- The game ----

function press(index: number): void {
  const button = BUTTONS[index];
  if (button) rounds.press(button.id);
}

const game: Screen = {
  key(key, repeat) {
    // The cursor counts through the tubes and then the buttons: with 6 tubes, 7 is BUTTONS[1].
    const { cursor, layout } = round;
    // Held, it would lift a tube and put it down again.
    if (key === 'ok' && repeat) return;
    if (ending) ending.key(key);
    else if (key === 'undo' || key === 'restart') rounds.press(key);
    else if (key !== 'ok') {
      const next = moveCursor(layout, cursor, key);
      if (next !== cursor) Kit.sfx.move();
      rounds.moveTo(next);
    } else if (cursor < layout.tubes.length) rounds.select(cursor);
    else press(cursor - layout.tubes.length);
  },
  down(p) {
    const { layout } = round;
    const button = Kit.hit(layout.buttons, p);
    const tube = tubeAt(layout, p);
    // An ending takes the press, whatever lies under it; after that a button comes before a tube.
    if (ending) ending.down(p);
    else if (button >= 0) {
      rounds.moveTo(layout.tubes.length + button);
      press(button);
    } else if (tube >= 0) {
      rounds.moveTo(tube);
      rounds.select(tube);
    }
  },
  back: toMenu,
  update: rounds.update,
  draw(c, t) {
    drawHead(c, round);
    drawTips(c, round);
    drawButtons(c, round, t);
    drawRack(c, round);
    if (!ending && !Kit.touchFirst()) drawCursor(c, round);
  },
  drawOver: (c, t) => ending?.draw(c, t),
};

openHook(
  '__cp',
  {
    screen: () => screens.shown,
    mode: () => round.mode.kind,
    won: () => round.win !== undefined,
    tubes: () => round.game.tubes,
    hid: () => round.game.hid,
    pouring: () => round.pour !== undefined,
    moves: () => round.game.moves,
  },
  {
    canPour(from: number, to: number) {
      const [a, b] = [round.game.tubes[from], round.game.tubes[to]];
      // False for an index outside the tubes, while a pour runs and after a win.
      return Boolean(a && b && !round.pour && !round.win && canPour(a, b));
    },
    select: rounds.select,
  },
);

Kit.onResize(rounds.resize);
const screens = startScreens({ ...front.screens, map, play: game }, 'menu', (c) => {
  // The map gets no backdrop here, as its own draw() begins with a picture of the whole page.
  if (screens.shown === 'play') drawShop(c, round.layout, round.win !== undefined);
  else if (screens.shown !== 'map') drawFront(c);
});
