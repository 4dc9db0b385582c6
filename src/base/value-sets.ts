// The closed sets of values in records shared with the server: the list of a set, its values by name, and their type.

type CamelCase<Text extends string> = Text extends `${infer Word}-${infer Rest}`
  ? `${Word}${Capitalize<CamelCase<Rest>>}`
  : Text;

type Named<Values extends readonly string[]> = {
  readonly [Value in Values[number] as CamelCase<Value>]: Value;
};

export const contentType = ["file", "photo", "report", "text", "video", "reportReference"] as const;
export const ContentType = byName(contentType);
export type ContentType = (typeof contentType)[number];
/** The kinds of content that carry one file. */
export const fileContentTypes = ["file", "photo", "video"] as const;

export const lastModifiedType = ["commented", "created", "deleted", "updated"] as const;
export const LastModifiedType = byName(lastModifiedType);
export type LastModifiedType = (typeof lastModifiedType)[number];

/** The kinds of an activity's steps. The app also meets "flow". */
export const actionType = [
  "email",
  "form",
  "multi-image-capture",
  "note",
  "process-flow",
  "report",
  "send",
  "simple",
  "simple-unit",
  "unit-form",
] as const;
export const StepType = byName(actionType);
export type StepType = (typeof actionType)[number];

export const factReportType = ["location-form", "location-issue", "unit-form", "unit-issue"] as const;
export const FactReportType = byName(factReportType);
export type FactReportType = (typeof factReportType)[number];

export const formQuestionType = [
  "autocomplete",
  "autocomplete-multi-select",
  "calculation",
  "checkbox",
  "date",
  "image",
  "number",
  "question",
  "radio",
  "select",
  "signature",
  "smart-select",
  "text",
  "yesno",
] as const;
export const FormQuestionType = byName(formQuestionType);
export type FormQuestionType = (typeof formQuestionType)[number];

export const cameraResolution = ["high", "low", "medium"] as const;
export const CameraResolution = byName(cameraResolution);
export type CameraResolution = (typeof cameraResolution)[number];

/** Reports of actions add "action". */
export const workflowType = ["guide", "task", "training"] as const;
export const WorkflowType = byName(workflowType);
export type WorkflowType = (typeof workflowType)[number];

/** The app adds "report-uploading" for reports of its own that are not sent yet. */
export const timelineEventType = ["report", "smartdata", "text"] as const;
export const TimelineEventType = byName(timelineEventType);
export type TimelineEventType = (typeof timelineEventType)[number];

function byName<const Values extends readonly string[]>(values: Values): Named<Values> {
  const toCamelCase = (value: string) => value.replace(/-(.)/g, (_, letter: string) => letter.toUpperCase());
  return Object.fromEntries(values.map((value) => [toCamelCase(value), value])) as Named<Values>;
}
