import { classNames } from "../../../../app-core/class-names.ts";
import { Rpts_leavePhotos } from "../../../../domain/visits/unit-report/leave-photos.ts";
import { I18N_pickCurrent } from "../../../../i18n/inline-texts.ts";
import { I18N_translate } from "../../../../i18n/translate.ts";
import { PhotoViews } from "../photos/photo-views.tsx";
import { useTakenPhotos } from "../photos/taken-photos.ts";
import { PF_PurpleButton } from "../purple-button.tsx";
import { useKeptEntry } from "./keep-open-answer.ts";
import { QuestionTitle } from "./question-frame.tsx";
import { giveAnswer, type ProcessFlowQuestionProps } from "./question-props.ts";

export function PF_PhotoQuestion(props: ProcessFlowQuestionProps & { cameraFailed: boolean }) {
  const { question, answer, cameraFailed, exhaustiveAnswerWrite } = props;
  const given = answer?.type === "photo" ? answer.value : [];
  const taken = useTakenPhotos(given);
  const { view, fileIds: value } = taken;
  const { cameraResolution, allowGallery } = question.options;
  const copyOf = (value: number[]) => ({ type: "pendingPhotos", value });
  useKeptEntry(question, () =>
    Rpts_leavePhotos(question.id, given, taken.whenStored, (kept) => exhaustiveAnswerWrite(copyOf(kept))),
  );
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
          onClick={() => giveAnswer(props, { type: "photo", value }, copyOf(value))}
        />
      )}
    </div>
  );
}
