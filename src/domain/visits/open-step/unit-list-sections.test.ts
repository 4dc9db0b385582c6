/*
 * Checks, without storage, which unit lists a step takes and how they become the sections and
 * units of a new report. By default a list belongs to location 12 and holds unit 1, so each case
 * names only what differs.
 */
import { expect, test } from "vitest";
import type { UnitList } from "../../../storage/rows/legacy-unit.ts";
import { Acti_buildUnitListSections, Acti_unitListsForAction } from "./unit-list-sections.ts";

const list = (id: number, own: Partial<UnitList> = {}): UnitList => ({
  id,
  name: `List ${id}`,
  type: "machines",
  locations: [12],
  units: [{ id: 1 }],
  ...own,
});
/**
 * List 2 belongs to another location and list 3 is empty, so neither may turn up in a result.
 */
const lists = [
  list(1),
  list(2, { locations: [13] }),
  list(3, { units: [] }),
  list(4, { type: "doors" }),
  list(5),
];

// In the last case the campaign leaves 4 and 5, and the type then drops 4, which is of "doors".
test.each([
  ["every list of the location", undefined, {}, [1, 4, 5]],
  ["those of its campaign", { unitLists: [4, 5] }, {}, [4, 5]],
  ["those of its own types", { unitLists: [4, 5] }, { unitListTypes: ["machines"] }, [5]],
])("a step is about %s", (_, campaign, options, expected) => {
  expect(Acti_unitListsForAction(lists, 12, campaign, { options }).map(({ id }) => id)).toEqual(expected);
});

test("a new report places each unit that is present in all of its lists, as one", () => {
  const day = 24 * 60 * 60 * 1000;
  // Each is left out for its own reason: 2 ended yesterday, 3 starts tomorrow, and 99 is not among
  // the units passed in.
  const away = [
    { id: 2, endDate: new Date(Date.now() - day) },
    { id: 3, startDate: new Date(Date.now() + day).toISOString() },
    { id: 99 },
  ];
  const { sections, displayUnits } = Acti_buildUnitListSections(
    [
      list(4, { units: [{ id: 1, ordering: 5 }, ...away] }),
      list(5, { units: [{ id: 1 }, { id: 4 }], data: { info: "{}" } }),
      list(6, { data: { addUnits: true } }),
    ],
    [1, 2, 3, 4].map((id) => ({ id })),
  );
  const [one, four] = displayUnits;
  // Unit 1 is in lists 4 and 5 but appears once, with the entry of list 4, which came first.
  expect(displayUnits).toMatchObject([
    { unit: { id: 1 }, unitListId: 4, unitListItem: { ordering: 5 } },
    { unit: { id: 4 }, unitListId: 5 },
  ]);
  // List 6 also holds unit 1, yet its section is empty because people add its units themselves.
  expect(sections).toMatchObject([
    { name: "sku_4", label: "List 4", addUnits: false, sectionProducts: [one!.instanceId] },
    { name: "sku_5", info: "{}", sectionProducts: [one!.instanceId, four!.instanceId] },
    { name: "sku_6", addUnits: true, sectionProducts: [] },
    { name: "ready", type: "ready", sectionProducts: [] },
    { name: "finish", type: "finished", sectionProducts: [] },
  ]);
});
