/*
 * Draws the frame, label and validation messages of an element, with no controls to answer it.
 */
import { AppCore__flow__ExecutionElement } from "./execution-element.tsx";
import { AppCore__flow__ExecutionLabel } from "./execution-label.tsx";
import { Flow_ValidationMessages } from "./validation-messages.tsx";
import type { AnsweringProps } from "./widget-contract.ts";

type Props = Pick<AnsweringProps<never>, "deps" | "elementId" | "label"> &
  Partial<Pick<AnsweringProps<never>, "required" | "validationMessages" | "timelineDetails">>;

/** Stands for a widget that is not built yet. */
export function MissingWidget({ required, validationMessages = [], ...props }: Props) {
  // `validationMessages` is taken out of the props to get its default, so it must be passed on by
  // hand, to the frame and to the list.
  return (
    <AppCore__flow__ExecutionElement {...props} validationMessages={validationMessages}>
      <AppCore__flow__ExecutionLabel label={props.label} required={required} />
      <Flow_ValidationMessages validationMessages={validationMessages} />
    </AppCore__flow__ExecutionElement>
  );
}
