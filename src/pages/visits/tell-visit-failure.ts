import { tellFailure } from "../../app-core/ui/tell-failure.ts";
import { err } from "../../base/log/crash-report.ts";
import { ActivityStore } from "../../domain/visits/visit-store.ts";

/** Like `tellFailure`, for work on a visit. Once that is discarded, nobody misses what could not be saved for it. */
export function tellVisitFailure(
  action: () => Promise<unknown>,
  visitId = ActivityStore.get().visitId,
): Promise<void> {
  return tellFailure(async () => {
    try {
      await action();
    } catch (error) {
      if (ActivityStore.get().visitId === visitId) throw error;
      err(error);
    }
  });
}
