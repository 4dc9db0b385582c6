/*
 * Tests which units a unit-select element offers together with those above them: in a small
 * hierarchy, in a layered one with very many paths, and in one whose parents are partly missing.
 */
import { describe, expect, test, vi } from "vitest";
import { Flow_flowUnitIds, Flow_flowUnitTypeIds } from "./candidate-units.ts";
import type { FlowElement } from "./model.ts";
import { section, step } from "./test-flow.ts";

describe("candidate units", () => {
  const select: FlowElement = { id: "pick", type: "unit-select", label: "", unitTypes: [1] };
  const flow = section("root", [step("s", [select])]);
  test("are followed by the units above them, each once", () => {
    const units = [
      { id: 10, type: 1, parents: [20] },
      { id: 11, type: 1, parents: [20, 10] },
      { id: 20, type: 2, parents: [] },
    ];
    // Units 10 and 11 have the wanted type, and 20 and 10 lie above them. Unit 10 appears in both
    // parts, since it is a candidate and also a parent of 11; only within each part is it unique.
    expect(Flow_flowUnitIds(units, flow)).toEqual({ pick: [10, 11, 20, 10] });
  });
  test("are climbed once each, not once for every path", () => {
    let reads = 0;
    const levels = 12;
    // Twelve levels of two units, where each unit has both units of the next level as parents.
    // That makes 2048 upward paths from each unit of the first level, but only 24 units to visit.
    const units = Array.from({ length: 2 * levels }, (_, index) => ({
      id: index,
      type: index < 2 ? 1 : 2,
      get parents() {
        reads += 1;
        const level = Math.floor(index / 2) + 1;
        return level < levels ? [2 * level, 2 * level + 1] : [];
      },
    }));
    expect(Flow_flowUnitIds(units, flow).pick).toHaveLength(units.length);
    expect(reads).toBeLessThan(5 * units.length);
  });
  test("stand without a parent that was deleted", () => {
    const warn = vi.spyOn(console, "warn").mockImplementation(() => {});
    expect(Flow_flowUnitIds([{ id: 10, type: 1, parents: [99] }], flow)).toEqual({ pick: [10] });
    expect(Flow_flowUnitTypeIds(flow, [{ id: 1, parents: [98, 97] }])).toEqual([1]);
    // One warning for each call: the second call lacks two parents but names them together.
    expect(warn).toHaveBeenCalledTimes(2);
    warn.mockRestore();
  });
});
