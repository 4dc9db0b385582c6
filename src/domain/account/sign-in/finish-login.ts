import type { Bus } from "../../../base/bus.ts";
import { DS_setData } from "../../../base/store/data-store.ts";
import { DS_getData } from "../../../base/store/get-data.ts";
import type { User } from "../../../base/store/session-records.ts";
import { E2E_SyncSuccess } from "../../../base/window-events.ts";
import { Rout_beginAtHome } from "../../../router/home.ts";
import { keepToken } from "../../../session/kept-token.ts";
import { rememberServer } from "../../../session/known-servers.ts";
import { markSignedIn } from "../../../session/sign-in-mark.ts";
import { Auth_getStatus } from "../../../session/state.ts";
import { IDB_currentLegacyStore } from "../../../storage/legacy-db/legacy-store.ts";
import { store } from "../../../storage/legacy-state/state-store.ts";
import {
  Stor_accessTokenWrite,
  Stor_customerWrite,
  Stor_userWrite,
} from "../../../storage/local-storage/stored-values.ts";
import { DB_lookup } from "../../../storage/main-db/lookup.ts";
import { Sync_reset } from "../../../sync/ask.ts";
import { holdSession } from "../../../sync/session.ts";
import { Acti_initialise } from "../../visits/visit.ts";
import { Auth_checkInactivity } from "../inactivity.ts";
import { changeKeptWork, Devi_forgetRestoredData } from "../sync/device-data/saved-copies.ts";
import { Auth_subscribePushTopic } from "./push-topic.ts";

/** The end of every login: from here on the device remembers the sign-in. */
export async function Auth_finishLogin(user: User, bus: Bus): Promise<void> {
  const { accessToken, customer } = DS_getData();
  const session = holdSession();
  const goesOn = () => session.isCurrent() && Auth_getStatus() === "syncing";
  await rememberServer(customer!);
  // Before the rest: a tab that starts now would take a sign-in without its mark for one whose data was wiped. With
  // the mark the work that was given back is on the device as the person's own, however the app ends.
  await changeKeptWork(async () => {
    await markSignedIn(user, customer!);
    await Devi_forgetRestoredData(customer!.id, user.id);
  });
  await keepToken(accessToken!);
  if (!goesOn()) return;
  Stor_accessTokenWrite(accessToken);
  Stor_customerWrite(customer);
  Stor_userWrite(user);

  store.dispatch({ type: "SYNC_ALL" });
  await Acti_initialise(IDB_currentLegacyStore);
  await Rout_beginAtHome();
  Sync_reset(bus);
  await DB_lookup("lastActivity").set(new Date());
  void Auth_checkInactivity();
  await Auth_subscribePushTopic();

  if (!goesOn()) return;
  DS_setData("LoginComplete", () => ({ auth: { status: "complete" } }));
  E2E_SyncSuccess();
}
