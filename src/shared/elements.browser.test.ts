/*
 * Places the shared elements in a real page and checks what hosts and people get from them: the
 * text drawn, the events dispatched, the way the focus goes. A test puts markup into the body with
 * `place`, changes attributes or members or presses something, and then reads shadow roots or page
 * locators. What waits for a style sheet or a scroll is polled, while text drawn from attributes
 * is read at once. The tests share one document, so changes to it must be undone.
 */
import { afterEach, expect, test, vi } from "vitest";
import { type Locator, page, userEvent } from "vitest/browser";
import { contrastOf } from "../../test/contrast.ts";
import { takesTaps } from "../../test/takes-taps.ts";
import type { UserList } from "./quelby-user-list.ts";
import "../../test/styled-page.ts";

afterEach(() => {
  document.body.innerHTML = "";
});

/**
 * Replaces the whole body, so a second call removes what the first one placed. Siblings of the
 * first element have to be looked up in the document.
 */
function place(markup: string): HTMLElement {
  document.body.innerHTML = markup;
  return document.body.firstElementChild as HTMLElement;
}

/** What is read of an element, its shadow roots and slots included. */
function textOf(node: Node): string {
  if (node instanceof Text) return node.data;
  // A slot with nothing assigned to it shows its own children as fallback, so an empty list leads
  // on to `childNodes`.
  const shown = node instanceof HTMLSlotElement ? node.assignedNodes() : [];
  // A shadow root is read in place of the element's children, which then count only where a slot
  // takes them in. Comment nodes, such as lit-html's markers, have no children and add nothing.
  const nodes = shown.length > 0 ? shown : ((node as Element).shadowRoot ?? node).childNodes;
  return [...nodes].map(textOf).join("").replace(/\s+/g, " ");
}

const sentence = (attributes: string) =>
  `<quelby-notification-item user-name="<b>Ann</b>" ${attributes}></quelby-notification-item>`;
/**
 * Holds one of the two names that `neededNames` lists for this reason. The row that adds `Done`
 * gets the whole sentence, the row without it only the `<` in front.
 */
const statusChange = 'reason="ChangedStatusOfYourReport" old-report-status-name="Open"';

// The bell shows 99 as it is, 100 as `99+` and nothing for 1.5. The word `false` still makes a
// report subject compact, since that attribute counts by being there. An empty report subject
// drops its label too.
test.each([
  ['<quelby-profile-circle name="  ann  mary lee "></quelby-profile-circle>', "AL"],
  ["<quelby-profile-circle></quelby-profile-circle>", ""],
  ['<quelby-notification-bell count="99"></quelby-notification-bell>', "99"],
  ['<quelby-notification-bell count="100"></quelby-notification-bell>', "99+"],
  ['<quelby-notification-bell count="1.5"></quelby-notification-bell>', ""],
  [
    sentence(`${statusChange} new-report-status-name="Done"`),
    "< <b>Ann</b> changed the status of your report from Open to Done",
  ],
  [sentence(statusChange), "<"],
  [sentence('reason="EditedYourReport"'), "< One of your reports has been edited"],
  [sentence('reason="Unheard"'), ""],
  [
    '<quelby-report-subject unit-name="Pump 7" language="pt-BR"></quelby-report-subject>',
    "Report subject Pump 7",
  ],
  ['<quelby-report-subject unit-name="Pump 7" compact="false"></quelby-report-subject>', "Pump 7"],
  ['<quelby-subreport-widget report-title="Seal" report-subject=""></quelby-subreport-widget>', "Seal"],
  [
    '<quelby-subreport-widget report-title="Seal" report-subject="Pump"></quelby-subreport-widget>',
    "Seal Subject: Pump",
  ],
  ["<quelby-popover></quelby-popover>", "No content"],
])("%s reads %o", (markup, text) => {
  vi.spyOn(console, "error").mockImplementation(() => {});
  expect(textOf(place(markup)).trim()).toBe(text);
  vi.restoreAllMocks();
});

test("a refused icon leaves no picture, not the one before", () => {
  vi.spyOn(console, "error").mockImplementation(() => {});
  const icon = place('<quelby-icon icon-name="play"></quelby-icon>');
  expect(icon.children).toHaveLength(1);
  // Letter case matters, so `Play` is refused. The refused attribute is removed, and that removal
  // is itself a change that draws the icon again, now empty, before the next line counts its
  // children.
  icon.setAttribute("icon-name", "Play");
  expect(icon.children).toHaveLength(0);
  vi.restoreAllMocks();
});

test.each([
  ['<quelby-button disabled="true">Go</quelby-button>', true],
  ['<quelby-button disabled="">Go</quelby-button>', false],
  ['<quelby-popup-button disabled="">Go</quelby-popup-button>', true],
  ['<quelby-popup-button disabled="false">Go</quelby-popup-button>', false],
])("%s looks disabled: %s, and passes its click on", async (markup, isDisabled) => {
  const element = place(markup);
  const press = vi.fn();
  element.addEventListener("click", press);
  const button = element.shadowRoot!.querySelector("button")!;
  expect(button.classList.contains("disabled")).toBe(isDisabled);
  // A button with the native `disabled` attribute would swallow this click. Here a class marks the
  // state, and the click passes out of the shadow root to the host's listener in all four rows.
  button.click();
  expect(press).toHaveBeenCalledOnce();
});

test("a radio shows what its host selected, and tells one click a press", async () => {
  const radio = place("<quelby-radio>Yes</quelby-radio>");
  const press = vi.fn();
  radio.addEventListener("click", press);
  const input = page.getByRole("radio", { name: "Yes" });
  // When text labels an input, the browser answers a press on the text with a second click on the
  // input. The host's listener must still hear just one.
  await userEvent.click(page.getByText("Yes"));
  expect(press).toHaveBeenCalledOnce();
  await expect.element(input).not.toBeChecked();
  radio.setAttribute("selected", "false");
  await expect.element(input).toBeChecked();
  radio.setAttribute("disabled", "");
  await expect.element(input).toBeDisabled();
});

test.each([
  ["", "down", true],
  ['open="true" hide-chevron="false"', "up", true],
  ['open="true" hide-chevron', "up", false],
])("the chevron of a select box with %o", async (attributes, direction, isVisible) => {
  const box = place(`<quelby-select-box ${attributes}>A</quelby-select-box>`);
  const chevron = box.shadowRoot!.querySelector<HTMLElement>("quelby-rotating-chevron")!;
  // The class that hides an element until its sheet has loaded must be gone first, or the height
  // below would be measured too early.
  await expect.poll(() => chevron.className).toBe("");
  expect(chevron.getAttribute("direction")).toBe(direction);
  expect(chevron.offsetHeight > 0).toBe(isVisible);
});

test("a spinner is a ring in its colour with one lighter quarter", async () => {
  const style = "--Spinner-thickness: 5px; --Spinner-color: rgb(1, 2, 3); --grey5: rgb(7, 8, 9)";
  // Each call places a new spinner. Whether a link is needed is decided when an element draws, so
  // polling one and the same spinner would keep finding the link it began with.
  const spinner = () => place(`<quelby-spinner style="${style}"></quelby-spinner>`).shadowRoot!;
  await expect.poll(() => spinner().querySelector("link")).toBeNull(); // from now on elements use the kept sheets
  const ring = getComputedStyle(spinner().querySelector("div")!);
  expect([ring.borderTop, ring.borderRight, ring.borderBottom, ring.borderLeft]).toEqual([
    "5px solid rgb(7, 8, 9)",
    ...Array(3).fill("5px solid rgb(1, 2, 3)"),
  ]);
});

test("an interval ticks while it is on the page, from each change anew", () => {
  vi.useFakeTimers();
  const interval = place('<quelby-interval timeout="1000"></quelby-interval>');
  const tick = vi.fn();
  document.body.addEventListener("quelby-interval::tick", tick);
  // 1500 ms hold one tick, at 1000, and leave the next due in 500. Had the old timer survived the
  // change to 5000, it would tick within the 4999 ms that follow.
  vi.advanceTimersByTime(1500);
  expect(tick).toHaveBeenCalledTimes(1);
  interval.setAttribute("timeout", "5000");
  vi.advanceTimersByTime(4999);
  expect(tick).toHaveBeenCalledTimes(1);
  vi.advanceTimersByTime(1);
  expect(tick).toHaveBeenCalledTimes(2);
  interval.remove();
  vi.advanceTimersByTime(9000);
  expect(tick).toHaveBeenCalledTimes(2);
  vi.useRealTimers();
});

test("a press outside a handler reaches it, one inside does not", async () => {
  const handler = place(
    "<quelby-outside-click-handler><button>Inside</button></quelby-outside-click-handler><i>Outside</i>",
  );
  const heard = vi.fn();
  handler.addEventListener("outside-click", heard);
  await userEvent.click(handler.querySelector("button")!);
  expect(heard).not.toHaveBeenCalled();
  await userEvent.click(document.querySelector("i")!);
  expect(heard).toHaveBeenCalledOnce();
  // The listener sits on the handler itself and would hear an event even after the removal, so the
  // unchanged count shows that presses outside no longer lead to one.
  handler.remove();
  await userEvent.click(document.querySelector("i")!);
  expect(heard).toHaveBeenCalledOnce();
});

test("a user list tells where it is hovered and chosen, and draws a long list as it is scrolled", async () => {
  const list = place("<quelby-user-list></quelby-user-list>") as UserList;
  const told: unknown[] = [];
  for (const name of ["onHovered", "onSelected"]) {
    list.addEventListener(name, (event) => told.push([name, (event as CustomEvent).detail]));
  }
  list.items = Array.from({ length: 100 }, (_, index) => ({
    id: index,
    name: `Team ${index}`,
    isDeleted: false,
  }));
  list.selected = 0;
  expect(list.shadowRoot!.childElementCount).toBe(0);
  list.language = "en-GB";
  const rows = page.getByRole("option");
  for (const row of [0, 1, 2]) await userEvent.hover(rows.nth(row));
  expect(told).toEqual([0, 1, 2].map((row) => ["onHovered", row]));
  await userEvent.click(rows.nth(1));
  expect(told.at(-1)).toEqual(["onSelected", 1]);

  // A host outside the library sets attributes: the row under the pointer tells again once another is highlighted.
  list.setAttribute("selected", "5");
  // The pointer already rests on this row after the click, so another spot in it is named to make
  // the pointer move.
  await userEvent.hover(rows.nth(1), { position: { x: 20, y: 20 } });
  expect(told.at(-1)).toEqual(["onHovered", 1]);

  list.selected = 60;
  list.scrollSelectedIntoView();
  await expect.element(page.getByText("Team 60")).toBeInViewport();
  // The browser cuts 1e6 down to the furthest scroll position. Its scroll event follows later,
  // hence the poll for all 100 rows.
  list.shadowRoot!.querySelector(".list")!.scrollTop = 1e6;
  await expect.poll(() => rows.elements().length).toBe(100);
});

test("a bottom sheet asks its host to close it, and lets presses through while closed", async () => {
  const sheet = place("<quelby-modal-bottom-sheet><p>Content</p></quelby-modal-bottom-sheet>");
  document.body.insertAdjacentHTML("beforeend", "<button>Page</button>");
  const close = vi.fn();
  sheet.addEventListener("onClose", close);
  await userEvent.click(page.getByRole("button", { name: "Page" }));
  sheet.setAttribute("open", "true");
  await userEvent.click(page.getByText("Content"));
  expect(close).not.toHaveBeenCalled();
  await userEvent.click(sheet.shadowRoot!.querySelector(".backdrop")!, { position: { x: 5, y: 5 } });
  expect(close).toHaveBeenCalledOnce();
});

// Each row gives a tag, how to open it and how to close it. A modal covers the page as soon as it
// is placed, so its opening step is empty; the sheet is switched by `open`.
test.each<[string, (cover: HTMLElement) => void, (cover: HTMLElement) => void]>([
  ["quelby-modal", () => {}, (modal) => modal.remove()],
  [
    "quelby-modal-bottom-sheet",
    (sheet) => sheet.setAttribute("open", "true"),
    (sheet) => sheet.setAttribute("open", "false"),
  ],
])("a %s keeps the focus while it lies over the page, and gives it back", async (tag, open, close) => {
  const [opener, inside] = ["Opener", "Inside"].map((name) => page.getByRole("button", { name }));
  const hasFocus = (button?: Locator) => button!.element() === document.activeElement;
  place("<button>Opener</button>").focus();
  document.body.insertAdjacentHTML(
    "beforeend",
    `<${tag}><button>Inside</button></${tag}><button>Behind</button>`,
  );
  const cover = document.querySelector<HTMLElement>(tag)!;
  const asked = vi.fn();
  cover.addEventListener("onClose", asked);
  // The sheet asks by an `onClose` event, the modal by calling its `close` member. One spy serves
  // both, so the count below holds for either.
  Object.assign(cover, { close: asked });

  open(cover);
  await userEvent.tab();
  expect(hasFocus(inside)).toBe(true);
  await userEvent.tab();
  // After Inside the next stop would be Behind, but the focus is brought back to the cover. The
  // document reports focus within a shadow root as being on its host.
  expect(document.activeElement).toBe(cover);
  await userEvent.tab();
  expect(hasFocus(inside)).toBe(true);
  await userEvent.keyboard("{Escape}");
  expect(asked).toHaveBeenCalledOnce();
  close(cover);
  expect(hasFocus(opener)).toBe(true);
});

test("what has just come up in a modal takes no taps, and neither does the page behind it", async () => {
  // Makes the settling last an hour, so that it cannot run out before the checks below have been
  // made.
  document.documentElement.style.setProperty("--settling", "3600s");
  place("<button>Page</button>");
  document.body.insertAdjacentHTML("beforeend", "<quelby-modal><button>Yes, delete</button></quelby-modal>");
  const isTapped = (name: string) => takesTaps(page.getByRole("button", { name }));
  const settling = () => document.getAnimations();
  await expect.poll(settling).toHaveLength(1); // once the sheet is here
  expect([isTapped("Yes, delete"), isTapped("Page")]).toEqual([false, false]);
  for (const animation of settling()) animation.finish();
  expect([isTapped("Yes, delete"), isTapped("Page")]).toEqual([true, false]);
  // `afterEach` empties the body only, so a property set on the root element has to be taken off
  // here.
  document.documentElement.style.removeProperty("--settling");
});

test("a modal is named by the heading of the card in it", async () => {
  place(
    '<quelby-modal><quelby-full-page-message heading="No matches"></quelby-full-page-message></quelby-modal>',
  );
  await expect.element(page.getByRole("dialog", { name: "No matches" })).toBeInTheDocument();
});

test("popup buttons and mentions can be read in the sun", async () => {
  const colors = ["purple", "red", "green", "white"];
  const content = [{ children: [{ type: "mention", userId: 9, children: [{ text: "" }] }] }];
  place(`<div>
    ${colors.map((color) => `<quelby-popup-button color="${color}">${color}</quelby-popup-button>`).join("")}
    <quelby-comment-add readonly="true" content='${JSON.stringify(content)}'></quelby-comment-add>
  </div>`);
  for (const name of colors) {
    const button = page.getByRole("button", { name });
    await expect.element(button).toBeVisible(); // once its sheet is here
    expect(contrastOf(button.element()), name).toBeGreaterThanOrEqual(4.5);
  }
  const mention = page.getByText("@Unknown User");
  const colour = () => getComputedStyle(mention.element()).color;
  // Until its sheet has come, the mention has the same colour as the body's text, and its contrast
  // would say nothing about its own colour.
  await expect.poll(colour).not.toBe(getComputedStyle(document.body).color);
  expect(contrastOf(mention.element())).toBeGreaterThanOrEqual(4.5);
});
