/*
 * Draws the steps of a section that the answers reach, and gives each element the state that its
 * widget shows. The summary decides which steps and elements appear, and the count from
 * useGradualDrawing limits how many of those are drawn so far. For each drawn element, stateOf
 * reads the summary, and timelineOf adds the earlier answers while a completed report is edited.
 * An answer goes the other way: the widget calls createAnswer, which passes it to onAnswer
 * together with its element.
 */
import { memo, useCallback } from "react";
import type { CommonDeps } from "../../../app-core/common-deps.ts";
import { AppCore__error__ErrorBoundary } from "../../../app-core/error/error-boundary.tsx";
import { AppCore__flow__ElementWidget, type ElementState } from "../../../app-core/flow/element-widget.tsx";
import { Flow_validationMessage } from "../../../app-core/flow/validation-message.ts";
import type {
  CreateAnswer,
  TimelineDetails,
  WidgetServices,
} from "../../../app-core/flow/widget-contract.ts";
import type { UserProfile } from "../../../base/store/session-records.ts";
import { Util_compact } from "../../../base/util/collections.ts";
import { Util_shallowEqual } from "../../../base/util/equality.ts";
import type { FlowAnswer } from "../../../engine/answer-model.ts";
import { Flow_sortAnswersNewestFirst } from "../../../engine/answers.ts";
import { Flow_choicesLookup } from "../../../engine/choices.ts";
import type { FlowElement, FlowSection } from "../../../engine/model.ts";
import { Flow_elementFailures, Flow_visibleElements, type SectionSummary } from "../../../engine/summary.ts";
import { useGradualDrawing } from "./use-gradual-drawing.ts";

/** Given while a completed report is edited. */
type EditDetails = { reportCompletedDate: Date; userProfiles: UserProfile[] };

type Props = {
  deps: CommonDeps;
  section: FlowSection;
  /** The summary of the whole flow, not only of the section. */
  summary: SectionSummary;
  /**
   * Needed only for the timeline of an edited report. The answer that a widget shows comes from
   * the summary.
   */
  answers: FlowAnswer[];
  /**
   * While this is false, elements get an empty list of messages, even when the summary holds
   * failures.
   */
  showValidation: boolean;
  editDetails: EditDetails | null;
  /** The ids of the elements that are about to be brought into view; null when it may be any. */
  leadsTo: readonly string[] | null;
  /**
   * Keep the same function between drawings: BodyElement compares it by identity, so a new one
   * draws each element again.
   */
  onAnswer: (element: FlowElement, ...answer: Parameters<CreateAnswer>) => Promise<void>;
  services: WidgetServices;
};

/** The steps of a section that the answers lead to, each element with its widget. */
export function ExecutionPageBody({ section, leadsTo, ...props }: Props) {
  const { deps, summary, services, onAnswer } = props;
  // The summary covers the whole flow, so this can hold steps of other sections. Filtering the
  // section's own steps drops those and keeps the section's order.
  const visited = new Set(summary.steps);
  const steps = section.steps
    .filter(({ id }) => visited.has(id))
    .map((step) => ({ ...step, elements: Flow_visibleElements(step, summary) }));
  const all = steps.flatMap(({ elements }) => elements);
  // The count runs across the steps: with steps of 3 and 4 elements and a count of 5, the second
  // step shows its first 2. The set holds the element objects themselves, so the checks below must
  // use the objects from this same list.
  const drawn = new Set(all.slice(0, useGradualDrawing(section.id, all, leadsTo)));
  // A later step waits for its first element, so no heading stands above an empty space: with
  // steps of 3 and 4 elements, the second heading comes at a count of 4. The first step, and a
  // step without visible elements, need not wait.
  return (
    <div className="AppCore__flow__ExecutionPageBody">
      {steps
        .filter(({ elements }, at) => at === 0 || elements.length === 0 || drawn.has(elements[0]!))
        .map((step) => (
          <div key={step.id} className="AppCore__flow__ExecutionPageBody__step">
            <h2 className="AppCore__flow__ExecutionPageBody__step-label">{step.label}</h2>
            <div className="AppCore__flow__ExecutionPageBody__hr" />
            <div className="AppCore__flow__ExecutionPageBody__elements">
              {step.elements
                .filter((element) => drawn.has(element))
                .map((element) => (
                  <AppCore__error__ErrorBoundary
                    key={element.id}
                    deps={deps}
                    onError={deps.reportError}
                    retryFor={summary.answers[element.id]}
                  >
                    <BodyElement {...{ deps, element, services, onAnswer }} {...stateOf(element, props)} />
                  </AppCore__error__ErrorBoundary>
                ))}
            </div>
          </div>
        ))}
    </div>
  );
}

/**
 * createAnswer is left out because BodyElement makes it itself.
 */
type BodyElementProps = Pick<Props, "deps" | "services" | "onAnswer"> &
  Omit<ElementState, "createAnswer"> & { element: FlowElement };

/** Drawn again only when something about this element has changed: a long section answers as fast as a short one. */
const BodyElement = memo(
  ({ deps, element, services, onAnswer, ...state }: BodyElementProps) => {
    // Stays the same function while the element and onAnswer do, so a widget may rely on its
    // identity.
    const createAnswer: CreateAnswer = useCallback(
      (complete) => onAnswer(element, complete),
      [onAnswer, element],
    );
    return (
      <AppCore__flow__ElementWidget {...{ deps, element, services }} state={{ ...state, createAnswer }} />
    );
  },
  ({ validationMessages, ...before }, { validationMessages: messages, ...now }) =>
    Util_shallowEqual(before, now) && Util_shallowEqual(validationMessages, messages),
);

/**
 * An element without an answer gets null, and a calculation without a result stays undefined.
 * Failures that have no message to show are dropped from the list.
 */
function stateOf(
  element: FlowElement,
  props: Omit<Props, "section" | "leadsTo">,
): Omit<ElementState, "createAnswer"> {
  const { deps, summary, showValidation } = props;
  return {
    answer: summary.answers[element.id] ?? null,
    validationMessages: showValidation
      ? Util_compact(
          Flow_elementFailures(element.id, summary).map(({ reason }) =>
            Flow_validationMessage(deps, element, reason),
          ),
        )
      : [],
    timelineDetails: timelineOf(element, props),
    calculationValue: summary.calculations[element.id]?.value,
    isSectionInProgress: summary.inProgressState[element.id] ?? false,
  };
}

function timelineOf(
  element: FlowElement,
  { answers, editDetails }: Pick<Props, "answers" | "editDetails">,
): TimelineDetails | null {
  if (!editDetails) return null;
  const { reportCompletedDate, userProfiles } = editDetails;
  // This is a new list, so sorting or reversing it in place cannot disturb the answers of the
  // page.
  const own = answers.filter((answer) => answer.element === element.id);
  // The widget gets the oldest answer first. An edit is an answer later than the completion: with
  // a completion at 10:00, one from 10:05 counts, and one from exactly 10:00 does not.
  return {
    elementAnswers: Flow_sortAnswersNewestFirst(own).reverse(),
    choicesLookup: Flow_choicesLookup(element),
    hasBeenEdited: own.some(({ timestamp }) => timestamp > reportCompletedDate),
    userProfiles,
  };
}
