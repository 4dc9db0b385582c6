/*
 * Covers the page with a full-page message once a report's state is anything but "open", and
 * offers one button that leads away. The wording comes from `closedTexts`, while the picture and
 * the colour depend only on whether the state is "cancelled". The caller's `onBack` runs through a
 * promise state, which takes the button away while the leaving is in progress, so that it cannot
 * be started twice.
 */
import type { CommonDeps } from "../../../app-core/common-deps.ts";
import { PromiseState_useState } from "../../../app-core/ui/promise-state.tsx";
import type { UserProfile } from "../../../base/store/session-records.ts";
import { I18N_pick } from "../../../i18n/inline-texts.ts";
import type { FlowReportStatus } from "../../../storage/rows/flow-report.ts";
import { closedTexts } from "./closed-texts.ts";

type Props = {
  deps: CommonDeps;
  openState: FlowReportStatus;
  onBack: () => Promise<void>;
  completedBy?: UserProfile;
  reportType: string;
};

/** Tells that nobody can work on the report any more, and leads away from it. */
export function OpenStateModal({ deps, openState, onBack, completedBy, reportType }: Props) {
  const { language } = deps;
  const back = PromiseState_useState<void>(deps);
  // Stands below the hook, since React needs the same hooks at each render, also when there is
  // nothing to show.
  if (openState === "open") return null;
  const texts = closedTexts(openState, { language, reportType, completedBy: completedBy?.name });
  // Any state besides "open" and "cancelled" gets the green tick and the green button.
  const isCancelled = openState === "cancelled";
  return (
    <quelby-modal>
      <quelby-full-page-message
        image={isCancelled ? "unhappy-clipboard.svg" : "green-circle-with-white-heavy-tick.svg"}
        heading={texts.heading}
      >
        <div className="AppCore__flow__OpenStateModal__message">
          <p>{texts.message}</p>
          <quelby-spacer vertical-spacing={20} />
          <p>{texts.discarded}</p>
        </div>
        <quelby-spacer vertical-spacing={20} />
        {!back.isInProgress() && (
          <quelby-popup-button
            className="AppCore__flow__OpenStateModal__button"
            color={isCancelled ? "white" : "green"}
            onClick={() => back.trigger(onBack).catch(() => {})}
          >
            {I18N_pick(language, { enGB: "Ok, go back" })}
          </quelby-popup-button>
        )}
      </quelby-full-page-message>
    </quelby-modal>
  );
}
