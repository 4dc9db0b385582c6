import type { UserPrefs } from "../../base/store/session-records.ts";
import type { FlowContinuation } from "../rows/flow-report.ts";
import type { ActiveUnit } from "../rows/unit.ts";
import { changeRow } from "../transaction.ts";
import { DB_handle } from "./main-db.ts";
import { neverSynced, type SyncParams, type SyncParamsKey, syncParamsKeys } from "./sync-params.ts";

/** What is remembered under each key. */
type LookupValues = {
  procedureContentPageTab: "timeline" | "files";
  unitContentPageTab: "timeline" | "about" | "tasks" | "files";
  todoPageTab: "todo" | "done";
  homePage: "todo" | "search";
  lastActivity: Date;
  featureFlags: string[];
  flowContinuation: FlowContinuation;
  browserCameraDeviceIndex: number;
  slugs: Record<string, string>;
  /** Changes together with the store `units`, whose rows take a phone seconds to read when there are thousands. */
  activeUnits: ActiveUnit[];
  /** What the pages of a visit showed when a phone's camera was opened over them, each value by its name. */
  openCapture: { visitId: string; address: string; photos?: number[]; shown: Record<string, unknown> } | null;
  /** The person's preferences that the server has not taken yet; null when it has them all. */
  unsentPrefs: UserPrefs | null;
  /** The addresses of pictures that are still to come. */
  missingImages: string[];
  /** Texts that somebody has begun: each by the post that it is for, or by the comment that it is to change. */
  commentDrafts: Record<string, { text: object[]; sentAs?: string }>;
  /** Notes that somebody is writing, each by its location. */
  begunNotes: Record<number, string>;
};

const lookup = () => DB_handle().table("lookup");

export function DB_lookup<Key extends keyof LookupValues>(key: Key) {
  return {
    get: async (): Promise<LookupValues[Key] | undefined> => lookup().get(key),
    set: async (value: LookupValues[Key]): Promise<void> => {
      await lookup().put(value, key);
    },
    change: async (change: (value: LookupValues[Key] | undefined) => LookupValues[Key]): Promise<void> => {
      await changeRow(lookup(), key, change);
    },
  };
}

export function DB_syncParams(key: SyncParamsKey) {
  const set = async (value: SyncParams): Promise<void> => {
    await lookup().put(value, key);
  };
  return {
    get: async (): Promise<SyncParams> => (await lookup().get(key)) ?? neverSynced(),
    set,
    reset: () => set(neverSynced()),
  };
}

export async function DB_resetSyncParams(): Promise<void> {
  await Promise.all(syncParamsKeys.map((key) => DB_syncParams(key).reset()));
}
