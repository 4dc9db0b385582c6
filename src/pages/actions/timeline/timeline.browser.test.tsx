/*
 * Checks in a real browser which sentences the timeline shows, and to whom. The setup signs Ann in
 * and stores the people and the team once for all tests; the tables then vary who gave, received
 * or completed an action. The last test covers the title of the original report when the server
 * can't give it.
 */
import { beforeAll, beforeEach, expect, test } from "vitest";
import { page } from "vitest/browser";
import { cleanup, render } from "vitest-browser-react";
import { acme, ann, openDatabases, setSignIn } from "../../../../test/signed-in-device.ts";
import { Base_commonDeps } from "../../../app-core/common-deps.ts";
import type { AssigneeId } from "../../../domain/actions/completion.ts";
import { Shared_registerElements } from "../../../shared/register.ts";
import { teams, userProfiles } from "../../../storage/main-db/main-db.ts";
import { Actn_Assigner } from "./assigner.tsx";
import { Actn_CompletionText } from "./completed.tsx";
import { Actn_TimelineAndAttachments } from "./timeline-and-attachments.tsx";

/**
 * The first tables take user 1 for the reader, so they rely on `ann.id` being 1. Carla is marked
 * as deleted but still stored, and is expected by name; "[deleted]" is for ids without a record.
 */
const people = [
  { userId: ann.id, name: "Ann Lee" },
  { userId: 2, name: "Ben Okafor" },
  { userId: 3, name: "Carla Mendes", isDeleted: true },
];

beforeAll(async () => {
  Shared_registerElements();
  // The databases have to be open before the profiles and the team are written to them.
  await openDatabases();
  setSignIn({ status: "complete" }, { customer: acme, user: ann });
  await userProfiles().bulkPut(people as any[]);
  await teams().put({ id: 1, name: "Dock", isDeleted: false });
});
// Takes away what the test before has rendered, so that its text can't be found by the next one.
beforeEach(cleanup);

// Covers the six texts: given by the reader or a colleague, each to a team, the reader and another
// person. In the last row neither user 9 nor team 9 is stored, so both names become the
// placeholder.
test.each<[actionCreator: number, AssigneeId, string]>([
  [1, { userId: 1 }, "You assigned yourself this action"],
  [1, { teamId: 1 }, "You assigned this action to the Dock team"],
  [1, { userId: 2 }, "You assigned Ben Okafor this action"],
  [2, { userId: 1 }, "Ben Okafor assigned you this action"],
  [3, { teamId: 1 }, "Carla Mendes assigned this action to the Dock team"],
  [2, { userId: 3 }, "Ben Okafor assigned Carla Mendes this action"],
  [9, { teamId: 9 }, "[deleted] assigned this action to the [deleted] team"],
])("%i gave %o the action: %s", async (actionCreator, assignee, sentence) => {
  await render(<Actn_Assigner deps={Base_commonDeps()} {...{ actionCreator, assignee }} />);
  await expect.element(page.getByText(sentence)).toBeVisible();
});

test.each([
  [people[0], "You have completed this action and commented"],
  [people[1], "Ben Okafor has completed this action and commented"],
  [undefined, "[deleted] has completed this action and commented"],
])("%o completed the action: %s", async (by, sentence) => {
  // Months count from 0, so 2 is March, and 14:07 is expected as "05/03/2030 02:07 PM", day first.
  // The date is built in local time, which keeps the expected text the same in other time zones.
  const completion = { by: by as any, at: new Date(2030, 2, 5, 14, 7), completionText: "Fixed" };
  await render(<Actn_CompletionText deps={Base_commonDeps()} completion={completion} />);
  await expect.element(page.getByText(sentence)).toBeVisible();
  await expect.element(page.getByText("05/03/2030 02:07 PM")).toBeVisible();
});

test("while the server does not answer, the report from which an action came has its workflow's name", async () => {
  // One comment, so that the singular is tested too. No title is given by the server here, so the
  // button's name is made of `workflowName` and the count: "Report a fault 1 comment".
  const origin = { report: 57, post: "fault", workflowName: "Report a fault", commentCount: 1 };
  await render(
    <Actn_TimelineAndAttachments
      assigner={{ actionCreator: 1, assignee: { userId: 2 } }}
      originatingReport={origin}
      routeToReturnHere={() => {}}
      reloadData={() => {}}
    />,
  );
  await expect.element(page.getByRole("button", { name: "Report a fault 1 comment" })).toBeVisible();
});
