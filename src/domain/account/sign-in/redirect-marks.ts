import { sha256 } from "../../../base/util/sha256.ts";
import { Util_minute } from "../../../base/util/time.ts";
import { DeviceDB_lookup } from "../../../storage/device-db/device-db.ts";

const keys = { login: "awaitsLogin", "password-change": "awaitsPasswordChange" } as const;

type SignOnPage = keyof typeof keys;

/**
 * How long the app expects people back from a page that it has opened. Whoever takes longer signs in once more: a page
 * that was left must not vouch for a link of next week.
 */
const patience = 15 * Util_minute;

/** Remembers that the app itself opened the page: only then is its redirect acted on. */
export async function markOpened(page: SignOnPage): Promise<void> {
  await changeOpenings(page, (openings) => [...openings, new Date()]);
}

/** Whether the app has just opened the page. Each opening counts for one redirect: two tabs may wait for theirs. */
export async function takeOpenedMark(page: SignOnPage): Promise<boolean> {
  let isExpected = false;
  await changeOpenings(page, (openings) => {
    isExpected = openings.length > 0;
    return openings.slice(0, -1);
  });
  return isExpected;
}

/** Whether the person may be about to come back from a page that the app has opened. */
export async function awaitsRedirect(): Promise<boolean> {
  const opened = await Promise.all(Object.values(keys).map((key) => DeviceDB_lookup(key).get()));
  return opened.some((openings) => recentOf(openings).length > 0);
}

function changeOpenings(page: SignOnPage, change: (recent: Date[]) => Date[]): Promise<void> {
  return DeviceDB_lookup(keys[page]).change((openings) => change(recentOf(openings)));
}

function recentOf(openings: Date | Date[] | null | undefined): Date[] {
  return [openings ?? []].flat().filter((time) => Date.now() - time.getTime() < patience);
}

const mostRemembered = 200;

/** False when somebody signed in with this token before: its address still stands in the browser's history. */
export async function takeToken(token: string): Promise<boolean> {
  const used = DeviceDB_lookup("usedTokens");
  const digest = sha256(token);
  const known = (await used.get()) ?? [];
  if (known.includes(digest)) return false;
  await used.set([...known, digest].slice(-mostRemembered));
  return true;
}
