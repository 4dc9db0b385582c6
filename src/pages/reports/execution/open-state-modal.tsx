import type { CommonDeps } from "../../../app-core/common-deps.ts";
import { workflowTypeName } from "../../../app-core/report/workflow-type-name.ts";
import { PromiseState_useState } from "../../../app-core/ui/promise-state.tsx";
import type { UserProfile } from "../../../base/store/session-records.ts";
import { I18N_pick, type LanguageTexts } from "../../../i18n/inline-texts.ts";
import type { FlowReportStatus } from "../../../storage/rows/flow-report.ts";

const headings: Record<Exclude<FlowReportStatus, "open">, LanguageTexts> = {
  cancelled: {
    enGB: "This {type} has been cancelled",
    context: "Title for a dialog box whilst working on a report",
  },
  completed: {
    enGB: "This {type} has already been completed",
    context: "Title for a dialog box whilst working on a report",
  },
  unassigned: {
    enGB: "This {type} has been unassigned.",
    context: "Title for a dialog box whilst working on a report",
  },
};

const messages: Record<Exclude<FlowReportStatus, "open"> | "completedBy", LanguageTexts> = {
  cancelled: {
    enGB: "This {type} has been cancelled by another user.",
    context: "Message in a dialog box whilst working on a report",
  },
  completed: {
    enGB: "This {type} has been marked as complete by another user.",
    context: "Message in a dialog box whilst working on a report",
  },
  completedBy: {
    enGB: "{name} marked this {type} as complete.",
    context: "Message in a dialog box whilst working on a report",
  },
  unassigned: {
    enGB: "This {type} is no longer assigned to you.",
    context: "Message in a dialog box whilst working on a report",
  },
};

type Props = {
  deps: CommonDeps;
  openState: FlowReportStatus;
  onBack: () => Promise<void>;
  completedBy?: UserProfile;
  reportType: string;
};

/** Tells that nobody can work on the report any more, and leads away from it. */
export function OpenStateModal({ deps, openState, onBack, completedBy, reportType }: Props) {
  const back = PromiseState_useState<void>(deps);
  if (openState === "open") return null;
  const name = openState === "completed" ? completedBy?.name : undefined;
  const text = (texts: LanguageTexts) =>
    I18N_pick(deps.language, texts)
      .replace("{type}", () => workflowTypeName(reportType, deps.language))
      .replace("{name}", () => name ?? "");
  const isCancelled = openState === "cancelled";
  return (
    <quelby-modal>
      <quelby-full-page-message
        image={isCancelled ? "unhappy-clipboard.svg" : "green-circle-with-white-heavy-tick.svg"}
        heading={text(headings[openState])}
      >
        <div className="AppCore__flow__OpenStateModal__message">
          <p>{text(messages[name ? "completedBy" : openState])}</p>
          <quelby-spacer vertical-spacing={20} />
          <p>
            {isCancelled
              ? I18N_pick(deps.language, { enGB: "All of your answers have been discarded." })
              : I18N_pick(deps.language, { enGB: "Some of your answers may have been discarded." })}
          </p>
        </div>
        <quelby-spacer vertical-spacing={20} />
        {!back.isInProgress() && (
          <quelby-popup-button
            className="AppCore__flow__OpenStateModal__button"
            color={isCancelled ? "white" : "green"}
            onClick={() => back.trigger(onBack).catch(() => {})}
          >
            {I18N_pick(deps.language, { enGB: "Ok, go back" })}
          </quelby-popup-button>
        )}
      </quelby-full-page-message>
    </quelby-modal>
  );
}
