import type { UnitInstance } from "../../../../storage/rows/unit-report.ts";
import { removePhotosFromAnswers } from "../exhaustive-answers.ts";

/**
 * For photos that are gone with the answers that showed them: "Take Picture" may have told the office of them as well.
 * Those that another answer still shows stay there.
 */
export async function forgetReplacedPhotos(
  stepId: number,
  before: readonly UnitInstance[],
  after: readonly UnitInstance[],
): Promise<void> {
  const left = new Set(answeredPhotos(after));
  const replaced = answeredPhotos(before).filter((id) => !left.has(id));
  const instances = before.map(({ instanceId }) => instanceId);
  await removePhotosFromAnswers(stepId, instances, replaced);
}

const answeredPhotos = (units: readonly UnitInstance[]): number[] =>
  units.flatMap(({ processFlow }) =>
    processFlow.flatMap(({ answer }) => (answer?.type === "photo" ? answer.value : [])),
  );
