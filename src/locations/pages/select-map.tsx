/*
 * Shows one short notice inside the frame of a location page, after calling the function that
 * notBuilt gives for its name.
 */
import { notBuilt } from "../../base/not-built.ts";
import { I18N_pickCurrent } from "../../i18n/inline-texts.ts";
import { OneLocationPage } from "../parts/page-frame.tsx";
import type { ListedLocation } from "../with-distance.ts";

type Props = {
  ownLocations: readonly ListedLocation[];
  downloadingLocations: ReadonlySet<number>;
};

export function Loca_SelectMap(_: Props) {
  notBuilt("Loca_SelectMap")();
  return <OneLocationPage>{I18N_pickCurrent({ enGB: "This page is on its way." })}</OneLocationPage>;
}
