// Pictures for the city's walls: lit windows, and the signs of its shops.
import { type CanvasTexture, NearestFilter } from 'three';
import { paintTexture } from '../three/kit3d.ts';
import { VAVU_COLORS } from './boards.ts';

const LIT = [VAVU_COLORS.cyan, VAVU_COLORS.pink, VAVU_COLORS.gold];

export function makeWindowTexture(): CanvasTexture {
  const texture = paintTexture(128, (c) => {
    c.fillStyle = '#0a0420';
    c.fillRect(0, 0, 128, 128);
    for (let y = 4; y < 128; y += 10) {
      for (let x = 4; x < 128; x += 10) {
        if (Math.random() > 0.45) continue;
        c.globalAlpha = 0.5 + 0.5 * Math.random();
        c.fillStyle = LIT[Math.floor(3 * Math.random())] as string;
        c.fillRect(x, y, 5, 6);
      }
    }
  });
  texture.magFilter = NearestFilter;
  return texture;
}

/** Written from top to bottom, as they hang on the houses. */
export const SIGNS = ['ZAZU', 'VAVU', '★24★', 'RARE'] as const;

export function signTexture(word: string, colour: string): CanvasTexture {
  return paintTexture(256, (c) => {
    c.fillStyle = '#0b0320';
    c.fillRect(0, 0, 256, 256);
    c.strokeStyle = c.fillStyle = colour;
    c.shadowColor = colour;
    c.shadowBlur = 16;
    c.lineWidth = 8;
    c.strokeRect(14, 10, 228, 236);
    c.textAlign = 'center';
    c.textBaseline = 'middle';
    // The panel is a third as wide as it is high.
    c.setTransform(3, 0, 0, 1, 128, 0);
    c.font = '700 58px Fredoka, system-ui, sans-serif';
    for (const [place, letter] of [...word].entries()) {
      c.fillStyle = colour;
      c.fillText(letter, 0, 42 + 58 * place);
      c.fillStyle = 'rgb(255 255 255 / 75%)';
      c.fillText(letter, 0, 42 + 58 * place);
    }
  });
}
