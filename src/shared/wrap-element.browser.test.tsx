/*
 * Runs a wrapped element in a real browser through first render, new properties and unmounting,
 * checking its attributes and the events that reach React's side.
 */
import { expect, test, vi } from "vitest";
import { render } from "vitest-browser-react";
import { EventedElement } from "./element.ts";
import { Shared_wrapElement } from "./wrap-element.tsx";

test("a host hands its properties on as JSON, and hears the element's events", async () => {
  class Probe extends EventedElement {
    override events = ["onPick"];
    selected = "a member that React would set";
  }
  // Must come before rendering: the host reads `events` from the element instance when it attaches
  // listeners.
  customElements.define("quelby-probe", Probe);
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
  // The string gains JSON quotes; null and false stay as texts. The React element, the undefined
  // value and the callback leave no attribute.
  expect(element.outerHTML).toBe(
    '<quelby-probe class="wide" label="&quot;Hi&quot;" selected="null" open="false">Child</quelby-probe>',
  );

  await screen.rerender(<Hosted open onPick={onPick} />);
  // Properties missing from the new render lose their attributes.
  expect(element.outerHTML).toBe('<quelby-probe open="true"></quelby-probe>');
  element.dispatchEvent(new CustomEvent("onPick", { detail: 7 }));
  await screen.unmount();
  // The variable still holds the detached element, but its listener is gone, so 8 never reaches
  // the callback.
  element.dispatchEvent(new CustomEvent("onPick", { detail: 8 }));
  expect(onPick.mock.calls).toEqual([[7]]);
});
