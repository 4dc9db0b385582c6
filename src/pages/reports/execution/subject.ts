import { Rpts_subjectUnitFor } from "../../../domain/reports/report-subjects.ts";
import type { SubTaskElement } from "../../../engine/model.ts";
import type { Unit } from "../../../storage/rows/unit.ts";
import type { Execution } from "./execution.ts";
import type { ExecutionStore } from "./store.ts";

/** Decides what the report is about. From then on its sections show. */
export async function chooseSubject({ store, services }: Execution, unit: Unit): Promise<void> {
  await services.saveUnitSubject(services.reportId, unit.id);
  showSubject(store, unit);
}

/** Brings the unit that the report is about onto the page, with the data by which the flow decides. */
export function showSubject(store: ExecutionStore, unit: Unit): void {
  store.loads.report.update(
    (report) =>
      report && {
        ...report,
        subjectUnitId: unit.id,
        subjectUnitData: unit.data,
        subjectUnitVersion: unit.version,
      },
  );
  store.change({ subject: { status: "resolved", value: unit } });
}

/** Starts a sub-task on the parent's unit, or on the one relative of it that fits. Gives the new report's id. */
export async function startSubTask({ store, services }: Execution, element: SubTaskElement): Promise<string> {
  const { id, progenitorClientId, subjectUnitId = null, flow } = store.loads.report.mustGet()!;
  const workflow = store.loads.workflows.mustGet().find((one) => one.id === element.workflow);
  const subject = store.loads.subject.maybeGet();
  // The unit of planned work may not have come to the device yet. Its type is known all the same.
  const unitType = flow.subjectType?.unitType;
  const isAboutSameUnit = !subject && !!unitType && unitType === workflow?.flow?.subjectType?.unitType;
  return services.createSubtask({
    procedureId: element.procedure,
    workflowId: element.workflow,
    parentClientId: id,
    progenitorClientId: progenitorClientId || id,
    subjectUnitId: isAboutSameUnit
      ? subjectUnitId
      : await Rpts_subjectUnitFor(workflow?.flow, subject, services.fetchUnitsByIds),
    parentSubjectUnitId: subjectUnitId,
  });
}
