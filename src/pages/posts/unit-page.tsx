/*
 * Shows one unit under four tabs: its timeline, its description, its tasks and its files. The
 * address gives the unit and, optionally, a location, a workflow and a procedure, which stay with
 * the target for the content and for the way back. The unit is read once at mounting; the header
 * and two of the tabs wait for it, whereas the timeline and the files are fetched by target and
 * appear without it. A unit that is not on the device therefore still has a page.
 */
import { useEffect } from "react";
import { Base_commonDeps } from "../../app-core/common-deps.ts";
import { AppCore_CachedImage } from "../../app-core/media/cached-image.tsx";
import { AppCore__page__Page } from "../../app-core/page/page.tsx";
import { AppCore__page__TopBar } from "../../app-core/page/top-bar.tsx";
import { AppCore__page__TopBarBackButton } from "../../app-core/page/top-bar-buttons.tsx";
import { PromiseState_useOnMount } from "../../app-core/ui/promise-state.tsx";
import { UI_Tabs } from "../../app-core/ui/tabs.tsx";
import { createLogger } from "../../base/log/create-logger.ts";
import { Util_parseInteger } from "../../base/util/texts.ts";
import { fetchUnit } from "../../domain/workflows/units.ts";
import { I18N_pickCurrent } from "../../i18n/inline-texts.ts";
import type { UnitTarget } from "../../router/post-targets.ts";
import type { RoutedPage } from "../../router/route.ts";
import { Rout_toSearch } from "../../router/routes/search.ts";
import { Rout_toUnitContent } from "../../router/routes/unit.ts";
import { Rout_setSearchReturn } from "../../router/tab-returns.ts";
import { useWayBack } from "../../router/way-back.ts";
import { DB_lookup } from "../../storage/main-db/lookup.ts";
import type { Unit } from "../../storage/rows/unit.ts";
import { AppCore__page__BottomBar } from "../frame/bottom-bar.tsx";
import { Post_FilesTab } from "./content/files-tab.tsx";
import { useOrderedContent } from "./content/ordered-content.tsx";
import { WF_TasksTab } from "./content/tasks-tab.tsx";
import { Post_TimelineTab } from "./content/timeline-tab.tsx";
import { Unit_AboutTab } from "./content/unit-about-tab.tsx";
import { usePageTab } from "./content/use-page-tab.ts";
import "./posts.css";

const storedTab = DB_lookup("unitContentPageTab");

/** What is known of a unit, what happened to it, and the work that can be started on it. */
export function Unit_ContentPage({ params, location }: RoutedPage) {
  const read = (text: string | undefined) => Util_parseInteger(text ?? "");
  const { location: place, workflow, procedure } = location.query;
  // The unit has to be a number, so a text that cannot be parsed becomes -1. The other three may
  // stay without a value. For unit 12 with location=3 in the query, the target has unit 12 and
  // location 3 and nothing for the rest.
  const target = {
    unit: read(params.unitId) ?? -1,
    location: read(place),
    workflow: read(workflow),
    procedure: read(procedure),
  };
  // Another unit gets a new page, because the unit is read and the search return set at mounting
  // only. A change of the query alone keeps the page.
  return <ContentPage key={target.unit} target={target} />;
}

function ContentPage({ target }: { target: UnitTarget }) {
  const deps = Base_commonDeps();
  // The rest of the target goes back into the address, so returning here restores the location,
  // workflow and procedure as well.
  const { unit: unitId, ...query } = target;
  const { goBack, returnHere } = useWayBack((back) => Rout_toUnitContent(unitId, query, back), Rout_toSearch);
  const unit = PromiseState_useOnMount(deps, () => fetchUnit(createLogger("Unit_ContentPage"), unitId));
  // Until the tab has a value none of the four comparisons below holds, and only the row of tabs
  // is drawn.
  const [tab, setTab] = usePageTab(storedTab, "timeline");
  const renderOrdered = useOrderedContent(deps, { target, routeToReturnHere: returnHere });
  // biome-ignore lint/correctness/useExhaustiveDependencies: once
  useEffect(() => Rout_setSearchReturn(returnHere), []);
  const { promiseState } = unit;
  // True only when the read has ended without a unit. While it is still going on, the timeline
  // already allows posting.
  const isUnknown = promiseState.status === "resolved" && !promiseState.value;
  const leave = () => {
    // Who leaves by the Back button is done with the unit, so Search must not lead here again.
    // Leaving in another way, such as by the bottom bar, keeps the return that the effect has set.
    Rout_setSearchReturn(null);
    goBack();
  };

  return (
    <AppCore__page__Page
      deps={deps}
      header={
        <AppCore__page__TopBar deps={deps} leftButton={<AppCore__page__TopBarBackButton onClick={leave} />} />
      }
      footer={AppCore__page__BottomBar("search")}
    >
      <div className="Unit_ContentPage_root">
        {unit.render((found) => found && <Unit_ContentPageHeader unit={found} />)}
        <UI_Tabs
          selectedTab={tab}
          onChange={setTab}
          tabs={[
            { key: "timeline", label: "Loca.ContentPage.timeline" },
            { key: "about", label: "Loca.ContentPage.about" },
            { key: "tasks", label: "Loca.ContentPage.tasks" },
            { key: "files", label: "Loca.ContentPage.files" },
          ]}
        />
        {tab === "timeline" && renderOrdered((place) => <Post_TimelineTab {...place} canPost={!isUnknown} />)}
        {tab === "files" && renderOrdered((place) => <Post_FilesTab {...place} />)}
        {tab === "about" && unit.render((found) => (found ? <Unit_AboutTab unit={found} /> : <Unknown />))}
        {tab === "tasks" && unit.render((found) => (found ? <WF_TasksTab unit={found} /> : <Unknown />))}
      </div>
    </AppCore__page__Page>
  );
}

/**
 * The picture is optional, as is the whole data of a unit; the name stands alone without them.
 */
function Unit_ContentPageHeader({ unit: { name, data } }: { unit: Unit }) {
  return (
    <div className="Post_ContentPage_header">
      {data?.image && <AppCore_CachedImage src={data.image} />}
      <h1>{name}</h1>
    </div>
  );
}

/**
 * Takes the place of the about and tasks tabs, which need the unit's own row. The other two tabs
 * go by its id.
 */
function Unknown() {
  return (
    <p className="Post_FilesTab_none">
      {I18N_pickCurrent({ enGB: "Nothing is known of this unit on this device" })}
    </p>
  );
}
