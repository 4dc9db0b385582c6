import { wrap } from "idb";
import { err } from "../../shell/log/crash-report.ts";
import { DS_setData } from "../../shell/store/data-store.ts";
import { Uplo_addPhoto } from "../../sync/uploads/photos.ts";
import { IDB_setConnection, type LegacyConnection } from "./connection.ts";
import { endProgress, readProgress, recordProgress } from "./migration-progress.ts";
import { IDB_runAsyncMigrations } from "./migrations.ts";
import { IDB_databaseName, IDB_databaseVersion, IDB_schema } from "./schema.ts";
import { upgradeStores } from "./upgrade.ts";

export const IDB_factory: IDBFactory = globalThis.indexedDB;

/** Opens the legacy database, and resolves once everything older in it has been brought forward. */
export async function IDB_open({
  factory = IDB_factory,
  schema = IDB_schema,
  reportError = err,
  isProduction = ENV.isProduction,
  storage = localStorage,
  addPhoto = Uplo_addPhoto,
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
    if (isProduction) for (const complaint of complaints) reportError(new Error(complaint), {});
    // The version rises now, and the rows follow later: an app that is ended in between must know.
    if (!oldVersion) endProgress(storage);
    else if (!readProgress(storage)) recordProgress(storage, { oldVersion, step: 0 });
  };

  const connection = await opened(request, reportError);
  closeWhenReplaced(connection, reload);
  IDB_setConnection(connection);
  DS_setData("IDBOpen", () => ({ idbConnectionStatus: "open" }));
  if (!isProduction && complaints[0]) throw new Error(complaints[0]);

  const oldVersion = readProgress(storage)?.oldVersion ?? IDB_databaseVersion;
  await IDB_runAsyncMigrations(oldVersion, { storage, addPhoto });
  return connection;
}

async function opened(request: IDBOpenDBRequest, reportError: typeof err): Promise<LegacyConnection> {
  const context = "Failed to open indexedDB";
  try {
    return (await wrap(request)) as unknown as LegacyConnection;
  } catch (error) {
    const failure = new Error((error as Error | null)?.message || context);
    reportError(failure, { extra: { context, error } });
    throw failure;
  }
}

/** Another tab deletes or upgrades the database: it must not wait for this one, nor hear of it again. */
function closeWhenReplaced(connection: LegacyConnection, reload: () => void): void {
  connection.addEventListener("versionchange", () => {
    connection.close();
    reload();
  });
}
