/*
 * Declares the check for an in-app browser and its showing and hiding, with `false` as the
 * prepared answer for availability.
 */
import { notBuilt } from "../shell/not-built.ts";

export const Plat_inAppBrowserIsAvailable: () => Promise<boolean> = notBuilt(
  "Plat_inAppBrowserIsAvailable",
  Promise.resolve(false),
);

export const Plat_inAppBrowserShow: (address: string) => Promise<void> = notBuilt(
  "Plat_inAppBrowserShow",
  Promise.resolve(),
);

export const Plat_inAppBrowserHide: () => Promise<void> = notBuilt(
  "Plat_inAppBrowserHide",
  Promise.resolve(),
);
