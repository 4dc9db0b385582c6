/*
 * Checks that the demo customers hold together: workflows can be begun and ended, named files and
 * records exist, and ids do not repeat. The first three tests run once for each customer, on data
 * built once when the module loads. The last one builds the marina and coffee data itself and
 * compares the kinds found there with the kinds the app knows. Several checks gather failures into
 * a list and compare it with an empty one, so the message names what is wrong.
 */
import { expect, test } from "vitest";
import { testElements } from "../../src/app-core/flow/test-elements.ts";
import { UI_iconNames } from "../../src/app-core/ui/icon-names.ts";
import { contentType, formQuestionType } from "../../src/base/value-sets.ts";
import { Flow_allElements } from "../../src/engine/all-elements.ts";
import { Flow_flowUnitIds, Flow_flowUnitTypeIds } from "../../src/engine/candidate-units.ts";
import type { FlowSection } from "../../src/engine/model.ts";
import { coffee } from "./coffee/coffee.ts";
import { demoCustomers } from "./customers.ts";
import { marina } from "./marina/marina.ts";

const customers = demoCustomers();

test.each(customers)("$name: every workflow can be started and followed to its end", (customer) => {
  const { workflows = [], reportStatuses = [], procedures = [], units = [], unitTypes = [] } = customer;
  const steps = customer.actionTypes?.map(({ id }) => id) ?? [];
  for (const { id, flow, activities = [] } of workflows) {
    // Exactly one start: none would leave the workflow without a first status, two would leave the
    // choice open.
    const starts = reportStatuses.filter((one) => one.workflowId === id && one.isDefault && one.isActive);
    expect(starts).toHaveLength(1);
    expect(procedures.some(({ activityTemplates }) => activityTemplates.includes(id))).toBe(true);
    // Steps that no workflow uses are allowed; a workflow's step without a definition is not.
    expect(steps).toEqual(expect.arrayContaining(activities.map((activity) => activity.id)));
    if (!flow) continue;
    expect(deadEnds(flow)).toEqual([]);
    const types = Flow_flowUnitTypeIds(flow, unitTypes as any);
    const candidates = units.filter(({ type, isDeleted }) => types.includes(type) && !isDeleted);
    // The call is wrapped, since toThrow has to run it itself to catch an error.
    expect(() => Flow_flowUnitIds(candidates as any, flow)).not.toThrow();
  }
});

test.each(customers)("$name: every picture and file that is named is there", (customer) => {
  // Searching the whole customer as JSON finds addresses at any depth, also inside texts.
  const named = JSON.stringify(customer).matchAll(/127\.0\.0\.1:1330\/api\/files\/([\w-]+)/g);
  const files = customer.files?.map(({ fileId }) => fileId) ?? [];
  // Without files and addresses the next check would pass with nothing to compare.
  expect(files.length).toBeGreaterThan(0);
  expect([...named].map(([, fileId]) => fileId).filter((fileId) => !files.includes(fileId ?? ""))).toEqual(
    [],
  );
});

/** Table, field, and the table whose records the field names. */
const links = [
  ...["unit:units", "workflow:workflows", "procedure:procedures", "report:reports", "createdBy:people"].map(
    (link) => `posts:${link}`,
  ),
  ...["workflow:workflows", "procedure:procedures", "subjectUnitId:units", "createdBy:people"].map(
    (link) => `scheduledInstances:${link}`,
  ),
  ...["workflow:workflows", "procedure:procedures", "subjectUnitId:units", "status:reportStatuses"].map(
    (link) => `reports:${link}`,
  ),
  ...["scheduledInstance:scheduledInstances", "origin:reports", "event:calendarEvents", "post:posts"].map(
    (link) => `reports:${link}`,
  ),
  ...["comments:post:posts", "postEvents:post:posts", "postEvents:actionInstance:scheduledInstances"],
  ...["notifications:comment:comments", "notifications:event:postEvents", "notifications:person:people"],
  ...["calendarEvents:location:locations", "calendarEvents:template:workflows"],
];

test.each(customers)("$name: whatever a record names is there, and ids stand for one record", (customer) => {
  const recordsOf = (table = "") => (customer as any)[table] ?? [];
  const ids = (table?: string) => recordsOf(table).map(({ id }: { id: unknown }) => id);
  const lost = links.flatMap((link) => {
    // "posts:unit:units" reads as: the unit of a post must be the id of a record in units.
    const [table, field = "", target] = link.split(":");
    const known = new Set(ids(target));
    const named = recordsOf(table).filter((record: any) => record.state !== "open");
    // A field left out is fine, but null is looked up like an id and counts as lost.
    return named.flatMap((record: any) =>
      record[field] === undefined || known.has(record[field]) ? [] : [`${link} ${record.id}`],
    );
  });
  expect(lost).toEqual([]);
  for (const table of Object.keys(customer)) {
    // Passes over empty tables and whatever is not a list of records with ids. The array test
    // comes first, because ids would call map on a plain object, which has none.
    if (Array.isArray(recordsOf(table)) && ids(table)[0]) {
      expect(new Set(ids(table)).size, table).toBe(recordsOf(table).length);
    }
  }
});

/**
 * Distinct and sorted, so repeats and the order of the data do not matter; the expected strings
 * have to be in alphabetical order too.
 */
const typesIn = (records: any[]): string => [...new Set(records.map(({ type }) => type))].sort().join(" ");

const everyKindOfStep = "flow form note process-flow report send simple simple-unit unit-form";

test("the demo data has something of every kind that a screen can show", () => {
  const { workflows = [], posts = [] } = marina();
  const { actionTypes = [], forms = [], processFlows = [], smartData = [] } = coffee();
  // Sets compare both ways: a kind without a post fails, and so does a post of an unknown kind.
  expect(new Set(posts.map((post) => post.contentType))).toEqual(new Set(contentType));
  const questions = forms.flatMap((form) => form.questions.map(({ type }: any) => type));
  expect(new Set(questions)).toEqual(new Set(formQuestionType));
  expect([
    typesIn(workflows.flatMap(({ flow }) => (flow ? Flow_allElements(flow) : []))),
    typesIn(actionTypes),
    typesIn(marina().actionTypes ?? []),
    typesIn(processFlows.flatMap((flow) => flow.questions)),
    typesIn(smartData),
  ]).toEqual([
    Object.keys(testElements).sort().join(" "),
    everyKindOfStep,
    everyKindOfStep,
    "display-image display-markdown display-pdf display-video form note numeric photo select-fix select-issue yes-no",
    "graph heading image online-pdf online-video table text",
  ]);
  const logos = customers
    .flatMap((customer) => customer.actionTypes ?? [])
    .map(({ display }) => display?.logo ?? "none");
  expect(logos.filter((logo) => !UI_iconNames.includes(logo))).toEqual([]);
});

/** Routes that lead to no step of their section, and ids that stand twice. */
function deadEnds(section: FlowSection): string[] {
  const ids = section.steps.flatMap((step) => [step.id, ...step.elements.map((element) => element.id)]);
  // Keeps second and later occurrences: a, b, a gives a.
  const repeated = ids.filter((id, index) => ids.indexOf(id) !== index);
  const known = [...section.steps.map(({ id }) => id), "Step.NextStep", "Step.EndOfSection"];
  // Conditional routes spell the special targets with another prefix:
  // "ConditionalRoute.EndOfSection" becomes "Step.EndOfSection", while plain step ids stay as they
  // are.
  const routes = section.steps.flatMap(({ defaultRoute, conditionalRoutes }) => [
    defaultRoute,
    ...conditionalRoutes.map(({ routeTo }) => routeTo.replace("ConditionalRoute.", "Step.")),
  ]);
  // A section inside a section is judged by its own steps, so a route from it to a step of the
  // outer one counts as dead.
  const nested = section.steps.flatMap(({ elements }) =>
    elements.flatMap((element) => (element.type === "section" ? deadEnds(element) : [])),
  );
  return [...repeated, ...routes.filter((route) => !known.includes(route)), ...nested];
}
