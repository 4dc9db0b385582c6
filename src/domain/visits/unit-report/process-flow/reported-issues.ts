import { Util_unique } from "../../../../base/util/collections.ts";
import type { Fix } from "../../../../storage/rows/issue-and-fix.ts";
import type { ReportedIssue } from "../../../../storage/rows/unit-report.ts";

// Each gives a new list, and leaves the given one as it is.

type Issues = readonly ReportedIssue[];
type Issue = ReportedIssue["issue"];

export type FixAssignment = { fix: Fix; issueId: number };

/** Adds the issues that are not there yet. A value, when there is one, also replaces that of those that are. */
export function PF_addIssues(
  issues: Issues,
  ids: readonly number[],
  value: NonNullable<Issue["value"]> | { type: "null" },
): ReportedIssue[] {
  const valued = value.type === "null" ? {} : { value };
  const present = new Set(issues.map(({ issue }) => issue.id));
  const added = Util_unique(ids).filter((id) => !present.has(id));
  return [
    ...changeIssue(issues, (issue) => (ids.includes(issue.id) ? { ...issue, ...valued } : issue)),
    ...added.map((id) => ({ issue: { id, ...valued, images: [], note: "" } })),
  ];
}

export function PF_removeIssues(issues: Issues, ids: readonly number[]): ReportedIssue[] {
  return issues.filter(({ issue }) => !ids.includes(issue.id));
}

/** Gives issues their fixes, in place of those that they had: an issue stands there once for each. */
export function PF_addFixes(issues: Issues, assignments: readonly FixAssignment[]): ReportedIssue[] {
  return Util_unique(assignments.map(({ issueId }) => issueId)).reduce(
    (list, issueId) => {
      const found = list.find(({ issue }) => issue.id === issueId);
      if (!found) return list;
      const fixes = assignments.filter((assignment) => assignment.issueId === issueId);
      return [
        ...PF_removeIssues(list, [issueId]),
        ...fixes.map(({ fix }) => ({ ...found, fix: { id: fix.fixId, images: [] } })),
      ];
    },
    [...issues],
  );
}

export function PF_addIssuePhotos(issues: Issues, fileIds: readonly number[]): ReportedIssue[] {
  return changeIssue(issues, (issue) => ({ ...issue, images: Util_unique([...issue.images, ...fileIds]) }));
}

export function PF_addFixPhotos(issues: Issues, fileIds: readonly number[]): ReportedIssue[] {
  return issues.map((entry) => {
    const { fix } = entry;
    return fix ? { ...entry, fix: { ...fix, images: Util_unique([...fix.images, ...fileIds]) } } : entry;
  });
}

export function PF_setIssueNote(issues: Issues, note: string): ReportedIssue[] {
  return changeIssue(issues, (issue) => ({ ...issue, note }));
}

function changeIssue(issues: Issues, change: (issue: Issue) => Issue): ReportedIssue[] {
  return issues.map((entry) => ({ ...entry, issue: change(entry.issue) }));
}
