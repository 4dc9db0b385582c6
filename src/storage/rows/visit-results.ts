import type { AsSent } from "./as-sent.ts";

export type TaskReport = { id: number; date: Date; report: { type: string } & AsSent };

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
};

export type ReportStatusUpdate = {
  id?: number;
  timestamp: Date;
  statusId: number;
  originActivity: number;
  originUnits?: string[];
};
