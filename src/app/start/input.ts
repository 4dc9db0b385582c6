import { DS_setData } from "../../base/store/data-store.ts";
import { DB_lookup } from "../../storage/main-db/lookup.ts";
import { databasesDeclared } from "./milestones.ts";

/** Remembers when the person last did something, for the logout of who does nothing. */
export async function App_trackActivity(): Promise<void> {
  if (databasesDeclared.isReached) await DB_lookup("lastActivity").set(new Date());
}

export function App_onResize(): void {
  DS_setData("screenResize", () => ({ screenWidth: window.innerWidth }));
}
