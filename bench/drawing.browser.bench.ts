/*
 * Draws the same wavy stroke on a bare canvas, on a photo's drawing surface and on a signature
 * pad, and reports how much longer the last two take. A stroke is made of synthetic events, one
 * sample for each animation frame, on a fresh canvas that is removed afterwards. The three kinds
 * take turns within a round under a slowed CPU, so that changes in the machine's load reach all of
 * them.
 */
import { test } from "vitest";
import { cdp } from "vitest/browser";
import { DrawingSurface } from "../src/app-core/flow/drawing/drawing-surface.ts";
import { InkPad } from "../src/app-core/flow/signature/ink-pad.ts";
import { median, reportRatio, timed } from "./measure.ts";

const rounds = 5;
const samples = 200;
const [width, height] = [360, 200];

/** What each way of drawing does to a canvas, so that the mouse draws on it. */
const surfaces = {
  bare(canvas: HTMLCanvasElement) {
    const context = canvas.getContext("2d")!;
    // Setting the size also clears the canvas and its path, so it comes before any drawing. The
    // bitmap gets the size that the styles give the element, so event offsets can be used as
    // canvas coordinates.
    Object.assign(canvas, { width, height });
    canvas.onpointerdown = ({ offsetX, offsetY }) => context.moveTo(offsetX, offsetY);
    canvas.onpointermove = ({ offsetX, offsetY }) => {
      context.lineTo(offsetX, offsetY);
      context.stroke();
      // Starts a new path from the current point, so that each move strokes one segment. Without
      // it every stroke would repeat all earlier segments and the cost would grow with the sample
      // number.
      context.beginPath();
      context.moveTo(offsetX, offsetY);
    };
  },
  drawing(canvas: HTMLCanvasElement) {
    new DrawingSurface(canvas, { width, height, ground: null, strokes: [] }).resize();
  },
  signature(canvas: HTMLCanvasElement) {
    new InkPad(canvas, () => {}).follow(new AbortController().signal);
  },
};

/** Milliseconds for a stroke with one sample a frame. */
async function strokeTime(kind: keyof typeof surfaces): Promise<number> {
  const canvas = document.body.appendChild(document.createElement("canvas"));
  canvas.style.cssText = `display: block; width: ${width}px; height: ${height}px`;
  canvas.setPointerCapture = () => {}; // there is no real pointer to capture
  surfaces[kind](canvas);
  const { left, top } = canvas.getBoundingClientRect();
  // Sends each step both as a pointer and as a mouse event, so the stroke arrives whichever of the
  // two a surface listens to. The wave stays inside the canvas: sample 100 of 200 is at x = 10 +
  // 0.5 × 340 = 180, and y stays between 20 and 180 of 200.
  const send = (type: "down" | "move" | "up", sample: number) => {
    const place = {
      clientX: left + 10 + (sample / samples) * (width - 20),
      clientY: top + height / 2 + 80 * Math.sin(sample / 8),
      bubbles: true,
    };
    canvas.dispatchEvent(new PointerEvent(`pointer${type}`, place));
    canvas.dispatchEvent(new MouseEvent(`mouse${type}`, place));
  };
  send("down", 0);
  const time = await timed(async () => {
    for (let sample = 1; sample <= samples; sample++) {
      send("move", sample);
      // One move a frame means that a surface which keeps up takes about as long as 200 frames,
      // and only work that overruns a frame adds to that.
      await new Promise(requestAnimationFrame);
    }
  });
  send("up", samples);
  const { data } = canvas.getContext("2d")!.getImageData(0, 0, canvas.width, canvas.height);
  // An untouched canvas has only zero bytes. A surface that ignored the events would otherwise
  // pass as a very fast one.
  if (!data.some(Boolean)) throw new Error("Nothing was drawn");
  canvas.remove();
  return time;
}

test("a stroke on a photo or a signature pad keeps pace with one on a bare canvas", async () => {
  const session = cdp() as any;
  await session.send("Emulation.setCPUThrottlingRate", { rate: 4 });
  const times = { bare: [] as number[], drawing: [] as number[], signature: [] as number[] };
  for (let round = 0; round < rounds; round++) {
    for (const kind of ["bare", "drawing", "signature"] as const) times[kind].push(await strokeTime(kind));
  }
  await session.send("Emulation.setCPUThrottlingRate", { rate: 1 });
  const medians = {
    bare: median(times.bare),
    drawing: median(times.drawing),
    signature: median(times.signature),
  };
  console.log("medians in ms", medians);
  reportRatio("a stroke on a photo against one on a bare canvas", medians.drawing / medians.bare, 1.2);
  reportRatio(
    "a stroke on a signature pad against one on a bare canvas",
    medians.signature / medians.bare,
    1.2,
  );
});
