/*
 * Measures how fast the search page answers typing among 200 and among 22,000 names. Each round
 * fills the device, and measure then works out the expected names with an index of its own, opens
 * the page and types the letters, first waiting for each result and then in quick succession. A
 * time ends when the page shows exactly the expected names. The slowest letter may take at most 10
 * times as long with 110 times the names.
 */
import { createElement } from "react";
import { flushSync } from "react-dom";
import { createRoot } from "react-dom/client";
import { test } from "vitest";
import { cdp } from "vitest/browser";
import { DS_setData } from "../src/base/store/data-store.ts";
import { NameIndex } from "../src/pages/search/parts/name-index.ts";
import { Srch_fetchSearchItems } from "../src/pages/search/parts/search-items.ts";
import { Srch_Page } from "../src/pages/search/search-page.tsx";
import { Shared_registerElements } from "../src/shared/register.ts";
import { DB_open, procedures } from "../src/storage/main-db/main-db.ts";
import { median, reportRatio, timed } from "./measure.ts";

const rounds = 7;
const letters = ["r", "r1", "r17", "r170", "r1704", "r17045"];
const kinds = ["Pump", "Pontoon", "Mobile crane", "Winch", "Power post", "Boat lift"];
/**
 * For example, 17045 leaves 5 when divided by 6 and becomes "Boat lift R17045".
 */
const nameOf = (id: number) => `${kinds[id % kinds.length]} R${String(id).padStart(5, "0")}`;

Shared_registerElements();
DB_open();
ENV.locationPreferenceOverride = "single";

/** A device with so many procedures and units, some of which have the letters in their names. */
async function fill(procedureCount: number, unitCount: number): Promise<void> {
  // Centred on 17,045, so that the longest text finds its unit in both sizes: 180 units run from
  // 16,955 to 17,134, and 20,000 from 7,045 to 27,044.
  const ids = Array.from({ length: unitCount }, (_, at) => 17_045 + (at - (unitCount >> 1)));
  DS_setData("SyncLanguage", () => ({
    activeUnitIds: new Set(ids),
    slugs: Object.fromEntries(ids.map((id) => [`unit${id}`, nameOf(id)])),
  }));
  // Writing alone would leave most of the 2,000 procedures of the long run in place for the next
  // short one.
  await procedures().clear();
  await procedures().bulkPut(
    Array.from({ length: procedureCount }, (_, id) => ({ id, name: `Round ${id}`, isAssigned: true })),
  );
}

/** Milliseconds until the page is open, from each letter to its last results, and from six quick ones. */
async function measure() {
  const index = new NameIndex(await Srch_fetchSearchItems());
  const expected = new Map<string, string>();
  for (const text of ["", ...letters]) {
    // If find reports more than once, the later results replace the earlier ones, so the last are
    // kept.
    await index.find(text, (found) => expected.set(text, found.map(({ name }) => name).join()));
  }
  const place = document.body.appendChild(document.createElement("div"));
  const root = createRoot(place);
  const shows = async (text: string) => {
    const names = () => [...place.querySelectorAll(".Srch_SearchResult_name")].map((row) => row.textContent);
    while (names().join() !== expected.get(text)) await nextTask();
    // Reading the height makes the browser do the layout now, within the measured time.
    void place.offsetHeight;
  };
  const type = (text: string) => {
    const input = place.querySelector("input")!;
    // React remembers the value set through the input's own property and would ignore the event as
    // no change. The setter of the prototype goes around that.
    Object.getOwnPropertyDescriptor(HTMLInputElement.prototype, "value")!.set!.call(input, text);
    input.dispatchEvent(new Event("input", { bubbles: true }));
  };
  const opening = await timed(async () => {
    flushSync(() => root.render(createElement(Srch_Page)));
    await shows("");
  });
  const each: number[] = [];
  for (const text of letters) {
    each.push(
      await timed(async () => {
        type(text);
        await shows(text);
      }),
    );
  }
  // Back to the empty text, so that the quick letters start from the same results as the single
  // ones did.
  type("");
  await shows("");
  const quick = await timed(async () => {
    for (const text of letters) {
      type(text);
      // Gives the page a turn between two letters, without waiting for results.
      await nextTask();
    }
    await shows(letters.at(-1)!);
  });
  root.unmount();
  place.remove();
  return { opening, each, quick };
}

type Run = Awaited<ReturnType<typeof measure>>;

const nextTask = () =>
  new Promise<void>((resolve) => {
    // A message comes as a task of its own, so other work gets its turn, and it avoids the minimum
    // delay that browsers give to nested timers.
    const { port1, port2 } = new MessageChannel();
    port1.onmessage = () => resolve();
    port2.postMessage(null);
  });

test("a letter finds its results about as fast among 22,000 names as among 200", async () => {
  const session = cdp() as any;
  await session.send("Emulation.setCPUThrottlingRate", { rate: 4 });
  const runs: Record<"short" | "long", Run[]> = { short: [], long: [] };
  for (let round = 0; round < rounds; round++) {
    await fill(20, 180);
    runs.short.push(await measure());
    await fill(2000, 20_000);
    runs.long.push(await measure());
  }
  await session.send("Emulation.setCPUThrottlingRate", { rate: 1 });
  // Takes the median of each letter over the rounds first and the largest of those after that, so
  // one slow round does not decide the result.
  const slowest = (list: Run[]) =>
    Math.max(...letters.map((_, at) => median(list.map(({ each }) => each[at]!))));
  const quick = (list: Run[]) => median(list.map((run) => run.quick));
  console.log("medians in ms", {
    short: letters.map((_, at) => median(runs.short.map(({ each }) => each[at]!))),
    long: letters.map((_, at) => median(runs.long.map(({ each }) => each[at]!))),
    opening: [runs.short, runs.long].map((list) => median(list.map(({ opening }) => opening))),
    quick: [quick(runs.short), quick(runs.long)],
  });
  reportRatio(
    "the slowest letter among 22,000 names against 200",
    slowest(runs.long) / slowest(runs.short),
    10,
  );
  // Finishing all six searches in turn could take up to six times the slowest one. The bound of 2
  // demands that letters typed over cost little.
  reportRatio("six quick letters against the slowest alone", quick(runs.long) / slowest(runs.long), 2);
});
