// Keeps a game going when a part of it fails: the fault is reported, and the next frame or key comes as ever.

/** A fault that comes with every frame needs no more. */
const MOST_REPORTS = 5;
/** More than any drawing saves. */
const DEEPEST = 100;

let reports = 0;

export const guarded =
  <Values extends unknown[]>(work: (...values: Values) => void) =>
  (...values: Values): void => {
    try {
      work(...values);
    } catch (error) {
      reports += 1;
      if (reports <= MOST_REPORTS) reportError(error);
    }
  };

/** What a drawing leaves behind that stopped half-way (clipped, dimmed, turned) must not spoil the next one. */
export const guardedDrawing = (draw: (c: CanvasRenderingContext2D, t: number) => void) =>
  guarded((c: CanvasRenderingContext2D, t: number) => {
    c.save();
    try {
      draw(c, t);
      c.restore();
    } catch (error) {
      for (let saved = 0; saved < DEEPEST; saved += 1) c.restore();
      throw error;
    }
  });
