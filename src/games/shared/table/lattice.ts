// The fine lattice on the backs of cards.

/** Slanting lines both ways, in the colour and width that the context has. */
export function drawLattice(c: CanvasRenderingContext2D, w: number, h: number, gap: number): void {
  c.beginPath();
  for (let at = -h; at < w + h; at += gap) {
    c.moveTo(at, 0);
    c.lineTo(at + h, h);
    c.moveTo(at, 0);
    c.lineTo(at - h, h);
  }
  c.stroke();
}
