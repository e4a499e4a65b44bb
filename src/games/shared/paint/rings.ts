// Rings of light that widen and go out.

interface Ring {
  x: number;
  y: number;
  colour: string;
  /** About as far as it gets, in page pixels. */
  reach: number;
  age: number;
}

const LIFE_S = 0.55;

export function openRings() {
  let all: Ring[] = [];
  return {
    add(x: number, y: number, colour: string, reach: number): void {
      all.push({ x, y, colour, reach, age: 0 });
    },
    step(dt: number): void {
      for (const ring of all) ring.age += dt;
      // Dropping older rings keeps k in `draw` at 1 or less. A negative alpha would be ignored by
      // the canvas, and the ring would keep the alpha set before it.
      all = all.filter(({ age }) => age <= LIFE_S);
    },
    draw(c: CanvasRenderingContext2D): void {
      if (!all.length) return;
      const { globalAlpha } = c;
      c.globalCompositeOperation = 'lighter';
      for (const { x, y, colour, reach, age } of all) {
        const k = age / LIFE_S;
        // Scaled by the caller's alpha, so rings fade along with a scene that is itself fading.
        c.globalAlpha = globalAlpha * (1 - k);
        c.strokeStyle = colour;
        // With a reach of 100, the line is 6 wide at half its life, and never thinner than 2.
        c.lineWidth = Math.max(2, 0.12 * reach * (1 - k));
        c.beginPath();
        c.arc(x, y, reach * (0.3 + 1.1 * Kit.ease.out(k)), 0, 2 * Math.PI);
        c.stroke();
      }
      c.globalAlpha = globalAlpha;
      c.globalCompositeOperation = 'source-over';
    },
  };
}
