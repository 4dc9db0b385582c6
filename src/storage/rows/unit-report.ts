import type { AsSent } from "./as-sent.ts";
import type { Form } from "./form.ts";
import type { LegacyUnit } from "./legacy-unit.ts";
import type { ProcessFlowStep } from "./process-flow.ts";

/** An issue that was found. With fixes there is one for each of them. */
export type ReportedIssue = {
  issue: { id: number; value?: { type: "number"; content: number }; images: number[]; note: string };
  fix?: { id: number; images: number[] };
};

/** A short text on the tile of a unit. */
export type InfoPill = {
  icon?: string;
  style?: Record<string, string | number>;
  content: { type: string; value?: any }[];
};

/** Names one placement of a unit in a report: the same unit may be placed again. */
export type UnitInstanceId = string & { readonly isUnitInstance: true };

/** A unit as it stands in the report of a step. */
export type UnitInstance = {
  instanceId: UnitInstanceId;
  unit: LegacyUnit;
  /** The list that it was taken from. Units that another step handed over have none. */
  unitListId?: number;
  unitListItem: { id: number } & AsSent;
  reportedIssues: ReportedIssue[];
  /** The forms of each answer. */
  forms: Form[][];
  infoPills: InfoPill[];
  processFlow: ProcessFlowStep[];
  /** The issues, photos and note that somebody added besides the answers: they stay when answers are taken back. */
  added?: {
    issues: number[];
    images: number[];
    note?: string;
    /** When they were added: the number of answers that the unit had, plus one. */
    steps?: number;
    /** The same for the photos, when they were added later than the rest. */
    photoSteps?: number;
  };
};

export type ReportSection = {
  name: string;
  label: string;
  type: "ready" | "stage" | "finished";
  unitListId?: number;
  info?: string | null;
  /** Whether the person may add units. */
  addUnits: boolean;
  collapse: boolean;
  display?: { color?: string } & AsSent;
  /** Its units, in order. */
  sectionProducts: UnitInstanceId[];
};

export const ReportType = { SIMPLE: "SIMPLE", ADVANCE: "ADVANCE" } as const;
export type ReportType = keyof typeof ReportType;

/** The result of a step that reports on units. */
export type UnitReport = {
  type: "report";
  /** The visited location. */
  storeId: number;
  units: UnitInstance[];
  reportType: ReportType;
  sections: ReportSection[];
};
