/*
 * Shows a spinner, the camera or the gallery, as the `view` of `taken` says, and holds no state of
 * its own. The camera hands a new picture to `taken.add`, which switches to the loading view while
 * it stores and then to the gallery. Deletions go to `taken.remove`, and the gallery changes the
 * view through `setView`.
 */
import { Plat_Camera } from "../../../../app-core/photo/camera/camera.tsx";
import { UI_Icon } from "../../../../app-core/ui/icon.tsx";
import { AppCore__ui__Spinner } from "../../../../app-core/ui/spinner.tsx";
import { keepOpenCapture } from "../../../../domain/visits/open-capture.ts";
import { I18N_translate } from "../../../../i18n/translate.ts";
import { useLayer } from "../../../../shared/use-layer.ts";
import { PF_PurpleButton } from "../purple-button.tsx";
import { Rpts_PhotoGallery } from "./photo-gallery.tsx";
import type { TakenPhotos } from "./taken-photos.ts";

type Props = {
  taken: TakenPhotos;
  cameraFailed: boolean;
  cameraResolution?: string;
  allowGallery?: boolean;
  tags?: string;
  /** Called when people leave the camera without a photo. Without it they return to the photos so far. */
  onGiveUp?: () => void;
};

/** The camera, or the photos so far. Where the camera has failed, it can be tried again. */
export function PhotoViews({ taken, cameraFailed, tags, ...camera }: Props) {
  const { photos, view, setView } = taken;
  // This hook has to stay above the early returns, as React needs the same hooks in each render.
  useLayer(taken.isCameraOverPhotos, () => setView("gallery"));
  if (view === "loading") return <AppCore__ui__Spinner />;
  if (view === "camera") {
    // The spread comes last, so an `onGiveUp` of the caller replaces the one given here. Without
    // it, people with no photos stay at the camera where the gallery is allowed, and otherwise go
    // to the photos.
    return (
      <Plat_Camera
        addImage={taken.add}
        cameraFailed={taken.cameraFailed}
        onGiveUp={() => (photos.length > 0 || !camera.allowGallery) && setView("gallery")}
        beforeCapture={() => keepOpenCapture("photos", taken.fileIds)}
        {...camera}
      />
    );
  }
  // With a failed camera and no photos, the message and the button to try again stand alone. With
  // a failed camera and two photos, the gallery and the message show, without that button.
  return (
    <>
      {!(cameraFailed && photos.length === 0) && (
        <Rpts_PhotoGallery
          images={photos}
          removeImage={taken.remove}
          onChange={setView}
          addNewImageIcon={UI_Icon("camera")}
          tags={tags}
        />
      )}
      {cameraFailed && (
        <p className="PF_PhotoQuestion_camera-failed">{I18N_translate("camera.cameraFailed")}</p>
      )}
      {cameraFailed && photos.length === 0 && (
        <PF_PurpleButton label={I18N_translate("pictures.takePicture")} onClick={() => setView("camera")} />
      )}
    </>
  );
}
