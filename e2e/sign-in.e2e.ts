/*
 * Runs a first sign-in for each demo workspace, from the privacy prompt to the person's home page.
 * It then compares the number of records on the device with the seed, and the person's first
 * requests with a fixed order.
 */
import type { Page } from "@playwright/test";
import { coffee } from "../workspace/demo/coffee/coffee.ts";
import { marina } from "../workspace/demo/marina/marina.ts";
import type { Seed } from "../workspace/workspace.ts";
import { expect, savePictures, test } from "./workspace.ts";

test.use({ env: { skipPrivacyPolicyPrompt: false } });

/**
 * The names go in as an argument because the function runs in the browser and cannot see the
 * test's variables. The counts come back in the order of `stores`.
 */
const countRecords = (page: Page, stores: string[]): Promise<number[]> =>
  page.evaluate((names) => Promise.all(names.map((name) => (window as any).MURE.db.count(name))), stores);

/** What the device keeps of the customer's records, under the names that it gives them. */
const downloaded = ({ units, unitTypes, procedures, forms, actionTypes }: Seed) => ({
  units,
  unit_types: unitTypes,
  campaigns: procedures,
  forms,
  activities_tasks: actionTypes,
});

for (const { seed, person, home } of [
  { seed: marina(), person: "Ben Okafor", home: "#/todo" },
  { seed: coffee(), person: "Grace Turner", home: "#/planner" },
]) {
  test(`${person} signs in to ${seed.name} for the first time`, async ({ page, openWorkspace }) => {
    const workspace = openWorkspace(seed);
    await page.goto("/");
    await page.getByRole("button", { name: "Accept" }).click();
    await page.getByRole("button", { name: person }).click();

    await page.waitForURL(`**/${home}`);
    await savePictures(page, `first-page-${seed.slug}`);
    const records = downloaded(seed);
    // Keys and values of one object share their order, so each count meets its own store. A list
    // that the seed lacks counts as 0.
    const counts = Object.values(records).map((list) => list?.length ?? 0);
    expect(await countRecords(page, Object.keys(records))).toEqual(counts);
    const calls = workspace.requests.filter((request) => request.person === person);
    expect(calls.map(({ operation }) => operation).slice(0, 3)).toEqual(["signOn.login", "user.get", "info"]);
  });
}
