// Finds the black bars that a channel sends at the sides of its picture, and stretches them off the screen.

export const W = 160;
export const H = 90;
/** A pixel no brighter than this, of 255, is dark. */
const DARK = 22;
/** Bars narrower than this share of the width are left alone. */
const MIN_BAR = 0.04;
const MAX_SCALE = 1.6;
/** Dark pixels that make a column or a row a dark one. */
const DARK_COLUMN = Math.ceil(H * 0.98);
const DARK_ROW = Math.ceil(W * 0.95);
const ROWS_APART = 9;
const SEARCH = W / 3;

const FIRST_WAIT_MS = 800;
const SAMPLES = 3;
const NEEDED = 2;
const SAMPLE_MS = { first: 400, later: 3000 };
const PASS_MS = { early: 5000, later: 30_000 };
const EARLY_PASSES = 3;

/** The narrower of the bars at both sides, as a share of the width; null when the whole picture is dark. */
export function bars(pixels: Uint8ClampedArray): number | null {
  const isDark = (x: number, y: number) => {
    const at = (y * W + x) * 4;
    return (3 * pixels[at]! + 6 * pixels[at + 1]! + pixels[at + 2]!) / 10 <= DARK;
  };
  const isDarkRow = (y: number) => {
    let dark = 0;
    for (let x = 0; x < W; x += 1) if (isDark(x, y)) dark += 1;
    return dark >= DARK_ROW;
  };
  const isDarkColumn = (x: number) => {
    let dark = 0;
    for (let y = 0; y < H; y += 1) if (isDark(x, y)) dark += 1;
    return dark >= DARK_COLUMN;
  };
  const bar = (columnAt: (count: number) => number) => {
    let count = 0;
    while (count < SEARCH && isDarkColumn(columnAt(count))) count += 1;
    return count;
  };
  let isDarkScene = true;
  for (let y = 0; y < H && isDarkScene; y += ROWS_APART) isDarkScene = isDarkRow(y);
  if (isDarkScene) return null;
  return (
    Math.min(
      bar((count) => count),
      bar((count) => W - 1 - count),
    ) / W
  );
}

/** How much wider the picture must be for its bars to fall outside the box. */
export function scaleFor(bar: number): number {
  return bar < MIN_BAR ? 1 : Math.min(MAX_SCALE, 1 / (1 - 2 * bar));
}

/** Formats that begin with the brightness of every pixel, a byte each. */
const BRIGHTNESS_FIRST = /^(I4\d\d|NV12)A?$/;
/** The least brightness in most films, and how many steps they have above it. */
const FILM_RANGE = [16, 219] as const;

/** The brightness of a frame in few pixels, as a grey picture. Null when its format doesn't tell it. */
async function greyOf(frame: VideoFrame): Promise<Uint8ClampedArray | null> {
  const { format, visibleRect: size, colorSpace } = frame;
  if (!format || !size || !BRIGHTNESS_FIRST.test(format)) return null;
  const bytes = new Uint8Array(frame.allocationSize());
  const [{ offset, stride } = { offset: 0, stride: 0 }] = await frame.copyTo(bytes);
  const [least, steps] = colorSpace.fullRange ? [0, 255] : FILM_RANGE;
  const pixels = new Uint8ClampedArray(W * H * 4);
  for (let pixel = 0; pixel < W * H; pixel += 1) {
    const x = Math.floor((((pixel % W) + 0.5) * size.width) / W);
    const y = Math.floor(((Math.floor(pixel / W) + 0.5) * size.height) / H);
    const brightness = ((bytes[offset + y * stride + x]! - least) * 255) / steps;
    pixels.fill(brightness, pixel * 4, pixel * 4 + 3);
  }
  return pixels;
}

/** Measures a channel's picture now and then, and stretches it; the function returned ends that at once. */
export function autoFill(video: HTMLVideoElement): () => void {
  const canvas = document.createElement('canvas');
  canvas.width = W;
  canvas.height = H;
  const copy = canvas.getContext('2d', { willReadFrequently: true });
  let isOn = true;
  let timer: ReturnType<typeof setTimeout> | undefined;
  // After the end a wait never ends, and the measuring with it.
  const wait = (ms: number) =>
    new Promise<void>((next) => {
      if (isOn) timer = setTimeout(next, ms);
    });
  const stretch = (scale: number) => {
    video.style.transform = scale > 1 ? `scaleX(${scale})` : '';
  };

  function draw(): Uint8ClampedArray | undefined {
    copy?.drawImage(video, 0, 0, W, H);
    return copy?.getImageData(0, 0, W, H).data;
  }

  async function sample(): Promise<number | null> {
    if (video.readyState < HTMLMediaElement.HAVE_CURRENT_DATA || !video.videoWidth) return null;
    try {
      const frame = new VideoFrame(video);
      // Of every frame that is drawn, the engine keeps a full-size picture in memory for minutes.
      const pixels = (await greyOf(frame).finally(() => frame.close())) ?? draw();
      return pixels ? bars(pixels) : null;
    } catch {
      return null;
    }
  }

  async function measure(): Promise<void> {
    await wait(FIRST_WAIT_MS);
    for (let pass = 0; ; ) {
      const found: number[] = [];
      for (let count = 0; count < SAMPLES; count += 1) {
        const bar = await sample();
        if (bar !== null) found.push(bar);
        await wait(pass === 0 ? SAMPLE_MS.first : SAMPLE_MS.later);
      }
      if (found.length >= NEEDED) stretch(scaleFor(Math.min(...found)));
      else if (pass === 0) continue;
      pass += 1;
      await wait(pass < EARLY_PASSES ? PASS_MS.early : PASS_MS.later);
    }
  }

  stretch(1);
  void measure();
  return () => {
    isOn = false;
    clearTimeout(timer);
    stretch(1);
  };
}
