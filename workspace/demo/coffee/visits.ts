import type { CalendarEvent, Report } from "../../records.ts";
import { answers, report } from "../building/reports.ts";
import { uuidOf } from "../building/uuid-of.ts";
import { at } from "../days.ts";
import { grace, hugo, ines } from "./people.ts";
import { stepIds } from "./step-ids.ts";
import { filterChange, yearlyService } from "./workflows.ts";

type Told = [label: string, type: string, value: unknown];

/** Answers of a visit say which step, machine and form they belong to. */
const within = (
  activityIds: { activity: number } & Record<string, unknown>,
  endDate: string,
  ...told: Told[]
) => answers(endDate, ...told).map((answer) => ({ ...answer, activityIds }));

const onMachine = (unit: number) => ({ unit: { id: unit, instance: uuidOf(`machine ${unit}`) } });

/** What was done lately; each visit was planned for its day. */
const done: Pick<Report, "id" | "author" | "workflow" | "location" | "startDate" | "endDate" | "answers">[] =
  [
    {
      id: 1,
      author: hugo,
      workflow: yearlyService,
      location: 3,
      startDate: at(-3, "09:10"),
      endDate: at(-3, "11:25"),
      answers: [
        ...within({ activity: stepIds.hello }, at(-3, "09:12"), [
          "Say hello to the customer",
          "boolean",
          true,
        ]),
        ...within({ activity: stepIds.check, ...onMachine(2), node: { id: 1, cycle: 0 } }, at(-3, "09:30"), [
          "Does the machine work as it should?",
          "boolean",
          false,
        ]),
        ...within(
          { activity: stepIds.check, ...onMachine(2), node: { id: 2, cycle: 0 } },
          at(-3, "09:31"),
          ["What is wrong?", "select", ["Leaks water"]],
          ["What did you do about it?", "select", ["Seal replaced"]],
        ),
        ...within(
          { activity: stepIds.water, ...onMachine(17), form: { id: 1 } },
          at(-3, "10:40"),
          ["Hardness before the filter (°dH)", "number", 13],
          ["Hardness after the filter (°dH)", "number", 5.5],
          ["Taken out by the filter", "calculation", 7.5],
        ),
        ...within({ activity: stepIds.note }, at(-3, "11:20"), [
          "Note for the office",
          "string",
          "They want a second grinder for the summer. Please send the brochure.",
        ]),
      ],
    },
    {
      id: 2,
      author: hugo,
      workflow: filterChange,
      location: 6,
      startDate: at(-12, "13:00"),
      endDate: at(-12, "13:40"),
      answers: within({ activity: stepIds.hello }, at(-12, "13:05"), [
        "Say hello to the customer",
        "boolean",
        true,
      ]),
    },
    {
      id: 3,
      author: ines,
      workflow: yearlyService,
      location: 8,
      startDate: at(-4, "08:20"),
      endDate: at(-4, "10:35"),
      answers: within({ activity: stepIds.ask, form: { id: 2 } }, at(-4, "10:20"), [
        "How happy are you with the coffee?",
        "string",
        "Very",
      ]),
    },
    {
      id: 4,
      author: ines,
      workflow: filterChange,
      location: 12,
      startDate: at(-1, "15:00"),
      endDate: at(-1, "15:30"),
      answers: within({ activity: stepIds.hello }, at(-1, "15:02"), [
        "Say hello to the customer",
        "boolean",
        true,
      ]),
    },
  ];

export const reports: Report[] = done.map((visit) =>
  report({ ...visit, workflowVersion: 1, procedure: 1, status: (visit.workflow ?? 0) * 10, event: visit.id }),
);

type Plan = [
  author: number,
  days: number,
  time: string,
  location: number,
  template: number,
  campaign: number,
];

const plans: Plan[] = [
  [grace, 0, "11:00", 2, yearlyService, 1],
  [grace, 2, "11:00", 5, yearlyService, 1],
  [hugo, 0, "09:00", 2, yearlyService, 1],
  [hugo, 0, "13:30", 4, filterChange, 2],
  [hugo, 1, "09:00", 5, yearlyService, 1],
  [hugo, 3, "10:00", 6, yearlyService, 1],
  [ines, 0, "08:30", 7, yearlyService, 1],
  [ines, 1, "09:00", 9, filterChange, 2],
  [ines, 2, "14:00", 12, yearlyService, 1],
];

const planned = (
  id: number,
  author: number,
  startDate: string,
  location: number | undefined,
  template: number,
  campaign: number,
  complete: boolean,
): CalendarEvent => ({
  ...{ id, author, startDate, endDate: startDate, location, template, campaign, complete },
  recurring: false,
  createdDate: at(-20, "16:00"),
  data: { activity: template },
});

export const calendarEvents: CalendarEvent[] = [
  ...reports.map(({ id, author, startDate, location, workflow = 0 }) =>
    planned(id, author, startDate, location, workflow, 1, true),
  ),
  ...plans.map(([author, days, time, location, template, campaign], index) =>
    planned(reports.length + index + 1, author, at(days, time), location, template, campaign, false),
  ),
];
