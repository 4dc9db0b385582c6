import { Util_toDate } from "../../../base/util/dates.ts";
import { Util_parseDecimal } from "../../../base/util/texts.ts";
import { I18N_slug } from "../../../i18n/translate.ts";
import type { FormQuestion } from "../../../storage/rows/form.ts";

/** An answer as the office reads it among those of the visit. */
export type AnswerValue = { type: string; value: unknown };

/** Null when the question has no answer that anybody could read. */
export function Form_answerValue(question: FormQuestion): AnswerValue | null {
  const { type, data, dataSources = [] } = question;
  if (type === "image" || type === "signature") {
    return { type: "pendingPhotos", value: data == null ? [] : [data] };
  }
  if (data == null) return null;
  switch (type) {
    case "question":
    case "text":
    case "autocomplete":
      return { type: "string", value: data };
    case "number": {
      const number = Util_parseDecimal(data);
      return number === null ? null : { type: "number", value: number };
    }
    case "yesno":
      return data === "yes" || data === "no" ? { type: "boolean", value: data === "yes" } : null;
    case "select":
    case "radio": {
      const chosen = dataSources.find(({ id }) => id === data);
      return chosen ? { type: "string", value: I18N_slug(chosen.label) } : null;
    }
    case "checkbox":
    case "autocomplete-multi-select": {
      const chosen = dataSources.filter((option) => option.data?.checked);
      return { type: "select", value: chosen.map(({ label }) => I18N_slug(label)) };
    }
    case "smart-select":
      return { type: "select", value: [data] };
    case "date":
      return { type: "date", value: Util_toDate(data)!.toISOString() };
    case "calculation":
      return { type: "calculation", value: data };
    default:
      return null;
  }
}

/** Whether the answer may come without a touch on the question. A signature may be stored after its page has closed. */
export const isAnsweredByItself = ({ type, prefill, smartData }: FormQuestion): boolean =>
  type === "calculation" || type === "signature" || !!smartData || (type === "date" && prefill === "now");
