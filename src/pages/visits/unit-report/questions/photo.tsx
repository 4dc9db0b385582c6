/*
 * Answers a question with photos that are taken, looked at and deleted on the spot.
 * `useTakenPhotos` holds the photos and the view, `PhotoViews` draws them, and the button here
 * submits their file numbers. Photos not yet submitted are kept under `begun` when the app is put
 * away, and go through `Rpts_leavePhotos` when people leave the question.
 */
import { useEffect, useState } from "react";
import { classNames } from "../../../../app-core/class-names.ts";
import { simpleError } from "../../../../base/log/crash-report.ts";
import { begunInReport } from "../../../../domain/visits/begun-entry.ts";
import { PF_currentTrail } from "../../../../domain/visits/report-state.ts";
import { Rpts_leavePhotos } from "../../../../domain/visits/unit-report/leave-photos.ts";
import { inTurn } from "../../../../domain/visits/unit-report/turns.ts";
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
  // Null means never answered as photos, unlike an answer with an empty list. `begun` gets this
  // value, while the rest works with `given`.
  const answered = answer?.type === "photo" ? answer.value : null;
  const given = answered ?? [];
  // Made once, so the key stays the same while the question is open. It holds the trail length:
  // question 12 met at step 3 uses "photos 3 12", and met again at step 7 it has an entry of its
  // own.
  const [begun] = useState(() =>
    begunInReport<number[]>(`photos ${PF_currentTrail().length} ${question.id}`),
  );
  // The undefined lets the default decide: the gallery if there are earlier photos, otherwise the
  // camera.
  const taken = useTakenPhotos(given, undefined, () => begun.read(answered));
  const { view, fileIds: value } = taken;
  const { cameraResolution, allowGallery } = question.options;
  const copyOf = (value: number[]) => ({ type: "pendingPhotos", value });
  useKeptEntry(
    question,
    () =>
      Rpts_leavePhotos(question.id, given, taken.whenStored, (kept) => exhaustiveAnswerWrite(copyOf(kept))),
    // They answer the question once people leave it, and not with each look at another app.
    async () => begun.keep(await taken.whenStored(), answered),
  );
  // React runs cleanups in the order of their effects, so on leaving this one starts after the
  // cleanup of `useKeptEntry`, which hands over the photos.
  useEffect(() => () => void inTurn(begun.forget).catch(simpleError), [begun]);
  // While a photo is being stored the view is "loading", so the submit button is gone and `value`
  // cannot be submitted without that photo.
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
