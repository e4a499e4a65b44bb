// How large everything in the information mode is. It is drawn for 960 x 540 units, and grows with its room.

const between = (least: number, value: number, most: number) => Math.min(most, Math.max(least, value));

interface Sizes {
  /** All in pixels. */
  unit: number;
  /** The picture's width; it is 16 : 9. */
  picture: number;
  /** The right column has its own unit: it was drawn for more room than it gets. */
  columnUnit: number;
}

export function sizes(width: number, height: number): Sizes {
  const unit = between(0.5, Math.min(height / 540, width / 960), 2.2);
  const picture = Math.min(0.75 * width, ((height - 135 * unit) * 16) / 9);
  return { unit, picture, columnUnit: unit * between(0.7, (width - picture) / (0.36 * width), 1) };
}
