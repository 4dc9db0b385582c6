/*
 * Renders the page of one location, its entry in the list and the page of a single note, and
 * checks what people get to see. The timeline and the facts are handed in as props, while the
 * owners are written to the device and the open tab is set in the shared store. A sign-in and the
 * received lists are set up once, before the first test. The sheet of styles is loaded too,
 * because one test measures distances on the screen.
 */
import type { ComponentProps } from "react";
import { beforeAll, expect, test } from "vitest";
import { page } from "vitest/browser";
import { render } from "vitest-browser-react";
import { receiveLists } from "../../../test/received-lists.ts";
import { acme, ann, openDatabases, setSignIn } from "../../../test/signed-in-device.ts";
import { Loca_withDistance } from "../../domain/locations/with-distance.ts";
import { hashHistory } from "../../router/history.ts";
import { IDB_locationOwnershipsWrite } from "../../storage/legacy-db/repositories.ts";
import { store } from "../../storage/legacy-state/state-store.ts";
import type { Location } from "../../storage/rows/location.ts";
import { Loca_LocationDetail } from "./location-detail.tsx";
import { Loca_LocationListItem } from "./location-list-item.tsx";
import { Loca_TimelineDetailPage } from "./timeline-detail.tsx";
import "../../../test/styled-page.ts";

const place: Location = {
  ...{ id: 12, locationId: 12, name: "Shop", address1: "1 Quay", address2: "", city: "Town", postCode: "" },
  ...{ xCoord: 51.5, yCoord: -0.1 },
};

beforeAll(async () => {
  await openDatabases();
  setSignIn({ status: "complete" }, { accessToken: "token", customer: acme, user: ann });
  receiveLists();
});

type Props = Partial<ComponentProps<typeof Loca_LocationDetail>>;

/**
 * Writes the owners before it renders, so that the page finds them on the device. An entry is
 * written for a count of 0 as well, with an empty list. The props given come last and replace the
 * defaults, which stand for a location that has been read and has no events or facts.
 */
async function open(props: Props, ownerCount = 0) {
  const owners = Array.from({ length: ownerCount }, (_, userId) => ({ userId, name: `Agent ${userId}` }));
  await IDB_locationOwnershipsWrite([{ locationId: 12, owners }]);
  return render(
    <Loca_LocationDetail
      mode="normal"
      location={Loca_withDistance(null, null)(place)}
      timeline={{ status: "success", location: 12, events: [] }}
      smartStatus="success"
      smartData={[]}
      smartDataOrdering={[]}
      {...props}
    />,
  );
}

test("a location says how far away it is once the device knows where it stands", async () => {
  const view = await render(<Loca_LocationListItem location={Loca_withDistance(51.5, -0.12)(place)} />);
  // Both points lie at latitude 51.5 and are 0.02 degrees of longitude apart. A degree there is
  // about 111.2 km × 0.6225, or 69.2 km, which makes 1.38 km.
  await expect.element(page.getByText("1.38 km")).toBeVisible();
  await view.rerender(<Loca_LocationListItem location={Loca_withDistance(null, null)(place)} />);
  await expect.element(page.getByText("km")).not.toBeInTheDocument();
});

test("the page of a note offers nothing to confirm, and who wrote it and when stand apart", async () => {
  const note = { id: 1, type: "text", item: "Closed", author: { name: "Ben Okafor" }, timeAgo: "a day ago" };
  const date = new Date().toISOString();
  await render(<Loca_TimelineDetailPage locationId={12} event={{ ...note, date }} />);
  await expect.element(page.getByText("Closed")).toBeVisible();
  await expect.element(page.getByRole("button", { name: "Confirm" })).not.toBeInTheDocument();
  const edges = (text: string) => page.getByText(text).element().getBoundingClientRect();
  // The free space between two texts on one line; it is 0 when they touch and negative when they
  // overlap.
  const gap = (one: string, next: string) => edges(next).left - edges(one).right;
  await expect.poll(() => gap("B O", "by Ben Okafor")).toBeGreaterThan(0); // once the sheets are there
  expect(gap("by Ben Okafor", "a day ago")).toBeGreaterThan(0);
});

test("the timeline shows its own events only, the newest first", async () => {
  const event = (id: number, type: string, item: unknown) => ({
    ...{ id, type, item, author: { name: "Ben" }, timeAgo: `day ${id}` },
    date: new Date(2026, 0, id).toISOString(),
  });
  const short = "x".repeat(125);
  // Handed in out of order, dated by their ids from 1 to 4 January. Events 3 and 1 are shown, in
  // that order. Event 2 is left out because its item is no text, and event 4 because of its type.
  // The 125 characters appear uncut.
  const events = [
    event(1, "text", short),
    event(3, "report", {}),
    event(2, "text", {}),
    event(4, "other", ""),
  ];
  const view = await open({ timeline: { status: "success", location: 12, events } });
  const lines = () => [...document.querySelectorAll(".event-line")].map(({ textContent }) => textContent);
  expect(lines()).toEqual(["Ben submitted a reportday 3", `${short}day 1`]);
  await view.unmount();
  // The timeline in hand is that of location 13 while the page is about 12. Although it was read
  // with success, the page shows none of it and says that it is still retrieving.
  await open({ timeline: { status: "success", location: 13, events } });
  expect(lines()).toEqual([]);
  await expect.element(page.getByText("Retrieving events...")).toBeVisible();
});

test("the info tab shows who looks after the location, and says that nothing is known only when that is sure", async () => {
  store.dispatch({ type: "location_SELECT_TAB", tab: "info" });
  const empty = page.getByText("There is currently no store information to show");
  const others = [{ spec: [{ target: "locations", id: 13 }], data: [] }];
  // Two cases in which nothing can be said yet: the facts are still loading, or those at hand
  // belong to location 13.
  for (const props of [{ smartStatus: "loading" }, { smartData: others }] satisfies Props[]) {
    const view = await open(props);
    await expect.element(page.getByText("No agents")).toBeVisible();
    await expect.element(empty).not.toBeInTheDocument();
    await view.unmount();
  }
  await open({}, 7);
  await expect.element(empty).toBeVisible();
  await page.getByRole("button", { name: /^Agents/ }).click();
  // Of 7 owners, 5 get a circle and the rest are counted: 7 - 5 gives "+2". The click has changed
  // the address, but no router runs here, so the bar is still on the page.
  expect(document.querySelectorAll(".Loca_OwnershipBar quelby-profile-circle")).toHaveLength(5);
  await expect.element(page.getByText("+2")).toBeVisible();
  expect(hashHistory.current()).toBe("/locationOwnership/12");
});
