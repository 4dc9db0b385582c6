/*
 * Draws one location in a list of choices and decides what a tap on it does. The owned and
 * downloading props together select the symbol on the right and the action: opening the timeline,
 * adding the location or nothing. Adding and removing both run through tellWentWrong, and removing
 * asks for confirmation first.
 */
import { useContext } from "react";
import { RootContext } from "../../../app-core/base-component.tsx";
import { IconButton } from "../../../app-core/controls/icon-button.tsx";
import { askFirst } from "../../../app-core/ui/ask-first.tsx";
import type { Loca_addLocationToUser } from "../../../domain/locations/add-location-to-user.ts";
import { Loca_removeStoreFromUser } from "../../../domain/locations/remove-location.ts";
import type { ListedLocation } from "../../../domain/locations/with-distance.ts";
import { I18N_pickCurrent } from "../../../i18n/inline-texts.ts";
import { Rout_toTimeline } from "../../../router/routes/location.ts";
import { Loca_LocationListItem } from "../location-list-item.tsx";
import { NavigateButton } from "../navigate-button.tsx";
import { tellWentWrong } from "../tell-went-wrong.ts";

type Props = {
  location: ListedLocation;
  /** Whether it is one of the person's own locations, which are on the device. */
  owned: boolean;
  /**
   * Goes before owned: while it is true the row shows the spinner and has no tap action, so a
   * second tap cannot start the download again.
   */
  downloading: boolean;
  showDivider: boolean;
  /**
   * Adds the remove button, but only to rows that are owned as well.
   */
  manageLocations: boolean;
  addLocation: typeof Loca_addLocationToUser;
};

/** A location to choose. A tap opens one that is on the device, and fetches any other. */
export function Loca_SelectLocationRow(props: Props) {
  const { location, owned, downloading, showDivider, manageLocations, addLocation } = props;
  const { operations } = useContext(RootContext);
  const { id, name } = location;
  const open = () => Rout_toTimeline(id);
  // The name is filled in by a function because replace gives a meaning to signs such as "$&" in a
  // replacement string. A location with those in its name would otherwise be shown wrongly.
  const remove = () =>
    askFirst(
      I18N_pickCurrent({ enGB: "Are you sure you want to remove {name} from this device?" }).replace(
        "{name}",
        () => name,
      ),
      () => tellWentWrong(() => Loca_removeStoreFromUser(id)),
    );
  // The bus is fetched at the moment of the tap, not while the row is rendered.
  const add = () => tellWentWrong(() => addLocation(id, operations.getBus()));
  return (
    <Loca_LocationListItem
      location={location}
      showDivider={showDivider}
      rightContent={downloading ? "spinner" : owned ? "arrow" : "download"}
      onClick={downloading ? undefined : owned ? open : add}
      buttons={
        <div className="icon-buttons">
          <NavigateButton location={location} />
          {owned && manageLocations && (
            <IconButton
              label={`${I18N_pickCurrent({ enGB: "Remove from this device" })}: ${name}`}
              onClick={remove}
            >
              <span className="icon icon-bin-2" />
            </IconButton>
          )}
        </div>
      }
    />
  );
}
