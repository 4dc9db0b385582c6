import { Base_commonDeps } from "../../../app-core/common-deps.ts";
import { QuietClientLogger } from "../../../base/log/logger.ts";
import type { ExecutionPageReport } from "../../../domain/reports/shown-report.ts";
import type { FlowAnswer } from "../../../engine/answer-model.ts";
import type { FlowElement, FlowSection } from "../../../engine/model.ts";
import { answer, at, section, start, step } from "../../../engine/test-flow.ts";
import type { Evaluation } from "./evaluation.ts";
import { type ExecutionPlace, type ExecutionServices, newExecution } from "./execution.ts";
import { enterReport } from "./loading.ts";

export const element = <Type extends FlowElement["type"]>(
  id: string,
  type: Type,
  own: Partial<Extract<FlowElement, { type: Type }>> = {},
) => ({ id, type, label: id, ...own }) as unknown as FlowElement;

export const flowOf = (...elements: FlowElement[]): FlowSection =>
  section("root", [step("step", elements)], { label: undefined });

export const nested = (id: string, ...elements: FlowElement[]): FlowSection =>
  section(id, [step(`${id}-step`, elements)]);

export const reportOf = (flow: FlowSection, own: Partial<ExecutionPageReport> = {}): ExecutionPageReport => ({
  id: "report",
  openState: "open",
  flow,
  flowTitle: null,
  type: "task",
  startDate: start,
  flowUnitIds: {},
  subjectUnitData: null,
  subtaskReports: new Map(),
  ...own,
});

/** A page over records in memory. `calls` lists what it asked of the world, `stored` the answers it wrote. */
export function fakeServices(
  report: ExecutionPageReport | null,
  stored: FlowAnswer[] = [],
  own: Partial<ExecutionServices> = {},
) {
  const calls: unknown[][] = [];
  const recorded =
    (name: keyof ExecutionServices) =>
    async (...args: any[]) => {
      calls.push([name, ...args.filter((arg) => !(arg instanceof QuietClientLogger))]);
    };
  let given = 0;
  const services: ExecutionServices = {
    deps: { ...Base_commonDeps(), createLogger: () => new QuietClientLogger() as any, reportError: () => {} },
    reportId: "report",
    fetchReport: async () => report,
    fetchAnswers: async () => [...stored],
    fetchFilesMetaData: async () => new Map(),
    fetchUploads: async () => [],
    fetchUnit: async () => null,
    fetchUnitsByIds: async () => [],
    fetchWorkflows: async () => [],
    fetchUserProfiles: async () => [],
    fetchSubtask: async () => null,
    createAnswerBase: ({ id }, oldAnswer) => {
      given += 1;
      const { type, value, ...base } = answer(id, "section", "completed", 100 + given);
      return { ...base, id: `given-${given}`, timestamp: at(100 + given), oldAnswer: oldAnswer?.id ?? null };
    },
    writeAnswer: async (written) => {
      calls.push(["writeAnswer", written.element, written.value]);
      stored.push(written);
    },
    publishAnswer: ({ value }) => void calls.push(["publishAnswer", value]),
    saveTitle: recorded("saveTitle"),
    saveUnitSubject: recorded("saveUnitSubject"),
    createSubtask: async () => "sub-task",
    markReportAsCompleted: recorded("markReportAsCompleted"),
    keepsAllFiles: async () => true,
    tellOfFullDevice: () => {},
    onDone: async () => void calls.push(["onDone"]),
    tellNotCompleted: recorded("tellNotCompleted"),
    followReport: () => () => {},
    followUploads: () => () => {},
    routeBack: recorded("routeBack"),
    routeToExecutionPage: recorded("routeToExecutionPage"),
    ...own,
  };
  return { services, calls, stored };
}

/** Opens such a page, and waits until it is loaded. */
export async function openReport(
  report: ExecutionPageReport,
  { answers = [], place = {}, evaluation, ...own }: Opening = {},
) {
  const fake = fakeServices(report, answers, own);
  const execution = newExecution(fake.services, place, evaluation);
  const leave = enterReport(execution);
  await new Promise<void>((resolve) => {
    const unsubscribe = execution.store.subscribe(() => {
      const { report, answers, subject, workflows, uploads, filesMetaData, userProfiles } =
        execution.store.loads;
      const needed = [report, answers, subject, workflows, uploads, filesMetaData, userProfiles];
      if (!needed.every((load) => load.hasResolved())) return;
      unsubscribe();
      setTimeout(resolve); // what follows the last load has been done by then
    });
  });
  return { ...fake, execution, leave, answers: () => execution.store.loads.answers.mustGet() };
}

type Opening = Partial<ExecutionServices> & {
  answers?: FlowAnswer[];
  place?: ExecutionPlace;
  evaluation?: Evaluation;
};
