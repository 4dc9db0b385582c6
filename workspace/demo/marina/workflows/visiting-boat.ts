/*
 * Describes the welcome of a visiting boat as plain data, in three steps: the boat, its stay, and
 * what to tell the skipper. The second step shows a fee for each night, worked out from the length
 * given in the first step and from the berth and shore power chosen in the second. The formula
 * finds these answers by element id.
 */
import type { Workflow } from "../../../records.ts";
import { answerOf, calculate, choices, step } from "../../building/flows.ts";
import { pontoonType } from "../units.ts";

/** Pounds for each metre and night. */
const berths = [
  { id: "alongside", label: "Alongside the pontoon", value: 2.8 },
  { id: "rafted", label: "Rafted up", value: 2.1 },
];

/**
 * Length times the berth's value, plus the weight of the shore power answer. A boat of 12 m
 * alongside with power pays 12 * 2.8 + 4.5 = 38.10; rafted up without power it pays 12 * 2.1 + 0 =
 * 25.20. Length and berth are required, but visit-power isn't, and it is the one operand that is
 * given 0 as a second argument.
 */
const fee = calculate(
  calculate(answerOf("visit-length"), "*", answerOf("visit-berth")),
  "+",
  answerOf("visit-power", 0),
);

/**
 * The ids visit-length, visit-berth and visit-power are used by the fee as well, so they must be
 * renamed in both places.
 */
export const visitingBoat: Workflow = {
  id: 6,
  name: "Welcome a visiting boat",
  type: "task",
  adHoc: true,
  numberOfVersions: 1,
  flow: {
    id: "visit",
    type: "section",
    titleAssigningElement: "visit-name",
    steps: [
      step("visit-boat", "The boat", [
        { id: "visit-name", type: "text-capture", label: "Name of the boat", required: true },
        { id: "visit-phone", type: "text-capture", label: "Skipper's phone number", minChars: 6 },
        {
          id: "visit-length",
          type: "number",
          label: "Length over all",
          unitOfMeasurement: "m",
          min: 3,
          max: 18,
          required: true,
        },
        {
          id: "visit-pontoon",
          type: "unit-select",
          label: "Where does it lie?",
          unitTypes: [pontoonType],
          maxUnits: 1,
          required: true,
        },
      ]),
      step("visit-stay", "The stay", [
        {
          id: "visit-arrived",
          type: "datetime",
          label: "Arrived",
          selectType: "datetime",
          pastLimitInDays: 2,
        },
        {
          id: "visit-berth",
          type: "dropdown",
          label: "Berth",
          maxChoices: 1,
          required: true,
          choices: berths,
        },
        { id: "visit-power", type: "yes-no", label: "Shore power", yesWeight: 4.5, noWeight: 0 },
        {
          id: "visit-extras",
          type: "checkbox",
          label: "Also wanted",
          choices: choices("Water", "Pump-out", "Laundry token", "Tide table"),
        },
        {
          id: "visit-fee",
          type: "calculation",
          label: "To pay for each night (£)",
          formula: fee,
          decimalPlaces: 2,
        },
      ]),
      step("visit-welcome", "Say hello", [
        {
          id: "visit-code",
          type: "text-content",
          label: "Tell the skipper",
          displayType: "info",
          sanitizedHTML:
            "<p>The gate code changes at noon. Showers are behind the office, quiet time is from eleven.</p>",
        },
        { id: "visit-signature", type: "signature", label: "Skipper's signature", required: true },
      ]),
    ],
  },
};
