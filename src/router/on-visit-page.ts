import { Rout_readAddress } from "./find-route.ts";
import { hashHistory } from "./history.ts";
import { isReportOfVisit } from "./routes/report.ts";

/** Whether the page on show is one of the open visit: its steps, or what one of them reports. */
export function Rout_isOnVisitPage(): boolean {
  const { pathname } = Rout_readAddress(hashHistory.current());
  return pathname.startsWith("/activity/") || isReportOfVisit(pathname);
}
