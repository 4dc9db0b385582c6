/*
 * Feeds strokes with made-up places and times, so that speed, and with it thickness, is the same
 * on each run. The tests look at the dots that come while drawing and at those that come at the
 * end.
 */
import { expect, test } from "vitest";
import { InkStroke } from "./ink-stroke.ts";

/** The dots of a stroke to the right, with a sample every ten milliseconds. */
function draw(...places: number[]) {
  const stroke = new InkStroke();
  const line = places.flatMap((x, index) => stroke.add({ x, y: 7, time: index * 10 }));
  return { line, end: stroke.end() };
}

// In the last case the curve from 5 to 5.2 is shorter than one pixel, so it yields no dots and the
// end still leaves one.
test.each([
  ["a tap", [5]],
  ["two samples", [5, 50]],
  ["a finger that rests", [5, 5, 5, 5]],
  ["less than a pixel", [5, 5.2, 5.4]],
])("%s leaves one dot at its start", (_name, places) => {
  expect(draw(...places)).toMatchObject({ line: [], end: [{ x: 5, y: 7, radius: 1.5 }] });
});

// The third sample releases the curve from 0 to 10 and the fourth the one from 10 to 20, so 30 is
// never reached.
test("a line goes smoothly from its first sample to the last but one", () => {
  const { line, end } = draw(0, 10, 20, 30);
  expect(end).toEqual([]);
  expect(line.map(({ x }) => Math.round(x))).toEqual(Array.from({ length: 20 }, (_, x) => x));
  for (const { y } of line) expect(y).toBeCloseTo(7);
});

test("a slow line is thick and a fast one thin, without a step between", () => {
  const radii = (...places: number[]) => draw(...places).line.map(({ radius }) => radius);
  expect(Math.max(...radii(0, 1.1, 2.2, 3.3, 4.4, 5.5, 6.6, 7.7, 8.8))).toBeGreaterThan(2);
  const fast = radii(0, 400, 800, 1200);
  expect(fast.at(-1)).toBeCloseTo(0.5, 1);
  const steps = fast.slice(1).map((radius, index) => Math.abs(radius - fast[index]!));
  expect(Math.max(...steps)).toBeLessThan(0.05);
});

// No time passes between these samples, so the speed is taken as 1 instead of dividing by zero.
test("samples of one and the same moment give numbers", () => {
  const stroke = new InkStroke();
  const dots = [0, 10, 20].flatMap((x) => stroke.add({ x, y: x, time: 0 }));
  expect(dots.length).toBeGreaterThan(5);
  for (const { x, y, radius } of dots) expect(x + y + radius).not.toBeNaN();
});
