/*
 * Shows the posts and files that belong to one procedure, under its name and two tabs. The id
 * comes from the address; the inner page reads the procedure once, and either draws the tabs or
 * hands over to a piece that leads on to the not-found page. The chosen tab goes through a stored
 * setting, while the way back is shared by the Back button, the posts that are opened from here
 * and the Search tab. The content of both tabs comes through one ordered-content hook, which gives
 * them the same properties.
 */
import { type ReactNode, useEffect } from "react";
import { Base_commonDeps } from "../../app-core/common-deps.ts";
import { AppCore__page__Page } from "../../app-core/page/page.tsx";
import { AppCore__page__TopBar } from "../../app-core/page/top-bar.tsx";
import { AppCore__page__TopBarBackButton } from "../../app-core/page/top-bar-buttons.tsx";
import { AppCore__page__TopBarTitle } from "../../app-core/page/top-bar-title.tsx";
import { UI_BackButton } from "../../app-core/ui/back-button.tsx";
import { AppCore__ui__GoOn } from "../../app-core/ui/go-on.tsx";
import { UI_Icon } from "../../app-core/ui/icon.tsx";
import { PromiseState_useOnMount } from "../../app-core/ui/promise-state.tsx";
import { UI_Tabs } from "../../app-core/ui/tabs.tsx";
import { Cust_isSingleLocationMode } from "../../base/config/preferences.ts";
import { createLogger } from "../../base/log/create-logger.ts";
import { Util_parseInteger } from "../../base/util/texts.ts";
import { I18N_inCapitals } from "../../i18n/capitals.ts";
import { I18N_pickCurrent } from "../../i18n/inline-texts.ts";
import { Rout_toNotFound } from "../../router/navigate.ts";
import type { RoutedPage } from "../../router/route.ts";
import { Rout_toProcedureContent } from "../../router/routes/procedure.ts";
import { Rout_toSearch } from "../../router/routes/search.ts";
import { Rout_setSearchReturn } from "../../router/tab-returns.ts";
import { useWayBack } from "../../router/way-back.ts";
import { DB_lookup } from "../../storage/main-db/lookup.ts";
import { procedures } from "../../storage/main-db/main-db.ts";
import type { Procedure } from "../../storage/rows/procedure.ts";
import { Navi_DefaultTopBar } from "../frame/app-bar.tsx";
import { AppCore__page__BottomBar } from "../frame/bottom-bar.tsx";
import { Post_FilesTab } from "./content/files-tab.tsx";
import { useOrderedContent } from "./content/ordered-content.tsx";
import { Post_TimelineTab } from "./content/timeline-tab.tsx";
import { usePageTab } from "./content/use-page-tab.ts";
import "./posts.css";

const storedTab = DB_lookup("procedureContentPageTab");

/** What was done and said under a procedure. */
export function Proc_ContentPage({ params }: RoutedPage) {
  // An id that cannot be parsed becomes -1, so that the lookup is given a number in any case and
  // can end in the not-found branch.
  const procedureId = Util_parseInteger(params.procedureId!) ?? -1;
  // The key makes React build a new page when the id changes. Without it the procedure read at
  // mounting and the search return set once would still belong to the former id.
  return <ContentPage key={procedureId} procedureId={procedureId} />;
}

function ContentPage({ procedureId }: { procedureId: number }) {
  const deps = Base_commonDeps();
  // The first function builds the route to this page with a given way back; Rout_toSearch is where
  // Back leads when there is none.
  const { goBack, returnHere } = useWayBack(
    (back) => Rout_toProcedureContent(procedureId, back),
    Rout_toSearch,
  );
  // A row that does not exist becomes null, which is a finished result and not a read that is
  // still going on.
  const procedure = PromiseState_useOnMount(deps, async () => (await procedures().get(procedureId)) ?? null);
  // The content below waits until the tab has a value; the row of tabs itself is drawn at once.
  const [tab, setTab] = usePageTab(storedTab, "timeline");
  const renderOrdered = useOrderedContent(deps, {
    target: { procedure: procedureId },
    routeToReturnHere: returnHere,
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: once
  useEffect(() => Rout_setSearchReturn(returnHere), []);

  // A deleted procedure is still a row in the database, so both that and a missing one are sent to
  // NotFound.
  return (
    <div className="Proc_ContentPage">
      <AppCore__page__Page deps={deps} header={topBar(goBack)} footer={AppCore__page__BottomBar("search")}>
        {procedure.render((found) =>
          !found || found.isDeleted ? (
            <NotFound procedure={found} procedureId={procedureId} />
          ) : (
            <>
              <div className="Post_ContentPage_header">
                {UI_Icon("wrench")}
                <h2>{found.name}</h2>
              </div>
              <UI_Tabs
                selectedTab={tab}
                onChange={setTab}
                tabs={[
                  { key: "timeline", label: "Loca.ContentPage.timeline" },
                  { key: "files", label: "Loca.ContentPage.files" },
                ]}
              />
              {tab &&
                renderOrdered((place) =>
                  tab === "timeline" ? <Post_TimelineTab {...place} /> : <Post_FilesTab {...place} />,
                )}
            </>
          ),
        )}
      </AppCore__page__Page>
    </div>
  );
}

function NotFound({ procedure, procedureId }: { procedure: Procedure | null; procedureId: number }) {
  // A deleted procedure leads away silently, while a missing one also leaves a warning with its
  // id. Both end on the same page.
  const leadOn = () => {
    if (!procedure) {
      createLogger("ProcedureContentPage.componentDidMount").warn("missing procedure", { procedureId });
    }
    // Has to undo what the effect of ContentPage has set when this page was mounted.
    Rout_setSearchReturn(null); // the next tap on Search would lead here again
    Rout_toNotFound();
  };
  return <AppCore__ui__GoOn to={leadOn} />;
}

function topBar(goBack: () => void): ReactNode {
  const deps = Base_commonDeps();
  // Rows of work have room for a shorter Spanish word only.
  const title = I18N_pickCurrent({ enGB: "Procedure", esES: "Procedimiento" });
  // Outside single-location mode the default bar is used with the title as it is; the other bar
  // gets it in capitals.
  if (!Cust_isSingleLocationMode()) {
    return <Navi_DefaultTopBar title={title} leftButton={<UI_BackButton onBack={goBack} />} />;
  }
  return (
    <AppCore__page__TopBar deps={deps} leftButton={<AppCore__page__TopBarBackButton onClick={goBack} />}>
      <AppCore__page__TopBarTitle deps={deps} header={I18N_inCapitals(title)} />
    </AppCore__page__TopBar>
  );
}
