/*
 * Shows the locations on a map together with details of the selected one. The selection lives here
 * because both children need it: the map sets it on a marker click, clears it on dismissal and
 * gets it back as a prop, while the details only read it.
 */
import { useMemo, useState } from "react";
import { Base_commonDeps } from "../../app-core/common-deps.ts";
import { AppCore__page__Page } from "../../app-core/page/page.tsx";
import { UI_BackButton } from "../../app-core/ui/back-button.tsx";
import type { ListedLocation } from "../../domain/locations/with-distance.ts";
import { I18N_translate } from "../../i18n/translate.ts";
import { Navi_DefaultTopBar } from "../frame/app-bar.tsx";
import { Loca_LocationMap } from "./map/location-map.tsx";
import { Loca_DetailMini } from "./parts/detail-mini.tsx";
import "../../css/icons.css";
import "./map/location-map.css";

type Props = {
  ownLocations: readonly ListedLocation[];
  downloadingLocations: ReadonlySet<number>;
};

export function Loca_SelectMap({ ownLocations, downloadingLocations }: Props) {
  // Null means that nothing is selected, as at the start. The state holds the location itself and
  // not its id, so it stays as it was when tapped even if ownLocations changes.
  const [selectedLocation, select] = useState<ListedLocation | null>(null);
  // Selecting a marker renders the page again, but both children still get the same Set.
  const ownLocationIds = useMemo(() => new Set(ownLocations.map(({ id }) => id)), [ownLocations]);
  return (
    <AppCore__page__Page
      deps={Base_commonDeps()}
      header={
        <Navi_DefaultTopBar title={I18N_translate("pageTitles.location")} leftButton={<UI_BackButton />} />
      }
    >
      <div className="Loca_SelectMap">
        <Loca_LocationMap
          ownLocations={ownLocations}
          ownLocationIds={ownLocationIds}
          selectedLocation={selectedLocation}
          onMarkerClick={select}
          dismissLocation={() => select(null)}
        />
        <Loca_DetailMini
          location={selectedLocation}
          ownLocationIds={ownLocationIds}
          downloadingLocations={downloadingLocations}
        />
      </div>
    </AppCore__page__Page>
  );
}
