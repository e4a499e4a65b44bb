// Vector drawings as pictures: the page styles and lays out one element, not the hundred parts of a face.

/** Lines with round ends, as a part of a drawing. */
export const lines = (colour: string, width: number, path: string): string =>
  `<path d="${path}" fill="none" stroke="${colour}" stroke-width="${width}" stroke-linecap="round" stroke-linejoin="round"/>`;

/** By their names. They are held, so that none has to load again when it is shown. */
const pictures = new Map<string, HTMLImageElement>();

/** An address of the drawing, which is made when it is asked for the first time. */
export function pictureOf(name: string, draw: () => string): string {
  let picture = pictures.get(name);
  if (!picture) {
    picture = new Image();
    picture.src = URL.createObjectURL(new Blob([draw()], { type: 'image/svg+xml' }));
    pictures.set(name, picture);
  }
  return picture.src;
}
