import { Util_isNil } from "../base/util/functions.ts";

/** Points to one version of a workflow. */
type WorkflowVersionReference = { id: number; version: number };

/** A report holds such a reference, or, in old rows, the whole workflow. */
type WorkflowLike = { id: number; version?: number; numberOfVersions?: number | null };

export function isAdHocWorkflowRef<Value extends object>(value: Value): value is Value & { adHoc: unknown } {
  return "adHoc" in value;
}

export function isVersionedWorkflowRef(value: object): value is WorkflowVersionReference {
  return "version" in value;
}

/** Nothing for a workflow that knows of no versions. */
export function toWorkflowVersionRef(workflow: WorkflowLike): WorkflowVersionReference | undefined {
  if (isVersionedWorkflowRef(workflow)) return workflow;
  const { id, numberOfVersions } = workflow;
  return Util_isNil(numberOfVersions) ? undefined : { id, version: numberOfVersions };
}
