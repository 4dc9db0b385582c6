import type { FlowAnswer } from "../../../engine/answer-model.ts";
import { Flow_sortAnswersNewestFirst } from "../../../engine/answers.ts";
import { isListAnswer, joinedList, type ListAnswer } from "../../../engine/joined-lists.ts";
import { flowAnswers, flowReports } from "../../../storage/main-db/main-db.ts";
import type { FlowReport } from "../../../storage/rows/flow-report.ts";
import { createAnswerBase, Flow_hasPendingAnswers } from "../new-answers.ts";
import { Flow_getReportAnswers } from "../report-answers.ts";
import { isUnsent } from "./upload-states.ts";

/**
 * A colleague's list of photos, files or sub-tasks does not replace what others have added meanwhile: an answer that
 * holds all of it does. For the transaction that stores the colleague's answers. Gives the answers that it adds.
 */
export async function joinLists(
  report: FlowReport,
  newAnswers: readonly FlowAnswer[],
): Promise<FlowAnswer[]> {
  const elements = new Set(newAnswers.filter(isListAnswer).map(({ element }) => element));
  if (elements.size === 0 || !(await takesAnswers(report))) return [];
  const lists = (await Flow_getReportAnswers(report.id)).filter(isListAnswer);
  const joined = [...elements].flatMap((element) =>
    joinedAnswer(lists.filter((answer) => answer.element === element)),
  );
  await flowAnswers().bulkAdd(joined);
  return joined;
}

/** Until the server has finalised the root. A sub-task that is done takes answers, too. */
async function takesAnswers({ id, status, progenitorClientId }: FlowReport): Promise<boolean> {
  const root = await flowReports().get(progenitorClientId ?? id);
  if (!root || !(status === "open" || status === "completed")) return false;
  if (root.status !== "completed") return root.status === "open";
  return isUnsent(root, await Flow_hasPendingAnswers(root.id));
}

function joinedAnswer(answers: ListAnswer[]): FlowAnswer[] {
  const value = joinedList(answers);
  if (!value) return [];
  const newest = Flow_sortAnswersNewestFirst(answers)[0]!;
  const { type, report, element, timestamp } = newest;
  return [
    {
      ...createAnswerBase(report, { id: element }, newest, []),
      // Any later, and it would undo the Done of the section.
      timestamp: new Date(timestamp.getTime() + 1),
      type,
      value,
      uploadState: "pendingUpload",
    } as FlowAnswer,
  ];
}
