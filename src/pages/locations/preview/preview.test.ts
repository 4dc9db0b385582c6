/*
 * Checks which workflows and which unit lists a preview offers, with small made-up rows passed
 * straight to previewChoices and previewUnitLists.
 */
import { expect, test } from "vitest";
import { previewChoices } from "./preview-choices.ts";
import { previewUnitLists } from "./unit-lists.tsx";

/**
 * The period is wide enough for the current date to fall within it, so the outcome does not depend
 * on the day of the run.
 */
const always = { startDate: "2000-01-01", endDate: "2100-01-01", focusLists: [1] };
const workflow = (id: number, own = {}) => ({ id, name: `W${id}`, type: "task" as const, ...own });

test("each campaign offers its workflows in its own order; one without a list offers all", () => {
  const lists = {
    activities: [workflow(1), workflow(2), workflow(3, { flow: {} })],
    focusLists: [{ id: 1, locations: [{ id: 12 }] }] as any,
    campaigns: [
      { id: 7, name: "A", ...always, activityTemplates: [2, 3, 1] },
      { id: 8, name: "B", ...always },
    ],
  };
  // Campaign 7 lists 2, 3, 1, but workflow 3, the one with a flow, is not offered. Campaign 8 has
  // no list and gives both others as they come.
  expect(previewChoices(lists, 12, new Date()).map(({ key }) => key)).toEqual(["2-7", "1-7", "1-8", "2-8"]);
  // Location 13 is not in the focus list, so no campaign runs there.
  expect(previewChoices(lists, 13, new Date())).toEqual([]);
});

test("a step shows the units that it asks about", () => {
  const list = (id: number, own = {}) => ({
    ...{ id, type: "bar", locations: [12], units: [{ id: 1 }, { id: 2 }, { id: 9 }] },
    ...own,
  });
  // Lists 4 and 5 are the ones to be shown. List 6 has another type, 7 another location, and 8
  // only a unit of type 21 where the step asks for 20.
  const unitLists = [
    list(4),
    list(5, { data: { addUnits: true } }),
    list(6, { type: "van" }),
    list(7, { locations: [13] }),
    list(8, { units: [{ id: 2 }] }),
  ];
  const units = [
    { id: 1, type: 20 },
    { id: 2, type: 21 },
  ];
  const step = { options: { unitListTypes: ["bar"], targetUnitTypeId: 20 } };
  const shown = (campaign: { unitLists?: number[] }) =>
    previewUnitLists({ unitLists, units }, step, campaign, 12).map(({ list, units }) => [list.id, units]);
  // Of the units 1, 2 and 9 in list 4 only the first remains: 2 has type 21 and 9 is not among the
  // units.
  expect(shown({})).toEqual([
    [4, [units[0]]],
    [5, "added on site"],
  ]);
  // A campaign that names its unit lists narrows the result to those, here list 5 alone.
  expect(shown({ unitLists: [5] })).toHaveLength(1);
});
