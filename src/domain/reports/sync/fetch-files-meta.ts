import { usualPatience } from "../../../api/silence.ts";
import { Flow_filesSelectIds } from "../../../engine/answer-files.ts";
import { filesMeta } from "../../../storage/main-db/main-db.ts";
import { putRows } from "../../../sync/put-rows.ts";
import { Flow_getReportAnswers } from "../report-answers.ts";
import type { SyncRun } from "./run.ts";

/** Asks about the files that the report's answers name. A colleague's may still be on its way to the server. */
export async function fetchFilesMeta({ api, session, logger }: SyncRun, id: string): Promise<void> {
  const named = Flow_filesSelectIds(await Flow_getReportAnswers(id));
  const known = await filesMeta().bulkGet(named);
  const fileIds = named.filter((_, index) => !known[index]);
  if (fileIds.length === 0) return;
  try {
    const { fileMeta } = await api.getFileMetaBulk({ fileIds }, usualPatience);
    await putRows(filesMeta(), fileMeta);
  } catch (error) {
    session.check();
    logger.error(error, { reportClientId: id });
  }
}
