import { notBuilt } from "../../../base/not-built.ts";
import type { FlowChoice } from "../../../engine/model.ts";
import { MissingWidget } from "../missing-widget.tsx";
import type { AnsweringProps } from "../widget-contract.ts";

type Props = AnsweringProps<"radio"> & { choices: FlowChoice[] };

export function AppCore__flow__ElementRadio(props: Props) {
  notBuilt("AppCore__flow__ElementRadio")();
  return <MissingWidget {...props} />;
}
