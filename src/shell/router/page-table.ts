/*
 * Maps page names to lazy pages, each built from a function that imports the page's module and
 * picks the component out of it. Two entries import a module of their own; the others go through
 * `missing`, which imports `missing-page.tsx` and has it make a component for that name and frame.
 * Building the table therefore loads none of these modules: an import starts when its function is
 * called.
 */
import { type LazyPage, Rout_lazyPage } from "./lazy-page.tsx";

/**
 * Derived from the table itself, so a page added below is part of the type at once.
 */
export type PageTable = ReturnType<typeof Rout_pageTable>;

/** Every page of the app by name, with where its code is. */
export function Rout_pageTable() {
  // In the `missing` entries the name stands twice: the key is what the table is looked up by, the
  // string becomes the heading. The compiler doesn't compare them, so rename both together.
  return {
    Acti_FlowExecutionPage: missing("Acti_FlowExecutionPage", "appBar"),
    Acti_ActivityPage: missing("Acti_ActivityPage", "appBar"),
    PlannerApp: missing("PlannerApp", "appBar"),
    Flow_ExecutionPage: missing("Flow_ExecutionPage", "todo"),
    Flow_ActionExecutionPage: missing("Flow_ActionExecutionPage", "todo"),
    Loca_OwnershipPage: missing("Loca_OwnershipPage", "appBar"),
    LocationApp: missing("LocationApp", "appBar"),
    Post_TextPostFormNew: missing("Post_TextPostFormNew", "plain"),
    Post_TextPostFormEdit: missing("Post_TextPostFormEdit", "plain"),
    Post_PhotoPage: missing("Post_PhotoPage", "search"),
    Post_FilesPage: missing("Post_FilesPage", "search"),
    Post_VideosPage: missing("Post_VideosPage", "search"),
    Post_DetailPage: missing("Post_DetailPage", "plain"),
    Proc_ContentPage: missing("Proc_ContentPage", "search"),
    ReportApp: missing("ReportApp", "appBar"),
    Rpts_View: missing("Rpts_View", "plain"),
    Actn_ActionPage: missing("Actn_ActionPage", "todo"),
    Actn_NewAction: missing("Actn_NewAction", "plain"),
    Actn_EditAction: missing("Actn_EditAction", "plain"),
    Actn_ReportActionPage: missing("Actn_ReportActionPage", "plain"),
    Sett_App: missing("Sett_App", "appBar"),
    SD_ViewSmartData: missing("SD_ViewSmartData", "appBar"),
    Todo_ToDoPage: missing("Todo_ToDoPage", "todo"),
    Todo_CurrentReportSummary: missing("Todo_CurrentReportSummary", "todo"),
    Todo_OpenFlowReportSummary: missing("Todo_OpenFlowReportSummary", "todo"),
    Todo_ScheduledReportSummary: missing("Todo_ScheduledReportSummary", "todo"),
    Todo_AdHocReportSummary: missing("Todo_AdHocReportSummary", "plain"),
    Unit_ContentPage: missing("Unit_ContentPage", "search"),
    Srch_Page: missing("Srch_Page", "search"),
    Noti_NotificationsPage: missing("Noti_NotificationsPage", "notifications"),
    Gami_Leaderboard: missing("Gami_Leaderboard", "appBar"),
    Invi_App: Rout_lazyPage(async () => (await import("../../auth/pages/invite.tsx")).Invi_App),
    UI_Playground: Rout_lazyPage(
      async () => (await import("../../app-core/playground/playground.tsx")).UI_Playground,
    ),
  };
}

export type FrameKind = "todo" | "search" | "notifications" | "appBar" | "plain";

/** Stands for a page that is not there yet, in the frame that the real one will have. */
function missing(name: string, frame: FrameKind): LazyPage {
  return Rout_lazyPage(async () => (await import("./missing-page.tsx")).missingPage(name, frame));
}
