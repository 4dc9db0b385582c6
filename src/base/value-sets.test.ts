/*
 * Checks that a hyphen becomes a capital in the name but stays in the value, and that the values
 * keep the order of their list.
 */
import { expect, test } from "vitest";
import { actionType, ContentType, StepType } from "./value-sets.ts";

test("values go by their names in camel case", () => {
  expect(StepType.multiImageCapture).toBe("multi-image-capture");
  expect(ContentType.reportReference).toBe("reportReference");
  expect(Object.values(StepType)).toEqual(actionType);
});
