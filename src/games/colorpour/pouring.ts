// One pour, from the moment it was chosen until the tube stands again.

import { COLORS, drawLeaning, drawStream, type Layer, type Tilt } from './glass.ts';
import type { Layout } from './layout.ts';
import { amount, CAP, type Game } from './rules.ts';

const TRAVEL_S = 0.3;
const BACK_S = 0.28;

export interface Pour {
  from: number;
  to: number;
  count: number;
  colour: string;
  /** Seconds since the start. */
  t: number;
  /** Seconds that the liquid flows. */
  flows: number;
  /** Units in the source and in the target before it. */
  before: number;
  target: number;
}

export function startPour(game: Game, from: number, to: number): Pour {
  const count = amount(game, from, to);
  const source = game.tubes[from]!;
  return {
    from,
    to,
    count,
    colour: COLORS[source.at(-1)!]!,
    t: 0,
    flows: 0.16 + 0.12 * count,
    before: source.length,
    target: game.tubes[to]!.length,
  };
}

/** True once the tube stands again. `commit` is called when the liquid has arrived. */
export function stepPour(pour: Pour, dt: number, commit: (pour: Pour) => void): boolean {
  const { t, flows } = pour;
  pour.t += dt;
  const passes = (moment: number) => t < moment && pour.t >= moment;
  if (passes(TRAVEL_S)) Kit.sfx.pour(flows);
  if (passes(TRAVEL_S + flows)) commit(pour);
  return pour.t >= TRAVEL_S + flows + BACK_S;
}

/** From then on the board has the liquid where it went. */
const isDone = ({ t, flows }: Pour) => t >= TRAVEL_S + flows;
/** The share of the liquid that has gone over. */
const progress = ({ t, flows }: Pour) => Kit.clamp((t - TRAVEL_S) / flows, 0, 1);

/** What the target holds with the liquid that has reached it, until the pour counts. */
export function withArriving(pour: Pour, layers: readonly Layer[]): readonly Layer[] {
  const units = pour.count * progress(pour);
  if (isDone(pour) || units <= 0) return layers;
  const { colour } = pour;
  const own = layers.at(-1)?.units ?? 0;
  return [...layers.slice(0, -1), { colour, units: own + units }];
}

/** How far the tube is from its place: 0 at rest, 1 over the target. */
function reach({ t, flows }: Pour): number {
  const back = t - TRAVEL_S - flows;
  return Kit.ease.inOut(Kit.clamp(back > 0 ? 1 - back / BACK_S : t / TRAVEL_S, 0, 1));
}

/** Draws the tube that pours and the stream from it. `layers` is what the source holds on the board. */
export function drawPour(
  c: CanvasRenderingContext2D,
  pour: Pour,
  layout: Layout,
  layers: readonly Layer[],
): void {
  const { tw, th, unit } = layout;
  const [source, target] = [layout.tubes[pour.from]!, layout.tubes[pour.to]!];
  const side = target.x >= source.x ? 1 : -1;
  const k = reach(pour);
  const x = Kit.lerp(source.x + (side * tw) / 2, target.x - side * 0.12 * tw, k);
  const y = Kit.lerp(source.y - 0.14 * th, target.y - 0.3 * th, k);
  const most = Kit.lerp(1.45, 1, pour.before / CAP);
  const tilt: Tilt = { angle: side * most * k, side, rise: k };

  const p = progress(pour);
  const gone = isDone(pour) ? 0 : pour.count * p;
  const left = [...layers];
  const last = left.pop();
  if (last && last.units - gone > 0.001) left.push({ ...last, units: last.units - gone });

  if (p > 0 && !isDone(pour)) {
    const swell = Math.min(1, p / 0.15, (1 - p) / 0.15);
    const surface = target.y + th - (pour.target + pour.count * p) * unit;
    drawStream(
      c,
      { lip: x, x: target.x, top: y, bottom: surface, w: 0.16 * tw * swell, colour: pour.colour },
      pour.t,
    );
  }
  drawLeaning(c, x, y, layout, { layers: left, isGold: true }, tilt);
}
