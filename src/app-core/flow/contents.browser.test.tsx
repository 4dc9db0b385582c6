/*
 * Checks the elements that people read or open but do not fill in: calculations, links, formatted
 * texts, videos and sections. Each is drawn on a stage with its fields or state, and the tests
 * then read the page as people or a screen reader would find it. For the section, the stage also
 * records where a tap leads.
 */
import { expect, test } from "vitest";
import { page } from "vitest/browser";
import { render } from "vitest-browser-react";
import { answer } from "../../engine/test-flow.ts";
import { testElement } from "./test-elements.ts";
import { stageWidget } from "./test-stage.tsx";

// The second value sets the decimals: 7.6 with none rounds to 8. Null still rounds 1.239 to 1.24.
// The last row matters because JavaScript turns 0.0000001 into "1e-7" by itself, which people
// should not have to read.
test.each([
  [undefined, 2, ""],
  [2.5, 2, "2.5"],
  [1.239, null, "1.24"],
  [7.6, 0, "8"],
  [1e-7, 7, "0.0000001"],
])("the calculated %j with %j decimals shows as %j", async (calculationValue, decimalPlaces, text) => {
  const element = testElement("calculation", { decimalPlaces });
  await render(stageWidget(element, { calculationValue }).widget);
  await expect.element(page.getByRole("status", { name: element.label })).toHaveTextContent(text);
});

test.each([
  ["https://tides.example/", "https://tides.example/"],
  ["tel:+44123", "tel:+44123"],
  ["www.tides.example", "http://www.tides.example"],
  [undefined, "about:blank"],
  [" javascript:alert(1)", null],
  ["java\nscript:alert(1)", null],
  ["data:text/html,<b>Sign in</b>", null],
  ["VBScript:MsgBox", null],
  ["http://", null],
])("the link %j leads to %j", async (url, target) => {
  await render(stageWidget(testElement("link", { url })).widget);
  await expect.element(page.getByText("Tide table")).toBeVisible();
  // `query` gives null when there is no link, where `element` would throw.
  const link = page.getByRole("link").query();
  expect(link?.getAttribute("href") ?? null).toBe(target);
  if (link) expect(link).toMatchObject({ target: "_blank", rel: "noopener" });
});

test("a text keeps its form, and nothing in it runs or takes the place of the app", async () => {
  const sanitizedHTML = `<b onclick="alert(1)">Wet</b><script>alert(1)</script>
    <style>main { display: none }</style><form action="https://trap.example">Deck</form>
    <a href="www.tides.example">Tides</a> <a href="javascript:alert(1)">Trap</a>`;
  await render(stageWidget(testElement("text-content", { sanitizedHTML })).widget);
  const word = page.getByText("Wet");
  await expect.element(word).toBeVisible();
  // White space is folded because removed elements leave their line breaks behind. The script and
  // the style go with their contents, the form leaves its word "Deck", and the last link keeps its
  // text but loses its target.
  expect(word.element().parentElement!.innerHTML.replace(/\s+/g, " ")).toBe(
    '<b>Wet</b> Deck <a href="http://www.tides.example" target="_blank" rel="noopener">Tides</a> <a>Trap</a>',
  );
});

test("a video waits for the connection, and plays when it is tapped", async () => {
  // One entry for each check of the connection: the first when the video is drawn, the second
  // after the first retry, the third after the next.
  const answers = [false, false, true];
  const isOnline = async () => answers.shift()!;
  const { container } = await render(
    stageWidget(testElement("video-content"), { services: { isOnline } }).widget,
  );
  const retry = page.getByRole("button", { name: "Try again" });
  await retry.click();
  // One entry left means that the second check has been made, so the absence of the video below is
  // its outcome and not just a moment too early.
  await expect.poll(() => answers).toHaveLength(1);
  expect(container.textContent).not.toContain("How to moor");
  await retry.click();
  await page.getByRole("button", { name: "Play How to moor" }).click();
  await expect.poll(() => container.querySelector("video")?.autoplay).toBe(true);
  expect(container.querySelector("source")?.src).toBe("https://media.example/moor.mp4");
});

// `textContent` joins the label and the state without a space, hence "Lower deckCompleted".
test.each([
  [null, false, "Lower deck"],
  [null, true, "Lower deckIn progress"],
  ["completed", false, "Lower deckCompleted"],
] as const)("a section with %j, begun: %j, reads %j and opens", async (value, isSectionInProgress, text) => {
  const state = { answer: answer("section", "section", value), isSectionInProgress };
  const stage = stageWidget(testElement("section"), state);
  await render(stage.widget);
  const row = page.getByRole("button");
  expect(row.element().textContent).toBe(text);
  await row.click();
  expect(stage.calls).toEqual([["routeToSection", "section"]]);
});
