/*
 * Chooses the widget for an element by its type, and turns the shared state and services into the
 * props of that widget. Entries for elements that take an answer mostly get their common props
 * from answering, while the content, calculation, section and flow entries pass their own. Stored
 * answers go through valueAs or asCameraAnswer, which give null for a type that the widget cannot
 * read. So an element whose kind has changed since it was answered starts as unanswered. Nothing
 * is kept here between renders.
 */
import type { ReactNode } from "react";
import type { AnswerType, AnswerValues, FlowAnswer } from "../../engine/answer-model.ts";
import type { FlowElement } from "../../engine/model.ts";
import type { CommonDeps } from "../common-deps.ts";
import type { CameraAnswer } from "./camera/captured-files.ts";
import { AppCore__flow__ElementCalculation } from "./elements/calculation.tsx";
import { AppCore__flow__ElementCamera } from "./elements/camera.tsx";
import { AppCore__flow__ElementCheckbox } from "./elements/checkbox.tsx";
import { AppCore__flow__ElementConfirmation } from "./elements/confirmation.tsx";
import { AppCore__flow__DateTime } from "./elements/datetime.tsx";
import { AppCore__flow__ElementDropdown } from "./elements/dropdown.tsx";
import { AppCore__flow__ElementFilesSelect } from "./elements/files-select.tsx";
import { AppCore__flow__ElementImageContent } from "./elements/image-content.tsx";
import { AppCore__flow__ElementImageSelect } from "./elements/image-select.tsx";
import { AppCore__flow__ElementLink } from "./elements/link.tsx";
import { AppCore__flow__ElementMultiselectDropdown } from "./elements/multiselect-dropdown.tsx";
import { AppCore__flow__ElementNumber } from "./elements/number.tsx";
import { AppCore__flow__ElementRadio } from "./elements/radio.tsx";
import { AppCore__flow__ElementSection } from "./elements/section.tsx";
import { AppCore__flow__ElementSignature } from "./elements/signature.tsx";
import { AppCore__flow__ElementSubtask } from "./elements/sub-task.tsx";
import { AppCore__flow__ElementTextCapture } from "./elements/text-capture.tsx";
import { AppCore__flow__ElementTextContent } from "./elements/text-content.tsx";
import { AppCore__flow__ElementUnitSelect } from "./elements/unit-select.tsx";
import { AppCore__flow__ElementVideoContent } from "./elements/video-content.tsx";
import { AppCore__flow__ElementYesNo } from "./elements/yes-no.tsx";
import type { AnsweringProps, CreateAnswer, TimelineDetails, WidgetServices } from "./widget-contract.ts";

/** An element as the report's answers leave it. */
export type ElementState = {
  /** The element's newest answer, whatever its type. */
  answer: FlowAnswer | null;
  /**
   * Empty when there is nothing to complain about. Flow_fieldNames marks a field as invalid as
   * soon as there is one message.
   */
  validationMessages: string[];
  /**
   * Anything but null here turns off editing in the flow entry.
   */
  timelineDetails: TimelineDetails | null;
  createAnswer: CreateAnswer;
  calculationValue?: number | null;
  isSectionInProgress: boolean;
};

type Given = { deps: CommonDeps; state: ElementState; services: WidgetServices };

/** Shows an element with the widget of its kind. A kind that this version does not know stays empty. */
export function AppCore__flow__ElementWidget({ element, ...given }: Given & { element: FlowElement }) {
  // The type may be one that the table does not have. Checking own keys keeps a type such as
  // "constructor" from finding a function that the table inherits from Object.
  const render = Object.hasOwn(widgets, element.type) ? widgets[element.type] : undefined;
  // TypeScript cannot tell that the function found belongs to this element's type, hence the cast.
  // It holds because the same element.type chose the key.
  return (render as ((element: FlowElement, given: Given) => ReactNode) | undefined)?.(element, given);
}

/**
 * The mapped type demands an entry for each type in FlowElement and narrows the element to it, so
 * a new kind without an entry does not compile. Defaults use ??, so a weight of 0 or a false that
 * was set stays as it is.
 */
const widgets: {
  [Type in FlowElement["type"]]: (element: Extract<FlowElement, { type: Type }>, given: Given) => ReactNode;
} = {
  "yes-no": (element, given) => (
    <AppCore__flow__ElementYesNo
      {...answering("yes-no", element, given)}
      useIcons={element.useIcons ?? false}
      yesWeight={element.yesWeight ?? 1}
      noWeight={element.noWeight ?? 0}
    />
  ),
  number: (element, given) => (
    <AppCore__flow__ElementNumber
      {...answering("number", element, given)}
      unitOfMeasurement={element.unitOfMeasurement}
    />
  ),
  radio: (element, given) => (
    <AppCore__flow__ElementRadio {...answering("radio", element, given)} choices={element.choices} />
  ),
  checkbox: (element, given) => (
    <AppCore__flow__ElementCheckbox
      {...answering("checkbox", element, given)}
      choices={element.choices}
      maxChoices={element.maxChoices}
    />
  ),
  "image-select": (element, given) => (
    <AppCore__flow__ElementImageSelect
      {...answering("image-select", element, given)}
      choices={element.choices}
      minChoices={element.minChoices}
      maxChoices={element.maxChoices}
      size={element.size}
      withCachedImageUrl={given.services.withCachedImageUrl}
    />
  ),
  photo: (element, given) => {
    // The value alone is not enough for the camera: it accepts answers of type photo and of type
    // extensible-files, and must see which it has. answerValue would be null for a photo answer,
    // so both value props are taken out and the whole answer is passed instead.
    const { answerValue, currentValue, ...common } = answering("extensible-files", element, given);
    const { services } = given;
    return (
      <AppCore__flow__ElementCamera
        {...common}
        answer={asCameraAnswer(given.state.answer)}
        currentAnswer={() => asCameraAnswer(services.currentAnswer(element.id))}
        mediaType={element.kind ?? "photo"}
        allowGallerySelection={element.allowGallerySelection ?? false}
        savePathForRecovery={() => services.savePathForRecovery(element.id)}
        recovery={services.recovery}
        deviceGetMedia={services.deviceGetMedia}
        selectFile={services.selectFile}
        saveBlob={services.saveBlob}
        saveFile={services.saveFile}
        cancelUpload={services.cancelUpload}
        onShowPreviewChange={services.onShowPreviewChange}
        browserCameraDeviceIndexLookup={services.browserCameraDeviceIndexLookup}
        fileUrlStates={services.fileUrlStates}
      />
    );
  },
  confirmation: (element, given) => (
    <AppCore__flow__ElementConfirmation {...answering("confirmation", element, given)} />
  ),
  // The value comes ready in the state, not from an answer, so neither createAnswer nor required
  // is passed. Without a setting it shows 2 decimals: 1.234 becomes 1.23.
  calculation: (element, { deps, state }) => (
    <AppCore__flow__ElementCalculation
      deps={deps}
      elementId={element.id}
      label={element.label}
      validationMessages={state.validationMessages}
      calculationValue={state.calculationValue}
      decimalPlaces={element.decimalPlaces ?? 2}
    />
  ),
  "text-capture": (element, given) => (
    <AppCore__flow__ElementTextCapture
      {...answering("text-capture", element, given)}
      multipleLines={element.multipleLines ?? false}
    />
  ),
  "image-content": (element, { deps, services }) => (
    <AppCore__flow__ElementImageContent
      deps={deps}
      elementId={element.id}
      label={element.label}
      url={element.url}
      withCachedImageUrl={services.withCachedImageUrl}
    />
  ),
  "text-content": (element, { deps }) => (
    <AppCore__flow__ElementTextContent
      deps={deps}
      elementId={element.id}
      label={element.label}
      sanitizedHTML={element.sanitizedHTML}
      displayType={element.displayType}
    />
  ),
  datetime: (element, given) => (
    <AppCore__flow__DateTime
      {...answering("datetime", element, given)}
      selectType={element.selectType}
      reportStartDate={given.services.reportStartDate}
    />
  ),
  // createAnswer is not passed: the widget gets routeToSection to lead people on, and its progress
  // flag comes from the state.
  section: (element, { deps, state, services }) => (
    <AppCore__flow__ElementSection
      deps={deps}
      elementId={element.id}
      label={element.label ?? ""}
      required={element.required ?? false}
      validationMessages={state.validationMessages}
      answerValue={valueAs("section", state.answer)}
      isInProgress={state.isSectionInProgress}
      routeToSection={services.routeToSection}
    />
  ),
  signature: (element, given) => (
    <AppCore__flow__ElementSignature
      {...answering("signature", element, given)}
      saveBlob={given.services.saveBlob}
      unwritten={given.services.unwritten}
      askBeforeDone={given.services.askBeforeDone}
      cancelUpload={given.services.cancelUpload}
      fileUrlStates={given.services.fileUrlStates}
    />
  ),
  dropdown: (element, given) => {
    const common = answering("dropdown", element, given);
    const { choices, maxChoices } = element;
    // A limit of exactly 1 gets the widget for a single choice. A missing limit is undefined, not
    // 1, and so leads to the multiselect, as does a higher number.
    if (maxChoices === 1) return <AppCore__flow__ElementDropdown {...common} choices={choices} />;
    return (
      <AppCore__flow__ElementMultiselectDropdown {...common} choices={choices} maxChoices={maxChoices} />
    );
  },
  "files-select": (element, given) => (
    <AppCore__flow__ElementFilesSelect
      {...answering("files-select", element, given)}
      uploadLimit={element.uploadLimit}
      allowedFileExtensions={element.fileTypes}
      uploads={given.services.uploads}
      selectFile={given.services.selectFile}
      cancelUpload={given.services.cancelUpload}
      filesMetaDataMap={given.services.filesMetaDataMap}
    />
  ),
  "unit-select": (element, given) => (
    <AppCore__flow__ElementUnitSelect
      {...answering("unit-select", element, given)}
      unitIds={given.services.flowUnitIds[element.id] ?? []}
      allUnitsState={given.services.allUnitsState}
      needUnits={given.services.needUnits}
      unitTypes={element.unitTypes}
      maxUnits={element.maxUnits}
      renderCachedImage={given.services.renderCachedImage}
      barcodeScanForUnits={given.services.barcodeScanForUnits}
    />
  ),
  "video-content": (element, { deps, services }) => (
    <AppCore__flow__ElementVideoContent
      deps={deps}
      elementId={element.id}
      label={element.label}
      url={element.url}
      isOnline={services.isOnline}
    />
  ),
  link: (element, { deps }) => (
    <AppCore__flow__ElementLink
      deps={deps}
      elementId={element.id}
      description={element.label}
      url={element.url}
    />
  ),
  // The element's type is flow but its answers are of type reports, so the element's type cannot
  // be used to read them. Without such an answer answerValue is undefined, while currentValue
  // gives null.
  flow: (element, { deps, state, services }) => (
    <AppCore__flow__ElementSubtask
      deps={deps}
      elementId={element.id}
      elementLabel={element.label}
      required={element.required ?? false}
      validationMessages={state.validationMessages}
      createAnswer={state.createAnswer}
      answerValue={valueAs("reports", state.answer) ?? undefined}
      currentValue={() => valueAs("reports", services.currentAnswer(element.id))}
      minReports={element.minReports}
      maxReports={element.maxReports}
      disableEdit={state.timelineDetails !== null}
      isWorkflowDeleted={services.isWorkflowDeleted(element.workflow)}
      subtaskReports={services.subtaskReports}
      createSubtask={() => services.createSubtask(element)}
      deleteSubtask={services.deleteSubtask}
      routeToSubtask={services.routeToSubtask}
    />
  ),
};

/**
 * Builds the props that answerable widgets share. The type is that of the answer, which can differ
 * from the element's: photo asks for extensible-files.
 */
function answering<Type extends AnswerType>(
  type: Type,
  element: { id: string; label: string; required?: boolean },
  { deps, state, services }: Given,
): AnsweringProps<Type> {
  // The cast on createAnswer lets the widget create answers of the type named here and no other.
  // It has no effect at run time.
  return {
    deps,
    elementId: element.id,
    label: element.label,
    required: element.required ?? false,
    validationMessages: state.validationMessages,
    timelineDetails: state.timelineDetails,
    createAnswer: state.createAnswer as CreateAnswer<Type>,
    answerValue: valueAs(type, state.answer),
    // A function, because answerValue is fixed at the time of rendering. A widget that has waited
    // for something can call this afterwards, and the services are asked again at that moment.
    currentValue: () => valueAs(type, services.currentAnswer(element.id)),
  };
}

/**
 * A photo element can hold either type, photo being the older one. Anything else, including no
 * answer, gives null.
 */
function asCameraAnswer(answer: FlowAnswer | null): CameraAnswer | null {
  return answer?.type === "photo" || answer?.type === "extensible-files" ? answer : null;
}

/**
 * Null has three sources: no answer, an answer of another type, or an answer whose own value is
 * null. With the type yes-no, a confirmation answer of true gives null, so that true never reaches
 * the yes-no widget.
 */
function valueAs<Type extends AnswerType>(type: Type, answer: FlowAnswer | null): AnswerValues[Type] | null {
  return answer?.type === type ? (answer.value as AnswerValues[Type] | null) : null;
}
