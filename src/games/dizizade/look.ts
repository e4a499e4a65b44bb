// A match as it is seen: bats, the ball with its tail of light, and the scores on a board over the upper rows.
import { downward, sideways } from '../base/gradients.ts';
import { castShadow, copy, pictures } from '../base/pictures.ts';
import { neonText } from '../shared/arcade/signs.ts';
import { write } from '../shared/paint/texts.ts';
import { CYAN, type Effects, MAG, YELLOW } from './effects.ts';
import { type Layout, onPage } from './layout.ts';
import { ENDS, type Match } from './match.ts';
import { drawBall, drawFlare, drawGlow, drawPaddle, drawTail } from './pieces.ts';
import { BR, FH, FW, MAX_SPEED, START_SPEED, WIN } from './rules.ts';

/**
 * Draws a frame of the match and, separately, the board of scores, reading the match and the
 * effects without changing them. In a frame the lights go down first, then the paddles, then the
 * ball with its tail, so that nothing here covers the ball. Places in arena units pass through
 * onPage to become pixels, and a light's strength follows from its age. The scores use other
 * units: a board of fixed size is scaled to the room above the arena, its unchanging part is
 * copied from a picture, and points, names and pips are drawn over it.
 */
type Context = CanvasRenderingContext2D;

/** The faster, the hotter. */
const BALL_COLORS = ['#c9fbff', '#fff36b', '#ffa63d', '#ff5a5a'] as const;

function drawFlying(c: Context, layout: Layout, { match }: Match): void {
  const { ball, trail, state } = match;
  const k = Kit.clamp((ball.speed - START_SPEED) / (MAX_SPEED - START_SPEED), 0, 1);
  // Each quarter of k has its colour: 0.6 gives index 2. At full speed 4 * k is 4, one past the
  // end, hence the limit of 3.
  const colour = BALL_COLORS[Math.min(3, Math.floor(4 * k))]!;
  const isWaiting = state === 'serve';
  // A ball waiting for its serve is shown although it is not live; in other states a dead ball
  // disappears together with its tail.
  if (!ball.live && !isWaiting) return;
  const r = BR * layout.s;
  const spots = trail.map(({ x, y }) => onPage(layout, x, y));
  drawTail(c, spots, colour, r);
  const at = onPage(layout, ball.x, ball.y);
  // Swings between 0.85 and 1.15, about one and a half times a second.
  const pulse = isWaiting ? 1 + 0.15 * Math.sin(10 * match.t) : 1;
  c.globalCompositeOperation = 'lighter';
  drawGlow(c, colour, at.x, at.y, 8.4 * r);
  // Put back before the ball, which would otherwise be added to the light beneath it instead of
  // covering it.
  c.globalCompositeOperation = 'source-over';
  drawBall(c, layout, at.x, at.y, colour, pulse);
}

/** The boards light up where the ball has hit them. */
function drawBoardLight(c: Context, layout: Layout, x: number, y: number, k: number): void {
  const { s } = layout;
  // Points away from the floor, so the light lies 1.07 units outside it, along the middle of the
  // boards, which are 2.14 wide.
  const out = y > FH / 2 ? 1 : -1;
  // Nine units to either side of the hit, but at least two from the ends: a hit at x = 5 lights up
  // 2 to 14.
  const [from, to] = [onPage(layout, Math.max(2, x - 9), y + out * 1.07), Math.min(FW - 2, x + 9)];
  const end = onPage(layout, to, y);
  c.lineCap = 'round';
  // A wide, faint line first and a narrow, bright one over it, which looks like a glow with a
  // core.
  for (const [wide, strength] of [
    [2.1, 0.5],
    [1, 0.95],
  ] as const) {
    c.lineWidth = wide * s;
    c.strokeStyle = `rgba(255,255,255,${strength * k})`;
    c.beginPath();
    c.moveTo(from.x, from.y);
    c.lineTo(end.x, from.y);
    c.stroke();
  }
}

/** Seconds: of the light on a board, and of a point's light on the beaten half. */
const [BOARD_S, BEATEN_S] = [0.2, 1.2] as const;

function drawLights(c: Context, layout: Layout, { seen }: Effects, now: number): void {
  const { ax, ay, aw, ah, s } = layout;
  const { side, y: height, t, color } = seen.side;
  const age = now - t;
  // The caller's own alpha is multiplied into the flashes and rings and put back afterwards, so a
  // match drawn half faded keeps its lights in proportion.
  const { globalAlpha } = c;
  // The tint lingers and then drops quickly: 0.42 at first, still 0.315 after 0.6 s, nothing at
  // 1.2 s.
  if (age < BEATEN_S) {
    // The beaten half takes the winner's colour.
    c.fillStyle = Kit.rgba(color, 0.42 * (1 - (age / BEATEN_S) ** 2));
    Kit.roundRect(c, side > 0 ? ax + aw / 2 : ax, ay, aw / 2, ah, 2 * s);
    c.fill();
    const at = onPage(layout, side > 0 ? FW : 0, height);
    drawFlare(c, layout, at.x, at.y, color, age / BEATEN_S);
  }
  // Flashes add up where they overlap. They have a loop of their own, so that the mode is switched
  // once and the boards' lines below are painted normally.
  c.globalCompositeOperation = 'lighter';
  for (const { x, y, t: at, color: colour } of seen.flashes) {
    const k = Kit.clamp(1 - (now - at) / 0.4, 0, 1);
    const place = onPage(layout, x, y);
    c.globalAlpha = globalAlpha * k;
    drawGlow(c, colour, place.x, place.y, 15 * s);
  }
  c.globalAlpha = globalAlpha;
  c.globalCompositeOperation = 'source-over';
  for (const { x, y, t: at } of seen.flashes) {
    const lit = 1 - (now - at) / BOARD_S;
    // Flashes from the paddles normally lie between these heights and get the glow alone. The line
    // on a board lasts half as long as its glow.
    if (lit > 0 && (y === 0 || y === FH)) drawBoardLight(c, layout, x, y, lit);
  }
  for (const { x, y, t: at, color: colour, size } of seen.rings) {
    // Without this a ring still to come would show as a dot, because the clamp would give it k = 0
    // and full strength.
    if (now < at) continue;
    const k = Kit.clamp((now - at) / 0.6, 0, 1);
    const place = onPage(layout, x, y);
    c.beginPath();
    // Grows fast at first and slows down, while the line below gets thinner and fainter. The extra
    // pixel keeps the radius above zero at the start.
    c.arc(place.x, place.y, s * size * Kit.ease.out(k) + 1, 0, 2 * Math.PI);
    c.globalAlpha = globalAlpha * (1 - k);
    c.lineWidth = Math.max(1.5, 0.8 * s * (1 - k));
    c.strokeStyle = colour;
    c.stroke();
  }
  c.globalAlpha = globalAlpha;
}

/**
 * The effects must have been stamped by the same clock as `match.t`, since ages are taken as the
 * difference of the two.
 */
export function drawGame(c: Context, layout: Layout, play: Match, effects: Effects): void {
  const { match } = play;
  drawLights(c, layout, effects, match.t);
  drawPaddle(c, layout, ENDS.you, match.py, CYAN, match.sqP, -1);
  drawPaddle(c, layout, ENDS.tv, match.cy, MAG, match.sqC, 1);
  drawFlying(c, layout, play);
}

// ---- The scores ----

/** The board in units of its own; it hangs in the middle of the window's upper edge. */
const BOARD = { w: 1184, h: 162, digit: { x: 191, w: 144, h: 130 }, name: 421, pips: 36 } as const;
const kept = pictures(4);

/**
 * Holds just what stays the same from point to point, drawn from (0, 0) in the board's units, so
 * that it can be kept as a picture.
 */
function paintBoard(c: Context): void {
  const { w, h, digit } = BOARD;
  castShadow(c, 'rgba(2,2,16,0.85)', 22, 9);
  Kit.roundRect(c, 0, 0, w, h, 30);
  c.fillStyle = downward(c, 0, h, { 0: '#2a2752', 0.5: '#1a183c', 1: '#0f0d28' });
  c.fill();
  c.shadowColor = 'transparent';
  Kit.roundRect(c, 2.5, 2.5, w - 5, h - 5, 28);
  c.lineWidth = 5;
  c.strokeStyle = sideways(c, 0, w, { 0: '#2ad4f5', 0.5: '#8a86f0', 1: '#f54fb8' });
  c.stroke();
  for (const side of [-1, 1]) {
    // The boxes are centred 191 units to either side of the middle, at 401 and 783. Their upper
    // edge is (162 − 130) / 2 = 16, where the gradient below starts.
    Kit.roundRect(c, w / 2 + side * digit.x - digit.w / 2, (h - digit.h) / 2, digit.w, digit.h, 16);
    c.fillStyle = downward(c, 16, h, { 0: '#040410', 1: '#0b0a20' });
    c.fill();
    c.lineWidth = 2;
    c.strokeStyle = 'rgba(150,150,230,0.16)';
    c.stroke();
  }
}

function drawPips(c: Context, x: number, y: number, won: number, colour: string, way: -1 | 1): void {
  for (let pip = 0; pip < WIN; pip += 1) {
    c.beginPath();
    // The fourth pip lies on x and the first 108 units from it, on the side that `way` decides.
    // Drawn with 1 on the left and −1 on the right, both rows fill from the outside towards the
    // middle.
    c.arc(x + way * (pip - 3) * BOARD.pips, y, 12, 0, 2 * Math.PI);
    c.fillStyle = c.strokeStyle = colour;
    if (pip < won) c.fill();
    else {
      c.globalAlpha = 0.5;
      c.lineWidth = 2.5;
      c.stroke();
      c.globalAlpha = 1;
    }
  }
}

const PALE = '#dfe0ff';

export function drawHud(c: Context, { W, H, top }: Layout, { match }: Match): void {
  const { w, h, digit, name } = BOARD;
  // Clear of the speaker in the corner.
  const k = Math.min(0.88 * top, (0.15 * H * 1184) / w, ((W - 132) * h) / w) / h;
  c.save();
  // The board's centre. The first value leaves at least 5 pixels above the board: with `top` at
  // 100 and a board 88 pixels high, 49 wins over 46.
  c.translate(W / 2, Math.max(5 + (k * h) / 2, 0.46 * top));
  // The 40 units on each side make room for the shadow. The shift inside the painter and the one
  // in the copy below must both match them.
  const made = kept.get('board', (w + 80) * k, (h + 80) * k, (p) => {
    p.scale(k, k);
    p.translate(40, 40);
    paintBoard(p);
  });
  copy(c, made, (-w / 2 - 40) * k, (-h / 2 - 40) * k);
  // Comes after the copy, because the picture has already been painted k times as large.
  c.scale(k, k);
  for (const [side, points, bump, colour, words] of [
    [-1, match.you, match.bumpYou, CYAN, '🎮 YOU'],
    [1, match.tv, match.bumpTv, MAG, `TV · ${match.level.name} 📺`],
  ] as const) {
    c.save();
    c.translate(side * digit.x, 4);
    // The origin is already at the digit's centre, so a fresh point swells in place, to 1.35 times
    // its size when `bump` is 1.
    if (bump) c.scale(1 + 0.35 * bump, 1 + 0.35 * bump);
    neonText(c, String(points), 0, 0, 112, colour);
    c.restore();
    const light = Kit.shade(colour, 0.3);
    write(c, words, side * name, -28, { size: 36, font: Kit.FONT, colour: light, room: 262 });
    drawPips(c, side * name, 30, points, colour, side === -1 ? 1 : -1);
  }
  // The middle counts a rally from its second hit on; before that, and whenever the ball is not in
  // play, it tells how many points win.
  if (match.rally >= 2 && match.state === 'play') {
    write(c, 'RALLY', 0, -38, { size: 28, colour: PALE });
    write(c, String(match.rally), 0, 24, { size: 74, font: Kit.FONT, colour: YELLOW });
  } else {
    write(c, 'FIRST', 0, -22, { size: 30, colour: PALE });
    write(c, `TO ${WIN}`, 0, 22, { size: 40, colour: PALE });
  }
  c.restore();
}
