import type { Seed } from "../../workspace.ts";
import { statusesOf } from "../building/flows.ts";
import { comments, postEvents } from "./comments.ts";
import { files } from "./files.ts";
import { notifications } from "./notifications.ts";
import { people, teams } from "./people.ts";
import { posts } from "./posts.ts";
import { halfDoneService, streamedAnswers } from "./reports/half-done-service.ts";
import { reports } from "./reports.ts";
import { scheduledInstances } from "./schedules.ts";
import { forms } from "./storm-round/forms.ts";
import { issues, processFlows } from "./storm-round/process-flows.ts";
import { actionTypes } from "./storm-round/steps.ts";
import { unitLists } from "./storm-round/unit-lists.ts";
import { units, unitTypes } from "./units.ts";
import { procedures, workflows } from "./workflows.ts";

/** A marina whose people work at one place: to-do list, units, posts and teams. */
export const marina = (): Seed => ({
  slug: "saltmarsh",
  name: "Saltmarsh Marina",
  customerId: 101,
  features: [
    "multi-user-reports-v1",
    "datetime-element-timezones",
    "workflow.versions",
    "workflow.unitSubjectType",
    "i18n.zh.ru.el.sr",
  ],
  preferences: [
    { type: "location", data: { single: true } },
    { type: "cache", data: { flowImages: { enabled: true, cleanup: false } } },
    { type: "supportEmail", data: "office@saltmarsh.example" },
    { type: "supportNumber", data: "01326 555 010" },
  ],
  people,
  teams,
  unitTypes,
  units,
  unitLists,
  actionTypes,
  forms,
  issues,
  processFlows,
  workflows,
  procedures,
  reportStatuses: statusesOf(workflows),
  files,
  reports: [...reports, halfDoneService],
  answers: streamedAnswers,
  scheduledInstances,
  posts,
  comments,
  postEvents,
  notifications,
  locations: [
    {
      id: 1,
      name: "Saltmarsh Marina",
      address1: "Quay Road",
      address2: "",
      city: "Penhallow",
      postCode: "TR11 4XY",
      state: "Cornwall",
      country: 1,
      type: "Site",
      xCoord: 50.1483,
      yCoord: -5.0612,
      localId: "",
    },
  ],
});
