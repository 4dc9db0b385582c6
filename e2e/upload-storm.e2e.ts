/*
 * Sends files of random content through a server that fails in random ways, and compares hashes to
 * see that what the device held has arrived unchanged. Each round adds files, scripts trouble for
 * the upload requests, moves the clock and sometimes reloads the page. Trouble stops after as many
 * rounds as there are files, and the loop goes on until each remaining upload is done. A second
 * test keeps the server off for three days and measures how soon the photos follow.
 */
import { createHash } from "node:crypto";
import type { Page } from "@playwright/test";
import { randomFrom } from "../test/random.ts";
import type { Script } from "../workspace/requests.ts";
import { Uploads } from "../workspace/uploads.ts";
import { inApp, waitForStart } from "./running-app.ts";
import { openApp, people } from "./uploading.ts";
import { expect, test } from "./workspace.ts";

// STORM_FILES=100 STORM_SEED=7 npx playwright test upload-storm
const fileCount = Number(process.env.STORM_FILES ?? 15);
/**
 * The seed decides sizes, troubles and reloads, and is logged so that a run's choices can be made
 * again. The bytes in the files come from the browser's crypto and differ each time.
 */
const seed = Number(process.env.STORM_SEED ?? Date.now() % 1_000_000);

const minute = 60_000;
const day = 24 * 60 * minute;

const states = (page: Page) =>
  inApp(page, async ({ device }) =>
    (await device.uploads().toArray()).map(({ status, fileUploadData }) => ({
      status,
      id: fileUploadData.fileId,
    })),
  );

/**
 * True when no file is being written or sent, so also when there are no files or when they wait
 * for another try.
 */
const isAtRest = async (page: Page) =>
  !(await states(page)).some(({ status }) =>
    ["UploadWritingFileToDisk", "UploadSendingFileMeta", "UploadUploadingFile"].includes(status),
  );

/** Queues a file of random content, and gives its id and a hash of what is in it. */
const saveFile = (page: Page, size: number): Promise<[id: string, hash: string]> =>
  inApp(
    page,
    async ({ blobSaveAndUpload }, length) => {
      const bytes = new Uint8Array(length);
      // One call of getRandomValues fills at most 65,536 bytes. A file of 300,000 bytes takes five
      // calls, the last for the remaining 37,856, and an empty one takes none.
      for (let at = 0; at < bytes.length; at += 65536) crypto.getRandomValues(bytes.subarray(at, at + 65536));
      const hash = new Uint8Array(await crypto.subtle.digest("SHA-256", bytes));
      const file = new Blob([bytes], { type: "application/pdf" });
      const { fileId } = await blobSaveAndUpload("report", file, 1);
      return [fileId, Array.from(hash, (byte) => byte.toString(16).padStart(2, "0")).join("")];
    },
    size,
  );

test("every file that the device holds reaches the server through a storm", async ({
  page,
  openWorkspace,
}) => {
  test.setTimeout(60_000 + fileCount * 5_000);
  console.log(`Storm with STORM_SEED=${seed}, ${fileCount} files`);
  const { number: roll, happens } = randomFrom(seed);
  const workspace = openWorkspace({ people });
  await openApp(page, workspace);

  // The limits add up: half of the answers are normal, 15% are errors, 10% broken, 10% lost, 3%
  // silent, and the last 12% late by up to 300 ms. A roll of 0.7, for example, gives a broken
  // answer.
  const trouble = (): Script => {
    const kind = roll();
    if (kind < 0.5) return {};
    if (kind < 0.65) return { status: 500 };
    if (kind < 0.75) return { answer: "broken" };
    if (kind < 0.85) return { answer: "lost" };
    if (kind < 0.88) return { answer: "silent" };
    return { delay: roll() * 300 };
  };
  const operations = [
    "addFileMeta",
    "startMultipartUpload",
    "generateUploadPartUrl",
    "storage.putPart",
    "completeMultipartUpload",
  ];
  const hashes = new Map<string, string>();
  const onDevice = new Set<string>();
  // Remembers files whose writing is over. A reload may drop a file that is still being written,
  // so only the ones noted here must reach the server.
  const noteWritten = async () => {
    for (const { id, status } of await states(page)) {
      if (!/WritingFile|WriteToDisk|Invalid/.test(status)) onDevice.add(id);
    }
  };

  let isOver = false;
  for (let round = 0; !isOver; round++) {
    // Adds up to five files a round, so the usual 15 are queued within three rounds. The first one
    // is empty, to cover that size in every storm.
    for (let added = 0; added < 5 && hashes.size < fileCount; added++) {
      const size = happens(0.05) ? 300_000 : Math.floor(roll() * 10_000);
      hashes.set(...(await saveFile(page, hashes.size === 0 ? 0 : size)));
    }
    const isStormy = round < fileCount;
    if (isStormy) for (const operation of operations) workspace.answerNext(operation, trouble(), trouble());
    // Fresh upload state makes the server forget what was begun, so the device has to start those
    // files again.
    if (isStormy && happens(0.1)) workspace.uploads = new Uploads();
    await page.clock.fastForward(10_000 + roll() * 10 * minute);
    // Looks at most 40 times, 20 ms apart, and often fewer. The round may therefore end in the
    // middle of an upload, which is where a reload tells most.
    const looks = roll() * 40;
    for (let look = 0; look < looks && !(await isAtRest(page)); look++) await page.waitForTimeout(20);
    await noteWritten();
    if (isStormy && happens(0.15)) {
      await page.reload();
      await waitForStart(page);
    }
    // Rounds go on without trouble after the storm, until all files have been queued and no upload
    // row is left in another status.
    isOver = hashes.size === fileCount && (await states(page)).every(({ status }) => status === "Uploaded");
  }

  const { files } = workspace.tables;
  for (const id of onDevice) {
    const content = (await workspace.contents.read(id)) ?? "";
    // A soft check names each file that differs instead of stopping at the first.
    expect.soft(createHash("sha256").update(content).digest("hex"), id).toBe(hashes.get(id));
  }
  // Guards against an empty success: with 15 files, at least eight must have been written for the
  // comparison to count.
  expect(onDevice.size).toBeGreaterThan(fileCount / 2);
  expect(files.all().filter(({ fileId }) => !hashes.has(fileId))).toEqual([]);
  // The pieces stay on the device until their group is released, after which none may be left.
  await inApp(page, ({ Uplo_releaseGroups, createLogger }) =>
    Uplo_releaseGroups(createLogger("test"), ["report"]),
  );
  expect(await inApp(page, ({ device }) => device.fileChunks().count())).toBe(0);
  // The server has refused parts of uploads that it was made to forget.
  for (const request of workspace.requests) request.scripted = true;
});

test("photos outlast three days without a connection, and go soon after", async ({ page, openWorkspace }) => {
  test.slow();
  const workspace = openWorkspace({ people });
  await openApp(page, workspace);
  workspace.isOff = true;
  await inApp(page, async ({ blobSaveAndUpload, Uplo_addPhoto }) => {
    for (let photo = 0; photo < 10; photo++) {
      await blobSaveAndUpload("report", new Blob([`photo ${photo}`], { type: "image/jpeg" }), 1);
    }
    await Uplo_addPhoto("visit", "data:image/jpeg;base64,AAEC");
  });
  // Each file has to come to rest first, so that the days pass over files that wait and not over
  // ones being written.
  await expect.poll(() => isAtRest(page)).toBe(true);
  const pings = () => workspace.requestsOf("ping").length;
  for (let passed = 0; passed < 3; passed++) {
    const before = pings();
    await page.clock.fastForward(day);
    // A new ping after each day shows that the app still looks for the server.
    await expect.poll(pings).toBeGreaterThan(before);
  }

  workspace.isOff = false;
  const now = () => page.evaluate(() => Date.now());
  const back = await now();
  // Each look moves the clock five seconds on. The eleven files are the ten blobs and the one
  // added with Uplo_addPhoto, and they have to arrive within five minutes of the page's own time.
  await expect
    .poll(async () => {
      await page.clock.fastForward(5_000);
      return workspace.tables.files.all().filter(({ status }) => status === "complete").length;
    })
    .toBe(11);
  expect((await now()) - back).toBeLessThan(5 * minute);
});
