/*
 * Runs the report changes against the main database, which is opened once and not cleared between
 * the tests, so they use different ids. The rows hold just a few fields, hence the casts. The
 * checks read the stored rows back, since the functions under test return nothing.
 */
import { beforeAll, expect, test } from "vitest";
import { DB_open, flowReports, posts, units } from "../../storage/main-db/main-db.ts";
import { Flow_addInvitedCollaborators, saveTitle, saveUnitSubject } from "./change-report.ts";

beforeAll(DB_open);

test("a report's post follows its title and its subject", async () => {
  await flowReports().put({ id: "report" } as any);
  await posts().put({ id: "post", contentType: "report", reportClientId: "report" } as any);
  await units().put({ id: 3, data: { depth: 4 } } as any);
  await saveTitle("report", "Pier 3");
  await saveUnitSubject("report", 3);
  // The unit's data is copied into the report beside the id, so the report row alone tells the
  // depth of 4.
  const subject = { subjectUnitId: 3, subjectUnitData: { depth: 4 } };
  expect(await flowReports().get("report")).toEqual({ id: "report", title: "Pier 3", ...subject });
  expect(await posts().get("post")).toMatchObject({ reportTitle: "Pier 3", unit: 3 });

  // No unit has the id 404. The id is stored all the same, and the data falls back to an empty
  // object.
  await saveUnitSubject("report", 404);
  expect(await flowReports().get("report")).toMatchObject({ subjectUnitId: 404, subjectUnitData: {} });
});

test("people are invited to a shared report only", async () => {
  await flowReports().bulkPut([
    { id: "shared", collaborators: { invited: [2], accepted: [1] } },
    { id: "alone", collaborators: null },
  ] as any);
  // For "shared", 3 and 4 are pushed behind the 2 that is there. For "alone", `collaborators` is
  // null, so the optional chain skips the push and null stays: an invitation does not turn a
  // report into a shared one.
  for (const id of ["shared", "alone"]) await Flow_addInvitedCollaborators(id, [3, 4]);
  expect(await flowReports().bulkGet(["shared", "alone"])).toEqual([
    { id: "shared", collaborators: { invited: [2, 3, 4], accepted: [1] } },
    { id: "alone", collaborators: null },
  ]);
});
