/*
 * Publishes parts of the app as properties of the window, so that code outside the modules can
 * reach them by name. Both exposing functions and the test driver's hook go through one
 * assignment, which replaces a property of the same name. The page's own tools need no arguments,
 * while the sync functions and stores need the bus and the stores handed in.
 */
import React from "react";
import { httpClient } from "../../api/service.ts";
import type { Bus } from "../../base/bus.ts";
import * as sentry from "../../base/log/crash-report.ts";
import { DS_setData } from "../../base/store/data-store.ts";
import { DS_getData } from "../../base/store/get-data.ts";
import { dayjs } from "../../i18n/dates.ts";
import { hashHistory } from "../../router/history.ts";
import type { LegacyStore } from "../../storage/legacy-db/legacy-store.ts";
import type { LegacyEntityStore } from "../../storage/legacy-state/state-store.ts";
import { Sync_reset, Sync_stop, Sync_sync } from "../../sync/ask.ts";

// Test drivers and support staff reach the running app through the window, in every build.

export function App_setWindowGlobals(names: Record<string, unknown>): void {
  Object.assign(window, names);
}

export function exposePage(): void {
  App_setWindowGlobals({
    DS_getData,
    DS_setData,
    // The module loads when somebody calls this, not when the page is exposed.
    loadDataDump: async () => (await import("../../domain/support/data-dump.ts")).loadDataDump(),
    sentry,
    hashHistory,
    dayjs,
    React,
    httpClient,
  });
}

export function exposeRunningApp(bus: Bus, store: LegacyEntityStore, MURE: LegacyStore): void {
  App_setWindowGlobals({
    store,
    MURE,
    Sync_stop,
    // The bus is bound here, so a caller gives a label at most.
    Sync_sync: (label = "Manual sync") => Sync_sync(label, bus),
    Sync_reset: () => Sync_reset(bus),
  });
}

export function followTestDriver(bus: Bus): void {
  window.addEventListener("E2E_StartSync", () => {
    void Sync_sync("E2E sync", bus);
    void bus.addTask("device_sync", "E2E sync");
  });
  window.addEventListener("E2E_StopSyncing", () => Sync_stop());
  App_setWindowGlobals({ xPath });
}

function xPath(expression: string): Node[] {
  const found = document.evaluate(expression, document, null, XPathResult.ORDERED_NODE_SNAPSHOT_TYPE);
  // Every index lies below snapshotLength, so no item is null.
  return Array.from({ length: found.snapshotLength }, (_, index) => found.snapshotItem(index)!);
}
