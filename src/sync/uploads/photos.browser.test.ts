import { beforeAll, beforeEach, expect, test, vi } from "vitest";
import { openDevice, signIn, signOut } from "../../../test/uploading-device.ts";
import { Auth_getStatus } from "../../session/state.ts";
import { flowReports, photos } from "../../storage/main-db/main-db.ts";
import type { PhotoRecord } from "../../storage/rows/photo.ts";
import { Uplo_addPhoto, Uplo_prunePhotos, Uplo_uploadPhoto } from "./photos.ts";

beforeAll(openDevice);
beforeEach(async () => {
  await photos().clear();
  signIn();
});

const picture = "data:image/jpeg;base64,AAEC";

/**
 * Writes the row directly, so that no upload starts by itself as it would with `Uplo_addPhoto`.
 * Fields in `own` win over the defaults.
 */
async function store(fileName: string, own: Partial<PhotoRecord> = {}) {
  const photo = {
    dataURI: picture,
    extension: "jpeg",
    status: "pendingUpload",
    reportClientId: null,
  } as const;
  await photos().put({ fileName, ...photo, ...own });
}
const statusOf = async (fileName: string) => (await photos().get(fileName))?.status;

test("keeps a photo under a new name", async () => {
  // `Uplo_addPhoto` starts the upload without waiting for it. Signed out, the first attempt ends
  // before it asks for a connection, so the row below is still `pendingUpload`.
  signOut(); // nothing is sent
  const fileName = await Uplo_addPhoto("report", picture);
  expect(fileName).toMatch(/^[\da-f-]{36}\.jpeg$/);
  expect(await photos().toArray()).toEqual([
    { fileName, dataURI: picture, extension: "jpeg", status: "pendingUpload", reportClientId: "report" },
  ]);
  await expect(Uplo_addPhoto("report", "file:///photo.jpeg")).rejects.toThrow("not an image");
});

test("tries until the server has the photo", async () => {
  await store("a.jpeg");
  const refusal = new Error("refused");
  // Three attempts follow: the first finds no connection and sends nothing, the second is refused,
  // the third succeeds. That makes two sends, two waits and one report, since a missing connection
  // is not an error.
  const online = vi.fn(async () => true).mockResolvedValueOnce(false);
  const send = vi.fn(async () => {}).mockRejectedValueOnce(refusal);
  const sleep = vi.fn(async () => {});
  const reportError = vi.fn();
  await Uplo_uploadPhoto("a.jpeg", { online, send, sleep, reportError });
  expect(send.mock.calls).toEqual([
    ["file.put", { fileName: "a.jpeg", file: "AAEC", type: "jpeg" }],
    ["file.put", { fileName: "a.jpeg", file: "AAEC", type: "jpeg" }],
  ]);
  expect(reportError.mock.calls).toEqual([[refusal, { extra: { fileName: "a.jpeg" } }]]);
  expect(sleep.mock.calls).toEqual([[10_000], [10_000]]);
  expect(await statusOf("a.jpeg")).toBe("uploaded");
});

test("photos that wait for a connection ask for it together, and report nothing", async () => {
  const names = ["a.jpeg", "b.jpeg"];
  for (const name of names) await store(name);
  const ask = vi.spyOn(XMLHttpRequest.prototype, "send").mockImplementation(async function (
    this: XMLHttpRequest,
  ) {
    // The current call is already counted, so 1 means the first request. Its failure sends both
    // loops into their wait, and both then share the second request, which makes two in all rather
    // than four.
    if (ask.mock.calls.length === 1) {
      await photos().clear(); // so that the next answer is the last
      this.onerror!({} as ProgressEvent);
    } else {
      Object.defineProperty(this, "status", { value: 200 });
      this.onload!({} as ProgressEvent);
    }
  });
  const reported = vi.spyOn(console, "error");
  await Promise.all(names.map((name) => Uplo_uploadPhoto(name, { sleep: async () => {} })));
  expect(ask).toHaveBeenCalledTimes(2);
  expect(reported).not.toHaveBeenCalled();
  ask.mockRestore();
  reported.mockRestore();
});

test("a day's photos leave room for everything else that goes to the server", async () => {
  const names = ["a.jpeg", "b.jpeg", "c.jpeg", "d.jpeg", "e.jpeg"];
  for (const name of names) await store(name);
  // Holds the photos between the start and the end of their `send`; the largest size it reaches
  // shows how many went at once.
  const underWay = new Set<string>();
  const most: number[] = [];
  const send = vi.fn(async (_method: string, parameters: object) => {
    const { fileName } = parameters as PhotoRecord;
    underWay.add(fileName);
    most.push(underWay.size);
    await photos().count(); // as good as any other wait
    underWay.delete(fileName);
    // A refused photo must give its place back. If it kept it, two refusals would use up both
    // places and the rest would never go.
    if (send.mock.calls.length <= 2) throw new Error("refused");
  });
  const use = { send, online: async () => true, sleep: async () => {}, reportError: () => {} };
  await Promise.all(names.map((name) => Uplo_uploadPhoto(name, use)));
  expect(Math.max(...most)).toBe(2);
  expect(await photos().where({ status: "uploaded" }).count()).toBe(names.length);
});

test("sends nothing with the token of a person who is signing in, and brings nothing into their database", async () => {
  await store("a.jpeg");
  signOut();
  // The first attempt stops at the sign-in check, without a call here. The second gets this answer
  // but finds the person signed out before sending, and the third sends: two calls of `online`,
  // one of `send`.
  const online = vi
    .fn(async () => true)
    .mockImplementationOnce(async () => {
      expect(Auth_getStatus()).toBe("complete");
      signOut(); // while the answer is on its way
      return true;
    });
  const sleep = async () => signIn();
  const send = vi.fn(async () => {
    expect(Auth_getStatus()).toBe("complete");
    // The row vanishes while the photo is on its way, and marking it as uploaded must not bring it
    // back.
    await photos().clear();
  });
  const reportError = vi.fn();
  await Uplo_uploadPhoto("a.jpeg", { online, send, sleep, reportError });
  // An expectation that fails inside `online` or `send` is caught by the loop and handed to
  // `reportError`, so the 0 covers those checks, too.
  expect([online, send, reportError].map(({ mock }) => mock.calls.length)).toEqual([2, 1, 0]);
  expect(await photos().count()).toBe(0);
});

test("deletes sent photos that no open report shows", async () => {
  await flowReports().bulkPut([
    { id: "open", status: "open" },
    { id: "done", status: "completed" },
  ] as any[]);
  const uploaded = { status: "uploaded" } as const;
  await store("of an open report", { ...uploaded, reportClientId: "open" });
  await store("of a finished report", { ...uploaded, reportClientId: "done" });
  await store("of no report", uploaded);
  // Its report is finished, yet it stays: only rows with the status `uploaded` can be deleted.
  await store("unsent", { reportClientId: "done" });
  await Uplo_prunePhotos();
  expect(await photos().toCollection().primaryKeys()).toEqual(["of an open report", "unsent"]);
});
