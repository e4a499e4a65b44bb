// What stands on the table's rail, seen from above: a bowl of dates and a cup of mint tea.
import { rng } from '../base/chance.ts';
import { withStops } from '../base/gradients.ts';

type Context = CanvasRenderingContext2D;

/**
 * Only lays the path and leaves painting to the caller, who may fill, stroke or clip it. Because
 * beginPath drops whatever path was there, nothing drawn earlier is painted twice.
 */
function disc(c: Context, x: number, y: number, r: number): void {
  c.beginPath();
  c.arc(x, y, r, 0, 2 * Math.PI);
}

/** Lit from the upper left, round (0, 0). */
function round(c: Context, r: number, light: string, dark: string): void {
  disc(c, 0, 0, r);
  // The gradient's ends lie 0.7 r out on both axes, about 0.99 r from the centre, so both colours
  // reach their full strength at the rim. A caller that passes the dark colour first gets a hollow
  // instead of a bulge.
  c.fillStyle = withStops(c.createLinearGradient(-0.7 * r, -0.7 * r, 0.7 * r, 0.7 * r), {
    0: light,
    1: dark,
  });
  c.fill();
}

/**
 * The stroke is centred on r: a ring at 0.845 r that is 0.055 r wide covers 0.8175 r to 0.8725 r.
 */
function ring(c: Context, r: number, wide: number, colour: string): void {
  disc(c, 0, 0, r);
  c.lineWidth = wide;
  c.strokeStyle = colour;
  c.stroke();
}

/** The lamp hangs over the felt: shadows fall outward, to the lower side. */
function shadow(c: Context, r: number, aside: number): void {
  const soft = c.createRadialGradient(aside, 0.12 * r, 0.7 * r, aside, 0.12 * r, 1.24 * r);
  c.fillStyle = withStops(soft, { 0: 'rgba(0,0,0,0.6)', 0.5: 'rgba(0,0,0,0.34)', 1: 'rgba(0,0,0,0)' });
  // The disc is as large as the gradient's outer circle, where the alpha has reached zero, so the
  // shadow ends without an edge.
  disc(c, aside, 0.12 * r, 1.24 * r);
  c.fill();
}

/**
 * Paints round the origin, so the caller moves and turns the canvas first. Here r is the bowl's
 * radius, not the date's: the fruit is 0.52 r long.
 */
function date(c: Context, r: number, colour: readonly [string, string]): void {
  c.beginPath();
  c.ellipse(0, 0.05 * r, 0.27 * r, 0.15 * r, 0, 0, 2 * Math.PI);
  c.fillStyle = 'rgba(20,4,0,0.5)';
  c.fill();
  c.beginPath();
  c.ellipse(0, 0, 0.26 * r, 0.135 * r, 0, 0, 2 * Math.PI);
  const skin = c.createRadialGradient(-0.07 * r, -0.06 * r, 0, 0, 0, 0.27 * r);
  c.fillStyle = withStops(skin, { 0: colour[0], 1: colour[1] });
  c.fill();
  c.lineCap = 'round';
  for (const [y, alpha, wide] of [
    [-0.062, 0.6, 0.026],
    [0.03, 0.12, 0.016],
  ] as const) {
    c.beginPath();
    c.moveTo(-0.13 * r, y * r);
    c.quadraticCurveTo(0, (y - 0.032) * r, 0.11 * r, y * r);
    c.lineWidth = wide * r;
    c.strokeStyle = `rgba(255,224,190,${alpha})`;
    c.stroke();
  }
}

export function paintDates(c: Context, x: number, y: number, r: number): void {
  // The move, and the clip set further down, must end with this call, or later drawing would be
  // shifted and cut off.
  c.save();
  c.translate(x, y);
  shadow(c, r, -0.1 * r);
  round(c, r, '#ffdf83', '#8a4d0e');
  round(c, 0.95 * r, '#d99a2b', '#b06c17');
  for (let bead = 0; bead < 36; bead += 1) {
    const angle = (Math.PI * bead) / 18;
    disc(c, 0.885 * r * Math.cos(angle), 0.885 * r * Math.sin(angle), 0.022 * r);
    c.fillStyle = '#5e2f06';
    c.fill();
  }
  round(c, 0.82 * r, '#6d3a0c', '#f3bb4c');
  disc(c, 0, 0, 0.79 * r);
  c.fillStyle = '#2a0f05';
  c.fill();
  // Uses the disc path that was just filled. Dates in the outer ring reach about 0.62 r + 0.26 r =
  // 0.88 r from the middle, and whatever passes 0.79 r is cut off here.
  c.clip();
  // A new generator with a fixed seed gives the same heap at every repaint.
  const random = rng(11);
  // From the rim inward, so that the middle of the heap lies on top.
  for (const [many, far] of [
    [11, 0.62],
    [7, 0.36],
    [3, 0.12],
  ] as const) {
    for (let place = 0; place < many; place += 1) {
      const angle = (2 * Math.PI * (place + 0.3 * random())) / many + far;
      c.save();
      c.translate(far * r * Math.cos(angle), far * r * Math.sin(angle));
      c.rotate(angle + 1.2 + 0.9 * random());
      // Picks places 1 and 6 of the eleven, 0 and 5 of the seven, and none of the three in the
      // middle.
      const isNut = (place + many) % 5 === 2;
      if (isNut) c.scale(0.66, 0.8);
      // A random number for the colour is drawn only when this is no nut, so a change to the nuts
      // also moves the dates that come after.
      date(
        c,
        r,
        isNut ? ['#d9e08a', '#7f9434'] : random() < 0.5 ? ['#a5502a', '#451405'] : ['#8a3a1c', '#330e05'],
      );
      c.restore();
    }
  }
  const inside = c.createRadialGradient(0.1 * r, 0.12 * r, 0.45 * r, 0, 0, 0.8 * r);
  c.fillStyle = withStops(inside, { 0: 'rgba(20,4,0,0)', 1: 'rgba(20,4,0,0.6)' });
  // Still clipped to the hollow, so a plain square does for darkening the edge of the heap.
  c.fillRect(-r, -r, 2 * r, 2 * r);
  c.restore();
}

function leaf(c: Context, r: number, turn: number): void {
  c.save();
  c.rotate(turn);
  c.beginPath();
  c.moveTo(0, 0);
  c.bezierCurveTo(0.07 * r, -0.12 * r, 0.2 * r, -0.11 * r, 0.28 * r, 0);
  c.bezierCurveTo(0.2 * r, 0.1 * r, 0.07 * r, 0.1 * r, 0, 0);
  c.fillStyle = withStops(c.createLinearGradient(0, -0.1 * r, 0, 0.1 * r), { 0: '#7be08a', 1: '#12703a' });
  c.fill();
  c.beginPath();
  c.moveTo(0.02 * r, 0);
  c.lineTo(0.25 * r, 0);
  c.lineWidth = 0.014 * r;
  c.strokeStyle = 'rgba(220,255,220,0.7)';
  c.stroke();
  c.restore();
}

export function paintTea(c: Context, x: number, y: number, r: number): void {
  c.save();
  c.translate(x, y);
  shadow(c, r, 0.1 * r);
  round(c, r, '#ffffff', '#b9a893');
  round(c, 0.965 * r, '#fffdf8', '#dccfbd');
  ring(c, 0.91 * r, 0.022 * r, '#d9a33a');
  ring(c, 0.845 * r, 0.055 * r, '#1d8a68');
  ring(c, 0.785 * r, 0.014 * r, '#d9a33a');
  // The saucer's hollow, then the cup's own shadow in it.
  ring(c, 0.68 * r, 0.016 * r, 'rgba(120,96,70,0.3)');
  c.save();
  c.translate(0.05 * r, 0.08 * r);
  round(c, 0.58 * r, 'rgba(70,40,20,0.45)', 'rgba(70,40,20,0.32)');
  c.restore();
  // Its handle points away from the player's cards.
  c.beginPath();
  // Drawn before the cup, whose disc of 0.53 r then hides the handle's inner end.
  c.ellipse(0.6 * r, 0.06 * r, 0.17 * r, 0.15 * r, 0.2, 0, 2 * Math.PI);
  c.lineWidth = 0.085 * r;
  c.strokeStyle = '#c9b8a2';
  c.stroke();
  // The same path again, but narrower, which leaves a darker border of 0.0175 r on both sides.
  c.lineWidth = 0.05 * r;
  c.strokeStyle = '#fffaf0';
  c.stroke();
  round(c, 0.53 * r, '#ffffff', '#cdbda8');
  round(c, 0.475 * r, '#b5a48e', '#fff8ec');
  disc(c, 0, 0, 0.435 * r);
  const tea = c.createRadialGradient(-0.1 * r, -0.12 * r, 0.02 * r, 0, 0, 0.44 * r);
  c.fillStyle = withStops(tea, { 0: '#f2a045', 0.55: '#c4601a', 1: '#7a2c08' });
  c.fill();
  c.save();
  c.translate(-0.04 * r, 0.05 * r);
  for (const turn of [-0.5, 0.5, 2.7]) leaf(c, r, turn);
  c.restore();
  c.beginPath();
  // Canvas angles run clockwise from the right, so 3.5 to 4.5 radians is the upper left, where the
  // light comes from.
  c.arc(0, 0, 0.37 * r, 3.5, 4.5);
  c.lineWidth = 0.035 * r;
  c.lineCap = 'round';
  c.strokeStyle = 'rgba(255,244,220,0.6)';
  c.stroke();
  c.restore();
}
