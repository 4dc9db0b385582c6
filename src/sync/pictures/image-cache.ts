import Dexie from "dexie";
import { fetchPatiently } from "../../api/fetch-patiently.ts";
import { HttpError } from "../../api/http-error.ts";
import { isOnlineForSync } from "../../api/is-online.ts";
import { Serv_isRefused, Serv_isTurnedDown } from "../../api/refusals.ts";
import { httpClient } from "../../api/service.ts";
import { type Patience, usualPatience, watchedPatience } from "../../api/silence.ts";
import { tabLocks } from "../../base/device/tab-locks.ts";
import { err } from "../../base/log/crash-report.ts";
import { cachedImages } from "../../storage/device-db/device-db.ts";
import { oneRunPerPerson } from "../one-run.ts";
import { holdSession, type SyncSession } from "../session.ts";
import { AwayServers } from "./away-servers.ts";
import { AppCore_fetchFileUrl } from "./fetch-file-url.ts";
import { missingImages } from "./missing-images.ts";
import { inTryOrder } from "./try-order.ts";

export {
  Imag_isAppImage,
  Imag_processFlowImageUrls,
  Imag_unitImageUrls,
  Imag_workflowImageUrls,
} from "./image-addresses.ts";

type CommonDeps = Parameters<typeof AppCore_fetchFileUrl>[0];

type Deps = {
  commonDeps: () => CommonDeps;
  /** A plain request, with none of the app's headers. */
  request: (address: string) => Promise<Response>;
  online: () => Promise<boolean>;
};

const depsWith = (patience: Patience) => (): CommonDeps => ({
  httpClient: { ...httpClient, getFile: (fileId, query) => httpClient.getFile(fileId, query, patience) },
  reportError: err,
});

/** No page waits for a picture before it shows something else in its place. */
const presentDeps = depsWith(usualPatience);

/** A sign-in or a sync may wait for every picture of a run. What it has asked the server itself may go first. */
const patienceInTurn: Patience = { ...watchedPatience, waitsInQueue: true };

const running = new Map<string, Promise<Blob>>();

/** How often each picture has failed since the app was started. */
const failures = new Map<string, number>();
const mostFailures = 5;
const failuresOf = (address: string) => failures.get(address) ?? 0;

/**
 * For all runs that one person may wait for: a sign-in brings the pictures of one workflow after another. When the next
 * person signs in, the servers may be back.
 */
let known: { session: SyncSession; away: AwayServers } | undefined;

/**
 * Downloads the pictures that are not on the device yet, one after another. One failure stays one failure. What a
 * broken line or the end of the app keeps back comes with a later sync.
 */
export async function Imag_cacheImages(
  addresses: readonly string[],
  deps: Partial<Deps> = {},
): Promise<void> {
  const session = holdSession();
  const wanted = [...new Set(addresses)].filter(Boolean);
  const cached = await findCached(wanted);
  const missing = wanted.filter((address) => !cached.has(address));
  if (missing.length === 0 || !session.isCurrent()) return;
  await missingImages.add(missing);
  if (!known?.session.isCurrent()) known = { session, away: new AwayServers() };
  await cacheInTurn(missing, session, known.away, deps);
}

/** Makes the task that tries again what did not come. */
export const missingImagesTask = (deps: Partial<Deps> = {}) =>
  oneRunPerPerson("Quelby pictures", async (session) => {
    const noted = await missingImages.get();
    const cached = await findCached(noted); // the app may have ended before it took them from the list
    await missingImages.remove(cached);
    const isToTry = (address: string) => !cached.has(address) && failuresOf(address) < mostFailures;
    const away = new AwayServers(); // they may be back
    await cacheInTurn(noted.filter(isToTry), session, away, deps);
    known = { session, away };
  });

/** For each regular sync. */
export const Imag_cacheMissingImages = missingImagesTask();

async function cacheInTurn(
  addresses: readonly string[],
  session: SyncSession,
  away: AwayServers,
  deps: Partial<Deps>,
): Promise<void> {
  const {
    commonDeps = depsWith(patienceInTurn),
    request = (address) => fetchPatiently(address, patienceInTurn),
    online = isOnlineForSync,
  } = deps;
  const settled = new Set<string>();
  const settle = (address: string) => {
    settled.add(address);
    away.noteAnswer(address);
  };
  for (const imageUrl of inTryOrder(addresses, failuresOf, away)) {
    if (!session.isCurrent()) return;
    // A page may wait longer for its picture than a sign-in or a sync can.
    if (running.has(imageUrl)) continue;
    try {
      await inOneTab(imageUrl, () => Imag_cacheImage(imageUrl, true, { commonDeps, request }));
      settle(imageUrl);
    } catch (error) {
      commonDeps().reportError(error, { extra: { imageUrl } });
      if (Serv_isRefused(error) && Serv_isTurnedDown(error)) {
        settle(imageUrl);
      } else if (error instanceof Dexie.DexieError) {
        // The device is full. What doesn't fit takes up the last room for a while, and the person's work needs that.
        for (const address of addresses) failures.set(address, mostFailures);
        break;
      } else if (await online()) {
        failures.set(imageUrl, failuresOf(imageUrl) + 1);
        away.noteFailure(imageUrl, error);
      } else {
        break; // without a line, nothing else comes either
      }
    }
  }
  for (const address of settled) away.forgive(address);
  if (session.isCurrent()) await missingImages.remove(settled);
}

/** Two tabs may have the same pictures to bring: the second one waits, and finds each on the device. */
function inOneTab(address: string, bring: () => Promise<unknown>): Promise<unknown> {
  return tabLocks()?.request(`Quelby picture ${address}`, bring) ?? bring();
}

/**
 * Downloads a picture and keeps it under its address. Gives nothing when it is there already. Callers that ask
 * for the same picture at the same time share one download.
 */
export async function Imag_cacheImage(
  address: string | null | undefined,
  skipCached = true,
  { commonDeps = presentDeps, request = fetchPatiently }: Partial<Deps> = {},
): Promise<Blob | undefined> {
  if (!address) return undefined;
  if (skipCached && !running.has(address) && (await isCached(address))) return undefined;
  let download = running.get(address);
  if (!download) {
    download = fetchAndKeep(address, { commonDeps, request }).finally(() => running.delete(address));
    running.set(address, download);
  }
  return download;
}

/** One question for all: thousands of them keep a device busy for seconds. */
async function findCached(addresses: readonly string[]): Promise<Set<string>> {
  return new Set(await cachedImages().where(":id").anyOf(addresses).primaryKeys());
}

async function isCached(address: string): Promise<boolean> {
  return (await cachedImages().where(":id").equals(address).count()) > 0;
}

async function fetchAndKeep(
  address: string,
  { commonDeps, request }: Pick<Deps, "commonDeps" | "request">,
): Promise<Blob> {
  const answer = await request((await AppCore_fetchFileUrl(commonDeps(), address)) ?? address);
  if (!answer.ok) throw new HttpError(answer.statusText, answer.status);
  const data = await answer.blob();
  // It may be the sign-in page of a Wi-Fi: once kept, it would stand in the picture's place for good.
  if (data.type.startsWith("text/html")) throw new HttpError("A web page came in place of the picture");
  await cachedImages().put({ data }, address);
  return data;
}
