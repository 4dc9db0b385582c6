import type { Bus } from "../../base/bus.ts";
import { Plat_exitApp } from "../../base/device/exit.ts";
import { DS_setData } from "../../base/store/data-store.ts";
import { DS_getData } from "../../base/store/get-data.ts";
import { DeviceDB_lookup } from "../../storage/device-db/device-db.ts";
import type { LegacyEntityStore } from "../../storage/legacy-state/state-store.ts";
import { App_startAfterConsent } from "./after-consent.ts";

// The answer belongs to the device: it outlives every logout.
const stored = () => DeviceDB_lookup("privacyPolicySettings");

/** Shows the prompt unless this device has accepted the policy, or its first build did not ask. */
export async function readConsent(): Promise<void> {
  const settings = await stored().get();
  const skipPrompt = settings ? settings.skipPrompt : !!ENV.skipPrivacyPolicyPrompt;
  if (!settings) await stored().set({ skipPrompt });
  showPromptUnless(skipPrompt);
}

export async function isConsentGiven(): Promise<boolean> {
  const skipPrompt = !!(await stored().get())?.skipPrompt;
  // If the first read has failed, nobody has been asked, and the start after consent would never come.
  if (DS_getData().skipPrivacyPolicyPrompt !== skipPrompt) showPromptUnless(skipPrompt);
  return skipPrompt;
}

export async function App_acceptPrivacyPolicy(bus: Bus, lists: LegacyEntityStore): Promise<void> {
  await stored().set({ skipPrompt: true });
  if (DS_getData().skipPrivacyPolicyPrompt) return; // tapped twice
  showPromptUnless(true);
  await App_startAfterConsent(bus, lists);
}

export function App_declinePrivacyPolicy(): void {
  Plat_exitApp();
}

function showPromptUnless(skipPrivacyPolicyPrompt: boolean): void {
  DS_setData("SkipPrivacyPolicyPrompt", () => ({ skipPrivacyPolicyPrompt }));
}
