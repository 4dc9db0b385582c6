import { Util_byDistance, Util_haversineKm } from "../../base/util/distance.ts";
import type { Location } from "../../storage/rows/location.ts";

/** A location with what lists show of it. Never stored. */
export type ListedLocation = Location & {
  address: string;
  mapAddress: string;
  /** In kilometres; absent while the device's position is unknown. */
  distance?: number;
  visible: true;
};

export function Loca_joinAddress({ address1, address2, postCode, city }: Location): string {
  return [address1, address2, postCode, city].filter(Boolean).join(", ");
}

/** A latitude or longitude of 0 counts as unknown. */
export function Loca_withDistance(
  latitude: number | null | undefined,
  longitude: number | null | undefined,
): (location: Location) => ListedLocation {
  return (location) => ({
    ...location,
    address: Loca_joinAddress(location),
    mapAddress: mapAddress(location),
    ...(latitude && longitude
      ? { distance: Util_haversineKm(latitude, longitude, location.xCoord, location.yCoord, 2) }
      : {}),
    visible: true,
  });
}

/** The nearest first, once the position is known. */
export function Loca_withDistances(
  locations: readonly Location[],
  latitude: number | null | undefined,
  longitude: number | null | undefined,
): ListedLocation[] {
  const listed = locations.map(Loca_withDistance(latitude, longitude));
  return latitude && longitude ? listed.sort(Util_byDistance) : listed;
}

function mapAddress({ name, address1, city, xCoord, yCoord }: Location): string {
  return xCoord === 0 && yCoord === 0 ? `${name},${address1},${city}` : `${xCoord},${yCoord}`;
}
