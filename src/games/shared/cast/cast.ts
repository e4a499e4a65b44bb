// One cast for all games: a person is a remote control, a seat that the TV plays is an old telly, each in its seat's
// colour. `castMember` makes one that acts: it blinks, looks at what moves, and goes smoothly from one pose to the next.
//
//      const rival = castMember(true, '#2b7df5');
//      rival.feel('think');                          from now on
//      rival.feel('worry', 'head', 1.5);             for so many seconds, then as before
//      rival.update(dt);
//      rival.draw(c, { x, y, size, look: ball });

import { clamp } from '../../base/numbers.ts';
import { copy, copyTurned, pictures, stepped } from '../../base/pictures.ts';
import type { Point, Rect } from '../../kit/input.ts';
import { drawArm, GLOVE, POSES, type Pose, paintGlove } from './arms.ts';
import { paintBody, roomOf } from './body.ts';
import { drawFace, type Face, type Gaze } from './face.ts';
import { buildOf, TALL } from './measures.ts';

export type { Pose } from './arms.ts';
export type { Face } from './face.ts';
export { caseSize } from './measures.ts';

type Context = CanvasRenderingContext2D;

/** In page pixels. */
export interface Place {
  /** Where the feet stand; without legs, the middle of the case's lower edge. */
  x: number;
  y: number;
  /** From the feet to the top. Bodies are painted once for each size: to hop, change y. */
  size: number;
  legs?: boolean;
  /** Leans to the right round that point. */
  turn?: number;
  /** What it looks at; straight ahead without it. */
  look?: Point | undefined;
  /** How far it stands in the dark, from 0 to 1. */
  dim?: number;
  /** Where a hand is, when the pose doesn't say it: the one on the picture's left and the one on its right. */
  hands?: readonly [left?: Point | undefined, right?: Point | undefined];
  /** For a picture that is kept: its eyes are open. */
  still?: boolean;
  /** Draws what it wears, in units: the case's lower edge at y = 0, 200 high for a telly, 300 for a remote control. */
  wear?: (c: Context) => void;
}

export interface CastMember {
  /** How it feels from now on, or only for some seconds. */
  feel(face: Face, pose?: Pose, seconds?: number): void;
  update(dt: number): void;
  draw(c: Context, place: Place): void;
}

const kept = pictures(120);
/** Small, and many. */
const gloves = pictures(400);
/** Hands are most of the way to their next place after that many seconds. */
const HANDS_S = 0.07;
const [BLINK_EVERY_S, BLINK_S] = [3.4, 0.16];
const NIGHT = '#0a0618';
/** Hands turn in such steps, in radians, each a picture of its own: one that is turned in each frame is slow. */
const HAND_STEP = Math.PI / 60;
/** Room for a glove that points anywhere. */
const REACH = Math.hypot(Math.max(-GLOVE.x, GLOVE.x + GLOVE.w), Math.max(-GLOVE.y, GLOVE.y + GLOVE.h));
const ROUND_GLOVE: Rect = { x: -REACH, y: -REACH, w: 2 * REACH, h: 2 * REACH };
let made = 0;

/** A light that goes out takes so many steps, each a picture of its own. */
const DIM_STEPS = 8;

/** What is painted in units, with as much night over it as it stands in. */
function pictureOf(
  key: string,
  scale: number,
  box: Rect,
  dim: number,
  paint: (p: Context) => void,
  among = kept,
): HTMLCanvasElement {
  const dark = Math.round(DIM_STEPS * dim) / DIM_STEPS;
  return among.get(`${key} ${dark}`, box.w * scale, box.h * scale, (p) => {
    p.scale(scale, scale);
    p.translate(-box.x, -box.y);
    paint(p);
    p.globalCompositeOperation = 'source-atop';
    p.fillStyle = Kit.rgba(NIGHT, 0.62 * dark);
    p.fillRect(box.x, box.y, box.w, box.h);
  });
}

export function castMember(tv: boolean, colour: string): CastMember {
  const build = buildOf(tv);
  let lasting: { face: Face; pose: Pose } = { face: 'smile', pose: 'down' };
  let passing: typeof lasting | undefined;
  let left = 0;
  const hand = { ...POSES.down };
  // No two of them blink together.
  made += 1;
  let time = 1.37 * made;

  const mood = () => passing ?? lasting;

  function gazeAt(look: Point | undefined, { x, y, size, legs }: Place): Gaze {
    if (!look) return { x: 0, y: 0 };
    const scale = size / TALL;
    const dx = look.x - (x + build.face.x * scale);
    const dy = look.y - (y + (build.face.y - (legs ? build.feet.y : 0)) * scale);
    const far = Math.max(Math.hypot(dx, dy), 0.6 * size);
    return { x: dx / far, y: dy / far };
  }

  function drawHand(c: Context, place: Place, side: -1 | 1, scale: number): void {
    const { x, y, legs, turn = 0, dim = 0 } = place;
    const from = { x: side * build.shoulder.x, y: build.shoulder.y };
    const given = place.hands?.[side < 0 ? 0 : 1];
    let to = { x: from.x + side * hand.x, y: from.y + hand.y };
    if (given) {
      const [dx, dy] = [(given.x - x) / scale, (given.y - y) / scale];
      const [cos, sin] = [Math.cos(turn), Math.sin(turn)];
      to = { x: dx * cos + dy * sin, y: dy * cos - dx * sin + (legs ? build.feet.y : 0) };
    }
    c.save();
    c.scale(scale, scale);
    const way = drawArm(c, Kit.shade(colour, -0.5 * dim), side, from, to);
    c.restore();
    c.save();
    c.translate(to.x * scale, to.y * scale);
    c.rotate(-turn);
    // Thumbs point to the body, whether the hand is up or down.
    const isMirrored = side * Math.cos(way) > 0;
    const steps = Math.round((way + turn) / HAND_STEP);
    const paint = (p: Context) => {
      p.rotate(steps * HAND_STEP);
      if (isMirrored) p.scale(-1, 1);
      paintGlove(p, colour);
    };
    const glove = pictureOf(`${colour} ${steps} ${isMirrored}`, scale, ROUND_GLOVE, dim, paint, gloves);
    copy(c, glove, ROUND_GLOVE.x * scale, ROUND_GLOVE.y * scale);
    c.restore();
  }

  return {
    feel(face, pose = lasting.pose, seconds = 0) {
      if (seconds > 0) {
        passing = { face, pose };
        left = seconds;
        return;
      }
      lasting = { face, pose };
    },
    update(dt) {
      time += dt;
      left -= dt;
      if (left <= 0) passing = undefined;
      const aim = POSES[mood().pose];
      const share = 1 - Math.exp(-dt / HANDS_S);
      hand.x += (aim.x - hand.x) * share;
      hand.y += (aim.y - hand.y) * share;
    },
    draw(c, given) {
      const place = { ...given, turn: stepped(given.turn ?? 0) };
      const { x, y, size, legs = false, turn, dim = 0 } = place;
      const scale = size / TALL;
      c.save();
      c.translate(x, y);
      const lift = legs ? build.feet.y * scale : 0;
      const key = `${tv} ${colour} ${legs}`;
      const room = roomOf(tv, legs);
      const body = pictureOf(key, scale, room, dim, (p) => paintBody(p, tv, colour, legs));
      const at = { x: room.x * scale, y: room.y * scale - lift, w: room.w * scale, h: room.h * scale };
      if (turn) {
        const look = `${key} ${Math.round(DIM_STEPS * dim)}`;
        copyTurned(c, kept, look, at, turn, (p) => copy(p, body, at.x, at.y));
      } else copy(c, body, at.x, at.y);
      c.rotate(turn);
      c.translate(0, -lift);
      c.save();
      c.scale(scale, scale);
      c.save();
      c.globalAlpha *= 1 - 0.25 * dim;
      c.translate(build.face.x, build.face.y);
      c.scale(build.face.scale, build.face.scale);
      const open = Math.abs((time % BLINK_EVERY_S) / BLINK_S - 0.5) * 2;
      drawFace(c, mood().face, gazeAt(place.look, place), place.still ? 1 : clamp(open, 0, 1));
      c.restore();
      place.wear?.(c);
      c.restore();
      drawHand(c, place, -1, scale);
      drawHand(c, place, 1, scale);
      c.restore();
    },
  };
}
