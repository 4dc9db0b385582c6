/*
 * Runs uploadStateOnceAnswered on plain objects, with no database: each row gives a status, a
 * stored upload state and whether answers wait, and ends with the state that must follow.
 */
import { expect, test } from "vitest";
import type { FlowReport } from "../../../storage/rows/flow-report.ts";
import { uploadStateOnceAnswered } from "./completion-state.ts";

/**
 * The function asks only whether collaborators are there, so one accepted person is enough to make
 * the report shared.
 */
const shared = { invited: [], accepted: [1] };

test.each<[string, FlowReport["status"], FlowReport["uploadState"], boolean, FlowReport["uploadState"]]>([
  ["with answers that wait", "completed", "uploaded", true, "uploaded"],
  ["still open", "open", "uploaded", false, "uploaded"],
  ["opened again", "open", "pendingFinalisation", false, "uploaded"],
  ["done before its start", "completed", "pendingUpload", false, "pendingUploadAndFinalisation"],
  ["done after its start", "completed", "uploaded", false, "pendingFinalisation"],
  ["cancelled", "cancelled", "pendingCancel", false, "pendingCancel"],
])("a shared report %s (%s, %s)", (_, status, uploadState, hasPendingAnswers, next) => {
  expect(uploadStateOnceAnswered({ status, uploadState, collaborators: shared }, hasPendingAnswers)).toBe(
    next,
  );
});

// The same status and upload state as in "done before its start", but without collaborators the
// stored state comes back as it was.
test("nobody is asked to finalise a report of one person", () => {
  const report = { status: "completed", uploadState: "pendingUpload", collaborators: null } as const;
  expect(uploadStateOnceAnswered(report, false)).toBe("pendingUpload");
});
