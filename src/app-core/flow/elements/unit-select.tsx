import { notBuilt } from "../../../base/not-built.ts";
import type { Unit } from "../../../storage/rows/unit.ts";
import { MissingWidget } from "../missing-widget.tsx";
import type { AnsweringProps, WidgetServices } from "../widget-contract.ts";

type Props = AnsweringProps<"unit-select"> &
  Pick<WidgetServices, "renderCachedImage" | "barcodeScanForUnits"> & {
    /** The units to choose from, and their ancestors. */
    unitIds: number[];
    /** Those of every list in the report, as far as they are on the device. */
    allUnits: Unit[];
    unitTypes: number[];
    maxUnits?: number | null;
  };

export function AppCore__flow__ElementUnitSelect(props: Props) {
  notBuilt("AppCore__flow__ElementUnitSelect")();
  return <MissingWidget {...props} />;
}
