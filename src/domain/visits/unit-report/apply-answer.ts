/*
 * Turns an answer into calls on its target, first those that follow from the route and the type of
 * question, then the slower ones that reach other steps. The target collects the changes as they
 * are made, so their order matters, and its data is read after the last one. Whether units or a
 * location are answered for makes no difference here.
 */
import { Util_unexpected } from "../../../base/util/errors.ts";
import type { Fix } from "../../../storage/rows/issue-and-fix.ts";
import type { ProcessFlow, ProcessFlowQuestion } from "../../../storage/rows/process-flow.ts";
import type { PF_AnswerTarget } from "./answer-target.ts";
import type { FixAssignment } from "./process-flow/reported-issues.ts";
import { type GivenAnswer, questionOf, routeOf } from "./process-flow/routes.ts";

type Fixes = readonly Fix[];

/** Does to the target what the answer's question and route ask for, and gives what became of it. */
export async function PF_applyAnswer<Data>(
  flow: ProcessFlow,
  fixes: Fixes,
  target: PF_AnswerTarget<Data>,
  questionId: number,
  answer: GivenAnswer,
): Promise<Data> {
  const { add, remove, display, move, activity, setStatus } = routeOf(flow, questionId, answer);
  // Comes first, so that whatever follows works on a trail that already holds this answer.
  target.setAnswer(answer);
  if (add?.issues) target.addIssues(add.issues);
  applyByType(questionOf(flow, questionId), answer, target, fixes);
  if (add?.fixes) target.addFixes(add.fixes.flatMap((fix) => assign(fixes, fix.id, fix.target)));
  // Runs after both ways of adding issues, so removal has the last word on an issue that the route
  // or the answer has just added.
  if (remove?.issues) target.removeIssues(remove.issues);
  if (display) target.addInfoPills(display, answer?.value);
  // Each of these waits for the one before it. If one fails, the rest are not run and no data is
  // returned, but the changes already made to the target remain in it.
  if (move) await target.moveUnitsBetweenActivities(move);
  if (activity) await target.updateActivityStatus(activity);
  // Compares with null so that a status with id 0 is still set.
  if (setStatus != null) await target.updateReportStatus(setStatus);
  return target.getData();
}

/** An answer of another type than the question asks for has no effect here. */
function applyByType(
  question: ProcessFlowQuestion,
  answer: GivenAnswer,
  target: PF_AnswerTarget<unknown>,
  fixes: Fixes,
): void {
  const { target: about } = question.options;
  switch (question.type) {
    case "select-issue":
      if (answer?.type === "choice") target.addIssues(answer.value);
      return;
    case "select-fix":
      if (answer?.type === "choice") target.addFixes(answer.value.flatMap((id) => assign(fixes, id, about)));
      return;
    case "photo":
      if (answer?.type !== "photo") return;
      if (about === "issues") target.addIssuePhotos(answer.value);
      if (about === "fixes") target.addFixPhotos(answer.value);
      return;
    case "numeric":
      if (answer?.type === "number") {
        // The question names the issue and the answer gives its content: 12 adds that one issue
        // with the number 12.
        target.addIssues([question.issue], { type: "number", content: answer.value });
      }
      return;
    case "note":
      if (answer?.type === "text") target.addNote(answer.value);
      return;
    case "form":
      if (answer?.type === "form") target.addForms(answer.value);
      return;
    case "yes-no":
    case "display-markdown":
    case "display-image":
    case "display-video":
    case "display-pdf":
      return;
    default:
      Util_unexpected(question);
  }
}

/** A fix that the device does not know, or one that is not for an issue, is left out. */
function assign(fixes: Fixes, fixId: number, target?: { type: string; id: number }): FixAssignment[] {
  const fix = fixes.find((one) => one.fixId === fixId);
  // The empty list lets callers flatten the results: of three chosen fixes with one unknown, two
  // assignments remain.
  return fix && target?.type === "issue" ? [{ fix, issueId: target.id }] : [];
}
