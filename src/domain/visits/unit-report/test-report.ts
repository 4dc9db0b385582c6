/*
 * Builds small process flows, answers and reports, and puts them straight into ReportState. The
 * step has to be among the action types of ActivityStore before a report is opened, and a unit
 * report has to be open before units are selected or sections read.
 */
import type {
  ProcessFlow,
  ProcessFlowAnswer,
  ProcessFlowQuestion,
  ProcessFlowRoute,
} from "../../../storage/rows/process-flow.ts";
import type { ReportSection, UnitReport } from "../../../storage/rows/unit-report.ts";
import { ReportState, Rpts_resetState } from "../report-state.ts";
import { Acti_unitInstanceId, Unit_createInstance } from "../unit-instance.ts";
import { ActivityStore } from "../visit-store.ts";

/**
 * Options in own are laid over the routes, so that further options do not drop them; routes given
 * there replace the argument.
 */
export const question = (
  id: number,
  type: string,
  routes: ProcessFlowRoute[],
  own: Partial<ProcessFlowQuestion> = {},
): ProcessFlowQuestion => ({ id, type, ...own, options: { routes, ...own.options } });

/**
 * Matches any answer unless own, which is spread last, says otherwise.
 */
export const toQuestion = (id: number, own: Partial<ProcessFlowRoute> = {}): ProcessFlowRoute => ({
  type: "any",
  next: { type: "question", id },
  ...own,
});

export const toSection = (
  name: string,
  id: number,
  own: Partial<ProcessFlowRoute> = {},
): ProcessFlowRoute => ({
  type: "any",
  // biome-ignore lint/suspicious/noThenProperty: the server calls it so
  next: { type: "new-section", name, then: { type: "question", id } },
  ...own,
});

export const toEnd: ProcessFlowRoute = { type: "any", next: { type: "end-of-process" } };

export const flowOf = (...questions: ProcessFlowQuestion[]): ProcessFlow => ({ id: 1, questions });

export const yes: ProcessFlowAnswer = { type: "boolean", value: true };
export const no: ProcessFlowAnswer = { type: "boolean", value: false };
export const number = (value: number): ProcessFlowAnswer => ({ type: "number", value });

export const sectionOf = (own: Partial<ReportSection> & { name: string }): ReportSection => ({
  label: own.name,
  type: "ready",
  addUnits: false,
  collapse: false,
  sectionProducts: [],
  ...own,
});

/** A report on these units of list 4, with nothing answered yet. */
export function newUnitReport(unitIds: readonly number[]): UnitReport {
  // Id 7 becomes "Unit 7", with an instance id made from "unit 7".
  const units = unitIds.map((id) =>
    Unit_createInstance(Acti_unitInstanceId(`unit ${id}`), { id, name: `Unit ${id}`, type: 1 }, { id }, 4),
  );
  const sectionProducts = units.map(({ instanceId }) => instanceId);
  // Every unit starts in the first section: for ids 1 and 2, sku_4 holds both instance ids, while
  // ready and finish are empty.
  const sections = [
    sectionOf({ name: "sku_4", unitListId: 4, sectionProducts }),
    sectionOf({ name: "ready" }),
    sectionOf({ name: "finish", type: "finished" }),
  ];
  return { type: "report", storeId: 12, units, reportType: "ADVANCE", sections };
}

function openStep(stepId: number, processFlow: ProcessFlow): void {
  // Comes before the setters, so that nothing of an earlier report remains beside the new one.
  Rpts_resetState();
  ReportState.processFlow.set(processFlow);
  // An id that no action type has leaves the step undefined, and code such as takeBackUnits relies
  // on it being there.
  ReportState.actionType.set(ActivityStore.get().actionTypes.find(({ id }) => id === stepId));
}

/** Opens the report of a step of the open visit. */
export function openUnitReport(stepId: number, flow: ProcessFlow, report: UnitReport): void {
  openStep(stepId, flow);
  ReportState.processFlowType.set("units");
  ReportState.report.set(report);
}

export function openLocationReport(stepId: number, flow: ProcessFlow): void {
  openStep(stepId, flow);
  ReportState.processFlowType.set("location");
  const place = { id: 12, name: "Harbour shop", address: "", distance: 0, mapAddress: "0,0" };
  // The trail begins with the first question, not answered yet. A flow without questions fails
  // here.
  const processFlow = [{ question: flow.questions[0]!.id, answer: null }];
  ReportState.location.set({ ...place, processFlow, reportedIssues: [], forms: [] });
}

/** The questions are about these units from now on. */
export function select(...unitIds: number[]): void {
  const { units } = ReportState.report.get()!;
  // Takes every copy of a unit, in the order of the report and not of the arguments. Ids that the
  // report lacks are passed over.
  ReportState.actionUnits.set(units.filter(({ unit }) => unitIds.includes(unit.id)));
  ReportState.position.clear();
  ReportState.isStarted.set(true);
}

/** The units of each section that has any. */
export function sectionsByName(): Record<string, string[]> {
  const { sections } = ReportState.report.get()!;
  // A new report on units 1 and 2 gives one entry, sku_4 with two instance ids. Of sections with
  // the same name, the last filled one counts.
  return Object.fromEntries(
    sections.flatMap(({ name, sectionProducts }) =>
      sectionProducts.length > 0 ? [[name, sectionProducts]] : [],
    ),
  );
}
