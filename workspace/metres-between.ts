/**
 * Treats the stretch between two points as flat, narrowing the longitudes by the cosine of the
 * mean latitude.
 */
type Point = [latitude: number, longitude: number];

/** Exact enough within a country. */
export function metresBetween([lat1, lon1]: Point, [lat2, lon2]: Point): number {
  const radians = Math.PI / 180;
  const x = (lon2 - lon1) * radians * Math.cos(((lat1 + lat2) / 2) * radians);
  const y = (lat2 - lat1) * radians;
  return Math.hypot(x, y) * 6_371_000;
}
