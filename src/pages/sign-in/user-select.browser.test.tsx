/*
 * Checks which greeting the account selection shows, first on a device without known accounts and
 * then after one has been remembered. Both halves run in one test because the second depends on
 * the database that the first has found empty.
 */
import { beforeAll, expect, test } from "vitest";
import { page } from "vitest/browser";
import { render } from "vitest-browser-react";
import { ann, openDatabases } from "../../../test/signed-in-device.ts";
import { Auth_rememberRecentUser } from "../../domain/account/recent-users.ts";
import { Auth_UserSelect } from "./user-select.tsx";

// The recent users are read from and written to the device's databases, so these have to be open
// before the first render.
beforeAll(openDatabases);

test("who is not known here is welcomed, not welcomed back", async () => {
  const { rerender } = await render(<Auth_UserSelect key="first start" />);
  // Without "exact" the name would also match "Welcome back!", and the button below would match
  // "Sign in to a different account", so the wrong screen could pass.
  await expect.element(page.getByRole("heading", { name: "Welcome", exact: true })).toBeVisible();
  await expect.element(page.getByRole("button", { name: "Sign in", exact: true })).toBeVisible();
  await Auth_rememberRecentUser(ann);
  // The accounts are loaded on mount. A new key makes React discard the old component and mount
  // another, which reads the remembered user; a plain rerender would keep the earlier result.
  await rerender(<Auth_UserSelect key="later" />);
  await expect.element(page.getByRole("heading", { name: "Welcome back!" })).toBeVisible();
  await expect.element(page.getByRole("button", { name: "Ann Lee" })).toBeVisible();
  await expect.element(page.getByRole("button", { name: "Sign in to a different account" })).toBeVisible();
});
