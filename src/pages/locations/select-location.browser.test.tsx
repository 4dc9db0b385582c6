/*
 * Tests the page for finding locations in a browser, with made-up lists passed as props. open()
 * signs a person in with the given privileges, renders the page and returns the mocked addLocation
 * along with a function that renders it again with other props. The location store and the address
 * outlive a test, so both are put back before each one. Two tests drive the search function
 * itself, with a send function in place of the server.
 */
import { beforeAll, beforeEach, expect, onTestFinished, test, vi } from "vitest";
import { page } from "vitest/browser";
import { render } from "vitest-browser-react";
import { acme, ann, openDatabases, setSignIn } from "../../../test/signed-in-device.ts";
import { takesTaps } from "../../../test/takes-taps.ts";
import { RootContext } from "../../app-core/base-component.tsx";
import { dataSubscribe, dataUnsubscribe } from "../../base/store/data-store.ts";
import { DS_getData } from "../../base/store/get-data.ts";
import { LocationStore } from "../../domain/locations/location-store.ts";
import { Loca_getSearchLocations } from "../../domain/locations/search-locations.ts";
import { Loca_withDistance } from "../../domain/locations/with-distance.ts";
import { hashHistory } from "../../router/history.ts";
import { store } from "../../storage/legacy-state/state-store.ts";
import { Loca_SelectLocation } from "./select-location.tsx";

const place = (id: number, name: string) => ({
  ...{ id, locationId: id, name, address1: `${id} Quay`, address2: "", city: "Town", postCode: "AB1" },
  ...{ xCoord: 1, yCoord: 1 },
});
const listed = (id: number, name: string) => Loca_withDistance(null, null)(place(id, name));

beforeAll(openDatabases);
beforeEach(() => {
  LocationStore.reset();
  hashHistory.replace("/location");
});

/**
 * By default location 2 is both on the device and nearby, and location 1 both on the device and in
 * the search answer, while 3 and 4 are not on the device. This overlap lets the tests see how the
 * lists treat what the device already has.
 */
async function open(privileges: string[], props: Partial<Parameters<typeof Loca_SelectLocation>[0]> = {}) {
  const user: any = { ...ann, privs: { app: privileges } };
  setSignIn({ status: "complete" }, { accessToken: "token", customer: acme, user });
  const operations: any = { getBus: () => "bus" };
  const addLocation = vi.fn(async () => {});
  const context = { data: DS_getData(), dataSubscribe, dataUnsubscribe, operations };
  // Replacements are laid over the defaults below, not over the props that open() was given.
  const content = (changed = props) => (
    <RootContext value={context}>
      <Loca_SelectLocation
        locations={[listed(1, "Bakery"), listed(2, "Café")]}
        nearbyLocations={{ status: "success", locations: [listed(2, "Café"), listed(3, "Depot")] }}
        searchLocations={{ status: "success", locations: [listed(1, "Bakery"), listed(4, "Bathhouse")] }}
        downloadingLocations={new Set()}
        searchText=""
        addLocation={addLocation}
        {...changed}
      />
    </RootContext>
  );
  const { rerender } = await render(content());
  return { addLocation, show: (changed: typeof props) => rerender(content(changed)) };
}

/**
 * Reads the titles in document order, so an expectation covers the order of the lists as well as
 * their content.
 */
const names = () => [...document.querySelectorAll("li .title")].map(({ textContent }) => textContent);

test("what is on the device opens, what is not is fetched", async () => {
  const { addLocation } = await open(["manageLocations"]);
  // Café stands under the nearby locations and again under those of the device. Bathhouse is
  // missing, because the search answer does not show while the search text is empty.
  await expect.poll(names).toEqual(["Café", "Depot", "Bakery", "Café"]);
  await page.getByRole("button", { name: /^Depot/ }).click();
  expect(addLocation).toHaveBeenCalledWith(3, "bus");
  await page.getByRole("button", { name: "Navigate to Bakery" }).click();
  // The navigation button sits with the location but must not open it, so the address is still the
  // old one.
  expect(hashHistory.current()).toBe("/location");
  // The anchor keeps out buttons that merely contain the name, such as the one tapped before.
  await page.getByRole("button", { name: /^Bakery/ }).click();
  expect(hashHistory.current()).toBe("/location/1/timeline");
});

test("the second of two taps does not remove the location that has come up", async () => {
  // The test moves the clock itself, and the real timers return however it ends.
  vi.useFakeTimers({ toFake: ["setTimeout", "clearTimeout"] });
  onTestFinished(() => void vi.useRealTimers());
  const { show } = await open(["manageLocations"]);
  const remove = page.getByRole("button", { name: "Remove from this device: Café" }).last();
  vi.advanceTimersByTime(350);
  await expect.poll(() => takesTaps(remove)).toBe(true);
  // With Bakery gone, Café moves up to where a first tap would have removed Bakery. Its button
  // must therefore ignore taps until another 350 ms have passed.
  await show({ locations: [listed(2, "Café")] });
  expect(takesTaps(remove)).toBe(false);
  vi.advanceTimersByTime(350);
  await expect.poll(() => takesTaps(remove)).toBe(true);
});

test("a search narrows the device's lists, and shows the server's answer without what is on the device", async () => {
  await open(["manageLocations"], { searchText: "BA", downloadingLocations: new Set([4]) });
  // Bakery comes from the device's list and Bathhouse from the search answer, which held Bakery
  // too. No nearby name contains the text, hence the message expected next.
  await expect.poll(names).toEqual(["Bakery", "Bathhouse"]);
  await expect.element(page.getByText("No results found")).toBeVisible();
  await expect.element(page.getByRole("button", { name: /^Bathhouse/ })).toBeDisabled();
  // A tap on the heading folds the device's list, which takes Bakery away and leaves the search
  // answer.
  await page.getByRole("button", { name: "Locations on this device" }).click();
  await expect.poll(names).toEqual(["Bathhouse"]);
});

test("who does not manage locations sees the device's alone, and removes none", async () => {
  await open([]);
  await expect.poll(names).toEqual(["Bakery", "Café"]);
  // The pattern covers the heading that folds the list as well as the buttons that remove a
  // location.
  await expect.element(page.getByRole("button", { name: /Remove|on this device/ })).not.toBeInTheDocument();
});

test("an answer to an older search comes too late", async () => {
  // Keeps the resolvers in the order of the requests, so that the second can be answered before
  // the first. Both must have been sent by the time the calls return.
  const answers: ((answer: unknown) => void)[] = [];
  const send: any = () => new Promise((resolve) => answers.push(resolve));
  const searches = ["b", "ba "].map((text) => Loca_getSearchLocations(text, { send }));
  answers[1]!({ locations: [place(4, "Bathhouse")] });
  answers[0]!({ locations: [place(5, "Brewery")] });
  await Promise.all(searches);
  // The answer to "b" came last and has not replaced the one to "ba ".
  expect(LocationStore.get().searchLocations.locations).toMatchObject([{ locationId: 4, name: "Bathhouse" }]);
});

test.each<[string, () => Promise<any>, string]>([
  ["loading", () => new Promise(() => {}), "Loading"],
  ["failure", () => Promise.reject(new Error("offline")), "Please check your connection and try again."],
  ["success", async () => ({ locations: [] }), "No results found"],
])("the list of a search says that it has the status %s", async (status, send, text) => {
  const findNone: () => Promise<any> = async () => ({ locations: [] });
  // This search succeeds, so a status of loading or failure seen below can only come from the next
  // one.
  await Loca_getSearchLocations("xy", { send: findNone });
  // Not awaited, since the request in the loading row never settles. The catch keeps the failing
  // row from ending as an unhandled rejection.
  void Loca_getSearchLocations("xyz", { send }).catch(() => {});
  await expect.poll(() => LocationStore.get().searchLocations.status).toBe(status);
  await open(["manageLocations"], {
    searchText: "xyz",
    searchLocations: LocationStore.get().searchLocations,
  });
  // The search list is the last of the three on the page, so the last status is its own.
  await expect.element(page.getByRole("status").last()).toHaveTextContent(text);
});

test("locations around are looked for as soon as the device knows where it is", async () => {
  const findNearby = vi.fn();
  await open(["manageLocations"], { nearbyLocations: { status: "failure", failureType: "GPS" }, findNearby });
  await expect.element(page.getByText(/check your GPS/)).toBeVisible();
  expect(findNearby).not.toHaveBeenCalled();
  // The failure for lack of GPS was there from the start; the coordinates are the second condition
  // and set off exactly one search.
  store.dispatch({ type: "common_COORDINATES_SET", lat: 51.5, lon: -0.1 });
  await expect.poll(() => findNearby.mock.calls).toHaveLength(1);
});

test("whoever cannot add a location now reads so", async () => {
  const { addLocation } = await open(["manageLocations"]);
  // Rejects the next call alone; the page has to catch it and tell the person through a snackbar
  // message.
  addLocation.mockRejectedValueOnce(new Error("offline"));
  await page.getByRole("button", { name: /^Depot/ }).click();
  await expect.poll(() => DS_getData().snackbarMessages).toEqual(["Something went wrong"]);
});
