// The playing channel's logo as a light behind the screens. It is blurred once, at the size of a stamp:
// blurred at the window's size it would cost half a processor core, again with every frame of the picture.

const WIDTH = 64;
const HEIGHT = 36;
const BLUR = 'blur(5px)';
/** Of the picture's width and height. */
const SHARE = 0.7;

/** A logo's light as a style's picture, to be stretched over the screen; "none" when the logo doesn't load. */
export async function glowOf(logo: string): Promise<string> {
  const picture = new Image();
  picture.crossOrigin = 'anonymous';
  picture.src = logo;
  try {
    await picture.decode();
  } catch {
    return 'none';
  }
  const canvas = document.createElement('canvas');
  canvas.width = WIDTH;
  canvas.height = HEIGHT;
  // Drawn where it is read, not in the graphics card, whose answer the window would wait for.
  const pen = canvas.getContext('2d', { willReadFrequently: true });
  if (!pen || !picture.width) return 'none';
  const scale = SHARE * Math.min(WIDTH / picture.width, HEIGHT / picture.height);
  const [width, height] = [picture.width * scale, picture.height * scale];
  pen.filter = BLUR;
  pen.drawImage(picture, (WIDTH - width) / 2, (HEIGHT - height) / 2, width, height);
  return `url(${canvas.toDataURL()})`;
}
