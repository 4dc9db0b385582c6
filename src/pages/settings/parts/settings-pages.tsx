/*
 * Holds the one table from which the settings screen works: for each page, its label in the list
 * and how to draw it. Both are functions of the same view, so they are worked out at each draw,
 * and labels follow the current language. The list reads `entry` and the screen reads `show`;
 * leaving a page out of the list therefore does not stop it from being drawn when its key is asked
 * for.
 */
import type { ReactNode } from "react";
import type { Theme } from "../../../base/config/server-prefs.ts";
import { soundThemes } from "../../../base/device/sounds.ts";
import type { User } from "../../../base/store/session-records.ts";
import type { StorageQuota } from "../../../domain/account/settings-store.ts";
import { I18N_pickCurrent } from "../../../i18n/inline-texts.ts";
import { I18N_slug } from "../../../i18n/translate.ts";
import { Rout_back } from "../../../router/navigate.ts";
import type { SettingsPage } from "../../../router/routes/settings.ts";
import { Sett_AboutProvider } from "../about-provider.tsx";
import { Sett_AboutYou } from "../about-you.tsx";
import { Sett_BuildInfo } from "../build-info.tsx";
import { Sett_ChangeLanguage } from "../change-language.tsx";
import { Sett_Device } from "../device.tsx";
import { Sett_Personalise } from "../personalise.tsx";
import { Sett_PrivacyPolicyPage } from "../privacy-policy.tsx";
import { Sett_Security, Sett_SecuritySuccess } from "../security.tsx";
import { Sett_Troubleshooting } from "../troubleshooting.tsx";

/** What the screen knows when it draws. */
export type SettingsView = {
  user: User;
  /**
   * Absent when there is no theme, so the pages that use it have to allow for that.
   */
  theme?: Theme;
  audio: string;
  tactile: string;
  quota: StorageQuota;
};

type Page = {
  /** What the list calls it; none for a page that only an address leads to. */
  entry?: (view: SettingsView) => string | undefined;
  /**
   * May return nothing, and the screen's content then stays empty.
   */
  show: (view: SettingsView) => ReactNode;
};

/**
 * Shared by all pages, so that each leads back the same way.
 */
const onBack = Rout_back;
/**
 * Returns undefined for a third-party account, which takes the entry off the list.
 */
const ownAccount = ({ user }: SettingsView, entry: string) => (user.isThirdPartyAccount ? undefined : entry);

/** Every page of the settings, in the order of the list. */
export const settingsPages: Record<SettingsPage, Page> = {
  info: {
    entry: (view) => ownAccount(view, I18N_pickCurrent({ enGB: "About you" })),
    show: ({ user }) => <Sett_AboutYou user={user} onBack={onBack} />,
  },
  personalise: {
    entry: () => I18N_pickCurrent({ enGB: "Personalise" }),
    // Each sound theme becomes an option: a theme with the key "x" gets the name "audio.x" and the
    // value "x".
    show: ({ audio, tactile }) => (
      <Sett_Personalise
        audio={audio}
        audioOptions={Object.keys(soundThemes).map((value) => ({ name: `audio.${value}`, value }))}
        tactile={tactile}
        onBack={onBack}
      />
    ),
  },
  security: {
    entry: (view) => ownAccount(view, I18N_pickCurrent({ enGB: "Security" })),
    show: () => <Sett_Security onBack={onBack} />,
  },
  language: {
    entry: () => I18N_pickCurrent({ enGB: "Change Language" }),
    show: () => <Sett_ChangeLanguage onBack={onBack} />,
  },
  "privacy-policy": {
    entry: () => I18N_pickCurrent({ enGB: "Privacy Policy" }),
    show: () => <Sett_PrivacyPolicyPage onBack={onBack} />,
  },
  about: {
    // The label comes from the theme, not from the app's own texts.
    entry: ({ theme }) => I18N_slug(theme?.about?.shortName),
    // Without these details in the theme nothing is drawn, even if the address names this page.
    show: ({ theme }) => theme?.about && <Sett_AboutProvider about={theme.about} onBack={onBack} />,
  },
  troubleshooting: {
    entry: () => I18N_pickCurrent({ enGB: "Troubleshooting" }),
    show: ({ quota }) => <Sett_Troubleshooting quota={quota} onBack={onBack} />,
  },
  device: {
    entry: () => I18N_pickCurrent({ enGB: "Device" }),
    show: () => <Sett_Device onBack={onBack} />,
  },
  "build-info": {
    // Listed for staff only.
    entry: ({ user }) => (user.quelbyStaff ? "Build Info" : undefined),
    show: () => <Sett_BuildInfo onBack={onBack} />,
  },
  "security-success": {
    // Without an `entry`, it is absent from the list and gives the screen no title.
    show: () => <Sett_SecuritySuccess onBack={onBack} />,
  },
};
