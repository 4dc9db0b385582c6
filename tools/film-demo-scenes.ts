// Makes the short films of the demo data from its drawings: `npx tsx tools/film-demo-scenes.ts`.
import { writeFileSync } from "node:fs";
import { chromium } from "playwright";
import { poured } from "../workspace/demo/coffee/pictures.ts";
import { lifted } from "../workspace/demo/marina/pictures.ts";
import { chromiumLaunch } from "./chromium.ts";

/**
 * Together with the rate below this makes 5 × 12 = 60 drawings a film.
 */
const seconds = 5;
const framesEachSecond = 12;

/** Runs in a page: plays the drawings on a canvas and records it. */
async function film({ drawings, pause }: { drawings: string[]; pause: number }): Promise<number[]> {
  const canvas = document.createElement("canvas");
  [canvas.width, canvas.height] = [480, 360];
  const context = canvas.getContext("2d")!;
  const images = drawings.map((drawing) => {
    const image = new Image(480, 360);
    image.src = `data:image/svg+xml,${encodeURIComponent(drawing)}`;
    return image;
  });
  // An image that is still loading would draw nothing, so all are decoded before the recording
  // starts.
  await Promise.all(images.map((image) => image.decode()));
  const format = { mimeType: "video/mp4;codecs=avc1.42E01E", videoBitsPerSecond: 250_000 };
  const recorder = new MediaRecorder(canvas.captureStream(), format);
  const pieces: Blob[] = [];
  recorder.ondataavailable = ({ data }) => pieces.push(data);
  // The last data arrives before the stop event, so `pieces` is complete once this resolves. The
  // handler is set before `stop()` is called.
  const end = new Promise((resolve) => {
    recorder.onstop = resolve;
  });
  recorder.start();
  for (const image of images) {
    context.drawImage(image, 0, 0, 480, 360);
    // The recorder works in real time, so the wait sets the speed: 1000 / 12, about 83 ms a
    // drawing.
    await new Promise((resolve) => setTimeout(resolve, pause));
  }
  recorder.stop();
  await end;
  return [...new Uint8Array(await new Blob(pieces).arrayBuffer())];
}

const browser = await chromium.launch(chromiumLaunch());
const page = await browser.newPage();
const count = seconds * framesEachSecond;
for (const [name, scene] of Object.entries({ lift: lifted, pour: poured })) {
  // The factor ends the movement early: frame 46 gives 0.997, and from frame 47 on the moment
  // stays 1, so the last 13 frames stand still.
  const drawings = Array.from({ length: count }, (_, frame) => scene(Math.min(1, (frame / count) * 1.3)));
  const bytes = await page.evaluate(film, { drawings, pause: 1000 / framesEachSecond });
  writeFileSync(`workspace/demo/files/${name}.mp4`, Uint8Array.from(bytes));
}
await browser.close();
