/**
 * A second way into the built page, for tests only: what a test runs with `inApp` gets these operations of the
 * running app, to prepare or read what is on the device.
 */
export { createElement } from "react";
export { createRoot } from "react-dom/client";
export * from "../src/api/is-online.ts";
export * from "../src/app-core/media/cached-image.tsx";
export * from "../src/app-core/photo/camera/camera.tsx";
export * from "../src/app-core/ui/dialog.tsx";
export * from "../src/base/log/create-logger.ts";
export * from "../src/base/store/get-data.ts";
export * from "../src/domain/account/logout.ts";
export * from "../src/domain/account/single-sign-on.ts";
export * from "../src/domain/account/unsynced.ts";
export * from "../src/domain/locations/timeline-events.ts";
export * from "../src/domain/planner/calendar-events.ts";
export * from "../src/domain/points/awards.ts";
export * from "../src/domain/reports/cancel-report.ts";
export * from "../src/domain/reports/change-report.ts";
export * from "../src/domain/reports/create-report.ts";
export * from "../src/domain/reports/finish-report.ts";
export * from "../src/domain/reports/flow-sync.ts";
export * from "../src/domain/reports/load-report.ts";
export * from "../src/domain/reports/new-answers.ts";
export * from "../src/domain/reports/save-answer.ts";
export * from "../src/domain/reports/sub-tasks.ts";
export * from "../src/domain/smart-data/local-changes.ts";
export * from "../src/domain/visits/report-statuses.ts";
export * from "../src/domain/visits/routed-units.ts";
export * from "../src/domain/visits/send-report.ts";
export * from "../src/domain/visits/start-visit.ts";
export * from "../src/domain/visits/steps.ts";
export * from "../src/domain/visits/task-reports.ts";
export * from "../src/domain/visits/visit-store.ts";
export * from "../src/domain/workflows/workflow-store.ts";
export * from "../src/engine/answers.ts";
export * as device from "../src/storage/device-db/device-db.ts";
export * as legacy from "../src/storage/legacy-db/repositories.ts";
export * as main from "../src/storage/main-db/main-db.ts";
export * from "../src/sync/uploads/intake.ts";
export * from "../src/sync/uploads/photos.ts";
export * from "../src/sync/uploads/queue.ts";
