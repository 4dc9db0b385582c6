/*
 * Checks in a browser for which reports the status can be set. Each case combines the state of the
 * post with the report's row on the device, the two things that `isOnServer` looks at; the other
 * fields stay the same.
 */
import { beforeAll, expect, test } from "vitest";
import { page } from "vitest/browser";
import { render } from "vitest-browser-react";
import { openDatabases } from "../../../../test/signed-in-device.ts";
import type { PostView } from "../../../domain/posts/post-view.ts";
import { Shared_registerElements } from "../../../shared/register.ts";
import type { FlowReport } from "../../../storage/rows/flow-report.ts";
import { ReportContent } from "./report-content.tsx";

beforeAll(async () => {
  Shared_registerElements();
  await openDatabases();
});

/**
 * That this is set at all makes a report a shared one; `isOnServer` does not look inside.
 */
const shared = { invited: [], accepted: [1] };
const sent = { status: "synced", report: 7 } as const;
const waiting = { status: "pendingReportUpload" } as const;

// The first two cases have the same row and differ only in the post, which shows that
// `uploadState` does not count for unshared reports.
test.each<[string, Partial<PostView>, Partial<FlowReport> | undefined, hasStatus: boolean]>([
  [
    "that nobody shares and the server has",
    sent,
    { uploadState: "pendingUpload", collaborators: null },
    true,
  ],
  ["that nobody shares and waits", waiting, { uploadState: "pendingUpload", collaborators: null }, false],
  ["that is shared and finalised", sent, { uploadState: "uploaded", collaborators: shared }, true],
  [
    "that is shared and waits for it",
    sent,
    { uploadState: "pendingFinalisation", collaborators: shared },
    false,
  ],
  ["from another device", sent, undefined, true],
])("whether people can set the status of a report %s", async (_, state, flowReport, hasStatus) => {
  // Status and workflow are both given, so only `isOnServer` can hide the select.
  const post = { contentType: "report", reportWorkflowName: "Round", reportStatus: 1, reportWorkflowId: 4 };
  const shown = { post: { ...post, ...state }, flowReport, subjectUnit: null, parentPost: null } as any;
  await render(<ReportContent shown={shown} routeToReturnHere={() => {}} onStatusChange={async () => {}} />);
  // Waits until the report is drawn. Without this, a missing select could just mean that nothing
  // had been rendered yet.
  await expect.element(page.getByText("Round")).toBeVisible();
  expect(page.getByRole("group", { name: "Status" }).elements()).toHaveLength(hasStatus ? 1 : 0);
});
