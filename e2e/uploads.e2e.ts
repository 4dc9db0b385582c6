/*
 * Follows files from picking or queueing, through the pieces written on the device, to the parts
 * sent to storage, and breaks that path at chosen points. The tests script the server's answers,
 * move the page's clock to bring on the next round of uploads, and then compare the upload rows,
 * the stored pieces and the requests. The helpers leave files half sent or half written, so that
 * reloads, second tabs and time limits can be tried on them. Where both are used, the half-sent
 * file has to come first.
 */
import { writeFile } from "node:fs/promises";
import type { Page } from "@playwright/test";
import type { Workspace } from "../workspace/workspace.ts";
import { allowPhone } from "./phone.ts";
import { inApp, waitForStart } from "./running-app.ts";
import { openApp, people } from "./uploading.ts";
import { expect, test } from "./workspace.ts";

const mebibyte = 1024 * 1024;

const rows = (page: Page) => inApp(page, ({ device }) => device.uploads().toArray());
/**
 * Reads the keys alone, which consist of the file's id and the number of the piece, such as the id
 * followed by -0.
 */
const pieces = (page: Page) => inApp(page, ({ device }) => device.fileChunks().toCollection().primaryKeys());

/** Queues a file that is sent in two parts, at once. */
const queueFile = (page: Page) =>
  inApp(page, ({ blobSaveAndUpload }) =>
    blobSaveAndUpload("report", new Blob([new Uint8Array(150_000)], { type: "application/pdf" }), 1),
  );

/** Leaves a file as being sent: the first part gets no answer. */
async function sendWithoutAnswer(page: Page, workspace: Workspace) {
  workspace.answerNext("storage.putPart", { answer: "silent" });
  await queueFile(page);
  // Waits until the row counts 100,000 of the 150,000 bytes, so that callers start from a state
  // that holds still.
  await expect.poll(() => rows(page)).toMatchObject([{ bytesUploaded: 100_000 }]); // nothing moves from here on
}

/** Leaves another file as being written: its second piece never comes. */
async function queueEndlessFile(page: Page) {
  await inApp(page, ({ blobSaveAndUpload }) => {
    const { slice } = Blob.prototype;
    // The first piece starts at 0 and goes to the real slice. A later start gets an object whose
    // content never arrives, so the writing stops after one piece.
    Blob.prototype.slice = function (start, end) {
      return start ? ({ arrayBuffer: () => new Promise(() => {}) } as Blob) : slice.call(this, start, end);
    };
    const blob = new Blob([new Uint8Array(150_000)], { type: "application/pdf" });
    // Not awaited, since the writing can't end and the call into the page has to return.
    void blobSaveAndUpload("report", blob, 1);
  });
  // Three pieces are the two of the file that sendWithoutAnswer left and the first of this one, so
  // that helper must have run before.
  await expect.poll(() => pieces(page)).toHaveLength(3);
}

/** Lets the time pass, and waits for the end of the next round of uploads. */
async function passAfter(page: Page, seconds: number) {
  // The listener is set up before the clock moves and awaited afterwards. In the other order the
  // round could end unheard, and the wait would never finish.
  const end = page.evaluate(
    () => new Promise((resolve) => addEventListener("E2E_UploadsProcessed", resolve, { once: true })),
  );
  await page.clock.fastForward(seconds * 1000);
  await end;
}

/**
 * Turns the upload requests into short lines in the order they came, with the part's number where
 * there is one, as in "storage.putPart 2". Requests for a part's address are left out.
 */
const sent = ({ requests }: Workspace) =>
  requests
    .filter(({ operation }) => /FileMeta|MultipartUpload|putPart/.test(operation))
    .map(({ operation, params }) => [operation, params.part].filter(Boolean).join(" "));

test.describe("with the parts that the storage wants", () => {
  test.use({ env: { skipPrivacyPolicyPrompt: true } });

  test("sends a picked file in parts, without the session's token to the storage", async ({
    page,
    openWorkspace,
  }, testInfo) => {
    // Content that can be worked out from the position: byte 0 is 0, byte 1 is 7, and the pattern
    // moves up by one every 2048 bytes, so byte 2048 is 1.
    const content = Buffer.alloc(25 * mebibyte).map((_, index) => (index * 7 + (index >> 11)) & 255);
    const path = testInfo.outputPath("Ground plan.PDF");
    await writeFile(path, content);
    const workspace = openWorkspace({ people });
    await openApp(page, workspace);
    await page.context().unrouteAll(); // or the test tool copies each part that is sent
    const puts: Promise<Record<string, string>>[] = [];
    page.on("request", (request) => {
      // Keeps promises, because the full headers are known only later. They are awaited together
      // once the upload is done.
      if (request.method() === "PUT") puts.push(request.allHeaders());
    });

    const chooser = page.waitForEvent("filechooser");
    // The choice stays open until a file is set, so it is awaited only after that. Awaiting it
    // here would block the test.
    const picked = inApp(page, ({ Uplo_selectFile }) => Uplo_selectFile("report", [".pdf"], 1));
    await (await chooser).setFiles(path);
    const [file] = await picked;
    await expect.poll(() => rows(page), { timeout: 70_000 }).toMatchObject([{ status: "Uploaded" }]);

    expect(sent(workspace)).toEqual([
      "addFileMeta",
      "startMultipartUpload",
      "storage.putPart 1",
      "storage.putPart 2",
      "storage.putPart 3",
      "completeMultipartUpload",
    ]);
    const parts = workspace.requestsOf("storage.putPart");
    // 25 MiB are 26,214,400 bytes: two parts of 10 MiB and a last one with the remaining 5 MiB.
    expect(parts.map(({ body }) => body.length)).toEqual([10_485_760, 10_485_760, 5_242_880]);
    for (const headers of await Promise.all(puts)) expect(headers).not.toHaveProperty("authorization");
    const [completion] = workspace.requestsOf("completeMultipartUpload");
    // The completion names one tag for each part, with the quotes still around it.
    expect(completion?.body.eTags).toEqual([1, 2, 3].map(() => expect.stringMatching(/^".+"$/)));
    // The picked name ends in .PDF, and the row keeps the ending in small letters.
    expect(await rows(page)).toMatchObject([{ status: "Uploaded", fileUploadData: { extension: ".pdf" } }]);
    expect((await workspace.contents.read(file!.fileId))?.equals(content)).toBe(true);
  });
});

test("a file that is searched for long is sent, too", async ({ page, openWorkspace }, testInfo) => {
  const path = testInfo.outputPath("plan.pdf");
  await writeFile(path, "plan");
  const workspace = openWorkspace({ people });
  await openApp(page, workspace);
  // The test tool's own chooser would keep the dialog's input alive.
  const browser = await page.context().newCDPSession(page);
  await browser.send("Page.enable");
  await browser.send("Page.setInterceptFileChooserDialog", { enabled: true });
  // Waits for the dialog from before it is opened, as the event comes once and carries the node
  // that the file is set on.
  const opened = new Promise<number>((resolve) => {
    browser.once("Page.fileChooserOpened", ({ backendNodeId }) => resolve(backendNodeId!));
  });
  // The void lets the call return while the dialog is still open. Otherwise the test would wait
  // here for a file that it sets further down.
  await inApp(page, ({ Uplo_selectFile }) => void Uplo_selectFile("report", [".pdf"], 1));
  const backendNodeId = await opened;
  await page.requestGC(); // as browsers do every few seconds
  await browser.send("DOM.setFileInputFiles", { files: [path], backendNodeId });
  await expect.poll(() => rows(page)).toMatchObject([{ status: "Uploaded" }]);
});

test("starts again a minute after a refused part", async ({ page, openWorkspace }) => {
  const workspace = openWorkspace({ people });
  await openApp(page, workspace);
  // The empty script lets the first part through, so the refusal meets the second.
  workspace.answerNext("storage.putPart", {}, { status: 500 });
  await queueFile(page);
  await expect.poll(() => rows(page)).toMatchObject([{ status: "UploadPendingRetryUploadFile" }]);
  const [row] = await rows(page);
  expect(row).toMatchObject({ status: "UploadPendingRetryUploadFile", failCount: 1 });
  const wait = row!.nextRetry!.getTime() - (await page.evaluate(() => Date.now()));
  // The next try is set a minute after the failure. The lower limit leaves ten seconds for what
  // passes before the test reads the clock.
  expect(wait).toBeGreaterThan(50_000);
  expect(wait).toBeLessThanOrEqual(60_000);

  const first = sent(workspace);
  // Ten seconds bring a round that must leave the file alone. Sixty more take the clock past the
  // minute.
  await passAfter(page, 10);
  expect(sent(workspace)).toEqual(first);
  await passAfter(page, 60);
  // The second try skips the file's meta data, which the server already has, but begins a new
  // multipart upload and sends both parts again.
  expect(sent(workspace).slice(first.length)).toEqual([
    "startMultipartUpload",
    "storage.putPart 1",
    "storage.putPart 2",
    "completeMultipartUpload",
  ]);
  expect(await rows(page)).toMatchObject([{ status: "Uploaded" }]);
});

test("a file has arrived when the server has it, though its answer was lost", async ({
  page,
  openWorkspace,
}) => {
  const workspace = openWorkspace({ people });
  await openApp(page, workspace);
  workspace.answerNext("completeMultipartUpload", { answer: "lost" });
  await queueFile(page);
  // The server has completed the upload, but the device can't know that yet and notes one request
  // without an answer.
  await expect.poll(() => rows(page)).toMatchObject([{ unanswered: 1 }]);
  await page.clock.fastForward(10_000);
  await expect.poll(() => rows(page)).toMatchObject([{ status: "Uploaded" }]);
  expect(workspace.requestsOf("storage.putPart")).toHaveLength(2); // not sent again
});

test("a dozen photos go one after the other, while the clock stands still", async ({
  page,
  openWorkspace,
}) => {
  const workspace = openWorkspace({ people });
  await openApp(page, workspace);
  // With the clock stopped, timers in the page don't fire. The queue has to go from one file to
  // the next without waiting for one.
  await page.clock.pauseAt(await page.evaluate(() => Date.now() + 1000));
  const most = await inApp(page, async ({ blobSaveAndUpload, uploadQueue }) => {
    const sending = new Set<string>();
    let [done, most] = [0, 0];
    const allDone = new Promise<void>((resolve) => {
      // Subscribes before the files are queued, so that no change is missed. A file counts as
      // being sent from its meta data until it is uploaded, and the highest number at one time is
      // kept.
      uploadQueue.subscribeToAll(({ status, fileUploadData: { fileId } }) => {
        if (status === "UploadSendingFileMeta") sending.add(fileId);
        if (status === "Uploaded") sending.delete(fileId);
        most = Math.max(most, sending.size);
        if (status === "Uploaded" && ++done === 12) resolve();
      });
    });
    const photo = new Blob(["photo"], { type: "image/jpeg" });
    await Promise.all(Array.from({ length: 12 }, () => blobSaveAndUpload("report", photo, 1)));
    await allDone;
    return most;
  });
  // At most five of the twelve may be under way together.
  expect(most).toBeLessThanOrEqual(5);
  expect(workspace.requestsOf("addFileMeta")).toHaveLength(12);
});

test("a file that is removed while it is sent stays removed", async ({ page, openWorkspace }) => {
  const workspace = openWorkspace({ people });
  await openApp(page, workspace);
  // The slow answer keeps the part open for three seconds, so that the removal falls in the middle
  // of the upload.
  workspace.answerNext("storage.putPart", { delay: 3000 });
  await queueFile(page);
  await expect.poll(() => workspace.requestsOf("storage.putPart").length).toBe(1);
  await inApp(page, async ({ device, uploadQueue, createLogger }) => {
    const [fileId] = await device.uploads().toCollection().primaryKeys();
    await uploadQueue.cancelUpload(fileId!, createLogger("test"));
  });
  // The upload still runs to its completion on the server. Waiting for that shows that its end
  // doesn't overwrite the cancelled status.
  await expect.poll(() => workspace.requestsOf("completeMultipartUpload").length).toBe(1);
  expect(await rows(page)).toMatchObject([{ status: "UploadCancelled" }]);
});

test("a reload takes up what was being sent, and leaves nothing of what was being written", async ({
  page,
  openWorkspace,
}) => {
  const workspace = openWorkspace({ people });
  await openApp(page, workspace);
  await sendWithoutAnswer(page, workspace);
  // Cuts only the number at the end from the key, so an id that has hyphens of its own stays
  // whole.
  const [fileId] = (await pieces(page))[0]!.split(/-\d+$/);

  await queueEndlessFile(page);

  await page.reload();
  await waitForStart(page);
  // Only the file that was completely written keeps its two pieces. The other one's piece and row
  // are gone.
  expect(await pieces(page)).toEqual([`${fileId}-0`, `${fileId}-1`]);
  // The interruption doesn't count as a failure, so the next round, within ten seconds, may take
  // the file up without a longer wait.
  expect(await rows(page)).toMatchObject([{ status: "UploadPendingRetryUploadFile", failCount: 0 }]);
  await passAfter(page, 10);
  expect(await rows(page)).toMatchObject([{ status: "Uploaded" }]);
});

test("a second tab leaves alone what the first one sends and writes, until that is closed", async ({
  page,
  context,
  openWorkspace,
}) => {
  const workspace = openWorkspace({ people });
  await openApp(page, workspace);
  await sendWithoutAnswer(page, workspace);

  await queueEndlessFile(page);

  const second = await context.newPage();
  await second.goto("/");
  await waitForStart(second);
  await passAfter(second, 10);
  const statuses = async () => (await rows(second)).map(({ status }) => status).sort();
  // A full round in the second tab has changed neither row, because the first tab is still at work
  // on both.
  expect(await statuses()).toEqual(["UploadUploadingFile", "UploadWritingFileToDisk"]);
  await page.close();
  // The first rounds may come before the browser has let go of what the closed tab held.
  const statusesLater = async () => {
    await second.clock.fastForward(10_000);
    return statuses();
  };
  // One row is left: the half-sent file is taken over and sent, while the half-written one is
  // dropped.
  await expect.poll(statusesLater, { timeout: 30_000 }).toEqual(["Uploaded"]);
});

test("a part that stands still is given up after five minutes", async ({ page, openWorkspace }) => {
  const workspace = openWorkspace({ people });
  await openApp(page, workspace);
  await sendWithoutAnswer(page, workspace);
  await page.clock.fastForward(4 * 60_000);
  expect(await rows(page)).toMatchObject([{ status: "UploadUploadingFile" }]);
  // Together with the four minutes before, 5 minutes and 10 seconds have passed, just over the
  // limit.
  await page.clock.fastForward(70_000);
  await expect
    .poll(() => rows(page))
    .toMatchObject([{ status: "UploadPendingRetryUploadFile", unanswered: 1 }]);
});

test("a device writes the camera's file again that an earlier run left unwritten", async ({
  page,
  openWorkspace,
}) => {
  const workspace = openWorkspace({ people });
  await openApp(page, workspace);
  // With the server off, the file is written and queued but can't be uploaded before its row is
  // changed below.
  workspace.isOff = true;
  await queueFile(page);
  await expect.poll(() => rows(page)).toMatchObject([{ unanswered: 1 }]);
  // Puts the device back into the state of a run that ended while writing: no pieces, a row still
  // marked as being written, and the path of the camera's file to read from.
  await inApp(page, ({ device }) => {
    void device.fileChunks().clear();
    return device
      .uploads()
      .toCollection()
      .modify({ status: "UploadWritingFileToDisk", deviceFile: "file:///a.pdf" });
  });
  await allowPhone(page);
  // Takes effect with the next page load, so the reload below finds a device shell that gives this
  // file for whatever path it is asked.
  await page.addInitScript(() => {
    const file = new File([new Uint8Array(150_000)], "a.pdf");
    const resolveFile = async () => ({ file: async () => file, remove: async () => {} });
    Object.assign((globalThis as any).deviceShell, { resolveFile });
  });
  workspace.isOff = false;
  await page.reload();
  await expect.poll(() => rows(page)).toMatchObject([{ status: "Uploaded" }]);
  // The 150,000 bytes have been cut into two pieces again, which shows that the content came from
  // the device's file.
  expect(await pieces(page)).toHaveLength(2);
});
