/*
 * Builds a dump of the named tables, turns it into text and sends that to the server piece by
 * piece. A dump that fails is reported and answered with false instead of being thrown, so the
 * caller can run two dumps in a row and afterwards tell the person whether both arrived.
 */
import { Serv_send } from "../../api/server-methods.ts";
import { UI_showSnackbar } from "../../app-core/ui/snackbar.tsx";
import { Cust_hasFeature } from "../../base/config/feature-flags.ts";
import { Logg_trackEvent } from "../../base/log/analytics.ts";
import { err } from "../../base/log/crash-report.ts";
import { debug } from "../../base/log/debug.ts";
import { allTables, dumpText, Sett_buildDebugDump } from "./debug-dump/build.ts";

/**
 * Counted in UTF-16 units, as `text.length` is, not in bytes.
 */
const pieceLength = 4 * 1024 * 1024;

/** Reports a failure itself. Gives whether the server has all of it. */
export async function Sett_sendDebugDump(
  tables: readonly string[],
  { send = Serv_send, reportError = err } = {},
): Promise<boolean> {
  try {
    const text = dumpText(await Sett_buildDebugDump(tables));
    debug("qel:debug")("Sending debug dump to the server");
    const isNumbered = Cust_hasFeature("debug.dump.chunkIndex");
    // A text of 2.5 piece lengths goes out as pieces 0, 1 and 2, the last one half full; an exact
    // multiple adds no empty piece. Awaiting each send keeps them in order and lets the first
    // failure stop the rest.
    for (let chunkIndex = 0; chunkIndex * pieceLength < text.length; chunkIndex++) {
      const string = text.slice(chunkIndex * pieceLength, (chunkIndex + 1) * pieceLength);
      await send("debug.dump", { ...(isNumbered && { chunkIndex }), dump: { string } });
    }
    return true;
  } catch (error) {
    reportError(error, { tags: { context: "Failed during sendDebugInfo" } });
    return false;
  }
}

/** First what a visit is made of, which is soon sent; then everything. */
export async function Sett_sendDebugInfo({ sendDump = Sett_sendDebugDump } = {}): Promise<void> {
  Logg_trackEvent("Start", { label: "Sett.sendDebugInfo" });
  UI_showSnackbar("Sending data dump");
  const visitsSent = await sendDump(["reports", "calendar_events", "activities_tasks", "task_report"]);
  const allSent = await sendDump(allTables);
  UI_showSnackbar(visitsSent && allSent ? "Finished sending data dump" : "Sending the data dump failed");
}
