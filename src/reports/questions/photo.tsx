/*
 * Lets people answer a question with photos: they take some, look through them, remove some and
 * submit the rest. The component moves between three views, starting with the camera, or with
 * loading when an earlier answer has photos to read. A new photo is stored, read back and added to
 * the list, and the answer consists of the file ids in that list. Whether the camera failed is
 * kept in `ReportState` and comes in as a prop, while the photos and the view are the component's
 * own.
 */
import { useEffect, useState } from "react";
import { ActivityStore } from "../../activities/activity-store.ts";
import { Form_readPhoto, Form_storePhoto } from "../../activities/photo-answers.ts";
import { classNames } from "../../app-core/class-names.ts";
import { Plat_Camera } from "../../app-core/photo/camera/camera.tsx";
import { UI_Icon } from "../../app-core/ui/icon.tsx";
import { UI_showSnackbar } from "../../app-core/ui/snackbar.tsx";
import { AppCore__ui__Spinner } from "../../app-core/ui/spinner.tsx";
import { err } from "../../base/log/crash-report.ts";
import { I18N_pickCurrent } from "../../i18n/inline-texts.ts";
import { I18N_translate } from "../../i18n/translate.ts";
import { PF_PurpleButton } from "../purple-button.tsx";
import { ReportState, Rpts_emitChange } from "../report-state.ts";
import { Rpts_PhotoGallery, type TakenPhoto } from "./photo-gallery.tsx";
import { QuestionTitle } from "./question-frame.tsx";
import { giveAnswer, type QuestionProps } from "./question-props.ts";

/**
 * "loading" is also used as a class name on the outer element, so renaming it changes the styling.
 */
type View = "loading" | "camera" | "gallery";

export function PF_PhotoQuestion(props: QuestionProps & { cameraFailed: boolean }) {
  const { question, answer, cameraFailed } = props;
  // An answer of another type counts as no photos, and the question then opens with the camera.
  const earlier = answer?.type === "photo" ? answer.value : [];
  const [photos, setPhotos] = useState<readonly TakenPhoto[]>([]);
  const [view, setView] = useState<View>(earlier.length > 0 ? "loading" : "camera");

  // biome-ignore lint/correctness/useExhaustiveDependencies: only what was there when the page opened
  useEffect(() => {
    // Without earlier photos the camera is already showing, and going on would replace it with an
    // empty gallery.
    if (earlier.length === 0) return;
    void readPhotos(earlier).then((read) => {
      setPhotos(read);
      setView("gallery");
    });
  }, []);

  const addImage = async (image: string) => {
    // Takes the camera off the page while the photo is being stored, so that no second one is
    // taken meanwhile.
    setView("loading");
    try {
      const { fileId } = await Form_storePhoto(ActivityStore.getVisitId()!, image);
      const taken = await Form_readPhoto(fileId);
      // Adds to the list as it is by now, not as it was when the photo was taken. The failure flag
      // is cleared only after storing and reading have both worked.
      setPhotos((present) => [...present, taken]);
      setCameraFailed(false);
    } catch (error) {
      err(error);
      UI_showSnackbar(I18N_pickCurrent({ enGB: "Failed to save photo" }));
    }
    // Reached after a failure, too: the photos taken before are still there to be submitted.
    setView("gallery");
  };
  const submit = () => {
    // The list may be empty, as when people continue without a camera; the answer then has an
    // empty `value`.
    const value = photos.map(({ fileId }) => fileId);
    void giveAnswer(props, { type: "photo", value }, { type: "pendingPhotos", value });
  };
  // A failed camera with two earlier photos still shows the gallery, next to the message. With
  // none, there is a button to try the camera again, and the other one reads "Continue".
  const hasNothing = cameraFailed && photos.length === 0;

  return (
    <div
      className={classNames(
        "photo-question",
        view === "gallery" && "gallery-view",
        view === "loading" && view,
      )}
    >
      <QuestionTitle question={question} />
      {view === "loading" && <AppCore__ui__Spinner />}
      {view === "camera" && (
        <Plat_Camera
          addImage={addImage}
          cameraFailed={() => {
            setCameraFailed(true);
            setView("gallery");
          }}
          cameraResolution={question.options.cameraResolution}
          allowGallery={question.options.allowGallery}
        />
      )}
      {view === "gallery" && (
        <>
          {!hasNothing && (
            <Rpts_PhotoGallery
              images={photos}
              removeImage={(fileId) => setPhotos(photos.filter((photo) => photo.fileId !== fileId))}
              onChange={setView}
              addNewImageIcon={UI_Icon("camera")}
            />
          )}
          {cameraFailed && (
            <p className="PF_PhotoQuestion_camera-failed">{I18N_translate("camera.cameraFailed")}</p>
          )}
          {hasNothing && (
            <PF_PurpleButton
              label={I18N_translate("pictures.takePicture")}
              onClick={() => setView("camera")}
            />
          )}
          <PF_PurpleButton
            label={
              hasNothing
                ? I18N_pickCurrent({ enGB: "Continue" })
                : I18N_translate("report.processFlow.submitPhotos")
            }
            onClick={submit}
          />
        </>
      )}
    </div>
  );
}

/** What cannot be read keeps its number in the answer. */
function readPhotos(fileIds: readonly number[]): Promise<TakenPhoto[]> {
  // Each read has its own `catch`, since a single rejection would make `Promise.all` lose all of
  // them. If 5 of `[4, 5]` cannot be read, its entry is just `{ fileId: 5 }`, and submitting still
  // gives `[4, 5]`.
  const read = (fileId: number) =>
    Form_readPhoto(fileId).catch((error): TakenPhoto => {
      err(error);
      return { fileId };
    });
  return Promise.all(fileIds.map(read));
}

/**
 * The flag lives outside the component, so setting it has to be followed by `Rpts_emitChange` for
 * listeners to hear of it.
 */
function setCameraFailed(hasFailed: boolean): void {
  ReportState.cameraFailed.set(hasFailed);
  Rpts_emitChange();
}
