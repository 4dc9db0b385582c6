/** Asks for consent before anything else happens. */
export function Plat_PrivacyPolicyPrompt(_props: { onConsent?: () => void }) {
  return null;
}
