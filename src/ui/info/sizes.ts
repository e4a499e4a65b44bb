// How large everything in the information mode is. It is drawn for 960 x 540 units, and grows with its room.

const between = (least: number, value: number, most: number) => Math.min(most, Math.max(least, value));

interface Sizes {
  /** All in pixels. */
  unit: number;
  /** The picture's width; it is 16 : 9. */
  picture: number;
  /** The right column has its own unit: it was drawn for more room than it gets. */
  columnUnit: number;
  /** The column stands under the picture. */
  isTall: boolean;
}

/** So much higher than wide is a window that has room for the column under the picture. */
const TALL = 1.25;
/** Units above the column's big box and below its road camera, and those of the story and of the two lines below. */
const LINES = { column: 432, story: 78, bottom: 60 };

export function sizes(width: number, height: number): Sizes {
  const unit = between(0.5, Math.min(height / 540, width / 960), 2.2);
  if (height > TALL * width) {
    const camera = (width * 9) / 16;
    const room = height - camera - (LINES.story + LINES.bottom) * unit;
    const columnUnit = between(unit, (room - camera) / LINES.column, 2 * unit);
    return { unit, picture: width, columnUnit, isTall: true };
  }
  const picture = Math.min(0.75 * width, ((height - 135 * unit) * 16) / 9);
  return {
    unit,
    picture,
    columnUnit: unit * between(0.7, (width - picture) / (0.36 * width), 1),
    isTall: false,
  };
}
