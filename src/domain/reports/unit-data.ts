import type { Logger } from "../../base/log/logger.ts";
import { Util_mapBy } from "../../base/util/collections.ts";
import { flowReports } from "../../storage/main-db/main-db.ts";
import type { FlowReport } from "../../storage/rows/flow-report.ts";
import type { Unit } from "../../storage/rows/unit.ts";
import { fetchUnitsByIds } from "../workflows/units.ts";
import { Flow_publishSubjectUnit } from "./report-updates.ts";

// Planned work can be begun before its unit has come to the device. Once that has, the report keeps a copy of the unit's
// data, as any other does from its start. One that is finished stays as it was evaluated.

const lacksUnitData = ({ status, subjectUnitId, subjectUnitData }: FlowReport): boolean =>
  status === "open" && subjectUnitId != null && !subjectUnitData;

/** Gives the report with the unit's data, if it still needs that. */
export async function withUnitData(logger: Logger, report: FlowReport, unit: Unit): Promise<FlowReport> {
  if (!lacksUnitData(report)) return report;
  const copy = { subjectUnitData: unit.data ?? {}, subjectUnitVersion: unit.version };
  try {
    const changed = await flowReports().where({ id: report.id }).filter(lacksUnitData).modify(copy);
    if (changed > 0) Flow_publishSubjectUnit(report.id, unit);
    return { ...report, ...copy };
  } catch (error) {
    logger.error(error, { reportClientId: report.id }); // on a full device the report opens all the same
    return report;
  }
}

/** Brings the units that a sync has stored to the reports that wait for them. Never fails. */
export async function Flow_bringUnitData(logger: Logger): Promise<void> {
  try {
    const waiting = await flowReports().where({ status: "open" }).filter(lacksUnitData).toArray();
    const units = Util_mapBy(await fetchUnitsByIds(waiting.map((report) => report.subjectUnitId!)), "id");
    for (const report of waiting) {
      const unit = units.get(report.subjectUnitId!);
      if (unit) await withUnitData(logger, report, unit);
    }
  } catch (error) {
    logger.error(error);
  }
}
