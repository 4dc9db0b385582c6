/*
 * Exercises sheet, dialog, dropdown, progress bar and warning in a real browser, because focus,
 * key presses and computed styles are what is being checked. Options is the small host that the
 * two sheet tests share: it owns the open state and offers a normal, a counted and a loading
 * button.
 */
import { useState } from "react";
import { expect, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { render } from "vitest-browser-react";
import { AppCore__ui__SelectMenu } from "../dropdown/select-menu.tsx";
import { UI_ActionButton } from "./action-button.tsx";
import { UI_ActionModal } from "./action-modal.tsx";
import { UI_DialogHost, UI_openDialog } from "./dialog.tsx";
import { AppCore__ui__ProgressBar } from "./progress-bar.tsx";
import { AppCore__ui__Warning } from "./warning.tsx";

function Options({ onDelete }: { onDelete: () => void }) {
  const [isOpen, setOpen] = useState(false);
  return (
    <>
      <button type="button" onClick={() => setOpen(true)}>
        Options
      </button>
      <UI_ActionModal
        isOpen={isOpen}
        onClose={() => setOpen(false)}
        actionButtons={[
          <UI_ActionButton key="edit" label="Edit" />,
          <UI_ActionButton key="delete" label="Delete" onClick={onDelete} />,
          <UI_ActionButton key="loading" label="Loading" isLoading onClick={onDelete} />,
        ]}
      />
    </>
  );
}

test("a sheet holds the focus, closes by Escape or beside it, and gives the focus back", async () => {
  const onDelete = vi.fn();
  const { container } = await render(<Options onDelete={onDelete} />);
  const sheet = container.querySelector<HTMLElement>(".UI_ActionModal_buttons")!;
  const overlay = container.querySelector<HTMLElement>(".UI_ActionModal_overlay")!;
  const button = (name: string) => page.getByRole("button", { name });
  // The closed sheet stays in the document, pushed down by a negative offset, so whether it is
  // open is read from its style and not from its presence.
  expect(sheet.style.bottom).toBe("-246px");

  await button("Options").click();
  expect(sheet.style.bottom).toBe("0px");
  (button("Options").element() as HTMLElement).focus(); // as when the Tab key leads out of the sheet
  expect(sheet.contains(document.activeElement)).toBe(true);
  await userEvent.tab();
  await expect.element(button("Edit")).toHaveFocus();
  await userEvent.tab();
  // The first Tab reached Edit and the second Delete, so Enter presses Delete and makes the one
  // call counted below.
  await userEvent.keyboard("{Enter}");
  // Loading carries the same onDelete as Delete. A count that is still 1 therefore shows that a
  // loading button swallows its click.
  (button("Loading").element() as HTMLElement).click();
  expect(onDelete).toHaveBeenCalledTimes(1);
  await userEvent.keyboard("{Escape}");
  expect(sheet.style.bottom).toBe("-246px");
  await expect.element(button("Options")).toHaveFocus();

  await button("Options").click();
  // The position counts from the overlay's top left corner, which the sheet at the bottom leaves
  // free.
  await userEvent.click(overlay, { position: { x: 5, y: 5 } });
  expect(sheet.style.bottom).toBe("-246px");
  // The offset changes at once, but the overlay may turn hidden later, hence the polling.
  await expect.poll(() => getComputedStyle(overlay).visibility).toBe("hidden");
});

test("one Escape closes only what lies on top", async () => {
  await render(
    <>
      <Options onDelete={() => {}} />
      <UI_DialogHost />
    </>,
  );
  // The layers are opened from the bottom up: sheet, dialog, then the list inside the dialog. The
  // Escapes below must close them in the reverse order, one at a time.
  await page.getByRole("button", { name: "Options" }).click();
  const fruit = ["Apple", "Banana"].map((label) => ({ label, value: label }));
  UI_openDialog({}, <AppCore__ui__SelectMenu options={fruit} language="en-GB" onChange={() => {}} />);
  const menu = page.getByRole("combobox");
  await menu.click();
  // Reads the page anew at each call. query() gives null once the dialog has taken the combobox
  // with it, and list then counts as closed instead of throwing.
  const open = () => ({
    list: menu.query()?.getAttribute("aria-expanded") === "true",
    dialog: document.querySelector("dialog")!.open,
    sheet: document.querySelector<HTMLElement>(".UI_ActionModal_buttons")!.style.bottom === "0px",
  });
  expect(open()).toEqual({ list: true, dialog: true, sheet: true });
  await userEvent.keyboard("{Escape}");
  expect(open()).toEqual({ list: false, dialog: true, sheet: true });
  await userEvent.keyboard("{Escape}");
  expect(open()).toEqual({ list: false, dialog: false, sheet: true });
  await userEvent.keyboard("{Escape}");
  expect(open()).toEqual({ list: false, dialog: false, sheet: false });
});

// 40 is passed on as it is, 100 is where the colour turns green, and 250 checks that the width
// stops at 100% while the bar stays green.
test.each([
  [40, "40%", "var(--primary-color)"],
  [100, "100%", "var(--green)"],
  [250, "100%", "var(--green)"],
])("a progress of %i fills %s in %s", async (percentComplete, width, backgroundColor) => {
  const { container } = await render(<AppCore__ui__ProgressBar percentComplete={percentComplete} />);
  const { style } = container.querySelector<HTMLElement>(".AppCore__ui__ProgressBar__completePart")!;
  expect(style).toMatchObject({ width, backgroundColor });
});

test("only a warning that can be cleared has a cross", async () => {
  const onClear = vi.fn();
  const { rerender } = await render(<AppCore__ui__Warning message="Careful" />);
  await expect.element(page.getByRole("button")).not.toBeInTheDocument();
  await rerender(<AppCore__ui__Warning message="Careful" onClear={onClear} />);
  await page.getByRole("button", { name: "Clear" }).click();
  expect(onClear).toHaveBeenCalledTimes(1);
});
