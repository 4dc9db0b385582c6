/*
 * Records the talk and the later events around the marina's posts, all of it built once when the
 * module loads, so dates count from that moment. Comments and events join a post by its id: two
 * ids come from reports in faults.ts, two from constants in posts.ts. The actions named in the
 * events are ids from work-ids.ts, so an event and the report that answers the action point to the
 * same instance. notifications.ts then picks single comments by their constant and events by their
 * number.
 */
import type { Comment, PostEvent } from "../../records.ts";
import { comment, mention } from "../building/posts.ts";
import { at } from "../days.ts";
import { ann, ben, carla, dan, dockTeam, workshopTeam } from "./people.ts";
import { leakPost, roundPost, slingsPost } from "./posts.ts";
import { crackedFender, deadPedestal } from "./reports/faults.ts";
import { checkCleats, orderFenders, repairB4, replaceFender, tapeOffA12 } from "./work-ids.ts";

/**
 * A report's post may be undefined, as in tapedOff, so the fallback keeps the type a plain string.
 * With it, an entry would hang on the post id "" and belong to no report.
 */
const fender = crackedFender.post ?? "";
const pedestal = deadPedestal.post ?? "";

export const goodSpot = comment(
  fender,
  ben,
  at(-1, "09:05"),
  "Good spot. Did the boat next to it get scratched?",
);
/**
 * An array mixes plain text with mentions. The spaces around a mention stand in the neighbouring
 * strings, so keep them when rewording.
 */
export const askCarla = comment(fender, dan, at(-1, "09:12"), [
  "No, there is a hand's width left. I moved its line anyway. ",
  mention(carla),
  " do you need help with the new one? It is heavier than it looks.",
]);
/**
 * The author and time are repeated in the touched("commented", ...) of the leak post in posts.ts.
 * Change both together.
 */
export const bearing = comment(leakPost, carla, at(-2, "12:31"), [
  "That is the old gasket. ",
  mention(ann),
  " can I order the whole elbow? It costs 38 pounds and saves us the next three calls.",
]);
export const longHook = comment(roundPost, ben, at(-3, "08:40"), [
  mention(dan),
  " the hook hangs behind the washrooms now.",
]);

/**
 * Grouped by subject, not sorted by time. The four constants must stay in this list, because
 * notifications.ts looks up their dates here by id.
 */
export const comments: Comment[] = [
  goodSpot,
  askCarla,
  comment(pedestal, ann, at(-8, "14:35"), "Thank you, that was quick. The owner brought cake."),
  comment(pedestal, ben, at(-8, "14:50"), "What cake?"),
  comment(leakPost, dan, at(-2, "12:05"), "I put a bucket under it.", { isDeleted: true }),
  bearing,
  longHook,
  comment(
    slingsPost,
    ben,
    at(-11, "09:00"),
    "Two of them are now a very good hammock. Sorry. I will bring them back before the season starts, promised, and I checked: nobody can mistake them for the new ones, because they are green by now.",
    { lastModifiedAt: at(-11, "09:04") },
  ),
];

/**
 * The fields are spread last, so they add to the common ones and would also win over them. The ids
 * are written by hand and must stay unique: notifications.ts finds an event by its number.
 */
const event = (
  id: number,
  about: string,
  time: string,
  user: number,
  type: PostEvent["type"],
  fields: Partial<PostEvent> = {},
): PostEvent => ({ id, post: about, at: time, user, type, ...fields });

/** What happened to reports after they were done. */
export const postEvents: PostEvent[] = [
  event(1, fender, at(-1, "09:05"), ben, "actionCreated", { assignee: dan, actionInstance: tapeOffA12 }),
  event(2, fender, at(-1, "09:10"), ben, "actionCreated", { assignee: carla, actionInstance: replaceFender }),
  event(3, fender, at(-1, "09:15"), ben, "actionCreated", {
    teamAssignee: dockTeam,
    actionInstance: checkCleats,
  }),
  event(4, fender, at(-1, "09:20"), ben, "actionCreated", { assignee: ann, actionInstance: orderFenders }),
  event(5, fender, at(-1, "10:05"), dan, "actionCompleted", { actionInstance: tapeOffA12 }),
  event(6, pedestal, at(-8, "09:30"), ann, "actionCreated", {
    teamAssignee: workshopTeam,
    actionInstance: repairB4,
  }),
  event(7, pedestal, at(-8, "09:31"), ann, "reportStatusChanged", {
    fromName: "New",
    toName: "Being looked at",
  }),
  event(8, pedestal, at(-8, "14:20"), carla, "actionCompleted", { actionInstance: repairB4 }),
  event(9, pedestal, at(-8, "14:34"), ann, "reportStatusChanged", {
    fromName: "Being looked at",
    toName: "Closed",
  }),
  event(10, pedestal, at(-7, "08:12"), ben, "reportEdited"),
];
