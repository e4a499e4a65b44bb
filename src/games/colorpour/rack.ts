// The tubes on the play screen, as the board has them and as they are lifted, refused and poured.
import { now } from '../base/clock.ts';
import { withStops } from '../base/gradients.ts';
import { copy, pictures } from '../base/pictures.ts';
import type { Point } from '../kit/input.ts';
import { shiver } from '../shared/paint/motion.ts';
import { drawTube } from './glass.ts';
import { drawPour, withArriving } from './pouring.ts';
import type { Round } from './round.ts';
import { full } from './rules.ts';
import { drawSeal, drawSealLight, drawSparks } from './seal.ts';
import { drawCat } from './shop/cat.ts';
import { catPlace } from './shop/shop.ts';

type Context = CanvasRenderingContext2D;

const baked = pictures(30);

/** On the shelf: the shadow of a tube's foot, and the light that falls through its lowest layer. */
function drawFoot(c: Context, x: number, y: number, tw: number, colour: string | undefined): void {
  const [w, h] = [2.3 * tw, 0.5 * tw];
  const made = baked.get(`foot ${colour}`, w, h, (p) => {
    p.translate(w / 2, h / 2);
    p.scale(w / 2, h / 2);
    if (colour) {
      const light = p.createRadialGradient(0, 0, 0, 0, 0, 1);
      p.fillStyle = withStops(light, {
        0: Kit.rgba(colour, 0.8),
        0.5: Kit.rgba(colour, 0.34),
        1: Kit.rgba(colour, 0),
      });
      p.fillRect(-1, -1, 2, 2);
    }
    const shadow = p.createRadialGradient(0, 0, 0, 0, 0, 0.42);
    p.fillStyle = withStops(shadow, { 0: 'rgba(18,6,2,0.85)', 0.6: 'rgba(18,6,2,0.7)', 1: 'rgba(18,6,2,0)' });
    p.fillRect(-1, -1, 2, 2);
  });
  copy(c, made, x - w / 2, y - h / 2);
}

/** After a win the stars flash one after the other, from left to right. */
const flashOf = (winAt: number | undefined, x: number): number =>
  winAt === undefined ? 0 : Math.sin(Math.PI * Kit.clamp((now() - winAt - (0.5 * x) / Kit.W) / 0.35, 0, 1));

/** What the cat looks at: where the liquid goes, or the tube that was lifted. */
function gazeOf({ pour, lifted, layout: { tubes, th } }: Readonly<Round>): Point | undefined {
  const tube = tubes[pour ? pour.to : lifted];
  return tube && { x: tube.x, y: tube.y + 0.3 * th };
}

export function drawRack(c: Context, round: Readonly<Round>): void {
  const { game, layers, layout, lifted, lifts, pour, refused, sealed, win } = round;
  const { tubes, tw, th } = layout;
  const cat = catPlace(layout);
  if (cat) drawCat(c, { ...cat, eyes: gazeOf(round), joyAt: win?.at });
  for (const [index, { x, y }] of tubes.entries()) {
    const isUp = index === pour?.from || (lifts[index] ?? 0) > 0.5;
    if (!isUp) drawFoot(c, x, y + th, tw, layers[index]![0]?.colour);
  }
  for (const [index, tube] of tubes.entries()) {
    if (index === pour?.from) continue;
    const x = tube.x + (index === refused.tube ? shiver(now() - refused.at) : 0);
    const y = tube.y - 0.14 * th * (lifts[index] ?? 0);
    const colour = layers[index]![0]?.colour;
    const since = sealed[index] ?? Number.NEGATIVE_INFINITY;
    const seal = full(game.tubes[index]!) && colour;
    const parts = { x, y, shape: layout, colour: colour ?? '', since, flash: flashOf(win?.at, x) };
    if (seal) drawSealLight(c, parts);
    drawTube(c, x, y, layout, {
      layers: index === pour?.to ? withArriving(pour, layers[index]!) : layers[index]!,
      isGold: index === lifted,
    });
    if (seal) drawSeal(c, parts);
  }
  if (pour) drawPour(c, pour, layout, layers[pour.from]!);
  drawSparks(c);
}

export function drawCursor(c: Context, { layout: { tubes, tw, th }, cursor }: Readonly<Round>): void {
  const tube = tubes[cursor];
  if (!tube) return;
  const w = Math.max(9, 0.24 * tw);
  const y = tube.y + th + 0.13 * tw + 3 * Math.sin(5 * now());
  c.beginPath();
  c.moveTo(tube.x, y);
  c.lineTo(tube.x + w, y + 1.2 * w);
  c.lineTo(tube.x - w, y + 1.2 * w);
  c.closePath();
  c.lineJoin = 'round';
  c.lineWidth = 6;
  c.strokeStyle = 'rgba(30,12,0,0.85)';
  c.stroke();
  c.fillStyle = '#ffd23f';
  c.fill();
}
