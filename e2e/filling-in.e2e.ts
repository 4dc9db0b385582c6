import { Colleague, teamSeed } from "./colleague.ts";
import { openPath, sync } from "./running-app.ts";
import { expect, signIn, test } from "./workspace.ts";

test("two people fill in one report, and neither loses what is being typed", async ({
  page,
  openDevice,
  openWorkspace,
}) => {
  const workspace = openWorkspace(teamSeed);
  const [ann, ben] = [new Colleague(page), new Colleague(await openDevice())];
  await signIn(ann.page, workspace, "Ann Lee");
  await signIn(ben.page, workspace, "Ben Okafor");
  const report = await ann.startRound();
  await ann.invite(report, 2);
  await sync(ann.page);
  await sync(ben.page);

  for (const person of [ann, ben]) await openPath(person.page, `/flow/execute/${report}`);
  const field = (person: Colleague, name: string) => person.page.getByRole("textbox", { name });
  await field(ann, "weather").fill("Fog");
  await field(ann, "pier").focus();
  await expect.poll(async () => (await ann.report(report)).answers).toEqual({ weather: "Fog" });
  await sync(ann.page);

  await field(ben, "pier").pressSequentially("Thr");
  await sync(ben.page);
  await expect(field(ben, "weather")).toHaveValue("Fog");
  await expect(field(ben, "pier")).toBeFocused();
  await field(ben, "pier").pressSequentially("ee");
  await expect(field(ben, "pier")).toHaveValue("Three");

  await ann.cancel(report);
  await sync(ann.page);
  await sync(ben.page);
  await expect(ben.page.getByText("This task has been cancelled by another user.")).toBeVisible();
});
