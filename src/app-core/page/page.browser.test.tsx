/*
 * Renders the page frame in a real browser and checks what people notice there: where focus and
 * scroll position go, whether a failure leaves the back button usable, and when a tap counts.
 * `Record` stands for a page whose path and name change by rerendering, so the frame stays mounted
 * and has to tell a new path from a mere new name. `reportError` and `goBack` are shared by the
 * tests, so the test that counts their calls clears them first.
 */
import { expect, onTestFinished, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { render } from "vitest-browser-react";
import { useContrastTheme } from "../../../test/contrast-theme.ts";
import { settled } from "../../../test/settled.ts";
import { takesTaps } from "../../../test/takes-taps.ts";
import { Base_Component } from "../base-component.tsx";
import { Base_commonDeps } from "../common-deps.ts";
import { AppCore_tryRender, AppCore_tryRenderPage } from "../error/try-render.tsx";
import { AppCore__ui__Timeline } from "../timeline/timeline.tsx";
import { UI_ActionButton } from "../ui/action-button.tsx";
import { UI_ActionModal } from "../ui/action-modal.tsx";
import { AppCore__page__Page } from "./page.tsx";
import { PagePath } from "./page-path.ts";
import { AppCore__page__TopBar } from "./top-bar.tsx";
import { AppCore__page__TopBarBackButton } from "./top-bar-buttons.tsx";
import { AppCore__page__TopBarTitle } from "./top-bar-title.tsx";
import "../../../test/styled-page.ts";

const failure = new Error("broken");
const reportError = vi.fn();
const goBack = vi.fn();
const deps = { ...Base_commonDeps(), reportError };

/**
 * Fails inside `tryRender`, where the base class can catch it. `BrokenWithoutGuard` throws
 * straight into React instead, so just an error boundary can stop it.
 */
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

// Needs the base class's own `renderCatch`, which the next test replaces on the prototype.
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
  // Puts a guard into the base class that reports through this file's `deps`. That is why the
  // guarded body expects one report, and the body that is left to the boundary none.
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

/** A page that shows one record after the other. The second cannot be drawn. */
function Record({ path, name }: { path: string; name: string }) {
  const title = <AppCore__page__TopBarTitle deps={deps} header={name} />;
  return (
    <PagePath value={path}>
      <AppCore__page__Page
        deps={deps}
        header={<AppCore__page__TopBar deps={deps}>{title}</AppCore__page__TopBar>}
      >
        {path === "/unit/2" ? (
          <BrokenWithoutGuard />
        ) : (
          <button type="button" style={{ height: 5000 }}>
            Next
          </button>
        )}
      </AppCore__page__Page>
    </PagePath>
  );
}

test("each path begins at its top and at its heading, also after one that failed", async () => {
  vi.spyOn(console, "error").mockImplementation(() => {});
  const appName = document.title;
  const heading = page.getByRole("heading");
  // While the heading has no text, the frame goes on remembering what had the focus. The name that
  // arrives on the same path can therefore still bring the focus to the heading.
  const { container, rerender } = await render(<Record path="/unit/1" name="" />);
  // Far less than the button's 5000 pixels, so that the body has something to scroll.
  container.style.height = "300px";
  await rerender(<Record path="/unit/1" name="Pump" />); // a name that comes after its page
  await expect.element(heading).toHaveFocus();
  expect(document.title).toBe(`Pump – ${appName}`);

  // This path fails to draw. The next one must clear the error, as the boundaries try again when
  // the path changes.
  await rerender(<Record path="/unit/2" name="Valve" />);
  await expect.element(page.getByRole("alert")).toBeVisible();
  await rerender(<Record path="/unit/3" name="Tank" />);
  const next = page.getByRole("button", { name: "Next" });
  await next.click();
  const body = container.querySelector("main")!;
  body.scrollTop = 500;
  // The path is the same, so the body is not scrolled. The heading has already had its turn at the
  // focus and must not take it from the button.
  await rerender(<Record path="/unit/3" name="Big tank" />);
  expect(body.scrollTop).toBe(500);
  await expect.element(next).toHaveFocus();

  await rerender(<Record path="/unit/4" name="Boiler" />);
  expect(body.scrollTop).toBe(0);
  await expect.element(heading).toHaveFocus();
  expect(document.title).toBe(`Boiler – ${appName}`);
});

test("a pull loads the app anew only while no page is drawn", async () => {
  // "none" on the root element keeps a pull at the top from reloading the app, and "auto" leaves
  // the browser's own behaviour in place.
  const pull = () => getComputedStyle(document.documentElement).overscrollBehaviorY;
  const { unmount } = await render(<Record path="/unit/1" name="Pump" />);
  expect(pull()).toBe("none");
  await unmount();
  expect(pull()).toBe("auto");
});

test.each(["header", "body"])("a sheet that opens in the %s lies over the footer", async (area) => {
  const tap = vi.fn();
  const sheet = (
    <AppCore__ui__Timeline>
      <UI_ActionModal
        isOpen
        onClose={() => {}}
        actionButtons={[<UI_ActionButton key="delete" label="Delete" onClick={tap} />]}
      />
    </AppCore__ui__Timeline>
  );
  const { container } = await render(
    <AppCore__page__Page
      deps={deps}
      header={area === "header" && sheet}
      footer={<div style={{ height: 64 }}>Search</div>}
    >
      {area === "body" && sheet}
    </AppCore__page__Page>,
  );
  // Ties the page to the window's edges, so the footer lies at the bottom, where it would catch
  // the tap if the sheet were beneath it.
  container.style.cssText = "position: fixed; inset: 0";
  await page.getByRole("button", { name: "Delete" }).click();
  expect(tap).toHaveBeenCalledOnce();
});

test("the second of two taps does nothing on the page to which the first has led", async () => {
  // `performance` is faked as well, so that measured time and timers advance together.
  vi.useFakeTimers({ toFake: ["setTimeout", "clearTimeout", "performance"] });
  onTestFinished(() => void vi.useRealTimers());
  const at = (path: string) => (
    <PagePath value={path}>
      <AppCore__page__Page deps={deps} header={<button type="button">Back</button>}>
        <button type="button">Start</button>
      </AppCore__page__Page>
    </PagePath>
  );
  const { rerender } = await render(at("/task/1"));
  const [back, start] = ["Back", "Start"].map((name) => page.getByRole("button", { name }));
  // The body takes no taps for 350 ms after a path appears. The second round shows that the wait
  // begins anew with the next path.
  for (const next of ["/task/2", "/task/3"]) {
    expect(takesTaps(start!)).toBe(false);
    vi.advanceTimersByTime(350);
    await expect.poll(() => takesTaps(start!)).toBe(true);
    await rerender(at(next));
  }
  // People know the header without reading it: there the page's own loading time counts.
  for (const [loading, left] of [
    [100, 250],
    [400, 0],
  ] as const) {
    window.dispatchEvent(new Event("pointerdown"));
    vi.advanceTimersByTime(loading);
    await rerender(at(`/task/after ${loading}`));
    if (left) {
      // Stops one millisecond short, where the header must still be closed. The single millisecond
      // further down then opens it.
      vi.advanceTimersByTime(left - 1);
      await settled();
      expect(takesTaps(back!)).toBe(false);
    }
    vi.advanceTimersByTime(1);
    await expect.poll(() => takesTaps(back!)).toBe(true);
  }
});

test("with a contrast theme a ring shows where the keyboard is, and none covers a page's heading", async () => {
  await useContrastTheme();
  const record = (path: string) => (
    <>
      <Record path={path} name="Pump" />
      <quelby-button>Save</quelby-button>
    </>
  );
  const focused = () => {
    // For a focused element inside a shadow root the document names just the host, so the element
    // that carries the ring has to be looked up within.
    const host = document.activeElement!;
    const element = host.shadowRoot?.activeElement ?? host;
    return [host.textContent, element.matches(":focus-visible"), getComputedStyle(element).outlineStyle];
  };
  const { rerender } = await render(record("/unit/1"));
  await expect.element(page.getByRole("button", { name: "Save" })).toBeVisible();
  for (const name of ["Next", "Save"]) {
    await userEvent.keyboard("{Tab}");
    expect(focused()).toEqual([name, true, "solid"]);
  }
  // After the Tab key the browser also treats focus set by script as visible, so the heading
  // matches `:focus-visible` and yet must have no outline.
  await rerender(record("/unit/3"));
  await expect.poll(focused).toEqual(["Pump", true, "none"]);
});
