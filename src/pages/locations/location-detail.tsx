/*
 * Draws the page of one location: its name and address on top, three tabs below, and a button that
 * starts a workflow in the footer. The data comes in through props, while the choice of tab is
 * kept in the legacy store. A tap on a tab dispatches an action, the store changes, and the hook
 * draws the page again with the new tab's body. The tabs share nothing here but the location
 * itself.
 */
import { UI_Tabs } from "../../app-core/ui/tabs.tsx";
import { useLegacyState } from "../../app-core/use-legacy-state.ts";
import type { LoadStatus } from "../../base/dispatcher.ts";
import type { ShownTimeline } from "../../domain/locations/location-store.ts";
import type { ListedLocation } from "../../domain/locations/with-distance.ts";
import type { SmartDataGroup } from "../../domain/smart-data/records.ts";
import { I18N_translate } from "../../i18n/translate.ts";
import type { LocationTab } from "../../storage/legacy-state/state.ts";
import { store } from "../../storage/legacy-state/state-store.ts";
import type { SmartDataOrdering } from "../../storage/rows/smart-data.ts";
import { Loca_TimelineList } from "./parts/location-timeline.tsx";
import { type LocationPageMode, OneLocationPage } from "./parts/page-frame.tsx";
import { Loca_SmartData } from "./parts/smart-data-tab.tsx";
import { Loca_WorkflowPreview } from "./preview/workflow-preview.tsx";
import { Loca_StartWorkflowButton } from "./start/start-workflow-button.tsx";
import "./location-detail.css";

type Props = {
  mode: LocationPageMode;
  location: ListedLocation;
  timeline: ShownTimeline;
  smartStatus: LoadStatus;
  /**
   * Reaches the info tab together with its status and ordering; the other two tabs do not use
   * these three props.
   */
  smartData: readonly SmartDataGroup[];
  smartDataOrdering: readonly SmartDataOrdering[];
};

/** What happened at a location, what is known about it, and what a visit there would be. */
export function Loca_LocationDetail({ mode, location, timeline, ...smart }: Props) {
  // Since the choice is in the store and not in the component, it outlives this page: another
  // location opens on the tab that was used last, unless something else resets it.
  const selectedTab = useLegacyState((state) => state.location.selectedTab);
  const { id, name, address } = location;
  // Functions instead of elements, so that the body of the chosen tab is the only one that is
  // made. The Record type demands an entry for each LocationTab, which is why the call in the body
  // needs no fallback. A new tab needs an entry here and one in the list for UI_Tabs.
  const tabs: Record<LocationTab, () => React.ReactNode> = {
    timeline: () => <Loca_TimelineList timeline={timeline} locationId={id} locationName={name} />,
    info: () => (
      <Loca_SmartData
        location={location}
        status={smart.smartStatus}
        smartData={smart.smartData}
        ordering={smart.smartDataOrdering}
      />
    ),
    preview: () => <Loca_WorkflowPreview locationId={id} />,
  };
  return (
    <OneLocationPage mode={mode} footer={<Loca_StartWorkflowButton location={location} />}>
      <div className="Loca_LocationDetail">
        <header className="header">
          <span className="icon icon-map-marker-1" />
          <div>
            <h1 className="title">{name}</h1>
            <div className="address">{address}</div>
          </div>
        </header>
        <UI_Tabs
          tabs={[
            { key: "timeline", label: { text: I18N_translate("locations.tabNames.timeline") } },
            { key: "info", label: { text: I18N_translate("locations.tabNames.info") } },
            { key: "preview", label: { text: I18N_translate("locations.tabNames.preview") } },
          ]}
          selectedTab={selectedTab}
          onChange={(tab) => store.dispatch({ type: "location_SELECT_TAB", tab })}
        />
        <div className="Loca_LocationDetail_body">{tabs[selectedTab]()}</div>
      </div>
    </OneLocationPage>
  );
}
