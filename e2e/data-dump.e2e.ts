/*
 * Checks that a dump too large for one request reaches the server in ordered pieces, equals the
 * file that can be downloaded, and can be loaded on another device. The first device is filled
 * with large reports, and the pieces it sends are joined and parsed. The joined text is then given
 * to a second device, where somebody else is signed in.
 */
import { readFile } from "node:fs/promises";
import type { Page } from "@playwright/test";
import { inApp, openPath, sync, waitForStart } from "./running-app.ts";
import { expect, signIn, test } from "./workspace.ts";

const people = [
  { id: 1, name: "Ann Lee" },
  { id: 2, name: "Ben Okafor" },
];
const count = 12;

/** Twenty megabytes in all. The smileys take two code units, so that some piece ends within one. */
const writeLargeReports = (page: Page) =>
  inApp(
    page,
    ({ legacy, createLogger }, count) => {
      // Three code units, or five bytes in UTF-8, repeated 350,000 times: 1.75 MB a report, and 21
      // MB for twelve.
      const notes = "a😀".repeat(350_000);
      const reports = Array.from({ length: count }, (_, id) => ({
        clientId: `report ${id}`,
        uploaded: true,
        notes,
      }));
      return legacy.IDB_reportsWrite(createLogger("test"), reports);
    },
    count,
  );

const reportIds = (page: Page) =>
  inApp(page, async ({ legacy }) => (await legacy.IDB_reportsReadAll()).map(({ clientId }) => clientId));

test("support gets a large dump whole, and can take it into another device", async ({
  page,
  openWorkspace,
  openDevice,
}) => {
  test.setTimeout(300_000);
  const workspace = openWorkspace({ people, features: ["debug.dump.chunkIndex"] });
  await signIn(page, workspace, "Ann Lee");
  await writeLargeReports(page);
  await openPath(page, "/settings");
  await page.getByRole("button", { name: "Powered by" }).click();
  const pieces = () => workspace.requestsOf("debug.dump").map(({ body }) => body);
  const places = [0, 1, 2, 3];
  const twice = [...places, ...places]; // the visits alone, then everything
  const patiently = { timeout: 120_000 }; // on a busy machine
  // The whole list is compared, so a missing, repeated or misplaced piece fails: 0 to 3 must come
  // twice, in order.
  await expect.poll(() => pieces().map(({ chunkIndex }) => chunkIndex), patiently).toEqual(twice);
  const texts = pieces().map((piece) => piece.dump.string);
  // Drops the four pieces of the first dump. The others are parts of one JSON text and can be
  // parsed only once joined.
  const string = texts.slice(places.length).join("");
  const dump = JSON.parse(string);
  expect(dump.tables.reports).toHaveLength(count);
  // The key of the open session must not travel with the dump.
  expect(string).not.toContain([...workspace.sessions.keys()][0]);

  await openPath(page, "/settings/troubleshooting");
  // Listening starts before the click, as the event could otherwise pass unnoticed.
  const downloading = page.waitForEvent("download");
  await page.getByRole("button", { name: "Create debug file" }).click();
  const download = await downloading;
  expect(download.suggestedFilename()).toBe("Quelby-Log.json");
  const file = JSON.parse(await readFile(await download.path(), "utf8"));
  expect(file.tables).toEqual(dump.tables);

  const supportDevice = await openDevice();
  await signIn(supportDevice, workspace, "Ben Okafor");
  const choosing = supportDevice.waitForEvent("filechooser");
  // Not awaited yet, because it waits for the file that is chosen below.
  const loaded = supportDevice.evaluate(() => (window as any).loadDataDump());
  const buffer = Buffer.from(JSON.stringify({ string }));
  await (await choosing).setFiles({ name: "dump.json", mimeType: "application/json", buffer });
  await loaded;
  await supportDevice.reload();
  await waitForStart(supportDevice);
  // After loading, the device takes itself for that of the dump's owner.
  expect(await supportDevice.evaluate(() => (window as any).DS_getData().user.name)).toBe("Ann Lee");
  // The sync brings the record of whoever is really signed in.
  await sync(supportDevice);
  await supportDevice.reload();
  await waitForStart(supportDevice);
  // The sync replaces the user's record but leaves the loaded reports in place.
  expect(await reportIds(supportDevice)).toHaveLength(count);
  expect(await supportDevice.evaluate(() => (window as any).DS_getData().user.name)).toBe("Ben Okafor");
});
