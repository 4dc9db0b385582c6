import { wrap } from "idb";
import { tabLocks } from "../../base/device/tab-locks.ts";
import { err } from "../../base/log/crash-report.ts";
import { DS_setData } from "../../base/store/data-store.ts";
import { storePhoto } from "../main-db/store-photo.ts";
import { IDB_connectionLost, IDB_setConnection, type LegacyConnection } from "./connection.ts";
import { beginProgress, readProgress } from "./migration-progress.ts";
import { IDB_runAsyncMigrations } from "./migrations.ts";
import { IDB_databaseName, IDB_databaseVersion, IDB_lastUpdateName, IDB_schema } from "./schema.ts";
import { upgradeStores } from "./upgrade.ts";

export const IDB_factory: IDBFactory = globalThis.indexedDB;

/** Opens the legacy database, and resolves once everything older in it has been brought forward. */
export async function IDB_open({
  factory = IDB_factory,
  schema = IDB_schema,
  reportError = err,
  isProduction = ENV.isProduction,
  storage = localStorage,
  addPhoto = storePhoto,
  reload = () => location.reload(),
} = {}): Promise<LegacyConnection> {
  const request = factory.open(IDB_databaseName, IDB_databaseVersion);
  let complaints: string[] = [];
  request.onupgradeneeded = ({ oldVersion }) => {
    complaints = upgradeStores(request.result, oldVersion || IDB_databaseVersion, {
      factory,
      schema,
      reportError,
    });
    if (isProduction) for (const complaint of complaints) reportError(new Error(complaint));
    // The version rises now, and the rows are migrated later: if the app is ended in between, its next start must know.
    if (oldVersion) beginProgress(request.transaction!, oldVersion);
    // A new database. If the browser has deleted an older one, its times of last syncs would keep the data from coming.
    else storage.removeItem(IDB_lastUpdateName);
  };

  const connection = await opened(request, reportError);
  keepConnection(connection, { factory, reload });
  DS_setData("IDBOpen", () => ({ idbConnectionStatus: "open" }));
  if (!isProduction && complaints[0]) throw new Error(complaints[0]);

  await inOneTab(async () => {
    const progress = await readProgress();
    if (progress) await IDB_runAsyncMigrations(progress.oldVersion, { storage, addPhoto });
  });
  return connection;
}

/** When several tabs start after an upgrade, the first migrates; the others wait, and find nothing left to do. */
function inOneTab(work: () => Promise<void>): Promise<void> {
  const locks = tabLocks();
  return locks ? locks.request("Quelby migrations", work) : work();
}

async function opened(request: IDBOpenDBRequest, reportError: typeof err): Promise<LegacyConnection> {
  const context = "Failed to open indexedDB";
  try {
    return await connectionOf(request);
  } catch (error) {
    const failure = new Error((error as Error | null)?.message || context);
    reportError(failure, { extra: { context, error } });
    throw failure;
  }
}

type Deps = { factory: IDBFactory; reload: () => void };

function keepConnection(connection: LegacyConnection, deps: Deps): void {
  // Another tab deletes or upgrades the database, and waits until this connection is closed. The page then starts anew,
  // so that nothing of its session reaches the new database.
  connection.addEventListener("versionchange", () => {
    connection.close();
    deps.reload();
  });
  connection.addEventListener("close", () => IDB_connectionLost(() => reopen(deps)));
  IDB_setConnection(connection);
}

async function reopen(deps: Deps): Promise<void> {
  const request = deps.factory.open(IDB_databaseName, IDB_databaseVersion);
  request.onupgradeneeded = () => {
    // The browser has deleted the database. Made here it would have no stores, and no later start would add them.
    request.transaction!.abort();
    deps.reload();
  };
  keepConnection(await connectionOf(request), deps);
}

const connectionOf = async (request: IDBOpenDBRequest) =>
  (await wrap(request)) as unknown as LegacyConnection;
