// A card beside each yard: who plays the colour, how many pins are home, the dice in its turn, its medal at the end.
import { downward } from '../base/gradients.ts';
import { castShadow, copy, pictures } from '../base/pictures.ts';
import { write } from '../shared/paint/texts.ts';
import { atRest, drawDie } from '../shared/table/dice.ts';
import { isLeft, type Layout, planOf } from './layout.ts';
import { LIMIT_S, type MatchPlay, ROLL_S } from './match.ts';
import { drawPin } from './pins.ts';
import { HOME, NAMES, TINTS } from './rules.ts';

type Context = CanvasRenderingContext2D;

const kept = pictures(24);
/**
 * Metal, edge and ribbon for places 0 to 2. Another place has no entry and drawMedal would throw,
 * so drawCard stops before it.
 */
const MEDALS = [
  ['#ffcf3a', '#a86a00', '#e23d5b'],
  ['#d5ddea', '#6d7890', '#3d7bff'],
  ['#e08a4a', '#7c3f14', '#2bb673'],
] as const;

/** Round that point. */
export function drawMedal(c: Context, place: number, x: number, y: number, size: number): void {
  const [metal, dark, cloth] = MEDALS[place]!;
  // Drawn in units of the medal's width. The disc ends at 0.72 + 0.42 = 1.14 and its edge adds
  // half a line, so a height of 1.25 holds it.
  const made = kept.get(`medal ${place}`, size, 1.25 * size, (p) => {
    const { shade } = Kit;
    p.scale(size, size);
    // Two ribbons that cross towards the disc; the second is darker and lies over the first.
    for (const side of [-1, 1]) {
      p.beginPath();
      p.moveTo(0.5 + side * 0.05, 0.5);
      p.lineTo(0.5 + side * 0.36, 0);
      p.lineTo(0.5 + side * 0.1, 0);
      p.lineTo(0.5 - side * 0.1, 0.42);
      p.closePath();
      p.fillStyle = side < 0 ? cloth : shade(cloth, -0.25);
      p.fill();
    }
    p.beginPath();
    p.arc(0.5, 0.72, 0.42, 0, 2 * Math.PI);
    p.fillStyle = downward(p, 0.3, 1.14, { 0: shade(metal, 0.5), 0.5: metal, 1: shade(metal, -0.3) });
    p.fill();
    p.lineWidth = 0.05;
    p.strokeStyle = dark;
    p.stroke();
    p.beginPath();
    p.arc(0.5, 0.72, 0.31, 0, 2 * Math.PI);
    p.lineWidth = 0.03;
    p.stroke();
    write(p, String(place + 1), 0.5, 0.735, { size: 0.42, font: Kit.FONT, colour: dark });
  });
  // 0.62 is about half the height of 1.25, which puts the middle of the whole medal, ribbons
  // included, on the point.
  copy(c, made, x - size / 2, y - 0.62 * size);
}

function drawDice(
  c: Context,
  { match, isPerson }: MatchPlay,
  x: number,
  y: number,
  size: number,
  t: number,
): void {
  const isWaiting = match.phase === 'roll';
  const isMine = isPerson(match.turn);
  // How far the throw has come, from 0 to 1; it stops at 1 if the phase lasts longer than ROLL_S.
  const k = match.phase === 'rolling' ? Math.min(1, match.since / ROLL_S) : 1;
  const lift = match.phase === 'rolling' && match.throw ? match.throw.height(k) * 1.1 * size : 0;
  // The pulsing ring shows only when a person has to roll, not while the computer is about to.
  if (isWaiting && isMine) {
    const p = 0.5 + 0.5 * Math.sin(6 * t);
    c.beginPath();
    c.arc(x, y, (0.72 + 0.08 * p) * size, 0, 2 * Math.PI);
    c.fillStyle = `rgba(255,236,150,${0.16 + 0.14 * p})`;
    c.fill();
    c.lineWidth = 0.05 * size;
    c.strokeStyle = `rgba(255,236,150,${0.55 + 0.4 * p})`;
    c.stroke();
  }
  // The shadow shrinks and fades as the die rises. At a height of one die size, far is 1/3, so the
  // alpha falls from 0.4 to about 0.13.
  const far = 1 / (1 + (2 * lift) / size);
  c.beginPath();
  c.ellipse(x, y + 0.52 * size, 0.5 * size * far, 0.14 * size * far, 0, 0, 2 * Math.PI);
  c.fillStyle = `rgba(0,0,0,${0.4 * far})`;
  c.fill();
  // In the air the throw gives the attitude. Otherwise the die lies still: while waiting it shows
  // a 6 and sways a little, later it shows the value of match.dice.
  const attitude =
    match.phase === 'rolling' && match.throw
      ? match.throw.at(k)
      : atRest(isWaiting ? 6 : match.dice, isWaiting ? 0.08 * Math.sin(3 * t) : 0);
  const breath = isWaiting ? 1 + 0.04 * Math.sin(5 * t) : 1;
  const age = match.time - match.landedAt;
  // For 0.35 seconds after landing the die is pressed flat and springs back. A squash of 0 means
  // 1.15 wide and 0.85 high, and 1 is its true shape.
  const squash = age < 0.35 && !isWaiting ? Kit.ease.elastic(age / 0.35) : 1;
  c.save();
  c.translate(x, y - lift);
  c.scale(breath * (1.15 - 0.15 * squash), breath * (0.85 + 0.15 * squash));
  drawDie(c, attitude, 0, 0, 0.86 * size);
  c.restore();
}

/** The part of the time that is left runs round the pin. */
function drawTimer(c: Context, { match, isPerson }: MatchPlay, x: number, y: number, r: number): void {
  // Only these two phases wait for a decision, so no time runs in the others.
  if (match.phase !== 'roll' && match.phase !== 'pick') return;
  const isMine = isPerson(match.turn);
  // For the computer the ring follows its own thinking time, of which picking a pin takes 0.8.
  // With think at 1 second and 0.2 gone while picking, 1 - 0.2 / 0.8 leaves 0.75 of the ring.
  const limit = isMine ? LIMIT_S : match.think * (match.phase === 'roll' ? 1 : 0.8);
  const left = Kit.clamp(1 - match.since / limit, 0, 1);
  c.beginPath();
  c.arc(x, y, r, -Math.PI / 2, -Math.PI / 2 + 2 * Math.PI * left);
  c.lineWidth = 0.14 * r;
  c.lineCap = 'round';
  c.strokeStyle = isMine && left < 0.25 ? '#ff5d5d' : '#ffe14d';
  c.stroke();
}

export function drawCard(
  c: Context,
  layout: Layout,
  play: MatchPlay,
  colour: number,
  isOn: boolean,
  t: number,
): void {
  const { match } = play;
  const { x, y, w, h } = layout.cards[colour]!;
  const { avatar, name, colour: label, dots, dice } = planOf(layout, colour);
  const tint = TINTS[colour]!;
  // The index in the order of finishing, or -1 while the colour is still playing. A colour that
  // has finished is therefore not active, even if the turn still names it.
  const place = match.ranks.indexOf(colour);
  const isActive = isOn && match.turn === colour && place < 0;
  const { shade, roundRect } = Kit;
  c.save();
  // Moves to the middle, scales, and moves back, so the active card swells evenly. From here on
  // (0, 0) is the card's corner, and the places from planOf are drawn relative to it.
  c.translate(x + w / 2, y + h / 2);
  if (isActive) c.scale(1.03 + 0.008 * Math.sin(4 * t), 1.03 + 0.008 * Math.sin(4 * t));
  c.translate(-w / 2, -h / 2);
  const r = 0.45 * layout.cell;
  // 20 pixels are added on every side for the shadow, and the copy below steps back by the same
  // 20. Colour and active state are all that changes the look at one size, so both are in the key.
  const plate = kept.get(`card ${colour} ${isActive}`, w + 40, h + 40, (p) => {
    p.translate(20, 20);
    castShadow(p, 'rgba(0,0,0,0.45)', 16, 6);
    roundRect(p, 0, 0, w, h, r);
    const [top, bottom] = isActive ? [shade(tint, -0.35), shade(tint, -0.75)] : ['#1c2f6e', '#0d1a44'];
    p.fillStyle = downward(p, 0, h, { 0: top, 1: bottom });
    p.fill();
    p.shadowColor = 'transparent';
    p.lineWidth = isActive ? 5 : 2;
    p.strokeStyle = isActive ? tint : 'rgba(255,255,255,0.2)';
    p.stroke();
  });
  copy(c, plate, -20, -20);

  c.beginPath();
  c.arc(avatar.x, avatar.y, avatar.r, 0, 2 * Math.PI);
  c.fillStyle = Kit.rgba(tint, 0.25);
  c.fill();
  c.lineWidth = 2;
  c.strokeStyle = Kit.rgba(tint, 0.8);
  c.stroke();
  drawPin(c, colour, avatar.x, avatar.y + 0.78 * avatar.r, 1.16 * avatar.r);
  if (isActive) drawTimer(c, play, avatar.x, avatar.y, 1.06 * avatar.r);

  const outer = isLeft(colour) ? 'left' : 'right';
  // The name stays away until the game is on, but remains once any colour has finished, so the
  // final cards keep theirs.
  const words = isOn || match.ranks.length ? play.labelOf(colour) : '';
  const room = 0.5 * w;
  write(c, words, name.x, name.y, { size: name.size, font: Kit.FONT, align: outer, room });
  const quiet = { size: 0.62 * name.size, weight: 800, colour: shade(tint, 0.45), align: label.align, room };
  write(c, NAMES[colour]!.toUpperCase(), label.x, label.y, quiet);
  const dot = 0.2 * name.size;
  const inward = isLeft(colour) ? 1 : -1;
  const home = match.board[colour]!.filter((progress) => progress === HOME).length;
  for (let pin = 0; pin < 4; pin += 1) {
    c.beginPath();
    // The dots start at the name's outer end and run inwards, to the right on left cards and to
    // the left on right ones. Their middles lie 1, 3.8, 6.6 and 9.4 radii from it.
    c.arc(name.x + inward * dot * (1 + 2.8 * pin), dots, dot, 0, 2 * Math.PI);
    c.fillStyle = pin < home ? '#ffd23f' : 'rgba(255,255,255,0.2)';
    c.fill();
  }
  if (isActive) drawDice(c, play, dice.x, dice.y, dice.size, t);
  c.restore();

  // The fourth place gets no medal. The others have theirs where the dice were, which is free
  // because a finished card draws none; the restore has undone the shift, so x and y are added
  // again.
  if (place < 0 || place > 2) return;
  // Without a finishing time this is infinite, so the medal stands at full size at once.
  const since = match.time - (match.finishedAt[colour] ?? Number.NEGATIVE_INFINITY);
  const size = 1.7 * layout.cell * (since < 0.6 ? Kit.ease.back(since / 0.6) : 1);
  // Leaves out the first moment of the pop, when the size is still close to nothing and no picture
  // could be made of it.
  if (size > 1) drawMedal(c, place, x + dice.x, y + dice.y, size);
}
