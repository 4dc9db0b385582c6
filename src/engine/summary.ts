/*
 * Walks a section from its first step along the routes that hold, and collects what is shown,
 * answered, calculated and broken on the way. A nested section is walked in the same manner with a
 * summary of its own, which is then merged into the one around it. All sections of one evaluation
 * share one report, whose element map grows with each visit. The order matters: the elements of a
 * step are visited before its routes are decided, and completion is applied last because it is
 * compared with the collected answers.
 */
import { Flow_stepElements } from "./all-elements.ts";
import type { FlowAnswer } from "./answer-model.ts";
import { Flow_isAnswerEmpty, newestAnswers } from "./answers.ts";
import { isDeepEqual } from "./deep-equal.ts";
import {
  Flow_isAnswerableElement,
  Flow_isElementConditionalRoute,
  Flow_isUnitDataConditionalRoute,
} from "./element-kinds.ts";
import { Flow_evaluateFormula, Flow_formulaTimestamp } from "./formula.ts";
import type { ConditionalRoute, FlowElement, FlowSection, FlowStep, SubjectUnitData } from "./model.ts";
import { type Calculations, Flow_routeConditionHolds, Flow_unitDataRouteHolds } from "./routes.ts";
import { brokenRules, type FailureReason } from "./validation.ts";

/** What a section shows, lacks and adds up to, as its answers stand. */
export type SectionSummary = {
  sectionId: string;
  /** Visited steps and shown elements in visit order, those of nested sections included. */
  steps: string[];
  /**
   * A nested section's own id is listed too, just before the ids of its elements.
   */
  elements: string[];
  /** The current answers of shown elements, and the completion answers of completed sections. */
  answers: Record<string, FlowAnswer>;
  /**
   * Null as well when there was a completion but a later answer has undone it.
   */
  completedDate: Date | null;
  completedBy: number | null;
  validationFailures: ValidationFailure[];
  calculations: Calculations;
  /** Nested sections directly inside: true while begun and not completed, false if unchanged since the report's end. */
  inProgressState: Record<string, boolean>;
};

/**
 * The section is the one that directly contains the element. When a nested section fails as a
 * whole, it is the element, and the section around it is named here.
 */
export type ValidationFailure = { sectionId: string; elementId: string; reason: FailureReason };

/** What is the same for every section of one evaluation. */
type Report = {
  /**
   * Holds answers to hidden elements too. They stay out of a summary because only visited elements
   * are looked up.
   */
  newest: Map<string, FlowAnswer>;
  startDate: Date;
  unitData: SubjectUnitData;
  isSubTaskOpen: (reportId: string) => boolean;
  completedDate: Date | null;
  /** By id, as they are visited: formulas ask only for elements whose answers they may see. */
  elements: Map<string, FlowElement>;
};

/**
 * The report is common to all sections, while section and summary are those of the section being
 * walked.
 */
type Walk = { report: Report; section: FlowSection; summary: SectionSummary };

export function Flow_sectionSummary(
  section: FlowSection,
  answers: FlowAnswer[],
  reportStartDate: Date,
  subjectUnitData: SubjectUnitData | null | undefined,
  isSubTaskOpen: (reportId: string) => boolean,
  reportCompletionDate?: Date | null,
): SectionSummary {
  // The element map is created anew on each call, so nothing is carried from one evaluation to the
  // next.
  return evaluateSection(section, {
    newest: newestAnswers(answers),
    startDate: reportStartDate,
    unitData: subjectUnitData ?? {},
    isSubTaskOpen,
    completedDate: reportCompletionDate ?? null,
    elements: new Map(),
  });
}

export function Flow_elementFailures(elementId: string, summary: SectionSummary): ValidationFailure[] {
  return summary.validationFailures.filter((failure) => failure.elementId === elementId);
}

/**
 * Finds only failures directly in this section, as those of deeper sections carry the deeper
 * section's id.
 */
export function Flow_sectionFailures(sectionId: string, summary: SectionSummary): ValidationFailure[] {
  return summary.validationFailures.filter((failure) => failure.sectionId === sectionId);
}

export function Flow_isElementVisible(summary: SectionSummary, element: { id: string }): boolean {
  return summary.elements.includes(element.id);
}

export function Flow_visibleElements(step: FlowStep, summary: SectionSummary): FlowElement[] {
  return [...Flow_stepElements(step)].filter((element) => Flow_isElementVisible(summary, element));
}

function evaluateSection(section: FlowSection, report: Report): SectionSummary {
  const summary: SectionSummary = {
    sectionId: section.id,
    steps: [],
    elements: [],
    answers: {},
    completedDate: null,
    completedBy: null,
    validationFailures: [],
    calculations: {},
    inProgressState: {},
  };
  const walk: Walk = { report, section, summary };
  const visited = new Set<string>();
  // A section without steps skips the loop and gives an empty summary.
  for (let step = section.steps[0]; step; step = nextStep(walk, step)) {
    // Without this check, routes that form a circle would keep the walk going for ever.
    if (visited.has(step.id)) throw new Error(`Have already visited step: ${step.id}`);
    visited.add(step.id);
    summary.steps.push(step.id);
    for (const element of step.elements) visitElement(walk, element);
  }
  // A completion answer for a section without steps is ignored.
  if (section.steps.length) applyCompletion(walk);
  return summary;
}

function nextStep(walk: Walk, step: FlowStep): FlowStep | undefined {
  const { steps } = walk.section;
  // The first route that holds wins, so the order of the routes matters.
  const taken = step.conditionalRoutes.find((route) => routeHolds(walk, route));
  const target = taken ? taken.routeTo : step.defaultRoute;
  // The end of the section has one name for conditional routes and another for the default route.
  if (target === (taken ? "ConditionalRoute.EndOfSection" : "Step.EndOfSection")) return undefined;
  // After the last step the index points past the list, and the undefined found there ends the
  // walk.
  if (!taken && target === "Step.NextStep") return steps[steps.indexOf(step) + 1];
  // Targets are looked up in the same section only, so a route cannot lead into or out of a nested
  // one.
  const next = steps.find(({ id }) => id === target);
  if (!next) throw new Error("Can't find step to route to");
  return next;
}

function routeHolds({ report, summary }: Walk, route: ConditionalRoute): boolean {
  if (Flow_isElementConditionalRoute(route)) {
    const { condition, elementId } = route;
    // These are the answers and results of this section so far, including nested sections already
    // visited, but not those of the section around it.
    const { answers, calculations } = summary;
    return Flow_routeConditionHolds(
      answers,
      calculations,
      condition,
      elementId,
      report.elements,
      report.unitData,
    );
  }
  // A route of neither kind does not hold.
  return Flow_isUnitDataConditionalRoute(route) && Flow_unitDataRouteHolds(route, report.unitData);
}

function visitElement(walk: Walk, element: FlowElement): void {
  const { report, summary } = walk;
  summary.elements.push(element.id);
  report.elements.set(element.id, element);
  if (element.type === "section") {
    visitNestedSection(walk, element);
    return;
  }

  let value: unknown;
  if (Flow_isAnswerableElement(element)) {
    const answer = report.newest.get(element.id);
    if (answer) summary.answers[element.id] = answer;
    for (const reason of brokenRules(element, answer, report)) addFailure(walk, element.id, reason);
    value = answer?.value;
  } else if (element.type === "calculation") {
    // Runs at the moment of the visit, so answers to elements further down are not yet seen and
    // the result is not updated later.
    value = Flow_evaluateFormula(element.formula, summary.answers, report.elements, report.unitData);
    const timestamp = Flow_formulaTimestamp(element.formula, summary.answers) ?? report.startDate;
    summary.calculations[element.id] = { value: value as number | null, timestamp };
  }
  // An unanswered element or a calculation without a result reveals nothing.
  if (value == null) return;
  for (const showIf of element.showIfs ?? []) {
    // Lists must match in order as well: ["y", "x"] does not reveal what ["x", "y"] does. Several
    // entries may match, and then all of them are visited.
    if (!isDeepEqual(showIf.value, value)) continue;
    for (const revealed of showIf.elements) visitElement(walk, revealed);
  }
}

function visitNestedSection(walk: Walk, section: FlowSection): void {
  const { report, summary } = walk;
  // Starts a fresh summary, which is why formulas inside cannot see the answers outside.
  const inner = evaluateSection(section, report);
  const answers = Object.values(inner.answers);
  const completed = inner.completedDate !== null;
  const answered = answers.some((answer) => !answer.automaticallyGenerated && !Flow_isAnswerEmpty(answer));
  // An optional section in which nobody has answered may stay incomplete.
  const skipped = !section.required && !answered;

  // Everything but the failures is merged even for a skipped section, so that later formulas and
  // routes can use it.
  for (const step of inner.steps) summary.steps.push(step);
  for (const element of inner.elements) summary.elements.push(element);
  Object.assign(summary.answers, inner.answers);
  Object.assign(summary.calculations, inner.calculations);
  if (!skipped) summary.validationFailures.push(...inner.validationFailures);

  const { completedDate } = report;
  // With no answers at all this holds too. The early return also means that a section unchanged
  // since the report's end gets no failure of its own.
  if (completedDate && answers.every((answer) => answer.timestamp < completedDate)) {
    summary.inProgressState[section.id] = false;
    return;
  }
  // The failures inside are reported already. This one marks the completed section itself in the
  // section around it.
  if (completed && !skipped && Flow_sectionFailures(section.id, inner).length) {
    addFailure(walk, section.id, "invalidSection");
  }
  if (completed || !section.steps.length) return; // nothing in it: nobody could complete it
  if (section.required) addFailure(walk, section.id, "required");
  if (answered) summary.inProgressState[section.id] = true;
}

function addFailure({ section, summary }: Walk, elementId: string, reason: FailureReason): void {
  summary.validationFailures.push({ sectionId: section.id, elementId, reason });
}

/** Completion is an answer that any later answer in the section undoes. */
function applyCompletion({ report, section, summary }: Walk): void {
  const completion = report.newest.get(section.id);
  if (completion?.value !== "completed") return;
  // Nested completions are among these answers, so completing an inner section later also undoes
  // this completion. An equal time does not.
  if (Object.values(summary.answers).some((answer) => answer.timestamp > completion.timestamp)) return;
  // Stored only now, so that the section around this one can compare it with its own completion.
  summary.answers[section.id] = completion;
  summary.completedDate = completion.timestamp;
  summary.completedBy = completion.user;
}
