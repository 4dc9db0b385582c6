/*
 * Tells TypeScript which attributes and members the custom elements take when they are written as
 * tags in JSX. Small helper types spell out how an element reads a value, as a word, by presence
 * or as a number, and `QuelbyElements` maps each tag to its set. The declaration at the end merges
 * that map into React's own list of tags, so a misspelt attribute value fails to compile.
 */
import type { DetailedHTMLProps, HTMLAttributes } from "react";
import type { ProfileCircleColor } from "../base/store/session-records.ts";
import type { AssigneeRecord } from "./assignee-record.ts";
import type { IconName } from "./icon-names.ts";
import type { Noti_NotificationReason } from "./notification-reasons.ts";

/**
 * Adds an element's own attributes to the standard HTML ones and React's `key` and `ref`. With the
 * default `unknown` the intersection leaves just the standard set.
 */
type Element<Attributes = unknown> = DetailedHTMLProps<HTMLAttributes<HTMLElement>, HTMLElement> & Attributes;

/** React hands texts to an element, never true or false. */
type Flag = "true" | "false";
/** Counts by being there, whatever it says: give "" or leave it out. */
type Presence = "";
/**
 * Admits 99 as well as "99". The compiler cannot tell 1.5 from a whole number, so that check falls
 * to the element: a bell with a count of 1.5 shows nothing.
 */
type WholeNumber = number | `${number}`;
/** Required: React sets the member `lang`, which every element has, and would set it to the text "undefined". */
type Language = { lang: string };

/** The elements that screens place by tag. Those with structured values are hosted by `Shared_wrapElement`. */
type QuelbyElements = {
  "quelby-icon": Element<{ "icon-name": IconName }>;
  "quelby-icon-lightning": Element;
  "quelby-icon-procedure-wrench": Element;
  "quelby-icon-unit-cube": Element;
  "quelby-workflow-icon": Element<{
    type?: "guide" | "task" | "training" | "action";
    mode?: "active" | "passive" | "negative";
  }>;

  "quelby-stack": Element<{
    vertical?: Presence;
    align?: "start" | "center" | "end";
    space?: "around" | "between" | "none";
  }>;
  "quelby-stack-item": Element<{ grow?: Presence }>;
  "quelby-spacer": Element<{ "horizontal-spacing"?: WholeNumber; "vertical-spacing"?: WholeNumber }>;
  "quelby-interval": Element<{ timeout?: WholeNumber }>;
  "quelby-outside-click-handler": Element;

  "quelby-button": Element<{
    size?: "large" | "default" | "small";
    type?: "primary" | "secondary" | "tertiary" | "negative";
    /**
     * Takes the word `true`; an empty text leaves this button enabled, unlike the radio, whose
     * `disabled` counts by being there.
     */
    disabled?: Flag;
  }>;
  "quelby-popup-button": Element<{ color?: "purple" | "red" | "green" | "white"; disabled?: Flag }>;
  "quelby-in-progress-popup-button": Element<Language>;
  "quelby-radio": Element<{ selected?: Presence; disabled?: Presence }>;

  "quelby-labelled-circle": Element<{ label?: string }>;
  "quelby-profile-circle": Element<{ name?: string; color?: ProfileCircleColor }>;
  "quelby-notification-bell": Element<{ count?: WholeNumber; active?: Flag }>;
  "quelby-team-badge": Element<{ name?: string; faded?: Flag }>;

  "quelby-rotating-chevron": Element<{ direction?: "up" | "down" }>;
  "quelby-ellipsis": Element;
  "quelby-select-box": Element<{ open?: Flag; disabled?: Flag; invalid?: Flag; "hide-chevron"?: Flag }>;
  /** Not named `onClose`: React takes that for the browser's own event. */
  "quelby-modal": Element<{ "z-index"?: WholeNumber; close?: () => void }>;
  "quelby-full-page-message": Element<{ image?: string; heading?: string }>;
  "quelby-spinner": Element;
  "quelby-annotated-image": Element<{ src?: string; annotation?: string }>;
  "quelby-deleted-assignee": Element<{ label?: string }>;

  "quelby-relative-time": Element<Language & { locale?: string; time?: string; "fake-now"?: string }>;
  "quelby-notification-item": Element<
    Language & {
      "created-at"?: string;
      "user-name"?: string;
      "user-color"?: ProfileCircleColor;
      locale?: string;
      reason?: Noti_NotificationReason;
      read?: Flag;
      "assignee-name"?: string;
      "old-report-status-name"?: string;
      "new-report-status-name"?: string;
    }
  >;
  "quelby-no-notifications": Element<Language>;

  "quelby-report-tile": Element<{
    "title-text"?: string;
    "detail-text"?: string;
    "image-url"?: string;
    compact?: Presence;
  }>;
  "quelby-report-subject": Element<{
    "unit-name"?: string;
    "image-url"?: string;
    language?: string;
    compact?: Presence;
  }>;
  "quelby-subreport-widget": Element<{
    "report-title"?: string;
    "report-subject"?: string;
    language?: string;
  }>;

  "quelby-popover": Element<{ above?: Presence }>;
  "quelby-user-list": Element<{
    /**
     * These three are required and reach the element as members, since an array does not fit in an
     * attribute. Without a language the list draws nothing.
     */
    items: readonly AssigneeRecord[];
    selected: number;
    language: string;
    /**
     * For a custom element React cuts the first `on` off the name and listens for the rest, so the
     * doubled prefix is needed to hear the event `onHovered`.
     */
    ononHovered?: (event: CustomEvent<number>) => void;
    ononSelected?: (event: CustomEvent<number>) => void;
  }>;
  "powerbi-report": Element<{ "report-id"?: string; "embed-url"?: string; "embed-token"?: string }>;
};

/**
 * The imports above make this a module, so the block adds to React's types instead of replacing
 * them. It has to be an interface, because only interfaces merge with an existing declaration.
 */
declare module "react" {
  namespace JSX {
    interface IntrinsicElements extends QuelbyElements {}
  }
}
