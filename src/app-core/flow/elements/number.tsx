import { notBuilt } from "../../../base/not-built.ts";
import { MissingWidget } from "../missing-widget.tsx";
import type { AnsweringProps } from "../widget-contract.ts";

type Props = AnsweringProps<"number"> & { unitOfMeasurement?: string | null };

export function AppCore__flow__ElementNumber(props: Props) {
  notBuilt("AppCore__flow__ElementNumber")();
  return <MissingWidget {...props} />;
}
