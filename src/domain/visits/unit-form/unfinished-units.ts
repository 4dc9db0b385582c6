import { heldValue } from "../../../base/held-value.ts";
import type { UnitInstance, UnitInstanceId } from "../../../storage/rows/unit-report.ts";
import { Form_validateForms } from "../forms/validate-forms.ts";
import { ActivityStore } from "../visit-store.ts";

/** The units that lacked something at the last tick: marked until the next one, also while people look at one of them. */
export const markedUnits = heldValue<ReadonlySet<UnitInstanceId>>(() => new Set());

/** The units on show that lack something, as do those whose forms somebody has begun and not saved. */
export function unfinishedUnits(begun: ReadonlySet<string> = new Set()): UnitInstanceId[] {
  const { displayUnits, formTemplate, cameraFailed } = ActivityStore.get();
  if (!formTemplate?.forms.length) return []; // there is nothing to fill in
  const isFinished = ({ instanceId, forms: [group] }: UnitInstance) =>
    !!group && !begun.has(instanceId) && Form_validateForms(group, cameraFailed).valid;
  return displayUnits.filter((unit) => !isFinished(unit)).map(({ instanceId }) => instanceId);
}
