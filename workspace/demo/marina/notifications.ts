/*
 * Tells each person what concerns them, by pointing to a comment or an event that already exists
 * in comments.ts. Only the person, the reason and the read mark are written here; the date is
 * looked up from the thing itself.
 */
import type { Notification } from "../../records.ts";
import { askCarla, bearing, comments, goodSpot, longHook, postEvents } from "./comments.ts";
import { ann, ben, carla, dan } from "./people.ts";

type Told = [person: number, reason: string, about: { id: string | number }, isRead?: boolean];

/**
 * The cast hides a missing number from the compiler. An unknown id gives undefined, and the map
 * below then throws while the module loads.
 */
const event = (id: number) => postEvents.find((one) => one.id === id) as (typeof postEvents)[0];

const told: Told[] = [
  [ann, "AssignedAnActionToYou", event(4)],
  [ann, "MentionedYou", bearing],
  [ann, "CommentedOnYourPost", longHook, true],
  [ann, "CompletedActionYouCreated", event(8), true],
  [ben, "CompletedActionYouCreated", event(5)],
  [ben, "CommentedOnAPostYouFollow", askCarla],
  [ben, "ChangedStatusOfYourReport", event(9), true],
  [carla, "AssignedAnActionToYou", event(2)],
  [carla, "MentionedYou", askCarla],
  [dan, "AssignedAnActionToYou", event(1), true],
  [dan, "CommentedOnYourPost", goodSpot],
  [dan, "MentionedYou", longHook],
];

export const notifications: Notification[] = told.map(([person, reason, { id }, isRead], index) => {
  // Comments have string ids and events have numbers, so the type alone decides which field is
  // set.
  const about = typeof id === "string" ? { comment: id } : { event: id };
  // A number matches no comment, so event(5) falls through to the events and takes yesterday
  // 10:05.
  const createdAt =
    comments.find((one) => one.id === id)?.createdAt ?? postEvents.find((one) => one.id === id)?.at ?? "";
  // Something read counts as read at the moment it was created; null means unread.
  return { id: index + 1, person, reason, createdAt, readAt: isRead ? createdAt : null, ...about };
});
