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
