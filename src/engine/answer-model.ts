import type { DatetimeKind, FlowElement } from "./model.ts";

/** What each type of answer holds. Null clears the element. */
export type AnswerValues = {
  confirmation: boolean;
  "yes-no": "yes" | "no";
  number: number;
  radio: string;
  checkbox: string[];
  "image-select": string[];
  photo: string[];
  "text-capture": string;
  section: "completed";
  datetime: DatetimeValue;
  signature: string;
  dropdown: string[];
  "extensible-files": ExtensibleFile[];
  "files-select": string[];
  "unit-select": number[] | typeof NO_UNITS_AVAILABLE;
  reports: string[];
};

export type AnswerType = keyof AnswerValues;

/** The element that each type of answer is given to: nobody could give one that has none. */
const elementTypes: Record<AnswerType, FlowElement["type"]> = {
  confirmation: "confirmation",
  "yes-no": "yes-no",
  number: "number",
  radio: "radio",
  checkbox: "checkbox",
  "image-select": "image-select",
  photo: "photo",
  "text-capture": "text-capture",
  section: "section",
  datetime: "datetime",
  signature: "signature",
  dropdown: "dropdown",
  "extensible-files": "photo",
  "files-select": "files-select",
  "unit-select": "unit-select",
  reports: "flow",
};

export const FLOW_ANSWER_TYPES = Object.keys(elementTypes) as AnswerType[];

export const NO_UNITS_AVAILABLE = "no-units-available";

export type ExtensibleFile = PhotoFile | VideoFile;
export type PhotoFile = { type: "PhotoFile"; photo: string; annotation?: string };
export type VideoFile = { type: "VideoFile"; video: string };

/** A wall-clock reading in the zone that `timezoneOffsetInMs` (UTC minus local) describes. */
export type DatetimeValue = {
  type: DatetimeKind;
  date?: { day: number; month: number; year: number };
  time?: { hour: number; minute: number };
  timezoneOffsetInMs?: number;
  timezone?: string;
};

export type AnswerBase = {
  id: string;
  element: string;
  latitude: number | null;
  longitude: number | null;
  report: string;
  timestamp: Date;
  user: number;
  /** The answer of the same element that was current when this one was made. */
  oldAnswer: string | null;
};

type AnswerOf<Type extends AnswerType> = AnswerBase & {
  type: Type;
  value: AnswerValues[Type] | null;
  /** Written when the report started, not by a person. */
  automaticallyGenerated?: boolean;
  /** Kept only on the device, like the next. */
  uploadState?: "pendingUpload" | "uploaded";
  /** The device has made it from lists that several people had added to. Absent also where an older release did. */
  isJoined?: true;
};

/** One answer to one element. Answers form a log; an element's newest one is its current one. */
export type FlowAnswer = { [Type in AnswerType]: AnswerOf<Type> }[AnswerType];
