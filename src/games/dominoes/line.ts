// The line on the cloth: it glides to its new size when a tile is laid, its ends show their numbers on brass, and a tile
// that comes down hard is felt by its neighbours.

import { now } from '../base/clock.ts';
import { withStops } from '../base/gradients.ts';
import { castShadow, copy, pictures } from '../base/pictures.ts';
import type { Family } from '../shared/family/family.ts';
import { write } from '../shared/paint/texts.ts';
import { layout } from './layout.ts';
import type { MatchPlay } from './match.ts';
import { centreOf, linePlaces, nextPlace, type Place, signPlace } from './places.ts';
import { type End, endValue, fitsAt } from './rules.ts';
import { DOT_COLOURS, drawTile } from './tiles.ts';

/**
 * Draws the row of laid tiles, and on top of it the effects and hints that belong to it.
 * `placesNow` compares the line with what was last shown and, when one tile has been added, lets
 * the others glide from where they were. That memory, `shown`, lives in the module, as do the
 * values on the end signs, so there is one line at a time. `drawLine` must run `placesNow` first,
 * since it then reads the resting places from `shown.to` by the same index.
 */
type Context = CanvasRenderingContext2D;

const GLIDE_S = 0.4;
const IMPACT_S = 0.5;
const FLIP_S = 0.3;
/** From tile to tile when somebody goes out. */
const RUN_S = 0.07;
const FITS = '#7dffb0';

/** Tiles never quite touch: a share of their long side. */
const GAP = 0.011;

interface Shown extends Place {
  /** From the middle: −1 is the first tile to its left. */
  step: number;
}

// ---- Gliding ----

let shown: { look: string; at: number; from: ReadonlyMap<number, Shown>; to: readonly Shown[] } = {
  look: '',
  at: 0,
  from: new Map(),
  to: [],
};

const glideK = () => Kit.ease.inOut(Kit.clamp((now() - shown.at) / GLIDE_S, 0, 1));

/** A place on its way, its middle and its size. */
function between(to: Shown, k: number): Shown {
  // A tile without an earlier place, such as the one just laid, stands at its resting place at
  // once.
  const from = shown.from.get(to.step);
  if (!from || k >= 1) return to;
  const [a, b] = [centreOf(from), centreOf(to)];
  // Long sides are compared, not widths, so this also holds when a tile has turned at a corner.
  // From 200 to 150, halfway: 175 / 150, about 1.17 times the final size. The tile takes its new
  // direction at once; only middle and size glide.
  const scale = Kit.lerp(Math.max(from.w, from.h), Math.max(to.w, to.h), k) / Math.max(to.w, to.h);
  const [w, h] = [to.w * scale, to.h * scale];
  return { ...to, x: Kit.lerp(a.x, b.x, k) - w / 2, y: Kit.lerp(a.y, b.y, k) - h / 2, w, h };
}

function placesNow({ match }: MatchPlay): readonly Shown[] {
  const { first, arms } = match.line;
  const { cloth } = layout();
  // A short key for the line: it changes when an arm grows, when another first tile lies there and
  // when the cloth changes width.
  const look = `${first?.a} ${first?.b} ${arms[0].length} ${arms[1].length} ${cloth.w}`;
  if (look !== shown.look) {
    // Taken while `shown` still holds the old line. A tile laid in the middle of a glide therefore
    // starts the next glide from where things stand now, without a jump.
    const before = shown.to.map((place) => between(place, glideK()));
    const places = linePlaces(match.line);
    // Steps count outwards from the first tile, negative in one arm and positive in the other. A
    // tile keeps its step while the line grows, which is how its earlier place is found again.
    const to = [
      ...(places.first ? [{ ...places.first, step: 0 }] : []),
      ...places.arms[0].map((place, index) => ({ ...place, step: -index - 1 })),
      ...places.arms[1].map((place, index) => ({ ...place, step: index + 1 })),
    ];
    // Only a line that is exactly one tile longer glides. A new round or another layout starts
    // with no earlier places and appears at rest.
    const isNew = to.length !== before.length + 1;
    shown = { look, at: now(), from: new Map(isNew ? [] : before.map((place) => [place.step, place])), to };
  }
  const k = glideK();
  return k < 1 ? shown.to.map((place) => between(place, k)) : shown.to;
}

/** A tile of the line at its place; one that glides is stretched from the size at which it will rest. */
function drawLaid(c: Context, place: Place, resting: Place): void {
  const gap = GAP * Math.max(resting.w, resting.h);
  const [w, h] = [resting.w - gap, resting.h - gap];
  // One side is enough, because `between` scales width and height alike.
  const scale = place.w / resting.w;
  if (scale === 1) {
    drawTile(c, place.x + gap / 2, place.y + gap / 2, w, h, place);
    return;
  }
  c.save();
  c.translate(place.x + place.w / 2, place.y + place.h / 2);
  c.scale(scale, scale);
  drawTile(c, -w / 2, -h / 2, w, h, place);
  c.restore();
}

// ---- Light ----

const kept = pictures(40);

/** A frame of light round a place, or only its glow. */
export function drawHalo(
  c: Context,
  { x, y, w, h }: Place | Omit<Place, 'first' | 'second'>,
  colour: string,
  isSoft = false,
): void {
  const room = 44;
  // The light is painted into a kept picture and copied from there. Colour and softness are part
  // of the key, so the two kinds don't get mixed up.
  const made = kept.get(`halo ${colour} ${isSoft}`, w + 2 * room, h + 2 * room, (p) => {
    const r = 0.12 * Math.min(w, h) + 7;
    Kit.roundRect(p, room - 7, room - 7, w + 14, h + 16, r);
    castShadow(p, colour, isSoft ? 36 : 26);
    if (isSoft) {
      p.fillStyle = Kit.rgba(colour, 0.5);
      // Filling twice lays the half-clear colour and its shadow down twice, for a denser glow; the
      // stroke below does the same.
      p.fill();
      p.fill();
      return;
    }
    p.lineWidth = 7;
    p.strokeStyle = colour;
    p.stroke();
    p.stroke();
  });
  copy(c, made, x - room, y - room);
}

/** Two rings of light and a little dust, where a tile has come down. */
function drawImpact(c: Context, { x, y, w, h }: Place, age: number): void {
  const k = age / IMPACT_S;
  if (k >= 1) return;
  const out = Kit.ease.out(k);
  c.lineWidth = 0.05 * Math.max(w, h) * (1 - 0.6 * k);
  for (const [far, strength] of [
    [0.16, 0.75],
    [0.32, 0.5],
  ] as const) {
    // With a long side of 200, the rings end about 36 and 68 outside the tile, fading and getting
    // thinner on the way.
    const grown = far * Math.max(w, h) * out + 4;
    c.strokeStyle = `rgba(170,246,210,${strength * (1 - k)})`;
    Kit.roundRect(c, x - grown, y - grown, w + 2 * grown, h + 2 * grown, 0.1 * w + grown);
    c.stroke();
  }
  c.fillStyle = `rgba(236,232,206,${0.75 * (1 - k)})`;
  for (let grain = 0; grain < 16; grain += 1) {
    // Steps of 2.4 radians scatter the 16 grains round the tile without random numbers, so each
    // grain keeps its direction from frame to frame.
    const angle = 2.4 * grain;
    const far = (0.3 + 0.24 * ((grain * 7) % 5) * out) * Math.max(w, h) * 0.7 + 10;
    c.beginPath();
    const [dx, dy] = [Math.cos(angle) * (w / 2 + 0.6 * far), Math.sin(angle) * (h / 2 + 0.5 * far)];
    c.arc(x + w / 2 + dx, y + h / 2 + dy, 3 + ((grain * 5) % 7), 0, 2 * Math.PI);
    c.fill();
  }
}

// ---- The ends ----

const values: { [end in End]: { value: number; at: number } } = {
  0: { value: -1, at: -9 },
  1: { value: -1, at: -9 },
};

const paintSign = (value: number, r: number) => (c: Context) => {
  // The picture leaves 0.3 of the radius free round the disc, for its shadow.
  const side = 2.6 * r;
  c.translate(side / 2, side / 2);
  castShadow(c, 'rgba(0,14,18,0.6)', 0.4 * r, 0.16 * r);
  c.beginPath();
  c.arc(0, 0, r, 0, 2 * Math.PI);
  const brass = c.createLinearGradient(-r, -r, r, r);
  c.fillStyle = withStops(brass, { 0: '#ffeab0', 0.5: '#e9b64c', 1: '#a96f1e' });
  c.fill();
  c.shadowColor = 'transparent';
  c.beginPath();
  c.arc(0, 0, 0.78 * r, 0, 2 * Math.PI);
  c.fillStyle = DOT_COLOURS[value]!;
  c.fill();
  write(c, String(value), 0, 0.05 * r, {
    size: 1.15 * r,
    font: Kit.FONT,
    colour: value ? '#fff' : '#24123a',
  });
};

function drawSign(c: Context, { match }: MatchPlay, end: End, t: number): void {
  const value = endValue(match.line, end);
  const known = values[end];
  // A changed number starts the flip. The disc shows the new number from the first frame on.
  if (known.value !== value) values[end] = { value, at: now() };
  const { x, y, r, isBelow } = signPlace(match.line, end);
  // Width of the turning disc: 1 at the start, 0 after 0.15 s and 1 again at 0.3 s.
  const open = Math.abs(Math.cos(Math.PI * Kit.clamp((now() - values[end].at) / FLIP_S, 0, 1)));
  const bob = 2 * Math.sin(3 * t + 2 * end);
  const side = 2.6 * r;
  const made = kept.get(`sign ${value}`, side, side, paintSign(value, r));
  c.save();
  c.translate(x, y + bob);
  // Never quite zero, as a scale of zero would flatten the canvas transform.
  if (open < 1) c.scale(Math.max(0.05, open), 1);
  copy(c, made, -side / 2, -side / 2);
  c.restore();
  // The point faces the tile: up when the sign stands below it, otherwise down. It bobs along but
  // doesn't take part in the flip.
  const tip = isBelow ? -1 : 1;
  c.fillStyle = '#e9b64c';
  c.beginPath();
  c.moveTo(x - 0.32 * r, y + bob + tip * 1.12 * r);
  c.lineTo(x + 0.32 * r, y + bob + tip * 1.12 * r);
  c.lineTo(x, y + bob + tip * 1.42 * r);
  c.fill();
}

/** The chosen tile at the ends that it fits, as it would lie there. */
function drawGhosts(c: Context, { match }: MatchPlay, t: number): void {
  const tile = match.hands[match.seat]![match.at];
  if (!tile) return;
  const ends = ([0, 1] as const).filter((end) => fitsAt(match.line, tile, end));
  // The end that the player has chosen counts if the tile fits there; otherwise the first that
  // fits. If none fits, the loop has nothing to draw.
  const meant = ends.includes(match.end) ? match.end : ends[0];
  for (const end of ends) {
    const place = nextPlace(match.line, tile, end);
    const isMeant = end === meant;
    c.globalAlpha = isMeant ? 0.74 + 0.18 * Math.sin(6 * t) : 0.34;
    drawLaid(c, place, place);
    c.globalAlpha = 1;
    if (isMeant) {
      drawHalo(c, place, FITS);
      continue;
    }
    c.strokeStyle = 'rgba(240,250,245,0.7)';
    c.lineWidth = 4;
    c.setLineDash([15, 10]);
    Kit.roundRect(c, place.x + 1, place.y - 1, place.w - 2, place.h + 4, 12);
    c.stroke();
    c.setLineDash([]);
  }
}

// ---- All of it ----

/** `isAsked`: a person is choosing now. */
export function drawLine(c: Context, play: MatchPlay, family: Family, isAsked: boolean, t: number): void {
  const { match, isLaying } = play;
  const isOn = family.state === 'play';
  // Runs before the check for an empty line, so that `shown` is emptied too and a new round
  // doesn't glide out of the old one.
  const places = placesNow(play);
  if (!match.line.first) {
    const { x, y } = centreOf(layout().cloth);
    const words = 'The table is empty: any tile can start';
    if (isOn)
      write(c, words, x, y, { size: 40, colour: 'rgba(240,250,240,0.72)', room: layout().cloth.w - 80 });
    return;
  }
  const { landed, outcome } = match;
  // Without a landed tile the time counts as over, so there is neither a hop nor an impact.
  const since = landed ? now() - landed.at : IMPACT_S;
  const isOut = match.phase === 'round' && outcome?.out;
  for (const [index, place] of places.entries()) {
    // A tile still on its way is left out of the row, though its place is already kept free.
    if (isLaying(shown.to[index]!)) continue;
    const away = landed ? Math.abs(place.step - landed.step) : 9;
    // Only the direct neighbours hop, by at most 3, within a quarter of a second.
    const hop = away === 1 && since < 0.25 ? 3 * Math.sin((Math.PI * since) / 0.25) : 0;
    drawLaid(c, hop ? { ...place, y: place.y - hop } : place, shown.to[index]!);
    // Somebody has gone out: light runs through the line, from the last tile on.
    const lit = isOut ? 1 - Math.abs(since - RUN_S * (away + 1)) / 0.3 : 0;
    // The light peaks 0.07 s later with each tile and takes 0.3 s to rise and to fade: four tiles
    // away, it peaks at 0.35 s.
    if (lit > 0) {
      c.globalAlpha = lit;
      drawHalo(c, shown.to[index]!, '#ffe08a');
      c.globalAlpha = 1;
    }
  }
  const last = landed && places.find(({ step }) => step === landed.step);
  if (last && since < IMPACT_S) drawImpact(c, last, since);
  // No signs after the round, nor while the first tile is still being laid.
  if (!isOn || match.phase === 'round' || places.length === 0 || isLaying(shown.to[0]!)) return;
  for (const end of [0, 1] as const) drawSign(c, play, end, t);
  if (isAsked) drawGhosts(c, play, t);
}

const SAMPLES = [
  [6, 6],
  [6, 3],
  [3, 1],
  [1, 5],
  [5, 5],
  [5, 2],
] as const;

/** Behind the menu. */
export function drawSamples(c: Context): void {
  const { cloth } = layout();
  const { x, y } = centreOf(cloth);
  const long = Math.min(200, cloth.w / 6);
  const width = (first: number, second: number) => (first === second ? long / 2 : long);
  // Doubles stand upright and take half the width. With 200 for a long side the row is 2 × 100 + 4
  // × 200 = 1000 wide, so it starts 500 left of the middle.
  let left = x - SAMPLES.reduce((sum, [first, second]) => sum + width(first, second), 0) / 2;
  for (const [first, second] of SAMPLES) {
    const w = width(first, second);
    // 1.5 long sides less the width gives the height: 100 for a lying tile of 200, and 200 for an
    // upright double of 100.
    const place = { x: left, y: y - (1.5 * long - w) / 2, w, h: 1.5 * long - w, first, second };
    drawLaid(c, place, place);
    left += w;
  }
}
