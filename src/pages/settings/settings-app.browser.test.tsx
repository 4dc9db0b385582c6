/*
 * Runs the settings pages in a browser on a signed-in test device and checks which pages are
 * listed, which one is shown and how preferences and quota travel through the store. signIn has to
 * come before open, because Sett_App renders its pages only for a user in the data store. The
 * router is not part of the setup: a test that moves to another address passes the new route and
 * params itself through rerender. SettingsStore is shared by the tests and reset before each.
 */
import { beforeAll, beforeEach, expect, test, vi } from "vitest";
import { page } from "vitest/browser";
import { render } from "vitest-browser-react";
import { acme, ann, openDatabases, setSignIn } from "../../../test/signed-in-device.ts";
import type { ServerPrefs } from "../../base/config/server-prefs.ts";
import { Plat_initSounds } from "../../base/device/sounds.ts";
import { AppDispatcher } from "../../base/dispatcher.ts";
import { DS_setData } from "../../base/store/data-store.ts";
import type { User } from "../../base/store/session-records.ts";
import { SettingsStore, type StorageQuota } from "../../domain/account/settings-store.ts";
import { hashHistory } from "../../router/history.ts";
import { Sett_App } from "./settings-app.tsx";

beforeAll(async () => {
  await openDatabases();
  Plat_initSounds();
});
beforeEach(() => SettingsStore.reset());

const theme = { appName: "", logo: "", colors: { primary: "", primaryHighlight: "", secondary: "" } };
const aboutTheme = { ...theme, about: { shortName: "Acme", markdown: "We *fix* <b>lifts</b>." } };

function signIn(own: Partial<User> = {}, serverPrefs: ServerPrefs = {}) {
  setSignIn({ status: "complete" }, { accessToken: "a token", customer: acme, user: { ...ann, ...own } });
  DS_setData("ServerPrefsFetched", () => ({ serverPrefs, slugs: { Acme: "ACME Lifts" } }));
}

/**
 * Without a page id it opens the bare settings address. The screen width is mocked before
 * rendering, so the first render already sees it; 1280 stands for a large screen and 390, used
 * below, for a small one.
 */
function open(pageId?: string, width = 1280) {
  vi.spyOn(screen, "width", "get").mockReturnValue(width);
  const route = { pattern: pageId ? "/settings/:page" : "/settings" };
  return render(<Sett_App route={route} params={pageId ? { page: pageId } : {}} />);
}

const titles = () =>
  page
    .getByRole("heading", { level: 2 })
    .elements()
    .map(({ textContent }) => textContent);
const entries = () =>
  page
    .getByRole("navigation")
    .getByRole("button")
    .elements()
    .slice(0, -2) // without the way out and what release this is
    .map(({ textContent }) => textContent);

const usual = ["About you", "Personalise", "Security", "Change Language", "Privacy Policy"];
const last = ["Troubleshooting", "Device"];

// The staff flag adds Build Info at the end. A third-party account loses About you and Security,
// so Personalise becomes its first page, and the theme's about part brings an entry named from the
// slugs set in signIn.
test.each<[string, Partial<User>, ServerPrefs, first: string, string[]]>([
  ["anybody", {}, {}, "About you", [...usual, ...last]],
  ["the maker's staff", { quelbyStaff: true }, { theme }, "About you", [...usual, ...last, "Build Info"]],
  [
    "somebody with an account of another company",
    { isThirdPartyAccount: true },
    { theme: aboutTheme },
    "Personalise",
    ["Personalise", "Change Language", "Privacy Policy", "ACME Lifts", ...last],
  ],
])("a large screen shows %s the list and its first page", async (_, user, serverPrefs, first, list) => {
  signIn(user, serverPrefs);
  await open();
  expect(titles()).toEqual([first]);
  expect(entries()).toEqual(list);
});

test("a small screen shows the list or a page", async () => {
  signIn();
  const { rerender } = await open(undefined, 390);
  expect(titles()).toEqual([]);
  await page.getByRole("button", { name: "Device" }).click();
  expect(hashHistory.current()).toBe("/settings/device");
  // The click has changed only the hash, so the test supplies the route that follows from it.
  await rerender(<Sett_App route={{ pattern: "/settings/:page" }} params={{ page: "device" }} />);
  expect(titles()).toEqual(["Device"]);
  expect(document.title).toMatch(/^Device/);
  await expect.element(page.getByRole("navigation")).not.toBeInTheDocument();
});

// Plain objects inherit a member called constructor, so a lookup of pages that does not ask for
// own keys would find something under this id.
test("an address of no page shows none", async () => {
  signIn();
  await open("constructor");
  expect(titles()).toEqual([]);
});

test("the customer's own text is shown without its markup", async () => {
  signIn({}, { theme: aboutTheme });
  const { container } = await open("about");
  expect(container.querySelector(".about-provider")!.textContent!.trim()).toBe("We fix <b>lifts</b>.");
});

test("the preferences shown are the person's own until they choose others", async () => {
  signIn({ prefs: { audio_theme: "bright", vibrate: "on" } });
  const { unmount } = await open("personalise");
  const sounds = page.getByLabelText("Select sound theme");
  const tactile = page.getByLabelText("Tactile feedback");
  await expect.element(sounds).toHaveValue("bright");
  await expect.element(tactile).toHaveValue("on");
  await tactile.selectOptions("Off");
  // Unmounting without saving shows that the choice lives in SettingsStore and not in the
  // component: the second opening finds "off" although the saved preference still says "on".
  await unmount();

  await open("personalise");
  await expect.element(sounds).toHaveValue("bright");
  await expect.element(tactile).toHaveValue("off");
});

test("how full the storage is gets asked for whenever its page opens", async () => {
  signIn();
  const seen: StorageQuota["status"][] = [];
  // Collects the statuses as the store changes, because "loading" may be gone before a poll could
  // see it.
  SettingsStore.addChangeListener(() => seen.push(SettingsStore.get().quota.status));
  const { rerender } = await open("device");
  expect(SettingsStore.get().quota).toEqual({ status: "ready" });
  await rerender(<Sett_App route={{ pattern: "/settings/:page" }} params={{ page: "troubleshooting" }} />);
  await expect.poll(() => seen.at(-1)).toMatch(/success|failure/);
  expect(seen).toContain("loading");

  // Replaces the browser's own figures with known ones: 1,500,000 / 6,000,000 is 0.25, hence 25%.
  AppDispatcher.dispatch({
    actionType: "SET_QUOTA",
    data: { status: "success", usedBytes: 1_500_000, grantedBytes: 6_000_000 },
  });
  await expect.element(page.getByText("Your storage quota is 25% full.")).toBeVisible();
  await expect.element(page.getByText("Your available storage capacity is 6.0 MB.")).toBeVisible();
  await expect.element(page.getByText("You are using 1.5 MB")).toBeVisible();
});
