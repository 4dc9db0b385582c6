import { I18N_slug } from "../../../../i18n/translate.ts";
import { ReportState } from "../../report-state.ts";

/** Goes with photos that are shared: what they show, and where. */
export function Rpts_shareTags(): string {
  const units = ReportState.actionUnits.get().map(({ unit }) => I18N_slug(unit.name) ?? "");
  const names = [ReportState.location.get()?.name, ...units].filter((name) => name !== undefined);
  return names.map((name) => `#${name.toLowerCase().replaceAll(" ", "-")} `).join("");
}
