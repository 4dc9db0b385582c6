import type { ReactNode } from "react";
import { UI_DetailTopBar } from "../../../../app-core/ui/detail-top-bar.tsx";
import { stepBarStyle } from "../../../../app-core/ui/on-colour.ts";
import type { ActionType } from "../../../../storage/rows/workflow.ts";

type Props = {
  header: ReactNode;
  step: ActionType;
  title: ReactNode;
  onBack: () => void;
  /** Without it there is no tick. */
  onConfirm?: () => void;
};

/** The visit's own bar, and below it the one of the step, in a darker shade of the step's colour. */
export function StepBar({ header, step, title, onBack, onConfirm }: Props) {
  return (
    <>
      {header}
      <UI_DetailTopBar
        title={title}
        containerStyle={stepBarStyle(step.display?.color)}
        onBack={onBack}
        onConfirm={onConfirm}
        hasRight={!!onConfirm}
      />
    </>
  );
}
