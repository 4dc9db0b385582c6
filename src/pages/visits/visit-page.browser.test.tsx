/*
 * Opens visit pages at given addresses in a real browser and checks where they end up. Each test
 * starts on a new visit with three steps and compares the address in `hashHistory` with the
 * expected one. The redirects run in effects after drawing, so most checks poll until the address
 * has settled. Ending a visit is followed by `ActivityStore.emitChange()`, which tells the drawn
 * components to look again.
 */
import { beforeAll, beforeEach, expect, test } from "vitest";
import { page } from "vitest/browser";
import { cleanup, render } from "vitest-browser-react";
import { DS_setData } from "../../base/store/data-store.ts";
import { Acti_beginStep } from "../../domain/visits/steps.ts";
import { openDeviceWithShop, startVisit } from "../../domain/visits/test-visit.ts";
import { Acti_cancelCurrentActivity } from "../../domain/visits/visit.ts";
import { ActivityStore } from "../../domain/visits/visit-store.ts";
import { hashHistory } from "../../router/history.ts";
import { procedures } from "../../storage/main-db/main-db.ts";
import { Acti_ContinueReport } from "../start/continue-report.tsx";
import { VisitPages } from "./test-visit-pages.tsx";

const [note, form, units] = [101, 102, 103];
/**
 * Unmounts first, so that the page mounts anew even at the same address. What it remembers of a
 * visit, and its check for an open visit, belong to one mount.
 */
const openPage = async (address: string) => {
  await cleanup();
  hashHistory.replace(address);
  await render(<VisitPages />);
};

beforeAll(async () => {
  await openDeviceWithShop();
  DS_setData("ServerPreferencesFetched", () => ({ serverPrefs: { location: { single: true } } }));
});
beforeEach(async () => {
  await cleanup();
  await startVisit([
    { id: note, type: "note" },
    { id: form, type: "form" },
    { id: units, type: "unit-form" },
  ]);
});

// The open visit is at location 12, so 99 in an address is replaced by 12. A step's page is kept
// while that step is current: with the form begun, `unitFormActivity` leads to the step list, and
// once the unit step has begun it stays, with its subpage and query. The comma comes back as `%2C`
// because the query is written anew.
test("addresses lead to the open visit and its current step", async () => {
  await openPage("/activity/99/selectAction");
  await expect.poll(hashHistory.current).toBe("/activity/12/selectAction");
  await openPage("/activity/12/formActivity"); // as after a restart
  await expect.poll(hashHistory.current).toBe("/activity/12/selectAction");
  const [, formStep, unitStep] = ActivityStore.get().activity!.activities;
  await Acti_beginStep(formStep!);
  await openPage("/activity/12/unitFormActivity"); // as when people go back to an earlier step
  await expect.poll(hashHistory.current).toBe("/activity/12/selectAction");
  await Acti_beginStep(unitStep!);
  await openPage("/activity/99/unitFormActivity/addUnits/3?parentIds=1,2");
  await expect.poll(hashHistory.current).toBe("/activity/12/unitFormActivity/addUnits/3?parentIds=1%2C2");
});

// The mounted page holds on to the visit it last drew, so the heading stays. The second `openPage`
// mounts a page that has nothing to hold on to, and that one goes home.
test("a visit that ends leaves its page where it is; later there is nothing to show", async () => {
  await openPage("/activity/12/selectAction");
  await Acti_cancelCurrentActivity();
  ActivityStore.emitChange();
  await expect.element(page.getByRole("heading", { name: "ACTIVITY BASE" })).toBeVisible();
  expect(hashHistory.current()).toBe("/activity/12/selectAction");
  await openPage("/activity/12/selectAction");
  await expect.poll(hashHistory.current).toBe("/todo");
});

// The same button is tapped before and after procedure 7 is stored, so the record alone decides
// between the two addresses.
test("the steps lead to what the work belongs to, as long as that exists", async () => {
  const about = page.getByRole("button", { name: "Information" });
  await openPage("/activity/12/selectAction");
  await about.click();
  await expect.poll(hashHistory.current).toBe("/not-found");
  await procedures().put({ id: 7, name: "Harbour" });
  await openPage("/activity/12/selectAction");
  await about.click();
  await expect.poll(hashHistory.current).toBe("/procedure/content/7");
});

test("other pages lead back to the open visit", async () => {
  hashHistory.replace("/planner");
  await render(<Acti_ContinueReport />);
  const banner = page.getByRole("button", { name: "Harbour shop Continue your report" });
  await banner.click();
  expect(hashHistory.current()).toBe("/activity/12/selectAction");
  await Acti_cancelCurrentActivity();
  ActivityStore.emitChange();
  await expect.element(banner).not.toBeInTheDocument();
});
