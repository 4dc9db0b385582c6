/*
 * Checks that writeDrawing and readDrawing undo each other, and that readDrawing gives null for a
 * file that writeDrawing would not have written in just that way.
 */
import { expect, test } from "vitest";
import { type Drawing, readDrawing, writeDrawing } from "./drawing.ts";

const drawing: Drawing = {
  width: 720,
  height: 405,
  ground: "data:image/svg+xml,%3Csvg%2F%3E",
  strokes: [
    { colour: "white", width: 3, path: "M1 2Q3 4 5.25 -6L7 8" },
    { colour: "#ed325a", width: 6.17, path: "M0 0L0.01 0" },
  ],
};

test.each([drawing, { ...drawing, ground: null }, { ...drawing, ground: null, strokes: [] }])(
  "reads back what it wrote, in every size: %#",
  (written) => {
    // A width of 317 gives a height of 317 * 405 / 720 = 178.3125, so sizes with decimals must
    // survive the comparison too.
    for (const shownWidth of [undefined, 317, 1280]) {
      expect(readDrawing(writeDrawing(written, shownWidth))).toEqual(written);
    }
  },
);

const svg = writeDrawing(drawing);

// An added or changed line matches no pattern and is dropped, so the rewritten text differs from
// the file.
test.each([
  ["with a script", svg.replace("<g", "<script>alert(1)</script>\n<g")],
  ["with a shape of another kind", svg.replace("</g>", '<circle r="9"/>\n</g>')],
  ["with a changed stroke", svg.replace('stroke="white"', 'stroke="white" opacity="0.5"')],
  ["with a picture from elsewhere", svg.replace("data:image/svg+xml,", "https://elsewhere.test/")],
  ["that is cut off", svg.slice(0, -20)],
  ["that is empty", ""],
])("does not take a file %s for one of its own", (_name, file) => {
  expect(readDrawing(file)).toBeNull();
});
