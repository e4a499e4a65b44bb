// The dots: glossy balls that breathe, and spring when their pipe is whole.
import { now } from '../base/clock.ts';
import { withStops } from '../base/gradients.ts';
import { copy, pictures } from '../base/pictures.ts';
import { COLORS } from './board.ts';
import { type Layout, middleOf } from './layout.ts';
import type { Round } from './round.ts';
import { complete } from './rules.ts';

type Context = CanvasRenderingContext2D;

/**
 * Seconds that both dots of a colour spring after its time in round.flash.
 */
const POP_S = 0.6;

const orbs = pictures(140);

/** A glossy ball in its light. */
function orb(colour: string, radius: number): HTMLCanvasElement {
  // The halo reaches 2.1 radii from the middle, so the picture is 4.2 wide. drawDots takes off the
  // same 2.1 to centre it, so the two numbers change together.
  const size = 4.2 * radius;
  return orbs.get(colour, size, size, (c) => {
    const m = size / 2;
    const disc = (x: number, y: number, r: number) => {
      c.beginPath();
      c.arc(x, y, r, 0, 2 * Math.PI);
      c.fill();
    };
    const halo = { 0: Kit.rgba(colour, 0.55), 0.45: Kit.rgba(colour, 0.3), 1: Kit.rgba(colour, 0) };
    c.fillStyle = withStops(c.createRadialGradient(m, m, 0, m, m, m), halo);
    disc(m, m, m);
    const under = { 0: 'rgba(0,0,0,0.7)', 0.75: 'rgba(0,0,0,0.55)', 1: 'rgba(0,0,0,0)' };
    // The shadow is wider than the ball and lies lower: it shows 0.3 of a radius below the ball
    // (0.14 + 1.16 − 1) but only 0.02 above it.
    const low = m + 0.14 * radius;
    c.fillStyle = withStops(c.createRadialGradient(m, low, 0, m, low, 1.16 * radius), under);
    disc(m, low, 1.16 * radius);
    const [lx, ly] = [m - 0.32 * radius, m - 0.38 * radius];
    const ball = {
      0: Kit.shade(colour, 0.62),
      0.3: Kit.shade(colour, 0.18),
      0.62: colour,
      0.9: Kit.shade(colour, -0.42),
      1: Kit.shade(colour, -0.58),
    };
    c.fillStyle = withStops(c.createRadialGradient(lx, ly, 0, m, m, 1.02 * radius), ball);
    disc(m, m, radius);
    // Light from below, thrown back by the board.
    c.lineWidth = 0.09 * radius;
    c.strokeStyle = Kit.rgba(Kit.shade(colour, 0.55), 0.75);
    c.lineCap = 'round';
    c.beginPath();
    // Canvas angles run clockwise from the right, so this arc goes from 36° to about 112°: along
    // the lower right and just past the bottom.
    c.arc(m, m, 0.86 * radius, 0.2 * Math.PI, 0.62 * Math.PI);
    c.stroke();
    c.save();
    c.translate(m - 0.33 * radius, m - 0.42 * radius);
    c.rotate(-0.6);
    // Flattens the round gleam to an ellipse. The turn, the shift and this scale must end with the
    // restore, or they would stay in force on this canvas.
    c.scale(1, 0.6);
    c.fillStyle = withStops(c.createRadialGradient(0, 0, 0, 0, 0, 0.4 * radius), {
      0: 'rgba(255,255,255,0.98)',
      0.5: 'rgba(255,255,255,0.7)',
      1: 'rgba(255,255,255,0)',
    });
    disc(0, 0, 0.4 * radius);
    c.restore();
  });
}

export function drawDots(c: Context, layout: Layout, round: Readonly<Round>, t: number): void {
  const { cell } = layout;
  const { puzzle } = round.game;
  for (const [colour, ends] of puzzle.ends.entries()) {
    const joined = complete(round.game, colour);
    // Goes from 1 at the join to 0 after POP_S and stays there. The sine of π·f below is 0 at both
    // ends, so the ball swells by 30% at 0.3 s and starts and stops without a jump.
    const f = Kit.clamp(1 - (now() - round.flash[colour]!) / POP_S, 0, 1);
    for (const at of ends) {
      const { x, y } = middleOf(layout, at);
      // Colour and cell shift the phase, so that the dots don't all breathe in step. A cell of 100
      // pixels gives radii of 33 to 35.
      const breath = 1 + 0.035 * Math.sin(2.4 * t + colour + at);
      // In whole pixels, so that a few pictures serve.
      const radius = Math.round(0.34 * cell * breath * (1 + 0.3 * Math.sin(Math.PI * f)));
      copy(c, orb(COLORS[colour]!, radius), x - 2.1 * radius, y - 2.1 * radius);
      if (!joined) continue;
      c.lineWidth = 3;
      c.strokeStyle = Kit.rgba(Kit.shade(COLORS[colour]!, 0.4), 0.55 + 0.35 * Math.sin(3 * t + colour));
      c.beginPath();
      // The ring is measured by the cell and not by the radius, so it keeps its size while the
      // ball inside it breathes and springs.
      c.arc(x, y, 0.42 * cell, 0, 2 * Math.PI);
      c.stroke();
    }
  }
}
