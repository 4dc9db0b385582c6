import { sha256 } from "../../../base/util/sha256.ts";
import { Util_minute } from "../../../base/util/time.ts";
import { DeviceDB_lookup } from "../../../storage/device-db/device-db.ts";

const keys = { login: "awaitsLogin", "password-change": "awaitsPasswordChange" } as const;

type SignOnPage = keyof typeof keys;

/** Whoever takes longer on the page signs in once more. A page that was left must not vouch for a link of next week. */
const patience = 15 * Util_minute;

/** Remembers that the app itself opened the page: only then is its redirect acted on. */
export async function markOpened(page: SignOnPage): Promise<void> {
  await DeviceDB_lookup(keys[page]).set(new Date());
}

/** Whether the app has just opened the page. Each opening counts for one redirect. */
export async function takeOpenedMark(page: SignOnPage): Promise<boolean> {
  const mark = DeviceDB_lookup(keys[page]);
  const openedAt = await mark.get();
  if (!openedAt) return false;
  await mark.set(null);
  return Date.now() - Number(openedAt) < patience;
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
