import { fetchPatiently } from "../../api/fetch-patiently.ts";
import { HttpError } from "../../api/http-error.ts";
import { httpClient } from "../../api/service.ts";
import { usualPatience } from "../../api/silence.ts";
import { err } from "../../base/log/crash-report.ts";
import { cachedImages } from "../../storage/device-db/device-db.ts";
import { AppCore_fetchFileUrl } from "./fetch-file-url.ts";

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
};

/** No page waits for a picture before it shows something else in its place. */
const getFile: typeof httpClient.getFile = (fileId, query) =>
  httpClient.getFile(fileId, query, usualPatience);

const presentDeps = (): CommonDeps => ({ httpClient: { ...httpClient, getFile }, reportError: err });

const running = new Map<string, Promise<Blob>>();

/** Downloads the pictures that are not on the device yet, one after another. One failure stays one failure. */
export async function Imag_cacheImages(
  addresses: readonly string[],
  deps: Partial<Deps> = {},
): Promise<void> {
  const { commonDeps = presentDeps } = deps;
  const wanted = [...new Set(addresses)].filter(Boolean);
  const cached = new Set(await cachedImages().where(":id").anyOf(wanted).primaryKeys());
  for (const imageUrl of wanted.filter((address) => !cached.has(address))) {
    try {
      await Imag_cacheImage(imageUrl, false, deps);
    } catch (error) {
      commonDeps().reportError(error, { extra: { imageUrl } });
    }
  }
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

async function isCached(address: string): Promise<boolean> {
  return (await cachedImages().where(":id").equals(address).count()) > 0;
}

async function fetchAndKeep(address: string, { commonDeps, request }: Deps): Promise<Blob> {
  const answer = await request((await AppCore_fetchFileUrl(commonDeps(), address)) ?? address);
  if (!answer.ok) throw new HttpError(answer.statusText, answer.status);
  const data = await answer.blob();
  // It may be the sign-in page of a Wi-Fi: once kept, it would stand in the picture's place for good.
  if (data.type.startsWith("text/html")) throw new HttpError("A web page came in place of the picture");
  await cachedImages().put({ data }, address);
  return data;
}
