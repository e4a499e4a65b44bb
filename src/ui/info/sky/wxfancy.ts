// The moving pictures of the weather: what each is made of, and the loop that draws all that are on the screen.
import { cloud } from './cloud.ts';
import { fog, rain, snow } from './falling.ts';
import { isFlash, lightning, moon, sun } from './lights.ts';
import type { Sky } from './stamps.ts';

/** Draws the parts, the farthest first. Clouds float up and down by `bob`. */
type Picture = (sky: Sky, time: number, bob: number) => void;

const PICTURES = {
  sun: (sky, time) => sun(sky, 50, 50, 20, time),
  moon: (sky, time) => moon(sky, 46, 52, 22, time),
  partly(sky, time, bob) {
    sun(sky, 62, 36, 15, time);
    cloud(sky, 12, 40 + bob, 66, 0);
  },
  'partly-night'(sky, time, bob) {
    moon(sky, 60, 36, 16, time);
    cloud(sky, 12, 42 + bob, 66, 0.1);
  },
  cloudy(sky, _time, bob) {
    cloud(sky, 34, 22 - 0.6 * bob, 52, 0.25);
    cloud(sky, 10, 38 + bob, 70, 0);
  },
  rain(sky, time, bob) {
    rain(sky, 7, false, time);
    cloud(sky, 12, 26 + 0.5 * bob, 76, 0.35);
  },
  showers(sky, time, bob) {
    sun(sky, 66, 30, 13, time);
    rain(sky, 5, false, time);
    cloud(sky, 10, 34 + 0.5 * bob, 70, 0.15);
  },
  storm(sky, time, bob) {
    rain(sky, 8, true, time);
    cloud(sky, 22, 16 + 0.3 * bob, 60, 0.9);
    cloud(sky, 8, 26 + 0.4 * bob, 80, isFlash(time) ? 0.4 : 0.78);
    lightning(sky, time);
  },
  snow(sky, time, bob) {
    snow(sky, time);
    cloud(sky, 12, 26 + 0.5 * bob, 76, 0.15);
  },
  fog(sky, time, bob) {
    cloud(sky, 14, 22 + 0.5 * bob, 72, 0.3);
    fog(sky, time);
  },
} satisfies Record<string, Picture>;

export type Kind = keyof typeof PICTURES;

const isKind = (kind: string): kind is Kind => Object.hasOwn(PICTURES, kind);

/** Draws a picture as it is after so many seconds, over what is there. The pen's space is 100 x 100. */
function draw(pen: CanvasRenderingContext2D, kind: string, time: number): void {
  const picture: Picture = PICTURES[isKind(kind) ? kind : 'sun'];
  picture({ pen, scale: pen.getTransform().a }, time, 1.6 * Math.sin(1.2 * time));
}

/** Where everything stands still for viewers who want no movement: no lightning, and each drop in its place. */
const STILL_SECONDS = 1.1;
/** Every canvas of the window, as they come and go. */
const canvases = document.getElementsByTagName('canvas');
/** How many of the screen's pixels the pictures are wide; 0 while something covers them. */
const widths = new WeakMap<Element, number>();
let isStill: boolean | undefined;
let nextFrame = 0;

function drawOn(canvas: HTMLCanvasElement, moment: number): void {
  const pixels = widths.get(canvas);
  const pen = pixels && canvas.getContext('2d');
  if (!pen) return;
  if (canvas.width !== pixels) {
    canvas.width = pixels;
    canvas.height = pixels;
  }
  pen.setTransform(1, 0, 0, 1, 0, 0);
  pen.clearRect(0, 0, pixels, pixels);
  pen.scale(pixels / 100, pixels / 100);
  isStill ??= matchMedia('(prefers-reduced-motion: reduce)').matches;
  draw(pen, canvas.dataset.wx ?? '', isStill ? STILL_SECONDS : moment / 1000);
}

/** Tells of a new picture's size before it is painted for the first time. */
const watcher = new ResizeObserver((entries) => {
  for (const {
    target,
    devicePixelContentBoxSize: [size],
  } of entries) {
    widths.set(target, size?.inlineSize ?? 0);
    drawOn(target as HTMLCanvasElement, performance.now());
    if (target.isConnected) continue;
    widths.delete(target);
    watcher.unobserve(target);
  }
  start();
});

function frame(moment: number): void {
  nextFrame = 0;
  let isAnyMoving = false;
  for (const canvas of canvases) {
    if (canvas.dataset.wx === undefined) continue;
    const width = widths.get(canvas);
    if (width === undefined) watcher.observe(canvas, { box: 'device-pixel-content-box' });
    else if (width && !isStill) {
      drawOn(canvas, moment);
      isAnyMoving = true;
    }
  }
  if (isAnyMoving) start();
}

/**
 * From now on every canvas with a "data-wx" moves as long as it is to be seen. Whoever adds the first one to a
 * window that has none calls this again.
 */
function start(): void {
  if (!nextFrame) nextFrame = requestAnimationFrame(frame);
}

export const wxFancy = { draw, start };
