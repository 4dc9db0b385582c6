/*
 * Shows one short notice inside the frame of a location page, after calling the function that
 * notBuilt gives for its name.
 */
import { notBuilt } from "../../base/not-built.ts";
import { I18N_pickCurrent } from "../../i18n/inline-texts.ts";
import type { FoundLocations } from "../location-store.ts";
import { OneLocationPage } from "../parts/page-frame.tsx";
import type { ListedLocation } from "../with-distance.ts";

/**
 * Found locations come apart from the person's list, in two results of their own.
 */
type Props = {
  locations: readonly ListedLocation[];
  nearbyLocations: FoundLocations;
  searchLocations: FoundLocations;
  downloadingLocations: ReadonlySet<number>;
  searchText: string;
};

export function Loca_SelectLocation(_: Props) {
  notBuilt("Loca_SelectLocation")();
  return <OneLocationPage>{I18N_pickCurrent({ enGB: "This page is on its way." })}</OneLocationPage>;
}
