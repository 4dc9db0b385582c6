// Makes the pictures that screens want as PNG, JPEG or GIF, and the file icons: `npx tsx tools/draw-pictures.ts`.
import { readFileSync, writeFileSync } from "node:fs";
import { chromium } from "playwright";
import { chromiumLaunch } from "./chromium.ts";
import { encodeGif } from "./gif.ts";
import { badges } from "./pictures/badges.ts";

/**
 * The keys serve both as the end of the file name and, in capitals, as the label on the icon.
 */
const fileColours = {
  pdf: "#d4204a",
  doc: "#1673e6",
  docx: "#1673e6",
  xls: "#1c8a4e",
  xlsx: "#1c8a4e",
  csv: "#1c8a4e",
  ppt: "#c95200",
  pptx: "#c95200",
};

const fileIcon = (
  label: string,
  colour: string,
) => `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 48 48">
  <path d="M10 3h19l11 11v28a3 3 0 0 1-3 3H10a3 3 0 0 1-3-3V6a3 3 0 0 1 3-3z" fill="#fff" stroke="#8b91a7" stroke-width="2" />
  <path d="M28 4v8a3 3 0 0 0 3 3h8" fill="none" stroke="#8b91a7" stroke-width="2" />
  <rect x="2" y="22" width="44" height="16" rx="4" fill="${colour}" />
  <text x="24" y="34" fill="#fff" font-family="system-ui, sans-serif" font-size="11" font-weight="700" text-anchor="middle">${label}</text>
</svg>
`;

// Paths are relative to the working directory, so this has to run from the root of the project.
// "pdf" becomes `file-pdf.svg` with the label PDF.
for (const [extension, colour] of Object.entries(fileColours)) {
  writeFileSync(`public/res/file-${extension}.svg`, fileIcon(extension.toUpperCase(), colour));
}

/**
 * One page serves all the drawings below, so each call is awaited before the next replaces its
 * content.
 */
const browser = await chromium.launch(chromiumLaunch());
const page = await browser.newPage();

async function draw(name: string, path: string) {
  await page.setContent(readFileSync(`tools/pictures/${name}.svg`, "utf8"));
  const type = path.endsWith(".jpg") ? "jpeg" : "png";
  // Playwright takes a quality for JPEG only, so PNG gets undefined.
  const quality = type === "jpeg" ? 82 : undefined;
  // The element is captured instead of the whole page, and a PNG keeps its transparent ground;
  // JPEG has no transparency.
  await page.locator("svg").screenshot({ path: `public/res/${path}`, type, quality, omitBackground: true });
}

/** The two parts of the logo by turns, on white: the page that shows it lets its own ground through. */
const loaderFrame = (turn: number) => {
  // A cosine wave from 1 to 0 and back: turn 0 gives 1, turn 0.25 gives 0.5, turn 0.5 gives 0.
  const strength = (1 + Math.cos(2 * Math.PI * turn)) / 2;
  // A part fades but never vanishes: its opacity runs from 0.3 to 1. The second part gets `1 -
  // strength`, so one is strongest when the other is faintest.
  const part = (path: string, shown: number) => `<path d="${path}" stroke-opacity="${0.3 + 0.7 * shown}" />`;
  return `<svg xmlns="http://www.w3.org/2000/svg" width="320" height="320" viewBox="-22 -17.5 70 70"
    fill="none" stroke="#794bff" stroke-width="6" stroke-linecap="round" stroke-linejoin="round">
    <rect x="-22" y="-18" width="70" height="71" fill="#fff" stroke="none" />
    ${part(`M${4 - 4 * (1 - strength)} 4l15.5 8.2-15.5 8.3`, strength)}
    ${part(`M${22 + 4 * strength} 14.5l-15.5 8.3 15.5 8.2`, 1 - strength)}
  </svg>`;
};

async function animate(drawings: string[], size: number, delay: number, path: string, isEndless = true) {
  // The function runs in the browser and cannot see variables of this module, so the drawings and
  // the size are handed over as its argument.
  const frames = await page.evaluate(
    async ([sources, width]) => {
      const context = new OffscreenCanvas(width, width).getContext("2d")!;
      const pixels: Uint8Array[] = [];
      for (const source of sources) {
        const image = new Image(width, width);
        // The drawings contain "#" in their colours, which would end the data of the address if it
        // were not encoded.
        image.src = `data:image/svg+xml,${encodeURIComponent(source)}`;
        await image.decode();
        // All frames share one canvas; without clearing, an earlier frame would show through
        // transparent places.
        context.clearRect(0, 0, width, width);
        context.drawImage(image, 0, 0);
        // Four bytes for each pixel, in the order red, green, blue, alpha: a frame of 320 by 320
        // has 409,600.
        pixels.push(new Uint8Array(context.getImageData(0, 0, width, width).data));
      }
      return pixels;
    },
    [drawings, size] as const,
  );
  const images = frames.map((pixels) => ({ width: size, height: size, pixels }));
  writeFileSync(`public/res/${path}`, encodeGif(images, delay, { isEndless }));
}

/**
 * Turns go from 0 to 23/24. Turn 1 would look the same as turn 0 and make the endless loop pause
 * there.
 */
const turns = Array.from({ length: 24 }, (_, frame) => frame / 24);
await animate(turns.map(loaderFrame), 320, 60, "Process-loader.gif");
// Badges move once and then stand still: people could not read well beside something that moves.
const moments = Array.from({ length: 25 }, (_, frame) => frame / 24);
// These 25 moments include 1 itself, so the last frame shows the end of the movement.
for (const badge of badges) {
  await animate(moments.map(badge.draw), 240, 80, `badges/${badge.level}.gif`, false);
}

await draw("generic", "category_icons/generic.png");
await draw("onboarding_1", "onboarding_1.jpg");
const pictures = "arrow balloons donut ico_report map no-internet route-planning sad-2";
for (const name of pictures.split(" ")) await draw(name, `${name}.png`);
await browser.close();
