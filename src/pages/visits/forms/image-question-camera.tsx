import { useRef } from "react";
import { Plat_Camera } from "../../../app-core/photo/camera/camera.tsx";
import { UI_showSnackbar } from "../../../app-core/ui/snackbar.tsx";
import { err } from "../../../base/log/crash-report.ts";
import type { AnswerValue } from "../../../domain/visits/forms/answer-value.ts";
import { Form_savePhotoAnswer, Form_setCameraFailed } from "../../../domain/visits/forms/photo-questions.ts";
import { I18N_pickCurrent } from "../../../i18n/inline-texts.ts";
import type { FormQuestion } from "../../../storage/rows/form.ts";

type Props = {
  question: FormQuestion;
  /** The form is to be shown again. */
  onComplete: () => void;
  exhaustiveAnswerAdd: (value: AnswerValue) => void;
};

/** Takes the photo that answers a question. */
export function Form_ImageQuestionCamera({ question, onComplete, exhaustiveAnswerAdd }: Props) {
  const isTaken = useRef(false);

  async function addImage(image: string) {
    if (isTaken.current) return; // a second tap
    isTaken.current = true;
    Form_setCameraFailed(false);
    try {
      const fileId = await Form_savePhotoAnswer(question, image);
      onComplete();
      if (fileId !== undefined) exhaustiveAnswerAdd({ type: "pendingPhotos", value: [fileId] });
    } catch (error) {
      err(error);
      UI_showSnackbar(I18N_pickCurrent({ enGB: "Failed to save photo" }));
      onComplete();
    }
  }

  return (
    <Plat_Camera
      addImage={addImage}
      cameraFailed={() => {
        Form_setCameraFailed(true);
        onComplete();
      }}
      cameraResolution={question.cameraResolution}
    />
  );
}
