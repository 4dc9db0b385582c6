/** The environment record: flags of the build that the page loads before the app's script. */
export type Env = {
  /** Sends crash reports and the events of use, and looks for updates. */
  isProduction: boolean;
  /** Signs people in on this machine. */
  isTest: boolean;
  readOnly: boolean;
  /** In place of what the organisation has set: whether its people work in one location. */
  locationPreferenceOverride: "single" | "multiple" | null;
  /** Of the links that lead back from the sign-on page. */
  customUrlScheme: string;
  skipPrivacyPolicyPrompt: boolean;
  /** What people read until they have signed in: one of `I18N_languages`. */
  defaultLanguage: string;
  /** In bytes. Tests send small parts; without it they are as large as the storage wants them. */
  uploadPartSize?: number;
};

declare global {
  var ENV: Env;
}

/** What `npm start` and the tests serve in place of `public/env.js`. */
export const developmentEnv: Env = {
  isProduction: false,
  isTest: true,
  readOnly: false,
  locationPreferenceOverride: null,
  customUrlScheme: "quelby",
  skipPrivacyPolicyPrompt: false,
  defaultLanguage: "en-GB",
};
