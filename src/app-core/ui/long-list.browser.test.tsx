/*
 * Checks that a long list draws a first portion of its rows, adds more on scrolling, and shows the
 * closing text after the last row.
 */
import { expect, test } from "vitest";
import { page } from "vitest/browser";
import { render } from "vitest-browser-react";
import { UI_LongList } from "./long-list.tsx";

test("rows come as the list is scrolled towards them, and what stands below it comes last", async () => {
  // Rows are functions, so an element is made only when its row is called for.
  const rows = Array.from({ length: 100 }, (_, at) => `row ${at}`).map((name) => () => (
    <li key={name} style={{ height: 100 }}>
      {name}
    </li>
  ));
  const { container } = await render(
    <div style={{ height: 300, overflowY: "auto" }}>
      <UI_LongList rows={rows} after="The end" />
    </div>,
  );
  const items = page.getByRole("listitem");
  // One row per 50 pixels of window height: 900 pixels give 18.
  const screenful = Math.ceil(innerHeight / 50);
  expect(items.elements()).toHaveLength(screenful);
  const list = container.firstElementChild!;
  list.scrollTo(0, 2500);
  await expect.poll(() => items.elements().length).toBe(screenful + 30);
  expect(list.textContent).not.toContain("The end");
  await expect
    .poll(() => {
      // Each new portion makes the list longer, so every try scrolls to the new end.
      list.scrollTo(0, list.scrollHeight);
      return list.textContent;
    })
    .toMatch(/row 99The end$/);
  expect(items.elements()).toHaveLength(100);
});
