import { notBuilt } from "../../../base/not-built.ts";
import { MissingWidget } from "../missing-widget.tsx";
import type { AnsweringProps } from "../widget-contract.ts";

type Props = AnsweringProps<"text-capture"> & { multipleLines: boolean };

export function AppCore__flow__ElementTextCapture(props: Props) {
  notBuilt("AppCore__flow__ElementTextCapture")();
  return <MissingWidget {...props} />;
}
