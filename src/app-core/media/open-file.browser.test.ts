/*
 * Drives `Plat_downloadAndOpenFile` along its two ways: through a fake device shell that lists its
 * calls, and through a browser whose `window.open` is replaced. `open` covers a download that ends
 * at once, `slowPhone` one that the test ends by hand while fake timers move the clock. The module
 * under test keeps its running downloads and unseen documents in sets that outlive a test, so
 * `slowPhone` begins with a new visit to the page, which keeps it from joining a download left
 * over from an earlier test.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { confirm } from "../../../test/confirm.tsx";
import { fakeShell } from "../../base/device/fake-shell.ts";
import type { DeviceFolders, DeviceShell } from "../../base/device/shell.ts";
import { DS_getData } from "../../base/store/get-data.ts";
import { hashHistory } from "../../router/history.ts";
import { clickDownloadLink, Plat_downloadAndOpenFile } from "./open-file.ts";

const url = "https://files.test/1";

const tapped = (isActive: boolean) =>
  vi.spyOn(navigator.userActivation, "isActive", "get").mockReturnValue(isActive);

// Unless a test says otherwise, the tap counts as recent, so a browser opens its window without
// asking.
beforeEach(() => void tapped(true));
afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
});

/**
 * Waits for the whole download, so the results can be checked at once. `own` replaces parts of the
 * fake shell, such as its folders or a method that is to fail.
 */
async function open(name: string, platform: "iOS" | "Android" = "Android", own: Partial<DeviceShell> = {}) {
  const { shell, calls } = fakeShell(platform, own);
  const reportError = vi.fn();
  const showDialog = vi.fn();
  await Plat_downloadAndOpenFile(url, name, "text/plain", { shell, reportError, showDialog });
  return { calls, reportError, showDialog };
}

test.each<["iOS" | "Android", Partial<DeviceFolders>, string]>([
  ["Android", { externalData: "file:///card/", documents: "file:///documents/" }, "file:///card/"],
  ["iOS", { externalData: "file:///card/", documents: "file:///documents" }, "file:///documents/"],
  ["iOS", {}, "file:///data/"],
])("on %s with the folders %j a file goes to %s", async (platform, folders, expected) => {
  const own = {
    folders: { application: "", data: "file:///data/", documents: null, externalData: null, ...folders },
  };
  const { calls, reportError } = await open("my site plan.txt", platform, own);
  const path = `${expected}my_site_plan.txt`;
  expect(calls).toEqual([
    ["downloadFile", url, path],
    ["openFile", path, "text/plain"],
  ]);
  expect(reportError).not.toHaveBeenCalled();
});

// Spaces and both kinds of slash become underscores, which makes one plain name of
// "../../app/index.html". An empty name and the two dot names have nothing to replace. They throw
// before the shell is called, hence no path and one report.
test.each([
  ["../../app/index.html", "file:///data/.._.._app_index.html"],
  ["..\\a", "file:///data/.._a"],
  ["..", undefined],
  [".", undefined],
  ["", undefined],
])("a file named %j cannot leave the folder", async (name, path) => {
  const { calls, reportError } = await open(name);
  expect(calls[0]?.[2]).toBe(path);
  expect(reportError).toHaveBeenCalledTimes(path ? 0 : 1);
});

// Status 9 alone brings the dialog, but the report is made in each case. It carries the name the
// file was saved under, "a_b.txt", not the one handed in.
test.each([
  [{ status: 9 }, 1],
  [{ status: 8 }, 0],
  [new Error("no space"), 0],
])("a failure %j is reported, with %i dialogs", async (failure, dialogs) => {
  const openFile = () => Promise.reject(failure);
  const { reportError, showDialog } = await open("a b.txt", "Android", { openFile });
  expect(reportError).toHaveBeenCalledWith(failure, { extra: { url, name: "a_b.txt" } });
  expect(showDialog).toHaveBeenCalledTimes(dialogs);
});

const openPage = () => hashHistory.replace("/post/1");

/** A phone on which a download ends when the test says so. */
function slowPhone(own: Partial<DeviceShell> = {}) {
  openPage();
  // The age of a download is the difference of two `Date.now()` values, so the date has to move
  // together with the timers.
  vi.useFakeTimers({ toFake: ["setTimeout", "Date"] });
  const downloads: { path: string; end: () => void }[] = [];
  // The promise stays open until the test calls `end`. This method takes the place of the one that
  // lists its calls, so `calls` shows just what was opened.
  const downloadFile = (_: string, path: string) =>
    new Promise<void>((end) => void downloads.push({ path, end }));
  const { shell, calls } = fakeShell("Android", { downloadFile, ...own });
  const told = { reportError: vi.fn(), showDialog: vi.fn() };
  const tap = async (address: string, isStillHere = true) => {
    const letGo = vi.fn();
    const goOn = () => isStillHere;
    void Plat_downloadAndOpenFile(address, "a.txt", "text/plain", { shell, goOn, ...told }).then(letGo);
    // One millisecond before the minute is up the caller must still be waiting, and at 60,000 it
    // must be free. A tap therefore also moves the clock on by a minute.
    await vi.advanceTimersByTimeAsync(59_999);
    expect(letGo).not.toHaveBeenCalled();
    await vi.advanceTimersByTimeAsync(1);
    expect(letGo).toHaveBeenCalled();
  };
  const end = async (download: number) => {
    downloads[download]!.end();
    // Moves no time, but lets the steps that wait for the download run before the test goes on.
    await vi.advanceTimersByTimeAsync(0);
  };
  return { tap, end, downloads, calls, ...told };
}

test("further taps join the download of a document for five minutes, and open it once", async () => {
  const { tap, end, downloads, calls } = slowPhone();
  // These taps fall at minutes 0 to 4 and share one download. One person who is still there, the
  // third, is enough for the file to be opened. The next tap comes at minute 5, when the age is no
  // longer below the limit, and starts a second download.
  for (const isStillHere of [false, false, true, false, false]) await tap(url, isStillHere);
  expect(downloads).toHaveLength(1);
  await tap(url);
  expect(downloads).toHaveLength(2);
  for (const download of [0, 1]) await end(download);
  expect(calls).toEqual([["openFile", downloads[0]!.path, "text/plain"]]);
});

test("who has joined a download is not let go before the document shows: one more tap would download it anew", async () => {
  // The app that opens the file never answers, so the joined tap has to wait out its full minute,
  // though its download has ended.
  const { tap, end } = slowPhone({ openFile: () => new Promise(() => {}) });
  await tap(url);
  const joined = tap(url);
  await end(0);
  await joined;
});

test("a download from before the phone slept is not joined, also where timers slept, too", async () => {
  const { tap, downloads } = slowPhone();
  await tap(url);
  // Sets the date ahead without firing any timer, as when a phone sleeps.
  vi.setSystemTime(Date.now() + 10 * 60_000);
  await tap(url);
  expect(downloads).toHaveLength(2);
});

test("who opens the page again after a download has hung gets a new one, and sees the document once", async () => {
  const { tap, end, downloads, calls } = slowPhone();
  // The part after "?" does not count when documents are compared, so signatures 1 and 2 mean the
  // same document. It is the new visit that keeps the second tap from joining.
  await tap(`${url}?signature=1`);
  openPage();
  await tap(`${url}?signature=2`);
  await tap("https://files.test/2");
  // None of the three has ended, so their names are all in use: a.txt, 2_a.txt and 3_a.txt.
  expect(new Set(downloads.map(({ path }) => path)).size).toBe(3);
  // Download 1 ends first and opens the document. Download 0 then finds it already seen and opens
  // nothing, while 2 is a document of its own.
  for (const download of [1, 0, 2]) await end(download);
  const opened = [1, 2].map((download) => ["openFile", downloads[download]!.path, "text/plain"]);
  expect(calls).toEqual(opened);
});

test.each([
  ["who is still there", true, 1],
  ["nobody who has gone elsewhere", false, 0],
])("a document that comes after more than a minute is shown to %s", async (_who, isStillHere, times) => {
  const openFile = vi.fn(() => Promise.reject({ status: 9 }));
  const { tap, end, showDialog } = slowPhone({ openFile });
  await tap(url, isStillHere);
  await end(0);
  expect(openFile).toHaveBeenCalledTimes(times);
  expect(showDialog).toHaveBeenCalledTimes(times);
});

test("a browser opens the address in a new window", async () => {
  const openWindow = vi.spyOn(window, "open").mockReturnValue(null);
  await Plat_downloadAndOpenFile(url, "a.txt", "text/plain");
  expect(openWindow).toHaveBeenCalledWith(url, "_blank", "noopener");
});

test("a file that comes too late for a browser to open it opens with another tap", async () => {
  // Without a recent tap the window has to wait for the dialog's button, whose click is a new tap.
  tapped(false);
  const openWindow = vi.spyOn(window, "open").mockReturnValue(null);
  await Plat_downloadAndOpenFile(url, "a.txt", "text/plain");
  expect(openWindow).not.toHaveBeenCalled();
  await confirm("Ok");
  expect(openWindow).toHaveBeenCalledWith(url, "_blank", "noopener");
  expect(DS_getData().dialog.props.open).toBe(false);
});

test("a page that was opened from a file stays when a document of another host is opened", () => {
  const targets: string[] = [];
  vi.spyOn(HTMLAnchorElement.prototype, "click").mockImplementation(function (this: HTMLAnchorElement) {
    targets.push(this.target);
  });
  clickDownloadLink(url, "a.txt");
  expect(targets).toEqual(["_blank"]);
});

// The URL parser drops leading spaces and lowercases the scheme, so " JavaScript:" is refused like
// the plain spelling. A path without a scheme takes that of the page.
test.each([
  ["javascript:alert(document.domain)", false],
  [" JavaScript:alert(1)", false],
  ["data:text/html,<script>alert(1)</script>", false],
  ["blob:https://app.test/1", true],
  ["/api/files/1", true],
])("whether the address %s is opened: %s", async (address, isOpened) => {
  const openWindow = vi.spyOn(window, "open").mockReturnValue(null);
  const reportError = vi.fn();
  await Plat_downloadAndOpenFile(address, "a.txt", "text/plain", { reportError });
  expect(openWindow).toHaveBeenCalledTimes(isOpened ? 1 : 0);
  expect(reportError).toHaveBeenCalledTimes(isOpened ? 0 : 1);
});
