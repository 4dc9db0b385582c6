/*
 * Shows the photos of a question with buttons to delete and share them, and one that leads to the
 * camera. It holds no state: the list comes from the caller, and removals go back to it by file
 * id. A photo whose record is gone keeps its place and can still be deleted, but there is nothing
 * of it to share.
 */
import type { ReactNode } from "react";
import { FlatButton } from "../../../../app-core/controls/button.tsx";
import { UI_Icon } from "../../../../app-core/ui/icon.tsx";
import { Sett_share } from "../../../../base/device/share.ts";
import { err } from "../../../../base/log/crash-report.ts";
import { I18N_pickCurrent } from "../../../../i18n/inline-texts.ts";
import { I18N_translate } from "../../../../i18n/translate.ts";
import type { PhotoRecord } from "../../../../storage/rows/photo.ts";
import { askToDeleteImage } from "../../ask-to-delete-image.ts";

/** A photo that is no longer on the device still has its number. */
export type TakenPhoto = { fileId: number; photo?: PhotoRecord };

type Props = {
  images: readonly TakenPhoto[];
  /**
   * Called by way of askToDeleteImage, not straight from the tap on the button.
   */
  removeImage: (fileId: number) => void;
  /**
   * The gallery can ask for the camera and for no other view.
   */
  onChange: (view: "camera") => void;
  addNewImageIcon?: ReactNode;
  /** A text that goes with a photo when it is shared. */
  tags?: string;
};

export function Rpts_PhotoGallery({ images, removeImage, onChange, addNewImageIcon, tags = "" }: Props) {
  return (
    <div className="Rpts_PhotoGallery">
      <ul className="Rpts_PhotoGallery_photos">
        {images.map(({ fileId, photo }) => (
          <li key={fileId} className="Rpts_PhotoGallery_photo">
            {photo ? (
              <img src={photo.dataURI} alt={I18N_translate("pictures.image")} />
            ) : (
              <p>{I18N_pickCurrent({ enGB: "This photo is no longer on this device." })}</p>
            )}
            <div className="Rpts_PhotoGallery_buttons">
              <FlatButton
                label={I18N_translate("pictures.delete")}
                onClick={() => askToDeleteImage(() => removeImage(fileId))}
              />
              {photo && (
                <FlatButton label={I18N_translate("pictures.share")} onClick={() => share(photo, tags)} />
              )}
            </div>
          </li>
        ))}
      </ul>
      <button
        type="button"
        className="action-button"
        aria-label={I18N_translate("pictures.takePicture")}
        onClick={() => onChange("camera")}
      >
        {addNewImageIcon ?? UI_Icon("plus")}
      </button>
    </div>
  );
}

/**
 * Sharing can fail in two ways, by throwing at once or by calling back later. Both end in the same
 * log entry, and the user is told nothing.
 */
function share({ dataURI }: PhotoRecord, message: string): void {
  const report = (error: unknown) => err(error, { extra: { context: "Sharing failed with message" } });
  try {
    const subject = I18N_translate("pictures.image");
    // The picture goes along as its data URI, in a list of one file. Success needs no further
    // step, hence the empty callback.
    Sett_share({ message, subject, files: [dataURI], url: "" }, () => {}, report);
  } catch (error) {
    report(error);
  }
}
