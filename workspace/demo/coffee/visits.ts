/*
 * Builds the finished visits of the coffee demo as reports. A visit is told as groups, each a
 * place in the workflow followed by its answers; visit flattens the groups and stamps the place on
 * each answer. Machines and locations are given as numbers that fit the unit lists and the
 * technicians' own places.
 */
import type { Report } from "../../records.ts";
import { answers, report } from "../building/reports.ts";
import { uuidOf } from "../building/uuid-of.ts";
import { at } from "../days.ts";
import { hugo, ines } from "./people.ts";
import { stepIds } from "./step-ids.ts";
import { filterChange, yearlyService } from "./workflows.ts";

type Told = [label: string, type: string, value: unknown];
type Place = { activity: number } & Record<string, unknown>;

/**
 * The instance is made from the machine number alone, not from the visit.
 */
const onMachine = (unit: number) => ({ unit: { id: unit, instance: uuidOf(`machine ${unit}`) } });

/** A visit that is done; each answer says which step, machine and form it belongs to. */
function visit(
  id: number,
  author: number,
  workflow: number,
  location: number,
  [startDate, endDate]: [string, string],
  told: [Place, ...Told[]][],
): Report {
  // One group can hold several answers; the water group of the first visit has three, which share
  // the same step, machine and form.
  const placed = told.flatMap(([activityIds, ...answered]) =>
    answers(endDate, ...answered).map((answer) => ({ ...answer, activityIds })),
  );
  // These numbers point into other tables: a status is ten times the workflow, so 10 or 20, and
  // event takes the visit's own id. Both must exist there, which customers.test.ts checks.
  return report({
    ...{ id, author, workflow, location, startDate, endDate, answers: placed },
    ...{ workflowVersion: 1, procedure: 1, status: workflow * 10, event: id },
  });
}

const greeted: [Place, Told] = [{ activity: stepIds.hello }, ["Say hello to the customer", "boolean", true]];

/**
 * The 7.5 taken out by the filter is written by hand as 13 - 5.5, so change the three together.
 */
export const reports: Report[] = [
  visit(
    1,
    hugo,
    yearlyService,
    3,
    [at(-3, "09:10"), at(-3, "11:25")],
    [
      greeted,
      [
        { activity: stepIds.check, ...onMachine(2), node: { id: 1, cycle: 0 } },
        ["Does the machine work as it should?", "boolean", false],
      ],
      [
        { activity: stepIds.check, ...onMachine(2), node: { id: 2, cycle: 0 } },
        ["What is wrong?", "select", ["Leaks water"]],
        ["What did you do about it?", "select", ["Seal replaced"]],
      ],
      [
        { activity: stepIds.water, ...onMachine(17), form: { id: 1 } },
        ["Hardness before the filter (°dH)", "number", 13],
        ["Hardness after the filter (°dH)", "number", 5.5],
        ["Taken out by the filter", "calculation", 7.5],
      ],
      [
        { activity: stepIds.note },
        [
          "Note for the office",
          "string",
          "They want a second grinder for the summer. Please send the brochure.",
        ],
      ],
    ],
  ),
  visit(2, hugo, filterChange, 6, [at(-12, "13:00"), at(-12, "13:40")], [greeted]),
  visit(
    3,
    ines,
    yearlyService,
    8,
    [at(-4, "08:20"), at(-4, "10:35")],
    [
      greeted,
      [{ activity: stepIds.ask, form: { id: 2 } }, ["How happy are you with the coffee?", "string", "Very"]],
    ],
  ),
  visit(4, ines, filterChange, 12, [at(-1, "15:00"), at(-1, "15:30")], [greeted]),
];
