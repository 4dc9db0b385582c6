/*
 * Renders the real root once and then moves it from screen to screen by changing the data store,
 * as the app itself does. The tests build on each other: the page, the store and the spy on
 * console.error are shared, and the failed load of the first test is what the second one recovers
 * from. What is checked is the visible page and the errors that were logged.
 */
import { beforeAll, expect, test, vi } from "vitest";
import { page } from "vitest/browser";
import { Base_Component } from "../../app-core/base-component.tsx";
import { fakeShell } from "../../base/device/fake-shell.ts";
import { DS_setData } from "../../base/store/data-store.ts";
import { testBus } from "../../base/test-bus.ts";
import { createLegacyEntityStore } from "../../storage/legacy-state/state-store.ts";
import { App_onLoad } from "./load.ts";
import { App_renderRoot } from "./root.tsx";

const errors = vi.spyOn(console, "error").mockImplementation(() => {});
const reported = () => errors.mock.calls.map(([error]) => error);

class Broken extends Base_Component {
  tryRender(): never {
    throw new Error("broken widget");
  }
}

const bus = testBus();
const lists = createLegacyEntityStore(() => (next) => next);

beforeAll(() => {
  const root = document.body.appendChild(document.createElement("div"));
  root.id = "root";
  // The broken component has a healthy neighbour, which shows whether an error takes down the
  // whole page or just its own place.
  const router = [<Broken key="1" />, <p key="2">The rest of the page</p>];
  App_renderRoot(bus, lists, router);
});

const card = page.getByRole("alert");

test("a load step that fails ends in the error card", async () => {
  const noDisk = new Error("no disk");
  const { shell, calls } = fakeShell("Android");
  vi.stubGlobal("deviceShell", shell);
  await App_onLoad(bus, lists, { openLegacyDatabase: () => Promise.reject(noDisk) });
  vi.unstubAllGlobals();
  await expect.element(card).toBeVisible();
  // The splash screen has to go after a failed load too, or it would cover the error card.
  expect(calls).toEqual([["hideSplashScreen"]]);
  expect(reported()).toEqual([noDisk, noDisk]); // by the load, and by the render that failed of it
});

test("a component that fails later shows the card in its place only", async () => {
  errors.mockClear();
  DS_setData("OnLoadSucceeded", () => ({ onLoad: { status: "success" }, auth: { status: "complete" } }));
  await expect.element(page.getByText("The rest of the page")).toBeVisible();
  await expect.element(card).toBeVisible();
  expect(reported()).toEqual([new Error("broken widget")]);
});

test("a sign-in keeps its own screen while the device is made ready, also under a theme without colours", async () => {
  DS_setData("LoginSyncInitiated", () => ({
    auth: { status: "syncing" },
    cleanse: { status: "in-progress" },
    serverPrefs: { theme: { appName: "Acme", logo: "data:," } },
  }));
  await expect.element(page.getByText("Hey, how are you today?")).toBeVisible();
  // The store outlives the test. With the cleanse still in progress and a status other than
  // syncing, screenFor would give the next test the pulse instead of the sign-in page.
  DS_setData("CleanseSuccess", () => ({ cleanse: { status: "ready" } }));
});

test("the way to the sign-in page is offered only when the app does not get there by itself", async () => {
  DS_setData("AuthNavigated", () => ({ auth: { status: "waiting-for-redirect" } }));
  const way = page.getByText("Continue", { exact: true });
  await expect.element(way).toBeInTheDocument();
  const [appearance] = way.element().getAnimations();
  // Setting the animation's own clock spares the test a wait of three seconds: at 2900 ms the link
  // is still hidden, at 3001 ms it shows.
  appearance!.currentTime = 2900;
  expect(getComputedStyle(way.element()).visibility).toBe("hidden");
  appearance!.currentTime = 3001;
  expect(getComputedStyle(way.element()).visibility).toBe("visible");
});
