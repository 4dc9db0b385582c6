import type { Page } from "@playwright/test";
import type { Workspace } from "../workspace/workspace.ts";
import { signIn } from "./workspace.ts";

export const people = [{ id: 1, name: "Ann Lee", language: "en-GB" }];

/** Signs in to send files, with a clock that the test can put forward. */
export async function openApp(page: Page, workspace: Workspace): Promise<void> {
  await page.clock.install();
  await signIn(page, workspace, "Ann Lee");
}
