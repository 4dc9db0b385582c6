/*
 * Tells two stories of something broken and put right, each as a pair of reports. The second
 * report of a pair points back to the first through origin and to the action it answers through
 * scheduledInstance. Events in comments.ts use the same action ids and repeat the end times, so a
 * change of time here has to be made there too. tapedOff also clears its post, which keeps it out
 * of the list in posts.ts.
 */
import type { Report } from "../../../records.ts";
import { answers, report } from "../../building/reports.ts";
import { at } from "../../days.ts";
import { papers, pictureOf } from "../files.ts";
import { ben, carla, dan, dockTeam, workshopTeam } from "../people.ts";
import { repairB4, roundOf, tapeOffA12 } from "../work-ids.ts";

/**
 * roundOf(-1) and the dates both mean yesterday and must move together. The annotation is a second
 * picture meant to lie over the photo, so fender and fenderMark belong together. The answer 6 is
 * the unit that gets a reference to this report in posts.ts.
 */
export const crackedFender = report({
  id: 1,
  author: dan,
  workflow: 4,
  workflowVersion: 2,
  procedure: 1,
  status: 40,
  scheduledInstance: roundOf(-1),
  teamDoneFor: dockTeam,
  startDate: at(-1, "07:40"),
  endDate: at(-1, "08:25"),
  answers: answers(
    at(-1, "08:25"),
    ["Today's water", "select", ["Calm"]],
    ["Wind (knots)", "number", 12],
    ["High water", "string", "10:52"],
    ["Is it safe to walk the pontoons?", "boolean", true],
    ["Anything damaged or loose?", "boolean", true],
    ["Which pontoon?", "units", [6]],
    [
      "Photo of the damage",
      "extensible-files",
      [
        {
          type: "PhotoFile",
          photo: pictureOf("fender").fileId,
          annotation: pictureOf("fenderMark").fileId,
        },
      ],
    ],
    ["All lifebuoys in place?", "boolean", true],
    ["Visiting boats", "number", 4],
  ),
});

/** The answer to an action that asked for no workflow. */
export const tapedOff: Report = {
  ...report({
    id: 5,
    author: dan,
    scheduledInstance: tapeOffA12,
    origin: crackedFender.id,
    startDate: at(-1, "09:40"),
    endDate: at(-1, "10:05"),
    answers: answers(
      at(-1, "10:05"),
      ["Comment", "string", "Done. Red and white tape, and a bucket as a marker."],
      ["Supporting media", "extensible-files", [{ type: "PhotoFile", photo: pictureOf("pontoon").fileId }]],
    ),
  }),
  post: undefined,
};

/**
 * Nothing planned led to this report, so it has no scheduledInstance. It ends at 08:58, before the
 * repair is asked for at 09:30 in comments.ts; keep that order when changing times.
 */
export const deadPedestal = report({
  id: 3,
  author: ben,
  title: "B4 has no shore power",
  workflow: 1,
  workflowVersion: 3,
  procedure: 3,
  status: 12,
  startDate: at(-8, "08:50"),
  endDate: at(-8, "08:58"),
  answers: answers(
    at(-8, "08:58"),
    ["In a few words", "string", "B4 has no shore power"],
    ["Where is it?", "units", [20]],
    [
      "Photos or a short video",
      "extensible-files",
      [{ type: "PhotoFile", photo: pictureOf("breaker").fileId }],
    ],
    ["Could somebody get hurt?", "boolean", false],
    ["It should be repaired", "string", "Today"],
    ["Whom did you tell?", "string", "Carla, and the owner of Kittiwake"],
  ),
});

/**
 * The times agree with the answers: 13:05 to 14:20 is 75 minutes, the 1.25 hours given as time
 * spent. The end is also the time of event 8, which completes repairB4.
 */
export const repairedPedestal = report({
  id: 4,
  author: carla,
  title: "Replaced the breaker and the lid seal",
  workflow: 3,
  workflowVersion: 1,
  procedure: 3,
  status: 32,
  scheduledInstance: repairB4,
  origin: deadPedestal.id,
  teamDoneFor: workshopTeam,
  startDate: at(-8, "13:05"),
  endDate: at(-8, "14:20"),
  answers: answers(
    at(-8, "14:20"),
    ["What did you do?", "string", "Replaced the breaker and the lid seal"],
    ["Time spent (h)", "number", 1.25],
    ["Delivery note or invoice", "files", [papers.breakerDelivery.fileId]],
    ["Does it work again?", "boolean", true],
  ),
});
