import { useEffect, useState } from "react";
import { classNames } from "../../../../app-core/class-names.ts";
import { AppCore__ui__Spinner } from "../../../../app-core/ui/spinner.tsx";
import { simpleError } from "../../../../base/log/crash-report.ts";
import { begunInReport } from "../../../../domain/visits/begun-entry.ts";
import { PF_currentTrail } from "../../../../domain/visits/report-state.ts";
import { Rpts_leavePhotos } from "../../../../domain/visits/unit-report/leave-photos.ts";
import { inTurn } from "../../../../domain/visits/unit-report/turns.ts";
import { I18N_pickCurrent } from "../../../../i18n/inline-texts.ts";
import { I18N_translate } from "../../../../i18n/translate.ts";
import type { ProcessFlowAnswer } from "../../../../storage/rows/process-flow.ts";
import { PhotoViews } from "../photos/photo-views.tsx";
import { useTakenPhotos } from "../photos/taken-photos.ts";
import { PF_PurpleButton } from "../purple-button.tsx";
import { useKeptEntry } from "./keep-open-answer.ts";
import { QuestionTitle } from "./question-frame.tsx";
import { giveAnswer, type ProcessFlowQuestionProps } from "./question-props.ts";

type Props = ProcessFlowQuestionProps & { cameraFailed: boolean };
type Begun = ReturnType<typeof begunInReport<number[]>>;

const photosOf = (answer: ProcessFlowAnswer | null) => (answer?.type === "photo" ? answer.value : null);

/** Begins with the photos that were there when the app ended, if it did. */
export function PF_PhotoQuestion(props: Props) {
  const { question, answer } = props;
  const [begun] = useState(() =>
    begunInReport<number[]>(`photos ${PF_currentTrail().length} ${question.id}`),
  );
  const [found, setFound] = useState<{ photos?: number[] }>();
  // biome-ignore lint/correctness/useExhaustiveDependencies: once
  useEffect(() => {
    void begun
      .read(photosOf(answer))
      .catch((error): undefined => void simpleError(error))
      .then((photos) => setFound({ photos }));
  }, []);
  if (found) return <Photos {...props} begun={begun} found={found.photos} />;
  return (
    <div className="photo-question loading">
      <QuestionTitle question={question} />
      <AppCore__ui__Spinner />
    </div>
  );
}

function Photos({ begun, found, ...props }: Props & { begun: Begun; found?: number[] }) {
  const { question, answer, cameraFailed, exhaustiveAnswerWrite } = props;
  const given = photosOf(answer) ?? [];
  const taken = useTakenPhotos(found ?? given);
  const { view, fileIds: value } = taken;
  const { cameraResolution, allowGallery } = question.options;
  const copyOf = (value: number[]) => ({ type: "pendingPhotos", value });
  useKeptEntry(
    question,
    () =>
      Rpts_leavePhotos(question.id, given, taken.whenStored, (kept) => exhaustiveAnswerWrite(copyOf(kept))),
    // They answer the question once people leave it, and not with each look at another app.
    async () => begun.keep(await taken.whenStored(), photosOf(answer)),
  );
  useEffect(() => () => void inTurn(begun.forget).catch(simpleError), [begun]);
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
