/*
 * Shows the result of a calculation, rounded to the wanted number of decimals, as an output inside
 * the usual question frame; nothing here can be edited.
 */
import { Util_roundTo } from "../../../base/util/texts.ts";
import { decimalOf } from "../../../engine/decimal.ts";
import { Flow_fieldNames } from "../element-names.ts";
import { Flow_Question } from "../question.tsx";
import type { ElementProps } from "../widget-contract.ts";
import "./content.css";

type Props = ElementProps & {
  validationMessages: string[];
  calculationValue?: number | null;
  decimalPlaces: number;
};

export function AppCore__flow__ElementCalculation(props: Props) {
  // Undefined is turned into null before rounding, so both forms of having no result take the same
  // way.
  const { calculationValue = null, decimalPlaces } = props;
  const rounded = Util_roundTo(calculationValue, decimalPlaces);
  return (
    <Flow_Question {...props} required={false} timelineDetails={null}>
      <div className="AppCore__flow__ElementCalculation">
        <output className="AppCore__flow__ElementCalculation__value" {...Flow_fieldNames(props)}>
          {decimalOf(rounded)?.toFixed()}
        </output>
      </div>
    </Flow_Question>
  );
}
