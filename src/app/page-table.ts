/*
 * Maps the name of each page to a loader for its code, so that building the table loads none of
 * the pages listed in it. An entry hands `Rout_lazyPage` a function that imports one module and
 * picks one export from it. The key and the name of that export are the same in every entry, while
 * the folder can differ from what the name suggests: `Unit_ContentPage` is in `posts`, and
 * `Flow_ExecutionPage` in `reports`. To add or move a page, keep its key, import path and export
 * in step.
 */
import { Rout_lazyPage } from "../pages/frame/lazy-page.tsx";
import type { PageTable } from "../router/page-names.ts";

/** Every page of the app by name, with where its code is. */
export function Rout_pageTable(): PageTable {
  // The imports stand inside functions because a static import at the top would bring in the code
  // of all pages together with this table. Each path is written out in full as a plain string,
  // which lets a bundler see which module is meant and put it in a chunk of its own; a path put
  // together at run time would hide that. An import can also fail, for instance without a
  // connection, and the function then rejects, so that has to be dealt with by whoever calls it.
  // Each call of `Rout_pageTable` wraps the pages anew and returns a new object, as nothing here
  // keeps the earlier one.
  return {
    Acti_ActivityPage: Rout_lazyPage(
      async () => (await import("../pages/visits/visit-page.tsx")).Acti_ActivityPage,
    ),
    Acti_FlowExecutionPage: Rout_lazyPage(
      async () => (await import("../pages/visits/flow-execution-page.tsx")).Acti_FlowExecutionPage,
    ),
    Actn_ActionPage: Rout_lazyPage(
      async () => (await import("../pages/actions/action-page.tsx")).Actn_ActionPage,
    ),
    Actn_EditAction: Rout_lazyPage(
      async () => (await import("../pages/actions/edit-action-page.tsx")).Actn_EditAction,
    ),
    Actn_NewAction: Rout_lazyPage(
      async () => (await import("../pages/actions/new-action-page.tsx")).Actn_NewAction,
    ),
    Actn_ReportActionPage: Rout_lazyPage(
      async () => (await import("../pages/actions/report-action-page.tsx")).Actn_ReportActionPage,
    ),
    Flow_ActionExecutionPage: Rout_lazyPage(
      async () => (await import("../pages/reports/action-execution-page.tsx")).Flow_ActionExecutionPage,
    ),
    Flow_ExecutionPage: Rout_lazyPage(
      async () => (await import("../pages/reports/execution-page.tsx")).Flow_ExecutionPage,
    ),
    Gami_Leaderboard: Rout_lazyPage(
      async () => (await import("../pages/points/leaderboard-page.tsx")).Gami_Leaderboard,
    ),
    Invi_App: Rout_lazyPage(async () => (await import("../pages/sign-in/invite.tsx")).Invi_App),
    Loca_OwnershipPage: Rout_lazyPage(
      async () => (await import("../pages/locations/ownership-page.tsx")).Loca_OwnershipPage,
    ),
    LocationApp: Rout_lazyPage(async () => (await import("../pages/locations/location-app.tsx")).LocationApp),
    Noti_NotificationsPage: Rout_lazyPage(
      async () => (await import("../pages/posts/notifications-page.tsx")).Noti_NotificationsPage,
    ),
    PlannerApp: Rout_lazyPage(async () => (await import("../pages/planner/planner-app.tsx")).PlannerApp),
    Post_DetailPage: Rout_lazyPage(
      async () => (await import("../pages/posts/detail-page.tsx")).Post_DetailPage,
    ),
    Post_FilesPage: Rout_lazyPage(async () => (await import("../pages/posts/files-page.tsx")).Post_FilesPage),
    Post_PhotoPage: Rout_lazyPage(async () => (await import("../pages/posts/photo-page.tsx")).Post_PhotoPage),
    Post_TextPostFormEdit: Rout_lazyPage(
      async () => (await import("../pages/posts/edit-text-post-page.tsx")).Post_TextPostFormEdit,
    ),
    Post_TextPostFormNew: Rout_lazyPage(
      async () => (await import("../pages/posts/new-text-post-page.tsx")).Post_TextPostFormNew,
    ),
    Post_VideosPage: Rout_lazyPage(
      async () => (await import("../pages/posts/videos-page.tsx")).Post_VideosPage,
    ),
    Proc_ContentPage: Rout_lazyPage(
      async () => (await import("../pages/posts/procedure-page.tsx")).Proc_ContentPage,
    ),
    ReportApp: Rout_lazyPage(async () => (await import("../pages/visits/report-app.tsx")).ReportApp),
    Rpts_View: Rout_lazyPage(async () => (await import("../pages/finished-report/view-page.tsx")).Rpts_View),
    SD_ViewSmartData: Rout_lazyPage(
      async () => (await import("../pages/smart-data/view-smart-data-page.tsx")).SD_ViewSmartData,
    ),
    Sett_App: Rout_lazyPage(async () => (await import("../pages/settings/settings-app.tsx")).Sett_App),
    Srch_Page: Rout_lazyPage(async () => (await import("../pages/search/search-page.tsx")).Srch_Page),
    Todo_AdHocReportSummary: Rout_lazyPage(
      async () => (await import("../pages/todo/ad-hoc-report-page.tsx")).Todo_AdHocReportSummary,
    ),
    Todo_CurrentReportSummary: Rout_lazyPage(
      async () => (await import("../pages/todo/current-report-page.tsx")).Todo_CurrentReportSummary,
    ),
    Todo_OpenFlowReportSummary: Rout_lazyPage(
      async () => (await import("../pages/todo/open-flow-report-page.tsx")).Todo_OpenFlowReportSummary,
    ),
    Todo_ScheduledReportSummary: Rout_lazyPage(
      async () => (await import("../pages/todo/scheduled-report-page.tsx")).Todo_ScheduledReportSummary,
    ),
    Todo_ToDoPage: Rout_lazyPage(async () => (await import("../pages/todo/todo-page.tsx")).Todo_ToDoPage),
    UI_Playground: Rout_lazyPage(async () => (await import("./playground/playground.tsx")).UI_Playground),
    Unit_ContentPage: Rout_lazyPage(
      async () => (await import("../pages/posts/unit-page.tsx")).Unit_ContentPage,
    ),
  };
}
