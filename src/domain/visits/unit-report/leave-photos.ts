import { Util_groupBy } from "../../../base/util/collections.ts";
import { isDeepEqual } from "../../../engine/deep-equal.ts";
import { ReportState } from "../report-state.ts";
import { removePhotosFromAnswers } from "./exhaustive-answers.ts";
import { withoutPhotos } from "./extras/save-images.ts";
import { routeOf } from "./process-flow/routes.ts";
import { type Asked, changeAsked, keepAnswer, noteAsked } from "./select-answer.ts";
import { inTurn } from "./turns.ts";

type Photos = readonly number[];

/**
 * For a page that closes: its photos answer the question as they are, if some were taken. The last one may still be on
 * its way to the storage: whatever is opened next waits for its turn until then.
 */
export function Rpts_leavePhotos(
  question: number,
  before: Photos,
  whenStored: () => Promise<number[]>,
  tellOffice: (photos: number[]) => Promise<void>,
): Promise<void> {
  const askedAbout = noteAsked();
  return inTurn(async () => {
    const value = await whenStored();
    const asked = askedAbout();
    if (!asked || isDeepEqual(value, before)) return;
    if (value.every((id) => before.includes(id))) {
      const deleted = before.filter((id) => !value.includes(id));
      return deletePhotos(question, deleted, asked);
    }
    await keepAnswer(question, { type: "photo", value }, asked.units, asked.position);
    await tellOffice(value);
  });
}

/**
 * Who has only deleted photos gives no other answer: what was answered since stays, unless fewer photos lead elsewhere.
 * Of units that are asked about together, each keeps its own others.
 */
async function deletePhotos(question: number, deleted: Photos, { units, position }: Asked): Promise<void> {
  const flow = ReportState.processFlow.get()!;
  const isAboutUnits = ReportState.processFlowType.get() === "units";
  const alike = Util_groupBy(units, ({ processFlow }) => JSON.stringify(processFlow[position]?.answer));
  for (const group of isAboutUnits ? alike.values() : [[]]) {
    const subject = group[0] ?? ReportState.location.get()!;
    const [given, left] = [subject, withoutPhotos(subject, deleted)].map(
      ({ processFlow }) => processFlow[position]?.answer,
    );
    if (isDeepEqual(given, left)) continue;
    const isSameWay = routeOf(flow, question, given) === routeOf(flow, question, left);
    if (isSameWay) await changeAsked(group, (one) => withoutPhotos(one, deleted));
    else await keepAnswer(question, left, group, position);
  }
  const instances = isAboutUnits ? units.map(({ instanceId }) => instanceId) : [undefined];
  await removePhotosFromAnswers(ReportState.actionType.get()!.id, instances, deleted);
}
