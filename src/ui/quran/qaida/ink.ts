// Fits Arabic letters to their cards by their ink: marks climb and fall far beyond the letters' own line, and how far
// differs from lesson to lesson.

/** A hundred pixels, so that what is measured is in parts of the letters' size. */
const FONT = '100px Quran';
const sheet = document.createElement('canvas').getContext('2d')!;

/**
 * Tells the styles of an element how wide and how high the largest of these texts is, and how far all have to move
 * down for the ink to be in the middle. They stay on one line. The typeface has to be there before it can be measured.
 */
export async function fitInk(element: HTMLElement, texts: readonly string[]): Promise<void> {
  await document.fonts.load(FONT, texts[0]);
  sheet.font = FONT;
  const inks = texts.map((text) => sheet.measureText(text));
  const [{ fontBoundingBoxAscent, fontBoundingBoxDescent }] = inks as [TextMetrics];
  const above = Math.max(...inks.map(({ actualBoundingBoxAscent }) => actualBoundingBoxAscent));
  const below = Math.max(...inks.map(({ actualBoundingBoxDescent }) => actualBoundingBoxDescent));
  const sizes = {
    '--ink-width': Math.max(...inks.map(({ width }) => width)),
    '--ink-height': above + below,
    '--ink-down': (above - below - fontBoundingBoxAscent + fontBoundingBoxDescent) / 2,
  };
  for (const [name, size] of Object.entries(sizes)) element.style.setProperty(name, String(size / 100));
}
