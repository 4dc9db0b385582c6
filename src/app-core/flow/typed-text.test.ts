/*
 * Runs `TypedText` on fake timers against a field whose writes the test settles by hand.
 * `numberField` collects each written value, and its `answer` settles the oldest open write as
 * kept or refused. So a test can type, leave or come back while a write is still under way.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { TypedText } from "./typed-text.ts";

// With a fake clock the typing pause passes only when a test advances it.
beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

/** A field over a report that takes each value at once, and says later whether it could be kept. */
function numberField(value: number | null = null) {
  const written: (number | null)[] = [];
  const answers: ((isKept: boolean) => void)[] = [];
  const typed = new TypedText<number | null>(
    {
      value,
      toText: String,
      // `Number("")` would be 0, so an emptied field is turned into null explicitly.
      toValue: (text) => (text === "" ? null : Number(text)),
      write(next) {
        // Remembered so that a refusal can put the report's value back.
        const before = this.value;
        this.value = next;
        written.push(next);
        return new Promise((resolve) =>
          answers.push((isKept) => {
            if (!isKept) this.value = before;
            resolve(isKept);
          }),
        );
      },
    },
    () => {},
  );
  const answer = async (isKept: boolean) => {
    answers.shift()!(isKept);
    // Advancing by nothing still lets pending promise callbacks run, so the assertions that follow
    // see the outcome of the write.
    await vi.advanceTimersByTimeAsync(0);
  };
  return { typed, written, answer };
}

test("writes once the typing pauses, and again only what is new", async () => {
  const { typed, written, answer } = numberField();
  typed.enter();
  typed.type("1");
  // One millisecond short of the pause. The next keystroke restarts the wait, so "1" is never
  // written by itself.
  vi.advanceTimersByTime(499);
  typed.type("12");
  vi.advanceTimersByTime(499);
  expect(written).toEqual([]);
  vi.advanceTimersByTime(1);
  expect(written).toEqual([12]);
  await answer(true);
  // Stands for 12, which the report already holds, so leaving writes nothing and the field shows
  // the stored text again.
  typed.type("12.0");
  await typed.leave();
  expect([written, typed.text]).toEqual([[12], null]);
  typed.type("");
  void typed.leave();
  expect(written).toEqual([12, null]);
});

test("a field that is only visited writes nothing, also when a colleague answers meanwhile", async () => {
  const { typed, written } = numberField(5);
  typed.enter();
  typed.field.value = 7;
  await typed.leave();
  expect([written, typed.text]).toEqual([[], null]);
});

test("what is typed after coming back stays when the write of the first visit ends", async () => {
  const { typed, written, answer } = numberField();
  typed.type("1");
  void typed.leave();
  // The field has the focus again when the first write ends, which is why its text is not cleared.
  typed.enter();
  await answer(true);
  expect(typed.text).toBe("1");
  typed.type("12");
  void typed.write();
  expect([written, typed.text]).toEqual([[1, 12], "12"]);
});

test("a text that could not be kept stays, and is written again when the field is left or goes away", async () => {
  const { typed, written, answer } = numberField();
  typed.type("3");
  vi.advanceTimersByTime(500);
  void typed.leave(); // waits for the write that is under way
  expect(written).toEqual([3]);
  await answer(false);
  expect(typed.text).toBe("3");
  typed.enter();
  void typed.leave();
  await answer(false);
  // Each refusal marks the text as unwritten again, so this call sends the 3 for the third time
  // without any new typing.
  void typed.write();
  await answer(true);
  expect(written).toEqual([3, 3, 3]);
});

test("who puts the old text back after a refusal has it written: the page would still send the refused one", async () => {
  const { typed, written, answer } = numberField(1);
  typed.type("2");
  void typed.write();
  await answer(false);
  // The report is back at 1, but the refused 2 is what the new value is compared with as well, so
  // 1 counts as new. Once it is kept, the same text typed again is not written.
  typed.type("1");
  void typed.leave();
  await answer(true);
  expect([written, typed.text]).toEqual([[2, 1], null]);
  typed.type("1");
  void typed.leave();
  expect(written).toEqual([2, 1]);
});

test("a refused text that Done has written is not written again behind the end when its field goes away", async () => {
  const { typed, written, answer } = numberField(1);
  typed.type("2");
  void typed.leave();
  await answer(false);
  // The report now holds the refused value itself, so the text differs from neither and `write`
  // sends nothing.
  typed.field.value = 2;
  void typed.write();
  expect(written).toEqual([2]);
});
