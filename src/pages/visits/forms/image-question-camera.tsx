import { useRef } from "react";
import { Plat_Camera } from "../../../app-core/photo/camera/camera.tsx";
import { UI_showSnackbar } from "../../../app-core/ui/snackbar.tsx";
import { err } from "../../../base/log/crash-report.ts";
import { Form_savePhotoAnswer, Form_setCameraFailed } from "../../../domain/visits/forms/photo-questions.ts";
import { keepOpenCapture } from "../../../domain/visits/open-capture.ts";
import { I18N_pickCurrent } from "../../../i18n/inline-texts.ts";
import type { FormQuestion } from "../../../storage/rows/form.ts";

type Props = {
  question: FormQuestion;
  /** Names the question among those of the open forms. */
  element: string;
  /** Called when the form is to be shown again. */
  onComplete: () => void;
};

/** Answers a question with a photo, and tells people if that cannot be kept. */
export async function answerWithPhoto(question: FormQuestion, image: string): Promise<boolean> {
  Form_setCameraFailed(false);
  try {
    await Form_savePhotoAnswer(question, image);
    return true;
  } catch (error) {
    err(error);
    UI_showSnackbar(I18N_pickCurrent({ enGB: "Failed to save photo" }));
    return false;
  }
}

/** Takes the photo that answers a question. */
export function Form_ImageQuestionCamera({ question, element, onComplete }: Props) {
  const isTaken = useRef(false);

  async function addImage(image: string) {
    if (isTaken.current) return; // a second tap
    isTaken.current = true;
    await answerWithPhoto(question, image);
    onComplete();
  }

  return (
    <Plat_Camera
      addImage={addImage}
      cameraFailed={() => {
        Form_setCameraFailed(true);
        onComplete();
      }}
      onGiveUp={onComplete}
      beforeCapture={() => keepOpenCapture(element)}
      cameraResolution={question.cameraResolution}
    />
  );
}
