// Decodes a picture with the engine's own decoders, in a world of a window that its page can't reach.
import type { Session } from './protocol.ts';
import type { Picture } from './shell.ts';

/** Runs in the page: takes base64 and the largest width, gives width, height and the pixels as base64. */
async function decode(data: string, maxWidth: number): Promise<[number, number, string] | null> {
  // atob gives one character for each byte, with codes from 0 to 255.
  const bytes = Uint8Array.from(atob(data), (char) => char.charCodeAt(0));
  // An SVG needs its type named to load as an image, while other formats are recognised by their
  // bytes. The first 200 bytes are enough to tell.
  const isDrawing = /^\s*(<\?xml|<!--|<svg|<!doctype svg)/i.test(
    new TextDecoder().decode(bytes.subarray(0, 200)),
  );
  const url = URL.createObjectURL(new Blob([bytes], isDrawing ? { type: 'image/svg+xml' } : {}));
  const image = new Image();
  image.src = url;
  try {
    await image.decode();
  } catch {
    return null;
  } finally {
    URL.revokeObjectURL(url);
  }
  // A picture without a size of its own would make the scale below a division by zero.
  if (!image.naturalWidth || !image.naturalHeight) return null;
  // Only ever shrinks: 4000 by 3000 with a largest width of 1000 gives 0.25, so 1000 by 750. At
  // that scale a height of 1 would round to 0, hence the lower bound of 1.
  const scale = Math.min(1, maxWidth / image.naturalWidth);
  const width = Math.max(1, Math.round(image.naturalWidth * scale));
  const height = Math.max(1, Math.round(image.naturalHeight * scale));
  const context = new OffscreenCanvas(width, height).getContext('2d');
  if (!context) return null;
  context.imageSmoothingQuality = 'high';
  context.drawImage(image, 0, 0, width, height);
  let text = '';
  for (const byte of context.getImageData(0, 0, width, height).data) text += String.fromCharCode(byte);
  return [width, height, btoa(text)];
}

export async function decodeImage(
  page: Session,
  bytes: Uint8Array,
  maxWidth: number,
): Promise<Picture | null> {
  const { frameTree } = await page.send('Page.getFrameTree');
  const world = await page.send('Page.createIsolatedWorld', {
    frameId: frameTree.frame.id,
    worldName: 'pictures',
  });
  const data = JSON.stringify(Buffer.from(bytes).toString('base64'));
  // The function travels as its source text, so it may use nothing from this module, only its
  // parameters and what the browser offers. The base64 goes in as a quoted literal.
  const answer = await page.send('Runtime.evaluate', {
    expression: `(${decode})(${data}, ${Number(maxWidth)})`,
    contextId: world.executionContextId,
    awaitPromise: true,
    returnByValue: true,
  });
  const found = answer.result.value as [number, number, string] | null | undefined;
  return found ? { width: found[0], height: found[1], rgba: Buffer.from(found[2], 'base64') } : null;
}
