/*
 * Runs a table of refusals, each with its own store contents and stored token, and checks what
 * becomes of the sign-in and of the stored token.
 */
import { expect, test, vi } from "vitest";
import { DS_setData } from "../base/store/data-store.ts";
import { DS_getData } from "../base/store/get-data.ts";
import type { AuthStatus } from "../base/store/session-records.ts";
import { Serv_endRefusedSession } from "./refused-session.ts";

// Only "complete" and "syncing" turn into "logged-out". The stored token is removed only if it
// equals the refused one, and the last case changes nothing because the store holds "current".
test.each<[token: string, stored: string, before: AuthStatus, after: AuthStatus, forgets: boolean]>([
  ["current", "current", "complete", "logged-out", true],
  ["current", "current", "syncing", "logged-out", true],
  ["current", "current", "pending-automatic-login", "pending-automatic-login", true],
  ["current", "current", "ready", "ready", true],
  ["current", "another tab's", "complete", "logged-out", false],
  ["kept for someone else", "current", "complete", "complete", false],
])("a refused token (%s, stored: %s) while %s", (token, stored, before, after, forgets) => {
  DS_setData("LoggedInAlready", () => ({ accessToken: "current", auth: { status: before } }));
  const removeToken = vi.fn();
  Serv_endRefusedSession(token, { storedToken: () => stored, removeToken });
  expect(DS_getData().auth.status).toBe(after);
  expect(removeToken).toHaveBeenCalledTimes(forgets ? 1 : 0);
});
