/** What a notification tells, as the server names it. */
export const Noti_NotificationReason = [
  "AssignedAnActionToYou",
  "AssignedYourActionToSomeoneElse",
  "AssignedAnActionYouCreatedToSomeoneElse",
  "ChangedStatusOfYourReport",
  "CommentedOnAPostYouFollow",
  "CommentedOnYourPost",
  "CompletedActionYouCreated",
  "CompletedAnActionYouCreatedForAssignee",
  "CompletedAnActionForYou",
  "MentionedYou",
  "RemovedActionAssignedToYou",
  "RemovedActionYouCreated",
  "UpdatedAnActionAssignedToYou",
  "UpdatedAnActionYouCreated",
  "EditedYourReport",
] as const;

/**
 * Shares its name with the list, so one import serves as value and as type. Its members follow the
 * list: adding a reason there also obliges `notificationSentences` to have a text for it.
 */
export type Noti_NotificationReason = (typeof Noti_NotificationReason)[number];
