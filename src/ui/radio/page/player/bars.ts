// Keeps every music bar on the screen moving, in the style that the viewer chose.
import { kit } from '../kit.ts';
import { type Colours, draw, VIS } from './drawings.ts';
import { createLevels, step } from './levels.ts';

const STEP_MS = 33;
const SHARPEST = 2;

/** A canvas shows the chosen style, or one of its own. */
export const barsCanvas = (style = ''): HTMLCanvasElement => {
  const canvas = document.createElement('canvas');
  canvas.className = 'bars';
  canvas.dataset.style = style;
  return canvas;
};

const canvases = () => document.querySelectorAll<HTMLCanvasElement>('canvas.bars');

/** As many pixels as each canvas has on the screen. One that is hidden keeps its own. */
export function sizeCanvases(): void {
  const scale = Math.min(SHARPEST, devicePixelRatio || 1);
  for (const canvas of canvases()) {
    const { clientWidth, clientHeight } = canvas;
    if (!clientWidth) continue;
    const [width, height] = [Math.round(clientWidth * scale), Math.round(clientHeight * scale)];
    // Setting a size wipes the canvas, even when it stays the same.
    if (canvas.width === width && canvas.height === height) continue;
    Object.assign(canvas, { width, height });
  }
}

let visStyle = kit.load<string>('vis', VIS[0].id);
export const chosenStyle = () => visStyle;

export function chooseStyle(id: string): void {
  visStyle = id;
  kit.save('vis', id);
}

interface Music {
  isOn(): boolean;
  heard(): ArrayLike<number> | undefined;
}

export function startBars({ isOn, heard }: Music): void {
  const levels = createLevels();
  const colours: Colours = { accent: '#FF5C8A', accent2: '#7C5CFF' };
  let last = 0;

  function readColours(): void {
    const style = getComputedStyle(document.documentElement);
    for (const name of ['accent', 'accent2'] as const) {
      colours[name] = style.getPropertyValue(`--${name}`).trim() || colours[name];
    }
  }
  new MutationObserver(readColours).observe(document.documentElement, { attributes: true });
  readColours();

  function tick(now: number): void {
    requestAnimationFrame(tick);
    if (now - last < STEP_MS) return;
    last = now;
    const time = now / 1000;
    step(levels, time, isOn(), isOn() ? heard() : undefined);
    for (const canvas of canvases()) {
      if (canvas.closest('[hidden]')) continue;
      draw(canvas, canvas.dataset.style || visStyle, time, levels, colours);
    }
  }
  requestAnimationFrame(tick);
  addEventListener('resize', sizeCanvases);
}
