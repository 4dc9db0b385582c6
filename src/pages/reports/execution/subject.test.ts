import { expect, test, vi } from "vitest";
import type { SubTaskElement } from "../../../engine/model.ts";
import type { Workflow } from "../../../storage/rows/workflow.ts";
import { startSubTask } from "./subject.ts";
import { element, flowOf, openReport, reportOf } from "./test-execution.ts";

const about = (unitType: number) => ({
  ...flowOf(),
  subjectType: { type: "SubjectTypeUnit", unitType } as const,
});

test.each([
  ["the same unit", 2, 31],
  ["a unit of another type, which people choose", 3, null],
])(
  "a sub-task of a report whose unit has not come to the device yet is about %s",
  async (_, unitType, subjectUnitId) => {
    const createSubtask = vi.fn(async () => "sub-task");
    const { execution } = await openReport(reportOf(about(2), { subjectUnitId: 31 }), {
      fetchWorkflows: async () => [{ id: 6, flow: about(unitType) } as Workflow],
      createSubtask,
    });
    await startSubTask(execution, element("repair", "flow", { workflow: 6, procedure: 5 }) as SubTaskElement);
    expect(createSubtask).toHaveBeenCalledWith(
      expect.objectContaining({ subjectUnitId, parentSubjectUnitId: 31 }),
    );
  },
);
