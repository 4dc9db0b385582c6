import type { FlowAnswer } from "../../engine/answer-model.ts";
import { DB_handle, flowAnswers, flowReports } from "../../storage/main-db/main-db.ts";
import { reopenStored } from "./life/complete.ts";
import { Flow_publishOpenStateChange, Flow_tellOtherTabs } from "./report-updates.ts";

/** Keeps what a person has answered. With that a completed sub-task is open again, for as long as its root is. */
export async function Flow_saveAnswer(answer: FlowAnswer): Promise<void> {
  const { report: id } = answer;
  const isReopened = await DB_handle().transaction("rw", [flowReports(), flowAnswers()], async () => {
    await flowAnswers().put({ ...answer, uploadState: "pendingUpload" });
    const report = await flowReports().get(id);
    if (report?.status !== "completed" || !report.progenitorClientId) return false;
    const root = await flowReports().get(report.progenitorClientId);
    return root?.status === "open" && reopenStored(id);
  });
  Flow_tellOtherTabs({ type: "NewAnswersUpdate", reportId: id, newAnswers: [answer] });
  // The parent may be on the screen already, and must not be finished without it.
  if (isReopened) Flow_publishOpenStateChange(id, "open");
}
