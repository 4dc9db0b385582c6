/*
 * Checks when a second tap on a button counts, if it comes right after the action of the first has
 * ended. Each row ends the action differently, and the number of runs tells whether the second tap
 * was let through.
 */
import { useState } from "react";
import { expect, test, vi } from "vitest";
import { page } from "vitest/browser";
import { render } from "vitest-browser-react";
import { hashHistory } from "../router/history.ts";
import { Rout_back, Rout_push } from "../router/navigate.ts";
import { useOneRun } from "./use-one-run.ts";

type Props = { act: (close: () => void) => Promise<void> };

function Form({ act }: Props) {
  const [isOpen, setIsOpen] = useState(true);
  const save = useOneRun(() => act(() => setIsOpen(false)));
  // The hook passes a failure on, so without the catch the failing row would leave an unhandled
  // rejection.
  return isOpen && <button type="button" aria-label="Save" onClick={() => save().catch(() => {})} />;
}

const fail = () => {
  throw new Error("The device is full");
};

test.each([
  ["counts where the button stays", () => {}, 2],
  ["counts when the action has failed", fail, 2],
  ["is ignored where the button is about to go", (close: () => void) => close(), 1],
  ["is ignored where its page is about to go", Rout_back, 1],
])("a tap as soon as the action has ended %s", async (_, end, runs) => {
  const stop = hashHistory.listen(() => {});
  // Two pages are pushed so that `Rout_back` has an earlier one to go to.
  for (const path of ["/todo", "/search"]) Rout_push(path);
  const act = vi.fn<Props["act"]>(async (close) => {
    await new Promise((resolve) => setTimeout(resolve));
    end(close);
  });
  await render(<Form act={act} />);
  // The element itself is kept, as the second tap must go to this very button even if it has left
  // the page.
  const save = page.getByRole("button", { name: "Save" }).element() as HTMLElement;
  save.click();
  await act.mock.results[0]!.value.catch(() => {});
  save.click();
  expect(act).toHaveBeenCalledTimes(runs);
  stop();
});
