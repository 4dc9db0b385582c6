/*
 * Checks in a real browser that declining the policy calls the caller back once and then leaves a
 * message on the page.
 */
import { expect, test, vi } from "vitest";
import { page } from "vitest/browser";
import { render } from "vitest-browser-react";
import { Plat_PrivacyPolicyPrompt } from "./privacy-policy-prompt.tsx";

test("who declines is told that the page can be closed, where it could not close itself", async () => {
  // The mock does nothing, so the page stays open just as it does where a browser refuses to close
  // it.
  const decline = vi.fn();
  await render(
    <Plat_PrivacyPolicyPrompt
      deps={{ language: "en-GB" }}
      onClickAccept={() => {}}
      onClickDecline={decline}
    />,
  );
  await page.getByRole("button", { name: "Decline" }).click();
  expect(decline).toHaveBeenCalledOnce();
  // This assertion is retried until the state change has been drawn. It matches a part of the
  // text, so the sentence before it may change.
  await expect.element(page.getByRole("status")).toHaveTextContent("You can close this page now.");
});
