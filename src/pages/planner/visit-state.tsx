import type { ReactElement } from "react";
import { IconButton } from "../../app-core/controls/icon-button.tsx";
import { I18N_pickCurrent } from "../../i18n/inline-texts.ts";
import { I18N_translate } from "../../i18n/translate.ts";
import type { PlannedVisit } from "./location-row.tsx";

/** Shows whether a planned visit is under way or done. Until anybody begins it, shows `children`, say a button. */
export function VisitState({ event, children }: { event: PlannedVisit; children: ReactElement }) {
  if (event.complete || event.hasLocalReport) {
    return (
      <IconButton disabled label={I18N_translate("planner.completed")}>
        <span className={event.complete ? "icon icon-tick" : "icon icon-tick grey"} />
      </IconButton>
    );
  }
  if (!event.hasOpenReport) return children;
  return (
    <IconButton disabled label={I18N_pickCurrent({ enGB: "Under way" })}>
      <span className="icon icon-report open-report" />
    </IconButton>
  );
}
