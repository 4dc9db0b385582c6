import { UI_DetailTopBar } from "../../../../app-core/ui/detail-top-bar.tsx";
import { stepBarStyle } from "../../../../app-core/ui/on-colour.ts";
import { Settling } from "../../../../app-core/ui/settling.tsx";
import { tellFailure } from "../../../../app-core/ui/tell-failure.ts";
import { useOneRun } from "../../../../app-core/use-one-run.ts";
import { leaveStep } from "../../../../domain/visits/unit-report/units/leave-step.ts";
import { I18N_slug } from "../../../../i18n/translate.ts";
import type { ActionType } from "../../../../storage/rows/workflow.ts";

type Props = {
  actionType: ActionType;
  onFinish: () => Promise<void>;
  /** What a tap on the tick does while the step cannot be finished. */
  onRefused?: () => void;
};

/** Leads back to the steps of the visit. The arrow leaves the step as it is; the tick finishes it. */
export function StepTopBar({ actionType, onFinish, onRefused }: Props) {
  const leave = useOneRun(tellFailure);
  return (
    <Settling>
      <UI_DetailTopBar
        title={I18N_slug(actionType.name)}
        containerStyle={stepBarStyle(actionType.display?.color)}
        isConfirmDim={!!onRefused}
        onBack={() => leave(leaveStep)}
        onConfirm={onRefused ?? (() => leave(onFinish))}
      />
    </Settling>
  );
}
