import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { render } from "vitest-browser-react";
import { DS_setData } from "../../shell/store/data-store.ts";
import { UI_nextSnackbar, UI_SnackbarHost, UI_showSnackbar } from "./snackbar.tsx";

beforeEach(() => void vi.useFakeTimers({ toFake: ["setTimeout", "clearTimeout"] }));
afterEach(() => void vi.useRealTimers());

async function wait(milliseconds: number): Promise<void> {
  await vi.advanceTimersByTimeAsync(milliseconds);
  await new Promise(requestAnimationFrame); // the screen follows the store
}

const shown = () => {
  const bar = document.querySelector(".Snackbar")!;
  return bar.matches(":popover-open") ? bar.textContent : null;
};

test("messages take their turns, and a second wish to close takes none away", async () => {
  await render(<UI_SnackbarHost />);
  for (const message of ["A", "B", "C"]) UI_showSnackbar(message);
  await wait(0);

  const seen: [at: number, message: string | null][] = [[0, shown()]];
  for (let now = 100; now <= 7500; now += 100) {
    await wait(100);
    if (now === 2200) UI_nextSnackbar();
    if (shown() !== seen.at(-1)![1]) seen.push([now, shown()]);
  }
  expect(seen).toEqual([
    [0, "A"],
    [2000, null],
    [2500, "B"],
    [4500, null],
    [5000, "C"],
    [7000, null],
  ]);
});

test("a message that comes after a logout emptied the list is kept", async () => {
  await render(<UI_SnackbarHost />);
  UI_showSnackbar("before");
  await wait(0);
  await wait(2100);
  DS_setData("CleanseDataCleared", () => ({ snackbarMessages: [], snackbarIsSwitching: false }));
  UI_showSnackbar("after");
  await wait(1000);
  expect(shown()).toBe("after");
});
