/*
 * Counts the reports that are not uploaded yet and, where the platform knows its device, sends
 * that count along with the device's id, platform and app version. Errors are logged and not
 * thrown, so a caller gets an answer in any case.
 */
import { Serv_send } from "../../../api/server-methods.ts";
import { Plat_getDevice } from "../../../base/device/host.ts";
import type { Logger } from "../../../base/log/logger.ts";
import { appVersion } from "../../../base/settings.ts";
import { IDB_reportsReadAll } from "../../../storage/legacy-db/repositories.ts";

const many = 8;

/** Tells the server how the device is doing. Gives how many reports wait; nothing when they can't be counted. */
export async function reportDevice(logger: Logger): Promise<number | undefined> {
  // Declared outside the try, so that a count already made is still returned when the sending
  // fails.
  let count: number | undefined;
  try {
    count = (await IDB_reportsReadAll()).filter(({ uploaded }) => !uploaded).length;
    if (count > 0) logger.log("not uploaded reports", { count });
    const device = Plat_getDevice();
    if (device) {
      await Serv_send("sync.info", {
        deviceId: device.uuid,
        os: device.platform,
        pendingReports: count,
        currentVersion: appVersion,
      });
      logger.log("sent device info");
    }
    // Comes after the sending, so a failed send skips it; nine reports are the first to be logged
    // as an error.
    if (count > many) logger.error("user has lots of unuploaded reports", { count });
  } catch (error) {
    logger.error(error, {}, { context: "Error when reporting report count" });
  }
  return count;
}
