/*
 * Uploads the stored log records in batches, deletes each batch once the server has taken it, and
 * then trims what is left to a limit. The two steps run in turn and each has its own catch, so the
 * trimming happens also after a failed upload. Both work on the session held at the start and stop
 * when it is no longer current, so that one person's run does not touch the records of the next.
 */
import { Serv_apiWithLogger } from "../../../api/service.ts";
import { Cust_hasFeature } from "../../../base/config/feature-flags.ts";
import { Plat_getDevice } from "../../../base/device/host.ts";
import { createLogger } from "../../../base/log/create-logger.ts";
import type { Logger, LogRecord } from "../../../base/log/logger.ts";
import { appVersion } from "../../../base/settings.ts";
import { Util_newId } from "../../../base/util/new-id.ts";
import { logs } from "../../../storage/main-db/main-db.ts";
import { oneRunAtATime } from "../../../sync/one-run.ts";
import { holdSession, type SyncSession } from "../../../sync/session.ts";

const batchSize = 100;
const longestMessage = 499;
/** As long as no server takes them, only the newest are kept. */
const mostKept = 5000;

/** Hands the app's log records over to the server, the newest first. After a day offline that takes long. Never fails. */
export const Logg_sync: () => Promise<void> = oneRunAtATime("Quelby log sync", async () => {
  const logger = createLogger("Logg_sync");
  const session = holdSession();
  for (const step of [sendAll, deleteOldest]) {
    await step(session, logger).catch((error) => {
      // After a change of person the checks throw on purpose, so that error is not logged.
      if (session.isCurrent()) logger.error(error);
    });
  }
});

async function sendAll(session: SyncSession, logger: Logger): Promise<void> {
  if (!ENV.isProduction && !ENV.isTest) return logger.log("not uploading logs whilst developing");
  if (!Cust_hasFeature("logs/add")) return logger.log("server not ready for uploading logs yet");
  const count = await logs().count();
  logger.log(`${count} logs to upload`);
  const metadata = await describeApp();
  const api = Serv_apiWithLogger(logger);
  // The count was taken before the loop, so records added meanwhile cannot keep it going; 250
  // records make three rounds.
  for (let from = 0; from < count; from += batchSize) {
    logger.log(`uploading logs from ${from} to ${Math.min(from + batchSize, count)}`);
    session.check();
    // Needs no offset: the batch before is deleted by now, so the newest ones left are the next in
    // turn.
    const records = await logs().orderBy("timestamp").reverse().limit(batchSize).toArray();
    session.check();
    await api.addLogs(metadata, records.filter(isAccepted).map(withoutKey), Util_newId());
    session.check(); // the next person's records have the same keys
    // Deletes the whole batch, also the records that isAccepted held back. If those stayed, they
    // would come up again as the newest in the following round.
    await logs().bulkDelete(records.map(({ logId }) => logId!));
    logger.log("logs deleted");
  }
  logger.log("success");
}

/**
 * A message of 499 characters still goes out, one of 500 does not.
 */
const isAccepted = ({ message }: LogRecord) =>
  typeof message === "string" && message.length <= longestMessage;

const withoutKey = ({ logId: _, ...record }: LogRecord & { logId?: number }) => record;

async function deleteOldest(session: SyncSession): Promise<void> {
  session.check();
  // Counted anew after the upload: 5003 records give a surplus of 3, and the ascending order puts
  // the oldest first.
  const surplus = (await logs().count()) - mostKept;
  if (surplus > 0) await logs().orderBy("timestamp").limit(surplus).delete();
}

async function describeApp() {
  // Loaded on demand, past the early returns of sendAll, so an app that sends no logs does not
  // load it here.
  const { UAParser } = await import("ua-parser-js");
  const { browser, engine, os, device } = new UAParser().getResult();
  return {
    appVersion,
    deviceId: Plat_getDevice()?.uuid ?? null,
    browserName: browser.name ?? null,
    browserVersion: browser.version ?? null,
    engineName: engine.name ?? null,
    osName: os.name ?? null,
    osVersion: os.version ?? null,
    deviceVendor: device.vendor ?? null,
    deviceModel: device.model ?? null,
  };
}
