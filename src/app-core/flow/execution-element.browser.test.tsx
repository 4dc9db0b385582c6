/*
 * Checks in a browser how frame, label, messages and field work together for names, descriptions
 * and focus. Pressure is a small question built from the real parts, tied together by the element
 * id "e". The tests render it again with other messages or timeline details and watch what
 * changes.
 */
import { expect, test } from "vitest";
import { page } from "vitest/browser";
import { render } from "vitest-browser-react";
import { Shared_registerElements } from "../../shared/register.ts";
import { Base_commonDeps } from "../common-deps.ts";
import { Flow_fieldNames } from "./element-names.ts";
import { AppCore__flow__ExecutionElement } from "./execution-element.tsx";
import { AppCore__flow__ExecutionLabel } from "./execution-label.tsx";
import { Flow_ValidationMessages } from "./validation-messages.tsx";
import type { TimelineDetails } from "./widget-contract.ts";

/**
 * The same messages go to the frame, the message list and, through props, the field's names; with
 * different lists, field and frame could disagree on whether the answer is valid.
 */
function Pressure({ messages = [], details }: { messages?: string[]; details?: TimelineDetails }) {
  const props = { deps: Base_commonDeps(), elementId: "e", validationMessages: messages };
  return (
    <AppCore__flow__ExecutionElement {...props} timelineDetails={details}>
      <AppCore__flow__ExecutionLabel
        label="Pressure"
        hasBeenEdited={details?.hasBeenEdited}
        language="en-GB"
      />
      <Flow_ValidationMessages validationMessages={messages} />
      <input className="focusable" {...Flow_fieldNames(props)} />
    </AppCore__flow__ExecutionElement>
  );
}

/**
 * A locator searches anew on each use, so one constant serves all tests and outlives a rerender.
 */
const field = page.getByRole("textbox", { name: "Pressure" });

test("field and frame are named by the label and described by the messages", async () => {
  const { rerender, container } = await render(<Pressure />);
  // React updates this node in place, so its class can be read again after the rerender below.
  const frame = container.querySelector("#element-dom-id-e")!;
  await expect.element(field).toBeValid();
  expect(frame.className).toBe("AppCore__flow__ExecutionElement");

  await rerender(<Pressure messages={["Too low"]} />);
  await expect.element(field).toHaveAccessibleDescription("Too low");
  await expect.element(page.getByRole("group", { name: "Pressure" })).toHaveAccessibleDescription("Too low");
  await expect.element(field).toBeInvalid();
  expect(frame.className).toBe("AppCore__flow__ExecutionElement invalid");
});

test("a tap on the label puts the cursor into the field", async () => {
  await render(<Pressure />);
  // The label is a plain span, so the browser does not move the focus by itself: the click bubbles
  // to the frame, which focuses the focusable field inside it.
  await page.getByText("Pressure").click();
  await expect.element(field).toHaveFocus();
});

test("earlier answers show only while a completed report is edited, and open without the keyboard", async () => {
  // Defines the custom elements; until then the timeline's tag would be an empty element without
  // its button.
  Shared_registerElements();
  const details = { elementAnswers: [], choicesLookup: null, hasBeenEdited: true, userProfiles: [] };
  const { container, rerender } = await render(<Pressure details={details} />);
  await expect.element(page.getByText("(edited)")).toBeVisible();
  await page.getByRole("button", { name: "Show details" }).click();
  // The frame ignores clicks that come from inside the timeline.
  await expect.element(field).not.toHaveFocus();
  // The "(edited)" mark hangs on hasBeenEdited, the timeline on the details as a whole, hence the
  // two steps.
  await rerender(<Pressure details={{ ...details, hasBeenEdited: false }} />);
  expect(container.textContent).not.toContain("edited");
  await rerender(<Pressure />);
  expect(container.querySelector("quelby-answer-timeline")).toBeNull();
});
