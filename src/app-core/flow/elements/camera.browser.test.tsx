/*
 * Tests the photo element as people meet it: which buttons it offers, and how captures, picked
 * files, previews and drawings become answers. The helper show stages the widget with replaced
 * services. It gives back calls, the log of service calls by name and arguments, together with
 * written and values, the answers that were created. A deviceGetMedia service stands for an app on
 * a phone; without it the widget uses the camera of the browser. Results that arrive later are
 * mostly awaited with expect.poll before the logs are compared.
 */
import { expect, test, vi } from "vitest";
import { page } from "vitest/browser";
import { render } from "vitest-browser-react";
import { DS_setData } from "../../../base/store/data-store.ts";
import { DS_getData } from "../../../base/store/get-data.ts";
import type { ExtensibleFile, FlowAnswer } from "../../../engine/answer-model.ts";
import { answer } from "../../../engine/test-flow.ts";
import { Uplo_makeFileUploadData } from "../../../sync/uploads/file-description.ts";
import { UploadRefusedError } from "../../../sync/uploads/intake.ts";
import { testElement } from "../test-elements.ts";
import { stageWidget } from "../test-stage.tsx";
import type { WidgetServices } from "../widget-contract.ts";

const file = (fileId: string, name: string, size = 1) => Uplo_makeFileUploadData(fileId, name, size, "");
const photo = (id: string): ExtensibleFile => ({ type: "PhotoFile", photo: id });
const video = (id: string): ExtensibleFile => ({ type: "VideoFile", video: id });

/**
 * A real picture of 40 by 30 in a data address, so that it loads without a server and has a size
 * to draw on.
 */
const picture = `data:image/svg+xml,${encodeURIComponent(
  '<svg xmlns="http://www.w3.org/2000/svg" width="40" height="30" viewBox="0 0 40 30"></svg>',
)}`;

type Shown = {
  fields?: { kind?: "photo" | "video" | "any"; allowGallerySelection?: boolean };
  answer?: FlowAnswer;
  services?: Partial<WidgetServices>;
};

async function show({ fields, ...staged }: Shown = {}) {
  const reportError = vi.fn();
  const stage = stageWidget(testElement("photo", fields), { ...staged, deps: { reportError } });
  const { container, unmount } = await render(stage.widget);
  return { ...stage, container, unmount, reportError };
}

/**
 * Exact, because "Photo" is also part of "Take a Photo" and "Open photo 1".
 */
const button = (name: string) => page.getByRole("button", { name, exact: true });
const taken = (...files: ExtensibleFile[]) => answer("photo", "extensible-files", files);
/**
 * Its presence alone makes the widget offer the phone's buttons; the test that uses it does not
 * click them.
 */
const onDevice = { deviceGetMedia: async () => "" };

// The columns are the element's fields, the services, the buttons in their order, and whether the
// note on video capture shows. The note is for kinds that take in video where no device is there:
// any and video get it in a browser, photo does not.
test.each([
  [{ kind: "photo", allowGallerySelection: true }, {}, ["Photo", "Gallery"], false],
  [{ kind: "any", allowGallerySelection: false }, {}, ["Photo"], true],
  [{ kind: "video" }, {}, ["Gallery"], true],
  [{ kind: "any" }, onDevice, ["Photo", "Video", "Gallery"], false],
  [{ kind: "video" }, onDevice, ["Video", "Gallery"], false],
  [{ kind: "hologram" as "any", allowGallerySelection: false }, onDevice, [], false],
] as const)("%o on %o offers %j", async (fields, services, names, warns) => {
  const { container } = await show({ fields, services });
  expect([...container.querySelectorAll("button")].map(({ textContent }) => textContent)).toEqual(names);
  expect(container.textContent!.includes("Video capture is still not supported on browsers")).toBe(warns);
});

test("picked photos and videos follow those of an older answer; refused files say why", async () => {
  // One file for each way through: an extension in capitals still counts as a photo, .mov is a
  // video, .pdf is refused for its kind, and a size of exactly 1,000,000,000 is refused because
  // the limit itself is already too big.
  const selectFile = vi.fn(async () => [
    file("c", "c.PNG"),
    file("d", "d.mov"),
    file("e", "e.pdf"),
    file("f", "f.mp4", 1_000_000_000),
  ]);
  // Answers of this type hold file names. The extension goes when they are carried over, so
  // "a.jpg" becomes the photo with the id "a".
  const older = answer("photo", "photo", ["a.jpg", "b.jpeg"]);
  const { values, container } = await show({ answer: older, services: { selectFile } });
  await button("Gallery").click();
  await expect.poll(values).toEqual([[photo("a"), photo("b"), photo("c"), video("d")]]);
  const offered = [".jpg", ".jpeg", ".png", ".svg", ".mov", ".mp4", ".avi", ".webm"];
  expect(selectFile).toHaveBeenCalledWith(offered);
  const refused = container.querySelectorAll(".AppCore__flow__ElementFilesSelect__selectedFileInvalid");
  expect([...refused].map(({ textContent }) => textContent)).toEqual([
    expect.stringMatching(/^e\.pdfWe don't support this file type.* \.avi and \.webm$/),
    "f.mp4The file exceeds our 1.0 GB limit.",
  ]);
});

test.each(["Photo", "Gallery"])("a double tap on %s asks the phone once", async (name) => {
  // This promise never settles, so the first request is still open when the second tap comes.
  const deviceGetMedia = vi.fn(() => new Promise<string>(() => {}));
  await show({ services: { deviceGetMedia } });
  await button(name).dblClick();
  expect(deviceGetMedia).toHaveBeenCalledTimes(1);
});

test("a device takes photos and videos, and remembers before each where to come back to", async () => {
  // The gallery asks with the kind any and so gets photo.jpg. The widget must then tell from the
  // address that it is a photo.
  const deviceGetMedia = vi.fn(async (_: string, kind: string) =>
    kind === "video" ? "file:///clip.mp4" : "file:///photo.jpg",
  );
  const { calls, written } = await show({ services: { deviceGetMedia } });
  await button("Photo").click();
  // Waiting for each answer before the next click keeps the three captures in a known order.
  await expect.poll(() => written.length).toBe(1);
  await button("Video").click();
  await expect.poll(() => written.length).toBe(2);
  await button("Gallery").click();
  await expect.poll(() => written.length).toBe(3);
  expect(deviceGetMedia.mock.calls).toEqual([
    ["camera", "photo"],
    ["camera", "video"],
    ["gallery", "any"],
  ]);
  const saved = calls.filter(([name]) => name === "saveFile").map(([, fileId, address]) => [fileId, address]);
  expect(saved.map(([, address]) => address)).toEqual([
    "file:///photo.jpg",
    "file:///clip.mp4",
    "file:///photo.jpg",
  ]);
  const [first, second, third] = saved.map(([fileId]) => fileId as string) as [string, string, string];
  expect(written.at(-1)!.value).toEqual([photo(first), video(second), photo(third)]);
  // The place to come back to must be stored before there is a file to save, since the app may be
  // restarted while the camera is open.
  expect(calls.map(([name]) => name).slice(0, 2)).toEqual(["savePathForRecovery", "saveFile"]);
});

// The last two columns are the message in the snackbar and the text beside a refused file. Only a
// failure with a message is reported as an error; leaving the camera and refused files are
// ordinary outcomes.
test.each([
  [
    "cannot be used",
    { deviceGetMedia: () => Promise.reject("No permission") },
    "The camera cannot be used. Please check that the app may use it.",
    "",
  ],
  ["is left without a photo", { deviceGetMedia: async () => null }, null, ""],
  [
    "gives a file that is too big",
    { saveFile: () => Promise.reject(new UploadRefusedError({ type: "FileTooBig", limit: 1_000_000_000 })) },
    null,
    "photo.jpgThe file exceeds our 1.0 GB limit.",
  ],
  [
    "gives a file of an unknown kind",
    { deviceGetMedia: async () => "file:///tmp/photo.heic" },
    null,
    "photo.heicWe don't support this file type.",
  ],
])("a camera that %s leaves the answer alone", async (_, services, message, refusal) => {
  const deviceGetMedia = async () => "file:///tmp/photo.jpg";
  // The store outlives a single case, so messages of an earlier one must go first.
  DS_setData("SnackbarMessage", () => ({ snackbarMessages: [] }));
  const { values, reportError, container } = await show({ services: { deviceGetMedia, ...services } });
  await button("Photo").click();
  await expect.poll(() => container.textContent).toContain(refusal);
  await expect.poll(() => DS_getData().snackbarMessages).toEqual(message ? [message] : []);
  expect(reportError).toHaveBeenCalledTimes(message ? 1 : 0);
  expect(values()).toEqual([]);
});

test("a capture that comes back after a restart goes to its element, once", async () => {
  const deviceGetMedia = async () => "";
  const recovered = (elementId: string, value: unknown) => ({ elementId, value, clear: vi.fn() });
  const own = recovered("photo", [{ fullPath: "/recovered.mp4" }]);
  const first = await show({ services: { deviceGetMedia, recovery: own } });
  await expect.poll(() => own.clear).toHaveBeenCalledTimes(1);
  expect(first.calls).toEqual([["saveFile", expect.any(String), "file:///recovered.mp4"]]);
  expect(first.values()).toEqual([[video(first.calls[0]![1] as string)]]);
  await first.unmount();
  // None of these leads to a call: a capture that was already taken, though its clear is a mock
  // that removes nothing; one that belongs to another element; and a value without a file path.
  for (const recovery of [own, recovered("other", "/other.jpg"), recovered("photo", { status: 1 })]) {
    const next = await show({ services: { deviceGetMedia, recovery } });
    await next.unmount();
    expect(next.calls).toEqual([]);
  }
});

test("a browser's photo that cannot be kept is no answer, and the camera says so until it is closed", async () => {
  const full = new Error("The disk is full");
  const saveBlob = () => Promise.reject(full);
  const { values, reportError } = await show({ services: { saveBlob } });
  await button("Photo").click();
  await button("Take a Photo").click();
  await expect.element(page.getByText("Failed to save photo")).toBeVisible();
  expect(reportError.mock.calls).toEqual([[full]]);
  await button("Close").click();
  await expect.element(page.getByText("Failed to save photo")).not.toBeInTheDocument();
  expect(values()).toEqual([]);
});

test("from a camera that fails people get to another one", async () => {
  const [camera] = (await navigator.mediaDevices.enumerateDevices()).filter(
    ({ kind }) => kind === "videoinput",
  );
  // The same camera is listed twice, since switching needs a second entry and the machine may have
  // just one.
  vi.spyOn(navigator.mediaDevices, "enumerateDevices").mockResolvedValue([camera!, camera!]);
  // Fails a single time, so that the camera opens after the switch.
  vi.spyOn(navigator.mediaDevices, "getUserMedia").mockRejectedValueOnce(new Error("In use"));
  await show();
  await button("Photo").click();
  await expect.element(page.getByText("The camera cannot be used.")).toBeVisible();
  expect(button("Take a Photo").elements()).toEqual([]);
  await button("Toggle Camera").click();
  await expect.element(button("Take a Photo")).toBeVisible();
  vi.restoreAllMocks();
});

test("a preview deletes only after a question, and gives the page its bars back", async () => {
  const { values, calls } = await show({ answer: taken(photo("a"), video("b")) });
  // Picks the flag out of the log: true when a preview opens, false when it closes.
  const bars = () => calls.filter(([name]) => name === "onShowPreviewChange").map(([, isShown]) => isShown);
  await button("Open photo 1").click();
  await button("Delete").click();
  await button("Cancel").click();
  expect(values()).toEqual([]);
  await button("Close").click();
  await button("Open video 2").click();
  expect(page.getByText("Annotate").elements()).toEqual([]);
  await button("Delete").click();
  await expect.element(page.getByText("Delete video?")).toBeVisible();
  await button("Yes, continue").click();
  await expect.poll(values).toEqual([[photo("a")]]);
  // The last false comes without a click on Close: deleting shuts the preview as well.
  await expect.poll(bars).toEqual([true, false, true, false]);
  expect(calls.at(-1)!.slice(0, 2)).toEqual(["cancelUpload", "b"]);
});

test("a drawing belongs to its photo, and waits for the earlier one", async () => {
  const resolved = { status: "resolved", value: picture } as const;
  const drawnOn = (annotation: string): ExtensibleFile => ({ type: "PhotoFile", photo: "a", annotation });
  const staged = { answer: taken(drawnOn("earlier"), photo("b")) };
  // The photo has an address but its earlier drawing has none yet. Saving must not be offered
  // then: what is saved takes the place of the earlier drawing, which would be lost.
  const first = await show({ ...staged, services: { fileUrlStates: new Map([["a", resolved]]) } });
  await button("Open photo 1").click();
  await button("Annotate").click();
  await expect.element(button("Cancel")).toBeVisible();
  expect(button("Save").elements()).toEqual([]);
  await first.unmount();

  const fileUrlStates = new Map([
    ["a", resolved],
    ["earlier", resolved],
  ]);
  const { values, calls } = await show({ ...staged, services: { fileUrlStates } });
  await button("Open photo 1").click();
  await button("Annotate").click();
  await button("Save").click();
  // The annotation is replaced on photo a alone, under an id that the test cannot know beforehand.
  // Photo b stays as it was and in its place.
  await expect.poll(values).toEqual([[drawnOn(expect.any(String)), photo("b")]]);
  expect(calls.find(([name]) => name === "saveBlob")![1]).toMatchObject({ type: "image/svg+xml" });
  await expect.element(button("Annotate")).toBeVisible();
});
