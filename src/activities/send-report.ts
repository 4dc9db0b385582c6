/*
 * Finishes a visit in two stages. First `send` has the report stored; if that fails, the person
 * sees a dialog and can try again. Then `handOver` brings the rest of the app up to date: the done
 * list, the post, photos, the award and the sync. It discards the open visit near the end, and
 * `goOn` chooses the next page.
 */
import { UI_okDialog } from "../app-core/ui/dialog.tsx";
import type { Bus } from "../base/bus.ts";
import { Cust_isSingleLocationMode } from "../base/config/preferences.ts";
import { Logg_trackEvent } from "../base/log/analytics.ts";
import { err } from "../base/log/crash-report.ts";
import { createLogger } from "../base/log/create-logger.ts";
import type { Logger } from "../base/log/logger.ts";
import { Util_retry } from "../base/util/async.ts";
import { Gami_awardReportComplete } from "../gamification/awards.ts";
import { I18N_pickCurrent } from "../i18n/inline-texts.ts";
import { Post_reportPosts, Post_saveReportPost } from "../posts/report-post.ts";
import { Rout_toReportAction } from "../router/routes/action.ts";
import { Rout_toTimelineReportEnd } from "../router/routes/location.ts";
import { Rout_toPost } from "../router/routes/post.ts";
import { Rout_toTodo } from "../router/routes/todo.ts";
import { Rout_setTodoReturn } from "../router/tab-returns.ts";
import { store } from "../storage/legacy-state/state-store.ts";
import { DB_lookup } from "../storage/main-db/lookup.ts";
import type { OpenReport } from "../storage/rows/open-report.ts";
import type { Post } from "../storage/rows/post.ts";
import { Sync_sync } from "../sync/ask.ts";
import { Uplo_prunePhotos } from "../sync/uploads/photos.ts";
import { Todo_saveDoneReport } from "../todo/done-reports.ts";
import { type FinishedVisit, storeFinishedVisit, toFinishedReport } from "./send/finish-visit.ts";
import { Acti_cancelCurrentActivity } from "./visit.ts";

/**
 * The sending under way, if there is one. A second tap gets the same promise, so one visit is not
 * stored twice at the same time.
 */
let sending: Promise<boolean> | undefined;

/**
 * Ends the open visit: its report waits for the sync, and the person is taken on. Tells whether that went well; if
 * not, the person has read so, and the visit is still open.
 */
export function Acti_sendReport(bus: Bus): Promise<boolean> {
  // Cleared on success and on failure, so that a try after `false` starts afresh. The callback
  // runs after the assignment, as a promise's callbacks never run at once.
  sending ??= send(bus).finally(() => {
    sending = undefined;
  });
  return sending;
}

async function send(bus: Bus): Promise<boolean> {
  const logger = createLogger("ActivityReportComplete");
  Logg_trackEvent("Start", { label: "activity.readySend" });
  try {
    // Has to come before `handOver`, which discards the open visit: by then the report must be
    // stored.
    const finished = await storeFinishedVisit(logger);
    await handOver(logger, finished, bus);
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

/** The report is safe: what fails from now on is logged, and the person goes on. */
async function handOver(logger: Logger, finished: FinishedVisit, bus: Bus): Promise<void> {
  // Runs a step whose failure must not stop the ones after it: the error is logged and the result
  // is null.
  const attempt = async <Result>(task: () => Promise<Result>): Promise<Result | null> => {
    try {
      return await task();
    } catch (error) {
      logger.error(error);
      return null;
    }
  };
  store.dispatch({ type: "SYNC_REPORTS" });
  const completion = toFinishedReport(finished);
  await attempt(() => Todo_saveDoneReport(logger, completion));
  // A post under this client id means that an earlier sending of the same visit got this far, so
  // it is used again. Null from a failed read and undefined for no post both lead to a new one.
  const stored = await attempt(() => Post_reportPosts(completion.reportClientId).first());
  const post = stored ?? (await Post_saveReportPost(logger, completion));
  await attempt(() => Util_retry(5, Uplo_prunePhotos));
  if (!stored) Gami_awardReportComplete().catch(err); // once for each visit, however often its sending was cut off
  // Not awaited: the person goes on without waiting for the network.
  Sync_sync("Activity report completed", bus).catch(() => {}); // the bus reports it
  // The visit is gone from storage after this; `goOn` works with the copy in `finished`.
  await attempt(() => Util_retry(5, Acti_cancelCurrentActivity));
  Rout_setTodoReturn(null);
  // Set before `goOn`, so that the to-do page finds the tab when it opens.
  if (Cust_isSingleLocationMode()) await attempt(() => DB_lookup("todoPageTab").set("done"));
  goOn(finished.visit, post);
}

/**
 * Outside single location mode it is the end of the location's timeline. Within it, a visit with
 * an origin and a scheduled instance leads to the report action; one without them leads to its
 * post, or to the to-do page if `post` is null. The test `!= null` lets an origin of 0 count.
 */
function goOn({ location, origin, scheduledInstance }: OpenReport, post: Post | null): void {
  if (!Cust_isSingleLocationMode()) Rout_toTimelineReportEnd(location.id);
  else if (origin != null && scheduledInstance) Rout_toReportAction(origin, scheduledInstance, Rout_toTodo);
  else if (post) Rout_toPost(post.id, Rout_toTodo);
  else Rout_toTodo();
}
