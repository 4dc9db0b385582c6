/*
 * Follows a debug dump both ways: building it, removing secrets, sending it in pieces or sharing
 * it as a file, and loading one into a device. The databases are opened once for all tests, and
 * the sign-in is set anew before each. Sending, sharing and picking a file are replaced by
 * functions that record or supply the data.
 */
import { beforeAll, beforeEach, expect, test, vi } from "vitest";
import { acme, ann, ben, openDatabases, setSignIn } from "../../../../test/signed-in-device.ts";
import { fakeShell } from "../../../base/device/fake-shell.ts";
import { QuietClientLogger } from "../../../base/log/logger.ts";
import { DS_setData } from "../../../base/store/data-store.ts";
import { DS_getData } from "../../../base/store/get-data.ts";
import {
  IDB_fixesReadAll,
  IDB_reportsReadAll,
  IDB_reportsWrite,
  IDB_taskReportsReadAll,
} from "../../../storage/legacy-db/repositories.ts";
import { IDB_lastUpdateName } from "../../../storage/legacy-db/schema.ts";
import {
  Rpts_openReportDelete,
  Rpts_openReportRead,
  Rpts_openReportWrite,
} from "../../../storage/main-db/open-report.ts";
import { loadDataDump } from "../data-dump.ts";
import { Sett_downloadDebugInfo } from "../download-dump.ts";
import { Sett_sendDebugDump, Sett_sendDebugInfo } from "../send-dump.ts";
import { dumpText, Sett_buildDebugDump } from "./build.ts";

const token = "0123456789abcdef";

beforeAll(openDatabases);
// Needed before each test, because loading a dump can change the user: one test ends signed in as
// ben, and those after it expect ann.
beforeEach(() => setSignIn({ status: "complete" }, { accessToken: token, customer: acme, user: ann }));

const image = `data:image/png;base64,${"A".repeat(5000)}`;

test("a dump holds the tables asked for, and short images in the open visit alone", async () => {
  await IDB_reportsWrite(new QuietClientLogger(), [{ reportId: 1, content: image }]);
  await Rpts_openReportWrite({
    steps: [{ content: image, note: { content: image } }, { content: "text" }],
  } as any);
  const { tables, localStorage } = await Sett_buildDebugDump(["reports", "fixes"]);
  // Of the 5,022 characters the first 100 stay. Only the content of a step itself is cut: the
  // image in its note and the one in the reports table keep their full length.
  const cut = image.slice(0, 100);
  expect(tables).toEqual({
    reports: [{ reportId: 1, content: image }],
    fixes: [],
    openReport: { steps: [{ content: cut, note: { content: image } }, { content: "text" }] },
  });
  expect(localStorage).toEqual({ user: ann, nextDeletion: null, [IDB_lastUpdateName]: null });
  // Without an open visit the dump has no `openReport` key at all, not an empty one.
  await Rpts_openReportDelete();
  expect((await Sett_buildDebugDump([])).tables).toEqual({});
  await expect(Sett_buildDebugDump(["files"])).rejects.toThrow("Unrecognized table");
});

test("no token and no password leaves the device", async () => {
  // Two ways to hide a secret: `password` is dropped for its key, while the token sits inside a
  // text and has to be cut out of it, leaving `?b=1`.
  const fields = { password: "open-sesame", note: `see https://a.example/?token=${token}&b=1` };
  await IDB_reportsWrite(new QuietClientLogger(), [{ reportId: 1, ...fields }]);
  const text = dumpText(await Sett_buildDebugDump(["reports"]));
  expect(text).not.toMatch(/open-sesame|0123456789abcdef/);
  expect(JSON.parse(text).tables.reports).toEqual([{ reportId: 1, note: "see https://a.example/?b=1" }]);
});

const mebibyte = 1024 * 1024;

// Without the feature the pieces carry no index. With it they are numbered from 0.
test.each([
  { features: [], places: [undefined, undefined] },
  { features: ["debug.dump.chunkIndex"], places: [0, 1] },
])(
  "a dump goes in pieces that make the same text again: features $features",
  async ({ features, places }) => {
    DS_setData("FeatureFlagsUpdated", () => ({ featureFlags: features }));
    // "a😀" has three UTF-16 units, so the notes come to 4.5 mebi-units: more than one piece of 4
    // and less than two. A cut may also fall between the two halves of an emoji, which joining has
    // to mend.
    await IDB_reportsWrite(new QuietClientLogger(), [{ reportId: 1, notes: "a😀".repeat(1.5 * mebibyte) }]);
    const sent: any[] = [];
    // The trip through JSON copies the body as it would be sent, which drops an undefined
    // `chunkIndex`. `void` makes the answer undefined.
    const send = async (_: string, body: object): Promise<any> =>
      void sent.push(JSON.parse(JSON.stringify(body)));
    expect(await Sett_sendDebugDump(["reports"], { send })).toBe(true);
    expect(sent.map(({ chunkIndex }) => chunkIndex)).toEqual(places);
    expect(sent[0].dump.string).toHaveLength(4 * mebibyte);
    const [report] = JSON.parse(sent.map(({ dump }) => dump.string).join("")).tables.reports;
    // Compared outside `expect`, so a mismatch prints true and false and not two texts of over
    // four million characters.
    expect(report.notes === "a😀".repeat(1.5 * mebibyte)).toBe(true);
  },
);

test("a piece that fails ends its dump, and the person hears of it", async () => {
  const send = vi.fn(async (): Promise<any> => Promise.reject(new Error("offline")));
  const reportError = vi.fn();
  const messages = () => DS_getData().snackbarMessages;
  await Sett_sendDebugInfo({ sendDump: (tables) => Sett_sendDebugDump(tables, { send, reportError }) });
  expect(send).toHaveBeenCalledTimes(2); // once for each dump
  expect(reportError).toHaveBeenCalledWith(new Error("offline"), {
    tags: { context: "Failed during sendDebugInfo" },
  });
  expect(messages()).toEqual(["Sending data dump", "Sending the data dump failed"]);
  // The same store still holds the earlier messages, so only the last one is looked at.
  await Sett_sendDebugInfo({ sendDump: async () => true });
  expect(messages().at(-1)).toBe("Finished sending data dump");
});

test("a device shares the debug file, and tells only of a success", async () => {
  const shared: any[] = [];
  let fails = true;
  const share = (options: object, onSuccess: () => void, onError: (message: string) => void) => {
    shared.push(options);
    if (fails) onError("no app for it");
    else onSuccess();
  };
  vi.stubGlobal("deviceShell", fakeShell("iOS", { share }).shell);
  // The shell's message arrives as a plain string, not an Error, which is why `toBe` is used and
  // not `toThrow`.
  await expect(Sett_downloadDebugInfo()).rejects.toBe("no app for it");
  expect(DS_getData().snackbarMessages).toEqual([]);
  fails = false;
  await Sett_downloadDebugInfo();
  expect(DS_getData().snackbarMessages).toEqual(["Finished downloading debug file"]);
  expect(shared[1].subject).toBe("Quelby Debug File");
  expect(JSON.parse(shared[1].message).localStorage.user).toEqual(ann);
  vi.unstubAllGlobals();
});

const picked = (text: string) => ({ pickFile: async () => new File([text], "dump.json") });
/**
 * Encoded twice, as loadDataDump parses twice: the outer object has a `string`, and that string is
 * the JSON of the dump.
 */
const asSent = (dump: object) => picked(JSON.stringify({ string: JSON.stringify(dump) }));

test("a dump of somebody's visits takes the place of what is here, and leaves the rest", async () => {
  const visit = { clientId: "theirs" };
  await IDB_reportsWrite(new QuietClientLogger(), [{ reportId: 1 }, { reportId: 2, clientId: "own" }]);
  const task_report = [{ id: 4, date: "2026-03-05T00:00:00.000Z", report: { type: "notes" } }];
  const tables = { reports: [{ reportId: 1, clientId: "theirs" }], task_report, openReport: visit };
  await loadDataDump(asSent({ tables, localStorage: { user: ben } }));
  // Only the user changes. The access token stays that of the present sign-in.
  expect(DS_getData()).toMatchObject({ user: ben, accessToken: token });
  // Report 1 is overwritten and report 2 stays, so loading writes row by row and does not empty
  // the table first.
  expect(await IDB_reportsReadAll()).toMatchObject([{ clientId: "theirs" }, { clientId: "own" }]);
  // JSON has no dates, so the text from the dump must have become a Date again.
  expect(await IDB_taskReportsReadAll()).toEqual([{ ...task_report[0], date: new Date("2026-03-05") }]);
  // The dump has no `fixes`, and loading must cope with the missing table.
  expect(await IDB_fixesReadAll()).toEqual([]);
  expect(await Rpts_openReportRead()).toEqual(visit);
});

// In the second case `openReport` is a string and has no `clientId`, so it is not written over the
// visit on the device.
test.each([
  ["nobody and no visit", { tables: {}, localStorage: { user: null } }],
  [
    "a visit that could not be shortened",
    { tables: { openReport: "Failed to trim without errors" }, localStorage: { user: null } },
  ],
])("a dump with %s leaves the present person and visit", async (_, dump) => {
  const visit = { clientId: "own" } as any;
  await Rpts_openReportWrite(visit);
  await loadDataDump(asSent(dump));
  expect(DS_getData().user).toEqual(ann);
  expect(await Rpts_openReportRead()).toEqual(visit);
});

test("the debug file of a person is not what is read", async () => {
  // This file has the tables at the top and no `string`, so the second JSON.parse gets undefined
  // and throws before anything is written.
  await expect(
    loadDataDump(picked(JSON.stringify({ tables: {}, localStorage: { user: ben } }))),
  ).rejects.toThrow();
  expect(DS_getData().user).toEqual(ann);
});
