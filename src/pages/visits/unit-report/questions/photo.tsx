import { classNames } from "../../../../app-core/class-names.ts";
import { I18N_pickCurrent } from "../../../../i18n/inline-texts.ts";
import { I18N_translate } from "../../../../i18n/translate.ts";
import { PhotoViews } from "../photos/photo-views.tsx";
import { useTakenPhotos } from "../photos/taken-photos.ts";
import { PF_PurpleButton } from "../purple-button.tsx";
import { useKeptAnswer } from "./keep-open-answer.ts";
import { QuestionTitle } from "./question-frame.tsx";
import { giveAnswer, type ProcessFlowQuestionProps } from "./question-props.ts";

export function PF_PhotoQuestion(props: ProcessFlowQuestionProps & { cameraFailed: boolean }) {
  const { question, answer, cameraFailed } = props;
  const taken = useTakenPhotos(answer?.type === "photo" ? answer.value : []);
  const { view, fileIds: value } = taken;
  const { cameraResolution, allowGallery } = question.options;
  const photos = { type: "photo", value } as const;
  const copy = { type: "pendingPhotos", value };
  useKeptAnswer(props, value.length > 0 ? photos : null, copy);
  return (
    <div className={classNames("photo-question", view === "gallery" ? "gallery-view" : view)}>
      <QuestionTitle question={question} />
      <PhotoViews {...{ taken, cameraFailed, cameraResolution, allowGallery }} />
      {view === "gallery" && (
        <PF_PurpleButton
          label={
            cameraFailed && value.length === 0
              ? I18N_pickCurrent({ enGB: "Continue" })
              : I18N_translate("report.processFlow.submitPhotos")
          }
          onClick={() => giveAnswer(props, photos, copy)}
        />
      )}
    </div>
  );
}
