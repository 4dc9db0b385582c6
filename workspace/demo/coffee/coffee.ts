import type { Seed } from "../../workspace.ts";
import { statusesOf } from "../building/flows.ts";
import { reportPost } from "../building/reports.ts";
import { calendarEvents } from "./calendar.ts";
import { fixes, issues } from "./faults.ts";
import { files } from "./files.ts";
import { forms } from "./forms.ts";
import { focusLists, locations } from "./locations.ts";
import { units, unitTypes } from "./machines.ts";
import { people, teams } from "./people.ts";
import { processFlows } from "./process-flows.ts";
import { smartData, smartDataOrdering } from "./smart-data.ts";
import { actionTypes } from "./steps.ts";
import { theme } from "./theme.ts";
import { timelineEvents } from "./timelines.ts";
import { unitLists } from "./unit-lists.ts";
import { reports } from "./visits.ts";
import { campaigns, workflows } from "./workflows.ts";

/** A company that looks after coffee machines at its customers': locations, calendar and visits. */
export const coffee = (): Seed => ({
  slug: "millbrook",
  name: "Millbrook Coffee Service",
  customerId: 102,
  features: ["datetime-element-timezones", "workflow.versions", "debug.dump.chunkIndex"],
  preferences: [
    { type: "location", data: { single: false } },
    { type: "theme", data: theme },
    { type: "supportMessage", data: "Ring the depot between seven and five." },
    { type: "supportNumber", data: "01743 555 020" },
    { type: "supportWebsite", data: "https://millbrook.example/help" },
  ],
  people,
  teams,
  locations,
  focusLists,
  unitTypes,
  units,
  unitLists,
  files,
  actionTypes,
  workflows,
  procedures: campaigns,
  reportStatuses: statusesOf(workflows),
  issues,
  fixes,
  processFlows,
  forms,
  reports,
  posts: reports.map((report) =>
    reportPost(report, workflows.find(({ id }) => id === report.workflow)?.name ?? ""),
  ),
  calendarEvents,
  timelineEvents,
  smartData,
  smartDataOrdering,
});
