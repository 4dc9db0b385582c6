import type Dexie from "dexie";

/**
 * Another tab deletes or upgrades the database. Closed for good, so that nothing of this page's session
 * reaches the new database; then the page starts again with what is there.
 */
export function closeWhenReplaced(database: Dexie, { reload = () => location.reload() } = {}): void {
  database.on("versionchange", () => {
    database.close({ disableAutoOpen: true });
    reload();
    return false;
  });
}
