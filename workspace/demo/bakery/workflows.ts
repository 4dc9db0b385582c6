/*
 * Describes two task workflows and the procedure that offers both. The opening checks end the
 * section unless the cold room reads more than 5: at 5 the section ends, at 6 the route leads to
 * the step open-warm. That step offers the second workflow as a sub-task. Elements, steps and
 * workflows are tied together by their ids alone, so a renamed id has to be changed wherever it is
 * referred to.
 */
import type { Procedure, Workflow } from "../../records.ts";
import { constant, endOfSection, routeWhen, step } from "../building/flows.ts";
import { machineType } from "./units.ts";

/**
 * Stands before openUp, which reads its id while the module loads. The titleAssigningElement has
 * to match the id of an element in the step, here the text capture.
 */
const callTheFitter: Workflow = {
  id: 2,
  name: "Call the fitter",
  type: "task",
  adHoc: true,
  numberOfVersions: 1,
  flow: {
    id: "fitter",
    type: "section",
    titleAssigningElement: "fitter-said",
    steps: [
      step(
        "fitter-call",
        "The call",
        [
          { id: "fitter-machine", type: "unit-select", label: "Which machine?", unitTypes: [machineType] },
          { id: "fitter-said", type: "text-capture", label: "What did the fitter say?", required: true },
          { id: "fitter-comes", type: "datetime", label: "When does somebody come?", selectType: "datetime" },
        ],
        [],
        endOfSection,
      ),
    ],
  },
};

/** With a warm cold room it asks for a photo and offers a sub-task. */
export const openUp: Workflow = {
  id: 1,
  name: "Open the bakehouse",
  type: "task",
  adHoc: true,
  numberOfVersions: 1,
  flow: {
    id: "open",
    type: "section",
    steps: [
      step(
        "open-checks",
        "Before the first dough",
        [
          { id: "open-hands", type: "confirmation", label: "Hands washed, apron clean", required: true },
          {
            id: "open-cold",
            type: "number",
            label: "Cold room",
            unitOfMeasurement: "°C",
            min: -10,
            max: 30,
            required: true,
          },
        ],
        [
          routeWhen(
            "open-cold",
            { type: "NumberRouteCondition", operator: ">", expression: constant(5) },
            "open-warm",
          ),
        ],
        endOfSection,
      ),
      step(
        "open-warm",
        "That is too warm",
        [
          { id: "open-photo", type: "photo", label: "Photo of the display", minPhotos: 1, required: true },
          {
            id: "open-fitter",
            type: "flow",
            label: "Ring the fitter",
            procedure: 1,
            workflow: callTheFitter.id,
          },
        ],
        [],
        endOfSection,
      ),
    ],
  },
};

export const workflows = [openUp, callTheFitter];

/**
 * The sub-task element in openUp names procedure 1, and that procedure lists the ids of both
 * workflows, 1 and 2.
 */
export const procedures: Procedure[] = [
  {
    id: 1,
    name: "Every morning",
    description: "What has to be right before the oven goes on.",
    activityTemplates: workflows.map(({ id }) => id),
  },
];
