/*
 * Finds or creates the open report for a text action, stores it and opens its page. A report that
 * was already begun is brought up to date with the action's present text; otherwise a flow with a
 * single step is built on the spot, since the action has no workflow to supply one. The flow is
 * stored inside the report, so finishing the action later needs only that row and the answers.
 */
import { previewableExtensions } from "../../base/files/file-types.ts";
import { Util_newId } from "../../base/util/new-id.ts";
import type { FlowSection } from "../../engine/model.ts";
import { I18N_pick } from "../../i18n/inline-texts.ts";
import { fromHere } from "../../router/from-here.ts";
import { Rout_toFlowActionExecution } from "../../router/routes/flow.ts";
import { User_get } from "../../session/user.ts";
import { selectCoordinates, store } from "../../storage/legacy-state/state-store.ts";
import { flowActionReports } from "../../storage/main-db/main-db.ts";
import type { FlowActionReport } from "../../storage/rows/flow-action-report.ts";
import type { ScheduledInstanceView } from "../todo/scheduled-instances.ts";

/** Opens the report with which an action that has no workflow is completed: the one already begun, or a new one. */
export async function Flow_startActionReport(
  scheduledInstance: ScheduledInstanceView,
  language: string,
  goOn = fromHere(),
): Promise<void> {
  const { id: scheduledInstanceId, description } = scheduledInstance;
  // Lookup and write share one read-write transaction: two starts in quick succession cannot both
  // find nothing and create a report each.
  const report = await flowActionReports().db.transaction("rw", flowActionReports(), async () => {
    // Completed reports of the same action are passed over, so doing it once more begins a fresh
    // report instead of reopening the old one.
    const begun = await flowActionReports()
      .where({ scheduledInstanceId })
      .filter(({ status }) => status === "open")
      .first();
    // A begun report keeps its id, start date and coordinates; only the copy of the action and the
    // label are renewed.
    const started: FlowActionReport = begun
      ? { ...begun, scheduledInstance, flow: asking(begun.flow, description) }
      : {
          id: Util_newId(),
          status: "open",
          scheduledInstanceId,
          scheduledInstance,
          flow: actionFlow(description, language),
          startDate: new Date(),
          createdBy: User_get()!.id,
          coordinates: selectCoordinates(store.getState()),
        };
    await flowActionReports().put(started);
    return started;
  });
  goOn(() => Rout_toFlowActionExecution(scheduledInstanceId, report.id, { sectionId: report.flow.id }));
}

/** The same step, with its answers: the action may ask for something else by now. */
function asking(flow: FlowSection, description: string): FlowSection {
  // The ids of steps and elements stay as they are, because answers are given under those ids.
  return { ...flow, steps: flow.steps.map((step) => ({ ...step, label: description })) };
}

/** One step: a comment, and files if there are any. The comment is first, since the server reads it there. */
function actionFlow(description: string, language: string): FlowSection {
  // Every call makes new ids, so answers to an earlier report cannot turn up in this one. The
  // order of the elements matters beyond the screen: completing the action lists the answers in
  // this order, and the comment is later read back as the first of them.
  return {
    id: Util_newId(),
    type: "section",
    templates: [],
    steps: [
      {
        id: Util_newId(),
        label: description,
        defaultRoute: "Step.NextStep",
        conditionalRoutes: [],
        elements: [
          {
            id: Util_newId(),
            type: "text-capture",
            label: I18N_pick(language, { enGB: "Comment" }),
            multipleLines: true,
            showIfs: [],
            required: true,
          },
          {
            id: Util_newId(),
            type: "files-select",
            label: I18N_pick(language, { enGB: "Additional Files" }),
            fileTypes: [...previewableExtensions],
          },
          {
            id: Util_newId(),
            type: "photo",
            label: I18N_pick(language, { enGB: "Supporting media" }),
            required: false,
            allowGallerySelection: true,
            kind: "any",
          },
        ],
      },
    ],
  };
}
