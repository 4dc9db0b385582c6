/** The environment record: flags of the build that the page loads before the app's script. */
export type Env = {
  isProduction: boolean;
  isTest: boolean;
  readOnly: boolean;
  locationPreferenceOverride: "single" | "multiple" | null;
  customUrlScheme: string;
  skipPrivacyPolicyPrompt: boolean;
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
