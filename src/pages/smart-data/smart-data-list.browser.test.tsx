/*
 * Draws lists of smart data, and the page of a unit, in a real browser and checks what a person
 * gets: order, highlighted rows, links, keyboard and waiting. Most tests hand items straight to
 * the list through one helper. The last one draws the whole page and feeds it through the stores,
 * which is why the databases are opened first and the store is emptied before each test.
 */
import { beforeAll, beforeEach, expect, test } from "vitest";
import { page, userEvent } from "vitest/browser";
import { render } from "vitest-browser-react";
import { receiveLists } from "../../../test/received-lists.ts";
import { openDatabases } from "../../../test/signed-in-device.ts";
import { SmartDataStore } from "../../domain/smart-data/smart-data-store.ts";
import type { SmartDataItem } from "../../storage/rows/smart-data.ts";
import { SD_SmartDataList } from "./smart-data-list.tsx";
import { SD_ViewSmartData } from "./view-smart-data-page.tsx";

beforeAll(openDatabases);
beforeEach(() => SmartDataStore.reset());

/**
 * A text item by default, from a source that the ordering below does not name; a test gives just
 * what differs.
 */
const item = (key: string, own: Partial<SmartDataItem> = {}): SmartDataItem => ({
  ...{ id: key, key, value: "yes", type: "text", source: "user" },
  ...own,
});

/**
 * B has the lower rank number and so comes before A. Items from the source "user" have no rank and
 * go last.
 */
const show = (data: SmartDataItem[], status: "ready" | "loading" | "failure" = "ready") =>
  render(
    <SD_SmartDataList
      id="smart-data"
      status={status}
      data={[{ spec: [], data }]}
      ordering={[
        { source: "A", rank: 2 },
        { source: "B", rank: 1 },
      ]}
      highlight={{ type: "locationName", value: "Shop 10" }}
    />,
  );

const text = () => document.querySelector("#smart-data")?.textContent;

test("what comes from better sources goes first, and one item that cannot be drawn leaves the others", async () => {
  const items = [
    item("1"),
    item("2", { source: "A" }),
    item("3", { source: "B" }),
    item("4", { source: "B" }),
  ];
  const view = await show([
    ...items,
    item("5", { type: "hologram" }),
    item("6", { type: "table", value: null }),
  ]);
  // Both items from B come first, in the order they were given, then A, then the one without a
  // rank. The unknown type adds nothing, so what follows must be the text that stands in for the
  // broken table, and that is no digit.
  expect(text()).toMatch(/^3yes4yes2yes1yes\D/);
  // Both lists have the same id, and the first must be gone before text looks for the second.
  await view.unmount();
  await show(items, "loading");
  // While loading, the element with the id is not drawn at all.
  expect(text()).toBeUndefined();
});

test("a table shows the row of the place that the person looks at", async () => {
  const columns = [
    { header: "Shop", type: "locationName" },
    { header: "Weight", format: "{{value}} kg of {{value}}" },
  ];
  // As the replacement in a String.replace, "$&" would stand for the matched text; it has to come
  // out as written. The format names the value twice, and just the first is filled in. Shop 9 has
  // no value and shows no unit either.
  const table = Array.from({ length: 30 }, (_, index) => [`Shop ${index}`, index === 9 ? null : "$&"]);
  await show([item("Weights", { type: "table", value: { columns, table, highlightCurrentLocation: true } })]);
  await expect.element(page.getByRole("row", { name: "Shop 10" })).toHaveClass("highlighted");
  await expect
    .element(page.getByRole("row", { name: "Shop 10" }))
    .toHaveTextContent("Shop 10$& kg of {{value}}");
  await expect.element(page.getByRole("row", { name: "Shop 9" })).toHaveTextContent(/^Shop 9$/);
  expect(document.querySelector(".SD_Table_scroll")?.scrollTop).toBe(430);
});

test("links open in a new window, and never run code", async () => {
  const pdf = (key: string, url: string) => item(key, { type: "online-pdf", value: { url } });
  await show([pdf("Good", "https://files.example/a.pdf"), pdf("Bad", "javascript:alert(1)")]);
  // The second item is still listed, but as a word without a link.
  expect(page.getByRole("link").elements()).toHaveLength(1);
  await expect.element(page.getByRole("link")).toHaveAttribute("target", "_blank");
});

test("a chart is read and opened with the keyboard", async () => {
  // The markup in the category has to arrive as plain letters in the name of the button.
  const value = {
    chart: { type: "column" },
    xAxis: { categories: ["<b>North</b>", "East"] },
    series: [{ name: "Cups", data: [4, { y: 5, drilldown: "east" }] }],
    drilldown: { series: [{ id: "east", name: "East", data: [["May", 3]] }] },
  };
  await show([item("Cups", { type: "graph", value })]);
  page.getByRole("button", { name: "Cups, <b>North</b>, 4" }).element().focus();
  // The arrow moves from North to East, whose point names the series behind it, and Enter opens
  // that.
  await userEvent.keyboard("{ArrowRight}{Enter}");
  await expect.element(page.getByRole("button", { name: "East, May, 3" })).toBeVisible();
  await page.getByRole("button", { name: "Back" }).click();
  await expect.element(page.getByRole("button", { name: "Cups, East, 5" })).toBeVisible();
});

test("the page of a unit waits for the lists before it says that there is none", async () => {
  await render(<SD_ViewSmartData params={{ locationId: "7", unitId: "3" }} />);
  await expect.element(page.getByText("Information")).toBeVisible();
  // Until the units are known, the page asks for no details.
  expect(SmartDataStore.get().details).toEqual([]);
  receiveLists({ units: [{ id: 3, name: "Lido", foreignIds: { "Article number": "MB-3" } }] });
  await expect.element(page.getByRole("heading", { name: "Lido" })).toBeVisible();
  const [unit, location] = [
    { target: "units", id: 3 },
    { target: "locations", id: 7 },
  ];
  // Details are wanted for the unit alone and for the unit at this location, in that order.
  expect(SmartDataStore.get().details.map(({ spec }) => spec)).toEqual([[unit], [unit, location]]);
  // Once the lists come without this unit, its name has to go.
  receiveLists();
  await expect.element(page.getByText("Lido")).not.toBeInTheDocument();
});
