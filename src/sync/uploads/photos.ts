import { Serv_send } from "../../api/server-methods.ts";
import { err } from "../../base/log/crash-report.ts";
import { Util_sleep, Util_taskQueue } from "../../base/util/async.ts";
import { Util_second } from "../../base/util/time.ts";
import { Auth_getStatus } from "../../session/state.ts";
import { flowReports, photos } from "../../storage/main-db/main-db.ts";
import { Rpts_openReportRead } from "../../storage/main-db/open-report.ts";
import { storePhoto } from "../../storage/main-db/store-photo.ts";
import type { PhotoRecord } from "../../storage/rows/photo.ts";
import { changeRow } from "../../storage/transaction.ts";
import { isServerThere } from "./server-there.ts";

/** Keeps a photo until it is sent. Gives its new file name. */
export async function Uplo_addPhoto(reportClientId: string | null, dataURI: string): Promise<string> {
  const fileName = await storePhoto(reportClientId, dataURI);
  void Uplo_uploadPhoto(fileName);
  return fileName;
}

type Send = (method: string, parameters: object) => Promise<unknown>;

export function sendPhoto({ fileName, dataURI, extension }: PhotoRecord, send: Send): Promise<unknown> {
  const file = dataURI.slice(dataURI.indexOf(",") + 1);
  return send("file.put", { fileName, file, type: extension });
}

type Deps = {
  online: () => Promise<boolean>;
  send: Send;
  sleep: typeof Util_sleep;
  reportError: typeof err;
};

/** A browser opens only a few connections to the server, and the rest of the app needs some, too. */
const inPlace = Util_taskQueue(2);

const isSignedIn = () => Auth_getStatus() === "complete";

/** Tries every ten seconds until the photo has reached the server. */
export async function Uplo_uploadPhoto(
  fileName: string,
  { online = isServerThere, send = Serv_send, sleep = Util_sleep, reportError = err }: Partial<Deps> = {},
): Promise<void> {
  while (!(await attempt())) await sleep(10 * Util_second);

  /** Gives whether nothing is left to do. */
  async function attempt(): Promise<boolean> {
    try {
      return isSignedIn() && (await online()) && (await inPlace(sendStored));
    } catch (error) {
      reportError(error, { extra: { fileName } });
      return false;
    }
  }

  async function sendStored(): Promise<boolean> {
    const photo = await photos().get(fileName);
    if (photo?.status !== "pendingUpload") return true;
    // The photo may have waited for its place, and another person be signing in: it would go with their token.
    if (!isSignedIn()) return false;
    await sendPhoto(photo, send);
    // The row is gone when the person has signed out, and must stay so.
    await changeRow(photos(), fileName, (stored) => stored && { ...stored, status: "uploaded" as const });
    return true;
  }
}

/** Goes on sending the photos that an earlier run of the app left. Call it once, at the start. */
export async function Uplo_resumePhotoUploads(): Promise<void> {
  const unsent = await photos().where({ status: "pendingUpload" }).primaryKeys();
  for (const fileName of unsent) void Uplo_uploadPhoto(fileName);
}

/** The names of the photos that open reports show. Reads keys only: the rows hold whole images. */
export async function photosOfOpenReports(): Promise<string[]> {
  const visit = await Rpts_openReportRead();
  const open = await flowReports().where({ status: "open" }).primaryKeys();
  return photos()
    .where("reportClientId")
    .anyOf(visit ? [visit.clientId, ...open] : open)
    .primaryKeys();
}

/** Deletes the photos that are sent and that no open report shows. */
export async function Uplo_prunePhotos(): Promise<void> {
  const shown = await photosOfOpenReports();
  const sent = await photos().where({ status: "uploaded" }).primaryKeys();
  await photos().bulkDelete(sent.filter((fileName) => !shown.includes(fileName)));
}
