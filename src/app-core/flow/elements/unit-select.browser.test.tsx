/*
 * Drives the unit picker in a browser, from opening the list or scanning to the answers written.
 * The show helper stages the widget with four units and returns readers for what is displayed,
 * what the scanner was offered and which values were written; press clicks buttons by name. Most
 * checks compare the whole run of written values, so a write too many fails as well. The last test
 * calls haveBarcodes without a widget.
 */
import { expect, test } from "vitest";
import { page } from "vitest/browser";
import { render } from "vitest-browser-react";
import { answer } from "../../../engine/test-flow.ts";
import type { UnitType } from "../../../storage/rows/legacy-unit.ts";
import type { Unit } from "../../../storage/rows/unit.ts";
import type { PromiseState } from "../../ui/promise-state.tsx";
import type { UnitScanResult } from "../../unit/unit-scan.ts";
import { testElement } from "../test-elements.ts";
import { stageWidget } from "../test-stage.tsx";
import { haveBarcodes } from "../unit-scanner.tsx";

/**
 * The own fields are spread last and so can replace any default, such as the type or the parents.
 */
const unit = (id: number, name: string, own: Partial<Unit> = {}): Unit => ({
  kind: "KnownUnit",
  type: 1,
  data: {},
  parents: [],
  children: [],
  isDeleted: false,
  ...{ id, name, ...own },
});
/**
 * Bea stands in Quay and Cleo in Bea, while Ada has no parents.
 */
const [ada, bea, cleo] = [
  unit(1, "Ada"),
  unit(2, "Bea", { parents: [9] }),
  unit(3, "Cleo", { parents: [2] }),
];
/**
 * Of another type than the other three. The tests expect it as a place to open in the list, but
 * not among the units offered to the scanner.
 */
const quay = unit(9, "Quay", { type: 2, children: [2] });
/**
 * Names the dropdown's button while nothing is picked in it, so the tests use it both to open the
 * list and to see that there is room for a pick.
 */
const invitation = "Search here or select an option";

type Staged = {
  value?: number[] | "no-units-available" | null;
  scans?: UnitScanResult[];
  unitIds?: number[];
  allUnitsState?: PromiseState<Unit[]>;
};

async function show(fields: { maxUnits?: number; required?: boolean }, staged: Staged = {}) {
  // Id 4 belongs to no unit below and id 2 comes twice, so the default also covers a missing unit
  // and a duplicate.
  const { value = null, scans, unitIds = [1, 2, 3, 4, 9, 2] } = staged;
  // An explicit undefined takes this default too, which is how heightWhile gets a loaded picker
  // when called without a state.
  const { allUnitsState = { status: "resolved", value: [ada!, bea!, cleo!, quay] } } = staged;
  const scanned: string[][] = [];
  const stage = stageWidget(testElement("unit-select", fields), {
    answer: value && answer("unit-select", "unit-select", value),
    services: {
      allUnitsState,
      flowUnitIds: { "unit-select": unitIds },
      barcodeScanForUnits: scans
        ? {
            // Notes the names on offer, then uses up the prepared results in order. One scan more
            // than prepared would resolve with undefined.
            async scan(units) {
              scanned.push(units.map(({ name }) => name));
              return scans.shift()!;
            },
            // Whatever its id, a type has a barcode lookup here, so the scanner's button appears
            // whenever a test passes scans.
            fetchUnitType: async (id) => ({
              ...{ id, name: "Crane", parents: [] },
              options: { lookup: [{ type: "barcode", target: "data", keyName: "code" }] },
            }),
          }
        : false,
    },
  });
  const { container } = await render(stage.widget);
  /** What shows as picked, and what the list invites to or holds. */
  const shown = () =>
    [...container.querySelectorAll("quelby-ellipsis")].map(({ textContent }) => textContent);
  return { container, shown, scanned, values: stage.values };
}

async function press(...names: string[]) {
  // The match is exact so that "Ada" does not also find "Remove Ada". The clicks wait for one
  // another, since a button may appear only after the one before it was pressed.
  for (const name of names) await page.getByRole("button", { name, exact: true }).click();
}

test("units are found by where they stand, each once, and keep the order in which they were picked", async () => {
  const { shown, values } = await show({ maxUnits: 2 });
  await press(invitation);
  expect(shown()).toEqual(["Ada", "Cleo", "Quay"]);
  // Bea is missing from the first list and comes up once Quay is opened, through the button named
  // "Quay 1".
  await press("Quay 1", "Bea", invitation, "Ada");
  // Two of two are picked, so the dropdown and its invitation are gone; they return when Bea is
  // removed.
  expect(shown()).toEqual(["Bea", "Ada"]);
  await press("Remove Bea");
  expect(shown()).toEqual(["Ada", invitation]);
  expect(values()).toEqual([[2], [2, 1], [1]]);
});

test("what is below stays in its place while the units are read", async () => {
  const heightWhile = async (allUnitsState?: PromiseState<Unit[]>) => {
    const { container } = await show({}, { allUnitsState });
    // Returns a function, not a number, so that the poll below can measure again until the heights
    // agree.
    return () => container.offsetHeight;
  };
  const whileClosed = await heightWhile();
  for (const state of [{ status: "not-triggered" }, { status: "in-progress", cancel: () => {} }] as const) {
    await expect.poll(await heightWhile(state)).toBe(whileClosed());
  }
});

test("one unit takes the place of another, and goes when it is picked again or cleared", async () => {
  const { values } = await show({ maxUnits: 1 });
  await press(invitation, "Ada");
  await press("Ada", "Cleo");
  await press("Clear", invitation, "Ada");
  await page.getByRole("button", { name: "Ada" }).click();
  // The click before opened the list; pressed then singles out the entry of the unit that is
  // already picked.
  await page.getByRole("button", { name: "Ada", pressed: true }).click();
  // Ada gives 1, Cleo replaces her with 3, Clear empties the answer, Ada gives 1 again, and
  // picking her a second time empties it.
  expect(values()).toEqual([[1], [3], [], [1], []]);
});

// Each row holds the limit, the picked id, the name shown and the button that removes it. Without
// a limit a pick has a remove button of its own; with a limit of one it stands in the dropdown,
// which has Clear. Unit 99 is not among the units at all, whereas Quay is known but cannot be
// chosen.
test.each<[number | undefined, number, string, string]>([
  [undefined, 99, "Unrecognised unit", "Remove Unrecognised unit"],
  [1, 99, "Unrecognised unit", "Clear"],
  [1, 9, "Quay", "Clear"],
])(
  "with at most %j, a picked unit %i that is no candidate shows as %j",
  async (maxUnits, id, name, remove) => {
    const { shown, values } = await show({ maxUnits }, { value: [id] });
    expect(shown()[0]).toBe(name);
    await press(remove);
    expect(values()).toEqual([[]]);
  },
);

test("where there is no unit to pick, people read that they need none", async () => {
  const staged: Staged = { value: "no-units-available", unitIds: [] };
  const warning = page.getByText("This answer is no longer required");
  await show({ required: true }, staged);
  await expect
    .element(page.getByRole("button", { name: invitation }))
    .toHaveAttribute("aria-disabled", "true");
  await expect.element(warning).toBeVisible();
  // This Clear belongs to the warning and only hides it; the answer stays as it was.
  await press("Clear");
  await expect.element(warning).not.toBeInTheDocument();
  await show({ required: false }, staged);
  await expect.element(warning).not.toBeInTheDocument();
});

test("a scanned unit is picked; one that is none of those can be tried again", async () => {
  // One result for each scan: the first press is cancelled, the second finds nothing, "Try again"
  // finds nothing either, and the press after "Close" finds Bea.
  const scans: UnitScanResult[] = [
    { type: "Cancelled" },
    { type: "NotFound" },
    { type: "NotFound" },
    { type: "Success", unit: bea! },
  ];
  const { values, scanned } = await show({}, { value: [1], scans });
  await press("Barcode", "Barcode", "Try again", "Close");
  await expect.element(page.getByText("No matches")).not.toBeInTheDocument();
  await press("Barcode");
  await expect.poll(values).toEqual([[1, 2]]);
  // Ada is picked from the start, so all four scans are offered just the other two.
  expect(scanned).toEqual(Array(4).fill(["Bea", "Cleo"]));
});

test.each([
  ["barcode", true],
  ["serial", false],
])("units of which one kind has a %s can be scanned: %j", async (type, canBeScanned) => {
  const lookup = [{ type, target: "data", keyName: "code" }];
  // The index serves as the type's id: type 0 is not found, type 1 has no options and type 2 has
  // the lookup. The result therefore hangs on type 2, and the two before it must not cause a
  // failure.
  const types = [
    undefined,
    { id: 1, name: "Quay", parents: [] },
    { id: 2, parents: [], options: { lookup } },
  ];
  const fetchUnitType = async (id: number) => types[id] as UnitType | undefined;
  expect(await haveBarcodes([0, 1, 2], fetchUnitType)).toBe(canBeScanned);
});
