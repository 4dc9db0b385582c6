/*
 * How a widget is written
 *
 * A widget shows one element of a report and hands on what people answer. It stands in `elements/`, in a file
 * named like the element; `element-widget.tsx` says which element gets it, with which props. Its sheet is
 * `<element>.css` beside it.
 *
 * - It reaches storage, network, uploads and device only through its props. It shows `answerValue` and keeps no
 *   copy of it, only what is on its way: a text being typed, an open list.
 * - Each change is one new answer with the whole new value; null, or the empty list, clears:
 *     Flow_writeAnswer(props, "radio", choice.id)
 *   When the answer could not be written, the old one shows again, a message says so, and the promise gives false.
 * - An answer that builds on the one before, as one more choice or photo does, starts from `currentValue()`: people
 *   tap faster than a slow phone draws, and a photo may be kept only after its page was left.
 * - Most widgets are a question: frame, label and messages, and then the widget's own controls:
 *     <Flow_Question {...props}><input {...Flow_fieldNames(props)} /></Flow_Question>
 *   `Flow_fieldNames` ties a control to label and messages; the class `focusable` marks the field that a tap
 *   anywhere on the element focuses. What people only look at stands in `Flow_Content`.
 * - `test-stage.tsx` shows a widget as the page does, in tests and for pictures.
 */

import type { Logger } from "../../base/log/logger.ts";
import type { UserProfile } from "../../base/store/session-records.ts";
import type { AnswerBase, AnswerType, AnswerValues, FlowAnswer } from "../../engine/answer-model.ts";
import type { SubTaskElement } from "../../engine/model.ts";
import type { FileMeta } from "../../storage/rows/file-meta.ts";
import type { FlowReportStatus } from "../../storage/rows/flow-report.ts";
import type { UnitType } from "../../storage/rows/legacy-unit.ts";
import type { Unit } from "../../storage/rows/unit.ts";
import type { FileUploadData, UploadRecord } from "../../storage/rows/upload.ts";
import type { CommonDeps } from "../common-deps.ts";
import type { renderCachedImage, withCachedImageUrl } from "../media/cached-image.tsx";
import type { MediaKind, MediaSource } from "../photo/camera/get-media.ts";
import type { PromiseState } from "../ui/promise-state.tsx";
import type { UnitScanResult } from "../unit/unit-scan.ts";

/** What every widget gets. */
export type ElementProps = { deps: CommonDeps; elementId: string; label: string };

/** What a widget that takes answers of this type gets. */
export type AnsweringProps<Type extends AnswerType> = ElementProps & {
  required: boolean;
  /** One text for each rule that the answer breaks; none before the person pressed Done. */
  validationMessages: string[];
  timelineDetails: TimelineDetails | null;
  createAnswer: CreateAnswer<Type>;
  /** Null also when the current answer is of another type. */
  answerValue: AnswerValues[Type] | null;
  /** The value of the newest answer, also before it is drawn. */
  currentValue(): AnswerValues[Type] | null;
};

/** Completes the new answer's base with its type and value, and writes it. */
export type CreateAnswer<Type extends AnswerType = AnswerType> = (
  complete: (base: AnswerBase) => Extract<FlowAnswer, { type: Type }>,
) => Promise<void>;

/** Who answered an element before. Only there while a completed report is edited. */
export type TimelineDetails = {
  /** Oldest first. */
  elementAnswers: FlowAnswer[];
  choicesLookup: Record<string, string> | null;
  /** Whether it was answered after the report was completed. */
  hasBeenEdited: boolean;
  userProfiles: UserProfile[];
};

/** What the page does for the widgets. Each gets only what it needs of this. */
export type WidgetServices = {
  /** The element's newest answer, also before it is drawn. */
  currentAnswer(elementId: string): FlowAnswer | null;
  /** What Done and Back write first, one for each element. `write` tells people when it fails, and gives false. */
  unwritten: { hold(elementId: string, write: () => Promise<boolean>): void; drop(elementId: string): void };
  /** What Done does once nothing is missing. `ask` asks people something at its element, or gives false. */
  askBeforeDone(elementId: string, ask: () => boolean): void;
  /** Keeps the content and queues it for upload. Fails for a kind of file that the app does not take. */
  saveBlob(blob: Blob): Promise<FileUploadData>;
  /** Takes over a file of the device's camera under an id that the caller makes. Gives its extension. */
  saveFile(fileId: string, devicePath: string): Promise<string>;
  /** Lets the person pick files and queues them; refused ones stand among `uploads` with their reason. */
  selectFile(acceptedExtensions: readonly string[]): Promise<(FileUploadData | null)[]>;
  /** Gives the address of a file on the device, or nothing when the person gave up. Null in a browser. */
  deviceGetMedia: ((source: MediaSource, kind: MediaKind) => Promise<string | null>) | null;
  cancelUpload(fileId: string, logger: Logger): Promise<void>;
  /** Remembers where to return to if the system ends the app during a capture. */
  savePathForRecovery(elementId: string): Promise<void>;
  recovery: Recovery | null;
  /** A full-screen preview hides the page's header and footer. */
  onShowPreviewChange(isShown: boolean): void;
  browserCameraDeviceIndexLookup: {
    get(): Promise<number | undefined>;
    set(index: number): Promise<void>;
  };
  /** Draw its files with `Flow_withFileUrl`. */
  fileUrlStates: FileUrlStates;
  /** The files of this report that are or were on their way from this device. */
  uploads: UploadRecord[];
  /** What the server knows of attached files. */
  filesMetaDataMap: ReadonlyMap<string, FileMeta>;
  withCachedImageUrl: typeof withCachedImageUrl;
  renderCachedImage: typeof renderCachedImage;
  /** The units of every list in the report, as far as they are on the device. */
  allUnitsState: PromiseState<Unit[]>;
  /** Has the units read, unless they are already. */
  needUnits(): void;
  /** The units to choose from, by element. */
  flowUnitIds: Record<string, number[]>;
  barcodeScanForUnits: BarcodeScan | false;
  reportStartDate: Date;
  isOnline(): Promise<boolean>;
  routeToSection(sectionId: string): void;
  subtaskReports: ReadonlyMap<string, SubTaskSummary>;
  /** Gives the id of the new report. */
  createSubtask(element: SubTaskElement): Promise<string>;
  deleteSubtask(reportId: string): Promise<void>;
  /** A new one has just been started from here. */
  routeToSubtask(reportId: string, options?: { isNew: boolean }): void;
  isWorkflowDeleted(workflowId: number): boolean;
};

/** The addresses of the files that the answers name, by file id. */
export type FileUrlStates = ReadonlyMap<string, PromiseState<string>>;

/** A capture that the device delivered after it had ended the app. */
export type Recovery = { elementId: string; value: unknown; clear(): void };

export type BarcodeScan = {
  scan(units: readonly Unit[]): Promise<UnitScanResult>;
  fetchUnitType(unitTypeId: number): Promise<UnitType | undefined>;
};

/** What a sub-task's tile shows. */
export type SubTaskSummary = {
  id: string;
  startDate: Date;
  status: FlowReportStatus;
  reportTitle: string | null;
  procedureName: string;
  workflowName: string;
  subjectUnitName?: string;
};
