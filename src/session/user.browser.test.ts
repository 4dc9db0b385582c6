/*
 * Compares the readers of rights and preferences for a device with nobody signed in and for a
 * person with everything set, and checks that changed points reach local storage.
 */
import { beforeAll, beforeEach, expect, test } from "vitest";
import { ann, openDatabases, setSignIn } from "../../test/signed-in-device.ts";
import { User_audioTheme, User_vibrateOn } from "../base/store/user-preferences.ts";
import { User_hasAppPrivilege, User_language, User_setTotalPoints } from "./user.ts";

beforeAll(openDatabases);
beforeEach(() => setSignIn({ status: "ready" }));

const rights = () => [User_audioTheme(), User_vibrateOn(), User_hasAppPrivilege("planner"), User_language()];

test("what a person may do and prefers", async () => {
  expect(rights()).toEqual([null, false, false, "en-GB"]);
  // With no user `User_change` returns false before it writes, so local storage stays without a
  // record.
  User_setTotalPoints(5); // nobody is there
  expect(localStorage.getItem("user")).toBeNull();

  const user = {
    ...ann,
    language: "de-DE",
    prefs: { audio_theme: "bright", vibrate: "on" },
    privs: { app: ["planner" as const] },
  };
  setSignIn({ status: "complete" }, { user });
  expect(rights()).toEqual(["bright", true, true, "de-DE"]);
  User_setTotalPoints(5);
  // The whole record is compared: a change of points must keep the other fields.
  expect(JSON.parse(localStorage.getItem("user")!)).toEqual({ ...user, totalPoints: 5 });
});
