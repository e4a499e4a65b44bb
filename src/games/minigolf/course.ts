// The still picture of a hole: scenery, the green with what lies in it, rails. Painted once for a hole and a window.
import { type Random, rng } from '../base/chance.ts';
import { downward, withStops } from '../base/gradients.ts';
import { castShadow, picture } from '../base/pictures.ts';
import { CUP_R, type Ellipse, type Hole, inPoly, RAIL, type Slope } from './holes.ts';
import { type Layout, toField } from './layout.ts';
import { drawMillHouse, drawTree } from './scenery.ts';

/**
 * Paints a whole hole into one picture, from back to front. The park and its trees are done in
 * pixels; then the canvas is moved and scaled to field units for the green, the tee and cup, the
 * rails, the mill house and the gate's posts. One random source, seeded by the hole's number, is
 * handed from painter to painter, so the same hole and layout give the same picture. The order of
 * the painters therefore settles both what covers what and which random numbers each one gets.
 */
type Context = CanvasRenderingContext2D;

const FLOWERS = ['#ffe36b', '#ffffff', '#ff9fd0', '#b9a2ff'] as const;
/** Units from a rail's foot to its top. */
const RAIL_HIGH = 0.42;
const WOOD = '#8a5528';

/**
 * `grown` adds the same width to both radii, which gives sand and water an even rim when painted
 * first in another colour.
 */
const ellipse = (c: Context, [x, y, rx, ry]: Ellipse, grown = 0) => {
  c.beginPath();
  c.ellipse(x, y, rx + grown, ry + grown, 0, 0, 2 * Math.PI);
};

function outline(c: Context, { poly }: Hole): void {
  c.beginPath();
  // On an empty path the first `lineTo` only sets the starting point, so no `moveTo` is needed;
  // `beginPath` must come first for that.
  for (const [x, y] of poly) c.lineTo(x, y);
  c.closePath();
}

// ---- Round the green, in pixels ----

/** A few blades of grass, or a small flower. */
function paintSprig(c: Context, x: number, y: number, size: number, flower: string | undefined): void {
  if (!flower) {
    c.strokeStyle = 'rgba(190,240,150,0.3)';
    c.lineWidth = 0.22 * size;
    c.beginPath();
    for (const lean of [-0.8, 0, 0.8]) {
      c.moveTo(x, y);
      c.lineTo(x + lean * size, y - 1.5 * size);
    }
    c.stroke();
    return;
  }
  c.fillStyle = 'rgba(0,40,16,0.4)';
  c.fillRect(x - 0.4 * size, y + 0.7 * size, 1.8 * size, 0.5 * size);
  c.fillStyle = flower;
  for (let petal = 0; petal < 5; petal += 1) {
    const angle = (2 * Math.PI * petal) / 5;
    c.beginPath();
    c.arc(x + 0.72 * size * Math.cos(angle), y + 0.72 * size * Math.sin(angle), 0.56 * size, 0, 2 * Math.PI);
    c.fill();
  }
  c.beginPath();
  c.arc(x, y, 0.42 * size, 0, 2 * Math.PI);
  c.fillStyle = '#ffb627';
  c.fill();
}

function paintPark(c: Context, { W, H, hud, u }: Layout, random: Random): void {
  c.fillStyle = downward(c, 0, H, { 0: '#2f9150', 1: '#17663a' });
  c.fillRect(0, 0, W, H);
  const wide = W / 26;
  // Steps of two leave every other stripe bare, which makes the mown look.
  for (let stripe = 0; stripe < 26; stripe += 2) {
    c.fillStyle = 'rgba(255,255,255,0.04)';
    c.fillRect(stripe * wide, 0, wide, H);
  }
  // The sun comes from the upper left.
  const sun = c.createRadialGradient(0.2 * W, 0, 0, 0.2 * W, 0, 1.1 * Math.max(W, H));
  c.fillStyle = withStops(sun, {
    0: 'rgba(255,250,180,0.26)',
    0.5: 'rgba(0,0,0,0)',
    1: 'rgba(0,24,20,0.42)',
  });
  c.fillRect(0, 0, W, H);
  const size = 0.085 * u;
  // Heights start at `hud`, so nothing grows in the strip above it.
  for (let tuft = 0; tuft < 150; tuft += 1)
    paintSprig(c, random() * W, hud + random() * (H - hud), 1.3 * size, undefined);
  // Flowers stand together.
  for (let bed = 0; bed < 26; bed += 1) {
    const [x, y] = [random() * W, hud + random() * (H - hud)];
    for (let flower = 0; flower < 10; flower += 1) {
      // The distance is even along the radius and not over the area, so flowers crowd towards the
      // middle of a bed. The 0.7 below makes beds wider than they are high.
      const [angle, far] = [2 * Math.PI * random(), 1.1 * u * random()];
      // Eight of the ten flowers share the bed's colour and the last two take the next one: bed 3
      // has eight of colour 3 and two of colour 0.
      const colour = FLOWERS[(bed + (flower > 7 ? 1 : 0)) % 4]!;
      const grown = size * (0.8 + 0.5 * random());
      paintSprig(c, x + far * Math.cos(angle), y + 0.7 * far * Math.sin(angle), grown, colour);
    }
  }
}

function paintTrees(c: Context, layout: Layout, { poly }: Hole, random: Random): void {
  const { W, H, hud, k, isTall } = layout;
  // All trees get their numbers before any is turned away, so the count of random calls does not
  // depend on the shape of the green.
  const trees = Array.from({ length: isTall ? 74 : 34 }, () => ({
    x: random() * W,
    y: hud + random() * (H - hud),
    size: k * (0.8 + 0.9 * random()) * (isTall ? 1.5 : 1.15),
    hue: random(),
  }));
  // Looks at the tree's own spot and at eight points 1.6 units round it, one radian apart. The
  // last, at 7, is just past a full turn of 6.28, so no side is left out.
  const isOnGreen = (x: number, y: number) =>
    inPoly(poly, x, y) ||
    Array.from({ length: 8 }, (_, angle) => angle).some((angle) =>
      inPoly(poly, x + 1.6 * Math.cos(angle), y + 1.6 * Math.sin(angle)),
    );
  // Trees lower in the window are painted later and so stand in front of those behind them.
  for (const { x, y, size, hue } of trees.sort((a, b) => a.y - b.y)) {
    // Trees are placed in pixels but the green's corners are in field units, so the spot is
    // converted before the test.
    const at = toField(layout, { x, y });
    if (!isOnGreen(at.x, at.y)) drawTree(c, x, y, size, hue);
  }
}

// ---- The green, in units of the field ----

function paintSlope(c: Context, [x, y, w, h, ax, ay]: Slope): void {
  // Only the direction is kept: a steep and a gentle slope look alike. With ax 3 and ay 0 the
  // shade runs from light at the left edge to dark at the right.
  const [dx, dy] = [Math.sign(ax), Math.sign(ay)];
  const [mx, my] = [x + w / 2, y + h / 2];
  const shade = c.createLinearGradient(
    mx - (dx * w) / 2,
    my - (dy * h) / 2,
    mx + (dx * w) / 2,
    my + (dy * h) / 2,
  );
  c.fillStyle = withStops(shade, {
    0: 'rgba(255,255,220,0.34)',
    0.5: 'rgba(120,160,60,0.08)',
    1: 'rgba(0,40,20,0.36)',
  });
  c.fillRect(x, y, w, h);
  c.strokeStyle = 'rgba(255,255,255,0.4)';
  c.lineWidth = 0.13;
  c.lineCap = c.lineJoin = 'round';
  c.beginPath();
  for (let px = x + 0.8; px < x + w; px += 1.6)
    for (let py = y + 0.8; py < y + h; py += 1.6) {
      // Turns "along the slope" and "across it" into field places. With dx 1 and dy 0 the three
      // points are (-0.14, -0.26), (0.14, 0) and (-0.14, 0.26) from the mark's middle: an
      // arrowhead pointing right.
      const point = (forth: number, aside: number) =>
        [px + dx * forth + dy * aside, py + dy * forth + dx * aside] as const;
      c.moveTo(...point(-0.14, -0.26));
      c.lineTo(...point(0.14, 0));
      c.lineTo(...point(-0.14, 0.26));
    }
  c.stroke();
}

function paintSand(c: Context, sand: Ellipse, random: Random): void {
  const [x, y, rx, ry] = sand;
  ellipse(c, sand, 0.12);
  c.fillStyle = '#b98a45';
  c.fill();
  ellipse(c, sand);
  const fill = c.createRadialGradient(x - 0.3 * rx, y - 0.4 * ry, 0, x, y, rx);
  c.fillStyle = withStops(fill, { 0: '#fff0c2', 0.6: '#f3d693', 1: '#dcb76c' });
  c.fill();
  c.strokeStyle = 'rgba(150,104,48,0.24)';
  c.lineWidth = 0.05;
  for (const share of [0.35, 0.6, 0.84]) {
    c.beginPath();
    // From 0.3 to 2.7 radians is the lower side of the ellipse, since y grows downwards, so the
    // rake lines stay open at the top.
    c.ellipse(x, y, share * rx, share * ry, 0, 0.3, 2.7);
    c.stroke();
  }
  for (let grain = 0; grain < 120; grain += 1) {
    // The root spreads the grains evenly over the area; a plain random distance would heap them in
    // the middle. A draw of 0.25 lands halfway out.
    const [angle, far] = [2 * Math.PI * random(), Math.sqrt(random())];
    c.fillStyle = random() < 0.5 ? 'rgba(120,78,30,0.4)' : 'rgba(255,255,255,0.55)';
    c.fillRect(x + far * rx * Math.cos(angle), y + far * ry * Math.sin(angle), 0.06, 0.06);
  }
}

function paintWater(c: Context, water: Ellipse, random: Random): void {
  const [x, y, rx, ry] = water;
  ellipse(c, water, 0.25);
  c.fillStyle = '#e2c483';
  c.fill();
  ellipse(c, water);
  const fill = c.createRadialGradient(x, y - 0.3 * ry, 0, x, y, rx);
  c.fillStyle = withStops(fill, { 0: '#4fc8f2', 0.6: '#2391d6', 1: '#12609f' });
  c.fill();
  c.lineWidth = 0.09;
  c.strokeStyle = 'rgba(6,46,84,0.5)';
  c.stroke();
  for (let pad = 0; pad < 4; pad += 1) {
    const [angle, far] = [2 * Math.PI * random(), 0.55 + 0.3 * random()];
    const [px, py, r] = [x + far * rx * Math.cos(angle), y + far * ry * Math.sin(angle), 0.42];
    const turned = 2 * Math.PI * random();
    // Each pad is painted twice, first dark and 0.08 lower as its shadow, then in green on top.
    for (const [down, colour] of [
      [0.08, 'rgba(4,40,70,0.45)'],
      [0, pad % 2 ? '#3fae54' : '#57c05f'],
    ] as const) {
      c.beginPath();
      c.moveTo(px, py + down);
      // The arc leaves out 0.35 radians on either side of `turned`, and as the path began at the
      // centre, the gap becomes a notch.
      c.ellipse(px, py + down, r, 0.8 * r, turned, 0.35, 2 * Math.PI - 0.35);
      c.fillStyle = colour;
      c.fill();
    }
    // Only pad 0 carries a flower.
    if (pad) continue;
    for (let petal = 0; petal < 6; petal += 1) {
      c.beginPath();
      c.ellipse(px, py, 0.24, 0.09, (petal * Math.PI) / 3, 0, 2 * Math.PI);
      c.fillStyle = petal % 2 ? '#ff9fc8' : '#ffc4de';
      c.fill();
    }
    c.beginPath();
    c.arc(px, py, 0.07, 0, 2 * Math.PI);
    c.fillStyle = '#ffe36b';
    c.fill();
  }
}

function paintGreen(c: Context, hole: Hole, random: Random): void {
  outline(c, hole);
  c.fillStyle = hole.theme;
  castShadow(c, 'rgba(0,20,8,0.6)', 0.9, 0.35);
  c.fill();
  // The shadow is meant for the green's outline alone; left on, all that is painted next would
  // cast one too.
  c.shadowColor = 'transparent';
  c.save();
  outline(c, hole);
  // Stripes, slopes, sand and water may reach past the edge; the clip cuts them off until the
  // restore at the end.
  c.clip();
  c.fillStyle = downward(c, 1, 17, { 0: Kit.shade(hole.theme, 0.16), 1: Kit.shade(hole.theme, -0.2) });
  c.fillRect(0, 0, 32, 18);
  c.strokeStyle = 'rgba(255,255,255,0.07)';
  c.lineWidth = 1.4;
  c.beginPath();
  for (let stripe = -18; stripe < 34; stripe += 2.8) {
    c.moveTo(stripe, 19);
    c.lineTo(stripe + 20, -1);
  }
  c.stroke();
  for (let speck = 0; speck < 900; speck += 1) {
    c.fillStyle = random() < 0.5 ? 'rgba(0,60,20,0.16)' : 'rgba(240,255,210,0.14)';
    c.fillRect(32 * random(), 18 * random(), 0.035, 0.1);
  }
  for (const slope of hole.slopes) paintSlope(c, slope);
  // Sand covers slopes and water covers sand where they overlap.
  for (const sand of hole.sand) paintSand(c, sand, random);
  for (const water of hole.water) paintWater(c, water, random);
  // The rails throw their shadow inwards.
  outline(c, hole);
  c.lineJoin = 'round';
  c.strokeStyle = 'rgba(0,30,12,0.03)';
  // Many faint strokes of growing width lie on each other: close to the edge all of them add up,
  // further in only the widest reach, so the shadow fades softly. The clip hides the outer half.
  for (let wide = 0.8; wide < 2.2; wide += 0.1) {
    c.lineWidth = wide;
    c.stroke();
  }
  c.restore();
}

function paintTeeAndCup(c: Context, { tee, cup, bumpers }: Hole): void {
  const [tx, ty] = tee;
  Kit.roundRect(c, tx - 0.75, ty - 0.75, 1.5, 1.5, 0.24);
  c.fillStyle = 'rgba(0,50,24,0.55)';
  c.fill();
  c.lineWidth = 0.06;
  c.strokeStyle = 'rgba(255,255,255,0.55)';
  c.stroke();
  Kit.roundRect(c, tx - 0.52, ty - 0.52, 1.04, 1.04, 0.16);
  c.fillStyle = 'rgba(255,255,255,0.1)';
  c.fill();
  c.beginPath();
  c.arc(tx, ty, 0.1, 0, 2 * Math.PI);
  c.fillStyle = '#fff';
  c.fill();

  const [cx, cy] = cup;
  c.beginPath();
  c.arc(cx, cy, 1.35 * CUP_R, 0, 2 * Math.PI);
  c.fillStyle = 'rgba(255,255,255,0.26)';
  c.fill();
  c.beginPath();
  c.arc(cx, cy, CUP_R, 0, 2 * Math.PI);
  c.fillStyle = downward(c, cy - CUP_R, cy + CUP_R, { 0: '#020604', 0.6: '#0b1a12', 1: '#33473b' });
  c.fill();
  c.lineWidth = 0.07;
  c.strokeStyle = '#f4fff6';
  c.stroke();
  // Bumpers leave just their shadows in this picture, shifted right and down, away from the sun.
  for (const [x, y, r] of bumpers) {
    c.beginPath();
    c.ellipse(x + 0.16, y + 0.26, 1.06 * r, r, 0, 0, 2 * Math.PI);
    c.fillStyle = 'rgba(0,30,12,0.42)';
    c.fill();
  }
}

/** Beams of wood as thick as the ball feels them; their tops stand a little higher. */
function paintRails(c: Context, hole: Hole): void {
  // Outline and inner walls form one path with one stroke, so see-through colours do not get
  // darker where beams meet.
  const all = () => {
    outline(c, hole);
    for (const [x1, y1, x2, y2] of hole.walls) {
      c.moveTo(x1, y1);
      c.lineTo(x2, y2);
    }
    c.stroke();
  };
  // Paints all rails raised by `heights` times `RAIL_HIGH`; a negative value lies below the foot.
  // Points are transformed as they join the path, so the path has to be built anew after the
  // shift.
  const at = (heights: number, style: string, wide = 2 * RAIL) => {
    c.save();
    c.translate(0, -heights * RAIL_HIGH);
    c.lineWidth = wide;
    c.strokeStyle = style;
    all();
    c.restore();
  };
  c.lineCap = c.lineJoin = 'round';
  at(-0.9, 'rgba(0,24,10,0.35)', 2.4 * RAIL);
  // Seven layers from -0.3 to 0.7, each a little lighter than the last, pile up into the side of
  // the beam. The top and its narrower highlights must follow, or the layers would cover them.
  for (let layer = 0; layer < 7; layer += 1) at(layer / 6 - 0.3, Kit.shade(WOOD, -0.42 + 0.03 * layer));
  at(0.7, '#c98a4b');
  at(0.78, '#e3aa68', 1.3 * RAIL);
  at(0.9, 'rgba(255,232,190,0.55)', 0.3 * RAIL);
}

function paintPosts(c: Context, { gate }: Hole): void {
  if (!gate) return;
  // One post at each end of the gate. The cap sits 0.3 above the foot: for an end at y = 5 the
  // foot is at 5 and the cap at 4.7.
  for (const y of [gate.y0, gate.y1]) {
    const [px, py] = [gate.x, y - 0.3];
    c.beginPath();
    c.arc(px, py + 0.3, 0.44, 0, 2 * Math.PI);
    c.fillStyle = '#43206e';
    c.fill();
    c.beginPath();
    c.arc(px, py, 0.42, 0, 2 * Math.PI);
    const cap = c.createRadialGradient(px - 0.15, py - 0.18, 0.04, px, py, 0.42);
    c.fillStyle = withStops(cap, { 0: '#fff6c8', 0.4: '#ffd23f', 1: '#b97c10' });
    c.fill();
  }
}

export const bakeCourse = (layout: Layout, hole: Hole, holeIx: number): HTMLCanvasElement =>
  picture(
    layout.W,
    layout.H,
    (c) => {
      // Each hole gets its own seed, 13 for the first and 990 for the second, so the scenery
      // differs between holes and stays put when a hole is painted again.
      const random = rng(holeIx * 977 + 13);
      paintPark(c, layout, random);
      paintTrees(c, layout, hole, random);
      // From here a field point x lands on pixel `ox + x * k`. The park and the trees are measured
      // in pixels and must be painted before this.
      c.translate(layout.ox, layout.oy);
      c.scale(layout.k, layout.k);
      paintGreen(c, hole, random);
      paintTeeAndCup(c, hole);
      // The rails come after the green to cover its edge, and the mill house and posts after the
      // rails to stand in front of them.
      paintRails(c, hole);
      if (hole.mill) drawMillHouse(c, hole.mill);
      paintPosts(c, hole);
    },
    undefined,
    false,
  );
