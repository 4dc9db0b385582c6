import { html, type TemplateResult } from "lit-html";
import type { LanguageTexts } from "../i18n/inline-texts.ts";
import type { Noti_NotificationReason } from "./notification-reasons.ts";

type NotificationNames = {
  user: string;
  assignee: string | null;
  oldStatus: string | null;
  newStatus: string | null;
};

type Sentence = LanguageTexts<(names: NotificationNames) => TemplateResult>;

export const notificationSentences: Record<Noti_NotificationReason, Sentence> = {
  AssignedAnActionToYou: {
    enGB: ({ user }) => html`<b>${user}</b> assigned an <b>action</b> to you`,
  },
  AssignedYourActionToSomeoneElse: {
    enGB: ({ user, assignee }) => html`<b>${user}</b> reassigned your <b>action</b> to <b>${assignee}</b>`,
  },
  AssignedAnActionYouCreatedToSomeoneElse: {
    enGB: ({ user, assignee }) =>
      html`<b>${user}</b> reassigned an <b>action</b> you created to <b>${assignee}</b>`,
  },
  ChangedStatusOfYourReport: {
    enGB: ({ user, oldStatus, newStatus }) =>
      html`<b>${user}</b> changed the status of your <b>report</b> from <b>${oldStatus}</b> to <b>${newStatus}</b>`,
  },
  CommentedOnAPostYouFollow: {
    enGB: ({ user }) => html`<b>${user}</b> commented on a <b>post</b> you follow`,
  },
  CommentedOnYourPost: {
    enGB: ({ user }) => html`<b>${user}</b> commented on your <b>post</b>`,
  },
  CompletedActionYouCreated: {
    enGB: ({ user }) => html`<b>${user}</b> completed an <b>action</b> you created`,
  },
  CompletedAnActionYouCreatedForAssignee: {
    enGB: ({ user, assignee }) =>
      html`<b>${user}</b> completed an <b>action</b> on behalf of <b>${assignee}</b>`,
  },
  CompletedAnActionForYou: {
    enGB: ({ user }) => html`<b>${user}</b> completed an <b>action</b> on your behalf`,
  },
  MentionedYou: {
    enGB: ({ user }) => html`<b>${user}</b> mentioned you in a comment`,
  },
  RemovedActionAssignedToYou: {
    enGB: ({ user }) => html`<b>${user}</b> deleted an <b>action</b> assigned to you`,
  },
  RemovedActionYouCreated: {
    enGB: ({ user }) => html`<b>${user}</b> deleted an <b>action</b> you created`,
  },
  UpdatedAnActionAssignedToYou: {
    enGB: ({ user }) => html`<b>${user}</b> updated your <b>action</b>`,
  },
  UpdatedAnActionYouCreated: {
    enGB: ({ user }) => html`<b>${user}</b> updated an <b>action</b> you created`,
  },
  EditedYourReport: {
    enGB: () => html`One of your reports has been edited`,
  },
};

/** Without these names the sentence would have a hole. */
export const neededNames: { [reason in Noti_NotificationReason]?: (keyof NotificationNames)[] } = {
  AssignedYourActionToSomeoneElse: ["assignee"],
  AssignedAnActionYouCreatedToSomeoneElse: ["assignee"],
  ChangedStatusOfYourReport: ["oldStatus", "newStatus"],
  CompletedAnActionYouCreatedForAssignee: ["assignee"],
};
