// The cards themselves: faces and backs, painted once for each size, and one card anywhere on the canvas.

import { downward, withStops } from '../../base/gradients.ts';
import { castShadow, copy, pictures } from '../../base/pictures.ts';
import { type Card, isRed, rankOf } from './deck.ts';
import { drawLattice } from './lattice.ts';
import { drawSuit, inkOf, inkSuit } from './suits.ts';

type Context = CanvasRenderingContext2D;

/** Height over width. */
export const TALL = 1.4;

/** Places of the pips: columns and rows from −1 to 1. */
const PIPS: Readonly<Record<number, string>> = {
  2: '0,-1 0,1',
  3: '0,-1 0,0 0,1',
  4: '-1,-1 1,-1 -1,1 1,1',
  5: '-1,-1 1,-1 0,0 -1,1 1,1',
  6: '-1,-1 1,-1 -1,0 1,0 -1,1 1,1',
  7: '-1,-1 1,-1 0,-.5 -1,0 1,0 -1,1 1,1',
  8: '-1,-1 1,-1 0,-.5 -1,0 1,0 0,.5 -1,1 1,1',
  9: '-1,-1 1,-1 -1,-.333 1,-.333 0,0 -1,.333 1,.333 -1,1 1,1',
  10: '-1,-1 1,-1 0,-.667 -1,-.333 1,-.333 -1,.333 1,.333 0,.667 -1,1 1,1',
};

/**
 * The outline is inset by one pixel, which leaves room for the outer half of a border up to two
 * pixels wide, as it is at a width of 200.
 */
function paintPaper(c: Context, w: number, h: number): void {
  Kit.roundRect(c, 1, 1, w - 2, h - 2, 0.1 * w);
  c.fillStyle = withStops(c.createLinearGradient(0, 0, w, h), { 0: '#ffffff', 0.5: '#f8f4ec', 1: '#e6dfd2' });
  c.fill();
  c.lineWidth = Math.max(1, 0.01 * w);
  c.strokeStyle = 'rgba(84,62,40,0.45)';
  c.stroke();
}

/** At the upper left, and once more at the lower right, upside down. */
function paintCorners(c: Context, card: Card, w: number, h: number): void {
  // The second pass turns everything by half a circle about the card's middle, so the rank at
  // (0.145w, 0.1h) appears again at (0.855w, 0.9h).
  for (const turn of [0, Math.PI]) {
    c.save();
    c.translate(w / 2, h / 2);
    c.rotate(turn);
    c.translate(-w / 2, -h / 2);
    c.fillStyle = inkOf(card.suit);
    c.font = `700 ${0.25 * w}px ${Kit.FONT}`;
    c.textAlign = 'center';
    c.textBaseline = 'middle';
    // The last argument is the widest the rank may be: a wide one such as "10" is squeezed to fit,
    // not cut off.
    c.fillText(rankOf(card), 0.145 * w, 0.1 * h, 0.23 * w);
    drawSuit(c, card.suit, 0.145 * w, 0.205 * h, 0.07 * w);
    c.restore();
  }
}

/**
 * Turns each listed place into a point on the card. On a card of 100 by 140, "-1,-.333" gives x =
 * 50 − 16 = 34 and y = 70 − 40.6 × 0.333, about 56.5.
 */
function paintPips(c: Context, { suit, rank }: Card, w: number, h: number): void {
  for (const place of (PIPS[rank] ?? '').split(' ')) {
    const [x = 0, y = 0] = place.split(',').map(Number);
    c.save();
    c.translate(w / 2 + 0.16 * w * x, h / 2 + 0.29 * h * y);
    // Pips below the middle stand on their heads; those in the middle row, where y is 0, stay
    // upright.
    if (y > 0) c.rotate(Math.PI);
    inkSuit(c, suit, 0, 0, 0.092 * w);
    c.restore();
  }
}

function paintAce(c: Context, { suit }: Card, w: number, h: number): void {
  c.save();
  c.shadowColor = 'rgba(0,0,0,0.28)';
  c.shadowBlur = 0.06 * w;
  c.shadowOffsetY = 0.03 * w;
  inkSuit(c, suit, w / 2, h / 2, 0.27 * w);
  // Ends the shadow here, or the pale highlight that follows would cast one too.
  c.restore();
  c.fillStyle = 'rgba(255,255,255,0.28)';
  c.beginPath();
  c.ellipse(0.43 * w, 0.43 * h, 0.07 * w, 0.035 * w, -0.7, 0, 2 * Math.PI);
  c.fill();
}

// ---- Court cards: a half figure, and the same again upside down ----

interface Court {
  /**
   * The beard, where there is one, has this colour as well.
   */
  hair: string;
  /** From the middle of the head, in shares of the frame's width. */
  crown(c: Context, s: number, gold: CanvasGradient): void;
  /**
   * Also shortens the hair behind the face, leaves out the fringe and darkens the mouth.
   */
  beard?: boolean;
}

/**
 * Red and blue by turns, starting with red: three places give red, blue, red.
 */
const gems = (c: Context, places: readonly number[], y: number, r: number) => {
  for (const [index, x] of places.entries()) {
    c.fillStyle = index % 2 ? '#2f6fe0' : '#e02848';
    c.beginPath();
    c.arc(x, y, r, 0, 2 * Math.PI);
    c.fill();
  }
};

/**
 * Keyed by rank. paintFigure looks a rank up without a check, so it may be called for 11 to 13 and
 * nothing else.
 */
const COURTS: Readonly<Record<number, Court>> = {
  11: {
    hair: '#8a4a1c',
    crown(c, s) {
      c.fillStyle = '#1f8a5b';
      c.beginPath();
      c.ellipse(0, -0.2 * s, 0.27 * s, 0.12 * s, -0.12, 0, 2 * Math.PI);
      c.fill();
      c.fillStyle = '#176c47';
      c.fillRect(-0.23 * s, -0.17 * s, 0.46 * s, 0.055 * s);
      c.fillStyle = '#ffd23f';
      c.beginPath();
      c.moveTo(0.12 * s, -0.22 * s);
      c.quadraticCurveTo(0.42 * s, -0.36 * s, 0.36 * s, -0.5 * s);
      c.quadraticCurveTo(0.2 * s, -0.42 * s, 0.12 * s, -0.22 * s);
      c.fill();
    },
  },
  12: {
    hair: '#3b2216',
    crown(c, s, gold) {
      c.fillStyle = gold;
      c.beginPath();
      c.moveTo(-0.22 * s, -0.15 * s);
      c.quadraticCurveTo(-0.2 * s, -0.3 * s, -0.12 * s, -0.27 * s);
      c.quadraticCurveTo(-0.08 * s, -0.4 * s, 0, -0.43 * s);
      c.quadraticCurveTo(0.08 * s, -0.4 * s, 0.12 * s, -0.27 * s);
      c.quadraticCurveTo(0.2 * s, -0.3 * s, 0.22 * s, -0.15 * s);
      c.fill();
      gems(c, [-0.12 * s, 0, 0.12 * s], -0.205 * s, 0.026 * s);
      c.fillStyle = '#fff8e0';
      c.beginPath();
      c.arc(0, -0.44 * s, 0.028 * s, 0, 2 * Math.PI);
      c.fill();
    },
  },
  13: {
    hair: '#a9a29a',
    beard: true,
    crown(c, s, gold) {
      c.fillStyle = gold;
      c.beginPath();
      c.moveTo(-0.24 * s, -0.13 * s);
      for (const [x, y] of [
        [-0.29, -0.37],
        [-0.14, -0.25],
        [0, -0.46],
        [0.14, -0.25],
        [0.29, -0.37],
        [0.24, -0.13],
      ] as const) {
        c.lineTo(x * s, y * s);
      }
      // Filling closes the outline by itself, straight along the base from 0.24 back to −0.24.
      c.fill();
      gems(c, [-0.15 * s, 0, 0.15 * s], -0.185 * s, 0.03 * s);
    },
  },
};

/**
 * Draws round the middle of the head, with every length a share of s. The layers go from back to
 * front: robe, hair, face, beard, eyes and mouth, fringe, crown. Changing that order would hide
 * parts of the figure.
 */
function paintFigure(c: Context, { suit, rank }: Card, s: number): void {
  const { hair, crown, beard } = COURTS[rank]!;
  const [cloth, trim] = isRed(suit) ? ['#d6294b', '#ffd98a'] : ['#27408f', '#ffd98a'];
  const gold = withStops(c.createLinearGradient(-0.2 * s, -0.45 * s, 0.2 * s, -0.1 * s), {
    0: '#fff0a8',
    0.5: '#f7b91e',
    1: '#b9720a',
  });
  // The robe, with a collar and a chain.
  c.fillStyle = withStops(c.createLinearGradient(-0.5 * s, 0, 0.5 * s, 0.6 * s), {
    0: Kit.shade(cloth, 0.25),
    0.6: cloth,
    1: Kit.shade(cloth, -0.4),
  });
  c.beginPath();
  c.moveTo(-0.5 * s, 0.72 * s);
  c.quadraticCurveTo(-0.48 * s, 0.26 * s, -0.12 * s, 0.2 * s);
  c.lineTo(0.12 * s, 0.2 * s);
  c.quadraticCurveTo(0.48 * s, 0.26 * s, 0.5 * s, 0.72 * s);
  c.fill();
  c.fillStyle = trim;
  c.beginPath();
  c.moveTo(-0.2 * s, 0.2 * s);
  c.lineTo(0, 0.4 * s);
  c.lineTo(0.2 * s, 0.2 * s);
  c.lineTo(0.1 * s, 0.16 * s);
  c.lineTo(0, 0.28 * s);
  c.lineTo(-0.1 * s, 0.16 * s);
  c.fill();
  for (const button of [0.47, 0.57]) {
    c.beginPath();
    c.arc(0, button * s, 0.025 * s, 0, 2 * Math.PI);
    c.fill();
  }
  // Hair behind the face, then the face.
  c.fillStyle = hair;
  c.beginPath();
  c.ellipse(0, 0.01 * s, 0.235 * s, beard ? 0.21 * s : 0.26 * s, 0, 0, 2 * Math.PI);
  c.fill();
  c.fillStyle = withStops(c.createRadialGradient(-0.05 * s, -0.06 * s, 0, 0, 0, 0.24 * s), {
    0: '#ffe6cc',
    1: '#e8b389',
  });
  c.beginPath();
  c.ellipse(0, 0, 0.165 * s, 0.2 * s, 0, 0, 2 * Math.PI);
  c.fill();
  if (beard) {
    c.fillStyle = hair;
    c.beginPath();
    c.moveTo(-0.17 * s, 0.02 * s);
    c.quadraticCurveTo(-0.16 * s, 0.3 * s, 0, 0.33 * s);
    c.quadraticCurveTo(0.16 * s, 0.3 * s, 0.17 * s, 0.02 * s);
    c.quadraticCurveTo(0.09 * s, 0.1 * s, 0, 0.075 * s);
    c.quadraticCurveTo(-0.09 * s, 0.1 * s, -0.17 * s, 0.02 * s);
    c.fill();
  }
  c.fillStyle = '#2a1a12';
  for (const side of [-1, 1]) {
    c.beginPath();
    c.ellipse(side * 0.068 * s, -0.025 * s, 0.018 * s, 0.024 * s, 0, 0, 2 * Math.PI);
    c.fill();
  }
  // Has to come after the beard: that begins at 0.075s in the middle, while the mouth reaches down
  // to 0.12s and would be covered.
  c.strokeStyle = beard ? '#7a2f2f' : '#b23a48';
  c.lineWidth = 0.022 * s;
  c.lineCap = 'round';
  c.beginPath();
  c.arc(0, 0.07 * s, 0.05 * s, 0.35, Math.PI - 0.35);
  c.stroke();
  c.fillStyle = hair;
  if (!beard) {
    c.beginPath();
    // From π to 2π is the upper half of the ellipse, as y grows downwards; the fill closes it with
    // a straight lower edge on the forehead.
    c.ellipse(0, -0.14 * s, 0.17 * s, 0.07 * s, 0, Math.PI, 2 * Math.PI);
    c.fill();
  }
  // Called without its object, so a crown must not use `this`.
  crown(c, s, gold);
}

function paintCourt(c: Context, card: Card, w: number, h: number): void {
  const [x, y, fw, fh] = [0.24 * w, 0.13 * h, 0.52 * w, 0.74 * h];
  c.save();
  Kit.roundRect(c, x, y, fw, fh, 0.05 * w);
  const ground = isRed(card.suit) ? { 0: '#ffe9d2', 1: '#ffc9a4' } : { 0: '#dfeafc', 1: '#aac4ee' };
  c.fillStyle = downward(c, y, y + fh, ground);
  c.fill();
  // Holds for both halves and for the dividing line, until the outer restore.
  c.clip();
  for (const turn of [0, Math.PI]) {
    c.save();
    c.translate(w / 2, h / 2);
    c.rotate(turn);
    c.beginPath();
    // In turned coordinates this is all that lies above the card's middle, so neither half can
    // paint over the other.
    c.rect(-w, -h, 2 * w, h);
    c.clip();
    // Moves to the middle of the head, 0.28w above the card's middle. The robe ends 0.72 × 0.47w,
    // about 0.34w, below that point, so it crosses the middle line and is cut off there without a
    // gap.
    c.translate(0, -0.2 * h);
    paintFigure(c, card, 0.47 * w);
    inkSuit(c, card.suit, -0.19 * w, -0.115 * h, 0.05 * w);
    c.restore();
  }
  c.strokeStyle = 'rgba(90,50,20,0.35)';
  c.lineWidth = 0.012 * w;
  c.beginPath();
  c.moveTo(x, h / 2);
  c.lineTo(x + fw, h / 2);
  c.stroke();
  c.restore();
  // The frame is stroked after the clip is lifted; inside it, the outer half of the line would be
  // lost.
  c.lineWidth = 0.016 * w;
  c.strokeStyle = inkOf(card.suit);
  Kit.roundRect(c, x, y, fw, fh, 0.05 * w);
  c.stroke();
  c.lineWidth = 0.01 * w;
  c.strokeStyle = '#e2a72e';
  Kit.roundRect(c, x + 0.018 * w, y + 0.018 * w, fw - 0.036 * w, fh - 0.036 * w, 0.04 * w);
  c.stroke();
}

/**
 * Light falls from the upper left and has faded to nothing at (0.8w, 0.8w); beyond that the last,
 * clear stop goes on.
 */
function paintGloss(c: Context, w: number, h: number): void {
  Kit.roundRect(c, 1, 1, w - 2, h - 2, 0.1 * w);
  c.fillStyle = withStops(c.createLinearGradient(0, 0, 0.8 * w, 0.8 * h), {
    0: 'rgba(255,255,255,0.35)',
    0.45: 'rgba(255,255,255,0.05)',
    1: 'rgba(255,255,255,0)',
  });
  c.fill();
}

/**
 * The rank picks the painter: 1 the ace, 11 and up a court card, the rest pips.
 */
function paintFace(c: Context, card: Card, w: number, h: number, extra?: Extra): void {
  paintPaper(c, w, h);
  // Under the ink, which stays dark.
  paintGloss(c, w, h);
  extra?.under?.(c, card, w, h);
  if (card.rank === 1) paintAce(c, card, w, h);
  else if (card.rank > 10) paintCourt(c, card, w, h);
  else paintPips(c, card, w, h);
  paintCorners(c, card, w, h);
  extra?.over?.(c, card, w, h);
}

function paintBack(c: Context, w: number, h: number, sign: string): void {
  paintPaper(c, w, h);
  const edge = 0.07 * w;
  c.save();
  Kit.roundRect(c, edge, edge, w - 2 * edge, h - 2 * edge, 0.07 * w);
  c.fillStyle = withStops(c.createLinearGradient(0, 0, w, h), { 0: '#4d3fc4', 0.5: '#342a94', 1: '#1f1a62' });
  c.fill();
  // The lattice runs out past both sides of the card, and this keeps it within the panel.
  c.clip();
  c.strokeStyle = 'rgba(255,255,255,0.15)';
  c.lineWidth = Math.max(1, 0.012 * w);
  drawLattice(c, w, h, 0.13 * w);
  c.restore();
  const [x, y, r] = [w / 2, h / 2, 0.24 * w];
  c.fillStyle = withStops(c.createRadialGradient(x - 0.3 * r, y - 0.4 * r, 0, x, y, r), {
    0: '#fff2b0',
    0.5: '#f5b92a',
    1: '#b8720e',
  });
  c.beginPath();
  c.arc(x, y, r, 0, 2 * Math.PI);
  c.fill();
  c.lineWidth = 0.014 * w;
  c.strokeStyle = '#ffe9a0';
  c.stroke();
  c.font = `700 ${1.35 * r}px ${Kit.FONT}`;
  c.textAlign = 'center';
  c.textBaseline = 'middle';
  c.fillStyle = '#6b3c08';
  c.fillText(sign, x, y + 0.06 * r);
  // Here the gloss goes on last, over the sign too, while on a face it lies beneath the ink.
  paintGloss(c, w, h);
}

/** What a game adds to its faces, before and after their own drawing. */
export interface Extra {
  /**
   * What it leaves set on the context, a clip or a transform for example, stays in force for the
   * ink that follows.
   */
  under?(c: Context, card: Card, w: number, h: number): void;
  /**
   * Comes after the corners but before the veil of a dim card, which darkens these additions as
   * well.
   */
  over?(c: Context, card: Card, w: number, h: number): void;
}

interface Look {
  /** The middle of the card. */
  x: number;
  y: number;
  /** The width, and how far it is turned, in radians. */
  w: number;
  turn?: number;
  /**
   * Any value but 1 makes the card count as moving, and so does an `open` other than 1.
   */
  scale?: number;
  /** 1 is flat on the table, 0 is edge on: how wide it looks while it is turned over. */
  open?: number;
  faceUp?: boolean;
  /** A light round it. */
  glow?: string;
  /** Darker than the others. */
  dim?: boolean;
}

export interface Cards {
  /**
   * Without a card the back is drawn, even if the look says face up.
   */
  draw(c: Context, card: Card | undefined, look: Look): void;
  /** For another size of canvas. */
  clear(): void;
}

/** Radians. A card at rest is turned in steps, so that each is painted once. */
const STEP = 0.02;

/** The pack of one game: what its backs show, and what it adds to the faces. */
export function openCards(sign: string, extra?: Extra): Cards {
  // The keys below name neither the sign nor the extras, so each pack needs a store of its own.
  const kept = pictures(240);

  /** Its shadow or its light, and then the card, round (0, 0). */
  function paint(
    c: Context,
    card: Card | undefined,
    w: number,
    glow: string | undefined,
    dim: boolean,
  ): void {
    const h = TALL * w;
    // The filled shape itself disappears under the paper, which has the same outline; what remains
    // visible is the blur round it.
    const halo = (colour: string, blur: number, down: number) => {
      c.save();
      castShadow(c, colour, blur, down);
      c.fillStyle = colour;
      Kit.roundRect(c, 1 - w / 2, 1 - h / 2, w - 2, h - 2, 0.1 * w);
      c.fill();
      c.restore();
    };
    halo('rgba(0,0,0,0.5)', 0.07 * w, 0.04 * w);
    // Two passes, at a width of 100 with blurs of 22 and 12, make the light stronger close to the
    // card.
    if (glow) for (const blur of [0.22, 0.12]) halo(glow, blur * w, 0);
    // The painters measure from the upper left corner, not from the middle; the veil for a dim
    // card relies on this shift too.
    c.translate(-w / 2, -h / 2);
    if (card) paintFace(c, card, w, h, extra);
    else paintBack(c, w, h, sign);
    if (!dim) return;
    Kit.roundRect(c, 0, 0, w, h, 0.1 * w);
    c.fillStyle = Kit.rgba(Kit.dark, 0.34);
    c.fill();
  }

  return {
    clear: kept.clear,
    // A resting card is painted already turned, kept, and then copied without any transform. A
    // moving one uses the upright picture, turned and scaled as it is drawn, so a flight does not
    // fill the store with a picture for each frame.
    draw(c, card, { x, y, w, turn = 0, scale = 1, open = 1, faceUp = true, glow, dim = false }) {
      const isMoving = scale !== 1 || open !== 1;
      // Rounds to the nearest step: 0.047 becomes 0.04, so a resting card is at most 0.01 off.
      const angle = isMoving ? 0 : STEP * Math.round(turn / STEP);
      const [cos, sin] = [Math.abs(Math.cos(angle)), Math.abs(Math.sin(angle))];
      // Room for the shadow, or for the wider light; too little would cut their soft edges off at
      // the border of the picture.
      const margin = (glow ? 0.32 : 0.14) * w;
      // The box round the turned card. With w = 100, no glow and an angle of 0.1 it is 99.5 + 14 +
      // 28, rounded up to 142 wide, and likewise 178 high. The absolute values above keep this
      // right for turns to the left.
      const wide = Math.ceil(cos * w + sin * TALL * w + 2 * margin);
      const high = Math.ceil(sin * w + cos * TALL * w + 2 * margin);
      const shown = faceUp ? card : undefined;
      // Has to name everything that changes the picture apart from its size, which is passed
      // separately. Two decimals are enough to tell steps of 0.02 apart. Hidden cards all count as
      // "back" and share their pictures.
      const key = `${shown ? `${shown.suit} ${shown.rank}` : 'back'} ${angle.toFixed(2)} ${glow} ${dim}`;
      const made = kept.get(key, wide, high, (p) => {
        p.translate(wide / 2, high / 2);
        p.rotate(angle);
        paint(p, shown, w, glow, dim);
      });
      if (!isMoving) {
        // The picture's middle, not its corner, belongs at (x, y).
        copy(c, made, x - wide / 2, y - high / 2);
        return;
      }
      c.save();
      c.translate(x, y);
      c.rotate(turn);
      // Follows the rotation, so the card narrows along its own width however it is turned. At
      // least 0.02 is kept: edge on, a card 100 wide still shows as a sliver of 2 pixels instead
      // of vanishing.
      c.scale(scale * Math.max(0.02, open), scale);
      c.drawImage(made, -wide / 2, -high / 2, wide, high);
      c.restore();
    },
  };
}
