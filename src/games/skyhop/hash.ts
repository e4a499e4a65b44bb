/** A number in [0, 1) that belongs to two others: what it shapes looks the same in every climb. */
export function hash(p: number, q: number): number {
  const value = Math.sin(127.1 * p + 311.7 * q) * 43758.5453;
  return value - Math.floor(value);
}
