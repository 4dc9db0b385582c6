/*
 * Shows a camera button and, once the question has an answer, the stored picture with a button to
 * remove it. The answer is the id of a file, not the picture itself. Taking a photo is left to the
 * page through `setActiveImageQuestion`, while removal clears the answer here.
 */
import { RaisedButton } from "../../../../app-core/controls/button.tsx";
import { IconButton } from "../../../../app-core/controls/icon-button.tsx";
import { UI_Icon } from "../../../../app-core/ui/icon.tsx";
import { Form_clearPhotoAnswer } from "../../../../domain/visits/forms/photo-questions.ts";
import { I18N_pickCurrent } from "../../../../i18n/inline-texts.ts";
import { I18N_slug, I18N_translate } from "../../../../i18n/translate.ts";
import { askToDeleteImage } from "../../ask-to-delete-image.ts";
import type { FormQuestionProps } from "./question-props.ts";
import { StoredPhoto } from "./stored-photo.tsx";

export function ImageQuestion({ element, setActiveImageQuestion }: FormQuestionProps) {
  // The clearing is handed over as a callback, so the tap on the bin does not run it directly.
  const askToDelete = () => askToDeleteImage(() => Form_clearPhotoAnswer(element));
  return (
    <div className="photo-btn">
      <RaisedButton
        primary
        icon={UI_Icon("camera")}
        label={I18N_translate("activity.form.takeAPhoto")}
        onClick={() => setActiveImageQuestion(element)}
      />
      {element.data != null && (
        <>
          <StoredPhoto fileId={element.data} label={I18N_slug(element.label)} />
          <IconButton label={I18N_pickCurrent({ enGB: "Remove the photo" })} onClick={askToDelete}>
            <span className="icon icon-bin-2" />
          </IconButton>
        </>
      )}
    </div>
  );
}
