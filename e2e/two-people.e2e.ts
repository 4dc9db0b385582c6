/*
 * Signs two people in to one workspace on separate devices, lets Ann write a post, a fact, a note
 * and a finished visit, and then reads Ben's local databases. What she wrote travels to the
 * workspace with her sync and reaches him with his, so the two syncs have to run in that order.
 */
import { finishVisit, siteSeed, writeNote, writePost, writeSmartData } from "./field-work.ts";
import { inApp, sync } from "./running-app.ts";
import { expect, signIn, test } from "./workspace.ts";

test("what one person does reaches the other's device", async ({ page: anns, openDevice, openWorkspace }) => {
  const workspace = openWorkspace(siteSeed);
  const bens = await openDevice();
  await signIn(anns, workspace, "Ann Lee");
  await signIn(bens, workspace, "Ben Okafor");

  await writePost(anns, "post", "The grinder is loud");
  await writeSmartData(anns, "Floor", "2");
  await writeNote(anns, "Ring twice");
  await finishVisit(anns, "visit");
  await sync(anns);
  await sync(bens);

  const received = await inApp(bens, async ({ legacy, main }) => ({
    posts: await main.posts().toArray(),
    facts: await legacy.IDB_smartDatasReadAll(),
    timeline: (await legacy.IDB_locationTimelineEventsRead(7))!.events,
    reports: await legacy.IDB_reportsReadAll(),
  }));
  expect(received).toMatchObject({
    posts: [
      { id: "post", text: "The grinder is loud", createdBy: 1, status: "synced" },
      { reportClientId: "visit" },
    ],
    facts: [{ key: "Floor", value: "2" }],
    reports: [{ clientId: "visit", uploaded: true }],
  });
  // Sorted pairs of type and author keep the check free of the order in which the events were
  // stored.
  expect(received.timeline.map(({ type, author }) => [type, author.name]).sort()).toEqual([
    ["report", "Ann Lee"],
    ["text", "Ann Lee"],
  ]);
});
