/*
 * Checks which workflow versions are requested for stored reports, and how often. A fake server
 * records the requests while the rows lie in real browser databases. The first test holds one
 * response back to show that the others get through; the second repeats the run after failures.
 */
import { beforeAll, expect, test } from "vitest";
import { acme, ann, openDatabases, setSignIn } from "../../../../test/signed-in-device.ts";
import { HttpError } from "../../../api/http-error.ts";
import { QuietClientLogger } from "../../../base/log/logger.ts";
import { answer, section, start, step } from "../../../engine/test-flow.ts";
import { IDB_workflowsWrite } from "../../../storage/legacy-db/repositories.ts";
import { flowAnswers, flowReports } from "../../../storage/main-db/main-db.ts";
import type { FlowReport } from "../../../storage/rows/flow-report.ts";
import type { SyncFlowWorkflow } from "../../workflows/flow-workflow.ts";
import { type ReportUpdate, ReportUpdateBus } from "../report-updates.ts";
import { runWithFakeServer } from "./fake-server.ts";
import { fetchVersions } from "./fetch-versions.ts";

/**
 * Fills in only the fields needed here; the cast hides the rest, and own overrides any default.
 */
const report = (id: string, workflow: [id: number, version: number], own: Partial<FlowReport> = {}) =>
  ({
    ...{ id, status: "open", startDate: start, subjectUnitId: null, procedure: { id: 5, name: "Harbour" } },
    workflow: { id: workflow[0], version: workflow[1] },
    ...own,
  }) as FlowReport;

beforeAll(openDatabases);

test("versions that did not come with their reports are asked for once, and wait for none that hangs", async () => {
  setSignIn({ status: "complete" }, { accessToken: "token", customer: acme, user: ann });
  const elements = [{ id: "name", type: "text-capture" as const, label: "Name" }];
  const flow = section("root", [step("only", elements)], { titleAssigningElement: "name" });
  // Version 3 of workflow 4 is on the device, so "present" needs no request.
  await IDB_workflowsWrite(new QuietClientLogger(), [
    { id: 4, name: "Round", numberOfVersions: 3, flow } as SyncFlowWorkflow,
  ]);
  const done = { status: "completed", parentClientId: "round" } as const;
  // "round" and "repair" share version 4.2, which must be requested once for both. "over" needs no
  // updates, so 4.1 is not requested.
  await flowReports().bulkPut([
    report("hangs", [6, 1], done),
    report("round", [4, 2], { subjectUnitId: 3 }),
    report("repair", [4, 2], done),
    report("present", [4, 3]),
    report("over", [4, 1], { ...done, doesNotNeedUpdates: true }),
  ]);
  await flowAnswers().put(answer("name", "text-capture", "Pier 3", 1, { report: "round" }));
  const shown: string[] = [];
  ReportUpdateBus.subscribe((update: ReportUpdate) => void shown.push(update.reportId));
  const asked: string[] = [];
  let endHanging = () => {};
  const hanging = new Promise<void>((resolve) => {
    endHanging = resolve;
  });
  const run = runWithFakeServer({
    getWorkflow: async (id, version) => {
      asked.push(`${id}.${version}`);
      // Workflow 6 belongs to the first row and stays unanswered until endHanging is called.
      if (id === 6) await hanging;
      return { workflow: { id, name: { text: "Round" }, flow } };
    },
  });

  const fetched = fetchVersions(run);
  // Reached while 6.1 still hangs: both reports of 4.2 have been announced, and "hangs" has not.
  await expect.poll(() => shown.sort()).toEqual(["repair", "round"]);
  // The fetched flow names the element that gives the title, so the stored answer becomes the
  // title of "round".
  expect((await flowReports().get("round"))?.title).toBe("Pier 3");
  endHanging();
  await fetched;
  // A second run adds no request, as both versions have arrived by now.
  await fetchVersions(run);
  expect(asked).toEqual(["6.1", "4.2"]);
});

test("what the server does not have is not asked for with each sync", async () => {
  // The databases are opened once for both tests, so the rows of the first would still be here.
  await flowReports().clear();
  const beforeVersions = report("old", [4, 0], { workflow: { id: 4, version: undefined } });
  await flowReports().bulkPut([report("forgotten", [8, 1]), report("late", [8, 2]), beforeVersions]);
  const run = runWithFakeServer({
    getWorkflow: (_, version) => {
      throw new HttpError("No such workflow", version === 1 ? 404 : 500);
    },
  });
  await fetchVersions(run);
  await fetchVersions(run);
  // Over two runs this adds up to one request for 8.1, which ends in 404, two for 8.2, which ends
  // in 500, and none for the row without a version.
  expect(run.requests).toHaveLength(3);
});
