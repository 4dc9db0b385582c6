/*
 * Tests, as tables of cases, the rules that decide from a report's status and upload state whether
 * it has to be started, what follows once it has been, and whether anything is left to send.
 */
import { expect, test } from "vitest";
import type { FlowReport } from "../../../storage/rows/flow-report.ts";
import { isToBeStarted, isUnsent, onceStarted } from "./upload-states.ts";

type Status = FlowReport["status"];
type State = FlowReport["uploadState"];

// Only the start is ticked off: a finalisation or a cancellation that waits has to survive it.
test.each<[State, State]>([
  ["pendingUpload", "uploaded"],
  ["pendingUploadAndFinalisation", "pendingFinalisation"],
  ["pendingCancel", "pendingCancel"],
])("a report that is %s when the server has started it becomes %s", (before, after) => {
  expect(onceStarted(before)).toBe(after);
});

const shared = { invited: [], accepted: [1] };

// Each case that does not start differs from the first in one value: the upload state, the status
// or the missing collaborators.
test.each<[Status, State, FlowReport["collaborators"], boolean]>([
  ["open", "pendingUpload", shared, true],
  ["completed", "pendingUploadAndFinalisation", shared, true],
  ["open", "uploaded", shared, false],
  ["cancelled", "pendingUpload", shared, false],
  ["open", "pendingUpload", null, false],
])("a report that is %s and %s, of %o, starts: %s", (status, uploadState, collaborators, starts) => {
  expect(isToBeStarted({ status, uploadState, collaborators })).toBe(starts);
});

// Waiting answers count for a completed report, but not for a cancelled or unassigned one.
test.each<[Status, State, hasPendingAnswers: boolean, isLeft: boolean]>([
  ["completed", "uploaded", false, false],
  ["completed", "uploaded", true, true],
  ["completed", "pendingFinalisation", false, true],
  ["open", "pendingUpload", false, true],
  ["cancelled", "pendingCancel", false, true],
  ["cancelled", "pendingUpload", true, false],
  ["unassigned", "uploaded", true, false],
])(
  "of a report that is %s and %s, with answers: %s, something is left to send: %s",
  (status, uploadState, has, is) => {
    expect(isUnsent({ status, uploadState }, has)).toBe(is);
  },
);
