import { inApp, storedText, syncDevice } from "./running-app.ts";
import { expect, signIn, test } from "./workspace.ts";

const people = [
  { id: 1, name: "Ann Lee" },
  { id: 2, name: "Ben Okafor" },
];

test("finished work of somebody who signed out offline is sent in their name", async ({
  page,
  openWorkspace,
}) => {
  const workspace = openWorkspace({ people });
  await signIn(page, workspace, "Ann Lee");
  const [token] = [...workspace.sessions.keys()];
  workspace.isOff = true;
  await inApp(page, async ({ main, Uplo_addPhoto, Auth_safeLogout }) => {
    const action = (id: string) => ({
      id,
      status: "completed" as const,
      scheduledInstanceId: "instance",
      scheduledInstance: { id: "instance" },
      startDate: new Date(),
      completedDate: new Date(),
      coordinates: { lat: null, lon: null },
      answers: [],
    });
    await main.flowActionReports().bulkPut([action("one"), action("two")] as any[]);
    await Uplo_addPhoto(null, "data:image/png;base64,cGljdHVyZQ==");
    await Auth_safeLogout();
  });
  expect(await storedText(page)).not.toContain(token);
  workspace.isOff = false;
  workspace.requests.length = 0;

  await signIn(page, workspace, "Ben Okafor");
  await syncDevice(page);
  const sent = workspace.requests.filter(({ person }) => person === "Ann Lee");
  expect(sent.map(({ operation, body }) => [operation, body.clientId ?? body.file])).toEqual([
    ["confirmAction", "one"],
    ["confirmAction", "two"],
    ["file.put", "cGljdHVyZQ=="],
  ]);
  expect(sent[0]!.body).toMatchObject({ coordinates: { lat: 0, lon: 0 } });
  expect(sent[0]!.body).not.toHaveProperty("teamDoneFor");
  expect(await storedText(page)).not.toContain(token);
  expect(await inApp(page, ({ device }) => device.deviceCompletedData().count())).toBe(0);
});
