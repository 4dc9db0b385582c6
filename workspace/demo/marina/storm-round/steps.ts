/*
 * Lists the steps of the storm round and numbers them by their place in the list. Steps refer to
 * the flows by id, to the forms by type, and to the pontoons by unit type and list type, so those
 * names have to agree with the neighbouring files.
 */
import type { Without } from "../../../../src/storage/rows/as-sent.ts";
import type { Synced } from "../../../records.ts";
import { endOfSection, step } from "../../building/flows.ts";
import { pontoonType } from "../units.ts";
import { issues, lights, pontoonCheck, safety } from "./process-flows.ts";

/**
 * Shared by the three steps that go from pontoon to pontoon. "pontoons" is the type that the unit
 * lists carry.
 */
const pontoons = { targetUnitTypeId: pontoonType, unitListTypes: ["pontoons"] };
const [red, blue, grey] = ["#b3543f", "#2d6da3", "#4a5a6a"];

/**
 * The name and telephone are required, the time is not. It is the only step inside the "Hand over"
 * flow further down.
 */
const handOver = step(
  "storm-hand-over",
  "Who watches tonight?",
  [
    { id: "storm-watch", type: "text-capture", label: "Name and telephone", required: true },
    { id: "storm-from", type: "datetime", label: "From", selectType: "time" },
  ],
  [],
  endOfSection,
);

/**
 * Written without ids, because the export below gives index + 1: the flag is 1 and sending is 9. A
 * step put in the middle therefore renumbers all that follow. Steps without options, such as the
 * note, get an empty object there, which a step's own options replace.
 */
const steps: Without<Synced<"actions">, "id">[] = [
  { type: "simple", name: "Hoist the storm flag", display: { color: red, logo: "flag-1" } },
  {
    type: "process-flow",
    name: "Is it safe on the pontoons?",
    display: { color: red, logo: "check-shield" },
    options: { processFlow: safety.id },
  },
  {
    type: "report",
    name: "Check lines and fenders",
    display: { color: blue, logo: "anchor" },
    options: {
      ...pontoons,
      processFlow: pontoonCheck.id,
      reportModes: ["issue", "photo", "note"],
      issues: issues.map(({ id }) => id),
      completion: { type: "allFixed" },
    },
  },
  {
    type: "simple-unit",
    name: "Which pontoons are lit?",
    display: { color: blue, logo: "lightbulb-1" },
    options: { ...pontoons, processFlow: lights.id, defaultAnswer: { type: "boolean", value: true } },
  },
  {
    type: "unit-form",
    name: "Count the boats",
    display: { color: blue, logo: "boat" },
    options: { ...pontoons, formType: "boats" },
  },
  {
    type: "form",
    name: "Forecast",
    display: { color: grey, logo: "cloud-lightning" },
    options: { formType: "forecast", generateTimelineNote: true },
  },
  { type: "note", name: "Note for the morning", display: { color: grey, logo: "clipboard-edit" } },
  {
    type: "flow",
    name: "Hand over",
    display: { color: grey, logo: "binocular" },
    flow: { id: "storm", type: "section", steps: [handOver] },
  },
  { type: "send", name: "Send the report", display: { color: grey, logo: "mail-1" } },
];

/** One step of every kind. */
export const actionTypes: Synced<"actions">[] = steps.map((one, index) => ({
  id: index + 1,
  options: {},
  ...one,
}));
