import { Util_roundTo } from "./texts.ts";

const earthRadiusKm = 6371;
const radians = (degrees: number) => (degrees * Math.PI) / 180;

/** The distance between two positions in degrees, as the crow flies. */
export function Util_haversineKm(
  latitude1: number,
  longitude1: number,
  latitude2: number,
  longitude2: number,
  decimals?: number,
): number {
  const h =
    Math.sin(radians(latitude2 - latitude1) / 2) ** 2 +
    Math.sin(radians(longitude2 - longitude1) / 2) ** 2 *
      Math.cos(radians(latitude1)) *
      Math.cos(radians(latitude2));
  // Rounding can lift h just above 1 for opposite ends of the earth.
  const km = 2 * Math.atan2(Math.sqrt(h), Math.sqrt(Math.max(0, 1 - h))) * earthRadiusKm;
  return decimals === undefined ? km : Util_roundTo(km, decimals);
}

type WithDistance = { distance?: number | null };

/** Orders the nearest first. What has no distance keeps its place. */
export function Util_byDistance({ distance: a }: WithDistance, { distance: b }: WithDistance): -1 | 0 | 1 {
  if (a! < b!) return -1;
  return a! > b! ? 1 : 0;
}
