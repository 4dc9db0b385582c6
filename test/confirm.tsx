/*
 * Presses a named button in a dialog, through a dialog host that is mounted just for this.
 */
import { page } from "vitest/browser";
import { render } from "vitest-browser-react";
import { UI_DialogHost } from "../src/app-core/ui/dialog.tsx";
import { Shared_registerElements } from "../src/shared/register.ts";

/** Answers the question that a press has brought up. */
export async function confirm(answer = "Confirm"): Promise<void> {
  Shared_registerElements();
  const host = await render(<UI_DialogHost />);
  await page.getByRole("dialog").getByRole("button", { name: answer }).click();
  // Otherwise each call would leave another host on the page.
  await host.unmount();
}
