import type { Customer, User } from "../../../base/store/session-records.ts";
import type { Owner } from "../../../session/kept-credentials.ts";
import { readDataOwner } from "../../../session/sign-in-mark.ts";
import type { WorkOwner } from "../../../session/work-owner.ts";
import { Devi_saveCompletedData } from "../sync/device-data/save-completed-data.ts";
import { Devi_saveInProgressData } from "../sync/device-data/save-in-progress-data.ts";
import { Devi_discardSavedCopies, idsOf } from "../sync/device-data/saved-copies.ts";

/** A customer without a readable id is nobody's again. */
export function isSameSignIn(previous: WorkOwner | null, user: User, customer: Customer): boolean {
  return (
    previous !== null &&
    customer.id !== null &&
    previous.user.id === user.id &&
    previous.customer.id === customer.id
  );
}

/**
 * Copies the work of whoever was here before to the device's own database, and gives who that was. After a sudden end
 * soon after a sign-in, only the data's own mark tells it.
 */
export async function keepWorkOf(previous: WorkOwner | null): Promise<Owner | null> {
  const owner = previous ?? (await readDataOwner());
  if (!owner) return null;
  try {
    await Devi_saveInProgressData(owner);
    await Devi_saveCompletedData(owner);
    return idsOf(owner);
  } catch (error) {
    await Devi_discardSavedCopies();
    throw error;
  }
}
