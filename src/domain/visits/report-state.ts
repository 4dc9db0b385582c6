import { PageStore } from "../../base/page-store.ts";
import type { ProcessFlow, ProcessFlowQuestion, ProcessFlowStep } from "../../storage/rows/process-flow.ts";
import type { UnitInstance, UnitReport } from "../../storage/rows/unit-report.ts";
import type { ActionType } from "../../storage/rows/workflow.ts";
import { Acti_emptyUnitSelection, type UnitFilterTree } from "./unit-filter-tree.ts";
import { clearCaches, loadCaches } from "./unit-report/report-caches.ts";
import type { ReportLocation } from "./unit-report/report-location.ts";

/** Whether the answers of a step are about units or about the visited location. */
export type ProcessFlowType = "units" | "location";

export function Rpts_log(tag: string, ...values: unknown[]): void {
  console.log(tag, ...values);
}

/** One value of the open report. Whoever changes it tells the pages afterwards. */
function holder<Value>(initial: Value, tag?: string) {
  let held = initial;
  return {
    get: (): Value => held,
    set(value: Value): void {
      if (tag) Rpts_log(tag, value);
      held = value;
    },
    clear(): void {
      held = initial;
    },
  };
}

/** The report that is open in a visit. What has to outlive a restart is saved as the result of its step. */
export const ReportState = {
  /** The step that is reported on. */
  actionType: holder<ActionType | undefined>(undefined, "Rpts.setActionType"),
  /** The selected units: answers are about all of them. */
  actionUnits: holder<UnitInstance[]>([], "Rpts.setActionUnits"),
  addUnitsData: holder<UnitFilterTree>(Acti_emptyUnitSelection(), "Rpts.setAddUnitsData"),
  allowedIssues: holder<ReadonlySet<number>>(new Set(), "Rpts.setAllowedIssues"),
  cameraFailed: holder(false, "Rpts.setCameraFailed"),
  completionType: holder<string | undefined>(undefined, "Rpts.setCompletionType"),
  location: holder<ReportLocation | undefined>(undefined, "Rpts.setLocation"),
  processFlow: holder<ProcessFlow | undefined>(undefined, "Rpts.setProcessFlow"),
  processFlowType: holder<ProcessFlowType | undefined>(undefined, "Rpts.setProcessFlowType"),
  report: holder<UnitReport | undefined>(undefined, "Rpts.setReportTaskReport"),
  /** The questions were opened for the selected units. A selection alone does not bring them to a common question. */
  isStarted: holder(false),
  /** Up to where the answers are on show while somebody looks back. Without it, up to the last question. */
  position: holder<number | undefined>(undefined),
};

const listeners = new PageStore(() => ({}));

export const Rpts_emitChange = (): void => listeners.emitChange();
export const Rpts_addChangeListener = (listener: () => void): void => listeners.addChangeListener(listener);
export const Rpts_removeChangeListener = (listener: () => void): void =>
  listeners.removeChangeListener(listener);

export async function Rpts_loadCaches(): Promise<void> {
  await loadCaches();
  Rpts_emitChange();
}

/** Forgets the report. What is left is set anew before it is read again. */
export function Rpts_resetState(): void {
  clearCaches();
  ReportState.location.clear();
  ReportState.report.clear();
  ReportState.actionUnits.clear();
  ReportState.addUnitsData.clear();
  ReportState.processFlow.clear();
  ReportState.allowedIssues.clear();
  ReportState.actionType.clear();
  ReportState.completionType.clear();
  ReportState.cameraFailed.clear();
  ReportState.isStarted.clear();
  ReportState.position.clear();
}

/** For the next person on the device: nothing at all is left. */
export function Rpts_deleteStateData(): void {
  Rpts_resetState();
  for (const one of Object.values(ReportState)) one.clear();
}

/** Folds or unfolds the sections of that name, in the records that the pages hold, too. */
export function Rpts_toggleSectionCollapse(name: string): void {
  for (const section of ReportState.report.get()?.sections ?? []) {
    if (section.name === name) section.collapse = !section.collapse;
  }
  Rpts_emitChange();
}

export function Rpts_questions(): Map<number, ProcessFlowQuestion> {
  return new Map(ReportState.processFlow.get()?.questions.map((question) => [question.id, question]));
}

/** The answers of each selected unit, or else of the location. */
function currentTrails(): ProcessFlowStep[][] {
  const units = ReportState.processFlowType.get() === "location" ? [] : ReportState.actionUnits.get();
  const subjects = units.length > 0 ? units : [ReportState.location.get()];
  return subjects.map((subject) => subject?.processFlow ?? []);
}

/** The answers on show, up to the current question: those of the first selected unit, or else of the location. */
export function PF_currentTrail(): ProcessFlowStep[] {
  const [first] = currentTrails();
  const position = ReportState.position.get();
  return position === undefined ? first! : first!.slice(0, position + 1);
}

/** Whether somebody has gone on from the question on show: for one of the selected units, or for the location. */
export function PF_isPassed(): boolean {
  const position = PF_currentTrail().length - 1;
  return currentTrails().some((trail) => position < trail.length - 1 || !!trail[position]?.isPassed);
}

/** Makes the question at that position the current one. What was answered there and since stays as it is. */
export function PF_showPosition(position: number): void {
  const isLast = currentTrails().every(({ length }) => length === position + 1);
  ReportState.position.set(isLast ? undefined : position);
}
