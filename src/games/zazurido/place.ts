// The front of a jukebox: walnut, chrome, an arch of glass tubes, paper cards and speaker slats. All of it is painted
// once for each size of the window.
import { rng } from '../base/chance.ts';
import { downward, type Stops, sideways, withStops } from '../base/gradients.ts';
import { castShadow, picture } from '../base/pictures.ts';
import type { Rect } from '../kit/input.ts';
import { cutPlank, plankOf } from '../shared/paint/grain.ts';
import { type Layout, onArch, railOf } from './layout.ts';

type Context = CanvasRenderingContext2D;

/** Warm metal, as it mirrors a room: light from above, the dark floor, and light again below. */
const CHROME: Stops = {
  0: '#fff7e6',
  0.16: '#d8c3a0',
  0.36: '#7a5f44',
  0.5: '#e8d8bb',
  0.66: '#b89d78',
  0.86: '#5e452f',
  1: '#cdb791',
};
/**
 * The light start is short, so a card is nearly white at its upper edge and yellows slowly towards
 * its foot.
 */
const PAPER: Stops = { 0: '#fffdf6', 0.3: '#fff8e8', 1: '#efd9a8' };

/** Veneer from one trunk, opened like a book: the right half mirrors the left one. */
function paintWood(c: Context, { W, H, cx, cy, ro }: Layout): void {
  // Each half is a pixel wider than half the window, so the two overlap at the middle and leave no
  // seam. For W = 1920 the left one covers 0 to 961 and its mirror image 959 to 1920.
  const half = picture(
    W / 2 + 1,
    H,
    (p) => {
      // The seed is fixed, so the wood keeps its grain when a new size of window has it painted
      // again.
      const random = rng(19);
      cutPlank(p, plankOf({ light: '#64301c', dark: '#240e07' }, 8), [0, 0, W / 2 + 1, H], () => 0.3, true);
      // Fibres, finer than the plank has them: they bend together, as they grew.
      for (let fibre = 0; fibre < W / 3; fibre += 1) {
        // Fibres may start up to 30 pixels beyond either side. None is pulled aside by more than
        // 26, so the edges get their share of fibres that bend inwards.
        const x = random() * (W / 2 + 60) - 30;
        // The bend depends on x alone, with no chance in it: neighbours get almost the same one,
        // and so they run side by side instead of crossing.
        const bend = 26 * Math.sin(x / 90);
        const from = random() * H - 0.2 * H;
        const to = from + (0.15 + 0.6 * random()) * H;
        p.beginPath();
        p.moveTo(x, from);
        p.quadraticCurveTo(x + bend, (from + to) / 2, x + 8 * Math.sin(x / 40), to);
        p.lineWidth = 0.6 + 1.6 * random();
        p.strokeStyle =
          random() < 0.6
            ? `rgba(18,5,2,${0.1 + 0.3 * random()})`
            : `rgba(190,96,52,${0.05 + 0.13 * random()})`;
        p.stroke();
      }
    },
    undefined,
    false,
  );
  c.drawImage(half, 0, 0, W / 2 + 1, H);
  c.save();
  // Flipped about the right edge: the picture's left side lands on W and its right side on W / 2 -
  // 1, just past the middle.
  c.translate(W, 0);
  c.scale(-1, 1);
  c.drawImage(half, 0, 0, W / 2 + 1, H);
  c.restore();
  // Lamps light the middle; the corners lie in the dark.
  const light = c.createRadialGradient(cx, cy, 0.8 * ro, cx, cy, 0.62 * Math.hypot(W, H));
  c.fillStyle = withStops(light, {
    0: 'rgba(120,52,24,0.28)',
    0.45: 'rgba(40,14,6,0.12)',
    1: 'rgba(12,3,1,0.72)',
  });
  c.fillRect(0, 0, W, H);
}

/** Slats of brass before a dark cloth, under a rail. */
function paintSpeaker(c: Context, { x, y, w, h }: Rect, slat: number): void {
  // The first and the last slat are centred on the edges, so half of each sticks out and has to be
  // clipped.
  c.save();
  c.beginPath();
  c.rect(x, y, w, h);
  c.clip();
  c.fillStyle = downward(c, y, y + h, { 0: '#120703', 1: '#070201' });
  c.fillRect(x, y, w, h);
  // A whole number of gaps fills the width, and only their size gives way. For w = 100 and slat =
  // 7 there are 14 gaps of 7.14 and 15 slats, each still 4.2 wide.
  const count = Math.round(w / slat);
  for (let index = 0; index <= count; index += 1) {
    const left = x + (index * w) / count - 0.3 * slat;
    c.fillStyle = sideways(c, left, left + 0.6 * slat, {
      0: '#2a1a0e',
      0.35: '#8f7350',
      0.5: '#c2a67c',
      0.7: '#5b4229',
      1: '#1b0e06',
    });
    c.fillRect(left, y, 0.6 * slat, h);
  }
  c.fillStyle = downward(c, y, y + h, {
    0: 'rgba(6,2,0,0.75)',
    0.25: 'rgba(6,2,0,0.25)',
    1: 'rgba(6,2,0,0.7)',
  });
  c.fillRect(x, y, w, h);
  c.restore();
  // The rail lies above the box and juts out at both sides, so it can be painted only after the
  // clip is gone.
  const rail = 0.95 * slat;
  Kit.roundRect(c, x - rail, y - rail, w + 2 * rail, rail, rail / 2);
  c.fillStyle = downward(c, y - rail, y, CHROME);
  castShadow(c, 'rgba(0,0,0,0.7)', 12, 6);
  c.fill();
  // A shadow stays set on the context and would fall from whatever is painted next. No restore
  // follows here, so it is switched off by hand.
  c.shadowColor = 'transparent';
}

/**
 * Only lays the path, and the caller strokes it. The legs end 20 pixels below the window, where
 * their cut ends are out of sight.
 */
function archPath(c: Context, { cx, cy, H }: Layout, r: number): void {
  c.beginPath();
  c.moveTo(cx - r, H + 20);
  c.lineTo(cx - r, cy);
  c.arc(cx, cy, r, Math.PI, 2 * Math.PI);
  c.lineTo(cx + r, H + 20);
}

/** Strokes along the arch, each narrower than the last: so a flat line gets a round body. */
function paintBody(c: Context, layout: Layout, from: number, to: number, colours: readonly string[]): void {
  for (const [index, colour] of colours.entries()) {
    archPath(c, layout, layout.arch.r);
    c.lineWidth = from + ((to - from) * index) / colours.length;
    c.strokeStyle = colour;
    c.stroke();
  }
}

/**
 * From the outer edge inwards: dark, bright, dark. The glass then covers the middle, so a rounded
 * rail is left on both sides of it.
 */
const RAIL = [
  '#160a05',
  '#4a3422',
  '#8b7152',
  '#cdb691',
  '#f3e5c9',
  '#cbb38d',
  '#8a7050',
  '#4d3623',
  '#1a0c06',
];
const GLASS = [
  '#2c0b03',
  '#4a1505',
  '#6b2308',
  '#84300c',
  '#9a3c10',
  '#ad4714',
  '#bd5218',
  '#c95b1c',
  '#d26321',
  '#d86a26',
];
/** Where bands of chrome hold the tube, as shares of the way from its foot to the crown. */
const BANDS = { wide: [0.075, 0.33, 0.63, 0.8], tall: [0.08, 0.3, 0.56, 0.78] };

function paintArch(c: Context, layout: Layout): void {
  const { arch, wide } = layout;
  const { r, w } = arch;
  const rail = railOf(arch);
  c.save();
  // Only this widest stroke casts a shadow. It is restored before the layers follow, or each of
  // them would darken the one below.
  castShadow(c, 'rgba(0,0,0,0.7)', 0.35 * w, 0.1 * w);
  paintBody(c, layout, w + 2 * rail, w + 2 * rail, ['#160a05']);
  c.restore();
  paintBody(c, layout, w + 2 * rail, w, RAIL);
  paintBody(c, layout, w, 0.2 * w, GLASS);
  // What the room mirrors in the glass: a broad light outside, a thin one inside.
  for (const [away, wide, colour] of [
    [0.02, 0.16, 'rgba(255,160,80,0.3)'],
    [0.25, 0.12, 'rgba(255,196,130,0.5)'],
    [0.27, 0.04, 'rgba(255,240,215,0.8)'],
    [-0.31, 0.06, 'rgba(255,170,100,0.35)'],
  ] as const) {
    // Shares of the tube's width from its centre line, positive ones outside: for w = 100 the thin
    // bright line runs 27 beyond r, upon the broader one at 25.
    archPath(c, layout, r + away * w);
    c.lineWidth = wide * w;
    c.strokeStyle = colour;
    c.stroke();
  }
  // A band overhangs the rails by a quarter of a rail at each end, so it seems to clasp them.
  const [long, high] = [w + 2.5 * rail, 0.28 * w];
  for (const side of [-1, 1]) {
    for (const share of BANDS[wide ? 'wide' : 'tall']) {
      const { x, y } = onArch(layout, side, share);
      // A point slightly further on gives the direction of the tube. The quarter turn then lays
      // the band across it: on a leg that rises straight up, -90 + 90 degrees leaves the band
      // level.
      const next = onArch(layout, side, share + 0.001);
      c.save();
      c.translate(x, y);
      c.rotate(Math.atan2(next.y - y, next.x - x) + Math.PI / 2);
      Kit.roundRect(c, -long / 2, -high / 2, long, high, 0.25 * high);
      c.fillStyle = downward(c, -high / 2, high / 2, {
        0: '#6d543a',
        0.25: '#f6ead2',
        0.5: '#c4ab84',
        0.8: '#6a5036',
        1: '#332012',
      });
      castShadow(c, 'rgba(0,0,0,0.6)', 0.14 * w, 0.05 * w);
      c.fill();
      c.shadowColor = 'transparent';
      c.restore();
    }
  }
}

/** A frame of chrome, with `inside` in it. */
function paintFramed(c: Context, { x, y, w, h }: Rect, r: number, rim: number, inside: CanvasGradient): void {
  Kit.roundRect(c, x, y, w, h, r);
  c.fillStyle = withStops(c.createLinearGradient(x, y, x + 0.45 * w, y + 1.25 * h), CHROME);
  castShadow(c, 'rgba(0,0,0,0.72)', 2 * rim, 0.8 * rim);
  c.fill();
  c.shadowColor = 'transparent';
  Kit.roundRect(c, x + 1, y + 1, w - 2, h - 2, r - 1);
  c.lineWidth = 1.5;
  c.strokeStyle = downward(c, y, y + h, { 0: 'rgba(255,255,255,0.9)', 1: 'rgba(40,22,10,0.8)' });
  c.stroke();
  Kit.roundRect(c, x + 0.72 * rim, y + 0.72 * rim, w - 1.44 * rim, h - 1.44 * rim, r - 0.72 * rim);
  c.fillStyle = '#2a1108';
  c.fill();
  Kit.roundRect(c, x + rim, y + rim, w - 2 * rim, h - 2 * rim, r - rim);
  c.fillStyle = inside;
  c.fill();
}

function paintCard(c: Context, card: Rect, u: number): void {
  const { x, y, w, h } = card;
  const rim = 0.28 * u;
  paintFramed(c, card, 0.5 * u, rim, downward(c, y, y + h, PAPER));
  c.save();
  // The same shape as the inside of the frame: 0.5 u less the rim of 0.28 u is a radius of 0.22 u.
  // Change them together, or the glare spills onto the chrome.
  Kit.roundRect(c, x + rim, y + rim, w - 2 * rim, h - 2 * rim, 0.22 * u);
  c.clip();
  // The paper lies behind glass, under the frame's edge.
  c.fillStyle = downward(c, y + rim, y + rim + 0.6 * u, { 0: 'rgba(80,40,15,0.42)', 1: 'rgba(80,40,15,0)' });
  c.fillRect(x, y, w, h);
  c.beginPath();
  for (const [across, down] of [
    [0.62, 0],
    [1, 0],
    [1, 1],
    [0.36, 1],
  ] as const)
    c.lineTo(x + across * w, y + down * h);
  c.fillStyle = 'rgba(255,255,255,0.2)';
  c.fill();
  c.restore();
}

/** The ring in which the pads sit. */
function paintRing(c: Context, { cx, cy, ro }: Layout): void {
  const disc = (r: number) => {
    c.beginPath();
    c.arc(cx, cy, r, 0, 2 * Math.PI);
  };
  disc(1.09 * ro);
  // Starts at the top, and the first and last colours are equal, so the turn closes without a
  // visible edge.
  const turned = c.createConicGradient(-0.5 * Math.PI, cx, cy);
  c.fillStyle = withStops(turned, {
    0: '#d9c6a4',
    0.07: '#fff7e6',
    0.14: '#8d7354',
    0.22: '#cdb793',
    0.27: '#fff4dc',
    0.33: '#6f5439',
    0.42: '#e9dabc',
    0.5: '#b89e79',
    0.58: '#f3e7cc',
    0.66: '#7a5f43',
    0.75: '#efe2c7',
    0.8: '#9d8361',
    0.9: '#fff7e6',
    0.95: '#8a7051',
    1: '#d9c6a4',
  });
  castShadow(c, 'rgba(0,0,0,0.8)', 0.1 * ro, 0.04 * ro);
  c.fill();
  c.shadowColor = 'transparent';
  for (const [r, width, upper, lower] of [
    [1.085, 0.008, 'rgba(255,255,255,0.95)', 'rgba(50,28,12,0.9)'],
    [1.058, 0.006, 'rgba(60,36,18,0.5)', 'rgba(255,250,235,0.6)'],
    [1.028, 0.012, 'rgba(40,22,10,0.95)', 'rgba(255,240,210,0.85)'],
  ] as const) {
    disc(r * ro);
    c.lineWidth = width * ro;
    c.strokeStyle = downward(c, cy - ro, cy + ro, { 0: upper, 1: lower });
    c.stroke();
  }
  // Meets the inner edge of the last line exactly: 1.028 less half of 0.012 is 1.022.
  disc(1.022 * ro);
  const well = c.createRadialGradient(cx, cy, 0.4 * ro, cx, cy, 1.02 * ro);
  c.fillStyle = withStops(well, { 0: '#14100f', 0.8: '#0a0706', 1: '#000' });
  c.fill();
}

/**
 * Goes from back to front, as each part covers some of those before it: the arch hides the wood,
 * and the ring hides the middle of the shadow.
 */
export function paintPlace(c: Context, layout: Layout): void {
  const { W, H, cx, cy, ro, u, arch, cards, status, wide } = layout;
  paintWood(c, layout);
  // Half the space between the legs, inside the rails: r = 400, a tube of 60 and rails of 10 leave
  // 360.
  const foot = arch.r - arch.w / 2 - railOf(arch);
  if (wide) {
    const w = Math.min(W / 2 - arch.r - arch.w / 2 - railOf(arch) - 0.9 * u, 0.2 * W);
    // Clear of the pace card, if there is one, with room for the rail above the slats; otherwise
    // it starts at 0.805 of the height.
    const y = Math.max(0.805 * H, (cards.pace?.y ?? 0) + (cards.pace?.h ?? 0) + 1.3 * u);
    paintSpeaker(c, { x: 0, y, w, h: H - y }, 0.52 * u);
    paintSpeaker(c, { x: W - w, y, w, h: H - y }, 0.52 * u);
  } else {
    const y = status.y + status.h + 1.8 * u;
    paintSpeaker(c, { x: cx - foot + u, y, w: 2 * foot - 2 * u, h: H - y }, 0.7 * u);
  }
  paintArch(c, layout);
  // The wheel stands out from the wood, which lies in its shadow.
  const shadow = c.createRadialGradient(cx, cy + 0.05 * ro, ro, cx, cy + 0.05 * ro, 1.17 * ro);
  c.fillStyle = withStops(shadow, { 0: 'rgba(0,0,0,0.75)', 1: 'rgba(0,0,0,0)' });
  c.fillRect(0, 0, W, H);
  paintRing(c, layout);
  // A card that the layout does without must be absent from `cards`, not present as undefined,
  // since every value is painted.
  for (const card of Object.values(cards)) paintCard(c, card, u);
  const { y, h } = status;
  paintFramed(
    c,
    status,
    h / 2,
    0.26 * u,
    downward(c, y, y + h, { 0: '#050202', 0.7: '#150a07', 1: '#2a140c' }),
  );
}
