/*
 * Runs the finished-report page in a real browser against a stubbed server, and checks what people
 * read and where their taps lead. Before each test the databases are opened and given one workflow
 * and two units, because the page joins the server's report with such rows. Each test then draws
 * the page through `show`, which replaces the network calls but leaves the real
 * `fetchViewedReport` in place. So joining, grouping and drawing are tested together, by reading
 * the DOM or the current hash route.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { page } from "vitest/browser";
import { cleanup, render } from "vitest-browser-react";
import { openDatabases } from "../../../test/signed-in-device.ts";
import { HttpError } from "../../api/http-error.ts";
import { Base_commonDeps } from "../../app-core/common-deps.ts";
import { QuietClientLogger } from "../../base/log/logger.ts";
import type { ServerReport } from "../../domain/reports/server-report.ts";
import type { ReportAnswerValue } from "../../engine/report-answer-value.ts";
import { Rout_consumeBackAction } from "../../router/back-action.ts";
import { hashHistory } from "../../router/history.ts";
import { Rout_toPost } from "../../router/routes/post.ts";
import { Rout_toReportView } from "../../router/routes/report.ts";
import { Shared_registerElements } from "../../shared/register.ts";
import { IDB_workflowsWrite } from "../../storage/legacy-db/repositories.ts";
import { units } from "../../storage/main-db/main-db.ts";
import { Rpts_View } from "./view-page.tsx";
import { fetchViewedReport } from "./viewed-report.ts";

Shared_registerElements();

beforeEach(async () => {
  await openDatabases();
  // Stored as deleted on purpose: the heading "Pump service" can only appear if the title lookup
  // includes deleted workflows.
  await IDB_workflowsWrite(new QuietClientLogger(), [
    { id: 3, name: "Pump service", type: "task", isDeleted: true },
  ]);
  // Units 7 and 8 are known. Unit 99 is left out, so an answer that names it has to read
  // "Unrecognised unit".
  await units().bulkPut([7, 8].map((id) => ({ kind: "KnownUnit", id, name: `Pump ${id}`, data: {} }) as any));
});

const address = (id: string) => `https://files.test/api/files/${id}`;
const files = ["done", "processing"].map((fileId) => ({
  ...{
    fileId,
    fileName: `${fileId}.pdf`,
    extension: ".pdf",
    fileSizeInBytes: 5200,
    fetchUrl: address(fileId),
  },
}));

/** The server gives the address of every file but the one that it is still processing. */
async function show(
  report: Partial<ServerReport> | null,
  isOnline = async () => true,
  failures: Error[] = [],
) {
  const getFile = async (id: string) => {
    // This rejection is what leaves a file's button disabled with "Not available yet", and makes a
    // photo fall back to the icon.
    if (id === "processing") throw new Error("File is not complete");
    // The id is kept in a data URL, so a test can tell from `data:,one` which file was asked for,
    // and the browser loads it without a network.
    return `data:,${id}`;
  };
  const httpClient = {
    ...Base_commonDeps().httpClient,
    getFile,
    getFileMetaBulk: async () => ({ fileMeta: files }),
  };
  const deps = { ...Base_commonDeps(), httpClient, isOnline, reportError: vi.fn(), locale: "en-GB" } as any;
  const server = async () => {
    // Failures are used up in order, one for each fetch. With a single error in the list the first
    // fetch fails and the next one gets the report.
    const failure = failures.shift();
    if (failure) throw failure;
    // Null passes through as null, which means that the server has no such report. Otherwise the
    // given fields are laid over id 5 and workflow 3.
    return report && ({ id: 5, workflow: 3, ...report } as ServerReport);
  };
  const fetchReport: typeof fetchViewedReport = (logger, id) =>
    fetchViewedReport(logger, id, { fetchReport: server });
  return render(<Rpts_View params={{ reportId: "5" }} deps={deps} fetchReport={fetchReport} />);
}

/**
 * Each value is paired with the whole text of its element. Texts of neighbouring elements run
 * together, so "Rust" and "Noise" read "RustNoise", and a file of 5200 bytes reads "pdf", its name
 * and "5.2 KB" without spaces. False and 0 are here because a check for truthiness would drop
 * them, and the made-up type "poem" has to leave its element empty.
 */
const values: [ReportAnswerValue, string][] = [
  [{ type: "boolean", value: false }, "No"],
  [{ type: "date", value: "2026-05-01" }, "Fri, 1 May 2026"],
  [{ type: "number", value: 0 }, "0"],
  [{ type: "calculation", value: 7.5 }, "7.5"],
  [{ type: "string", value: "<b>Leaks</b>" }, "<b>Leaks</b>"],
  [{ type: "select", value: ["Rust", "Noise"] }, "RustNoise"],
  [{ type: "units", value: "no-units-available" }, "No Units Available"],
  [{ type: "units", value: [7, 99] }, "Pump 7Unrecognised unit"],
  [{ type: "reports", value: ["sub-task", "unknown"] }, "New sealSubject: Pump 8"],
  [{ type: "files", value: ["done", "processing"] }, "pdfdone.pdf5.2 KBpdfprocessing.pdfNot available yet"],
  [{ type: "poem" } as any, ""],
];

test("each type of answer is shown in its own way, and what it names can be opened", async () => {
  // A section has no answer of its own to show. The texts are compared with those of `values`
  // alone, so one more element for the section would fail the test.
  const section = { label: "Left out", value: { type: "section", value: "completed" } as const };
  const { container } = await show({
    answers: [section, ...values.map(([value], at) => ({ label: String(at), value }))],
    reportDetails: { "sub-task": { title: "New seal", postId: "post", unitSubjectId: 8 } },
  });
  // The elements are looked up anew at each poll, since units and files may fill in after the
  // first draw.
  const shown = () =>
    [...container.querySelectorAll(".Rpts_View_answer-value")].map((one) => one.textContent);
  await expect.poll(shown).toEqual(values.map(([, text]) => text));
  await expect.element(page.getByRole("heading", { name: "Pump service" })).toBeVisible();
  await expect.element(page.getByRole("button", { name: "done.pdf" })).toBeEnabled();
  await expect.element(page.getByRole("button", { name: "processing.pdf" })).toBeDisabled();
  await page.getByRole("button", { name: "New seal" }).click();
  // The route is built from the `postId` in `reportDetails`, not from the id "sub-task" that the
  // answer holds.
  expect(hashHistory.current()).toBe("/post/post");
});

test("photos are found by name or id, with what was drawn on them; videos play", async () => {
  // "one.jpg" has to find the address kept under "one", while "two" matches its key as it stands.
  const { container } = await show({
    answers: [
      { label: "Photos", value: { type: "photos", value: ["one.jpg", "two", "processing"] } },
      {
        label: "Captured",
        value: {
          type: "extensible-files",
          value: [
            { type: "PhotoFile", photo: "three", annotation: "drawing" },
            { type: "VideoFile", video: "four" },
          ],
        },
      },
    ],
    photoUrls: Object.fromEntries(
      ["one", "two", "processing", "three", "drawing", "four"].map((id) => [id, address(id)]),
    ),
  });
  // `getAttribute` gives the text as written, where the `src` property would give a resolved
  // address. That lets the relative path of the fallback icon be compared.
  const sources = (selector: string, name = "src") =>
    [...container.querySelectorAll(selector)].map((one) => one.getAttribute(name));
  await expect
    .poll(() => sources(".Rpts_View_photo"))
    .toEqual(["data:,one", "data:,two", "shared/images/quelby-fallback-icon.svg"]);
  await expect.poll(() => sources("quelby-annotated-image")).toEqual(["data:,three"]);
  expect(sources("quelby-annotated-image", "annotation")).toEqual(["data:,drawing"]);
  expect(sources("video")).toEqual(["data:,four"]);
});

test("a report without answers says where to find it, and leads to its unit and its post", async () => {
  // Opens the report with a way back to the post, before the page is drawn. The Back button at the
  // end of the test relies on it.
  Rout_toReportView(5, () => Rout_toPost("its-post"));
  await show({ answers: null, subjectUnitId: 7 });
  const apology = page.getByText("Oops! Looks like you can't view this report from the app.");
  await expect.element(apology).toBeVisible();
  await page.getByRole("button", { name: "Pump 7" }).click();
  expect(hashHistory.current()).toBe("/unit/content/7");
  // Takes the first page out of the document, so that the later queries find the second one alone.
  await cleanup();
  // The callback given here does nothing, so the move to `/report/view/5` must come from the
  // action that was stored when the unit was opened.
  Rout_consumeBackAction(() => {});
  expect(hashHistory.current()).toBe("/report/view/5");
  // Offline this time: Back has to work without a report, and still lead to the post after the
  // detour through the unit.
  await show(null, async () => false);
  await page.getByRole("button", { name: "Back", exact: true }).click();
  expect(hashHistory.current()).toBe("/post/its-post");
});

test("offline it says so, and shows the report once it can", async () => {
  // The first false meets the opening of the page, the second the first tap, and from then on the
  // answer is true. That makes three calls in all.
  const isOnline = vi.fn().mockResolvedValueOnce(false).mockResolvedValueOnce(false).mockResolvedValue(true);
  await show({ answers: [{ label: "Oil", value: { type: "boolean", value: true } }] }, isOnline);
  const tryAgain = page.getByRole("button", { name: "Try again" });
  await tryAgain.click();
  // Makes sure that the first tap has used up the second false before the next tap is made.
  await expect.poll(() => isOnline).toHaveBeenCalledTimes(2);
  await tryAgain.click();
  await expect.element(page.getByText("Oil")).toBeVisible();
  expect(isOnline).toHaveBeenCalledTimes(3);
});

test("who opens a report as the connection breaks can try again", async () => {
  const answers: ServerReport["answers"] = [{ label: "Oil", value: { type: "boolean", value: true } }];
  // The device counts as online here, so the fetch itself fails. An `HttpError` without an answer
  // has to lead to the same page as being offline.
  await show({ answers }, undefined, [new HttpError("The request got no answer")]);
  await page.getByRole("button", { name: "Try again" }).click();
  await expect.element(page.getByText("Oil")).toBeVisible();
});

test("a report that the server does not have leads to the page that says so", async () => {
  await show(null);
  await expect.poll(() => hashHistory.current()).toBe("/not-found");
});
