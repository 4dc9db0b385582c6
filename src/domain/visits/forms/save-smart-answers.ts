import type { Form } from "../../../storage/rows/form.ts";
import type { SmartDataItem, SmartDataSpec } from "../../../storage/rows/smart-data.ts";
import type { UnitInstance } from "../../../storage/rows/unit-report.ts";
import { SD_fetchSmartData } from "../../smart-data/fetch-smart-data.ts";
import { SD_addLocalItem, SD_editLocalItem, SD_storeShownItem } from "../../smart-data/local-changes.ts";
import { SD_referenceKey } from "../../smart-data/records.ts";
import { ActivityStore } from "../visit-store.ts";
import { loadSmartData } from "./load-smart-data.ts";
import { Form_answerToText, isSameText, itemsFor, targetSpec } from "./smart-answers.ts";

// Nobody waits for these: the forms are finished, and what is written takes its time.

type Write = { key: string; text: string; spec: SmartDataSpec; items: readonly SmartDataItem[] };

/** Keeps the answers of smart questions with the visited location. */
export async function Form_saveLocationSmartData(
  forms: readonly Form[],
  { fetchSmartData = SD_fetchSmartData } = {},
): Promise<void> {
  const locationId = ActivityStore.getSelectedStore()?.id;
  const answers = smartAnswers(forms);
  const groups = answers.length > 0 && (await loadSmartData(null, fetchSmartData));
  if (!groups || locationId === undefined) return;
  const spec = targetSpec("location", { locationId });
  await writeAll(answers.map(({ key, text }) => ({ key, text, spec, items: groups[0]?.data ?? [] })));
}

/** Keeps the answers of smart questions with the units, the location, or the units there. */
export async function Form_saveUnitSmartData(
  forms: readonly Form[],
  units: readonly UnitInstance[],
  { fetchSmartData = SD_fetchSmartData } = {},
): Promise<void> {
  const locationId = ActivityStore.getSelectedStore()?.id;
  const answers = smartAnswers(forms);
  const groups = answers.length > 0 && (await loadSmartData(units, fetchSmartData));
  if (!groups || locationId === undefined) return;
  const writes = answers.flatMap(({ key, text, target }): Write[] =>
    units.flatMap(({ unit: { id: unitId } }) =>
      target
        ? {
            key,
            text,
            spec: targetSpec(target, { unitId, locationId }),
            items: itemsFor(groups, target, unitId),
          }
        : [],
    ),
  );
  await writeAll(writes);
}

function smartAnswers(forms: readonly Form[]) {
  return forms.flatMap(({ questions }) =>
    questions.flatMap((question) => {
      const { key, target } = question.smartData ?? {};
      const text = key && question.data ? Form_answerToText(question) : undefined;
      return key && text !== undefined ? [{ key, target, text }] : [];
    }),
  );
}

/** One write for each target and key: several units share their location. Of several answers the last one counts. */
async function writeAll(writes: readonly Write[]): Promise<void> {
  const nameOf = ({ spec, key }: Write) => `${SD_referenceKey(spec)} ${key.trim().toLowerCase()}`;
  const last = new Map(writes.map((write) => [nameOf(write), write]));
  await Promise.all([...last.values()].map(write));
}

async function write({ key, text, spec, items }: Write): Promise<void> {
  const known = items.find((item) => item.type === "text" && isSameText(item.key, key));
  if (!known) {
    await SD_addLocalItem(spec, { key, value: text, type: "text", source: "user", date: new Date() });
    return;
  }
  await SD_storeShownItem(spec, known);
  await SD_editLocalItem(known.id, { key, value: text });
}
