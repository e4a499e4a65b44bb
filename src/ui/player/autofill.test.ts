import { expect, it } from 'vitest';
import { bars, H, scaleFor, W } from './autofill.ts';

/** A picture of one brightness with black columns at both sides, and whatever `draw` puts on it. */
function picture(left: number, right: number, brightness = 120, draw?: (x: number, y: number) => boolean) {
  const pixels = new Uint8ClampedArray(W * H * 4);
  for (let y = 0; y < H; y += 1) {
    for (let x = 0; x < W; x += 1) {
      const isLit = draw?.(x, y) || (x >= left && x < W - right);
      pixels.fill(isLit ? (draw?.(x, y) ? 255 : brightness) : 0, (y * W + x) * 4, (y * W + x) * 4 + 3);
    }
  }
  return pixels;
}

it.each([
  ['a narrow programme', picture(20, 20), 4 / 3],
  ['bars that hardly show', picture(6, 6), 1],
  ['bars of two widths: by the narrower', picture(30, 10), 1 / 0.875],
  ['bars wider than any programme leaves', picture(50, 50), 1.6],
  ['a whole picture', picture(0, 0), 1],
  ['one bar only', picture(40, 0), 1],
  // A caption on black tells where the picture is.
  ['a dark scene with a caption', picture(0, 0, 10, (x, y) => y === 81 && x > 60 && x < 100), 1.6],
])('stretches %s', (_what, pixels, scale) => {
  expect(scaleFor(bars(pixels)!)).toBeCloseTo(scale, 3);
});

it('learns nothing from a dark scene', () => {
  expect(bars(picture(0, 0, 22))).toBeNull();
  expect(bars(picture(0, 0, 10, (x, y) => y === 40 && x > 60 && x < 100))).toBeNull();
});
