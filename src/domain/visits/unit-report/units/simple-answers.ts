import { err } from "../../../../base/log/crash-report.ts";
import { I18N_slug } from "../../../../i18n/translate.ts";
import type { UnitInstance } from "../../../../storage/rows/unit-report.ts";
import { Rpts_buildExhaustiveAnswers, type VisitAnswers } from "../exhaustive-answers.ts";

/** What the office reads: the present answer about each unit. One without an answer holds up none of the others. */
export function simpleAnswers(activityId: number, units: readonly UnitInstance[]): VisitAnswers {
  const entries = units.map(({ unit, instanceId, processFlow }) => {
    const value = processFlow[0]?.answer;
    if (value?.type !== "boolean") {
      err("Expected a boolean", { extra: { activityId, instanceId } });
      return {};
    }
    const subject = { type: "units", units: [{ id: unit.id, instance: instanceId }] } as const;
    return Rpts_buildExhaustiveAnswers({ activityId, label: I18N_slug(unit.name) ?? "", value, subject });
  });
  return Object.assign({}, ...entries);
}
