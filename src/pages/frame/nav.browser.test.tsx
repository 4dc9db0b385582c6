/*
 * Tests the navigation around the pages in a real browser: the line on how fresh the data is, both
 * drawers, the menu's entries and the tab bar. The components read shared stores and the hash
 * history, so before each test a new legacy store is made and a user without privileges signs in
 * with both menus closed. Tests that need more sign in again or set the route themselves. Time,
 * connection and syncing are passed in where a test has to control them.
 */
import { useSyncExternalStore } from "react";
import { beforeEach, expect, onTestFinished, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { render } from "vitest-browser-react";
import { settled } from "../../../test/settled.ts";
import { takesTaps } from "../../../test/takes-taps.ts";
import { tapAgain } from "../../../test/tap-again.ts";
import { RootContext } from "../../app-core/base-component.tsx";
import { UI_catchSecondTaps } from "../../app-core/ui/second-tap.ts";
import { DS_setData, dataSubscribe, dataUnsubscribe } from "../../base/store/data-store.ts";
import { DS_getData } from "../../base/store/get-data.ts";
import type { AppPrivilege } from "../../base/store/session-records.ts";
import { Util_minute } from "../../base/util/time.ts";
import { hashHistory } from "../../router/history.ts";
import { Rout_setTodoReturn } from "../../router/tab-returns.ts";
import { createLegacyEntityStore, store } from "../../storage/legacy-state/state-store.ts";
import { Navi_DefaultTopBar, Navi_LeftMenuButton } from "./app-bar.tsx";
import { AppCore__page__BottomBar } from "./bottom-bar.tsx";
import { Navi_SyncInfo } from "./sync-status.tsx";

beforeEach(() => {
  createLegacyEntityStore(() => (next) => next);
  signedInWith([]);
});

/**
 * Both menus are closed along with the sign-in, since the data store outlives a test and an open
 * drawer would carry over into the next one.
 */
function signedInWith(app: AppPrivilege[]) {
  const user = { id: 1, name: "Maya Lind", jobTitle: "Merchandiser", privs: { app } };
  DS_setData("UserFetched", () => ({ user, menuLeftIsOpen: false, menuRightIsOpen: false }));
}

test("the line tells how fresh the data is, and syncs when the server can be reached", async () => {
  store.dispatch({ type: "common_SET_LAST_SYNC_TIME", time: Date.now() - 5 * Util_minute });
  // The first tap finds no connection, every later one does.
  const isOnline = vi.fn().mockResolvedValueOnce(false).mockResolvedValue(true);
  // The sync fails on purpose. Together with `reported` this shows that the component deals with
  // the rejection itself, instead of leaving it to the window.
  const sync = vi.fn(() => Promise.reject(new Error("No answer")));
  const reported = vi.fn();
  addEventListener("unhandledrejection", reported);
  // The wait ends only when the test calls `wake`. The "No Connection" message can so be checked
  // without racing a real timer of 1500 milliseconds.
  let wake = () => {};
  const sleep = vi.fn(async () => {
    await new Promise<void>((resolve) => {
      wake = resolve;
    });
  });
  // A plain word stands in for the bus, enough to see below that it is handed on to `sync`.
  const operations = { getBus: () => "the bus" } as any;
  await render(
    <RootContext value={{ data: DS_getData(), dataSubscribe, dataUnsubscribe, operations }}>
      <Navi_SyncInfo isOnline={isOnline} sync={sync} sleep={sleep} />
    </RootContext>,
  );
  const button = page.getByRole("button", { name: "Updated 5 minutes ago" });

  await button.click();
  await expect.element(page.getByText("No Connection")).toBeVisible();
  expect(sleep).toHaveBeenCalledWith(1500);
  wake();
  await expect.element(button).toBeVisible();
  // The tap made without a connection must not have started a sync.
  expect(sync).not.toHaveBeenCalled();

  await button.click();
  expect(sync.mock.calls).toEqual([["User requested sync", "the bus"]]);
  // The stubbed `sync` does not touch the store, so the test sends the actions for the start and
  // the end of syncing itself.
  store.dispatch({ type: "common_SET_CURRENTLY_SYNCING", syncing: true });
  await expect.element(page.getByText("Syncing...")).toBeVisible();
  store.dispatch({ type: "common_SET_CURRENTLY_SYNCING", syncing: false });
  store.dispatch({ type: "common_SET_LAST_SYNC_TIME", time: Date.now() });
  await expect.element(page.getByRole("status")).toHaveTextContent("Updated a few seconds ago");
  expect(document.querySelector(".icon-tick")).not.toBeNull();
  expect(reported).not.toHaveBeenCalled();
});

test("both drawers open and close by keyboard, and an entry closes them", async () => {
  await render(
    <Navi_DefaultTopBar
      title="Places"
      leftButton={<Navi_LeftMenuButton />}
      rightMenu={<button type="button">Sort</button>}
    />,
  );
  const mainMenu = page.getByRole("dialog", { name: "Main menu" });
  const openMainMenu = page.getByRole("button", { name: "Main menu" });

  // Opened by focus and Enter rather than a click, because the focus has to be back on this same
  // button after closing.
  openMainMenu.element().focus();
  await userEvent.keyboard("{Enter}");
  await expect.element(mainMenu).toBeVisible();
  // The second Escape comes when the menu has already been told to close. It must neither open it
  // again nor move the focus elsewhere.
  await userEvent.keyboard("{Escape}{Escape}");
  await expect.element(mainMenu).not.toBeInTheDocument();
  expect(document.activeElement).toBe(openMainMenu.element());

  await page.getByRole("button", { name: "Page menu" }).click();
  await expect.element(page.getByRole("button", { name: "Sort" })).toBeVisible();
  await userEvent.keyboard("{Escape}");

  // The title opens the main menu as well, which is how the Settings entry comes within reach
  // here.
  await page.getByText("Places").click();
  await page.getByRole("button", { name: "Settings" }).click();
  expect(hashHistory.current()).toBe("/settings");
  await expect.element(mainMenu).not.toBeInTheDocument();
});

test("the second of two taps on a menu's button chooses nothing in the menu", async () => {
  const { style } = document.documentElement;
  // Stretches the settling of the menu to an hour, so that the check for taps surely falls within
  // it. The property sits on the root element and would slow down later tests, hence its removal
  // when this one finishes.
  style.setProperty("--settling", "3600s");
  onTestFinished(() => void style.removeProperty("--settling"));
  await render(<Navi_DefaultTopBar title="Places" rightMenu={<button type="button">Sort</button>} />);
  await page.getByRole("button", { name: "Page menu" }).click();
  const sort = page.getByRole("button", { name: "Sort" });
  await expect.element(sort).toBeVisible();
  expect(takesTaps(sort)).toBe(false);
  // Jumps to the end of the animations instead of waiting for them; from then on the menu has to
  // take taps.
  for (const animation of document.getAnimations()) animation.finish();
  expect(takesTaps(sort)).toBe(true);
});

/** Two pages of the to-do list, and the search: each draws its own bar. */
function Pages() {
  // Follows the hash route. With the path as key, each change of route mounts a new bar, so the
  // second of two quick taps meets another button than the first.
  const path = useSyncExternalStore(hashHistory.listen, hashHistory.current);
  return (
    <RootContext value={{ data: DS_getData(), dataSubscribe, dataUnsubscribe, operations: {} as any }}>
      <div key={path}>{AppCore__page__BottomBar(path === "/search" ? "search" : "todo")}</div>
    </RootContext>
  );
}

test("two quick taps on a tab lead to its first page, the first alone to where people were", async () => {
  UI_catchSecondTaps();
  // Starts on the search, so that To-do is not the active tab and the first tap takes up the
  // stored return.
  hashHistory.replace("/search");
  Rout_setTodoReturn(() => hashHistory.push("/todo/42"));
  await render(<Pages />);
  await page.getByRole("button", { name: "To-do" }).click();
  await settled();
  expect(hashHistory.current()).toBe("/todo/42");
  tapAgain();
  expect(hashHistory.current()).toBe("/todo");
});

test.each<[AppPrivilege[], string[]]>([
  [[], ["Locations", "Settings"]],
  [
    ["planner", "gamification", "recommendation"],
    ["Planner", "Locations", "Leaderboard", "Invite a Friend", "Settings"],
  ],
])("with the privileges %j the main menu offers %j", async (privileges, entries) => {
  // Replaces the user without privileges from `beforeEach`, and has to come before the menu is
  // drawn.
  signedInWith(privileges);
  const { container } = await render(<Navi_DefaultTopBar title="Places" />);
  // The menu is not opened here: its entries are in the document even while the drawer is closed.
  const labels = [...container.querySelectorAll(".Navi_MainMenu_label")];
  expect(labels.map(({ textContent }) => textContent)).toEqual(entries);
});

test("how fresh the data is stays in sight on a short screen", async () => {
  signedInWith(["planner", "gamification", "recommendation"]);
  // The size is noted before it changes, since the viewport is shared with later tests and has to
  // be put back.
  const { innerWidth, innerHeight } = window;
  // All five entries cannot fit into a height of 80 pixels, so the line stays visible only if it
  // does not move away with them.
  await page.viewport(320, 80);
  onTestFinished(() => page.viewport(innerWidth, innerHeight));
  await render(<Navi_DefaultTopBar title="Places" leftButton={<Navi_LeftMenuButton />} />);
  await page.getByRole("button", { name: "Main menu" }).click();
  // A ratio of 1 asks for the whole line to be in sight, not just an edge of it.
  await expect.element(page.getByText("Updated")).toBeInViewport({ ratio: 1 });
});
