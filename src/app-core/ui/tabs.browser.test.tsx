/*
 * Checks the tab bar, the throttle that times its underline, and the toggle. `Host` plays the page
 * that keeps the chosen tab, while the toggle's caller deliberately keeps its value unchanged.
 */
import { useState } from "react";
import { expect, test, vi } from "vitest";
import { page } from "vitest/browser";
import { render } from "vitest-browser-react";
import { UI_Tabs } from "./tabs.tsx";
import { throttle } from "./throttle.ts";
import { AppCore__ui__Toggle } from "./toggle.tsx";

/**
 * Hands the chosen key back as `selectedTab`, without which the bar would stay on its first tab.
 */
function Host({ onChange }: { onChange: (key: string) => void }) {
  const [selectedTab, select] = useState<"todo" | "done">("todo");
  return (
    <UI_Tabs
      tabs={[
        { key: "todo", label: "Todo.ToDoPage.todo", itemCount: 12 },
        { key: "done", label: "Todo.ToDoPage.done", itemCount: 0 },
      ]}
      selectedTab={selectedTab}
      onChange={(key) => {
        onChange(key);
        select(key);
      }}
    />
  );
}

test("the underline follows the chosen tab, whose width it has", async () => {
  const onChange = vi.fn();
  const { container } = await render(<Host onChange={onChange} />);
  const underline = container.querySelector<HTMLElement>(".UI_Tabs_underline")!;
  // Reads whichever tab is selected at the time of the call, in the same form in which the bar
  // writes its styles.
  const place = () => {
    const tab = container.querySelector<HTMLElement>(".UI_Tabs_tab_selected")!;
    return [tab.offsetLeft, tab.offsetWidth].map((pixels) => `${pixels}px`);
  };
  const labels = [...container.querySelectorAll("quelby-labelled-circle")].map((circle) =>
    circle.getAttribute("label"),
  );
  // The count of 0 gets no circle.
  expect(labels).toEqual(["12"]);
  const [first, second] = page.getByRole("tab").all();
  // This tab is already chosen, so the click reports nothing and "done" stays the only call.
  await first!.click();
  await second!.click();
  expect(onChange.mock.calls).toEqual([["done"]]);
  // Polled, because the throttle may hold the move back for up to 100 milliseconds.
  await expect.poll(() => [underline.style.left, underline.style.width]).toEqual(place());
  expect(underline.style.left).not.toBe("0px");
});

test("many calls in a row run at once and once more at the end", () => {
  vi.useFakeTimers();
  const run = vi.fn();
  const place = throttle(100, run);
  for (const _ of [1, 2, 3]) place();
  expect(run).toHaveBeenCalledTimes(1);
  vi.advanceTimersByTime(100);
  expect(run).toHaveBeenCalledTimes(2);
  // The second and third call were made up for by the one run at 100. Nothing was asked for since,
  // so no third run follows.
  vi.advanceTimersByTime(1000);
  expect(run).toHaveBeenCalledTimes(2);
  vi.useRealTimers();
});

test("a toggle asks for the other state, and shows what its caller says", async () => {
  const onChange = vi.fn();
  await render(<AppCore__ui__Toggle active label="Ask" onChange={onChange} />);
  const toggle = page.getByRole("switch", { name: "Ask" });
  await toggle.click();
  expect(onChange.mock.calls).toEqual([[false]]);
  // It asked for false, but `active` is still true, and that is what it shows.
  await expect.element(toggle).toBeChecked();
});
