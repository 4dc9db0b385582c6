/*
 * Shows one finished report, or the page that fits when there is none to show. On mount
 * `ReportView` asks whether the device is online, then fetches, and turns the outcome into one
 * value: the report, "missing" or "offline". The header and the body both draw from that value.
 * "Try again" runs the same fetch through the same promise state, so its result takes the place of
 * the offline page.
 */
import { Serv_isUnanswered } from "../../api/refusals.ts";
import { Base_commonDeps, type CommonDeps } from "../../app-core/common-deps.ts";
import { withCachedImageUrl } from "../../app-core/media/cached-image.tsx";
import { AppCore__page__Page } from "../../app-core/page/page.tsx";
import { AppCore__page__TopBar } from "../../app-core/page/top-bar.tsx";
import { AppCore__page__TopBarBackButton } from "../../app-core/page/top-bar-buttons.tsx";
import { AppCore__page__TopBarTitle } from "../../app-core/page/top-bar-title.tsx";
import { AppCore__ui__ReportSubject } from "../../app-core/timeline/report-subject.tsx";
import { AppCore__ui__GoOn } from "../../app-core/ui/go-on.tsx";
import { AppCore__ui__NoInternetPage } from "../../app-core/ui/no-internet-page.tsx";
import { PromiseState_useOnMount } from "../../app-core/ui/promise-state.tsx";
import { Rout_toNotFound } from "../../router/navigate.ts";
import type { RoutedPage } from "../../router/route.ts";
import { Rout_toReportView } from "../../router/routes/report.ts";
import { Rout_toSearch } from "../../router/routes/search.ts";
import { Rout_toUnitContent } from "../../router/routes/unit.ts";
import { useWayBack } from "../../router/way-back.ts";
import type { Unit } from "../../storage/rows/unit.ts";
import { ReportBody } from "./report-body.tsx";
import { fetchViewedReport, type ViewedReport } from "./viewed-report.ts";
import "./report-view.css";

type Collaborators = { deps?: CommonDeps; fetchReport?: typeof fetchViewedReport };

/** Shows a finished report as the server has it. */
export function Rpts_View({ params, ...collaborators }: Pick<RoutedPage, "params"> & Collaborators) {
  const reportId = Number.parseInt(params.reportId!, 10);
  // The fetch runs on mount, so the key forces a new mount for another id. Without it, going from
  // report 5 to report 6 would leave report 5 on screen.
  return <ReportView key={reportId} reportId={reportId} {...collaborators} />;
}

function ReportView({
  reportId,
  deps = Base_commonDeps(),
  fetchReport = fetchViewedReport,
}: Collaborators & { reportId: number }) {
  // `returnHere` opens this report again with its own way back handed on, so a detour through a
  // unit does not lose where people came from.
  const { goBack, returnHere } = useWayBack((back) => Rout_toReportView(reportId, back), Rout_toSearch);
  const fetch = async () => {
    try {
      // Null becomes a word of its own, so that a report the server lacks can be told from a load
      // that has no result yet.
      return (await fetchReport(deps.createLogger("Rpts_viewReportFetch"), reportId)) ?? "missing";
    } catch (error) {
      if (Serv_isUnanswered(error)) return "offline"; // the connection has broken meanwhile
      // Other errors stay failures of the load, rather than pass for a lost connection.
      throw error;
    }
  };
  // The connection is asked about first, so no request is made while the device is offline.
  const loaded = PromiseState_useOnMount<ViewedReport | "missing" | "offline">(deps, async () =>
    (await deps.isOnline()) ? fetch() : "offline",
  );
  const tryAgain = async () => {
    // Still offline, nothing is triggered and the offline page stays as it is.
    if (await deps.isOnline()) loaded.trigger(fetch);
  };

  const value = loaded.maybeGet();
  // The header is drawn outside `loaded.render`, so it has to cope with every state. Unless a
  // report has loaded it gets null, and shows the Back button without a title or subject.
  const report = typeof value === "object" ? value : null;
  return (
    <div className="Rpts_View">
      <AppCore__page__Page
        deps={deps}
        header={
          <div className="Rpts_View_header-wrapper">
            <AppCore__page__TopBar
              deps={deps}
              leftButton={<AppCore__page__TopBarBackButton onClick={goBack} />}
            >
              <AppCore__page__TopBarTitle deps={deps} header={report?.title} />
            </AppCore__page__TopBar>
            {report?.subjectUnit && <Subject unit={report.subjectUnit} routeToReturnHere={returnHere} />}
          </div>
        }
        hideFooter
      >
        {loaded.render((shown) => {
          if (shown === "offline") return <AppCore__ui__NoInternetPage deps={deps} onClick={tryAgain} />;
          if (shown === "missing") return <AppCore__ui__GoOn to={Rout_toNotFound} />;
          return <ReportBody viewing={{ deps, report: shown, routeToReturnHere: returnHere }} />;
        })}
      </AppCore__page__Page>
    </div>
  );
}

/**
 * A unit without data or image is still shown, with `imageUrl` undefined. The tap hands
 * `routeToReturnHere` to the unit's page, so that going back from there ends at this report.
 */
function Subject({ unit, routeToReturnHere }: { unit: Unit; routeToReturnHere: () => void }) {
  return (
    <AppCore__ui__ReportSubject
      className="Rpts_View_report-subject"
      deps={Base_commonDeps()}
      unitName={unit.name}
      imageUrl={unit.data?.image}
      withCachedImageUrl={withCachedImageUrl}
      onClick={() => Rout_toUnitContent(unit.id, {}, routeToReturnHere)}
    />
  );
}
