/*
 * Times four things a person does in a report that asks for a unit: opening the list, filtering it
 * by text, picking an option and tapping another question. One unit type has 100 units and another
 * has 5,000, both stored on the same device, so the rounds differ only in the type that the
 * question asks for. The two sizes take turns, and each of the four medians for the large type is
 * set against that for the small one.
 */
import { test, vi } from "vitest";
import { cdp } from "vitest/browser";
import { openDeviceWithRound } from "../src/domain/reports/test-reports.ts";
import { storeUnits } from "../src/domain/workflows/unit-sync.ts";
import { section, step } from "../src/engine/test-flow.ts";
import { Shared_registerElements } from "../src/shared/register.ts";
import { IDB_unitTypesWrite } from "../src/storage/legacy-db/repositories.ts";
import { median, reportRatio } from "./measure.ts";
import { showNewReport, shown } from "./shown-report.ts";

// React's development build compares all units before and after each drawing, to report to `console.timeStamp`. The
// built app does not.
vi.hoisted(() => Object.assign(console, { timeStamp: undefined }));

const rounds = 11;
const sites = 10;

/** Cranes of that type; every tenth stands in one of ten sites. */
async function storeCranes(type: number, count: number): Promise<void> {
  // Each type has a range of 10,000 ids to itself: type 21 starts at 210,000 and type 22 at
  // 220,000. Cranes and sites together must fit in it, or the types would overwrite each other's
  // units.
  const first = type * 10_000;
  const unit = (id: number, own: object) => ({
    ...{ kind: "KnownUnit" as const, id, data: {}, isDeleted: false, parents: [], children: [] },
    ...(own as { type: number; name: string }),
  });
  // For type 21 with 100 cranes, crane 30 stands in site 210,000 + 100 + 3 = 210,103, while crane
  // 31 has no parent. The remainder spreads the cranes evenly: one for each site among 100, fifty
  // among 5,000.
  const siteOf = (at: number) => (at % 10 ? [] : [first + count + ((at / 10) % sites)]);
  const cranes = Array.from({ length: count }, (_, at) =>
    unit(first + at, { type, name: `Crane ${at}`, parents: siteOf(at) }),
  );
  const places = Array.from({ length: sites }, (_, at) => {
    const id = first + count + at;
    // The link is stored on both ends. The children are derived from the parents of the cranes, so
    // the two ends cannot disagree.
    const children = cranes
      .filter(({ parents }) => (parents as number[]).includes(id))
      .map((crane) => crane.id);
    return unit(id, { type: 99, name: `Site ${at}`, children });
  });
  await storeUnits([...cranes, ...places]);
}

const find = (selector: string) => document.querySelector<HTMLElement>(selector);
const inList = (name: string) => find(`.AppCore__ui__SearchableDropdown__${name}`);

/**
 * Runs the act, waits until the condition gives something truthy, and adds one frame so that the
 * painting counts too.
 */
async function timeToShow(act: () => void, isShown: () => unknown): Promise<number> {
  const start = performance.now();
  act();
  await shown(isShown);
  await new Promise(requestAnimationFrame);
  return performance.now() - start;
}

/**
 * React remembers the last value through a setter it puts on the field itself. Calling the setter
 * of the prototype goes round that, so React sees a difference when the input event arrives; after
 * a plain assignment it would ignore the event.
 */
function type(text: string): void {
  const field = inList("searchBox") as HTMLInputElement;
  Object.getOwnPropertyDescriptor(HTMLInputElement.prototype, "value")!.set!.call(field, text);
  field.dispatchEvent(new Event("input", { bubbles: true }));
}

/**
 * Shows a new report and goes through the four steps in order, each building on the state the one
 * before has left. Closing the report at the end lets the next round begin with nothing chosen.
 */
async function pickFrom(unitType: number) {
  const close = await showNewReport(
    section("root", [
      step("only", [
        { id: "crane", type: "unit-select", label: "Cranes", unitTypes: [unitType] },
        { id: "gate", type: "yes-no", label: "Is the gate closed?" },
      ]),
    ]),
  );
  const frame = await shown(() => inList("selectedLabel"));
  const opening = await timeToShow(
    () => frame.click(),
    () => inList("tree"),
  );
  // Filtering is over only when the tree has gone and an option is there, so a state halfway
  // between does not stop the clock.
  const filtering = await timeToShow(
    () => type("crane"),
    () => !inList("tree") && inList("option"),
  );
  const picking = await timeToShow(
    () => inList("option")!.click(),
    () => find(".AppCore__ui__SelectedOption"),
  );
  // This question has nothing to do with cranes. Its time shows whether a large number of units
  // slows down the rest of the step.
  const yes = find("#element-dom-id-gate button")!;
  const tap = await timeToShow(
    () => yes.click(),
    () => yes.ariaPressed === "true",
  );
  close();
  return { opening, filtering, picking, tap };
}

test("5,000 units to pick from are about as quick as 100", async () => {
  vi.spyOn(console, "log").mockImplementation(() => {});
  Shared_registerElements();
  await openDeviceWithRound();
  const crane = { name: "Crane", parents: [99] };
  await IDB_unitTypesWrite([
    { id: 99, name: "Site", parents: [] },
    { id: 21, ...crane },
    { id: 22, ...crane },
  ]);
  // Both sizes are stored before the first round, so the small type is also measured with the
  // large one in the database.
  await storeCranes(21, 100);
  await storeCranes(22, 5000);
  await cdp().send("Emulation.setCPUThrottlingRate", { rate: 4 });
  const few: Awaited<ReturnType<typeof pickFrom>>[] = [];
  const many: typeof few = [];
  // Taking turns spreads any slow drift of the machine over both sizes.
  for (let round = 0; round < rounds; round++) {
    few.push(await pickFrom(21));
    many.push(await pickFrom(22));
  }
  await cdp().send("Emulation.setCPUThrottlingRate", { rate: 1 });
  vi.restoreAllMocks();
  for (const key of ["opening", "filtering", "picking", "tap"] as const) {
    // The order of the array decides the names: the median of the few becomes short, that of the
    // many long.
    const [short, long] = [few, many].map((times) => median(times.map((time) => time[key])));
    console.log("medians in ms", { [key]: { short, long } });
    reportRatio(`${key} with 5,000 units against 100`, long! / short!, 2);
  }
});
