/*
 * Draws on a photo with a real pointer and checks the saved SVG by its pixels. `open` shows the
 * page with a photo and an optional earlier drawing, `drawLine` drags across the canvas, and
 * `coloursAt` paints the saved image at a chosen width and reads single points. Heights are given
 * as parts of the whole, so that one number means the same place in every size. The later tests
 * cover earlier drawings that cannot be opened and saves that fail.
 */
import { expect, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { render } from "vitest-browser-react";
import { DS_getData } from "../../../base/store/get-data.ts";
import { Base_commonDeps } from "../../common-deps.ts";
import { AppCore__photo__AnnotationPage } from "./annotation-page.tsx";
import "../../../../test/styled-page.ts";

/**
 * The page's own green and red as red, green, blue and alpha: #4dd387 is 77, 211, 135. They must
 * change together with the colours of the page.
 */
const green = [77, 211, 135, 255];
const red = [237, 50, 90, 255];

function photoOf(width: number, height: number): string {
  const canvas = document.createElement("canvas");
  Object.assign(canvas, { width, height });
  const context = canvas.getContext("2d")!;
  context.fillStyle = "#456";
  context.fillRect(0, 0, width, height);
  return canvas.toDataURL();
}

async function open(annotation: string | null, onSave: (drawing: Blob) => Promise<void> = async () => {}) {
  const deps = { ...Base_commonDeps(), reportError: vi.fn() };
  const onCancel = vi.fn();
  const saved: Blob[] = [];
  const screen = await render(
    <div style={{ position: "fixed", inset: 0 }}>
      <AppCore__photo__AnnotationPage
        deps={deps}
        photoState={{ status: "resolved", value: photoOf(720, 405) }}
        annotationState={{ status: "resolved", value: annotation }}
        onSave={async (drawing) => {
          // A drawing joins `saved` only after `onSave` has succeeded, so a refused save leaves
          // the list as it was.
          await onSave(drawing);
          saved.push(drawing);
        }}
        onCancel={onCancel}
      />
    </div>,
  );
  // Looked up at each call, because the canvas is not there until the photo has been opened.
  const canvas = () => screen.container.querySelector("canvas")!;
  return { ...screen, deps, onCancel, saved, canvas };
}

/** Draws from side to side at this part of the photo's height. */
async function drawLine(canvas: HTMLCanvasElement, part: number) {
  // From a tenth to nine tenths of the width, so each line crosses the middle, where `coloursAt`
  // looks.
  const y = part * canvas.clientHeight;
  await userEvent.dragAndDrop(canvas, canvas, {
    sourcePosition: { x: 0.1 * canvas.clientWidth, y },
    targetPosition: { x: 0.9 * canvas.clientWidth, y },
  });
}

/** The colours on a picture of the drawing, as any viewer would show it in this width. */
async function coloursAt(drawing: Blob, width: number, ...heights: number[]) {
  // Keeps the shape of the 720 by 405 photo: a width of 1440 gives a height of 810.
  const image = new Image(width, (width * 405) / 720);
  image.src = URL.createObjectURL(drawing);
  await image.decode();
  const canvas = document.createElement("canvas");
  Object.assign(canvas, { width: image.width, height: image.height });
  const context = canvas.getContext("2d")!;
  context.drawImage(image, 0, 0, image.width, image.height);
  // Reads one pixel in the middle for each height. Four zeros mean that nothing is drawn there.
  return heights.map((part) => [...context.getImageData(width / 2, part * image.height, 1, 1).data]);
}

const button = (name: string) => page.getByRole("button", { name });

test("a drawing grows with each visit, and lies at the same place in every size", async () => {
  await page.viewport(320, 640);
  const first = await open(null);
  await button("Red").click();
  await drawLine(first.canvas(), 0.25);
  await button("Save").click();
  await expect.poll(() => first.saved).toHaveLength(1);
  expect(await coloursAt(first.saved[0]!, 720, 0.25, 0.5, 0.75)).toEqual([red, [0, 0, 0, 0], [0, 0, 0, 0]]);
  await first.unmount();

  const second = await open(URL.createObjectURL(first.saved[0]!));
  // "Save" appears once the canvas is ready. Waiting for it makes the change of the window below
  // happen to a live canvas.
  await expect.element(button("Save")).toBeVisible();
  await page.viewport(1280, 800);
  await button("Green").click();
  await drawLine(second.canvas(), 0.75);
  // The window shrinks between the stroke and the save, so the green line has to keep its place
  // through a resize.
  await page.viewport(375, 667);
  await button("Save").click();
  await expect.poll(() => second.saved).toHaveLength(1);
  // The red line comes from the first visit and the green one from the second. Both must lie at
  // their heights at two and at four times the width of the photo.
  for (const width of [1440, 2880]) {
    expect(await coloursAt(second.saved[0]!, width, 0.25, 0.75)).toEqual([red, green]);
  }
});

test("a drawing made elsewhere stays whole beneath the new strokes, until all is cleared", async () => {
  // The green covers 100 of 202.5 units, not quite the upper half, so a quarter down is green and
  // three quarters down is free for the red line. The script would leave `isHarmed` on this window
  // if it ran.
  const elsewhere = `<svg xmlns="http://www.w3.org/2000/svg" width="360" height="202.5"><script>parent.isHarmed = true</script><rect width="360" height="100" fill="rgb(77,211,135)"/></svg>`;
  const { canvas, saved } = await open(URL.createObjectURL(new Blob([elsewhere], { type: "image/svg+xml" })));
  await button("Red").click();
  await drawLine(canvas(), 0.75);
  await button("Save").click();
  await expect.poll(() => saved).toHaveLength(1);
  expect(await coloursAt(saved[0]!, 720, 0.25, 0.75)).toEqual([green, red]);
  // Must remove the green ground as well as the red stroke, which is why both points are empty
  // afterwards.
  await button("Clear All").click();
  await button("Save").click();
  await expect.poll(() => saved).toHaveLength(2);
  expect(await coloursAt(saved[1]!, 720, 0.25, 0.75)).toEqual([
    [0, 0, 0, 0],
    [0, 0, 0, 0],
  ]);
  expect(globalThis).not.toHaveProperty("isHarmed");
});

/**
 * A valid drawing, so in the first row below only the status 503 can be the reason for refusing
 * it.
 */
const emptyDrawing = `<svg xmlns="http://www.w3.org/2000/svg" width="720" height="405"/>`;

test.each([
  ["cannot be fetched", new Response(emptyDrawing, { status: 503 })],
  ["is no drawing", new Response("Please sign in")],
])("an earlier drawing that %s is not replaced", async (_name, answer) => {
  vi.spyOn(globalThis, "fetch").mockResolvedValueOnce(answer);
  const { deps, onCancel } = await open("https://files.test/drawing.svg");
  await expect.element(page.getByRole("alert")).toBeVisible();
  expect(deps.reportError).toHaveBeenCalled();
  // An empty canvas with "Save" would let people write over the drawing that could not be opened.
  await expect.element(button("Save")).not.toBeInTheDocument();
  await button("Cancel").click();
  expect(onCancel).toHaveBeenCalled();
});

test("a drawing that cannot be kept stays on its photo", async () => {
  // Only the first save fails. The second press must find the stroke still there, without drawing
  // it again.
  const onSave = vi.fn(async () => {}).mockRejectedValueOnce(new Error("The disk is full"));
  const { canvas, saved } = await open(null, onSave);
  await button("Red").click();
  await drawLine(canvas(), 0.5);
  await button("Save").click();
  await expect.poll(() => DS_getData().snackbarMessages).toEqual(["Failed to save photo"]);
  await button("Save").click();
  await expect.poll(() => saved).toHaveLength(1);
  expect(await coloursAt(saved[0]!, 720, 0.5)).toEqual([red]);
});
