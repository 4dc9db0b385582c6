import { Plat_isDevice } from "../../../base/device/host.ts";
import { QuietClientLogger } from "../../../base/log/logger.ts";
import type { Owner } from "../../../session/kept-credentials.ts";
import { deviceCompletedData, deviceInProgressData, uploads } from "../../../storage/device-db/device-db.ts";
import type { UploadRecord } from "../../../storage/rows/upload.ts";
import { Uplo_deleteUploads, Uplo_releaseUploads } from "../../../sync/uploads/queue.ts";
import { clientIdOf } from "../sync/device-data/saved-copies.ts";

/**
 * Lets go of the files that a person leaves behind, but of none of the work that the device keeps for somebody. On a phone,
 * and when their work was saved, those that wait are still sent.
 */
export async function releaseUploadsOf(
  { userId, customerId }: Owner,
  { workIsSaved = false } = {},
): Promise<void> {
  const keptReports = new Set<string>();
  const note = (record: { value: unknown }) => void keptReports.add(clientIdOf(record));
  // One by one: a kept photo can be large.
  await deviceInProgressData().each(note);
  await deviceCompletedData().each(note);
  // Older uploads don't say whose they are.
  const isLeft = ({ user = userId, customer = customerId, groupId }: UploadRecord) =>
    user === userId && customer === customerId && (!groupId || !keptReports.has(groupId));
  const logger = new QuietClientLogger();
  if (workIsSaved || Plat_isDevice()) await Uplo_releaseUploads(logger, isLeft);
  else await Uplo_deleteUploads(logger, await uploads().filter(isLeft).toArray());
}
