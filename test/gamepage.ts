// A game's page in Node: the game and its kit run as they are, on a canvas that paints nothing and a clock as fast as
// the machine. A whole game takes a moment, and a drawing that a browser would refuse fails here, too.
//
//      const page = await openGame('colorpour', { stored: { 'colorpour.level': 3 } });
//      page.press('Enter');
//      page.run(2);                                     // seconds
//      expect(page.texts()).toContain('Level 3');
//      page.close();                                    // or the next openGame does it
import { vi } from 'vitest';
import { storageOf } from './storage.ts';

const FRAME_MS = 1000 / 60;

interface Options {
  width?: number;
  height?: number;
  /** What the page's storage holds, as JSON. */
  stored?: Readonly<Record<string, unknown>>;
  /** The end of the page's address, as in "#auto". */
  hash?: string;
  /** Every number that chance gives. */
  random?: () => number;
  touch?: boolean;
}

export interface GamePage {
  /** Lets the game run for so many seconds. */
  run(seconds: number): void;
  /** Lets it run until these words are on the canvas. Throws after so many seconds without them. */
  runUntil(words: string, within?: number): void;
  /** Presses keys and lets them go, with a frame after each. Names as in a browser: "ArrowUp", "Enter", "m". */
  press(...keys: string[]): void;
  down(key: string, repeat?: boolean): void;
  up(key: string): void;
  /** A press and its release at a point of the canvas. */
  tap(x: number, y: number): void;
  pointer(type: 'down' | 'move' | 'up' | 'cancel', x: number, y: number): void;
  resize(width: number, height: number): void;
  hide(hidden: boolean): void;
  /** All words on the canvas in the last frame, also those in pictures copied to it. */
  texts(): string[];
  stored(key: string): unknown;
  /** What the page told whoever shows it: its records, and that the player left. */
  readonly messages: readonly { ririrIrez: string; id?: string; value?: number }[];
  close(): void;
}

type Painted = { texts: Set<string> };

const isFine = (values: readonly unknown[]) =>
  values.every((value) => typeof value !== 'number' || Number.isFinite(value));

/** Takes every call of a canvas and keeps the words. It throws where a browser does. */
function openContext(canvas: object & Painted) {
  const state = { font: '10px sans-serif' };
  let matrix = { a: 1, b: 0, c: 0, d: 1, e: 0, f: 0 };
  const saved: (typeof matrix)[] = [];
  const gradient = (...values: unknown[]) => {
    if (!isFine(values)) throw new TypeError(`A gradient at ${values}`);
    return {
      addColorStop(place: number) {
        if (!(place >= 0 && place <= 1)) throw new RangeError(`A gradient's colour at ${place}`);
      },
    };
  };
  const round = (_x: number, _y: number, radius: number) => {
    if (radius < 0) throw new RangeError(`A circle of radius ${radius}`);
  };
  const write = (text: unknown) => void canvas.texts.add(String(text));
  const turn = (a: number, b: number, c: number, d: number, e: number, f: number) => {
    const m = matrix;
    matrix = {
      a: m.a * a + m.c * b,
      b: m.b * a + m.d * b,
      c: m.a * c + m.c * d,
      d: m.b * c + m.d * d,
      e: m.a * e + m.c * f + m.e,
      f: m.b * e + m.d * f + m.f,
    };
  };
  const calls: Record<string, unknown> = {
    canvas,
    getTransform: () => matrix,
    setTransform(first: unknown = 1, b = 0, c = 0, d = 1, e = 0, f = 0) {
      matrix = typeof first === 'number' ? { a: first, b, c, d, e, f } : { ...(first as typeof matrix) };
    },
    resetTransform: () => (matrix = { a: 1, b: 0, c: 0, d: 1, e: 0, f: 0 }),
    transform: turn,
    translate: (x: number, y: number) => turn(1, 0, 0, 1, x, y),
    scale: (x: number, y: number) => turn(x, 0, 0, y, 0, 0),
    rotate: (angle: number) =>
      turn(Math.cos(angle), Math.sin(angle), -Math.sin(angle), Math.cos(angle), 0, 0),
    save: () => saved.push(matrix),
    restore: () => (matrix = saved.pop() ?? matrix),
    createLinearGradient: gradient,
    createRadialGradient: gradient,
    createConicGradient: gradient,
    createPattern: () => ({ setTransform() {} }),
    measureText(text: string) {
      const size = Number(/([\d.]+)px/.exec(state.font)?.[1] ?? 10);
      const width = 0.55 * size * text.length;
      const [up, down] = [0.7 * size, 0.2 * size];
      return { width, actualBoundingBoxAscent: up, actualBoundingBoxDescent: down };
    },
    getImageData: (_x: number, _y: number, w: number, h: number) => ({
      width: w,
      height: h,
      data: new Uint8ClampedArray(4 * w * h),
    }),
    createImageData: (w: number, h: number) => ({
      width: w,
      height: h,
      data: new Uint8ClampedArray(4 * w * h),
    }),
    arc: round,
    ellipse(x: number, y: number, rx: number, ry: number) {
      round(x, y, Math.min(rx, ry));
    },
    arcTo: (_a: number, _b: number, _c: number, _d: number, radius: number) => round(0, 0, radius),
    roundRect(_x: number, _y: number, _w: number, _h: number, radius: number | number[] = 0) {
      if ([radius].flat().some((one) => one < 0)) throw new RangeError(`A corner of radius ${radius}`);
    },
    fillText: write,
    strokeText: write,
    drawImage(from: Partial<Painted> & { width?: number; height?: number }) {
      if (!from) throw new TypeError('No picture to draw');
      if (from.width === 0 || from.height === 0) throw new Error('An empty picture can’t be drawn');
      for (const text of from.texts ?? []) write(text);
    },
  };
  return new Proxy(state as Record<string, unknown>, {
    get: (_, name: string) => calls[name] ?? state[name as keyof typeof state] ?? (() => undefined),
    set(_, name: string, value) {
      Object.assign(state, { [name]: value });
      return true;
    },
  });
}

class FakeCanvas extends EventTarget implements Painted {
  texts = new Set<string>();
  width = 300;
  height = 150;
  style = {};
  private readonly context = openContext(this);
  getContext = () => this.context;
  focus() {}
  setPointerCapture() {}
  releasePointerCapture() {}
  getBoundingClientRect = () => ({ left: 0, top: 0, width: this.width, height: this.height });
}

let open: GamePage | undefined;

/** Opens the page of that game, or of another entry that `load` imports. */
export async function openGame(
  id: string,
  options: Options = {},
  load: () => Promise<unknown> = () => import(`../src/games/${id}/play.ts`),
): Promise<GamePage> {
  open?.close();
  const { width = 1920, height = 1080, stored = {}, hash = '', random, touch = false } = options;
  const kept = new Map(Object.entries(stored).map(([key, value]) => [key, JSON.stringify(value)]));
  const messages: { ririrIrez: string }[] = [];
  const canvas = new FakeCanvas();
  const events = new EventTarget();
  const pageEvents = new EventTarget();
  const page = { hidden: false };
  const send = (to: EventTarget, type: string, parts: object = {}) =>
    to.dispatchEvent(Object.assign(new Event(type, { cancelable: true }), parts));

  vi.resetModules();
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'setInterval', 'clearInterval', 'performance'] });
  if (random) vi.spyOn(Math, 'random').mockImplementation(random);
  const globals = {
    window: globalThis,
    self: globalThis,
    parent: { postMessage: (message: (typeof messages)[number]) => void messages.push(message) },
    innerWidth: width,
    innerHeight: height,
    devicePixelRatio: 1,
    location: { hash, href: `https://games.test/${id}.html${hash}`, search: '' },
    addEventListener: events.addEventListener.bind(events),
    removeEventListener: events.removeEventListener.bind(events),
    requestAnimationFrame: (draw: (now: number) => void) =>
      setTimeout(() => draw(performance.now()), FRAME_MS),
    cancelAnimationFrame: clearTimeout,
    matchMedia: (query: string) => ({ matches: touch && query.includes('coarse'), addEventListener() {} }),
    getComputedStyle: () => ({ backgroundColor: 'rgb(22, 11, 51)' }),
    localStorage: storageOf(kept),
    document: {
      getElementById: () => canvas,
      createElement: () => new FakeCanvas(),
      addEventListener: pageEvents.addEventListener.bind(pageEvents),
      removeEventListener: pageEvents.removeEventListener.bind(pageEvents),
      body: {},
      fonts: { addEventListener() {}, add() {}, load: () => Promise.resolve([]), dispatchEvent() {} },
      get hidden() {
        return page.hidden;
      },
      get visibilityState() {
        return page.hidden ? 'hidden' : 'visible';
      },
    },
    Path2D: class {
      constructor() {
        // biome-ignore lint/correctness/noConstructorReturn: it takes every call
        return new Proxy({}, { get: () => () => undefined });
      }
    },
    /** A fault that the game survives is a fault all the same. */
    reportError(error: unknown) {
      throw error;
    },
  };
  for (const [name, value] of Object.entries(globals)) vi.stubGlobal(name, value);

  const made: GamePage = {
    messages,
    run(seconds) {
      const frames = Math.round((seconds * 1000) / FRAME_MS);
      for (let frame = 0; frame < frames; frame += 1) {
        canvas.texts.clear();
        vi.advanceTimersByTime(FRAME_MS);
      }
    },
    runUntil(words, within = 60) {
      for (let frame = 0; frame < within * 60; frame += 1) {
        if (made.texts().join('\n').includes(words)) return;
        made.run(1 / 60);
      }
      throw new Error(`"${words}" never came. There was: ${made.texts().join(' | ')}`);
    },
    press(...keys) {
      for (const key of keys) {
        made.down(key);
        made.up(key);
        made.run(1 / 60);
      }
    },
    down: (key, repeat = false) => void send(events, 'keydown', { key, repeat }),
    up: (key) => void send(events, 'keyup', { key }),
    tap(x, y) {
      made.pointer('down', x, y);
      made.pointer('up', x, y);
      made.run(1 / 60);
    },
    pointer: (type, x, y) =>
      void send(canvas, `pointer${type}`, {
        clientX: x,
        clientY: y,
        pointerId: 1,
        pointerType: touch ? 'touch' : 'mouse',
      }),
    resize(innerWidth, innerHeight) {
      Object.assign(globalThis, { innerWidth, innerHeight });
      send(events, 'resize');
    },
    hide(hidden) {
      page.hidden = hidden;
      send(pageEvents, 'visibilitychange');
    },
    texts: () => [...canvas.texts],
    stored: (key) => JSON.parse(kept.get(key) ?? 'null'),
    close() {
      vi.unstubAllGlobals();
      vi.useRealTimers();
      vi.restoreAllMocks();
      open = undefined;
    },
  };
  open = made;
  await import('../src/games/kit/kit.ts');
  await load();
  send(events, 'load');
  made.run(2 / 60);
  return made;
}
