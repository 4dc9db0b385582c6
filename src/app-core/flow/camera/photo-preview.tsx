/*
 * Shows one photo in `PreviewModal` with an extra "Annotate" button. Pressing it puts the file
 * into `drawnOn`, and while that holds a file the drawing page takes the modal's place through
 * `instead`. Cancelling, or a save that has succeeded, sets it back to null, and the preview
 * returns. The addresses of the photo and of its drawing come from `fileUrlStates`.
 */
import { useState } from "react";
import type { PhotoFile } from "../../../engine/answer-model.ts";
import { I18N_pick } from "../../../i18n/inline-texts.ts";
import type { CommonDeps } from "../../common-deps.ts";
import type { PromiseState } from "../../ui/promise-state.tsx";
import { AppCore__photo__AnnotationPage } from "../drawing/annotation-page.tsx";
import type { FileUrlStates } from "../widget-contract.ts";
import { AnnotatedPhoto } from "./annotated-photo.tsx";
import { PreviewModal } from "./preview-modal.tsx";

type Props = {
  deps: CommonDeps;
  file: PhotoFile;
  fileUrlStates: FileUrlStates;
  /** Keeps a drawing as the photo's own. */
  saveAnnotation: (drawing: Blob) => Promise<void>;
  deletePhoto: () => void;
  exitPreview: () => void;
};

export function Flow_PhotoPreview(props: Props) {
  const { deps, file, fileUrlStates, deletePhoto, exitPreview } = props;
  // Holds the file as it was when "Annotate" was pressed. Null makes `instead` null too, which
  // `PreviewModal` takes as a sign to show the preview itself.
  const [drawnOn, setDrawnOn] = useState<PhotoFile | null>(null);
  const saveAnnotation = async (drawing: Blob) => {
    // A rejection leaves here, before `drawnOn` is cleared, so the drawing page stays open with
    // its strokes and can tell people of the failure.
    await props.saveAnnotation(drawing);
    setDrawnOn(null);
  };
  return (
    <PreviewModal
      language={deps.language}
      name={{ enGB: "Photo" }}
      deletion={{
        heading: { enGB: "Delete image?" },
        question: { enGB: "Are you sure you want to delete this image? This action cannot be undone." },
      }}
      onDelete={deletePhoto}
      onExit={exitPreview}
      action={
        <button type="button" className="AppCore__flow__Preview-annotate" onClick={() => setDrawnOn(file)}>
          <quelby-icon icon-name="annotate" />
          <span className="AppCore__flow__Preview-annotate-text">
            {I18N_pick(deps.language, { enGB: "Annotate" })}
          </span>
        </button>
      }
      instead={
        drawnOn && (
          <AppCore__photo__AnnotationPage
            deps={deps}
            photoState={addressOf(fileUrlStates, drawnOn.photo)}
            annotationState={drawnOn.annotation ? addressOf(fileUrlStates, drawnOn.annotation) : noDrawing}
            onSave={saveAnnotation}
            onCancel={() => setDrawnOn(null)}
          />
        )
      }
    >
      <div className="AppCore__flow__Preview-image-wrapper">
        <AnnotatedPhoto {...{ deps, file, fileUrlStates }} />
      </div>
    </PreviewModal>
  );
}

/**
 * For a photo without an annotation there is nothing to wait for, so people can start on an empty
 * drawing as soon as the photo is there.
 */
const noDrawing: PromiseState<null> = { status: "resolved", value: null };

/** A drawing that nobody has looked for yet counts as on its way: a new one, begun without it, would replace it. */
function addressOf(fileUrlStates: FileUrlStates, fileId: string): PromiseState<string> {
  return fileUrlStates.get(fileId) ?? { status: "in-progress", cancel: () => {} };
}
