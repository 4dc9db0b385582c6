/*
 * Shows an action's history under two tabs. The timeline runs from the completion back to the
 * assignment and the report that the action came from, and each part draws and loads itself inside
 * its own `Entry`. The attachments tab first asks whether there is a connection, then picks one
 * source of files. What the tabs show comes in through `ActionHistory`, so the page around them
 * has to load it.
 */
import { type ReactNode, useState } from "react";
import { Base_commonDeps, type CommonDeps } from "../../../app-core/common-deps.ts";
import { AppCore__error__ErrorBoundary } from "../../../app-core/error/error-boundary.tsx";
import { AppCore__report__SummaryDivider } from "../../../app-core/report/summary-section.tsx";
import { AppCore__ui__NoInternetPage } from "../../../app-core/ui/no-internet-page.tsx";
import { PromiseState_useOnMount } from "../../../app-core/ui/promise-state.tsx";
import { UI_Tabs } from "../../../app-core/ui/tabs.tsx";
import type {
  ActionOrigin,
  AssigneeId,
  TextCompletion,
  WorkflowCompletion,
} from "../../../domain/actions/completion.ts";
import type { ExtensibleFile } from "../../../engine/answer-model.ts";
import { I18N_pick } from "../../../i18n/inline-texts.ts";
import { Actn_Files_noFiles } from "../attachments/files.tsx";
import { Actn_ReportFiles, ReportActionFiles } from "../attachments/report-files.tsx";
import { Actn_Assigner } from "./assigner.tsx";
import { Actn_CompletedReport, Actn_CompletionText } from "./completed.tsx";
import { Actn_ReportLink } from "./report-link.tsx";
import "./action-timeline.css";

export type ActionHistory = {
  workflowCompletion?: WorkflowCompletion | null;
  textCompletion?: TextCompletion | null;
  assigner: { actionCreator: number; assignee: AssigneeId };
  originatingReport?: ActionOrigin | null;
  /** The server's id of the report whose files are shown. Without it, `fileIds` and `extensibleFiles` are. */
  reportId?: number;
  fileIds?: string[];
  extensibleFiles?: ExtensibleFile[];
  /** Opens the page again that shows this history. */
  routeToReturnHere: () => void;
  /**
   * Run from the no-internet page of the attachments tab, for the owner of the data to load it
   * again.
   */
  reloadData: () => void;
};

/**
 * `as const` keeps the keys as literal types, from which the type of the selected tab is derived.
 * A tab added here also needs a case in the render below, where any key but "timeline" shows the
 * attachments.
 */
const tabs = [
  { key: "timeline", label: "Actn.ActionPage.timeline" },
  { key: "attachments", label: "Actn.ActionPage.attachments" },
] as const;

/** How an action came about and how it was completed, and the files that came with that. */
export function Actn_TimelineAndAttachments(props: ActionHistory) {
  // Just the selected tab is mounted. Going back to a tab mounts it anew, so its lookups, and the
  // check for a connection, run again.
  const [tab, setTab] = useState<(typeof tabs)[number]["key"]>("timeline");
  const deps = Base_commonDeps();
  return (
    <div className="Actn_TimelineAndAttachments">
      <UI_Tabs tabs={tabs} selectedTab={tab} onChange={setTab} />
      {tab === "timeline" ? <Timeline deps={deps} {...props} /> : <Attachments deps={deps} {...props} />}
    </div>
  );
}

type Props = ActionHistory & { deps: CommonDeps };

function Timeline(props: Props) {
  const { deps, workflowCompletion, textCompletion, assigner, originatingReport, routeToReturnHere } = props;
  // The order on the screen is fixed here, latest event first, and not sorted by date. The
  // assignment is the one entry that has no condition. An origin without a post gets no entry, as
  // there would be nothing to link to; setting `post` again in the copy gives `Actn_Origin` the
  // checked, non-optional type.
  return (
    <>
      {workflowCompletion && (
        <Entry deps={deps}>
          <Actn_CompletedReport completion={workflowCompletion} {...{ deps, routeToReturnHere }} />
        </Entry>
      )}
      {textCompletion && (
        <Entry deps={deps}>
          <Actn_CompletionText deps={deps} completion={textCompletion} />
        </Entry>
      )}
      <Entry deps={deps}>
        <Actn_Assigner deps={deps} {...assigner} />
      </Entry>
      {originatingReport?.post && (
        <Entry deps={deps}>
          <Actn_Origin
            origin={{ ...originatingReport, post: originatingReport.post }}
            {...{ deps, routeToReturnHere }}
          />
        </Entry>
      )}
    </>
  );
}

/** An entry of the timeline. When it cannot be drawn, the others are still there. */
function Entry({ deps, children }: { deps: CommonDeps; children: ReactNode }) {
  // The divider is outside the boundary, so it stays in place when the entry's content fails.
  return (
    <>
      <AppCore__report__SummaryDivider />
      <AppCore__error__ErrorBoundary deps={deps} onError={deps.reportError}>
        {children}
      </AppCore__error__ErrorBoundary>
    </>
  );
}

function Actn_Origin({
  deps,
  origin,
  routeToReturnHere,
}: {
  deps: CommonDeps;
  origin: ActionOrigin & { post: string };
  routeToReturnHere: () => void;
}) {
  // The spread brings the link its post, report id and comment count. The workflow's name is
  // passed as `knownTitle`, to be used when no title can be fetched.
  return (
    <>
      <h2 className="Actn_Timeline_label">{I18N_pick(deps.language, { enGB: "See original report:" })}</h2>
      <Actn_ReportLink {...{ deps, ...origin, routeToReturnHere }} knownTitle={origin.workflowName} />
    </>
  );
}

function Attachments({ deps, reportId, fileIds, extensibleFiles, reloadData }: Props) {
  const isOnline = PromiseState_useOnMount(deps, () => deps.isOnline());
  return isOnline.render((is) => {
    // Checked before the sources, so offline even an action without files shows the no-internet
    // page.
    if (!is) return <AppCore__ui__NoInternetPage deps={deps} onClick={reloadData} />;
    // A report id wins over the two lists: with `reportId` 57 and `fileIds` both given, the files
    // of report 57 are shown.
    if (reportId) return <Actn_ReportFiles reportId={reportId} />;
    // An empty list still counts as given, so `[]` goes to `ReportActionFiles`. The text for no
    // files here needs both lists to be missing.
    if (fileIds || extensibleFiles) return <ReportActionFiles {...{ fileIds, extensibleFiles }} />;
    return <Actn_Files_noFiles deps={deps} />;
  });
}
