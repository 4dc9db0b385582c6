// Makes the pictures that screens want as PNG or JPEG, and the file icons: `npx tsx tools/draw-pictures.ts`.
import { readFileSync, writeFileSync } from "node:fs";
import { chromium } from "playwright";
import { chromiumLaunch } from "./chromium.ts";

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

for (const [extension, colour] of Object.entries(fileColours)) {
  writeFileSync(`public/res/file-${extension}.svg`, fileIcon(extension.toUpperCase(), colour));
}

const browser = await chromium.launch(chromiumLaunch());
const page = await browser.newPage();

async function draw(name: string, path: string) {
  await page.setContent(readFileSync(`tools/pictures/${name}.svg`, "utf8"));
  const type = path.endsWith(".jpg") ? "jpeg" : "png";
  const quality = type === "jpeg" ? 82 : undefined;
  await page.locator("svg").screenshot({ path: `public/res/${path}`, type, quality, omitBackground: true });
}

await draw("generic", "category_icons/generic.png");
await draw("onboarding_1", "onboarding_1.jpg");
await browser.close();
