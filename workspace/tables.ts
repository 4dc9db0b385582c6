/*
 * Lists the kinds of records, each with the field that keys it, and makes a workspace's tables
 * from that list. Since kinds holds functions instead of tables, workspaces share the list but no
 * rows. The types and tableNames derive from it as well, so Workspace can seed, save and restore
 * in a loop.
 */
import type * as records from "./records.ts";
import { type Stored, Table } from "./table.ts";

/**
 * Calling it has an effect: the one from Workspace records the last change and calls onChange, so
 * a table calls it just when it puts or deletes a row.
 */
type ChangeTime = () => number;
const keyedBy =
  <Item extends object>(key: keyof Item) =>
  (changeTime: ChangeTime) =>
    new Table<Item>(key, changeTime);

/** Everything that a workspace keeps; a new kind of record is one line here. */
const kinds = {
  people: keyedBy<records.Person>("id"),
  invitations: keyedBy<{ email: string; by: number }>("email"),
  teams: keyedBy<records.Team>("id"),

  procedures: keyedBy<records.Procedure>("id"),
  workflows: keyedBy<records.Workflow>("id"),
  /** Versions that newer ones replaced. */
  oldWorkflows: keyedBy<records.Workflow & { key: string }>("key"),
  reportStatuses: keyedBy<records.ReportStatus>("id"),
  units: keyedBy<records.Unit>("id"),
  unitTypes: keyedBy<records.Synced<"unitTypes">>("id"),

  posts: keyedBy<records.Post>("id"),
  comments: keyedBy<records.Comment>("id"),
  postEvents: keyedBy<records.PostEvent>("id"),
  notifications: keyedBy<records.Notification>("id"),
  scheduledInstances: keyedBy<records.ScheduledInstance>("id"),
  reports: keyedBy<records.Report>("id"),
  answers: keyedBy<records.StreamedAnswer>("id"),
  pointsAwards: keyedBy<{ key: string; person: number; pointIncrease: number }>("key"),
  files: keyedBy<records.FileRecord>("fileId"),

  locations: keyedBy<records.Location>("id"),
  focusLists: keyedBy<records.Synced<"locationFocusLists">>("id"),
  calendarEvents: keyedBy<records.CalendarEvent>("id"),
  timelineEvents: keyedBy<records.TimelineEvent>("id"),
  smartData: keyedBy<records.SmartData>("id"),
  smartDataOrdering: keyedBy<{ source: string; rank: number }>("source"),
  actionTypes: keyedBy<records.Synced<"actions">>("id"),
  unitLists: keyedBy<records.Synced<"unitLists">>("id"),
  issues: keyedBy<records.Synced<"issues">>("id"),
  fixes: keyedBy<records.Synced<"fixes">>("fixId"),
  forms: keyedBy<records.Synced<"forms">>("id"),
  processFlows: keyedBy<records.ProcessFlow>("id"),
};

export type TableName = keyof typeof kinds;
export type Tables = { [Name in TableName]: ReturnType<(typeof kinds)[Name]> };
export type ItemOf<Name extends TableName> = Tables[Name] extends Table<infer Item> ? Item : never;
/**
 * A table may be absent from saved data; Workspace.restore then leaves it empty.
 */
export type SavedTables = { [Name in TableName]?: Stored<ItemOf<Name>>[] };

export const tableNames = Object.keys(kinds) as TableName[];

/**
 * One clock serves all tables, so their moments can be compared with a single sync time. The cast
 * gives each name its item type back, which fromEntries loses.
 */
export const createTables = (changeTime: ChangeTime): Tables =>
  Object.fromEntries(tableNames.map((name) => [name, kinds[name](changeTime)])) as Tables;
