import { expect, test } from "vitest";
import { ActionType, actionType, ContentType } from "./value-sets.ts";

test("values go by their names in camel case", () => {
  expect(ActionType.multiImageCapture).toBe("multi-image-capture");
  expect(ContentType.reportReference).toBe("reportReference");
  expect(Object.values(ActionType)).toEqual(actionType);
});
