import { Plat_isDevice, Plat_isWebFileMode } from "../../../base/device/host.ts";

/** The path of the page on which a person signs in. */
export function signInPath(
  email?: string | null,
  password?: string | null,
  cancelRelayState?: string | null,
): string {
  const query = new URLSearchParams({ relayState: "login", ignoreCookies: "true" });
  if (email) query.append("email", email);
  if (email && password) query.append("password", password);
  if (cancelRelayState) query.append("cancelRelayState", cancelRelayState);
  return `/auth/login?${query}`;
}

/** Where the sign-on server sends the person back to. */
export function redirectUri(shell = globalThis.deviceShell, page: Location = location): string {
  const opensLinks = Plat_isDevice(shell) || Plat_isWebFileMode(shell, page);
  return opensLinks ? `${ENV.customUrlScheme}://callback` : page.origin;
}
