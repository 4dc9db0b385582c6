/*
 * Checks the text for each of several broken rules, and that there is none where the element's
 * type has no such limit or the reason is unknown.
 */
import { expect, test } from "vitest";
import type { FlowElement } from "../../engine/model.ts";
import type { FailureReason } from "../../engine/validation.ts";
import { testElement } from "./test-elements.ts";
import { Flow_validationMessage } from "./validation-message.ts";

// The tiny minimum guards the plain notation, as `String` would give "1e-7".
test.each<[FailureReason, FlowElement, string | undefined]>([
  ["required", testElement("section"), "Must complete section"],
  ["required", testElement("number"), "Must provide an answer"],
  ["min", testElement("number", { min: 0.0000001 }), "Must be 0.0000001 or more"],
  ["min", testElement("radio"), undefined],
  ["maxChoices", testElement("checkbox", { maxChoices: 3 }), "Must select 3 or less options"],
  ["uploadLimit", testElement("files-select"), "Must select at most 2 file(s)"],
  ["uploadLimit", testElement("photo"), undefined],
  ["newerRule" as FailureReason, testElement("radio"), undefined],
])("%s of $type", (reason, element, text) => {
  // The expected English texts show the fallback for another language.
  expect(Flow_validationMessage({ language: "de-DE" }, element, reason)).toBe(text);
});
