import { expect, test } from "vitest";
import type { ScheduledInstance } from "../../storage/rows/scheduled-instance.ts";
import { dueWork, Todo_instanceStatus } from "./due-work.ts";
import { Todo_workByInstance } from "./remaining-work.ts";

/**
 * Handed to the code under test in place of the real clock, so that cases one millisecond from a
 * border stay stable.
 */
const now = Date.parse("2026-03-02T12:00:00Z");
const minute = 60_000;
const me = 1;
const colleague = 2;

/**
 * Started a minute ago, due in a minute and asked for once by anybody: without overrides this is
 * "available x1".
 */
const instance = (own: Partial<ScheduledInstance> = {}): ScheduledInstance => ({
  id: "5",
  schedule: 1,
  workflow: 4,
  subjectUnitId: -1,
  procedure: 3,
  startDate: now - minute,
  dueDate: now + minute,
  isDeleted: false,
  showOverdue: false,
  description: "",
  origin: null,
  createdBy: colleague,
  oncePer: "onlyOnce",
  teams: [],
  users: [],
  ...own,
});

/**
 * A finished report names its instance by bare id, whereas `begunBy` has to wrap the id in an
 * object, as open flow reports do.
 */
const by = (author: number, teamDoneFor: number | null = null, scheduledInstance = "5") => ({
  author,
  teamDoneFor,
  scheduledInstance,
});
const begunBy = (createdBy: number, teamDoneFor: number | null = null) => ({
  createdBy,
  teamDoneFor,
  scheduledInstance: { id: "5" } as any,
});

type Begun = Partial<Pick<Parameters<typeof Todo_workByInstance>[0], "openReport" | "openFlowReports">>;

/** As "status x remaining", with the team for which it is to be done. */
function toDo(instances: ScheduledInstance[], doneReports: ReturnType<typeof by>[], begun: Begun = {}) {
  // The person is user 1 in teams 7 and 8. Work by user 2 is a colleague's, and team 9 is one the
  // person does not belong to.
  const work = Todo_workByInstance({ userId: me, doneReports, ...begun });
  return dueWork(instances, work, [7, 8], now).map(
    ({ status, remaining, instance: { teams } }) =>
      `${status} x${remaining}${teams.map(({ name }) => ` for ${name}`).join("")}`,
  );
}

const team = (id: number) => ({ id, name: `team ${id}` });
const thrice = { occurrences: 3 };
const perUser = { oncePer: "oncePerUser" as const };
/**
 * Team 9 is included so that the cases also prove its share is left out.
 */
const perTeam = { oncePer: "oncePerTeam" as const, teams: [team(7), team(8), team(9)] };
const late = { dueDate: now - minute };

// What is begun counts like what is done: three times, with one report done and one open, leaves 3
// - 1 - 1 = 1. Four reports for three occurrences leave -1, which drops out just as 0 does. For
// "oncePerUser" a colleague's report is not counted, so 1 - 0 = 1 remains.
test.each<[string, Partial<ScheduledInstance>, done: ReturnType<typeof by>[], Begun, expected: string[]]>([
  ["three times, nothing done", thrice, [], {}, ["available x3"]],
  ["one of three done", thrice, [by(me)], {}, ["available x2"]],
  ["two of three done", thrice, [by(me), by(colleague)], {}, ["available x1"]],
  ["all three done", thrice, [by(me), by(me), by(me)], {}, []],
  ["done once too often, offline", thrice, [by(me), by(me), by(me), by(colleague)], {}, []],
  ["done for another instance", thrice, [by(me, null, "6")], {}, ["available x3"]],
  ["a report open", thrice, [by(me)], { openFlowReports: [begunBy(me)] }, ["available x1"]],
  ["a visit open", thrice, [], { openReport: { scheduledInstance: "5" } }, ["available x2"]],
  ["once, without a number", { occurrences: null }, [], {}, ["available x1"]],
  ["deleted", { isDeleted: true }, [], {}, []],
  ["due a minute ago", late, [], {}, []],
  ["due a minute ago, still asked for", { ...late, showOverdue: true }, [], {}, ["overdue x1"]],
  ["not started yet", { startDate: now + 1 }, [], {}, ["upcoming x1"]],
  [
    "an action, raised on a clock that runs ahead",
    { startDate: now + 1, origin: { report: 57 } },
    [],
    {},
    ["available x1"],
  ],
  ["by anybody, a colleague did it", {}, [by(colleague)], {}, []],
  ["by everybody, a colleague did it", perUser, [by(colleague)], {}, ["available x1"]],
  [
    "by everybody, a colleague is at it",
    perUser,
    [],
    { openFlowReports: [begunBy(colleague)] },
    ["available x1"],
  ],
  ["by everybody, the person did it", perUser, [by(me), by(colleague)], {}, []],
  ["by each team", perTeam, [], {}, ["available x1 for team 7", "available x1 for team 8"]],
  ["by each team, one did it", perTeam, [by(colleague, 7)], {}, ["available x1 for team 8"]],
  [
    "by each team, one is at it",
    perTeam,
    [],
    { openFlowReports: [begunBy(me, 8)] },
    ["available x1 for team 7"],
  ],
  ["by each team, none of them the person's", { ...perTeam, teams: [team(9)] }, [], {}, []],
  ["by another team's people", { teams: [team(9)] }, [], {}, ["available x1 for team 9"]],
])("work to be done: %s", (_, own, done, begun, expected) => {
  expect(toDo([instance(own)], done, begun)).toEqual(expected);
});

test("of a schedule only the next upcoming work shows, even when that is done already", () => {
  // One millisecond ahead is enough to be upcoming.
  const upcoming = { startDate: now + 1 };
  // Instances 7 and 8 belong to schedule 1 and compete for its single upcoming place; 9 has
  // schedule 2 and is not affected. The available 5 and 6 show together, since the limit concerns
  // upcoming work only.
  const instances = [
    instance(),
    instance({ id: "6" }),
    instance({ id: "7", ...upcoming }),
    instance({ id: "8", ...upcoming }),
    instance({ id: "9", schedule: 2, ...upcoming }),
  ];
  const ids = (done: ReturnType<typeof by>[]) =>
    dueWork(instances, Todo_workByInstance({ userId: me, doneReports: done }), [], now).map(
      (due) => due.instance.id,
    );
  expect(ids([])).toEqual(["5", "6", "7", "9"]);
  // With 7 done, 1 - 1 = 0 is left and it disappears, but it has already taken the place of its
  // schedule. Instance 8 therefore does not move up.
  expect(ids([by(me, null, "7")])).toEqual(["5", "6", "9"]);
});

// Both borders belong to the later state: due at this very moment is overdue, and starting at this
// very moment is available. The second row shows that the due date is looked at first, even for a
// start still ahead.
test.each([
  [0, 0, "overdue"],
  [1, 0, "overdue"],
  [0, 1, "available"],
  [1, 2, "upcoming"],
])("starting in %i ms and due in %i ms it is %s", (start, due, status) => {
  // One date is passed as a number and the other as a `Date`, because both forms are accepted.
  expect(Todo_instanceStatus({ startDate: now + start, dueDate: new Date(now + due) }, now)).toBe(status);
});
