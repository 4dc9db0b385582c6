import { QuietClientLogger } from "../../../base/log/logger.ts";
import type { Owner } from "../../../session/kept-credentials.ts";
import { deviceCompletedData, deviceInProgressData, uploads } from "../../../storage/device-db/device-db.ts";
import type { UploadRecord } from "../../../storage/rows/upload.ts";
import { Uplo_deleteUploads } from "../../../sync/uploads/queue.ts";

/** Deletes the files that a person leaves behind, but none of work that the device keeps for somebody. */
export async function deleteUnkeptUploads({ userId, customerId }: Owner): Promise<void> {
  const keptReports = new Set<string | undefined>();
  const note = ({ value }: { value: any }) => {
    for (const report of [value, value.report]) keptReports.add(report?.clientId ?? report?.id);
  };
  // One by one: a kept photo can be large.
  await deviceInProgressData().each(note);
  await deviceCompletedData().each(note);
  // Older uploads don't say whose they are.
  const isUnkept = ({ user = userId, customer = customerId, groupId }: UploadRecord) =>
    user === userId && customer === customerId && (!groupId || !keptReports.has(groupId));
  await Uplo_deleteUploads(new QuietClientLogger(), await uploads().filter(isUnkept).toArray());
}
