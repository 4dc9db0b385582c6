/*
 * Checks with real key presses who gets the keys that scroll: the focused control or the page
 * around it. Each test puts a control at the top of a scrolling box, focuses it, moves the box and
 * then looks at two things: where the box stands, and which changes the control reported to a
 * shared list. The list is emptied before each test.
 */
import type { ReactNode } from "react";
import { beforeAll, beforeEach, expect, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { render } from "vitest-browser-react";
import { settled } from "../../../test/settled.ts";
import { CheckBox } from "../controls/check-box.tsx";
import { RadioButtons } from "../controls/radio-button.tsx";
import { SelectField } from "../controls/select-field.tsx";
import { TextField } from "../controls/text-field.tsx";
import { UI_leaveKeysToPage } from "./keys-out-of-sight.ts";
import "../../../test/styled-page.ts";

// The listeners sit on the window, so adding them once serves all tests here.
beforeAll(UI_leaveKeysToPage);

const changes: unknown[] = [];
const note = (change: unknown) => void changes.push(change);
// Empties the array in place, because note keeps pushing to this same one.
beforeEach(() => void changes.splice(0));

/** The part stands at the top of something that scrolls. */
async function show(part: ReactNode): Promise<Element> {
  // The box shows 400 pixels and the filler is 4000 high, so a scrollTop of 1000 puts the control
  // well above the visible part.
  await render(
    <div data-testid="box" style={{ height: 400, overflowY: "auto" }}>
      {part}
      <div style={{ height: 4000 }} />
    </div>,
  );
  return page.getByTestId("box").element();
}

const press = (...keys: string[]) => userEvent.keyboard(keys.map((key) => `{${key}}`).join(""));

const letters = ["A", "B", "C"].map((value) => ({ value, label: value }));
const choice = { label: "Letter", options: letters, value: "B", onChange: note };

// Each row names a key that does change the control while it is in sight; otherwise a control that
// ignores keys would pass as well.
test.each<[name: string, keyToChange: string, Control: () => ReactNode]>([
  ["button", " ", () => <quelby-popup-button onClick={note} />],
  ["checkbox", " ", () => <CheckBox label="Tick" checked={false} onChange={note} />],
  ["radio button", "ArrowDown", () => <RadioButtons {...choice} />],
  ["selection", "ArrowDown", () => <SelectField {...choice} />],
  ["date", "ArrowUp", () => <TextField type="date" value="2026-12-29" onChange={note} />],
])("a %s that was scrolled out of sight leaves Space and arrows to the page", async (_, key, Control) => {
  const box = await show(<Control />);
  await press("Tab", key);
  expect(changes).toHaveLength(1);
  box.scrollTop = 1000;
  // End leads to the bottom, ArrowUp 40 back, and the sideways arrows nowhere. PageDown, ArrowDown
  // and Space are then held at the bottom, and PageUp goes back 0.875 of 400, which is 350 pixels.
  await press("End", "ArrowUp", "ArrowLeft", "ArrowRight", "PageDown", "ArrowDown", " ", "PageUp");
  const toEnd = () => box.scrollHeight - box.clientHeight - box.scrollTop;
  await expect.poll(toEnd).toBeCloseTo(0.875 * box.clientHeight, 0);
  expect(changes).toHaveLength(1);
});

test.each<[string, (box: Element) => unknown]>([
  [
    "the mouse",
    async (box) => {
      vi.spyOn(box, "scrollTo").mockImplementationOnce(() => {}); // its movement has only just begun
      // The goal of 1350 is noted although the page stays at 1000, so the wheel event has to make
      // it forgotten.
      await press("PageDown");
      box.dispatchEvent(new WheelEvent("wheel", { bubbles: true }));
    },
  ],
  [
    "a picture that comes later",
    async (box) => {
      await press("PageDown");
      // Once the goal is reached, its scroll event drops it.
      await expect.poll(() => box.scrollTop).toBe(1350);
      await settled();
    },
  ],
])("a key goes on from where %s has brought the page since the last one", async (_, before) => {
  const box = await show(<CheckBox label="Tick" checked={false} onChange={note} />);
  await press("Tab");
  box.scrollTop = 1000;
  await before(box);
  box.scrollTop = 2000;
  await press("ArrowDown");
  // 2000 and 40 for the arrow. With the old goal of 1350 still in force it would be 1390.
  await expect.poll(() => box.scrollTop).toBe(2040);
});

test("a text that is being written keeps these keys, and so does what lies over the page", async () => {
  const box = await show(
    <>
      <input />
      <quelby-modal>
        <button type="button" style={{ position: "absolute", bottom: 0 }} onClick={note}>
          Close
        </button>
      </quelby-modal>
    </>,
  );
  box.scrollTop = 1000;
  // Space still clicks the button, although the box behind it has been scrolled.
  await press("Tab", " ");
  expect(changes).toHaveLength(1);
  document.querySelector("quelby-modal")!.remove();
  const field = page.getByRole("textbox");
  await field.fill("ab");
  box.scrollTop = 1000;
  // The caret moves from behind the b to before it, and the space is typed there.
  await press("ArrowLeft", " ");
  await expect.element(field).toHaveValue("a b");
});

test("up and down change no number", async () => {
  await show(<TextField type="number" value="18" onChange={note} />);
  // The field is in sight here, so no box takes the keys, and the number stays only because their
  // default action is prevented.
  await press("Tab", "ArrowUp", "ArrowDown", "ArrowDown");
  expect(changes).toEqual([]);
});
