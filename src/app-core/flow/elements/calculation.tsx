import { notBuilt } from "../../../base/not-built.ts";
import { MissingWidget } from "../missing-widget.tsx";
import type { ElementProps } from "../widget-contract.ts";

type Props = ElementProps & {
  validationMessages: string[];
  calculationValue?: number | null;
  decimalPlaces: number;
};

export function AppCore__flow__ElementCalculation(props: Props) {
  notBuilt("AppCore__flow__ElementCalculation")();
  return <MissingWidget {...props} />;
}
