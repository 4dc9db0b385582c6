/*
 * Describes the fault report as plain data: what and where, whether anybody is in danger, and then
 * either closing off the place or choosing how soon the repair is due. Routes tie the steps
 * together by id: no to fault-unsafe names fault-urgency, and the choice today names fault-told.
 * The places that can be picked are limited to the equipment types shared through units.ts.
 */
import type { Workflow } from "../../../records.ts";
import { choices, endOfSection, routeOnAnswer, routeWhen, step } from "../../building/flows.ts";
import { equipment } from "../units.ts";

/**
 * The order of the steps matters as well as their ids, because fault-close stands right after the
 * danger question and no route names it. It and fault-urgency are given endOfSection, though
 * another step follows each of them in the list. The route compares with "today", the lower-case
 * form of the label "Today", so rewording that choice means looking at equalTo too.
 */
export const reportAFault: Workflow = {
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
        { id: "fault-where", type: "unit-select", label: "Where is it?", unitTypes: equipment, maxUnits: 1 },
        {
          id: "fault-photo",
          type: "photo",
          label: "Photos or a short video",
          kind: "any",
          maxPhotos: 6,
          allowGallerySelection: true,
        },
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
        [routeOnAnswer("fault-unsafe", "no", "fault-urgency")],
      ),
      step(
        "fault-close",
        "Make it safe first",
        [
          {
            id: "fault-warning",
            type: "text-content",
            label: "Before you go on",
            displayType: "warning",
            sanitizedHTML:
              "<p>Keep people away and switch the equipment off. Then ring the duty manager on <b>01326 555 014</b>.</p>",
          },
          { id: "fault-closed", type: "confirmation", label: "The place is closed off", required: true },
        ],
        [],
        endOfSection,
      ),
      step(
        "fault-urgency",
        "How soon?",
        [
          {
            id: "fault-soon",
            type: "radio",
            label: "It should be repaired",
            required: true,
            choices: choices("Today", "This week", "At the next service"),
          },
        ],
        [routeWhen("fault-soon", { type: "EqualsChoiceRouteCondition", equalTo: "today" }, "fault-told")],
        endOfSection,
      ),
      step("fault-told", "Today, then", [
        { id: "fault-who", type: "text-capture", label: "Whom did you tell?", required: true },
      ]),
    ],
  },
};
