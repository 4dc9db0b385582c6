import { QuietClientLogger } from "../shell/log/logger.ts";
import { deviceCompletedData, deviceInProgressData, uploads } from "../storage/device-db/device-db.ts";
import { Uplo_deleteUploads } from "../sync/uploads/queue.ts";

/** Deletes the files of a person who leaves, but not those of work that the device keeps for somebody. */
export async function deleteUnkeptUploads(): Promise<void> {
  const keptReports = new Set<string | undefined>();
  const note = ({ value }: { value: any }) => {
    for (const report of [value, value.report]) keptReports.add(report?.clientId ?? report?.id);
  };
  // One by one: a kept photo can be large.
  await deviceInProgressData().each(note);
  await deviceCompletedData().each(note);
  const unkept = uploads().filter(({ groupId }) => !groupId || !keptReports.has(groupId));
  await Uplo_deleteUploads(new QuietClientLogger(), await unkept.toArray());
}
