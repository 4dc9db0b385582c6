import { DS_setData } from "../base/store/data-store.ts";
import { DS_getData } from "../base/store/get-data.ts";
import type { AuthState, AuthStatus } from "../base/store/session-records.ts";

export function Auth_getState(): AuthState {
  return DS_getData().auth;
}

export function Auth_getStatus(): AuthStatus {
  return Auth_getState().status;
}

export function Auth_isPendingSync(): boolean {
  return Auth_getStatus() === "pending-sync";
}

/** The session has ended. What is on the device stays for the same person's next sign-in. */
export function Auth_sessionExpired(): void {
  if (Auth_getStatus() === "pending-automatic-login") return;
  DS_setData("SessionExpired", () => ({ auth: { status: "logged-out" } }));
}

// The password is held here only, and never stored or logged.
let pendingPassword: string | undefined;

export function Auth_requestAutomaticLogin(email: string | null, password: string | null): void {
  pendingPassword = password ?? undefined;
  DS_setData("AutomaticLoginRequested", () => ({ auth: { status: "pending-automatic-login", email } }));
}

/** Gives the password of the requested automatic login, once. */
export function Auth_takePendingPassword(): string | undefined {
  const password = pendingPassword;
  pendingPassword = undefined;
  return password;
}
