/**
 * A second way into the built page, for tests only: what a test runs with `inApp` gets these operations of the
 * running app, to prepare or read what is on the device.
 */
export { createElement } from "react";
export { createRoot } from "react-dom/client";
export { isOnline } from "../src/api/is-online.ts";
export { Auth_logout, Auth_safeLogout } from "../src/app/sign-in/logout.ts";
export { Auth_openPasswordChange } from "../src/app/sign-in/single-sign-on.ts";
export { Sync_hasUnsyncedData } from "../src/app/sync/unsynced.ts";
export { AppCore_CachedImage } from "../src/app-core/media/cached-image.tsx";
export { Plat_Camera } from "../src/app-core/photo/camera/camera.tsx";
export { UI_closeDialog, UI_openDialog } from "../src/app-core/ui/dialog.tsx";
export { createLogger } from "../src/base/log/create-logger.ts";
export { DS_getData } from "../src/base/store/get-data.ts";
export { Cale_addLocalEvent } from "../src/locations/calendar-events.ts";
export { Loca_addTextEvent } from "../src/locations/timeline-events.ts";
export * as device from "../src/storage/device-db/device-db.ts";
export * as legacy from "../src/storage/legacy-db/repositories.ts";
export * as main from "../src/storage/main-db/main-db.ts";
export { blobSaveAndUpload, Uplo_selectFile } from "../src/sync/uploads/intake.ts";
export { Uplo_addPhoto } from "../src/sync/uploads/photos.ts";
export { Uplo_releaseGroups, uploadQueue } from "../src/sync/uploads/queue.ts";
