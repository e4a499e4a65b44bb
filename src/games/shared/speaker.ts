// The box that turns the sound of all games off and on: at the top right corner, or where a game has room for it.
import type { Point } from '../kit/input.ts';

const SIZE = 48;

/** The middle of the box. */
export type SpeakerPlace = () => Point;
export const inCorner: SpeakerPlace = () => ({ x: Kit.W - 34, y: 34 });

const boxAt = ({ x, y }: Point) => ({ x: x - SIZE / 2, y: y - SIZE / 2, w: SIZE, h: SIZE });

export function drawSpeaker(c: CanvasRenderingContext2D, { x, y }: Point): void {
  c.save();
  c.globalAlpha = 0.7;
  c.font = `28px ${Kit.UI}`;
  c.textAlign = 'center';
  c.textBaseline = 'middle';
  c.fillStyle = '#fff';
  c.fillText(Kit.muted ? '🔇' : '🔊', x, y + 2);
  c.restore();
}

/** True when the press was meant for the speaker. */
export function pressSpeaker(p: Point, place: Point): boolean {
  if (Kit.hit([boxAt(place)], p) < 0) return false;
  Kit.toggleMute();
  return true;
}
