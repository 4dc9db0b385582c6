import { expect, test } from "vitest";
import type { FlowSection } from "../../src/workflows/engine/model.ts";
import { demoCustomers } from "./customers.ts";

const customers = demoCustomers();

test.each(customers)("$name: every workflow can be started and followed to its end", (customer) => {
  const { workflows = [], reportStatuses = [], procedures = [] } = customer;
  for (const { id, flow } of workflows) {
    const starts = reportStatuses.filter((one) => one.workflowId === id && one.isDefault && one.isActive);
    expect(starts).toHaveLength(1);
    expect(procedures.some(({ activityTemplates }) => activityTemplates.includes(id))).toBe(true);
    if (flow) expect(deadEnds(flow)).toEqual([]);
  }
});

test.each(customers)("$name: every picture and file that is named is there", (customer) => {
  const named = JSON.stringify(customer).matchAll(/127\.0\.0\.1:1330\/api\/files\/([\w-]+)/g);
  const files = customer.files?.map(({ fileId }) => fileId) ?? [];
  expect(files.length).toBeGreaterThan(0);
  expect([...named].map(([, fileId]) => fileId).filter((fileId) => !files.includes(fileId ?? ""))).toEqual(
    [],
  );
});

/** Routes that lead to no step of their section, and ids that stand twice. */
function deadEnds(section: FlowSection): string[] {
  const ids = section.steps.flatMap((step) => [step.id, ...step.elements.map((element) => element.id)]);
  const repeated = ids.filter((id, index) => ids.indexOf(id) !== index);
  const known = [...section.steps.map(({ id }) => id), "Step.NextStep", "Step.EndOfSection"];
  const routes = section.steps.flatMap(({ defaultRoute, conditionalRoutes }) => [
    defaultRoute,
    ...conditionalRoutes.map(({ routeTo }) => routeTo.replace("ConditionalRoute.", "Step.")),
  ]);
  const nested = section.steps.flatMap(({ elements }) =>
    elements.flatMap((element) => (element.type === "section" ? deadEnds(element) : [])),
  );
  return [...repeated, ...routes.filter((route) => !known.includes(route)), ...nested];
}
