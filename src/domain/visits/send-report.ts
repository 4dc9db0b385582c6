/*
 * Finishes the open visit in a fixed order: the report is stored, the visit is ended, the sync is
 * asked for, and the person is led to the next page. Calls that overlap share one run through a
 * promise kept in the module. An error that reaches the outer catch is logged, shown in a dialog
 * and answered with false.
 */
import { UI_okDialog } from "../../app-core/ui/dialog.tsx";
import type { Bus } from "../../base/bus.ts";
import { Cust_isSingleLocationMode } from "../../base/config/preferences.ts";
import { Logg_trackEvent } from "../../base/log/analytics.ts";
import { createLogger } from "../../base/log/create-logger.ts";
import { I18N_pickCurrent } from "../../i18n/inline-texts.ts";
import { Rout_isOnVisitPage } from "../../router/on-visit-page.ts";
import { Rout_toReportAction } from "../../router/routes/action.ts";
import { Rout_toTimelineReportEnd } from "../../router/routes/location.ts";
import { Rout_toPost } from "../../router/routes/post.ts";
import { Rout_replaceTodo, Rout_toTodo } from "../../router/routes/todo.ts";
import { Rout_setTodoReturn } from "../../router/tab-returns.ts";
import { DB_lookup } from "../../storage/main-db/lookup.ts";
import type { OpenReport } from "../../storage/rows/open-report.ts";
import type { Post } from "../../storage/rows/post.ts";
import { Sync_sync } from "../../sync/ask.ts";
import { endVisit } from "./send/end-visit.ts";
import { storeFinishedVisit } from "./send/finish-visit.ts";
import { Acti_cancelCurrentActivity } from "./visit.ts";

let sending: Promise<boolean> | undefined;

/**
 * Ends the open visit: its report waits for the sync, and the person is taken on. Tells whether that went well; if
 * not, the person has read so, and the visit is still open.
 */
export function Acti_sendReport(bus: Bus): Promise<boolean> {
  // Cleared however the run ends, so a failed visit can be sent again and the next visit gets a
  // run of its own.
  sending ??= send(bus).finally(() => {
    sending = undefined;
  });
  return sending;
}

async function send(bus: Bus): Promise<boolean> {
  const logger = createLogger("ActivityReportComplete");
  Logg_trackEvent("Start", { label: "activity.readySend" });
  try {
    // Comes before anything closes the visit, so a report that cannot be stored leaves it open.
    const finished = await storeFinishedVisit(logger);
    const post = await endVisit(logger, finished, Acti_cancelCurrentActivity);
    // Not awaited, so a slow sync does not hold the person up.
    Sync_sync("Activity report completed", bus).catch(() => {}); // the bus reports it
    Rout_setTodoReturn(null);
    // A tab that cannot be remembered is only logged; in the outer catch it would be shown as a
    // failed report although the visit has ended.
    if (Cust_isSingleLocationMode())
      await DB_lookup("todoPageTab")
        .set("done")
        .catch((error) => logger.error(error));
    if (Rout_isOnVisitPage()) goOn(finished.visit, post); // whoever has gone elsewhere stays there
    return true;
  } catch (error) {
    logger.error(error);
    UI_okDialog(
      I18N_pickCurrent({ enGB: "Warning" }),
      I18N_pickCurrent({ enGB: "Error submitting report, please try again" }),
    );
    return false;
  }
}

function goOn({ location, origin, scheduledInstance }: OpenReport, post: Post | null): void {
  if (!Cust_isSingleLocationMode()) Rout_toTimelineReportEnd(location.id);
  else if (origin != null && scheduledInstance)
    Rout_toReportAction(origin, scheduledInstance, Rout_replaceTodo);
  else if (post) Rout_toPost(post.id, Rout_replaceTodo);
  else Rout_toTodo();
}
