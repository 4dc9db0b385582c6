import type { CalculationFormula } from "../../../src/workflows/engine/model.ts";
import { fileAddress } from "../../areas/file-address.ts";
import type { Procedure, Workflow } from "../../records.ts";
import { choices, endOfSection, ifAnswered, step } from "../building.ts";

const faultReport: Workflow = {
  id: 1,
  name: "Report a fault",
  type: "task",
  adHoc: true,
  numberOfVersions: 3,
  flow: {
    id: "fault",
    type: "section",
    titleAssigningElement: "fault-title",
    steps: [
      step("fault-what", "What is wrong?", [
        { id: "fault-title", type: "text-capture", label: "In a few words", required: true, maxChars: 80 },
        {
          id: "fault-where",
          type: "unit-select",
          label: "Where is it?",
          unitTypes: [3, 4, 5, 6, 7],
          maxUnits: 1,
        },
        { id: "fault-photo", type: "photo", label: "Photos", maxPhotos: 6, allowGallerySelection: true },
      ]),
      step(
        "fault-danger",
        "Is anybody in danger?",
        [
          {
            id: "fault-unsafe",
            type: "yes-no",
            label: "Could somebody get hurt?",
            required: true,
            useIcons: true,
          },
        ],
        [ifAnswered("fault-unsafe", "no", "fault-urgency")],
      ),
      step(
        "fault-close",
        "Make it safe first",
        [
          {
            id: "fault-warning",
            type: "text-content",
            label: "Before you go on",
            sanitizedHTML:
              "<p>Keep people away and switch the equipment off. Then ring the duty manager on <b>01326 555 014</b>.</p>",
          },
          { id: "fault-closed", type: "confirmation", label: "The place is closed off", required: true },
        ],
        [],
        endOfSection,
      ),
      step("fault-urgency", "How soon?", [
        {
          id: "fault-soon",
          type: "radio",
          label: "It should be repaired",
          required: true,
          choices: choices("Today", "This week", "At the next service"),
        },
      ]),
    ],
  },
};

const share = (variableName: string): CalculationFormula => ({
  type: "operator",
  operator: "*",
  left: {
    type: "operator",
    operator: "/",
    left: { type: "element", elementId: "pump-flow" },
    right: { type: "unit-data-variable", variableName },
  },
  right: { type: "constant", constant: 100 },
});

const pumpService: Workflow = {
  id: 2,
  name: "Pump service",
  type: "task",
  adHoc: true,
  numberOfVersions: 1,
  flow: {
    id: "pump",
    type: "section",
    subjectType: { type: "SubjectTypeUnit", unitType: 4 },
    steps: [
      step("pump-start", "Before you start", [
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
          steps: [
            step("pump-look", "Look and listen", [
              {
                id: "pump-condition",
                type: "checkbox",
                label: "Tick what you find",
                choices: choices(
                  "Leaking seal",
                  "Worn coupling",
                  "Corrosion",
                  "Unusual noise",
                  "Nothing to note",
                ),
                required: true,
              },
              { id: "pump-oil", type: "yes-no", label: "Is the oil level right?", required: true },
              {
                id: "pump-parts",
                type: "dropdown",
                label: "Parts replaced",
                choices: choices("Mechanical seal", "Impeller", "Bearing", "Drive belt", "Filter"),
              },
            ]),
          ],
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
            formula: share("ratedFlow"),
            decimalPlaces: 0,
          },
        ],
        [
          {
            elementId: "pump-share",
            condition: {
              type: "NumberRouteCondition",
              operator: ">=",
              expression: { type: "constant", constant: 80 },
            },
            routeTo: "pump-sign",
          },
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

const repair: Workflow = {
  id: 3,
  name: "Repair",
  type: "task",
  adHoc: true,
  numberOfVersions: 1,
  flow: {
    id: "repair",
    type: "section",
    titleAssigningElement: "repair-done",
    steps: [
      step("repair-work", "The repair", [
        { id: "repair-done", type: "text-capture", label: "What did you do?", required: true },
        { id: "repair-hours", type: "number", label: "Time spent", unitOfMeasurement: "h", min: 0, max: 24 },
        { id: "repair-photo", type: "photo", label: "Photo of the finished work", maxPhotos: 3 },
        {
          id: "repair-papers",
          type: "files-select",
          label: "Delivery note or invoice",
          uploadLimit: 3,
          fileTypes: [".pdf", ".jpg", ".png"],
        },
        { id: "repair-works", type: "yes-no", label: "Does it work again?", required: true },
      ]),
    ],
  },
};

const pontoonRound: Workflow = {
  id: 4,
  name: "Morning pontoon round",
  type: "task",
  adHoc: true,
  numberOfVersions: 2,
  flow: {
    id: "round",
    type: "section",
    steps: [
      step(
        "round-weather",
        "Weather",
        [
          {
            id: "round-sky",
            type: "image-select",
            label: "Today's water",
            maxChoices: 1,
            choices: [
              { id: "calm", label: "Calm", url: fileAddress("saltmarsh-marina") },
              { id: "choppy", label: "Choppy", url: fileAddress("saltmarsh-workboat") },
            ],
          },
          { id: "round-wind", type: "number", label: "Wind", unitOfMeasurement: "knots", min: 0, max: 90 },
          { id: "round-safe", type: "yes-no", label: "Is it safe to walk the pontoons?", required: true },
        ],
        [ifAnswered("round-safe", "no", "ConditionalRoute.EndOfSection")],
      ),
      step("round-pontoons", "On the pontoons", [
        {
          id: "round-damage",
          type: "yes-no",
          label: "Anything damaged or loose?",
          required: true,
          showIfs: [
            {
              value: "yes",
              elements: [
                {
                  id: "round-where",
                  type: "unit-select",
                  label: "Which pontoon?",
                  unitTypes: [3],
                  required: true,
                },
                {
                  id: "round-damage-photo",
                  type: "photo",
                  label: "Photo of the damage",
                  minPhotos: 1,
                  required: true,
                },
              ],
            },
          ],
        },
        { id: "round-rings", type: "yes-no", label: "All lifebuoys in place?", required: true },
        { id: "round-visitors", type: "number", label: "Visiting boats", min: 0, max: 10 },
      ]),
    ],
  },
};

const hoistGuide: Workflow = {
  id: 5,
  name: "How to lift a boat",
  type: "guide",
  adHoc: true,
  numberOfVersions: 1,
  flow: {
    id: "hoist",
    type: "section",
    steps: [
      step("hoist-read", "Before the lift", [
        {
          id: "hoist-picture",
          type: "image-content",
          label: "The hoist",
          url: fileAddress("saltmarsh-lift"),
        },
        {
          id: "hoist-text",
          type: "text-content",
          label: "Slings",
          sanitizedHTML:
            "<ul><li>Ask the owner where the slings go.</li><li>Keep them clear of the propeller and log.</li><li>Nobody stands under the load.</li></ul>",
        },
        {
          id: "hoist-link",
          type: "link",
          label: "Lifting plan template",
          url: "https://example.com/lifting-plan",
        },
        { id: "hoist-read-it", type: "confirmation", label: "I have read this", required: true },
      ]),
    ],
  },
};

export const workflows = [faultReport, pumpService, repair, pontoonRound, hoistGuide];

export const procedures: Procedure[] = [
  {
    id: 1,
    name: "Daily rounds",
    description: "What the dock team checks every morning.",
    activityTemplates: [4],
  },
  {
    id: 2,
    name: "Planned maintenance",
    description: "Services that are due by the calendar.",
    activityTemplates: [2, 5],
  },
  {
    id: 3,
    name: "Faults and repairs",
    description: "Report what is broken, and say how it was mended.",
    activityTemplates: [1, 3],
  },
];
