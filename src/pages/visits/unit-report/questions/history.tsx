/*
 * Shows the way through the questions, as a list with a button for each known one and as a top bar
 * with the step number and a way back. Both lead through `goBackTo`, which first keeps what was
 * entered in the open question and then looks back to a position in the trail. A position is an
 * index into `currentAnswers`, counted from 0, whose last entry is the current question.
 */
import { useEffect, useRef } from "react";
import { classNames } from "../../../../app-core/class-names.ts";
import { UI_DetailTopBar } from "../../../../app-core/ui/detail-top-bar.tsx";
import { tellFailure } from "../../../../app-core/ui/tell-failure.ts";
import { Rpts_lookBack } from "../../../../domain/visits/unit-report/look-back.ts";
import { I18N_pickCurrent } from "../../../../i18n/inline-texts.ts";
import { I18N_slug, I18N_translate } from "../../../../i18n/translate.ts";
import { closeTopLayer } from "../../../../shared/layers.ts";
import type { ProcessFlowQuestion, ProcessFlowStep } from "../../../../storage/rows/process-flow.ts";
import { keepOpenAnswer } from "./keep-open-answer.ts";

type Trail = { currentAnswers: readonly ProcessFlowStep[] };

const goBackTo = (position: number) =>
  tellFailure(async () => {
    // Has to finish before the trail changes: an entry is kept only while its question is still
    // the open one. If keeping fails, people stay where they are.
    await keepOpenAnswer();
    await Rpts_lookBack(position);
  });

/** The questions so far: a tap goes back to one. */
export function PF_History({
  currentAnswers,
  questionLookup,
}: Trail & { questionLookup: ReadonlyMap<number, ProcessFlowQuestion> }) {
  const list = useRef<HTMLDivElement>(null);
  // Has no dependency list, so it runs after each render and keeps the newest question in sight at
  // the bottom.
  useEffect(() => {
    list.current?.scrollTo({ top: list.current.scrollHeight });
  });
  return (
    <nav className="PF_History" aria-label={I18N_pickCurrent({ enGB: "History" })}>
      <h2 className="PF_History_title">{I18N_pickCurrent({ enGB: "History" })}</h2>
      <div className="PF_History_questions" ref={list}>
        {currentAnswers.map(({ question: id }, index) => {
          // A question missing from the lookup gets no button, but its index still counts, so the
          // other buttons lead to the right positions.
          const question = questionLookup.get(id);
          const isCurrent = index === currentAnswers.length - 1;
          return (
            question && (
              <button
                // biome-ignore lint/suspicious/noArrayIndexKey: a question can occur several times
                key={index}
                type="button"
                className="PF_History_button"
                aria-current={isCurrent ? "step" : undefined}
                onClick={() => goBackTo(index)}
              >
                {I18N_slug(question.label)}
              </button>
            )
          );
        })}
      </div>
    </nav>
  );
}

export function PF_HistoryTopBar({ currentAnswers }: Trail) {
  // With three steps the current one has index 2 and the previous one index 1. A single step gives
  // -1 and an empty trail -2, and both count as the first.
  const previous = currentAnswers.length - 2;
  const isFirst = previous < 0;
  // `aria-disabled` does not stop clicks, so the handler checks `isFirst` itself. After the first
  // step, a tap closes the top layer if there is one, such as the camera over the photos, and goes
  // back a question only if there was none.
  const title = (
    <button
      type="button"
      className="PF_HistoryTopBar_titleSpan"
      aria-disabled={isFirst}
      onClick={() => isFirst || closeTopLayer() || goBackTo(previous)}
    >
      <span className={classNames("icon icon-left PF_HistoryTopBar_backArrow", isFirst && "disabled")} />
      <span className="PF_HistoryTopBar_stepCount">
        {I18N_translate("report.processFlow.step", [currentAnswers.length])}
      </span>
    </button>
  );
  return <UI_DetailTopBar hasNav={false} title={title} />;
}
