import { Util_unique } from "../../../../base/util/collections.ts";
import type { UnitInstance } from "../../../../storage/rows/unit-report.ts";

type Added = NonNullable<UnitInstance["added"]>;

/** Notes what the unit has just got besides its answers, with what it got so earlier. */
export function noteAdded(
  unit: UnitInstance,
  { issues = [], images = [], note }: Partial<Added>,
): UnitInstance {
  const { added: earlier, reportedIssues } = unit;
  const photos = Util_unique([...(earlier?.images ?? []), ...images]);
  if (earlier && issues.length === 0 && note === undefined) {
    // Photos alone take nothing back: what was answered since stays newer than the rest.
    return { ...unit, added: { ...earlier, images: photos } };
  }
  const isThere = (id: number) => reportedIssues.some(({ issue }) => issue.id === id);
  const added = {
    issues: Util_unique([...(earlier?.issues ?? []), ...issues]).filter(isThere),
    images: photos,
    note: note ?? earlier?.note,
    steps: unit.processFlow.length,
  };
  return { ...unit, added };
}
