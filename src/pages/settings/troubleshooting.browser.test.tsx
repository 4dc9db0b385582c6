/*
 * Checks two sections of the troubleshooting page on their own: the list of unsynced reports and
 * the contact details. The first test fills the legacy store through dispatched actions after the
 * component has rendered, so it also proves that the list follows the store. The second sets
 * server preferences before rendering and compares the whole text and the link targets.
 */
import { beforeEach, expect, test } from "vitest";
import { page } from "vitest/browser";
import { render } from "vitest-browser-react";
import type { ServerPrefs } from "../../base/config/server-prefs.ts";
import { DS_setData } from "../../base/store/data-store.ts";
import { createLegacyEntityStore, store } from "../../storage/legacy-state/state-store.ts";
import { Sett_Contact } from "./parts/contact.tsx";
import { Sett_UnsyncedReports } from "./parts/unsynced-reports.tsx";

// Each test starts with a newly created store. The function passed in returns next itself, so it
// adds no step of its own.
beforeEach(() => createLegacyEntityStore(() => (next) => next));

test("the reports that wait are listed until they are sent", async () => {
  const { container } = await render(<Sett_UnsyncedReports />);
  await expect.element(page.getByText("All your reports appear to be uploaded")).toBeVisible();
  // Report 1 is uploaded and must stay out; 2 has no flag, 3 names a location that is never
  // received, and 4 has neither location nor date.
  const reports = [
    { reportId: 1, uploaded: true, location: 7 },
    { reportId: 2, location: 7, endDate: "2024-03-05T15:10:00" },
    { reportId: 3, uploaded: false, location: 8, date: "2024-03-06T09:10:00" },
    { reportId: 4, uploaded: false },
  ];
  store.dispatch({ type: "RECEIVE_LOCATIONS", data: [{ id: 7, name: "Harbour Café" }] });
  store.dispatch({ type: "RECEIVE_REPORTS", data: reports });
  const cells = () =>
    [...container.querySelectorAll("tbody tr")].map((row) =>
      [...row.children].map((cell) => cell.textContent),
    );
  await expect.poll(cells).toEqual([
    ["7", "Tue 5 Mar, 3PM", "Harbour Café"],
    ["-", "Wed 6 Mar, 9AM", "Report for unknown location"],
    ["-", "", "Report for unknown location"],
  ]);
});

test.each<[ServerPrefs, string, (string | null)[]]>([
  [{}, "ContactIf you run into any problems, please contact support", []],
  [
    {
      supportMessage: "Ring us",
      supportNumber: "020",
      supportEmail: "help@a.example",
      supportWebsite: "a.example",
    },
    "ContactRing usCall: 020Email: help@a.exampleWebsite: a.example",
    ["mailto:help@a.example", "http://a.example"],
  ],
  [
    { supportWebsite: "https://a.example" },
    "ContactIf you run into any problems, please contact supportWebsite: https://a.example",
    ["https://a.example"],
  ],
  [
    { supportWebsite: "javascript:alert('http://')" },
    "ContactIf you run into any problems, please contact supportWebsite: javascript:alert('http://')",
    ["http://javascript:alert('http://')"],
  ],
])("support is reached as the customer says: %j", async (serverPrefs, text, links) => {
  DS_setData("ServerPrefsFetched", () => ({ serverPrefs }));
  const { container } = await render(<Sett_Contact />);
  expect(container.textContent).toBe(text);
  expect([...container.querySelectorAll("a")].map((link) => link.getAttribute("href"))).toEqual(links);
});
