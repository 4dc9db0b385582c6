import { Serv_apiWithLogger } from "../../../api/service.ts";
import { Cust_hasFeature } from "../../../base/config/feature-flags.ts";
import { Plat_getDevice } from "../../../base/device/host.ts";
import { createLogger } from "../../../base/log/create-logger.ts";
import type { LogRecord } from "../../../base/log/logger.ts";
import { appVersion } from "../../../base/settings.ts";
import { Util_newId } from "../../../base/util/new-id.ts";
import { logs } from "../../../storage/main-db/main-db.ts";
import type { SyncSession } from "../../../sync/session.ts";

const batchSize = 100;
const longestMessage = 499;
/** Where no server takes them, only the newest are kept. */
const mostKept = 5000;

/** Hands the app's log records over to the server, the newest first. Never fails. */
export async function Logg_sync(session: SyncSession): Promise<void> {
  const logger = createLogger("Logg_sync");
  try {
    if (!ENV.isProduction && !ENV.isTest) {
      logger.log("not uploading logs whilst developing");
      return await deleteOldest();
    }
    if (!Cust_hasFeature("logs/add")) {
      logger.log("server not ready for uploading logs yet");
      return await deleteOldest();
    }
    const count = await logs().count();
    logger.log(`${count} logs to upload`);
    const metadata = await describeApp();
    const api = Serv_apiWithLogger(logger);
    for (let from = 0; from < count; from += batchSize) {
      logger.log(`uploading logs from ${from} to ${Math.min(from + batchSize, count)}`);
      session.check();
      const records = await logs().orderBy("timestamp").reverse().limit(batchSize).toArray();
      session.check();
      await api.addLogs(metadata, records.filter(isAccepted).map(withoutKey), Util_newId());
      session.check(); // the next person's records have the same keys
      await logs().bulkDelete(records.map(({ logId }) => logId!));
      logger.log("logs deleted");
    }
    logger.log("success");
  } catch (error) {
    if (session.isCurrent()) logger.error(error);
  }
}

const isAccepted = ({ message }: LogRecord) =>
  typeof message === "string" && message.length <= longestMessage;

const withoutKey = ({ logId: _, ...record }: LogRecord & { logId?: number }) => record;

async function deleteOldest(): Promise<void> {
  const surplus = (await logs().count()) - mostKept;
  if (surplus > 0) await logs().orderBy("timestamp").limit(surplus).delete();
}

async function describeApp() {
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
