import type { AnyRecord, Procedure, Workflow } from "../../records.ts";
import { choices, endOfSection, step } from "../building.ts";
import { at } from "../days.ts";
import { modelType } from "./machines.ts";

const display = (color: string, logo: string) => ({ color, logo });

/** The steps of a visit; a workflow says which of them it has, and in which order. */
export const actionTypes: AnyRecord[] = [
  {
    id: 1,
    name: "Say hello to the customer",
    type: "simple",
    display: display("#2f7d6b", "check-1"),
    options: {},
  },
  {
    id: 2,
    name: "Check the machines",
    type: "report",
    display: display("#5d3fd3", "coffee-pot"),
    options: {
      processFlow: 1,
      targetUnitTypeId: modelType,
      unitListTypes: ["machines"],
      reportModes: ["issue", "photo", "note"],
    },
  },
  {
    id: 3,
    name: "Water readings",
    type: "unit-form",
    display: display("#2d6da3", "dropper-1"),
    options: { formType: "water", targetUnitTypeId: modelType, unitListTypes: ["machines"] },
  },
  {
    id: 4,
    name: "Ask the customer",
    type: "form",
    display: display("#b3543f", "list-1"),
    options: { formType: "customer", generateTimelineNote: true },
  },
  {
    id: 5,
    name: "Note for the office",
    type: "note",
    display: display("#8a5f3c", "clipboard-edit"),
    options: {},
  },
  {
    id: 6,
    name: "Hand over",
    type: "flow",
    display: display("#3f7f99", "clipboard-check"),
    options: {},
    flow: {
      id: "handover",
      type: "section",
      steps: [
        step("handover-tidy", "Before you leave", [
          {
            id: "handover-done",
            type: "checkbox",
            label: "Tick what is done",
            required: true,
            choices: choices("Counter wiped", "Test coffee made", "Old parts taken along"),
          },
          { id: "handover-signature", type: "signature", label: "Signature of the customer", required: true },
        ]),
      ],
    },
  },
  { id: 7, name: "Send the report", type: "send", display: display("#4a5a6a", "mail-1"), options: {} },
];

/** Steps in order; each waits for the one before, but for the first. */
const inOrder = (...ids: number[]) =>
  ids.map((id, index) => ({
    id,
    position: index + 1,
    dependencies: index > 0 ? [ids[index - 1] as number] : [],
  }));

export const workflows: Workflow[] = [
  {
    id: 1,
    name: "Yearly service",
    type: "task",
    numberOfVersions: 1,
    activities: inOrder(1, 2, 3, 4, 5, 6, 7),
  },
  { id: 2, name: "Change the water filter", type: "task", numberOfVersions: 1, activities: inOrder(1, 3, 7) },
  {
    id: 3,
    name: "Order spare parts",
    type: "task",
    adHoc: true,
    numberOfVersions: 1,
    flow: {
      id: "parts",
      type: "section",
      titleAssigningElement: "parts-what",
      steps: [
        step(
          "parts-order",
          "What do you need?",
          [
            { id: "parts-what", type: "text-capture", label: "Part and quantity", required: true },
            { id: "parts-machine", type: "unit-select", label: "For which machine?", unitTypes: [modelType] },
            { id: "parts-by", type: "datetime", label: "Needed by", selectType: "date" },
          ],
          [],
          endOfSection,
        ),
      ],
    },
  },
];

export const campaigns = (): Procedure[] => [
  {
    id: 1,
    name: "Yearly service round",
    description: "One visit to every customer, spring or autumn.",
    activityTemplates: [1, 2],
    focusLists: [1],
    unitLists: [1, 2, 3],
    forms: [1, 2],
    startDate: at(-20, "00:00"),
    endDate: at(40, "00:00"),
  },
  {
    id: 2,
    name: "Hard water follow-up",
    description: "Where the last readings were above 12 degrees.",
    activityTemplates: [2],
    focusLists: [2],
    unitLists: [1, 2],
    forms: [1],
    startDate: at(-5, "00:00"),
    endDate: at(15, "00:00"),
  },
  {
    id: 3,
    name: "Workshop",
    description: "Everything around spare parts.",
    activityTemplates: [3],
    focusLists: [],
  },
];

export const issues = [
  { id: 1, label: "Leaks water" },
  { id: 2, label: "Grinds too coarse" },
  { id: 3, label: "Steam pressure too low" },
  { id: 4, label: "Not clean" },
];

export const fixes = [
  { fixId: 1, id: 1, label: "Seal replaced" },
  { fixId: 2, id: 2, label: "Burrs adjusted" },
  { fixId: 3, id: 3, label: "Cleaned together with the customer" },
];

const next = (id: number) => ({ type: "question", id });
const done = { type: "end-of-process" };

/** What is asked about each machine: is it fine, and if not, what is wrong and what did you do? */
export const processFlows = [
  {
    id: 1,
    questions: [
      {
        id: 1,
        type: "yes-no",
        label: "Does the machine work as it should?",
        options: {
          routes: [
            { type: "equals", value: true, next: done },
            { type: "any", next: next(2) },
          ],
        },
      },
      {
        id: 2,
        type: "select-issue",
        label: "What is wrong?",
        options: {
          choices: issues.map(({ id }) => id),
          constraints: [{ "min-count": 1 }],
          routes: [{ type: "any", next: next(3) }],
        },
      },
      {
        id: 3,
        type: "photo",
        label: "Take a picture of it",
        options: { target: "issues", cameraResolution: "medium", routes: [{ type: "any", next: next(4) }] },
      },
      {
        id: 4,
        type: "note",
        label: "What should the next technician know?",
        options: { routes: [{ type: "any", next: done }] },
      },
    ],
  },
];

const question = (id: number, type: string, label: string, fields: object = {}) => ({
  id,
  type,
  label,
  mandatory: false,
  validation: {},
  ...fields,
});
const options = (...labels: string[]) =>
  labels.map((label, index) => ({ id: index + 1, label, position: index + 1, data: {} }));

export const forms = [
  {
    id: 1,
    name: "Water",
    type: "water",
    locations: [2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12],
    questions: [
      question(11, "number", "Hardness before the filter (°dH)", {
        mandatory: true,
        validation: { range: { start: 0, end: 40 } },
      }),
      question(12, "number", "Hardness after the filter (°dH)", {
        mandatory: true,
        validation: { range: { start: 0, end: 40 } },
      }),
      question(13, "calculation", "Taken out by the filter", {
        calcDefinition: {
          type: "operator",
          operator: "-",
          left: { type: "question", questionId: 11 },
          right: { type: "question", questionId: 12 },
        },
        display: { roundTo: 1, suffix: " °dH" },
      }),
      question(14, "yesno", "Cartridge changed?"),
    ],
  },
  {
    id: 2,
    name: "Customer's view",
    type: "customer",
    locations: [2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12],
    questions: [
      question(21, "radio", "How happy are you with the coffee?", {
        mandatory: true,
        dataSources: options("Very", "It is all right", "Not at all"),
      }),
      question(22, "question", "What could we do better?", {
        info: "Write it down in the customer's own words.",
      }),
      question(23, "date", "When does a visit suit you best?", { includeTime: false }),
    ],
  },
];
