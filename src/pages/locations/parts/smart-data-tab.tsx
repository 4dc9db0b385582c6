/*
 * Shows the owners of a location, a button to edit its information for those with the privilege,
 * and the information itself. What the store holds may belong to another location, so the
 * reference keys are compared before any of it is used. The outcome selects between a pulse, the
 * list and a text that nothing is known, and also the label of the button.
 */
import { FlatButton } from "../../../app-core/controls/button.tsx";
import { AppCore__ui__Pulse } from "../../../app-core/ui/pulse.tsx";
import type { LoadStatus } from "../../../base/dispatcher.ts";
import { SD_referenceKey, type SmartDataGroup } from "../../../domain/smart-data/records.ts";
import { I18N_translate } from "../../../i18n/translate.ts";
import { Rout_toLocationEditInfo } from "../../../router/routes/location.ts";
import { User_hasAppPrivilege } from "../../../session/user.ts";
import type { Location } from "../../../storage/rows/location.ts";
import type { SmartDataOrdering } from "../../../storage/rows/smart-data.ts";
import { SD_SmartDataList } from "../../smart-data/smart-data-list.tsx";
import { Loca_OwnershipBar } from "./ownership-bar.tsx";

type Props = {
  location: Location;
  status: LoadStatus;
  smartData: readonly SmartDataGroup[];
  ordering: readonly SmartDataOrdering[];
};

/** Who looks after a location, and what is known about it. */
export function Loca_SmartData({ location, status, smartData, ordering }: Props) {
  // Built by the same function as the keys of the groups, so that the two can be compared
  // directly. With no groups at all the comparison below holds, and an empty result counts as this
  // location's own.
  const ownKey = SD_referenceKey([{ target: "locations", id: location.id }]);
  // The store may still hold what another page asked for.
  const isOwn = smartData.every(({ spec }) => SD_referenceKey(spec) === ownKey);
  // Data of another location counts as still loading, because its own is yet to come. After a
  // failure that wait would not end, so the pulse stops then.
  const isLoading = status === "loading" || (!isOwn && status !== "failure");
  // Looks at the first group only; a missing or empty one gives false. Without isOwn the button
  // could offer to edit information that belongs to another location.
  const hasData = isOwn && !!smartData[0]?.data.length;
  return (
    <div className="Loca_SmartData">
      <Loca_OwnershipBar locationId={location.id} />
      {User_hasAppPrivilege("smartData") && (
        <FlatButton
          primary
          className="Loca_SmartData_edit-info"
          icon={<span className="icon icon-new" />}
          label={I18N_translate(hasData ? "locations.editStoreInfo" : "locations.addStoreInfo")}
          onClick={Rout_toLocationEditInfo}
        />
      )}
      {isLoading ? (
        <AppCore__ui__Pulse />
      ) : hasData ? (
        <SD_SmartDataList
          id="location-smart-data"
          status={status}
          data={smartData}
          ordering={ordering}
          highlight={{ type: "locationName", value: location.name }}
        />
      ) : (
        <p>{I18N_translate("locations.noStoreInfo")}</p>
      )}
    </div>
  );
}
