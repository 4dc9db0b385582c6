/*
 * Tests the files question in a real browser, from picking and refusing files to removing them.
 * `show` stages the element with a given answer and stubbed services, and returns the recorded
 * writes (`values`), the service calls and a reader for texts by class name. File ids are derived
 * from names, so an expectation can spell out an answer without looking ids up.
 */
import { expect, onTestFinished, test, vi } from "vitest";
import { page } from "vitest/browser";
import { render } from "vitest-browser-react";
import { takesTaps } from "../../../../test/takes-taps.ts";
import { UnrecognisedExtensionError } from "../../../base/files/file-types.ts";
import { DS_getData } from "../../../base/store/get-data.ts";
import { answer } from "../../../engine/test-flow.ts";
import type { FileMeta } from "../../../storage/rows/file-meta.ts";
import type { UploadRecord, UploadStatus } from "../../../storage/rows/upload.ts";
import { Uplo_makeFileUploadData } from "../../../sync/uploads/file-description.ts";
import { testElement } from "../test-elements.ts";
import { stageWidget } from "../test-stage.tsx";
import type { WidgetServices } from "../widget-contract.ts";

/**
 * The default of 1000 bytes is what appears as "1 KB" in the descriptions.
 */
const file = (name: string, size = 1000) => Uplo_makeFileUploadData(`id of ${name}`, name, size, "");

const upload = (name: string, status: UploadStatus = "Uploaded"): UploadRecord => ({
  status,
  fileUploadData: file(name),
  canBeDeletedWhenDone: false,
});

type Shown = {
  fields?: { fileTypes?: string[]; uploadLimit?: number };
  /**
   * Names, not ids. Each one enters the answer and, unless `services` brings its own uploads, also
   * gets a finished upload.
   */
  attached?: string[];
  services?: Partial<WidgetServices>;
};

async function show({ fields, attached, services }: Shown) {
  const ids = attached?.map((name) => `id of ${name}`);
  const reportError = vi.fn();
  // `services` is spread last, so a test can replace the uploads made from `attached` and leave
  // some files of the answer without one.
  const stage = stageWidget(testElement("files-select", fields), {
    answer: ids && answer("files-select", "files-select", ids),
    deps: { reportError },
    services: { uploads: attached?.map((name) => upload(name)), ...services },
  });
  const { container } = await render(stage.widget);
  // `textContent` joins nested elements without a space, hence expectations such as "here.pdf1
  // KB".
  const texts = (part: string) =>
    [...container.querySelectorAll(`.AppCore__flow__ElementFilesSelect__${part}`)].map(
      ({ textContent }) => textContent,
    );
  return { ...stage, reportError, container, texts };
}

/**
 * The name matches as a part, so this finds the button both as "Upload file" and as "Upload
 * another file".
 */
const addButton = page.getByRole("button", { name: "Upload" });
const unsupported = "We don't support this file type. Select one of the following formats";

test("of several picked files those of an accepted kind and size are attached, the others say why not", async () => {
  // The two large files sit on either side of the limit: 999,999,999 bytes pass and 1,000,000,000
  // are refused. The null stands for a pick that yields nothing, and it leaves neither an id nor a
  // message.
  const picked = [
    file("a.pdf"),
    file("b.jpg"),
    null,
    file("c.doc", 999_999_999),
    file("d.pdf", 1_000_000_000),
  ];
  const selectFile = vi.fn(async () => picked);
  const { texts, values } = await show({ attached: ["old.csv"], services: { selectFile } });
  expect(texts("allowedTypes")).toEqual(["Accepted formats: csv, doc, docx, pdf, ppt, pptx, xls and xlsx"]);
  await addButton.click();
  // One write for the whole pick, with the earlier file kept in front.
  await expect.poll(values).toEqual([["id of old.csv", "id of a.pdf", "id of c.doc"]]);
  // The picker gets the extensions with their points and in their own order, though the line on
  // the page shows them sorted. That also proves that sorting didn't touch the shared list.
  expect(selectFile).toHaveBeenCalledWith([
    ...[".pdf", ".ppt", ".pptx", ".doc", ".docx", ".xls", ".xlsx", ".csv"],
  ]);
  expect(texts("selectedFileInvalid")).toEqual([
    `b.jpg${unsupported} .pdf, .ppt, .pptx, .doc, .docx, .xls, .xlsx and .csv`,
    "d.pdfThe file exceeds our 1.0 GB limit.",
  ]);
  await page.getByRole("button", { name: "Clear b.jpg" }).click();
  expect(texts("selectedFileInvalid")).toHaveLength(1);
  // Clearing a refusal is no change of the answer, so the count of writes stays at one.
  expect(values()).toHaveLength(1);
});

test("a file of a kind that nobody can attach is refused by name; any other failure is reported", async () => {
  const full = new Error("The disk is full");
  // The first tap meets the unknown extension and the second the full disk, so the order of the
  // two rejections matters.
  const selectFile = vi
    .fn()
    .mockRejectedValueOnce(new UnrecognisedExtensionError("plan.dwg", ".dwg"))
    .mockRejectedValueOnce(full);
  const { texts, values, reportError } = await show({
    fields: { fileTypes: [".dwg", ".pdf"] },
    services: { selectFile },
  });
  await addButton.click();
  await expect.poll(() => texts("selectedFileInvalid")).toEqual([`plan.dwg${unsupported} .dwg and .pdf`]);
  expect(reportError).not.toHaveBeenCalled();
  await addButton.click();
  await expect.poll(() => reportError.mock.calls).toEqual([[full]]);
  expect(DS_getData().snackbarMessages).toEqual(["The file could not be saved. Please try again."]);
  expect(values()).toEqual([]);
});

test("a file that is removed leaves the answer, and then its upload ends", async () => {
  const { calls, values } = await show({ attached: ["a.pdf", "b.pdf"] });
  const [first, next] = ["a.pdf", "b.pdf"].map((name) =>
    page.getByRole("button", { name: `Remove ${name}` }),
  );
  // Has to come before the clock is faked: from then on a timeout ends only when the test advances
  // it, and this wait could go on until it fails.
  await expect.poll(() => takesTaps(first!)).toBe(true);
  vi.useFakeTimers({ toFake: ["setTimeout", "clearTimeout"] });
  onTestFinished(() => void vi.useRealTimers());
  await first!.click();
  expect(takesTaps(next!)).toBe(false); // it has come under the finger
  // Lets the pause after the list has moved run out, so that the second button takes taps again.
  vi.advanceTimersByTime(350);
  await next!.click();
  // Each entry is one write: first the list without a.pdf, then the empty one.
  expect(values()).toEqual([["id of b.pdf"], []]);
  // Further arguments, such as the logger, are cut off before the comparison.
  await expect
    .poll(() => calls.map(([name, fileId]) => [name, fileId]))
    .toEqual([
      ["cancelUpload", "id of a.pdf"],
      ["cancelUpload", "id of b.pdf"],
    ]);
  await expect.element(page.getByRole("button", { name: "Upload file" })).toBeVisible();
});

test("attached files show from this device, from the server, or as on their way", async () => {
  // Five files for the five cases: uploaded here, refused, not kept by the disk, known from the
  // server alone, and known to nobody yet.
  const { texts, container, values } = await show({
    attached: ["here.pdf", "refused.pdf", "lost.pdf", "there.pdf", "unknown.pdf"],
    services: {
      uploads: [
        upload("here.pdf"),
        upload("refused.pdf", "UploadInvalid"),
        upload("lost.pdf", "UploadWriteToDiskFailed"),
      ],
      filesMetaDataMap: new Map([["id of there.pdf", file("there.pdf", 5_200_000) as FileMeta]]),
    },
  });
  // Three descriptions for five files: the refused one isn't drawn at all, and the unknown one has
  // nothing to describe and shows the pulse instead.
  expect(texts("description")).toEqual([
    "here.pdf1 KB",
    "lost.pdfThis device could not keep the file. Please add it again.",
    "there.pdf5.2 MB",
  ]);
  expect(container.querySelectorAll(".AppCore__ui__Pulse")).toHaveLength(1);
  // A file that never comes can be removed: it would count against the limit for good.
  await page.getByRole("button", { name: "Remove", exact: true }).click();
  expect(values()[0]).not.toContain("id of unknown.pdf");
  // Four ids remain although three files are still visible, since the refused one stays in the
  // answer.
  expect(values()[0]).toHaveLength(4);
});

// A limit of 0 gives no hint, just like an absent one, and 1 has its own singular text.
test.each([
  [{ uploadLimit: 0 }, "Papers"],
  [{ uploadLimit: 1 }, "PapersYou can add up to 1 file"],
  [{ uploadLimit: 3 }, "PapersYou can add up to 3 files"],
])("with %o the label is %j", async (fields, label) => {
  const { container } = await show({ fields });
  expect(container.querySelector(".AppCore__flow__ExecutionLabel")?.textContent).toBe(label);
});
