// The left side: the tray with the dice, the button under it, and who plays.

import { cornerLeft } from '../base/corner.ts';
import { downward, withStops } from '../base/gradients.ts';
import { castShadow, copy, pictures } from '../base/pictures.ts';
import type { Rect } from '../kit/input.ts';
import type { Family } from '../shared/family/family.ts';
import { plate, ring, token } from '../shared/family/look.ts';
import { toStage } from '../shared/family/stage.ts';
import { outlined, pill } from '../shared/paint/pills.ts';
import { write } from '../shared/paint/texts.ts';
import type { Player } from '../shared/seats/seats.ts';
import { drawDie } from '../shared/table/dice.ts';
import type { Die } from './dice.ts';
import { FRAME, playerPlate, ROLL, restOf, TRAY } from './layout.ts';
import { BUTTON, type MatchPlay, ROLLS } from './match.ts';
import { ROUNDS } from './rules.ts';
import { ALL_DICE } from './tv.ts';

type Context = CanvasRenderingContext2D;

const SIZE = 112;
/**
 * Free space on all sides of the tray inside its picture, so that the shadow is not cut off at the
 * edge. `drawTable` takes it off again when it places the picture.
 */
const MARGIN = 60;
/**
 * Shared by the tray, shadow, glow, dice and roll counter, so their keys must stay distinct.
 */
const kept = pictures(16);

/**
 * Paints from back to front: wood, grain, a lit edge, the felt, the frame's shadow on it, and the
 * rail. After the two shifts, coordinates count from the corner of the tray and then from that of
 * the felt.
 */
function paintTray(c: Context): void {
  const { w, h } = TRAY;
  c.translate(MARGIN, MARGIN);
  castShadow(c, 'rgba(0,0,0,0.6)', 40, 18);
  Kit.roundRect(c, 0, 0, w, h, 56);
  c.fillStyle = downward(c, 0, h, { 0: '#a8683a', 0.5: '#7a4322', 1: '#4e2812' });
  c.fill();
  // Without this the grain and the edge drawn next would throw shadows of their own.
  c.shadowColor = 'transparent';
  c.save();
  c.clip();
  // The grain follows the frame, a little unevenly.
  c.lineWidth = 3;
  for (let line = 0; line < 26; line += 1) {
    c.strokeStyle = line % 3 ? 'rgba(255,214,160,0.07)' : 'rgba(30,10,0,0.16)';
    c.beginPath();
    for (let x = 0; x <= w; x += 24) {
      // The two waves add up to at most 7 either way and the lines are 28 apart, so they never
      // cross. The shift by `line` keeps neighbours from running in step.
      c.lineTo(x, 14 + 28 * line + 5 * Math.sin(x / 120 + line) + 2 * Math.sin(x / 37 + 2 * line));
    }
    c.stroke();
  }
  c.restore();
  Kit.roundRect(c, 4, 4, w - 8, h - 8, 52);
  c.lineWidth = 4;
  c.strokeStyle = downward(c, 0, h, { 0: 'rgba(255,226,180,0.55)', 1: 'rgba(255,226,180,0.06)' });
  c.stroke();

  const [fw, fh] = [w - 2 * FRAME, h - 2 * FRAME];
  c.translate(FRAME, FRAME);
  c.save();
  Kit.roundRect(c, 0, 0, fw, fh, 34);
  c.clip();
  const light = c.createRadialGradient(0.42 * fw, 0.3 * fh, 40, fw / 2, fh / 2, 0.66 * fw);
  c.fillStyle = withStops(light, { 0: '#34b877', 0.5: '#1b7f4f', 1: '#0a4429' });
  c.fillRect(0, 0, fw, fh);
  // The specks fall at random, which is fine in a picture that is kept; painted anew for each
  // frame they would flicker.
  for (let speck = 0; speck < 2600; speck += 1) {
    c.fillStyle = speck % 2 ? 'rgba(255,255,255,0.05)' : 'rgba(0,20,8,0.09)';
    c.fillRect(Math.random() * fw, Math.random() * fh, 2, 2);
  }
  // The frame throws its shadow inwards.
  castShadow(c, 'rgba(0,20,8,0.85)', 34, 12);
  c.lineWidth = 30;
  c.strokeStyle = '#4e2812';
  // The line is 30 wide and its path lies 15 outside the felt, so its inner side ends right on the
  // felt's edge. The clip hides the line itself and lets only its shadow fall in.
  Kit.roundRect(c, -15, -15, fw + 30, fh + 30, 49);
  c.stroke();
  c.restore();

  // The rail for the dice that are kept.
  const rail = { x: 40, y: 446, w: fw - 80, h: 170 };
  Kit.roundRect(c, rail.x, rail.y, rail.w, rail.h, 30);
  c.fillStyle = 'rgba(0,24,12,0.34)';
  c.fill();
  c.setLineDash([14, 10]);
  c.lineWidth = 3;
  c.strokeStyle = 'rgba(210,255,228,0.42)';
  c.stroke();
  c.setLineDash([]);
  const quiet = 'rgba(220,255,234,0.62)';
  // Above it: the first die fills its corner.
  write(c, 'KEPT DICE', 54, 424, { size: 24, weight: 800, align: 'left', colour: quiet });
}

const shadow = (size: number) =>
  kept.get('shadow', 3 * size, 1.6 * size, (c) => {
    // Squashes a round gradient into an ellipse: the square of 3 sizes drawn below comes out 1.6
    // sizes high, just the height of the picture.
    c.scale(1, 1.6 / 3);
    const dark = c.createRadialGradient(1.5 * size, 1.5 * size, 0, 1.5 * size, 1.5 * size, 1.5 * size);
    c.fillStyle = withStops(dark, {
      0: 'rgba(0,20,10,0.6)',
      0.45: 'rgba(0,20,10,0.42)',
      1: 'rgba(0,20,10,0)',
    });
    c.fillRect(0, 0, 3 * size, 3 * size);
  });

const glow = () =>
  kept.get('glow', 200, 200, (c) => {
    const light = c.createRadialGradient(100, 100, 30, 100, 100, 98);
    c.fillStyle = withStops(light, {
      0: 'rgba(125,255,176,0.95)',
      0.6: 'rgba(125,255,176,0.5)',
      1: 'rgba(125,255,176,0)',
    });
    c.fillRect(0, 0, 200, 200);
  });

function drawShadow(c: Context, { x, y, lift }: Die): void {
  const size = 0.62 * SIZE;
  if (!lift) {
    copy(c, shadow(size), x + 14 - 1.5 * size, y + 44 - 0.8 * size);
    return;
  }
  // The higher the die, the smaller and fainter its shadow: at a lift of 160 both are halved. It
  // shrinks around the same centre, and multiplying the present alpha keeps the dimming of idle
  // dice.
  const k = 1 / (1 + lift / 160);
  const { globalAlpha } = c;
  c.globalAlpha = globalAlpha * k;
  c.drawImage(shadow(size), x + 14 - 1.5 * size * k, y + 44 - 0.8 * size * k, 3 * size * k, 1.6 * size * k);
  c.globalAlpha = globalAlpha;
}

/** One that lies still, in one piece: no side shows through another when it is dimmed. */
const wholeDie = ({ value, spin, attitude }: Die) =>
  kept.get(`${value} ${spin}`, 2 * SIZE, 2 * SIZE, (c) => drawDie(c, attitude, SIZE, SIZE, SIZE));

/**
 * All shadows come before all dice, so none falls on top of a neighbour. The dice then follow from
 * lowest to highest, so that a flying one covers those it passes over.
 */
function drawDice(c: Context, { match, dice }: MatchPlay, family: Family, t: number): void {
  const isOn = family.state === 'play';
  const player = isOn ? family.players[match.seat] : undefined;
  // Tips are for people only. A negative `keep` means there is no tip, and with ALL_DICE there is
  // nothing to single out.
  const hasTip = player?.tv === false && match.keep >= 0 && match.keep !== ALL_DICE;
  // A flight with a negative age has not begun yet, and its die stays unseen until then.
  const onTable = dice.all.filter(({ flight }) => !flight || flight.age >= 0);
  c.save();
  // Until the first throw they are those of the player before.
  const isIdle = isOn && match.phase === 'turn' && !match.hasRolled;
  if (isIdle) c.globalAlpha = 0.45;
  for (const die of onTable) drawShadow(c, die);
  for (const die of [...onTable].sort((a, b) => a.lift - b.lift)) {
    // The sorted list has lost the original order, and the bits of `keep` count by that order:
    // 0b01100 lights the dice at places 2 and 3.
    const place = dice.all.indexOf(die);
    if (hasTip && !die.held && match.keep & (1 << place)) {
      c.globalAlpha = 0.7 + 0.3 * Math.sin(5 * t);
      copy(c, glow(), die.x - 100, die.y - 100);
      c.globalAlpha = 1;
    }
    // Behind the menu they rock.
    const isStill = !die.flight && family.state !== 'menu';
    // The kept picture has the die in its middle, one SIZE from each edge. A die that moves
    // changes its attitude, so it is drawn directly.
    if (isStill) copy(c, wholeDie(die), die.x - SIZE, die.y - SIZE);
    else drawDie(c, die.attitude, die.x, die.y - die.lift, SIZE);
    if (die.held && match.hasRolled) {
      Kit.roundRect(c, die.x - 48, die.y + 72, 96, 32, 16);
      c.fillStyle = '#ffcf3f';
      c.fill();
      write(c, 'HELD', die.x, die.y + 89, { size: 24, weight: 900, colour: '#4a2a00' });
    }
  }
  c.restore();
  const isChoosing = player?.tv === false && match.phase === 'turn' && !family.isAnnouncing;
  // The button shows the highlight itself in `drawButton`, and its place is not that of a die, so
  // this must return before the lookup below.
  if (!isChoosing || match.area !== 'dice' || match.place === BUTTON) return;
  const { held } = dice.all[match.place]!;
  // The ring goes to the resting place that belongs to the held state, not to where the die
  // happens to be drawn.
  const { x, y } = restOf(match.place, held);
  // The word below a held die stands inside it.
  ring(c, x - 80, y - 84, 160, held ? 198 : 160, { r: 34, t });
}

/** What can be done now, in a line. */
function lineOf({ match }: MatchPlay, family: Family): string {
  // The order of the checks matters: the tips come after the one for no throws left, and a
  // negative `keep` falls through to the plain key help.
  const player = family.players[match.seat]!;
  if (match.phase === 'rolling') return 'Rolling…';
  if (match.phase !== 'turn') return '';
  if (player.tv) return `${player.name} is thinking…`;
  if (!match.hasRolled) return Kit.touchFirst() ? 'Tap Roll to throw the dice' : 'Press OK to roll the dice';
  if (!match.rollsLeft) return 'Pick a box on your score card';
  if (match.keep === ALL_DICE) return 'Tip: these dice are good, score them (▼)';
  if (match.keep === 0) return 'Tip: roll them all again';
  if (match.keep > 0) return 'Tip: hold the glowing dice, then roll';
  return 'OK holds a die  ·  ▼ score card';
}

function paintRollsLeft(c: Context, left: number): void {
  const [x, y] = [ROLL.w / 2 - 10, 20];
  for (let roll = 0; roll < ROLLS; roll += 1) {
    c.beginPath();
    // The first dot lies 40 to the left of `x`, the second on it and the third 40 to the right.
    // With 2 throws left the first two are gold.
    c.arc(x + (roll - 1) * 40, y, 13, 0, 2 * Math.PI);
    const isLeft = roll < left;
    c.fillStyle = isLeft ? '#ffd23f' : 'rgba(255,255,255,0.14)';
    c.fill();
    c.lineWidth = 3;
    c.strokeStyle = isLeft ? '#fff' : 'rgba(255,255,255,0.25)';
    c.stroke();
  }
  write(c, 'rolls left', x + 72, y, { size: 24, align: 'left', colour: 'rgba(255,255,255,0.7)' });
}

function drawButton(c: Context, { match }: MatchPlay, family: Family, t: number): void {
  const isTurn = family.state === 'play' && match.phase === 'turn';
  // After the last throw the button turns into the way to the score card, which is where `diceKey`
  // leads when it is pressed.
  const isOut = match.hasRolled && !match.rollsLeft;
  // The highlight disappears during an announcement, as `press` ignores keys then.
  const isMine = isTurn && !family.players[match.seat]!.tv && !family.isAnnouncing;
  pill(c, ROLL, isOut ? 'Score it' : '🎲 Roll', {
    on: isOut || (isTurn && match.rollsLeft > 0),
    focus: isMine && match.area === 'dice' && match.place === BUTTON,
    t,
    colour: '#ffb627',
    ink: '#3d1f00',
  });
  const left = kept.get(`left ${match.rollsLeft}`, ROLL.w, 40, (p) => paintRollsLeft(p, match.rollsLeft));
  copy(c, left, ROLL.x, ROLL.y + ROLL.h + 14);
}

/** Room round a player's plate for its shadow. */
const AROUND = 44;
const plates = pictures(24);

function paintPlayer(
  c: Context,
  { w, h }: Rect,
  { name, colour, tv }: Player,
  total: string,
  isNow: boolean,
) {
  const look = isNow
    ? { top: Kit.shade(colour, -0.15), bottom: Kit.shade(colour, -0.55), rim: '#ffffff', line: 4 }
    : { top: '#1d3b33', bottom: '#0f221d' };
  plate(c, 0, 0, w, h, { r: 28, ...look });
  const middle = h / 2;
  token(c, 44, middle, 24, colour);
  const words = `${name}${tv ? ' 📺' : ''}`;
  // The 200 held back from the name leave room for the token before it and the total at the right.
  write(c, words, 84, middle, { size: 34, weight: 800, align: 'left', room: w - 200 });
  write(c, total, w - 28, middle, { size: 44, font: Kit.FONT, align: 'right', colour: '#ffe066' });
}

function drawPlayers(c: Context, { match }: MatchPlay, { players, state }: Family): void {
  for (const [seat, player] of players.entries()) {
    const rect = playerPlate(seat, players.length);
    const isNow = state === 'play' && seat === match.seat;
    // A seat without a total yet shows 0. Rounding means that a new picture is needed only when
    // the whole number changes, not for each fraction.
    const total = String(Math.round(match.totals[seat] ?? 0));
    const key = `${player.name} ${player.colour} ${total} ${isNow}`;
    const made = plates.get(key, rect.w + 2 * AROUND, rect.h + 2 * AROUND, (p) => {
      p.translate(AROUND, AROUND);
      paintPlayer(p, rect, player, total, isNow);
    });
    copy(c, made, rect.x - AROUND, rect.y - AROUND);
  }
}

/**
 * Draws one frame from back to front without changing the match. The dice are drawn even when
 * nobody is seated yet, while the button and the plates wait for players.
 */
export function drawTable(c: Context, play: MatchPlay, family: Family, t: number): void {
  const tray = kept.get('tray', TRAY.w + 2 * MARGIN, TRAY.h + 2 * MARGIN, paintTray);
  copy(c, tray, TRAY.x - MARGIN, TRAY.y - MARGIN);
  // At least 70 from the left, and further in when the corner needs more room; the round counter
  // moves along with the title.
  const left = Math.max(70, toStage({ x: cornerLeft(), y: 0 }).x);
  outlined(c, 'Rado Duro', left, 58, 62, { bottom: '#ffe27a', align: 'left' });
  const hasPlayers = family.players.length > 0;
  if (hasPlayers && family.state !== 'menu') {
    // Capped, so that a round counter gone past the last round still reads 13 / 13.
    const round = `Round ${Math.min(ROUNDS, play.match.round)} / ${ROUNDS}`;
    const look = { size: 36, weight: 800, align: 'left', colour: 'rgba(255,255,255,0.85)' } as const;
    write(c, round, left + 330, 60, look);
  }
  if (family.state === 'play') {
    write(c, lineOf(play, family), 583, 184, { size: 34, colour: '#fff7d6', room: 954 });
  }
  drawDice(c, play, family, t);
  if (!hasPlayers) return;
  drawButton(c, play, family, t);
  drawPlayers(c, play, family);
}
