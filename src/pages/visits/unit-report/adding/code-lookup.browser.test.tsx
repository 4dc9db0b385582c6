/*
 * Checks the buttons that a unit type's lookup options give, and runs the code dialog from the
 * keyboard through to a failed search.
 */
import { expect, test } from "vitest";
import { page, userEvent } from "vitest/browser";
import { render } from "vitest-browser-react";
import { UI_DialogHost } from "../../../../app-core/ui/dialog.tsx";
import { sectionOf } from "../../../../domain/visits/unit-report/test-report.ts";
import { Rpts_addUnitButtons } from "./add-unit-buttons.tsx";

test("a code is typed and confirmed from the keyboard, and forgotten", async () => {
  // One of the three types, "smell", has no button in the list expected below.
  const lookup = ["code-lookup", "smell", "barcode"].map((type) => ({
    type,
    target: "data",
    keyName: "code",
  }));
  const unitType = { id: 1, name: "Fridge", parents: [], options: { lookup } };
  await render(
    <>
      {Rpts_addUnitButtons(sectionOf({ name: "sku_4", unitListId: 4 }), unitType)}
      <UI_DialogHost />
    </>,
  );
  const texts = page
    .getByRole("button")
    .elements()
    .map(({ textContent }) => textContent);
  expect(texts).toEqual(["Add", "Code Lookup", "Scan Barcode"]);
  const ask = () => page.getByRole("button", { name: "Code Lookup" }).click();
  await ask();
  // Nothing clicks the field first, so the dialog itself must put the focus there, and Enter must
  // confirm it.
  await userEvent.keyboard("77{Enter}");
  await expect.element(page.getByText("We could not find a match")).toBeVisible();
  await page.getByRole("button", { name: "Ok", exact: true }).click();
  // The second dialog must open empty, without the 77 of the failed search.
  await ask();
  await expect.element(page.getByRole("textbox")).toHaveValue("");
});
