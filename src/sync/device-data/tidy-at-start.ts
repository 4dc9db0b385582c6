import { Auth_getStatus } from "../../auth/state.ts";
import { simpleError } from "../../shell/log/crash-report.ts";
import { DS_getData } from "../../shell/store/data-store.ts";
import { Devi_forgetRestoredData } from "./recover-in-progress-data.ts";
import { Devi_discardSavedCopies } from "./saved-copies.ts";

/** The app may have ended in the middle of a sign-out, or right after a sign-in. */
export async function Devi_tidyAtStart(): Promise<void> {
  await Devi_discardSavedCopies().catch(simpleError);
  const { customer, user } = DS_getData();
  if (Auth_getStatus() === "complete") await Devi_forgetRestoredData(customer!.id, user!.id);
}
