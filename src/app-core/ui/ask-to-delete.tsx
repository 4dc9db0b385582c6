/*
 * Joins the delete question to the deletion itself. The promise state tells the question whether
 * the deletion runs, a success calls `onClose`, and a failure shows a snackbar.
 */
import { I18N_pickCurrent } from "../../i18n/inline-texts.ts";
import { Base_commonDeps } from "../common-deps.ts";
import { UI_DeleteQuestion } from "./delete-question.tsx";
import { PromiseState_useState } from "./promise-state.tsx";
import { UI_showSnackbar } from "./snackbar.tsx";

type Props = { heading: string; question: string; onDelete: () => Promise<unknown>; onClose: () => void };

/** Deletes once the person has said yes. When that fails it says so, and the question stays. */
export function UI_AskToDelete({ heading, question, onDelete, onClose }: Props) {
  const deps = Base_commonDeps();
  const deletion = PromiseState_useState<unknown>(deps);
  // `onClose` comes before the catch, so a failed deletion skips it and leaves the question open.
  const remove = () =>
    deletion
      .trigger(onDelete)
      .then(onClose)
      .catch(() =>
        UI_showSnackbar(I18N_pickCurrent({ enGB: "This could not be deleted. Please try again." })),
      );
  return (
    <UI_DeleteQuestion
      {...{ heading, question }}
      language={deps.language}
      isDeleting={deletion.isInProgress()}
      onDelete={remove}
      onCancel={onClose}
    />
  );
}
