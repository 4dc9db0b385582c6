import { notBuilt } from "../../../base/not-built.ts";
import { MissingWidget } from "../missing-widget.tsx";
import type { AnsweringProps } from "../widget-contract.ts";

type Props = AnsweringProps<"confirmation">;

export function AppCore__flow__ElementConfirmation(props: Props) {
  notBuilt("AppCore__flow__ElementConfirmation")();
  return <MissingWidget {...props} />;
}
