/*
 * Shows the question at the end of the current trail, with the history bar above it and the
 * earlier answers at its left. Trail and questions are read from the report state at each drawing,
 * so a longer or shorter trail brings up another question. `frame` puts the same page around
 * messages and questions alike. `Question` then picks the component for the question's type and
 * hands it the earlier answer, the draft, what is asked about, and the function that writes the
 * readable copy.
 */
import { type ReactNode, useLayoutEffect, useRef } from "react";
import { Base_commonDeps } from "../../../../app-core/common-deps.ts";
import { AppCore__page__Page } from "../../../../app-core/page/page.tsx";
import { Settling } from "../../../../app-core/ui/settling.tsx";
import { PF_currentTrail, ReportState, Rpts_questions } from "../../../../domain/visits/report-state.ts";
import {
  Rpts_buildExhaustiveAnswers,
  Rpts_mergeExhaustiveAnswers,
} from "../../../../domain/visits/unit-report/exhaustive-answers.ts";
import { cycleAt } from "../../../../domain/visits/unit-report/process-flow/trail.ts";
import { I18N_slug, I18N_translate } from "../../../../i18n/translate.ts";
import type { Form } from "../../../../storage/rows/form.ts";
import type { Fix, Issue } from "../../../../storage/rows/issue-and-fix.ts";
import type { UnitInstance } from "../../../../storage/rows/unit-report.ts";
import { PF_ChoiceQuestion } from "./choice.tsx";
import { PF_DisplayPDFNode } from "./display-pdf.tsx";
import { PF_DisplayImageNode, PF_DisplayMarkdownNode, PF_DisplayVideoNode } from "./displays.tsx";
import { PF_FormQuestion } from "./form.tsx";
import { PF_History, PF_HistoryTopBar } from "./history.tsx";
import { PF_QuestionNotRecognised } from "./not-recognised.tsx";
import { PF_NoteQuestion } from "./note.tsx";
import { PF_NumericQuestion } from "./numeric.tsx";
import { PF_PhotoQuestion } from "./photo.tsx";
import type { ProcessFlowQuestionProps } from "./question-props.ts";
import { PF_YesNoQuestion } from "./yes-no.tsx";
import "../../../../css/icons.css";
import "../process-flow.css";

type Props = {
  activityId?: number;
  actionUnits: UnitInstance[];
  issues: readonly Issue[];
  fixes: readonly Fix[];
  formsLookup: ReadonlyMap<number, Form>;
  header: ReactNode;
};

/** Asks one question after the other, about the selected units or about the location. */
export function PF_ProcessFlow(props: Props) {
  const questions = Rpts_questions();
  const trail = PF_currentTrail();
  // The open question is the last entry. An empty trail gives undefined here, and so does an id
  // that the lookup lacks at the next line; both end in the "no question found" message.
  const current = trail.at(-1);
  const question = current && questions.get(current.question);
  const place = useRef<HTMLDivElement>(null);
  // biome-ignore lint/correctness/useExhaustiveDependencies: each question begins at its top
  useLayoutEffect(() => {
    // Runs before the browser paints, so the new question is not first seen at the old scroll
    // position. The hooks stand above the early returns because React needs them in the same order
    // at each drawing.
    place.current?.querySelector("main")?.scrollTo({ top: 0 });
  }, [trail.length]);
  const frame = (body: ReactNode, extra: { bar?: ReactNode; leftContent?: ReactNode } = {}) => (
    <div className="PF_ProcessFlow_root" ref={place}>
      <AppCore__page__Page
        deps={Base_commonDeps()}
        header={
          <>
            {props.header}
            {extra.bar}
          </>
        }
        leftContent={extra.leftContent}
      >
        {body}
      </AppCore__page__Page>
    </div>
  );
  // Asked before the missing question, since without a flow the more general message below would
  // hide the cause.
  if (!ReportState.processFlow.get()) {
    return frame(<p className="PF_message">Unable to find process flow for this activity</p>);
  }
  if (!question)
    return frame(<p className="PF_message">{I18N_translate("report.processFlow.noQuestionFound")}</p>);

  const { activityId, actionUnits } = props;
  // The index is that of the open question: a trail of 3 entries gives 2. It cannot be -1, as an
  // empty trail has returned above.
  const cycleId = cycleAt(trail, trail.length - 1);
  // Any type other than "units" is treated as being about the location.
  const isAboutUnits = ReportState.processFlowType.get() === "units";
  const given: ProcessFlowQuestionProps = {
    question,
    answer: current.answer,
    draft: current.draft,
    selectedItems: isAboutUnits
      ? { type: "units", actionUnits }
      : { type: "location", location: ReportState.location.get() },
    // It uses what the question was about when it was drawn: by the time of the writing the trail has moved on.
    exhaustiveAnswerWrite: async (value) => {
      // Both ids are kept: the unit's own id and that of its instance in this report.
      const units = actionUnits.map(({ unit, instanceId }) => ({ id: unit.id, instance: instanceId }));
      const subject = isAboutUnits ? ({ type: "units", units } as const) : ({ type: "location" } as const);
      // This `place` says where the copy belongs and hides the ref of the same name above.
      const place = { activityId, pfNodeId: question.id, cycleId };
      await Rpts_mergeExhaustiveAnswers(
        Rpts_buildExhaustiveAnswers({ ...place, label: I18N_slug(question.label) ?? "", value, subject }),
      );
    },
  };
  // The key makes React build the question anew at each step. Without it, two numeric questions in
  // a row would share one component, and what was typed for the first could show up in the second.
  const body = (
    <Settling step={trail.length}>
      <Question key={trail.length} {...props} {...given} cycleId={cycleId} />
    </Settling>
  );
  return frame(body, {
    bar: <PF_HistoryTopBar currentAnswers={trail} />,
    leftContent: <PF_History currentAnswers={trail} questionLookup={questions} />,
  });
}

/**
 * Takes `issues` and `fixes` out of the props, so that the choice question gets them as one plain
 * list of ids and labels and the other components do not get them at all.
 */
function Question({
  issues,
  fixes,
  ...props
}: Props & ProcessFlowQuestionProps & { cycleId: number | undefined }) {
  switch (props.question.type) {
    case "yes-no":
      return <PF_YesNoQuestion {...props} />;
    case "numeric":
      return <PF_NumericQuestion {...props} />;
    // Issue labels go through `I18N_slug`, while the titles of fixes below are passed on as they
    // are.
    case "select-issue":
      return (
        <PF_ChoiceQuestion
          {...props}
          definitions={issues.map(({ id, label }) => ({ id, label: I18N_slug(label as string) }))}
        />
      );
    case "select-fix":
      return (
        <PF_ChoiceQuestion
          {...props}
          definitions={fixes.map(({ fixId, title }) => ({ id: fixId, label: title }))}
        />
      );
    case "photo":
      return <PF_PhotoQuestion {...props} cameraFailed={ReportState.cameraFailed.get()} />;
    case "note":
      return <PF_NoteQuestion {...props} />;
    case "form":
      return <PF_FormQuestion {...props} />;
    case "display-markdown":
      return <PF_DisplayMarkdownNode {...props} />;
    case "display-image":
      return <PF_DisplayImageNode {...props} />;
    case "display-video":
      return <PF_DisplayVideoNode {...props} />;
    case "display-pdf":
      return <PF_DisplayPDFNode {...props} />;
    // A type that has no component here still gets a page, so the history around it stays usable.
    default:
      return <PF_QuestionNotRecognised />;
  }
}
