import type { ReactNode } from "react";
import { AppCore__flow__ExecutionElement } from "./execution-element.tsx";
import { AppCore__flow__ExecutionLabel } from "./execution-label.tsx";
import { Flow_ValidationMessages } from "./validation-messages.tsx";
import type { AnsweringProps } from "./widget-contract.ts";

type Props = Omit<AnsweringProps<never>, "createAnswer" | "answerValue" | "currentValue"> & {
  /** A hint below the label. */
  secondaryLabel?: string | null;
  /** What people answer with. */
  children: ReactNode;
};

/** An element in its usual order: its label, what is wrong with its answer, its controls. */
export function Flow_Question({ secondaryLabel, children, ...element }: Props) {
  const { deps, label, required, timelineDetails, validationMessages } = element;
  return (
    <AppCore__flow__ExecutionElement {...element}>
      <AppCore__flow__ExecutionLabel
        label={label}
        required={required}
        hasBeenEdited={timelineDetails?.hasBeenEdited}
        language={deps.language}
        secondaryLabel={secondaryLabel}
      />
      <Flow_ValidationMessages validationMessages={validationMessages} />
      {children}
    </AppCore__flow__ExecutionElement>
  );
}
