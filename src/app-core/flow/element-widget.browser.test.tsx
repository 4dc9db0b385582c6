/*
 * Runs the same checks over the kinds of elements in testElements, so that a kind added there is
 * tested without a new test. The elements are staged with stageWidget and rendered in a real
 * browser, because sizes, focus and accessible names come from the page as it is laid out. The
 * checks cover the frame and label, answers of a foreign type, reading aloud and keys, unknown
 * kinds, and narrow screens.
 */
import { expect, test } from "vitest";
import { page, userEvent } from "vitest/browser";
import { render } from "vitest-browser-react";
import type { FlowAnswer } from "../../engine/answer-model.ts";
import type { FlowElement } from "../../engine/model.ts";
import { answer } from "../../engine/test-flow.ts";
import { testElement, testElements } from "./test-elements.ts";
import { stageWidget } from "./test-stage.tsx";

test.each(Object.keys(testElements) as FlowElement["type"][])(
  "%s has its frame and its label",
  async (type) => {
    const element = testElement(type);
    const { container } = await render(stageWidget(element).widget);
    await expect.element(page.getByText(element.label!).first()).toBeVisible();
    expect(container.querySelectorAll(`#element-dom-id-${type}`)).toHaveLength(1);
  },
);

test.each(Object.keys(testElements) as FlowElement["type"][])(
  "%s takes an answer of another kind for none",
  async (type) => {
    // Gives the HTML as a string and unmounts at once, so that the two looks are never on the page
    // together.
    const look = async (staged: { answer?: FlowAnswer }) => {
      const { container, unmount } = await render(stageWidget(testElement(type), staged).widget);
      const drawn = container.innerHTML;
      await unmount();
      return drawn;
    };
    // A confirmation needs a yes-no answer here, since a confirmation answer would be of its own
    // type.
    const other =
      type === "confirmation" ? answer(type, "yes-no", "yes") : answer(type, "confirmation", true);
    expect(await look({ answer: other })).toBe(await look({}));
  },
);

/**
 * These kinds are there to be read: the Tab key is not expected to reach a control in them.
 */
const toRead = ["calculation", "image-content", "text-content"];

test.each(Object.keys(testElements) as FlowElement["type"][])(
  "%s is read out with its label and messages, and keys reach it",
  async (type) => {
    const crane = { kind: "KnownUnit" as const, id: 4, type: 1, name: "Crane 4", data: {}, isDeleted: false };
    const allUnitsState = { status: "resolved" as const, value: [{ ...crane, parents: [], children: [] }] };
    const services = { allUnitsState, flowUnitIds: { "unit-select": [4] } };
    const given = { validationMessages: ["Must provide an answer"], services };
    const { container } = await render(stageWidget(testElement(type), given).widget);
    const group = page.getByRole("group").first();
    await expect.element(group).toHaveAccessibleName();
    // Kinds that show no messages are not asked for a description.
    if (container.textContent!.includes("Must provide")) {
      await expect.element(group).toHaveAccessibleDescription("Must provide an answer");
    }
    if (toRead.includes(type)) return;
    await userEvent.tab();
    expect(group.element().contains(document.activeElement)).toBe(true);
    await expect.element(page.elementLocator(document.activeElement!)).toHaveAccessibleName();
  },
);

test("an element of a newer kind stays empty", async () => {
  // Plain objects inherit a property called constructor, so a lookup without an own-property check
  // would find a function for it.
  for (const type of ["hologram", "constructor"]) {
    const { container } = await render(stageWidget({ id: "new", type, label: "New" } as never).widget);
    expect(container.textContent).toBe("");
  }
});

test.each([320, 375, 1280])(
  "at %i pixels every element fits, and can be hit with gloves on",
  async (width) => {
    await page.viewport(width, 800);
    const label = "Is the gate on the northern quay of the old harbour closed?";
    const given = { validationMessages: ["Must provide an answer"] };
    for (const type of Object.keys(testElements) as FlowElement["type"][]) {
      const { container, unmount } = await render(stageWidget(testElement(type, { label }), given).widget);
      await expect.element(page.getByText(label).first()).toBeVisible();
      // The kind stands in both arrays so that a failure tells which one was too wide.
      expect([type, document.documentElement.scrollWidth]).toEqual([type, width]);
      for (const control of container.querySelectorAll("button, a, input, textarea")) {
        // An input inside a label is hit through the label, so the label's height counts. A
        // control with a height of 0 takes up no room on the page and is let through.
        const { height } = (control.closest("label") ?? control).getBoundingClientRect();
        expect([type, control.className, height === 0 || height >= 48]).toEqual([
          type,
          control.className,
          true,
        ]);
      }
      await unmount();
    }
  },
);
