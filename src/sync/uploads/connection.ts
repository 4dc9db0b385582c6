import { Util_sleep } from "../../base/util/async.ts";
import { Util_second } from "../../base/util/time.ts";
import { Auth_getStatus } from "../../session/state.ts";
import { uploads } from "../../storage/device-db/device-db.ts";
import type { UploadRecord } from "../../storage/rows/upload.ts";
import { changeRow } from "../../storage/transaction.ts";
import { isServerThere } from "./server-there.ts";

// An attempt that nobody answered says nothing of its file. While nobody answers at all, no other file begins: each
// would fail the same way.

let search: Promise<void> | undefined;

export const isSearching = () => search !== undefined;

/** Resolves once the server answers. If it did not at first, the files that waited for it may go again at once. */
export function findServer({ online = isServerThere, sleep = Util_sleep } = {}): Promise<void> {
  // Whoever signs in next finds out anew.
  const isOver = async () => Auth_getStatus() !== "complete" || (await online());
  const look = async () => {
    if (await isOver()) return;
    do await sleep(5 * Util_second);
    while (!(await isOver()));
    await endWaits();
  };
  search ??= look().finally(() => {
    search = undefined;
  });
  return search;
}

/** They stand behind what has waited for longer, or one large file would take every short spell of a network. */
async function endWaits(): Promise<void> {
  const justNow = new Date(Date.now() - 1);
  const isWaiting = ({ unanswered, nextRetry }: UploadRecord) => !!unanswered && !!nextRetry;
  for (const fileId of await uploads().filter(isWaiting).primaryKeys()) {
    await changeRow(uploads(), fileId, (stored) =>
      stored && isWaiting(stored) ? { ...stored, unanswered: undefined, nextRetry: justNow } : undefined,
    );
  }
}
