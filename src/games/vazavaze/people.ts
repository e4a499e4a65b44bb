// The host at the left and a guest at the right, behind their lecterns. Each has three poses, painted once: they wait,
// they are glad, they are sorry.

import { downward, sideways, withStops } from '../base/gradients.ts';
import { castShadow, copy, pictures } from '../base/pictures.ts';
import { starPath } from '../shared/paint/glints.ts';
import type { Layout } from './layout.ts';
import { isRight, type Quiz } from './round.ts';
import { starsFor } from './rules.ts';

/**
 * Draws the host and the guest beside the card in a wide window, in a pose that follows from the
 * quiz's state. `drawPeople` picks the size and the pose, has each figure painted under a key of
 * name and pose, copies it and lays the lectern over it. The painters work in fixed units round
 * the middle of the lectern's upper edge, with y growing downwards, and the scale is put on the
 * picture before they run. Within a painter the order of the calls decides what lies in front.
 */
type Context = CanvasRenderingContext2D;
type Spot = readonly [x: number, y: number];
type Pose = 'wait' | 'glad' | 'sorry';

/**
 * Seven keys are in use: three poses for each of the two people, and one lectern that both share.
 */
const kept = pictures(10);
const LINE = '#1c0f36';
/** In units, round the middle of the lectern's upper edge. */
const [HALF, ABOVE, LECTERN] = [108, 330, 270];

// ---- What both are made of ----

interface Cloth {
  colour: string;
  /** Half as wide as the sleeve. */
  r: number;
}

/** A bent tube with an outline, from the shoulder over the elbow to the wrist. */
function sleeve(c: Context, [from, elbow, to]: readonly [Spot, Spot, Spot], { colour, r }: Cloth): void {
  const { shade } = Kit;
  c.lineCap = c.lineJoin = 'round';
  // Three strokes follow the same curve, the widest first. With r = 19 the dark one is 44 wide and
  // the cloth 38, which leaves 3 units of outline at each side; the lighter strip is 17.1 wide and
  // lies 5.7 further left.
  for (const [width, ink, dx] of [
    [2 * r + 6, LINE, 0],
    [2 * r, shade(colour, -0.22), 0],
    [0.9 * r, shade(colour, 0.06), -0.3 * r],
  ] as const) {
    c.lineWidth = width;
    c.strokeStyle = ink;
    c.beginPath();
    c.moveTo(from[0] + dx, from[1]);
    // The elbow is the curve's control point, so the arm bends towards it without reaching it.
    c.quadraticCurveTo(elbow[0] + dx, elbow[1], to[0] + dx, to[1]);
    c.stroke();
  }
}

/** An open hand with its wrist at that place; without a turn its fingers point upwards. */
function hand(c: Context, [x, y]: Spot, turn: number, skin: string, thumb: 1 | -1): void {
  c.save();
  c.translate(x, y);
  c.rotate(turn);
  // A thumb of -1 mirrors the hand. The flip comes after the turn, so it acts in the hand's own
  // axes and leaves the direction of the fingers alone.
  c.scale(thumb, 1);
  c.lineCap = 'round';
  const fingers: readonly (readonly [Spot, Spot])[] = [
    [
      [-7, -18],
      [-12, -33],
    ],
    [
      [-2, -20],
      [-3, -38],
    ],
    [
      [4, -19],
      [6, -36],
    ],
    [
      [9, -12],
      [20, -22],
    ],
  ];
  // All of the hand is drawn dark first and then again, thinner, in skin. Finishing one finger at
  // a time would leave dark lines where the fingers meet the palm.
  for (const [width, ink] of [
    [13, LINE],
    [8.5, skin],
  ] as const) {
    c.lineWidth = width;
    c.strokeStyle = ink;
    c.beginPath();
    for (const [from, to] of fingers) {
      c.moveTo(...from);
      c.lineTo(...to);
    }
    c.stroke();
    c.beginPath();
    // The ink tells which pass this is, so the skin must not be the same colour as the outline.
    c.ellipse(0, -10, ink === LINE ? 15.5 : 13, ink === LINE ? 17 : 14.5, 0, 0, 2 * Math.PI);
    c.fillStyle = ink;
    c.fill();
  }
  c.restore();
}

/**
 * Works on the path the caller has just made and leaves it in place, so it can be used again, as
 * the open mouth does for its clip. The line is centred on the edge and covers half its width of
 * the fill.
 */
function outlined(c: Context, fill: string | CanvasGradient, width = 3.5): void {
  c.fillStyle = fill;
  c.fill();
  c.lineWidth = width;
  c.lineJoin = 'round';
  c.strokeStyle = LINE;
  c.stroke();
}

/**
 * Starts a new path, so whatever was traced before must already be painted. The filling is left to
 * the caller.
 */
const oval = (c: Context, x: number, y: number, rx: number, ry: number, turn = 0) => {
  c.beginPath();
  c.ellipse(x, y, rx, ry, turn, 0, 2 * Math.PI);
};

/** Eyes, brows, nose and mouth round (0, 0); `look` is where they look, to the left or to the right. */
function face(c: Context, pose: Pose, look: number, lips: string): void {
  for (const side of [-1, 1]) {
    const x = side * 15;
    oval(c, x, -4, 9.5, 11);
    outlined(c, '#fff', 2);
    // `look` is 1 or -1 and turns the sideways shift round. A waiting host looks 4 units to the
    // right and 2.5 up, a waiting guest as far to the left; when sorry, the eyes go down by 3.5.
    const [dx, dy] =
      pose === 'glad' ? [2.5 * look, 1] : pose === 'wait' ? [4 * look, -2.5] : [1.5 * look, 3.5];
    oval(c, x + dx, -4 + dy, 5.2, 6.2);
    c.fillStyle = '#2a1410';
    c.fill();
    // The glint sits to the left of the pupil in both eyes, whichever way they look, so the light
    // seems to come from one side.
    oval(c, x + dx - 1.6, -6.4 + dy, 1.8, 2);
    c.fillStyle = '#fff';
    c.fill();
    c.beginPath();
    // The smaller number is the higher one. When sorry, the inner end at -25 stands above the
    // outer one at -17, which slants the brows up towards the middle.
    const [outer, inner] = pose === 'sorry' ? [-17, -25] : pose === 'glad' ? [-21, -23] : [-19, -20];
    c.moveTo(x + side * 11, outer);
    c.quadraticCurveTo(x, -27, x - side * 9, inner);
    c.lineWidth = 4.5;
    c.lineCap = 'round';
    c.strokeStyle = '#24130e';
    c.stroke();
  }
  c.beginPath();
  c.moveTo(2 * look, 0);
  c.quadraticCurveTo(7 * look, 11, -1 * look, 12);
  c.lineWidth = 3;
  c.strokeStyle = 'rgba(110,50,26,0.75)';
  c.stroke();
  for (const side of [-1, 1]) {
    oval(c, side * 24, 11, 7, 4.5);
    c.fillStyle = 'rgba(240,90,90,0.3)';
    c.fill();
  }
  c.beginPath();
  if (pose === 'glad') {
    c.moveTo(-17, 18);
    c.quadraticCurveTo(0, 22, 17, 18);
    c.bezierCurveTo(15, 42, -15, 42, -17, 18);
    outlined(c, '#8c1c30', 2.5);
    // The mouth is still the current path, so it becomes the clip that cuts the teeth and the
    // tongue off at the lips. The restore lifts the clip again before anything else is drawn.
    c.save();
    c.clip();
    c.fillStyle = '#fff';
    c.fillRect(-17, 15, 34, 9);
    oval(c, 0, 39, 11, 8);
    c.fillStyle = '#ff7d8c';
    c.fill();
    c.restore();
    return;
  }
  c.lineWidth = 4;
  c.strokeStyle = lips;
  // The middle point bends the line: at 33 it lies below both ends and gives a smile, at 21 it
  // lies above them and pulls the corners down.
  if (pose === 'wait') {
    c.moveTo(-12, 23);
    c.quadraticCurveTo(1, 33, 13, 21);
  } else {
    c.moveTo(-10, 28);
    c.quadraticCurveTo(1, 21, 12, 27);
  }
  c.stroke();
}

/** From the lectern up to the neck. */
function torso(c: Context): void {
  // Only traces the path; the caller fills it. It ends 8 units below the lectern's edge, where the
  // lectern covers it.
  c.beginPath();
  c.moveTo(-84, 8);
  c.bezierCurveTo(-90, -60, -92, -134, -52, -150);
  c.quadraticCurveTo(0, -168, 52, -150);
  c.bezierCurveTo(92, -134, 90, -60, 84, 8);
  c.closePath();
}

const tube = (c: Context, colour: string) =>
  sideways(c, -90, 90, { 0: Kit.shade(colour, 0.08), 0.4: colour, 1: Kit.shade(colour, -0.34) });

// ---- The host ----

const SKIN = '#d99a66';

/**
 * Two cards, the rear one shifted by 4 and 3 units so that its edge shows. The place and the turn
 * are for both together.
 */
function cards(c: Context, [x, y]: Spot, turn: number): void {
  c.save();
  c.translate(x, y);
  c.rotate(turn);
  Kit.roundRect(c, -21, -34, 48, 68, 6);
  outlined(c, '#c8ccec', 2.5);
  Kit.roundRect(c, -25, -37, 48, 68, 6);
  outlined(c, '#ffffff', 2.5);
  c.font = `700 46px ${Kit.FONT}`;
  c.textAlign = 'center';
  c.textBaseline = 'middle';
  c.fillStyle = '#d6246e';
  c.fillText('?', -1, -1);
  c.restore();
}

function paintHost(c: Context, pose: Pose): void {
  const pink = { colour: '#d6246e', r: 19 };
  const isGlad = pose === 'glad';
  // The raised arm is painted before the body, so the shoulder disappears behind the jacket. The
  // cuff comes after the hand and hides the join at the wrist.
  if (isGlad) {
    sleeve(
      c,
      [
        [-62, -118],
        [-92, -150],
        [-80, -262],
      ],
      pink,
    );
    hand(c, [-79, -286], -0.12, SKIN, 1);
    Kit.roundRect(c, -100, -288, 41, 17, 5);
    outlined(c, '#fff', 3);
  }
  torso(c);
  outlined(c, tube(c, pink.colour));
  // The shirt, the lapels and the bow tie.
  c.beginPath();
  c.moveTo(-27, -157);
  c.lineTo(0, -28);
  c.lineTo(27, -157);
  c.closePath();
  outlined(c, '#fbf8ff', 2.5);
  for (const side of [-1, 1]) {
    c.beginPath();
    c.moveTo(side * 25, -162);
    c.lineTo(side * 52, -138);
    c.lineTo(side * 37, -108);
    c.lineTo(side * 44, -98);
    c.lineTo(side * 2, -20);
    c.closePath();
    outlined(c, downward(c, -160, -20, { 0: '#ffd35e', 1: '#f0a81e' }), 2.5);
  }
  // The neck goes on before the head, which then covers its upper end.
  c.fillStyle = Kit.shade(SKIN, -0.22);
  c.fillRect(-16, -186, 32, 34);
  for (const side of [-1, 1]) {
    c.beginPath();
    c.moveTo(0, -148);
    c.lineTo(side * 28, -161);
    c.lineTo(side * 28, -134);
    c.closePath();
    outlined(c, '#2d2470', 2.5);
  }
  oval(c, 0, -148, 7, 8);
  outlined(c, '#5a4bd0', 2.5);
  // His head.
  c.save();
  // From here to the matching restore (0, 0) is the middle of the head, so the tilt turns hair,
  // beard and face together.
  c.translate(0, -222);
  if (pose === 'sorry') c.rotate(-0.09);
  for (const side of [-1, 1]) {
    oval(c, side * 45, 2, 9, 12);
    outlined(c, SKIN, 3);
  }
  oval(c, 0, 0, 45, 53);
  outlined(c, withStops(c.createRadialGradient(-14, -18, 6, 0, 0, 62), { 0: '#ecb583', 1: SKIN }));
  // Hair and beard are drawn out to 50 and 70 units, well past the head, and this clip trims them
  // to its oval. The face follows after the clip is gone.
  c.save();
  oval(c, 0, 0, 45, 53);
  c.clip();
  c.fillStyle = '#2a1611';
  c.beginPath();
  c.moveTo(-50, -8);
  c.quadraticCurveTo(-36, -12, -34, -32);
  c.quadraticCurveTo(0, -42, 34, -32);
  c.quadraticCurveTo(36, -12, 50, -8);
  c.lineTo(50, -70);
  c.lineTo(-50, -70);
  c.fill();
  c.beginPath();
  c.moveTo(-50, -8);
  c.bezierCurveTo(-36, 4, -34, 18, -24, 19);
  c.quadraticCurveTo(0, 9, 24, 19);
  c.bezierCurveTo(34, 18, 36, 4, 50, -8);
  c.lineTo(50, 70);
  c.lineTo(-50, 70);
  c.fill();
  c.restore();
  c.beginPath();
  c.ellipse(-10, -42, 22, 6, -0.2, 0, 2 * Math.PI);
  c.fillStyle = 'rgba(255,220,200,0.16)';
  c.fill();
  face(c, pose, 1, '#ffb3a0');
  c.restore();
  // Arms before the body.
  if (pose === 'sorry') {
    sleeve(
      c,
      [
        [-66, -112],
        [-98, -26],
        [-18, -66],
      ],
      pink,
    );
    hand(c, [-14, -66], 1.3, SKIN, -1);
    sleeve(
      c,
      [
        [66, -112],
        [96, -40],
        [62, 0],
      ],
      pink,
    );
    // The sorry host holds no cards, so both arms are finished here.
    return;
  }
  // The cards come before the hands, so that the fingers lie over them.
  cards(c, isGlad ? [12, -46] : [4, -58], isGlad ? -0.28 : 0.08);
  sleeve(
    c,
    [
      [66, -112],
      [108, -40],
      [52, -18],
    ],
    pink,
  );
  hand(c, isGlad ? [46, -20] : [44, -26], -1.25, SKIN, 1);
  // When glad, his other arm is already up behind the body; a second one here would give him
  // three.
  if (isGlad) return;
  sleeve(
    c,
    [
      [-66, -112],
      [-108, -40],
      [-52, -18],
    ],
    pink,
  );
  hand(c, [-42, -26], 1.25, SKIN, -1);
}

// ---- The guest ----

const FAIR = '#eeb287';

/**
 * The same order as for the host: raised arms behind the body, the others in front. When glad both
 * arms are raised, so nothing is left to do after the head.
 */
function paintGuest(c: Context, pose: Pose): void {
  const teal = { colour: '#12a39a', r: 18 };
  if (pose === 'glad') {
    for (const side of [-1, 1] as const) {
      sleeve(
        c,
        [
          [side * 64, -110],
          [side * 88, -150],
          [side * 72, -248],
        ],
        teal,
      );
      // The arms mirror each other through `side`, and the thumb takes the opposite sign so that
      // it points inwards on both hands.
      hand(c, [side * 71, -264], 0.08 * side, FAIR, side === 1 ? -1 : 1);
    }
  }
  torso(c);
  outlined(c, tube(c, teal.colour));
  // Her scarf falls over one shoulder.
  const gold = { 0: '#ffc94e', 0.6: '#ffb92e', 1: '#e08d18' };
  c.beginPath();
  c.moveTo(-44, -176);
  c.bezierCurveTo(-60, -130, -50, -104, -10, -92);
  c.bezierCurveTo(34, -76, 52, -96, 50, -136);
  c.lineTo(40, -182);
  c.closePath();
  outlined(c, downward(c, -190, -76, gold));
  c.beginPath();
  c.moveTo(-36, -146);
  c.quadraticCurveTo(-10, -116, 34, -112);
  c.lineWidth = 3;
  c.strokeStyle = 'rgba(150,80,10,0.55)';
  c.stroke();
  c.save();
  c.translate(0, -212);
  if (pose === 'sorry') c.rotate(0.1);
  oval(c, 0, 0, 47, 56);
  outlined(
    c,
    withStops(c.createRadialGradient(-14, -24, 6, 0, 0, 62), { 0: '#ffdc84', 0.6: '#ffb92e', 1: '#e59a1e' }),
  );
  oval(c, -1, 5, 34, 41);
  outlined(c, withStops(c.createRadialGradient(-10, -8, 6, 0, 5, 46), { 0: '#f8c8a2', 1: FAIR }), 2.5);
  c.save();
  c.translate(-1, 8);
  // The shared face is made a little smaller to fit inside the scarf, whose opening is 34 by 41
  // units from its middle.
  c.scale(0.88, 0.9);
  face(c, pose, -1, '#b83a50');
  c.restore();
  c.restore();
  if (pose === 'glad') return;
  for (const side of [-1, 1] as const) {
    if (pose === 'wait') {
      sleeve(
        c,
        [
          [side * 66, -108],
          [side * 100, -40],
          [side * 46, -12],
        ],
        teal,
      );
      hand(c, [side * 38, -14], -1.35 * side, FAIR, side);
    } else {
      // The elbow hangs at -24 while the wrist is back up at -92, so the forearm folds upwards
      // into a shrug.
      sleeve(
        c,
        [
          [side * 66, -108],
          [side * 66, -24],
          [side * 74, -92],
        ],
        teal,
      );
      hand(c, [side * 74, -98], 0.65 * side, FAIR, side === 1 ? -1 : 1);
    }
  }
}

// ---- Their lecterns ----

function paintLectern(c: Context): void {
  const foot = LECTERN + 10;
  c.beginPath();
  c.moveTo(-91, 14);
  c.lineTo(91, 14);
  c.lineTo(74, foot);
  c.lineTo(-74, foot);
  c.closePath();
  c.fillStyle = sideways(c, -90, 90, {
    0: '#1d1570',
    0.22: '#3a2cb0',
    0.45: '#5a4bdc',
    0.6: '#4436c0',
    1: '#17105c',
  });
  c.fill();
  c.lineWidth = 5;
  c.strokeStyle = '#ffc436';
  c.stroke();
  for (const side of [-1, 1]) {
    for (let bulb = 0; bulb < 6; bulb += 1) {
      // The bulbs run from y = 52 to 247 and x shrinks from about 74.6 to 61.7. That follows the
      // slanting side and keeps them some 14 units inside it.
      const y = 52 + 39 * bulb;
      const x = side * (78 - 0.066 * y);
      // A gradient's place is fixed when it is made, so each bulb needs its own. It has faded to
      // nothing at 21, the half width of the square it fills.
      const light = c.createRadialGradient(x, y, 0, x, y, 21);
      c.fillStyle = withStops(light, {
        0: '#fff',
        0.26: '#fff3c0',
        0.42: 'rgba(255,200,90,0.6)',
        1: 'rgba(255,170,50,0)',
      });
      c.fillRect(x - 21, y - 21, 42, 42);
    }
  }
  castShadow(c, 'rgba(10,4,40,0.6)', 10, 5);
  starPath(c, 0, 112, 5, 48, 22);
  c.lineJoin = 'round';
  c.lineWidth = 7;
  c.strokeStyle = '#8a4c08';
  c.stroke();
  // The shadow belongs to the star's dark rim. Left on, the gold filling would cast a second one
  // over that rim.
  c.shadowColor = 'transparent';
  c.fillStyle = downward(c, 64, 152, { 0: '#ffe58a', 0.5: '#ffc02e', 1: '#ee9212' });
  c.fill();
  oval(c, -15, 98, 9, 4.5, -0.7);
  c.fillStyle = 'rgba(255,255,255,0.8)';
  c.fill();
  castShadow(c, 'rgba(10,4,40,0.6)', 12, 6);
  Kit.roundRect(c, -100, -1, 200, 31, 9);
  c.fillStyle = downward(c, 0, 30, { 0: '#ffdf86', 0.35: '#ffc436', 1: '#b9721a' });
  c.fill();
  c.shadowColor = 'transparent';
  Kit.roundRect(c, -94, 2, 188, 6, 3);
  c.fillStyle = 'rgba(255,255,255,0.5)';
  c.fill();
}

// ---- On the stage ----

function poseOf(quiz: Quiz): Pose {
  // At the end the whole round counts: a single star is enough to be glad. During a reveal the one
  // answer decides, and in every other state they wait.
  const { state, correct } = quiz;
  if (state === 'results') return starsFor(correct) ? 'glad' : 'sorry';
  if (state !== 'reveal') return 'wait';
  return isRight(quiz) ? 'glad' : 'sorry';
}

/** The larger the margins beside the card, the larger they are. */
function scaleFor({ u, card }: Layout): number {
  // At 1280 × 720 the card leaves 140 at each side, `unit` is 0.667 and 210 units are 140 as well,
  // so the factor is 1. At 1600 × 720 the margin is 300, the ratio 2.14 is held at 1.3, and the
  // scale becomes 0.867.
  const unit = u / 1.5;
  return unit * Math.min(1.3, card.x / (210 * unit));
}

/** A tall window has no room for them. */
export function drawPeople(c: Context, quiz: Quiz): void {
  const { layout, phaseT } = quiz;
  const { W, H, wide, card } = layout;
  if (!wide) return;
  const s = scaleFor(layout);
  const pose = poseOf(quiz);
  const y = H - 248 * s;
  // The hop is taken off the person's height alone, so the lectern stands still. The absolute
  // value turns each half wave into a jump upwards.
  const hop = pose === 'glad' && phaseT < 1.6 ? 7 * s * Math.abs(Math.sin(7 * phaseT)) : 0;
  for (const [who, paint, x] of [
    ['host', paintHost, card.x / 2],
    ['guest', paintGuest, W - card.x / 2],
  ] as const) {
    // The picture is 240 by 340 units with its origin at (120, 330), which leaves 12 units at
    // either side of the figure's half width. The copy below takes the same amounts off again;
    // change both together.
    const made = kept.get(`${who} ${pose}`, 2 * (HALF + 12) * s, (ABOVE + 10) * s, (p) => {
      p.scale(s, s);
      p.translate(HALF + 12, ABOVE);
      paint(p, pose);
    });
    copy(c, made, x - (HALF + 12) * s, y - ABOVE * s - hop);
    const lectern = kept.get('lectern', 2 * (HALF + 4) * s, (LECTERN + 16) * s, (p) => {
      p.scale(s, s);
      p.translate(HALF + 4, 12);
      paintLectern(p);
    });
    // Copied after the person, so that it hides the lower end of the body.
    copy(c, lectern, x - (HALF + 4) * s, y - 12 * s);
  }
}
