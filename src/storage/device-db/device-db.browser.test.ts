/*
 * Checks in a real browser what the device database takes over from older storage. The first test
 * writes databases as they were at earlier versions, closes them, and lets the current
 * declarations upgrade them. The second deletes the device database, so that a new one is created
 * and takes its setting from local storage.
 */
import { expect, test } from "vitest";
import { Util_day } from "../../base/util/time.ts";
import { declareDatabase } from "../declare-database.ts";
import { DB_handle, DB_open } from "../main-db/main-db.ts";
import { mainVersions } from "../main-db/versions.ts";
import {
  cachedImages,
  DeviceDB_lookup,
  deviceDBInitialise,
  deviceInProgressData,
  fileChunks,
  uploads,
} from "./device-db.ts";
import { deviceVersions } from "./versions.ts";

/**
 * Ages of 6 and 8 days lie on either side of the 7 days after which `deleteStaleUploads` removes
 * an upload.
 */
const upload = (fileId: string, ageInDays: number) => ({
  fileUploadData: { fileId, createdAt: new Date(Date.now() - ageInDays * Util_day), fileSizeInBytes: 1 },
});

test("a database of version 1 takes its rows over from an old main database", async () => {
  const oldMain = declareDatabase(
    "Quelby",
    mainVersions.filter(({ version }) => version <= 32),
  );
  await oldMain.table("uploads").bulkPut([upload("new", 6), upload("stale", 8)], ["new", "stale"]);
  const chunk = { data: new Uint8Array([1]).buffer };
  await oldMain.table("fileChunks").bulkPut([chunk, chunk], ["new-0", "stale-0"]);
  await oldMain.table("cachedImages").put({ data: new Blob(["picture"]) }, "https://host/picture");
  oldMain.close();
  // The first step alone gives a database of version 1, so steps 2 to 6 still have to run on it.
  const oldDevice = declareDatabase("DeviceDB", deviceVersions.slice(0, 1));
  await oldDevice.table("deviceInProgressData").bulkAdd([
    { type: "flowReport", value: { uploadState: "uploaded" } },
    { type: "activityReport", value: {} },
  ]);
  oldDevice.close();

  // The device upgrade reads its rows through `DB_handle`, so the main database comes first.
  DB_open();
  deviceDBInitialise();
  // This first query opens the database and so runs the upgrade: step 2 copies both uploads, step
  // 4 deletes "stale" and its piece.
  expect(await uploads().toCollection().primaryKeys()).toEqual(["new"]);
  expect(await fileChunks().toCollection().primaryKeys()).toEqual(["new-0"]);
  expect(await fileChunks().get("new-0")).toEqual(chunk);
  expect(await (await cachedImages().get("https://host/picture"))?.data.text()).toBe("picture");
  expect(await deviceInProgressData().toArray()).toMatchObject([
    { value: { uploadState: "pendingUpload" } },
    { type: "activityReport" },
  ]);
  // The rows were copied, not moved: the main database still has both.
  expect(await DB_handle().table("uploads").count()).toBe(2);
});

test.each([
  ['{"on":true,"timeInMins":7}', { on: true, timeInMins: 7 }],
  ["{", undefined],
])("a new database takes the setting %s over from local storage", async (text, settings) => {
  // Needs the `deviceDBInitialise` of an earlier test, without which `uploads()` throws. Only a
  // newly created database fires "populate".
  await uploads().db.delete();
  localStorage.setItem("inactivitySettings", text);
  deviceDBInitialise();
  expect(await DeviceDB_lookup("inactivitySettings").get()).toEqual(settings);
  // The text is removed before it is parsed, so it is gone even for "{", which cannot be parsed.
  expect(localStorage.getItem("inactivitySettings")).toBeNull();
});
