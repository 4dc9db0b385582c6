/*
 * Tests the playground in a real browser: its index, its icon page and its answer to unknown keys,
 * and then the short time texts and the summary dividers. The pages are drawn through
 * UI_Playground itself, which reads units from the database when it mounts, so the database is
 * opened first.
 */
import { afterEach, beforeAll, expect, test, vi } from "vitest";
import { page } from "vitest/browser";
import { render } from "vitest-browser-react";
import { DB_open } from "../../storage/main-db/main-db.ts";
import { UI_Playground } from "./playground.tsx";
import { Util_shortTimeAgo } from "./short-time-ago.ts";
import { UI_SummaryContent } from "./summary-page.tsx";
import { UI_TimeAgo } from "./time-ago.tsx";

beforeAll(async () => {
  await DB_open();
});
// Runs after failed tests too, so a frozen clock cannot leak into the next one.
afterEach(() => void vi.useRealTimers());

/**
 * An empty component stands for the index.
 */
const show = (component = "") => render(<UI_Playground params={{ component }} />);

test("the index has a link to every demo", async () => {
  const { container } = await show();
  const links = [...container.querySelectorAll("a")].map((link) => link.textContent);
  expect(links).toHaveLength(28);
  // Holds the key list in the playground to alphabetical order; a new key in the wrong place fails
  // here.
  expect(links).toEqual([...links].sort());
  (container.querySelector("a") as HTMLElement).click();
  await expect.poll(() => location.hash).toBe("#/playground/action-button");
});

test("the icon page has a cell for each name, and a glyph in each cell", async () => {
  const { container } = await show("icons");
  const icons = [...container.querySelectorAll(".UI_Playground_icon .icon")];
  expect(icons).toHaveLength(1717);
  // An icon's glyph is the content of its ::before; "none" means that no style rule gave it one.
  const isEmpty = (icon: Element) => getComputedStyle(icon, "::before").content === "none";
  expect(icons.filter(isEmpty)).toEqual([]);
});

// "constructor" is reachable on any plain object through its prototype, so it shows that only the
// table's own keys count.
test.each(["page", "search-box", "spinner", "constructor"])("there is no demo called %s", async (name) => {
  await show(name);
  await expect.element(page.getByText("Unrecognized component")).toBeVisible();
});

const second = 1000;
const day = 86_400 * second;

// The pairs sit on both sides of the limits: 59_999 ms is still 59 s, 60_000 is 1 m. The negative
// distance is a time 5 minutes ahead, which reads the same as one 5 minutes past.
test.each([
  [0, "1 s"],
  [1500, "1 s"],
  [59_999, "59 s"],
  [60_000, "1 m"],
  [-300 * second, "5 m"],
  [day - 1, "23 h"],
  [7 * day, "1 w"],
  [30 * day - 1, "4 w"],
  [30 * day, "Nov 25"],
  [400 * day, "20 Nov 2024"],
])("%i ms ago is %s", (distance, text) => {
  // 25 December 2025 at noon, local time. Noon keeps an hour of clock change from moving the
  // expected dates to another day.
  const now = new Date(2025, 11, 25, 12).getTime();
  expect(Util_shortTimeAgo(now - distance, now)).toBe(text);
  expect(Util_shortTimeAgo(new Date(now - distance).toISOString(), now)).toBe(text);
});

test("the label of a time goes with the clock", async () => {
  // Only the clock and intervals are faked; other timers stay real. Time stands still until the
  // test advances it.
  vi.useFakeTimers({ toFake: ["Date", "setInterval", "clearInterval"] });
  const { container, unmount } = await render(<UI_TimeAgo time={Date.now()} />);
  expect(container.textContent).toBe("1 s");
  await vi.advanceTimersByTimeAsync(3000);
  await expect.poll(() => container.textContent).toBe("3 s");
  await unmount();
  // Proves that unmounting cleared the interval.
  expect(vi.getTimerCount()).toBe(0);
});

test.each([
  [["a", null, "b"], "a|b"],
  [["a"], "a"],
  [[], ""],
  [<p key="">alone</p>, "alone"],
])("dividers stand only between entries that there are", async (items, text) => {
  const { container } = await render(<UI_SummaryContent items={items} />);
  // A divider has no text of its own, so each is swapped for a bar to make its place visible in
  // textContent.
  for (const divider of container.querySelectorAll("hr")) divider.replaceWith("|");
  expect(container.textContent).toBe(text);
});
