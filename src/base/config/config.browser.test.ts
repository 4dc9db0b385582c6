/*
 * Checks in a browser how settings from the server reach the app: preferences, feature flags,
 * theme colours and language. Most tests put data in the shared store, call the code with a fake
 * `send` where it needs the server, and then read the store or the page. Since the store and `ENV`
 * are global, hooks renew `ENV` before each test and clear the flags, preferences and user after
 * it.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { Base_commonDeps } from "../../app-core/common-deps.ts";
import { Cust_applyTheme } from "../../app-core/theme.ts";
import { developmentEnv } from "../env.ts";
import type { AppData } from "../store/app-data.ts";
import { DS_getData, DS_setData } from "../store/data-store.ts";
import { Cust_hasFeature, Cust_sync } from "./feature-flags.ts";
import {
  Cust_fetchServerPreferences,
  Cust_flowImageCacheEnabled,
  Cust_isSingleLocationMode,
} from "./preferences.ts";
import type { Theme } from "./server-prefs.ts";

for (const channel of ["log", "error"] as const) vi.spyOn(console, channel).mockImplementation(() => {});

beforeEach(() => {
  // A fresh copy, so that a test can assign to `ENV` without changing `developmentEnv` for the
  // next one.
  globalThis.ENV = { ...developmentEnv };
});

const set = (data: Partial<AppData>) => DS_setData("LoginDataReset", () => data);

afterEach(() => set({ featureFlags: [], serverPrefs: {}, user: null }));

// The list becomes an object keyed by type, in which a later entry replaces an earlier one:
// `minSpaceForReport` comes as 1, then as 2, and ends as 2. An answer without a list gives no
// preferences.
test.each([
  { answer: { preferences: [] }, prefs: {} },
  {
    answer: {
      preferences: [
        { type: "minSpaceForReport", data: 1 },
        { type: "location", data: { single: true } },
        { type: "minSpaceForReport", data: 2 },
      ],
    },
    prefs: { minSpaceForReport: 2, location: { single: true } },
  },
  { answer: { other: "form" }, prefs: {} },
])("server preferences by type: $prefs", async ({ answer, prefs }) => {
  expect(await Cust_fetchServerPreferences({ send: async () => answer as any })).toEqual(prefs);
});

test("a lost request for preferences is a failure, not a customer without any", async () => {
  const lost = new Error("lost");
  const send = () => Promise.reject(lost);
  await expect(Cust_fetchServerPreferences({ send })).rejects.toBe(lost);
});

test.each([
  { override: null, single: undefined, answer: false },
  { override: null, single: true, answer: true },
  { override: "multiple", single: true, answer: false },
  { override: "single", single: false, answer: true },
] as const)("single-location mode: override $override, server $single", ({ override, single, answer }) => {
  ENV.locationPreferenceOverride = override;
  // The image cache is enabled in every row, so its answer can differ only through the mode, and
  // both expectations share one value.
  set({ serverPrefs: { location: { single }, cache: { flowImages: { enabled: true } } } });
  expect(Cust_isSingleLocationMode()).toBe(answer);
  expect(Cust_flowImageCacheEnabled()).toBe(answer);
});

// Only a flag that was not known before makes the server's list count. In the first row the server
// names just "a", which is known, so "b" stays too. In the second "c" is new, so the whole list
// replaces the old one and "a" goes. The last columns count workflow resets and clears, which
// depend on which flag is new.
test.each([
  { known: ["a", "b"], server: ["a"], kept: ["a", "b"], resets: 0, clears: 0 },
  { known: ["a", "b"], server: ["b", "c"], resets: 0, clears: 0 },
  { known: [], server: ["workflow.versions"], resets: 1, clears: 1 },
  { known: ["workflow.versions"], server: ["workflow.versions", "a"], resets: 0, clears: 0 },
  { known: ["a"], server: ["workflow.unitSubjectType"], resets: 1, clears: 0 },
])(
  "knowing $known, the server's $server are taken up",
  async ({ known, server, kept = server, resets, clears }) => {
    set({ featureFlags: known });
    const reset = vi.fn(async () => {});
    const clear = vi.fn(async () => {});
    const store = vi.fn(async () => {});
    await Cust_sync({
      send: async () => ({ features: server }) as any,
      clearWorkflows: () => clear,
      flowWorkflows: { reset } as any,
      stored: { set: store } as any,
    });
    expect(DS_getData().featureFlags).toEqual(kept);
    expect(Cust_hasFeature("workflow.versions")).toBe(kept.includes("workflow.versions"));
    expect([reset, clear].map(({ mock }) => mock.calls.length)).toEqual([resets, clears]);
    // Compares by identity: `kept` is the same array as `server` only where the default filled it
    // in. Those rows expect a single store of the list, the first row none.
    expect(store.mock.calls).toEqual(kept === server ? [[server]] : []);
  },
);

test("a failed refresh of the flags leaves them as they were", async () => {
  set({ featureFlags: ["a"] });
  // The sync itself must resolve although its request fails, or this line would throw.
  await Cust_sync({ send: () => Promise.reject(new Error("offline")) });
  expect(DS_getData().featureFlags).toEqual(["a"]);
});

test("the customer's colours come and go", () => {
  const colour = (name: string) => document.documentElement.style.getPropertyValue(name);
  const cacheImage = vi.fn();
  const colors = { primary: "#111111", primaryHighlight: "#222222", secondary: "#333333" };
  // The theme below has no green, so this value must survive it. Removing the theme clears it all
  // the same, along with the theme's own colours.
  document.documentElement.style.setProperty("--green-color", "#444444");
  Cust_applyTheme({ appName: "Acme", colors, logo: "logo.png" } satisfies Theme, { cacheImage });
  expect(cacheImage).toHaveBeenCalledExactlyOnceWith("logo.png");
  expect(["--primary-color", "--green-color"].map(colour)).toEqual(["#111111", "#444444"]);
  Cust_applyTheme(undefined);
  expect(["--primary-color", "--secondary-color", "--green-color"].map(colour)).toEqual(["", "", ""]);
});

test("screens get the language of whoever is signed in now", () => {
  // Calls `Base_commonDeps` anew for each reading, so a change of user shows at once. Language and
  // locale are separate: this user has German texts with American formats.
  const language = () => [Base_commonDeps().language, Base_commonDeps().locale];
  ENV.defaultLanguage = "";
  expect(language()).toEqual(["en-GB", "en-GB"]);
  set({ user: { id: 1, language: "de-DE", locale: "en-US" } });
  expect(language()).toEqual(["de-DE", "en-US"]);
});
