/*
 * Checks when a tab reloads for a sign-in made in another one: its own session must have ended,
 * and the stored token must differ from the one it holds.
 */
import { expect, test, vi } from "vitest";
import { acme, ann, setSignIn } from "../../../test/signed-in-device.ts";
import { Auth_sessionExpired } from "../../session/state.ts";
import { followSignInsElsewhere } from "./sign-ins-elsewhere.ts";

test("a tab whose session has ended goes on with the one that its person has begun in another tab", () => {
  const reload = vi.fn();
  const signedIn = (accessToken: string) => ({ accessToken, customer: acme, user: ann });
  setSignIn({ status: "complete" }, signedIn("old"));
  followSignInsElsewhere(reload);
  Auth_sessionExpired();
  expect(reload).not.toHaveBeenCalled(); // there is no other
  // Storage now has the new token, but the status is "complete" again, so the tokens aren't even
  // compared.
  setSignIn({ status: "complete" }, signedIn("old"), signedIn("new"));
  expect(reload).not.toHaveBeenCalled();
  Auth_sessionExpired();
  expect(reload).toHaveBeenCalled();
});
