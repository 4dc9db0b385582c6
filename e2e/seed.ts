/**
 * A second way into the built page, for tests only: what a test runs with `inApp` gets these operations of the
 * running app, to prepare or read what is on the device.
 */
export { createElement } from "react";
export { createRoot } from "react-dom/client";
export { isOnline } from "../src/api/is-online.ts";
export { AppCore_CachedImage } from "../src/app-core/media/cached-image.tsx";
export { UI_closeDialog, UI_openDialog } from "../src/app-core/ui/dialog.tsx";
export { Auth_logout, Auth_safeLogout } from "../src/auth/logout.ts";
export { Auth_openPasswordChange } from "../src/auth/single-sign-on.ts";
export { Cale_addLocalEvent } from "../src/locations/calendar-events.ts";
export { Loca_addTextEvent } from "../src/locations/timeline-events.ts";
export { Plat_Camera } from "../src/shell/device/camera/camera.tsx";
export { createLogger } from "../src/shell/log/create-logger.ts";
export { DS_getData } from "../src/shell/store/data-store.ts";
export * as device from "../src/storage/device-db/device-db.ts";
export * as legacy from "../src/storage/legacy-db/repositories.ts";
export * as main from "../src/storage/main-db/main-db.ts";
export { Sync_hasUnsyncedData } from "../src/sync/unsynced.ts";
export { blobSaveAndUpload, Uplo_selectFile } from "../src/sync/uploads/intake.ts";
export { Uplo_addPhoto } from "../src/sync/uploads/photos.ts";
export { Uplo_releaseGroups, uploadQueue } from "../src/sync/uploads/queue.ts";
