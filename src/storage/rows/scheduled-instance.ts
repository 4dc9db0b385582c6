/** One due occurrence of a schedule or an action. Dates are milliseconds; -1 stands for "none" in ids. */
export type ScheduledInstance = {
  id: string;
  schedule: number;
  workflow: number;
  subjectUnitId: number;
  procedure: number;
  startDate: number;
  dueDate: number;
  isDeleted: boolean;
  lastModifiedAt?: unknown;
  occurrences?: number | null;
  frequency?: unknown;
  showOverdue: boolean;
  description: string;
  origin: { report: number; post?: string; [field: string]: any } | null;
  createdBy: number;
  oncePer: "oncePerTeam" | "onlyOnce" | "oncePerUser";
  teams: { id: number; name: string }[];
  users: any[];
};
