import { beforeAll, expect, test } from "vitest";
import { page } from "vitest/browser";
import { render } from "vitest-browser-react";
import { acme, ben, setSignIn } from "../../../test/signed-in-device.ts";
import { RootContext } from "../../app-core/base-component.tsx";
import { UI_DialogHost } from "../../app-core/ui/dialog.tsx";
import { QuietClientLogger } from "../../base/log/logger.ts";
import { dataSubscribe, dataUnsubscribe } from "../../base/store/data-store.ts";
import { DS_getData } from "../../base/store/get-data.ts";
import { Flow_saveReport } from "../../domain/reports/create-report.ts";
import {
  Flow_publishOpenStateChange,
  Flow_publishRefusedAnswers,
  Flow_publishReportSynced,
} from "../../domain/reports/report-updates.ts";
import { openDeviceWithRound, round } from "../../domain/reports/test-reports.ts";
import { answer } from "../../engine/test-flow.ts";
import { hashHistory } from "../../router/history.ts";
import { flowReports } from "../../storage/main-db/main-db.ts";
import type { FlowReportStatus } from "../../storage/rows/flow-report.ts";
import { tellOfLateAnswers } from "./late-answers.tsx";

beforeAll(async () => {
  await openDeviceWithRound();
  tellOfLateAnswers();
});

const logger = new QuietClientLogger();
const photo = answer("photos", "extensible-files", [{ type: "PhotoFile", photo: "a" }]);
const done = answer("root", "section", "completed");

function renderDialogs() {
  const data = { data: DS_getData(), dataSubscribe, dataUnsubscribe, operations: {} as any };
  return render(
    <RootContext value={data}>
      <UI_DialogHost />
    </RootContext>,
  );
}

/** A sync finds that the server refuses answers, mostly since somebody else has ended the report. */
async function refuse(status: FlowReportStatus, refused = [done, photo], isShown = false): Promise<void> {
  const id = await Flow_saveReport(logger, 5, round);
  await flowReports().update(id, { status });
  hashHistory.push(isShown ? `/flow/execute/${id}?sectionId=deck` : "/todo");
  Flow_publishRefusedAnswers(id, refused);
  Flow_publishReportSynced(id, null);
}

test("people read which reports did not take their answers, one after the other, unless its page says so", async () => {
  await renderDialogs();
  await refuse("completed", undefined, true);
  await refuse("completed", [done]);
  await refuse("unassigned", [{ ...photo, isJoined: true }]); // nobody has given it
  await refuse("completed");
  const dialog = page.getByRole("dialog", { name: "Morning round" });
  await expect.element(dialog).toBeVisible();
  await refuse("cancelled");
  await refuse("open", undefined, true);
  const texts = ["marked as complete by another user", "cancelled by another user", "Some of your answers"];
  for (const text of texts) {
    await expect.element(dialog).toHaveTextContent(text);
    await page.getByRole("button", { name: "Ok" }).click();
  }
  await expect.element(dialog).not.toBeInTheDocument();
});

test("the end of a report is told once for all that was started from it, unless an open page of it does", async () => {
  await renderDialogs();
  /** A colleague ends the round while the person is in its repair, or elsewhere. */
  const endRound = async (status: "completed" | "cancelled", isShown = false) => {
    const root = await Flow_saveReport(logger, 5, round);
    const task = await Flow_saveReport(logger, 5, round, { parentClientId: root, progenitorClientId: root });
    hashHistory.push(isShown ? `/flow/execute/${task}` : "/todo");
    Flow_publishRefusedAnswers(task, [photo]);
    Flow_publishReportSynced(task, root);
    Flow_publishRefusedAnswers(root, [photo]);
    await flowReports().where("id").anyOf(root, task).modify({ status });
    Flow_publishOpenStateChange(root, status);
    hashHistory.push("/todo"); // the person has read the page while the sync goes on
    Flow_publishReportSynced(root, null);
  };
  const dialog = page.getByRole("dialog", { name: "Morning round" });
  await endRound("completed", true);
  for (const [status, text] of [
    ["cancelled", "cancelled by another user"],
    ["completed", "marked as complete by another user"],
  ] as const) {
    await endRound(status);
    await expect.element(dialog).toHaveTextContent(text);
    await page.getByRole("button", { name: "Ok" }).click();
  }
  await expect.element(dialog).not.toBeInTheDocument();
});

test("a repair's open page tells alone that it was cancelled; that it was completed is told later", async () => {
  await renderDialogs();
  const dialog = page.getByRole("dialog", { name: "Morning round" });
  for (const status of ["cancelled", "completed"] as const) {
    const root = await Flow_saveReport(logger, 5, round);
    const repair = await Flow_saveReport(logger, 5, round, {
      parentClientId: root,
      progenitorClientId: root,
    });
    hashHistory.push(`/flow/execute/${repair}`);
    Flow_publishRefusedAnswers(repair, [photo]);
    await flowReports().update(repair, { status });
    Flow_publishOpenStateChange(repair, status);
    hashHistory.push(`/flow/execute/${root}`); // on a slow line, before the rest is synced
    Flow_publishReportSynced(root, null);
  }
  await expect.element(dialog).toHaveTextContent("marked as complete by another user");
  await page.getByRole("button", { name: "Ok" }).click();
  await expect.element(dialog).not.toBeInTheDocument();
});

test("what somebody has not read before they left is no news for the next person", async () => {
  await renderDialogs();
  const dialog = page.getByRole("dialog", { name: "Morning round" });
  await refuse("cancelled");
  await expect.element(dialog).toHaveTextContent("cancelled by another user");
  setSignIn({ status: "complete" }, { customer: acme, user: { ...ben, office: 9 } });
  await refuse("completed");
  await expect.element(dialog).toHaveTextContent("marked as complete by another user");
  await page.getByRole("button", { name: "Ok" }).click();
  await expect.element(dialog).not.toBeInTheDocument();
});
