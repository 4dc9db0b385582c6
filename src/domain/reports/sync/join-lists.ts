import type { FlowAnswer } from "../../../engine/answer-model.ts";
import { Flow_sortAnswersNewestFirst } from "../../../engine/answers.ts";
import { isListAnswer, joinedList, type ListAnswer } from "../../../engine/joined-lists.ts";
import { flowAnswers, flowReports } from "../../../storage/main-db/main-db.ts";
import type { FlowReport } from "../../../storage/rows/flow-report.ts";
import { createAnswerBase } from "../new-answers.ts";
import { Flow_getReportAnswers } from "../report-answers.ts";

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

/** A sub-task that is done takes answers until its root is. */
async function takesAnswers({ status, progenitorClientId }: FlowReport): Promise<boolean> {
  if (!progenitorClientId) return status === "open";
  const root = await flowReports().get(progenitorClientId);
  return root?.status === "open" && (status === "open" || status === "completed");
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
