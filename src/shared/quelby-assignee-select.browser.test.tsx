/*
 * Works the assignee picker in a browser through a small React host that keeps the choice in its
 * state and hands it back, as the element expects. Each reported change lands in `changes`, which
 * is emptied before each test. The plain buttons before and after the picker give the focus
 * somewhere to go when it leaves.
 */
import { useState } from "react";
import { beforeEach, expect, test } from "vitest";
import { type Locator, page, userEvent } from "vitest/browser";
import { render } from "vitest-browser-react";
import type { AssigneeRecord, TeamRecord } from "./assignee-record.ts";
import { AssigneeSelect } from "./quelby-assignee-select.ts";
import { Shared_wrapElement } from "./wrap-element.tsx";
import "../../test/styled-page.ts";

const ann = { userId: 1, name: "Ann", profileCircleColor: "purple" as const, isDeleted: false };
const bob = { ...ann, userId: 2, name: "Bob" };
const gone = { ...ann, userId: 3, name: "Carla", isDeleted: true };
const nights = { id: 4, name: "Night shift", isDeleted: false };

type Props = {
  placeholder: string;
  users: AssigneeRecord[];
  teams: TeamRecord[];
  selected: AssigneeRecord | null;
  language: string;
  onChange: (assignee: AssigneeRecord | null) => void;
};
const Select = Shared_wrapElement<Props>(AssigneeSelect);
const users = [ann, bob];

let changes: (AssigneeRecord | null)[];

function Host({ start = null, teams }: { start?: AssigneeRecord | null; teams: TeamRecord[] }) {
  const [selected, setSelected] = useState(start);
  const change = (assignee: AssigneeRecord | null) => {
    changes.push(assignee);
    setSelected(assignee);
  };
  return (
    <>
      <button type="button">Before</button>
      <Select
        placeholder="Search"
        users={users}
        teams={teams}
        selected={selected}
        language="en-GB"
        onChange={change}
      />
      <button type="button">After</button>
    </>
  );
}

const box = page.getByRole("combobox", { name: "Search" });
const options = page.getByRole("option");
const highlighted = page.getByRole("option", { selected: true });
const named = (name: string) => page.getByRole("button", { name, exact: true });
const offered = () => options.elements().map((option) => option.textContent?.trim());

/**
 * Polls, because the focus moves when the host has rendered the new choice, which may be later
 * than the key press.
 */
async function expectFocus(locator: Locator): Promise<void> {
  await expect.poll(() => locator.query()?.matches(":focus")).toBe(true);
}

beforeEach(() => {
  changes = [];
});

test("a name is typed, chosen and cleared from the keyboard", async () => {
  await render(<Host teams={[nights]} />);
  await userEvent.click(box);
  expect(offered()).toEqual(["Ann", "Bob", "Night shift"]);
  // The letters leave Bob as the first match, and Enter takes the highlighted entry, index 0.
  await userEvent.keyboard("bo{Enter}");
  expect(changes).toEqual([bob]);
  await expect.element(named("Bob")).toBeVisible();
  expect(offered()).toEqual([]);
  // The text box that had the focus is now hidden, so the focus must have moved to the chosen name
  // without opening the list.
  await expectFocus(named("Bob"));

  await userEvent.tab();
  await expectFocus(named("Clear"));
  await userEvent.keyboard("{Enter}");
  expect(changes).toEqual([bob, null]);
  await expectFocus(box);
  await expect.element(box).toHaveValue("");

  // With three entries the highlight runs 0, 1, 2 and stays at 2 for the other presses; one step
  // up is index 1, Bob. Tab then chooses like Enter.
  await userEvent.keyboard("{ArrowDown>5/}{ArrowUp}");
  await expect.element(highlighted).toHaveTextContent("Bob");
  await userEvent.keyboard("{ArrowDown}{Tab}");
  expect(changes.at(-1)).toEqual(nights);
});

test("a name without a match clears, and typing on opens the list again", async () => {
  await render(<Host teams={[nights]} />);
  await userEvent.click(box);
  await userEvent.keyboard("xyz");
  await expect.element(page.getByText("We couldn't find any results that match your criteria")).toBeVisible();
  // Nothing is highlighted, so the choice has no record and arrives as null. The list closes but
  // the text stays, which is why three backspaces follow.
  await userEvent.keyboard("{Enter}");
  expect(changes).toEqual([null]);
  await userEvent.keyboard("{Backspace>3/}a");
  expect(offered()).toContain("Ann");
  await userEvent.keyboard("{Shift>}{Tab}{/Shift}");
  await expectFocus(named("Before"));
  expect(offered()).toEqual([]);
});

test("the list is narrowed to people or teams, where there are both", async () => {
  // The second team has an empty name and must not be offered.
  const screen = await render(<Host teams={[nights, { ...nights, name: "" }]} />);
  await userEvent.click(box);
  await userEvent.click(named("Teams"));
  expect(offered()).toEqual(["Night shift"]);
  await userEvent.click(options.first());
  expect(changes).toEqual([nights]);
  // Without teams there is nothing to narrow, and the view buttons go.
  await screen.rerender(<Host teams={[]} />);
  expect(named("Teams").elements()).toEqual([]);
});

// Bob's name comes back as text to edit; a deleted user's name is not put into the box, which
// starts empty.
test.each([
  [bob, "Bob", "Bob"],
  [gone, "Deleted user", ""],
])("a press on the chosen %o edits the name", async (start, label, text) => {
  await render(<Host start={start} teams={[nights]} />);
  await userEvent.click(named(label));
  expect(changes).toEqual([null]);
  await expectFocus(box);
  await expect.element(box).toHaveValue(text);
  expect(offered()).toContain("Bob");
});
