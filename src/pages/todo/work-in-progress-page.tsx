/*
 * Frames a page of begun work and lets the user cancel it from an options menu. The menu's button
 * closes the menu and hands the cancelling to askToDeleteReport; when that runs, the caller's
 * cancelWork comes first and the way back to the to-do page second. A separate helper describes
 * the button that resumes a workflow.
 */
import { type ReactNode, useState } from "react";
import { Base_commonDeps } from "../../app-core/common-deps.ts";
import { askToDeleteReport } from "../../app-core/report/ask-to-delete-report.ts";
import { AppCore__report__SummaryPage } from "../../app-core/report/summary-page.tsx";
import { workflowTypeName } from "../../app-core/report/workflow-type-name.ts";
import { UI_ActionButton } from "../../app-core/ui/action-button.tsx";
import { UI_ActionModal } from "../../app-core/ui/action-modal.tsx";
import { AppCore__ui__CrossIcon } from "../../app-core/ui/icons.tsx";
import { useIsShown } from "../../app-core/ui/use-is-shown.ts";
import { I18N_pickCurrent } from "../../i18n/inline-texts.ts";
import { I18N_translateNamed } from "../../i18n/translate.ts";
import { Rout_toTodo } from "../../router/routes/todo.ts";
import { User_language } from "../../session/user.ts";
import type { Workflow } from "../../storage/rows/workflow.ts";
import { AppCore__page__BottomBar } from "../frame/bottom-bar.tsx";

type Props = { cancelWork: () => Promise<void>; children: () => ReactNode };

/** The frame around begun work. Its options offer to cancel that. */
export function WorkInProgressPage({ cancelWork, children }: Props) {
  const deps = Base_commonDeps();
  const [isChoosing, setIsChoosing] = useState(false);
  const isShown = useIsShown();
  // If cancelWork rejects, the page is not left, and the rejection goes on to whoever called this.
  const cancelAndLeave = async () => {
    await cancelWork();
    // Asked after the wait, because the user may have gone elsewhere in the meantime and should
    // not be pulled to the to-do page.
    if (isShown()) Rout_toTodo();
  };
  return (
    <>
      <AppCore__report__SummaryPage
        deps={deps}
        onBackClick={Rout_toTodo}
        onOptionsClick={() => setIsChoosing(true)}
        footer={AppCore__page__BottomBar("todo")}
      >
        {children}
      </AppCore__report__SummaryPage>
      <UI_ActionModal
        isOpen={isChoosing}
        onClose={() => setIsChoosing(false)}
        actionButtons={[
          <UI_ActionButton
            key="cancel"
            icon={<AppCore__ui__CrossIcon />}
            label={I18N_pickCurrent({ enGB: "Cancel" })}
            onClick={() => {
              // Closed first, so that the menu does not stay open behind the question.
              setIsChoosing(false);
              askToDeleteReport(cancelAndLeave);
            }}
          />,
        ]}
      />
    </>
  );
}

/**
 * The type's name is looked up in the user's language before it is filled into the translated
 * label.
 */
export function resumeAction({ type }: Workflow, onClick: () => void) {
  const kind = workflowTypeName(type, User_language());
  return { label: I18N_translateNamed("Todo.ReportSummary.resume", { type: kind }), onClick, outlined: true };
}
