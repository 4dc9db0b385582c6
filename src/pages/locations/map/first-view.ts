/*
 * Chooses what a map shows at first from the device's position and the known locations.
 */
import type { Location } from "../../../storage/rows/location.ts";

/**
 * `xCoord` goes first, as the latitude.
 */
type Place = [latitude: number, longitude: number];
export type FirstView = { center: Place; zoom: number } | { bounds: Place[] };

/** A latitude and longitude of 0 are unknown. */
export function isOnMap({ xCoord, yCoord }: Pick<Location, "xCoord" | "yCoord">): boolean {
  // One zero is fine: 0 and 12 is a place on the equator.
  return Boolean(xCoord || yCoord);
}

/** Where the device is, or else all locations. */
export function firstView(
  lat: number | null,
  lon: number | null,
  locations: readonly Pick<Location, "xCoord" | "yCoord">[],
): FirstView {
  if (lat !== null && lon !== null) return { center: [lat, lon], zoom: 17 };
  const places = locations.filter(isOnMap).map(({ xCoord, yCoord }): Place => [xCoord, yCoord]);
  // Bounds need two places; a single one has no extent to derive a zoom from.
  if (places.length > 1) return { bounds: places };
  return places[0] ? { center: places[0], zoom: 17 } : { center: [0, 0], zoom: 2 };
}
