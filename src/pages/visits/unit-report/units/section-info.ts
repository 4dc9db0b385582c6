import { dayjs, I18N_calendarText } from "../../../../i18n/dates.ts";
import { dayTitle } from "../../../../i18n/day-title.ts";

/** What a customer notes about a section: rows of a record, or else the text as it stands. */
export function sectionInfo(text: string): { name?: string; value: string }[] {
  try {
    const info: unknown = JSON.parse(text);
    if (info && typeof info === "object" && !Array.isArray(info)) {
      return Object.entries(info).map(([name, value]) => ({ name, value: shown(value) }));
    }
  } catch {
    // a text like any other
  }
  return [{ value: text }];
}

/** A whole date, with or without a time: "2024" can be a code. */
const fullDate = /^\d{4}-\d{2}-\d{2}(T\d{2}:\d{2}(:\d{2}(\.\d+)?)?(Z|[+-]\d{2}:?\d{2})?)?$/;

function shown(value: unknown): string {
  if (typeof value === "string" && fullDate.test(value) && dayjs(value).isValid()) {
    return value.includes("T") ? I18N_calendarText(value) : dayTitle(dayjs(value).toDate());
  }
  return value && typeof value === "object" ? JSON.stringify(value) : String(value ?? "");
}
