/*
 * Checks the widgets in which people choose an answer, each drawn on a stage that records what it
 * writes. The tests tap choices by their visible names and compare the written values, or start
 * from a stored answer and look at what is marked. Others cover contrast themes, translated pages,
 * failed writes and the layout of narrow screens, for which a real browser is needed.
 */
import { Fragment } from "react";
import { expect, test } from "vitest";
import { page } from "vitest/browser";
import { render } from "vitest-browser-react";
import { useContrastTheme } from "../../../test/contrast-theme.ts";
import { translate } from "../../../test/translate.ts";
import { DS_getData } from "../../base/store/get-data.ts";
import { answer } from "../../engine/test-flow.ts";
import { testElement } from "./test-elements.ts";
import { stageWidget } from "./test-stage.tsx";
import type { WidgetServices } from "./widget-contract.ts";

const choice = (name: string) => page.getByRole("button", { name }).or(page.getByRole("checkbox", { name }));

// Each row lists the taps and the value written after each. A second tap on a choice takes it
// back, to null for a single answer and to a shorter list for several. Blue and then Red gives
// ["red", "blue"], so the order of the taps does not count. With `maxChoices` 2 the third tap, on
// Green, writes nothing, whereas with 1 Red takes the place of Blue.
test.each([
  ["yes-no", {}, ["Yes", "No", "No"], ["yes", "no", null]],
  ["yes-no", { useIcons: true }, ["Yes 1", "No 0", "No 0"], ["yes", "no", null]],
  ["radio", {}, ["Red", "Blue", "Blue"], ["red", "blue", null]],
  ["checkbox", {}, ["Blue", "Red", "Blue"], [["blue"], ["red", "blue"], ["red"]]],
  ["checkbox", { maxChoices: 2 }, ["Blue", "Red", "Green"], [["blue"], ["red", "blue"]]],
  ["image-select", { maxChoices: 1 }, ["Blue", "Red", "Red"], [["blue"], ["red"], []]],
  ["confirmation", {}, ["life jacket", "life jacket"], [true, null]],
] as const)("%s with %o: taps on %j answer %j", async (type, fields, taps, values) => {
  const stage = stageWidget(testElement(type, fields));
  await render(stage.widget);
  for (const name of taps) await choice(name).click();
  expect(stage.values()).toEqual(values);
  // One set for all writes: a single write with another type would add a second member.
  expect(new Set(stage.written.map((written) => written.type))).toEqual(new Set([type]));
});

// "gone" stands for a choice that the element does not offer. It marks nothing, and the other
// stored choices beside it are still marked.
test.each([
  ["yes-no", "no", ["No"]],
  ["radio", "blue", ["Blue"]],
  ["radio", "gone", []],
  ["checkbox", ["red", "gone"], ["Red"]],
  ["image-select", ["red", "blue"], ["Red", "Blue"]],
  ["confirmation", true, ["I wear a life jacket"]],
  ["confirmation", null, []],
] as const)("%s with the answer %j shows %j as chosen", async (type, value, names) => {
  const staged = { answer: answer(type, type, value as never) };
  const { container } = await render(stageWidget(testElement(type), staged).widget);
  // Buttons show their state in `aria-pressed`, inputs in `:checked`. An input has no text of its
  // own, so the next line reads the label around it where there is one.
  const chosen = [...container.querySelectorAll("[aria-pressed=true], :checked")];
  expect(chosen.map((control) => (control.closest("label") ?? control).textContent)).toEqual(names);
});

test("people with a contrast theme see which answer is chosen", async () => {
  await useContrastTheme();
  for (const [type, other, chosen] of [
    ["yes-no", "Yes", "No"],
    ["radio", "Red", "Blue"],
  ] as const) {
    const { unmount } = await render(stageWidget(testElement(type)).widget);
    await choice(chosen).click();
    // Reads the colour anew on each call, so that the poll below sees the change once the tap has
    // been drawn.
    const colourOf = (name: string) => getComputedStyle(choice(name).element()).backgroundColor;
    await expect.poll(() => colourOf(chosen)).not.toBe(colourOf(other));
    await unmount();
  }
  const staged = { answer: answer("confirmation", "confirmation", true) };
  await render(stageWidget(testElement("confirmation"), staged).widget);
  // With `part` it reads the colour of a pseudo-element. If that equalled the colour of the box
  // itself, the mark would be there but nobody could see it.
  const colourOf = (part?: string) => getComputedStyle(choice("life jacket").element(), part).backgroundColor;
  expect(colourOf("::before")).not.toBe(colourOf()); // its tick
});

test("pictures come and go beside their names also when the browser has translated the page", async () => {
  // A new key for each drawing makes React take the old picture out and put another in, instead of
  // updating it. That is the step that breaks when a translation has replaced the text nodes which
  // React expects beside it.
  let drawings = 0;
  const withCachedImageUrl: WidgetServices["withCachedImageUrl"] = (_, draw) => (
    <Fragment key={drawings++}>{draw(null)}</Fragment>
  );
  const stage = stageWidget(testElement("image-select"), { services: { withCachedImageUrl } });
  await render(stage.widget);
  translate();
  await choice("Blue").click();
  await expect.element(choice("Blue")).toBeChecked();
});

test("an answer that cannot be written stands no more, and people read so", async () => {
  // The stored answer is "no" and the write of "yes" is refused, so "No" must be marked again
  // after the tap.
  const write = () => Promise.reject(new Error("The disk is full"));
  await render(
    stageWidget(testElement("yes-no"), { answer: answer("yes-no", "yes-no", "no"), write }).widget,
  );
  await choice("Yes").click();
  await expect.element(choice("No")).toHaveAttribute("aria-pressed", "true");
  expect(DS_getData().snackbarMessages).toEqual(["Your answer could not be saved. Please try again."]);
});

// Zero asks for no line at all, one for the singular and three for the plural.
test.each([
  [0, null],
  [1, "Select at least 1 image"],
  [3, "Select at least 3 images"],
])("with %i as the least number of pictures the hint is %j", async (minChoices, hint) => {
  const { container } = await render(stageWidget(testElement("image-select", { minChoices })).widget);
  const line = container.querySelector(".AppCore__flow__ExecutionLabel__secondaryLabel");
  expect(line?.textContent ?? null).toBe(hint);
});

test("Yes and No stand beside their question, and below it where a word would break for them", async () => {
  await page.viewport(375, 700);
  const element = testElement("yes-no", { useIcons: true, label: "Could somebody get hurt?" });
  const { container } = await render(stageWidget(element).widget);
  await expect.element(choice("Yes 1")).toBeVisible();
  const question = container.querySelector<HTMLElement>("[role=group]")!;
  // The same question is measured twice in a window 375 pixels wide, with only the font size
  // doubled. Asking for the rectangles forces a new layout, so the new size counts at once. The
  // tiles are "below" when their top is not above the bottom edge of the label.
  const places = ["1rem", "2rem"].map((fontSize) => {
    question.style.fontSize = fontSize;
    const [label, tiles] = [...question.children].map((part) => part.getBoundingClientRect());
    return tiles!.top >= label!.bottom ? "below" : "beside";
  });
  expect(places).toEqual(["beside", "below"]);
});

test("what an answer counts stands in one line", async () => {
  const element = testElement("yes-no", { useIcons: true, yesWeight: 100, noWeight: 5 });
  await render(stageWidget(element).widget);
  // The weight is the last child node of its button.
  const [yes, no] = ["Yes 100", "No 5"].map((name) => choice(name).element().lastChild!);
  const heightOf = (weight: Node) => {
    // A range can measure any node, also a bare text node, which has no rectangle of its own.
    // "100" broken over two lines would be higher than "5".
    const range = document.createRange();
    range.selectNode(weight);
    return range.getBoundingClientRect().height;
  };
  expect(heightOf(yes!)).toBe(heightOf(no!));
});
