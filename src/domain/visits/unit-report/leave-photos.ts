import { isDeepEqual } from "../../../engine/deep-equal.ts";
import { keepAnswer, noteAsked } from "./select-answer.ts";
import { inTurn } from "./turns.ts";

type Photos = readonly number[];

/**
 * For a page that closes: its photos answer the question as they are, if they are others than before. The last one may
 * still be on its way to the storage: whatever is opened next waits for its turn until then.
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
    await keepAnswer(question, { type: "photo", value }, asked.units, asked.position);
    await tellOffice(value);
  });
}
