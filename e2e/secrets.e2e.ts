/*
 * Gathers what the page writes to the console, and the app's stored log records, while people sign
 * in, pings fail and links open the app, then searches both for tokens and passwords. The console
 * is wrapped before the first page load, so that the start-up is heard too.
 */
import { inApp } from "./running-app.ts";
import { expect, signIn, test } from "./workspace.ts";

test("no line and no log record tells a token or a password", async ({ page, openWorkspace }) => {
  const workspace = openWorkspace({
    people: [
      { id: 1, name: "Ann Lee" },
      { id: 2, name: "Ben Okafor", email: "ben@lakeside.example", password: "hunter2" },
    ],
  });
  const lines: string[] = [];
  await page.exposeFunction("noteLine", (line: string) => lines.push(line));
  await page.addInitScript(() => {
    // An error's message and stack are not enumerable: plain JSON would drop them, and a token in
    // them would go unseen.
    const asText = (_key: string, value: unknown) =>
      value instanceof Error ? { ...value, message: value.message, stack: value.stack } : value;
    for (const method of ["log", "info", "warn", "error", "debug"] as const) {
      console[method] = (...args: unknown[]) => void (window as any).noteLine(JSON.stringify(args, asText));
    }
  });

  await signIn(page, workspace, "Ann Lee");
  workspace.answerNext("ping", { status: 500, message: "Out of order" });
  workspace.answerNext("ping", { answer: "broken" });
  await inApp(page, async ({ isOnline }) => {
    await isOnline();
    await isOnline();
    const redirect =
      "relayState=login&token=FOREIGN&customerId=7&customerName=n&customerSlug=s&serverURL=evil";
    await (window as any).handleOpenURL(`quelby://callback?${redirect}`);
  });
  const records = await inApp(page, ({ main }) => main.logs().toArray());
  expect(records.length).toBeGreaterThan(0);

  await page.evaluate(() => {
    void (window as any).handleOpenURL("quelby://login?email=ben@lakeside.example&password=hunter2");
  });
  // Ann's session is complete already, so the status alone would end this wait too early; the name
  // shows that Ben has taken over.
  await page.waitForFunction(() => {
    const { auth, user } = (window as any).DS_getData?.() ?? {};
    return auth?.status === "complete" && user.name === "Ben Okafor";
  });

  const secrets = [...workspace.sessions.keys(), "FOREIGN", "hunter2"];
  const told = [...lines, JSON.stringify(records)].filter((line) =>
    secrets.some((secret) => line.includes(secret)),
  );
  // Without this, a broken capture would pass with an empty list.
  expect(lines.length).toBeGreaterThan(20);
  expect(told).toEqual([]);
});
