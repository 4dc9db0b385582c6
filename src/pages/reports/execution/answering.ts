import type { CreateAnswer } from "../../../app-core/flow/widget-contract.ts";
import { Flow_writeAnswer } from "../../../app-core/flow/write-answer.ts";
import type { AnswerBase, FlowAnswer } from "../../../engine/answer-model.ts";
import { newestAnswers } from "../../../engine/answers.ts";
import type { Execution } from "./execution.ts";
import { refreshFilesMetaData, showNewSubTasks } from "./live-updates.ts";
import { nextToAnswer, shownSection } from "./sections.ts";

/** Gives an answer. It counts at once, and is then written. When that fails, the one before it counts again. */
export async function answerElement(
  execution: Execution,
  element: { id: string },
  complete: (base: AnswerBase) => FlowAnswer,
): Promise<void> {
  const { store, services } = execution;
  const known = store.loads.answers.mustGet();
  const current = newestAnswers(known).get(element.id);
  const answer = complete(services.createAnswerBase(element, current, known));
  const isWritten = takeAnswer(execution, answer);
  if (!current) showNext(execution, element.id);
  try {
    await isWritten;
    execution.unwritten.drop(element.id);
  } catch (error) {
    if (answer.type === "text-capture" || answer.type === "number") holdText(execution, answer);
    throw error;
  }
}

/** Keeps a text that could not be written, for another attempt: its field still shows it. Other elements do not. */
function holdText(execution: Execution, { element, type, value }: FlowAnswer): void {
  const createAnswer: CreateAnswer = (complete) => answerElement(execution, { id: element }, complete);
  const { deps } = execution.services;
  execution.unwritten.hold(element, () => Flow_writeAnswer({ deps, createAnswer }, type, value));
}

export async function takeAnswer(execution: Execution, answer: FlowAnswer): Promise<void> {
  const { store, services, writes } = execution;
  const { answers } = store.loads;
  const logger = services.deps.createLogger("ExecutionPage.createAnswer");
  execution.ownAnswerIds.add(answer.id);
  answers.update((list) => [...list, answer]);
  try {
    await writes.track(write(execution, answer));
  } catch (error) {
    logger.error(error, { reportClientId: answer.report });
    throw error;
  }
  // A new page may show the report by now. Without this answer it would let the next photo replace this one.
  if (execution.isLeft) services.publishAnswer(answer);
  void refreshFilesMetaData(execution, [answer]);
  showNewSubTasks(execution, [answer]);
}

async function write(execution: Execution, answer: FlowAnswer): Promise<void> {
  const { store, services } = execution;
  try {
    await services.writeAnswer(answer);
  } catch (error) {
    store.loads.answers.update((list) => list.filter((one) => one !== answer));
    throw error;
  }
  dropReplaced(execution, answer);
}

/** Of the answers that this page has given to an element, only the last one stays. Earlier ones are its history. */
function dropReplaced({ store, evaluation, ownAnswerIds }: Execution, { oldAnswer }: FlowAnswer): void {
  if (!oldAnswer || !ownAnswerIds.has(oldAnswer)) return;
  store.loads.answers.update((list) => {
    const rest = list.filter(({ id }) => id !== oldAnswer);
    evaluation.carryOver(list, rest);
    return rest;
  });
}

function showNext({ store, evaluation, place }: Execution, answeredId: string): void {
  const report = store.loads.report.mustGet();
  const section = report && shownSection(report.flow, place.sectionId);
  if (!section) return;
  try {
    const summary = evaluation.summaryOf(report, store.loads.answers.mustGet(), section);
    const next = nextToAnswer(section, summary, answeredId);
    if (next) store.change({ target: { elementId: next.id, smooth: true } });
  } catch {
    // the answers lead in a circle: the page's body says so
  }
}
