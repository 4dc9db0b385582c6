import type { ReactNode } from "react";
import { UI_DetailTopBar } from "../../../app-core/ui/detail-top-bar.tsx";
import { Util_isHexColor, Util_shadeColor } from "../../../app-core/ui/hex-colour.ts";
import { onColour } from "../../../reports/units/on-colour.ts";
import type { ActionType } from "../../../storage/rows/workflow.ts";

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
  const colour = step.display?.color;
  const containerStyle =
    colour && Util_isHexColor(colour) ? onColour(Util_shadeColor(colour, -0.2)) : undefined;
  return (
    <>
      {header}
      <UI_DetailTopBar
        title={title}
        containerStyle={containerStyle}
        onBack={onBack}
        onConfirm={onConfirm}
        hasRight={!!onConfirm}
      />
    </>
  );
}
