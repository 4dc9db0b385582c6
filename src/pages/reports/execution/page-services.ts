/*
 * Builds the one record through which a report's page reaches storage, uploads, camera, router and
 * messages. The report id and the customer are read once and bound into the members that need
 * them, whereas the caller's own functions are looked up through `kind()` at each call. Fetch
 * functions bring data in, the write and save functions take answers and files out, and the follow
 * functions return what ends their subscription.
 */
import { isOnline } from "../../../api/is-online.ts";
import { Base_commonDeps } from "../../../app-core/common-deps.ts";
import type { WidgetServices } from "../../../app-core/flow/widget-contract.ts";
import { renderCachedImage, withCachedImageUrl } from "../../../app-core/media/cached-image.tsx";
import { Plat_getMedia } from "../../../app-core/photo/camera/get-media.ts";
import type { SummarySubjectPicker } from "../../../app-core/report/unit-subject-picker.tsx";
import { UI_showSnackbar } from "../../../app-core/ui/snackbar.tsx";
import { Plat_isDevice, Plat_isIOS } from "../../../base/device/host.ts";
import { Plat_saveRecoveryPath } from "../../../base/device/recovery.ts";
import { simpleError } from "../../../base/log/crash-report.ts";
import { createLogger } from "../../../base/log/create-logger.ts";
import { Util_compact } from "../../../base/util/collections.ts";
import { Flow_cancelReport } from "../../../domain/reports/cancel-report.ts";
import { saveTitle, saveUnitSubject } from "../../../domain/reports/change-report.ts";
import { markReportAsCompleted } from "../../../domain/reports/finish-report.ts";
import { Flow_getReportFilesMeta } from "../../../domain/reports/load-report.ts";
import { createAnswerBase } from "../../../domain/reports/new-answers.ts";
import { Flow_getReportAnswers } from "../../../domain/reports/report-answers.ts";
import { Flow_publishNewAnswers, ReportUpdateBus } from "../../../domain/reports/report-updates.ts";
import { Flow_saveAnswer } from "../../../domain/reports/save-answer.ts";
import { Flow_createSubTask } from "../../../domain/reports/sub-tasks.ts";
import { Unit_lookupByBarcode } from "../../../domain/workflows/unit-barcode.ts";
import {
  fetchUnit,
  fetchUnitsByIds,
  fetchUnitsByType,
  fetchUnitTypeName,
} from "../../../domain/workflows/units.ts";
import { WF_getWorkflows } from "../../../domain/workflows/workflow-store.ts";
import { Flow_allElements } from "../../../engine/all-elements.ts";
import { Flow_isFlowElement } from "../../../engine/element-kinds.ts";
import type { FlowSection } from "../../../engine/model.ts";
import { I18N_pickCurrent } from "../../../i18n/inline-texts.ts";
import { Rout_toHome } from "../../../router/home.ts";
import { type Query, Rout_saveRecoveryPath } from "../../../router/navigate.ts";
import { Rout_toFlowExecution } from "../../../router/routes/flow.ts";
import { Rout_toProcedureContent } from "../../../router/routes/procedure.ts";
import { Rout_toUnitContent } from "../../../router/routes/unit.ts";
import { Rout_setTodoReturn } from "../../../router/tab-returns.ts";
import { User_getActiveProfiles } from "../../../session/user.ts";
import { IDB_unitTypeRead } from "../../../storage/legacy-db/repositories.ts";
import { DB_lookup } from "../../../storage/main-db/lookup.ts";
import type { Unit } from "../../../storage/rows/unit.ts";
import type { Workflow } from "../../../storage/rows/workflow.ts";
import { readBlob } from "../../../sync/uploads/content.ts";
import {
  blobSaveAndUpload,
  Uplo_keepsAllFiles,
  Uplo_saveFile,
  Uplo_selectFile,
} from "../../../sync/uploads/intake.ts";
import { uploadQueue } from "../../../sync/uploads/queue.ts";
import type { ExecutionPlace, ExecutionServices } from "./execution.ts";
import { tellOfFullDevice } from "./full-device.tsx";
import { fetchSubTask } from "./sub-task-summary.ts";

/** What differs between the kinds of report: a task, a text action, a step of a visit. */
export type ReportKind = Pick<
  ExecutionServices,
  "fetchReport" | "onDone" | "routeBack" | "routeToExecutionPage"
> & {
  /**
   * Read once, when the record is built: a later `kind()` with another id would not change where
   * answers and files go.
   */
  reportId: string;
  /**
   * Goes along with each file that is saved or selected. Like the report id, it is read only once.
   */
  customer: number;
  /** Opens the page again as it is now, after a look at another one. */
  routeToReturnHere(): void;
  /**
   * Called after an answer has been stored, not when storing it failed.
   */
  afterWriteAnswer?(): void;
  /** False when the report cannot have sub-tasks: the elements for them then start none. */
  hasSubTasks?: boolean;
  /** The address of the page as it is now, with more in its query. */
  pathHere(query: Query): string;
};

/**
 * Joins what an execution needs with a part of the widgets' services. `selectFile` is declared
 * anew, because here it takes `follow` and has report and customer filled in already.
 */
export type PageServices = ExecutionServices &
  Pick<
    WidgetServices,
    | "saveBlob"
    | "saveFile"
    | "deviceGetMedia"
    | "cancelUpload"
    | "browserCameraDeviceIndexLookup"
    | "withCachedImageUrl"
    | "renderCachedImage"
    | "barcodeScanForUnits"
    | "isOnline"
    | "deleteSubtask"
  > & {
    /** `follow` gets the work that begins once the person has chosen. */
    selectFile(
      acceptedExtensions: readonly string[],
      follow: <Result>(work: Promise<Result>) => Promise<Result>,
    ): ReturnType<WidgetServices["selectFile"]>;
    readBlob(fileId: string): Promise<Blob | null>;
    fetchUnitsByType(unitTypeIds: readonly number[]): Promise<Unit[]>;
    fetchUnitTypeName: SummarySubjectPicker["fetchUnitTypeName"];
    /**
     * The address that is saved carries the element and the scroll position in its query.
     */
    savePathForRecovery(elementId: string, scrollTop: number): Promise<void>;
    routeToCompletedPage(): Promise<void>;
    routeToSubject(unitId: number, place: ExecutionPlace): void;
    routeToProcedure(procedureId: number): void;
    isIOS: boolean;
    /**
     * Simply whether the app runs on a device. The page hands it to `useTyping`.
     */
    hasTouchKeyboard: boolean;
  };

/** One record for the life of a page. `kind` gives what its caller handed over last. */
export function pageServices(kind: () => ReportKind): PageServices {
  // Taken out once, so the whole record stays bound to this report. Don't take functions out of
  // `kind()` here as well: they would stay those of the first call, although the caller may hand
  // over new ones later.
  const { reportId, customer } = kind();
  return {
    deps: Base_commonDeps(),
    reportId,

    // Wrapped, as passing `kind().fetchReport` itself would fix the function that was there when
    // the record was built.
    fetchReport: () => kind().fetchReport(),
    fetchAnswers: () => Flow_getReportAnswers(reportId),
    fetchFilesMetaData: () => Flow_getReportFilesMeta(reportId),
    fetchUploads: () => uploadQueue.getReportUploads(reportId),
    fetchUnit,
    fetchUnitsByIds,
    fetchUnitsByType,
    fetchUnitTypeName,
    // Only an explicit false skips the lookup; a kind that leaves `hasSubTasks` out gets its
    // workflows. With false, even a flow with two sub-task elements gives an empty list, and no
    // workflow is read.
    fetchWorkflows: async (flow) => (kind().hasSubTasks === false ? [] : fetchSubTaskWorkflows(flow)),
    fetchUserProfiles: User_getActiveProfiles,
    fetchSubtask: fetchSubTask,

    createAnswerBase: (element, oldAnswer, answers) =>
      createAnswerBase(reportId, element, oldAnswer, answers),
    writeAnswer: async (answer) => {
      await Flow_saveAnswer(answer);
      // Reached only once the answer is saved: a failed save rejects before this, and the caller
      // gets its error.
      kind().afterWriteAnswer?.();
    },
    publishAnswer: (answer) => Flow_publishNewAnswers(reportId, [answer]),
    saveTitle,
    saveUnitSubject,
    createSubtask: Flow_createSubTask,
    deleteSubtask: Flow_cancelReport,
    markReportAsCompleted,
    keepsAllFiles: () => Uplo_keepsAllFiles(reportId),
    tellOfFullDevice,
    onDone: (summary, title) => kind().onDone(summary, title),
    tellNotCompleted: () =>
      UI_showSnackbar(I18N_pickCurrent({ enGB: "This could not be completed. Please try again." })),

    // No report id is passed to the bus, unlike to the upload queue below, so nothing at this
    // point limits `onUpdate` to this report.
    followReport: (onUpdate) => {
      ReportUpdateBus.subscribe(onUpdate);
      return () => ReportUpdateBus.unsubscribe(onUpdate, simpleError);
    },
    // Listens to the group of this report alone. The returned function repeats the id and the
    // listener, so whoever follows needs nothing but that function to stop.
    followUploads: (onChange) => {
      uploadQueue.subscribeToGroup(reportId, onChange);
      return () => uploadQueue.unsubscribeToGroup(reportId, onChange);
    },

    readBlob,
    // This member and the next two add report and customer, so that widgets need to know of
    // neither.
    saveBlob: (blob) => blobSaveAndUpload(reportId, blob, customer),
    saveFile: (fileId, devicePath) => Uplo_saveFile(fileId, reportId, devicePath, customer),
    selectFile: (extensions, follow) => Uplo_selectFile(reportId, extensions, customer, follow),
    cancelUpload: uploadQueue.cancelUpload,
    deviceGetMedia: Plat_isDevice()
      ? (source, kind) => Plat_getMedia(source, 720, kind).finally(Rout_saveRecoveryPath)
      : null,
    browserCameraDeviceIndexLookup: DB_lookup("browserCameraDeviceIndex"),
    // The address is asked for at the time of the call, so it describes the page as it is then.
    // `savePathForRecovery("a1", 240)` asks for the path with `scrollTop` 240 and
    // `elementToRecover` "a1" in its query.
    savePathForRecovery: (elementToRecover, scrollTop) =>
      Plat_saveRecoveryPath(kind().pathHere({ scrollTop, elementToRecover })),
    barcodeScanForUnits: Plat_isDevice() && {
      // Exists on a device only. Elsewhere the whole member is false, so it has to be tested
      // before `scan` is used.
      scan: (units) => Unit_lookupByBarcode(units),
      fetchUnitType: IDB_unitTypeRead,
    },
    isOnline: () => isOnline(),
    renderCachedImage,
    withCachedImageUrl,
    isIOS: Plat_isIOS(),
    hasTouchKeyboard: Plat_isDevice(),

    routeBack: () => kind().routeBack(),
    routeToExecutionPage: (id, place) => kind().routeToExecutionPage(id, place),
    routeToCompletedPage: async () => {
      // Awaited, so that the return place is cleared only after the move home. If the move fails,
      // the return place stays as it was.
      await Rout_toHome();
      Rout_setTodoReturn(null); // or To-do would lead to this report for ever
    },
    // The callback opens this report again at the section from which the unit was opened: a tap in
    // section "s2" leads back to "s2". Only the section id is taken from the place, so
    // `comingFromSubTask` is not carried along.
    routeToSubject: (unitId, { sectionId }) =>
      Rout_toUnitContent(unitId, {}, () => Rout_toFlowExecution(reportId, { sectionId })),
    // The way back is the caller's here, looked up at the tap and not when the record was built.
    routeToProcedure: (procedureId) => Rout_toProcedureContent(procedureId, kind().routeToReturnHere),
  };
}

/** The workflows of the flow's sub-task elements, deleted ones included. One that is missing is left out. */
async function fetchSubTaskWorkflows(flow: FlowSection): Promise<Workflow[]> {
  const logger = createLogger("Flow_renderExecutionPage.fetchSubtaskWorkflows");
  // Ids are not made unique: two elements that start workflow 7 put 7 into the list twice.
  const ids = Flow_allElements(flow)
    .filter(Flow_isFlowElement)
    .map(({ workflow }) => workflow);
  // Compacting drops what was not found, and the filter then drops workflows without a flow. The
  // result can be shorter than `ids`, so never match the two by position. For ids 4, 7 and 9, with
  // 7 missing and 9 without a flow, only workflow 4 is left.
  return Util_compact(await WF_getWorkflows(logger, ids)).filter(({ flow }) => flow);
}
