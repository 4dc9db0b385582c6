import { notBuilt } from "../../../base/not-built.ts";
import { MissingWidget } from "../missing-widget.tsx";
import type { ElementProps, WidgetServices } from "../widget-contract.ts";

type Props = ElementProps &
  Pick<WidgetServices, "routeToSection"> & {
    required: boolean;
    validationMessages: string[];
    answerValue: "completed" | null;
    /** Begun, and not completed since. */
    isInProgress: boolean;
  };

export function AppCore__flow__ElementSection(props: Props) {
  notBuilt("AppCore__flow__ElementSection")();
  return <MissingWidget {...props} />;
}
