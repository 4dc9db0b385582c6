/*
 * Leads from a live camera picture to a saved photo in one pass. The capture component hands its
 * video and functions to the children here; the button passes takePhoto to take, which runs taking
 * and saving as one promise. The status of that promise decides the view: the camera before it
 * starts, then a message, and onClose once it resolves. After a failure the message stays until
 * people close the overlay.
 */
import { useEffect, useState } from "react";
import { I18N_pick, type LanguageTexts } from "../../../i18n/inline-texts.ts";
import type { CommonDeps } from "../../common-deps.ts";
import { IconButton } from "../../controls/icon-button.tsx";
import { AppCore__photo__BrowserPhotoCapture } from "../../photo/browser-photo-capture.tsx";
import { unusableCameraText } from "../../photo/camera/unusable-camera.ts";
import { AppCore__ui__CrossIcon } from "../../ui/icons.tsx";
import { PromiseState_useState } from "../../ui/promise-state.tsx";
import type { WidgetServices } from "../widget-contract.ts";

type Props = Pick<WidgetServices, "browserCameraDeviceIndexLookup"> & {
  deps: CommonDeps;
  /** The photo is safe once this resolves. */
  savePhoto: (photo: Blob) => Promise<void>;
  /**
   * Called by the cross, by the modal and after a successful save.
   */
  onClose: () => void;
};

/** The longest side of a photo, in pixels. */
const targetSize = 720;

/** Covers the window with what a camera of the browser sees, takes one photo, and closes once that is kept. */
export function AppCore__flow__CameraOverlay(props: Props) {
  const { deps, browserCameraDeviceIndexLookup, savePhoto, onClose } = props;
  // Covers both taking and saving, so a failure of either ends as "rejected".
  const saving = PromiseState_useState<void>(deps);
  const { status } = saving.promiseState;
  // About the camera, not the saving: set when the capture component reports a failure, and
  // cleared when people switch to another camera.
  const [hasFailed, setHasFailed] = useState(false);
  const text = (texts: LanguageTexts) => I18N_pick(deps.language, texts);

  // biome-ignore lint/correctness/useExhaustiveDependencies: once
  useEffect(() => {
    // Depends on the status alone, so a caller that passes a new onClose with each render does not
    // get it called again.
    if (status === "resolved") onClose();
  }, [status]);

  // Gets takePhoto as an argument because it exists only within the children of the capture
  // component.
  const take = (takePhoto: (size: number) => Promise<Blob | undefined>) => {
    const save = async () => {
      const photo = await takePhoto(targetSize);
      // Turns a missing picture into a rejection. Without it savePhoto would be given undefined.
      if (!photo) throw new Error("The camera gave no picture");
      await savePhoto(photo);
    };
    // An uncaught rejection would be reported by the browser as unhandled, though the status
    // already holds the failure.
    saving.trigger(save).catch(() => {}); // the message says so
  };

  return (
    <quelby-modal z-index={4} close={onClose}>
      <div className="AppCore__flow__CameraOverlay">
        <h2 className="AppCore__flow__CameraOverlay__name">{text({ enGB: "Camera" })}</h2>
        <IconButton
          className="AppCore__flow__CameraOverlay__close"
          label={text({ enGB: "Close" })}
          onClick={onClose}
        >
          <AppCore__ui__CrossIcon color="white" />
        </IconButton>
        {status === "not-triggered" ? (
          <AppCore__photo__BrowserPhotoCapture
            {...{ deps, browserCameraDeviceIndexLookup }}
            onFailure={() => setHasFailed(true)}
          >
            {({ videoElement, devices, recording, takePhoto, toggleCamera }) => (
              <>
                {hasFailed ? (
                  <Message text={unusableCameraText()} />
                ) : (
                  <div className={`AppCore__flow__CameraOverlay__video${recording ? " recording" : ""}`}>
                    {videoElement}
                  </div>
                )}
                {/* The chosen camera is remembered: from one that fails people must get to another. */}
                {(recording || hasFailed) && (
                  <div className="AppCore__flow__CameraOverlay__buttons">
                    {devices.length > 1 && (
                      <OverlayButton
                        label={text({ enGB: "Toggle Camera" })}
                        onClick={() => {
                          // Without this the message would go on hiding the next camera's picture,
                          // even if that one works. If it fails too, onFailure sets the flag
                          // again.
                          setHasFailed(false);
                          toggleCamera();
                        }}
                      />
                    )}
                    {!hasFailed && (
                      <OverlayButton label={text({ enGB: "Take a Photo" })} onClick={() => take(takePhoto)} />
                    )}
                  </div>
                )}
              </>
            )}
          </AppCore__photo__BrowserPhotoCapture>
        ) : (
          <Message
            text={
              status === "rejected"
                ? text({ enGB: "Failed to save photo" })
                : text({ enGB: "Saving photo..." })
            }
          />
        )}
      </div>
    </quelby-modal>
  );
}

/**
 * The status role has changes read out without interrupting. Saving and its failure use the same
 * element, so the second text is announced as a change.
 */
function Message({ text }: { text: string }) {
  return (
    <div className="AppCore__flow__CameraOverlay__message" role="status">
      {text}
    </div>
  );
}

/**
 * The button type keeps a press from submitting a form around it.
 */
function OverlayButton({ label, onClick }: { label: string; onClick: () => void }) {
  return (
    <button type="button" className="AppCore__flow__CameraOverlay__button" onClick={onClick}>
      {label}
    </button>
  );
}
