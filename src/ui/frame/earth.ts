// Angles and distances on the earth.

const DIAMETER_KM = 12_742;
export const radians = (degrees: number) => (degrees * Math.PI) / 180;

/** The way along the earth's surface between two points, each given in degrees. */
export function km(latitude1: number, longitude1: number, latitude2: number, longitude2: number): number {
  const half = (from: number, to: number) => Math.sin(radians(to - from) / 2) ** 2;
  const part =
    half(latitude1, latitude2) +
    Math.cos(radians(latitude1)) * Math.cos(radians(latitude2)) * half(longitude1, longitude2);
  return DIAMETER_KM * Math.asin(Math.sqrt(part));
}
