import { expect, test, vi } from "vitest";
import { page } from "vitest/browser";
import { render } from "vitest-browser-react";
import { Base_Component } from "../base-component.tsx";
import { Base_commonDeps } from "../common-deps.ts";
import { AppCore_tryRender, AppCore_tryRenderPage } from "../error/try-render.tsx";
import { AppCore__page__Page } from "./page.tsx";
import { AppCore__page__TopBar } from "./top-bar.tsx";
import { AppCore__page__TopBarBackButton } from "./top-bar-buttons.tsx";

const failure = new Error("broken");
const reportError = vi.fn();
const goBack = vi.fn();
const deps = { ...Base_commonDeps(), reportError };

class Broken extends Base_Component {
  tryRender(): never {
    throw failure;
  }
}

function BrokenWithoutGuard(): never {
  throw failure;
}

const header = (
  <AppCore__page__TopBar deps={deps} leftButton={<AppCore__page__TopBarBackButton onClick={goBack} />} />
);

test("before the start-up installs the guard, a broken component says so and reports nothing", async () => {
  const { container } = await render(<Broken />);
  expect(container.innerHTML).toBe("<div>Render Failed</div>");
  expect(reportError).not.toHaveBeenCalled();
});

test.each([
  // where it fails, the page, how often the page reports it
  [
    "in a guarded body",
    () => (
      <AppCore__page__Page deps={deps} header={header}>
        <Broken />
      </AppCore__page__Page>
    ),
    1,
  ],
  [
    "in a body without a guard",
    () => (
      <AppCore__page__Page deps={deps} header={header}>
        <BrokenWithoutGuard />
      </AppCore__page__Page>
    ),
    0,
  ],
  ["in the page's own render", () => AppCore_tryRenderPage(deps, header, BrokenWithoutGuard), 1],
])("a failure %s leaves the way back working", async (_, brokenPage, reports) => {
  vi.spyOn(console, "error").mockImplementation(() => {});
  vi.spyOn(Base_Component.prototype, "renderCatch").mockImplementation((render) =>
    AppCore_tryRender(deps, render),
  );
  reportError.mockClear();
  goBack.mockClear();

  const { container } = await render(brokenPage());
  expect(container.querySelector(".AppCore__page__Page__body [role=alert]")).not.toBeNull();
  expect(reportError.mock.calls).toEqual(Array(reports).fill([failure]));
  await page.getByRole("button", { name: "Back" }).click();
  expect(goBack).toHaveBeenCalledOnce();
});
