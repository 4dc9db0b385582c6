/*
 * Drives the dropdown with real clicks, keys and scrolling in a browser, since much of what it
 * checks depends on layout and focus. `Host` plays the caller that keeps the choice, and `show`
 * renders it and returns helpers to act on the page and read it. The tests then compare the
 * visible labels, the number of rows and the calls of `onChange`.
 */
import { useState } from "react";
import { expect, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { render } from "vitest-browser-react";
import { settled } from "../../../test/settled.ts";
import { Shared_registerElements } from "../../shared/register.ts";
import { Base_commonDeps } from "../common-deps.ts";
import { AppCore__error__ErrorBoundary } from "../error/error-boundary.tsx";
import type { DropdownOption, DropdownTreeNode } from "./dropdown-options.ts";
import { AppCore__ui__SearchableDropdown } from "./searchable-dropdown.tsx";

Shared_registerElements(); // their sizes decide where a tap lands

const prefix = ".AppCore__ui__SearchableDropdown__";
const numbered = (count: number) =>
  Array.from({ length: count }, (_, at) => ({ id: at + 1, label: `Option ${at + 1}` }));
/**
 * "ab" is in the middle of "Crab", in capitals in "ABC" and only in the tagline of "Sole"; "Cod"
 * lacks it.
 */
const crab: DropdownOption[] = [
  { id: 1, label: "Crab" },
  { id: 2, label: "ABC" },
  { id: 3, label: "Sole", tagline: "Slab" },
  { id: 4, label: "Cod" },
];

type Given = {
  options: DropdownOption[];
  searchTree?: DropdownTreeNode[];
  chosen?: number;
  disabled?: boolean;
};

function Host({ chosen, onChange, ...props }: Given & { onChange: (id: string | number | null) => void }) {
  const [selectedValue, select] = useState<string | number | null>(chosen ?? null);
  // Reports the id and then stores it, so the dropdown gets its new choice back as a prop.
  const change = (id: string | number | null) => {
    onChange(id);
    select(id);
  };
  return (
    <>
      <AppCore__ui__SearchableDropdown {...{ ...props, selectedValue }} language="en-GB" onChange={change} />
      <button type="button">Elsewhere</button>
    </>
  );
}

async function show(props: Given) {
  const onChange = vi.fn();
  const { container } = await render(<Host {...props} onChange={onChange} />);
  const find = (name: string) => container.querySelector<HTMLElement>(prefix + name);
  // The list's element is there even while shut, so it is looked up once. Rows and the cross come
  // and go, so they are looked up at every call.
  return {
    onChange,
    list: find("options")!,
    clear: () => find("clear"),
    rows: () => [...container.querySelectorAll(`${prefix}option`)],
    // Looks only within the list, because the closed frame shows the choice with the same class.
    labels: () =>
      [...container.querySelectorAll(`${prefix}options ${prefix}optionLabel`)].map((row) => row.textContent),
    // The closed list stays in the document and is hidden by style, so its presence would prove
    // nothing.
    isOpen: () => getComputedStyle(find("searchableOptions")!).display !== "none",
    // `force` clicks without waiting until the element counts as clickable, so the helper also
    // serves for a disabled frame.
    tapFrame: () => userEvent.click(find("selectedLabel")!, { force: true }),
    search: (text: string) => userEvent.fill(find("searchBox")!, text),
    pick: (name: string) => page.getByRole("button", { name, exact: true }).click(),
  };
}

test("a long list grows by a hundred rows at its end, also where the scroll position is a fraction", async () => {
  const { list, rows, tapFrame, search } = await show({ options: numbered(250) });
  const scrollToEnd = async () => {
    // Stops 0.6 pixels before the end, within the 2 pixels that the scroll handler allows.
    list.scrollTop = list.scrollHeight - list.clientHeight - 0.6;
    await settled();
    await settled();
  };
  document.documentElement.style.zoom = "1.25";
  expect(rows()).toHaveLength(0);
  await tapFrame();
  expect(rows()).toHaveLength(100);
  await scrollToEnd();
  expect(rows()).toHaveLength(200);
  await scrollToEnd();
  // The third chunk makes room for 300 rows, and 250 use it up. The next scroll finds 250 below
  // 300 and adds nothing.
  expect(rows()).toHaveLength(250);
  await scrollToEnd();
  expect(rows()).toHaveLength(250);
  // 111 options match: 1, 10 to 19 and 100 to 199. Only 100 are drawn, as a new search begins
  // again with one chunk.
  await search("option 1");
  expect(rows()).toHaveLength(100);
  expect(list.scrollTop).toBe(0);
  document.documentElement.style.zoom = "";
});

test("searches labels and taglines in the options' own order", async () => {
  const { labels, tapFrame, search } = await show({ options: crab });
  await tapFrame();
  await search("ab");
  expect(labels()).toEqual(["Crab", "ABC", "Sole"]);
  await search("áb "); // as phones end a suggested word
  expect(labels()).toEqual(["Crab", "ABC", "Sole"]);
  // The term is searched as a whole: "Crab" has both "ab" and "c", but not "ab c".
  await search("ab c");
  expect(labels()).toEqual([]);
  await expect.element(page.getByText("No results found")).toBeVisible();
});

test("picks, and takes back by picking again or by the cross", async () => {
  const { onChange, clear, isOpen, tapFrame, pick } = await show({ options: crab });
  await tapFrame();
  await pick("Cod");
  expect(isOpen()).toBe(false);
  await tapFrame();
  await pick("Cod");
  await tapFrame();
  await pick("Crab");
  await userEvent.click(clear()!);
  // Cod is picked (4) and picked again (null), then Crab is picked (1) and taken back by the cross
  // (null).
  expect(onChange.mock.calls).toEqual([[4], [null], [1], [null]]);
  // The cross lies within the frame, and its click must not reach the frame, which would open the
  // list.
  expect(isOpen()).toBe(false);
  expect(clear()).toBe(null);
});

test("the open list takes the typing; a click below it closes it and still arrives", async () => {
  const { isOpen, tapFrame, labels } = await show({ options: crab });
  const elsewhere = vi.fn();
  // Counts the clicks that arrive. The button stands below the list and moves up when the list
  // closes, so closing during the press would lose the click.
  page.getByText("Elsewhere").element().addEventListener("click", elsewhere);
  await tapFrame();
  await userEvent.keyboard("cod");
  expect(labels()).toEqual(["Cod"]);
  await page.getByText("Elsewhere").click();
  // Closing waits until after the mouse button is released, hence the polling.
  await expect.poll(isOpen).toBe(false);
  expect(elsewhere).toHaveBeenCalledTimes(1);
  await tapFrame();
  // All four options are back, because opening the list again drops the old search term.
  expect(labels()).toHaveLength(4);
});

test("keys alone open the list, take an option and come back to the frame", async () => {
  const { onChange, isOpen } = await show({ options: crab });
  await userEvent.tab();
  await userEvent.keyboard("{Enter}");
  expect(isOpen()).toBe(true);
  await userEvent.keyboard("cod");
  // Opening has put the focus into the search box, and one Tab leads from there to the first row
  // found.
  await userEvent.tab();
  await userEvent.keyboard("{Enter}");
  expect(onChange.mock.calls).toEqual([[4]]);
  // Works only if the focus went back to the frame after the pick.
  await userEvent.keyboard(" ");
  expect(isOpen()).toBe(true);
  await userEvent.keyboard("{Escape}");
  expect(isOpen()).toBe(false);
  await expect.element(page.getByRole("button", { name: "Cod" })).toHaveFocus();
});

// The first case has a choice, so it also shows that a disabled dropdown offers no cross.
test.each([
  ["is disabled", { options: crab, disabled: true, chosen: 1 }],
  ["has no options", { options: [] }],
])("a dropdown that %s stays shut", async (_, props) => {
  const { isOpen, tapFrame, clear } = await show(props);
  await tapFrame();
  expect(isOpen()).toBe(false);
  expect(clear()).toBe(null);
});

test("browses categories until something is searched", async () => {
  const leaf = (at: number) => ({ data: crab[at]! });
  const category = (id: string, children: DropdownTreeNode[]) => ({ data: { id, label: id }, children });
  // "Nothing" contains only an empty category, so its count is 0 and it is left out together with
  // what is in it.
  const searchTree = [
    category("Nothing", [category("Nothing either", [])]),
    category("Sea", [category("Shells", [leaf(0)]), category("Bottom", [leaf(0), leaf(2)])]),
    leaf(3),
  ];
  const { labels, tapFrame, search, pick } = await show({ options: crab, searchTree });
  await tapFrame();
  // Category labels have a class of their own, which `labels` does not read, so just the option at
  // the top level appears.
  expect(labels()).toEqual(["Cod"]);
  await expect.element(page.getByText("Nothing")).not.toBeInTheDocument();
  await pick("Sea 2"); // the crab is in two places, and counts once
  await pick("Bottom 2");
  expect(labels()).toEqual(["Crab", "Sole", "Cod"]);
  // Closes and opens the list. The open categories outlast this, unlike the search term.
  await tapFrame();
  await tapFrame();
  expect(labels()).toEqual(["Crab", "Sole", "Cod"]);
  // A single space already counts as a search, so the tree gives way to the list of results, which
  // is empty here.
  await search(" ");
  expect(labels()).toEqual([]);
  await search("");
  expect(labels()).toHaveLength(3);
});

test("an open category grows by its rows, too", async () => {
  const options = numbered(250);
  const searchTree = [{ data: { id: "Sea", label: "Sea" }, children: options.map((data) => ({ data })) }];
  const { list, rows, tapFrame, pick } = await show({ options, searchTree });
  await tapFrame();
  await pick("Sea 250");
  // The category's own row takes one of the 100 places.
  expect(rows()).toHaveLength(99);
  // Two chunks leave 199 places beside the category. Three would hold 299, so all 250 options fit
  // and a further scroll changes nothing.
  for (const count of [199, 250, 250]) {
    list.scrollTop = list.scrollHeight;
    await settled();
    await settled();
    expect(rows()).toHaveLength(count);
  }
});

test("what is in a category at the list's edge comes into view as it opens", async () => {
  // Categories have negative ids, apart from those of the options, which run from 3 and 4 in the
  // first pier to 25 and 26 in the last.
  const searchTree = numbered(12).map(({ id }) => ({
    data: { id: -id, label: `Pier ${id}` },
    children: [1, 2].map((crane) => ({ data: { id: id * 2 + crane, label: `Crane ${crane}` } })),
  }));
  const options = searchTree.flatMap(({ children }) => children.map(({ data }) => data));
  const { list, tapFrame, pick, rows } = await show({ options, searchTree });
  await tapFrame();
  await pick("Pier 12 2");
  expect(rows()).toHaveLength(2);
  const bottomOf = (element: Element) => element.getBoundingClientRect().bottom;
  // One pixel is allowed for rounding.
  expect(bottomOf(rows()[1]!)).toBeLessThan(bottomOf(list) + 1);
});

// The empty category is left out, so the tree has no rows and the plain list is drawn.
test("a tree without options gives way to the list", async () => {
  const { labels, tapFrame } = await show({
    options: crab,
    searchTree: [{ data: { id: 0, label: "Empty" }, children: [] }],
  });
  await tapFrame();
  expect(labels()).toHaveLength(4);
});

test("a choice that is no option is a failure of the caller", async () => {
  // React logs errors that a boundary catches; this keeps the expected one out of the output.
  vi.spyOn(console, "error").mockImplementation(() => {});
  await render(
    <AppCore__error__ErrorBoundary deps={Base_commonDeps()}>
      <AppCore__ui__SearchableDropdown
        options={crab}
        selectedValue={9}
        language="en-GB"
        onChange={() => {}}
      />
    </AppCore__error__ErrorBoundary>,
  );
  await expect.element(page.getByRole("alert")).toBeVisible();
});

test("a list that opens below the visible part of its page comes into view", async () => {
  // The spacer leaves 60 of the 400 pixels for the dropdown, so the opened list reaches beyond the
  // visible part.
  const { container } = await render(
    <div style={{ height: 400, overflow: "auto" }}>
      <div style={{ height: 340 }} />
      <AppCore__ui__SearchableDropdown options={crab} language="en-GB" onChange={() => {}} overlay />
    </div>,
  );
  await userEvent.click(container.querySelector(`${prefix}selectedLabel`)!, { force: true });
  const bottomOf = (element: Element) => element.getBoundingClientRect().bottom;
  expect(bottomOf(container.querySelector(`${prefix}options`)!)).toBeLessThanOrEqual(
    bottomOf(container.firstElementChild!),
  );
});

test("the open list is moved out from behind the keyboard", async () => {
  await page.viewport(375, 600);
  const { list, tapFrame } = await show({ options: numbered(200) });
  // Pushes the dropdown down, so that its list would lie below the edge once the viewport shrinks
  // from 600 to 400 pixels, as it does when a keyboard comes up.
  const room = document.createElement("div");
  room.style.height = "250px";
  document.body.prepend(room);
  await tapFrame();
  await page.viewport(375, 400);
  await expect.poll(() => list.getBoundingClientRect().bottom).toBeLessThanOrEqual(400);
  // The block was added outside the rendered tree, so the test has to remove it itself.
  room.remove();
  await page.viewport(375, 700);
});
