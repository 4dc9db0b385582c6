/*
 * Runs the section summary on small flows built by hand and compares the steps, values and
 * failures that come out. The one-line builders make elements and formulas, and the helpers from
 * the test flow add sections, steps and timed answers. The hand-made cases cover routes,
 * completion, nested sections, calculations, revealed elements and sub-tasks. The last test draws
 * random reports from seeds instead, and checks that a summary does not change with the order of
 * the answers, with earlier evaluations or with answers to hidden elements.
 */
import { expect, test } from "vitest";
import { randomFrom } from "../../test/random.ts";
import type { FlowAnswer } from "./answer-model.ts";
import type { CalculationFormula, FlowElement, FlowSection } from "./model.ts";
import { Flow_sectionSummary, Flow_visibleElements } from "./summary.ts";
import { answer, at, section, start, step, summaryOf } from "./test-flow.ts";

/**
 * The id doubles as the label, and the fields in more are spread last, so they can also replace
 * the defaults.
 */
const yesNo = (id: string, more = {}): FlowElement => ({ id, type: "yes-no", label: id, ...more });
const number = (id: string, more = {}): FlowElement => ({ id, type: "number", label: id, ...more });
const text = (id: string, more = {}): FlowElement => ({ id, type: "text-capture", label: id, ...more });
const read = (elementId: string): CalculationFormula => ({ type: "element", elementId });
/**
 * Nesting works because either side may itself be a formula.
 */
const sum = (left: CalculationFormula, right: CalculationFormula): CalculationFormula => ({
  type: "operator",
  operator: "+",
  left,
  right,
});

// A "yes" counts as 1 in the sum, so 1 + 2.5 = 3.5 reaches the limit of 3 and the route to s3 is
// taken.
test("a calculated value decides the route, and what lies beside the route is not required", () => {
  const total: FlowElement = {
    id: "total",
    type: "calculation",
    label: "Total",
    formula: sum(read("a"), read("b")),
  };
  const limit = { type: "constant", constant: 3 } as const;
  const flow = section("root", [
    step("s1", [yesNo("a"), number("b"), total], "Step.NextStep", [
      {
        elementId: "total",
        condition: { type: "NumberRouteCondition", operator: ">=", expression: limit },
        routeTo: "s3",
      },
    ]),
    step("s2", [text("needed", { required: true })]),
    step("s3", []),
  ]);
  const summary = summaryOf(flow, [answer("a", "yes-no", "yes"), answer("b", "number", 2.5, 2)]);
  // The sum carries the time of its later operand: b was answered at second 2, a at second 1.
  expect(summary.calculations.total).toEqual({ value: 3.5, timestamp: at(2) });
  // Step s2 is never visited, so its required text element cannot fail.
  expect(summary.steps).toEqual(["s1", "s3"]);
  expect(summary.validationFailures).toEqual([]);
});

test("routes that lead in a circle or nowhere are refused", () => {
  // The walk goes s1, s3, s2, and the default route of s2 leads to the step listed after it, which
  // is s3 again.
  const circle = section("root", [step("s1", [], "s3"), step("s2", []), step("s3", [], "s2")]);
  expect(() => summaryOf(circle, [])).toThrow("Have already visited step: s3");
  expect(() => summaryOf(section("root", [step("s1", [], "gone")]), [])).toThrow(
    "Can't find step to route to",
  );
});

test("completion holds until a later answer, also one in a nested section", () => {
  const flow = section("root", [step("s1", [text("a"), section("inner", [step("i1", [text("b")])])])]);
  const done = answer("root", "section", "completed", 5, { user: 7 });
  // The answer to a has the same second as the completion. Only a strictly later answer undoes a
  // completion, so this one leaves it standing.
  const before = [answer("a", "text-capture", "x", 5), answer("b", "text-capture", "y", 3), done];
  expect(summaryOf(flow, before)).toMatchObject({ completedDate: at(5), completedBy: 7 });
  // The new answer to b at second 6 replaces the one at second 3 and is later than the completion
  // at 5, although b lies one section deeper.
  expect(summaryOf(flow, [...before, answer("b", "text-capture", "z", 6)]).completedDate).toBeNull();
});

test("a nested section counts once somebody has answered in it", () => {
  const inner = section("inner", [step("i1", [text("a", { required: true }), text("b")])]);
  const flow = (more: Partial<FlowSection>) => section("root", [step("s1", [{ ...inner, ...more }])]);
  // Reduces a summary to its failures as triples and the progress state of the inner section,
  // which is undefined where the summary has no entry.
  const failures = (optional: boolean, answers: FlowAnswer[], completed?: Date) => {
    const summary = summaryOf(flow({ required: !optional }), answers, completed);
    return {
      failures: summary.validationFailures.map(({ sectionId, elementId, reason }) => [
        sectionId,
        elementId,
        reason,
      ]),
      inProgress: summary.inProgressState.inner,
    };
  };
  const required = ["inner", "a", "required"];
  const typed = answer("b", "text-capture", "x", 1);
  const done = answer("inner", "section", "completed", 2);
  // An optional section that nobody touched keeps the failure of its required element a to itself.
  expect(failures(true, [])).toEqual({ failures: [], inProgress: undefined });
  // An answer that was generated automatically does not count as somebody's work, so the section
  // is still skipped.
  expect(failures(true, [answer("b", "text-capture", "x", 1, { automaticallyGenerated: true })])).toEqual({
    failures: [],
    inProgress: undefined,
  });
  // Once b is typed the optional section counts, and the missing a is reported.
  expect(failures(true, [typed])).toEqual({ failures: [required], inProgress: true });
  // A required section reports both the gap inside it and its own missing completion. The second
  // failure belongs to root, the section that contains it.
  expect(failures(false, [])).toEqual({
    failures: [required, ["root", "inner", "required"]],
    inProgress: undefined,
  });
  // Completing the section at second 2 ends its progress, but the missing a makes the completion
  // itself a failure of root.
  expect(failures(true, [typed, done])).toEqual({
    failures: [required, ["root", "inner", "invalidSection"]],
    inProgress: undefined,
  });
  // A section without steps cannot be completed, so being required has no effect on it.
  const empty = section("inner", [], { required: true });
  expect(summaryOf(section("root", [step("s1", [empty])]), []).validationFailures).toEqual([]);
  // The report ended at second 9, after the answer of second 1, so the section is unchanged since
  // then. With an end at second 1 the answer is not strictly earlier, and the section counts as in
  // progress.
  expect(failures(true, [typed], at(9))).toEqual({ failures: [required], inProgress: false });
  expect(failures(true, [typed], at(1))).toEqual({ failures: [required], inProgress: true });
});

test("a calculation sees what was visited before it in its own section, nested ones included", () => {
  const copy = (id: string, of: string): FlowElement => ({
    id,
    type: "calculation",
    label: id,
    formula: read(of),
  });
  // The inner section sees its own b but not a, which belongs to the section around it, so outer
  // stays null.
  const inner = section("inner", [step("i1", [number("b"), copy("own", "b"), copy("outer", "a")])]);
  // The same formula gives null before the inner section is visited and 2 after it, because the
  // answers of inner are merged into root in between.
  const flow = section("root", [step("s1", [number("a"), copy("early", "b"), inner, copy("late", "b")])]);
  const { calculations } = summaryOf(flow, [answer("a", "number", 1), answer("b", "number", 2)]);
  const values = Object.entries(calculations).map(([id, { value }]) => [id, value]);
  expect(Object.fromEntries(values)).toEqual({ early: null, own: 2, outer: null, late: 2 });
});

test("a value reveals elements at any depth, compared deeply and in order", () => {
  const choices = [
    { id: "x", label: "X" },
    { id: "y", label: "Y" },
  ];
  const deepest = text("c", { required: true });
  const flow = section("root", [
    step("s1", [
      {
        id: "a",
        type: "checkbox",
        label: "a",
        choices,
        showIfs: [
          { value: ["x", "y"], elements: [number("b", { showIfs: [{ value: 1, elements: [deepest] }] })] },
        ],
      },
    ]),
  ]);
  // The answer to b is supplied in both cases. It reveals c only if b itself is shown, which takes
  // the choices in exactly the order x, y.
  const shown = (value: string[]) => {
    const summary = summaryOf(flow, [answer("a", "checkbox", value), answer("b", "number", 1)]);
    const drawn = Flow_visibleElements(flow.steps[0]!, summary).map(({ id }) => id);
    // With a single step, the elements drawn for it must be the same as the visited ones, in the
    // same order.
    expect(drawn).toEqual(summary.elements);
    return drawn;
  };
  expect(shown(["x", "y"])).toEqual(["a", "b", "c"]);
  expect(shown(["y", "x"])).toEqual(["a"]);
});

test("a sub-task that is still open holds up its element", () => {
  const flow = section("root", [
    step("s1", [{ id: "a", type: "flow", label: "a", procedure: 1, workflow: 2, minReports: 1 }]),
  ]);
  const answers = [answer("a", "reports", ["done", "open"])];
  // Calls the summary directly, because the shared helper treats every sub-task as closed. Two
  // reports satisfy the minimum of 1, so the open one is the only failure.
  const summary = Flow_sectionSummary(flow, answers, start, {}, (id) => id === "open");
  expect(summary.validationFailures.map(({ reason }) => reason)).toEqual(["incompleteSubtask"]);
});

/**
 * Builds a flow and 40 answers from one seed, so a failing seed can be replayed.
 */
function randomReport(seed: number) {
  const random = randomFrom(seed);
  const ids: string[] = [];
  const randomElement = (depth: number): FlowElement => {
    const id = `e${ids.length}`;
    // The id is recorded before any nested section is drawn, since the next id is derived from the
    // length of this list.
    ids.push(id);
    // Kind 4, a nested section, is drawn only at depths 0 and 1, which keeps the recursion finite.
    const kind = random.below(depth < 2 ? 5 : 4);
    const showIfs = random.happens(0.4)
      ? [{ value: kind === 0 ? "yes" : 1, elements: [text(`${id}shown`)] }]
      : [];
    if (showIfs.length) ids.push(`${id}shown`);
    if (kind === 0) return yesNo(id, { required: random.happens(0.5), showIfs });
    if (kind === 1) return number(id, { min: 1, showIfs });
    if (kind === 2) return text(id, { required: true });
    if (kind === 4) return randomSection(id, depth + 1);
    const others = ids.slice(0, -1);
    // If there is no earlier id to pick, the formula reads its own id.
    const other = () => read(others[random.below(others.length)] ?? id);
    return { id, type: "calculation", label: id, formula: sum(other(), other()) };
  };
  const randomSection = (id: string, depth: number): FlowSection => {
    const steps = Array.from({ length: 1 + random.below(3) }, (_, index) => {
      const elements = Array.from({ length: 1 + random.below(4) }, () => randomElement(depth));
      const stop: FlowElement = elements[0]!;
      const condition = { type: "YesNoRouteCondition", equalTo: "no" } as const;
      // Routes only go to the next step or to the end of the section, so a random flow never runs
      // in a circle.
      return step(`${id}s${index}`, elements, "Step.NextStep", [
        { elementId: stop.id, condition, routeTo: "ConditionalRoute.EndOfSection" },
      ]);
    });
    return section(id, steps, { required: random.happens(0.5) });
  };
  const flow = randomSection("root", 0);
  const answers = Array.from({ length: 40 }, (_, index): FlowAnswer => {
    const element = random.happens(0.1) ? "root" : ids[random.below(ids.length)]!;
    // Each answer has its own second, so which one is newest does not depend on the order of the
    // list.
    const seconds = index + 1;
    if (element === "root") return answer(element, "section", "completed", seconds);
    if (random.happens(0.3)) return answer(element, "number", random.below(3), seconds);
    return answer(element, "yes-no", random.happens(0.5) ? "yes" : "no", seconds);
  });
  // Sorts a copy into a fixed scrambled order. One second more adds 14 to the remainder modulo the
  // prime 41, so no two of the 40 answers tie.
  const shuffled = [...answers].sort(
    (a, b) => ((a.timestamp.getTime() * 7919) % 41) - ((b.timestamp.getTime() * 7919) % 41),
  );
  return { ids, flow: deepFreeze(flow), answers: deepFreeze(answers), shuffled };
}

/**
 * Freezes the value and all it contains, so that an evaluation that writes to its input throws.
 * The contents of a date are not walked through.
 */
function deepFreeze<Value>(value: Value): Value {
  if (typeof value === "object" && value && !(value instanceof Date))
    Object.values(value).forEach(deepFreeze);
  return Object.freeze(value);
}

test("an evaluation depends on nothing but its flow and what its answers say", () => {
  let hiddenElements = 0;
  for (let seed = 1; seed <= 100; seed++) {
    const { ids, flow, answers, shuffled } = randomReport(seed);
    const summary = summaryOf(flow, answers);
    expect(summaryOf(flow, shuffled), `seed ${seed}, other order`).toEqual(summary);
    // Evaluates an unrelated report in between, which would show up any state kept from one
    // evaluation to the next.
    const other = randomReport(seed + 1000);
    summaryOf(other.flow, other.answers);
    expect(summaryOf(flow, answers), `seed ${seed}, after another report`).toEqual(summary);
    const hidden = ids.filter((id) => !summary.elements.includes(id));
    // These answers are later than all the others, so they would undo completions if hidden
    // elements counted.
    const unseen = hidden.map((id) => answer(id, "number", 1, 99));
    expect(summaryOf(flow, [...answers, ...unseen]), `seed ${seed}, hidden answers`).toEqual(summary);
    hiddenElements += hidden.length;
  }
  // Makes sure that the check on hidden answers had something to work on.
  expect(hiddenElements).toBeGreaterThan(100);
});
