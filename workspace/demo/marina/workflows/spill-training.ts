/*
 * Describes a short training on fuel spills as plain data: a question about the first minute, a
 * hint, a question about the contents of the box, and a warning about soap. Routes lead from the
 * right first answer to spill-kit and from a ticked washing-up liquid to spill-soap. The picture
 * is looked up by a file id whose last part, fuelPump, is also a key of marinaPictures.
 */
import { fileAddress } from "../../../areas/file-address.ts";
import type { Workflow } from "../../../records.ts";
import { choices, endOfSection, routeWhen, step } from "../../building/flows.ts";

/**
 * The routes name choices by their labels in lower case with hyphens: "Press the red stop button"
 * is matched as press-the-red-stop-button, so a reworded label needs a new id in its route. The
 * radio question has one answer and is compared with equalTo; the checkbox can have several, so
 * its route asks whether washing-up-liquid is among them, whatever else is ticked.
 */
export const spillTraining: Workflow = {
  id: 8,
  name: "When fuel is spilled",
  type: "training",
  adHoc: true,
  numberOfVersions: 1,
  flow: {
    id: "spill",
    type: "section",
    steps: [
      step(
        "spill-first",
        "The first minute",
        [
          {
            id: "spill-picture",
            type: "image-content",
            label: "The fuel dock",
            url: fileAddress("saltmarsh-fuelPump"),
          },
          {
            id: "spill-question",
            type: "radio",
            label: "A skipper overfills and diesel runs into the water. What do you do first?",
            required: true,
            choices: choices("Press the red stop button", "Fetch the boom", "Ring the office"),
          },
        ],
        [
          routeWhen(
            "spill-question",
            { type: "EqualsChoiceRouteCondition", equalTo: "press-the-red-stop-button" },
            "spill-kit",
          ),
        ],
      ),
      step("spill-wrong", "Not quite", [
        {
          id: "spill-hint",
          type: "text-content",
          label: "Why",
          displayType: "info",
          sanitizedHTML: "<p>As long as the pump runs, everything else comes too late. Stop it first.</p>",
        },
      ]),
      step(
        "spill-kit",
        "The yellow box",
        [
          {
            id: "spill-contents",
            type: "checkbox",
            label: "What belongs in it?",
            required: true,
            minChoices: 1,
            choices: choices("Absorbent boom", "Gloves", "Washing-up liquid", "Disposal bags"),
          },
        ],
        [
          routeWhen(
            "spill-contents",
            { type: "ContainsChoiceRouteCondition", choiceId: "washing-up-liquid" },
            "spill-soap",
          ),
        ],
        endOfSection,
      ),
      step("spill-soap", "No soap, please", [
        {
          id: "spill-soap-text",
          type: "text-content",
          label: "Why",
          displayType: "warning",
          sanitizedHTML:
            "<p>It makes the film look gone, but the fuel sinks to the mussels. It is also against the law.</p>",
        },
        { id: "spill-soap-read", type: "confirmation", label: "Understood", required: true },
      ]),
    ],
  },
};
