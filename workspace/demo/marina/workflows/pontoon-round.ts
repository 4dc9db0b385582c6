/*
 * Describes the morning walk over the pontoons in two steps: the weather, then what is found
 * outside. The question about safety decides whether the second step is reached, and a yes to
 * damage opens further questions inside it. The type of pontoon comes from the list of units, so
 * the choice of place offers the right units.
 */
import { fileAddress } from "../../../areas/file-address.ts";
import type { Workflow } from "../../../records.ts";
import { routeOnAnswer, step } from "../../building/flows.ts";
import { pontoonType } from "../units.ts";

/**
 * The route on no is there so that nobody is sent out when it is not safe. The place and the photo
 * are required, but they exist only under a yes to damage, so an undamaged round can be finished
 * without them. Sky, wind and high water may stay empty. The finished round in the demo names
 * version 2, the number of versions given here.
 */
export const pontoonRound: Workflow = {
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
          { id: "round-tide", type: "datetime", label: "High water", selectType: "time" },
          { id: "round-safe", type: "yes-no", label: "Is it safe to walk the pontoons?", required: true },
        ],
        [routeOnAnswer("round-safe", "no")],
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
                  unitTypes: [pontoonType],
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
