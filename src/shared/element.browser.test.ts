/*
 * Checks in a real browser how drawn elements treat refused attributes and how they behave until
 * their style sheet is there. The elements are registered once for all tests, and the body is
 * emptied before each, so `place` can add markup and take the last element as the new one.
 */
import { html, nothing } from "lit-html";
import { beforeAll, beforeEach, expect, test, vi } from "vitest";
import { DrawnElement } from "./element.ts";
import { Shared_registerElements } from "./register.ts";

beforeAll(Shared_registerElements);

beforeEach(() => {
  document.body.innerHTML = "";
});

function place(markup: string): HTMLElement {
  document.body.insertAdjacentHTML("beforeend", markup);
  return document.body.lastElementChild as HTMLElement;
}

test("a refused attribute is announced, removed, and announced as removed", async () => {
  const events: unknown[] = [];
  vi.spyOn(console, "error").mockImplementation((error: Error) => events.push(["console", error.name]));
  document.addEventListener("attributeChangedError", (event) => events.push((event as ErrorEvent).message));
  document.addEventListener("attributeChanged", (event) => events.push((event as CustomEvent).detail));

  const stack = place("<quelby-stack></quelby-stack>");
  stack.setAttribute("align", "top");
  // The refused value is gone by the time `setAttribute` returns.
  expect(stack.hasAttribute("align")).toBe(false);
  stack.setAttribute("vertical", "");
  stack.setAttribute("vertical", "");
  // Lets waiting microtasks run before the events are compared.
  await Promise.resolve();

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
    /**
     * Evaluated at each drawing, so it sees the value that `isReady` has then. The test has to
     * call `draw` itself after setting it.
     */
    override html = () => (this.isReady ? html`Ready` : nothing);
  }
  customElements.define(Late.tagName, Late);
  const late = place("<quelby-late></quelby-late>") as Late;
  const isHidden = () => late.classList.contains("Shared__css-has-not-loaded");
  expect(isHidden()).toBe(false);
  late.isReady = true;
  late.draw();
  expect(isHidden()).toBe(true);
  await expect.poll(isHidden).toBe(false);
});

test("an element whose sheet is here has its shape at once", async () => {
  const sheetOnItsWay = () => document.head.querySelector('link[href*="quelby-"]');
  // The links in the head go away once their sheets have loaded or failed, so none left means that
  // loading is over.
  await expect.poll(sheetOnItsWay).toBeNull();
  const circle = place(
    '<quelby-profile-circle name="Ann" style="--ProfileCircle-size: 22px"></quelby-profile-circle>',
  );
  expect(circle.offsetHeight).toBe(22);
  expect(circle.className).toBe("");
});
