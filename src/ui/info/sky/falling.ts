// What comes out of the clouds: rain, snow and fog.
import { blend, press, type Sky, type Stamp, TURN } from './stamps.ts';

// ---- Rain ----

/** How far the drops are turned out of their fall. */
const SLANT = 0.18;

/**
 * The origin is the middle of the round end and the measure is its radius. The bounds leave room
 * for the turned tip; paint outside them would be cut off by the sheet.
 */
const DROP: Stamp = {
  left: -1.4,
  top: -2.6,
  right: 1.4,
  bottom: 1.2,
  paint(pen) {
    // The turn moves the tip to the right, in line with rain(), where a drop drifts 5 units left
    // while it falls 30. Change the two together.
    pen.rotate(SLANT);
    pen.fillStyle = blend(
      pen,
      [-1, -2],
      [1, 1],
      [
        [0, 'rgb(214 240 255)'],
        [0.6, 'rgb(112 186 250)'],
        [1, 'rgb(52 130 226)'],
      ],
    );
    // From the tip down the right side, round the bottom by half a circle, and up the left side
    // again.
    pen.beginPath();
    pen.moveTo(0, -2.4);
    pen.bezierCurveTo(0.2, -1.6, 1, -0.6, 1, 0);
    pen.arc(0, 0, 1, 0, TURN / 2);
    pen.bezierCurveTo(-1, -0.6, -0.2, -1.6, 0, -2.4);
    pen.fill();
    pen.fillStyle = 'rgb(255 255 255 / 75%)';
    pen.beginPath();
    pen.ellipse(-0.35, -0.2, 0.2, 0.42, 0.3, 0, TURN);
    pen.fill();
  },
};

/** Units that a drop falls before it begins again. */
const FALL = 44;
/** The last part of its way, when it hits the ground. */
const SPLASH = 0.86;

export function rain({ pen, scale }: Sky, drops: number, isHeavy: boolean, time: number): void {
  const speed = isHeavy ? 95 : 70;
  for (let drop = 0; drop < drops; drop += 1) {
    // Spreads the drops over lanes from 30 to below 77, out of order so that neighbours don't
    // follow each other. Of 8 drops, drop 3 gets 30 + 5.5 + 3 = 38.5.
    const lane = 30 + (((3 * drop) % drops) * 44) / drops + 3 * (drop % 2);
    const way = ((speed * time + 37 * drop) % FALL) / FALL;
    const x = lane - 5 * way;
    // Full until a little over half the way, then fading to nothing at the end, so the jump back
    // to the top isn't seen.
    pen.globalAlpha = Math.min(1, 2.2 * (1 - way));
    press({ pen, scale }, DROP, x, 66 + 30 * way, isHeavy ? 3.2 : 2.8);
    if (way <= SPLASH) continue;
    // Goes from 0 to 1 over the splash: at a way of 0.93 it is 0.5, which gives a ring of 4 by 1.3
    // at an alpha of 0.35.
    const spreading = (way - SPLASH) / (1 - SPLASH);
    pen.globalAlpha = 0.7 * (1 - spreading);
    pen.strokeStyle = 'rgb(150 208 255)';
    pen.lineWidth = 0.8;
    pen.beginPath();
    pen.ellipse(x, 97, 2 + 4 * spreading, 0.8 + spreading, 0, 0, TURN);
    pen.stroke();
  }
  // The pen is the picture's own, so whatever is drawn next would otherwise be faint.
  pen.globalAlpha = 1;
}

// ---- Snow ----

const FLAKES = 7;
const ARM = new Path2D('M0 0V1M0 .55L-.28 .8M0 .55L.28 .8');

const FLAKE: Stamp = {
  left: -1.5,
  top: -1.5,
  right: 1.5,
  bottom: 1.5,
  paint(pen) {
    pen.strokeStyle = '#fff';
    pen.lineWidth = 0.28;
    pen.lineCap = 'round';
    pen.shadowColor = 'rgb(190 225 255 / 90%)';
    // In pixels, whatever the scale.
    pen.shadowBlur = 0.35 * pen.getTransform().a;
    // The rotation adds up on the sheet's pen, so six equal steps place the arms all round.
    for (let arm = 0; arm < 6; arm += 1) {
      pen.rotate(TURN / 6);
      pen.stroke(ARM);
    }
  },
};

export function snow({ pen, scale }: Sky, time: number): void {
  for (let flake = 0; flake < FLAKES; flake += 1) {
    const way = ((14 * time + 13 * flake) % 36) / 36;
    // As 3 and 7 share no factor, the seven flakes take seven different columns: 0, 3, 6, 2, 5, 1,
    // 4. Another number of flakes needs another modulus.
    const x = 26 + ((3 * flake) % 7) * 7.5 + 3 * Math.sin(1.5 * time + flake);
    pen.save();
    pen.globalAlpha = Math.min(1, 2 * (1 - way));
    pen.translate(x, 64 + 32 * way);
    pen.rotate(0.8 * time + flake);
    // Three sizes only, 3.6, 4.6 and 5.6, so three sheets serve all flakes at one scale.
    press({ pen, scale }, FLAKE, 0, 0, 3.6 + (flake % 3));
    pen.restore();
  }
}

// ---- Fog ----

const BAND: Stamp = {
  left: -34,
  top: -3,
  right: 34,
  bottom: 3,
  paint(pen) {
    pen.fillStyle = blend(
      pen,
      [-34, 0],
      [34, 0],
      [
        [0, 'rgb(225 232 245 / 0%)'],
        [0.5, 'rgb(232 238 248 / 88%)'],
        [1, 'rgb(225 232 245 / 0%)'],
      ],
    );
    pen.beginPath();
    pen.roundRect(-34, -2, 68, 4, 2);
    pen.fill();
  },
};

/**
 * The band is measured in the picture's own units, hence the size of 1. Each sways 6 units either
 * way, with its own phase.
 */
export function fog(sky: Sky, time: number): void {
  for (let band = 0; band < 3; band += 1) {
    press(sky, BAND, 50 + 6 * Math.sin(0.8 * time + 1.3 * band), 72 + 8 * band, 1);
  }
}
