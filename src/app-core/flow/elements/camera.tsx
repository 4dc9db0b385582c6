/*
 * Shows a question that is answered with photos and videos: capture buttons, numbered tiles of the
 * files so far, and a preview over them. `useCaptures` supplies the files, the refusals and the
 * functions that change them, while the component keeps just two things itself: whether the camera
 * overlay is open and the id of the previewed file. A tap on a button runs through `capture`,
 * which chooses between the device, the overlay and the browser's picker. A tap on a tile sets the
 * previewed id, and the type of the file found under it decides which preview appears.
 */
import { useEffect, useState } from "react";
import { Flow_extensibleFileId } from "../../../engine/answers.ts";
import { useAskOnce } from "../../ask-once.ts";
import type { MediaKind, MediaSource } from "../../photo/camera/get-media.ts";
import { AppCore__flow__CameraOverlay } from "../camera/camera-overlay.tsx";
import { Flow_BrowserVideoWarning, Flow_CameraButtons, GalleryButton } from "../camera/capture-buttons.tsx";
import { CapturedTile } from "../camera/captured-tile.tsx";
import { Flow_PhotoPreview } from "../camera/photo-preview.tsx";
import { type CaptureProps, useCaptures } from "../camera/use-captures.ts";
import { Flow_VideoPreview } from "../camera/video-preview.tsx";
import { Flow_Question } from "../question.tsx";
import type { AnsweringProps, WidgetServices } from "../widget-contract.ts";
import "../camera/camera.css";

type Props = CaptureProps &
  Omit<AnsweringProps<"extensible-files">, "answerValue" | "currentValue"> &
  Pick<WidgetServices, "onShowPreviewChange" | "browserCameraDeviceIndexLookup" | "fileUrlStates"> & {
    allowGallerySelection: boolean;
  };

export function AppCore__flow__ElementCamera(props: Props) {
  const { deps, mediaType, allowGallerySelection, browserCameraDeviceIndexLookup, fileUrlStates } = props;
  const { language } = deps;
  // Null is the mark of a plain browser. The same flag steers `capture` and is handed to the
  // buttons and the video warning, so they agree on where the media comes from.
  const isBrowser = props.deviceGetMedia === null;
  const captures = useCaptures(props);
  const [isCameraOpen, setCameraOpen] = useState(false);
  // The id is kept and not the file, so an open preview follows the current entry of
  // `captures.files` and closes by itself once that entry is gone.
  const [previewedId, setPreviewedId] = useState<string | null>(null);
  const previewed = captures.files.find((file) => Flow_extensibleFileId(file) === previewedId);
  useShownPreview(previewed !== undefined, props.onShowPreviewChange);

  const askOnce = useAskOnce();
  // In a browser "camera" merely opens the overlay, which saves through `savePhoto` later, and
  // "gallery" goes to the picker without its `kind`. Elsewhere both sources go to the device.
  const capture = (source: MediaSource, kind: MediaKind) => {
    if (!isBrowser) void askOnce(() => captures.captureOnDevice(source, kind));
    else if (source === "camera") setCameraOpen(true);
    else void askOnce(captures.pickInBrowser);
  };
  const exitPreview = () => setPreviewedId(null);
  // `previewed` belongs to this render, so it still holds the file after `exitPreview` has asked
  // for a new one. It can't be undefined here, as the function is handed only to previews that are
  // drawn while a file is found.
  const deletePreviewed = () => {
    exitPreview();
    void captures.remove(previewed!);
  };

  return (
    <Flow_Question {...props}>
      <div className="AppCore__flow__ElementCamera">
        <div className="AppCore__flow__ElementCamera__buttons">
          <Flow_CameraButtons
            {...{ language, isBrowser, mediaType }}
            onClick={(kind) => capture("camera", kind)}
          />
          {allowGallerySelection && (
            <GalleryButton language={language} onClick={() => capture("gallery", mediaType as MediaKind)} />
          )}
        </div>
        <Flow_BrowserVideoWarning {...{ language, isBrowser, mediaType }} />
        {captures.refusals}
        {captures.files.length > 0 && (
          <div className="AppCore__flow__ElementCamera__photos">
            {captures.files.map((file, index) => {
              // Serves as key and as preview id because it stays with the file. The number shown
              // is the position: with the first of three files deleted, tiles 2 and 3 become 1 and
              // 2.
              const fileId = Flow_extensibleFileId(file);
              return (
                <CapturedTile
                  key={fileId}
                  {...{ deps, file, fileUrlStates }}
                  number={index + 1}
                  onClick={() => setPreviewedId(fileId)}
                />
              );
            })}
          </div>
        )}
        {isCameraOpen && (
          <AppCore__flow__CameraOverlay
            {...{ deps, browserCameraDeviceIndexLookup }}
            savePhoto={captures.savePhoto}
            onClose={() => setCameraOpen(false)}
          />
        )}
        {previewed?.type === "PhotoFile" && (
          <Flow_PhotoPreview
            {...{ deps, fileUrlStates, exitPreview }}
            file={previewed}
            saveAnnotation={(drawing) => captures.saveAnnotation(previewed.photo, drawing)}
            deletePhoto={deletePreviewed}
          />
        )}
        {previewed?.type === "VideoFile" && (
          <Flow_VideoPreview
            {...{ deps, fileUrlStates, exitPreview }}
            videoId={previewed.video}
            deleteVideo={deletePreviewed}
          />
        )}
      </div>
    </Flow_Question>
  );
}

/** The page gets its bars back also when the file, or the whole element, goes away under a preview. */
function useShownPreview(isShown: boolean, onShowPreviewChange: (isShown: boolean) => void): void {
  // A new callback while a preview is open makes the old one hear false and the new one true, so
  // callers should pass a stable function.
  useEffect(() => {
    if (!isShown) return;
    onShowPreviewChange(true);
    return () => onShowPreviewChange(false);
  }, [isShown, onShowPreviewChange]);
}
