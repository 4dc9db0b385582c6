/*
 * Checks navigation against the real history of a browser: the addresses that features lead to,
 * the pages these open, and the ways back. The tests share one browser history and the state of
 * the history module, so entries pile up from test to test and most tests first push the pages
 * they need. Where steps of the browser matter, a test listens to hashHistory and stops at its
 * end; the last stop also clears an unfinished step, which would otherwise reach into the next
 * test.
 */
import { expect, onTestFinished, test, vi } from "vitest";
import { fakeShell } from "../base/device/fake-shell.ts";
import { Plat_recoverPath } from "../base/device/recovery.ts";
import { Util_sleep } from "../base/util/async.ts";
import { addLayer } from "../shared/layers.ts";
import { Rout_allRoutes } from "./all-routes.ts";
import { Rout_consumeBackAction } from "./back-action.ts";
import { Rout_find, Rout_readAddress } from "./find-route.ts";
import { hashHistory } from "./history.ts";
import { Rout_back, Rout_push, Rout_replace, Rout_saveRecoveryPath } from "./navigate.ts";
import type { PageTable } from "./page-names.ts";
import { Rout_toEditReportAction, Rout_toNewReportAction, Rout_toReportAction } from "./routes/action.ts";
import { Rout_toActivityAddUnits, Rout_toUnitForm } from "./routes/activity.ts";
import { Rout_flowExecutionPath, Rout_toFlowExecution } from "./routes/flow.ts";
import { Rout_toTimeline, Rout_toTimelineReportEnd } from "./routes/location.ts";
import { Rout_toPlanner, Rout_toPlannerCalendar, Rout_toPlannerLocationSchedule } from "./routes/planner.ts";
import { Rout_toPlannerEvent } from "./routes/planner-event.ts";
import { Rout_toPost, Rout_toPostPhotos } from "./routes/post.ts";
import { Rout_toReportAddUnits } from "./routes/report.ts";
import { Sett_goToPage } from "./routes/settings.ts";
import { Rout_toPlayground } from "./routes/single-pages.ts";
import { Rout_toSmartDataLocation, Rout_toSmartDataUnit } from "./routes/smart-data.ts";
import { Rout_toCurrentReport, Rout_toScheduledInstance } from "./routes/todo.ts";
import { Rout_followVisit } from "./visit-location.ts";

/**
 * Gives every page name back as its own value, so a route's `page` is plain text that the table
 * below can compare.
 */
const names = new Proxy({}, { get: (_, name) => name }) as PageTable;
const routes = Rout_allRoutes(names);

// The 9 in the "/activity/9/…" addresses comes from here; the callers don't pass it.
Rout_followVisit(() => 9);

// The rows also pin down what becomes of empty values: a null workflow leaves the query, an empty
// list of parents stays as "parentIds=", and parents without a unit type are dropped.
test.each([
  // what a feature calls, the address, the page that opens
  [() => Rout_toCurrentReport(), "/todo/current", "Todo_CurrentReportSummary"],
  [() => Rout_toScheduledInstance(42), "/todo/42", "Todo_ScheduledReportSummary"],
  [() => Rout_toScheduledInstance(5, 2), "/todo/5?teamId=2", "Todo_ScheduledReportSummary"],
  [() => Rout_toPostPhotos({ unit: 3, workflow: null }), "/post/photos?unit=3", "Post_PhotoPage"],
  [() => Rout_toPost("a/b?#é"), "/post/a%2Fb%3F%23%C3%A9", "Post_DetailPage"],
  [() => Rout_toNewReportAction(7), "/report/7/action/new", "Actn_NewAction"],
  [() => Rout_toReportAction(7, 12), "/report/7/action/12", "Actn_ReportActionPage"],
  [() => Rout_toEditReportAction(7, 12), "/report/7/action/12/edit", "Actn_EditAction"],
  [() => Rout_toPlanner(), "/planner", "PlannerApp"],
  [() => Rout_toPlannerCalendar(), "/planner/calendar", "PlannerApp"],
  [() => Rout_toPlannerLocationSchedule(12), "/planner/viewLocationSchedule/12", "PlannerApp"],
  [() => Rout_toPlannerEvent(4), "/plannerEvent/event/4", "PlannerApp"],
  [() => Rout_toSmartDataLocation(4), "/smartdata/viewSmartData/location/4", "SD_ViewSmartData"],
  [() => Rout_toSmartDataUnit(4, 9), "/smartdata/viewSmartData/location/4/unit/9", "SD_ViewSmartData"],
  [() => Rout_toTimeline(4), "/location/4/timeline", "LocationApp"],
  [() => Rout_toTimelineReportEnd(4), "/location/4/timeline/report-end", "LocationApp"],
  [() => Rout_toUnitForm(), "/activity/9/unitFormActivity/form", "Acti_ActivityPage"],
  [
    () => Rout_toActivityAddUnits(3, [1, 2]),
    "/activity/9/unitFormActivity/addUnits/3?parentIds=1%2C2",
    "Acti_ActivityPage",
  ],
  [() => Rout_toActivityAddUnits(3), "/activity/9/unitFormActivity/addUnits/3", "Acti_ActivityPage"],
  [() => Rout_toActivityAddUnits(null, [1]), "/activity/9/unitFormActivity/addUnits", "Acti_ActivityPage"],
  [() => Rout_toReportAddUnits(3, []), "/report/addUnits/3?parentIds=", "ReportApp"],
  [() => Rout_toFlowExecution("r1", { scrollTop: 0 }), "/flow/execute/r1?scrollTop=0", "Flow_ExecutionPage"],
  [() => Sett_goToPage(), "/settings", "Sett_App"],
  [() => Sett_goToPage("about"), "/settings/about", "Sett_App"],
  [() => Rout_toPlayground("icons"), "/playground/icons", "UI_Playground"],
])("%s", (navigate, address, page) => {
  navigate();
  expect(hashHistory.current()).toBe(address);
  // Routes match the path alone, so the query is taken off first.
  expect(Rout_find(routes, Rout_readAddress(address).pathname)?.route.page).toBe(page);
});

test("the path of a flow can be had without going there", () => {
  hashHistory.replace("/todo");
  expect(Rout_flowExecutionPath("r1", { sectionId: 2 })).toBe("/flow/execute/r1?sectionId=2");
  expect(hashHistory.current()).toBe("/todo");
});

// The first consume runs `back` and empties the slot, so the second falls back. Then
// Rout_toPost(2) overwrites the stored action with none, and the third falls back too: 1 and 2
// calls.
test("a way back serves once, and a page opened without one forgets it", () => {
  const back = vi.fn();
  const fallback = vi.fn();
  Rout_toPost(1, back);
  Rout_consumeBackAction(fallback);
  Rout_consumeBackAction(fallback);
  Rout_toPost(1, back);
  Rout_toPost(2);
  Rout_consumeBackAction(fallback);
  expect([back.mock.calls.length, fallback.mock.calls.length]).toEqual([1, 2]);
});

test("a page that takes the place of the one after it is left with one press of the device's Back", async () => {
  const seen: string[] = [];
  const stop = hashHistory.listen(() => void seen.push(hashHistory.current()));
  for (const path of ["/todo", "/post/1", "/post/text/edit/1"]) Rout_push(path);
  for (const _ of [1, 2]) {
    Rout_replace("/post/1");
    Rout_push("/post/text/edit/1");
  }
  Rout_replace("/post/1");
  // Forgets what the pushes and replaces above have reported.
  seen.length = 0;
  history.back();
  await expect.poll(hashHistory.current).toBe("/todo");
  stop();
  expect(seen).toEqual(["/todo"]);
});

test("the way back from the first page of a window leads home, also when the page after it has become the same", async () => {
  Rout_push("/todo"); // as a page that the window has shown before the app
  history.pushState({ id: "first", position: 1 }, "", "#/post/1");
  const seen: string[] = [];
  const stop = hashHistory.listen(() => void seen.push(hashHistory.current()));
  Rout_push("/post/text/edit/1");
  Rout_replace("/post/1");
  seen.length = 0;
  Rout_back();
  await expect.poll(() => seen).toEqual(["/"]);
  stop();
});

test("two taps on the way back, before the page has changed, lead back once", async () => {
  for (const path of ["/todo", "/search", "/settings"]) Rout_push(path);
  const seen: string[] = [];
  const stop = hashHistory.listen(() => void seen.push(hashHistory.current()));
  Rout_back();
  Rout_back();
  await expect.poll(() => seen).not.toEqual([]);
  // Shows how far the taps went: after one step back "/settings" lies ahead, after two it would be
  // "/search".
  history.forward();
  await expect.poll(() => seen).toEqual(["/search", "/settings"]);
  Rout_back();
  await expect.poll(() => seen.at(-1)).toBe("/search");
  stop();
});

// The saved path loses `elementToRecover` but keeps the other parameter, still encoded as "a%20b".
test("a page that has got its photo is one to come back to, and awaits none", async () => {
  globalThis.deviceShell = fakeShell("Android").shell;
  hashHistory.replace("/flow/execute/r1?sectionId=a%20b&elementToRecover=photo");
  Rout_saveRecoveryPath();
  expect(await Plat_recoverPath()).toBe("/flow/execute/r1?sectionId=a%20b");
  globalThis.deviceShell = undefined;
});

test("the device's Back closes the topmost thing that lies over a page, before it leads anywhere", async () => {
  const seen: string[] = [];
  const stop = hashHistory.listen(() => void seen.push(hashHistory.current()));
  for (const path of ["/todo", "/search", "/settings"]) Rout_push(path);
  history.back();
  await expect.poll(() => seen.at(-1)).toBe("/search"); // there is a page to go forward to
  seen.length = 0;

  // This `close` only takes a note and leaves the layer in place, so the layer is still there for
  // the later steps.
  const removeLower = addLayer({ close: () => seen.push("closed the lower") });
  history.forward(); // a mouse may have a button for it
  await expect.poll(() => seen).toEqual(["closed the lower"]);
  // The browser did go forward to "/settings", and was sent back before the layer was closed.
  expect(location.hash).toBe("#/search");
  seen.length = 0;
  // Closing may itself lead to another page. That works because it runs only once the browser is
  // back at "/search", so the push is not queued and "/notifications" lands after it.
  const removeUpper = addLayer({
    close() {
      removeUpper();
      Rout_push("/notifications");
    },
  });
  history.back();
  await expect.poll(() => seen).toEqual(["/notifications"]);
  // The upper layer is gone, so the lower one is closed this time and the page stays.
  history.back();
  await expect.poll(() => seen).toEqual(["/notifications", "closed the lower"]);
  expect(hashHistory.current()).toBe("/notifications");
  // A step that the app takes itself doesn't ask the layers: the page changes although the lower
  // one is still open.
  Rout_back(); // the app's own step
  await expect.poll(() => seen.at(-1)).toBe("/search");

  removeLower();
  const removeQuestion = addLayer({}); // it can only be answered
  history.back();
  await expect.poll(() => seen.at(-1)).toBe("/todo");
  removeQuestion();
  stop();
});

// Each row has the press, what the app does in the same turn, and the pages that two steps back
// must then show.
test.each([
  ["opens another page", () => history.back(), () => Rout_push("/planner"), ["/planner", "/settings"]],
  ["follows a link", () => history.back(), followLinkOnTheWay, ["/planner", "/search"]],
  ["gets no answer from its browser", ignoredStep, () => {}, ["/settings", "/search"]],
])("whoever presses Back over something open, while the app %s, can go on", async (_, press, act, places) => {
  const stop = hashHistory.listen(() => {});
  for (const path of ["/todo", "/search", "/settings"]) Rout_push(path);
  // `remove` is declared on the next line, which is fine because `close` runs only after the
  // press.
  const close = vi.fn(() => remove());
  const remove = addLayer({ close });
  press();
  act();
  await expect.poll(() => close.mock.calls.length).toBe(1);
  // The address must change at once. If the module still took itself to be on its way back, the
  // push would wait in its queue.
  Rout_push("/notifications");
  expect(location.hash).toBe("#/notifications");
  for (const place of places) {
    Rout_back();
    await expect.poll(hashHistory.current).toBe(place);
  }
  stop();
});

function followLinkOnTheWay(): void {
  const follow = () => {
    location.hash = "/planner";
  };
  // Added after the history module's own listener, so it runs once that has asked for the step
  // forward to "/settings". The new entry cuts "/settings" off, which is why "/search" comes after
  // "/planner" on the way back.
  addEventListener("popstate", follow, { once: true });
}

/** The way back to the page: the browser knows of none there. */
function ignoredStep(): void {
  // Only the module's step to return uses `go`; the press below is history.back() and still works.
  // When the wait ends, the module puts "/settings" into the history anew.
  const go = vi.spyOn(history, "go").mockImplementationOnce(() => {});
  onTestFinished(() => go.mockRestore());
  history.back();
}

// In the first row the module sees at once that there is no way back. In the others it learns it
// only when the wait for the step runs out.
test.each([
  ["tells", () => void vi.stubGlobal("navigation", { canGoBack: false })],
  ["ignores the step", () => ignoreStepsAfter(0)],
  ["ignores the step from a page that stands there twice", () => ignoreStepsAfter(1)],
])("the way back to a page that the browser has forgotten leads home, where it %s", async (_, forget) => {
  const stop = hashHistory.listen(() => {});
  for (const path of ["/todo", "/search", "/settings"]) Rout_push(path);
  // Now "/search" stands there twice. In the last row the first step reaches the other entry, and
  // the module's own second step is the one ignored.
  Rout_replace("/search");
  onTestFinished(() => {
    vi.unstubAllGlobals();
    vi.restoreAllMocks();
  });
  forget();
  Rout_back();
  await expect.poll(hashHistory.current).toBe("/");
  // Going home must also end the step that never arrived, or later calls of back() would be taken
  // for a second tap and do nothing.
  expect(hashHistory.isOnItsWay()).toBe(false);
  stop();
});

function ignoreStepsAfter(count: number): void {
  // Bound, because the browser's `go` must be called on `history`.
  const go = history.go.bind(history);
  const spy = vi.spyOn(history, "go").mockImplementation(() => {});
  // Implementations set for one call are used up before the general one: with 1, the first step is
  // real and those after it do nothing.
  for (let step = 0; step < count; step++) spy.mockImplementationOnce(go);
}

test("a step back that the phone has slept through leads to the page before, not home", async () => {
  const seen: string[] = [];
  for (const path of ["/todo", "/search", "/settings"]) Rout_push(path);
  const stop = hashHistory.listen(() => void seen.push(hashHistory.current()));
  // Swallows the step that Rout_back asks for; the test takes it by hand later.
  const go = vi.spyOn(history, "go").mockImplementationOnce(() => {});
  onTestFinished(() => go.mockRestore());
  Rout_back();
  const wakeUp = performance.now() + 3100;
  // Blocks the page for longer than the three seconds that the module waits. A single timer of
  // that length would be due right afterwards and lead home.
  while (performance.now() < wakeUp);
  await Util_sleep(10); // the timers that are due come before the step
  history.go(-1);
  await expect.poll(() => seen).toEqual(["/search"]);
  stop();
});

test("a step back for which a busy browser takes seconds leads to the page before, not home", async () => {
  const seen: string[] = [];
  for (const path of ["/todo", "/search", "/settings"]) Rout_push(path);
  const stop = hashHistory.listen(() => void seen.push(hashHistory.current()));
  const go = vi.spyOn(history, "go").mockImplementationOnce(() => {});
  // Must come before Rout_back, so that the wait starts on the faked clock. Only intervals are
  // faked; the browser's own steps go on as usual.
  vi.useFakeTimers({ toFake: ["setInterval", "clearInterval"] });
  onTestFinished(() => {
    vi.useRealTimers();
    go.mockRestore();
  });
  Rout_back();
  // Just short of the whole wait: 29 of its 30 turns of a tenth of a second.
  vi.advanceTimersByTime(2900);
  history.go(-1);
  await expect.poll(() => seen).toEqual(["/search"]);
  stop();
});

test("the way to the first page ends at the oldest one that the browser remembers", async () => {
  const stop = hashHistory.listen(() => {});
  for (const path of ["/todo", "/search", "/settings"]) Rout_push(path);
  // The module would go back to position 1, at least two pages away, but index 1 means that the
  // browser has only one entry before this one. The smaller number counts, so it goes from
  // "/settings" to "/search".
  vi.stubGlobal("navigation", { currentEntry: { index: 1 } });
  onTestFinished(() => void vi.unstubAllGlobals());
  await hashHistory.backToFirst();
  expect(hashHistory.current()).toBe("/search");
  stop();
});
