/*
 * Shows a small panel for the location selected on the map. What it offers depends on two sets of
 * ids: an own location opens its timeline and can start a workflow, one that is being downloaded
 * shows progress, and any other can be downloaded. The panel keeps no state of its own, so it
 * changes as soon as the parent passes new sets.
 */
import { useContext } from "react";
import { RootContext } from "../../../app-core/base-component.tsx";
import { UI_BannerButton } from "../../../app-core/ui/banner-button.tsx";
import { UI_LoadingEllipsis } from "../../../app-core/ui/loading-ellipsis.tsx";
import { Loca_addLocationToUser } from "../../../domain/locations/add-location-to-user.ts";
import type { ListedLocation } from "../../../domain/locations/with-distance.ts";
import { I18N_translate } from "../../../i18n/translate.ts";
import { Rout_toTimeline } from "../../../router/routes/location.ts";
import { Loca_StartWorkflowButton } from "../start/start-workflow-button.tsx";
import { tellWentWrong } from "../tell-went-wrong.ts";

type Props = {
  location: ListedLocation | null;
  ownLocationIds: ReadonlySet<number>;
  downloadingLocations: ReadonlySet<number>;
};

/** The location that was tapped on the map, and what can be done with it. */
export function Loca_DetailMini({ location, ownLocationIds, downloadingLocations }: Props) {
  // Stands before the early return because React needs the same hooks at each draw.
  const { operations } = useContext(RootContext);
  // An empty element stays in place while nothing is selected.
  if (!location) return <div className="Loca_DetailMini collapsed" />;
  // Checked before the downloads: an id that is in both sets counts as own.
  const isOwn = ownLocationIds.has(location.id);
  const info = (
    <>
      <span className="title">{location.name}</span>
      <span className="address">{location.address}</span>
    </>
  );
  // The key gives each location a fresh start button, without state from the one before. While a
  // download runs the button has no handler, so a second tap cannot start it again.
  return (
    <section className="Loca_DetailMini" aria-live="polite">
      {isOwn ? (
        <button type="button" className="info" onClick={() => Rout_toTimeline(location.id)}>
          {info}
        </button>
      ) : (
        <div className="info near">{info}</div>
      )}
      {isOwn ? (
        <Loca_StartWorkflowButton key={location.id} location={location} />
      ) : downloadingLocations.has(location.id) ? (
        <UI_BannerButton
          secondary
          label={
            <span>
              {I18N_translate("common.downloading")}
              <UI_LoadingEllipsis />
            </span>
          }
        />
      ) : (
        <UI_BannerButton
          secondary
          label={I18N_translate("locations.downloadLocation")}
          onClick={() => tellWentWrong(() => Loca_addLocationToUser(location.id, operations.getBus()))}
        />
      )}
    </section>
  );
}
