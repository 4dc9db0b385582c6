/** A finished report in the to-do lists. Dates are milliseconds; -1 stands for "none" in ids. */
export type DoneReport = {
  clientId: string;
  report: number;
  title: string | null;
  origin?: number | null;
  author: number;
  workflow: number;
  procedure: number;
  status: unknown;
  commentCount: number;
  startDate: number;
  endDate: number;
  /** "ad-hoc" on a server row without an instance; null on such a row of the device. */
  scheduledInstance: string | null;
  dueDate: number | null;
  isSyncing: boolean;
  showOverdue: boolean | null;
  description: string | null;
  teamDoneFor: number | null;
  actionsCreated?: number;
  actionsCompleated?: number;
  subjectUnitId: number | null;
};
