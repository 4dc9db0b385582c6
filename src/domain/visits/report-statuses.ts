import { err } from "../../base/log/crash-report.ts";
import { IDB_connection } from "../../storage/legacy-db/connection.ts";
import { IDB_clear } from "../../storage/legacy-db/raw.ts";
import { IDB_reportStatusUpdatesReadAll } from "../../storage/legacy-db/repositories.ts";
import type { UnitInstanceId } from "../../storage/rows/unit-report.ts";
import type { ReportStatusUpdate } from "../../storage/rows/visit-results.ts";
import { changeStepResults } from "./step-results.ts";

// The status that each step gives to the report of the visit. A step has one for the location. Those for units are
// no longer made, but may be left from an earlier version.

const storeName = "report_status_updates";

export function Rpts_reportStatusForLocation(stepId: number, statusId: number): Promise<void> {
  return changeStatuses(stepId, ([first]) => ({
    put: [{ ...(first ?? { originActivity: stepId }), statusId, timestamp: new Date() }],
  }));
}

/** The report takes its status from the location only, so nothing is kept for units. */
export async function Rpts_reportStatusForUnits(
  _stepId: number,
  _units: readonly UnitInstanceId[],
  _statusId: number,
): Promise<void> {}

export function Rpts_reportStatusRemoveUnits(
  stepId: number,
  units: readonly UnitInstanceId[],
  { report = err } = {},
): Promise<void> {
  return changeStatuses(stepId, (statuses) => {
    const trimmed = statuses.flatMap((status) => {
      if (!status.originUnits) {
        report("reportStatus is invalid", { extra: { status } });
        return [];
      }
      const originUnits = status.originUnits.filter((id) => !units.includes(id as UnitInstanceId));
      return { ...status, originUnits };
    });
    return {
      remove: trimmed.filter(({ originUnits }) => originUnits.length === 0),
      put: trimmed.filter(({ originUnits }) => originUnits.length > 0),
    };
  });
}

export function Rpts_reportStatusDeleteForStep(stepId: number): Promise<void> {
  return changeStatuses(stepId, (statuses) => ({ remove: statuses }));
}

/** Changes the statuses of one step as they are stored, in the order of their keys. */
function changeStatuses(
  stepId: number,
  change: (statuses: ReportStatusUpdate[]) => { remove?: ReportStatusUpdate[]; put?: ReportStatusUpdate[] },
): Promise<void> {
  return changeStepResults([storeName], async (transaction) => {
    const stored = transaction.objectStore(storeName);
    const all: ReportStatusUpdate[] = await stored.getAll();
    const { remove = [], put = [] } = change(all.filter(({ originActivity }) => originActivity === stepId));
    for (const { id } of remove) await stored.delete(id!);
    for (const status of put) await stored.put(status);
  });
}

/** The status of the last of the steps that has one, however early it was set. */
export async function Rpts_reportStatusLatest(stepIds: readonly number[]): Promise<number | null> {
  const statuses = await IDB_reportStatusUpdatesReadAll();
  const ofSteps = stepIds.flatMap((id) => statuses.find(({ originActivity }) => originActivity === id) ?? []);
  return ofSteps.at(-1)?.statusId ?? null;
}

export const Rpts_reportStatusDeleteAll = (): Promise<void> => IDB_clear(IDB_connection(), storeName);
