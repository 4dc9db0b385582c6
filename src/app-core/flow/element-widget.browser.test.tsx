import { expect, test } from "vitest";
import { page } from "vitest/browser";
import { render } from "vitest-browser-react";
import type { FlowElement } from "../../engine/model.ts";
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

test("an element of a newer kind stays empty", async () => {
  for (const type of ["hologram", "constructor"]) {
    const { container } = await render(stageWidget({ id: "new", type, label: "New" } as never).widget);
    expect(container.textContent).toBe("");
  }
});
