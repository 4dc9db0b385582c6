/*
 * Saves preferences against fake servers that take them or fail, then checks what the device shows
 * and what a later send delivers. An undelivered choice waits in the device's database in between,
 * which ties saving, reading and sending together.
 */
import { beforeAll, beforeEach, expect, test } from "vitest";
import { acme, ann, openDatabases, setSignIn } from "../../../test/signed-in-device.ts";
import { HttpError } from "../../api/http-error.ts";
import { User_get } from "../../session/user.ts";
import {
  User_saveLanguage,
  User_savePersonalise,
  User_sendPreferences,
  User_withUnsentPreferences,
} from "./preferences.ts";

beforeAll(openDatabases);

/** A server that takes what it is sent, or fails in the given way. */
function server(failure?: Error) {
  const taken: unknown[] = [];
  const send = async (_method: string, { prefs }: any): Promise<any> => {
    if (failure) throw failure;
    taken.push(prefs);
  };
  return { taken, send };
}

const old = { reportMode: "list", audio_theme: "default", vibrate: "on" };
/**
 * What saving "bright" and "off" over `old` gives: `reportMode` is carried along, because the
 * whole object is stored and sent, not just the two changed fields.
 */
const chosen = { reportMode: "list", audio_theme: "bright", vibrate: "off" };
const fromServer = { ...ann, prefs: old };

beforeEach(() =>
  setSignIn({ status: "complete" }, { accessToken: "token", customer: acme, user: fromServer }),
);

test.each([
  { met: "taken", failure: undefined, later: [], shown: old },
  { met: "not answered", failure: new HttpError("Failed to fetch"), later: [chosen], shown: chosen },
  { met: "met by a server that is down", failure: new HttpError("", 503), later: [chosen], shown: chosen },
  { met: "met by a busy server", failure: new HttpError("", 429), later: [chosen], shown: chosen },
  { met: "refused", failure: new HttpError("Invalid prefs", 400), later: [], shown: old },
])("preferences that are $met", async ({ failure, later, shown }) => {
  await User_savePersonalise("bright", "off", server(failure));
  expect(User_get()?.prefs).toEqual(chosen);
  expect(await User_withUnsentPreferences(fromServer)).toMatchObject({ prefs: shown });
  const { taken, send } = server();
  // The first call delivers what waited and clears it, so the second must add nothing: `later`
  // holds `chosen` once or not at all.
  await User_sendPreferences({ send });
  await User_sendPreferences({ send });
  expect(taken).toEqual(later);
});

test("a choice made while an earlier one is on its way is not forgotten", async () => {
  const offline = server(new HttpError("Failed to fetch"));
  // While this send is under way, it stores "bright" as the newer choice and fails to deliver it.
  // The outer save then finds that the stored value differs from the "default" one it sent, and
  // leaves it in place.
  const slow = async (): Promise<any> => User_savePersonalise("bright", "off", offline);
  await User_savePersonalise("default", "off", { send: slow });
  const { taken, send } = server();
  await User_sendPreferences({ send });
  expect(taken).toEqual([chosen]);
});

test("without a person there is no language to save", async () => {
  setSignIn({ status: "ready" });
  await User_saveLanguage("de-DE");
  expect(localStorage.getItem("user")).toBeNull();
});
