import type { MouseEvent, ReactNode } from "react";
import { AnswerTimeline } from "../../shared/quelby-answer-timeline.ts";
import { Shared_wrapElement } from "../../shared/wrap-element.tsx";
import { classNames } from "../class-names.ts";
import type { CommonDeps } from "../common-deps.ts";
import { Flow_elementDomId, FramedElement, labelDomId, messagesDomId } from "./element-names.ts";
import type { TimelineDetails } from "./widget-contract.ts";
import "./element.css";

const Timeline = Shared_wrapElement<{
  answers: TimelineDetails["elementAnswers"];
  "choices-lookup": TimelineDetails["choicesLookup"];
  users: TimelineDetails["userProfiles"];
  language: string;
  locale: string;
}>(AnswerTimeline);

type Props = {
  deps: Pick<CommonDeps, "language" | "locale">;
  elementId: string;
  validationMessages: string[];
  /** One row, for short controls beside the label. */
  inline?: boolean;
  timelineDetails?: TimelineDetails | null;
  children?: ReactNode;
};

/** The frame of every element of a report. */
export function AppCore__flow__ExecutionElement(props: Props) {
  const { deps, elementId, validationMessages, inline, timelineDetails, children } = props;
  const isInvalid = validationMessages.length > 0;
  return (
    // biome-ignore lint/a11y/useSemanticElements: a field set does not lay out its contents like other boxes
    // biome-ignore lint/a11y/useKeyWithClickEvents: a larger target for a field that keys reach by themselves
    <div
      id={Flow_elementDomId(elementId)}
      className={classNames(
        "AppCore__flow__ExecutionElement",
        isInvalid && "invalid",
        inline && "inline",
        timelineDetails && "editing",
      )}
      role="group"
      aria-labelledby={labelDomId(elementId)}
      aria-describedby={isInvalid ? messagesDomId(elementId) : undefined}
      onClick={focusField}
    >
      <FramedElement value={elementId}>{children}</FramedElement>
      {timelineDetails && (
        <div className="AppCore__flow__ExecutionElement__answer-timeline">
          <Timeline
            answers={timelineDetails.elementAnswers}
            choices-lookup={timelineDetails.choicesLookup}
            users={timelineDetails.userProfiles}
            language={deps.language}
            locale={deps.locale}
          />
        </div>
      )}
    </div>
  );
}

function focusField({ currentTarget, target }: MouseEvent<HTMLElement>): void {
  // A phone's keyboard would cover the earlier answers that somebody opens.
  if ((target as Element).closest(AnswerTimeline.tagName)) return;
  currentTarget.querySelector<HTMLElement>(".focusable")?.focus();
}
