/*
 * Answers five elements of a demo flow and expects five answered steps. The cast lets the answers
 * go without a type, which counting doesn't read.
 */
import { expect, test } from "vitest";
import { pumpService } from "../demo/marina/workflows/pump-service.ts";
import { countAnsweredSteps } from "./labelled-answers.ts";

test("a report has as many steps as the app counts, those of nested sections included", () => {
  const answers = ["pump-isolated", "pump-oil", "pump-pressure", "pump-flow", "pump-signature"].map(
    (element) => ({ element, value: "yes", timestamp: "2026-03-01T08:00:00.000Z" }),
  );
  expect(countAnsweredSteps(pumpService.flow!, answers as any)).toBe(5);
});
