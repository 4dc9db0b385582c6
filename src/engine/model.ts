/**
 * The flow of a workflow version: a tree of sections, steps and elements as the server sends it.
 * A newer server may send types outside these unions; nothing here may fail on them.
 */
export type FlowSection = {
  id: string;
  type: "section";
  label?: string;
  required?: boolean;
  steps: FlowStep[];
  templates?: unknown[];
  showIfs?: ShowIf[];
  /** Root section only: the element whose answer names the report. */
  titleAssigningElement?: string;
  /** Root section only: what the report is about. */
  subjectType?: SubjectType;
};

export type SubjectType = { type: "SubjectTypeUnit"; unitType: number };

export type FlowStep = {
  id: string;
  label?: string;
  elements: FlowElement[];
  conditionalRoutes: ConditionalRoute[];
  /** "Step.EndOfSection", "Step.NextStep" or the id of a step of the same section. */
  defaultRoute: string;
};

/** `routeTo` is "ConditionalRoute.EndOfSection" or the id of a step of the same section. */
export type ConditionalRoute = ElementConditionalRoute | UnitDataConditionalRoute;
export type ElementConditionalRoute = { elementId: string; condition: RouteCondition; routeTo: string };
export type UnitDataConditionalRoute = {
  type: "UnitDataConditionalRoute";
  variableName: string;
  operator: Comparison;
  value: unknown;
  routeTo: string;
};

export type Comparison = "<=" | "<" | "==" | "!=" | ">" | ">=";

export type RouteCondition =
  | { type: "NotAnsweredRouteCondition" }
  | { type: "YesNoRouteCondition"; equalTo: "yes" | "no" }
  | { type: "ConfirmedRouteCondition" }
  | { type: "NumberRouteCondition"; operator: Comparison; expression: CalculationFormula }
  | { type: "ContainsChoiceRouteCondition"; choiceId: string }
  | { type: "EqualsChoicesRouteCondition"; equalTo: string[] }
  | { type: "EqualsChoiceRouteCondition"; equalTo: string }
  | { type: "ContainsStringRouteCondition"; string: string }
  | { type: "SectionRouteCondition"; completed: boolean };

export type CalculationFormula =
  | { type: "constant"; constant: number }
  | { type: "element"; elementId: string; evaluateNullAs?: number | null }
  | { type: "operator"; operator: "+" | "-" | "*" | "/"; left: CalculationFormula; right: CalculationFormula }
  | { type: "unit-data-variable"; variableName: string };

/** The elements become part of the step while the element's current value equals `value`. */
export type ShowIf = { value: unknown; elements: FlowElement[] };

export type FlowChoice = { id: string; label: string; value?: string | number | null; url?: string };

type Element<Type extends string, Fields = unknown> = {
  id: string;
  type: Type;
  label: string;
  showIfs?: ShowIf[];
} & Fields;
type Answerable<Type extends string, Fields = unknown> = Element<Type, { required?: boolean } & Fields>;
type Choices = { choices: FlowChoice[] };
type ChoiceLimits = { minChoices?: number | null; maxChoices?: number | null };

type YesNoElement = Answerable<
  "yes-no",
  { useIcons?: boolean; yesWeight?: number | null; noWeight?: number | null }
>;
type NumberElement = Answerable<
  "number",
  { min?: number | null; max?: number | null; unitOfMeasurement?: string | null }
>;
type RadioElement = Answerable<"radio", Choices>;
export type CheckboxElement = Answerable<"checkbox", Choices & ChoiceLimits>;
export type ImageSelectElement = Answerable<"image-select", Choices & ChoiceLimits & { size?: string }>;
export type DropdownElement = Answerable<"dropdown", Choices & ChoiceLimits>;
type PhotoElement = Answerable<
  "photo",
  { minPhotos?: number | null; maxPhotos?: number | null; kind?: string; allowGallerySelection?: boolean }
>;
type ConfirmationElement = Answerable<"confirmation">;
type TextCaptureElement = Answerable<
  "text-capture",
  { minChars?: number | null; maxChars?: number | null; multipleLines?: boolean }
>;
export type DatetimeElement = Answerable<
  "datetime",
  { selectType: DatetimeKind; futureLimitInDays?: number | null; pastLimitInDays?: number | null }
>;
type SignatureElement = Answerable<"signature">;
type FilesSelectElement = Answerable<"files-select", { uploadLimit?: number | null; fileTypes?: string[] }>;
type UnitSelectElement = Answerable<
  "unit-select",
  { unitTypes: number[]; minUnits?: number | null; maxUnits?: number | null }
>;
export type SubTaskElement = Answerable<
  "flow",
  { procedure: number; workflow: number; minReports?: number | null; maxReports?: number | null }
>;
type CalculationElement = Element<
  "calculation",
  { formula: CalculationFormula; decimalPlaces?: number | null }
>;
type ImageContentElement = Element<"image-content", { url: string }>;
type TextContentElement = Element<"text-content", { sanitizedHTML: string; displayType?: string }>;
type VideoContentElement = Element<"video-content", { url: string }>;
type LinkElement = Element<"link", { url: string }>;

export type FlowElement =
  | YesNoElement
  | NumberElement
  | RadioElement
  | CheckboxElement
  | ImageSelectElement
  | DropdownElement
  | PhotoElement
  | ConfirmationElement
  | TextCaptureElement
  | DatetimeElement
  | SignatureElement
  | FilesSelectElement
  | UnitSelectElement
  | SubTaskElement
  | FlowSection
  | CalculationElement
  | ImageContentElement
  | TextContentElement
  | VideoContentElement
  | LinkElement;

export type DatetimeKind = "datetime" | "date" | "time";

/** The data of the unit that a report is about, by field name. */
export type SubjectUnitData = Record<string, unknown>;
