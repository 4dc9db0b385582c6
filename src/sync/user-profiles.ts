/*
 * Fetches the changes to the profiles since the last sync and writes them to the device. The
 * incremental sync is handed the steps and runs them: `sync` asks the server, and `write` stores
 * what came back.
 */
import { Serv_send } from "../api/server-methods.ts";
import type { UserProfile } from "../base/store/session-records.ts";
import { DB_syncParams } from "../storage/main-db/lookup.ts";
import { userProfiles } from "../storage/main-db/main-db.ts";
import type { Without } from "../storage/rows/as-sent.ts";
import { Sync_incremental } from "./incremental.ts";
import { putRows } from "./put-rows.ts";

export type ProfileChanges = {
  /**
   * The server sends no isDeleted; it is added on writing.
   */
  profiles: Without<UserProfile, "isDeleted">[];
  deletedProfiles: number[];
  syncTime: Date;
};

/** Brings the colleagues' profiles up to date. Those of people who left stay, marked as deleted. */
export function User_syncProfiles({ incremental = Sync_incremental, send = Serv_send } = {}): Promise<void> {
  return incremental({
    params: DB_syncParams("syncParamsUserProfiles"),
    tables: ["userProfiles"],
    sync: async ({ lastSyncTime, teams }) => {
      // The epoch stands for no sync so far, and null then goes to the server in its place.
      const since = lastSyncTime.getTime() === 0 ? null : lastSyncTime.toISOString();
      const changes: ProfileChanges = await send("user.syncProfiles", { lastSyncTime: since });
      return { ...changes, teams };
    },
    write: async ({ profiles, deletedProfiles }) => {
      // Written before the deletions are marked, so an id in both lists ends up as deleted.
      await putRows(
        userProfiles(),
        profiles.map((profile) => ({ ...profile, isDeleted: false })),
      );
      // Changes only rows that exist; ids unknown to the device are passed over.
      await userProfiles().where("userId").anyOf(deletedProfiles).modify({ isDeleted: true });
    },
    // Removes every row, those marked as deleted included.
    clear: () => userProfiles().clear(),
  });
}
