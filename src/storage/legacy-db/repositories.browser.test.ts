/*
 * Runs the repository functions on an opened database, mostly by writing rows and reading them
 * back. The connection and the `log` mock are shared by all tests, so rows are cleared after each
 * test and recorded calls before it.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import type { Logger } from "../../base/log/logger.ts";
import { DB_open } from "../main-db/main-db.ts";
import { IDB_currentConnection } from "./connection.ts";
import { IDB_open } from "./open.ts";
import {
  IDB_calendarEventsDelete,
  IDB_calendarEventsReadAll,
  IDB_calendarEventsWrite,
  IDB_fileRead,
  IDB_fileWrite,
  IDB_formsReadAll,
  IDB_formsWriteKnownLocations,
  IDB_issuesReadAll,
  IDB_issuesWrite,
  IDB_languageOverridesReadAll,
  IDB_languageOverridesWrite,
  IDB_locationsWrite,
  IDB_reportsDelete,
  IDB_reportsWrite,
  IDB_workflowsDelete,
  IDB_workflowsReadMany,
  IDB_workflowsWrite,
} from "./repositories.ts";

const log = vi.fn();
const logger = { log } as unknown as Logger;
const workflow = (id: number) => ({ id, name: `Workflow ${id}`, type: "task" as const });

beforeEach(async () => {
  DB_open();
  await IDB_open();
  log.mockClear();
});

// The names come from the connection itself, so a store added to the schema is emptied too.
afterEach(async () => {
  for (const store of IDB_currentConnection!.objectStoreNames) await IDB_currentConnection!.clear(store);
});

// In the first case 3 is asked for twice and 9 is not stored: the rows come in key order, not in
// the order asked.
test.each([
  [
    [3, 1, 3, 9],
    [1, 3],
  ],
  [[1], [1]],
  [[9], []],
  [[], []],
])("of the workflows %j, those stored come once each and in order", async (asked, found) => {
  await IDB_workflowsWrite(logger, [workflow(1), workflow(2), workflow(3)]);
  expect((await IDB_workflowsReadMany(asked)).map(({ id }) => id)).toEqual(found);
});

// The keys run from 1 to 11999. Workflow 2 lies between two of them, so a plain range read would
// bring it in.
test("whoever asks for thousands of workflows gets no others", async () => {
  await IDB_workflowsWrite(logger, [workflow(1), workflow(2), workflow(3)]);
  const odd = Array.from({ length: 6000 }, (_, index) => 2 * index + 1);
  expect((await IDB_workflowsReadMany(odd)).map(({ id }) => id)).toEqual([1, 3]);
});

// The store has no key generator, so the second row fails, and the valid first one must not stay
// behind.
test("a list with a record that has no key is not stored by halves", async () => {
  await expect(IDB_issuesWrite([{ id: 1 }, {} as any])).rejects.toThrow();
  expect(await IDB_issuesReadAll()).toEqual([]);
});

// Deleting "5" leaves the number 5, and "6" matches nothing, so the number 6 stays.
test("number keys and text keys stay distinct", async () => {
  const event = { startDate: "", endDate: "", location: 1, template: 1 };
  await IDB_calendarEventsWrite([5, "5", 6].map((id) => ({ ...event, id })));
  await IDB_calendarEventsDelete(["5", "6"]);
  expect((await IDB_calendarEventsReadAll()).map(({ id }) => id)).toEqual([5, 6]);
});

// The number is not assumed to be 1, because clearing a store does not reset its key generator.
test("a file gets its number from the store", async () => {
  const fileId = await IDB_fileWrite({ fileName: "a.png" });
  expect(await IDB_fileRead(fileId)).toEqual({ fileId, fileName: "a.png" });
  expect(await IDB_fileRead(fileId + 1)).toBeUndefined();
});

// Location 2 is unknown, so [2, 1] becomes [1]. Form 2 is stored, but left out on reading.
test("forms keep the locations on the device, and those that the server deleted are left out", async () => {
  await IDB_locationsWrite([{ id: 1, locationId: 1 } as any]);
  await IDB_formsWriteKnownLocations(undefined);
  await IDB_formsWriteKnownLocations([
    { id: 1, questions: [], locations: [2, 1] },
    { id: 2, questions: [], locations: [], meta: { softDeleted: true } },
  ]);
  expect(await IDB_formsReadAll()).toEqual([{ id: 1, questions: [], locations: [1] }]);
});

test("texts are kept under their message keys", async () => {
  const texts = { "nav.home": "Start", "nav.back": "Return" };
  await IDB_languageOverridesWrite({});
  await IDB_languageOverridesWrite(texts);
  expect(await IDB_languageOverridesReadAll()).toEqual(texts);
});

// Empty report lists leave no entry, while an empty workflow deletion does.
test("writes of reports and workflows are logged", async () => {
  await IDB_reportsWrite(logger, []);
  await IDB_reportsDelete(logger, []);
  expect(log).not.toHaveBeenCalled();
  await IDB_workflowsDelete(logger, []);
  await IDB_reportsWrite(logger, [{ clientId: "a" }]);
  expect(log.mock.calls).toEqual([
    ["deleting workflows", { workflowIds: [] }],
    ["reports written to idb", { reportClientIds: ["a"] }],
  ]);
});
