/*
 * Checks shading, recognition and brightness of hex colours against fixed examples, including
 * short notation and the extreme fractions.
 */
import { expect, test } from "vitest";
import { isLightColour, Util_isHexColor, Util_shadeColor } from "./hex-colour.ts";

// For `#00ff00` at 0.5, a channel of 0 moves by 127.5, rounded to 128, which is `80`; 255 is
// already at the target and stays `ff`.
test.each([
  ["#e5ebf3", -0.2, "#b7bcc2"],
  ["#4f5b68", 0.4, "#959da4"],
  ["#323b5a", -0.5, "#191e2d"],
  ["#00ff00", 0.5, "#80ff80"],
  ["#4F5B68", 0, "#4f5b68"],
  ["#abc", 0.4, "#ccd6e0"],
  ["#123456", 1, "#ffffff"],
  ["#123456", -1, "#000000"],
])("%s shaded by %d is %s", (colour, fraction, shade) => {
  expect(Util_shadeColor(colour, fraction)).toBe(shade);
});

test("knows a hex colour", () => {
  const accepted = ["#FFF", "#a1B2c3", "#ffff", "fff", "#12345g", "#fff\n", "red"].filter(Util_isHexColor);
  expect(accepted).toEqual(["#FFF", "#a1B2c3"]);
});

test("white stands out from dark colours only", () => {
  const light = ["#fff", "#ffd54f", "#4caf50", "#2d6da3", "#b3543f", "#000"].filter(isLightColour);
  expect(light).toEqual(["#fff", "#ffd54f", "#4caf50"]);
});
