// Sea Battle: two fleets hide and fire at each other. Joins the match, its keys and its screens.

import { openHook } from '../base/hook.ts';
import type { Point } from '../kit/input.ts';
import { shiver } from '../shared/paint/motion.ts';
import { counted, write } from '../shared/paint/texts.ts';
import { type Screen, startScreens } from '../shared/screens/screens.ts';
import { readAuto } from '../shared/seats/auto.ts';
import { drawAvatar } from '../shared/seats/avatar.ts';
import { setupMenu } from '../shared/seats/menu.ts';
import { openResults, type Results } from '../shared/seats/results.ts';
import { seatsRow, skillRow } from '../shared/seats/rows.ts';
import { openSeats, type Player, seated } from '../shared/seats/seats.ts';
import { openWins } from '../shared/seats/wins.ts';
import { besides, hitsOf } from './gunner.ts';
import { centreOf, type Layout, layOut, seaRect, squareUnder } from './layout.ts';
import { drawAim, drawMarks, drawRings, drawShell, drawThreat } from './marks.ts';
import { openMatch } from './match.ts';
import { openPlacing } from './placing.ts';
import { indexOf, isSunk, SEAS } from './rules.ts';
import { drawFleet, drawSea, makeSea } from './sea.ts';
import { drawLying, drawShip } from './ships.ts';

type Context = CanvasRenderingContext2D;

const ID = 'seabattle';
const COLOURS = ['#ff5a6e', '#38b6ff'] as const;
/**
 * One line for each strength, in the order of the skill numbers.
 */
const TIPS = [
  '8 x 8 sea  ·  4 ships  ·  the TV fires at random',
  '10 x 10 sea  ·  5 ships  ·  the TV follows up its hits',
  '10 x 10 sea  ·  the TV hunts smartly',
] as const;

const auto = readAuto(8);
const seats = openSeats({
  id: ID,
  least: 2,
  most: 2,
  // Somebody has to play.
  allows: (tvs) => tvs.some((tv) => !tv),
  stored: {
    read(value) {
      // `Object` turns null or undefined into an empty object, so missing settings do not throw
      // here. The stored list says who is a person, the opposite of `tvs`, and a short one is
      // filled up with TVs: [true] gives [false, true].
      const { h } = Object(value);
      return Array.isArray(h) ? { tvs: [0, 1].map((seat) => !h[seat]) } : {};
    },
    write: ({ tvs }) => ({ h: tvs.map((tv) => !tv) }),
  },
});
const wins = openWins(ID);
let layout: Layout;
let results: Results | undefined;
let games = 0;
/** When a shot was refused. */
let refusedAt = Number.NEGATIVE_INFINITY;

const play = openMatch({
  speed: auto.speed,
  random: Math.random,
  // The layout is replaced at each resize and each change of strength, so the match and the
  // placing get a function that reads the latest one.
  layout: () => layout,
  // `placing` is made further down because it needs `play`. The arrow puts off the lookup until a
  // player begins to place.
  placing: () => placing.enter(),
  ended,
});
const { match, turns } = play;
const placing = openPlacing(play, () => layout);

/**
 * The size of the squares depends on the window and on the strength, so both changes come through
 * here, and the picture of the sea is made anew to match.
 */
function relayout(): void {
  layout = layOut(Kit.W, Kit.H, SEAS[seats.skill]!.size);
  makeSea(layout);
}

const save = () => {
  seats.save();
  seats.saveSkill();
};

/**
 * Saves the choices, then readies the layout before the match starts, since placing measures with
 * it. The old results must be gone as well, because they would take the keys and taps of the new
 * game.
 */
function start(): void {
  save();
  results = undefined;
  relayout();
  // Automatic play puts a TV on both seats for this game only; the choice in `seats` stays as it
  // was.
  const tvs = seats.tvs.map((tv) => auto.on || tv);
  // A person is called "You" only when alone against the TV. Titles elsewhere compare with this
  // very word, so a change here must reach them too.
  const nameOf = ({ seat, tv, people }: { seat: number; tv: boolean; people: number }) =>
    tv ? 'TV' : people === 1 ? 'You' : `Player ${seat + 1}`;
  play.start(seated(tvs, COLOURS, nameOf), seats.skill);
  screens.show('play');
}

function toMenu(): void {
  results = undefined;
  play.stop();
  screens.show('menu');
}

// ---- The end ----

function ended(winner: Player): void {
  const hasPeople = match.players.some(({ tv }) => !tv);
  games += 1;
  if (!winner.tv) {
    wins.add();
    Kit.confetti(170);
    Kit.sfx.win();
  } else if (hasPeople) Kit.sfx.over();
  else Kit.sfx.chime();
  results = openResults({
    title: winner.tv ? 'The TV wins' : winner.name === 'You' ? 'You win!' : `${winner.name} wins!`,
    colour: winner.colour,
    record: winner.tv ? 'Your fleet is sunk - try again?' : 'Every enemy ship is sunk!',
    foot: `★ Wins: ${wins.count}`,
    ranking: match.players.map((player) => {
      const { fired, hits } = match.sides[player.seat]!;
      // Without shots the division would give NaN, so the share is 0. With 17 hits in 40 shots it
      // is 42.5, shown as 43%.
      const share = fired ? Math.round((100 * hits) / fired) : 0;
      const value = `${counted(fired, 'shot')} · ${counted(hits, 'hit')} · ${share}%`;
      return { player, label: player.name, value, won: player === winner };
    }),
    cheers: !winner.tv,
    comes: 0.8,
    draw: (c, { colour, tv }, x, y, size) => drawAvatar(c, { colour, tv }, x, y, size),
    labels: ['Play again', 'Menu'],
    again: start,
    menu: toMenu,
  });
}

// ---- The menu ----

const players = seatsRow(
  seats,
  COLOURS.map((colour, seat) => ({
    name: `Seat ${seat + 1}`,
    colour,
    draw: (c, x, y, size) => drawAvatar(c, { colour, tv: seats.tvs[seat] ?? true }, x, y, size),
  })),
  save,
  'Players',
);
/** To the other seat, whichever way. */
const otherSeat = () => players.step(1) || players.step(-1);
// The highlight begins on the second one: OK makes the TV a person.
otherSeat();

function playersTip(isLit: boolean): string {
  if (isLit) return 'OK switches Person / TV';
  return seats.tvs.includes(true) ? 'One person against the TV' : 'Two people: pass the remote between turns';
}

const menu = setupMenu({
  title: 'Sea Battle',
  how: 'Hide your ships, then take turns firing to sink the other fleet. A hit fires again!',
  // A function, so that the badge shows the count as it stands after the latest game.
  badge: () => `★ Wins: ${wins.count}`,
  preview: {
    high: 150,
    draw(c, { x, y, w }, u, t) {
      const [wide, high] = [620 * u, 120 * u];
      const left = x + (w - wide) / 2;
      Kit.roundRect(c, left, y, wide, high, 26 * u);
      c.fillStyle = '#1a6fae';
      c.fill();
      c.lineWidth = 3 * u;
      c.strokeStyle = 'rgba(191,232,255,0.55)';
      c.stroke();
      // Three rings spread a third of a cycle apart, each taking two seconds. At t = 1 the first
      // has k = 0.5, a width of 33 units to each side and an opacity of 0.25. It fades to nothing
      // as k nears 1, so its jump back to the start is not seen.
      for (const place of [0, 1, 2]) {
        const k = (0.5 * t + place / 3) % 1;
        c.beginPath();
        c.ellipse(
          left + 0.2 * wide - 60 * u * k,
          y + high / 2,
          (16 + 34 * k) * u,
          (8 + 22 * k) * u,
          0,
          0,
          2 * Math.PI,
        );
        c.strokeStyle = `rgba(255,255,255,${0.5 * (1 - k)})`;
        c.stroke();
      }
      const ship = 72 * u;
      c.save();
      // The origin moves to the middle of the picture first, so the ship rocks about its own
      // centre; its five squares then begin 2.5 squares to the left.
      c.translate(left + wide / 2, y + high / 2 + 4 * u * Math.sin(2 * t));
      c.rotate(0.03 * Math.sin(1.6 * t));
      drawLying(c, 5, -2.5 * ship, -ship / 2, ship);
      c.restore();
    },
  },
  rows: [
    { ...players, step: otherSeat, tip: playersTip },
    skillRow(seats, TIPS, () => {
      // A new strength can change the number of squares, and the menu draws both seas behind
      // itself, so the layout follows at once.
      save();
      relayout();
    }),
  ],
  start: { label: '▶  Set sail', act: start },
  colours: { panel: ['#1d5f9e', '#08264a'], rim: '#ffd23f', title: '#8fd8ff' },
  keys: '▲▼ choose  ·  ◀ ▶ change  ·  OK  ·  Back for games',
});

/** Seconds on a screen, for games that play themselves. */
let shown = 0;
/**
 * Takes over the menu's own screen but draws the two seas first and moves the menu's drawing to
 * `drawOver`, on top of them. Since `enter` is replaced, it has to call the menu's own.
 */
const menuScreen: Screen = {
  ...menu,
  enter() {
    shown = 0;
    menu.enter?.();
  },
  update(dt) {
    shown += dt;
    // `start` leaves this screen, and `enter` sets the clock back to zero on the next visit.
    if (auto.on && shown > 0.3) start();
  },
  draw(c, t) {
    for (const sea of [0, 1] as const) drawSea(c, sea, t, '', COLOURS[sea], false);
  },
  drawOver: menu.draw,
};

// ---- The battle ----

const STEPS: Readonly<Record<string, readonly [x: number, y: number]>> = {
  left: [-1, 0],
  right: [1, 0],
  up: [0, -1],
  down: [0, 1],
};

/**
 * The marks of a side are the shots it has fired, so they tell whether the aimed square is used
 * up. Such a shot is refused without reaching the match, and the player may choose again.
 */
function shoot(): void {
  const { size, aim, marks } = play.side();
  if (marks[indexOf(size, aim)]) {
    Kit.sfx.nope();
    refusedAt = match.time;
    play.message('Already fired there - pick a new square', 2);
  } else play.fire(aim);
}

function aimKey(key: string): void {
  if (key === 'ok') shoot();
  // OK has no entry in STEPS, so after a shot the function ends here and the aim stays where it
  // is.
  const by = STEPS[key];
  if (!by) return;
  const side = play.side();
  // At the edge the aim stops instead of wrapping round.
  const within = (value: number) => Kit.clamp(value, 0, side.size - 1);
  side.aim = { x: within(side.aim.x + by[0]), y: within(side.aim.y + by[1]) };
  Kit.sfx.move();
}

function statusLine(): string {
  const { message, phase, time } = match;
  // A timed message goes before all hints. It runs on the clock of the match, the same one that
  // `refusedAt` is taken from.
  if (time < message.until) return message.text;
  if (phase === 'placing') return placing.hint();
  if (phase !== 'battle' || !turns.player || turns.isBusy) return '';
  if (turns.player.tv) return 'The TV is aiming…';
  if (!turns.takes('key')) return '';
  return Kit.touchFirst() ? 'Tap a square to fire' : 'Arrows aim  ·  OK fires  ·  a hit fires again';
}

function drawStatus(c: Context): void {
  const words = statusLine();
  if (!words) return;
  const { W, u } = layout;
  // The font has to be set before measuring and must match the size and weight used for writing,
  // or the pill would not fit its words.
  c.font = `800 ${0.5 * u}px ${Kit.UI}`;
  // The pill adds 0.7 units on each side but stays within the screen. When it is cut short, `room`
  // holds the words to the width that is left.
  const w = Math.min(W - 2 * u, c.measureText(words).width + 1.4 * u);
  Kit.roundRect(c, (W - w) / 2, 0.4 * u, w, 0.95 * u, 0.48 * u);
  c.fillStyle = 'rgba(0,14,34,0.62)';
  c.fill();
  write(c, words, W / 2, 0.89 * u, { size: 0.5 * u, weight: 800, room: w - 0.8 * u });
}

/** For beginners: where a hit may go on. */
function drawHints(c: Context, t: number): void {
  const side = play.side();
  c.fillStyle = '#fff1a0';
  for (const square of besides(side, hitsOf(side))) {
    const { x, y } = centreOf(layout, 1, square);
    c.beginPath();
    c.arc(x, y, (0.12 + 0.02 * Math.sin(5 * t)) * layout.cell, 0, 2 * Math.PI);
    c.fill();
  }
}

function drawBattle(c: Context, t: number): void {
  // The viewer can be negative, and then the battle is shown from the first seat. With two seats,
  // 1 - me is the other one.
  const me = Math.max(0, play.viewer());
  const foe = 1 - me;
  const [mine, theirs] = [match.players[me]!, match.players[foe]!];
  const [own, other] = [match.sides[me]!, match.sides[foe]!];
  const isOn = match.phase === 'battle';
  const title = mine.name === 'You' ? 'Your fleet' : `${mine.name}'s fleet`;
  drawSea(c, 0, t, title, mine.colour, isOn && match.at === foe);
  for (const ship of own.ships) drawShip(c, layout, 0, ship, isSunk(ship));
  // Marks are kept by the side that fired them, so the other side's marks go on this fleet and its
  // own go on the enemy waters.
  drawMarks(c, layout, 0, other.marks, t);

  const waters = theirs.tv ? 'Enemy waters' : `${theirs.name}'s waters`;
  drawSea(c, 1, t, waters, theirs.colour, isOn && match.at === me);
  for (const ship of other.ships) {
    // Those afloat stay hidden until the end.
    if (!isSunk(ship) && isOn) continue;
    // Once the battle is over, ships that stayed afloat are shown too, a little fainter than the
    // sunk ones.
    c.globalAlpha = isSunk(ship) ? 0.95 : 0.75;
    drawShip(c, layout, 1, ship, isSunk(ship));
    c.globalAlpha = 1;
  }
  drawMarks(c, layout, 1, own.marks, t);
  drawFleet(c, 0, own, 'Afloat:');
  drawFleet(c, 1, other, 'To sink:');
  if (!isOn) return;
  if (match.at === me && !mine.tv && turns.takes('key')) {
    if (!match.skill) drawHints(c, t);
    const isBad = own.marks[indexOf(own.size, own.aim)] !== undefined;
    // Before the first refusal the time since then is infinite, so no shiver is due.
    drawAim(c, layout, own.aim, t, isBad, shiver(match.time - refusedAt));
  }
  if (match.at === foe && theirs.tv) drawThreat(c, layout, 0, match);
}

const game: Screen = {
  enter() {
    shown = 0;
  },
  // The topmost thing takes the key: first the results, then the cover, then the phase beneath.
  // Arrows may repeat while held, so the highlight and the aim keep moving.
  key(key, repeat) {
    if (results) results.key(key, repeat);
    else if (match.cover) match.cover.key(key, repeat);
    // One press does one thing: an OK that is still held would place the fleet and send it off.
    else if (key === 'ok' && repeat) return;
    else if (match.phase === 'placing') placing.key(key);
    else if (turns.takes('key')) aimKey(key);
  },
  down(p: Point) {
    if (results) results.down(p);
    else if (match.cover) match.cover.down(p);
    else if (match.phase === 'placing') placing.down(p);
    else if (turns.takes('key') && Kit.hit([seaRect(layout, 1)], p) >= 0) {
      play.side().aim = squareUnder(layout, 1, p);
      shoot();
    }
  },
  update(dt) {
    // The match gets the plain time because it was given the speed when it was opened, while the
    // results and their clock are multiplied here.
    play.update(dt);
    if (!results) return;
    results.update(dt * auto.speed);
    shown += dt * auto.speed;
    if (auto.on && shown > 3) start();
  },
  draw(c, t) {
    // Behind the cover nothing is drawn at all.
    if (match.cover) return;
    if (match.phase === 'placing') placing.draw(c, t);
    else drawBattle(c, t);
    // The shell is drawn on the sea of the side that did not fire it.
    if (match.shell) drawShell(c, layout, match, play.seaOf(1 - match.shell.by));
    drawRings(c, layout, match, play.seaOf);
    drawStatus(c);
  },
  drawOver(c, t) {
    const { W, u } = layout;
    // Where the status stands: over the seas it would hide the last shot.
    if (match.phase === 'battle' && !match.cover) turns.drawBanner(c, { x: W / 2, y: 1.05 * u }, u / 100);
    match.cover?.draw(c, t);
    results?.draw(c, t);
  },
};

/** What is awaited, for whoever drives the game from outside. */
function step(): string {
  if (screens.shown === 'menu') return 'idle';
  if (match.cover) return 'cover';
  if (match.shell) return 'shell';
  if (match.phase !== 'battle') return match.phase === 'placing' ? 'placing' : 'wait';
  if (turns.isBusy) return 'wait';
  return turns.player?.tv ? 'tv' : turns.takes('key') ? 'aim' : 'banner';
}

openHook(
  '__seabattle',
  {
    state: () => (screens.shown === 'menu' ? 'menu' : match.phase === 'placing' ? 'place' : match.phase),
    phase: step,
    // Worked out anew at each call, so the numbers belong to the match as it stands.
    extra: () => ({
      games,
      turn: match.at,
      N: SEAS[match.skill]!.size,
      shots: match.sides.map(({ fired }) => fired),
      sunk: match.sides.map(({ ships }) => ships.filter(isSunk).length),
    }),
  },
  {},
);

Kit.onResize(relayout);
/**
 * The screens come last because they need both objects above. `start`, `toMenu` and `step` use the
 * name earlier in the text, but must not run before this line.
 */
const screens = startScreens({ menu: menuScreen, play: game }, 'menu', (c, t) =>
  Kit.background(c, t, '#0b4a78', '#021528', 'rgba(90,200,255,0.14)'),
);
if (wins.count) Kit.record(ID, wins.count);
