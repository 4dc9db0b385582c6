import { Util_unixTime } from "../base/util/date-value.ts";
import type { LegacyStore } from "../storage/legacy-db/legacy-store.ts";

/** The server's time up to which the device has everything of one kind; 0 asks for all of it. */
type Stamp = {
  since: number;
  /** Does nothing when somebody set the time meanwhile: they want everything anew. */
  moveTo(time: number): void;
};

export function readStamp(legacyStore: LegacyStore, name: "sync" | "timeline"): Stamp {
  const read = () => legacyStore.getlastDBupdate(name).value;
  const since = read();
  const updates = legacyStore.countUpdates(name);
  return {
    since,
    moveTo(time) {
      const isUntouched = read() === since && legacyStore.countUpdates(name) === updates;
      if (isUntouched) legacyStore.setlastDBupdate(name, Util_unixTime(time));
    },
  };
}
