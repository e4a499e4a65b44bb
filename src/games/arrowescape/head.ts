// What stands round the board: the level, the hearts, how far it is, a line of help, and the banner of a new board.
import { now } from '../base/clock.ts';
import { stamps } from '../base/pictures.ts';
import { canvasScale } from '../shared/paint/scale.ts';
import { write } from '../shared/paint/texts.ts';
import type { Round } from './round.ts';
import { LIVES, leftOver } from './rules.ts';

/**
 * Paints the signs around the board from the round, and changes nothing in it: title, hearts and
 * progress at the top, help at the bottom, and a banner across the middle while a board is new.
 * Sizes come from the screen and the canvas scale, not from the board's layout. The clock decides
 * how long the first help and the banner stay.
 */
type Context = CanvasRenderingContext2D;

const BANNER_S = 1.9;
const INTRO_S = 7;

function drawBar(c: Context, x: number, y: number, w: number, h: number, share: number): void {
  Kit.roundRect(c, x, y, w, h, h / 2);
  c.fillStyle = 'rgba(0,0,20,0.5)';
  c.fill();
  // Nothing gone yet leaves only the dark trough; without this the minimum length below would show
  // a green dot.
  if (!share) return;
  // Never shorter than it is high, so that the round ends keep their shape: a share of 0.02 of 300
  // is 6, and at a height of 12 it becomes 12.
  const long = Math.max(h, share * w);
  Kit.roundRect(c, x, y, long, h, h / 2);
  c.fillStyle = '#2dffb0';
  c.fill();
  Kit.roundRect(c, x + 0.35 * h, y + 0.16 * h, Math.max(0, long - 0.7 * h), 0.24 * h, 0.12 * h);
  c.fillStyle = 'rgba(255,255,255,0.6)';
  c.fill();
}

/** Signs in colour are slow to write. */
const stamp = stamps(8, 4);

/**
 * Centred on (x, y). The empty heart is an outline made of two glyphs: a pale one, and a dark one
 * of 78% of its size over it.
 */
function drawHeart(c: Context, x: number, y: number, size: number, isFull: boolean): void {
  stamp(c, `${isFull}`, { x: x - size / 2, y: y - size / 2, w: size, h: size }, (p) => {
    const m = size / 2;
    if (isFull) write(p, '❤', m, m + 0.07 * size, { size });
    else {
      write(p, '♥', m, m, { size, colour: 'rgba(190,200,255,0.45)' });
      write(p, '♥', m, m, { size: 0.78 * size, colour: '#141a44' });
    }
  });
}

function drawHearts(c: Context, { game, heartPop }: Readonly<Round>, x: number, y: number, h: number): void {
  const size = Math.round(0.78 * h);
  for (let heart = 0; heart < LIVES; heart += 1) {
    const middle = x + 1.05 * size * (heart + 0.5);
    // The lives are already lowered when a heart pops, so the index equal to `lives` is the one
    // just lost: going from 3 to 2, that is heart 2, the third.
    const isLost = heart === game.lives && heartPop > 0;
    drawHeart(c, middle, y, size, heart < game.lives);
    if (!isLost) continue;
    // The one just lost swells before it is gone.
    c.globalAlpha = Math.min(1, 2 * heartPop);
    // Starts at 1.4 times the size and shrinks back as heartPop falls. It stays opaque down to 0.5
    // and fades from there.
    write(c, '❤', middle, y + 0.07 * size, { size: size * (1 + 0.4 * heartPop) });
    c.globalAlpha = 1;
  }
}

export function drawHead(c: Context, round: Readonly<Round>): void {
  const { W, H } = Kit;
  const k = canvasScale();
  const size = Math.round(Math.min(0.064 * H, 46 * k));
  Kit.title(c, `Level ${round.level}`, W / 2, 0.058 * H, size, { color: '#8ff7ff', glow: '#26d9ff' });
  const h = Math.round(Math.min(0.058 * H, 46 * k));
  // On a narrow screen it needs more of the width.
  const w = Math.max(Math.min(0.5 * W, 560 * k), Math.min(0.9 * W, 9 * h));
  const [x, y] = [(W - w) / 2, 0.101 * H];
  Kit.glass(c, x, y, w, h, h / 2, { tint: 'rgba(60,80,200,0.3)', edge: 'rgba(126,249,255,0.5)' });
  const middle = y + h / 2;
  drawHearts(c, round, x + 0.4 * h, middle, h);
  // The bar shows what has gone, the words what is left: of 20 arrows with 5 left, the share is 15
  // / 20 = 0.75.
  const left = leftOver(round.game);
  const all = round.game.gone.length;
  const words = `${left} left`;
  const look = { size: 0.5 * h, font: Kit.FONT, align: 'right' } as const;
  write(c, words, x + w - 0.5 * h, middle + 0.02 * h, look);
  // Three hearts end about 2.86 h into the panel, so the bar starts just after them. It stops 2.9
  // h before the right edge to leave room for the words.
  const from = x + 3.2 * h;
  drawBar(c, from, middle - 0.13 * h, x + w - 2.9 * h - from, 0.26 * h, (all - left) / all);
}

export function drawHelp(c: Context, { level, game, startedAt }: Readonly<Round>, t: number): void {
  const { W, H } = Kit;
  const size = Math.round(Math.max(20, Math.min(0.031 * H, 26 * canvasScale())));
  // The first help goes after 7 seconds, at the first mistake or once an arrow has gone, whichever
  // comes first.
  const isNew = now() - startedAt < INTRO_S && level <= 2 && !game.mistakes && !game.gone.includes(true);
  const room = 0.94 * W;
  if (isNew) {
    const colour = `rgba(255,225,130,${0.8 + 0.2 * Math.sin(5 * t)})`;
    const words = 'Each arrow flies the way its head points, if nothing is in its way!';
    write(c, words, W / 2, 0.957 * H, { size, colour, room });
    return;
  }
  const words = Kit.touchFirst()
    ? 'Tap an arrow to send it off · a blocked arrow costs a heart'
    : 'Arrows pick an arrow · OK sends it off · Blocked costs a heart · Back exits';
  write(c, words, W / 2, 0.957 * H, { size, colour: 'rgba(225,230,255,0.88)', weight: 500, room });
}

/** Slides in over the whole width, rests, and slides out. */
export function drawBanner(c: Context, { level, game, bannerT }: Readonly<Round>): void {
  // bannerT may lie a little ahead of the clock. Until then k is not above 0 and nothing is drawn,
  // which delays the banner.
  const k = (now() - bannerT) / BANNER_S;
  if (k <= 0 || k >= 1) return;
  const { W, H } = Kit;
  // The first 22% of the time brings it in from the left and the last 22% takes it out to the
  // right, about 0.42 s each; x goes from −W through 0 to W.
  const come = Kit.ease.out(k / 0.22) - 1;
  const gone = Kit.ease.inOut((k - 0.78) / 0.22);
  const [x, y, h] = [W * (come + gone), 0.46 * H, 0.17 * H];
  c.fillStyle = 'rgba(6,8,36,0.84)';
  c.fillRect(x, y - h / 2, W, h);
  for (const edge of [y - h / 2, y + h / 2]) {
    for (const [thick, alpha] of [
      [9, 0.2],
      [3, 0.95],
    ] as const) {
      c.fillStyle = Kit.rgba('#2ef2ff', alpha);
      c.fillRect(x, edge - thick / 2, W, thick);
    }
  }
  const { R, C, arrows } = game.board;
  const size = Math.round(0.44 * h);
  Kit.title(c, `LEVEL ${level}`, x + W / 2, y - 0.14 * h, size, { color: '#8ff7ff', glow: '#26d9ff' });
  const words = `${C} × ${R} grid  ·  ${arrows.length} arrows  ·  ${LIVES} hearts`;
  write(c, words, x + W / 2, y + 0.28 * h, { size: 0.18 * h, weight: 600, room: 0.9 * W });
}
