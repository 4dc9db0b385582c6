/*
 * Draws the three visit counts side by side, each number in bold before its translated label. A
 * count of zero is shown like the others, and `className` lets the caller style the block.
 */
import type { VisitCounts } from "../../domain/planner/visit-counts.ts";
import { I18N_translate } from "../../i18n/translate.ts";

/** How many visits are still to schedule, are scheduled, and are completed. */
export function VisitCountTexts({ counts, className }: { counts: VisitCounts; className: string }) {
  return (
    <div className={className}>
      <span className="mandatory">
        <b>{counts.toSchedule}</b> {I18N_translate("planner.toschedule")}
      </span>
      <span className="todo">
        <b>{counts.scheduled}</b> {I18N_translate("planner.scheduled")}
      </span>
      <span className="done">
        <b>{counts.completed}</b> {I18N_translate("planner.completed")}
      </span>
    </div>
  );
}
