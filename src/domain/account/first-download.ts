/*
 * Downloads and stores a workspace from time zero. The feature flags come first; then the main
 * lists and the forms are requested while the preferences are fetched, and these decide between
 * posts and to-dos for a single location, or timelines and the calendar. The storing jobs run side
 * by side and share the one sync.v2 answer, with the forms waiting for the locations. The session
 * held at the start is checked after waits, so that the download stops once the person has
 * changed.
 */
import { Serv_send } from "../../api/server-methods.ts";
import { Cust_applyTheme } from "../../app-core/theme.ts";
import { Cust_isSingleLocationMode } from "../../base/config/preferences.ts";
import type { ServerPrefs } from "../../base/config/server-prefs.ts";
import type { Logger } from "../../base/log/logger.ts";
import { DS_setData } from "../../base/store/data-store.ts";
import { Util_retry } from "../../base/util/async.ts";
import { I18N_syncLanguage } from "../../i18n/server-language.ts";
import { IDB_currentLegacyStore } from "../../storage/legacy-db/legacy-store.ts";
import { IDB_calendarEventsWrite } from "../../storage/legacy-db/repositories.ts";
import { Stor_serverPrefsWrite } from "../../storage/local-storage/stored-values.ts";
import { writeAccepted } from "../../sync/put-rows.ts";
import { holdSession } from "../../sync/session.ts";
import { Loca_updateCurrentTimeline } from "../locations/current-timeline.ts";
import { Loca_syncTimelines } from "../locations/sync-timelines.ts";
import { Post_sync } from "../posts/sync.ts";
import { Todo_sync } from "../todo/sync.ts";
import { Cust_fetchServerPreferences, Cust_sync } from "./customer-settings.ts";
import { Sync_processFlows, Sync_syncCommon } from "./sync/common.ts";
import { listsInAnyOrder, storeList } from "./sync/save/server-lists.ts";

const attempts = 4;

/**
 * The defaults that deps can replace one by one. Its type follows from this object, so an entry
 * added here can be replaced as well.
 */
const collaborators = {
  send: Serv_send,
  fetchServerPreferences: Cust_fetchServerPreferences,
  syncFeatureFlags: Cust_sync,
  syncPosts: Post_sync,
  syncTodo: Todo_sync,
  syncTimelines: Loca_syncTimelines,
  syncCommon: Sync_syncCommon,
  syncProcessFlows: Sync_processFlows,
};

/** The whole workspace, from time zero. Gives the server's time of it, and the units. */
export async function firstDownload(
  logger: Logger,
  deps: Partial<typeof collaborators> = {},
): Promise<{ time: Date; units: any[] }> {
  const use = { ...collaborators, ...deps };
  // Taken before the first request, so that each later check compares with the person who began
  // the download.
  const session = holdSession();
  // Only the request is repeated: what stores its answer belongs to the session in which it began.
  const send: typeof Serv_send = (...call) => Util_retry(attempts, () => use.send(...call));
  const ask = async (method: string, parameters: object) => {
    const answer: any = await send(method, parameters);
    session.check(); // a late answer must not end up in the next person's databases
    return answer;
  };
  // Waited for before any rows are requested, so that new flags are set when the first ones are
  // stored. The default catches its own errors, so a failure here does not end the download.
  await use.syncFeatureFlags({ send });

  // Not awaited here, so that both requests are under way while the preferences are fetched.
  const sync = ask("sync.v2", { since: 0, shouldFilterUnitListItemsByDate: false });
  const forms = ask("forms.getAll", { since: 0, shouldFilterQuestionsOnDate: false });
  // A promise of its own, because the forms have to wait for the locations but not for the other
  // lists.
  const locationsStored = sync.then(({ result }) => storeList.locations(result));
  // They fail below, when they are waited for.
  for (const started of [sync, forms, locationsStored]) started.catch(() => {});

  // Repeated from outside, because this collaborator is not handed the repeating send.
  const serverPrefs = await Util_retry(attempts, use.fetchServerPreferences);
  session.check();
  takeServerPreferences(serverPrefs);
  // Must come after the preferences are taken up, since the mode is read from them.
  const oneLocation = Cust_isSingleLocationMode();

  const storeFixes = async () => storeList.fixes(await ask("buzz.getFixes", { since: 0 }));

  const storeForms = async () => {
    await locationsStored;
    const answer = await forms;
    // The answer was checked when it came, but the wait for the locations may have lasted longer
    // than the session.
    session.check();
    await storeList.forms(answer);
  };

  const storeRest = async () => {
    const { result, time } = await sync;
    const locationIds = (result.locations ?? []).map(({ id }: { id: number }) => id);
    // As a function it reads IDB_currentLegacyStore when its step runs, not when the steps are
    // listed.
    const syncTimelines = () =>
      use.syncTimelines(IDB_currentLegacyStore!, [], locationIds, time, Loca_updateCurrentTimeline, { send });
    // Functions rather than promises: each step starts only when the one before it is done and the
    // session has been checked again. A step that throws keeps the later ones from starting.
    const steps = [
      ...listsInAnyOrder.map((list) => () => storeList[list](result)),
      ...(oneLocation ? [] : [syncTimelines]),
      () => I18N_syncLanguage(result.language),
      () => use.syncProcessFlows(0, { send }),
    ];
    for (const step of steps) {
      session.check();
      await step();
    }
  };

  const storeCalendar = async () => {
    const { events } = await ask("v2.calendar.get", {});
    // The event keeps its id and repeats it as onlineId, and its author is reduced to the id, or
    // undefined where there is none.
    await writeAccepted(
      IDB_calendarEventsWrite,
      (events ?? []).map((event: any) => ({ ...event, onlineId: event.id, author: event.author?.id })),
    );
  };

  // Rejects at the first failure, but the other jobs are not stopped by it and may go on storing,
  // which is why they check the session themselves.
  await Promise.all([
    storeFixes(),
    locationsStored,
    storeForms(),
    storeRest(),
    use.syncCommon(logger),
    ...(oneLocation ? [use.syncPosts(), use.syncTodo()] : [storeCalendar()]),
  ]);
  session.check(); // what waits for no answer of somebody who has left may have ended early
  // Settled by now, so this neither waits nor asks the server again.
  const { time, result } = await sync;
  return { time, units: result.units ?? [] };
}

/**
 * Writes the preferences to local storage and to the running app's data store. It checks no
 * session, so the caller has to do so just before.
 */
function takeServerPreferences(serverPrefs: ServerPrefs): void {
  Cust_applyTheme(serverPrefs.theme);
  Stor_serverPrefsWrite(serverPrefs);
  DS_setData("ServerPreferencesFetched", () => ({ serverPrefs }));
}
