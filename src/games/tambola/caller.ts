// The caller: an old telly in a top hat and a bow tie, that points at the ball and throws its hat at a full house.
import { downward } from '../base/gradients.ts';
import type { Point } from '../kit/input.ts';
import { castMember } from '../shared/cast/cast.ts';
import { oval, TALL } from '../shared/cast/measures.ts';
import type { MatchPlay } from './match.ts';
import { layout } from './places.ts';
import { FULL_HOUSE } from './rules.ts';

type Context = CanvasRenderingContext2D;

const GOLD = '#e9a52c';
const [HAT, HAT_DARK] = ['#b3253f', '#6a0f22'] as const;
/** Seconds: it calls, and it is glad for whoever won. */
const [CALLS_S, GLAD_S] = [0.9, 1.8] as const;

/** In the cast's units, the brim's middle at (0, 0). */
function drawHat(c: Context): void {
  // The brim comes first, so that the crown stands on it and the golden band then covers the
  // crown's foot.
  c.lineWidth = 5;
  c.strokeStyle = '#4a0916';
  oval(c, 0, 0, 84, 19);
  c.fillStyle = downward(c, -18, 20, { 0: HAT, 1: HAT_DARK });
  c.fill();
  c.stroke();
  c.beginPath();
  c.moveTo(-52, -4);
  c.quadraticCurveTo(-62, -50, -66, -94);
  c.quadraticCurveTo(0, -112, 66, -94);
  c.quadraticCurveTo(62, -50, 52, -4);
  c.quadraticCurveTo(0, 14, -52, -4);
  c.fillStyle = downward(c, -104, 8, { 0: '#d43a55', 0.5: HAT, 1: '#8a1830' });
  c.fill();
  c.stroke();
  c.beginPath();
  c.moveTo(-53, -10);
  c.lineTo(-58, -38);
  c.quadraticCurveTo(0, -22, 58, -38);
  c.lineTo(53, -10);
  c.quadraticCurveTo(0, 8, -53, -10);
  c.fillStyle = downward(c, -38, 0, { 0: '#ffe08a', 1: '#d08f22' });
  c.fill();
  oval(c, -34, -66, 8, 24, 0.06);
  c.fillStyle = 'rgba(255,255,255,0.24)';
  c.fill();
}

function drawTie(c: Context): void {
  c.lineWidth = 4;
  c.strokeStyle = '#4a0916';
  c.fillStyle = HAT;
  for (const side of [-1, 1]) {
    c.beginPath();
    c.moveTo(0, -2);
    c.quadraticCurveTo(side * 26, -30, side * 48, -24);
    c.quadraticCurveTo(side * 40, 2, side * 48, 26);
    c.quadraticCurveTo(side * 26, 26, 0, 2);
    c.fill();
    c.stroke();
  }
  oval(c, 0, 0, 12, 14);
  c.fillStyle = '#d43a55';
  c.fill();
  c.stroke();
}

/**
 * One figure for the whole module: `updateCaller` sets its feeling, and `drawCaller` shows it.
 */
const caller = castMember(true, GOLD);

/**
 * Joy outranks the call. With a call at 10 seconds and a prize at 10.5, it is glad until 12.3, and
 * the rest of the call's 0.9 seconds is not seen. The sly look belongs to the count before the
 * first call.
 */
export function updateCaller({ match, isOn, isReady }: MatchPlay, dt: number): void {
  const { toast, time, calledAt, called } = match;
  const isGlad = toast !== undefined && time - toast.at < GLAD_S;
  // `calledAt` means something only once a number has been called, hence the check of the length.
  const isCalling = called.length > 0 && time - calledAt < CALLS_S;
  if (isGlad) caller.feel('joy', 'up');
  else if (isCalling) caller.feel('shock', 'down');
  else caller.feel(isOn() && !isReady() ? 'sly' : 'smile', 'down');
  caller.update(dt);
}

export function drawCaller(c: Context, { match }: MatchPlay): void {
  const { caller: place, ball } = layout();
  const { x, y, size } = place;
  const scale = size / TALL;
  const { endedAt, time, winners, toast } = match;
  // Stays 0 when the game ends without a full house, and then the hat stays on.
  const thrown = winners[FULL_HOUSE] && endedAt !== undefined ? time - endedAt : 0;
  const isGlad = toast !== undefined && time - toast.at < GLAD_S;
  const side = 0.3 * size;
  // Glad, it raises both hands. Otherwise one hand points at the ball's lower right, about 1.04
  // radii from its middle and so just off its edge, while the other hangs at its side.
  const hands = isGlad
    ? ([-1.25, 1].map((out) => ({ x: x + out * side, y: y - 0.72 * size })) as [Point, Point])
    : ([
        { x: ball.x + 0.55 * ball.r, y: ball.y + 0.88 * ball.r },
        { x: x + side, y: y + 6 },
      ] as const);
  caller.draw(c, {
    x,
    y,
    size,
    look: isGlad ? { x, y: y + size } : ball,
    hands,
    wear(p) {
      p.save();
      p.translate(0, 4);
      drawTie(p);
      p.restore();
      // A thrown hat is drawn after the figure instead; without this there would be two.
      if (thrown) return;
      p.save();
      p.translate(-26, -196);
      p.rotate(-0.1);
      drawHat(p);
      p.restore();
    },
  });
  if (!thrown) return;
  // Up, round, and back onto its head.
  const k = Math.min(1, thrown / 1.9);
  c.save();
  // The parabola peaks at 0.42 of the size when `k` is 0.5 and is back at 0 when `k` is 1, after
  // 1.9 seconds, within the pause of 2.6 that match.ts leaves before the game closes.
  c.translate(x - 26 * scale, y - 196 * scale - 0.42 * size * 4 * k * (1 - k));
  // Two full turns end at the tilt of -0.1 that the worn hat has, so it lands without a jump.
  c.rotate(-0.1 + 4 * Math.PI * Kit.ease.inOut(k));
  c.scale(scale, scale);
  drawHat(c);
  c.restore();
}
