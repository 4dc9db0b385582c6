/*
 * Shows a map icon as a button that opens navigation to the location's `mapAddress`; the icon has
 * no text, so the label names the location and says what the button does.
 */
import { IconButton } from "../../app-core/controls/icon-button.tsx";
import { Loca_openNavigation } from "../../domain/locations/open-navigation.ts";
import type { ListedLocation } from "../../domain/locations/with-distance.ts";
import { I18N_pickCurrent } from "../../i18n/inline-texts.ts";

/** Leads the person to the location. */
export function NavigateButton({ location: { name, mapAddress } }: { location: ListedLocation }) {
  return (
    <IconButton
      label={`${I18N_pickCurrent({ enGB: "Navigate to" })} ${name}`}
      onClick={() => Loca_openNavigation(mapAddress)}
    >
      <span className="icon icon-map-location" />
    </IconButton>
  );
}
