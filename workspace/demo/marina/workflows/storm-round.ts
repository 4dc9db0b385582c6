import type { Workflow } from "../../../records.ts";
import { actionTypes } from "../storm-round/steps.ts";

/** A visit to the marina itself: its steps can be done in any order, and are sent when all are done. */
export const stormRound: Workflow = {
  id: 9,
  name: "Storm round",
  type: "task",
  adHoc: true,
  numberOfVersions: 1,
  activities: actionTypes.map(({ id, type }, index) => ({
    id,
    position: index + 1,
    dependencies: type === "send" ? actionTypes.map((one) => one.id).filter((other) => other !== id) : [],
  })),
};
