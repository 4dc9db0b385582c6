/*
 * Builds the parts of a workflow as plain data: steps, routes between them, choices, formulas and
 * report statuses. Nothing is evaluated here; conditions and formulas only describe what is to be
 * worked out from the answers. The statuses of a workflow are numbered from ten times its id, so
 * workflow 2 gets 20 to 23, of which 20 is the default and 23 is inactive.
 */
import type {
  CalculationFormula,
  ConditionalRoute,
  FlowChoice,
  FlowElement,
  FlowStep,
  RouteCondition,
} from "../../../src/engine/model.ts";
import type { ReportStatus, Workflow } from "../../records.ts";

export const endOfSection = "Step.EndOfSection";

/** A step that leads to the next one, unless told otherwise. */
export const step = (
  id: string,
  label: string,
  elements: FlowElement[],
  conditionalRoutes: ConditionalRoute[] = [],
  defaultRoute = "Step.NextStep",
): FlowStep => ({ id, label, elements, conditionalRoutes, defaultRoute });

/**
 * The fallback target has the prefix ConditionalRoute, unlike endOfSection, which belongs to a
 * step's defaultRoute.
 */
export const routeWhen = (
  elementId: string,
  condition: RouteCondition,
  routeTo = "ConditionalRoute.EndOfSection",
): ConditionalRoute => ({ elementId, condition, routeTo });

/**
 * An omitted routeTo is handed on as undefined, which makes the default of routeWhen apply.
 */
export const routeOnAnswer = (elementId: string, equalTo: "yes" | "no", routeTo?: string): ConditionalRoute =>
  routeWhen(elementId, { type: "YesNoRouteCondition", equalTo }, routeTo);

/** Choices named by their labels. */
export const choices = (...labels: string[]): FlowChoice[] =>
  labels.map((label) => ({ id: label.toLowerCase().replace(/\W+/g, "-"), label }));

/**
 * Without evaluateNullAs the formula itself names no number to use for a missing answer.
 */
export const answerOf = (elementId: string, evaluateNullAs?: number): CalculationFormula => ({
  type: "element",
  elementId,
  evaluateNullAs,
});
export const unitData = (variableName: string): CalculationFormula => ({
  type: "unit-data-variable",
  variableName,
});
export const constant = (value: number): CalculationFormula => ({ type: "constant", constant: value });
/**
 * Either side can be a formula again, and the nesting takes the place of brackets:
 * calculate(calculate(constant(6), "-", constant(2)), "*", constant(3)) describes (6 - 2) * 3.
 */
export const calculate = (
  left: CalculationFormula,
  operator: "+" | "-" | "*" | "/",
  right: CalculationFormula,
): CalculationFormula => ({ type: "operator", operator, left, right });

/** A workflow can only be started when it has an active status to start with. */
export const statusesOf = (workflows: Workflow[]): ReportStatus[] =>
  workflows.flatMap(({ id: workflowId }) =>
    ["New", "Being looked at", "Closed", "Sent to head office"].map((name, index) => ({
      id: workflowId * 10 + index,
      workflowId,
      name,
      isActive: index < 3,
      isDefault: index === 0,
    })),
  );
