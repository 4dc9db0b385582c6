// Puts the production settings on `globalThis.ENV`, for scripts that load later.
globalThis.ENV = {
  isProduction: true,
  isTest: false,
  readOnly: false,
  locationPreferenceOverride: null,
  customUrlScheme: "quelby",
  skipPrivacyPolicyPrompt: false,
  defaultLanguage: "zh-CN",
};
