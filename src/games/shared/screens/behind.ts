// What lies dimmed behind a panel. Once nothing of it moves any more, all of it is kept as one picture, and the game is
// not drawn again until the panel goes.

type Context = CanvasRenderingContext2D;

let kept: { look: string; made: HTMLCanvasElement } | undefined;
/** The panel of this frame stands on the kept picture. */
let isUsed = false;
let isLeftOut = false;
/** Words fly over the game: a picture would keep them for good. */
let isSaying = false;

// Words in other letters are drawn again.
document.fonts.addEventListener('loadingdone', () => {
  kept = undefined;
});

/**
 * Draws a frame: the game, which answers whether words fly over it, and what lies over both. The game is left out where
 * the kept picture covers it.
 */
export function drawLayers(game: () => boolean, over: () => void): void {
  isLeftOut = kept !== undefined;
  isUsed = false;
  if (isLeftOut) {
    over();
    if (isUsed) return;
    // The panel has gone, or what is behind it has changed after all.
    isLeftOut = false;
  }
  kept = undefined;
  isSaying = game();
  over();
}

function keep(c: Context, look: string): void {
  const made = document.createElement('canvas');
  [made.width, made.height] = [c.canvas.width, c.canvas.height];
  const copied = made.getContext('2d', { alpha: false }) as Context;
  copied.drawImage(c.canvas, 0, 0);
  kept = { look, made };
}

/**
 * To be called before a panel is written on, when nothing behind it moves. `paint` dims the game and draws all of the panel
 * that stands still; `look` names what it draws.
 */
export function stillBehind(c: Context, look: string, paint: () => void): void {
  const { width, height } = c.canvas;
  const now = [look, width, height, Kit.muted, Kit.touchFirst()].join();
  if (kept?.look === now) {
    const m = c.getTransform();
    c.resetTransform();
    c.drawImage(kept.made, 0, 0);
    c.setTransform(m);
  } else if (isLeftOut) return;
  else {
    paint();
    if (!isSaying) keep(c, now);
  }
  isUsed = true;
}
