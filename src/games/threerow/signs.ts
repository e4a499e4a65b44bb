// The players' neon signs with their rounds, the line about the match, and whose turn it is.

import { now } from '../base/clock.ts';
import { downward, withStops } from '../base/gradients.ts';
import { castShadow, copy, pictures } from '../base/pictures.ts';
import type { Rect } from '../kit/input.ts';
import { write } from '../shared/paint/texts.ts';
import { type Layout, PAD } from './layout.ts';
import { type MatchPlay, TO_WIN } from './match.ts';
import type { Player } from './rules.ts';
import { COL, isAgainstTv, nameOf } from './ways.ts';

type Context = CanvasRenderingContext2D;

/**
 * Pictures are found again by words and state; the keys hold no box size, so a resize has to empty
 * this through clearSigns.
 */
const kept = pictures(60);
export const clearSigns = (): void => kept.clear();

/** Round a sign, for its light. */
const GLOW = 40;

/** From 1 to 0 after a round: for its winner, or for the draws. */
const pulseOf = ({ match }: MatchPlay, whose: 0 | Player): number =>
  match.state === 'result' && match.winner === whose ? Math.max(0, 1 - 2.5 * (now() - match.endedAt)) : 0;

/**
 * All that a painted sign depends on besides its box. Anything added here that can change must
 * also go into the key in drawSign, or an old picture would be shown.
 */
interface Sign {
  colour: string;
  name: string;
  won: number;
  lit: boolean;
}

/** Letters of glass: white in the middle when they are lit. */
function paintNeon(
  c: Context,
  words: string,
  x: number,
  y: number,
  size: number,
  { colour, lit }: Sign,
): void {
  c.font = `600 ${size}px ${Kit.FONT}`;
  c.textAlign = 'center';
  c.textBaseline = 'middle';
  c.lineJoin = 'round';
  // Only the outline casts the glow. The shadow is switched off before the fill, so the middle of
  // the letters stays crisp.
  castShadow(c, Kit.rgba(colour, lit ? 1 : 0.7), (lit ? 0.4 : 0.22) * size);
  c.lineWidth = 0.125 * size;
  c.strokeStyle = lit ? colour : Kit.shade(colour, -0.4);
  c.strokeText(words, x, y);
  c.shadowColor = 'transparent';
  c.fillStyle = lit ? '#fff6ee' : Kit.shade(colour, 0.34);
  c.fillText(words, x, y);
}

function paintLamps(c: Context, x: number, y: number, h: number, { won, colour }: Sign): void {
  for (let lamp = 0; lamp < TO_WIN; lamp += 1) {
    c.beginPath();
    // The offset of −1, 0 and 1 puts three lamps evenly about `x`.
    c.arc(x + (lamp - 1) * 0.21 * h, y, 0.05 * h, 0, 2 * Math.PI);
    const isWon = lamp < won;
    if (isWon) castShadow(c, colour, 0.09 * h);
    c.fillStyle = isWon ? colour : '#2b2238';
    c.fill();
    // Cleared before the rim, and so that the next lamp does not glow when it is still to be won.
    c.shadowColor = 'transparent';
    c.lineWidth = 0.014 * h;
    c.strokeStyle = isWon ? '#fff' : 'rgba(200,180,220,0.34)';
    c.stroke();
  }
}

function paintSign(c: Context, { w, h }: Rect, sign: Sign): void {
  const { colour, lit } = sign;
  const r = 0.1 * h;
  castShadow(c, 'rgba(4,0,12,0.75)', 16, 9);
  Kit.roundRect(c, 0, 0, w, h, r);
  c.fillStyle = downward(c, 0, h, { 0: '#281638', 1: '#120920' });
  c.fill();
  c.shadowColor = 'transparent';
  Kit.roundRect(c, 2, 2, w - 4, h - 4, r - 2);
  c.lineWidth = 4;
  c.strokeStyle = downward(c, 0, h, { 0: '#6b5480', 1: '#3e2c52' });
  c.stroke();

  const inner = 0.04 * h;
  Kit.roundRect(c, inner, inner, w - 2 * inner, h - 2 * inner, r - inner);
  c.fillStyle = downward(c, inner, h, { 0: '#2b1740', 1: '#0f0819' });
  c.fill();
  if (lit) {
    c.save();
    // Clips to the inner plate, whose path is still current after the fill; the restore below ends
    // the clip.
    c.clip();
    // Clear within 0.3 of the height from the middle and stronger towards the edges, as if the
    // light came from the tube.
    const light = c.createRadialGradient(w / 2, h / 2, 0.3 * h, w / 2, h / 2, 0.72 * w);
    c.fillStyle = withStops(light, { 0: Kit.rgba(colour, 0), 1: Kit.rgba(colour, 0.42) });
    c.fillRect(0, 0, w, h);
    c.restore();
  }
  const tube = 0.062 * h;
  Kit.roundRect(c, tube, tube, w - 2 * tube, h - 2 * tube, r - 0.3 * tube);
  if (lit) castShadow(c, colour, 0.07 * h);
  c.lineWidth = 0.028 * h;
  c.strokeStyle = lit ? colour : Kit.shade(colour, -0.55);
  c.stroke();
  if (lit) {
    // A second stroke lays the glow on once more, before a thin pale core goes over it without a
    // shadow.
    c.stroke();
    c.shadowColor = 'transparent';
    c.lineWidth = 0.011 * h;
    c.strokeStyle = '#fff4ea';
    c.stroke();
  }
  c.shadowColor = 'transparent';

  const x = w / 2;
  c.font = `600 ${0.19 * h}px ${Kit.FONT}`;
  // Measured at full size and shrunk only if too wide: a name 200 wide on a sign of 240 may take
  // 158.4, so it is drawn at 0.792 of its size.
  const fits = Math.min(1, (0.66 * w) / c.measureText(sign.name).width);
  paintNeon(c, sign.name, x, 0.215 * h, 0.19 * h * fits, sign);
  paintNeon(c, String(sign.won), x, 0.53 * h, 0.46 * h, sign);
  paintLamps(c, x, 0.84 * h, h, sign);
}

function drawSign(c: Context, box: Rect, play: MatchPlay, player: Player, light: number): void {
  const { match } = play;
  const { w, h } = box;
  const [colour, name, won] = [COL[player], nameOf(match.way, player), match.tally[player]];
  // The picture is larger than the sign by GLOW on each side, so the light is not cut off; the
  // copy is moved back by as much, which keeps the sign centred on the origin.
  const put = (lit: boolean) => {
    const made = kept.get(`${player} ${name} ${won} ${lit}`, w + 2 * GLOW, h + 2 * GLOW, (p) => {
      p.translate(GLOW, GLOW);
      paintSign(p, box, { colour, name, won, lit });
    });
    copy(c, made, -w / 2 - GLOW, -h / 2 - GLOW);
  };
  const pulse = pulseOf(play, player);
  c.save();
  c.translate(box.x + w / 2, box.y + h / 2);
  if (pulse) c.scale(1 + 0.06 * pulse, 1 + 0.06 * pulse);
  c.imageSmoothingEnabled = !pulse;
  // The dark sign stays opaque beneath while the lit one fades in above it, so nothing shines
  // through halfway. At either end only one of them is drawn.
  if (light < 1) put(false);
  c.globalAlpha = light;
  if (light > 0) put(true);
  if (match.matchWinner === player) {
    // The sign of the whole match flickers on at twice its light, and its lamps run in turns.
    const since = now() - match.endedAt - 0.5;
    const flicker =
      since < 0 ? 0 : since < 0.7 ? Number(Math.sin(70 * since) > -0.2) : 0.75 + 0.25 * Math.sin(6 * since);
    // Adds its light to the sign already drawn instead of covering it.
    c.globalCompositeOperation = 'lighter';
    c.globalAlpha = 0.55 * flicker;
    if (flicker) put(true);
    // Each lamp has its turn for 0.2 s.
    const lamp = Math.floor(5 * now()) % TO_WIN;
    c.globalAlpha = 0.9;
    c.beginPath();
    // The same places as in paintLamps: 0.84 of the height from the top is 0.34 below the middle.
    c.arc((lamp - 1) * 0.21 * h, 0.34 * h, 0.065 * h, 0, 2 * Math.PI);
    c.fillStyle = '#fff';
    c.fill();
  }
  c.restore();
}

function drawTopLine(c: Context, layout: Layout, play: MatchPlay): void {
  const { wide, unit, size, y } = layout;
  const { round, way, tally } = play.match;
  const middle = wide ? (y - (0.5 + PAD) * size) / 2 + 0.1 * unit : 0.07 * Kit.H;
  const room = wide ? 0.78 * size : 0.8 * Kit.W;
  const line = (words: string, down: number, size: number, colour: string, weight: number) => {
    // Leaves space around the words, so their shadow is not cut off.
    const [w, h] = [room + 40, 2 * size];
    const made = kept.get(`${words} ${colour}`, w, h, (p) => {
      castShadow(p, 'rgba(10,2,20,0.9)', 0.2 * size, 2);
      write(p, words, w / 2, h / 2, { size, colour, weight, room });
    });
    copy(c, made, Kit.W / 2 - w / 2, middle + down - h / 2);
  };
  line(`Round ${round}`, -0.5 * unit, 1.25 * unit, '#fff', 900);
  const about = `${way.icon} ${way.name}   ·   Draws ${tally[0]}   ·   First to ${TO_WIN}`;
  line(about, 0.75 * unit, 0.72 * unit * (1 + 0.25 * Math.round(pulseOf(play, 0))), '#ffe1d8', 700);
}

/** The words stand in light on the wet ground. */
function drawStatus(
  c: Context,
  { unit, ground, players, figure }: Layout,
  { match }: MatchPlay,
  t: number,
): void {
  const { way, turn } = match;
  const words = isAgainstTv(way)
    ? turn === 1
      ? 'Your turn'
      : 'TV is thinking…'
    : `${nameOf(way, turn)}  ·  ${turn === 1 ? 'X' : 'O'} to play`;
  const colour = COL[turn];
  // The free ground between the two figures, from the ground line down to the bottom of the
  // screen.
  const [w, h] = [players[1].x - players[0].x - 1.12 * figure, Kit.H - ground];
  const made = kept.get(`${words} ${turn}`, w, h, (p) => {
    const text = { size: Math.min(1.1 * unit, 0.5 * h), weight: 800, room: 0.9 * w };
    castShadow(p, colour, 0.6 * text.size);
    // The player's colour goes first and a near white over it, and both cast the coloured light,
    // which makes the glow stronger.
    for (const colour of [COL[turn], '#fff8f2']) write(p, words, w / 2, 0.46 * h, { ...text, colour });
  });
  // Only the copy shimmers, between 0.86 and 1, so the picture need not be painted anew for each
  // frame.
  c.globalAlpha = 0.93 + 0.07 * Math.sin(4 * t);
  copy(c, made, Kit.W / 2 - w / 2, ground);
  c.globalAlpha = 1;
}

/** `light` goes from 0 for X's side to 1 for O's; `calm` from 1 to 0 while the board makes room for the panel. */
export function drawSigns(
  c: Context,
  layout: Layout,
  play: MatchPlay,
  light: number,
  calm: number,
  t: number,
): void {
  // The two lights always add up to 1: as one sign goes dark, the other comes on.
  drawSign(c, layout.signs[0], play, 1, 1 - light);
  drawSign(c, layout.signs[1], play, 2, light);
  if (calm > 0) {
    c.globalAlpha = calm;
    drawTopLine(c, layout, play);
    c.globalAlpha = 1;
  }
  // Goes at once when a round ends, while the line at the top fades with `calm`.
  if (play.match.state === 'play') drawStatus(c, layout, play, t);
}
