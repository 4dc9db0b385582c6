/*
 * Drives the dropdown element in a browser, with a limit of one choice, with higher limits and
 * with none, and compares what it shows and what it gives as answers. The tests stage the element
 * through show and click buttons by name through press. Then they read values, the answers in the
 * order in which they were given, or shown, the texts on screen.
 */
import { expect, test } from "vitest";
import { page } from "vitest/browser";
import { render } from "vitest-browser-react";
import { answer } from "../../engine/test-flow.ts";
import { testElement } from "./test-elements.ts";
import { stageWidget } from "./test-stage.tsx";

const invitation = "Search here or select an option";

async function show(maxChoices: number | undefined, value: string[] | null = null) {
  const staged = { answer: value && answer("dropdown", "dropdown", value) };
  const stage = stageWidget(testElement("dropdown", { maxChoices }), staged);
  const { container } = await render(stage.widget);
  /** What shows as picked, and what the list invites to. */
  const shown = () =>
    [...container.querySelectorAll("quelby-ellipsis")].map(({ textContent }) => textContent);
  return { shown, values: stage.values };
}

/**
 * Clicks one after another, since a click may open the list that the next one needs. The exact
 * match keeps "Red" apart from "Remove Red".
 */
async function press(...names: string[]) {
  for (const name of names) await page.getByRole("button", { name, exact: true }).click();
}

test("one choice takes the place of another, and goes when it is picked again or cleared", async () => {
  const { values } = await show(1);
  await press(invitation, "Red");
  await press("Red", "Blue");
  await press("Clear", invitation, "Green");
  expect(values()).toEqual([["red"], ["blue"], [], ["green"]]);
});

test("several choices keep the order in which they were picked, up to their limit", async () => {
  const { values, shown } = await show(2);
  await press(invitation, "Blue", invitation, "Red");
  expect(shown()).toEqual(["Blue", "Red"]);
  await press("Remove Blue");
  expect(shown()).toEqual(["Red", invitation]);
  expect(values()).toEqual([["blue"], ["blue", "red"], ["red"]]);
});

test("every choice can be picked where there is no limit", async () => {
  await show(undefined, ["green", "red", "blue"]);
  await expect
    .element(page.getByRole("button", { name: invitation }))
    .toHaveAttribute("aria-disabled", "true");
});

// The stored value also names red twice. One click empties the answer, so neither the lost choice
// nor the second red comes back with it.
test.each([1, 5])("with at most %i, a choice that the element has lost is left out", async (maxChoices) => {
  const { values, shown } = await show(maxChoices, ["gone", "red", "red"]);
  expect(shown()[0]).toBe("Red");
  await press(maxChoices === 1 ? "Clear" : "Remove Red");
  expect(values()).toEqual([[]]);
});
