import { notBuilt } from "../base/not-built.ts";
import { type LazyPage, Rout_lazyPage } from "../router/lazy-page.tsx";

export type PageTable = ReturnType<typeof Rout_pageTable>;

/** Every page of the app by name, with where its code is. */
export function Rout_pageTable() {
  return {
    ...missing({
      Acti_FlowExecutionPage: notBuilt("Acti_FlowExecutionPage", "appBar"),
      Acti_ActivityPage: notBuilt("Acti_ActivityPage", "appBar"),
      PlannerApp: notBuilt("PlannerApp", "appBar"),
      Flow_ExecutionPage: notBuilt("Flow_ExecutionPage", "todo"),
      Flow_ActionExecutionPage: notBuilt("Flow_ActionExecutionPage", "todo"),
      Loca_OwnershipPage: notBuilt("Loca_OwnershipPage", "appBar"),
      LocationApp: notBuilt("LocationApp", "appBar"),
      Post_TextPostFormNew: notBuilt("Post_TextPostFormNew", "plain"),
      Post_TextPostFormEdit: notBuilt("Post_TextPostFormEdit", "plain"),
      Post_PhotoPage: notBuilt("Post_PhotoPage", "search"),
      Post_FilesPage: notBuilt("Post_FilesPage", "search"),
      Post_VideosPage: notBuilt("Post_VideosPage", "search"),
      Post_DetailPage: notBuilt("Post_DetailPage", "plain"),
      Proc_ContentPage: notBuilt("Proc_ContentPage", "search"),
      ReportApp: notBuilt("ReportApp", "appBar"),
      Rpts_View: notBuilt("Rpts_View", "plain"),
      Actn_ActionPage: notBuilt("Actn_ActionPage", "todo"),
      Actn_NewAction: notBuilt("Actn_NewAction", "plain"),
      Actn_EditAction: notBuilt("Actn_EditAction", "plain"),
      Actn_ReportActionPage: notBuilt("Actn_ReportActionPage", "plain"),
      Sett_App: notBuilt("Sett_App", "appBar"),
      SD_ViewSmartData: notBuilt("SD_ViewSmartData", "appBar"),
      Todo_ToDoPage: notBuilt("Todo_ToDoPage", "todo"),
      Todo_CurrentReportSummary: notBuilt("Todo_CurrentReportSummary", "todo"),
      Todo_OpenFlowReportSummary: notBuilt("Todo_OpenFlowReportSummary", "todo"),
      Todo_ScheduledReportSummary: notBuilt("Todo_ScheduledReportSummary", "todo"),
      Todo_AdHocReportSummary: notBuilt("Todo_AdHocReportSummary", "plain"),
      Unit_ContentPage: notBuilt("Unit_ContentPage", "search"),
      Srch_Page: notBuilt("Srch_Page", "search"),
      Noti_NotificationsPage: notBuilt("Noti_NotificationsPage", "notifications"),
      Gami_Leaderboard: notBuilt("Gami_Leaderboard", "appBar"),
    }),
    Invi_App: Rout_lazyPage(async () => (await import("./sign-in/pages/invite.tsx")).Invi_App),
    UI_Playground: Rout_lazyPage(async () => (await import("./playground/playground.tsx")).UI_Playground),
  };
}

export type FrameKind = "todo" | "search" | "notifications" | "appBar" | "plain";

/** Stands for pages that are not there yet, each in the frame that the real one will have. */
function missing<Name extends string>(frames: Record<Name, () => FrameKind>): Record<Name, LazyPage> {
  const pages = Object.entries<() => FrameKind>(frames).map(([name, frame]) => [
    name,
    Rout_lazyPage(async () => (await import("../frame/missing-page.tsx")).missingPage(frame)),
  ]);
  return Object.fromEntries(pages);
}
