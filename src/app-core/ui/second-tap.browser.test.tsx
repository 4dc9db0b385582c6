/*
 * Taps a control in a real browser, taps the same place again, and checks that nothing which has
 * moved there answers. `show` draws a part above rows that take taps, and the small components are
 * parts that shift, shrink or vanish once tapped. Rows, chips and answers report to the shared
 * `tapped`, while the other parts show a wrong tap through the page's text. The last test replaces
 * frames and, in one case, the clock, to act out a busy phone.
 */
import { type ReactNode, useState } from "react";
import { beforeAll, beforeEach, expect, onTestFinished, test, vi } from "vitest";
import { page } from "vitest/browser";
import { render } from "vitest-browser-react";
import { settled } from "../../../test/settled.ts";
import { clickAgain, pressAgain, tapAgain } from "../../../test/tap-again.ts";
import { Dialog } from "../controls/dialog.tsx";
import { SuggestField } from "../controls/suggest-field.tsx";
import { AppCore__ui__SearchableDropdown } from "../dropdown/searchable-dropdown.tsx";
import { AppCore__ui__SelectMenu } from "../dropdown/select-menu.tsx";
import { AppCore__ui__SelectedOption } from "../dropdown/selected-option.tsx";
import { AppCore__flow__ExecutionElement } from "../flow/execution-element.tsx";
import { Flow_ValidationMessages } from "../flow/validation-messages.tsx";
import { UI_catchSecondTaps } from "./second-tap.ts";
import { AppCore__ui__Warning } from "./warning.tsx";
import "../../../test/styled-page.ts";

// The listeners sit on the window and are added once, so the tap they remember passes from one
// test to the next unless a key press ends it.
beforeAll(UI_catchSecondTaps);

const tapped: string[] = [];
beforeEach(() => {
  // Emptied in place, since the click handlers push to this very array.
  tapped.splice(0);
  dispatchEvent(new KeyboardEvent("keydown")); // no tap is the second of one before
});

/** Something to scroll, in which every place below the given part takes taps. The part begins at its lower end. */
async function show(part: ReactNode) {
  // Sixty rows of 30 pixels make 1800, far more than the box's 500, so it scrolls. The part starts
  // at 440, which leaves 60 pixels of it in sight.
  const rows = Array.from({ length: 60 }, (_, at) => `Answer ${at + 1}`);
  await render(
    <div data-testid="box" style={{ height: 500, overflowY: "auto" }}>
      <div style={{ height: 440 }} />
      {part}
      {rows.map((name) => (
        <button
          key={name}
          type="button"
          style={{ display: "block", width: "100%", height: 30 }}
          onClick={() => tapped.push(name)}
        >
          {name}
        </button>
      ))}
    </div>,
  );
  await settled();
}

const fruit = Array.from("ABCDEFGHIJ", (letter) => `Fruit ${letter}`);
/**
 * The last match is taken, for a text may stand on the page more than once.
 */
const tapOn = (name: string) => page.getByText(name, { exact: true }).last().click();

function Dropdown() {
  const [selectedValue, onChange] = useState<string | null>(null);
  const options = fruit.map((label) => ({ id: label, label }));
  return <AppCore__ui__SearchableDropdown {...{ options, selectedValue, onChange }} language="en-GB" />;
}

function Menu() {
  const [selectedValue, onChange] = useState<string>();
  const options = fruit.map((label) => ({ value: label, label }));
  return <AppCore__ui__SelectMenu {...{ options, selectedValue, onChange }} language="en-GB" />;
}

function Suggestions() {
  const [value, onChange] = useState("");
  return (
    <SuggestField
      {...{ value, onChange }}
      label="Fruit"
      suggestions={fruit}
      onPick={onChange}
      onConfirm={() => {}}
    />
  );
}

/**
 * Removing a chip moves those after it up: once Fruit A has gone, the remove button of Fruit B
 * lies under the finger.
 */
function Chips() {
  const [chosen, choose] = useState(fruit);
  return chosen.map((name) => (
    <AppCore__ui__SelectedOption
      key={name}
      label={name}
      onRemove={() => {
        tapped.push(`Remove ${name}`);
        choose(chosen.filter((other) => other !== name));
      }}
    />
  ));
}

const ChipsInDialog = () => (
  <Dialog open>
    <Chips />
  </Dialog>
);

/**
 * Once cleared it draws nothing, and the rows below move up to where its button was.
 */
function Notice() {
  const [isShown, setIsShown] = useState(true);
  return isShown && <AppCore__ui__Warning message="There is no fruit" onClear={() => setIsShown(false)} />;
}

/**
 * A pick empties the messages, so the answers may move up. Picking the same answer again clears it
 * and brings both messages back, which pushes the answers down.
 */
function Question() {
  const [picked, pick] = useState<string>();
  const validationMessages = picked ? [] : ["Must provide an answer", "Must select 2 options"];
  return (
    <AppCore__flow__ExecutionElement
      deps={{ language: "en-GB", locale: "en-GB" }}
      elementId="fruit"
      validationMessages={validationMessages}
    >
      <Flow_ValidationMessages validationMessages={validationMessages} />
      {fruit.map((name) => (
        <button
          key={name}
          type="button"
          onClick={() => {
            tapped.push(name);
            pick(name === picked ? undefined : name);
          }}
        >
          {name}
        </button>
      ))}
    </AppCore__flow__ExecutionElement>
  );
}

// Each row gives a name, a part, the taps in order, and what `tapped` holds after one further tap.
// For "Answer 2" below an open list that is a single entry, although the list no longer holds the
// place.
test.each<[string, () => ReactNode, string[], string[]]>([
  ["opens a list", Dropdown, ["Search here or select an option"], []],
  ["picks from a list", Dropdown, ["Search here or select an option", "Fruit C"], []],
  ["taps below an open list", Dropdown, ["Search here or select an option", "Answer 2"], ["Answer 2"]],
  ["picks from a menu", Menu, ["Please select an option", "Fruit B"], []],
  ["takes a suggestion", Suggestions, ["Fruit C"], []],
  ["takes a choice back", Chips, ["Remove Fruit A"], ["Remove Fruit A"]],
  ["takes a choice back in a dialog", ChipsInDialog, ["Remove Fruit A"], ["Remove Fruit A"]],
  ["clears a warning", Notice, ["Clear"], []],
  ["answers a question that had messages", Question, ["Fruit C"], ["Fruit C"]],
  ["takes an answer back that was required", Question, ["Fruit C", "Fruit C"], ["Fruit C", "Fruit C"]],
])("the second of two taps answers nothing else for whoever %s", async (_, Part, taps, heard) => {
  await show(<Part />);
  // The field is found by its role, so this click cannot be one of `taps`, which are found by text
  // or button name.
  if (Part === Suggestions) await page.getByRole("combobox").click();
  for (const name of taps) {
    if (/^(Remove|Clear)/.test(name)) await page.getByRole("button", { name }).click();
    else await tapOn(name);
  }
  await settled();
  // Layout and text must be final before the second tap. Only transitions are finished, because
  // `finish` throws on an animation that runs for ever.
  for (const animation of document.getAnimations()) {
    if (animation instanceof CSSTransition) animation.finish(); // a menu closes slowly
  }
  // Taken after the first taps: an option picked by mistake would leave `tapped` empty and show
  // only here.
  const shown = document.body.textContent;
  tapAgain();
  await settled();
  expect(tapped).toEqual(heard);
  expect(document.body.textContent).toBe(shown);
});

// The number is the time between the taps. 200 is within the pause of 350, but "Answer 1" has not
// moved, so no patch is laid. After 60,000 the first tap has run out, its patch is removed, and
// Fruit B's button answers.
test.each([
  ["a quick second tap reaches a control that stayed", "Answer 1", 200, "Answer 1"],
  ["a later tap is meant for what is there then", "Remove Fruit A", 60_000, "Remove Fruit B"],
])("%s", async (_, first, after, second) => {
  await show(<Chips />);
  await page.getByRole("button", { name: first, exact: true }).click();
  await settled();
  tapAgain(after);
  expect(tapped).toEqual([first, second]);
});

/**
 * Sets the clock five seconds on and runs the latest frame callback by hand, so a click must have
 * asked for a frame before. The watch does not end here, although 5000 is more than its 1000: its
 * end is counted from the first frame.
 */
function drawAfterSeconds() {
  const late = performance.now() + 5000;
  vi.spyOn(performance, "now").mockReturnValue(late);
  vi.mocked(requestAnimationFrame).mock.lastCall![0](late);
}

// In the first row the second press comes while the control is still unknown, and the same tap is
// kept. In the second row the press comes after the click and a late frame.
test.each([
  ["both taps come before the first is answered", [pressAgain, clickAgain]],
  ["the first tap keeps it busy for seconds", [clickAgain, drawAfterSeconds, pressAgain]],
])("on a slow phone the second of two taps answers nothing else when %s", async (_, steps) => {
  await show(<Chips />);
  // Frames are asked for but do not come, so a look at the place has to be set off by something
  // else.
  vi.spyOn(window, "requestAnimationFrame").mockReturnValue(0);
  onTestFinished(() => void vi.restoreAllMocks());
  // Measured while the chip is still there. A press made by script brings no click of its own, so
  // the steps decide when the clicks come.
  const { x, y } = page.getByRole("button", { name: "Remove Fruit A" }).element().getBoundingClientRect();
  dispatchEvent(new PointerEvent("pointerdown", { clientX: x + 9, clientY: y + 9 }));
  for (const take of steps) take();
  await null; // no frame is drawn before the next click
  // With no frame to do it, this is what makes `look` find the other chip there and lay the patch
  // before the click.
  dispatchEvent(new MouseEvent("mousemove"));
  clickAgain();
  expect(tapped).toEqual(["Remove Fruit A"]);
});
