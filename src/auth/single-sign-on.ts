import { notBuilt } from "../shell/not-built.ts";

/** Leads to signing in: to the account list where the device knows accounts, else to the sign-on page. */
export const Auth_startLogin: () => Promise<void> = notBuilt("Auth_startLogin", Promise.resolve());

export const Auth_openSignInPage: (
  email?: string,
  password?: string,
  cancelRelayState?: string,
) => Promise<void> = notBuilt("Auth_openSignInPage", Promise.resolve());

export const Auth_openPasswordChange: () => Promise<void> = notBuilt(
  "Auth_openPasswordChange",
  Promise.resolve(),
);

/** Acts on the address that the sign-on server sent the person back to. */
export const Auth_handleRedirect: (address: string) => Promise<void> = notBuilt(
  "Auth_handleRedirect",
  Promise.resolve(),
);
