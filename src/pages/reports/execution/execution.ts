import type { CommonDeps } from "../../../app-core/common-deps.ts";
import type { SubTaskSummary } from "../../../app-core/flow/widget-contract.ts";
import type { Logger } from "../../../base/log/logger.ts";
import type { UserProfile } from "../../../base/store/session-records.ts";
import type { ReportUpdate } from "../../../domain/reports/report-updates.ts";
import type { ExecutionPageReport } from "../../../domain/reports/shown-report.ts";
import type { NewSubTask } from "../../../domain/reports/sub-tasks.ts";
import type { AnswerBase, FlowAnswer } from "../../../engine/answer-model.ts";
import type { FlowSection } from "../../../engine/model.ts";
import type { SectionSummary } from "../../../engine/summary.ts";
import type { FileMeta } from "../../../storage/rows/file-meta.ts";
import type { Unit } from "../../../storage/rows/unit.ts";
import type { UploadRecord } from "../../../storage/rows/upload.ts";
import type { Workflow } from "../../../storage/rows/workflow.ts";
import { Evaluation } from "./evaluation.ts";
import { type PendingWrites, pendingWritesOf } from "./pending-writes.ts";
import { ExecutionStore } from "./store.ts";
import { Unwritten } from "./unwritten.ts";

/** Where in its report a page is. */
export type ExecutionPlace = {
  /** Absent for the root section. */
  sectionId?: string;
  /** The sub-task that the person has just left. */
  comingFromSubTask?: string;
};

/** What filling in a report needs from outside: storage, device and other pages. */
export type ExecutionServices = {
  deps: CommonDeps;
  reportId: string;

  fetchReport(): Promise<ExecutionPageReport | null>;
  fetchAnswers(): Promise<FlowAnswer[]>;
  fetchFilesMetaData(): Promise<ReadonlyMap<string, FileMeta>>;
  fetchUploads(): Promise<UploadRecord[]>;
  fetchUnit(logger: Logger, unitId: number): Promise<Unit | null>;
  fetchUnitsByIds(unitIds: readonly number[]): Promise<Unit[]>;
  fetchWorkflows(flow: FlowSection): Promise<Workflow[]>;
  fetchUserProfiles(): Promise<UserProfile[]>;
  fetchSubtask(logger: Logger, reportId: string): Promise<SubTaskSummary | null>;

  createAnswerBase(
    element: { id: string },
    oldAnswer: FlowAnswer | undefined,
    answers: FlowAnswer[],
  ): AnswerBase;
  /** Stores the answer. This opens a completed sub-task again. */
  writeAnswer(answer: FlowAnswer): Promise<void>;
  /** Tells the answer to another page that shows the report by now. */
  publishAnswer(answer: FlowAnswer): void;
  saveTitle(reportId: string, title: string | null): Promise<void>;
  saveUnitSubject(reportId: string, unitId: number): Promise<void>;
  createSubtask(task: NewSubTask): Promise<string>;
  markReportAsCompleted(logger: Logger, reportId: string, summary: SectionSummary): Promise<void>;
  /** Whether the device itself has the content of all files of the report. */
  keepsAllFiles(): Promise<boolean>;
  tellOfFullDevice(choices: { onTryAgain(): void; onFinish(): void }): void;
  /** Finishes the whole report, and leads the person on. */
  onDone(summary: SectionSummary, title: string | null): Promise<void>;
  tellNotCompleted(): void;

  // Both give the function that ends the following.
  followReport(onUpdate: (update: ReportUpdate) => void): () => void;
  followUploads(onChange: (uploads: UploadRecord[]) => void): () => void;

  routeBack(): void;
  routeToExecutionPage(reportId: string, place?: ExecutionPlace): void;
};

/** One visit to a report's page. The modules beside this one say what happens in it; none knows the screen. */
export type Execution = {
  readonly services: ExecutionServices;
  /** The one that the page was last drawn with. */
  place: ExecutionPlace;
  isLeft: boolean;
  /** Set while Done has completed nothing yet: whoever leaves the section stops it. */
  giveUpDone: (() => void) | null;
  readonly store: ExecutionStore;
  readonly evaluation: Evaluation;
  readonly writes: PendingWrites;
  readonly unwritten: Unwritten;
  /** What Done asks people once nothing is missing, by element. Each tells whether there was anything to ask. */
  readonly openQuestions: Map<string, () => boolean>;
  /** The answers given in this visit. */
  readonly ownAnswerIds: Set<string>;
};

export function newExecution(
  services: ExecutionServices,
  place: ExecutionPlace,
  evaluation = new Evaluation(),
): Execution {
  return {
    services,
    place,
    isLeft: false,
    giveUpDone: null,
    store: new ExecutionStore(() => services.deps),
    evaluation,
    writes: pendingWritesOf(services.reportId),
    unwritten: new Unwritten(),
    openQuestions: new Map(),
    ownAnswerIds: new Set(),
  };
}

/** The root section has two addresses: one with its id, and one without any. */
export function sectionIdAt({ store }: Execution, { sectionId }: ExecutionPlace): string | undefined {
  return sectionId ?? store.loads.report.maybeGet()?.flow.id;
}

/** Tells, after a wait, whether the person is still in the section in which it began. */
export function stayCheck(execution: Execution): () => boolean {
  const { place } = execution;
  return () => !execution.isLeft && sectionIdAt(execution, execution.place) === sectionIdAt(execution, place);
}
