import { I18N_slug, I18N_translate } from "../../../i18n/translate.ts";
import type { ReportSection } from "../../../storage/rows/unit-report.ts";

/** The sections that every report has are named in the person's language, the others as the customer words them. */
export function Rpts_sectionLabel({ label }: Pick<ReportSection, "label">): string {
  if (label === "report.products" || label === "report.finished") return I18N_translate(label);
  return I18N_slug(label) ?? "";
}
