/*
 * Defines what can be done at a customer and the campaigns that allow it. The two visit workflows
 * are rows of steps by id, made by inOrder; ordering parts has no such steps and brings a flow of
 * its own. Campaigns tie workflows to focus lists, unit lists and forms by id. A workflow has to
 * appear in at least one campaign, or customers.test.ts fails.
 */
import type { Procedure, Workflow } from "../../records.ts";
import { endOfSection, step } from "../building/flows.ts";
import { at } from "../days.ts";
import { machineType } from "./machines.ts";
import { stepIds } from "./step-ids.ts";

/** Steps in order; each waits for the one before, but for the first. */
const inOrder = (...names: (keyof typeof stepIds)[]) =>
  names.map((name, index) => {
    // Undefined for the first name, as there is no index -1.
    const before = names[index - 1];
    // Position follows the arguments, not the id: "hello", "water", "send" gives steps 1, 3 and 7
    // at positions 1, 2 and 3, with water waiting for 1 and send for 3.
    return { id: stepIds[name], position: index + 1, dependencies: before ? [stepIds[before]] : [] };
  });

export const [yearlyService, filterChange] = [1, 2];

export const workflows: Workflow[] = [
  {
    id: yearlyService,
    name: "Yearly service",
    type: "task",
    numberOfVersions: 1,
    activities: inOrder(
      ...(["hello", "safety", "check", "clean", "water", "van", "ask", "note", "handover", "send"] as const),
    ),
  },
  {
    id: filterChange,
    name: "Change the water filter",
    type: "task",
    numberOfVersions: 1,
    activities: inOrder("hello", "water", "send"),
  },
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
            {
              id: "parts-machine",
              type: "unit-select",
              label: "For which machine?",
              unitTypes: [machineType],
            },
            { id: "parts-by", type: "datetime", label: "Needed by", selectType: "date" },
          ],
          [],
          endOfSection,
        ),
      ],
    },
  },
];

/**
 * Days are counted as in the focus lists: -20 to 40 and -5 to 15 stand there too, so move both
 * together.
 */
const period = (from: number, to: number) => ({ startDate: at(from, "00:00"), endDate: at(to, "00:00") });

export const campaigns: Procedure[] = [
  {
    id: 1,
    name: "Yearly service round",
    description: "One visit to every customer, spring or autumn.",
    activityTemplates: [yearlyService, filterChange],
    focusLists: [1],
    unitLists: [1, 2, 3, 4],
    forms: [1, 2],
    ...period(-20, 40),
  },
  {
    id: 2,
    name: "Hard water follow-up",
    description: "Where the last readings were above 12 degrees.",
    activityTemplates: [filterChange],
    focusLists: [2],
    unitLists: [1, 2],
    forms: [1],
    ...period(-5, 15),
  },
  {
    id: 3,
    name: "Workshop",
    description: "Everything around spare parts.",
    activityTemplates: [3],
    focusLists: [],
    ...period(-200, 165),
  },
];
