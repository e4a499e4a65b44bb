// What lies beside the paper: the players' cards, their pens, and a yellow note that says whose turn it is.
import { now } from '../base/clock.ts';
import { downward, withStops } from '../base/gradients.ts';
import { castShadow, copy, pictures } from '../base/pictures.ts';
import type { Rect } from '../kit/input.ts';
import { outlined } from '../shared/paint/pills.ts';
import { counted, write } from '../shared/paint/texts.ts';
import { isAlone, type Player } from '../shared/seats/seats.ts';
import { turnBanner } from '../shared/seats/turns.ts';
import type { Places } from './layout.ts';
import type { MatchPlay } from './match.ts';
import { pen } from './pens.ts';
import { FREE, isFull } from './rules.ts';

type Context = CanvasRenderingContext2D;

const INK = '#16223f';
/** Round a picture, for its shadow. */
const MARGIN = 34;
const kept = pictures(24);

export const countedBoxes = (count: number): string => counted(count, 'box', 'boxes');

// ---- The players' cards ----

interface Card {
  player: Player;
  /**
   * Second line of a wide card; a tight one puts only an emoji after the name.
   */
  who: string;
  score: number;
  isMoving: boolean;
}

/** A card narrower than so many heights has its name under the rest. */
const TIGHT = 2.6;

/**
 * Paints with the card's corner at (0, 0) and takes only the size from the rect; drawCard shifts
 * the picture by MARGIN, so that the glow has room.
 */
function paintCard(c: Context, { w, h }: Rect, { player, who, score, isMoving }: Card): void {
  const { name, colour, tv } = player;
  const { shade } = Kit;
  const r = 0.14 * h;
  Kit.roundRect(c, 0, 0, w, h, r);
  castShadow(c, isMoving ? colour : 'rgba(0,14,24,0.6)', isMoving ? 26 : 12, isMoving ? 0 : 5);
  c.fillStyle = isMoving ? '#fffdf6' : '#e9e2d0';
  c.fill();
  // A second fill lays the translucent glow on again and makes it stronger; the opaque card itself
  // doesn't change.
  if (isMoving) c.fill();
  // Off before the rest, or the blocks and letters would cast shadows as well.
  c.shadowColor = 'transparent';
  c.save();
  // The rounded path is still current and keeps the square corners of the next two fills inside
  // the card.
  c.clip();
  c.fillStyle = downward(c, 0, h, {
    0: 'rgba(255,255,255,0.4)',
    0.5: 'rgba(255,255,255,0)',
    1: 'rgba(90,70,30,0.14)',
  });
  c.fillRect(0, 0, w, h);
  const isTight = w < TIGHT * h;
  // At 200 by 100 the card is tight and its colour block is 88 by 62, with the name below; at 300
  // by 100 the block is 94 wide and as high as the card.
  const [block, high] = isTight ? [0.44 * w, 0.62 * h] : [0.94 * h, h];
  c.fillStyle = withStops(c.createLinearGradient(0, 0, block, high), {
    0: shade(colour, 0.3),
    0.5: colour,
    1: shade(colour, -0.28),
  });
  c.fillRect(0, 0, block, high);
  c.restore();
  const bold = { font: Kit.FONT, colour: INK };
  write(c, name.charAt(0), block / 2, 0.53 * high, { ...bold, size: 0.6 * high, colour: '#fff' });
  const points = { ...bold, colour: shade(colour, -0.12) };
  if (isTight) {
    write(c, String(score), (w + block) / 2, 0.34 * h, { ...points, size: 0.5 * h });
    write(c, `${name} ${tv ? '📺' : '🙂'}`, w / 2, 0.81 * h, { ...bold, size: 0.25 * h, room: 0.9 * w });
  } else {
    const left = block + 0.22 * h;
    // What is left between the block and the score: 300 by 100 gives 300 - 116 - 95 = 89.
    const room = w - left - 0.95 * h;
    write(c, name, left, 0.35 * h, { ...bold, size: 0.36 * h, align: 'left', room });
    write(c, who, left, 0.72 * h, { size: 0.235 * h, weight: 600, colour: '#4c566e', align: 'left', room });
    write(c, String(score), w - 0.5 * h, 0.53 * h, { ...points, size: 0.66 * h });
  }
  if (!isMoving) return;
  // Traced anew after the restore: inside the clip the outer half of this line would be lost.
  Kit.roundRect(c, 0, 0, w, h, r);
  c.lineWidth = 0.045 * h;
  c.strokeStyle = colour;
  c.stroke();
}

function drawCard(c: Context, rect: Rect, card: Card, lit: number): void {
  const { x, y, w, h } = rect;
  // Score, label and turn stand in the key, so a change of one of them asks for another picture;
  // `lit` and the place only matter when copying.
  const key = `card ${card.player.name} ${card.who} ${card.score} ${card.isMoving}`;
  const [wide, high] = [w + 2 * MARGIN, h + 2 * MARGIN];
  const made = kept.get(key, wide, high, (p) => {
    p.translate(MARGIN, MARGIN);
    paintCard(p, rect, card);
  });
  if (lit <= 0) {
    copy(c, made, x - MARGIN, y - MARGIN);
    return;
  }
  // Up to 4% larger, about the card's middle: the margins are equal on both sides, so picture and
  // card share it.
  const k = 1 + 0.04 * lit;
  c.drawImage(made, x + w / 2 - (k * wide) / 2, y + h / 2 - (k * high) / 2, k * wide, k * high);
}

// ---- The note ----

interface Words {
  /** Its large line, in the player's colour. */
  whose: string;
  colour: string;
  status: string;
  left: string;
  wins: string;
}

function paintNote(c: Context, { w, h }: Rect, { whose, colour, status, left, wins }: Words): void {
  c.beginPath();
  for (const [x, y] of [
    [0, 0.014],
    [0.985, 0],
    [1, 0.945],
    [0.02, 1],
  ] as const)
    c.lineTo(x * w, y * h);
  c.closePath();
  castShadow(c, 'rgba(0,14,24,0.6)', 18, 10);
  c.fillStyle = withStops(c.createLinearGradient(0, 0, 0.7 * w, h), {
    0: '#ffe680',
    0.5: '#ffdb52',
    1: '#f7c22c',
  });
  c.fill();
  c.shadowColor = 'transparent';
  // The strip that sticks, and the lower edge that lifts a little.
  c.save();
  c.clip();
  c.fillStyle = downward(c, 0, h, {
    0: 'rgba(190,120,0,0.2)',
    0.13: 'rgba(190,120,0,0.03)',
    0.14: 'rgba(255,255,255,0.14)',
    0.7: 'rgba(255,255,255,0)',
    0.9: 'rgba(255,255,255,0.3)',
    1: 'rgba(190,110,0,0.25)',
  });
  c.fillRect(0, 0, w, h);
  c.restore();
  const room = 0.9 * w;
  // The same words in a faint brown, a little to the right and below, lie under the coloured ones
  // as their shadow.
  write(c, whose, 0.5 * w + 0.006 * h, 0.235 * h, {
    size: 0.225 * h,
    font: Kit.FONT,
    colour: 'rgba(110,50,0,0.3)',
    room,
  });
  write(c, whose, 0.5 * w, 0.225 * h, { size: 0.225 * h, font: Kit.FONT, colour, room });
  c.fillStyle = 'rgba(150,95,0,0.55)';
  c.fillRect(0.1 * w, 0.385 * h, 0.8 * w, Math.max(1, 0.006 * h));
  const ink = { colour: '#3a2608', room };
  write(c, status, 0.5 * w, 0.49 * h, { ...ink, size: 0.084 * h });
  write(c, left, 0.5 * w, 0.655 * h, { ...ink, size: 0.094 * h });
  write(c, wins, 0.5 * w, 0.83 * h, { ...ink, size: 0.104 * h, colour: '#7a3c00' });
}

const SWING_S = 0.3;

function drawNote(c: Context, rect: Rect, words: Words, age: number): void {
  const { x, y, w, h } = rect;
  const [wide, high] = [w + 2 * MARGIN, h + 2 * MARGIN];
  // The key is made of all the fields, the colour too: two players with the same large line, such
  // as 'Again!', get notes of their own.
  const made = kept.get(`note ${Object.values(words).join('|')}`, wide, high, (p) => {
    p.translate(MARGIN, MARGIN);
    paintNote(p, rect, words);
  });
  if (age >= SWING_S) {
    copy(c, made, x - MARGIN, y - MARGIN);
    return;
  }
  // It swings in from its upper edge, which sticks to the desk.
  const k = Kit.ease.back(Math.max(0, age) / SWING_S);
  // Inside the picture the note begins MARGIN * k down; taking off just as much holds its upper
  // edge at y while the rest stretches.
  c.drawImage(made, x - MARGIN, y - MARGIN * k, wide, high * k);
}

function statusOf({ turns }: MatchPlay): string {
  const player = turns.player;
  if (!player) return '';
  if (player.tv) return `${player.name} (TV) is thinking…`;
  return Kit.touchFirst() ? 'Tap a line to draw it' : 'Arrows move  ·  OK draws';
}

// ---- All of it ----

/** The pens of those who don't draw now lie beside the note. */
function drawPens(c: Context, { note, u }: Places, waiting: readonly Player[]): void {
  const from = note.x + note.w;
  const room = Math.min(Kit.W - from, 200 * u);
  for (const [place, { colour }] of waiting.entries()) {
    const { picture, x, y } = pen(colour, Math.round(390 * u), true);
    // Evenly spread with gaps at both ends: a room of 200 and two pens give 67 and 133, less the
    // small shift to the left.
    const across = from + (room * (place + 1)) / (waiting.length + 1) - 4 * u;
    // `x` and `y` are the tip in the picture, so the tip lands at this point; every second pen
    // hangs 26 * u lower.
    copy(c, picture, across - x, note.y + 0.045 * note.h + (place % 2) * 26 * u + 390 * u - y);
  }
}

export function drawSide(c: Context, places: Places, play: MatchPlay, skill: string, wins: number): void {
  const { match, turns, scores } = play;
  const { players, litAt, board } = match;
  const mover = turns.player;
  for (const [seat, player] of players.entries()) {
    const card = {
      player,
      who: player.tv ? '📺 TV player' : isAlone(players, player) ? '🙂 You' : '🙂 Person',
      score: scores()[seat]!,
      isMoving: mover === player,
    };
    // 1 at the moment a seat is lit, 0 after 1 / 2.2 = 0.45 s; a seat without an entry gets minus
    // infinity and is copied plainly.
    drawCard(c, places.cards[seat]!, card, 1 - 2.2 * (now() - (litAt[seat] ?? Number.NEGATIVE_INFINITY)));
  }
  // When nobody is to move, `mover` matches no player and all pens lie here.
  drawPens(
    c,
    places,
    players.filter((player) => player !== mover),
  );
  const left = board.boxes.filter((owner) => owner === FREE).length;
  // A full board counts as over even while a player still has the turn.
  const isOver = !mover || isFull(board);
  const words = {
    whose: isOver ? 'Game over' : match.isAgain ? 'Again!' : turnBanner(mover, players).text,
    colour: isOver ? INK : Kit.shade(mover.colour, -0.12),
    status: isOver ? '' : statusOf(play),
    left: `${countedBoxes(left)} left`,
    wins: `👑 Wins: ${wins}`,
  };
  // The age counts from `turnAt`, so the note swings in anew whenever that is set to the present.
  drawNote(c, places.note, words, now() - match.turnAt);
  if (!places.wide) return;
  const { title, u } = places;
  outlined(c, 'Dots & Boxes', title.x, title.y, 78 * u, {
    top: '#ffffff',
    bottom: '#ffe9a8',
    rim: '#06323b',
    room: title.room,
  });
  const about = `${skill}  ·  ${board.size} × ${board.size} boxes`;
  write(c, about, title.x, title.y + 80 * u, { size: 32 * u, colour: '#e6fbf8' });
}
