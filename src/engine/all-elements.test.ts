/*
 * Checks the order in which a flow's elements are walked, and that a search among own elements
 * stays out of nested sections.
 */
import { expect, test } from "vitest";
import { Flow_allElements, Flow_findOwnElement } from "./all-elements.ts";
import type { FlowElement } from "./model.ts";
import { section, step } from "./test-flow.ts";

test("the walk gives a section's own elements before nested ones", () => {
  const element = (id: string): FlowElement => ({ id, type: "signature", label: id });
  const inner = section("inner", [step("i", [element("b")])]);
  const revealing: FlowElement = { ...element("ask"), showIfs: [{ value: "x", elements: [inner] }] };
  const flow = section("root", [step("s", [revealing]), step("t", [element("a")])]);
  // `ask` reveals `inner`, which therefore follows it at once, but the content `b` waits until the
  // outer step `t` has given `a`.
  expect(Flow_allElements(flow).map(({ id }) => id)).toEqual(["ask", "inner", "a", "b"]);
  expect(Flow_findOwnElement(flow, "b")).toBeNull();
});
