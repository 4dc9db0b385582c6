/*
 * Holds the English sentence for each notification reason, and lists the names that some of them
 * cannot do without. Because the sentences are a `Record` over the reasons, leaving one out does
 * not compile. A status change needs both of its names: with `Open` as the old status and no new
 * one, the sentence would break off after "from Open to".
 */
import type { LanguageTexts } from "../i18n/inline-texts.ts";
import type { Noti_NotificationReason } from "./notification-reasons.ts";

/**
 * The field names are the words that stand in braces, so renaming one here means renaming it in
 * the sentences too.
 */
type NotificationNames = {
  user: string;
  /**
   * Null where a notification carries no such name. `user` cannot be null, which is why no entry
   * in `neededNames` asks for it.
   */
  assignee: string | null;
  oldStatus: string | null;
  newStatus: string | null;
};

/** Names stand in braces, and what else is emphasised between stars. */
export const notificationSentences: Record<Noti_NotificationReason, LanguageTexts> = {
  AssignedAnActionToYou: { enGB: "{user} assigned an *action* to you" },
  AssignedYourActionToSomeoneElse: { enGB: "{user} reassigned your *action* to {assignee}" },
  AssignedAnActionYouCreatedToSomeoneElse: {
    enGB: "{user} reassigned an *action* you created to {assignee}",
  },
  ChangedStatusOfYourReport: {
    enGB: "{user} changed the status of your *report* from {oldStatus} to {newStatus}",
  },
  CommentedOnAPostYouFollow: { enGB: "{user} commented on a *post* you follow" },
  CommentedOnYourPost: { enGB: "{user} commented on your *post*" },
  CompletedActionYouCreated: { enGB: "{user} completed an *action* you created" },
  CompletedAnActionYouCreatedForAssignee: {
    enGB: "{user} completed an *action* on behalf of {assignee}",
  },
  CompletedAnActionForYou: { enGB: "{user} completed an *action* on your behalf" },
  MentionedYou: { enGB: "{user} mentioned you in a comment" },
  RemovedActionAssignedToYou: { enGB: "{user} deleted an *action* assigned to you" },
  RemovedActionYouCreated: { enGB: "{user} deleted an *action* you created" },
  UpdatedAnActionAssignedToYou: { enGB: "{user} updated your *action*" },
  UpdatedAnActionYouCreated: { enGB: "{user} updated an *action* you created" },
  EditedYourReport: { enGB: "One of your reports has been edited" },
};

/** Without these names the sentence would have a hole. */
export const neededNames: { [reason in Noti_NotificationReason]?: (keyof NotificationNames)[] } = {
  AssignedYourActionToSomeoneElse: ["assignee"],
  AssignedAnActionYouCreatedToSomeoneElse: ["assignee"],
  ChangedStatusOfYourReport: ["oldStatus", "newStatus"],
  CompletedAnActionYouCreatedForAssignee: ["assignee"],
};
