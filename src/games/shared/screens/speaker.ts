// The box that turns the sound of all games off and on: at the top right corner, or where a game has room for it.
import { stamps } from '../../base/pictures.ts';
import type { Point } from '../../kit/input.ts';

/** The middle of the box, and its side. */
interface Box extends Point {
  size?: number;
}

/** None where a game shows no speaker. */
export type SpeakerPlace = () => Box | undefined;
export const inCorner: SpeakerPlace = () => ({ x: Kit.W - 34, y: 34 });

const SIZE = 48;
/** Signs in colour are slow to write. */
const stamp = stamps(2, 4);

export function drawSpeaker(c: CanvasRenderingContext2D, box: Box | undefined): void {
  if (!box) return;
  const { x, y, size = SIZE } = box;
  c.save();
  c.globalAlpha = 0.7;
  stamp(c, `${Kit.muted}`, { x: x - size / 2, y: y - size / 2, w: size, h: size }, (p) => {
    p.font = `${(28 * size) / SIZE}px ${Kit.UI}`;
    p.textAlign = 'center';
    p.textBaseline = 'middle';
    p.fillStyle = '#fff';
    p.fillText(Kit.muted ? '🔇' : '🔊', size / 2, size / 2 + 2);
  });
  c.restore();
}

/** True when the press was meant for the speaker. */
export function pressSpeaker(p: Point, box: Box | undefined): boolean {
  if (!box) return false;
  const { x, y, size = SIZE } = box;
  if (Kit.hit([{ x: x - size / 2, y: y - size / 2, w: size, h: size }], p) < 0) return false;
  Kit.toggleMute();
  return true;
}
