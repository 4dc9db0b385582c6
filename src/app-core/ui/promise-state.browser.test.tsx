/*
 * Tests the load states through the components that use them: a hook, a class, and the two render
 * helpers. The tests settle promises by hand or count fetches, which lets them choose the order in
 * which competing loads end. reportError and loads are shared by the whole module, so a test that
 * relies on them resets them first.
 */
import { createRef } from "react";
import { expect, test, vi } from "vitest";
import { page } from "vitest/browser";
import { render } from "vitest-browser-react";
import { Base_Component } from "../base-component.tsx";
import { Base_commonDeps } from "../common-deps.ts";
import {
  AppCore_stateCell,
  type PromiseState,
  PromiseState_cancelAll,
  PromiseState_controller,
  PromiseState_notTriggered,
  PromiseState_useState,
} from "./promise-state.tsx";
import { AppCore_renderAsync, AppCore_renderPromise } from "./render-async.tsx";

const reportError = vi.fn();
const deps = { ...Base_commonDeps(), reportError };

type Ends = { resolve: (value: string) => void; reject: (error: unknown) => void };
/**
 * One entry per started load, in starting order, so that a test can settle an older run after a
 * newer one.
 */
let loads: Ends[] = [];
const load = () => new Promise<string>((resolve, reject) => loads.push({ resolve, reject }));

function HookLoads() {
  const content = PromiseState_useState<string>(deps);
  const start = () => {
    // Both runs start in one handler, before React renders in between. The second can cancel the
    // first only if the cell already gives the state that was just set.
    for (let run = 0; run < 2; run++) content.trigger(load).catch(() => {});
  };
  return (
    <button type="button" onClick={start}>
      Load {content.render((text) => text)}
    </button>
  );
}

class ClassLoads extends Base_Component<object, { contentState: PromiseState<string> }> {
  override state = { contentState: PromiseState_notTriggered as PromiseState<string> };
  promiseManagers = {
    content: PromiseState_controller<string>(() => deps, AppCore_stateCell(this, "contentState")),
  };

  /**
   * A class has to cancel its loads itself; PromiseState_useState does it in its own effect
   * clean-up.
   */
  override componentWillUnmount() {
    PromiseState_cancelAll(this.promiseManagers);
  }

  tryRender() {
    const { content } = this.promiseManagers;
    const start = () => {
      for (let run = 0; run < 2; run++) content.trigger(load).catch(() => {});
    };
    return (
      <button type="button" onClick={start}>
        Load {content.render((text) => text)}
      </button>
    );
  }
}

test.each([
  ["function", HookLoads],
  ["class", ClassLoads],
])("of two loads that one click starts in a %s component, the second counts", async (_, Loads) => {
  loads = [];
  reportError.mockClear();
  const { container, unmount } = await render(<Loads />);
  const button = page.getByRole("button");
  // Nothing has been triggered yet, and that state draws nothing, not even the pulse.
  expect(container.querySelector(".AppCore__ui__Pulse")).toBeNull();

  await button.click();
  expect(container.querySelector(".AppCore__ui__Pulse")).not.toBeNull();
  // Each click adds two entries: 0 and 1 for the first, 2 and 3 for the second, 4 and 5 for the
  // third. Here the newer run ends before the older one.
  loads[1]!.resolve("new");
  await expect.element(button).toHaveTextContent("Load new");
  loads[0]!.resolve("old");
  await expect.element(button).toHaveTextContent("Load new");

  await button.click();
  // Run 2 was cancelled when run 3 started, so "dropped" must not turn up among the reported
  // errors.
  loads[2]!.reject("dropped");
  loads[3]!.reject("offline");
  await expect.element(page.getByRole("alert")).toBeVisible();
  await button.click();
  // Leaves runs 4 and 5 pending: 4 was cancelled by 5, and 5 is cancelled by the unmounting.
  await unmount();
  loads[5]!.reject("nobody looks any more");
  await Promise.resolve();
  expect(reportError.mock.calls).toEqual([["offline"]]);
});

test("what a handler does after a change still happens when its component has gone", async () => {
  const mounted = createRef<ClassLoads>();
  const { unmount } = await render(<ClassLoads ref={mounted} />);
  // React empties the ref on unmounting, so the instance is taken out while it is still mounted.
  const loads = mounted.current!;
  const { content } = loads.promiseManagers;
  content.trigger(async () => "draft");
  await expect.element(page.getByText("Load draft")).toBeVisible();
  await unmount();
  // This has to settle even though the component has gone, or the update below would never run.
  await loads.setStateAsync({});
  await content.update((text) => `${text}, sent`);
  expect(content.mustGet()).toBe("draft, sent");
});

test("an asynchronous value is fetched anew for a new key only", async () => {
  // The running call is already counted, so the first text is "fetched 1".
  const fetch = vi.fn(async () => `fetched ${fetch.mock.calls.length}`);
  // A new function at each render, as callers write it.
  const value = (key: number) =>
    AppCore_renderAsync(
      deps,
      key,
      () => fetch(),
      (text) => <p>{text}</p>,
    );
  const { rerender } = await render(value(1));
  await expect.element(page.getByText("fetched 1")).toBeVisible();
  // The same key with a new function must not fetch. If it did, key 2 would show "fetched 3".
  await rerender(value(1));
  await rerender(value(2));
  await expect.element(page.getByText("fetched 2")).toBeVisible();
  expect(fetch).toHaveBeenCalledTimes(2);
});

test("a load that throws before it gives a promise has failed like any other", async () => {
  reportError.mockClear();
  const fail = () => {
    // Thrown straight from the function, before there is a promise whose rejection could be
    // caught.
    throw "no connection";
  };
  await render(AppCore_renderAsync(deps, 1, fail, () => null));
  await expect.element(page.getByRole("alert")).toBeVisible();
  expect(reportError.mock.calls).toEqual([["no connection"]]);
});

test("a promise that takes another's place wins over it, and none in its place leaves it", async () => {
  loads = [];
  const show = (promise: Promise<string> | null) => AppCore_renderPromise(promise, (text) => <p>{text}</p>);
  const { rerender } = await render(show(load()));
  // load() makes a new promise, and the changed identity is what makes the component follow it and
  // cancel the first.
  await rerender(show(load()));
  loads[1]!.resolve("second");
  loads[0]!.resolve("first");
  await expect.element(page.getByText("second")).toBeVisible();
  // Without a promise no new run starts, so the last resolved state stays in place.
  await rerender(show(null));
  await expect.element(page.getByText("second")).toBeVisible();
});
