/*
 * Points are earned offline, looked up after a restart and then sent, with one answer of the
 * server lost on the way. The device's total and the server's are compared at the end, so an award
 * that is repeated must not count twice.
 */
import { inApp, openPath, startAgain, sync } from "./running-app.ts";
import { expect, signIn, test } from "./workspace.ts";

test("points earned offline count at once, outlast a restart, and count once on the server", async ({
  page,
  openWorkspace,
}) => {
  const privs = { app: ["gamification" as const] };
  const workspace = openWorkspace({ people: [{ id: 1, name: "Ann Lee", privs, totalPoints: 100 }] });
  await signIn(page, workspace, "Ann Lee");
  workspace.isOff = true;
  await inApp(page, ({ Gami_awardReportComplete }) => Gami_awardReportComplete());
  await expect(page.getByText("You have earned 50 points for completing a report")).toBeVisible();

  await startAgain(page);
  await openPath(page, "/leaderboard");
  // The 100 points from the server and the 50 earned offline, added up while there is no
  // connection.
  await expect(page.getByRole("heading", { name: "150xp" })).toBeVisible();
  await expect(page.getByText("Can't connect to cloud")).toHaveCount(3);

  workspace.isOff = false;
  // The device does not learn that its award arrived, which is why a second sync follows.
  workspace.answerNext("awardPoints", { answer: "lost" });
  await sync(page);
  await sync(page);
  expect(workspace.requestsOf("awardPoints").map(({ body }) => body.pointsAwardedEvents.length)).toEqual(
    expect.arrayContaining([1, 1]),
  );
  // 100 + 50. Counting the repeated award again would give 200.
  expect(workspace.person("Ann Lee").totalPoints).toBe(150);
  // Leaving for another page first makes the leaderboard open anew.
  await openPath(page, "/todo");
  await openPath(page, "/leaderboard");
  await expect(page.getByRole("heading", { name: "150xp" })).toBeVisible();
  await expect(page.getByRole("row", { name: "1 Ann Lee 150" })).toBeVisible();
});
