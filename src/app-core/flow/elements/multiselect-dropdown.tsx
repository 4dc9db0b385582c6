import { notBuilt } from "../../../base/not-built.ts";
import type { FlowChoice } from "../../../engine/model.ts";
import { MissingWidget } from "../missing-widget.tsx";
import type { AnsweringProps } from "../widget-contract.ts";

type Props = AnsweringProps<"dropdown"> & { choices: FlowChoice[]; maxChoices?: number | null };

export function AppCore__flow__ElementMultiselectDropdown(props: Props) {
  notBuilt("AppCore__flow__ElementMultiselectDropdown")();
  return <MissingWidget {...props} />;
}
