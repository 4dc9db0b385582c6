import type { Page } from "@playwright/test";
import { waitForStatus } from "./running-app.ts";

type Account = { email: string; password?: string };

/** Fills in the sign-on server's page, once it is there, and sends it. */
export async function enterAccount(page: Page, { email, password = "" }: Account): Promise<void> {
  await page.waitForURL("**/auth/login?**");
  await page.getByLabel("E-mail address").fill(email);
  await page.getByLabel("Password").fill(password);
  await page.getByRole("button", { name: "Sign in", exact: true }).click();
}

export async function signInByHand(page: Page, account: Account): Promise<void> {
  await enterAccount(page, account);
  await waitForStatus(page, "complete");
}
