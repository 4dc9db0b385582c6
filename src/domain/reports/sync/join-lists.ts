import { Util_newId } from "../../../base/util/new-id.ts";
import type { FlowAnswer } from "../../../engine/answer-model.ts";
import { Flow_sortAnswersNewestFirst } from "../../../engine/answers.ts";
import { isListAnswer, joinedList, type ListAnswer } from "../../../engine/joined-lists.ts";
import { User_get } from "../../../session/user.ts";
import { flowAnswers } from "../../../storage/main-db/main-db.ts";
import type { FlowReport } from "../../../storage/rows/flow-report.ts";
import { Flow_getReportAnswers } from "../report-answers.ts";
import { takesAnswers } from "./sent-reports.ts";

/** Whether others may have added to its lists. */
export const hasColleagues = ({ collaborators }: FlowReport): boolean =>
  (collaborators?.accepted.length ?? 0) > 1;

/**
 * A colleague's list of photos, files or sub-tasks does not replace what others have added meanwhile: an answer that
 * holds all of it does. For the transaction that stores what the server tells. That may be the person's own answer, given
 * before the page knew of the colleague's. Gives the answers that it adds.
 */
export async function joinLists(report: FlowReport, told: readonly FlowAnswer[]): Promise<FlowAnswer[]> {
  const elements = new Set(told.filter(isListAnswer).map(({ element }) => element));
  if (elements.size === 0 || !(await takesAnswers(report))) return [];
  const answers = await Flow_getReportAnswers(report.id);
  const joined = joinedAnswers(
    answers.filter(({ element }) => elements.has(element)),
    User_get()!.id,
  );
  await flowAnswers().bulkAdd(joined);
  return joined;
}

/** For each element whose newest answer lacks something of its list: the one that holds all of it. */
export function joinedAnswers(answers: readonly FlowAnswer[], user: number): FlowAnswer[] {
  const lists = answers.filter(isListAnswer);
  const elements = new Set(lists.map(({ element }) => element));
  return [...elements].flatMap((element) =>
    joinedAnswer(
      lists.filter((answer) => answer.element === element),
      user,
    ),
  );
}

function joinedAnswer(answers: ListAnswer[], user: number): FlowAnswer[] {
  const value = joinedList(answers);
  if (!value) return [];
  const { id, type, report, element, latitude, longitude, timestamp } =
    Flow_sortAnswersNewestFirst(answers)[0]!;
  return [
    {
      id: Util_newId(),
      type,
      report,
      element,
      latitude,
      longitude,
      // The joined answer follows the newest one directly: a later time would undo the Done of the section.
      timestamp: new Date(timestamp.getTime() + 1),
      user,
      oldAnswer: id,
      value,
      isJoined: true,
      uploadState: "pendingUpload",
    } as FlowAnswer,
  ];
}
