/*
 * Drives the select menu in a real browser and checks what people would notice: the highlighted
 * label, whether the list is open, and which values reach the caller. Host plays the caller, since
 * the menu keeps no choice of its own. Tests go through show, which renders Host and focuses the
 * frame, so keys reach the menu at once. Its press sends keys and gives the state after them as
 * one short string.
 */
import { useState } from "react";
import { afterEach, expect, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { render } from "vitest-browser-react";
import { settled } from "../../../test/settled.ts";
import { AppCore__ui__SelectMenu, type SelectMenuOption } from "./select-menu.tsx";

// Runs after a failed test too, so that the fake timers of one test can't stall the next.
afterEach(() => void vi.useRealTimers());

/**
 * Values count from 1: Apple is 1, Banana 2, Cherry 3.
 */
const fruit = ["Apple", "Banana", "Cherry"].map((label, at) => ({ value: at + 1, label }));

type Given = { options?: SelectMenuOption<number>[]; chosen?: number; showSpinner?: boolean };

function Host({
  options = fruit,
  chosen,
  onChange,
  showSpinner,
}: Given & { onChange: (value: number) => void }) {
  // chosen is only the first value: a later change of that prop does not move the choice.
  const [selectedValue, select] = useState(chosen);
  const change = (value: number) => {
    onChange(value);
    select(value);
  };
  return (
    <AppCore__ui__SelectMenu
      {...{ options, selectedValue, showSpinner }}
      language="en-GB"
      onChange={change}
    />
  );
}

async function show(given: Given = {}) {
  const onChange = vi.fn();
  const screen = await render(<Host {...given} onChange={onChange} />);
  const frame = page.getByRole("combobox");
  const highlighted = () => screen.container.querySelector(".isHighlighted")?.textContent ?? null;
  const isOpen = () => frame.element().getAttribute("aria-expanded") === "true";
  const press = async (keys: string) => {
    await userEvent.keyboard(keys);
    // With nothing highlighted the string begins with "null", as in "null open".
    return `${highlighted()}${isOpen() ? " open" : ""}`;
  };
  (frame.element() as HTMLElement).focus();
  return { onChange, screen, frame, highlighted, isOpen, press };
}

test("keys walk round the options, open the list and take one", async () => {
  const { press, onChange, frame } = await show();
  const steps: [string, string][] = [
    ["{End}", "Cherry"],
    ["{ArrowDown}", "Apple open"],
    ["{ArrowUp}", "Cherry open"],
    ["{Home}", "Apple open"],
    ["{Escape}", "Apple"],
    [" ", "Apple open"],
    [" ", "Apple"],
    ["{Enter}", "Apple open"],
    ["{ArrowDown}", "Banana open"],
    ["{Enter}", "Banana"],
  ];
  // The steps build on each other, so their order matters. The key is compared along with the
  // state so that a failure names the step.
  for (const [key, state] of steps) expect([key, await press(key)]).toEqual([key, state]);
  await expect.element(frame).toHaveTextContent("Banana");
  await press("{Enter}");
  expect(await press("{Enter}")).toBe("Banana"); // chosen already: only closes
  expect(onChange.mock.calls).toEqual([[2]]);
});

test("quick letters are the beginning of a label, and a pause begins anew", async () => {
  // Only the two timer functions that the menu's search uses are faked; the browser's other clocks
  // run on.
  vi.useFakeTimers({ toFake: ["setTimeout", "clearTimeout"] });
  const { press, highlighted } = await show();
  const typeAndPause = async (letters: string) => {
    await press(letters);
    // 300 ms is longer than the menu's pause of 250, so the search has run by now.
    vi.advanceTimersByTime(300);
    await settled();
    return highlighted();
  };
  expect(await typeAndPause("Ba")).toBe("Banana");
  // Finds Apple only because the pause emptied the term: "baa" would match nothing.
  expect(await typeAndPause("a")).toBe("Apple");
  // The key pattern takes plain letters, digits and the underscore, so "é" leaves the highlight
  // alone.
  expect(await typeAndPause("é")).toBe("Apple");
  expect(await typeAndPause("z")).toBe(null);
  // With no highlight, an arrow starts at the first option.
  expect(await press("{ArrowDown}")).toBe("Apple open");
});

test("a press takes an option, unless it is chosen already", async () => {
  const { frame, onChange, isOpen } = await show({ chosen: 1 });
  for (const name of ["Apple", "Cherry"]) {
    await frame.click();
    await page.getByRole("option", { name }).click();
    await expect.poll(isOpen).toBe(false);
  }
  expect(onChange.mock.calls).toEqual([[3]]);
});

test("other options begin with the chosen one again; the same ones change nothing", async () => {
  const { screen, press, highlighted } = await show({ chosen: 2 });
  await press("{End}");
  const renew = (options: SelectMenuOption<number>[]) =>
    screen.rerender(<Host options={options} chosen={2} onChange={() => {}} />);
  // New objects with equal values: the highlight stays where End put it.
  await renew(fruit.map((option) => ({ ...option })));
  expect(highlighted()).toBe("Cherry");
  await renew(fruit.slice(0, 2));
  expect(highlighted()).toBe("Banana");
});

test("without options there is nothing to take, and nothing fails", async () => {
  const { press } = await show({ options: [] });
  // The first Enter finds nothing to take and closes the list, the second opens it again.
  expect(await press("{ArrowDown}{End}{Enter}{Enter}")).toBe("null open");
});

test("a choice that is no option is a failure of the caller", async () => {
  // React logs an error thrown while rendering; this keeps the expected one out of the output.
  vi.spyOn(console, "error").mockImplementation(() => {});
  await expect(render(<Host chosen={7} onChange={() => {}} />)).rejects.toThrow("No option with value 7");
});
