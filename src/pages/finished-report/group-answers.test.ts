/*
 * Checks where groupAnswers puts answers by writing the resulting tree as one line of text. Each
 * case lists only places; the answers are made from them and labelled a, b, c in that order.
 */
import { expect, test } from "vitest";
import type { ReportAnswer } from "../../domain/reports/server-report.ts";
import { type AnswerGroup, groupAnswers } from "./group-answers.ts";

/**
 * One step and units 2 and 3 are known, so activity 9 and unit 9 in the cases are the unknown
 * ones.
 */
const known = {
  steps: new Map([[1, { id: 1, name: "Machines", type: "flow", display: { color: "red", logo: "cup" } }]]),
  units: new Map([2, 3].map((id) => [id, { id, name: `Unit ${id}`, data: {} } as any])),
};
/**
 * The instance follows from the id, so two calls with the same id mean the same unit group.
 */
const onUnit = (id: number, more: object = {}) => ({
  activity: 1,
  unit: { id, instance: `i${id}` },
  ...more,
});

/** "label, label {form: …, node: …, unit: …}" */
function drawn({ answers, formGroups, nodeGroups, unitGroups }: AnswerGroup): string {
  // Own answers come first, then forms, cycles and units, whatever order they arrived in. That is
  // why a case can expect c before b.
  return [
    ...answers.map(({ label }) => label),
    ...formGroups.map((group) => `form ${group.id} (${drawn(group)})`),
    ...nodeGroups.map((group) => `cycle ${group.cycle} (${drawn(group)})`),
    ...unitGroups.map((group) => `${group.name} (${drawn(group)})`),
  ].join(" ");
}

// Each case has a name, the places, the text expected within steps and the labels left outside
// them. Cycles 0, 1, 0 put a and c together and b apart.
test.each<[string, ReportAnswer["activityIds"][], string, string]>([
  ["none of a visit", [undefined, null], "", "a b"],
  ["a step that the device does not know", [{ activity: 9 }, { activity: 1 }], "b", "a"],
  [
    "the same and another cycle of a unit",
    [0, 1, 0].map((cycle) => onUnit(2, { node: { cycle } })),
    "Unit 2 (cycle 0 (a c) cycle 1 (b))",
    "",
  ],
  [
    "a unit that the device does not know",
    [onUnit(9), onUnit(9, { node: { cycle: 0 } }), onUnit(9, { form: { id: 4 } })],
    "a form 4 (c) cycle 0 (b)",
    "",
  ],
  [
    "forms of a step, of a unit and of a cycle",
    [
      { activity: 1, form: { id: 4 } },
      onUnit(3, { form: { id: 4 } }),
      onUnit(3, { node: { cycle: 2 }, form: { id: 4 } }),
    ],
    "form 4 (a) Unit 3 (form 4 (b) cycle 2 (form 4 (c)))",
    "",
  ],
])("answers of %s", (_, places, inStep, outside) => {
  const answers = places.map(
    (activityIds, at) =>
      ({ label: "abc"[at], value: { type: "string", value: "" }, activityIds }) as ReportAnswer,
  );
  const grouped = groupAnswers(answers, known);
  expect(grouped.activityGroups.map(drawn).join()).toBe(inStep);
  expect(grouped.answers.map(({ label }) => label).join(" ")).toBe(outside);
});
