// Dots & Boxes: two to four players close boxes with lines. Joins the match, the menu before it and the results.
import { type Screen, startScreens } from '../shared/screens.ts';
import { readAuto } from '../shared/seats/auto.ts';
import { setupMenu } from '../shared/seats/menu.ts';
import { openResults, type Results, winnerTitle } from '../shared/seats/results.ts';
import { countRow, seatsRow, skillRow } from '../shared/seats/rows.ts';
import { isAlone, openSeats, type Player, SKILLS, seated } from '../shared/seats/seats.ts';
import { openWins } from '../shared/seats/wins.ts';
import { type Layout, layOut, lineUnder, middleOf } from './layout.ts';
import { clearPictures, drawBoard, drawChip, type View } from './look.ts';
import { openMatch } from './match.ts';
import { lineAt } from './rules.ts';
import { countedBoxes, drawSide } from './side.ts';

const ID = 'dotsboxes';
const SEATS = [
  { name: 'Red', colour: '#ff4d6d' },
  { name: 'Blue', colour: '#3d9bff' },
  { name: 'Green', colour: '#2ed47a' },
  { name: 'Orange', colour: '#ffa41c' },
] as const;
const COLOURS = SEATS.map(({ colour }) => colour);
const nameOf = ({ seat }: { seat: number }) => SEATS[seat]!.name;

const auto = readAuto(12);
const seats = openSeats({ id: ID, least: 2, most: SEATS.length });
const wins = openWins(ID);
let results: Results | undefined;
let layout: Layout;

const play = openMatch({ speed: auto.speed, random: Math.random, layout: () => layout, ended });
const { match, turns } = play;
play.fill(seated([true, true], COLOURS, nameOf), seats.skill);

function relayout(): void {
  layout = layOut(Kit.W, Kit.H, match.board.size, match.players.length);
  clearPictures();
}

function start(): void {
  if (!auto.on) seats.save();
  seats.saveSkill();
  results = undefined;
  play.start(
    seated(auto.on ? SEATS.slice(0, seats.count).map(() => true) : seats.tvs, COLOURS, nameOf),
    seats.skill,
  );
  relayout();
  jumpView();
  screens.show('play');
}

function toMenu(): void {
  turns.stop();
  results = undefined;
  screens.show('menu');
}

// ---- The end ----

/** Best first; equal scores in the order of the seats. */
function ended(): void {
  const scores = play.scores();
  const ranking = [...match.players].sort((a, b) => scores[b.seat]! - scores[a.seat]!);
  const [first, second] = ranking as [Player, Player];
  const winner = scores[first.seat]! > scores[second.seat]! ? first : undefined;
  const cheers = winner?.tv === false;
  if (cheers) {
    wins.add();
    Kit.confetti(160);
    Kit.sfx.win();
  } else if (winner && match.players.some(({ tv }) => !tv)) Kit.sfx.over();
  else Kit.sfx.chime();
  results = openResults({
    title: winner ? winnerTitle(winner, isAlone(match.players, winner)) : "It's a tie!",
    ...(winner && { colour: winner.colour }),
    record: `${cheers ? '🎉 New win!  ' : ''}👑 Wins: ${wins.count}`,
    ranking: ranking.map((player, place) => ({
      player,
      label: `${place + 1}.  ${player.name}${player.tv ? ' (TV)' : ''}`,
      value: countedBoxes(scores[player.seat]!),
      won: player === winner,
    })),
    cheers,
    comes: 0.3,
    draw: drawChip,
    again: start,
    menu: toMenu,
  });
}

// ---- The highlight, which glides after the cursor ----

const view: View = { x: 0, y: 0, across: true };
const aim = () => middleOf(match.board.size, lineAt(match.board.size, match.cursor));
function jumpView(): void {
  Object.assign(view, aim(), { across: match.cursor.across });
}
function glide(dt: number): void {
  const { x, y } = aim();
  const k = Math.min(1, 16 * dt);
  view.x += (x - view.x) * k;
  view.y += (y - view.y) * k;
  view.across = match.cursor.across;
}

// ---- The screens ----

const menu = setupMenu({
  title: 'Dots & Boxes',
  how: 'Draw lines between dots. Close a box to win it and go again!',
  badge: () => `👑 Wins: ${wins.count}`,
  rows: [
    countRow(seats, 'How many players?'),
    seatsRow(
      seats,
      SEATS.map((look, seat) => ({
        ...look,
        draw: (c, x, y, size) => drawChip(c, { ...look, seat, tv: false }, x, y, size),
      })),
    ),
    skillRow(
      seats,
      [
        '4 × 4 boxes  ·  a relaxed TV  ·  free boxes glow',
        '5 × 5 boxes  ·  the TV grabs every free box',
        '6 × 6 boxes  ·  a careful TV that hates giving boxes away',
      ],
      seats.saveSkill,
    ),
  ],
  start: { act: start },
  colours: { panel: ['#2b3382', '#11143c'], rim: '#8fa2ff', title: '#9fb4ff' },
});

/** Seconds on a screen, for games that play themselves. */
let shown = 0;
const menuScreen: Screen = {
  ...menu,
  enter() {
    shown = 0;
    menu.enter?.();
  },
  update(dt) {
    shown += dt;
    if (auto.on && shown > 0.5) start();
  },
  draw: (c, t) => drawBoard(c, layout, play, undefined, t),
  drawOver: menu.draw,
};

const game: Screen = {
  enter() {
    shown = 0;
  },
  key(key, repeat) {
    if (results) results.key(key, repeat);
    else if (key === 'undo' || key === 'restart' || !turns.takes('key')) return;
    else if (key === 'ok') play.playCursor();
    else play.move(key);
  },
  down(p) {
    if (results) results.down(p);
    else if (turns.takes('tap')) {
      const line = lineUnder(layout, p);
      if (line >= 0) play.playAt(line);
    }
  },
  update(dt) {
    if (!results) {
      turns.update(dt);
      glide(dt);
      return;
    }
    results.update(dt);
    shown += dt;
    if (auto.on && shown > 2.5) start();
  },
  draw(c, t) {
    drawBoard(c, layout, play, match.isOver ? undefined : view, t);
    drawSide(c, layout, play, SKILLS[match.skill]!, wins.count, t);
  },
  drawOver(c, t) {
    const half = (layout.size * layout.cell) / 2;
    turns.drawBanner(c, { x: layout.x + half, y: layout.y + half });
    results?.draw(c, t);
  },
};

Kit.onResize(relayout);
const screens = startScreens({ menu: menuScreen, play: game }, 'menu', (c, t) =>
  Kit.background(c, t, '#191a4e', '#070718', 'rgba(110,100,255,0.3)'),
);
if (wins.count) Kit.record(ID, wins.count);
