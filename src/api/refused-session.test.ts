import { expect, test, vi } from "vitest";
import type { AuthStatus } from "../auth/records.ts";
import { DS_getData, DS_setData } from "../shell/store/data-store.ts";
import { Serv_endRefusedSession } from "./refused-session.ts";

test.each<[token: string, before: AuthStatus, after: AuthStatus, forgets: boolean]>([
  ["current", "complete", "logged-out", true],
  ["current", "syncing", "logged-out", true],
  ["current", "pending-automatic-login", "pending-automatic-login", true],
  ["current", "ready", "ready", true],
  ["kept for someone else", "complete", "complete", false],
])("a refused token (%s) while %s", (token, before, after, forgets) => {
  DS_setData("LoggedInAlready", () => ({ accessToken: "current", auth: { status: before } }));
  const forgetToken = vi.fn();
  Serv_endRefusedSession(token, { forgetToken });
  expect(DS_getData().auth.status).toBe(after);
  expect(forgetToken).toHaveBeenCalledTimes(forgets ? 1 : 0);
});
