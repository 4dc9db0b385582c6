/*
 * Checks what happens when a document's address arrives after the browser has stopped counting the
 * tap as recent. A dialog should ask for another tap, but only if the person is still on the page
 * where they tapped.
 */
import { afterEach, expect, test, vi } from "vitest";
import { page } from "vitest/browser";
import { render } from "vitest-browser-react";
import { Base_commonDeps } from "../../../app-core/common-deps.ts";
import { UI_closeDialog } from "../../../app-core/ui/dialog.tsx";
import { DS_getData } from "../../../base/store/get-data.ts";
import { hashHistory } from "../../../router/history.ts";
import type { FileMeta } from "../../../storage/rows/file-meta.ts";
import { DocumentPicture } from "./document-picture.tsx";

afterEach(() => {
  UI_closeDialog();
  vi.restoreAllMocks();
});

test.each([
  ["who is still there", "/actions/1", true],
  ["nobody who has gone elsewhere", "/post/new", false],
])("a document whose address comes late asks %s for another tap", async (_who, place, isAsked) => {
  // Filled in when the component calls getFile, so the test itself chooses the moment of the
  // answer.
  let answer = (_: string) => {};
  const getFile = () =>
    new Promise<string>((resolve) => {
      answer = resolve;
    });
  const deps = { ...Base_commonDeps(), httpClient: { ...Base_commonDeps().httpClient, getFile } };
  const file = { fileName: "plan.pdf", extension: ".pdf", fetchUrl: "https://files.test/api/files/1" };
  hashHistory.replace("/actions/1");
  await render(<DocumentPicture deps={deps} file={file as FileMeta} />);
  await page.getByRole("button", { name: "plan.pdf" }).click();
  // Moves after the tap and before the answer; in the first case the place stays the same.
  hashHistory.replace(place);
  const isActive = vi.spyOn(navigator.userActivation, "isActive", "get").mockReturnValue(false);
  answer("https://files.test/1");
  // Waits until the code has looked at the activation. Checked sooner, the dialog would be closed
  // in both cases, and the second would prove nothing.
  await expect.poll(() => isActive).toHaveBeenCalled();
  expect(DS_getData().dialog.props.open).toBe(isAsked);
});
