import { Base_Component } from "../../app-core/base-component.tsx";
import { Base_commonDeps } from "../../app-core/common-deps.ts";
import { AppCore_tryRender } from "../../app-core/error/try-render.tsx";
import { Cust_applyTheme } from "../../app-core/theme.ts";
import { askShell } from "../../base/device/patience.ts";
import type { Env } from "../../base/env.ts";
import { register } from "../../base/log/crash-report.ts";
import { appVersion, serviceKeys } from "../../base/settings.ts";
import { DS_setData } from "../../base/store/data-store.ts";
import { fetchActiveUnits, Unit_updateActiveUnits } from "../../domain/workflows/active-units.ts";
import { envSchema } from "../../storage/local-storage/schemas.ts";
import { Stor_read, Stor_serverPrefsRead } from "../../storage/local-storage/stored-values.ts";
import { notifications } from "../../storage/main-db/main-db.ts";

// The short steps of the load sequence, in its order.

declare global {
  /** A host sets it to keep crash reporting out. */
  var disableSentry: unknown;
}

/** Push messages only wake the app, which then syncs by itself. */
export function receivePushMessages(): void {
  const shell = globalThis.deviceShell;
  if (!shell) return;
  const { push } = shell;
  if (push) void askShell("push.onMessage", async () => push.onMessage(() => {}));
  else console.warn("FCM failed to load");
}

/** From now on a component that fails to render is reported, and shows the error card in its place. */
export function guardRendering(): void {
  Base_Component.prototype.renderCatch = (render) => AppCore_tryRender(Base_commonDeps(), render);
}

/** The stored record replaces the page's own whole: what it lacks is missing for this run. */
export function takeUpStoredEnvironment(): void {
  const stored = Stor_read<Env>(envSchema, "env");
  if (stored) globalThis.ENV = stored;
}

export function installCrashReporting(): void {
  if (ENV.isProduction && !globalThis.disableSentry) register(serviceKeys.sentry, appVersion);
}

export async function recordActiveUnits(): Promise<void> {
  Unit_updateActiveUnits(await fetchActiveUnits());
}

export async function noteUnreadNotifications(): Promise<void> {
  const unreadNotifications = await notifications()
    .filter(({ readAt }) => !readAt)
    .primaryKeys();
  DS_setData("NotificationsInitialize", () => ({ unreadNotifications }));
}

export function applyServerPreferences(): void {
  const serverPrefs = Stor_serverPrefsRead() ?? {};
  Cust_applyTheme(serverPrefs.theme);
  DS_setData("ServerPrefsFetched", () => ({ serverPrefs }));
}
