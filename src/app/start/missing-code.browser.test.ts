/*
 * Drives restartForMissingCode in a browser and counts how often it restarts the app. Fetch, the
 * tap state and the clock are under the test's control, while the hash, the search field, the
 * session storage and the held files are the page's own. Before a test, comeToRest removes
 * whatever could hold a restart back; the test then brings in one hindrance, reports a missing
 * script through missCode and lets half minutes pass. The hindrances live in the page and in the
 * module's variables, so a new kind of hindrance must be undone in comeToRest as well.
 */
import { beforeEach, expect, onTestFinished, test, vi } from "vitest";
import { DS_setData } from "../../base/store/data-store.ts";
import { Util_hour } from "../../base/util/time.ts";
import { holdFile, letFileGo, unlessHeld } from "../../sync/uploads/tabs.ts";
import { restartForMissingCode } from "./missing-code.ts";

const askForPage = vi.spyOn(globalThis, "fetch");
const hasJustTapped = vi.spyOn(navigator.userActivation, "isActive", "get");
const search = document.body.appendChild(document.createElement("input"));

const openPath = (path: string) => {
  location.hash = path;
};

let endSending = () => {};

/** Resolves as soon as the film is on its way. */
const sendFilm = () =>
  new Promise<void>((begun) => {
    const sending = new Promise<void>((end) => {
      endSending = end;
    });
    void unlessHeld("film on its way", () => {
      begun();
      return sending;
    });
  });

/**
 * A restart takes three good looks in a row, one every five seconds. Here the count goes 1, 2, 0,
 * 1, 2, 0 in half a minute and so does not get to 3.
 */
function breakEachThirdTime(): void {
  let requests = 0;
  askForPage.mockImplementation(async () => {
    if (++requests % 3 === 0) throw new TypeError("Failed to fetch");
    return new Response();
  });
}

/** Nobody does anything, and the line is good. */
function comeToRest(): void {
  openPath("/search");
  search.value = "";
  letFileGo("film");
  endSending();
  hasJustTapped.mockReturnValue(false);
  askForPage.mockImplementation(async () => new Response());
}

beforeEach(() => {
  vi.useFakeTimers({ toFake: ["setTimeout", "Date"] });
  onTestFinished(() => void vi.useRealTimers());
  DS_setData("OnLoadSucceeded", () => ({ onLoad: { status: "success" }, auth: { status: "complete" } }));
  sessionStorage.clear();
  comeToRest();
});

/** A script does not come. Gives a function that tells how often the app has started afresh half a minute later. */
function missCode(): () => Promise<number> {
  const restart = vi.fn();
  restartForMissingCode(restart);
  dispatchEvent(new Event("vite:preloadError"));
  return async () => {
    // Half a minute has room for six looks, twice what a restart takes. Calling the returned
    // function again adds another half minute to the same wait.
    await vi.advanceTimersByTimeAsync(30_000);
    return restart.mock.calls.length;
  };
}

test.each<[string, begin: () => unknown]>([
  ["somebody fills in a report", () => openPath("/flow/execute/1")],
  ["somebody looks through what a search has found", () => (search.value = "pump")],
  ["somebody taps", () => hasJustTapped.mockReturnValue(true)],
  ["a film is being stored", () => holdFile("film")],
  ["a film is being sent", sendFilm],
  ["the line breaks again and again", breakEachThirdTime],
  ["the line is broken", () => askForPage.mockRejectedValue(new TypeError("Failed to fetch"))],
  ["the server has no page", () => askForPage.mockResolvedValue(new Response(null, { status: 503 }))],
  [
    "a report is opened just as the line is there again",
    () =>
      askForPage.mockImplementation(async () => {
        // The path changes while the request is under way, after the first isSafe has passed. Only
        // the second isSafe, after the answer, can notice it.
        openPath("/flow/execute/1");
        return new Response();
      }),
  ],
])("the app does not start afresh while %s, but afterwards", async (_, begin) => {
  await begin();
  const restarts = missCode();
  expect(await restarts()).toBe(0);
  comeToRest();
  expect(await restarts()).toBe(1);
});

test.each<[how: string, entries: { type: string }[]]>([
  ["by itself", [{ type: "reload" }]],
  ["in a way that the browser does not tell", []],
])("an app that has started %s starts afresh, but only once an hour", async (_, entries) => {
  const start = vi.spyOn(performance, "getEntriesByType").mockReturnValue(entries as any);
  onTestFinished(() => start.mockRestore());
  expect(await missCode()()).toBe(1);
  // The first listener was registered with once and is gone, so this registers a second one. The
  // time that the first restart left in the session storage holds it back.
  const restarts = missCode(); // the script is missing for good
  expect(await restarts()).toBe(0);
  vi.setSystemTime(Date.now() + Util_hour);
  expect(await restarts()).toBe(1);
});
