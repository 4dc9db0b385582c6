import { DS_setData } from "../../base/store/data-store.ts";
import { Util_debounce } from "../../base/util/async.ts";
import { DB_lookup } from "../../storage/main-db/lookup.ts";
import { DB_isWiped } from "../../storage/main-db/main-db.ts";
import { databasesDeclared } from "./milestones.ts";

/** The keyboard on a phone's screen sends no keys, and touches on it do not reach the page: only the text does. */
const signsOfLife = ["mousedown", "touchstart", "keypress", "input"];

export function followActivity(): void {
  const track = Util_debounce(400, App_trackActivity);
  for (const sign of signsOfLife) window.addEventListener(sign, track, { passive: true });
}

/** Remembers when the person last did something, for the logout of who does nothing. */
export async function App_trackActivity(): Promise<void> {
  if (databasesDeclared.isReached && !DB_isWiped()) await DB_lookup("lastActivity").set(new Date());
}

export function App_onResize(): void {
  DS_setData("screenResize", () => ({ screenWidth: window.innerWidth }));
}
