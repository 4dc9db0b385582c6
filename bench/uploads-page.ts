/*
 * Sends files through the app's upload queue and, for comparison, by direct requests, and posts
 * the times to the server that delivered the page. The query string brings the token, the slug and
 * the kind of measurement. Signing in comes first, as it opens the databases; then each round
 * queues its files, times both ways and releases the group. A failure is posted as well, as an
 * error text, so that whoever waits for the result gets an answer either way.
 */
import { UploadApiClient } from "../src/api/upload-client.ts";
import { createLogger } from "../src/base/log/create-logger.ts";
import { DS_setData } from "../src/base/store/data-store.ts";
import { Util_sleep } from "../src/base/util/async.ts";
import { Util_newId } from "../src/base/util/new-id.ts";
import { deviceDBInitialise } from "../src/storage/device-db/device-db.ts";
import { DB_open } from "../src/storage/main-db/main-db.ts";
import { blobSaveAndUpload } from "../src/sync/uploads/intake.ts";
import { Uplo_processUploads, Uplo_sendNext } from "../src/sync/uploads/pass.ts";
import { Uplo_releaseGroups, uploadQueue } from "../src/sync/uploads/queue.ts";
import { answerOf } from "./bare-storage.ts";
import { timed } from "./measure.ts";

/** Milliseconds of each round. */
type Times = { queue: number[]; plain: number[] };
export type Measured = {
  file: Times & { mostParts: number };
  photos: Times;
  "photos while the server is away": Times;
  "photos over a line that breaks": Times;
};

const rounds = 6;
/**
 * The direct way reads chunks 0 to 19 of a file, so the device must have cut the 200 MB into
 * twenty. A missing chunk would end the run with an error, and a further one would stay unsent.
 */
const partCount = 20;
const { token = "", slug = "", what = "" } = Object.fromEntries(new URLSearchParams(location.search));
const photoCount = 100;
const client = new UploadApiClient("http://127.0.0.1:1330", token, slug);

/** Queues a file of 200 MB, and gives its id once the device has it. */
async function queueFile(): Promise<string> {
  // One call for random values gives at most 65,536 bytes, so a smaller piece is repeated: 4,000
  // times 50,000 bytes make 200,000,000.
  const piece = crypto.getRandomValues(new Uint8Array(50_000));
  const file = new Blob(Array(4000).fill(piece), { type: "application/pdf" });
  return (await blobSaveAndUpload("report", file, 1)).fileId;
}

/**
 * Resolves when the queue reports the wanted status for the file; further reports change nothing.
 * A file that does not get there leaves the promise pending.
 */
const reaches = (fileId: string, wanted: string) =>
  new Promise<void>((resolve) => {
    uploadQueue.subscribe(fileId, ({ status }) => status === wanted && resolve());
  });

/** From the first request until the queue says that the file is uploaded. */
const throughQueue = (fileId: string) =>
  timed(() => {
    // The pass is not awaited: the subscription is made in the same turn, and the status of the
    // file ends the time, not the end of the pass.
    void Uplo_processUploads();
    return reaches(fileId, "Uploaded");
  });

const ask = async (operation: string, body: object) =>
  (await client.request({ method: "POST", route: `/api/files/${operation}`, body })).body;

/** The same parts from the same table, as another file, each sent by a request with nothing in between. */
async function byPlainRequests(fileId: string): Promise<number> {
  // The clock starts only after the file is announced and all twenty addresses are known. The time
  // therefore covers just reading each part from the device and sending it, one after the other.
  const { fileName, extension, createdAt, fileSizeInBytes } = (await uploadQueue.getUpload(fileId))
    .fileUploadData;
  const other = { fileId: Util_newId() };
  await ask("meta", { ...other, fileName, extension, createdAt, fileSizeInBytes });
  const { uploadId } = await ask("multipartUpload/start", { ...other, mimeType: "application/pdf" });
  const addresses: string[] = [];
  for (let part = 1; part <= partCount; part++) {
    addresses.push((await ask("multipartUpload/generatePartUrl", { ...other, uploadId, part })).uploadUrl);
  }
  const database = await answerOf(indexedDB.open("DeviceDB"));
  const time = await timed(async () => {
    for (const [index, address] of addresses.entries()) {
      // Each part needs a transaction of its own, since IndexedDB ends a transaction that has no
      // request pending, and that happens during the fetch.
      const store = database.transaction("fileChunks").objectStore("fileChunks");
      // The table counts from 0 and the server from 1: the address for part 1 takes the chunk
      // whose key ends in 0.
      const { data } = await answerOf(store.get(`${fileId}-${index}`));
      await fetch(address, { method: "PUT", body: data });
    }
  });
  database.close();
  return time;
}

/** Queues photos of 1 MiB, and gives their ids once the device has them. */
async function queuePhotos(): Promise<string[]> {
  // 65,536 bytes are the most that one call fills; sixteen of them make 1,048,576 bytes, or 1 MiB.
  const photo = new Blob([crypto.getRandomValues(new Uint8Array(65_536))]);
  const blob = new Blob(Array(16).fill(photo), { type: "image/jpeg" });
  const fileIds: string[] = [];
  while (fileIds.length < photoCount) fileIds.push((await blobSaveAndUpload("report", blob, 1)).fileId);
  return fileIds;
}

/** As in the running app, which begins with the next one as soon as one is done. */
const photosThroughQueue = (fileIds: string[]) =>
  timedInTrouble(async () => {
    uploadQueue.subscribeToAll(Uplo_sendNext);
    void Uplo_processUploads();
    await Promise.all(fileIds.map((fileId) => reaches(fileId, "Uploaded")));
    // Ends the sending on news from the queue, so that it does not run into the direct requests
    // that are timed next.
    uploadQueue.unsubscribeToAll(Uplo_sendNext);
  });

/** Measures the work, after the server has begun its planned troubles anew, if it has any. */
async function timedInTrouble(work: () => Promise<unknown>): Promise<number> {
  // The request is awaited before the clock starts, so both ways meet the same troubles from their
  // beginning.
  await fetch("/begin");
  return timed(work);
}

/** The same requests, five photos at a time, with nothing in between. A photo that fails is tried again each second. */
async function photosByPlainRequests(): Promise<number> {
  // Five loops share this list. Taking an id off it happens in one step, so no two loops get the
  // same photo, and a loop ends when the list gives undefined.
  const waiting = Array.from({ length: photoCount }, Util_newId);
  const content = crypto.getRandomValues(new Uint8Array(65_536));
  const photo = await new Blob(Array(16).fill(content)).arrayBuffer();
  const send = async (fileId: string) => {
    const createdAt = new Date();
    const fileName = `${fileId}.jpeg`;
    await ask("meta", {
      fileId,
      fileName,
      extension: ".jpeg",
      createdAt,
      fileSizeInBytes: photo.byteLength,
    });
    const { uploadId } = await ask("multipartUpload/start", { fileId, mimeType: "image/jpeg" });
    const { uploadUrl } = await ask("multipartUpload/generatePartUrl", { fileId, uploadId, part: 1 });
    const { headers } = await fetch(uploadUrl, { method: "PUT", body: photo });
    await ask("multipartUpload/complete", { fileId, uploadId, eTags: [headers.get("etag")] });
  };
  // Turns a failure into false, so that the loop below can try again with the same id, from the
  // announcement on.
  const isSent = (fileId: string) =>
    send(fileId).then(
      () => true,
      () => false,
    );
  const sendOn = async () => {
    for (let fileId = waiting.pop(); fileId; fileId = waiting.pop()) {
      while (!(await isSent(fileId))) await Util_sleep(1000);
    }
  };
  return timedInTrouble(() => Promise.all(Array.from({ length: 5 }, sendOn)));
}

/** How many parts the page holds at most while it sends a file. */
async function mostPartsHeld(fileId: string): Promise<number> {
  // Weak references let the parts be collected while they are being counted; an ordinary list
  // would itself keep them all in memory.
  const parts: WeakRef<ArrayBuffer>[] = [];
  const { get } = IDBObjectStore.prototype;
  // Has to be a function and not an arrow, because the store is what it is called on. The
  // replacement stays in place afterwards, which is why this count comes after all timed rounds.
  IDBObjectStore.prototype.get = function (key) {
    const request = get.call(this, key);
    request.addEventListener("success", () => {
      if (this.name === "fileChunks") parts.push(new WeakRef(request.result.data));
    });
    return request;
  };
  let most = 0;
  const watch = setInterval(() => {
    // A weak reference goes empty only through a collection, so one is forced before each count.
    // The function exists because the browser is started with a flag that exposes it.
    (globalThis as any).gc();
    most = Math.max(most, parts.filter((part) => part.deref()).length);
  }, 5);
  await throughQueue(fileId);
  clearInterval(watch);
  return most;
}

/**
 * The group is the one under which the files and photos above are queued.
 */
const release = () => Uplo_releaseGroups(createLogger("bench"), ["report"]);

/**
 * Opens both databases and puts a completed login into the store, without asking the server for
 * one.
 */
function signIn(): void {
  DB_open();
  deviceDBInitialise();
  DS_setData("LoginComplete", () => ({
    accessToken: token,
    user: { id: 1 },
    customer: { id: 1, name: "local", domainName: "127.0.0.1", slug },
    auth: { status: "complete" },
  }));
}

async function measureFile(): Promise<Measured["file"]> {
  const times: Times = { queue: [], plain: [] };
  const ways = { queue: throughQueue, plain: byPlainRequests };
  for (let round = 0; round < rounds; round++) {
    const fileId = await queueFile();
    // Each way goes first in three of the six rounds, so neither gains from coming second. Both
    // work on the same file: the direct way reads its chunks from the device, even after the queue
    // has sent them, so the release has to wait for both.
    const order = round % 2 ? (["queue", "plain"] as const) : (["plain", "queue"] as const);
    for (const way of order) times[way].push(await ways[way](fileId));
    await release();
  }
  const mostParts = await mostPartsHeld(await queueFile());
  await release();
  return { ...times, mostParts };
}

async function measurePhotos(rounds: number): Promise<Times> {
  const times: Times = { queue: [], plain: [] };
  for (let round = 0; round < rounds; round++) {
    const fileIds = await queuePhotos();
    times.queue.push(await photosThroughQueue(fileIds));
    times.plain.push(await photosByPlainRequests());
    await release();
  }
  return times;
}

signIn();
/**
 * Photos without trouble get two rounds; with the server away or the line breaking there is just
 * one.
 */
const measured = what === "file" ? measureFile() : measurePhotos(what === "photos" ? 2 : 1);
const answer = await measured.catch((error) => ({
  error: String(error?.stack ?? error),
}));
await fetch("/measured", { method: "POST", body: JSON.stringify(answer) });
