/*
 * Exercises the custom elements in a real browser: their attribute events, hiding until styled,
 * presses outside them, and their use from React. Most tests write markup into the emptied body
 * with `place` and act on the live element. The last one renders a probe through
 * `Shared_wrapElement` and compares its markup and the events heard after each step.
 */
import { html, nothing } from "lit-html";
import { beforeAll, beforeEach, expect, test, vi } from "vitest";
import { userEvent } from "vitest/browser";
import { render } from "vitest-browser-react";
import { DrawnElement, EventedElement } from "./element.ts";
import { Shared_registerElements } from "./register.ts";
import { Shared_wrapElement } from "./wrap-element.tsx";

beforeAll(Shared_registerElements);

beforeEach(() => {
  document.body.innerHTML = "";
});

function place(markup: string): HTMLElement {
  document.body.insertAdjacentHTML("beforeend", markup);
  // With several elements in the markup this gives the last of them, not the first.
  return document.body.lastElementChild as HTMLElement;
}

test("a refused attribute is announced, removed, and announced as removed", async () => {
  const events: unknown[] = [];
  vi.spyOn(console, "error").mockImplementation((error: Error) => events.push(["console", error.name]));
  document.addEventListener("attributeChangedError", (event) => events.push((event as ErrorEvent).message));
  document.addEventListener("attributeChanged", (event) => events.push((event as CustomEvent).detail));

  const stack = place("<quelby-stack></quelby-stack>");
  stack.setAttribute("align", "top");
  expect(stack.hasAttribute("align")).toBe(false);
  stack.setAttribute("vertical", "");
  // The same value again adds no entry to the expected events.
  stack.setAttribute("vertical", "");
  await Promise.resolve();

  // The order matters: the error event comes before the console, and the removal is announced
  // after both. Setting "top" itself is never announced as a change.
  expect(events).toEqual([
    expect.stringMatching(/^Error trying to change align from null to top: ./),
    ["console", "align"],
    { name: "align", oldValue: "top", newValue: null },
    { name: "vertical", oldValue: null, newValue: "" },
  ]);
  vi.restoreAllMocks();
});

test("an element hides until its sheet has loaded or failed, also one that draws only later", async () => {
  class Late extends DrawnElement {
    static override readonly tagName = "quelby-late";
    isReady = false;
    override html = () => (this.isReady ? html`Ready` : nothing);
  }
  customElements.define(Late.tagName, Late);
  const late = place("<quelby-late></quelby-late>") as Late;
  const isHidden = () => late.classList.contains("Shared__css-has-not-loaded");
  // Nothing is drawn yet, so there is nothing to hide.
  expect(isHidden()).toBe(false);
  late.isReady = true;
  late.draw();
  // Read right after `draw`, with no wait, so unstyled content is hidden before a frame can show
  // it.
  expect(isHidden()).toBe(true);
  await expect.poll(isHidden).toBe(false);
});

test("an element whose sheet is here has its shape at once", async () => {
  const sheetOnItsWay = () => document.head.querySelector('link[href*="quelby-"]');
  // A sheet that is still loading would leave the circle without its shape, so the test waits for
  // the links to go.
  await expect.poll(sheetOnItsWay, { timeout: 10_000 }).toBeNull();
  const circle = place(
    '<quelby-profile-circle name="Ann" style="--ProfileCircle-size: 22px"></quelby-profile-circle>',
  );
  // Reading the height forces a layout at once, so no later frame can supply the 22 pixels.
  expect(circle.offsetHeight).toBe(22);
  expect(circle.className).toBe("");
});

test("a press outside a handler reaches it, one inside does not", async () => {
  place("<quelby-outside-click-handler><button>Inside</button></quelby-outside-click-handler><i>Outside</i>");
  // Looked up here because `place` would return the `<i>` that stands last.
  const handler = document.querySelector("quelby-outside-click-handler")!;
  const heard = vi.fn();
  handler.addEventListener("outside-click", heard);
  await userEvent.click(handler.querySelector("button")!);
  expect(heard).not.toHaveBeenCalled();
  await userEvent.click(document.querySelector("i")!);
  expect(heard).toHaveBeenCalledOnce();
  handler.remove();
  // The count must stay at one: a handler that was taken out of the page no longer hears presses.
  await userEvent.click(document.querySelector("i")!);
  expect(heard).toHaveBeenCalledOnce();
});

test("a host hands its properties on as JSON, and hears the element's events", async () => {
  class Probe extends EventedElement {
    override events = ["onPick"];
    selected = "a member that React would set";
  }
  customElements.define("quelby-probe", Probe);
  // `className` becomes a plain `class`, while other values are written as JSON, so "Hi" keeps its
  // quotes and null and false appear as words. The React element, the undefined value and the
  // callback leave no attribute.
  const Hosted = Shared_wrapElement<Record<string, unknown>>({ tagName: "quelby-probe" });

  const onPick = vi.fn();
  const screen = await render(
    <Hosted
      className="wide"
      label="Hi"
      selected={null}
      open={false}
      icon={<i />}
      none={undefined}
      onPick={vi.fn()}
    >
      Child
    </Hosted>,
  );
  const element = document.querySelector("quelby-probe")!;
  expect(element.outerHTML).toBe(
    '<quelby-probe class="wide" label="&quot;Hi&quot;" selected="null" open="false">Child</quelby-probe>',
  );

  // Properties missing from this render must take their attributes with them, and the child goes
  // too.
  await screen.rerender(<Hosted open onPick={onPick} />);
  expect(element.outerHTML).toBe('<quelby-probe open="true"></quelby-probe>');
  element.dispatchEvent(new CustomEvent("onPick", { detail: 7 }));
  await screen.unmount();
  element.dispatchEvent(new CustomEvent("onPick", { detail: 8 }));
  // The callback gets the event's detail rather than the event. The 8 is missing because
  // unmounting ended the listening.
  expect(onPick.mock.calls).toEqual([[7]]);
});
