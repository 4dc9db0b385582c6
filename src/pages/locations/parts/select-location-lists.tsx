/*
 * Draws three lists of locations to choose from: those nearby, those on the device and those that
 * the server found for the search text. Each list picks a note or a filtered set of locations
 * according to its status, and puts it in a Section, which can fold it away. Rows then turns the
 * locations into selectable rows, or into a note when none are left. The props in Common pass
 * through the lists to Rows, so the lists agree on what is owned or downloading.
 */
import { memo, type ReactNode, useId, useState } from "react";
import { UI_LongList } from "../../../app-core/ui/long-list.tsx";
import { Settling } from "../../../app-core/ui/settling.tsx";
import type { Loca_addLocationToUser } from "../../../domain/locations/add-location-to-user.ts";
import { Loca_matchesSearch } from "../../../domain/locations/location-order.ts";
import type { FoundLocations } from "../../../domain/locations/location-store.ts";
import type { ListedLocation } from "../../../domain/locations/with-distance.ts";
import { I18N_pickCurrent } from "../../../i18n/inline-texts.ts";
import { I18N_translate } from "../../../i18n/translate.ts";
import { Loca_SelectLocationRow } from "./select-location-row.tsx";

/** What the rows of every list need to know. */
type Common = {
  /**
   * Marks the rows that are owned and keeps those out of the available list. Its size also serves
   * as the step of Settling, so it changes when a location is added or removed.
   */
  ownLocationIds: ReadonlySet<number>;
  downloadingLocations: ReadonlySet<number>;
  searchText: string;
  /**
   * Besides reaching the rows, this decides whether the device list can be folded: it can only
   * while locations are being managed.
   */
  manageLocations: boolean;
  addLocation: typeof Loca_addLocationToUser;
};

/**
 * Under memo the list renders again only when a prop is a different value or object. A set or an
 * array that is changed in place goes unnoticed, so callers have to pass a new one.
 */
export const Loca_NearbyLocationsList = memo(function NearbyLocationsList({
  nearbyLocations: { status, failureType, locations = [] },
  ...common
}: Common & { nearbyLocations: FoundLocations }) {
  return (
    <Section title={I18N_translate("locations.nearbyLocations")}>
      {() => {
        if (status === "loading") return <Note>{I18N_translate("locations.searchingForLocations")}</Note>;
        if (status === "success") {
          const matching = locations.filter((location) => Loca_matchesSearch(common.searchText, location));
          return <Rows {...common} locations={matching} none={I18N_translate("addLocation.noLocations")} />;
        }
        // Reached for each status other than loading and success. Only the failure type "GPS" gets
        // the text about the position.
        const isPositionMissing = failureType === "GPS";
        return (
          <Note>
            {I18N_translate(
              isPositionMissing
                ? "locations.cannotFindNearbyLocationsGPS"
                : "locations.cannotFindNearbyLocationsOther",
            )}
          </Note>
        );
      }}
    </Section>
  );
});

export const Loca_DeviceLocationsList = memo(function DeviceLocationsList({
  locations,
  ...common
}: Common & { locations: readonly ListedLocation[] }) {
  return (
    <Section title={I18N_translate("locations.locationsOnDevice")} isFixed={!common.manageLocations}>
      {() => (
        <Rows
          {...common}
          locations={locations.filter((location) => Loca_matchesSearch(common.searchText, location))}
          none={I18N_translate("locations.noLocations")}
        />
      )}
    </Section>
  );
});

/** What the server found for the text, as far as it is not on the device. */
export const Loca_AvailableLocationsList = memo(function AvailableLocationsList({
  searchLocations: { status, locations = [] },
  ...common
}: Common & { searchLocations: FoundLocations }) {
  return (
    <Section title={I18N_translate("locations.availableLocations")}>
      {() => {
        // Checked before the status, so that results of an earlier search do not stay in view once
        // the text is cleared.
        if (common.searchText === "") return <Note>{I18N_translate("locations.enterAValue")}</Note>;
        if (status === "loading") return <Note>{I18N_translate("common.loading")}</Note>;
        if (status === "failure") {
          return <Note>{I18N_pickCurrent({ enGB: "Please check your connection and try again." })}</Note>;
        }
        // The results are not matched against the text again, only stripped of what is owned: with
        // 3, 5 and 8 found and 5 owned, the rows are 3 and 8.
        return (
          <Rows
            {...common}
            locations={locations.filter(({ id }) => !common.ownLocationIds.has(id))}
            none={I18N_translate("locations.noLocations")}
          />
        );
      }}
    </Section>
  );
});

/** A title with what is below it, which a tap on the title hides. */
function Section({
  title,
  isFixed = false,
  children,
}: {
  title: string;
  isFixed?: boolean;
  /**
   * A function rather than ready content, so that a folded section does not build its rows at all.
   */
  children: () => ReactNode;
}) {
  const [isCollapsed, collapse] = useState(false);
  // Ties the button to the part that it folds. The div with this id stays when its content is
  // hidden, so aria-controls keeps pointing at something.
  const body = useId();
  // The hooks have to stay above this return, since isFixed can change between renders. A section
  // that was folded shows its content while it is fixed, and is folded again afterwards.
  if (isFixed)
    return (
      <section>
        <h2 className="title">{title}</h2>
        {children()}
      </section>
    );
  return (
    <section>
      <h2 className="title">
        <button
          type="button"
          aria-expanded={!isCollapsed}
          aria-controls={body}
          onClick={() => collapse(!isCollapsed)}
        >
          {title}
          <span className={`icon ${isCollapsed ? "icon-up" : "icon-down"}`} />
        </button>
      </h2>
      <div id={body}>{!isCollapsed && children()}</div>
    </section>
  );
}

function Rows({
  locations,
  none,
  searchText,
  ownLocationIds,
  downloadingLocations,
  manageLocations,
  addLocation,
}: Common & { locations: readonly ListedLocation[]; none: string }) {
  // The text of the list itself only fits when nothing was searched for. With a search text the
  // list may be empty merely because nothing matched.
  if (locations.length === 0) {
    return <Note>{searchText === "" ? none : I18N_pickCurrent({ enGB: "No results found" })}</Note>;
  }
  // Each row but the last gets a divider: with three rows this is 2, so rows 0 and 1 have one.
  const last = locations.length - 1;
  return (
    // When a row is removed the next one takes its place: the second tap of a double tap would remove that, too.
    <Settling step={ownLocationIds.size}>
      <UI_LongList
        rows={locations.map((location, index) => () => (
          <li key={location.id}>
            <Loca_SelectLocationRow
              location={location}
              owned={ownLocationIds.has(location.id)}
              downloading={downloadingLocations.has(location.id)}
              showDivider={index < last}
              manageLocations={manageLocations}
              addLocation={addLocation}
            />
          </li>
        ))}
      />
    </Settling>
  );
}

/**
 * The status role lets screen readers announce the text when it changes, for instance from loading
 * to a failure.
 */
function Note({ children }: { children: string }) {
  return (
    <p className="Loca_SelectLocation_note" role="status">
      {children}
    </p>
  );
}
