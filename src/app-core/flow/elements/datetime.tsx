import { notBuilt } from "../../../base/not-built.ts";
import type { DatetimeKind } from "../../../engine/model.ts";
import { MissingWidget } from "../missing-widget.tsx";
import type { AnsweringProps } from "../widget-contract.ts";

type Props = AnsweringProps<"datetime"> & { selectType: DatetimeKind; reportStartDate: Date };

export function AppCore__flow__DateTime(props: Props) {
  notBuilt("AppCore__flow__DateTime")();
  return <MissingWidget {...props} />;
}
