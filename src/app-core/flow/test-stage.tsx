/*
 * Mounts an element's widget in a small page that remembers what the widget does. `stageWidget`
 * makes two arrays and hands them to `Stage`, which pushes answers and service calls into them, so
 * a test can read them without reaching into React. An answer travels from the widget through
 * `createAnswer` into the state of `Stage`, and returns to the widget as its current answer on the
 * next render.
 */
import { type ReactElement, useRef, useState } from "react";
import { extensionFromUrl } from "../../base/files/file-types.ts";
import { Util_newId } from "../../base/util/new-id.ts";
import type { FlowAnswer } from "../../engine/answer-model.ts";
import type { FlowElement } from "../../engine/model.ts";
import { Uplo_makeFileUploadData } from "../../sync/uploads/file-description.ts";
import { Base_commonDeps, type CommonDeps } from "../common-deps.ts";
import { renderCachedImage, withCachedImageUrl } from "../media/cached-image.tsx";
import { UI_DialogHost } from "../ui/dialog.tsx";
import { AppCore__flow__ElementWidget, type ElementState } from "./element-widget.tsx";
import type { CreateAnswer, WidgetServices } from "./widget-contract.ts";
import "../../../test/styled-page.ts";

type Staged = Partial<Omit<ElementState, "createAnswer">> & {
  deps?: Partial<CommonDeps>;
  /** In the place of the recording ones. */
  services?: Partial<WidgetServices>;
  /** Keeps an answer; a failure is the page's. */
  write?: (answer: FlowAnswer) => Promise<void>;
};

/**
 * Shows an element's widget as the page does: what it answers is its next `answerValue`.
 *
 *   const stage = stageWidget(testElement("radio"), { answer: answer("radio", "radio", "red") });
 *   await render(stage.widget);
 *   await page.getByText("Blue").click();
 *   expect(stage.values()).toEqual(["blue"]);
 *
 * `page.viewport(320, 640)` and `page.screenshot({ path: "../../../.screenshots/radio.png" })` take a picture of it.
 */
export function stageWidget(element: FlowElement, staged: Staged = {}) {
  // `Stage` fills this array and `calls` in place, so they must stay the same objects; a replaced
  // array would leave the test reading the old one.
  const written: FlowAnswer[] = [];
  const calls: unknown[][] = [];
  return {
    /** The answers that the widget gave, oldest first. */
    written,
    // A function, because it has to read the list at the moment of the assertion. An answer whose
    // `write` failed stays in it, and the starting answer is not part of it.
    values: () => written.map(({ value }) => value),
    /** What it asked of the page: the name of the service, and the arguments. */
    calls,
    widget: <Stage {...{ element, staged, written, calls }} />,
  };
}

type StageProps = { element: FlowElement; staged: Staged; written: FlowAnswer[]; calls: unknown[][] };

function Stage({ element, staged, written, calls }: StageProps): ReactElement {
  const [answers, setAnswers] = useState(staged.answer ? [staged.answer] : []);
  const current = answers.at(-1) ?? null;
  // The services are made once and would otherwise hold on to the answer of the first render;
  // through this ref `currentAnswer` gives the newest.
  const latest = useRef(current);
  // Made once per mount, so the widget gets the same functions on each render. The test's own
  // services are spread last and replace the recording ones, which then leave no entry in `calls`.
  const [services] = useState(() => ({
    ...recordingServices(calls),
    currentAnswer: () => latest.current,
    ...staged.services,
  }));

  const createAnswer: CreateAnswer = async (complete) => {
    // The widget's `complete` turns these common fields into a whole answer. `oldAnswer` names the
    // answer that this one follows, and is null for the first.
    const answer = complete({
      id: Util_newId(),
      element: element.id,
      latitude: null,
      longitude: null,
      report: "report",
      timestamp: new Date(),
      user: 1,
      oldAnswer: current?.id ?? null,
    });
    // Set before the state is, since a widget may ask for the current answer before React has
    // rendered again.
    latest.current = answer;
    written.push(answer);
    setAnswers((known) => [...known, answer]);
    try {
      await staged.write?.(answer);
    } catch (error) {
      // Takes the optimistic step back: the ref returns to the earlier answer, and the state drops
      // the failed one by identity. Throwing the error on lets the widget see the failure too.
      latest.current = current;
      setAnswers((known) => known.filter((one) => one !== answer));
      throw error;
    }
  };

  // In `state`, the test's fields may replace the defaults above them, but not `answer` and
  // `createAnswer`, which come after the spread.
  return (
    <>
      <AppCore__flow__ElementWidget
        deps={{ ...Base_commonDeps(), ...staged.deps }}
        element={element}
        services={services}
        state={{
          validationMessages: [],
          timelineDetails: null,
          isSectionInProgress: false,
          ...staged,
          answer: current,
          createAnswer,
        }}
      />
      <UI_DialogHost />
    </>
  );
}

/**
 * Only the services wrapped in `recorded` leave a trace in `calls`; others, such as `isOnline`,
 * answer silently.
 */
function recordingServices(calls: unknown[][]): Omit<WidgetServices, "currentAnswer"> {
  const recorded =
    <Args extends unknown[], Answer>(name: keyof WidgetServices, answer: (...args: Args) => Answer) =>
    (...args: Args): Answer => {
      // Noted before the answer is worked out, so a call that fails is listed as well.
      // `deleteSubtask("a")` leaves ["deleteSubtask", "a"].
      calls.push([name, ...args]);
      return answer(...args);
    };
  return {
    unwritten: { hold: () => {}, drop: () => {} },
    askBeforeDone: () => {},
    saveBlob: recorded("saveBlob", async (blob: Blob) => {
      // A new id for each call, so saving the same blob twice gives two files.
      const fileId = Util_newId();
      return Uplo_makeFileUploadData(fileId, `${fileId}.png`, blob.size, blob.type);
    }),
    saveFile: recorded("saveFile", async (_: string, address: string) => extensionFromUrl(address)),
    selectFile: recorded("selectFile", async () => []),
    deviceGetMedia: null,
    cancelUpload: recorded("cancelUpload", async () => {}),
    savePathForRecovery: recorded("savePathForRecovery", async () => {}),
    recovery: null,
    onShowPreviewChange: recorded("onShowPreviewChange", () => {}),
    browserCameraDeviceIndexLookup: { get: async () => undefined, set: async () => {} },
    fileUrlStates: new Map(),
    uploads: [],
    filesMetaDataMap: new Map(),
    withCachedImageUrl,
    renderCachedImage,
    allUnitsState: { status: "resolved", value: [] },
    needUnits: () => {},
    flowUnitIds: {},
    barcodeScanForUnits: false,
    reportStartDate: new Date("2024-01-15T10:00:00Z"),
    isOnline: async () => true,
    routeToSection: recorded("routeToSection", () => {}),
    subtaskReports: new Map(),
    createSubtask: recorded("createSubtask", async () => "sub-task"),
    deleteSubtask: recorded("deleteSubtask", async () => {}),
    routeToSubtask: recorded("routeToSubtask", () => {}),
    isWorkflowDeleted: () => false,
  };
}
