// The garden round the maze at midnight, and the maze in it: one picture for each level, painted before it is needed.
import { rng } from '../../base/chance.ts';
import { withStops } from '../../base/gradients.ts';
import { copy, picture } from '../../base/pictures.ts';
import type { Layout } from '../layout.ts';
import { HOME } from '../maze.ts';
import { slabRects } from '../side.ts';
import { BLOSSOM, type Hedge, hedgeOf, mazePicture } from './hedges.ts';
import { crown, flower, leaf } from './plants.ts';
import { paintSlab } from './slabs.ts';

type Context = CanvasRenderingContext2D;

/** Beyond the canvas on every side, so that a shake shows no edge. */
const OVERHANG = 20;
/** Seconds until a new hedge has spread from the vault to the corners. */
const SPREAD_S = 1.1;

function paintLawn(c: Context, W: number, H: number, u: number): void {
  c.fillStyle = withStops(c.createLinearGradient(0, 0, W, H), { 0: '#245560', 0.5: '#16404f', 1: '#0c1d40' });
  c.fillRect(0, 0, W, H);
  // Mown in stripes.
  c.save();
  c.transform(1, 0, -0.55, 1, 0, 0);
  c.fillStyle = 'rgba(120,214,190,0.09)';
  for (let x = 0; x < W + 0.6 * H; x += 230 * u) c.fillRect(x, 0, 115 * u, H);
  c.restore();
  const random = rng(8);
  const blades = Math.round((W * H) / (900 * u * u));
  for (let blade = 0; blade < blades; blade += 1) {
    const tone = random() < 0.5 ? 'rgba(6,30,44,0.4)' : 'rgba(120,200,180,0.2)';
    leaf(c, random() * W, random() * H, (3 + 3 * random()) * u, 1.9 + 0.9 * random(), tone);
  }
}

function paintGarden(c: Context, { W, H, mx, my, mw, mh, wide }: Layout, u: number): void {
  paintLawn(c, W, H, u);
  const random = rng(19);
  // Daisies in groups, mostly where nothing stands.
  for (let group = 0; group < 26; group += 1) {
    const [x, y] = [random() * W, random() * H];
    for (let one = 2 + Math.floor(6 * random()); one > 0; one -= 1) {
      const off = () => 74 * u * (random() - 0.5);
      flower(c, x + off(), y + 0.7 * off(), (7 + 4 * random()) * u, 6 * random(), '#cfdbe6');
    }
  }
  const tree = (x: number, y: number, r: number) => crown(c, x, y, r * u, u, random);
  if (wide) {
    for (const side of [mx + 0.01 * mw, mx + 0.99 * mw]) {
      tree(side - 34 * u, my - 26 * u, 82);
      tree(side - 34 * u, my + mh + 34 * u, 88);
    }
  }
  tree(0.02 * W, 0.01 * H, 215);
  tree(0.985 * W, 0.0, 190);
  tree(0.015 * W, 0.985 * H, 250);
  tree(0.985 * W, 0.975 * H, 235);
}

/** Pictures of the whole window: of the menu, and of the levels before, now and next. */
const KEPT = 4;

export function openGarden() {
  let layout: Layout;
  let u = 1;
  let lawn: HTMLCanvasElement;
  let blossom: HTMLCanvasElement | undefined;
  const scenes = new Map<string, HTMLCanvasElement>();
  let shown: HTMLCanvasElement | undefined;
  /** What the new hedge spreads over, and how far it has come. */
  let before: HTMLCanvasElement | undefined;
  let spread = 1;

  function whole(paint: (c: Context) => void): HTMLCanvasElement {
    const [w, h] = [layout.W + 2 * OVERHANG, layout.H + 2 * OVERHANG];
    return picture(w, h, paint, undefined, false);
  }

  function paintScene(c: Context, hedge: Hedge, hasSlabs: boolean): void {
    copy(c, lawn, 0, 0);
    c.translate(OVERHANG, OVERHANG);
    const random = rng(33);
    for (const place of hasSlabs ? slabRects(layout) : [])
      paintSlab(c, place, u, random, place.x < layout.W / 2 ? -1 : 1);
    copy(c, mazePicture(layout, hedge), layout.mx - layout.cs, layout.my - layout.cs);
  }

  const nameOf = (level: number, hasSlabs: boolean) => `${hedgeOf(level).top} ${hasSlabs}`;

  function sceneOf(level: number, hasSlabs: boolean): HTMLCanvasElement {
    const key = nameOf(level, hasSlabs);
    const made = scenes.get(key) ?? whole((c) => paintScene(c, hedgeOf(level), hasSlabs));
    scenes.delete(key);
    scenes.set(key, made);
    if (scenes.size > KEPT) scenes.delete(scenes.keys().next().value as string);
    return made;
  }

  return {
    resize(to: Layout): void {
      layout = to;
      u = Math.min(to.cs / 48, 1.6);
      const { W, H, mx, my } = to;
      const around = { W: W + 2 * OVERHANG, H: H + 2 * OVERHANG, mx: mx + OVERHANG, my: my + OVERHANG };
      lawn = whole((c) => paintGarden(c, { ...to, ...around }, u));
      scenes.clear();
      blossom = shown = before = undefined;
    },
    /** Ahead of its level, while nobody steers. A picture is painted when it is copied for the first time. */
    prepare(level: number): void {
      blossom ??= mazePicture(layout, BLOSSOM);
      if (!scenes.has(nameOf(level, true))) picture(1, 1, (c) => copy(c, sceneOf(level, true), 0, 0));
    },
    step(dt: number): void {
      spread = Math.min(1, spread + dt / SPREAD_S);
      if (spread === 1) before = undefined;
    },
    /** The slabs are for the words beside the maze; a new level's hedge grows over the one before it. */
    draw(c: Context, level: number, hasSlabs: boolean, isWhite: boolean): void {
      const scene = sceneOf(level, hasSlabs);
      if (scene !== shown) {
        before = hasSlabs && level > 1 ? shown : undefined;
        spread = before ? 0 : 1;
        shown = scene;
      }
      const { mx, my, cs, mw, mh } = layout;
      copy(c, before ?? scene, -OVERHANG, -OVERHANG);
      if (before) {
        c.save();
        c.beginPath();
        const reach = Math.hypot(mw, mh) * 0.55 * Kit.ease.inOut(spread);
        c.arc(mx + (HOME.x + 0.5) * cs, my + (HOME.y + 0.5) * cs, reach, 0, 2 * Math.PI);
        c.clip();
        copy(c, scene, -OVERHANG, -OVERHANG);
        c.restore();
      }
      if (isWhite && blossom) copy(c, blossom, mx - cs, my - cs);
    },
  };
}
