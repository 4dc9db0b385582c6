import { Util_taskQueue } from "../../../base/util/async.ts";
import type { Form, FormQuestion } from "../../../storage/rows/form.ts";
import type { SmartDataItem, SmartDataSpec } from "../../../storage/rows/smart-data.ts";
import type { UnitInstance } from "../../../storage/rows/unit-report.ts";
import { SD_fetchSmartData } from "../../smart-data/fetch-smart-data.ts";
import { SD_addLocalItem, SD_editLocalItem, SD_storeShownItem } from "../../smart-data/local-changes.ts";
import { SD_readLocalItems } from "../../smart-data/read-local.ts";
import { SD_referenceKey, type SmartDataGroup } from "../../smart-data/records.ts";
import { ActivityStore } from "../visit-store.ts";
import { changeQuestions } from "./form-answers.ts";
import { loadSmartData } from "./load-smart-data.ts";
import { Form_answerToText, isSameText, itemsFor, targetSpec } from "./smart-answers.ts";

// Nobody waits for these functions: the forms are finished, and writing the answers takes its time.

type Write = {
  key: string;
  text: string;
  spec: SmartDataSpec;
  items: readonly SmartDataItem[];
  /** Whatever is known by now stays. */
  isFirst?: boolean;
};

/** Keeps the answers of smart questions with the visited location. */
export async function Form_saveLocationSmartData(
  forms: readonly Form[],
  { fetchSmartData = SD_fetchSmartData } = {},
): Promise<void> {
  await writeAnswers(forms, null, fetchSmartData, ({ key, text }, groups, locationId) => [
    { key, text, spec: targetSpec("location", { locationId }), items: groups[0]?.data ?? [] },
  ]);
}

/** Keeps the answers of smart questions with the units, the location, or the units there. */
export async function Form_saveUnitSmartData(
  forms: readonly Form[],
  units: readonly UnitInstance[],
  { fetchSmartData = SD_fetchSmartData } = {},
): Promise<void> {
  await writeAnswers(forms, units, fetchSmartData, ({ key, text, target, lackedBy }, groups, locationId) =>
    units.flatMap(({ unit: { id: unitId } }) =>
      target && (lackedBy?.includes(unitId) ?? true)
        ? {
            key,
            text,
            spec: targetSpec(target, { unitId, locationId }),
            items: itemsFor(groups, target, unitId),
            isFirst: !!lackedBy,
          }
        : [],
    ),
  );
}

/** The forms with a note of the smart answers that are being written: the next time only new ones are. */
export const Form_withKnownAnswers = (forms: readonly Form[]): Form[] =>
  changeQuestions(forms, (question) => {
    const answer = newAnswer(question);
    return answer ? { ...question, knownAnswer: answer.text, lackedBy: undefined } : question;
  });

type NewAnswer = { text: string } & Pick<FormQuestion, "lackedBy">;

/**
 * The answer, unless it has come from smart data or was written there: the office may have changed it there since. Then
 * it is new only to units that lacked it.
 */
function newAnswer(question: FormQuestion): NewAnswer | undefined {
  const { smartData, data, knownAnswer, lackedBy } = question;
  const text = smartData?.key && data ? Form_answerToText(question) : undefined;
  if (text === undefined) return undefined;
  if (text !== knownAnswer) return { text };
  return lackedBy && { text, lackedBy };
}

type SmartAnswer = NewAnswer & { key: string } & Pick<NonNullable<FormQuestion["smartData"]>, "target">;
type ToWrites = (answer: SmartAnswer, groups: readonly SmartDataGroup[], locationId: number) => Write[];

/** An answer and its correction are written in that order, whichever has loaded first. */
const inTurn = Util_taskQueue();

async function writeAnswers(
  forms: readonly Form[],
  units: readonly UnitInstance[] | null,
  fetchSmartData: typeof SD_fetchSmartData,
  toWrites: ToWrites,
): Promise<void> {
  const location = ActivityStore.get().selectedStore;
  const answers = forms.flatMap(({ questions }) =>
    questions.flatMap((question): SmartAnswer | [] => {
      const answer = newAnswer(question);
      return answer ? { ...answer, key: question.smartData!.key!, target: question.smartData!.target } : [];
    }),
  );
  if (!location || answers.length === 0) return;
  const loading = loadSmartData(units, fetchSmartData);
  await inTurn(async () => {
    const groups = await loading;
    if (groups) await writeAll(answers.flatMap((answer) => toWrites(answer, groups, location.id)));
  });
}

/** One write for each target and key: several units share their location. Of several answers the last one counts. */
async function writeAll(writes: readonly Write[]): Promise<void> {
  const nameOf = ({ spec, key }: Write) => `${SD_referenceKey(spec)} ${key.trim().toLowerCase()}`;
  const last = new Map(writes.map((write) => [nameOf(write), write]));
  await Promise.all([...last.values()].map(write));
}

async function write({ key, text, spec, items, isFirst }: Write): Promise<void> {
  const isKnown = (item: SmartDataItem) => item.type === "text" && isSameText(item.key, key);
  // The write before may have added it since these items were loaded.
  const known = items.find(isKnown) ?? (await SD_readLocalItems(spec)).find(isKnown);
  if (!known) {
    await SD_addLocalItem(spec, { key, value: text, type: "text", source: "user", date: new Date() });
    return;
  }
  if (isFirst) return;
  await SD_storeShownItem(spec, known);
  await SD_editLocalItem(known.id, { key, value: text });
}
