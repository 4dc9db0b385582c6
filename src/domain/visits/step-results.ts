import { IDB_connection } from "../../storage/legacy-db/connection.ts";
import { IDB_transaction, type Transaction } from "../../storage/legacy-db/raw.ts";
import { Rpts_openReportRead } from "../../storage/main-db/open-report.ts";
import type { OpenReport } from "../../storage/rows/open-report.ts";
import { ActivityStore } from "./visit-store.ts";

/**
 * Changes what the steps of the visit on show have left, in one transaction. Once that visit is over nothing changes:
 * another tab may have ended it and begun the next, whose steps have the same ids.
 */
export async function changeStepResults(
  storeNames: string[],
  change: (transaction: Transaction<"readwrite">, visit: OpenReport | undefined) => Promise<void>,
): Promise<void> {
  const visitId = ActivityStore.get().visitId;
  const visit = await Rpts_openReportRead(); // in another database: a transaction would not wait for it
  if (visit?.clientId !== visitId) return;
  await IDB_transaction(IDB_connection(), storeNames, "readwrite", async (transaction) => {
    if (ActivityStore.get().visitId === visitId) await change(transaction, visit);
  });
}
