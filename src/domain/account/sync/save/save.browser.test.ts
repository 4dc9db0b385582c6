/*
 * Tests what a sync does to rows of the older database: downloaded reports meet the device's own,
 * notes are taken or refused by the server, and entries go once their last day has passed. A test
 * writes rows, runs the one step that it is about and reads the rows back. The database is opened
 * once and not emptied in between, so the tests keep apart by using different stores.
 */
import { beforeAll, expect, test, vi } from "vitest";
import { openDatabases } from "../../../../../test/signed-in-device.ts";
import { QuietClientLogger } from "../../../../base/log/logger.ts";
import { IDB_currentLegacyStore } from "../../../../storage/legacy-db/legacy-store.ts";
import { Util_hasMetaNew } from "../../../../storage/legacy-db/meta-flags.ts";
import {
  IDB_formsReadAllIncludingDeleted,
  IDB_formsWrite,
  IDB_locationTimelineEventsReadAll,
  IDB_locationTimelineEventsWrite,
  IDB_reportsReadAll,
  IDB_reportsWrite,
  IDB_unitListsReadAll,
  IDB_unitListsWrite,
} from "../../../../storage/legacy-db/repositories.ts";
import type { LegacyReport } from "../../../../storage/rows/legacy-report.ts";
import { holdSession } from "../../../../sync/session.ts";
import { Sync_uploadTimelineEvents } from "../../../locations/upload-timeline-events.ts";
import { Rpts_sync } from "../../../visits/store-reports.ts";
import { Sync_purgeExpiredData } from "./expired-data.ts";

beforeAll(openDatabases);

test("a downloaded report takes the place of the device's own, but not of one that waits", async () => {
  const own = [
    { clientId: "sent", onlineId: 41, uploaded: true },
    { clientId: "answer lost", uploaded: false },
  ];
  await IDB_reportsWrite(new QuietClientLogger(), own as LegacyReport[]);
  await Rpts_sync([
    { id: 41, clientId: "sent", items: [{ notes: "ok" }, {}] },
    { id: 42, clientId: "answer lost" },
    { id: 43, clientId: "a colleague's" },
  ]);
  // The first two rows keep their places 1 and 2, matched by `clientId`, and the colleague's
  // report is added as 3. What an item came without is filled in: an empty list of images for the
  // first, an empty text for the second.
  expect(await IDB_reportsReadAll()).toMatchObject([
    { reportId: 1, clientId: "sent", uploaded: true, items: [{ images: [] }, { notes: "" }] },
    { reportId: 2, clientId: "answer lost", uploaded: false },
    { reportId: 3, clientId: "a colleague's", onlineId: 43, uploaded: true },
  ]);
});

test("a refused note stays new, the others of its location are sent", async () => {
  const note = (id: string) => ({ id, type: "text", item: id, date: "2026-01-01", meta: { new: true } });
  await IDB_locationTimelineEventsWrite([{ id: 7, events: [note("refused"), note("taken")] }]);
  const report = vi.fn();
  // Called from within `send`, this stands for a person who writes a note while the upload is
  // under way. It stores all three notes as new again, before the upload can mark the one that was
  // taken.
  const addLater = async () =>
    IDB_locationTimelineEventsWrite([{ id: 7, events: [note("later"), note("refused"), note("taken")] }]);
  await Sync_uploadTimelineEvents(IDB_currentLegacyStore!, holdSession(), Date.now(), {
    send: async (_: string, { item }: any): Promise<any> => {
      if (item === "refused") throw new Error("refused");
      await addLater();
    },
    syncTimelines: async () => {},
    report,
  });
  expect(report).toHaveBeenCalledOnce();
  const [timeline] = await IDB_locationTimelineEventsReadAll();
  // Only `taken` has lost its mark. `later` has to be there too: an upload that wrote back the
  // events as it read them at the start would wipe it out.
  expect(timeline!.events.filter(Util_hasMetaNew).map(({ id }) => id)).toEqual(["later", "refused"]);
});

test("what has passed its last day goes, and the next such day is remembered", async () => {
  const now = Date.parse("2020-01-01"); // at the server: the device's clock runs ahead
  // This makes `past` 2019-12-31, `soon` 2020-01-02 and `later` 2020-01-03, all as ISO strings.
  // One question below has a `Date` instead, since stored rows may hold either.
  const [past, soon, later] = [-1, 1, 2].map((days) => new Date(now + days * 86_400_000).toISOString());
  await IDB_unitListsWrite([
    { id: 1, units: [{ id: 1, endDate: past }, { id: 2, endDate: later }, { id: 3 }] },
    { id: 2, units: [{ id: 4, endDate: past }] },
  ]);
  const question = { type: "text", label: "Gauge" } as const;
  await IDB_formsWrite([
    {
      id: 1,
      locations: [],
      questions: [
        { ...question, id: 1, endDate: new Date(past!) },
        { ...question, id: 2, endDate: soon },
      ],
    },
    { id: 2, locations: [], questions: [{ ...question, id: 3, endDate: past }], meta: { softDeleted: true } },
  ]);
  const legacyStore = IDB_currentLegacyStore!;
  await Sync_purgeExpiredData(legacyStore, { response: {} }, now);
  const units = (await IDB_unitListsReadAll()).map((list) => list.units.map(({ id }) => id));
  const questions = (await IDB_formsReadAllIncludingDeleted()).map((form) =>
    form.questions.map(({ id }) => id),
  );
  // Unit 1 goes, unit 2 has time left, and unit 3 has no last day at all. List 2 loses its only
  // unit but stays as an empty list. Question 3 is past its day as well, yet it stays, because the
  // purge skips rows that are marked as softly deleted.
  expect({ units, questions }).toEqual({ units: [[2, 3], []], questions: [[2], [3]] });
  expect(legacyStore.getObj("nextDeletion")).toEqual({ unitListItem: later, formQuestion: soon });

  // Nothing is due, and nothing came in.
  await IDB_unitListsWrite([{ id: 1, units: [{ id: 1, endDate: past }] }]);
  // An empty list counts as nothing new, and both remembered days are still ahead of `now`. The
  // purge therefore returns before it reads any rows, and the unit that was just written with a
  // past day stays.
  await Sync_purgeExpiredData(legacyStore, { response: { unitLists: [] } }, now);
  expect((await IDB_unitListsReadAll())[0]!.units).toHaveLength(1);
  // A remembered day that has passed is enough to start the purge, even though nothing came in.
  legacyStore.setObj("nextDeletion", { unitListItem: past });
  await Sync_purgeExpiredData(legacyStore, { response: {} }, now);
  expect((await IDB_unitListsReadAll())[0]!.units).toHaveLength(0);
});
