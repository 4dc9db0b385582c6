/*
 * Shows one short notice inside the frame of a location page, after calling the function that
 * notBuilt gives for this page's name.
 */
import type { LoadStatus } from "../../base/dispatcher.ts";
import { notBuilt } from "../../base/not-built.ts";
import { I18N_pickCurrent } from "../../i18n/inline-texts.ts";
import type { SmartDataGroup } from "../../smartdata/records.ts";
import type { SmartDataOrdering } from "../../storage/rows/smart-data.ts";
import type { ShownTimeline } from "../location-store.ts";
import type { LocationPageMode } from "../parts/page-frame.tsx";
import { OneLocationPage } from "../parts/page-frame.tsx";
import type { ListedLocation } from "../with-distance.ts";

/**
 * None of these is optional, so whoever renders the page has to have the location, its timeline
 * and the smart data at hand.
 */
type Props = {
  mode: LocationPageMode;
  location: ListedLocation;
  timeline: ShownTimeline;
  smartStatus: LoadStatus;
  smartData: readonly SmartDataGroup[];
  smartDataOrdering: readonly SmartDataOrdering[];
};

export function Loca_LocationDetail(_: Props) {
  notBuilt("Loca_LocationDetail")();
  return <OneLocationPage>{I18N_pickCurrent({ enGB: "This page is on its way." })}</OneLocationPage>;
}
