/*
 * Types, pastes and composes into the number, text and datetime widgets in a real browser, and
 * checks what the fields show and which answers are written. stageWidget gives the widget together
 * with values(), the list of answers so far, so a list of one also proves that nothing half-typed
 * was written before. The faked setTimeout is never moved on, so no pause in typing ends by
 * itself; leave() takes the focus away to have the field write.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { cdp, userEvent } from "vitest/browser";
import { render } from "vitest-browser-react";
import type { DatetimeValue } from "../../engine/answer-model.ts";
import { answer } from "../../engine/test-flow.ts";
import { testElement } from "./test-elements.ts";
import { stageWidget } from "./test-stage.tsx";

// On a busy machine the time between two keys would count as a pause.
beforeEach(() => void vi.useFakeTimers({ toFake: ["setTimeout", "clearTimeout"] }));

const leave = () => (document.activeElement as HTMLElement).blur();

// An empty list means that nothing was written, because the text is blank, is no number or means
// the value from before: a comma put into 1250 gives 1,250, which is still 1250. A list with null
// is a cleared answer. The field must show 1e-7 in plain digits: a 2 typed after 0.0000001 gives
// 0.00000012, but after 1e-7 it would give 1e-72.
test.each([
  // answered before, keys, the answers, what the field shows when it is left
  ["number", null, "12.50", [12.5], "12.5"],
  ["number", null, "-0,05", [-0.05], "-0.05"],
  ["number", null, "12-", [], ""],
  ["number", null, "1,{Backspace}。250", [1.25], "1.25"],
  ["number", null, "1,250.50", [1250.5], "1250.5"],
  ["number", null, "1,000,000", [1_000_000], "1000000"],
  ["number", null, "0,125", [0.125], "0.125"],
  ["number", null, "1.250", [1.25], "1.25"],
  ["number", 8, "{ArrowLeft}1,250", [12_508], "12508"],
  ["number", 1250, "{Home}{ArrowRight},", [], "1250"],
  ["number", 12.125, ",", [], "12.125"],
  ["number", 7, "{Backspace}", [null], ""],
  ["number", 1e-7, "2", [1.2e-7], "0.00000012"],
  ["number", 1e-7, "", [], "0.0000001"],
  ["text-capture", null, "  ok ", ["ok"], "ok"],
  ["text-capture", null, "  ", [], ""],
  ["text-capture", "a", "{Backspace} ", [""], ""],
] as const)("%s with %j: the keys %j answer %j", async (type, before, keys, values, shown) => {
  const staged = { answer: before === null ? null : answer(type, type, before) };
  const stage = stageWidget(testElement(type), staged);
  await render(stage.widget);
  const element = testElement(type);
  await userEvent.tab();
  const field = document.activeElement as HTMLInputElement;
  expect(field.closest("[role=group]")?.textContent).toContain(element.label);
  await userEvent.keyboard(`{End}${keys}`);
  leave();
  await expect.poll(() => field.value).toBe(shown);
  expect(stage.values()).toEqual(values);
});

// Words and units around a number are dropped, but a range, fraction, time or code gives null: an
// empty field and no answer. A comma before three digits groups them, so 1,000 is 1000; before one
// digit it marks decimals, so 12,5 is 12.5.
test.each([
  ["12,5", 12.5],
  ["€ 12 500,75 net", 12_500.75],
  ["1,000", 1000],
  ["1.000.000", 1_000_000],
  ["1'250", 1250],
  ["5 m2", 5],
  ["1.5 m²", 1.5],
  ["−3.5", -3.5],
  ["approx. 12", 12],
  ["1.5。", 1.5],
  ["1/2", null],
  ["1½", null],
  ["10:30", null],
  ["2-3 m", null],
  ["P-3", null],
])("a number that is pasted as %s is %s", async (written, number) => {
  const stage = stageWidget(testElement("number"));
  // The plain input stands first, so querySelector finds it and Tab leads from it to the number
  // field.
  await render([<input key="note" defaultValue={written} />, <div key="answer">{stage.widget}</div>]);
  document.querySelector("input")!.select();
  await userEvent.copy();
  await userEvent.tab();
  const field = document.activeElement as HTMLInputElement;
  await userEvent.paste();
  leave();
  await expect.poll(() => [field.value, ...stage.values()]).toEqual(number ? [`${number}`, number] : [""]);
});

test.each([
  // keys, then a composed text, and what both are together
  ["7{Backspace}", "1,5", 1.5],
  ["7", ",5", 7.5],
  ["8{ArrowLeft}", "1,250", 12_508],
  ["2", "5 m2", 25],
  ["8{ArrowLeft}", ",", 0.8],
  ["7{Backspace}", "1。5", 1.5],
])("after the keys %j a keyboard composes %j: that is %s", async (keys, text, number) => {
  // A composition ends in two ways, and both must give the same single answer: the keyboard hands
  // the text over, or the field loses focus while the text is still being composed.
  for (const isHandedOver of [true, false]) {
    const stage = stageWidget(testElement("number"));
    const { unmount } = await render(stage.widget);
    await userEvent.tab();
    await userEvent.keyboard(keys);
    for (let end = 1; end <= text.length; end++) {
      const composed = { text: text.slice(0, end), selectionStart: end, selectionEnd: end };
      await cdp().send("Input.imeSetComposition", composed);
    }
    if (isHandedOver) await cdp().send("Input.insertText", { text });
    leave();
    await expect.poll(stage.values).toEqual([number]);
    await unmount();
  }
});

test("a text that is being typed is written when its element goes away", async () => {
  const stage = stageWidget(testElement("text-capture"));
  const { unmount } = await render(stage.widget);
  await userEvent.tab();
  await userEvent.keyboard("ok");
  // The pause that could write the text never ends here, so the answer below comes from the
  // unmount.
  expect(stage.values()).toEqual([]);
  await unmount();
  expect(stage.values()).toEqual(["ok"]);
});

test("whoever scrolls over a number leaves it as it is", async () => {
  await render(stageWidget(testElement("number"), { answer: answer("number", "number", 7) }).widget);
  await userEvent.tab();
  const field = document.activeElement as HTMLInputElement;
  const scrolled = new Promise((resolve) => field.addEventListener("wheel", resolve, { once: true }));
  await userEvent.wheel(field, { delta: { y: 100 } });
  await scrolled;
  // The browser acts on the wheel after the listeners have run, so the value is read one frame
  // later.
  await new Promise(requestAnimationFrame);
  expect(field.value).toBe("7");
});

const setZone = (timezoneId: string) => cdp().send("Emulation.setTimezoneOverride", { timezoneId });

afterEach(async () => {
  vi.useRealTimers();
  await setZone("");
});

async function showMoment(value: DatetimeValue | null, fields = {}) {
  const element = testElement("datetime", fields);
  const stage = stageWidget(element, { answer: value && answer(element.id, "datetime", value) });
  const { container, unmount } = await render(stage.widget);
  const inputs = [...container.querySelectorAll("input")];
  return { stage, inputs, unmount, texts: () => inputs.map((input) => `${input.type} ${input.value}`) };
}

const hour = 3_600_000;
/**
 * The offset is UTC minus local time: Berlin is one hour ahead in winter, so it has -3,600,000,
 * and -7,200,000 in summer.
 */
const winter = { timezoneOffsetInMs: -hour, timezone: "Europe/Berlin" };
const summer = { ...winter, timezoneOffsetInMs: -2 * hour };
const startDay = { day: 15, month: 1, year: 2024 };
const eleven = { hour: 11, minute: 0 };
const atStart: DatetimeValue = { type: "datetime", date: startDay, time: eleven, ...winter };

test("a moment in summer, typed key by key in a report that began in winter, means what it says", async () => {
  await setZone("Europe/Berlin");
  const { stage, inputs, texts, unmount } = await showMoment(atStart);
  const [date, time] = inputs;
  expect(texts()).toEqual(["date 2024-01-15", "time 11:00"]);
  date!.focus();
  // Day and month are both 10, so it does not matter which of them the field takes first.
  await userEvent.keyboard("10102024");
  time!.focus();
  await userEvent.keyboard("1000A");
  leave();
  const october = { day: 10, month: 10, year: 2024 };
  const typed = { type: "datetime", date: october, time: { hour: 10, minute: 0 }, ...summer };
  // One answer for each field: the first joins the new date to the old time and already has the
  // summer offset. Years that stand there halfway, such as 0002, must not be written.
  expect(stage.values()).toEqual([{ ...typed, time: eleven }, typed]);
  await unmount();
  expect((await showMoment(typed as DatetimeValue)).texts()).toEqual(["date 2024-10-10", "time 10:00"]);
});

// A value with an offset shows in the browser's zone: 11:00 at offset 0 is 12:00 in Berlin's
// winter. Without an offset the time shows as it stands.
test.each<[string, string[], DatetimeValue | null, object?]>([
  ["only a date", ["date 2024-01-15"], { type: "date", date: startDay, ...winter }],
  ["only a time", ["time 11:00"], { type: "time", time: eleven, ...winter }],
  ["another zone", ["date 2024-01-15", "time 12:00"], { ...atStart, timezoneOffsetInMs: 0 }],
  ["no zone", ["date 2024-01-15", "time 11:00"], { type: "datetime", date: startDay, time: eleven }],
  ["nothing", ["date "], null, { selectType: "date" }],
])("a value with %s shows as %j", async (_, texts, value, fields) => {
  await setZone("Europe/Berlin");
  expect((await showMoment(value, fields)).texts()).toEqual(texts);
});

test("an emptied field takes the date of the report's start", async () => {
  await setZone("Europe/Berlin");
  const { stage, inputs } = await showMoment({ ...atStart, date: { day: 3, month: 2, year: 2024 } });
  await userEvent.fill(inputs[0]!, "");
  leave();
  expect(stage.values()).toEqual([atStart]);
});

test("a year of two digits is the one that people mean", async () => {
  const { stage, inputs, texts } = await showMoment(atStart);
  // The keys are month, day and year, so 030527 is 5 March 2027.
  for (const [keys, year] of [
    ["030527", 2027],
    ["030598", 1998],
  ] as const) {
    inputs[0]!.focus();
    await userEvent.keyboard(keys);
    leave();
    await expect.poll(() => texts()[0]).toBe(`date ${year}-03-05`);
    expect(stage.values().at(-1)).toMatchObject({ date: { day: 5, month: 3, year } });
  }
});
