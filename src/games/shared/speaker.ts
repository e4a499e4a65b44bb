// The box at the top right corner that turns the sound of all games off and on.

const speakerBox = () => ({ x: Kit.W - 58, y: 10, w: 48, h: 48 });

export function drawSpeaker(c: CanvasRenderingContext2D): void {
  const { x, y, w, h } = speakerBox();
  c.save();
  c.globalAlpha = 0.7;
  c.font = `28px ${Kit.UI}`;
  c.textAlign = 'center';
  c.textBaseline = 'middle';
  c.fillStyle = '#fff';
  c.fillText(Kit.muted ? '🔇' : '🔊', x + w / 2, y + h / 2 + 2);
  c.restore();
}

/** True when the press was meant for the speaker. */
export function pressSpeaker(p: { x: number; y: number }): boolean {
  if (Kit.hit([speakerBox()], p) < 0) return false;
  Kit.toggleMute();
  return true;
}
