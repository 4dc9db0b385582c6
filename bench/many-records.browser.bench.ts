/*
 * Measures how the time of two jobs, a sync that brings nothing new and a prune of sent reports,
 * grows when the records become ten times as many. Each test hands its job to compare, which runs
 * it by turns with the small and the large count and gives the ratio of the two medians;
 * reportRatio then fails the test when its bound is passed. Time that grows in step with the
 * records gives about 10, so the bounds of 12 and 15 leave some room above that. A job prepares
 * its own records and returns the milliseconds of the measured part alone.
 */
import { beforeAll, test, vi } from "vitest";
import { QuietClientLogger } from "../src/base/log/logger.ts";
import { DS_setData } from "../src/base/store/data-store.ts";
import { Loca_syncTimelines } from "../src/domain/locations/sync-timelines.ts";
import { Cale_sync } from "../src/domain/planner/calendar-sync.ts";
import { pruneReports } from "../src/domain/visits/prune-reports.ts";
import { IDB_connection } from "../src/storage/legacy-db/connection.ts";
import { IDB_currentLegacyStore } from "../src/storage/legacy-db/legacy-store.ts";
import { IDB_clear } from "../src/storage/legacy-db/raw.ts";
import { IDB_reportKeysReadAll, IDB_reportsWrite } from "../src/storage/legacy-db/repositories.ts";
import { openDatabases, setSignIn } from "../test/signed-in-device.ts";
import { median, reportRatio, timed } from "./measure.ts";

const rounds = 7;
/**
 * Ids begin at 1: a count of 3 calls row with 1, 2 and 3.
 */
const many = <Row>(count: number, row: (id: number) => Row) =>
  Array.from({ length: count }, (_, at) => row(at + 1));
const date = (day: number) => new Date(Date.UTC(2026, 0, day)).toISOString();

beforeAll(async () => {
  await openDatabases();
  setSignIn({ status: "complete" });
});

/**
 * Both tests share one data store, so each sets this preference before it measures.
 */
const isSingle = (single: boolean) =>
  DS_setData("ServerPreferencesFetched", () => ({ serverPrefs: { location: { single } } }));

/** The median of what the work takes with few records and with many. */
async function compare(name: string, few: number, many: number, work: (count: number) => Promise<number>) {
  const times = { few: [] as number[], many: [] as number[] };
  const silenced = vi.spyOn(console, "log").mockImplementation(() => {});
  await work(few); // not measured: the browser compiles the code
  for (let round = 0; round < rounds; round++) {
    times.few.push(await work(few));
    times.many.push(await work(many));
  }
  silenced.mockRestore();
  const medians = { few: median(times.few), many: median(times.many) };
  console.log(name, medians);
  return medians.many / medians.few;
}

test("a sync of many locations without news costs little more for each than one of some", async () => {
  isSingle(false);
  const ratio = await compare("sync without news", 500, 5000, async (count) => {
    // Emptied first, or a run with 500 locations would still find the 5,000 of the run before.
    for (const store of ["location_timeline_events", "calendar_events"]) {
      await IDB_clear(IDB_connection(), store);
    }
    // Times ten keeps the event ids apart: location 12 gets 121, 122 and 123, and location 13
    // starts at 131.
    const timelines = many(count, (location) => ({
      location,
      events: many(3, (at) => ({ id: location * 10 + at, type: "text", item: "All fine", date: date(at) })),
    }));
    const events = many(count, (id) => ({
      ...{ id, location: id, template: 3, author: { id: 1 } },
      ...{ startDate: date(5), endDate: date(5), createdDate: date(1) },
    }));
    const sync = async () => {
      const ids = timelines.map(({ location }) => location);
      // Each sync gets fresh copies, as from a server, so it cannot see by object identity that
      // nothing is new.
      const send = async (): Promise<any> => structuredClone({ timelines, events });
      await Loca_syncTimelines(IDB_currentLegacyStore!, [], ids, Date.now(), () => {}, { send });
      await Cale_sync({ online: async () => true, send });
    };
    // This sync fills the emptied stores and is not timed. The next one gets equal records, and
    // that is the one measured.
    await sync();
    return timed(sync);
  });
  reportRatio("a sync of 5,000 unchanged locations against 500", ratio, 12);
});

test("thousands of sent reports leave the device at once", async () => {
  isSingle(true);
  const ratio = await compare("prune", 200, 2000, async (count) => {
    const sent = many(count, (id) => ({
      clientId: `report ${id}`,
      onlineId: id,
      uploaded: true,
      answers: [],
    }));
    await IDB_reportsWrite(new QuietClientLogger(), sent);
    const time = await timed(pruneReports);
    // A prune that leaves reports behind would pass for a fast one. The check also ensures that
    // the next run starts without reports of this one.
    if ((await IDB_reportKeysReadAll()).length > 0) throw new Error("Not deleted");
    return time;
  });
  reportRatio("the prune of 2,000 sent reports against 200", ratio, 15);
});
