import { notBuilt } from "../../../base/not-built.ts";
import type { FlowChoice } from "../../../engine/model.ts";
import { MissingWidget } from "../missing-widget.tsx";
import type { AnsweringProps, WidgetServices } from "../widget-contract.ts";

type Props = AnsweringProps<"image-select"> &
  Pick<WidgetServices, "withCachedImageUrl"> & {
    choices: FlowChoice[];
    minChoices?: number | null;
    maxChoices?: number | null;
    size?: string;
  };

export function AppCore__flow__ElementImageSelect(props: Props) {
  notBuilt("AppCore__flow__ElementImageSelect")();
  return <MissingWidget {...props} />;
}
