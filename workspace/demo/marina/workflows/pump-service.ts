/*
 * Describes the service of a pump, with a path that depends on the pump and on the result. Small
 * pumps skip the hydrant step, and a good test run skips the questions about a weak flow. Both
 * decisions rest on the rated flow stored with the unit, so a pump needs that field under exactly
 * the shared name. A step without a matching route goes on to the next one, which is why the order
 * of the steps counts.
 */
import type { Workflow } from "../../../records.ts";
import { answerOf, calculate, choices, constant, routeWhen, step, unitData } from "../../building/flows.ts";
import { pumpType, ratedFlow } from "../units.ts";

/** A nested section, so that somebody else can look and listen while the first one gets the tools. */
const inspection = step("pump-look", "Look and listen", [
  {
    id: "pump-condition",
    type: "checkbox",
    label: "Tick what you find",
    required: true,
    choices: choices("Leaking seal", "Worn coupling", "Corrosion", "Unusual noise", "Nothing to note"),
  },
  { id: "pump-oil", type: "yes-no", label: "Is the oil level right?", required: true },
  {
    id: "pump-parts",
    type: "dropdown",
    label: "Parts replaced",
    choices: choices("Mechanical seal", "Impeller", "Bearing", "Drive belt", "Filter"),
  },
]);

/**
 * Two examples show the paths. Fire pump North is rated at 480, not below 400, so the hydrant
 * pressure is asked; 455 measured gives about 95 %, at least 80, and the route leads straight to
 * the signature. The wash-down pump is rated at 60 and goes directly to the test run; 41 measured
 * gives about 68 %, so the cause and the repair come first. Routes name their target by step id,
 * so a renamed step has to be renamed there too. The repair starts workflow 3 of procedure 3, at
 * most twice.
 */
export const pumpService: Workflow = {
  id: 2,
  name: "Pump service",
  type: "task",
  adHoc: true,
  numberOfVersions: 1,
  flow: {
    id: "pump",
    type: "section",
    subjectType: { type: "SubjectTypeUnit", unitType: pumpType },
    steps: [
      step(
        "pump-start",
        "Before you start",
        [
          {
            id: "pump-isolated",
            type: "confirmation",
            label: "The pump is isolated and locked",
            required: true,
          },
          {
            id: "pump-inspection",
            type: "section",
            label: "Inspection",
            required: true,
            steps: [inspection],
          },
        ],
        [
          {
            type: "UnitDataConditionalRoute",
            variableName: ratedFlow,
            operator: "<",
            value: 400,
            routeTo: "pump-test",
          },
        ],
      ),
      step("pump-hydrant", "Only for the fire pumps", [
        {
          id: "pump-pressure",
          type: "number",
          label: "Pressure at the far hydrant",
          unitOfMeasurement: "bar",
          min: 0,
          max: 16,
          required: true,
        },
      ]),
      step(
        "pump-test",
        "Test run",
        [
          {
            id: "pump-flow",
            type: "number",
            label: "Measured flow",
            unitOfMeasurement: "l/min",
            min: 0,
            max: 1000,
            required: true,
          },
          {
            id: "pump-share",
            type: "calculation",
            label: "Share of the rated flow (%)",
            formula: calculate(
              calculate(answerOf("pump-flow"), "/", unitData(ratedFlow)),
              "*",
              constant(100),
            ),
            decimalPlaces: 0,
          },
        ],
        [
          routeWhen(
            "pump-share",
            { type: "NumberRouteCondition", operator: ">=", expression: constant(80) },
            "pump-sign",
          ),
        ],
      ),
      step("pump-weak", "The flow is too low", [
        {
          id: "pump-cause",
          type: "text-capture",
          label: "What do you think is the cause?",
          multipleLines: true,
        },
        {
          id: "pump-repair",
          type: "flow",
          label: "Start the repair now",
          procedure: 3,
          workflow: 3,
          maxReports: 2,
        },
      ]),
      step("pump-sign", "Sign off", [
        { id: "pump-next", type: "datetime", label: "Next service due", selectType: "date" },
        { id: "pump-signature", type: "signature", label: "Signature", required: true },
      ]),
    ],
  },
};
