// The harbour on the night of the lanterns, where the game is played: painted once for each size of the window. Over
// it float the lanterns, and now and then a firework opens far away.
import { rng } from '../../base/chance.ts';
import { now } from '../../base/clock.ts';
import { downward, withStops } from '../../base/gradients.ts';
import { copy, picture, pictures } from '../../base/pictures.ts';
import { LIGHTS, openFireworks } from './fireworks.ts';
import { openLanterns, paintString } from './lanterns.ts';
import { paintBoat, paintHills, paintHouses, paintTower, type Window } from './town.ts';

type Context = CanvasRenderingContext2D;

/** Beyond the canvas on every side, so that a shake shows no edge. */
const OVERHANG = 20;
/** Seconds between two fireworks far away. */
const PAUSE_S = 2.3;

/**
 * Used in two ways: for the window itself, and enlarged by the overhang for the painted picture.
 */
interface Scene {
  W: number;
  H: number;
  /** Where the water begins. */
  horizon: number;
  /** 1 in a window of 1920 × 1080. */
  u: number;
}

/**
 * For example, 1920 × 1080 has its horizon at 777.6, and 1080 × 1920 at 1795.2; `u` is 1 in both,
 * as it depends on the area alone.
 */
function sceneOf(W: number, H: number): Scene {
  // In a tall window the board hides the middle: there the quay lies below the pieces.
  return { W, H, horizon: (W / H > 1.1 ? 0.72 : 0.935) * H, u: Math.sqrt(W * H) / 1440 };
}

function paintSky(c: Context, { W, horizon, u }: Scene): void {
  c.fillStyle = downward(c, 0, horizon, { 0: '#140a36', 0.4: '#2c1360', 0.78: '#5a2272', 1: '#8a347e' });
  c.fillRect(0, 0, W, horizon);
  // A fixed seed, so the stars keep their places relative to the window when the scene is painted
  // again.
  const random = rng(41);
  for (let star = 0; star < 150; star += 1) {
    // The power crowds the stars towards the top, and the factor 0.8 leaves the lowest fifth of
    // the sky without any.
    const [x, y] = [random() * W, random() ** 1.4 * 0.8 * horizon];
    c.fillStyle = `rgba(255,240,255,${0.15 + 0.5 * random() ** 2})`;
    c.beginPath();
    c.arc(x, y, (0.7 + 1.5 * random() ** 3) * u, 0, 2 * Math.PI);
    c.fill();
  }
}

/** Short strokes of light: everywhere a little, and below each window. */
function paintWater(c: Context, { W, H, horizon, u }: Scene, windows: readonly Window[]): void {
  const deep = H - horizon;
  c.fillStyle = downward(c, horizon, H, { 0: '#532677', 0.3: '#361762', 1: '#0d0626' });
  c.fillRect(0, horizon, W, deep);
  const random = rng(5);
  c.lineCap = 'round';
  const stroke = (x: number, y: number, half: number, colour: string, high: number) => {
    c.strokeStyle = colour;
    c.lineWidth = high;
    c.beginPath();
    c.moveTo(x - half, y);
    c.lineTo(x + half, y);
    c.stroke();
  };
  for (let line = 0; line < 420; line += 1) {
    // The power gathers the strokes near the horizon: a random 0.5 lands a third of the way down.
    // Further down they grow longer and paler, which makes the water look deep.
    const down = random() ** 1.6;
    const half = (8 + 34 * random()) * u * (0.5 + down);
    stroke(
      random() * W,
      horizon + down * deep,
      half,
      `rgba(190,120,230,${0.24 * (1 - 0.75 * down)})`,
      2.4 * u,
    );
  }
  for (const { x, w } of windows) {
    // Five to eleven strokes for a window, each fainter than the one above it, ending early where
    // the water does.
    const lines = 5 + Math.floor(7 * random());
    for (let line = 0; line < lines; line += 1) {
      const y = horizon + (6 + 11.5 * line) * u;
      if (y > H) break;
      const half = w * (0.5 + 0.5 * random());
      stroke(x + 8 * u * (random() - 0.5), y, half, `rgba(255,196,140,${0.5 * (1 - line / lines)})`, 3.2 * u);
    }
  }
}

/**
 * Painted from back to front, in the coordinates of the enlarged picture. The houses must come
 * before the water, because they return the windows whose light it reflects.
 */
function paintScene(c: Context, scene: Scene): void {
  const { W, H, horizon, u } = scene;
  const isWide = W / H > 1.1;
  paintSky(c, scene);
  paintHills(c, W, horizon, 0.32 * Math.min(H, W), ['#5b2a80', '#6d2d7c'], 0.6);
  paintHills(c, W, horizon, 0.22 * Math.min(H, W), ['#3d1b66', '#4a1f66'], 3.4);
  paintTower(c, 0.7525 * W, horizon, 1.08 * u);
  const windows = paintHouses(c, W, horizon, u, rng(23));
  paintWater(c, scene, windows);
  // The edge of the quay.
  c.fillStyle = '#120729';
  // The band begins 5 units above the horizon and ends 4 below it, so it covers the seam between
  // houses and water.
  c.fillRect(0, horizon - 5 * u, W, 9 * u);
  c.fillStyle = 'rgba(255,186,120,0.4)';
  c.fillRect(0, horizon - 6 * u, W, 1.6 * u);
  const deep = H - horizon;
  paintBoat(c, 0.075 * W, H - 34 * u, 150 * u);
  paintBoat(c, 0.62 * W, horizon + 0.5 * deep, 130 * u);
  // The picture starts `OVERHANG` above the window, so adding it back measures the height from the
  // window's own upper edge.
  if (isWide) paintString(c, [0.24 * W, 0.72 * W, OVERHANG - 8 * u, 32 * u], 9, 44 * u);
  c.fillStyle = withStops(
    c.createRadialGradient(W / 2, H / 2, 0.35 * W, W / 2, H / 2, 0.75 * Math.max(W, H)),
    {
      0: 'rgba(6,2,22,0)',
      1: 'rgba(6,2,22,0.55)',
    },
  );
  // Last, so that the darkening towards the edges lies over everything painted before.
  c.fillRect(0, 0, W, H);
}

export function openHarbour() {
  const sky = openFireworks();
  const lanterns = openLanterns();
  const mirrors = pictures(8, false);
  let scene = sceneOf(Kit.W, Kit.H);
  // Undefined until the next `draw` has to paint the scene for the current size.
  let place: HTMLCanvasElement | undefined;
  let mirrored: { x: number; r: number; light: number; at: number }[] = [];
  let nextAt = 0;

  /** A firework's light on the water below it. */
  function paintMirror(c: Context, w: number, h: number, colour: string): void {
    const random = rng(9);
    c.lineCap = 'round';
    c.lineWidth = 3 * scene.u;
    for (let line = 0; line < 90; line += 1) {
      const down = random() ** 1.4;
      // Two random numbers added and centred fall mostly near 0, so the light is densest in the
      // middle. It reaches at most 0.42 of the width aside, which keeps the alpha below above
      // zero, and narrows by up to 30 % further down.
      const aside = (random() + random() - 1) * 0.42 * w * (1 - 0.3 * down);
      const half = (0.02 + 0.05 * random()) * w;
      c.strokeStyle = Kit.rgba(colour, 0.75 * (1 - down) * (1 - Math.abs(aside) / (0.5 * w)));
      c.beginPath();
      c.moveTo(w / 2 + aside - half, 3 + down * (h - 6));
      c.lineTo(w / 2 + aside + half, 3 + down * (h - 6));
      c.stroke();
    }
  }

  function drawMirrors(c: Context): void {
    const time = now();
    const { horizon, H } = scene;
    for (const { x, r, light, at } of mirrored) {
      // 1.3 s is the default life of a firework, which `launch` relies on. The two must change
      // together, or the light and its reflection would end apart.
      const k = (time - at) / 1.3;
      // No deeper than the water, so the reflection stays above the window's lower edge.
      const [w, h] = [2 * Math.round(r), Math.round(Math.min(H - horizon, 1.1 * r))];
      const colour = LIGHTS[light % LIGHTS.length]!;
      // Rises over the first sixth of the life, stays full until 0.375 and then fades to nothing.
      // While the firework waits, k is negative and the clamp gives 0.
      c.globalAlpha = Kit.clamp(Math.min(6 * k, 1.6 * (1 - k)), 0, 1);
      copy(
        c,
        mirrors.get(colour, w, h, (p) => paintMirror(p, w, h, colour)),
        x - w / 2,
        horizon,
      );
    }
    c.globalAlpha = 1;
    mirrored = mirrored.filter(({ at }) => time - at < 1.3);
  }

  /** At most two at once, pale, beside the middle of the window. */
  function launchFarAway(): void {
    const { W, H, u } = scene;
    const time = now();
    // `nextAt` is set at most 2.99 s ahead. If it lies 4.6 s or more away, the clock has gone
    // back, and waiting for it could take very long.
    if (time < nextAt && nextAt - time < 2 * PAUSE_S) return;
    // Between 1.84 and 2.99 s. With a life of 2 s, a third cannot open before the first has gone.
    nextAt = time + PAUSE_S * (0.8 + 0.5 * Math.random());
    const isLeft = Math.random() < 0.5;
    const x = (isLeft ? 0.19 + 0.03 * Math.random() : 0.78 + 0.18 * Math.random()) * W;
    const light = Math.floor(LIGHTS.length * Math.random());
    // Goes straight to the sky and not through `launch` below, so it leaves no light on the water.
    sky.launch({
      x,
      y: (0.05 + 0.12 * Math.random()) * H,
      r: Math.round(125 * u),
      light,
      life: 2,
      alpha: 0.5,
    });
  }

  return {
    resize(W: number, H: number): void {
      scene = sceneOf(W, H);
      // Only marks the scene as out of date; the costly painting waits for the next `draw`,
      // however often the size changes before it.
      place = undefined;
      sky.clear();
    },
    /** Opens at (x, y), with its light on the water. */
    launch(x: number, y: number, share: number, light: number, wait = 0): void {
      // `share` is the radius as a part of the window's width.
      const r = Math.round(share * scene.W);
      sky.launch({ x, y, r, light, wait });
      // Only a firework that reaches low enough is reflected. At 1920 × 1080 the limit is 583.2,
      // so a radius of 192 needs a y above 391.2. The same wait is added here so that both start
      // together.
      if (y + r > 0.75 * scene.horizon) mirrored.push({ x, r, light, at: now() + wait });
    },
    riseLanterns: lanterns.rise,
    draw(c: Context): void {
      const { W, H, horizon, u } = scene;
      const whole = { W: W + 2 * OVERHANG, H: H + 2 * OVERHANG, horizon: horizon + OVERHANG, u };
      // The window's (0, 0) lies at (`OVERHANG`, `OVERHANG`) in this picture, hence the shifted
      // horizon here and the negative offset when it is copied.
      place ??= picture(whole.W, whole.H, (p) => paintScene(p, whole), undefined, false);
      copy(c, place, -OVERHANG, -OVERHANG);
      launchFarAway();
      sky.draw(c);
      // After the scene, whose water it lights, and before the lanterns, which float in front of
      // everything here.
      drawMirrors(c);
      lanterns.draw(c, W, H, horizon, u);
    },
  };
}
export type Harbour = ReturnType<typeof openHarbour>;
