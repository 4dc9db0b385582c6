/**
 * A second way into the built page, for tests only: what a test runs with `inApp` gets these operations of the
 * running app, to prepare or read what is on the device.
 */
export { createElement } from "react";
export { createRoot } from "react-dom/client";
export * from "../src/activities/activity-store.ts";
export * from "../src/activities/report-statuses.ts";
export * from "../src/activities/routed-units.ts";
export * from "../src/activities/send-report.ts";
export * from "../src/activities/start-activity.ts";
export * from "../src/activities/steps.ts";
export * from "../src/activities/task-reports.ts";
export * from "../src/api/is-online.ts";
export * from "../src/app/sign-in/logout.ts";
export * from "../src/app/sign-in/single-sign-on.ts";
export * from "../src/app/sync/unsynced.ts";
export * from "../src/app-core/media/cached-image.tsx";
export * from "../src/app-core/photo/camera/camera.tsx";
export * from "../src/app-core/ui/dialog.tsx";
export * from "../src/base/log/create-logger.ts";
export * from "../src/base/store/get-data.ts";
export * from "../src/gamification/awards.ts";
export * from "../src/locations/calendar-events.ts";
export * from "../src/locations/timeline-events.ts";
export * as device from "../src/storage/device-db/device-db.ts";
export * as legacy from "../src/storage/legacy-db/repositories.ts";
export * as main from "../src/storage/main-db/main-db.ts";
export * from "../src/sync/uploads/intake.ts";
export * from "../src/sync/uploads/photos.ts";
export * from "../src/sync/uploads/queue.ts";
export * from "../src/workflows/cancel-report.ts";
export * from "../src/workflows/change-report.ts";
export * from "../src/workflows/create-report.ts";
export * from "../src/workflows/finish-report.ts";
export * from "../src/workflows/flow-sync.ts";
export * from "../src/workflows/load-report.ts";
export * from "../src/workflows/new-answers.ts";
export * from "../src/workflows/sub-tasks.ts";
export * from "../src/workflows/workflow-store.ts";
