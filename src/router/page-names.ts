/*
 * Ties the names by which the route lists ask for pages to lazily loaded components, so that those
 * lists need not import the code of a page themselves.
 */
import type { LazyPage } from "./route.ts";

/** The pages that the routes lead to. The app hands in where the code of each is. */
export type PageTable = Record<PageName, LazyPage>;

/**
 * PageTable demands an entry for every name here, so a name that is added must also get its
 * component in the table the app hands in.
 */
type PageName =
  | "Acti_ActivityPage"
  | "Acti_FlowExecutionPage"
  | "Actn_ActionPage"
  | "Actn_EditAction"
  | "Actn_NewAction"
  | "Actn_ReportActionPage"
  | "Flow_ActionExecutionPage"
  | "Flow_ExecutionPage"
  | "Gami_Leaderboard"
  | "Invi_App"
  | "Loca_OwnershipPage"
  | "LocationApp"
  | "Noti_NotificationsPage"
  | "PlannerApp"
  | "Post_DetailPage"
  | "Post_FilesPage"
  | "Post_PhotoPage"
  | "Post_TextPostFormEdit"
  | "Post_TextPostFormNew"
  | "Post_VideosPage"
  | "Proc_ContentPage"
  | "ReportApp"
  | "Rpts_View"
  | "SD_ViewSmartData"
  | "Sett_App"
  | "Srch_Page"
  | "Todo_AdHocReportSummary"
  | "Todo_CurrentReportSummary"
  | "Todo_OpenFlowReportSummary"
  | "Todo_ScheduledReportSummary"
  | "Todo_ToDoPage"
  | "UI_Playground"
  | "Unit_ContentPage";
