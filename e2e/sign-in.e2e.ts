import type { Page } from "@playwright/test";
import { coffee } from "../workspace/demo/coffee/coffee.ts";
import { marina } from "../workspace/demo/marina/marina.ts";
import { expect, savePictures, test } from "./workspace.ts";

test.use({ env: { skipPrivacyPolicyPrompt: false } });

const countRecords = (page: Page, stores: string[]): Promise<number[]> =>
  page.evaluate((names) => Promise.all(names.map((name) => (window as any).MURE.db.count(name))), stores);

for (const { seed, person, home, records } of [
  {
    seed: marina(),
    person: "Ben Okafor",
    home: "#/todo",
    records: { units: 22, unit_types: 7, campaigns: 3, locations: 1 },
  },
  {
    seed: coffee(),
    person: "Grace Turner",
    home: "#/planner",
    records: { units: 20, forms: 2, activities_tasks: 7, campaigns: 3, locations: 12, calendar_events: 2 },
  },
]) {
  test(`${person} signs in to ${seed.name} for the first time`, async ({ page, openWorkspace }) => {
    const workspace = openWorkspace(seed);
    await page.goto("/");
    await page.getByRole("button", { name: "Accept" }).click();
    await page.getByRole("button", { name: person }).click();

    await page.waitForURL(`**/${home}`);
    await savePictures(page, `first-page-${seed.slug}`);
    expect(await countRecords(page, Object.keys(records))).toEqual(Object.values(records));
    const calls = workspace.requests.filter((request) => request.person === person);
    expect(calls.map(({ operation }) => operation).slice(0, 3)).toEqual(["signOn.login", "user.get", "info"]);
  });
}
