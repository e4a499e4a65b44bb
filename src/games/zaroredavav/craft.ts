// The player's ship, the mothership, and what both shoot and drop.
import { downward, sideways, withStops } from '../base/gradients.ts';
import { disc, gloss, highlight, litSprite, sprite } from './art.ts';

/**
 * Paints the ship with its flame and shots, the bombs, the drop and the mothership out of canvas
 * paths and gradients. The exported functions hand sprite or litSprite a painter with a name and a
 * size, and the picture is looked up by these, so whatever changes its look has to be in its name
 * too. The painters work about (0, 0), with x from -50 to 50 whatever the size on the page, and
 * later shapes cover earlier ones.
 */
type Context = CanvasRenderingContext2D;

const SIDES = [-1, 1] as const;
const [CYAN, DARK] = ['#4cc9ff', '#131a38'] as const;

/**
 * The first lineTo after beginPath acts as a moveTo, so the points need no special start. The path
 * stays current for the caller to fill, clip or stroke.
 */
function outline(c: Context, points: readonly (readonly [number, number])[]): void {
  c.beginPath();
  for (const [x, y] of points) c.lineTo(x, y);
  c.closePath();
}

function edge(c: Context, width = 2.4): void {
  c.lineJoin = 'round';
  c.lineWidth = width;
  c.strokeStyle = DARK;
  c.stroke();
}

function paintWing(c: Context, side: -1 | 1): void {
  c.save();
  c.scale(side, 1);
  // The wing's upper edge crosses x = 40 near y = 14 and x = 26 near y = 1, so the wing painted
  // next hides the lower ends and only the tips stand out.
  for (const x of [40, 26]) {
    c.fillStyle = sideways(c, x - 2, x + 2, { 0: '#dfe9ff', 1: '#5b6c92' });
    c.fillRect(x - 1.6, x === 40 ? 0 : -10, 3.2, 24);
  }
  outline(c, [
    [6, -14],
    [12, -12],
    [45, 19],
    [45, 31],
    [17, 27],
    [6, 32],
  ]);
  c.fillStyle = downward(c, -14, 32, { 0: '#f6faff', 0.45: '#b9c8e4', 1: '#63759c' });
  c.fill();
  edge(c);
  c.save();
  // The wing is still the current path after its edge was stroked. The clip cuts the orange strip,
  // which starts at x = 37 and is 12 wide, off at the tip at x = 45.
  c.clip();
  c.fillStyle = downward(c, 12, 32, { 0: '#ffc07a', 0.5: '#ff8a2c', 1: '#c2470c' });
  c.fillRect(37, -20, 12, 60);
  c.strokeStyle = CYAN;
  c.lineWidth = 3.6;
  c.beginPath();
  c.moveTo(8, -3);
  c.lineTo(37, 24);
  c.stroke();
  c.lineWidth = 1.3;
  c.strokeStyle = 'rgba(20,30,66,0.45)';
  for (const y of [8, 18]) {
    c.beginPath();
    c.moveTo(8, y);
    c.lineTo(30, y + 9);
    c.stroke();
  }
  c.restore();
  c.restore();
}

/**
 * Wings and engine blocks come first, since the hull, 11.5 wide to each side, has to cover the
 * wings' inner ends at x = 6.
 */
function paintShip(c: Context): void {
  for (const side of SIDES) paintWing(c, side);
  for (const side of SIDES) {
    c.fillStyle = sideways(c, 6 * side - 5, 6 * side + 5, { 0: '#8d9cbd', 0.4: '#525f80', 1: '#232c4a' });
    Kit.roundRect(c, 6 * side - 5, 30, 10, 10, 2);
    c.fill();
    edge(c, 1.8);
  }
  c.beginPath();
  c.moveTo(0, -46);
  c.bezierCurveTo(6, -40, 10, -24, 11.5, -6);
  c.lineTo(11.5, 24);
  c.quadraticCurveTo(10, 33, 0, 35);
  c.quadraticCurveTo(-10, 33, -11.5, 24);
  c.lineTo(-11.5, -6);
  c.bezierCurveTo(-10, -24, -6, -40, 0, -46);
  c.closePath();
  c.fillStyle = sideways(c, -12, 12, { 0: '#a9b8d6', 0.3: '#ffffff', 0.6: '#cfdaf0', 1: '#66789f' });
  c.fill();
  edge(c);
  outline(c, [
    [-3, 14],
    [3, 14],
    [4.5, 30],
    [-4.5, 30],
  ]);
  c.fillStyle = CYAN;
  c.fill();
  disc(c, 0, -7, 6.6, 14);
  c.fillStyle = downward(c, -21, 7, { 0: '#b9ecff', 0.4: '#2f86e8', 1: '#0c2a6e' });
  c.fill();
  edge(c, 1.8);
  highlight(c, -2.2, -13, 1.8, 5, 0.1);
  disc(c, 0, -36, 6);
  const light = c.createRadialGradient(0, -36, 0, 0, -36, 6);
  c.fillStyle = withStops(light, { 0: '#ffffff', 0.35: CYAN, 1: Kit.rgba(CYAN, 0) });
  c.fill();
}

/**
 * A size of 100 gets a margin of 10, so the canvas stands for 120 page pixels. It has to be placed
 * by its middle, as put does.
 */
export const shipSprite = (size: number): HTMLCanvasElement => litSprite('ship', size, size, CYAN, paintShip);

export const flameSprite = (w: number, h: number): HTMLCanvasElement =>
  sprite('flame', w, h, (p) => {
    // Both axes are scaled by w / 100, so half the height is 50 * h / w units: 125 for a flame 2.5
    // times as high as wide.
    const long = (50 * h) / w;
    p.beginPath();
    p.moveTo(0, long);
    p.bezierCurveTo(-20, 0.3 * long, -46, -0.3 * long, -34, -0.75 * long);
    p.quadraticCurveTo(0, -1.15 * long, 34, -0.75 * long);
    p.bezierCurveTo(46, -0.3 * long, 20, 0.3 * long, 0, long);
    p.fillStyle = downward(p, -long, long, {
      0: '#ffffff',
      0.22: '#d6f7ff',
      0.45: 'rgba(76,201,255,0.95)',
      0.75: 'rgba(108,92,255,0.6)',
      1: 'rgba(108,92,255,0)',
    });
    p.fill();
  });

export const shotSprite = (w: number, h: number): HTMLCanvasElement =>
  sprite('shot', w, h, (p) => {
    const long = (50 * h) / w;
    p.save();
    // Stretches the round glow to the picture's full height. It is undone before the core is
    // drawn, whose ends would otherwise not be half circles.
    p.scale(1, h / w);
    p.fillStyle = withStops(p.createRadialGradient(0, 0, 0, 0, 0, 50), {
      0: Kit.rgba(CYAN, 0.75),
      0.45: Kit.rgba(CYAN, 0.28),
      1: Kit.rgba(CYAN, 0),
    });
    p.fillRect(-50, -50, 100, 100);
    p.restore();
    Kit.roundRect(p, -15, -0.68 * long, 30, 1.36 * long, 15);
    p.fillStyle = downward(p, -0.68 * long, 0.68 * long, { 0: '#ffffff', 0.5: '#c9f2ff', 1: CYAN });
    p.fill();
  });

/** `big` ones come from the mothership. */
export const bombSprite = (big: boolean, size: number): HTMLCanvasElement =>
  sprite(`bomb ${big}`, size, size, (p) => {
    const colour = big ? '#ffb02e' : '#ff3d6e';
    p.fillStyle = withStops(p.createRadialGradient(0, 0, 12, 0, 0, 50), {
      0: Kit.rgba(colour, 0.85),
      0.4: Kit.rgba(colour, 0.35),
      1: Kit.rgba(colour, 0),
    });
    p.fillRect(-50, -50, 100, 100);
    disc(p, 0, 0, 20);
    p.fillStyle = withStops(p.createRadialGradient(0, 0, 4, 0, 0, 20), {
      0: '#ffffff',
      0.5: '#fff2e0',
      1: colour,
    });
    p.fill();
  });

export const dropSprite = (size: number): HTMLCanvasElement =>
  sprite('drop', size, size, (p) => {
    disc(p, 0, 0, 45);
    gloss(p, '#ffc21f', 0, 0, 45, 3);
    disc(p, 0, 0, 38);
    p.lineWidth = 4.5;
    p.strokeStyle = '#fff3bf';
    p.stroke();
    highlight(p, -18, -24, 13, 6);
    p.font = `700 44px ${Kit.FONT}`;
    p.textAlign = 'center';
    p.textBaseline = 'middle';
    p.fillStyle = '#4a2600';
    p.fillText('2×', 0, 4);
  });

const [RED, VIOLET, STEEL] = ['#ff3d6e', '#7a45e0', '#39406a'] as const;

/** What it shoots from glows. */
function paintMuzzle(c: Context, x: number, y: number, r: number): void {
  disc(c, x, y, r, 0.6 * r);
  c.fillStyle = '#ffcf7a';
  c.fill();
  c.lineWidth = 0.7;
  c.strokeStyle = '#ff8a2c';
  c.stroke();
}

/**
 * Guns first, then the hull over their upper parts, then the dome, the bubble and the pods at the
 * ends. At the 44 by 20 units that drawBoss asks for, y runs from about -22.7 to 22.7, so the
 * bubble's top at -20.7 just fits.
 */
function paintBoss(c: Context): void {
  for (const side of SIDES) {
    disc(c, 20.5 * side, 14.6, 6.6, 5.8);
    gloss(c, STEEL, 20.5 * side, 14.6, 6.6, 0.9);
    paintMuzzle(c, 20.5 * side, 18.6, 3);
    Kit.roundRect(c, 44 * side - 2.6, 4, 5.2, 10.4, 1.4);
    c.fillStyle = sideways(c, 44 * side - 2.6, 44 * side + 2.6, {
      0: '#c3cdec',
      0.35: '#7a86b0',
      1: '#232a4c',
    });
    c.fill();
    edge(c, 0.9);
    paintMuzzle(c, 44 * side, 14, 2);
  }
  // The hull: bright above, dark below, with seams and a belt for its lamps.
  disc(c, 0, 3.5, 46, 12.4);
  c.fillStyle = downward(c, -9, 16, {
    0: '#ff9db0',
    0.22: '#f43a62',
    0.5: '#c4163f',
    0.76: '#6e0a30',
    1: '#30051f',
  });
  c.fill();
  c.save();
  c.clip();
  const ends = {
    0: 'rgba(36,2,26,0.75)',
    0.2: 'rgba(36,2,26,0)',
    0.72: 'rgba(36,2,26,0)',
    1: 'rgba(36,2,26,0.85)',
  };
  c.fillStyle = sideways(c, -46, 46, ends);
  c.fillRect(-50, -12, 100, 30);
  c.beginPath();
  // Only the lower half of an ellipse wider than the hull, so the belt runs right into the clipped
  // edge on both sides.
  c.ellipse(0, -4, 50, 13.4, 0, 0, Math.PI);
  c.lineWidth = 4.6;
  c.strokeStyle = 'rgba(28,2,26,0.72)';
  c.stroke();
  c.beginPath();
  c.ellipse(0, -6.6, 50, 13.4, 0, 0, Math.PI);
  c.lineWidth = 0.6;
  c.strokeStyle = 'rgba(255,170,190,0.65)';
  c.stroke();
  // Each seam is drawn dark and then light, 0.7 further right, which is the line width, so the two
  // lie side by side.
  for (const [shift, style] of [
    [0, 'rgba(50,0,24,0.8)'],
    [0.7, 'rgba(255,190,200,0.28)'],
  ] as const)
    for (const seam of [-2, -1, 0, 1, 2]) {
      c.beginPath();
      c.moveTo(13 * seam + shift, -10);
      c.quadraticCurveTo(17 * seam + shift, 4, 15 * seam + shift, 17);
      c.lineWidth = 0.7;
      c.strokeStyle = style;
      c.stroke();
    }
  disc(c, -24, -3.4, 12, 1.5, -0.2);
  c.fillStyle = 'rgba(255,255,255,0.5)';
  c.fill();
  c.restore();
  // restore brings back the clip but not the path, which the seams have replaced, so the hull is
  // traced again for its edge.
  disc(c, 0, 3.5, 46, 12.4);
  edge(c, 0.9);
  // What rises from it.
  c.beginPath();
  c.moveTo(-27, -3.5);
  c.bezierCurveTo(-22, -13.5, 22, -13.5, 27, -3.5);
  c.quadraticCurveTo(0, 2.5, -27, -3.5);
  gloss(c, VIOLET, 0, -4, 26, 0.9);
  // The bubble, with the light of whoever steers.
  disc(c, 0, -11.5, 12, 9.2);
  const glass = c.createRadialGradient(-4, -15.5, 0.5, 0, -11.5, 12.5);
  c.fillStyle = withStops(glass, { 0: '#ffffff', 0.3: 'rgba(198,236,255,0.9)', 1: 'rgba(84,140,220,0.85)' });
  c.fill();
  c.lineWidth = 0.9;
  c.strokeStyle = '#1c2c66';
  c.stroke();
  disc(c, 0, -9.8, 6);
  const light = c.createRadialGradient(0, -9.8, 0.4, 0, -9.8, 6);
  c.fillStyle = withStops(light, {
    0: '#ffffff',
    0.25: '#ff4d5e',
    0.5: 'rgba(255,40,70,0.6)',
    1: 'rgba(255,40,70,0)',
  });
  c.fill();
  highlight(c, -5, -16, 3.4, 1.7);
  for (const side of SIDES) {
    disc(c, 44 * side, 3.5, 4.6);
    gloss(c, '#ff8a2c', 44 * side, 3.5, 4.6, 0.9);
  }
}

export const bossSprite = (w: number, h: number, white: boolean): HTMLCanvasElement =>
  white
    ? sprite('boss white', w, h, (p) => {
        paintBoss(p);
        // Paints only where the mothership already is, so the space round it stays clear.
        p.globalCompositeOperation = 'source-atop';
        p.fillStyle = 'rgba(255,255,255,0.85)';
        p.fillRect(-50, -50, 100, 100);
      })
    : litSprite('boss', w, h, RED, paintBoss);
