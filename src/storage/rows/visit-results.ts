import type { Form, FormState } from "./form.ts";
import type { ProcessFlowStep } from "./process-flow.ts";
import type {
  ReportedIssue,
  ReportSection,
  UnitInstance,
  UnitInstanceId,
  UnitReport,
} from "./unit-report.ts";

/** What was answered in one form. */
export type FormResult = { form: number; note: string; results: { question: number; answer?: any }[] };

/** What a process flow found at the location. */
export type LocationIssueReport = {
  type: "location-issue";
  processFlow: ProcessFlowStep[];
  reportedIssues: ReportedIssue[];
  /** The forms of each answer. */
  forms: Form[][];
};

type LocationFormReport = { type: "location-form"; forms: FormResult[] };

export type UnitFormReport = {
  type: "unit-form";
  displayUnits: UnitInstance[];
  sections: ReportSection[];
  displayForm: FormState;
};

export type TaskResult = UnitReport | LocationIssueReport | LocationFormReport | UnitFormReport;

/** The result of one step of the open visit, under the step's id. */
export type TaskReport = { id: number; date: Date; report: TaskResult };

/** Units handed from one step of a visit to a section of another. */
export type RoutedUnits = {
  id?: number;
  originActivity: number;
  destinationActivity: number;
  section: { name: string; units: { id: number }[] }[];
};

/** A step's flag, set by a route of a process flow. */
export type ActivityOverwrite = {
  id?: number;
  origin: { type: "location"; data: number } | { type: "units"; data: number[] };
  activity: number;
  field: "completed" | "blocked";
  value: boolean;
  /** The answer whose route says so: its step, its position in the trail, and the units that it is about. */
  answer?: { step: number; position: number; units?: UnitInstanceId[] };
  /** Somebody has begun the step since. Once they finish it, or open it again, their word counts. */
  isSeen?: true;
};

export type ReportStatusUpdate = {
  id?: number;
  timestamp: Date;
  statusId: number;
  originActivity: number;
  /** The unit instances that it was set for; absent when it was set for the location. */
  originUnits?: string[];
};
