/*
 * Checks in a browser what Back and Confirm hand over, and how a kept text that arrives late is
 * joined with what was typed meanwhile.
 */
import { expect, test, vi } from "vitest";
import { page } from "vitest/browser";
import { render } from "vitest-browser-react";
import { Util_asyncNoop } from "../../base/util/async.ts";
import { Acti_AddNote } from "./add-note.tsx";

test("a note is confirmed as it was typed, unless it is empty", async () => {
  const begun = { read: async () => undefined, keep: Util_asyncNoop, forget: Util_asyncNoop };
  const calls = { begun, onBack: vi.fn(), onSubmit: vi.fn() };
  await render(<Acti_AddNote title="Add note" value="Ring twice" {...calls} />);
  const text = page.getByRole("textbox", { name: "Add note" });
  await expect.element(text).toHaveValue("Ring twice");
  await text.fill("");
  await page.getByRole("button", { name: "Back" }).click();
  // Empty text does not count as unsaved, so Back hands it over at once.
  expect(calls.onBack).toHaveBeenCalledExactlyOnceWith("");
  await page.getByRole("button", { name: "Confirm" }).click();
  await expect.element(page.getByText("Please enter a value")).toBeVisible();
  await page.getByRole("button", { name: "Ok" }).click();
  // A single space is not empty: the text is not trimmed, and Confirm passes it on unchanged.
  await text.fill(" ");
  await page.getByRole("button", { name: "Confirm" }).click();
  expect(calls.onSubmit).toHaveBeenCalledExactlyOnceWith(" ");
});

test("who types before a slow phone has found what they had begun loses neither", async () => {
  // Assigned inside the Promise constructor, which runs its callback at once, so it is set before
  // it is used below.
  let find!: (text: string) => void;
  const found = new Promise<string>((resolve) => {
    find = resolve;
  });
  const begun = { read: () => found, keep: Util_asyncNoop, forget: Util_asyncNoop };
  await render(<Acti_AddNote title="Add note" begun={begun} onBack={vi.fn()} onSubmit={vi.fn()} />);
  const text = page.getByRole("textbox", { name: "Add note" });
  await text.fill("Gate is open");
  // The read ends only after the typing. The kept text goes first and the typed text follows on a
  // new line.
  find("Ring twice");
  await expect.element(text).toHaveValue("Ring twice\nGate is open");
});
