import { DeviceDB_lookup } from "../../storage/device-db/device-db.ts";

const keys = { login: "awaitsLogin", "password-change": "awaitsPasswordChange" } as const;

type SignOnPage = keyof typeof keys;

/** Remembers that the app itself opened the page: only then is its redirect acted on. */
export async function markOpened(page: SignOnPage): Promise<void> {
  await DeviceDB_lookup(keys[page]).set(true);
}

/** Whether the app opened the page. Each opening counts for one redirect. */
export async function takeOpenedMark(page: SignOnPage): Promise<boolean> {
  const mark = DeviceDB_lookup(keys[page]);
  if (!(await mark.get())) return false;
  await mark.set(false);
  return true;
}
