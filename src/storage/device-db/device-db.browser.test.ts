import { expect, test } from "vitest";
import { Util_day } from "../../shell/util/time.ts";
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

const upload = (ageInDays: number) => ({
  fileUploadData: { createdAt: new Date(Date.now() - ageInDays * Util_day), fileSizeInBytes: 1 },
});

test("a database of version 1 takes its rows over from an old main database", async () => {
  const oldMain = declareDatabase(
    "Quelby",
    mainVersions.filter(({ version }) => version <= 32),
  );
  await oldMain.table("uploads").put(upload(6), "new");
  await oldMain.table("fileChunks").put({ data: new Uint8Array([1]).buffer }, "new-0");
  await oldMain.table("cachedImages").put({ data: new Blob(["picture"]) }, "https://host/picture");
  oldMain.close();
  const oldDevice = declareDatabase("DeviceDB", deviceVersions.slice(0, 1));
  await oldDevice.table("deviceInProgressData").bulkAdd([
    { type: "flowReport", value: { uploadState: "uploaded" } },
    { type: "activityReport", value: {} },
  ]);
  oldDevice.close();

  DB_open();
  deviceDBInitialise();
  expect(await uploads().toCollection().primaryKeys()).toEqual(["new"]);
  expect((await fileChunks().get("new-0"))?.data).toEqual(new Uint8Array([1]).buffer);
  expect(await (await cachedImages().get("https://host/picture"))?.data.text()).toBe("picture");
  expect((await deviceInProgressData().toArray()).map(({ value }) => value)).toEqual([
    { uploadState: "pendingUpload" },
    {},
  ]);
  expect(await DB_handle().table("uploads").count()).toBe(1);
});

test.each([
  ['{"on":true,"timeInMins":7}', { on: true, timeInMins: 7 }],
  ["{", undefined],
])("a new database takes the setting %s over from local storage", async (text, settings) => {
  await uploads().db.delete();
  localStorage.setItem("inactivitySettings", text);
  deviceDBInitialise();
  expect(await DeviceDB_lookup("inactivitySettings").get()).toEqual(settings);
  expect(localStorage.getItem("inactivitySettings")).toBeNull();
});
