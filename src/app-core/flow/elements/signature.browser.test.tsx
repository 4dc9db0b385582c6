/*
 * Tests the signature element in a real browser, since drawing, resizing and touch need a true
 * canvas. The helper show stages the element with chosen services and an optional stored answer,
 * and inkOf reads back from the pixels where the line runs. The tests then compare that ink, the
 * written values and the calls to the services. They cover confirming, clearing, failing to save,
 * leaving without confirming, and being asked before Done.
 */
import { expect, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { render } from "vitest-browser-react";
import { patiently } from "../../../../test/patiently.ts";
import { drawCross, drawLine, sign } from "../../../../test/sign.ts";
import { DS_getData } from "../../../base/store/get-data.ts";
import { answer } from "../../../engine/test-flow.ts";
import { testElement } from "../test-elements.ts";
import { stageWidget } from "../test-stage.tsx";
import type { WidgetServices } from "../widget-contract.ts";

const button = (name: string) => page.getByRole("button", { name });
/**
 * A stored signature, for the tests in which somebody has signed before.
 */
const signed = answer("signature", "signature", "file-1.png");

/**
 * Without a current answer the element shows its empty pad.
 */
async function show(services: Partial<WidgetServices> = {}, current: typeof signed | null = null) {
  const stage = stageWidget(testElement("signature"), { services, answer: current });
  const { container, unmount } = await render(stage.widget);
  // Looked up at each call, so a test gets the canvas that is in the page at that time; it fails
  // where a stored signature is shown instead of a pad.
  const pad = () => container.querySelector("canvas")!;
  return { ...stage, container, pad, unmount };
}

/** How far the black line reaches, as parts of the picture's width. */
async function inkOf(picture: ImageBitmapSource) {
  const { width, height, context } = await readPicture(picture);
  const { data } = context.getImageData(0, 0, width, height);
  const columns = [];
  // Image data holds four bytes for each pixel, row after row.
  for (let pixel = 0; pixel < data.length / 4; pixel++) {
    const [red, green, blue, alpha] = data.slice(pixel * 4, pixel * 4 + 4);
    // Only pure black that is clearly opaque counts, which leaves out the faint edges of the line.
    // In a picture 200 wide, pixel 450 lies in column 50 and gives 0.25.
    if (red! + green! + blue! === 0 && alpha! > 50) columns.push((pixel % width) / width);
  }
  // Folded with reduce, because spreading so many numbers into Math.min could exceed the limit on
  // arguments. A picture without ink gives null.
  return columns.length
    ? { from: columns.reduce((a, b) => Math.min(a, b)), to: columns.reduce((a, b) => Math.max(a, b)) }
    : null;
}

/**
 * An ImageBitmap does not give out its pixels, so it is drawn on a canvas of the same size first.
 * This works for a canvas on the page as well as for a saved Blob.
 */
async function readPicture(picture: ImageBitmapSource) {
  const bitmap = await createImageBitmap(picture);
  const context = new OffscreenCanvas(bitmap.width, bitmap.height).getContext("2d")!;
  context.drawImage(bitmap, 0, 0);
  return { width: bitmap.width, height: bitmap.height, context };
}

test("a signature outlives turns of the device, and becomes a picture with the whole of it", async () => {
  await page.viewport(800, 400);
  const { pad, values, calls } = await show();
  await expect.element(button("Confirm signature")).not.toBeInTheDocument();
  sign(pad());
  await page.viewport(320, 640);
  // The pad follows the new viewport some time later, so its width is awaited before the ink is
  // read.
  await patiently(() => expect(pad().width).toBeLessThan(320));
  const narrow = await inkOf(pad());
  // The ink is measured in parts of the width, so the same bounds hold for the narrow pad, the
  // wide one and the saved picture.
  expect(narrow!.from).toBeLessThan(0.1);
  expect(narrow!.to).toBeGreaterThan(0.9);
  await page.viewport(800, 400);
  await patiently(() => expect(pad().width).toBeGreaterThan(700));
  await button("Confirm signature").click();

  // The file name is 36 hexadecimal digits and dashes, the length of a UUID, followed by .png.
  await expect.poll(values).toEqual([expect.stringMatching(/^[\da-f-]{36}\.png$/)]);
  const [, picture] = calls[0] as [string, Blob];
  expect(picture.type).toBe("image/png");
  expect((await inkOf(picture))!.to).toBeGreaterThan(0.9);
  await expect.element(button("Confirm signature")).not.toBeInTheDocument();
});

test("a tap leaves a dot that can be confirmed; a cleared pad cannot", async () => {
  const { pad, written } = await show();
  // A click has no length, yet it must leave ink.
  await userEvent.click(pad());
  await expect.element(button("Confirm signature")).toBeVisible();
  expect(await inkOf(pad())).not.toBeNull();
  await button("Clear").click();
  await expect.element(button("Confirm signature")).not.toBeInTheDocument();
  expect(await inkOf(pad())).toBeNull();
  expect(written).toEqual([]);
});

test("while a signature is saved nothing can be tapped; when that fails it stays on its pad", async () => {
  // A placeholder until the Promise constructor, which runs its callback at once, puts the real
  // reject here. The test can then end the saving when it likes.
  let fail = (_: Error) => {};
  const saving = new Promise<never>((_, reject) => {
    fail = reject;
  });
  const saveBlob = vi.fn(() => saving);
  const { pad, written } = await show({ saveBlob });
  sign(pad());
  await button("Confirm signature").click();
  await expect.element(button("Confirm signature")).toBeDisabled();
  await expect.element(button("Clear")).toBeDisabled();
  fail(new Error("The disk is full"));
  await expect.element(button("Confirm signature")).toBeEnabled();
  expect(DS_getData().snackbarMessages).toEqual(["Failed to save photo"]);
  expect(await inkOf(pad())).not.toBeNull();
  // One attempt was made, and no answer was written for a picture that was not saved.
  expect([saveBlob.mock.calls.length, written]).toEqual([1, []]);
});

test("a signature that nobody confirmed is kept once, by Done or when it is left, and replaces none", async () => {
  // Stands for the holder of unwritten answers: it keeps the latest write for each element, and
  // drop does nothing, so a write can be called again after it has succeeded.
  const held = new Map<string, () => Promise<boolean>>();
  const unwritten = {
    hold: (id: string, write: () => Promise<boolean>) => void held.set(id, write),
    drop: () => {},
  };
  const first = await show({ unwritten });
  sign(first.pad());
  // Called as Done would. The first call saves the signature, the second finds it signed and must
  // also report true without saving again.
  for (const _ of ["unsigned", "signed by now"]) expect(await held.get("signature")!()).toBe(true);
  await first.unmount();
  // This one is never written through held: leaving the element is all that saves it.
  const second = await show({ unwritten });
  sign(second.pad());
  await second.unmount();
  // Saving goes on after the element has left, hence the poll. The first element still has one
  // value, so leaving it added none.
  await expect.poll(second.values).toHaveLength(1);
  expect(first.values()).toHaveLength(1);
  expect((await inkOf(second.calls[0]![1] as Blob))!.to).toBeGreaterThan(0.9);
});

// The second stroke has 15 points from (50, 180) to (78, 40): 140 up and only 28 across, as when a
// finger scrolls the page.
test.each<[string, [number, number][]]>([
  ["touched", [[50, 50]]],
  ["scrolled over", Array.from({ length: 15 }, (_, step) => [50 + step * 2, 180 - step * 10])],
])("a pad that was only %s is not signed, until somebody says so", async (_, places) => {
  const hold = vi.fn<WidgetServices["unwritten"]["hold"]>();
  const askBeforeDone = vi.fn();
  const unwritten = { hold, drop: () => {} };
  const left = await show({ unwritten, askBeforeDone });
  // Drawn twice, because repeating such a mark must not turn it into a signature either.
  for (const _ of ["once", "again"]) drawLine(left.pad(), places);
  await expect.element(button("Confirm signature")).toBeVisible();
  expect(hold).not.toHaveBeenCalled();
  expect(askBeforeDone).not.toHaveBeenCalled();
  await left.unmount();

  const confirmed = await show({ unwritten });
  drawLine(confirmed.pad(), places);
  await button("Confirm signature").click();
  expect(await hold.mock.lastCall![1]()).toBe(true); // Done waits for it
  // The pad that was left has written nothing; the confirmed one has written a file name.
  expect([left.values(), confirmed.values()]).toEqual([[], [expect.any(String)]]);
});

test("whoever signs with a cross is asked to confirm or to clear it, and after that no more", async () => {
  const askBeforeDone = vi.fn<WidgetServices["askBeforeDone"]>();
  const { pad, values } = await show({ askBeforeDone });
  // Runs the callback that was registered last, as Done would; true means that people have to be
  // asked first.
  const ask = () => askBeforeDone.mock.lastCall![1]();
  const message = page.getByText("Confirm the signature, or clear it");
  // Each round draws a new cross, so the second also shows that clearing does not spoil the asking
  // for a later one.
  for (const answer of ["Clear", "Confirm signature"]) {
    drawCross(pad());
    await expect.element(message).not.toBeInTheDocument();
    expect(ask()).toBe(true);
    await expect.element(message).toBeVisible();
    await button(answer).click();
    await expect.element(message).not.toBeInTheDocument();
    expect(ask()).toBe(false);
  }
  expect(values()).toHaveLength(1);
});

test("nobody is asked about a cross where a colleague has signed meanwhile, or whose pad has gone", async () => {
  const askBeforeDone = vi.fn<WidgetServices["askBeforeDone"]>();
  // currentAnswer reads this variable at each call, so assigning to it changes the answer without
  // a new render.
  let current: typeof signed | null = signed;
  const { pad, unmount } = await show({ askBeforeDone, currentAnswer: () => current });
  drawCross(pad());
  const ask = askBeforeDone.mock.lastCall![1];
  // The cross is on the pad, but the stored answer counts for more. Once that is gone the same
  // callback asks again, until the pad is unmounted.
  expect(ask()).toBe(false);
  current = null;
  expect(ask()).toBe(true);
  await unmount();
  expect(ask()).toBe(false);
});

test("clearing a stored signature withdraws its answer and then its upload", async () => {
  // Keyed by the file's id, which is the name in the answer without its ending.
  const fileUrlStates = new Map([["file-1", { status: "resolved", value: "res/report-icon.svg" } as const]]);
  const { container, pad, values, calls } = await show({ fileUrlStates }, signed);
  expect(container.querySelector("img")!.getAttribute("src")).toBe("res/report-icon.svg");
  await button("Clear").click();
  await page.getByRole("dialog").getByRole("button", { name: "Confirm" }).click();
  // Cancelling the upload comes last, so once it is seen the null has been written.
  await expect.poll(() => calls).toEqual([["cancelUpload", "file-1", expect.anything()]]);
  expect(values()).toEqual([null]);
  expect(await inkOf(pad())).toBeNull();
});

test("a finger writes without moving the page, whatever else touches the pad", async () => {
  const { pad } = await show();
  const touch = (type: string, identifier: number, x: number) => {
    const { left, top } = pad().getBoundingClientRect();
    const changed = new Touch({ identifier, target: pad(), clientX: left + x, clientY: top + 50 });
    // dispatchEvent returns false when a listener has called preventDefault, which is how the pad
    // keeps the page from scrolling.
    return pad().dispatchEvent(
      new TouchEvent(type, { changedTouches: [changed], bubbles: true, cancelable: true }),
    );
  };
  touch("touchstart", 1, 50);
  touch("touchstart", 2, 250);
  // Both fingers move in turn; a single true would mean that one of them could scroll the page.
  const isLeftToThePage = [60, 70, 80].map((x) => [touch("touchmove", 1, x), touch("touchmove", 2, 250)]);
  expect(isLeftToThePage.flat()).not.toContain(true);
  touch("touchend", 2, 250);
  touch("touchend", 1, 80);
  const { to } = (await inkOf(pad()))!;
  // The writing finger ends at 80 and the other rests at 250. Ink that ends before 85 leaves a
  // little room for the width of the line and shows that the second finger drew nothing.
  expect(to * pad().clientWidth).toBeLessThan(85);
});
